#pragma once

#include "world/ball/ball.h"

namespace VoWorld {

// A decoy: a ball that never scores. Its own side can carry it. It vanishes and explodes when an enemy takes it or when
// it enters a goal. Its charge is another component of the same object (bullet/flying/joker_ball.h).
class ObjComFakeBall : public ObjComVariant<ObjComType::FakeBall, ObjComBall> {
public:
    void Disappeared(bool bClear) override;  // with bClear, its holder's HaveBall and BallID are cleared too
    bool OnAnotherBallPickUp() override;
    void AddTo(StateDigest&) const override {}

protected:
    bool OnPickUp(Obj& obj) override;
};

}  // namespace VoWorld
