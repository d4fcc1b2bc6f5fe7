// However a buff ends, it leaves nothing behind. This runs every buff in tests/support/kinds through every way of
// ending, so a new kind is covered as soon as it has a row there.

#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <set>

#include "base/events/view_records.h"
#include "base/text/enum_name.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "support/buff_bench.h"
#include "support/kind_rows.h"
#include "support/temp_folder.h"
#include "world/buff/kinds.h"
#include "world/skill/service.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/loop.h"
#include "world/skill/steps/moving/dash.h"

namespace VoWorld {
namespace {

enum class BuffEnding { Time, Request, EarlyRequest, Death, Goal, Removal };

constexpr uint32_t lastingEffectID = 999'001;

// Whether a buff may leave this field of a hero's state changed. Of the properties these are the ones that time, hits,
// casts and the ball change. Of the other components only a few fields are looked at.
bool MayStayChanged(const std::string& path) {
    const auto hasAny = [&path](std::initializer_list<std::string_view> parts) {
        return std::ranges::any_of(parts, [&path](std::string_view part) { return path.find(part) != path.npos; });
    };
    if (!hasAny({"Prop."})) return !hasAny({"Skill.mScps", "m_AffixCooldownSpeed", "m_bBulletTime", "m_nBulletCount"});
    return hasAny({".HP.", ".Energy.", "Water.", "Time.m_nCur", ".BallID.", ".HaveBall.", "m_HPRecoverInterval",
                   "ResetCount"}) &&
           !hasAny({"DeathTime"});
}

// The flags that a buff can raise without it being part of dying or of holding a ball.
std::vector<ObjFlagID> FlagsOfBuffs() {
    using enum ObjFlagID;
    return {MoveForbidden,     SkillForbidden, Invisible,     CanNotBeLocked, NoRolePush,      CantHoldBall,
            Stealth,           CantRotate,     ReverseAction, CantPickUp,     AttackForbidden, ActorSkillForbidden,
            UltimateForbidden, ShootForbidden, Static,        BallDonotRob,   BeBlind,         Invincible,
            IgnoreWall};
}

// One buff on a hero, from before it is given until all that came of it is over.
class BuffTrial : public BuffBench {
public:
    BuffTrial(std::vector<std::string> rows, uint32_t nBuffID, bool hasBall)
        : BuffBench(std::move(rows)), m_nBuffID(nBuffID) {
        Client().nDeathReviveBuffs = {};
        const_cast<SScpDungeon*>(mDungeonScheme)->nDeathTime = 500;
        MakeItSeenAndHeard();
        m_hasSkill = TakeItsSkill();
        if (hasBall) BallOf(hero);
        m_before = State();
    }

    // Some buffs work only as part of a cast. The others come from the enemy.
    void Give(bool isToStart) {
        if (m_hasSkill && isToStart) {
            Cast(hero, SkillType::ActorSkill, right, 5000);
            ASSERT_TRUE(TickUntil([this] { return Find() != nullptr; }, 100)) << "its skill doesn't give it";
            m_buff = Find();
            return;
        }
        m_buff = hero.mComBuff->New(m_nBuffID, enemy.mID);
        ASSERT_TRUE(m_buff);
        m_buff->SetParam(up, centre + KyVector2(0, 3000));
        hero.mComBuff->Add(m_buff);
    }

    void End(BuffEnding ending) {
        if (ending != BuffEnding::EarlyRequest) Tick(2);
        m_hasChangedState = State() != m_before;
        if (ending == BuffEnding::Death) {
            Kill(hero);
            Tick(2);
        } else if (ending == BuffEnding::Goal) {
            mObjManager->Reset();
        } else if (ending == BuffEnding::Removal) {
            hero.mInvalid = true;
        } else {
            EndBesideOtherHolders(ending);
        }
        Settle();
    }

    void ExpectNothingLeft() {
        for (const StateField& field : State()) {
            // A hero who is removed stays as he was, even in the middle of a cast.
            if (hero.mInvalid && field.path.starts_with("hero.")) continue;
            if (std::ranges::count(m_before, field) == 0) ADD_FAILURE() << field.path << " is left at " << field.value;
        }
        for (const auto& [what, count] : Shown())
            EXPECT_EQ(count, 0) << what << " was turned on that many times more than off";
    }

    bool HasActed() const {
        return m_hasChangedState || mViews.Count(VoEventID::ObjView, VoEventType::GrowEffect, &hero) > 0;
    }

private:
    void MakeItSeenAndHeard() const {
        auto& row = const_cast<SScpBuff&>(*Scp<SchemeBuff>().Get(m_nBuffID));
        row.bGrow = row.bShowBuffName = true;
        row.nKeepAudio = 1;
        for (const BuffFXType slot : {BuffFXType::Keep, BuffFXType::Keep2})
            row.nFXID[slot] = row.nFXID[slot + 1] = lastingEffectID;
    }

    // Gives the hero the skill whose loop or dash this buff drives, if it drives one.
    bool TakeItsSkill();

    std::shared_ptr<Buff> Find() const {
        for (const auto& buff : hero.mComBuff->m_BuffList)
            if (buff->mScp->nID == m_nBuffID) return buff;
        return nullptr;
    }

    // A flag's count never goes below 0, so a buff that lowers a flag too often is noticed only if somebody else holds
    // that flag too.
    void EndBesideOtherHolders(BuffEnding ending) {
        ObjComProp& prop = *hero.mComProp;
        const uint32_t nResetCount = prop.ResetCount();
        std::vector<ObjFlagID> flags = FlagsOfBuffs();
        if (ending != BuffEnding::EarlyRequest)
            std::erase_if(flags, [&](ObjFlagID flag) { return !prop.HasFlag(flag); });
        for (const ObjFlagID flag : flags)
            prop.AddFlag(flag);
        if (ending == BuffEnding::Time) TickUntil([this] { return m_buff->bInvalid; }, 200);
        m_buff->bInvalid = true;  // a buff without a time needs the request too
        Tick();
        if (prop.ResetCount() != nResetCount) return;  // it has killed him
        for (const ObjFlagID flag : flags) {
            EXPECT_TRUE(prop.HasFlag(flag)) << "it has lowered somebody else's " << EnumName(flag);
            prop.DelFlag(flag);
        }
    }

    // Ends the cast and all other buffs that came of this one, and waits for the dead.
    void Settle() {
        if (m_hasSkill) hero.mComAI->mActionManager.ClearAction(AIActionID::Skill);
        Tick(2);
        const auto isCalm = [this] {
            bool isCalm = true;
            for (const Obj* obj : *mObjManager) {
                if (obj->mType != ObjType::Role) continue;
                for (const auto& buff : obj->mComBuff->m_BuffList)
                    buff->bInvalid = true;
                isCalm &= obj->mComBuff->nBuffCount() == 0 && obj->mComProp->IsAlive();
            }
            return isCalm;
        };
        EXPECT_TRUE(TickUntil(isCalm, 100));
    }

    StateFields State() const {
        StateFields fields;
        StateDigest state(fields);
        ADD_FIELDS(state, mate, hero, enemy);
        std::erase_if(fields, [](const StateField& field) { return MayStayChanged(field.path); });
        return fields;
    }

    // Counts what the views were told to turn on, less what they were told to turn off.
    std::map<std::string, int> Shown() const {
        std::map<std::string, int> shown;
        std::set<uint32_t> effects;
        std::set<uint32_t> names;
        for (const FireInfo& event : mViews.mEvents) {
            const IEventContext* context = event.context.get();
            if (const auto* fx = As<ObjCommandFX>(context)) {
                if (fx->nResID == lastingEffectID) effects.insert(fx->nSerialNumber);
                if (!fx->bIsCreate) effects.erase(fx->nSerialNumber);
            } else if (const auto* name = As<SObjViewOnAddBuffContext>(context)) {
                names.insert(name->nSerialNumber);
                if (name->bEnd) names.erase(name->nSerialNumber);
            } else if (const auto* audio = As<ObjCommandAudio>(context); audio && audio->bLoop) {
                shown["a looping sound"] += audio->bStop ? -1 : 1;
            } else if (const auto* glow = As<SGrowEffectContext>(context)) {
                shown["the glow"] += glow->bAdd ? 1 : -1;
            }
        }
        shown["an effect"] = static_cast<int>(effects.size());
        shown["a name on the buff bar"] = static_cast<int>(names.size());
        return shown;
    }

    uint32_t m_nBuffID;
    bool m_hasSkill = false;
    bool m_hasChangedState = false;
    std::shared_ptr<Buff> m_buff;
    StateFields m_before;
};

bool BuffTrial::TakeItsSkill() {
    const std::shared_ptr<Buff> buff = Buff::NewBuffWithID(*this, m_nBuffID, 0, 0);
    if (!dynamic_cast<ISkillLoopHandler*>(buff.get()) && !dynamic_cast<ISkillSlipHandler*>(buff.get())) return false;
    for (const SScpSkill& skill : Scp<SchemeSkill>().m_DataList) {
        const auto* loop = skill.GetParam<SkillComParam_Loop>();
        const auto* dash = skill.GetParam<SkillComParam_Slip>();
        if (!(loop && loop->nBuffID == m_nBuffID) && !(dash && dash->nBuffID == m_nBuffID)) continue;
        auto ids = hero.mComSkill->mSkillIDs;
        ids[SkillType::ActorSkill] = skill.nID;
        hero.mComSkill->SetSkillIDs(ids);
        hero.mComSkill->ReduceCD(SkillType::ActorSkill, skill.nCoolTime);
        hero.mComProp->Add(ObjPropID::Energy, hero.mComProp->Get(ObjPropID::MaxEnergy));
        return true;
    }
    ADD_FAILURE() << "no skill gives it";
    return false;
}

// The rows of the kinds' buffs, but those that are meant to change a property for good.
std::vector<SScpBuff> BuffsToTry(const std::vector<std::string>& rows) {
    const GameTables tables(rows);
    std::vector<SScpBuff> buffs;
    for (const std::string& row : rows) {
        constexpr std::string_view start = "Buff nID=";
        if (!row.starts_with(start)) continue;
        const SScpBuff& buff = *Scp<SchemeBuff>().Get(static_cast<uint32_t>(std::stoul(row.substr(start.size()))));
        bool bReset = false;
        ReadKey(buff.Params, "reset", bReset);
        const bool mayLast = buff.nType == BuffType::PropPercent || buff.nType == BuffType::ChangeProp;
        if (bReset || !mayLast) buffs.push_back(buff);
    }
    return buffs;
}

class EveryBuff : public testing::TestWithParam<BuffEnding> {};

TEST_P(EveryBuff, LeavesNothingBehind) {
    const bool isToStart = GetParam() != BuffEnding::EarlyRequest;
    const std::vector<std::string> rows = KindRows();
    std::set<BuffType> tried;
    for (const SScpBuff& buff : BuffsToTry(rows)) {
        SCOPED_TRACE(Format("buff {0} ({1})", buff.nID, EnumName(buff.nType)));
        // Most kinds that care need the ball. One that does nothing with it is tried again without.
        for (const bool hasBall : {true, false}) {
            BuffTrial trial(rows, buff.nID, hasBall);
            ASSERT_NO_FATAL_FAILURE(trial.Give(isToStart));
            trial.End(GetParam());
            trial.ExpectNothingLeft();
            if (trial.HasActed() != isToStart) continue;
            tried.insert(buff.nType);
            break;
        }
    }
    for (int number = 0; number < static_cast<int>(BuffType::Max); ++number) {
        const auto type = static_cast<BuffType>(number);
        // A hit has no rows.
        if (!FindBuffKind(type) || type == BuffType::SkillDamage) continue;
        EXPECT_TRUE(tried.contains(type)) << EnumName(type) << " has no row in tests/support/kinds that works";
    }
}

TEST(KindRows, LoadWithoutAComplaint) {
    LogCapture log;
    const GameTables tables(KindRows());
    EXPECT_THAT(log.Text(), testing::Not(testing::ContainsRegex("line [0-9]+, column")));
}

INSTANTIATE_TEST_SUITE_P(Ended, EveryBuff,
                         testing::Values(BuffEnding::Time, BuffEnding::Request, BuffEnding::EarlyRequest,
                                         BuffEnding::Death, BuffEnding::Goal, BuffEnding::Removal),
                         [](const auto& info) { return std::string(EnumName(info.param)); });

}  // namespace
}  // namespace VoWorld
