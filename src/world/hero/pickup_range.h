#pragma once

#include <cstdint>
#include <optional>

#include "world/object/obj.h"

namespace VoWorld {

// Shows the local player how near the ball must come to be taken. It only looks at the match.
class ObjComPickupRange : public ObjComOf<ObjComType::PickupRange> {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create();
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;

private:
    std::optional<int32_t> ReachOf(const Obj& ball) const;  // none while it belongs to the own side
    void Show(bool show, int32_t reach);

    bool m_bShow = false;
    int32_t m_nRange = 0;        // for a rob, an intercept or a pick-up
    int64_t m_nMinDistance = 0;  // squared: it shows while a ball is nearer
    std::optional<int32_t> m_nBallRadius;
};

}  // namespace VoWorld
