/*
 * Answers the conditions on goals, pitch, clock, score and team for the hero in context.mOwner. A
 * check takes its measure from the match, with helpers from measures.h, and passes the finding to
 * Meets or MeetsBound, which apply bToMeet. A missing goal or goalie returns false before that
 * step, because a false finding would satisfy a node without bToMeet. The checks leave the match
 * as it is, except that the one on probability draws from the match's generator.
 */
#include "world/ai/conditions/match_conditions.h"

#include "world/ai/conditions/measures.h"
#include "world/control/ai_component.h"
#include "world/pitch/goalie.h"
#include "world/skill/scan.h"

namespace VoWorld::Conditions {

namespace {

// The hero serves both as the place to measure from and as the side that picks the goal. Called
// with an enemy, it therefore measures his way to the goal that he attacks, with his own range and
// not the unit's.
bool IsInShootingRange(const Obj& hero, const BTNodeConditions& node) {
    const CollisionGoal* goal = GoalNearestTo(hero, hero, true);
    const auto& pass = hero.mComProp->mSkillRangeInfo[SkillType::Shoot];
    if (!goal || !pass) return false;
    // With a normal range of 8000 and a ShootDoorRange of 75, the limit is 6000. A goal at exactly
    // 6000 is not closer, so the finding is false there.
    const int32_t range = PercentOf(pass->nNormalRange, hero.mComProp->Get(ObjPropID::ShootDoorRange));
    return Meets(node, IsCloserThan(goal->mPosition, PlaceOf(hero), range));
}

// Having no pick-up in range is a finding here and not a missing thing: the null test stands
// inside Meets, so a node without bToMeet is met when there is none. nCamp says whose heroes may
// compete for it.
bool IsNearestToProp(const Obj& unit, const BTNodeConditionsRange& node, uint32_t nCamp) {
    const Obj* prop = unit.Objects().GetNearestSceneProp(unit, node.nRange);
    return Meets(node, prop && unit.Objects().CheckIsNearestSceneProp(unit, *prop, nCamp));
}

int32_t ScoreOf(const Obj& unit, bool bEnemy) {
    // For a unit on the home side, bEnemy false gives true != false, so Home, and bEnemy true
    // gives true != true, so Away. For a unit on the away side both come out the other way round.
    const bool isHome = unit.mComCamp->IsHomeView() != bEnemy;
    return unit.Match().mStatisticsCenter->mScore[isHome ? TeamType::Home : TeamType::Away];
}

}  // namespace

bool AIND_C_DoorInMyRange(AIExecutorBT& context, const BTNodeConditions& node) {
    return IsInShootingRange(*context.mOwner, node);
}

bool AIND_C_DoorInEnemyRange(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    const Obj* holder = HolderOfNearestBall(unit);
    // These tests stay outside Meets, so a loose ball or one held by a team-mate fails the
    // condition even without bToMeet. Only an enemy holder gets as far as the question of range.
    return holder && holder->mType == ObjType::Role && unit.IsEnemy(*holder) && IsInShootingRange(*holder, node);
}

bool AIND_C_EnemyOnShootWay(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    constexpr int32_t width = 1000;
    const CollisionGoal* goal = GoalNearestTo(unit, unit, true);
    if (!goal) return false;
    const KyVector2 here = PlaceOf(unit);
    // The rectangle starts out toward the goal and is as long as the way there, so that enemies
    // behind the goal's position don't count.
    SkillScan scan = SkillScan::CreateRectScan(G::GetDir(here, goal->mPosition), G::Distance(here, goal->mPosition),
                                               width, SkillScanTargetType::Enemy);
    // The scan knows only direction, length, width and kind so far. It needs the unit before it
    // runs, since "enemy" has a meaning only from somebody's side.
    scan.InitWithObj(unit);
    std::vector<Obj*>& enemies = context.ScratchList();
    unit.Objects().Scan(scan, enemies);
    return Meets(node, !enemies.empty());
}

bool AIND_C_CompareEnemyGoalieZ(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    const Obj& unit = *context.mOwner;
    const Obj* goalie = unit.Objects().GetGoalie(unit.mComCamp->mTeam, true);
    return goalie && MeetsBound(node, PlaceOf(*goalie).z, node.nValue);
}

bool AIND_C_GoalieMoveDir(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    const Obj* goalie = unit.Objects().GetGoalie(unit.mComCamp->mTeam, true);
    // A z of exactly 0 is not above 0, so a goalie without movement along z meets a node without
    // bToMeet.
    return goalie && Meets(node, goalie->GetCom<ObjComGoalie>()->m_PatrolDir.z > 0);
}

bool AIND_C_InSelfPenalty(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    const auto nRadius = static_cast<int32_t>(unit.mComBase->mRadius);
    return Meets(node, unit.Pitch().InPenalty(unit.mComCamp->mCamp, PlaceOf(unit), nRadius, false));
}

bool AIND_C_IsNearestSceneProp(AIExecutorBT& context, const BTNodeConditionsRange& node) {
    const Obj& unit = *context.mOwner;
    return IsNearestToProp(unit, node, unit.mComCamp->mCamp);
}

bool AIND_C_IsNearestScenePropInBothTeams(AIExecutorBT& context, const BTNodeConditionsRange& node) {
    return IsNearestToProp(*context.mOwner, node, ObjCamp::CampNone);
}

bool AIND_C_CombatTime(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    // The time is widened to a signed 64-bit number first, so that a negative nValue is compared
    // as negative.
    return Meets(node, int64_t{context.mOwner->Match().nCurTime} > node.nValue);
}

bool AIND_C_CombatTime2(AIExecutorBT& context, const BTNodeConditionsCombatTime2& node) {
    // The test of nMod comes first because a remainder by 0 is undefined. With nMod 60000 and
    // nValue 45000, a time of 110000 leaves 50000 and the finding is true, while 130000 leaves
    // 10000 and it is false. The remainder stays below nMod, so an nValue of nMod or more makes
    // the finding always false.
    return node.nMod > 0 && Meets(node, int64_t{context.mOwner->Match().nCurTime} % node.nMod > node.nValue);
}

bool AIND_C_CombatSelfScore(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    return Meets(node, ScoreOf(*context.mOwner, false) > node.nValue);
}

bool AIND_C_CombatEnemyScore(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    return Meets(node, ScoreOf(*context.mOwner, true) > node.nValue);
}

bool AIND_C_CombatScoreSub(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    const Obj& unit = *context.mOwner;
    // The difference is negative while the unit's side is behind: at 1 to 3 it is -2, which is
    // above an nValue of -3 but not above 0.
    return Meets(node, ScoreOf(unit, false) - ScoreOf(unit, true) > node.nValue);
}

bool AIND_C_RealPlayerInMyTeam(AIExecutorBT& context, const BTNodeConditions& node) {
    const auto isPerson = [](const Obj& mate) { return !mate.mComAI->IsPlayedByComputer(); };
    return Meets(node, CountTeammates(*context.mOwner, isPerson) > 0);
}

bool AIND_C_CompareSurviveInMyTeam(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    // The unit itself isn't counted, so a team of three with all alive gives 2. With nValue 2 that
    // meets the node with or without bToMeet.
    const int32_t alive = CountTeammates(*context.mOwner, [](const Obj& mate) { return mate.mComProp->IsAlive(); });
    return MeetsBound(node, alive, node.nValue);
}

bool AIND_C_Probability(AIExecutorBT& context, const BTNodeConditionsProbability& node) {
    // Each evaluation takes a number from the generator that belongs to the match, so asking more
    // or less often shifts what later draws from it return. With nProbability 300, a draw of 250
    // meets the node without bToMeet and a draw of 700 the one with it.
    const int32_t drawn = context.mOwner->Match().mMT.Range(0, 1000);
    return Meets(node, drawn > node.nProbability);
}

}  // namespace VoWorld::Conditions
