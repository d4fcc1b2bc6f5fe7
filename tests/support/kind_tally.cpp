/*
 * Collects in m_ran, as pairs of family name and number, the kinds that a match has used. Watch
 * hooks the tally into the match: after a tick AfterTick looks at buffs, casts, new objects and
 * passive skills, while the watchers of the two buses catch what happens inside a tick. NeverRan
 * then goes through the numbers of each family and names those that are in its list but not in
 * m_ran.
 */
#include "support/kind_tally.h"

#include <algorithm>

#include "base/text/enum_name.h"
#include "base/text/format.h"
#include "scheme/play/passive_skills.h"
#include "scheme/play/passive_types.h"
#include "scheme/play/scenes.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/buff/kinds.h"
#include "world/bullet/kinds.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/passive/passive_skill.h"
#include "world/scene/skills/kinds.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/fire_bullet.h"

namespace VoWorld {

namespace {

// One of the lists of kinds.
struct KindFamily {
    std::string_view name;
    std::string (*nameIfListed)(int32_t number);  // empty for a number that is not in the list
};

// Gives the differing checks of the families one signature, so that a KindFamily can hold a plain
// function pointer. The result of isListed is only tested for truth, so a lookup that returns a
// pointer serves as well as a predicate.
template <class Type, auto isListed>
std::string NameIfListed(int32_t number) {
    const auto type = static_cast<Type>(number);
    return isListed(type) ? std::string(EnumName(type)) : std::string();
}

// A passive type counts as listed if its family can make a parameter record for its number.
template <auto family>
constexpr auto hasPassiveRecord = [](auto type) { return family().NewParam(static_cast<int32_t>(type)) != nullptr; };

constexpr KindFamily buffFamily{"buff", NameIfListed<BuffType, FindBuffKind>};
constexpr KindFamily stepFamily{"step", NameIfListed<SkillComType, Skill::GetCom>};
constexpr KindFamily bulletFamily{"bullet", NameIfListed<SkillComType, FindBulletKind>};
constexpr KindFamily sceneStepFamily{"scene step", NameIfListed<SkillComType, IsSceneSkillStep>};
constexpr KindFamily eventFamily{"event",
                                 NameIfListed<PassiveSkillEventType, hasPassiveRecord<PassiveSkillParam::Events>>};
constexpr KindFamily conditionFamily{
    "condition", NameIfListed<PassiveSkillConditionType, hasPassiveRecord<PassiveSkillParam::Conditions>>};
constexpr KindFamily actionFamily{"action",
                                  NameIfListed<PassiveSkillActionType, hasPassiveRecord<PassiveSkillParam::Actions>>};

// NeverRan asks for no number above this, so a kind with a higher one would be missing from its
// answer without a sign.
constexpr int32_t highestKindNumber = 255;

// A key with nSrcID 0 takes the event from any source; a key with nSrcID 3 takes it only from
// object 3. Concerns has the last word, as it also sees the event's context.
bool Reaches(const FireInfo& fired, const PassiveSkillEvent& event, const Obj& hero) {
    const EventKey key = event.Key(hero);
    return key.nEventID == fired.key.nEventID && key.nSrcType == fired.key.nSrcType &&
           (key.nSrcID == 0 || key.nSrcID == fired.key.nSrcID) && event.Concerns(hero, fired.context.get());
}

}  // namespace

void KindTally::Watch(Dungeon& match) {
    // Ids from the match before must not pass for objects already seen or casts under way. m_ran
    // is kept, so one tally can add up several matches.
    m_objects.clear();
    m_casts.clear();
    match.mTickWatcher = [this, &match] { AfterTick(match); };
    match.mEventEngine->mWatcher = [this, &match](const FireInfo& event) {
        for (const Obj* hero : match.Heroes())
            NotePassives(*hero, &event);
    };
    // A buff is still in its owner's list when it tells the view of its end.
    EventEngine::Instance().mWatcher = [this, &match](const FireInfo& event) {
        // Catches a buff that begins and ends within one tick, which AfterTick would no longer
        // find in the list.
        if (event.key.nEventID != VoEventID::ObjView || event.key.nSrcType != VoEventType::OnAddBuff) return;
        if (const Obj* owner = match.mObjManager->Get(event.key.nSrcID)) NoteBuffs(*owner);
    };
}

std::vector<std::string> KindTally::NeverRan() const {
    std::vector<std::string> names;
    for (const KindFamily& family :
         {buffFamily, stepFamily, bulletFamily, sceneStepFamily, eventFamily, conditionFamily, actionFamily}) {
        for (int32_t number = 0; number <= highestKindNumber; ++number) {
            const std::string name = family.nameIfListed(number);
            if (!name.empty() && !m_ran.contains({family.name, number}))
                names.push_back(Format("{0} {1}", family.name, name));
        }
    }
    return names;
}

void KindTally::AfterTick(const Dungeon& match) {
    for (const Obj* obj : *match.mObjManager) {
        if (obj->mComBuff) NoteBuffs(*obj);
        if (obj->mComSkill) NoteCast(*obj);
    }
    // A second loop, because the casts of all objects must be noted before a new object is matched
    // with its caster, whichever of them the manager lists first.
    for (const Obj* obj : *match.mObjManager) {
        if (!m_objects.insert(obj->mID).second) continue;
        // Decoys and some walls name no creator.
        for (const auto& [nCasterID, cast] : m_casts)
            if (cast.hasJustFired && (obj->mCreateID == nCasterID || obj->mCreateID == 0))
                m_ran.emplace(bulletFamily.name, cast.bullet);
    }
    // Passive skills without an event are noted only while all objects are updated and the hero
    // lives.
    const bool isPlaying = match.mObjManager->mUpdateType == ObjUpdateType::All;
    for (const Obj* hero : match.Heroes())
        if (isPlaying && hero->mComProp->IsAlive()) NotePassives(*hero, nullptr);
    constexpr uint32_t ticksBetweenLooks = 500;  // listing the fields takes time, and the counts only grow
    // A match that ends at tick 1200 has had its last look at tick 1000; runs counted after that
    // are not noted.
    if (match.mTickCount % ticksBetweenLooks == 0) NoteSceneSkills(match);
}

void KindTally::NoteBuffs(const Obj& obj) {
    for (const auto& buff : obj.mComBuff->m_BuffList)
        m_ran.emplace(buffFamily.name, static_cast<int32_t>(buff->mType()));
}

void KindTally::NoteCast(const Obj& caster) {
    const ObjComSkill& com = *caster.mComSkill;
    const SkillComType step = com.mCast.mStartedType;
    m_ran.emplace(stepFamily.name, static_cast<int32_t>(step));
    Cast& cast = m_casts[caster.mID];
    // True only for the look at which the step turns to Bullet: Base, Bullet, Bullet gives false,
    // true, false. It must be worked out before cast.step is overwritten.
    cast.hasJustFired = step != cast.step && step == SkillComType::Bullet;
    cast.step = step;
    // Without a script or a bullet parameter, the kind noted earlier stays.
    if (!com.mCast.mScp) return;
    if (const auto* bullet = com.mCast.mScp->GetParam<SkillComParam_Bullet>())
        cast.bullet = static_cast<int32_t>(bullet->nBulletType);
}

// Without an event it looks at the passive skills that run in every tick.
void KindTally::NotePassives(const Obj& hero, const FireInfo* event) {
    const MatchWorld& match = hero.Match();
    const auto isHis = [&hero](const auto& player) { return player->nUserID == hero.mID; };
    // The result of find_if is used unchecked, so the hero must be among the match's players.
    const uint32_t nLevelID = (*std::ranges::find_if(match.mMatchPlayers.heros, isHis))->nSkillID[SkillType::Passive];
    const SScpPassiveSkillLevel* level = match.Scp<SchemePassiveSkillLevel>().Get(nLevelID);
    if (!level) return;
    for (const uint32_t nID : level->nSkillID) {
        const SScpPassiveSkill& row = *match.Scp<SchemePassiveSkill>().Get(nID);
        // Lets through rows with an event when there is one, and rows without an event in the look
        // after a tick.
        if (row.mEvent.empty() != (event == nullptr)) continue;
        if (event) {
            if (!Reaches(*event, dynamic_cast<const PassiveSkillEvent&>(*row.mEvent[0]), hero)) continue;
            // Noted before the conditions are checked, since an event counts as run even if they
            // keep the skill from acting.
            m_ran.emplace(eventFamily.name, row.mEvent[0]->nType);
        }
        // The conditions are checked in order up to the first that fails. If the first of three
        // holds and the second doesn't, only the first is noted, the third isn't asked, and no
        // action counts.
        bool allHold = true;
        for (const auto& condition : row.mCondition) {
            allHold = allHold && dynamic_cast<const PassiveSkillCondition&>(*condition).Check(hero);
            if (allHold) m_ran.emplace(conditionFamily.name, condition->nType);
        }
        for (const auto& action : row.mAction)
            if (allHold) m_ran.emplace(actionFamily.name, action->nType);
    }
}

// A scene skill adds its row to the digest, and then the number of its runs.
void KindTally::NoteSceneSkills(const Dungeon& match) {
    StateFields fields;
    StateDigest(fields).AddValue(*match.mSceneSkillManager);
    // Carries the row's id from its field to the count that follows: mScp with 7 and then a count
    // of 2 notes the steps of row 7. This depends on the order in which the fields are added.
    uint32_t nSkillID = 0;
    for (const StateField& field : fields) {
        if (field.path.ends_with("mScp")) nSkillID = static_cast<uint32_t>(std::stoul(field.value));
        if (!field.path.ends_with("m_nCurExecuteTimes") || field.value == "0") continue;
        for (const uint32_t step : match.Scp<SchemeSceneSkill>().Get(nSkillID)->szComList)
            m_ran.emplace(sceneStepFamily.name, static_cast<int32_t>(step));
    }
}

}  // namespace VoWorld
