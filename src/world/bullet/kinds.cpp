#include "world/bullet/kinds.h"

#include "world/bullet/area/aura.h"
#include "world/bullet/area/ball_explosion.h"
#include "world/bullet/area/explosion.h"
#include "world/bullet/area/following_explosion.h"
#include "world/bullet/area/rect_area.h"
#include "world/bullet/area/thrown_explosion.h"
#include "world/bullet/flying/tracking.h"
#include "world/kind_list.h"
#include "world/skill/kinds.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

template <class Com, class Param>
SkillComResult Fire(const BulletCreator& creator) {
    const auto* param = creator.com.mCurSkillScheme->GetParam<Param>();
    return param ? Com::CreateBullet(*param, creator) : SkillComResult::Error;
}

template <class Com, class Param>
constexpr BulletKind Bullet() {
    return {Param::Type, Fire<Com, Param>, RegisterSkillParam<Param>};
}

// Every kind of bullet, with the settings that it reads from the skill, in the order of the settings' numbers.
constexpr BulletKind kinds[] = {
    Bullet<ObjComBulletTrack, SkillComParam_BulletTrack>(),
    Bullet<ObjComBulletAOE, SkillComParam_BulletAOE>(),
    Bullet<ObjComBulletAura, SkillComParam_BulletAura>(),
    Bullet<ObjComBulletFollowAOE, SkillComParam_BulletFollowAOE>(),
    Bullet<ObjComBulletTargetPointAOE, SkillComParam_BulletTargetPointAOE>(),
    Bullet<ObjComBulletFollowBall, SkillComParam_BulletFollowBall>(),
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
