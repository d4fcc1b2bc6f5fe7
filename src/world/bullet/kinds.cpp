/*
 * Ties each settings type to the bullet component that it fires, in one constant table.
 * RegisterBulletKinds walks the table to make the settings types known, and FindBulletKind later
 * picks the row for a SkillComType, whose fire pointer makes the bullet. Users of a row need no
 * bullet class, since the differences between the kinds are hidden in template functions of one
 * signature. A new kind takes its header and one row here.
 */
#include "world/bullet/kinds.h"

#include "world/bullet/area/aura.h"
#include "world/bullet/area/ball_explosion.h"
#include "world/bullet/area/conveyor_belt.h"
#include "world/bullet/area/explosion.h"
#include "world/bullet/area/following_explosion.h"
#include "world/bullet/area/joker_trap.h"
#include "world/bullet/area/lock_in_range.h"
#include "world/bullet/area/rect_area.h"
#include "world/bullet/area/thrown_explosion.h"
#include "world/bullet/area/water_area.h"
#include "world/bullet/flying/ball_shooter.h"
#include "world/bullet/flying/collider.h"
#include "world/bullet/flying/ejector.h"
#include "world/bullet/flying/joker_ball.h"
#include "world/bullet/flying/penetrating.h"
#include "world/bullet/flying/rebounding.h"
#include "world/bullet/flying/roll_back.h"
#include "world/bullet/flying/tracking.h"
#include "world/bullet/music/music_area.h"
#include "world/bullet/music/music_box.h"
#include "world/bullet/music/music_crazy.h"
#include "world/bullet/tethered/hook.h"
#include "world/bullet/tethered/hp_swap.h"
#include "world/bullet/tethered/yoyo.h"
#include "world/bullet/wall/block.h"
#include "world/bullet/wall/circle.h"
#include "world/bullet/wall/electric_border.h"
#include "world/bullet/wall/maze.h"
#include "world/bullet/wall/square.h"
#include "world/bullet/wall/water_wall.h"
#include "world/kind_list.h"
#include "world/skill/kinds.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// Wraps the CreateBullet of one component, whose settings argument has its own type, in the
// signature that BulletKind::fire needs. Each pair of Com and Param makes a separate function.
template <class Com, class Param>
SkillComResult Fire(const BulletCreator& creator) {
    const auto* param = ExpectParam<Param>(creator.com);
    // Without settings of the type Param nothing is fired, and the skill gets Error instead of a
    // call through a null pointer.
    return param ? Com::CreateBullet(*param, creator) : SkillComResult::Error;
}

// Builds one row of the table. The key, the fire function and the registration all come from the
// same Param, so they can't disagree. For SkillComParam_BulletTrack the row holds its Type, Fire
// with ObjComBulletTrack, and RegisterSkillParam for that record. Being constexpr, it lets the
// whole table be ready before any code runs.
template <class Com, class Param>
constexpr BulletKind Bullet() {
    return {Param::Type, Fire<Com, Param>, RegisterSkillParam<Param>};
}

// Every kind of bullet, with the settings that it reads from the skill, in the order of the settings' numbers.
constexpr BulletKind kinds[] = {
    Bullet<ObjComBulletTrack, SkillComParam_BulletTrack>(),
    Bullet<ObjComWall, SkillComParam_Wall>(),
    Bullet<ObjComBulletRollBack, SkillComParam_BulletRollBack>(),
    Bullet<ObjComBulletJokerTrap, SkillComParam_JokerTrap>(),
    Bullet<ObjComBulletJokerBall, SkillComParam_JokerBall>(),
    Bullet<ObjComWallBlock, SkillComParam_WallBlock>(),
    Bullet<ObjComBulletAOE, SkillComParam_BulletAOE>(),
    Bullet<ObjComBulletCollider, SkillComParam_BulletCollider>(),
    Bullet<ObjComBulletShoot, SkillComParam_BulletShoot>(),
    Bullet<ObjComBulletEjector, SkillComParam_BulletEjector>(),
    Bullet<ObjComMazeMap, SkillComParam_MazeMap>(),
    Bullet<ObjComBulletHook, SkillComParam_BulletHook>(),
    Bullet<ObjComBulletAura, SkillComParam_BulletAura>(),
    Bullet<ObjComBulletFollowAOE, SkillComParam_BulletFollowAOE>(),
    Bullet<ObjComBulletTargetPointAOE, SkillComParam_BulletTargetPointAOE>(),
    Bullet<ObjComWallSquare, SkillComParam_WallSquare>(),
    Bullet<ObjComBulletFollowBall, SkillComParam_BulletFollowBall>(),
    Bullet<ObjComWallCircle, SkillComParam_WallCircle>(),
    Bullet<ObjComBulletRebound, SkillComParam_BulletRebound>(),
    Bullet<ObjComBulletYoyo, SkillComParam_BulletYoyo>(),
    Bullet<ObjComBulletConveyorBelt, SkillComParam_ConveyorBelt>(),
    Bullet<ObjComBulletPenetrate, SkillComParam_BulletPenetrate>(),
    Bullet<ObjComBulletHPSwap, SkillComParam_BulletHPSwap>(),
    Bullet<ObjComBulletMusicArea, SkillComParam_MusicArea>(),
    Bullet<ObjComBulletMusicBox, SkillComParam_MusicBox>(),
    Bullet<ObjComBulletMusicCrazy, SkillComParam_MusicCrazy>(),
    Bullet<ObjComBulletWaterArea, SkillComParam_WaterArea>(),
    Bullet<ObjComBulletWaterWall, SkillComParam_WaterWall>(),
    Bullet<ObjComBulletLockInRange, SkillComParam_BulletLockInRange>(),
    Bullet<ObjComBulletRectArea, SkillComParam_BulletRectArea>(),
};

}  // namespace

// Callers must check for null before they use fire. The row belongs to the table, so nobody frees
// it.
const BulletKind* FindBulletKind(SkillComType type) {
    return FindKind<kinds>(type);
}

// Walks the same table that FindBulletKind searches, so a kind that can be found also has its
// settings registered.
void RegisterBulletKinds() {
    for (const BulletKind& kind : kinds)
        kind.registerParam();
}

}  // namespace VoWorld
