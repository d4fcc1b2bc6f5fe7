/*
 * Checks how the tables of the shop, store, activities, sign-in and tasks turn cells into dates,
 * item lists and groupings. Rows are built as text, loaded through LoadedTables and read back
 * through Scp. Dates depend on the time zone of the process, so the tests on them set a Zone
 * before loading. A wrong date is logged and read as 0 while the table still loads, whereas a
 * wrong shop type or a repeated item id refuses it.
 */
#include "scheme/lobby/shops.h"

#include <gmock/gmock.h>

#include <cstdlib>

#include "scheme/loaded_tables.h"
#include "scheme/lobby/activities.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// The device's clock in a zone of its own.
class Zone {
public:
    // In this notation the sign is turned round: EAST-8 lies eight hours ahead of UTC, WEST5 five
    // hours behind.
    explicit Zone(const char* zone) { Set(zone); }
    // Goes back to UTC and not to the zone set before, so zones can't be nested.
    ~Zone() { Set("UTC0"); }

private:
    static void Set(const char* zone) {
        setenv("TZ", zone, 1);
        // Makes the C library read TZ again; a changed variable alone needn't affect local time.
        tzset();
    }
};

std::string OnSale(const std::string& id, std::map<int, std::string> cells) {
    // insert leaves keys that are already there alone, so the caller's cells win over these
    // defaults. Column 1, the item id, repeats the row's id unless given.
    cells.insert({{0, id}, {1, id}, {7, "False"}, {8, ""}, {9, ""}, {13, "True"}, {14, "False"}, {17, "False"}});
    cells.insert({{20, "False"}, {21, ""}, {22, "False"}});
    return RowWith(24, cells);
}

TEST(Shop, DatesAreThoseOfTheDevice) {
    // Midnight of January 2 in UTC is 8:00 in EAST-8, hence 86400. Zero is also a valid result, as
    // the second case shows, so the log is what tells a wrong date from the epoch. An empty date
    // means 0 without a message.
    const struct {
        const char* zone;
        const char* date;
        uint32_t seconds;
        bool isLogged;
    } cases[] = {
        {"EAST-8", "1970-1-2-8-0-0", 86400, false},
        {"EAST-8", "1970-1-1-8-0-0", 0, false},
        {"UTC0", "2024-2-29-12-30-15", 1709209815, false},
        {"WEST5SUMMER", "2024-7-1-0-0-0", 1719810000, false},  // five hours behind, in summer too
        {"UTC0", "", 0, false},
        {"UTC0", "2024-2-29-12-30", 0, true},
        {"UTC0", "2023-2-29-12-30-0", 0, true},
        {"UTC0", "2024-2-x-12-30-0", 0, true},
    };
    for (const auto& c : cases) {
        Zone zone(c.zone);
        LoadedTables tables;
        LogCapture log;
        ASSERT_TRUE(tables.LoadRows(SchemeID::Shop, OnSale("2004", {{8, c.date}}))) << tables.Failure();
        EXPECT_EQ(Scp<SchemeShop>().Get(2004)->nStartTime, c.seconds) << c.date;
        EXPECT_EQ(log.Text().find("配置ID为2004") != std::string::npos, c.isLogged) << c.date;
    }
}

TEST(Shop, GoodsAreListedByTypeAndForBeginners) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Shop, OnSale("2005", {{1, "77"}, {2, "2"}, {14, "True"}}) +
                                                    OnSale("3001", {{2, "3"}}) + OnSale("2004", {{2, "2"}})));
    const auto& shop = Scp<SchemeShop>();
    // Rows of type 2 come in the order of the table, 2005 before 2004, not by id.
    EXPECT_THAT(shop.GetAllShopData(ItemType::Hero), ElementsAre(shop.Get(2005), shop.Get(2004)));
    EXPECT_THAT(shop.GetAllShopData(ItemType::Emoji), IsEmpty());
    EXPECT_THAT(shop.GetAllRookieShopData(), ElementsAre(shop.Get(2005)));
    EXPECT_EQ(shop.GetByItemID(77), shop.Get(2005));
    // Type 22 is out of range; its cell has index 2 but is reported as column 3, since messages
    // count from 1. In the second case both rows sell item 1, and the later row is blamed.
    for (const auto& [wrong, place] : {std::pair{OnSale("1", {{2, "22"}}), "line 5, column 3"},
                                       {OnSale("1", {}) + OnSale("2", {{1, "1"}}), "line 6, nItemID"}}) {
        LoadedTables refusing;
        EXPECT_FALSE(refusing.LoadRows(SchemeID::Shop, wrong)) << wrong;
        EXPECT_THAT(refusing.Failure(), HasSubstr(place));
    }
}

TEST(Store, ListsItsBoxes) {
    LoadedTables tables;
    const auto offer = [](const char* id, const char* place, const char* goods) {
        return RowWith(20, {{0, id}, {2, place}, {4, goods}, {7, ""}, {8, ""}, {9, ""}, {14, "False"}});
    };
    ASSERT_TRUE(tables.LoadRows(SchemeID::Store, offer("3", "99", "11001;10;5") + offer("1", "1", "2004;1")));
    const auto& store = Scp<SchemeStore>();
    // Place 99 marks a box, so offer 1 is left out. In the goods, the 5 has no partner and is
    // dropped.
    EXPECT_THAT(store.GetAllBoxList(), ElementsAre(store.Get(3)));
    EXPECT_THAT(store.Get(3)->Items, ElementsAre(FieldsAre(11001, 10)));
}

TEST(Activities, StartAtADate) {
    Zone zone("EAST-8");
    LoadedTables tables;
    LogCapture log;
    ASSERT_TRUE(
        tables.LoadRows(SchemeID::Activity, ",7,,1970,1,2,8,0,0,False,0,0,0,0,\n,8,,2026,13,1,0,0,0,False,0,0,0,0,\n"))
        << tables.Failure();
    EXPECT_EQ(Scp<SchemeActivity>().Get(7)->nStartTimeStamp, 86400);
    // There is no month 13: the start becomes 0, and the message points to column 4, where the
    // date begins with its year.
    EXPECT_EQ(Scp<SchemeActivity>().Get(8)->nStartTimeStamp, 0);
    EXPECT_THAT(log.Text(), HasSubstr("Activity, line 6, column 4"));
}

TEST(SignIn, HasAsManyDaysAsTheTableHasColumns) {
    LoadedTables tables;
    LogCapture log;
    ASSERT_TRUE(tables.LoadRows(SchemeID::SignIn, "2,1001;100,,1002;5;9,1002\n"));
    // An empty cell holds its day's place with zeros, so later days don't move up. The surplus 9
    // is ignored, but an item without a count also becomes zeros and is logged.
    EXPECT_THAT(Scp<SchemeSignIn>().Get(2)->Items,
                ElementsAre(FieldsAre(1001, 100), FieldsAre(0, 0), FieldsAre(1002, 5), FieldsAre(0, 0)));
    EXPECT_THAT(log.Text(), HasSubstr("SignIn, line 5, column 5"));
}

TEST(Tasks, TellTheirGroupsInOrder) {
    LoadedTables tables;
    std::string rows;
    for (const auto& [id, group] : {std::pair{"1", "5"}, {"2", "3"}, {"3", "5"}, {"4", "1"}})
        rows += RowWith(18, {{0, id}, {1, group}, {5, ""}, {7, "1001;5;7"}, {10, ""}, {17, "False"}});
    ASSERT_TRUE(tables.LoadRows(SchemeID::Task, rows));
    // Groups come in the order they first appear, each once: 5, 3, 5, 1 gives 5, 3, 1.
    EXPECT_THAT(Scp<SchemeTask>().GetGroupIDs(), ElementsAre(5, 3, 1));
    EXPECT_THAT(Scp<SchemeTask>().Get(1)->mItems, SizeIs(1));
}

}  // namespace
}  // namespace VoScheme
