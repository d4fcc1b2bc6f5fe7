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
#include "world/bullet/flying/tracking.h"
#include "world/bullet/music/music_area.h"
#include "world/bullet/music/music_box.h"
#include "world/bullet/music/music_crazy.h"
#include "world/bullet/wall/water_wall.h"
#include "world/kind_list.h"
#include "world/skill/kinds.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

template <class Com, class Param>
SkillComResult Fire(const BulletCreator& creator) {
    const auto* param = ExpectParam<Param>(creator.com);
    return param ? Com::CreateBullet(*param, creator) : SkillComResult::Error;
}

template <class Com, class Param>
constexpr BulletKind Bullet() {
    return {Param::Type, Fire<Com, Param>, RegisterSkillParam<Param>};
}

// Every kind of bullet, with the settings that it reads from the skill, in the order of the settings' numbers.
constexpr BulletKind kinds[] = {
    Bullet<ObjComBulletTrack, SkillComParam_BulletTrack>(),
    Bullet<ObjComBulletJokerTrap, SkillComParam_JokerTrap>(),
    Bullet<ObjComBulletAOE, SkillComParam_BulletAOE>(),
    Bullet<ObjComBulletAura, SkillComParam_BulletAura>(),
    Bullet<ObjComBulletFollowAOE, SkillComParam_BulletFollowAOE>(),
    Bullet<ObjComBulletTargetPointAOE, SkillComParam_BulletTargetPointAOE>(),
    Bullet<ObjComBulletFollowBall, SkillComParam_BulletFollowBall>(),
    Bullet<ObjComBulletConveyorBelt, SkillComParam_ConveyorBelt>(),
    Bullet<ObjComBulletMusicArea, SkillComParam_MusicArea>(),
    Bullet<ObjComBulletMusicBox, SkillComParam_MusicBox>(),
    Bullet<ObjComBulletMusicCrazy, SkillComParam_MusicCrazy>(),
    Bullet<ObjComBulletWaterArea, SkillComParam_WaterArea>(),
    Bullet<ObjComBulletWaterWall, SkillComParam_WaterWall>(),
    Bullet<ObjComBulletLockInRange, SkillComParam_BulletLockInRange>(),
    Bullet<ObjComBulletRectArea, SkillComParam_BulletRectArea>(),
};

}  // namespace

const BulletKind* FindBulletKind(SkillComType type) {
    return FindKind<kinds>(type);
}

void RegisterBulletKinds() {
    for (const BulletKind& kind : kinds)
        kind.registerParam();
}

}  // namespace VoWorld
