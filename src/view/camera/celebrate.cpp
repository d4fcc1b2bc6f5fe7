/*
 * Turns the last goal into one flight of the camera and a line-up of the figures. OnStart does the
 * planning: it finds the goal in the combat's states, lets FreeWay choose a direction, fixes both
 * ends of the flight and arranges the figures to suit its end. Update then moves the camera
 * between the two points and, when the time is up, starts the animations and drops the goal.
 * m_Context links these steps: Init clears it and Update does nothing while it is null, so after
 * Init an early return in OnStart leaves the camera where it was.
 */
#include "view/camera/celebrate.h"

#include <cmath>
#include <utility>

#include "base/events/view_commands.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "engine/render/mesh_renderer.h"
#include "match/manager.h"
#include "match/phases/combat_states.h"
#include "scheme/settings/client.h"
#include "view/camera/figures.h"
#include "view/object/base.h"
#include "view/object/camp.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"
#include "world/pitch/pitch.h"

namespace VoView {

namespace {

// Null outside the combat.
const CombatStateManager* CombatStates() {
    const Dungeon* match = DungeonManager::Instance().mCurDungeon.get();
    const auto* combat = match ? dynamic_cast<const DungeonStatusCombat*>(match->mCurStatus) : nullptr;
    return combat ? combat->mCombatStateManager.get() : nullptr;
}

// Null outside the combat, and before its first goal.
std::shared_ptr<const SBallShotContext> CelebratedGoal() {
    const CombatStateManager* states = CombatStates();
    return states ? states->Get<CombatStateCelebrate>(ECombatStateType::Celebrate)->m_Context : nullptr;
}

// Where a hero is put so that he doesn't stand between the shooter and the camera: farther to the side that he is on.
Vector3 GetResultPos(const Vector3& shooter, const Vector3& camera, const Vector3& hero) {
    constexpr float clearance = 3;
    constexpr float push = 4;
    // All of this is measured along the ground. With the shooter at the origin, the camera at z=10
    // and the hero at (1, 0, 5), `aside` is (-1, 0, 0) and the offset -1. He is nearer than the
    // camera and less than 3 from the line of sight, so he goes 4 farther to his own side, to (5,
    // 0, 5). A hero exactly on the line has offset 0 and goes along `aside`.
    const Vector3 toHero = Flattened(hero - shooter);
    const Vector3 toCamera = Flattened(camera - shooter);
    const Vector3 sight = Normalized(toCamera);
    const Vector3 aside{-sight.z, 0, sight.x};
    const float offset = Dot(toHero, aside);
    const bool isBetween = Length(toHero) <= Length(toCamera) && Dot(toHero, toCamera) > 0;
    if (!isBetween || std::abs(offset) > clearance) return Flattened(hero);
    return Flattened(hero) + aside * (offset < 0 ? -push : push);
}

// `way` is a unit vector along the ground. An offset of (3, 2, 4) therefore gives a point 5 along
// `way` and 2 up, whatever direction the offset itself has.
Vector3 PlaceOn(const Vector3& shooter, const Vector3& way, const Vector3& offset) {
    return shooter + way * Length(Flattened(offset)) + Axis3::up * offset.y;
}

// Whether an obstacle or a goalie stands between the shooter and the camera, or nearly so. One that a ball has knocked
// over counts too, because it stands up again after the last goal. Heroes step aside instead.
bool IsHidden(const Vector3& shooter, const Vector3& camera) {
    constexpr Vector3 margin{0.5f, 0, 0.5f};
    constexpr float first = 0.2f;  // what is closer to him can only stand beside him
    // A share of the distance and not a length: at a distance of 10 the tested points are 0.5
    // apart, which is also the margin around a box.
    constexpr float step = 0.05f;
    for (const auto& view : VoSceneView::Instance().Views()) {
        SceneObject* model = view->mViewComBase ? view->mViewComBase->mInnerObject() : nullptr;
        if (!model || view->mType == ObjType::Role || view->mType == ObjType::Ball) continue;
        for (MeshRenderer* part : model->GetAllBelow<MeshRenderer>(Inactive::Include)) {
            const auto& [center, half] = part->WorldBounds();
            const Vector3 room = half + margin;
            for (float share = first; share < 1; share += step) {
                const Vector3 off = Lerp(shooter, camera, share) - center;
                if (std::abs(off.x) < room.x && std::abs(off.y) < room.y && std::abs(off.z) < room.z) return true;
            }
        }
    }
    return false;
}

bool IsBehindGoals(const MatchWorld& match, const Vector3& position) {
    // The walls are in the logic's integer units, so the position is converted first. Only x is
    // compared, and a point exactly on a wall is not behind it.
    const CollisionWall& border = *match.mGroundManager->mWall;
    const int32_t x = G::V2JV(position).x;
    return x < border.mLeftX || x > border.mRightX;
}

// With one certain goal of his team the local player earns a prize box.
void ShowCombatBox(const ObjView& shooter) {
    const MatchWorld& match = shooter.mOwnerSceneView.Match();
    const LocalPlayer& player = match.mLocal;
    if (!shooter.IsSameCampWithLocal() || player.m_nItemID == 0 || player.mLocalTeam == TeamType::None) return;
    // With m_nScore at 3, the box comes only when his team's score is 3. A team mate's goal can
    // bring it too, because only the camp of the shooter is compared.
    if (player.m_nScore != match.mStatisticsCenter->mScore[player.mLocalTeam]) return;

    // The effect is optional: an item without an entry, or with 0 as its effect, still reaches the
    // UI below.
    const auto& effects = match.Scp<SchemeClient>().mScpClient.nCombatBoxOnRoleFXDic;
    if (const auto effect = effects.find(player.m_nItemID); effect != effects.end() && effect->second != 0) {
        CommandView(shooter.mID, VoEventType::ObjFX,
                    ObjCommandFX{.bIsCreate = true,
                                 .nSerialNumber = VoSceneView::DrawSerialNumber(),
                                 .nResID = effect->second,
                                 .nEResID = effect->second});
    }
    VoHelper::FreshUI({"CombatGetBox", int64_t{player.m_nItemID}});  // last, because the script may end the match
}

}  // namespace

bool CameraCelebrate::Init(const Vector3& offset1, const Vector3& offset2, Camera& camera, float fTime) {
    m_MainCamera = camera.Object();
    m_Offset1 = offset1;
    m_Offset2 = offset2;
    m_totalMoveTime = fTime;
    m_curMoveTime = 0;
    m_Context = nullptr;
    return true;
}

void CameraCelebrate::OnStart() {
    std::shared_ptr<const SBallShotContext> goal = CelebratedGoal();
    if (!goal || !m_MainCamera) return;
    const ObjViewComBase* shooter = VoSceneView::Instance().GetBase(goal->nShoterID);
    const ObjViewComBase* ball = VoSceneView::Instance().GetBase(goal->nBallID);
    if (!shooter || !ball) {
        TRACE::LogError("CameraCelebrate::OnStart there is no view, id={0}", shooter ? goal->nBallID : goal->nShoterID);
        return;
    }
    // `goal` is empty from here on, and Update begins to move the camera. Both views must have
    // been found before this.
    m_Context = std::move(goal);

    const Vector3 centre = shooter->mPosition();
    const Vector3 away = FreeWay(centre, Normalized(Flattened(centre - ball->mPosition())));
    m_fPos = PlaceOn(centre, away, m_Offset1);
    m_tPos = PlaceOn(centre, away, m_Offset2);
    m_lookAt = centre + Axis3::up * 1.5f;
    Place(m_fPos);
    // Comes after m_tPos is set, because the figures are moved and turned with regard to the end
    // of the flight.
    LineUp(shooter->mOwner);
    ShowCombatBox(shooter->mOwner);
}

// Turns the flight aside, as little as it takes, if he would be hidden at its end.
Vector3 CameraCelebrate::FreeWay(const Vector3& shooter, Vector3 away) const {
    const auto isBehindGoals = [&](const Vector3& way) {
        return IsBehindGoals(VoSceneView::Instance().Match(), PlaceOn(shooter, way, m_Offset2));
    };
    // Done before the search, so that the angles below count from the side that lies on the pitch.
    // If none of them is free, this direction is used even though something hides him.
    if (isBehindGoals(away)) away = -away;
    for (const float angle : {0.f, 40.f, -40.f, 80.f, -80.f, 120.f, -120.f}) {
        const Vector3 way = AroundAxis(Axis3::up, angle) * away;
        // The end of the flight is what is tested, not its start or the way between. The line of
        // sight begins 0.3 above the shooter's position.
        if (!isBehindGoals(way) && !IsHidden(shooter + Axis3::up * 0.3f, PlaceOn(shooter, way, m_Offset2))) return way;
    }
    return away;
}

void CameraCelebrate::Update() {
    if (!m_Context || !m_MainCamera) return;
    m_curMoveTime += FrameTime::deltaTime;
    // With a flight of 2 seconds, the camera has covered a quarter of the way after 0.5. A time of
    // 0 never gets to the division, since m_curMoveTime isn't below it.
    if (m_curMoveTime < m_totalMoveTime) return Place(Lerp(m_fPos, m_tPos, m_curMoveTime / m_totalMoveTime));
    // Must run before m_Context is cleared, because it reads the goal's team from there.
    PlayAnims();
    m_Context = nullptr;
}

void CameraCelebrate::Place(const Vector3& position) const {
    m_MainCamera->SetPosition(position);
    m_MainCamera->LookAt(m_lookAt);
}

void CameraCelebrate::LineUp(const ObjView& shooter) const {
    // The figures keep this look until something changes it again, as CameraFollow::OnStart does
    // with RoleShaderType::Combat.
    ChangeFiguresShader(RoleShaderType::View);
    for (ObjView* hero : HeroViews()) {
        for (const ObjView* figure : WithFollowers(*hero)) {
            ObjViewComBase& base = *figure->mViewComBase;
            // The scorer alone keeps his place; his own followers are tested like the other
            // figures. Whoever isn't in the way still loses his height, because GetResultPos
            // flattens his position too.
            if (figure != &shooter)
                base.SetPosition(GetResultPos(shooter.mViewComBase->mPosition(), m_tPos, base.mPosition()));
            // Taken after the move, so that a figure that was put aside faces the camera from its
            // new place. The fraction is cut off: 37.8 becomes 37.
            base.SetAngle(std::trunc(Heading(m_tPos - base.mPosition())));
        }
    }
}

// The last goal is also shown after the final whistle, when its scorers may have lost.
void CameraCelebrate::PlayAnims() const {
    const ObjCommandViewActionAnim cheer{.animType = ObjAnimType::Win, .skinAnimType = ESkinAnimType::Goal};
    const ObjCommandViewActionAnim mourn{.animType = ObjAnimType::Defeat, .skinAnimType = ESkinAnimType::Defeat};
    const CombatStateManager* states = CombatStates();
    const SCombatWinContext* result = states ? states->mWinContext.get() : nullptr;
    // mGoalTeam is the team that mourns, so it is the one that let the goal in and not the one
    // that scored. Once there is a result, the goal no longer matters, and whoever isn't in
    // mWinTeam mourns.
    const auto isSad = [&](TeamType team) { return result ? team != result->mWinTeam : team == m_Context->mGoalTeam; };
    for (ObjView* hero : HeroViews()) {
        // A hero without a camp cheers, and followers share the mood of their hero.
        const bool mourns = hero->mViewComCamp && isSad(hero->mViewComCamp->mTeam);
        for (const ObjView* figure : WithFollowers(*hero))
            CommandView(figure->mID, VoEventType::ActionAnim, mourns ? mourn : cheer);
    }
}

}  // namespace VoView
