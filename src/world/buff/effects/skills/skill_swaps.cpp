/*
 * Swaps a hero's skills for those named in a buff row and gives the old ones back. The ids are
 * parsed from values joined by dashes when the row is read, and the swap itself goes through
 * m_held. Depending on the buff, it is made at the start, follows whether the owner has the ball,
 * or comes after a number of finished attacks, in which case the new attack is also cast for him.
 */
#include "world/buff/effects/skills/skill_swaps.h"

#include <algorithm>
#include <vector>

#include "base/events/object_records.h"
#include "base/log.h"
#include "scheme/play/limits.h"
#include "world/control/ai_component.h"
#include "world/control/skill_action.h"

namespace VoWorld {

namespace {

// Returns the parts of a value like "a-b-c", or none if the key is missing.
std::vector<std::string_view> PartsOfKey(const Dictionary& Params, std::string_view key) {
    // The parts are views into the text held by Params, so they must not outlive it.
    const auto found = Params.find(key);
    return found == Params.end() ? std::vector<std::string_view>() : Split(found->second, '-');
}

}  // namespace

// ChangeSkill and ShooterHalo

bool SBuffChangeSkillInit::Init(const Dictionary& Params) {
    const auto ids = PartsOfKey(Params, "skill");
    if (!ids.empty() && ids.size() != 4) {
        TRACE::LogError("Buff 配置出错，数据格式应该为：普攻ID-角色ID-大招ID-射球ID，  Buff ID = {0}", nRowID);
        return false;
    }
    // The position is the SkillType: "11-12-13-14" puts 11 on the attack, 12 on the hero's own
    // skill, 13 on the ultimate and 14 on the shot. Without the key no id is set.
    for (size_t type = 0; type < ids.size(); ++type)
        nSkillID[type] = ExpectNumber<uint32_t>(ids[type], "skill");
    return true;
}

bool BuffChangeSkill::Start() {
    m_held.Skills(Owner(), Param().nSkillID);
    return true;
}

bool BuffShooterHalo::OnUpdate(uint32_t /*nDeltaTime*/) {
    if (OwnerProp().HasFlag(ObjFlagID::HaveBall))
        m_held.GiveBack();
    else if (m_held.IsEmpty())
        m_held.Skills(Owner(), Param().nSkillID);
    return true;
}

// DestroyerTransform

bool SBuffDestroyerTransformInit::Init(const Dictionary& Params) {
    if (const auto names = PartsOfKey(Params, "anim"); !names.empty()) {
        if (names.size() < szNewAnim.size()) throw CellError("anim:idle-death-dizzy", Params.at("anim"));
        std::copy_n(names.begin(), szNewAnim.size(), szNewAnim.begin());
    }
    if (const auto ids = PartsOfKey(Params, "skill"); !ids.empty()) {
        // The order differs from the four-part form, since the hero's own skill has no place in
        // it: in "21-22-23" the second id is the ultimate. Too few parts refuse the row, and parts
        // beyond the third are ignored.
        if (ids.size() < 3) throw CellError("skill:attack-ultimate-shot", Params.at("skill"));
        nNewSkillID[SkillType::Attack] = ExpectNumber<uint32_t>(ids[0], "skill");
        nNewSkillID[SkillType::Ultimate] = ExpectNumber<uint32_t>(ids[1], "skill");
        nNewSkillID[SkillType::Shoot] = ExpectNumber<uint32_t>(ids[2], "skill");
    }
    return ReadKey(Params, "damage", nAffixDamage) && ReadKey(Params, "shoot", nAffixShootSpeed, Limits::speedChange);
}

bool BuffDestroyerTransform::Start() {
    const auto& param = Param();
    HoldFlag(ObjFlagID::MoveForbidden);
    HoldAmount(ObjPropID::Damage, param.nAffixDamage);
    HoldAmount(ObjPropID::ShootSpeed, param.nAffixShootSpeed);
    m_held.Skills(Owner(), param.nNewSkillID);
    // The names are unpacked in the order of the key "anim", which is idle, death, dizzy.
    const auto& [idle, death, dizzy] = param.szNewAnim;
    FireView(VoEventType::SetAnims, ObjCommandSetAnim{.szIdle = idle, .szDeath = death, .szDizzy = dizzy});
    PlayAudio(BuffAudioType::Keep);
    PlayAudio(BuffAudioType::Start);
    return true;
}

// AttackWithSkill

bool SBuffAttackWithSkill::Init(const Dictionary& Params) {
    ReadKey(Params, "count", nAttackCount);
    return SBuffChangeSkillInit::Init(Params);
}

bool BuffAttackWithSkill::Start() {
    Listen(this, VoEventID::Obj, VoEventType::ObjDoSkill, Owner().mID);
    return true;
}

bool BuffAttackWithSkill::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* cast = As<SObjDoSkillContext>(context);
    // Only the end of an attack counts, not its start or any other skill.
    if (!cast || cast->bStart || cast->nType != SkillType::Attack) return true;
    // With a count of 3, the third finished attack brings in the new skills and casts. The end of
    // the next attack then gives the old ones back and starts the count again from 0.
    if (AreSkillsChanged()) {
        m_held.GiveBack();
        m_nCurAttackCount = 0;
    } else if (++m_nCurAttackCount >= Param().nAttackCount) {
        // The swap must come before the cast, which names only the skill type and so depends on
        // what is in that slot.
        m_held.Skills(Owner(), Param().nSkillID);
        CastAttack();
    }
    return true;
}

void BuffAttackWithSkill::CastAttack() const {
    if (!Owner().mComAI) return;
    AIActionManager& actions = Owner().mComAI->mActionManager;
    // The end of an attack is heard a tick later, when the next cast may have begun. A hero has the state of one cast
    // only, so two at once would both run the steps of the newer one.
    if (auto* running = actions.GetAction<AIActionSkill>()) {
        // Another skill that is already running is not broken off. The new skills stay in place,
        // and no attack is cast for the owner.
        if (running->mSkillType != SkillType::Attack) return;
        actions.StopAction(*running);
    }
    auto attack = actions.NewAction<AIActionSkill>();
    if (attack->SetData(true, SkillType::Attack, {}, true)) actions.AddAction(std::move(attack));
}

}  // namespace VoWorld
