#pragma once

#include "world/buff/loop_buff.h"

namespace VoWorld {

struct SBuffTornadoInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nSpeedPer = 0;
    int32_t nSpeedSlip = 0;
};

// Makes its owner's loop step a whirl that lasts for the row's length, and changes his speed by "speed" percent
// meanwhile. After each of the row's intervals, the enemies in the range of the skill get its damage and its target
// buffs, and slide toward him at "slip" logic units a second until they would touch him. With a "slip" of 0 nobody is
// pulled, and without an interval nobody is struck. Both keys are required.
class BuffTornado final : public LoopBuffWith<SBuffTornadoInit> {
public:
    SkillComResult OnLoop(ObjComSkill& skill, const SkillInput& input) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nCamp, m_nExePass, m_nLoopTime); }

private:
    bool Init() override { return true; }
    bool OnUpdate(uint32_t /*nDeltaTime*/) override { return Begin(); }
    bool Start() override;
    void End(bool /*bSelf*/) override { PlayAudio(BuffAudioType::End); }
    void Pulse(ObjComSkill& skill, int32_t nRange) const;
    void Pull(Obj& enemy) const;

    uint32_t m_nCamp = 0;
    int64_t m_nExePass = 0;  // milliseconds since the last pulse
    int64_t m_nLoopTime = 0;
};

}  // namespace VoWorld
