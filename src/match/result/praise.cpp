/*
 * Judges a finished match. Judge turns each hero's statistics into MVP points and praise points by
 * way of a scheme table, then JudgePlayers picks the MVP, and GiveTitles hands out the titles. The
 * titles come last, since they need the praise lists of all players and change them.
 */
#include "match/result/praise.h"

#include <algorithm>
#include <functional>

#include "base/log.h"
#include "scheme/play/match_results.h"
#include "world/hero/statistics.h"
#include "world/match_world.h"

namespace VoWorld {

namespace {

constexpr int32_t maxTitles = 3;

// Highest first, and equal values keep their order. Other code relies on the front being the best
// entry.
void SortByPoints(std::vector<SStatisticsValue>& list) {
    std::ranges::stable_sort(list, std::greater(), &SStatisticsValue::nValue);
}

// Only a winner can become the MVP, but anybody can get a title.
void Judge(const ObjComStatistics& statistics, const SMatchHero& hero, bool isWinner, PlayerCombatInfos& player) {
    const auto& worth = statistics.Match().Scp<SchemeCombatCalculate>();
    for (int32_t type = 0; type < EStatisticsType::Max; ++type) {
        const int32_t value = statistics.m_StatisticsList[static_cast<size_t>(type)];
        // Values below 1 are left out, and GetStatisticsValue later reports them as 0.
        if (value < 1) continue;
        player.mStatisticsList.push_back({type, value});
        const auto* row = worth.GetCalculateData(static_cast<uint32_t>(type), static_cast<uint32_t>(value));
        // A value without a row is still recorded, but earns no points.
        if (!row) continue;
        if (isWinner && row->nMVPParam != 0) {
            player.nMVPTotalScore += static_cast<int32_t>(row->nMVPParam);
            player.mMVPScoreList.push_back({type, static_cast<int32_t>(row->nMVPParam)});
        }
        if (row->nTopParam != 0) player.mPraiseScoreList.push_back({type, static_cast<int32_t>(row->nTopParam)});
    }
    const auto* human = worth.GetCalculateData(EStatisticsType::NotAI, 0);
    // The bonus for a human winner goes straight into the total, without an entry in
    // mMVPScoreList.
    if (isWinner && !hero.bAI && human) player.nMVPTotalScore += static_cast<int32_t>(human->nMVPParam);
    player.nScore = statistics.GetValue(EStatisticsType::Score);
    SortByPoints(player.mMVPScoreList);
    SortByPoints(player.mPraiseScoreList);
}

// The player with the most praise points gets the first title, for what he did best, and so on with the others. Nobody
// gets two titles, and no two titles are for the same statistic.
void GiveTitles(std::vector<PlayerCombatInfos>& players) {
    std::vector<PlayerCombatInfos*> left;
    for (PlayerCombatInfos& player : players)
        left.push_back(&player);
    for (int32_t nTopIndex = 1; nTopIndex <= maxTitles && !left.empty(); ++nTopIndex) {
        // CompareTo is negative for the better player, so the smallest element is the best. On a
        // tie the earlier one wins.
        const auto first = std::ranges::min_element(left, [](auto* a, auto* b) { return a->CompareTo(b) < 0; });
        PlayerCombatInfos& best = **first;
        // The others rank no higher than this one, so no titles are left to give.
        if (best.mPraiseScoreList.empty() || best.mPraiseScoreList.front().nValue < 1) return;
        best.nTopType = best.mPraiseScoreList.front().nType;
        best.nTopIndex = nTopIndex;
        left.erase(first);
        for (PlayerCombatInfos* player : left) {
            // Say A has 50 points for X, B has 40 for X and 30 for Y, and C has 35 for Y. A gets
            // the first title, B's X drops to 0, and C gets the second with 35 against 30. B's Y
            // then drops to 0 too, and there is no third title.
            for (SStatisticsValue& praise : player->mPraiseScoreList)
                if (praise.nType == best.nTopType) praise.nValue = 0;
            SortByPoints(player->mPraiseScoreList);
        }
    }
}

}  // namespace

void JudgePlayers(const MatchWorld& match, CombatRecord& record) {
    std::vector<PlayerCombatInfos>& players = record.m_AllPlayerDungeonInfos;
    for (const auto& hero : match.mMatchPlayers.heros) {
        PlayerCombatInfos& player = players.emplace_back();
        player.nUserID = hero->nUserID;
        player.nHeroID = hero->nHeroID();
        player.nHeadID = hero->nHeadID;
        player.nAIID = hero->nAIID;
        player.szName = hero->szName;
        player.bEnemy = hero->nCamp != match.mLocal.mLocalCamp;
        if (const auto* statistics = ObjComStatistics::Find(match, hero->nUserID))
            Judge(*statistics, *hero, hero->nCamp == record.nWinCamp, player);
        else
            TRACE::LogError("StatisticsCenter::CalculateGameOverData User ID={0} has no hero", hero->nUserID);
    }
    // max_element needs at least one player, since its result is dereferenced below.
    if (players.empty()) {
        TRACE::LogError("StatisticsCenter::CalculateGameOverData the match has no players");
        return;
    }
    // MVP points decide first and the score only breaks ties: (12, 1) beats (10, 3), but loses to
    // (12, 3).
    const auto merit = [](const PlayerCombatInfos& player) { return std::pair(player.nMVPTotalScore, player.nScore); };
    record.nMVPPlayerID = std::ranges::max_element(players, {}, merit)->nUserID;
    GiveTitles(players);
}

}  // namespace VoWorld
