/*
 * Reads player and hero levels and finds the next hero level that carries a prize.
 */
#include "scheme/lobby/levels.h"

namespace VoScheme {

const Columns<SScpLevel> SScpLevel::columns = {
    {0, &SScpLevel::nID},
    {1, &SScpLevel::nActorExp},
    {2, &SScpLevel::nActorPrizeID},
    {3, &SScpLevel::nActorPrizeCount},
};

const Columns<SScpHeroLevelPrize> SScpHeroLevelPrize::columns = {
    {0, &SScpHeroLevelPrize::nID},         {1, &SScpHeroLevelPrize::nSecondID}, {2, &SScpHeroLevelPrize::nPrizeID},
    {3, &SScpHeroLevelPrize::nPrizeCount}, {4, &SScpHeroLevelPrize::nExp},      {5, &SScpHeroLevelPrize::nCostGold},
    {6, &SScpHeroLevelPrize::nMaxHP},
};

void SchemeHeroLevelPrize::AddRow(SScpHeroLevelPrize& row) {
    TableByKey::AddRow(row);
    // Levels without a prize stay in the table but out of this list, which GetNextPrize searches.
    if (row.nPrizeID != 0) m_PrizeList.Add(row.nID, row);
}

// With prizes at levels 3, 5 and 10, level 5 gives 10. This is the nearest prize only if a hero's
// levels ascend in the file.
const SScpHeroLevelPrize* SchemeHeroLevelPrize::GetNextPrize(uint16_t nLv, uint16_t nHeroID) const {
    for (const SScpHeroLevelPrize* row : m_PrizeList.Get(nHeroID))
        if (row->nSecondID > nLv) return row;
    return nullptr;
}

}  // namespace VoScheme
