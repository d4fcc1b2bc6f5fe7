/*
 * Loads the ranked tables and turns scores into levels and prizes. AddRow tracks the highest ids
 * as level rows arrive; Finish then sorts levels and prizes by score and builds pointer lists over
 * the sorted rows. The score lookups on these two tables depend on that order, so they need Finish
 * to have run. Hero levels and seasons are not sorted here: their lookups rely on the order of the
 * file.
 */
#include "scheme/lobby/ranked.h"

#include <algorithm>

#include "base/log.h"

namespace VoScheme {
namespace {

// Reads "item;count;item;count", with exactly nRewardCount pairs. A pair may be empty.
template <auto field>
void Rewards(const Cell& cell, SScpChampionship& row) {
    // Column 4 must be read before this, since it sets nRewardCount. Integer division ignores a
    // leftover part: five parts count as two pairs.
    const std::vector<std::string_view> parts = Split(cell.text, ';');
    if (parts.size() / 2 != row.nRewardCount) {
        TRACE::LogError("SchemeChampionship::OnCSVLoad  免费奖励配置数量有问题， 配置ID为:{0}", row.nID);
        cell.Refuse(Format("{0} rewards item;count;item;count", row.nRewardCount));
    }
    for (size_t i = 0; i + 1 < parts.size(); i += 2) {
        // An empty half makes the whole pair empty, but its place is kept: ";;7;2" gives an empty
        // reward, then two of item 7.
        std::optional<SScpItemInfo> item;
        if (!parts[i].empty() && !parts[i + 1].empty())
            item = {static_cast<uint32_t>(ExpectNumber<int32_t>(parts[i])),
                    static_cast<uint32_t>(ExpectNumber<int32_t>(parts[i + 1]))};
        (row.*field).push_back(item);
    }
}

}  // namespace

const Columns<SScpCptveLevel> SScpCptveLevel::columns = {
    {0, &SScpCptveLevel::nID},
    {1, &SScpCptveLevel::nMainLevel},
    {2, &SScpCptveLevel::nMiniLevel},
    {3, &SScpCptveLevel::nStars},
    {4, &SScpCptveLevel::szName},
    {5, &SScpCptveLevel::szTextBG},
    {6, &SScpCptveLevel::szBG},
    {7, &SScpCptveLevel::szIcon},
    {8, &SScpCptveLevel::szValueIcon},
    {9, &SScpCptveLevel::szValueBG},
    {10, &SScpCptveLevel::szFXMaPath},
    {11, &SScpCptveLevel::nLevelCount},
    {12, &SScpCptveLevel::szCptveSeasonNameKey},
};

void SchemeCptveLevel::AddRow(SScpCptveLevel& row) {
    nMaxCptveLevel = std::max(nMaxCptveLevel, row.nID);
    // Holds the highest main level, not the number of rows.
    nMaxCptveCount = std::max(nMaxCptveCount, row.nMainLevel);
}

void SchemeCptveLevel::Finish() {
    // Sorting moves the contents of rows, so the pointers are taken afterwards.
    std::ranges::stable_sort(m_DataList, {}, &SScpCptveLevel::nStars);
    m_MainCptveList.clear();
    // Picks the first row of a main level, as long as the levels go up by one: 1, 1, 2, 2, 3 gives
    // the first, third and fifth rows.
    for (const SScpCptveLevel& row : m_DataList)
        if (m_MainCptveList.empty() || row.nMainLevel == m_MainCptveList.back()->nMainLevel + 1)
            m_MainCptveList.push_back(&row);
}

// Rows are sorted by stars, so this finds the row with the fewest stars in the main level.
const SScpCptveLevel* SchemeCptveLevel::GetCplevelWitchMaxLevel(uint32_t nMainLevel) const {
    for (const SScpCptveLevel& row : m_DataList)
        if (row.nMainLevel == nMainLevel) return &row;
    return nullptr;
}

// The row before the first one above the score is the level reached: with stars 0, 100 and 200, a
// score of 100 gives the second row.
uint32_t SchemeCptveLevel::GetCptveLevelWithScore(uint32_t nScore) const {
    const auto next = std::ranges::upper_bound(m_DataList, nScore, {}, &SScpCptveLevel::nStars);
    return next == m_DataList.begin() ? nMaxCptveLevel : std::prev(next)->nID;
}

const Columns<SScpCptvePrize> SScpCptvePrize::columns = {
    {0, &SScpCptvePrize::nID},
    {1, &SScpCptvePrize::bMain},
    {2, &SScpCptvePrize::nScore},
    {3, &SScpCptvePrize::PrizeItems, ItemList{}},
    {4, &SScpCptvePrize::bCptveLevelAward},
    {5, &SScpCptvePrize::CptvelevelPrizeItems, ItemList{}},
    {6, &SScpCptvePrize::vIconScale},
    {7, &SScpCptvePrize::bPrizeIcon},
    {8, &SScpCptvePrize::szPrizeIcon},
    {9, &SScpCptvePrize::bUnLockScene},
    {10, &SScpCptvePrize::nSceneID},
    {11, &SScpCptvePrize::szDescKey},
};

void SchemeCptvePrize::Finish() {
    std::ranges::stable_sort(m_DataList, {}, &SScpCptvePrize::nScore);
    m_DataAry.clear();
    m_LockDataAry.clear();
    for (const SScpCptvePrize& row : m_DataList) {
        if (row.bMain) m_DataAry.push_back(&row);
        if (row.bUnLockScene) m_LockDataAry.push_back(&row);
    }
    // Main prizes are ordered by id, while m_LockDataAry stays in order of score, as
    // GetLockScpWithScore needs.
    std::ranges::stable_sort(m_DataAry, {}, &SScpCptvePrize::nID);
}

// Gives the next prize, not the last one reached: with prizes at 100 and 200, a score of 100 gives
// the second. Past the last prize, the result comes from the count functions instead of a row.
uint32_t SchemeCptvePrize::GetCptvePrizeWithScore(uint32_t nScore, bool atAll) const {
    if (atAll) {
        for (const SScpCptvePrize& row : m_DataList)
            if (row.nScore > nScore) return row.nID;
        return nMaxAllCptvePrizeCount();
    }
    for (const SScpCptvePrize* row : m_DataAry)
        if (row->nScore > nScore) return row->nID;
    return nMaxCptvePrizeCount();
}

// The list ascends, so the last match is the highest score reached: with 100, 300 and 500, a score
// of 350 gives the row of 300. Null if none is reached.
const SScpCptvePrize* SchemeCptvePrize::GetLockScpWithScore(uint32_t nScore) const {
    const SScpCptvePrize* last = nullptr;
    for (const SScpCptvePrize* row : m_LockDataAry)
        if (row->nScore <= nScore) last = row;
    return last;
}

const Columns<SScpCptveSeason> SScpCptveSeason::columns = {
    {0, &SScpCptveSeason::nID},
    {1, &SScpCptveSeason::nStartYear},
    {2, &SScpCptveSeason::nStartMonth},
    {3, &SScpCptveSeason::nStartDay},
    {4, &SScpCptveSeason::nMinCptveLevel},
    {5, &SScpCptveSeason::nMinCptveWins},
    {6, &SScpCptveSeason::szSpecialAward},
    {{7, 15}, &SScpCptveSeason::szAwards},
    {16, &SScpCptveSeason::szMinCptveLevelKey},
    {17, &SScpCptveSeason::szNameKey},
    {18, &SScpCptveSeason::nStartHour},
    {19, &SScpCptveSeason::nStartMin},
};

const SScpCptveSeason* SchemeCptveSeason::Get(uint32_t nID) const {
    if (m_DataList.empty()) return nullptr;
    // The id serves as the row's position, and one past the end gives the last season: with five
    // rows, id 9 gives row 4.
    return &m_DataList[std::min<size_t>(nID, m_DataList.size() - 1)];
}

const Columns<SScpHeroCptveLevel> SScpHeroCptveLevel::columns = {
    {0, &SScpHeroCptveLevel::nID},
    {1, &SScpHeroCptveLevel::nScore},
    {7, &SScpHeroCptveLevel::szIcon},
};

void SchemeHeroCptveLevel::AddRow(SScpHeroCptveLevel& row) {
    nMaxCptveLevel = std::max(nMaxCptveLevel, row.nID);
}

// Takes the first row above the score, so the file must list the scores in ascending order.
std::deque<SScpHeroCptveLevel>::const_iterator SchemeHeroCptveLevel::NextLevel(uint32_t nScore) const {
    return std::ranges::find_if(m_DataList, [nScore](auto& row) { return row.nScore > nScore; });
}

// Gives the level being worked towards: with scores 0, 100 and 200 for levels 1, 2 and 3, a score
// of 150 gives 3.
uint32_t SchemeHeroCptveLevel::GetCptveLevelWithScore(uint32_t nScore) const {
    const auto next = NextLevel(nScore);
    return next == m_DataList.end() ? nMaxCptveLevel : next->nID;
}

// Gives the level already reached, which is 2 for the same score of 150. The check for begin also
// keeps std::prev off an empty table.
uint32_t SchemeHeroCptveLevel::GetcCptveRealLevelWithScore(uint32_t nScore) const {
    const auto next = NextLevel(nScore);
    return next == m_DataList.begin() ? nMaxCptveLevel : std::prev(next)->nID;
}

// Column 4 stands before the two reward columns because Rewards compares their pairs with
// nRewardCount.
const Columns<SScpChampionship> SScpChampionship::columns = {
    {0, &SScpChampionship::nID},
    {1, &SScpChampionship::nCostGold},
    {2, &SScpChampionship::nCostGem},
    {3, &SScpChampionship::nLoseCount},
    {4, &SScpChampionship::nRewardCount},
    {5, Rewards<&SScpChampionship::pFreeItems>},
    {6, Rewards<&SScpChampionship::pBuyItems>},
    {7, &SScpChampionship::nBuyCostGem},
    {8, &SScpChampionship::nRuleID},
    {9, &SScpChampionship::nRankScore},
};

const Columns<SScpRank> SScpRank::columns = {
    {0, &SScpRank::nID},
    {1, &SScpRank::nType},
    {2, &SScpRank::nRank},
    {3, &SScpRank::PrizeItems, ItemList{}},
};

}  // namespace VoScheme
