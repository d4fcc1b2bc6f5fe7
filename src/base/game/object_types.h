#pragma once

#include <cstdint>

namespace VoBase {

enum class ObjType : int32_t {
    None = 0,
    Role = 1,  // heroes and their followers
    Ball = 2,  // real balls and decoys
    Goalie = 3,
    Bullet = 4,           // every bullet, wall, goal and scene object but the hook and rebound bullets
    CollisionBullet = 5,  // hook and rebound bullets, which collide with water walls and the border
};

// The kinds of component, also the index of an object's component table.
enum class ObjComType : int32_t {
    None = 0,
    Base = 1,
    AI = 2,
    Move = 3,
    Skill = 4,
    Camp = 5,
    Prop = 6,
    Buff = 7,
    Ball = 8,
    Goalie = 9,
    Areas = 10,
    Follow = 11,
    Follow_Dog = 12,
    BuffFollow = 13,
    BulletTime = 14,
    PathFinder = 15,
    Skin = 16,
    PassiveSkill = 17,
    GuideDungeonTip = 18,
    Epigraph = 19,
    DogMove = 20,
    BallEffect = 21,
    PropGrow = 22,
    PickupRange = 23,
    SceneEpigraph = 24,
    Bullet = 25,
    BulletTrack = 26,
    Wall = 27,
    BulletRollBack = 28,
    BulletStatic = 29,
    JokerTrap = 30,
    FakeBall = 31,
    JokerBall = 32,
    WallBlock = 33,
    Statistics = 34,
    BulletAOE = 35,
    BulletCollider = 36,
    BulletShoot = 37,
    BulletMazeMap = 38,
    BulletHook = 39,
    BulletEjector = 40,
    BulletAura = 41,
    BulletFollowAOE = 42,
    BulletTargetPointAOE = 43,
    WallSquare = 44,
    BulletFollowBall = 45,
    WallCircle = 46,
    SceneBuffCircle = 47,
    SceneBuffRect = 48,
    ScenePortalCircle = 49,
    ScenePortalRect = 50,
    BulletRebound = 51,
    Goal = 52,
    Flag = 53,
    SceneProp = 54,
    SceneWaypoint = 55,
    BulletYoyo = 56,
    SceneKeeper = 57,
    BulletConveyorBelt = 58,
    BulletPenetrate = 59,
    BulletHPSwap = 60,
    BulletMusicArea = 61,
    BulletMusicBox = 62,
    BulletMusicCrazy = 63,
    BulletWaterArea = 64,
    BulletWaterWall = 65,
    BulletLockInRange = 66,
    MoveWallBlock = 67,
    BulletRectArea = 68,
    Max,
};

// The kinds of controller that decide what an object does.
struct ObjAITypes {
    enum Value : int32_t {
        None = 0,
        State = 1,
        BT = 2,
        State_Dog = 3,
        Max,
    };
};
using ObjAIType = ObjAITypes::Value;

}  // namespace VoBase
