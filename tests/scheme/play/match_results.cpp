/*
 * Checks the tables that judge a match: which events count for a player, which row a value
 * reaches, what praise is worth and which box belongs to a round. Rows are written out in each
 * test, loaded through LoadedTables and read back with Scp. The event rules are also run, by
 * handing Check an event and a player.
 */
#include "scheme/play/match_results.h"

#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "scheme/loaded_tables.h"

namespace VoScheme {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;

// Sets just the id and the camp; the other fields keep their defaults.
std::shared_ptr<SMatchHero> Player(uint32_t id, uint32_t camp) {
    auto player = std::make_shared<SMatchHero>();
    player->nUserID = id;
    player->nCamp = camp;
    return player;
}

// An empty cell asks nothing of the two players. "12" needs at least one of them to fit, so it
// fails when both are missing. "1;32" holds when self acts on nobody and also when a teammate acts
// on an enemy, so one fitting number of the list is enough.
TEST(EventRules, HoldForThoseWhoTakePart) {
    const auto self = Player(1, 1), teammate = Player(2, 1), enemy = Player(3, 2);
    const struct {
        const char* who;
        std::shared_ptr<SMatchHero> from;
        std::shared_ptr<SMatchHero> to;
        bool holds;
    } cases[] = {
        {"", enemy, nullptr, true},       {"12", enemy, self, true},  // an enemy did it, or it was done to me
        {"12", enemy, nullptr, true},     {"12", teammate, self, true},  {"12", teammate, teammate, false},
        {"12", nullptr, nullptr, false},  {"1;32", self, nullptr, true}, {"1;32", teammate, enemy, true},
        {"1;32", enemy, teammate, false}, {"2", self, teammate, false},  {"16", self, teammate, true},
    };
    for (const auto& c : cases) {
        LoadedTables tables;
        ASSERT_TRUE(tables.LoadRows(SchemeID::StatisticsEvent, std::string("1,8,") + c.who + ",,10,0,1\n"));
        const SScpStatisticsEvent& rule = Scp<SchemeStatisticsEvent>().GetAll().at(0);
        SStatisticsEventArgsContext event;
        event.mFrom = c.from;
        event.mTo = c.to;
        // Tested before the type is set, so the rule has to refuse whoever took part.
        EXPECT_FALSE(rule.Check(event, *self)) << "another event";
        event.mType = EStatisticsType::Score;
        EXPECT_EQ(rule.Check(event, *self), c.holds) << "\"" << c.who << "\"";
    }
}

// A cell lists pairs of a comparison and a number, and one pair that holds is enough. "2-3;4-1"
// takes 3 and 7 through the first pair and 0 and 1 through the second, which leaves out 2. "1-2"
// takes exactly 2.
TEST(EventRules, CompareTheValue) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::StatisticsEvent, "1,0,,2-3;4-1,10,0,1\n2,0,,1-2,10,0,1\n"));
    const auto& rules = Scp<SchemeStatisticsEvent>().GetAll();
    for (int32_t value : {0, 1, 2, 3, 7}) {
        SStatisticsEventArgsContext event;
        event.mValue = value;
        EXPECT_EQ(rules[0].Check(event, {}), value != 2) << value;
        EXPECT_EQ(rules[1].Check(event, {}), value == 2) << value;
    }
    // A comparison or number that is missing or unreadable refuses the row, including the empty
    // piece after a trailing separator.
    for (const char* cell : {"2-x", "-2", "1;", "2-"}) {
        LoadedTables wrong;
        EXPECT_FALSE(wrong.LoadRows(SchemeID::StatisticsEvent, std::string("1,0,,") + cell + ",10,0,1\n")) << cell;
        EXPECT_THAT(wrong.Failure(), HasSubstr("line 5, column 4"));
    }
}

// Type 8 has the thresholds 0, 10, 10 and 50. 9 reaches row 1; 10 reaches rows 2 and 4, and the
// later one counts; 60 passes them all and gets row 5. The types are listed once each, in the
// order they first appear.
TEST(MatchResults, TheLastThresholdReachedCounts) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::CombatCalculate,
                                "1,8,0,0,0,,,\n"
                                "2,8,10,0,0,,,\n"
                                "3,5,1,0,0,,,\n"
                                "4,8,10,0,0,,,\n"
                                "5,8,50,0,0,,,\n"));
    const auto& results = Scp<SchemeCombatCalculate>();
    EXPECT_THAT(results.GetTypeList(), ElementsAre(8, 5));
    for (auto [value, row] : {std::pair{9u, 1u}, {10, 4}, {60, 5}})
        EXPECT_EQ(results.GetCalculateData(8, value)->nID, row) << value;
    // Null is the answer both below the lowest threshold, which is 1 for type 5, and for a type
    // without rows.
    EXPECT_EQ(results.GetCalculateData(5, 0), nullptr);
    EXPECT_EQ(results.GetCalculateData(6, 100), nullptr);
}

TEST(MatchResults, PraiseIsWorthSoMuchEachTime) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Praise, "1,8,5,9008,9108\n"));
    // 5 for each of 3 times makes 15. A type without a row is worth 0.
    EXPECT_EQ(Scp<SchemePraise>().GetValue(EStatisticsType::Score, 3), 15);
    EXPECT_EQ(Scp<SchemePraise>().GetValue(EStatisticsType::Dead, 3), 0);
}

TEST(MatchResults, BoxesAreFoundByRoundAndRow) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::CombatBox, "1,3,1,0,7001,0\n2,1,2,7002,0,0\n"));
    const auto& boxes = Scp<SchemeCombatBox>();
    // Empty places stay in the list as 0, so an item keeps its position.
    EXPECT_THAT(boxes.Get(3, 1)->nItemID, ElementsAre(0, 7001, 0));
    EXPECT_EQ(boxes.Get(1, 3), nullptr);
    // The highest round, 3, stands in the first row, so taking the last row's round would give 1.
    EXPECT_EQ(boxes.nMaxLoopIndex, 3);
}

}  // namespace
}  // namespace VoScheme
