#include "world/skill/kinds.h"

#include <algorithm>

#include "world/skill/components.h"
#include "world/skill/own_side.h"
#include "world/skill/parameters.h"
#include "world/skill/range.h"
#include "world/skill/shoot.h"
#include "world/skill/tracking_bullet.h"

namespace VoWorld {

namespace {

template <class T>
constexpr T shared;

template <class Param>
void Register(SkillComType type) {
    SkillComParam::Family().Register<Param>(type);
}

template <class Com, class Param>
constexpr SkillKind Step(SkillComType type, const char* name) {
    return {type, name, &shared<Com>, nullptr, Register<Param>};
}
template <class Creator, class Param>
constexpr SkillKind Bullet(SkillComType type, const char* name) {
    return {type, name, nullptr, &shared<Creator>, Register<Param>};
}
template <class Param>
constexpr SkillKind Settings(SkillComType type, const char* name) {
    return {type, name, nullptr, nullptr, Register<Param>};
}

// Every kind of building block that a skill may name, by number.
constexpr SkillKind kinds[] = {
    Settings<SkillComParam_Channel>(SkillComType::Channel, "Channel"),
    Step<SkillComRange, SkillComParam_Range>(SkillComType::Range, "Range"),
    Step<SkillComDamage, SkillComParam_Damage>(SkillComType::Damage, "Damage"),
    Step<SkillComBuff, SkillComParam_Buff>(SkillComType::Buff, "Buff"),
    Step<SkillComShoot, SkillComParam_Shoot>(SkillComType::Shoot, "Shoot"),
    Step<SkillComBullet, SkillComParam_Bullet>(SkillComType::Bullet, "Bullet"),
    Settings<SkillComParam_BulletDamage>(SkillComType::BulletDamage, "BulletDamage"),
    Settings<SkillComParam_BulletBuff>(SkillComType::BulletBuff, "BulletBuff"),
    Bullet<BulletCreator_BulletTrack, SkillComParam_BulletTrack>(SkillComType::BulletTrack, "BulletTrack"),
    Step<SkillComShoot2, SkillComParam_Shoot2>(SkillComType::Shoot2, "Shoot2"),
    Step<SkillComUnStealth, SkillComParam_UnStealth>(SkillComType::UnStealth, "UnStealth"),
    Step<SkillComReverseShoot, SkillComParam_ReverseShoot>(SkillComType::ReverseShoot, "ReverseShoot"),
    Step<SkillComBulletTime, SkillComParam_BulletTime>(SkillComType::BulletTime, "BulletTime"),
    Settings<SkillComParam_SceneObjCreator>(SkillComType::SceneObjCreator, "SceneObjCreator"),
    Step<SkillComReviveTeam, SkillComParam_ReviveTeam>(SkillComType::ReviveTeam, "ReviveTeam"),
    Settings<SkillComParam_FreeDog>(SkillComType::FreeDog, "FreeDog"),
    Step<SkillComThrowDog, SkillComParam_ThrowDog>(SkillComType::ThrowDog, "ThrowDog"),
    Settings<SkillComParam_Anim>(SkillComType::Anim, "Anim"),
    Settings<SkillComParam_FX>(SkillComType::FX, "FX"),
    Settings<SkillComParam_Audio>(SkillComType::Audio, "Audio"),
    Settings<SkillComParam_Shake>(SkillComType::Shake, "Shake"),
    Settings<SkillComParam_Hit>(SkillComType::Hit, "Hit"),
    Settings<SkillComParam_BulletHit>(SkillComType::BulletHit, "BulletHit"),
    Settings<SkillComParam_AnimSpeed>(SkillComType::AnimSpeed, "AnimSpeed"),
    Settings<SkillComParam_BulletExplode>(SkillComType::BulletExplode, "BulletExplode"),
    Settings<SkillComParam_AnimMoveSpeed>(SkillComType::AnimMoveSpeed, "AnimMoveSpeed"),
    Settings<SkillComParam_OnConjure>(SkillComType::OnConjure, "OnConjure"),
};

}  // namespace

const SkillKind* FindSkillKind(SkillComType type) {
    const auto* found = std::ranges::find(kinds, type, &SkillKind::type);
    return found == std::end(kinds) ? nullptr : found;
}

void RegisterSkillKinds() {
    for (const SkillKind& kind : kinds)
        kind.registerParam(kind.type);
}

}  // namespace VoWorld
