#pragma once

#include "world/buff/buff.h"

namespace VoWorld {

struct SBuffBallKeepInit : BuffParam {
    bool Init(const Dictionary& Params) override {
        ReadKey(Params, "buff", nBuffIDs);
        return true;
    }

    std::vector<uint32_t> nBuffIDs;
};

// The buff of a hero who holds a ball. It slows him step by step, and ends when he no longer has a ball. Meanwhile he
// also has the buffs "buff" (optional, ids joined by -). The steps come from his properties, and with an interval of 0
// or less there are none.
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

// At each execution it hands its owner's ball to its creator, if that is a living hero who can hold a ball. It has no
// keys.
class BuffRobBall final : public Buff {
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

// Keeps buffs, hooks and other skills from snatching its owner's ball. It has no keys.
class BuffBallDonotRob final : public Buff {
    bool Start() override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffDropBallInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nSpeed = 0;
    int32_t nSpeedA = 0;
};
using SBuffKeeperDropBallInit = SBuffDropBallInit;

// At each execution its owner drops his ball. It rolls off in a random direction at "speed", and loses "speedA" of that
// each second.
class BuffDropBall final : public BuffWith<SBuffDropBallInit> {
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

// Works like BuffDropBall, but spares a holder who is still protected from robs.
class BuffKeeperDropBall final : public BuffWith<SBuffKeeperDropBallInit> {
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

// Its owner passes the ball to its creator: at the start, and each time he picks one up. It ends when the creator dies,
// and has no keys.
class BuffPassBallToCreator final : public Buff, public IEventSink {
    bool Start() override;
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;
    void PassBall();
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
