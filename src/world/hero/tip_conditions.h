#pragma once

#include <cstdint>
#include <memory>

#include "world/types.h"

namespace VoScheme {
struct GuideDungeonTipParam;
}

namespace VoWorld {

// Something that must hold for a tip of the practice match. Its kinds are in the source file, and scheme/play/guide.h
// says what each asks.
class GuideDungeonTipCondition {
public:
    virtual ~GuideDungeonTipCondition() = default;

    // Returns null if type is no GuideDungeonTipConditionType. param must be that kind's record.
    static std::unique_ptr<GuideDungeonTipCondition> Create(int32_t type, const Obj& owner,
                                                            const GuideDungeonTipParam& param);

    virtual bool Check() const = 0;
    virtual bool RunningDeath() const { return false; }  // when false, the tip fails while the hero is dead

protected:
    const Obj* mOwner = nullptr;
};

}  // namespace VoWorld
