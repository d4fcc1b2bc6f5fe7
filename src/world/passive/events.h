#pragma once

#include <cstdint>

#include "scheme/play/skill_ranges.h"
#include "world/passive/passive_skill.h"

// The events that run a passive skill. Each reaches it at the start of a later tick than the one in which it happened.

namespace VoWorld {

// The base of events about somebody's deed. "targetType" says whose deeds count: -1 the hero's own, 0 anybody's, 1 an
// enemy's, 2 a team-mate's, 3 a team-mate's or his own. With any other number none counts.
class PassiveSkillEvent_Deed : public PassiveSkillEvent {
public:
    bool Init(const Dictionary& DicParam) override;

protected:
    bool Counts(const Obj& hero, uint32_t nDoerID) const;

private:
    SkillScanTargetType m_TargetType = SkillScanTargetType::All;
};

// Somebody took a pick-up.
class PassiveSkillEvent_PickUpSceneProp final : public PassiveSkillEvent_Deed {
    EventKey Key(const Obj& /*hero*/) const override { return {VoEventID::Obj, VoEventType::ObjPickUpSceneProp}; }
    bool Concerns(const Obj& hero, const IEventContext* context) const override;
};

// Somebody killed a hero or a follower. "targetType" is about the killer.
class PassiveSkillEvent_Killer final : public PassiveSkillEvent_Deed {
    EventKey Key(const Obj& /*hero*/) const override { return {VoEventID::Obj, VoEventType::ObjDeath}; }
    bool Concerns(const Obj& hero, const IEventContext* context) const override;
};

// Somebody dealt damage. "targetType" is about the attacker.
class PassiveSkillEvent_Damager final : public PassiveSkillEvent_Deed {
    EventKey Key(const Obj& /*hero*/) const override { return {VoEventID::Obj, VoEventType::ObjHPChange}; }
    bool Concerns(const Obj& hero, const IEventContext* context) const override;
};

// The hero healed somebody, or himself.
class PassiveSkillEvent_Cure final : public PassiveSkillEvent {
    EventKey Key(const Obj& /*hero*/) const override { return {VoEventID::Obj, VoEventType::ObjCure}; }
    bool Concerns(const Obj& hero, const IEventContext* context) const override;
};

// The hero was healed, by anybody.
class PassiveSkillEvent_BeCure final : public PassiveSkillEvent {
    EventKey Key(const Obj& /*hero*/) const override { return {VoEventID::Obj, VoEventType::ObjCure}; }
    bool Concerns(const Obj& hero, const IEventContext* context) const override;
};

// Somebody took a ball.
class PassiveSkillEvent_PickUpBall final : public PassiveSkillEvent_Deed {
    EventKey Key(const Obj& /*hero*/) const override { return {VoEventID::Obj, VoEventType::ObjPickUpBall}; }
    bool Concerns(const Obj& hero, const IEventContext* context) const override;
};

// The hero began an attack, his own skill or his ultimate. Passes and shots don't count.
class PassiveSkillEvent_UseSkill final : public PassiveSkillEvent {
    EventKey Key(const Obj& hero) const override { return {VoEventID::Obj, VoEventType::ObjDoSkill, hero.mID}; }
    bool Concerns(const Obj& hero, const IEventContext* context) const override;
};

// The hero died.
class PassiveSkillEvent_Death final : public PassiveSkillEvent {
    EventKey Key(const Obj& hero) const override { return {VoEventID::Obj, VoEventType::ObjDeath, hero.mID}; }
};

// The hero's dog changed its EDogStatus.
class PassiveSkillEvent_DogStatusChange final : public PassiveSkillEvent {
    EventKey Key(const Obj& hero) const override { return {VoEventID::Obj, VoEventType::ObjDogStatusChange, hero.mID}; }
};

}  // namespace VoWorld
