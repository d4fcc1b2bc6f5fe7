#pragma once

#include <cstdint>
#include <optional>

#include "base/events/event.h"
#include "engine/types.h"

namespace VoView {

using namespace VoEngine;

class ObjView;
class ObjViewComBase;
class VoSceneView;

// The kinds of view component, and their places in a view's table. A view resets its components in this order, and
// releases them in the reverse.
enum class ObjViewComType : int32_t {
    None = 0,
    Base = 1,
    Camp = 2,
    Anim = 3,
    FX = 4,
    Ball = 5,
    Audio = 6,
    Skin = 7,
    Waypoint = 8,
    BulletTrack = 10,
    Wall = 11,
    BulletRollBack = 12,
    JokerTrap = 13,
    JokerBall = 14,
    BulletAOE = 15,
    BulletCollider = 16,
    BulletMazeMap = 18,
    BulletHook = 19,
    BulletAura = 21,
    BulletFollowAOE = 22,
    BulletParabola = 23,
    BulletFollowBall = 25,
    BulletRebound = 26,
    BulletYoyo = 27,
    SceneKeeper = 28,
    BulletPenetrate = 29,
    BulletHPSwap = 30,
    BulletMusicArea = 31,
    BulletMusicBox = 32,
    BulletMusicCrazy = 33,
    BulletWaterArea = 34,
    BulletWaterWall = 35,
    BulletLockInRange = 36,
    MoveWallBlock = 37,
    ScenePortalCircle = 38,
    Max,
};

// One part of what an ObjView does. A kind names its place, takes its record in the constructor, and gives back in the
// destructor what its members don't give back by themselves:
//
//     class ObjViewComSceneKeeper final : public ObjViewCom {
//     public:
//         static constexpr ObjViewComType mType = ObjViewComType::SceneKeeper;
//         ObjViewComSceneKeeper(ObjView& owner, uint32_t nHitResID) : ObjViewCom(owner) { Listen(VoEventType::OnHit); }
//         bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;
//     };
//
// Only a kind that overrides Update is stepped. Other views may end at any time, so it keeps their ids.
class ObjViewCom : public IEventSink {
public:
    explicit ObjViewCom(ObjView& owner) : mOwner(owner) {}

    virtual void Reset() {}                      // play starts again
    virtual void Update(float /*deltaTime*/) {}  // once a frame; seconds, which bullet time shortens
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override { return true; }
    // How far a bullet reaches, in logic units. Only bullets answer.
    virtual std::optional<int32_t> ViewRange() const { return std::nullopt; }

    ObjView& mOwner;

protected:
    VoSceneView& SceneView() const;
    ObjViewComBase& Base() const;  // the owner's; throws if it has none

    // Subscribe until the component is released. The first is for an ObjView event about the owner.
    void Listen(VoEventType type);
    void Listen(VoEventID group, VoEventType type, uint32_t nSrcID = 0);

private:
    Subscriptions m_subscriptions;
};

}  // namespace VoView
