/*
 * Says how the rows of the box, shop and store tables are filled, as lists of a column number and
 * the field it goes into, and builds the extra lookups of the shop and the store. Their AddRow
 * hands a row to the base class first and then files a pointer to it by item, type or position.
 * The lookups own nothing, so their pointers are good for as long as the table keeps its rows.
 */
#include "scheme/lobby/shops.h"

#include "base/log.h"

namespace VoScheme {
namespace {

// "year-month-day-hour-minute-second"
template <auto field>
void Date(const Cell& cell, SScpShop& row) {
    std::vector<int32_t> numbers;
    // An empty cell leaves the field at its default of 0.
    if (cell.text.empty()) return;
    // Both steps must succeed: splitting at '-' and turning the numbers into seconds. A bad date
    // is logged without an exception, so it doesn't stop the load. The message names row.nID,
    // which is right only if column 0 was read before.
    if (!StrConvert::ToIntArray(cell.text, numbers, '-') || !ToLocalSeconds(numbers, row.*field))
        TRACE::LogError("SchemeShop：：OnCSVLoad 时间格式正确(年-月-日-时-分-秒)，当前格式为{0}, 配置ID为{1}",
                        cell.text, row.nID);
}

}  // namespace

const Columns<SScpBox> SScpBox::columns = {
    {0, &SScpBox::nID},       {1, &SScpBox::nSubType},    {2, &SScpBox::szName},          {3, &SScpBox::szNameKey},
    {4, &SScpBox::bFree},     {5, &SScpBox::bHalf},       {6, &SScpBox::szDrops},         {7, &SScpBox::szDesc},
    {8, &SScpBox::szDescKey}, {9, &SScpBox::bAdded},      {10, &SScpBox::szSpecialItems}, {11, &SScpBox::szIcon},
    {12, &SScpBox::nType},    {13, &SScpBox::szLimitKey},
};

const Columns<SScpShop> SScpShop::columns = {
    {0, &SScpShop::nID},
    {1, &SScpShop::nItemID},
    {2, &SScpShop::nType, Among(ItemType::None, ItemType::Max)},
    {3, &SScpShop::nPriceGold},
    {4, &SScpShop::nPriceDiamond},
    {5, &SScpShop::nPriceDust},
    {6, &SScpShop::nCount},
    {7, &SScpShop::bDiscount},
    {8, Date<&SScpShop::nStartTime>},
    {9, Date<&SScpShop::nEndTime>},
    {10, &SScpShop::nDiscountGold},
    {11, &SScpShop::nDiscountDiamond},
    {12, &SScpShop::nDiscountDust},
    {13, &SScpShop::bShowInStore},
    {14, &SScpShop::bRookieDiscount},
    {15, &SScpShop::nRookieDiamond},
    {16, &SScpShop::nSortID},
    {17, &SScpShop::bLoadRawImage},
    {18, &SScpShop::nResID},
    {19, &SScpShop::szIcon},
    {20, &SScpShop::bOtherAward},
    {21, &SScpShop::szItems},
    {22, &SScpShop::bShowBigTemplate},
    {23, &SScpShop::nNumDiscount},
};

void SchemeShop::AddRow(SScpShop& row) {
    TableByKey::AddRow(row);
    // emplace doesn't replace an entry. If one row sells item 7 and a later row names item 7 too,
    // the later one throws.
    if (!m_DataListByItemID.emplace(row.nItemID, &row).second)
        throw CellError("an item that isn't on sale yet", Format("{0}", row.nItemID), "nItemID");
    m_AllShopData.Add(row.nType, row);
    // A rookie row stands in this list as well as in the group of its type.
    if (row.bRookieDiscount) m_nRookieList.push_back(&row);
}

const SScpShop* SchemeShop::GetByItemID(uint32_t nID) const {
    auto found = m_DataListByItemID.find(nID);
    return found == m_DataListByItemID.end() ? nullptr : found->second;
}

// Column 1 is not read.
const Columns<SScpStore> SScpStore::columns = {
    {0, &SScpStore::nID},
    {2, &SScpStore::nPosIndex},
    {3, &SScpStore::nGroupID},
    {4, &SScpStore::Items, ItemList{}},
    {5, &SScpStore::nCostGem},
    {6, &SScpStore::nCostGold},
    {7, &SScpStore::nHeroCheck},
    {8, &SScpStore::nItemCheck},
    {9, &SScpStore::nHeroSkillCheck},
    {10, &SScpStore::nPriority},
    {11, &SScpStore::nLogicID},
    {12, &SScpStore::nMaxBuyCount},
    {13, &SScpStore::szDiscount},
    {14, &SScpStore::bLoadRawImage},
    {15, &SScpStore::nResID},
    {16, &SScpStore::szIcon},
    {17, &SScpStore::nItemID},
    {18, &SScpStore::szDescKey},
    {19, &SScpStore::szNameKey},
};

void SchemeStore::AddRow(SScpStore& row) {
    TableByKey::AddRow(row);
    if (row.nPosIndex == SScpStore::boxPosition) m_BoxList.push_back(&row);
}

}  // namespace VoScheme
