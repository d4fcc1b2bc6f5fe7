/*
 * Answers questions about a hero from his present state: his place, direction, properties, actions
 * and surroundings. Init stores the settings of a table block once, and Check compares the live
 * hero with them each time the skill runs. Check changes nothing in the condition, so heroes can
 * share one record. The tests of place take the lines of the pitch from the match's scene, and two
 * of the conditions use IsTowardOwnGoal to turn the sign of an x value into a side.
 */
#include "world/passive/conditions.h"

#include <cstdlib>

#include "scheme/play/scenes.h"
#include "world/control/ai_component.h"
#include "world/object/camp.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// Halves the size of the pitch and doesn't add where it begins. Lines at 0 and 2000 give 1000, and
// so would lines at 1000 and 3000. Odd sizes round down.
KyVector2 CentreOfPitch(const Obj& hero) {
    const SScpScene& scene = *hero.Match().mSceneScheme;
    return {std::abs(scene.nLeftX - scene.nRightX) / 2, std::abs(scene.nUpZ - scene.nDownZ) / 2};
}

// Whether a step of x along the pitch leads toward the hero's own goal. The home team's goal is at the low end.
bool IsTowardOwnGoal(const Obj& hero, int32_t x) {
    // An x of 0 gives false for both teams, so it can't be told from a step toward the other goal
    // by this result alone.
    return hero.mComCamp->IsHomeView() ? x < 0 : x > 0;
}

}  // namespace

bool PassiveSkillCondition_YesOrNo::Init(const Dictionary& DicParam) {
    // m_key is only a view of the text. The conditions here pass string literals, which live as
    // long as the program; a temporary string would leave it dangling.
    ReadKey(DicParam, m_key, m_bWanted);
    return true;
}

bool PassiveSkillCondition_Distance::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "dis", m_nDis);
    return true;
}

bool PassiveSkillCondition_Percent::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "less", m_bLess);
    ReadKey(DicParam, "percent", m_nPercent);
    return true;
}

bool PassiveSkillCondition_MoveDirWithDoor::Check(const Obj& hero) const {
    const int32_t x = hero.mComBase->mDirection.x;
    // Without the test for 0, facing straight across would count as facing the other goal when
    // "selfDoor" is False.
    return x != 0 && IsTowardOwnGoal(hero, x) == m_bWanted;
}

bool PassiveSkillCondition_DisWithSceneSide::Check(const Obj& hero) const {
    const SScpScene& scene = *hero.Match().mSceneScheme;
    const KyVector2 place = hero.mComBase->mPosition;
    // The coordinate is widened to 64 bits before the subtraction, so far-apart values can't
    // overflow. The limit itself is excluded: with "dis" 300 and a line at 0, 299 is near and 300
    // is not. With "dis" 0 nothing is near.
    const auto isNear = [this](int64_t coordinate, int32_t line) { return std::abs(coordinate - line) < m_nDis; };
    return isNear(place.x, scene.nLeftX) || isNear(place.x, scene.nRightX) || isNear(place.z, scene.nDownZ) ||
           isNear(place.z, scene.nUpZ);
}

bool PassiveSkillCondition_MoveLength::Check(const Obj& hero) const {
    return hero.mComMove->nMoveTotalLength > m_nDis;
}

bool PassiveSkillCondition_NobodyInMyRange::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "targetType", m_TargetType);
    ReadKey(DicParam, "range", m_nRange);
    return true;
}

bool PassiveSkillCondition_NobodyInMyRange::Check(const Obj& hero) const {
    SkillScan scan = SkillScan::CreateCircleScan(m_nRange, m_TargetType);
    // Ties the scan to this hero before objects are tested. The scan is built anew for each check,
    // so nothing carries over between heroes.
    scan.InitWithObj(hero);
    for (const Obj* obj : hero.Objects())
        if (scan.OnCheck(*obj)) return false;
    return true;
}

bool PassiveSkillCondition_KeepBall::Check(const Obj& hero) const {
    return hero.mComProp->HasFlag(ObjFlagID::HaveBall) == m_bWanted;
}

bool PassiveSkillCondition_IsMoving::Check(const Obj& hero) const {
    return hero.mComAI->mActionManager.HasAction(AIActionID::Move) == m_bWanted;
}

bool PassiveSkillCondition_DisWithSceneCenter::Check(const Obj& hero) const {
    // Comparing squares avoids a root. The product must be 64 bits wide, since the square of a
    // "dis" above 46340 no longer fits in 32.
    return G::SqrMagnitude(hero.mComBase->mPosition, CentreOfPitch(hero)) < int64_t{m_nDis} * m_nDis;
}

bool PassiveSkillCondition_HPPercent::Check(const Obj& hero) const {
    // With "less" True and "percent" 30, a value of 29 holds and 30 doesn't; with "less" False it
    // is the reverse.
    return Holds(hero.mComProp->GetHPPercent());
}

bool PassiveSkillCondition_IsWeak::Check(const Obj& hero) const {
    return hero.mComProp->HasFlag(ObjFlagID::Weak) == m_bWanted;
}

bool PassiveSkillCondition_IsStealth::Check(const Obj& hero) const {
    return hero.mComProp->HasFlag(ObjFlagID::Stealth) == m_bWanted;
}

bool PassiveSkillCondition_MoveSpeedAddPercent::Check(const Obj& hero) const {
    return Holds(hero.mComProp->GetMoveSpeedAddPercent());
}

bool PassiveSkillCondition_IsAtHalfScene::Check(const Obj& hero) const {
    // Measuring from the centre makes the sign tell the half. For a home hero at 400 with the
    // centre at 1000, x is -600, which is his own side.
    return IsTowardOwnGoal(hero, hero.mComBase->mPosition.x - CentreOfPitch(hero).x) == m_bWanted;
}

bool PassiveSkillCondition_HaveMineLightWall::Check(const Obj& hero) const {
    return hero.Objects().IsUsed(hero.mComSkill->mElectricityWallID) == m_bWanted;
}

bool PassiveSkillCondition_HaveMusicBox::Check(const Obj& hero) const {
    // The flag states the lack of the box, so it is negated first and then compared with the
    // setting.
    return !hero.mComProp->HasFlag(ObjFlagID::NoMusicBox) == m_bWanted;
}

}  // namespace VoWorld
