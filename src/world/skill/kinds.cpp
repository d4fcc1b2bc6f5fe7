#include "world/skill/kinds.h"

#include "world/bullet/flying/tracking.h"
#include "world/hero/damage.h"
#include "world/kind_list.h"
#include "world/scene/scene_objects_creator.h"
#include "world/skill/steps/channel.h"
#include "world/skill/steps/fire_bullet.h"
#include "world/skill/steps/give_buffs.h"
#include "world/skill/steps/range.h"
#include "world/skill/steps/revive_team.h"
#include "world/skill/steps/shoot.h"
#include "world/skill/steps/slow_motion.h"
#include "world/skill/steps/throw_dog.h"
#include "world/skill/steps/unstealth.h"
#include "world/skill/view_parameters.h"

namespace VoWorld {

namespace {

template <class T>
constexpr T shared;

template <class Param>
void Register(SkillComType type) {
    SkillComParam::Family().Register<Param>(type);
}

template <class Com, class Param>
constexpr SkillKind Step(SkillComType type) {
    return {type, &shared<Com>, nullptr, Register<Param>};
}
template <class Creator, class Param>
constexpr SkillKind Bullet(SkillComType type) {
    return {type, nullptr, &shared<Creator>, Register<Param>};
}
template <class Param>
constexpr SkillKind Settings(SkillComType type) {
    return {type, nullptr, nullptr, Register<Param>};
}

// Every kind of building block that a skill may name, by number.
constexpr SkillKind kinds[] = {
    Settings<SkillComParam_Channel>(SkillComType::Channel),
    Step<SkillComRange, SkillComParam_Range>(SkillComType::Range),
    Step<SkillComDamage, SkillComParam_Damage>(SkillComType::Damage),
    Step<SkillComBuff, SkillComParam_Buff>(SkillComType::Buff),
    Step<SkillComShoot, SkillComParam_Shoot>(SkillComType::Shoot),
    Step<SkillComBullet, SkillComParam_Bullet>(SkillComType::Bullet),
    Settings<SkillComParam_BulletDamage>(SkillComType::BulletDamage),
    Settings<SkillComParam_BulletBuff>(SkillComType::BulletBuff),
    Bullet<BulletCreator_BulletTrack, SkillComParam_BulletTrack>(SkillComType::BulletTrack),
    Step<SkillComShoot2, SkillComParam_Shoot2>(SkillComType::Shoot2),
    Step<SkillComUnStealth, SkillComParam_UnStealth>(SkillComType::UnStealth),
    Step<SkillComReverseShoot, SkillComParam_ReverseShoot>(SkillComType::ReverseShoot),
    Step<SkillComBulletTime, SkillComParam_BulletTime>(SkillComType::BulletTime),
    Settings<SkillComParam_SceneObjCreator>(SkillComType::SceneObjCreator),
    Step<SkillComReviveTeam, SkillComParam_ReviveTeam>(SkillComType::ReviveTeam),
    Step<SkillComThrowDog, SkillComParam_ThrowDog>(SkillComType::ThrowDog),
    Settings<SkillComParam_Anim>(SkillComType::Anim),
    Settings<SkillComParam_FX>(SkillComType::FX),
    Settings<SkillComParam_Audio>(SkillComType::Audio),
    Settings<SkillComParam_Shake>(SkillComType::Shake),
    Settings<SkillComParam_Hit>(SkillComType::Hit),
    Settings<SkillComParam_BulletHit>(SkillComType::BulletHit),
    Settings<SkillComParam_AnimSpeed>(SkillComType::AnimSpeed),
    Settings<SkillComParam_BulletExplode>(SkillComType::BulletExplode),
    Settings<SkillComParam_AnimMoveSpeed>(SkillComType::AnimMoveSpeed),
    Settings<SkillComParam_OnConjure>(SkillComType::OnConjure),
};

}  // namespace

const SkillKind* FindSkillKind(SkillComType type) {
    return FindKind<kinds>(type);
}

void RegisterSkillKinds() {
    for (const SkillKind& kind : kinds)
        kind.registerParam(kind.type);
}

}  // namespace VoWorld
