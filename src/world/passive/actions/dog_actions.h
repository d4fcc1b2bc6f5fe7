#pragma once

#include <cstdint>
#include <vector>

#include "base/game/skill_types.h"
#include "scheme/play/skill_ranges.h"
#include "world/object/property.h"
#include "world/passive/passive_skill.h"

// The actions of a hero who has a dog. All of them ignore the skill's conditions.

namespace VoWorld {

// While the dog lives and walks behind the hero, it takes "percent" percent of the damage in his place. This holds from
// the first kick-off on, whatever the skill's event is.
struct PassiveSkillParam_DogDmg : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    int32_t nPercent = 0;
};

class PassiveSkillAction_DogDmg final : public PassiveSkillActionWith<PassiveSkillParam_DogDmg>, public DamageEvent {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void Reset() override { mOwner->mComProp->AddDamageEvent(this); }
    void OnDelete() override { mOwner->mComProp->RemoveDamageEvent(this); }
    int32_t OnDamage(int32_t nBaseDamage, int32_t& nDamage, uint32_t nSrcID) override;
    void AddTo(StateDigest&) const override {}
};

// Gives "buffs" (required) to the hero's living followers each time the skill runs. It is meant for the event Death.
struct PassiveSkillParam_AddBuffToDogWhenDie : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override { return ReadKey(DicParam, "buffs", nBuffIDs); }

    std::vector<uint32_t> nBuffIDs;
};

class PassiveSkillAction_AddBuffToDogWhenDie final
    : public PassiveSkillActionWith<PassiveSkillParam_AddBuffToDogWhenDie> {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void AddTo(StateDigest&) const override {}
};

// Gives the hero's skill "skillType" (required) the range type None, so that it isn't aimed, while the dog is not
// behind him. It is meant for the event DogStatusChange. Of several dogs the last decides.
struct PassiveSkillParam_DogChangeStatus : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    SkillType nSkillType = SkillType::Attack;
};

class PassiveSkillAction_DogChangeStatus final : public PassiveSkillActionWith<PassiveSkillParam_DogChangeStatus> {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void Init() override;
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void Reset() override { SetRangeType(m_nRangeType); }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nRangeType); }
    void SetRangeType(SkillRangeType type);

    SkillRangeType m_nRangeType = SkillRangeType::None;  // the one that the skill had at first
};

}  // namespace VoWorld
