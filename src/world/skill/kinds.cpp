/*
 * Ties the number of each building block to the object that carries out its step and to the
 * function that registers its settings. One table, built at compile time, serves both uses:
 * FindSkillKind searches it by number, and RegisterSkillKinds walks through it once to register
 * the settings. The steps keep no state, so a single constant object of each class is enough for
 * all heroes and casts.
 */
#include "world/skill/kinds.h"

#include "world/buff/effects/moving/water_column.h"
#include "world/bullet/creator.h"
#include "world/hero/damage.h"
#include "world/kind_list.h"
#include "world/scene/scene_objects_creator.h"
#include "world/skill/steps/channel.h"
#include "world/skill/steps/fire_bullet.h"
#include "world/skill/steps/free_dog.h"
#include "world/skill/steps/give_buffs.h"
#include "world/skill/steps/loop.h"
#include "world/skill/steps/moving/dash.h"
#include "world/skill/steps/moving/follow_target.h"
#include "world/skill/steps/range.h"
#include "world/skill/steps/revive_team.h"
#include "world/skill/steps/shoot.h"
#include "world/skill/steps/slow_motion.h"
#include "world/skill/steps/strikes/backstab.h"
#include "world/skill/steps/strikes/baseball.h"
#include "world/skill/steps/strikes/cowboy.h"
#include "world/skill/steps/throw_dog.h"
#include "world/skill/steps/unstealth.h"
#include "world/skill/view_parameters.h"

namespace VoWorld {

namespace {

// One constant object per class, made when a table entry names it. T must be constructible at
// compile time without arguments, or the table could not be constexpr.
template <class T>
constexpr T shared;

// An entry for a block that does something itself. Com must derive from SkillCom, since its
// address is stored as a pointer to that base.
template <class Com, class Param>
constexpr SkillKind Step() {
    return {Param::Type, &shared<Com>, RegisterSkillParam<Param>};
}
// An entry for settings alone. The null pointer says that there is no step to run, so whoever uses
// an entry has to test com first.
template <class Param>
constexpr SkillKind Settings() {
    return {Param::Type, nullptr, RegisterSkillParam<Param>};
}

// Every kind of building block that a skill may name, by number. The bullets have a list of their own.
constexpr SkillKind kinds[] = {
    Step<SkillComChannel, SkillComParam_Channel>(),
    Step<SkillComRange, SkillComParam_Range>(),
    Step<SkillComDamage, SkillComParam_Damage>(),
    Step<SkillComBuff, SkillComParam_Buff>(),
    Step<SkillComShoot, SkillComParam_Shoot>(),
    Step<SkillComBullet, SkillComParam_Bullet>(),
    Settings<SkillComParam_BulletDamage>(),
    Settings<SkillComParam_BulletBuff>(),
    Step<SkillComSlip, SkillComParam_Slip>(),
    Step<SkillComLoop, SkillComParam_Loop>(),
    Step<SkillComBackstab, SkillComParam_Backstab>(),
    Step<SkillComShoot2, SkillComParam_Shoot2>(),
    Step<SkillComFollowTarget, SkillComParam_FollowTarget>(),
    Step<SkillComUnStealth, SkillComParam_UnStealth>(),
    Step<SkillComReverseShoot, SkillComParam_ReverseShoot>(),
    Step<SkillComBulletTime, SkillComParam_BulletTime>(),
    Settings<SkillComParam_SceneObjCreator>(),
    Step<SkillComRandomDirSlip, SkillComParam_RandomDirSlip>(),
    Step<SkillComReviveTeam, SkillComParam_ReviveTeam>(),
    Settings<SkillComParam_WaterColumn>(),
    Step<SkillComBaseball, SkillComParam_Baseball>(),
    Step<SkillComCowboy, SkillComParam_Cowboy>(),
    Step<SkillComFreeDog, SkillComParam_FreeDog>(),
    Step<SkillComThrowDog, SkillComParam_ThrowDog>(),
    Settings<SkillComParam_Anim>(),
    Settings<SkillComParam_FX>(),
    Settings<SkillComParam_Audio>(),
    Settings<SkillComParam_Shake>(),
    Settings<SkillComParam_Hit>(),
    Settings<SkillComParam_BulletHit>(),
    Settings<SkillComParam_AnimSpeed>(),
    Settings<SkillComParam_BulletExplode>(),
    Settings<SkillComParam_AnimMoveSpeed>(),
    Settings<SkillComParam_OnConjure>(),
};

}  // namespace

const SkillKind* FindSkillKind(SkillComType type) {
    // The table is a template argument, which is possible because it is a constant with static
    // storage.
    return FindKind<kinds>(type);
}

void RegisterSkillKinds() {
    // Step and Settings both fill in registerParam, so it needs no test for null, unlike com.
    for (const SkillKind& kind : kinds)
        kind.registerParam();
}

}  // namespace VoWorld
