/*
 * Holds the shapes on one pitch and settles the steps of moving objects against them. Create puts
 * the border first and sizes one grid per team; other shapes are added later, and Update takes out
 * those marked invalid. OnObjCheck passes one MoveStep through the list, so a shape sees the
 * position that the shapes before it left. The goals are also kept in a list of their own, which
 * answers questions about penalty areas, shots and the nearest goal.
 */
#include "world/pitch/pitch.h"

#include <algorithm>

#include "scheme/play/scenes.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"

namespace VoWorld {

namespace {

// Goes backwards, so that erasing a shape moves only those already looked at. The copy of the
// pointer keeps the shape alive through its own Release and the erase.
void DropEnded(std::vector<std::shared_ptr<Collision>>& shapes) {
    for (size_t i = shapes.size(); i-- > 0;) {
        if (!shapes[i]->mInvalid) continue;
        const std::shared_ptr<Collision> ended = shapes[i];
        ended->Release();
        shapes.erase(shapes.begin() + static_cast<ptrdiff_t>(i));
    }
}

// Rounds up, so that a partly covered cell counts: a length of 1050 with a unit of 100 gives 11
// cells, 1000 gives 10.
int32_t CellsAcross(int32_t length, int32_t unit) {
    return length / unit + (length % unit > 0 ? 1 : 0);
}

}  // namespace

bool GroundManager::Create(MatchWorld* owner, const SScpScene& scp) {
    mOwner = owner;
    mPenaltyRadius = scp.nPenaltyRadius;

    mWall = std::make_shared<CollisionWall>();
    mWall->mLeftX = scp.nLeftX;
    mWall->mRightX = scp.nRightX;
    mWall->mUpZ = scp.nUpZ;
    mWall->mDownZ = scp.nDownZ;
    const uint32_t nSerialNumber = owner->DrawSerialNumber();
    mWall->Create(this, nSerialNumber);
    AddCollision(mWall);

    // Both lines are measured from their own side, so what the division drops goes to the middle:
    // from 0 to 1000 they lie at 333 and 667.
    const int32_t third = (scp.nRightX - scp.nLeftX) / 3;
    m_nLeftX_1_3 = scp.nLeftX + third;
    m_nLeftX_2_3 = scp.nRightX - third;

    // The cells are counted from 0, not from nLeftX or nDownZ, which matches the conversions in
    // Vector2GridPos and GridPos2Vector.
    mGridWidth = CellsAcross(scp.nRightX, owner->mSettings.AIGridUnit);
    mGridHeight = CellsAcross(scp.nUpZ, owner->mSettings.AIGridUnit);
    mGrid.fill(StaticGrid(mGridWidth, mGridHeight));
    return true;
}

void GroundManager::Update(uint32_t) {
    DropEnded(m_CollisionList);
    DropEnded(m_PortalList);
}

void GroundManager::AddCollision(std::shared_ptr<Collision> c) {
    m_CollisionList.push_back(std::move(c));
}

void GroundManager::AddGoal(std::shared_ptr<CollisionGoal> goal) {
    // The first call has to copy the pointer, since the second moves it away.
    AddCollision(goal);
    mGoals.push_back(std::move(goal));
}

void GroundManager::AddPortal(std::shared_ptr<Collision> c) {
    m_PortalList.push_back(std::move(c));
}

Collision* GroundManager::GetCollision(uint32_t id) const {
    const auto found = std::ranges::find(m_CollisionList, id, [](const auto& shape) { return shape->mID; });
    return found == m_CollisionList.end() ? nullptr : found->get();
}

bool GroundManager::OnObjCheck(MoveStep& step) {
    const Obj& obj = step.obj;
    bool isHit = false;
    // The loop goes by index, because a shape's callback may add new shapes.
    for (size_t i = 0; i < m_CollisionList.size(); ++i) {
        // A plain pointer to the shape stays good when a callback makes the list grow; a reference
        // to the list's element would not.
        Collision* shape = m_CollisionList[i].get();
        if (shape->mInvalid) continue;
        if (!G::IsWithin(step.position, shape->m_place, int64_t{shape->m_reach} + step.nRadius)) continue;
        // With IgnoreWall an object passes through everything but the border.
        if (obj.mComProp && obj.mComProp->HasFlag(ObjFlagID::IgnoreWall) && shape != mWall.get()) continue;
        // Kept because the shape changes step.position, and MayStayBeyondBorder needs to know
        // where the object was before the push.
        const KyVector2 before = step.position;
        if (!shape->OnObjCheck(step)) continue;
        isHit = true;
        if (!shape->IsWall()) continue;
        if (!MayStayBeyondBorder(step, before))
            step.position = mWall->NearestInside(step.position, step.nRadius);
        else if (obj.mType == ObjType::Ball)
            KeepOutOfGoalSides(step);
    }
    // Waits until all shapes have pushed, so that the penalty area is judged by the final
    // position.
    if (obj.mType == ObjType::Role && obj.mComProp->IsAlive()) TrackPenalty(step);
    return isHit;
}

// Whether the object was rightly beyond the border before a wall pushed it. A ball is that only on its way into a goal.
// Being beyond isn't enough: in a corner the border has turned it back from one of the two sides only.
bool GroundManager::MayStayBeyondBorder(MoveStep step, KyVector2 before) const {
    // NearestInside gives back the same point for a place that is already inside, so equality
    // means that the object wasn't beyond the border.
    if (mWall->NearestInside(before, step.nRadius) == before) return false;
    // The step is a copy, so the goals can be asked about the earlier place without moving the
    // object.
    step.position = before;
    return step.obj.mType != ObjType::Ball || CheckBallInGoalOrSide(step);
}

// A wall in a goal's mouth may push the ball into a side of the goal. The goal was asked before the wall, so it has to
// be asked again.
void GroundManager::KeepOutOfGoalSides(MoveStep& step) const {
    for (const std::shared_ptr<CollisionGoal>& goal : mGoals)
        goal->OnObjCheck(step);
}

void GroundManager::TrackPenalty(const MoveStep& step) const {
    const Obj& obj = step.obj;
    ObjComProp& prop = *obj.mComProp;
    const bool isIn = InPenalty(obj.mComCamp->mCamp, step.position, step.nRadius, true);
    // Goes on only when he crosses the edge, so one crossing gives at most one event. The flag is
    // changed before the event is fired.
    if (isIn == prop.HasFlag(ObjFlagID::InPenalty)) return;
    if (isIn)
        prop.AddFlag(ObjFlagID::InPenalty);
    else
        prop.DelFlag(ObjFlagID::InPenalty);
    if (!prop.HasFlag(ObjFlagID::HaveBall)) return;
    const auto change = isIn ? VoEventType::OnBallHolderInPenalty : VoEventType::OnBallHolderOutPenalty;
    obj.FireView(change);
}

bool GroundManager::OnPortalCheck(MoveStep& step) {
    step.isPortal = false;
    return std::ranges::any_of(
        m_PortalList, [&step](const auto& portal) { return !portal->mInvalid && portal->OnPortalCheck(step); });
}

// The camp test works for both cases: with camp 1 and bEnemy true, a goal of camp 2 counts and one
// of camp 1 doesn't; with false it is the other way round.
bool GroundManager::InPenalty(uint32_t camp, KyVector2 pos, int32_t nRadius, bool bEnemy) const {
    return std::ranges::any_of(mGoals, [&](const auto& goal) {
        return (goal->nCamp != camp) == bEnemy && G::IsWithin(pos, goal->mPosition, int64_t{nRadius} + mPenaltyRadius);
    });
}

// Of equally near goals the one added first wins. Returns null if no goal fits the camp.
CollisionGoal* GroundManager::GetGoal(uint32_t camp, KyVector2 pos, bool bEnemy) const {
    CollisionGoal* nearest = nullptr;
    int64_t nearestDistance = 0;
    for (const std::shared_ptr<CollisionGoal>& goal : mGoals) {
        if ((goal->nCamp != camp) != bEnemy) continue;
        const int64_t distance = G::SqrMagnitude(pos, goal->mPosition);
        if (nearest && distance >= nearestDistance) continue;
        nearest = goal.get();
        nearestDistance = distance;
    }
    return nearest;
}

// The cap is the length of the border all round: 10000 for a pitch of 3000 by 2000, more than any
// straight way inside it.
bool GroundManager::GoalRecast(int32_t nMaxDis, KyVector2 dir, KyVector2 roleDir, KyVector2 pos, int32_t nRadius,
                               uint32_t camp, bool bParabolaShoot) const {
    // The distance comes from a player's input, so it is capped to keep the loop short.
    nMaxDis = std::min(nMaxDis, 2 * (mWall->mRightX - mWall->mLeftX + mWall->mUpZ - mWall->mDownZ));
    return std::ranges::any_of(mGoals, [&](const auto& goal) {
        return goal->nCamp != camp && goal->GoalRecast(nMaxDis, dir, roleDir, pos, nRadius, bParabolaShoot);
    });
}

bool GroundManager::CheckBallInGoalOrSide(const MoveStep& step) const {
    return std::ranges::any_of(mGoals, [&step](const auto& goal) { return goal->CheckBallInGoalOrSide(step); });
}

// Picks a random target and returns the direction to it. From an outer third the target lies
// towards the rest of the pitch, from the middle third it stays in the middle. Each call takes its
// z and then its x from the match's shared generator, so changing the order or number of draws
// changes what later users get.
KyVector2 GroundManager::GetBallRandomDir(KyVector2 position) const {
    MT19937& chance = mOwner->mMT;
    KyVector2 target;
    target.z = chance.Range(mWall->mDownZ, mWall->mUpZ);
    // Keeps the target apart from the position, as the middle third may draw the same x too.
    if (target.z == position.z) target.z += G::UNIT;
    if (position.x < m_nLeftX_1_3)
        target.x = chance.Range(position.x + G::UNIT, mWall->mRightX);
    else if (position.x > m_nLeftX_2_3)
        target.x = chance.Range(mWall->mLeftX, position.x - G::UNIT);
    else
        target.x = chance.Range(m_nLeftX_1_3, m_nLeftX_2_3);
    return G::GetDir(position, target);
}

bool GroundManager::EffectMapGrid(TeamType type) const {
    // Other team types have nothing in their way, so ObjComPathFinder walks straight for them and
    // doesn't ask for a grid.
    if (type != TeamType::Home && type != TeamType::Away) return false;
    return std::ranges::any_of(m_CollisionList,
                               [type](const auto& shape) { return !shape->mInvalid && shape->EffectMapGrid(type); });
}

GridPos GroundManager::Vector2GridPos(KyVector2 vec) const {
    const int32_t unit = mOwner->mSettings.AIGridUnit;
    return {std::clamp(vec.x / unit, 0, mGridWidth - 1), std::clamp(vec.z / unit, 0, mGridHeight - 1)};
}

// With a unit of 100, cell 3 gives 350, which Vector2GridPos turns back into 3.
KyVector2 GroundManager::GridPos2Vector(GridPos pos) const {
    const RuleSettings& settings = mOwner->mSettings;
    const int32_t half = settings.HalfAIGridUnit();
    return {pos.x * settings.AIGridUnit + half, pos.y * settings.AIGridUnit + half};
}

void GroundManager::AddTo(StateDigest& state) const {
    // The goals' number is enough here, because AddGoal has put the goals themselves in
    // m_CollisionList.
    ADD_FIELDS(state, m_CollisionList, m_PortalList, mGoals.size(), mGrid, mPenaltyRadius, m_nLeftX_1_3, m_nLeftX_2_3);
}

}  // namespace VoWorld
