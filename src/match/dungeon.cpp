/*
 * Builds a match from its tables, runs it as a chain of statuses and takes it down again. Events
 * only note the wanted status in mNextStatusID, and the next Update makes the change. Create sets
 * shared state, such as the time scales and bInCombat, which Release puts back. Bullet time is a
 * small state machine beside the statuses, which turns the time of a tick into slowed time.
 */
#include "match/dungeon.h"

#include <algorithm>
#include <utility>

#include "base/log.h"
#include "base/settings.h"
#include "match/guarded_view.h"
#include "match/lock_step/lock_step.h"
#include "match/manager.h"
#include "match/online/match_client.h"
#include "match/phases/combat_states.h"
#include "match/player_control.h"
#include "match/resources.h"
#include "match/result/scoring.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/scene/scene_objects_creator.h"
#include "world/scene/skills/scene_skill.h"

namespace VoWorld {

Dungeon::Dungeon(DungeonCombatType nDungeonCombatType) : mDungeonCombatType(nDungeonCombatType) {
    // The plain status takes place 0. It is the resting place while no other status is active, so
    // mCurStatus is never null.
    AddStatus<DungeonStatus>();
    mCurStatus = m_StatusList[0].get();
}

Dungeon::~Dungeon() {
    // Null if Create failed before it got that far.
    if (mObjManager) mObjManager->Release();
}

bool Dungeon::Create(const SDungeonInit& init) {
    mPlayModel = init.nPlayModel;
    mVersusType = init.nVersusType;
    mGamePlayID = init.nGamePlayID;
    TakeTables();
    mSettings = static_cast<const RuleSettings&>(GlobalConfig::Instance());
    mSceneScheme = Scp<SchemeScene>().Get(init.nSceneID);
    if (!mSceneScheme) {
        TRACE::LogError("Dungeon::Create Scene Scheme Not Exist, Scene ID={0}", init.nSceneID);
        return false;
    }
    mDungeonScheme = Scp<SchemeDungeon>().Get(mGamePlayID);
    if (!mDungeonScheme) {
        TRACE::LogError("Dungeon::Create Dungeon Scheme Not Exist, Game Play ID={0}", mGamePlayID);
        return false;
    }
    // The table also has scenes that no match is played in.
    const SScpScene& pitch = *mSceneScheme;
    // The right and upper edges must be above 0 as well as beyond their opposites: -50 to 0 is
    // refused.
    if (pitch.nRightX <= std::max(0, pitch.nLeftX) || pitch.nUpZ <= std::max(0, pitch.nDownZ)) {
        TRACE::LogError("Dungeon::Create the pitch has no size, Scene ID={0}", pitch.nID);
        return false;
    }
    if (mDungeonScheme->nBallCount == 0) {
        TRACE::LogError("Dungeon::Create the match has no ball, Game Play ID={0}", mGamePlayID);
        return false;
    }
    bMultiBall = mDungeonScheme->nBallCount > 1;
    const PlayerControl& player = PlayerControl::Instance();
    mLocal.mLocalID = player.mLocalID;
    mLocal.IsGuide = player.m_bGuide;
    mLocal.IsGuideDungeon = player.m_bGuideDungeon;
    mLocal.IsReplay = mDungeonCombatType == DungeonCombatType::Replay;

    mEventEngine = std::make_unique<LSEventEngine>();
    mGroundManager = std::make_unique<GroundManager>();
    if (!mGroundManager->Create(this, *mSceneScheme)) {
        TRACE::LogError("Dungeon::Create Ground Manager Create return false");
        return false;
    }
    m_scoring = std::make_unique<StatisticsCenter>(*this);
    mStatisticsCenter = m_scoring.get();
    m_SerialNumber = 100000;
    mObjManager = std::make_unique<ObjManager>();
    if (!mObjManager->Create(this)) return false;
    mMT.Seed(init.nSeed);
    mSceneSkillManager = std::make_unique<SceneSkillManager>();
    mSceneSkillManager->Init(*this);

    // Nothing below returns false, so a failed Create doesn't leave the match subscribed or in the
    // UpdateCenter.
    if (IResources* resources = DungeonManager::Instance().mResources) resources->bInCombat = true;
    ClientMatch::Instance().mCurCombatRecord = nullptr;
    LockStepMgr::Instance().mTimeScale = 1;
    LockStepMgr::Instance().mLocalScale = 1;
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Clients, VoEventType::StartLoad);
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Combat, VoEventType::CombatReleaseFromServer);
    UpdateCenter::Instance().Push(*this, "Dungeon");
    if (ISceneView* view = DungeonManager::Instance().mSceneView)
        m_guardedView = std::make_unique<GuardedSceneView>(*view);
    // Stays null without a view, which is why each use checks it.
    mSceneView = m_guardedView.get();
    if (mSceneView) mSceneView->Start(*this);
    return true;
}

void Dungeon::Release() {
    if (m_isReleased) return;
    // Set before the rest, so a second call returns at once, and ChangeStatus can tell that the
    // match ended during an Exit.
    m_isReleased = true;
    UpdateCenter::Instance().Pop(*this);
    m_subscriptions.Clear();
    if (m_scoring) m_scoring->Release();
    if (mSceneView) std::exchange(mSceneView, nullptr)->End();  // a running tick goes on without a view
    DungeonStatus& last = *mCurStatus;
    // The match already rests on the plain status while the last one exits, so whatever Exit calls
    // doesn't reach the status that is ending.
    mCurStatus = m_StatusList[0].get();
    last.Exit();
    PlayerControl::Instance().Release(mLocal);
    if (IResources* resources = DungeonManager::Instance().mResources) resources->bInCombat = false;
    LockStepMgr::Instance().mTimeScale = 1;
    LockStepMgr::Instance().mLocalScale = 1;
}

bool Dungeon::HasWorkingView() const {
    // The guard exists whenever mSceneView is set, as that points to it.
    return mSceneView && !m_guardedView->HasFailed();
}

void Dungeon::Reset() {
    if (mSceneView) mSceneView->Reset();
    ResetRules();
}

void Dungeon::ResetRules() {
    mObjManager->Reset();
    mSceneSkillManager->Reset();
}

bool Dungeon::Update() {
    // A change takes up the whole tick: the new status is entered now and gets its first Update in
    // the next one.
    if (mNextStatusID == mCurStatus->mID())
        mCurStatus->Update();
    else
        ChangeStatus();
    return true;
}

void Dungeon::ChangeStatus() {
    // The ID is also the place in the list, so an ID beyond its end finds no status.
    const auto place = static_cast<size_t>(mNextStatusID);
    DungeonStatus* next = place < m_StatusList.size() ? m_StatusList[place].get() : nullptr;
    if (!next || !next->CanEnter()) {
        TRACE::LogError("Dungeon::Update Status={0} can't be entered, it stays in {1}", mNextStatusID,
                        mCurStatus->mID());
        // Gives up the wish, or the same error would be logged each tick.
        mNextStatusID = mCurStatus->mID();
        return;
    }
    DungeonStatus& last = *mCurStatus;
    mCurStatus = m_StatusList[0].get();
    last.Exit();
    // Exit may have released the match. It then stays on the plain status, and the next one is not
    // entered.
    if (m_isReleased) return;
    mCurStatus = next;
    next->Enter();
}

// StartLoad and CombatReleaseFromServer each come once in a match, so returning false ends the subscription.
bool Dungeon::OnEventExecute(VoEventID nEventID, VoEventType, uint32_t, const IEventContext*) {
    // The status isn't changed here, as the event may come in the middle of a status's own Update.
    mNextStatusID = nEventID == VoEventID::Clients ? DungeonStatusID::LoadScene : DungeonStatusID::CombatEnd;
    return false;
}

void Dungeon::OnPause(bool bPause) {
    mCurStatus->OnPause(bPause);
}

void Dungeon::StartBulletTime(uint32_t nWaitTime, uint32_t nStartSpeed, uint32_t nMinTimeScale, uint32_t nDuration) {
    // A request that comes too early is dropped. The count begins again at 0 with each bullet time
    // and must first reach the scheme's value.
    if (mBulletTimeCD < mClientScheme->nBulletTimeCD) return;
    m_nWaitTime = nWaitTime;
    m_nStartSpeed = nStartSpeed;
    m_nMinTimeScale = nMinTimeScale;
    m_nBTDuration = nDuration;
    m_nWaitTimePass = 0;
    mBulletTimeCD = 0;
    m_nBTTimePass = 0;
    // In percent, so 100 is full speed.
    m_nBTTimeScale = 100;
    LockStepMgr::Instance().mTimeScale = 1;
    m_nBTStatus = BTStatus::Wait;
}

// Returns the time that the tick is worth. Wait still gives it in full, Start lowers the scale
// step by step, and Stay holds it at the minimum. The phases themselves are timed with the
// unslowed time.
uint32_t Dungeon::BulletTimeUpdate(uint32_t nDeltaTime) {
    switch (m_nBTStatus) {
        case BTStatus::None:
            return nDeltaTime;
        case BTStatus::Wait:
            m_nWaitTimePass += nDeltaTime;
            if (m_nWaitTimePass > m_nWaitTime) m_nBTStatus = BTStatus::Start;
            return nDeltaTime;
        case BTStatus::Start: {
            // The speed is in percent points per 1000 of time. With a tick of 50 and a speed of
            // 400 the scale falls by 20, from 100 to 80, and the tick is worth 40.
            const uint32_t slower = nDeltaTime * m_nStartSpeed / 1000;
            // The first test keeps the unsigned subtraction from wrapping round, as with a scale
            // of 15 and a step of 20.
            if (m_nBTTimeScale < slower || m_nBTTimeScale - slower <= m_nMinTimeScale) {
                m_nBTTimeScale = m_nMinTimeScale;
                m_nBTStatus = BTStatus::Stay;
            } else {
                m_nBTTimeScale -= slower;
            }
            LockStepMgr::Instance().mTimeScale = static_cast<float>(m_nBTTimeScale) / 100;
            break;
        }
        case BTStatus::Stay:
            m_nBTTimePass += nDeltaTime;
            if (m_nBTTimePass < m_nBTDuration) break;
            m_nBTStatus = BTStatus::None;
            LockStepMgr::Instance().mTimeScale = 1;
            // The tick that reaches the duration already counts in full.
            return nDeltaTime;
    }
    return nDeltaTime * m_nBTTimeScale / 100;
}

size_t Dungeon::CreateGoal() {
    size_t count = 0;
    // Counts only the goals that could be made. The others are passed over.
    for (const uint32_t nID : mSceneScheme->nGoals)
        if (SceneObjectsCreator::Create(nID, *this, true)) ++count;
    return count;
}

Obj* Dungeon::CreateStaticObjects(size_t nIndex) {
    // The index must lie within the scheme's nSceneObjects, as it is used unchecked.
    return SceneObjectsCreator::Create(mSceneScheme->nSceneObjects[nIndex], *this, true);
}

void Dungeon::AddTo(StateDigest& state) const {
    // The fields of bullet time belong to the state because they decide what the coming ticks are
    // worth.
    ADD_FIELDS(state, mTickCount, bMultiBall, mBulletTimeCD, m_nBTStatus, m_nWaitTimePass, m_nWaitTime, m_nBTTimePass,
               m_nBTDuration, m_nBTTimeScale, m_nMinTimeScale, m_nStartSpeed);
    // Which status the match is in depends on the client: how fast it loads, and where its inputs come from.
    if (const auto* combat = dynamic_cast<const DungeonStatusCombat*>(mCurStatus))
        state.Add("phase", combat->mCombatStateManager);
}

}  // namespace VoWorld
