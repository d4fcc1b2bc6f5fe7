/*
 * Drives a combat through its phases. Preview leads to Ready, StartCD, Playing and Celebrate; from
 * there it goes back to Ready for the next round, or to End once mWinContext is set. A phase asks
 * for its successor through ChangeState, and the manager makes the change at the start of an
 * Update, leaving the old phase before it enters the new one. The phases live as long as the
 * manager and are entered again and again, so each OnEnter must set its countdowns anew.
 */
#include "match/phases/combat_states.h"

#include <algorithm>
#include <utility>

#include "base/events/camera_records.h"
#include "base/events/match_records.h"
#include "base/events/view_commands.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "base/text/enum_name.h"
#include "match/dungeon.h"
#include "match/online/battle_messages.h"
#include "match/online/match_client.h"
#include "match/phases/line_up.h"
#include "match/phases/tutorial_states.h"
#include "match/player_control.h"
#include "match/result/result_record.h"
#include "match/result/scoring.h"
#include "scheme/play/scenes.h"
#include "world/control/ai_component.h"
#include "world/hero/followers.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/scene_view.h"

namespace VoWorld {

namespace {

constexpr uint32_t uiInterval = 1000;
constexpr uint32_t endDelay = 2000;

// Makes a phase, or the one that replaces it in the tutorial.
template <class Usual, class InTutorial>
std::unique_ptr<CombatStateBase> NewPhase(DungeonStatusCombat& owner) {
    // mID is virtual, so the owner's own class must already be constructed here; from a base class
    // constructor the tutorial's override wouldn't be reached.
    if (owner.mID() == DungeonStatusID::Combat_Guide) return std::make_unique<InTutorial>(owner);
    return std::make_unique<Usual>(owner);
}

}  // namespace

Dungeon& CombatStateBase::Match() const {
    return m_Dungeon.m_Owner;
}

void CombatStateBase::ChangeState(ECombatStateType type) const {
    m_Dungeon.mCombatStateManager->ChangeState(type);
}

// Goes to the global event engine. The match has an engine of its own, which carries BallShot,
// CombatWin and CombatTimeOver, so a listener must subscribe to the right one of the two.
void CombatStateBase::Announce(VoEventType type, std::shared_ptr<const IEventContext> context) {
    EventEngine::Instance().FireExecute(VoEventID::Combat, type, 0, std::move(context));
}

// The phases below call this at the end of their own OnEnter, so the scripts hear of a phase when
// its set-up is done.
void CombatStateBase::OnEnter() {
    VoHelper::CallLuaFunc("OnCombatStateEnter", {static_cast<int64_t>(mType()), static_cast<int64_t>(m_Dungeon.mID())});
}

void CombatStateBase::OnExit() {
    VoHelper::CallLuaFunc("OnCombatStateExit", {static_cast<int64_t>(mType()), static_cast<int64_t>(m_Dungeon.mID())});
}

// The list must follow the values of ECombatStateType, because Update uses the type as index. It
// must also be declared before m_CurState, which is initialized from its first entry.
CombatStateManager::CombatStateManager(DungeonStatusCombat& owner)
    : m_Owner(owner),
      m_StateList{std::make_unique<CombatStateNone>(owner),
                  NewPhase<CombatStatePreview, CombatGuide_Preview>(owner),
                  NewPhase<CombatStateReady, CombatGuide_Ready>(owner),
                  NewPhase<CombatStateStartCD, CombatGuide_StartCD>(owner),
                  NewPhase<CombatStatePlaying, CombatGuide_Playing>(owner),
                  NewPhase<CombatStateCelebrate, CombatGuide_Celebrate>(owner),
                  std::make_unique<CombatStateEnd>(owner)},
      m_CurState(m_StateList[0].get()) {
    m_subscriptions.Add(*owner.m_Owner.mEventEngine, this, VoEventID::Combat, VoEventType::CombatWin);
}

// Each call of a state may end the match. Release has then run, and m_CurState is null.
void CombatStateManager::Update(uint32_t nDeltaTime) {
    // Needs a current phase: after Release, Update must not be called again.
    if (m_CurState->mType() != m_NextStateType) {
        // The successor is fixed before OnExit runs. If that call asks for yet another phase, the
        // change waits for the next Update.
        CombatStateBase& next = *m_StateList[static_cast<size_t>(m_NextStateType)];
        // Cleared before the call, so that a Release inside OnExit finds null and doesn't leave
        // the phase twice.
        std::exchange(m_CurState, nullptr)->OnExit();
        if (m_Owner.m_Owner.IsReleased()) return;
        // Set before OnEnter, so that a Release inside it also calls this phase's OnExit.
        m_CurState = &next;
        next.OnEnter();
    }
    // A phase gets its first Update in the tick that enters it, so its countdown starts at once.
    if (m_CurState) m_CurState->Update(nDeltaTime);
}

void CombatStateManager::Release() {
    m_subscriptions.Clear();
    if (m_CurState) std::exchange(m_CurState, nullptr)->OnExit();
}

bool CombatStateManager::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* win = As<SCombatWinContext>(context);
    // Copied, because the event's context is just borrowed for this call, while Celebrate reads
    // the win at its end and CombatStateEnd passes it on later. Without an SCombatWinContext this
    // becomes null, and the celebration leads to Ready instead of End.
    mWinContext = win ? std::make_shared<const SCombatWinContext>(*win) : nullptr;
    ChangeState(ECombatStateType::Celebrate);
    return true;
}

void CombatStatePreview::LineUp(bool withFollowers) {
    const Dungeon& match = Match();
    m_nDungeonPreviewTime = match.mDungeonScheme->nPreviewTime;
    PlaceHeroes(match, /*isPreview=*/true, withFollowers);
    match.mObjManager->mUpdateType = ObjUpdateType::None;
    const std::vector<Vector3>& places = match.mSceneScheme->ballPosList;
    for (size_t i = 0; i < match.mObjManager->mBallList.size(); ++i) {
        const Obj& ball = *match.mObjManager->mBallList[i];
        // With 2 places and 3 balls, the third goes to the centre.
        Put(ball, i < places.size() ? places[i] : match.mSceneScheme->ballCenterPos, 0);
        ShowBorn(ball);
    }
}

void CombatStatePreview::OnEnter() {
    LineUp(/*withFollowers=*/true);
    Announce(VoEventType::CombatPreview);
    PlayerControl::Instance().bShowRoleLine = false;
    CombatStateBase::OnEnter();
}

void CombatStatePreview::OnExit() {
    // Restored here and not in Update, so that it also happens when the match is released during
    // the preview.
    PlayerControl::Instance().bShowRoleLine = true;
    CombatStateBase::OnExit();
}

void CombatStatePreview::Update(uint32_t nDeltaTime) {
    // What is left after the last tick is dropped: 100 with ticks of 66 runs out at the second
    // tick, and the next phase starts with its full time.
    m_nDungeonPreviewTime -= nDeltaTime;
    if (m_nDungeonPreviewTime <= 0) ChangeState(ECombatStateType::Ready);
}

void CombatStateReady::OnEnter() {
    const Dungeon& match = Match();
    m_nDungeonReadyTime = match.mDungeonScheme->nReadyTime;
    const auto percent = static_cast<int32_t>(match.mDungeonScheme->nHPRecoverPercent);
    // Ready comes back after each celebration without a win, so the heroes recover between rounds
    // too.
    if (percent != 0) {
        for (const Obj* hero : match.Heroes())
            hero->mComProp->OnHPRecoverPercent(percent);
    }
    Announce(VoEventType::CombatReady);
    CombatStateBase::OnEnter();
}

void CombatStateReady::Update(uint32_t nDeltaTime) {
    m_nDungeonReadyTime -= nDeltaTime;
    if (m_nDungeonReadyTime <= 0) ChangeState(ECombatStateType::StartCD);
}

void CombatStateStartCD::OnEnter() {
    // The reset comes before the placing, so that the positions set below are the ones that stand.
    Match().Reset();
    m_nDungeonStartTime = Match().mDungeonScheme->nStartCD;
    PlaceHeroes(Match(), /*isPreview=*/false, /*withFollowers=*/true);
    PlaceBalls();
    auto context = std::make_shared<SCombatReadyContext>();
    context->bReplay = m_Dungeon.mID() == DungeonStatusID::Combat_Replay;
    Announce(VoEventType::CombatStartCD, std::move(context));
    CombatStateBase::OnEnter();
}

// A single ball goes to the side that let the last goal in.
void CombatStateStartCD::PlaceBalls() const {
    const Dungeon& match = Match();
    const SScpScene& scene = *match.mSceneScheme;
    const TeamType scorer = match.Statistics().mLastScoreTeam;
    // Home is camp 1 and Away camp 2. After a goal by Home the ball lies at camp2BallPos; if
    // neither side is named, it stays at the centre.
    Vector3 kickOff = scene.ballCenterPos;
    if (scorer == TeamType::Home) kickOff = scene.camp2BallPos;
    if (scorer == TeamType::Away) kickOff = scene.camp1BallPos;
    for (size_t i = 0; i < match.mObjManager->mBallList.size(); ++i) {
        const Obj& ball = *match.mObjManager->mBallList[i];
        // In a match with several balls each has its own place; with 3 places, a fourth ball goes
        // to the kick-off point. Otherwise the list is ignored.
        const Vector3& place = match.bMultiBall && i < scene.ballPosList.size() ? scene.ballPosList[i] : kickOff;
        ball.FireView(VoEventType::BallBorn, ObjCommandBallBorn());
        Put(ball, place, 0);
        PutView(match, ball.mID, place);
    }
}

void CombatStateStartCD::Update(uint32_t nDeltaTime) {
    m_nDungeonStartTime -= nDeltaTime;
    if (m_nDungeonStartTime <= 0) ChangeState(ECombatStateType::Playing);
}

void CombatStatePlaying::OnEnter() {
    const Dungeon& match = Match();
    m_nDungeonTime = static_cast<uint32_t>(match.mDungeonScheme->nDungeonTime);
    Announce(VoEventType::CombatPlaying);
    // Heard during this phase alone, since OnExit clears it, so a shot event in the celebration
    // can't start another one.
    m_subscriptions.Add(*match.mEventEngine, this, VoEventID::Obj, VoEventType::BallShot);
    // Announce has reached the global engine; this tells the listeners of the match's own.
    match.mEventEngine->FireExecute(VoEventID::Combat, VoEventType::CombatPlaying);
    // Preview leaves None here and Celebrate leaves Ball. With Ball, Update would return at once
    // and the time would stand still.
    match.mObjManager->mUpdateType = ObjUpdateType::All;
    SendToBattle<Clt_B_CombatStart>();
    // Starting with a full interval shows the time at the first Update instead of one interval
    // later.
    m_nUIPassTime = uiInterval;
    VoHelper::FreshUI({"ResetMoveData"});
    CombatStateBase::OnEnter();
}

void CombatStatePlaying::OnExit() {
    m_subscriptions.Clear();
    CombatStateBase::OnExit();
}

void CombatStatePlaying::Update(uint32_t nDeltaTime) {
    Dungeon& match = Match();
    // The menu of a practice match makes the heroes stand still, and the time with them.
    if (match.mObjManager->mUpdateType == ObjUpdateType::Ball) return;
    // The time belongs to the match and is added to in this phase, so celebrations and countdowns
    // don't use up playing time.
    match.nCurTime += nDeltaTime;
    m_nUIPassTime += nDeltaTime;
    // Running out of time doesn't end the phase by itself. The event is fired at each Update from
    // then on, until mDeathTime is set or the phase changes, so its listeners must bear repeats.
    if (match.nCurTime >= m_nDungeonTime) {
        if (!match.Statistics().mDeathTime)
            match.mEventEngine->FireExecute(VoEventID::Combat, VoEventType::CombatTimeOver);
    } else if (m_nUIPassTime >= uiInterval) {
        m_nUIPassTime = 0;
        // nCurTime is below the limit in this branch, so the difference can't wrap below zero.
        VoHelper::FreshUI({"CombatTime", int64_t{m_nDungeonTime - match.nCurTime}});
    }
}

// Hands the goal to Celebrate before that phase is entered, as a copy that outlives the event.
// With several balls each goal replaces the one before, so the last is celebrated.
void CombatStatePlaying::KeepGoal(const IEventContext* context) const {
    const auto* goal = As<SBallShotContext>(context);
    auto& celebrate = *m_Dungeon.mCombatStateManager->Get<CombatStateCelebrate>(ECombatStateType::Celebrate);
    celebrate.m_Context = goal ? std::make_shared<const SBallShotContext>(*goal) : nullptr;
}

// With several balls, play goes on until all of them are in a goal.
bool CombatStatePlaying::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    KeepGoal(context);
    const auto isIn = [](const Obj* ball) { return ball->mComProp->HasFlag(ObjFlagID::OnGoal); };
    if (std::ranges::all_of(Match().mObjManager->mBallList, isIn)) ChangeState(ECombatStateType::Celebrate);
    return true;
}

void CombatStateCelebrate::OnEnter() {
    const Dungeon& match = Match();
    if (match.mSceneView) match.mSceneView->ResetCameraFX();
    // With Ball the heroes stand still, as in the practice menu.
    match.mObjManager->mUpdateType = ObjUpdateType::Ball;
    m_nDungeonCelebrateTime = match.mDungeonScheme->nCelebrateTime;
    m_nDelayTime = match.mDungeonScheme->nCelebrateDelayTime;
    for (Obj* hero : match.Heroes()) {
        hero->Reset();
        if (match.mSceneView) match.mSceneView->ResetWithId(hero->mID);
        PlayAnim(*hero, ObjAnimType::Idle);
        for (const Obj* follower : Followers(*hero)) {
            follower->mComAI->mActionManager.Reset();
            PlayAnim(*follower, ObjAnimType::Idle);
        }
    }
    m_StatusType = CelebrateStatusType::Delay;
    if (m_Context) {
        SCameraFollowBallContext scorer;
        // The event is made for following a ball; here nBallID carries the id of the scorer.
        scorer.nBallID = m_Context->nShoterID;
        EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::CameraFollowShooter, 0, scorer);
    }
    CombatStateBase::OnEnter();
}

// Two countdowns run one after the other, and the tick that ends the first takes nothing from the
// second. With a delay of 100, a celebration of 200 and ticks of 66, Play begins at the second
// tick and the next phase is asked for at the sixth.
void CombatStateCelebrate::Update(uint32_t nDeltaTime) {
    if (m_StatusType == CelebrateStatusType::Delay) {
        m_nDelayTime -= nDeltaTime;
        if (m_nDelayTime > 0) return;
        m_StatusType = CelebrateStatusType::Play;
        VoHelper::CallLuaFunc("OnCameraChangeToCelebrate");
        Announce(VoEventType::CombatCelebrate, m_Context);
    } else {
        m_nDungeonCelebrateTime -= nDeltaTime;
        if (m_nDungeonCelebrateTime > 0) return;
        ChangeState(m_Dungeon.mCombatStateManager->mWinContext ? ECombatStateType::End : ECombatStateType::Ready);
    }
}

void CombatStateEnd::OnEnter() {
    m_bExecute = false;
    m_nDelayPass = 0;
    if (Match().mSceneView) Match().mSceneView->ReleaseCameraFX();
    CombatStateBase::OnEnter();
}

void CombatStateEnd::Update(uint32_t nDeltaTime) {
    m_nDelayPass += nDeltaTime;
    // The order of the two tests matters: m_bExecute is set at the first Update past the delay,
    // not before, and from then on it stops the lines below from running again.
    if (m_nDelayPass < endDelay || std::exchange(m_bExecute, true)) return;
    Match().Reset();
    Match().mObjManager->mUpdateType = ObjUpdateType::Ball;
    // CombatEnd goes out before LeaveCombat, which may already fire the release.
    Announce(VoEventType::CombatEnd, m_Dungeon.mCombatStateManager->mWinContext);
    LeaveCombat();
}

// A network match sends its result and waits for the battle server to release it. Any other match releases itself.
void CombatStateEnd::LeaveCombat() const {
    // The same event stands for the server's release in a network match.
    if (m_Dungeon.mID() != DungeonStatusID::Combat_LS)
        Announce(VoEventType::CombatReleaseFromServer);
    else if (const auto& record = ClientMatch::Instance().mCurCombatRecord)
        record->SendVerifyData();
    else
        TRACE::LogError("CombatStateEnd::Update there is no result to send");
}

void CombatStateManager::AddTo(StateDigest& state) const {
    // m_CurState is null after Release and while a phase is being left; None is recorded then.
    state.Add("m_CurState", m_CurState ? m_CurState->mType() : ECombatStateType::None);
    ADD_FIELDS(state, m_NextStateType, mWinContext);
    // Phases that aren't running count too, because they hold data for later, such as the goal
    // that Playing stores in Celebrate.
    for (const auto& phase : m_StateList)
        if (phase) state.AddNamed([&phase] { return EnumName(phase->mType()); }, *phase);
}

void CombatStateCelebrate::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_Context, m_nDungeonCelebrateTime, m_nDelayTime, m_StatusType);
}

}  // namespace VoWorld
