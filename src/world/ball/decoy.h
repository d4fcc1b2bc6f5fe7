#pragma once

#include "world/ball/ball.h"

namespace VoWorld {

// What makes a decoy go off when it vanishes: a component of the same object.
class IJokerBall {
public:
    virtual void Exploded() = 0;

protected:
    ~IJokerBall() = default;
};

// A decoy. Its own side can carry it; it vanishes, with a bang, when an enemy takes it.
class ObjComFakeBall : public ObjComVariant<ObjComType::FakeBall, ObjComBall> {
public:
    void Disappeared(bool bClear) override;  // bClear: its holder loses it
    bool OnAnohterBallPickUp() override;

protected:
    bool OnPickUp(Obj& obj, const ObjComCamp& objCamp, const ObjComCamp& ballCamp) override;
};

}  // namespace VoWorld
