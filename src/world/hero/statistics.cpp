/*
 * Turns what the match's bus reports about deaths, damage, goals, pick-ups and skills into the
 * counters of one hero. Create subscribes, OnEventExecute hands each record to its handler, and
 * most handlers end in SetStatisticsValue, which adds 1 and fires the new value. Passes and saves
 * come in by direct calls instead. Each hero's component hears of the same death or pick-up and
 * books its own part in it. The clocks that Update advances and a record for each other hero
 * decide on series and assists.
 */
#include "world/hero/statistics.h"

#include <algorithm>

#include "base/events/match_records.h"
#include "base/events/object_records.h"
#include "base/events/view_commands.h"
#include "scheme/settings/client.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/registry.h"

namespace VoWorld {

ObjComStatistics* ObjComStatistics::Find(const MatchWorld& match, uint32_t nID) {
    const Obj* obj = match.mObjManager->Get(nID);
    return obj ? obj->GetCom<ObjComStatistics>() : nullptr;
}

bool ObjComStatistics::Create() {
    LSEventEngine& events = Events();
    // These four are heard from every object, since a hero also has a share in the deaths and
    // pick-ups of others. The handlers must therefore compare ids themselves.
    for (const VoEventType type :
         {VoEventType::ObjDeath, VoEventType::ObjHPChange, VoEventType::BallShot, VoEventType::ObjPickUpBall})
        m_subscriptions.Add(events, this, VoEventID::Obj, type);
    m_subscriptions.Add(events, this, VoEventID::Combat, VoEventType::StatisticsEvent);
    m_subscriptions.Add(events, this, VoEventID::Obj, VoEventType::ObjGrabBall, mOwner->mID);
    // OnSkill compares no ids. It relies on this subscription being for the owner's id alone.
    m_subscriptions.Add(events, this, VoEventID::Obj, VoEventType::ObjDoSkill, mOwner->mID);
    // This slot holds the hero's number and not a count. It stays 0 if no player has the owner's
    // id.
    if (const auto player = Match().mMatchPlayers.Get(mOwner->mID))
        m_StatisticsList[EStatisticsType::HeroID] = static_cast<int32_t>(player->nHeroID());
    return true;
}

// Advances the clocks. The one for killMulti runs all the time and OnKill restarts it, so each
// kill extends the series: with a mkillMultiTime of 10000, kills at 0 and 9000 make 2, and a third
// counts as the next until just before 19000.
void ObjComStatistics::Update(uint32_t nDeltaTime) {
    for (auto& [nID, info] : m_ObjStatisticsInfos)
        if (info.bHaveDmg) info.nDmgTime += nDeltaTime;
    if (m_bHaveShoot) m_LastShootTime += nDeltaTime;
    m_killMultiTime += nDeltaTime;
    if (m_killMultiTime < Match().mClientScheme->mkillMultiTime) return;
    m_killMultiTime = 0;
    m_StatisticsList[EStatisticsType::killMulti] = 0;
}

// Drops the hero's claims to assists from earlier shots and hits. The streaks against single
// opponents stay, like the counters.
void ObjComStatistics::Reset() {
    m_bHaveShoot = false;
    m_LastShootTime = 0;
    for (auto& [nID, info] : m_ObjStatisticsInfos) {
        info.bHaveDmg = false;
        info.nDmgTime = 0;
    }
}

// Counting

void ObjComStatistics::SetStatisticsValue(EStatisticsType type, uint32_t nToID) {
    const int32_t count = ++m_StatisticsList[type];
    FireStatistic(type, nToID);
    // The second kill of a series gives DoubleKill. The third gives TripleKill, and so does each
    // further one, as count is then 4, 5 and so on. The nested calls end there, because neither
    // type enters these branches.
    if (type == EStatisticsType::killMulti) {
        if (count > 2) SetStatisticsValue(EStatisticsType::TripleKill, nToID);
        if (count == 2) SetStatisticsValue(EStatisticsType::DoubleKill);
    }
    if (type == EStatisticsType::killContinuity) {
        // The best streak outlives the reset of killContinuity in OnKilledBy. It is written
        // directly, so no event tells of it.
        int32_t& most = m_StatisticsList[EStatisticsType::KillContinuityMax];
        most = std::max(most, count);
    }
}

void ObjComStatistics::FireStatistic(EStatisticsType type, uint32_t nToID) const {
    const MatchWorld& match = Match();
    auto event = std::make_shared<SStatisticsEventArgsContext>();
    event->mType = type;
    // Reads the counter, so the caller must have raised it before.
    event->mValue = GetValue(type);
    event->mFrom = match.mMatchPlayers.Get(mOwner->HeroObjID());
    event->mIsLocalClient = mOwner->mIsLocalClient;
    // This depends on who watches, so no rule of play may read it from the record, although the
    // record also goes to the match's bus.
    event->mIsEnemy = mOwner->mComCamp->IsEnemy(match.mLocal.mLocalCamp);
    if (nToID != 0) event->mTo = match.mMatchPlayers.Get(nToID);
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::StatisticsEvent, mOwner->mID, event);
    Events().FireExecute(VoEventID::Combat, VoEventType::StatisticsEvent, mOwner->mID, event);
}

// Starts the clock for a scoring assist, or with bShoot false withdraws the claim. ShootDoor is
// raised without an event.
void ObjComStatistics::ResetShootBallTime(bool bShoot, bool bShootDoor) {
    m_bHaveShoot = bShoot;
    m_LastShootTime = 0;
    if (bShoot && bShootDoor) ++m_StatisticsList[EStatisticsType::ShootDoor];
}

// PassBallMaster counts both kinds of pass: three plain and two precise ones make it 5.
void ObjComStatistics::OnPassBall() {
    SetStatisticsValue(EStatisticsType::PassBallNomal);
    SetStatisticsValue(EStatisticsType::PassBallMaster);
}

void ObjComStatistics::OnPassBallPrecise() {
    SetStatisticsValue(EStatisticsType::PassBallPrecise);
    SetStatisticsValue(EStatisticsType::PassBallMaster);
}

void ObjComStatistics::OnHoldDoor(uint32_t lastHolderID) {
    SetStatisticsValue(EStatisticsType::HoldDoor);
    // The failed shot is booked on the shooter's own component. If he has none, only the save
    // counts.
    if (ObjComStatistics* shooter = Find(Match(), lastHolderID)) shooter->GoalFail(false);
}

void ObjComStatistics::GoalFail(bool bKeeper) {
    SetStatisticsValue(EStatisticsType::GoalFail);
    if (bKeeper) SetStatisticsValue(EStatisticsType::ShootBeKeeper);
    EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::GoalFail);
}

// What happens on the pitch

bool ObjComStatistics::OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t,
                                      const IEventContext* context) {
    if (nEventID == VoEventID::Combat) {
        const auto* event = As<SStatisticsEventArgsContext>(context);
        // In a team's event mValue is compared with a camp, so it is no count there. Events about
        // single heroes arrive here too, and mIsTeam keeps them out.
        if (event && event->mIsTeam && event->mValue == static_cast<int32_t>(mOwner->mComCamp->mCamp))
            SetStatisticsValue(EStatisticsType::Aced);
    } else if (nSrcType == VoEventType::ObjGrabBall) {
        const auto* grab = As<SGrabBallContext>(context);
        // From here on the type of the record picks the handler, as As gives null for any other
        // type.
        if (grab && grab->nID == mOwner->mID) SetStatisticsValue(EStatisticsType::GrabBall);
    } else if (const auto* change = As<SObjHPChangeContext>(context)) {
        OnHPChange(*change);
    } else if (const auto* goal = As<SBallShotContext>(context)) {
        OnGoal(*goal);
    } else if (const auto* death = As<ObjCommandDeath>(context)) {
        OnDeath(*death);
    } else if (const auto* pickUp = As<SPickUpBallContext>(context)) {
        OnPickUp(*pickUp);
    } else if (const auto* skill = As<SObjDoSkillContext>(context)) {
        OnSkill(*skill);
    }
    return true;
}

// Healing is ignored. The two tests are independent, so a hero who hurts himself for 30 adds 30 to
// both OutputDmg and InputDmg.
void ObjComStatistics::OnHPChange(const SObjHPChangeContext& change) {
    if (!change.bIsDamage) return;
    if (change.nSrcID == mOwner->mID) {
        ObjStatisticsInfo& info = m_ObjStatisticsInfos[change.nOwnerID];
        info.bHaveDmg = true;
        // Each new hit restarts the time within which a kill by somebody else counts as his
        // assist.
        info.nDmgTime = 0;
        m_StatisticsList[EStatisticsType::OutputDmg] += change.nChangeValue;
    }
    if (change.nOwnerID == mOwner->mID) m_StatisticsList[EStatisticsType::InputDmg] += change.nChangeValue;
}

void ObjComStatistics::OnGoal(const SBallShotContext& goal) {
    // Cleared at every goal, so that it is 1 only for the hero who shot the latest one.
    m_StatisticsList[EStatisticsType::LastShoot] = 0;
    if (goal.nShoterID == mOwner->mID) {
        m_StatisticsList[EStatisticsType::LastShoot] = 1;
        SetStatisticsValue(EStatisticsType::Score);
        return;
    }
    // Both ends are excluded: with a mScoreAssistTime of 5000, a shot 1 to 4999 ago counts, but
    // not one at 0 or 5000.
    const bool isRecent =
        m_bHaveShoot && m_LastShootTime > 0 && m_LastShootTime < Match().mClientScheme->mScoreAssistTime;
    if (goal.mGoalTeam != mOwner->mComCamp->mTeam && isRecent) SetStatisticsValue(EStatisticsType::ScoreAssist);
}

void ObjComStatistics::OnDeath(const ObjCommandDeath& death) {
    if (!death.bRole || !death.bStart) return;
    // The victim is tested first, so that a hero who kills himself is not credited with a kill.
    if (death.nDeadID == mOwner->mID) return OnKilledBy(death.nKillerID);
    if (death.nKillerID == mOwner->mID) return OnKill(death.nDeadID);
    // Uses find, because [] would add a record for somebody he never hurt. The killer has returned
    // above, so he gets no assist for his own kill.
    const auto found = m_ObjStatisticsInfos.find(death.nDeadID);
    if (found == m_ObjStatisticsInfos.end()) return;
    const ObjStatisticsInfo& info = found->second;
    if (info.bHaveDmg && info.nDmgTime <= Match().mClientScheme->mKillAssistTime)
        SetStatisticsValue(EStatisticsType::KillAssist);
}

// Runs on the victim's component but credits the killer's. The victim's streaks must be read
// before they are set to 0 below. A killer id of 0 means that there is nobody to credit.
void ObjComStatistics::OnKilledBy(uint32_t nKillerID) {
    if (nKillerID != 0) {
        int32_t& streak = m_ObjStatisticsInfos[nKillerID].nkillContinuity;
        if (ObjComStatistics* killer = Find(Match(), nKillerID)) {
            if (GetValue(EStatisticsType::killContinuity) >= Match().mClientScheme->mStopKillContinuityNum)
                killer->SetStatisticsValue(EStatisticsType::StopKillContinuity, mOwner->mID);
            // streak is how often this hero had killed his killer. With a mRevengeKillNum of 3,
            // the killer earns Revenge if he had died to this hero three times since he last
            // killed him.
            if (streak >= Match().mClientScheme->mRevengeKillNum)
                killer->SetStatisticsValue(EStatisticsType::Revenge, mOwner->mID);
        }
        streak = 0;
    }
    m_StatisticsList[EStatisticsType::killMulti] = 0;
    m_StatisticsList[EStatisticsType::killContinuity] = 0;
    // A death without a killer stores 0 and so ends an open claim to revenge.
    m_LastKillerID = nKillerID;
    SetStatisticsValue(EStatisticsType::Dead, nKillerID);
}

void ObjComStatistics::OnKill(uint32_t nDeadID) {
    // Restarts the series window, so that this kill gets the full time for a successor.
    m_killMultiTime = 0;
    for (const EStatisticsType type :
         {EStatisticsType::KillNum, EStatisticsType::killMulti, EStatisticsType::killContinuity})
        SetStatisticsValue(type, nDeadID);
    if (nDeadID == m_LastKillerID) {
        SetStatisticsValue(EStatisticsType::Revenge, nDeadID);
        // One death can be avenged once. A second kill of the same hero is then an ordinary one.
        m_LastKillerID = 0;
    }
    ++m_ObjStatisticsInfos[nDeadID].nkillContinuity;
}

// A pass shows up on two components. When a team-mate takes the ball, the passer counts
// PassSuccess, while the receiver counts KeepBallCount and PassSelf. A ball shot at the goal
// counts as no pass: if an enemy takes it, the shooter gets ShootBeGrab.
void ObjComStatistics::OnPickUp(const SPickUpBallContext& pickUp) {
    if (pickUp.isFakeBall) return;
    const bool isMine = pickUp.nID == mOwner->mID;
    const bool wasMine = pickUp.nLastKeeperID == mOwner->mID;
    const bool isByEnemy = mOwner->mComCamp->IsEnemy(pickUp.nCamp);
    if (isMine) SetStatisticsValue(EStatisticsType::KeepBallCount);
    if (pickUp.isShootDoor) {
        if (wasMine && isByEnemy) SetStatisticsValue(EStatisticsType::ShootBeGrab);
    } else if (wasMine) {
        SetStatisticsValue(isByEnemy ? EStatisticsType::PassFail : EStatisticsType::PassSuccess);
    } else if (isMine) {
        SetStatisticsValue(EStatisticsType::PassSelf);
    }
}

void ObjComStatistics::OnSkill(const SObjDoSkillContext& skill) {
    // Only the start counts, so that one use adds 1.
    if (!skill.bStart) return;
    switch (skill.nType) {
        case SkillType::Attack:
            return SetStatisticsValue(EStatisticsType::DoSkill0);
        case SkillType::ActorSkill:
            return SetStatisticsValue(EStatisticsType::DoSkill1);
        case SkillType::Ultimate:
            return SetStatisticsValue(EStatisticsType::DoSkill2);
        case SkillType::Shoot:
            // bShoot tells a shot from a pass, and bDrag a dragged one from a click.
            if (skill.bShoot)
                return SetStatisticsValue(skill.bDrag ? EStatisticsType::DragShoot : EStatisticsType::ClickShoot);
            return SetStatisticsValue(skill.bDrag ? EStatisticsType::DragPass : EStatisticsType::ClickPass);
        default:
            return;
    }
}

void ObjComStatistics::AddTo(StateDigest& state) const {
    // Whatever a later count depends on must stand here, or two runs could drift apart unnoticed.
    // The subscriptions are no state of play.
    ADD_FIELDS(state, m_StatisticsList, m_ObjStatisticsInfos, m_LastKillerID, m_killMultiTime, m_bHaveShoot,
               m_LastShootTime);
}

}  // namespace VoWorld
