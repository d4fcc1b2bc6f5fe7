#pragma once

#include <array>
#include <optional>

#include "scheme/lobby/item_info.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// A level of ranked play. Several make a main level.
struct SScpCptveLevel {
    uint32_t nID = 0;
    uint8_t nMainLevel = 0;
    uint8_t nMiniLevel = 0;
    uint32_t nStars = 0;  // needed to reach it
    std::string szName;
    std::string szTextBG;
    std::string szBG;
    std::string szIcon;
    std::string szValueIcon;
    std::string szValueBG;
    std::string szFXMaPath;
    uint32_t nLevelCount = 0;
    std::string szCptveSeasonNameKey;

    static const Columns<SScpCptveLevel> columns;
};

// The rows are in the order of their stars.
class SchemeCptveLevel : public TableInOrder<SchemeID::CptveLevel, SScpCptveLevel> {
public:
    int32_t GetCplevelCount() const { return nMaxCptveCount; }
    const SScpCptveLevel* GetCplevelWitchMaxLevel(uint32_t nMainLevel) const;
    // Returns the level that nScore stars reach, or the highest id if they reach none.
    uint32_t GetCptveLevelWithScore(uint32_t nScore) const;
    uint32_t GetPlayerMaxCptveLevel() const { return nMaxCptveLevel; }
    // The first level of each main level, up to the first that is missing.
    const std::vector<const SScpCptveLevel*>& GetMainCptveList() const { return m_MainCptveList; }

protected:
    void AddRow(SScpCptveLevel& row) override;
    void Finish() override;

private:
    std::vector<const SScpCptveLevel*> m_MainCptveList;
    uint32_t nMaxCptveLevel = 0;
    uint8_t nMaxCptveCount = 0;
};

// What a score in ranked play earns.
struct SScpCptvePrize {
    uint32_t nID = 0;
    bool bMain = false;  // also counts among the main prizes
    uint32_t nScore = 0;
    std::vector<SScpItemInfo> PrizeItems;
    bool bCptveLevelAward = false;
    std::vector<SScpItemInfo> CptvelevelPrizeItems;
    Vector3 vIconScale;
    bool bPrizeIcon = false;
    std::string szPrizeIcon;
    bool bUnLockScene = false;
    uint32_t nSceneID = 0;
    std::string szDescKey;

    static const Columns<SScpCptvePrize> columns;
};

// The rows are in the order of their scores.
class SchemeCptvePrize : public TableInOrder<SchemeID::CptvePrize, SScpCptvePrize> {
public:
    uint32_t nMaxCptvePrizeCount() const { return static_cast<uint32_t>(m_DataAry.size()); }
    uint32_t nMaxAllCptvePrizeCount() const { return static_cast<uint32_t>(m_DataList.size()); }

    // Returns the id of the first prize above nScore, among all prizes (atAll) or the main ones. If there is none, it
    // returns the count of those prizes.
    uint32_t GetCptvePrizeWithScore(uint32_t nScore, bool atAll) const;
    const std::deque<SScpCptvePrize>& GetAllCptvePrize() const { return m_DataList; }
    // Returns the prize that unlocked the latest pitch at nScore, or null.
    const SScpCptvePrize* GetLockScpWithScore(uint32_t nScore) const;

protected:
    void Finish() override;

private:
    std::vector<const SScpCptvePrize*> m_DataAry;      // the main prizes, in the order of their ids
    std::vector<const SScpCptvePrize*> m_LockDataAry;  // those that open a pitch
};

struct SScpCptveSeason {
    uint16_t nID = 0;
    uint16_t nStartYear = 0;
    uint16_t nStartMonth = 0;
    uint16_t nStartDay = 0;
    uint16_t nMinCptveLevel = 0;
    uint16_t nMinCptveWins = 0;
    std::string szSpecialAward;
    std::array<std::string, 9> szAwards;
    std::string szMinCptveLevelKey;
    std::string szNameKey;
    uint16_t nStartHour = 0;
    uint16_t nStartMin = 0;

    static const Columns<SScpCptveSeason> columns;
};

class SchemeCptveSeason : public TableByIndex<SchemeID::CptveSeason, SScpCptveSeason> {
public:
    const std::deque<SScpCptveSeason>& GetAllCptveSeason() const { return m_DataList; }
    // Returns the last season for an id beyond the end of the table.
    const SScpCptveSeason* Get(uint32_t nID) const;
};

// A level of one hero in ranked play.
struct SScpHeroCptveLevel {
    uint32_t nID = 0;
    uint32_t nScore = 0;  // the score needed to reach this level
    std::string szIcon;

    static const Columns<SScpHeroCptveLevel> columns;
};

class SchemeHeroCptveLevel : public TableInOrder<SchemeID::HeroCptveLevel, SScpHeroCptveLevel> {
public:
    // Returns the first level above nScore, or the highest level if there is none.
    uint32_t GetCptveLevelWithScore(uint32_t nScore) const;
    // Returns the level that nScore reaches, or the highest level if it reaches none.
    uint32_t GetcCptveRealLevelWithScore(uint32_t nScore) const;
    uint32_t GetHeroMaxCptveLevel() const { return nMaxCptveLevel; }

protected:
    void AddRow(SScpHeroCptveLevel& row) override;

private:
    std::deque<SScpHeroCptveLevel>::const_iterator NextLevel(uint32_t nScore) const;

    uint32_t nMaxCptveLevel = 0;
};

// A championship: what it costs, and what each win earns. One who pays gets the bought rewards too.
struct SScpChampionship {
    uint32_t nID = 0;
    uint32_t nCostGold = 0;
    uint32_t nCostGem = 0;
    uint32_t nLoseCount = 0;
    uint32_t nRewardCount = 0;
    std::vector<std::optional<SScpItemInfo>> pFreeItems;  // nRewardCount entries, of which some may be empty
    std::vector<std::optional<SScpItemInfo>> pBuyItems;
    uint32_t nBuyCostGem = 0;
    std::vector<uint32_t> nRuleID;
    std::vector<uint32_t> nRankScore;

    static const Columns<SScpChampionship> columns;
};

class SchemeChampionship : public TableByID<SchemeID::Championship, SScpChampionship> {};

enum class RankType : uint32_t {
    None = 0,
    CptveLevel = 1,
    Hero = 2,
    Collection = 3,
    HeroLevel = 4,
    PlayerLevel = 5,
    HeroWins = 6,
    BoxScore = 7,
    HeroCptveLevel = 8,
    Max,
};

// What a place in a ranking earns.
struct SScpRank {
    uint32_t nID = 0;
    RankType nType = RankType::None;
    uint32_t nRank = 0;
    std::vector<SScpItemInfo> PrizeItems;

    static const Columns<SScpRank> columns;
};

class SchemeRank : public Table<SchemeID::Rank, SScpRank> {
public:
    // In the order of the file.
    const std::vector<const SScpRank*>& GetTypeData(RankType type) const { return m_DataListByType.Get(type); }

protected:
    void AddRow(SScpRank& row) override { m_DataListByType.Add(row.nType, row); }

private:
    Groups<RankType, SScpRank> m_DataListByType;
};

}  // namespace VoScheme
