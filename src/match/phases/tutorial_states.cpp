/*
 * Runs the phases of a tutorial match from a table of steps, of which the scripts choose one
 * through nDungeonGuideIndex. The ready phase resets the match, loads the step's behaviour trees
 * and then sets out balls, heroes and scene objects. The count-down hands balls to the heroes who
 * should hold one, and play gives the buffs and runs until its event brings the celebration. These
 * three phases look the step up anew and match its entries to the players by hero ID.
 */
#include "match/phases/tutorial_states.h"

#include <algorithm>
#include <memory>
#include <utility>

#include "base/events/match_records.h"
#include "base/events/view_commands.h"
#include "base/events/view_records.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "match/modes/tutorial.h"
#include "match/phases/line_up.h"
#include "scheme/play/ai.h"
#include "scheme/play/guide.h"
#include "scheme/play/scenes.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/control/ai_component.h"
#include "world/object/registry.h"
#include "world/scene/scene_objects_creator.h"
#include "world/scene_view.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// Null when the scripts have chosen a step that the table doesn't have.
const SGuideDungeonInfo* CurrentStep(const Dungeon& match) {
    const std::vector<SGuideDungeonInfo>& steps = match.Scp<SchemeGuideDungeon>().Get().dungeonInfo;
    const int32_t index = static_cast<const DungeonGuide&>(match).nDungeonGuideIndex;
    return index >= 0 && index < std::ssize(steps) ? &steps[static_cast<size_t>(index)] : nullptr;
}

bool HasEntryForEachPlayer(const SGuideDungeonInfo& step, const Dungeon& match) {
    return step.heroInfo.size() == match.mMatchPlayers.heros.size();
}

// Calls visit with each player's hero and his entry in the step. Stops and returns false at a hero who has none.
template <class Visit>
bool VisitHeroesOfStep(const SGuideDungeonInfo& step, const Dungeon& match, Visit visit) {
    // An entry is required even for a player who has no hero in the match, who is otherwise passed
    // over. Heroes before the one who fails have already been visited, and what visit did to them
    // stays.
    for (const auto& player : match.mMatchPlayers.heros) {
        const SGuideDungeonHeroInfo* entry = step.Get(player->nHeroID());
        if (!entry) return false;
        if (Obj* hero = match.FindHero(player->nUserID)) visit(*hero, *entry);
    }
    return true;
}

void LogUnfitStep() {
    TRACE::LogError("CombatGuide_Ready::OnEnter 新手教程配置出错了");
}

void SetUpHeroOfStep(const Obj& hero, const SGuideDungeonHeroInfo& entry) {
    constexpr uint32_t longerThanAnyCooldown = 99'999'999;
    Put(hero, entry.pos, CeilToInt(entry.pos.y));
    hero.mComSkill->ReduceCD(SkillType::Attack, longerThanAnyCooldown);
    // Only a hero with bAI set gets the step's tree, although GetAIList gathers the trees of all
    // entries.
    if (hero.mComAI->bAI) hero.mComAI->GuideResetAI(entry.nAIID);
    PlayAnim(hero, ObjAnimType::Idle);
}

}  // namespace

// Preview

// NOLINTBEGIN(bugprone-parent-virtual-call): these phases replace what the usual ones do, and still call the scripts.

void CombatGuide_Preview::OnEnter() {
    LineUp(/*withFollowers=*/false);
    VoHelper::CallLuaFunc("OnChangeCameraToPreview", {int64_t{Match().mSceneScheme->nPreviewID}, Vector3{}});
    Announce(VoEventType::CombatPreview);
    CombatStateBase::OnEnter();
}

void CombatGuide_Preview::OnExit() {
    CombatStateBase::OnExit();
}

// Count-down

// CombatGuide_Ready has reset all views. Here only the heroes' are, because a reset removes those of the step's scene
// objects. The objects themselves are safe: they only join in the first tick of play.
void CombatGuide_StartCD::OnEnter() {
    Dungeon& match = Match();
    match.ResetRules();
    const SGuideDungeonInfo* step = CurrentStep(match);
    if (!step) return LogUnfitStep();
    m_nDungeonStartTime = match.mDungeonScheme->nStartCD;
    // The view is reset first, so that the pose is played on the fresh one. The balls already lie
    // in the step's place, because SetGuideInfo ran before this phase was entered.
    const auto standReady = [&match](Obj& hero, const SGuideDungeonHeroInfo& entry) {
        if (match.mSceneView) match.mSceneView->ResetWithId(hero.mID);  // he may still be cheering
        const Obj* ball = entry.bHoldBall ? match.mObjManager->mBall({0, 0}, false) : nullptr;
        if (ball) ball->mComBall->PickUp(hero);
        PlayAnim(hero, ObjAnimType::Idle);
    };
    if (!VisitHeroesOfStep(*step, match, standReady)) return LogUnfitStep();
    for (const Obj* ball : match.mObjManager->mBallList)
        ball->FireView(VoEventType::BallBorn, ObjCommandBallBorn());
    Announce(VoEventType::CombatStartCD, std::make_shared<SCombatReadyContext>());
    CombatStateBase::OnEnter();
}

// NOLINTEND(bugprone-parent-virtual-call)

// Ready

void CombatGuide_Ready::OnEnter() {
    Begin();
    CombatStateBase::OnEnter();
}

void CombatGuide_Ready::OnExit() {
    m_subscriptions.Clear();
    CombatStateBase::OnExit();
}

void CombatGuide_Ready::StartOver() {
    // ChangeState brings the match here from another phase. If Ready is already the current phase,
    // the flag makes Update begin again. Begin clears it, so whichever comes first, OnEnter or
    // Update, does the work once.
    m_isToStartOver = true;
    ChangeState(ECombatStateType::Ready);
}

void CombatGuide_Ready::Begin() {
    Dungeon& match = Match();
    match.mObjManager->RemoveWaiting();  // the scene objects of a step that was left before its play began
    match.Reset();
    match.mObjManager->mUpdateType = ObjUpdateType::Ball;
    m_nDungeonReadyTime = match.mDungeonScheme->nReadyTime;
    m_bGetAIList = false;
    m_bLoadingAI = false;
    m_isToStartOver = false;
    // A tree awaited for the old step must not report any more. m_AIID may still hold old entries,
    // but GetAIList empties it before Update looks at it again.
    m_subscriptions.Clear();
}

void CombatGuide_Ready::Update(uint32_t nDeltaTime) {
    if (m_isToStartOver) Begin();
    m_nDungeonReadyTime -= nDeltaTime;
    // Once the time is up, each tick does one thing: list the trees, then start a single tree,
    // then move on. With two trees that can't be loaded, the list is made in the first tick, one
    // tree is dropped in each of the next two, and the count-down is requested in the fourth.
    if (m_nDungeonReadyTime > 0 || m_bLoadingAI) return;
    if (!std::exchange(m_bGetAIList, true)) return GetAIList();
    if (!m_AIID.empty()) return OnAILoad();
    // The change takes effect in the next tick, so the step is set out before the count-down
    // begins.
    ChangeState(ECombatStateType::StartCD);
    SetGuideInfo();
}

void CombatGuide_Ready::GetAIList() {
    m_AIID.clear();
    const auto addTree = [this](const Obj&, const SGuideDungeonHeroInfo& entry) {
        if (std::ranges::find(m_AIID, entry.nAIID) == m_AIID.end()) m_AIID.push_back(entry.nAIID);
    };
    const SGuideDungeonInfo* step = CurrentStep(Match());
    if (!step || !HasEntryForEachPlayer(*step, Match()) || !VisitHeroesOfStep(*step, Match(), addTree)) LogUnfitStep();
}

// No AILoadDone comes for a tree that can't be loaded, so the step goes on without it.
void CombatGuide_Ready::OnAILoad() {
    // The tree stays at the front of m_AIID while it loads, and OnEventExecute removes it.
    m_bLoadingAI = Match().Scp<SchemeAI>().LoadAI(m_AIID.front());
    if (m_bLoadingAI)
        m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Scp, VoEventType::AILoadDone, m_AIID.front());
    else
        m_AIID.erase(m_AIID.begin());
}

bool CombatGuide_Ready::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    m_subscriptions.Clear();
    m_AIID.erase(m_AIID.begin());
    m_bLoadingAI = false;
    return true;
}

void CombatGuide_Ready::SetGuideInfo() const {
    Dungeon& match = Match();
    const SGuideDungeonInfo* step = CurrentStep(match);
    if (!step || !HasEntryForEachPlayer(*step, match)) return LogUnfitStep();
    for (const Obj* ball : match.mObjManager->mBallList) {
        Put(*ball, step->ballPos, 0);
        ball->FireView(VoEventType::BallBorn, ObjCommandBallBorn());
    }
    if (!VisitHeroesOfStep(*step, match, SetUpHeroOfStep)) return LogUnfitStep();
    for (const uint32_t nID : step->nSceneObjID)
        SceneObjectsCreator::Create(nID, match, false);
    Announce(VoEventType::CombatReady);
}

void CombatGuide_Ready::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_AIID, m_nDungeonReadyTime, m_bGetAIList, m_bLoadingAI, m_isToStartOver);
}

// Playing

void CombatGuide_Playing::OnEnter() {
    const Dungeon& match = Match();
    // Ends the restriction to Ball that the ready phase set, even if one of the checks below
    // fails. Each check has its own ending in the log, so the three can be told apart.
    match.mObjManager->mUpdateType = ObjUpdateType::All;
    const SGuideDungeonInfo* step = CurrentStep(match);
    if (!step) return TRACE::LogError("CombatGuide_Playing::OnEnter 新手教程配置出错了 aaa");
    if (!HasEntryForEachPlayer(*step, match))
        return TRACE::LogError("CombatGuide_Playing::OnEnter 新手教程配置出错了  bbb");
    const auto giveBuffs = [](Obj& hero, const SGuideDungeonHeroInfo& entry) {
        GiveBuffs(hero, entry.nBornBuffID, hero.mID);
    };
    if (!VisitHeroesOfStep(*step, match, giveBuffs))
        return TRACE::LogError("CombatGuide_Playing::OnEnter 新手教程配置出错了 ccc");
    Announce(VoEventType::CombatPlaying);  // the scripts get it twice: from here, and from CombatStatePlaying
    CombatStatePlaying::OnEnter();
}

void CombatGuide_Playing::Update(uint32_t nDeltaTime) {
    // Only the clock runs here, so time alone doesn't end a step; the event in OnEventExecute
    // does.
    Match().nCurTime += nDeltaTime;
}

bool CombatGuide_Playing::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    // The goal is handed over before the celebration is entered, as that phase keeps it in
    // m_Context.
    KeepGoal(context);
    ChangeState(ECombatStateType::Celebrate);
    EventEngine::Instance().FireExecute(VoEventID::Guide, VoEventType::GuideCelebrate);
    return true;
}

// Celebration

void CombatGuide_Celebrate::OnEnter() {
    CombatStateCelebrate::OnEnter();
    // Set after the call above, so that no time set there remains and the celebration isn't
    // prolonged.
    m_nDungeonCelebrateTime = 0;
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::WayPoint, 0, SWaypointContext{.bShow = false});
}

}  // namespace VoWorld
