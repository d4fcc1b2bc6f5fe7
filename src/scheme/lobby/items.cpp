/*
 * Fills the tables of items, real-money offers, item pieces and broadcasts, and answers lookups on
 * items. As an item arrives, SchemeItem::AddRow files a pointer to it into groups by type, by type
 * and first value, by hero and skill type, and by coupon target. The list getters read these
 * groups instead of scanning the table. OwnerKey and SkillKey build the keys both for storing and
 * for looking up, so a change to either affects both sides alike.
 */
#include "scheme/lobby/items.h"

#include "base/log.h"
#include "base/math/keys.h"
#include "scheme/manager.h"
#include "scheme/play/roles.h"

namespace VoScheme {
namespace {

// The type is part of the key because nValue1 is shared by several types: a skin and a drink of
// hero 7 both have 7 there.
uint64_t OwnerKey(ItemType type, uint32_t value1) {
    return G::MAKE_LONG_KEY(static_cast<uint32_t>(type), value1);
}

// Only the low 16 bits of each number enter the key, so hero ids and skill types must stay below
// 65536 to remain distinct.
uint32_t SkillKey(uint32_t nHeroID, uint32_t nSkillType) {
    return G::MAKE_UINT32_KEY(static_cast<uint16_t>(nHeroID), static_cast<uint16_t>(nSkillType));
}

std::vector<uint32_t> IDs(const SchemeItem::Rows& rows) {
    std::vector<uint32_t> ids;
    for (const SScpItem* row : rows)
        ids.push_back(row->nID);
    return ids;
}

// The cell holds minutes, the field seconds: 90 becomes 5400. A 0 stays 0, which means no time
// limit.
void Minutes(const Cell& cell, uint32_t& seconds) {
    seconds = ExpectNumber<uint32_t>(cell.text) * 60;
}

// A list with an odd count of numbers is logged and dropped whole, so that only a part of an offer is never sold.
template <auto field>
void Goods(const Cell& cell, SScpConsume& row) {
    // The whole row is passed in so that the log can name its id. "5;1;7" has three numbers, so
    // the field keeps its old value.
    std::vector<uint32_t> numbers;
    if (!StrConvert::ToUIntArray(cell.text, numbers, ';'))
        cell.Report("items and their counts: item;count;item;count");
    else if (numbers.size() % 2 != 0)
        TRACE::LogError(
            "SchemeConsume::OnCSVLoad 获得物品配置出错，格式不正确（物品id;物品数量;物品id;物品数量） 配置ID为：{0}",
            row.nID);
    else
        row.*field = ItemPairs<SScpItemInfo>(numbers);
}

}  // namespace

// Column 31 has no field here, as IsWanted reads it.
const Columns<SScpItem> SScpItem::columns = {
    {0, &SScpItem::nID},
    {1, &SScpItem::szName},
    {2, &SScpItem::szIcon},
    {3, &SScpItem::nQuality},
    {4, &SScpItem::nType},
    {5, &SScpItem::nSubType},
    {6, &SScpItem::nValue1},
    {7, &SScpItem::nValue2},
    {8, &SScpItem::nValue3},
    {9, &SScpItem::nTimeLength, Minutes},
    {10, &SScpItem::szDesc},
    {11, &SScpItem::nDustConversion},
    {12, &SScpItem::szNameKey},
    {13, &SScpItem::szDescKey},
    {14, &SScpItem::nUseLevel},
    {15, &SScpItem::nCostGold},
    {16, &SScpItem::nCostGem},
    {17, &SScpItem::nCostDust},
    {18, &SScpItem::bUnlock},
    {19, &SScpItem::nOverlap},
    {20, &SScpItem::bWishList},
    {21, &SScpItem::szOpenList},
    {22, &SScpItem::bLimit},
    {23, &SScpItem::szLimitDesc},
    {24, &SScpItem::nCostChip},
    {25, &SScpItem::nItemClipID},
    {26, &SScpItem::szMustGetItem},
    {27, &SScpItem::szMabyGetItem},
    {28, &SScpItem::nAtlasID},
    {29, &SScpItem::nSortID},
    {30, &SScpItem::szSellPrice},
    {32, &SScpItem::szSpecialDescKey},
};

bool SchemeItem::IsWanted(const CSVReader& reader, int32_t row) const {
    return reader.GetBool(row, 31);
}

// The groups keep the address of the row, so a row must not move in memory once it has been added.
void SchemeItem::AddRow(SScpItem& row) {
    TableByKey::AddRow(row);
    m_Types.Add(row.nType, row);
    m_Owners.Add(OwnerKey(row.nType, row.nValue1), row);
    if (row.nType == ItemType::Hero) {
        // Role data must be available while items are read. A hero item that is withheld or has a
        // time limit is left out of m_nHeroList but stays in the groups above.
        const SScpRole* hero = Scp<SchemeRole>().Get(row.nHeroID());
        if (!hero)
            TRACE::LogError("SchemeItem::OnCSVLoad, item {0} is the hero {1}, who doesn't exist", row.nID,
                            row.nHeroID());
        else if (!hero->bInvalid && row.nTimeLength == 0)
            m_nHeroList.push_back(row.nID);
    } else if (row.nType == ItemType::HeroSkillCom) {
        m_RoleSkillScpList.Add(SkillKey(row.nHeroID(), row.nSkillType()), row);
    } else if (row.nType == ItemType::Coupon) {
        // A coupon without a target is logged and left out of m_CouponList, though it stays in
        // m_Types and m_Owners.
        if (row.nValue2 != 0)
            m_CouponList.Add(row.nValue2, row);
        else
            TRACE::LogError(
                "物品配置出现，打折券的影响值2必须配置一个物品ID（能使用此打折券的物品），当前物品配置ID={0}", row.nID);
    }
}

// Reads nValue2 whatever the item's type is, so the caller must know that the item carries a
// skill. An unknown item gives 0.
uint32_t SchemeItem::GetSkillID(uint32_t nItemID) const {
    const SScpItem* row = Get(nItemID);
    return row ? row->nValue2 : 0;
}

std::vector<uint32_t> SchemeItem::GetHeroSkinItemIDs(uint32_t nHeroID) const {
    const Rows& skins = GetItemWithTypeAndValue1(nHeroID, ItemType::Skin);
    if (skins.empty()) TRACE::LogError("SchemeItem::GetHeroSkinItemIDs 没有找到英雄的皮肤模块数据 英雄ID={0}", nHeroID);
    return IDs(skins);
}

std::vector<uint32_t> SchemeItem::GetHeroMVPItemIDs(uint32_t nHeroID) const {
    const Rows& shows = GetItemWithTypeAndValue1(nHeroID, ItemType::MVPShow);
    if (shows.empty())
        TRACE::LogError("SchemeItem::GetHeroMVPItemIDs 没有找到英雄的MVP动作模块数据 英雄ID={0}", nHeroID);
    return IDs(shows);
}

// Takes the first drink in the file. Hero 0 is refused even if a drink has 0 as its owner.
const SScpItem* SchemeItem::GetHeroDrinkItemScp(uint32_t nHeroID) const {
    const Rows& drinks = GetItemWithTypeAndValue1(nHeroID, ItemType::HeroDrink);
    if (nHeroID != 0 && !drinks.empty()) return drinks[0];
    TRACE::LogError("SchemeItem::GetHeroDrinkItemScp 没有找到英雄对应的饮料 英雄ID={0}", nHeroID);
    return nullptr;
}

// Emojis that any hero may use are filed under owner 0 and are not included here; asking for hero
// 0 returns them.
std::vector<uint32_t> SchemeItem::GetHeroEmojiItemIDs(uint32_t heroID) const {
    return IDs(GetHeroEmojiItems(heroID));
}

std::vector<uint32_t> SchemeItem::GetShootItemIDs() const {
    return IDs(GetItemsWithType(ItemType::ShootFX));
}

const SchemeItem::Rows& SchemeItem::GetItemWithTypeAndValue1(uint32_t value1, ItemType type) const {
    return m_Owners.Get(OwnerKey(type, value1));
}

const SchemeItem::Rows& SchemeItem::GetHeroSkillItemsWithSkillType(uint32_t nHeroID, uint32_t nSkillType) const {
    return m_RoleSkillScpList.Get(SkillKey(nHeroID, nSkillType));
}

// Hero and skill type narrow the list first, then nValue2 decides. If several rows match, the
// first in the file wins.
const SScpItem* SchemeItem::GerHeroSkillItemWithModelType(uint32_t nHeroID, uint32_t nSkillType,
                                                          uint32_t nModelType) const {
    for (const SScpItem* row : GetHeroSkillItemsWithSkillType(nHeroID, nSkillType))
        if (row->nSkillModel() == nModelType) return row;
    return nullptr;
}

// Goods works on the whole row, so its three columns name their field as a template argument.
const Columns<SScpConsume> SScpConsume::columns = {
    {0, &SScpConsume::nID},
    {1, &SScpConsume::szProductID},
    {2, &SScpConsume::szRelPID},
    {3, &SScpConsume::szProductName},
    {4, &SScpConsume::nAmount},
    {5, Goods<&SScpConsume::Items>},
    {6, Goods<&SScpConsume::AppendItems>},
    {7, Goods<&SScpConsume::FirstBuyItems>},
    {8, &SScpConsume::szIcon},
    {9, &SScpConsume::bShowInShop},
    {10, &SScpConsume::nBuyCountDay},
    {11, &SScpConsume::nBuyCountDayLogicID},
    {12, &SScpConsume::nBuyCountLogicID},
    {13, &SScpConsume::bPayMoney},
    {14, &SScpConsume::bFirstPay},
    {15, &SScpConsume::bMonthCard},
    {16, &SScpConsume::szPointRate},
    {17, &SScpConsume::szPointName},
    {18, &SScpConsume::szOrderTitle},
    {19, &SScpConsume::szProductDesc},
};

void SchemeConsume::AddRow(SScpConsume& row) {
    TableByKey::AddRow(row);
    if (row.bShowInShop) mShopArr.push_back(&row);
}

const Columns<SScpItemClip> SScpItemClip::columns = {
    {0, &SScpItemClip::nID},
    {1, &SScpItemClip::nNeedCount},
    {2, &SScpItemClip::nTargetID},
    {3, &SScpItemClip::nTargetCount},
};

const Columns<SScpItemBroadcast> SScpItemBroadcast::columns = {{0, &SScpItemBroadcast::nID}};

}  // namespace VoScheme
