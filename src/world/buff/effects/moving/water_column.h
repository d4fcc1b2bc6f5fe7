#pragma once

#include "scheme/play/skills.h"
#include "world/buff/loop_buff.h"

namespace VoWorld {

struct SkillComParam_WaterColumn : SkillParamOf<SkillComType::WaterColumn> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nCostWater = 0;
    uint32_t nInterval = 0;
    int32_t nMaxDamage = 0;
    int32_t nMinDamage = 0;
    int32_t nMaxCure = 0;
    int32_t nMinCure = 0;
    uint32_t nDamageFXID = 0;
    uint32_t nCureFXID = 0;
    uint32_t nMaxTime = 0;
    int32_t nMoveSpeed = 0;

    // The rows of the beam's hits and cures, which show those two effects.
    SScpBuff mDamageRow;
    SScpBuff mCureRow;
};

// Makes its owner's loop step a beam of water along his facing, as long and wide as the skill's Range block says.
// Meanwhile he can't turn. The buff has no keys of its own; these are those of the skill's block WaterColumn:
//
// - The beam pulses at once, and then every "intervale" milliseconds. Each pulse costs "costWater" of the owner's
//   CurWater, and the step ends when he can't pay for another.
// - A pulse hurts enemies by "minDamage" to "maxDamage" and heals team-mates by "minCure" to "maxCure". Both grow over
//   the first "maxTime" milliseconds. "damageFX" and "cureFX" are the effects that the owner's skin shows on them.
// - An enemy who stands in a water area is also pushed to the end of the beam.
// - "moveSpeed" changes the owner's speed by that many percent.
class BuffWaterColumn final : public LoopBuff<> {
public:
    void OnLoopStart(ObjComSkill& skill, const SkillInput& input) override;
    SkillComResult OnLoop(ObjComSkill& skill, const SkillInput& input) override;
    void AddTo(StateDigest& state) const override {
        ADD_FIELDS(state, m_nCamp, m_nWidth, m_nMaxLength, m_nPassTime, m_nTotalPassTime);
    }

private:
    bool Init() override { return true; }
    bool OnUpdate(uint32_t /*nDeltaTime*/) override { return true; }
    bool Start() override;
    void End(bool bSelf) override;
    void Pulse(ObjComSkill& skill) const;
    void HitEnemy(Obj& enemy) const;
    void HealMate(Obj& mate) const;
    int32_t Grown(int32_t least, int32_t most) const;

    const SkillComParam_WaterColumn* m_beam = nullptr;  // null until the step starts, or if its skill lacks a block
    uint32_t m_nCamp = 0;
    int32_t m_nWidth = 0;
    int32_t m_nMaxLength = 0;
    int64_t m_nPassTime = 0;  // milliseconds since the last pulse
    int64_t m_nTotalPassTime = 0;
};

}  // namespace VoWorld
