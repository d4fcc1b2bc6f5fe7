/*
 * Decides whether an event that reached a passive skill matters to its hero. Each Concerns casts
 * the context to the record it needs, goes on only if that gave one, and then tests the record's
 * fields. The events about somebody's deed pass the doer's ID to Counts, which applies
 * "targetType".
 */
#include "world/passive/events.h"

#include "base/events/object_records.h"
#include "base/events/view_commands.h"
#include "world/object/registry.h"

namespace VoWorld {

// An unknown "targetType" isn't refused, because a skill that lost its event would run in every tick.
bool PassiveSkillEvent_Deed::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "targetType", m_TargetType);
    return true;
}

bool PassiveSkillEvent_Deed::Counts(const Obj& hero, uint32_t nDoerID) const {
    using enum SkillScanTargetType;
    if (m_TargetType == All) return true;
    // Settled before the camp test, which only divides enemies from the rest and would take the
    // hero for his own team-mate.
    if (nDoerID == hero.mID) return m_TargetType == None || m_TargetType == TeammateWithSelf;
    const Obj* doer = hero.Objects().Get(nDoerID);
    // The event arrives in a later tick, so the doer may be gone by now. A doer without a camp has
    // no side either. Both still count for All, which has returned above.
    if (!doer || !doer->mComCamp) return false;
    return hero.IsEnemy(*doer) ? m_TargetType == Enemy : m_TargetType == Teammate || m_TargetType == TeammateWithSelf;
}

bool PassiveSkillEvent_PickUpSceneProp::Concerns(const Obj& hero, const IEventContext* context) const {
    const auto* pickUp = As<SObjPickUpScenePropContext>(context);
    return pickUp && Counts(hero, pickUp->nID);
}

bool PassiveSkillEvent_Killer::Concerns(const Obj& hero, const IEventContext* context) const {
    const auto* death = As<ObjCommandDeath>(context);
    return death && death->bStart && Counts(hero, death->nKillerID);
}

bool PassiveSkillEvent_Damager::Concerns(const Obj& hero, const IEventContext* context) const {
    const auto* change = As<SObjHPChangeContext>(context);
    return change && change->bIsDamage && Counts(hero, change->nSrcID);
}

bool PassiveSkillEvent_Cure::Concerns(const Obj& hero, const IEventContext* context) const {
    const auto* cure = As<SBuffCureContext>(context);
    // Cure and BeCure listen to the same event and differ only in the ID compared here. A hero who
    // heals himself satisfies both.
    return cure && cure->nCreatorID == hero.mID;
}

bool PassiveSkillEvent_BeCure::Concerns(const Obj& hero, const IEventContext* context) const {
    const auto* cure = As<SBuffCureContext>(context);
    return cure && cure->nBeCureID == hero.mID;
}

bool PassiveSkillEvent_PickUpBall::Concerns(const Obj& hero, const IEventContext* context) const {
    const auto* pickUp = As<SPickUpBallContext>(context);
    return pickUp && Counts(hero, pickUp->nID);
}

bool PassiveSkillEvent_UseSkill::Concerns(const Obj& /*hero*/, const IEventContext* context) const {
    const auto* cast = As<SObjDoSkillContext>(context);
    // Relies on the order of SkillType: kinds that should not count must come after Ultimate. The
    // hero needs no test, because Key subscribes with his ID as the source.
    return cast && cast->bStart && cast->nType <= SkillType::Ultimate;
}

}  // namespace VoWorld
