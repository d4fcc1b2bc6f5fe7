/*
 * Builds a goal from a body, up to four side walls and a scoring zone, and decides what gets
 * through. OnObjCheck applies them to a moving object and scores when an enemy ball is in the
 * zone. CheckBallInGoalOrSide and GoalRecast only ask the matching check shapes and change
 * nothing. Init has to run before any of these, since m_Center is empty until then;
 * ObjComGoal::Create does so before it hands the goal to the pitch.
 */
#include "world/pitch/goal.h"

#include <algorithm>

#include "base/events/scene_records.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "world/ball/ball.h"
#include "world/ball/shot_curve.h"
#include "world/hero/skin.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

namespace {

constexpr int32_t thickness = 500;  // of each side wall

// Half of a length along a direction.
KyVector2 Half(KyVector2 dir, int32_t length) {
    // Multiplying first keeps the rounding small. A dir of {G::UNIT, 0} and a length of 600 give
    // {300, 0}.
    return {dir.x * length / 2 / G::UNIT, dir.z * length / 2 / G::UNIT};
}

}  // namespace

void CollisionGoal::Init(KyVector2 pos, KyVector2 dir, int32_t width, int32_t height, uint32_t camp,
                         std::vector<int32_t> open, GroundManager* ground) {
    mOwner = ground;
    m_open = std::move(open);
    nCamp = camp;
    mDir = dir;
    // Has to come before CreateCube, which takes the goal's centre from m_Center to place
    // mPosition.
    m_Center.emplace(width + 50, height + 50, dir);
    m_Center->mPosition = pos;
    m_CenterCollider.mWidth = width + G::UNIT;
    m_CenterCollider.mHeight = height + G::UNIT;
    m_CenterCollider.Init(pos, dir, ground, ObjCamp::CampNone);

    // A wall's centre lies half the goal's size, one G::UNIT and half the thickness away from pos.
    // With a height of 3000 that is 1500 + G::UNIT + 250, so the wall's inner face is G::UNIT
    // beyond the goal's edge.
    const KyVector2 toFront = dir * ((height + 2 * G::UNIT + thickness) / 2);
    const KyVector2 toLeft = dir.left() * ((width + 2 * G::UNIT + thickness) / 2);
    CreateCube(0, pos + toFront, dir, width + G::UNIT);
    CreateCube(1, pos - toFront, dir.back(), width + G::UNIT);
    CreateCube(2, pos + toLeft, dir.left(), height + G::UNIT);
    CreateCube(3, pos - toLeft, dir.right(), height + G::UNIT);
    SetReach(pos, (width + height) / 2 + 3 * G::UNIT);
}

void CollisionGoal::CreateCube(size_t index, KyVector2 pos, KyVector2 dir, int32_t width) {
    // A side without a number gets no wall. The other methods test for the wall before they read
    // m_open[i], which would be out of range here.
    if (index >= m_open.size()) return;
    CollisionWallBlock& wall = m_SideCollider[index].emplace();
    wall.mWidth = width;
    wall.mHeight = thickness;
    wall.Init(pos, dir, mOwner, ObjCamp::CampNone);
    m_Side[index].emplace(width, thickness, dir).mPosition = pos;
    if (m_open[index] != 0) return;

    const KyVector2 toPost = Half(dir.left(), width);
    mDoorLeftPoint = pos + toPost + dir;
    mDoorRightPoint = pos - toPost + dir;
    mPosition = pos + G::GetDir(pos, m_Center->mPosition).normalized();
    // Each aiming point ends up 2 * G::UNIT nearer to the middle than the wall's end.
    const KyVector2 toAim = Half(dir.left(), width - 4 * G::UNIT);
    mShootLeftPoint = mPosition + toAim;
    mShootRightPoint = mPosition - toAim;
}

bool CollisionGoal::OnObjCheck(MoveStep& step) {
    const Obj& obj = step.obj;
    const ObjType type = obj.mType;
    bool isHit = false;
    // The lowest value keeps even the mouth closed, as heroes and balls of the goal's own camp
    // need. With 1, and 0, 1, 1, 1 in m_open, only the front lets the object through.
    int32_t firstClosed = INT32_MIN;  // sides whose m_open is lower than this let the object through
    if (type == ObjType::Ball) {
        if (obj.mComCamp->IsEnemy(nCamp)) {
            firstClosed = 1;
            ObjComBall& ball = *obj.mComBall;
            const bool isIn = !obj.mComProp->HasFlag(ObjFlagID::OnGoal) && m_Center->Check(step.nRadius, step.position);
            if (isIn && ball.OnGoal(obj.mComCamp->mTeam == TeamType::Home ? TeamType::Away : TeamType::Home))
                ShowGoal(ball);
        }
    } else if (type == ObjType::CollisionBullet) {
        firstClosed = 1;
    } else if (type == ObjType::Role) {
        isHit = m_CenterCollider.OnObjCheck(step);
    } else {
        return false;
    }
    for (size_t i = 0; i < m_SideCollider.size(); ++i) {
        // The |= calls each closed wall even after a hit, so two walls can both act on the step,
        // as in a corner.
        if (m_SideCollider[i] && m_open[i] >= firstClosed) isHit |= m_SideCollider[i]->OnObjCheck(step);
    }
    return isHit;
}

// The scorer's skin decides the goal's effect and sound, and whether the match goes into slow motion.
void CollisionGoal::ShowGoal(const ObjComBall& ball) const {
    MatchWorld& match = ball.Match();
    SSceneViewBallShotFXContext goal;
    goal.mGoalTeam = ball.mOwner->mComCamp->mTeam == TeamType::Home ? TeamType::Away : TeamType::Home;
    goal.position = match.OnFloor(mPosition);
    goal.nAudioID = Match().mClientScheme->AudioResID[SysAudioResType::GoalBall];
    const Obj* scorer = match.mObjManager->Get(ball.mLastHolderID);
    if (scorer && scorer->mComSkin) {
        uint32_t viewFX = 0;
        uint32_t audio = 0;
        goal.nFXID = scorer->mComSkin->GetInDoorFXID(viewFX, audio);
        // Looks up the slow motion by the id that GetInDoorFXID returned, so it has to come before
        // viewFX replaces that id.
        if (const SScpGoalFXBulletTime* slow = Match().Scp<SchemeGoalFXBulletTime>().Get(goal.nFXID))
            match.StartBulletTime(slow->nWaitTime, slow->nStartSpeed, slow->nMinTimeScale, slow->nDuration);
        if (viewFX != 0) goal.nFXID = viewFX;
        if (audio != 0) goal.nAudioID = audio;
    }
    EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::BallShotFX, 0, goal);
}

bool CollisionGoal::CheckBallInGoalOrSide(const MoveStep& step) const {
    const auto radius = static_cast<uint32_t>(step.nRadius);
    const bool isEnemy = step.obj.mComCamp->IsEnemy(nCamp);
    if (isEnemy && step.obj.mType == ObjType::Ball && m_Center->Check(radius, step.position)) return true;
    for (size_t i = 0; i < m_Side.size(); ++i) {
        // Outside the zone, an enemy ball is let through at the mouth alone, but a ball of the
        // goal's own camp at any side that has a wall.
        if (m_Side[i] && (m_open[i] == 0 || !isEnemy) && m_Side[i]->Check(radius, step.position)) return true;
    }
    return false;
}

bool CollisionGoal::GoalRecast(int32_t nMaxDis, KyVector2 dir, KyVector2 roleDir, KyVector2 pos, int32_t nRadius,
                               bool bParabolaShoot) const {
    const auto radius = static_cast<uint32_t>(nRadius);
    const auto hitsClosedSide = [&](KyVector2 point) {
        for (size_t i = 0; i < m_Side.size(); ++i)
            if (m_Side[i] && m_open[i] > 0 && m_Side[i]->Check(radius, point)) return true;
        return false;
    };
    std::optional<KyCircle> curve;
    if (bParabolaShoot) {
        // The factor counts in thousandths: 500 and an nMaxDis of 8000 give 4000.
        const int32_t controlLength = nMaxDis * Match().mClientScheme->nShootBallDisPercent / 1000;
        curve = ShotCurve(*Match().mClientScheme, pos, pos + dir * nMaxDis, roleDir, controlLength);
    }
    int32_t way = 0;
    do {
        // The last step is cut to what is left: a RecastUnit of 300 and an nMaxDis of 700 give
        // 300, 300 and 100. RecastUnit has to be above 0, or way would never grow.
        const int32_t step = std::min(Match().mSettings.RecastUnit, nMaxDis - way);
        pos = curve ? curve->MoveAlong(step) : pos + dir * step;
        way += step;
        // Comes before the zone, so a point that touches both a closed side and the zone is a
        // miss.
        if (hitsClosedSide(pos)) return false;
        if (m_Center->Check(radius, pos)) return true;
    } while (way < nMaxDis);
    return false;
}

bool ObjComGoal::Create(const SObjComSceneGoalInit& init) {
    const ObjComBase& base = *mOwner->mComBase;
    GroundManager& pitch = Pitch();
    m_Collision = std::make_shared<CollisionGoal>();
    m_Collision->Init(base.mPosition, base.mDirection, init.nWidth, init.nHeight, init.nCamp, init.bOpen, &pitch);
    pitch.AddGoal(m_Collision);
    return true;
}

void ObjComGoal::OnDelete() {
    // The pitch was handed the same shape, so it is only marked here and not removed.
    m_Collision->mInvalid = true;
}

// The mouth, the posts and the sides follow from these and the row of the goal, and never change.
void CollisionGoal::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mPosition, mDir, nCamp);
}

}  // namespace VoWorld
