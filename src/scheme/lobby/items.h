#pragma once

#include "scheme/lobby/item_info.h"
#include "scheme/reading/table.h"

namespace VoScheme {

enum class ItemType : uint16_t {
    None = 0,
    Value = 1,
    Hero = 2,
    Skin = 3,
    HeroSkillCom = 4,
    MVPShow = 5,
    StartShow = 6,
    ShootFX = 7,
    Emoji = 8,
    HeadIcon = 9,
    Lua = 10,
    Box = 11,
    Prize = 12,
    Chip = 13,
    Breaks = 14,
    DoubleCard = 15,
    Coupon = 16,
    ChoosePackage = 17,
    HeroDrink = 18,
    HeadDec = 19,
    Ticket = 20,
    NameCard = 21,
    Max,
};

// Anything that a player can have, heroes included.
struct SScpItem {
    uint32_t nID = 0;
    std::string szName;
    std::string szIcon;
    uint8_t nQuality = 0;
    ItemType nType = ItemType::None;
    uint16_t nSubType = 0;
    uint32_t nValue1 = 0;  // the meaning depends on the item's type: see the getters below
    uint32_t nValue2 = 0;
    uint32_t nValue3 = 0;
    uint32_t nTimeLength = 0;  // seconds, 0: for ever
    std::string szDesc;
    std::string nDustConversion;
    std::string szNameKey;
    std::string szDescKey;
    uint32_t nUseLevel = 0;
    uint32_t nCostGold = 0;
    uint32_t nCostGem = 0;
    uint32_t nCostDust = 0;
    bool bUnlock = false;
    int32_t nOverlap = 0;
    bool bWishList = false;
    std::string szOpenList;
    bool bLimit = false;
    std::string szLimitDesc;
    uint32_t nCostChip = 0;
    uint32_t nItemClipID = 0;
    std::string szMustGetItem;
    std::string szMabyGetItem;
    uint32_t nAtlasID = 0;  // the resource that holds szIcon
    uint32_t nSortID = 0;
    std::string szSellPrice;
    std::string szSpecialDescKey;
    mutable bool bOpen = false;  // a flag that scripts may set: no column fills it, and no rule reads it

    // nHeroID applies to heroes, skins, skill modules, shows and drinks.
    uint32_t nHeroID() const { return nValue1; }
    uint32_t nSkinID() const { return nValue2; }
    uint32_t nSkillModel() const { return nValue2; }
    uint32_t nSkillType() const { return nValue3; }
    uint32_t nMVPID() const { return nValue2; }
    uint32_t nEmojiOwnerRoleID() const { return nValue1; }  // 0: any hero may use it
    uint32_t nEmojiScpID() const { return nValue2; }
    uint32_t nEmojiType() const { return nValue3; }
    uint32_t nHeadScpID() const { return nValue1; }

    static const Columns<SScpItem> columns;
};

// All lists are in the order of the file.
class SchemeItem : public TableByID<SchemeID::Item, SScpItem> {
public:
    using Rows = std::vector<const SScpItem*>;

    uint32_t GetSkillID(uint32_t nItemID) const;

    // The hero items that have no time limit, without those of withheld heroes.
    const std::vector<uint32_t>& GetHeroItemIDs() const { return m_nHeroList; }
    // Every hero should have skins and MVP shows, so these two functions log an error when they find none.
    std::vector<uint32_t> GetHeroSkinItemIDs(uint32_t nHeroID) const;
    std::vector<uint32_t> GetHeroMVPItemIDs(uint32_t nHeroID) const;
    const SScpItem* GetHeroDrinkItemScp(uint32_t nHeroID) const;

    const Rows& GetHeroEmojiItems(uint32_t heroID) const { return GetItemWithTypeAndValue1(heroID, ItemType::Emoji); }
    std::vector<uint32_t> GetHeroEmojiItemIDs(uint32_t heroID) const;
    std::vector<uint32_t> GetShootItemIDs() const;

    const Rows& GetItemWithTypeAndValue1(uint32_t value1, ItemType type) const;
    const Rows& GetItemsWithType(ItemType type) const { return m_Types.Get(type); }
    const Rows& GetCouponItemsWithShopID(uint32_t nShopID) const { return m_CouponList.Get(nShopID); }
    const Rows& GetHeroSkillItemsWithSkillType(uint32_t nHeroID, uint32_t nSkillType) const;
    const SScpItem* GerHeroSkillItemWithModelType(uint32_t nHeroID, uint32_t nSkillType, uint32_t nModelType) const;

protected:
    bool IsWanted(const CSVReader& reader, int32_t row) const override;
    void AddRow(SScpItem& row) override;

private:
    std::vector<uint32_t> m_nHeroList;
    Groups<ItemType, SScpItem> m_Types;
    Groups<uint64_t, SScpItem> m_Owners;  // by type and nValue1
    Groups<uint32_t, SScpItem> m_RoleSkillScpList;
    Groups<uint32_t, SScpItem> m_CouponList;
};

// Something that is sold for real money.
struct SScpConsume {
    uint32_t nID = 0;
    std::string szProductID;
    std::string szRelPID;
    std::string szProductName;
    uint32_t nAmount = 0;
    std::vector<SScpItemInfo> Items;
    std::vector<SScpItemInfo> AppendItems;
    std::vector<SScpItemInfo> FirstBuyItems;
    std::string szIcon;
    bool bShowInShop = false;
    uint32_t nBuyCountDay = 0;
    uint32_t nBuyCountDayLogicID = 0;
    uint32_t nBuyCountLogicID = 0;
    bool bPayMoney = false;
    bool bFirstPay = false;
    bool bMonthCard = false;
    std::string szPointRate;
    std::string szPointName;
    std::string szOrderTitle;
    std::string szProductDesc;
    uint32_t nBuyTimeLogicID = 0;  // for scripts: no column fills it

    static const Columns<SScpConsume> columns;
};

class SchemeConsume : public TableByID<SchemeID::Consume, SScpConsume> {
public:
    std::vector<const SScpConsume*> mShopArr;  // those that the shop shows

protected:
    void AddRow(SScpConsume& row) override;
};

// Says how many pieces a player must collect to get an item.
struct SScpItemClip {
    uint32_t nID = 0;
    uint32_t nNeedCount = 0;
    uint32_t nTargetID = 0;
    uint32_t nTargetCount = 0;

    static const Columns<SScpItemClip> columns;
};

class SchemeItemClip : public TableByID<SchemeID::ItemClip, SScpItemClip> {};

struct SScpItemBroadcast {
    uint32_t nID = 0;

    static const Columns<SScpItemBroadcast> columns;
};

// The items that are announced to all players when somebody gets one.
class SchemeItemBroadcast : public TableByID<SchemeID::ItemBroadcast, SScpItemBroadcast> {
public:
    bool IsNeedBroadcast(uint32_t nItemID) const { return Get(nItemID) != nullptr; }
};

}  // namespace VoScheme
