#pragma once

#include <cstdint>
#include <memory>

#include "base/events/view_records.h"
#include "world/object/property.h"
#include "world/passive/passive_skill.h"

namespace VoWorld {

// Gives the hero a gauge of water, the properties CurWater and MaxWater, that protects him while it is not full. It
// holds "maxWater" (above 0), has "initWater" after each kick-off and death, and gains "reconver" every "intervale"
// milliseconds. While it is not full, a hit is scaled to "damagePercent" percent, and "damageConverWaterPercent"
// percent of what is left is gained as water; both are at least 1. These six keys are required. Every hit shows the
// effect "beHitFXID" of his skin. A full gauge adds "moveSpeed" percent to his speed, and less water adds less.
//
// The scripts get "HeroTravelDistance" whenever the gauge has changed. The action ignores the skill's conditions, and
// protects from the first kick-off on.
struct PassiveSkillParam_Water : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    int32_t nMaxWater = 0;
    int32_t nInitWater = 0;
    uint32_t nInterval = 0;
    int32_t nRecover = 0;
    int32_t nDamagePercent = 0;
    int32_t nDamageConverWaterPercent = 0;
    uint32_t nBeHitFXID = 0;
    int32_t nMoveSpeed = 0;
};

class PassiveSkillAction_Water final : public PassiveSkillActionWith<PassiveSkillParam_Water>, public DamageEvent {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void Init() override;
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void Reset() override;
    void OnDelete() override { mOwner->mComProp->RemoveDamageEvent(this); }
    int32_t OnDamage(int32_t nBaseDamage, int32_t& nDamage, uint32_t nSrcID) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nPassTime, m_nChangeMoveSpeed, m_nLastWater); }

    int32_t ShareOf(int32_t whole) const;  // whole for a full gauge, and less for less water; 0 if it holds nothing
    void ShowHitFX() const;
    void SendToUI() const;

    uint32_t m_nPassTime = 0;
    int32_t m_nChangeMoveSpeed = 0;  // the percent that the hero's speed has from the gauge now
    int32_t m_nLastWater = 0;
    std::shared_ptr<SObjCommandHeroTravelDistance> m_report = std::make_shared<SObjCommandHeroTravelDistance>();
};

}  // namespace VoWorld
