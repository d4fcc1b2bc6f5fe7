/*
 * Plays one hero by remembered sights instead of the present state of the match. On each full
 * update AfterTick stores a sight, drops those older than the reaction time, and lets Decide work
 * on the oldest that is left. Decide presses at most one skill and sets m_place; Steer then moves
 * the hero towards it, at each decision and at intervals in between. His own position is read
 * fresh, while the ball, its holder and the enemies come from the sight.
 */
#include "soak/person.h"

#include <algorithm>

#include "match/player_control.h"
#include "world/ball/ball.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

namespace {

constexpr int32_t pressedWithin = 2500;  // an enemy who is that near presses him
constexpr int32_t roundWithin = 3000;    // he runs round an enemy who is that near and in his way
constexpr uint32_t steerEvery = 200;     // milliseconds between two looks at the way
constexpr float fullPush = 10000;        // the distance that a full push of the stick aims at
constexpr int32_t freeAhead = 7000;      // how far before the goal he waits for a pass

PlayerControl& Control() {
    return PlayerControl::Instance();
}

const CollisionGoal& TheirGoal(const Obj& me) {
    return *me.Pitch().GetGoal(me.mComCamp->mCamp, me.mComBase->mPosition, true);
}

// The end of the goal that the goalie has left open.
KyVector2 OpenCorner(const Obj& me) {
    const CollisionGoal& goal = TheirGoal(me);
    const Obj* goalie = me.Objects().GetGoalie(me.mComCamp->mTeam, true);
    if (!goalie) return goal.mPosition;
    const KyVector2 place = goalie->mComBase->mPosition;
    // The end farther from the goalie is the open one: if he stands 2000 from the right end and
    // 5000 from the left, the left is chosen.
    const bool isLeft = G::SqrMagnitude(place, goal.mShootLeftPoint) > G::SqrMagnitude(place, goal.mShootRightPoint);
    return isLeft ? goal.mShootLeftPoint : goal.mShootRightPoint;
}

// The distance at which the skill is of use.
int32_t ReachOf(SkillType type) {
    const SSkillRangeInfo* range = Control().GetSkillRangeInfo(type);
    return range ? range->nAIRange : 0;
}

}  // namespace

Person::Person(uint32_t nSeed) : m_grade(GradeOf(nSeed)) {
    // The seed fixes the misses too, so the same seed gives the same series of errors.
    m_chance.Seed(nSeed);
}

ComputerMatch Person::Plan(uint32_t nSeed) {
    ComputerMatch plan = PlanComputerMatch(nSeed);
    for (SCRHero& hero : plan.match.heros)
        hero.HeroInfo[HeroPubProp::Level] = 1;
    // PlayerControl has to steer this hero, so the computer must leave him alone.
    plan.match.heros.front().bAI = false;
    return plan;
}

void Person::AfterTick(const Dungeon& match) {
    Control().m_bCanControl = true;
    const Obj* me = Control().mControlled();
    if (!me || match.mObjManager->mUpdateType != ObjUpdateType::All) return;
    m_sights.push_back(Look(match, *me));
    // The sight just stored bears the current time and is never dropped here, so front() stays
    // valid.
    while (m_sights.front().nTime + m_grade.nReaction < match.nCurTime)
        m_sights.pop_front();
    // Decisions are timed by the sights, not by the clock. With a reaction of 500 and a decision
    // time of 700, a decision on the sight of 1000 is followed by one on the first sight from 1700
    // on, which he acts on at about 2200.
    const bool isDeciding = m_last.nTime + m_grade.nDecision <= m_sights.front().nTime;
    if (isDeciding) {
        Decide(*me, m_sights.front());
        // This must come after Decide, because PlaceToRunTo compares the new sight with the
        // previous one in m_last.
        m_last = m_sights.front();
    }
    // Once he is there he keeps running until he decides anew.
    const bool isUnderWay = !G::IsWithin(me->mComBase->mPosition, m_place, 1000);
    if (!isDeciding && (!isUnderWay || match.nCurTime < m_nSteerTime + steerEvery)) return;
    m_nSteerTime = match.nCurTime;
    Steer(*me, m_last);
}

Person::Sight Person::Look(const Dungeon& match, const Obj& me) {
    const Obj& ball = *match.mObjManager->mBallList.front();
    Sight sight{.nTime = match.nCurTime, .ball = ball.mComBase->mPosition, .holder = ball.mComBall->mHolder};
    for (const Obj* hero : match.Heroes())
        if (hero->IsEnemy(me) && !hero->mComProp->IsDead()) sight.enemies.push_back(hero->mComBase->mPosition);
    return sight;
}

bool Person::IsNearEnemy(const Obj& me, const Sight& seen, int32_t distance) {
    // His own radius is added, so the distance counts from his edge to the enemy's centre.
    const int64_t between = int64_t{distance} + me.mComBase->mRadius;
    return std::ranges::any_of(
        seen.enemies, [&me, between](KyVector2 enemy) { return G::IsWithin(me.mComBase->mPosition, enemy, between); });
}

void Person::Decide(const Obj& me, const Sight& seen) {
    if (seen.holder == &me)
        PlayBall(me, seen);
    else
        Fight(me, seen);
    m_place = PlaceToRunTo(me, seen);
}

// Like a person he sees the walls and steers round them, so he takes the way that the hero would find.
void Person::Steer(const Obj& me, const Sight& seen) {
    const KyVector2 way = me.GetCom<ObjComPathFinder>()->FindPath(m_place);
    Control().Move(G::JV2V(seen.holder == &me ? RoundEnemies(me, seen, way) : way));
}

// With the ball he turns aside from whoever stands in his way.
KyVector2 Person::RoundEnemies(const Obj& me, const Sight& seen, KyVector2 way) {
    const KyVector2 here = me.mComBase->mPosition;
    for (const KyVector2 enemy : seen.enemies) {
        const KyVector2 toHim = G::GetDir(here, enemy);
        if (!G::IsWithin(here, enemy, roundWithin) || G::Angle(way, toHim) > 45) continue;
        // The sign of the cross product tells the side. For a way of (0, 1000) and an enemy
        // towards (-500, 866) it is 500000, so the enemy is on the left and he turns right.
        const bool isHeLeft = int64_t{way.x} * toHim.z - int64_t{way.z} * toHim.x > 0;
        return (way + (isHeLeft ? way.right() : way.left())).normalized();
    }
    return way;
}

KyVector2 Person::PlaceToRunTo(const Obj& me, const Sight& seen) const {
    const KyVector2 goal = TheirGoal(me).mPosition;
    if (seen.holder == &me) return goal;
    if (m_grade.knowsTheGame && seen.holder && !seen.holder->IsEnemy(me))
        return goal + G::GetDir(goal, me.mComBase->mPosition) * freeAhead;
    const uint32_t nPassed = std::max(seen.nTime - m_last.nTime, 1U);
    const KyVector2 moved = seen.ball - m_last.ball;
    // The ball's move since the last decision is stretched to the look-ahead, in thousandths: 250
    // ms ahead after 500 ms gives 500, half the move. A look-ahead of 0 leaves the place where he
    // saw the ball. The result is pulled inside the wall, since a fast ball may point beyond it.
    return me.Pitch().mWall->NearestInside(seen.ball + moved * Low32(m_grade.nLookAhead * 1000 / nPassed), 0);
}

void Person::PlayBall(const Obj& me, const Sight& seen) {
    const KyVector2 here = me.mComBase->mPosition;
    const KyVector2 target = m_grade.knowsTheGame ? OpenCorner(me) : TheirGoal(me).mPosition;
    const bool hasMates = me.Objects().mTeamPlayerID[me.mComCamp->mTeam].size() > 1;
    if (G::IsWithin(here, target, ReachOf(SkillType::Shoot))) {
        const KyVector2 way = G::GetDir(here, target);
        // Press turns x and z and leaves y alone, so y can carry the strength of the push.
        Press(SkillType::Shoot, {static_cast<float>(way.x), fullPush, static_cast<float>(way.z)});
    } else if (hasMates && IsNearEnemy(me, seen, pressedWithin)) {
        // Out of range of the goal and pressed, he gets rid of the ball with the same skill, in
        // the direction that PlayerControl proposes. Without mates, or unpressed, he keeps it and
        // runs.
        Press(SkillType::Shoot, Control().GetSkillDir(SkillType::Shoot, true));
    }
}

void Person::Fight(const Obj& me, const Sight& seen) {
    for (const SkillType type : {SkillType::Ultimate, SkillType::ActorSkill, SkillType::Attack}) {
        // The first grade is left with the plain attack. The return below stops at the first skill
        // that fits, so the order of the list is the order of preference.
        const bool isUsed = type == SkillType::Attack || m_grade.knowsTheGame;
        if (isUsed && Control().IsCooldDown(type) && IsNearEnemy(me, seen, ReachOf(type)))
            return Press(type, Control().GetSkillDir(type, true));
    }
}

void Person::Press(SkillType type, Vector3 aim) {
    const auto error = static_cast<float>(m_chance.Range(-m_grade.nAimError, m_grade.nAimError));
    const float sine = Sin(error * G::RADIANS_PER_DEGREE);
    const float cosine = Cos(error * G::RADIANS_PER_DEGREE);
    aim = aim / static_cast<float>(G::UNIT);
    // Turns the aim about the vertical axis and keeps its length: an error of 20 degrees makes (1,
    // y, 0) into about (0.94, y, 0.34).
    Control().Skill(type, {aim.x * cosine - aim.z * sine, aim.y, aim.z * cosine + aim.x * sine}, 0);
}

}  // namespace VoWorld
