#pragma once

#include "world/buff/buff.h"

namespace VoWorld {

struct SBuffBallKeepInit : BuffParam {
    bool Init(const Dictionary& Params) override {
        ReadKey(Params, "buff", nBuffIDs);
        return true;
    }

    std::vector<uint32_t> nBuffIDs;  // further buffs that the holder has for as long as this one
};

// The buff of a hero who holds a ball. It slows him step by step, and ends when he no longer has a ball.
class BuffBallKeep final : public BuffWith<SBuffBallKeepInit> {
public:
    // Each nInterval he loses nSpeedModify percent of his speed, nSpeedTotalModify in all.
    void SetSpeedData(int32_t nSpeedModify, int32_t nSpeedTotalModify, int32_t nInterval);

    void AddTo(StateDigest& state) const override;

private:
    bool Init() override { return true; }
    bool OnUpdate(uint32_t nDeltaTime) override;
    bool Start() override;
    void Undo() override { FireHoldBall(false); }
    void End(bool bSelf) override;
    void SlowDown(int32_t nDeltaTime);
    void FireHoldBall(bool bIsHold) const;

    int32_t m_nSpeedModify = 0;
    int32_t m_nSpeedTotalModify = 0;
    int32_t m_nInterval = 0;
    int32_t m_nCurTime = 0;
    int32_t m_nCurSpeedModify = 0;  // the percent of speed that he has lost, as a negative number
    uint32_t m_nHoldTime = 0;
    uint32_t m_nBallID = 0;
};

}  // namespace VoWorld
