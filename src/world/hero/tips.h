#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/game/statistics_types.h"
#include "world/hero/tip_conditions.h"
#include "world/object/obj.h"

namespace VoScheme {
struct SScpGuideDungeonTip;
}

namespace VoWorld {

// One row of the table GuideDungeonTip, for one hero. As soon as all its conditions hold, it fires its statistics event
// on the client's bus, and the scripts show the text for that event. Then it keeps silent for its interval.
class GuideDungeonTip {
public:
    bool Init(const SScpGuideDungeonTip& scp, const Obj& owner);  // false if a condition is of no known kind
    void Update(uint32_t nDeltaTime);

private:
    bool CheckCondition() const;

    std::vector<std::unique_ptr<GuideDungeonTipCondition>> m_ConditionList;
    uint32_t m_nInterval = 0;
    uint64_t m_nPassTime = 0;  // milliseconds since it last fired
    const Obj* mOwner = nullptr;
    EStatisticsType m_EStatisticsType{};
};

// Watches the local player's hero in the practice match, to give tips. It changes nothing in the match.
class ObjComGuideDungeonTip : public ObjComOf<ObjComType::GuideDungeonTip> {
public:
    bool mNeedUpdate() const override { return true; }
    bool IsLocalOnly() const override { return true; }
    bool Create();
    void Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}

private:
    std::vector<GuideDungeonTip> m_GuideDungeonTipList;
};

}  // namespace VoWorld
