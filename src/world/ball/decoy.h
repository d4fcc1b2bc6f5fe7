#pragma once

#include "world/ball/ball.h"

namespace VoWorld {

// The explosive charge of a decoy, which is another component of the same object. Disappeared calls Exploded.
class IJokerBall {
public:
    virtual void Exploded() = 0;

protected:
    ~IJokerBall() = default;
};

// A decoy: a ball that never scores. Its own side can carry it. It vanishes and explodes when an enemy takes it or when
// it enters a goal.
class ObjComFakeBall : public ObjComVariant<ObjComType::FakeBall, ObjComBall> {
public:
    void Disappeared(bool bClear) override;  // with bClear, its holder's HaveBall and BallID are cleared too
    bool OnAnohterBallPickUp() override;
    void AddTo(StateDigest&) const override {}

protected:
    bool OnPickUp(Obj& obj, const ObjComCamp& objCamp, const ObjComCamp& ballCamp) override;
};

}  // namespace VoWorld
