/*
 * Fills the tables about chips: what they change, their slots, their drop weights and the sets
 * that suit a hero. Two of these tables also group their rows by chip or by hero while rows are
 * added, and their list getters answer from those groups.
 */
#include "scheme/play/chips.h"

#include <algorithm>

#include "scheme/play/limits.h"

namespace VoScheme {
namespace {

// "7;3;7" is two of chip 7 and one of chip 3.
void CountChips(const Cell& cell, std::vector<HeroRecommendChipInfo>& field) {
    for (const std::string_view part : Split(cell.text, ';')) {
        const auto chip = ExpectNumber<uint32_t>(part);
        // Searching the list keeps chips in the order of their first appearance. "7;3;7" becomes
        // {7, 2}, {3, 1}: a new chip is appended with count 0, and the increment below makes it 1.
        auto entry = std::ranges::find(field, chip, &HeroRecommendChipInfo::nChipID);
        if (entry == field.end()) entry = field.insert(entry, {chip, 0});
        ++entry->nCount;
    }
}

}  // namespace

const Columns<SScpChipProp> SScpChipProp::columns = {
    {0, &SScpChipProp::nID},
    {1, &SScpChipProp::nChipID},
    {2, &SScpChipProp::nObjPropID},
    {3, &SScpChipProp::bPercent},
    {4, &SScpChipProp::nChipValue, Bounded(Limits::speedChange)},
    {5, &SScpChipProp::szPropDes},
    {6, &SScpChipProp::nType},
    {7, &SScpChipProp::szPropDesKey},
};

void SchemeChipProp::AddRow(SScpChipProp& row) {
    TableByKey::AddRow(row);
    // The getters hand out pointers to rows, so a row must keep its address once it is grouped
    // here.
    m_Chips.Add(row.nChipID, row);
}

const Columns<SScpChipSlot> SScpChipSlot::columns = {
    {0, &SScpChipSlot::nID},
    {1, &SScpChipSlot::nChipType},
    {2, &SScpChipSlot::nOpenLevel},
    {3, &SScpChipSlot::nOpenCost},
};

const Columns<SScpChipDropWeight> SScpChipDropWeight::columns = {
    {0, &SScpChipDropWeight::nID},         {1, &SScpChipDropWeight::szDes},       {2, &SScpChipDropWeight::nLibID},
    {3, &SScpChipDropWeight::nItemID},     {4, &SScpChipDropWeight::nItemWeight}, {5, &SScpChipDropWeight::nItemCount},
    {6, &SScpChipDropWeight::nRepeatType},
};

const Columns<SScpHeroChipInfo> SScpHeroChipInfo::columns = {
    {0, &SScpHeroChipInfo::nID},
    {1, &SScpHeroChipInfo::nHeroID},
    {2, &SScpHeroChipInfo::szIcon},
    {3, &SScpHeroChipInfo::szNameKey},
    {4, &SScpHeroChipInfo::mChipInfoAry, CountChips},
};

void SchemeHeroChipInfo::AddRow(SScpHeroChipInfo& row) {
    TableByKey::AddRow(row);
    m_Heroes.Add(row.nHeroID, row);
}

}  // namespace VoScheme
