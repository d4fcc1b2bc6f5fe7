/*
 * Turns match events into a score, a winner and a stored result. Goals and the end of time arrive
 * through OnEventExecute and can end in Win, which saves the CombatRecord before it fires
 * CombatWin, so a listener can already read the result. Pick-ups feed the heroes' statistics, and
 * the death of a whole team fires a StatisticsEvent that comes back here to be matched against the
 * rules for buffs and sounds. m_bCombatEnd shuts out later goals and time-overs once one of them
 * has decided the match.
 */
#include "match/result/scoring.h"

#include <algorithm>
#include <ctime>
#include <memory>

#include "base/events/match_records.h"
#include "base/events/view_commands.h"
#include "base/log.h"
#include "base/text/enum_name.h"
#include "match/online/battle_messages.h"
#include "match/online/match_client.h"
#include "match/result/praise.h"
#include "match/result/result_record.h"
#include "scheme/play/match_results.h"
#include "scheme/play/scenes.h"
#include "world/buff/buff_holder.h"
#include "world/hero/statistics.h"
#include "world/object/camp.h"
#include "world/object/registry.h"

namespace VoWorld {

namespace {

// Keeps the entries and only clears their flags, so the next wipe still waits for all members
// known so far.
void ReviveAll(std::map<uint32_t, bool>& team) {
    for (auto& [nID, bDeath] : team)
        bDeath = false;
}

std::string LocalTime() {
    const std::time_t now = std::time(nullptr);
    std::tm local{};
    localtime_r(&now, &local);
    char text[32];
    // strftime returns the length without the final zero, which is just what the string needs. A
    // time such as 2024-03-05-09-07-02 takes 19 characters of the 32.
    return {text, std::strftime(text, sizeof(text), "%Y-%m-%d-%H-%M-%S", &local)};
}

}  // namespace

StatisticsCenter::StatisticsCenter(MatchWorld& owner) : mOwner(owner) {
    LSEventEngine& events = *owner.mEventEngine;
    m_subscriptions.Add(events, this, VoEventID::Obj, VoEventType::BallShot);
    m_subscriptions.Add(events, this, VoEventID::Combat, VoEventType::CombatTimeOver);
    m_subscriptions.Add(events, this, VoEventID::Combat, VoEventType::StatisticsEvent);
}

bool StatisticsCenter::OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t,
                                      const IEventContext* context) {
    // The type of the context picks the handler for goals and statistics, whatever the ids are.
    // The end of time is told by its two ids instead.
    if (const auto* goal = As<SBallShotContext>(context))
        OnGoal(goal->mGoalTeam);
    else if (const auto* event = As<SStatisticsEventArgsContext>(context))
        ApplyRules(*event);
    else if (nEventID == VoEventID::Combat && nSrcType == VoEventType::CombatTimeOver)
        OnTimeOver();
    return true;
}

// The score

int32_t StatisticsCenter::NextGoalScore() const {
    const std::vector<int32_t>& points = mOwner.mDungeonScheme->nGoalScore;
    // With points {1, 2, 3} the first goal gives 1, the third 3 and every later one 3 too, as the
    // index is held at the last entry. The test for an empty list must stay, because size() - 1
    // would wrap round to a huge number.
    return points.empty() ? 1 : points[std::min(nInScoreIndex, points.size() - 1)];
}

void StatisticsCenter::OnGoal(TeamType goal) {
    if (m_bCombatEnd) return;
    if (goal != TeamType::Home && goal != TeamType::Away) {
        TRACE::LogError("StatisticsCenter::OnEventExecute VoEventType.BallShot Team Type Error, Team Type={0}",
                        EnumName(goal));
        return;
    }
    // The event names the side whose goal was hit, so a ball in Home's goal counts for Away.
    const TeamType scorer = goal == TeamType::Home ? TeamType::Away : TeamType::Home;
    mLastScoreTeam = scorer;
    // The points must be added before the index moves on, since NextGoalScore reads nInScoreIndex.
    mScore[scorer] = static_cast<uint16_t>(mScore[scorer] + NextGoalScore());
    ++nInScoreIndex;
    // Without this the first pick-up after the goal could count as a pass or an interception from
    // the holder before it.
    ClearHolderInfo();
    for (auto& team : m_TeamDeathInfo)
        ReviveAll(team);
    SendToBattle<Clt_B_CombatScore>(mScore[TeamType::Home], mScore[TeamType::Away]);
    // With nWinScore 3, a score of 2 plays on and 3 ends the match. Once time is up, any goal gets
    // past this line.
    if (!mDeathTime && mScore[scorer] < mOwner.mDungeonScheme->nWinScore) return;
    m_bCombatEnd = true;
    Win(scorer);
}

void StatisticsCenter::OnTimeOver() {
    if (m_bCombatEnd) return;
    // Set before the test for a draw: play goes on after a draw, and OnGoal needs the flag to let
    // the next goal win.
    mDeathTime = true;
    if (mIsDraw()) {
        EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatNormalTimeOver);
        return;
    }
    m_bCombatEnd = true;
    Win(mScore[TeamType::Home] < mScore[TeamType::Away] ? TeamType::Away : TeamType::Home);
}

void StatisticsCenter::CombatOverWithWinCamp(uint32_t winCamp) {
    // Any camp but Camp1 gives the win to Away. The score isn't consulted, so the winner may have
    // the lower one.
    Win(winCamp == ObjCamp::Camp1 ? TeamType::Home : TeamType::Away);
}

void StatisticsCenter::Win(TeamType team) {
    SCombatWinContext result;
    result.mWinTeam = team;
    result.nWinScore = mScore[team];
    // 1 - team is the other side only while Home and Away have the values 0 and 1.
    result.nLoseScore = mScore[1 - team];
    CalculateGameOverData(team, result.nWinScore, result.nLoseScore);
    mOwner.mEventEngine->FireExecute(VoEventID::Combat, VoEventType::CombatWin, 0, result);
}

void StatisticsCenter::CalculateGameOverData(TeamType winTeam, int32_t winScore, int32_t loseScore) const {
    auto record = std::make_shared<CombatRecord>();
    record->nWinCamp = winTeam == TeamType::Home ? ObjCamp::Camp1 : ObjCamp::Camp2;
    JudgePlayers(mOwner, *record);
    // The scores are turned to the local player's view: if Home wins 3 to 1, a player of Away gets
    // nSelfScore 1 and nEnemyScore 3.
    record->bWinTeam = mOwner.mLocal.mLocalTeam == winTeam;
    record->nSelfScore = record->bWinTeam ? winScore : loseScore;
    record->nEnemyScore = record->bWinTeam ? loseScore : winScore;
    record->nCombatUseTime = mOwner.nCurTime;
    record->szCombatEndTime = LocalTime();
    record->nPlayModel = mOwner.mPlayModel;
    record->szKey = ClientMatch::Instance().mBattleKey;
    ClientMatch::Instance().SaveCombatInfos(std::move(record));
}

// What heroes did

void StatisticsCenter::DoPickUpLogic(const PickUpBallInfo& info) {
    // A change of camp credits the hero who took the ball, while a pass within a camp credits the
    // one who had it before. If the same hero picks it up again, or there was no holder, nobody is
    // credited.
    if (m_lastPickUp && m_lastPickUp->nCamp != info.nCamp) {
        ObjComStatistics* taker = ObjComStatistics::Find(mOwner, info.nID);
        if (taker && info.isShootDoor)
            taker->OnHoldDoor(info.nLastHolderID);
        else if (taker && !info.isStatic)
            taker->OnInterceptBall();
    } else if (m_lastPickUp && m_lastPickUp->nID != info.nID) {
        ObjComStatistics* passer = ObjComStatistics::Find(mOwner, m_lastPickUp->nID);
        if (passer && info.isStatic)
            passer->OnPassBall();
        else if (passer)
            passer->OnPassBallPrecise();
    }
    m_lastPickUp = info;
}

void StatisticsCenter::ObjDeath(Obj& obj, bool bDeath) {
    const ObjComCamp& camp = *obj.mComCamp;
    if (camp.mTeam == TeamType::None) return;
    // A hero enters the map with his first report, dead or alive, so a wipe is judged over those
    // reported so far.
    auto& team = m_TeamDeathInfo[camp.mTeam];
    team[obj.mID] = bDeath;
    const bool isWipe = std::ranges::all_of(team, [](const auto& member) { return member.second; });
    if (!isWipe) return;
    // Cleared at once, so one wipe is reported once and the next needs all of them to die again.
    ReviveAll(team);
    auto event = std::make_shared<SStatisticsEventArgsContext>();
    event->mType = EStatisticsType::Aced;
    // The value carries the camp that was wiped out, not a count.
    event->mValue = static_cast<int32_t>(camp.mCamp);
    event->mIsEnemy = mOwner.mLocal.mLocalCamp != camp.mCamp;
    event->mIsTeam = true;
    mOwner.mEventEngine->FireExecute(VoEventID::Combat, VoEventType::StatisticsEvent, 0, event);
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::StatisticsEvent, 0, event);
}

// A rule may ask whether the event's heroes are friends or enemies of an observer. For its sound the observer is the
// local player. For its buff he is the hero who gets the buff, since every client must give the same buffs.
void StatisticsCenter::ApplyRules(const SStatisticsEventArgsContext& event) {
    const SMatchHero nobody;
    const auto local = mOwner.mMatchPlayers.Get(mOwner.mLocal.mLocalID);
    for (const SScpStatisticsEvent& rule : mOwner.Scp<SchemeStatisticsEvent>().GetAll()) {
        const bool isTo = rule.nEffectType == EStatisticsEventTarget::To;
        const bool isFrom = rule.nEffectType == EStatisticsEventTarget::From;
        // A rule for mFrom without such a hero lands here together with unknown targets. If it
        // doesn't match the event it is passed over; if it does, the error also ends the search
        // through the remaining rules.
        if (!isTo && !(isFrom && event.mFrom)) {
            if (!rule.Check(event, nobody)) continue;
            TRACE::LogError("StatisticsCenter::OnEventExecute NotFind EStatisticsEventTarget! Type ={0}",
                            EnumName(rule.nEffectType));
            return;
        }
        const auto& hero = isTo ? event.mTo : event.mFrom;
        const Obj* obj = hero ? mOwner.mObjManager->Get(hero->nUserID) : nullptr;
        // Without a hero or his object only this rule is skipped, and the later ones still run.
        if (!obj) continue;
        if (obj->mComBuff && rule.Check(event, *hero)) obj->mComBuff->AddNew(rule.nBuffID, obj->mID);
        // Checked apart from the buff, because the observer differs: one rule may give the buff
        // without the sound, or the sound without the buff.
        if (rule.nAudioID != 0 && rule.Check(event, local ? *local : nobody))
            EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ObjAudio, obj->mID,
                                                ObjCommandAudio{.nResID = rule.nAudioID}, false);
    }
}

void StatisticsCenter::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mDeathTime, mLastScoreTeam, nInScoreIndex, m_bCombatEnd, m_lastPickUp, m_TeamDeathInfo);
}

}  // namespace VoWorld
