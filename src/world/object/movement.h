#pragma once

#include <algorithm>
#include <cstdint>

#include "base/events/view_commands.h"
#include "world/object/obj.h"
#include "world/pitch/shapes.h"

namespace VoWorld {

// The distance covered in deltaTime milliseconds, at a speed in logic units per second.
constexpr int64_t WayLength(int32_t speed, uint32_t deltaTime) {
    return int64_t{speed} * deltaTime / G::UNIT;
}

// Moves a position along dir in steps so short that no thin wall, portal or hero is jumped over. After each step it
// calls isStopped(previous position), which may correct the position and ends the move by returning true. dir is a
// reference, so isStopped may turn it too. Even a length of 0 takes one step.
template <class Check>
void GoInSteps(const MatchWorld& match, KyVector2& position, const KyVector2& dir, int64_t length, Check isStopped) {
    const int64_t unit = match.mSettings.RecastUnit;
    int64_t gone = 0;
    do {
        const int64_t step = std::min(unit, length - gone);
        const KyVector2 previous = position;
        position += dir * static_cast<int32_t>(step);
        gone += step;
        if (isStopped(previous)) return;
    } while (gone < length);
}

template <class Check>
void GoInSteps(MoveStep& step, const KyVector2& dir, int64_t length, Check isStopped) {
    GoInSteps(step.obj.Match(), step.position, dir, length, [&](KyVector2 previous) {
        step.prePos = previous;
        return isStopped();
    });
}

// Moves an object over the pitch: by its own steps, or by a force.
class ObjComMove : public ObjComOf<ObjComType::Move> {
public:
    void Reset() override { nMoveTotalLength = 0; }

    virtual void Move(KyVector2 MoveDir, uint32_t nDeltaTime);  // walks, as fast as the property MoveSpeed says
    // Moves the object in a dash or a push. Returns the planned length, even if something stopped it earlier.
    int32_t Slip(KyVector2 dir, uint32_t nDeltaTime, int32_t nSpeed, bool& bHit);
    bool BeConveyorBelt(KyVector2 dir, uint32_t nDeltaTime, int32_t nSpeed);  // true when something stopped it
    bool Drag(KyVector2 dir, uint32_t nDeltaTime, int32_t nSpeed);            // the same, but it ignores portals

    void SendMoveCommand(int32_t nSpeed, OCMoveType type) const;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nMoveTotalLength); }

    int32_t nMoveTotalLength = 0;  // walked since the last reset
};

// Moves a dog. While it follows its owner it never overshoots the place behind him. It walks through no portals.
class ObjComDogMove : public ObjComVariant<ObjComType::DogMove, ObjComMove> {
public:
    ObjComType mType() const override { return Slot; }  // unlike other variants, it reports the kind of its base
    void Move(KyVector2 MoveDir, uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
