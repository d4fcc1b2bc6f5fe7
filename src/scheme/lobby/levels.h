#pragma once

#include "base/math/keys.h"
#include "scheme/reading/table.h"

namespace VoScheme {

struct SScpLevel {
    uint16_t nID = 0;  // the player's level
    uint32_t nActorExp = 0;
    uint32_t nActorPrizeID = 0;
    uint32_t nActorPrizeCount = 0;

    static const Columns<SScpLevel> columns;
};

class SchemeLevel : public TableByIndex<SchemeID::Level, SScpLevel> {
public:
    uint16_t mMaxLevel() const { return m_DataList.empty() ? 0 : m_DataList.back().nID; }
};

// A level of a hero.
struct SScpHeroLevelPrize {
    uint16_t nID = 0;  // the hero
    uint16_t nSecondID = 0;
    uint32_t nPrizeID = 0;  // 0: no prize at this level
    uint32_t nPrizeCount = 0;
    uint32_t nExp = 0;
    uint32_t nCostGold = 0;
    uint32_t nMaxHP = 0;

    uint32_t Key() const { return G::MAKE_UINT32_KEY(nID, nSecondID); }

    static const Columns<SScpHeroLevelPrize> columns;
};

class SchemeHeroLevelPrize : public TableByKey<SchemeID::HeroLevelPrize, SScpHeroLevelPrize, &SScpHeroLevelPrize::Key> {
public:
    const SScpHeroLevelPrize* Get(uint16_t nID, uint16_t nSecondID) const {
        return TableByKey::Get(G::MAKE_UINT32_KEY(nID, nSecondID));
    }
    // The first row of the file that has a prize for a higher level, or null.
    const SScpHeroLevelPrize* GetNextPrize(uint16_t nLv, uint16_t nHeroID) const;

protected:
    void AddRow(SScpHeroLevelPrize& row) override;

private:
    Groups<uint16_t, SScpHeroLevelPrize> m_PrizeList;
};

}  // namespace VoScheme
