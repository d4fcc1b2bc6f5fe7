/*
 * Answers the questions that decide whether a hero may cast a skill. Init reads a condition's
 * settings, and Check judges the hero by his flags and properties, by the ball nearest to him, by
 * his followers or by a trial scan of the skill's range. Except for the check of move speed, the
 * answer is compared with a boolean setting, so one class can demand a thing or its opposite.
 * Where there is nothing to ask about, some conditions fail whatever that setting says.
 */
#include "world/skill/conditions.h"

#include <optional>
#include <vector>

#include "base/log.h"
#include "world/ball/ball.h"
#include "world/hero/followers.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

namespace {

// The result may be null, so both users test it before they read its holder.
const Obj* NearestBall(const Obj& hero) {
    return hero.Objects().mBall(hero.mComBase->mPosition, false);
}

// Null when nobody has the nearest ball.
const Obj* Holder(const Obj& hero) {
    const Obj* ball = NearestBall(hero);
    return ball ? ball->mComBall->mHolder : nullptr;
}

// An empty list has no front(), so it gives null. Otherwise the order of the list decides which
// follower counts.
const Obj* First(auto followers) {
    return followers.empty() ? nullptr : followers.front();
}

// A scan that covers the skill's range in every direction, since the aim is not known yet. Returns nothing for a skill
// without a scan.
std::optional<SkillScan> NewScan(const SkillComParam_Range& param) {
    // With Circle2, a normal range of 5000 and a scan range of 8000 give a radius of 8000. With
    // another range type, or a scan range of 0, it stays 5000. The chosen value must not be
    // negative, since the cast to unsigned would make it huge.
    const bool hasOwnScanRange = param.nRangeType == SkillRangeType::Circle2 && param.nScanRange > 0;
    const auto radius = static_cast<uint32_t>(hasOwnScanRange ? param.nScanRange : param.nNormalRange);
    switch (param.nScanType) {
        // Rectangles and sectors become full circles too, so the condition can hold for a target
        // that the cast misses because the player aims elsewhere.
        case SkillScanType::CircleScan:
        case SkillScanType::RectScan:
        case SkillScanType::SectorScan:
            return SkillScan::CreateCircleScan(radius, param.nTargetType, param.nCount);
        case SkillScanType::BallScan:
            return SkillScan::CreateCircleBallScan(radius, param.nCount, param.bStaticBall);
        case SkillScanType::RoleAndBallCircle:
            return SkillScan::CreateRoleAndBallScan(radius, param.nTargetType, param.nCount);
        case SkillScanType::RingScan:
            // For a ring, nCircle2Range is the inner radius.
            return SkillScan::CreateRingScan(radius, static_cast<uint32_t>(param.nCircle2Range), param.nTargetType,
                                             param.nCount);
        // This includes Base, which the settings hold when the table names no scan.
        default:
            return std::nullopt;
    }
}

template <class Condition>
void Register(SkillConditionType type) {
    SkillCondition::Family().Register<Condition>(type);
}

}  // namespace

bool SkillCondition_BoolCompare::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "value", bCheckValue);
    return true;
}

bool SkillCondition_SelfKeepBall::Check(Obj& mOwner, SkillType) const {
    // This asks the hero's own flag, so unlike the next three it doesn't depend on which ball is
    // nearest.
    return mOwner.mComProp->HasFlag(ObjFlagID::HaveBall) == bCheckValue;
}

bool SkillCondition_TeamKeepBall::Check(Obj& mOwner, SkillType) const {
    const Obj* holder = Holder(mOwner);
    // Without a holder the answer is no, so on a free ball this condition and the one for enemies
    // both hold if "value" is false.
    return (holder && !mOwner.mComCamp->IsEnemy(*holder)) == bCheckValue;
}

bool SkillCondition_EnemyKeepBall::Check(Obj& mOwner, SkillType) const {
    const Obj* holder = Holder(mOwner);
    return (holder && mOwner.mComCamp->IsEnemy(*holder)) == bCheckValue;
}

bool SkillCondition_NoneKeepBall::Check(Obj& mOwner, SkillType) const {
    const Obj* ball = NearestBall(mOwner);
    // If there is no ball at all the answer is no, just as if somebody held it.
    return (ball && !ball->mComBall->mHolder) == bCheckValue;
}

bool SkillCondition_SkillRangeTargetCheck::Check(Obj& mOwner, SkillType skillType) const {
    const SScpSkill* skill = mOwner.mComSkill->GetSScpSkill(skillType);
    const auto* param = skill ? skill->GetParam<SkillComParam_Range>() : nullptr;
    // Without range settings the condition fails even if "value" is false. The same goes for a
    // missing scan below.
    if (!param) {
        TRACE::LogWarning("SkillCondition_SkillRangeTargetCheck 此技能没有配置范围组件");
        return false;
    }
    auto scan = NewScan(*param);
    if (!scan) {
        TRACE::LogWarning("SkillCondition_SkillRangeTargetCheck 范围组件没有配置搜索器（scan属性）");
        return false;
    }
    scan->includeCreator = param->bIncludeCreator;
    // This must come before the scan, because it supplies the centre, camp, radius and ID that the
    // tests of each object use.
    scan->InitWithObj(mOwner);
    std::vector<Obj*> targets;
    mOwner.Objects().Scan(*scan, targets);
    return !targets.empty() == bCheckValue;
}

bool SkillCondition_HPPercent::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "percent", m_nPercent);
    ReadKey(DicParam, "value", m_bCheckValue);
    return true;
}

bool SkillCondition_HPPercent::Check(Obj& mOwner, SkillType) const {
    // With 30 percent and "value" true, 31 passes and 30 fails. With "value" false it is the other
    // way round.
    return (mOwner.mComProp->GetHPPercent() > m_nPercent) == m_bCheckValue;
}

bool SkillCondition_DogStateCheck::Check(Obj& mOwner, SkillType) const {
    // This comes before the look at the followers, so it holds for either "value" and even if no
    // living follower is found.
    if (mOwner.mComProp->HasFlag(ObjFlagID::DogControl)) return true;
    const Obj* follower = First(LivingFollowers(mOwner));
    const auto* dog = follower ? follower->GetCom<ObjComFollow_Dog>() : nullptr;
    // Without a living follower, or if the first one has no dog component, the condition fails for
    // either "value".
    return dog && (dog->mDogStatus == EDogStatus::Default) == bCheckValue;
}

bool SkillCondition_DogDeathCheck::Check(Obj& mOwner, SkillType) const {
    // It takes Followers and not LivingFollowers, because a dead follower must be found here. A
    // hero without followers fails for either "value".
    const Obj* follower = First(Followers(mOwner));
    return follower && follower->mComProp->IsDead() == bCheckValue;
}

bool SkillCondition_MoveSpeedCheck::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "value", m_nCheckIndex);
    return true;
}

bool SkillCondition_MoveSpeedCheck::Check(Obj& mOwner, SkillType) const {
    return mOwner.mComProp->Get(ObjPropID::MoveSpeedIndex) >= m_nCheckIndex;
}

// A new condition needs a line here as well as its class.
void RegisterSkillConditions() {
    Register<SkillCondition_SelfKeepBall>(SkillConditionType::SelfKeepBall);
    Register<SkillCondition_TeamKeepBall>(SkillConditionType::TeamKeepBall);
    Register<SkillCondition_EnemyKeepBall>(SkillConditionType::EnemyKeepBall);
    Register<SkillCondition_NoneKeepBall>(SkillConditionType::NoneKeepBall);
    Register<SkillCondition_SkillRangeTargetCheck>(SkillConditionType::SkillRangeTargetCheck);
    Register<SkillCondition_HPPercent>(SkillConditionType::HPPercent);
    Register<SkillCondition_DogStateCheck>(SkillConditionType::DogStateCheck);
    Register<SkillCondition_DogDeathCheck>(SkillConditionType::DogDeathCheck);
    Register<SkillCondition_MoveSpeedCheck>(SkillConditionType::MoveSpeedCheck);
}

}  // namespace VoWorld
