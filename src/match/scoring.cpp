#include "match/scoring.h"

#include <algorithm>

#include "base/event_records.h"
#include "match/dungeon.h"
#include "scheme/scenes.h"

namespace VoWorld {

bool StatisticsCenter::Create(Dungeon& owner, const SScpDungeon& scheme) {
    mOwner = &owner;
    mScheme = &scheme;
    m_Subscriptions.Add(*owner.mEventEngine, this, VoEventID::Obj, VoEventType::BallShot);
    return true;
}

int32_t StatisticsCenter::NextGoalScore() const {
    const std::vector<int32_t>& points = mScheme->nGoalScore;
    return points.empty() ? 1 : points[std::min(nInScoreIndex, points.size() - 1)];
}

bool StatisticsCenter::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* goal = As<SBallShotContext>(context);
    if (m_bCombatEnd || !goal) return true;
    const TeamType team = goal->mGoalTeam == TeamType::Home ? TeamType::Away : TeamType::Home;
    mLastScoreTeam = team;
    mScore[team] = static_cast<uint16_t>(mScore[team] + NextGoalScore());
    ++nInScoreIndex;
    if (mScore[team] < mScheme->nWinScore) return true;
    m_bCombatEnd = true;
    Win(team);
    return true;
}

void StatisticsCenter::CombatOverWithWinCamp(uint32_t winCamp) {
    Win(winCamp == ObjCamp::Camp1 ? TeamType::Home : TeamType::Away);
}

void StatisticsCenter::Win(TeamType team) {
    SCombatWinContext result;
    result.mWinTeam = team;
    result.nWinScore = mScore[team];
    result.nLoseScore = mScore[1 - team];
    mOwner->mEventEngine->FireExecute(VoEventID::Combat, VoEventType::CombatWin, 0, result, true);
}

}  // namespace VoWorld
