#pragma once

#include "world/buff/buff.h"

namespace VoWorld {

// Puts its owner at the point that the skill or bullet aims at, facing the way he came. Only that point is checked
// against walls, so he can jump over one but can't land in it. It has no keys, and acts once whatever its row's timing.
class BuffTeleport final : public Buff {
public:
    void SetParam(KyVector2 /*dir*/, KyVector2 pos) override { m_TargetPos = pos; }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_TargetPos); }

private:
    bool Init() override { return InitTiming(BuffExeType::Flash); }
    void OnExecute(uint32_t nDeltaTime) override;

    KyVector2 m_TargetPos;
};

// Makes its owner and its creator swap places at each execution. Nothing happens while the creator is gone, is dead or
// can't move, so the skill that gives it should let its caster move. It has no keys.
class BuffSwitchPos final : public Buff {
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffTransferToGoalInit : BuffParam {
    bool Init(const Dictionary& Params) override { return ReadKey(Params, "length", nLength); }

    int32_t nLength = 0;
};

// Despite its name it moves nobody: it only lasts, and shows what its row says. The key "length" is required anyway.
class BuffTransferToGoal final : public BuffWith<SBuffTransferToGoalInit> {
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
