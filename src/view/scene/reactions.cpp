/*
 * Turns the events of a match into music, sounds, effects and camera shake. The constructor
 * subscribes, and OnEventExecute sorts each event to a handler by its group, its type or its
 * record. Handlers act at once, except for the crowd's sigh: OnShot sets m_timeToSigh, Update
 * counts it down, and a goal, a new shot or the end of combat cancels it. Update subtracts the
 * frame time, so it must run once a frame.
 */
#include "view/scene/reactions.h"

#include <utility>

#include "base/events/camera_records.h"
#include "base/events/view_records.h"
#include "engine/assets/assets.h"
#include "engine/scene/scene.h"
#include "media/audio/manager.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "view/decoration/side_colours.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"

namespace VoView {

namespace {

constexpr float musicFadeTime = 0.3f;
constexpr float bounceShake = 0.25f;  // of the shake at a goal
constexpr float sighDelay = 0.5f;     // a ball that has touched the goalie may still go in

void EndMatchSounds() {
    VoMedia::VoAudioManager::Instance().BGMFadeOut(musicFadeTime);
    VoMedia::VoAudioManager::Instance().SceneRelease();
}

}  // namespace

SceneReactions::SceneReactions(VoSceneView& scene) : m_scene(scene) {
    using enum VoEventType;
    EventEngine& events = EventEngine::Instance();
    for (const VoEventType type : {CombatReadyFromBattleServer, CombatPreview, CombatReady, CombatStartCD,
                                   CombatCelebrate, CombatEnd, CombatNormalTimeOver, CombatOverPreview})
        m_subscriptions.Add(events, this, VoEventID::Combat, type);
    m_subscriptions.Add(events, this, VoEventID::ObjView, BallReflect);
    for (const VoEventType type : {BallShotFX, WillGoal, GoalFail, AddFX})
        m_subscriptions.Add(events, this, VoEventID::SceneView, type);
}

void SceneReactions::End() {
    // Undoes the pitch that CombatNormalTimeOver has set, which would otherwise carry over to
    // later music.
    VoMedia::VoAudioManager::Instance().BGMSetPitch(1);
    EndMatchSounds();
    ShowSceneDecorate();
}

bool SceneReactions::OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    // The group is tested first, then the two shot types, which need no record. The remaining
    // events are told apart by the record they carry, and one without a fitting record does
    // nothing.
    if (nEventID == VoEventID::Combat)
        OnCombatEvent(nSrcType);
    else if (nSrcType == VoEventType::WillGoal || nSrcType == VoEventType::GoalFail)
        OnShot(nSrcType == VoEventType::GoalFail);
    else if (const auto* bounce = As<SBallReflectContext>(context))
        OnBounce(bounce->v3RefPos);
    else if (const auto* goal = As<SSceneViewBallShotFXContext>(context))
        OnGoal(*goal);
    else if (const auto* effect = As<SSceneFXContext>(context))
        m_scene.AddFX(effect->nFXID, effect->pos, effect->dir);
    return true;
}

void SceneReactions::OnCombatEvent(VoEventType type) {
    const MatchWorld& match = m_scene.Match();
    VoMedia::VoAudioManager& audio = VoMedia::VoAudioManager::Instance();
    switch (type) {
        case VoEventType::CombatReadyFromBattleServer:
            return ShowSides();
        case VoEventType::CombatPreview:
            audio.BGMFadeOut(musicFadeTime);
            return audio.BGMPlay(match.mSceneScheme->nGMResID);
        case VoEventType::CombatReady:
            return TheAssets().PurgeUnused();
        case VoEventType::CombatStartCD:
            return HideSceneDecorate(match.mLocal.mLocalTeam);
        case VoEventType::CombatCelebrate:
        case VoEventType::CombatOverPreview:
            return ShowSceneDecorate();
        case VoEventType::CombatEnd:
            // A sigh that is still pending must not sound after the match's sounds have been
            // released.
            m_timeToSigh = 0;
            return EndMatchSounds();
        case VoEventType::CombatNormalTimeOver:
            return audio.BGMSetPitch(m_scene.Client().fComBatBgmPitch);
        default:
            return;
    }
}

void SceneReactions::OnBounce(const Vector3& position) {
    m_scene.PlayAudioAtScenePoint(m_scene.Client().BallAudioResID[BallAudioType::Reflect], position);
    ShakeCamera(bounceShake);
}

// A shot that bounces on fails anew at each wall, but the crowd sighs only once.
void SceneReactions::OnShot(bool hasFailed) {
    // The exchange stores the new state and yields the old one, so only a failure right after a
    // failure is dropped, and it doesn't restart the countdown. The sequence WillGoal, GoalFail,
    // GoalFail starts it once, and the next WillGoal stops it and allows another sigh.
    if (std::exchange(m_hasShotFailed, hasFailed) && hasFailed) return;
    m_timeToSigh = hasFailed ? sighDelay : 0;
    if (!hasFailed) m_scene.PlayAudioAtScenePoint(m_scene.Client().AudioResID[SysAudioResType::WillGoal], {});
}

void SceneReactions::Update() {
    if (m_timeToSigh <= 0) return;
    // The sigh comes in the frame that uses up the time: 0.5 with frames of 0.2 seconds goes to
    // 0.3, 0.1 and -0.1, and sounds at the third. The value then stays at or below 0, so the check
    // above keeps it from sounding again.
    m_timeToSigh -= FrameTime::deltaTime;
    if (m_timeToSigh <= 0) m_scene.PlayAudioAtScenePoint(m_scene.Client().AudioResID[SysAudioResType::GoalFail], {});
}

void SceneReactions::OnGoal(const SSceneViewBallShotFXContext& goal) {
    // The ball went in after all, so the sigh of a shot that seemed to fail is dropped.
    m_timeToSigh = 0;
    // The effect faces along the x axis, towards +x when mGoalTeam is Home and towards -x
    // otherwise.
    const Vector3 dir{goal.mGoalTeam == TeamType::Home ? 1.0f : -1.0f, 0, 0};
    if (goal.nFXID != 0) m_scene.AddFX(goal.nFXID, goal.position, dir);
    if (goal.nAudioID != 0) m_scene.PlayAudioAtScenePoint(goal.nAudioID, goal.position);
    ShakeCamera(1);
}

void SceneReactions::ShakeCamera(float strength) const {
    // This is a copy, so scaling it leaves the client settings as they are. A bounce sends a
    // quarter of the configured amount, and a goal the whole.
    SCameraShakeContext shake = m_scene.Client().shakeContext;
    shake.fAmount *= strength;
    EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::CameraShake, 0, shake);
}

void SceneReactions::ShowSides() const {
    SceneObject* root = TheScene().Find("Scene");
    if (!root) return;
    for (SceneIdentification* part : root->GetAllBelow<SceneIdentification>())
        part->ShowMaterial(m_scene.Match().mLocal.mLocalTeam);
}

void SceneReactions::HideSceneDecorate(TeamType team) {
    // Other values of the team have no side to hide, and are turned away before they are used as
    // an index.
    if (team != TeamType::Home && team != TeamType::Away) return;
    Handle<SceneObject>& decoration = m_SceneDecorate[team];
    // The object is looked up only while no handle to it is held. The handle is kept after hiding,
    // because ShowSceneDecorate goes through these handles to find what to show again.
    if (!decoration) decoration = TheScene().Find(team == TeamType::Away ? "Scene/Home" : "Scene/Away");
    if (decoration) decoration->SetActive(false);
}

void SceneReactions::ShowSceneDecorate() {
    for (const Handle<SceneObject>& decoration : m_SceneDecorate)
        if (decoration) decoration->SetActive(true);
}

}  // namespace VoView
