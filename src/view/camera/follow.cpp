/*
 * Moves the play camera toward a position that is worked out anew in each frame. The events mostly
 * just set ids, flags and the drag, which WantedPosition turns into a position in Update; OnDeath
 * also places the camera itself. Views are looked up by id each time, so a view that has gone
 * yields no position and the camera stays put. m_LastTargetPos is shared: Above and
 * LeaningPosition write it, and a drag starts from it. Init must come before OnStart, which needs
 * its camera and offset.
 */
#include "view/camera/follow.h"

#include <algorithm>
#include <utility>

#include "base/events/camera_records.h"
#include "base/log.h"
#include "base/settings.h"
#include "match/manager.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "scheme/manager.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "view/camera/figures.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/buff/effects/screen_buffs.h"
#include "world/object/registry.h"

namespace VoView {

namespace {

const SScpClient& FollowSettings() {
    return Scp<SchemeClient>().mScpClient;
}

// One step of a critically damped approach that starts from rest in each frame. Its smoothing time is `factor` fixed
// steps.
Vector3 GlideFromRest(const Vector3& from, const Vector3& to, float factor) {
    // With fixed steps of 0.02 and a factor of 10, the smoothing time is 0.2 seconds. A frame of
    // 0.02 then gives x = 0.2 and leaves 1.2 / 1.221 of the way, so it covers about 1.7 percent.
    // The lower bound keeps a factor of 0 from dividing by zero; the camera then arrives almost at
    // once.
    const float x = 2 / std::max(FrameTime::fixedDeltaTime * factor, 0.0001f) * FrameTime::deltaTime;
    const float decay = 1 / (1 + x + 0.48f * x * x + 0.235f * x * x * x);
    return to + (from - to) * ((1 + x) * decay);
}

}  // namespace

bool CameraFollow::Init(Camera& camera, KyCameraShake* cameraShake, bool bSmooth) {
    const SScpClient& client = FollowSettings();
    m_MainCamera = camera.Object();
    m_KyCameraShake = cameraShake;
    m_bSmoothChange = bSmooth;
    m_Offset = client.mCameraOffset;
    m_Rotation = client.mCameraRotation;
    if (!PlayerControl::Instance().IsMasterView()) {
        // Height and tilt stay the same. An offset of z = -10 becomes 10, and the turn is replaced
        // by 180 degrees and not added to the one in the settings.
        m_Offset.z = -m_Offset.z;
        m_Rotation.y = 180;
    }
    camera.mLens.fieldOfView = static_cast<float>(Clamp(client.mCameraFieldOfView, 1, 179));
    m_bFollowBall = false;
    return true;
}

void CameraFollow::OnStart() {
    m_DragScreen = m_bDeath = m_hasComplained = false;
    m_bRightNow = true;
    const SMatchPlayers& players = ClientMatch::Instance().mMatchPlayers;
    if (!m_MainCamera || players.heros.empty()) return;
    // Without a camera or players this isn't reached, and Update stays idle.
    m_isStarted = true;

    ChangeFiguresShader(RoleShaderType::Combat);
    m_nTargetID = PlayerControl::Instance().nCameraFollowID;
    // The configured id is kept if it belongs to a player of this match. Otherwise the camera
    // takes the player's own view, if there is one.
    if (const ObjView* own = VoSceneView::Instance().mControlView(); own && !players.Get(m_nTargetID))
        m_nTargetID = own->mID;
    m_MainCamera->SetEuler(m_Rotation);
    if (const ObjViewComBase* target = Target(); target && !m_bSmoothChange)
        m_MainCamera->SetPosition(target->mPosition() + m_Offset + Shake());
    SwitchSceneLighting(false);

    using enum VoEventType;
    // Drops what an earlier OnStart may have left, so that no event is handled twice.
    m_subscriptions.Clear();
    for (const VoEventType type :
         {CameraFollowBall, DragScreen, SwitchCameraFollow, CameraFollowShooter, SwitchDragScreen})
        m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Camera, type);
}

void CameraFollow::OnEnd() {
    m_isStarted = m_bFollowBall = false;
    m_nTargetID = m_nBallID = 0;
    m_subscriptions.Clear();
}

// ---- Events

bool CameraFollow::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    if (const auto* followed = As<SCameraFollowBallContext>(context)) {
        // Two events share this record, so here the event's type has to decide.
        if (nSrcType == VoEventType::CameraFollowBall)
            OnFollowBall(followed->bEnter, followed->nBallID);
        else if (followed->nBallID != m_nTargetID)  // CameraFollowShooter puts the scorer's id there
            Follow(followed->nBallID, true);
    } else if (const auto* drag = As<SDragScreenContext>(context)) {
        OnDrag(drag->bStart, drag->posDelta);
    } else if (const auto* change = As<SSwitchCameraFollowContext>(context)) {
        // The setting changes only if the new target has a view, so it stays in step with what the
        // camera follows.
        if (Follow(change->nID, change->bRightNow)) GlobalConfig::Instance().IsFollowPlayer = change->bFollow;
    } else if (const auto* death = As<SSwitchDragScreenContext>(context)) {
        OnDeath(death->bStart);
    }
    return true;
}

void CameraFollow::OnFollowBall(bool bEnter, uint32_t nBallID) {
    // Entering with an unknown ball changes nothing. Leaving needs no view, and its id of 0 lets
    // Ball choose again.
    if (bEnter && !VoSceneView::Instance().GetBase(nBallID)) return;
    m_bFollowBall = bEnter;
    m_nBallID = bEnter ? nBallID : 0;
}

void CameraFollow::OnDrag(std::optional<bool> bStart, const Vector2& posDelta) {
    if (bStart) m_DragScreen = *bStart;
    // A start or an end of the drag carries no movement of its own. A move replaces the last delta
    // instead of adding to it, and is ignored unless a drag has been started.
    if (m_DragScreen) m_DragDelta = bStart ? Vector2{} : posDelta;
}

void CameraFollow::OnDeath(bool bStart) {
    m_DragScreen = false;
    m_DragDelta = {};
    m_bDeath = bStart;
    if (!PlayerControl::Instance().FollowsLocal()) return;
    // On his return the next Update jumps to him. At his death the camera goes straight above him,
    // without the lean toward the ball, and Above keeps that look point.
    if (!bStart)
        m_bRightNow = true;
    else if (const std::optional<Vector3> position = Above(Target()); position && m_MainCamera)
        m_MainCamera->SetPosition(*position);
}

// Returns false for an id without a view.
bool CameraFollow::Follow(uint32_t nID, bool bRightNow) {
    if (!VoSceneView::Instance().GetBase(nID)) return false;
    m_nTargetID = nID;
    m_bRightNow = bRightNow;
    return true;
}

// ---- Placing the camera

void CameraFollow::Update() {
    const Dungeon* match = DungeonManager::Instance().mCurDungeon.get();
    if (!match || !m_isStarted || !m_MainCamera) return;
    const std::optional<Vector3> wanted = WantedPosition(*match);
    if (!wanted) return;
    const float factor = m_DragScreen ? FollowSettings().fDragCameraSpeed : FollowSettings().mCameraFollowSpeed;
    // Taken only once there is a position, so a jump that was asked for while the view was missing
    // still happens later.
    const bool jumps = std::exchange(m_bRightNow, false);
    m_MainCamera->SetPosition(jumps ? *wanted : GlideFromRest(m_MainCamera->Position(), *wanted, factor) + Shake());
}

std::optional<Vector3> CameraFollow::WantedPosition(const Dungeon& match) {
    if (m_DragScreen) return DraggedPosition(match);
    const bool isDown = m_bDeath && PlayerControl::Instance().FollowsLocal();
    if (m_bFollowBall || (isDown && FollowSettings().bDeathFollowBall)) return Above(Ball(match));
    if (isDown) {
        // A jump asked for while he is dead is dropped. OnDeath asks for a new one when he
        // returns.
        m_bRightNow = false;
        return std::nullopt;
    }
    if (CameraFollowsPlayer(match.mLocal) || match.bMultiBall) return Above(Target());
    return LeaningPosition(match);
}

Vector3 CameraFollow::DraggedPosition(const Dungeon& match) const {
    const SScpScene& pitch = *match.mSceneScheme;
    const Vector3 across = m_MainCamera->Right() * m_DragDelta.x;
    const Vector3 ahead = Normalized(Flattened(m_MainCamera->Forward())) * m_DragDelta.y;
    // m_LastTargetPos isn't updated here, so the delta is always added to the point where the drag
    // began. Using the camera's own axes makes the drag fit the picture from either side of the
    // pitch.
    const Vector3 point = m_LastTargetPos + (across + ahead) * FollowSettings().fDragCameraAgility;
    // The look point is kept on the pitch, not the camera, which may stand outside by its offset.
    const float x = Clamp(point.x, G::Int2Float(pitch.nLeftX), G::Int2Float(pitch.nRightX));
    const float z = Clamp(point.z, G::Int2Float(pitch.nDownZ), G::Int2Float(pitch.nUpZ));
    return Vector3{x, 0, z} + m_Offset;
}

std::optional<Vector3> CameraFollow::Above(const ObjViewComBase* view) {
    if (!view) return std::nullopt;
    m_LastTargetPos = Flattened(view->mPosition());
    return m_LastTargetPos + m_Offset;
}

// Beyond mCameraMaxDistance the look point slides back to the hero, whom it reaches at twice that distance.
std::optional<Vector3> CameraFollow::LeaningPosition(const Dungeon& match) {
    const ObjViewComBase* hero = Target();
    const ObjViewComBase* ball = Ball(match);
    if (!hero || !ball) return std::nullopt;
    const SScpClient& client = FollowSettings();
    const float least = client.mCameraMinDistance;
    const float most = client.mCameraMaxDistance;
    const Vector3 toBall = Flattened(ball->mPosition() - hero->mPosition());
    const float distance = Length(toBall);

    // Take distances of 5 and 10, a centre of 0.5 and a move length of 4. With the ball 7.5 away,
    // the look point is 3.75 toward it and the camera 2 farther back. At 15 the lean has halved to
    // 0.25, which again gives 3.75, and the pull back is the full 4. At 20 the look point is on
    // the hero.
    float lean = client.fCameraFollowCenter;
    float pullBack = 1;
    if (distance > most)
        lean *= most > 0 ? 1 - Clamp01((distance - most) / most) : 0;
    else
        pullBack = most > least ? Clamp01((distance - least) / (most - least)) : 0;
    m_LastTargetPos = Flattened(hero->mPosition()) + toBall * lean;
    // Pulling back along the offset itself keeps the look point at the same place in the picture.
    return m_LastTargetPos + m_Offset + Normalized(m_Offset) * (pullBack * client.mCameraMoveLength);
}

// ---- The views

const ObjViewComBase* CameraFollow::Target() {
    return RequireView(m_nTargetID);
}

// Unless an event has named a ball, it takes the one nearest to the origin.
const ObjViewComBase* CameraFollow::Ball(const Dungeon& match) {
    // A ball whose view has gone is replaced too, even one that an event named.
    if (!VoSceneView::Instance().GetBase(m_nBallID)) {
        const Obj* ball = match.mObjManager->mBall({}, /*bIncludeGoalBall=*/true);
        m_nBallID = ball ? ball->mID : 0;
    }
    return RequireView(m_nBallID);
}

const ObjViewComBase* CameraFollow::RequireView(uint32_t nID) {
    const ObjViewComBase* view = VoSceneView::Instance().GetBase(nID);
    // Heroes and balls share this flag, so after one miss the others stay silent until the next
    // OnStart.
    if (!view && !std::exchange(m_hasComplained, true))
        TRACE::LogError("CameraFollow there is no view to follow, id={0}", nID);
    return view;
}

}  // namespace VoView
