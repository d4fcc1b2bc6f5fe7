#pragma once

#include <cstdint>
#include <optional>

#include "world/object/obj.h"

namespace VoWorld {

// Shows the local player how near the ball must come to be taken. It changes nothing in the match; the rule itself is
// in ball/pickup_rob_intercept.cpp.
class ObjComPickupRange : public ObjComOf<ObjComType::PickupRange> {
public:
    bool mNeedUpdate() const override { return true; }
    bool IsLocalOnly() const override { return true; }
    bool Create();
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void AddTo(StateDigest&) const override {}

private:
    std::optional<int32_t> ReachOf(const Obj& ball) const;  // nothing while his own side holds or steers the ball
    void Show(bool show, int32_t reach);

    int32_t m_nRange = 0;        // for a rob, an intercept or a pick-up
    int64_t m_nMinDistance = 0;  // the range is shown while a ball's squared distance is below this
    std::optional<int32_t> m_nBallRadius;
};

}  // namespace VoWorld
