/*
 * Answers questions about the result of a match, and sends the record over the combat link, one
 * message for each player.
 */
#include "match/result/result_record.h"

#include <algorithm>

#include "base/game/links.h"
#include "base/packet.h"
#include "net/links/manager.h"

namespace VoWorld {

// Relies on the list being sorted with the highest points first, as JudgePlayers leaves it.
int32_t PlayerCombatInfos::nMVPKey() const {
    return mMVPScoreList.empty() ? 0 : mMVPScoreList.front().nType;
}

int32_t PlayerCombatInfos::GetStatisticsValue(int32_t type) const {
    const auto found = std::ranges::find(mStatisticsList, type, &SStatisticsValue::nType);
    return found == mStatisticsList.end() ? 0 : found->nValue;
}

// Negative means that this player ranks higher: 50 against 40 gives 0 - 1 = -1. A player without
// praise points ranks behind one who has an entry, and null ranks last.
int32_t PlayerCombatInfos::CompareTo(const PlayerCombatInfos* to) const {
    if (!to) return -1;
    if (to->mPraiseScoreList.empty()) return mPraiseScoreList.empty() ? 0 : -1;
    if (mPraiseScoreList.empty()) return 1;
    const int32_t own = mPraiseScoreList.front().nValue;
    const int32_t other = to->mPraiseScoreList.front().nValue;
    return (own < other) - (own > other);
}

// The pointer leads into the list, so it holds only until the list changes.
const PlayerCombatInfos* CombatRecord::GetPlayerInfos(uint32_t userID) const {
    const auto found = std::ranges::find(m_AllPlayerDungeonInfos, userID, &PlayerCombatInfos::nUserID);
    return found == m_AllPlayerDungeonInfos.end() ? nullptr : &*found;
}

int32_t CombatRecord::GetStatisticsCount(uint32_t playerID, EStatisticsType type) const {
    const PlayerCombatInfos* player = GetPlayerInfos(playerID);
    return player ? player->GetStatisticsValue(type) : 0;
}

void CombatRecord::SendVerifyData() const {
    PacketOut body;
    for (const PlayerCombatInfos& player : m_AllPlayerDungeonInfos) {
        // One buffer serves all messages and must be emptied before each.
        body.Clear();
        // The result of the whole match goes only with the first player, and the flag tells the
        // reader whether it follows.
        const bool isFirst = &player == &m_AllPlayerDungeonInfos.front();
        body.Write(isFirst);
        if (isFirst) {
            body.Write(nWinCamp);
            body.Write(nMVPPlayerID);
            // The winner's score comes first: a lost match of 1 to 3 is written as 3, 1.
            body.Write(static_cast<uint16_t>(bWinTeam ? nSelfScore : nEnemyScore));
            body.Write(static_cast<uint16_t>(bWinTeam ? nEnemyScore : nSelfScore));
            body.Write(nCombatUseTime);
        }
        body.Write(static_cast<uint16_t>(m_AllPlayerDungeonInfos.size()));
        body.Write(player.nUserID);
        // The count goes before the entries, so the reader knows how many pairs follow.
        body.Write(static_cast<uint16_t>(player.mStatisticsList.size()));
        for (const SStatisticsValue& statistic : player.mStatisticsList) {
            body.Write(static_cast<uint16_t>(statistic.nType));
            body.Write(static_cast<uint32_t>(statistic.nValue));
        }
        VoNet::NetClientManager::Instance().SendMsg(NetClientID::Combat, VoNet::MSGID::Clt_B_CombatEnd, body.mBuffer);
    }
}

}  // namespace VoWorld
