#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/game/statistics_types.h"
#include "scheme/settings/global.h"
#include "world/types.h"

namespace VoWorld {

struct SStatisticsValue {
    int32_t nType = 0;  // an EStatisticsType
    int32_t nValue = 0;
};

// What one player did in a match, for the result screen.
struct PlayerCombatInfos {
    int32_t nMVPKey() const;  // the statistic that earned him the most MVP points; 0: none
    int32_t GetStatisticsValue(int32_t type) const;
    int32_t CompareTo(const PlayerCombatInfos* to) const;  // below 0: this player has earned more praise

    uint32_t nUserID = 0;
    uint32_t nHeroID = 0;
    uint32_t nHeadID = 0;
    uint32_t nAIID = 0;
    std::string szName;
    bool bEnemy = false;                            // an enemy of the local player
    std::vector<SStatisticsValue> mStatisticsList;  // his statistics above 0, sorted by type
    int32_t nTopIndex = 0;                          // the rank of his title, 1 to 3; 0: he has none
    int32_t nScore = 0;                             // his goals
    int32_t nTopType = 0;                           // what the title is for
    int32_t nMVPTotalScore = 0;
    std::vector<SStatisticsValue> mMVPScoreList;     // points toward the MVP, most first
    std::vector<SStatisticsValue> mPraiseScoreList;  // points toward a title, most first
};

// The result of a match, as this client computed it. ClientMatch keeps that of the last one.
struct CombatRecord {
    const PlayerCombatInfos* GetPlayerInfos(uint32_t userID) const;  // null for a user who didn't play
    int32_t GetStatisticsCount(uint32_t playerID, EStatisticsType type) const;
    void SendVerifyData() const;  // sends the result to the battle server

    std::vector<PlayerCombatInfos> m_AllPlayerDungeonInfos;  // in the order of the match's players
    bool bWinTeam = false;                                   // the local player's team won
    uint32_t nMVPPlayerID = 0;
    int32_t nSelfScore = 0;
    int32_t nEnemyScore = 0;
    uint32_t nCombatUseTime = 0;  // milliseconds of play
    std::string szCombatEndTime;  // local time, as in 2024-03-05-09-07-02
    PlayModel nPlayModel = PlayModel::None;
    std::string szKey;  // the server's key for the match
    uint32_t nWinCamp = 0;
};

}  // namespace VoWorld
