#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "world/object/obj.h"

namespace VoScheme {
struct SScpGuideDungeonTip;
}

namespace VoWorld {

class IGuideDungeonTip {
public:
    virtual ~IGuideDungeonTip() = default;
    virtual void Update(uint32_t nDeltaTime) = 0;
};

// Watches the local player's hero in a tutorial, to give tips.
class ObjComGuideDungeonTip : public ObjComOf<ObjComType::GuideDungeonTip> {
public:
    bool mNeedUpdate() const override { return true; }
    bool IsLocalOnly() const override { return true; }
    bool Create();
    void Update(uint32_t nDeltaTime) override;

    // Makes the tip of that row, or null. Set once at start-up.
    static inline std::unique_ptr<IGuideDungeonTip> (*NewTip)(const SScpGuideDungeonTip& row, Obj& owner) = nullptr;
    void AddTo(StateDigest&) const override {}

private:
    std::vector<std::unique_ptr<IGuideDungeonTip>> m_GuideDungeonTipList;
};

}  // namespace VoWorld
