#pragma once

#include "world/buff/loop_buff.h"

// The buffs of skills that stay on one enemy for as long as the player holds them. Both take their reach from the
// skill's block Range, and keep their target until he dies or is out of reach.

namespace VoWorld {

struct SBuffCuttingInit : BuffParam {
    bool Init(const Dictionary& Params) override;
    void CheckTiming(const SScpBuff& row) const override;

    int32_t nSpeedPer = 0;
    int32_t nDamageStep = 0;
    int32_t nDamageMax = 0;
    int32_t nEnergy = 0;
};

// Changes its owner's speed by "speed" percent, turns him to the nearest enemy, and hits that enemy whenever more than
// the row's nExeInterval has passed. The damage grows by "damage" for each interval on the same enemy, up to
// "damagemax"; if "damage" is not below that, every hit deals "damage". Each hit earns the owner "energy", and gives
// the enemy the skill's buffs for targets. It lasts until the cast ends.
class BuffCutting final : public LoopBuffWith<SBuffCuttingInit> {
public:
    SkillComResult OnLoop(ObjComSkill& skill, const SkillInput& input) override;
    void AddTo(StateDigest& state) const override {
        ADD_FIELDS(state, m_nCamp, m_TargetObj, m_nTargetTime, m_nTimePass);
    }

private:
    bool Init() override;
    bool OnUpdate(uint32_t nDeltaTime) override;
    bool Start() override;
    void End(bool bSelf) override;
    void ChooseTarget(ObjComSkill& skill, int32_t nRange);
    void Cut(ObjComSkill& skill) const;

    uint32_t m_nCamp = 0;
    Obj* m_TargetObj = nullptr;
    int32_t m_nTargetTime = 0;  // for how long he has had this target
    int64_t m_nTimePass = 0;    // since the last hit
};

struct SBuffChargeShootInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nMaxTime = 0;
};

// Charges a shot until the player lets go: the cast's mChargePower grows from 0 to 1000 in "maxTime" milliseconds. If
// the skill has a block Range, the owner keeps facing the first target that it finds. The row should last until it is
// ended.
class BuffChargeShoot final : public LoopBuffWith<SBuffChargeShootInit> {
public:
    SkillComResult OnLoop(ObjComSkill& skill, const SkillInput& input) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nPassTime, m_TargetObj); }

private:
    void RotateToTarget(ObjComSkill& skill);

    int64_t m_nPassTime = 0;
    Obj* m_TargetObj = nullptr;
};

}  // namespace VoWorld
