/*
 * Counts goals, reports each new score over the battle link and settles the match. A goal, the end
 * of time or the server's decision can each lead to Win, which fires CombatWin on the match's bus.
 * After a draw at the end of time mDeathTime stays set, and the next goal decides.
 */
#include "match/scoring.h"

#include <algorithm>

#include "base/event_records.h"
#include "base/log.h"
#include "base/packet.h"
#include "match/battle_link.h"
#include "match/dungeon.h"
#include "match/match_client.h"
#include "scheme/scenes.h"

namespace VoWorld {

bool StatisticsCenter::Create(Dungeon& owner, const SScpDungeon& scheme) {
    mOwner = &owner;
    mScheme = &scheme;
    LSEventEngine& events = *owner.mEventEngine;
    m_Subscriptions.Add(events, this, VoEventID::Obj, VoEventType::BallShot);
    m_Subscriptions.Add(events, this, VoEventID::Combat, VoEventType::CombatTimeOver);
    return true;
}

int32_t StatisticsCenter::NextGoalScore() const {
    const std::vector<int32_t>& points = mScheme->nGoalScore;
    // With points {1, 2} the second goal and all later ones give 2. An empty list gives 1 a goal.
    return points.empty() ? 1 : points[std::min(nInScoreIndex, points.size() - 1)];
}

bool StatisticsCenter::OnEventExecute(VoEventID nEventID, VoEventType, uint32_t, const IEventContext* context) {
    // The end of time is the one Combat event subscribed to, so its type isn't tested. Another
    // Combat subscription would need that test.
    if (nEventID == VoEventID::Combat)
        OnTimeOver();
    else if (const auto* goal = As<SBallShotContext>(context))
        OnGoal(goal->mGoalTeam);
    return true;
}

void StatisticsCenter::OnGoal(TeamType goal) {
    if (m_bCombatEnd) return;
    if (goal != TeamType::Home && goal != TeamType::Away) {
        TRACE::LogError("StatisticsCenter::OnEventExecute VoEventType.BallShot Team Type Error, Team Type={0}", goal);
        return;
    }
    const TeamType scorer = goal == TeamType::Home ? TeamType::Away : TeamType::Home;
    mLastScoreTeam = scorer;
    mScore[scorer] = static_cast<uint16_t>(mScore[scorer] + NextGoalScore());
    ++nInScoreIndex;
    if (IBattleLink* link = ClientMatch::Instance().mBattleLink) {
        // Home's score goes first whoever scored, so the order of the two writes is part of the
        // message.
        PacketOut body;
        body.Write(mScore[TeamType::Home]);
        body.Write(mScore[TeamType::Away]);
        link->SendMsg(MSGID::Clt_B_CombatScore, body.mBuffer);
    }
    // Before time is up only nWinScore ends the match; afterwards any goal does.
    if (!mDeathTime && mScore[scorer] < mScheme->nWinScore) return;
    m_bCombatEnd = true;
    Win(scorer);
}

void StatisticsCenter::OnTimeOver() {
    if (m_bCombatEnd) return;
    mDeathTime = true;
    if (mIsDraw()) {
        EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatNormalTimeOver, 0, nullptr, true);
        return;
    }
    m_bCombatEnd = true;
    // A draw has returned above, so if Home isn't behind it is ahead.
    Win(mScore[TeamType::Home] < mScore[TeamType::Away] ? TeamType::Away : TeamType::Home);
}

void StatisticsCenter::CombatOverWithWinCamp(uint32_t winCamp) {
    Win(winCamp == ObjCamp::Camp1 ? TeamType::Home : TeamType::Away);
}

void StatisticsCenter::Win(TeamType team) {
    SCombatWinContext result;
    result.mWinTeam = team;
    result.nWinScore = mScore[team];
    // This index needs Home and Away to be 0 and 1.
    result.nLoseScore = mScore[1 - team];
    mOwner->mEventEngine->FireExecute(VoEventID::Combat, VoEventType::CombatWin, 0, result, true);
}

}  // namespace VoWorld
