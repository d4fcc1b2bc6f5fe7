/*
 * Checks how item rows are indexed by hero, type, skill and shop product, and how product rows
 * turn a cell into pairs of item and count. Items refer to heroes by id, so the first test loads
 * the hero table before the item table. Lookups that find nothing give an empty list or null, and
 * several of them also log the hero asked for.
 */
#include "scheme/lobby/items.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::HasSubstr;
using testing::IsEmpty;

std::string Item(const std::string& id, ItemType type, std::map<int, std::string> cells) {
    // insert keeps a cell that is already there, so the caller's cells win over these defaults;
    // item 2005 relies on this to be False in column 31.
    cells.insert({{0, id}, {4, std::to_string(static_cast<int>(type))}, {31, "True"}});
    cells.insert({{18, "False"}, {20, "False"}, {22, "False"}});
    return RowWith(33, cells);
}

TEST(Items, OnlyHeroesToKeepAreListed) {
    LoadedTables tables;
    LogCapture log;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Role, HeroRow({{0, "1"}}) + HeroRow({{0, "2"}, {24, "True"}})))
        << tables.Failure();
    // Of the heroes' items, 2002 drops out because hero 2 has True in column 24, 2003 because hero
    // 3 does not exist, and 2101 because it has a time limit. The rest stay in table order, not
    // sorted by id.
    ASSERT_TRUE(tables.LoadRows(
        SchemeID::Item,
        Item("2009", ItemType::Hero, {{6, "1"}}) + Item("2002", ItemType::Hero, {{6, "2"}}) +
            Item("2003", ItemType::Hero, {{6, "3"}}) + Item("2101", ItemType::Hero, {{6, "1"}, {9, "30"}}) +
            Item("2001", ItemType::Hero, {{6, "1"}}) + Item("2005", ItemType::Hero, {{3, "wrong"}, {31, "False"}})))
        << tables.Failure();
    const auto& items = Scp<SchemeItem>();
    EXPECT_THAT(items.GetHeroItemIDs(), ElementsAre(2009, 2001));
    // The cell is multiplied by 60: 30 becomes 1800.
    EXPECT_EQ(items.Get(2101)->nTimeLength, 1800);
    EXPECT_TRUE(items.Get(2003)) << "its hero is unknown, yet it is an item";
    EXPECT_EQ(items.Get(2005), nullptr) << "the row says so";
    EXPECT_THAT(log.Text(), HasSubstr("item 2003"));
}

TEST(Items, AreFoundByWhatTheyAreFor) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(
        SchemeID::Item,
        Item("3002", ItemType::Skin, {{6, "7"}}) + Item("3001", ItemType::Skin, {{6, "7"}}) +
            Item("5001", ItemType::MVPShow, {{6, "7"}}) + Item("18002", ItemType::HeroDrink, {{6, "7"}}) +
            Item("18001", ItemType::HeroDrink, {{6, "7"}}) + Item("18003", ItemType::HeroDrink, {}) +
            Item("8001", ItemType::Emoji, {}) + Item("4001", ItemType::HeroSkillCom, {{6, "7"}, {7, "1"}, {8, "2"}}) +
            Item("4002", ItemType::HeroSkillCom, {{6, "7"}, {8, "2"}}) +
            Item("16001", ItemType::Coupon, {{7, "3001"}}) + Item("16002", ItemType::Coupon, {})));
    const auto& items = Scp<SchemeItem>();
    EXPECT_THAT(items.GetHeroSkinItemIDs(7), ElementsAre(3002, 3001));
    EXPECT_THAT(items.GetHeroMVPItemIDs(7), ElementsAre(5001));
    // Two drinks belong to hero 7; the first in the table is returned.
    EXPECT_EQ(items.GetHeroDrinkItemScp(7)->nID, 18002);
    // An item without a hero is listed under 0 only, and is not added to the lists of real heroes.
    EXPECT_THAT(items.GetHeroEmojiItemIDs(0), ElementsAre(8001));
    EXPECT_THAT(items.GetHeroEmojiItemIDs(7), IsEmpty());
    EXPECT_THAT(items.GetHeroSkillItemsWithSkillType(7, 2), ElementsAre(items.Get(4001), items.Get(4002)));
    // The model type must match exactly: 4002 has 0 in column 7, 4001 has 1, and 5 finds neither.
    EXPECT_EQ(items.GerHeroSkillItemWithModelType(7, 2, 0), items.Get(4002));
    EXPECT_EQ(items.GerHeroSkillItemWithModelType(7, 2, 5), nullptr);
    EXPECT_THAT(items.GetItemsWithType(ItemType::Coupon), ElementsAre(items.Get(16001), items.Get(16002)));
    EXPECT_THAT(items.GetCouponItemsWithShopID(3001), ElementsAre(items.Get(16001)));
    // Coupon 16002 names no product, but asking for product 0 does not return it.
    EXPECT_THAT(items.GetCouponItemsWithShopID(0), IsEmpty());

    // Captures from here on, so the messages can only come from the failed lookups below.
    LogCapture log;
    EXPECT_THAT(items.GetHeroSkinItemIDs(8), IsEmpty());
    EXPECT_THAT(items.GetHeroMVPItemIDs(8), IsEmpty());
    EXPECT_EQ(items.GetHeroDrinkItemScp(0), nullptr);
    EXPECT_THAT(log.Text(), AllOf(HasSubstr("皮肤模块数据 英雄ID=8"), HasSubstr("MVP动作模块数据 英雄ID=8"),
                                  HasSubstr("饮料 英雄ID=0")));
}

TEST(Products, GiveWholePairsOnly) {
    // One bad entry empties the whole list: 1001;5;1002 does not even keep the pair 1001;5. The
    // product itself still loads and stays in mShopArr.
    const struct {
        const char* cell;
        size_t items;
        const char* logged;
    } cases[] = {
        {"1001;5;1002;7", 2, ""},
        {"", 0, ""},
        {"1001;5;1002", 0, "配置ID为：3"},
        {"1001;x", 0, "Consume, line 5, column 6"},
    };
    for (const auto& c : cases) {
        // Every case reuses product id 3, so each needs tables of its own.
        LoadedTables tables;
        LogCapture log;
        ASSERT_TRUE(tables.LoadRows(
            SchemeID::Consume,
            RowWith(
                20,
                {{0, "3"}, {5, c.cell}, {6, ""}, {7, ""}, {9, "True"}, {13, "True"}, {14, "False"}, {15, "False"}})));
        const auto& products = Scp<SchemeConsume>();
        ASSERT_EQ(products.Get(3)->Items.size(), c.items) << c.cell;
        if (c.items) {
            EXPECT_THAT(products.Get(3)->Items, ElementsAre(FieldsAre(1001, 5), FieldsAre(1002, 7)));
        }
        EXPECT_THAT(products.mShopArr, ElementsAre(products.Get(3)));
        EXPECT_THAT(log.Text(), HasSubstr(c.logged)) << c.cell;
    }
}

}  // namespace
}  // namespace VoScheme
