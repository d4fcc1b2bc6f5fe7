/*
 * Holds the rows for boxes, shop items and store offers, and the tables that serve them. While a
 * file is read, AddRow sorts the rows of the shop and the store into further lists, so that
 * callers can ask by item, type or position without a search through the table. Those lists hold
 * pointers to the table's own rows and must not be used once the table is gone.
 */
#pragma once

#include "scheme/lobby/items.h"

namespace VoScheme {

struct SScpBox {
    uint32_t nID = 0;
    uint32_t nSubType = 0;
    std::string szName;
    std::string szNameKey;
    bool bFree = false;
    bool bHalf = false;
    std::vector<std::string> szDrops;
    std::string szDesc;
    std::string szDescKey;
    bool bAdded = false;
    std::vector<std::string> szSpecialItems;
    std::string szIcon;
    uint32_t nType = 0;
    std::string szLimitKey;

    // Ties column numbers to fields. A new field keeps its default until it is listed there.
    static const Columns<SScpBox> columns;
};

class SchemeBox : public TableByID<SchemeID::Box, SScpBox> {
public:
    // Refers to the table's own rows, without a copy.
    const std::deque<SScpBox>& GetAllBox() const { return m_DataList; }
};

// The odds of a box: which library an item is drawn from, and which item. Scripts can name these two records, but only
// the servers have their tables.
struct SScpBoxLibWeight {
    uint32_t nBoxItemID = 0;
    uint32_t nIndex = 0;
    uint32_t nLibID = 0;
    std::vector<int32_t> nWeights;
};

struct SScpBoxItemWeight {
    uint32_t nLibID = 0;
    uint32_t nItemID = 0;
    int32_t nItemWeight = 0;
    uint32_t nItemCount = 0;
    uint32_t nRepeatType = 0;
};

// An item on sale.
struct SScpShop {
    uint32_t nID = 0;
    // Must be unique in the table: AddRow refuses a second row with the same item.
    uint32_t nItemID = 0;
    // The group in which GetAllShopData returns the row.
    ItemType nType = ItemType::None;
    uint32_t nPriceGold = 0;
    uint32_t nPriceDiamond = 0;
    uint32_t nPriceDust = 0;
    uint32_t nCount = 0;
    bool bDiscount = false;
    uint32_t nStartTime = 0;  // seconds since 1970, 0: always
    // Read in the same form as nStartTime, and 0 if the cell is empty.
    uint32_t nEndTime = 0;
    uint32_t nDiscountGold = 0;
    uint32_t nDiscountDiamond = 0;
    uint32_t nDiscountDust = 0;
    bool bShowInStore = false;
    bool bRookieDiscount = false;
    uint32_t nRookieDiamond = 0;
    uint32_t nSortID = 0;
    bool bLoadRawImage = false;
    uint32_t nResID = 0;
    std::string szIcon;
    bool bOtherAward = false;
    // Holds numbers, although its prefix is otherwise used for strings.
    std::vector<uint32_t> szItems;
    bool bShowBigTemplate = false;
    uint32_t nNumDiscount = 0;

    static const Columns<SScpShop> columns;
};

class SchemeShop : public TableByID<SchemeID::Shop, SScpShop> {
public:
    // Takes the id of the item sold, not that of the row. Null if the item has no row.
    const SScpShop* GetByItemID(uint32_t nID) const;
    // In the order of the file.
    const std::vector<const SScpShop*>& GetAllShopData(ItemType shopItemType) const {
        return m_AllShopData.Get(shopItemType);
    }
    const std::vector<const SScpShop*>& GetAllRookieShopData() const { return m_nRookieList; }

protected:
    void AddRow(SScpShop& row) override;

private:
    // Keyed by nItemID.
    std::unordered_map<uint32_t, const SScpShop*> m_DataListByItemID;
    Groups<ItemType, SScpShop> m_AllShopData;
    std::vector<const SScpShop*> m_nRookieList;
};

// An offer of the store. SScpStorePosNode describes the positions at which offers are shown.
struct SScpStore {
    // The nPosIndex that puts an offer into the list of boxes.
    static constexpr uint32_t boxPosition = 99;

    uint32_t nID = 0;
    uint32_t nPosIndex = 0;
    uint32_t nGroupID = 0;
    std::vector<SScpItemInfo> Items;
    uint32_t nCostGem = 0;
    uint32_t nCostGold = 0;
    std::vector<uint32_t> nHeroCheck;
    std::vector<uint32_t> nItemCheck;
    std::vector<uint32_t> nHeroSkillCheck;
    uint32_t nPriority = 0;
    uint32_t nLogicID = 0;
    uint32_t nMaxBuyCount = 0;
    std::string szDiscount;
    bool bLoadRawImage = false;
    uint32_t nResID = 0;
    std::string szIcon;
    uint32_t nItemID = 0;
    std::string szDescKey;
    std::string szNameKey;

    static const Columns<SScpStore> columns;
};

class SchemeStore : public TableByID<SchemeID::Store, SScpStore> {
public:
    // In the order of the file.
    const std::vector<const SScpStore*>& GetAllBoxList() const { return m_BoxList; }

protected:
    // Also collects the offers whose nPosIndex is boxPosition.
    void AddRow(SScpStore& row) override;

private:
    std::vector<const SScpStore*> m_BoxList;
};

}  // namespace VoScheme
