/*
 * Loads small hand-written tables and checks what the lookups on levels, prizes, seasons, ranks
 * and championships answer, mostly at the edges of a range. A test keeps its tables in a local
 * LoadedTables, fills it with LoadRows and then reaches the scheme through Scp, so the rows have
 * to be in before the first lookup. Loads that must be refused get a LoadedTables of their own.
 */
#include "scheme/lobby/ranked.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"
#include "scheme/lobby/levels.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::ElementsAre;
using testing::Eq;
using testing::FieldsAre;
using testing::HasSubstr;
using testing::Optional;

// Columns count from 0: the id, the main level it belongs to, and in column 3 the stars it asks
// for.
std::string RankedLevel(const std::string& id, const std::string& main, const std::string& stars) {
    return RowWith(13, {{0, id}, {1, main}, {3, stars}});
}

TEST(RankedLevels, AreReachedByStars) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::CptveLevel, RankedLevel("4", "4", "30") + RankedLevel("1", "1", "5") +
                                                          RankedLevel("2", "1", "10") + RankedLevel("3", "2", "10") +
                                                          RankedLevel("9", "2", "12")));
    // Three stars reach no level, and the answer is then 9, the highest id. Eleven stars reach ids
    // 2 and 3, which both ask for 10, and the later id wins.
    const auto& levels = Scp<SchemeCptveLevel>();
    for (auto [stars, id] : {std::pair{3u, 9u}, {5, 1}, {9, 1}, {11, 3}, {30, 4}, {35, 4}})
        EXPECT_EQ(levels.GetCptveLevelWithScore(stars), id) << stars;
    // The main levels present are 1, 2 and 4. The list stops at the gap, and each main level is
    // shown by its lowest id, so level 2 gives id 3 and not 9.
    EXPECT_THAT(levels.GetMainCptveList(), ElementsAre(levels.Get(1), levels.Get(3))) << "3 is missing";
    EXPECT_EQ(levels.GetCplevelWitchMaxLevel(2), levels.Get(3));
    // Five rows are loaded, so this isn't the row count; 4 is the highest main level.
    EXPECT_EQ(levels.GetCplevelCount(), 4);
    EXPECT_EQ(levels.GetPlayerMaxCptveLevel(), 9);
}

TEST(RankedPrizes, TellTheNextOneAndTheLastPitchOpened) {
    LoadedTables tables;
    std::string rows;
    // Each call appends to rows through the captured reference. The prizes are added out of order,
    // so the answers can't come from their place in the table.
    const auto prize = [&rows](const char* id, const char* isMain, const char* score, const char* opens) {
        rows += RowWith(
            12, {{0, id}, {1, isMain}, {2, score}, {3, ""}, {4, "False"}, {5, ""}, {6, ""}, {7, "False"}, {9, opens}});
    };
    prize("3", "True", "300", "True");
    prize("1", "True", "100", "False");
    prize("2", "False", "200", "True");
    ASSERT_TRUE(tables.LoadRows(SchemeID::CptvePrize, rows)) << tables.Failure();
    const auto& prizes = Scp<SchemeCptvePrize>();
    // With true each prize counts, and the next one above 150 is id 2 at 200. With false just the
    // main ones do, which skips to id 3 at 300.
    EXPECT_EQ(prizes.GetCptvePrizeWithScore(150, true), 2);
    EXPECT_EQ(prizes.GetCptvePrizeWithScore(150, false), 3);
    EXPECT_EQ(prizes.GetCptvePrizeWithScore(300, true), 3) << "how many there are";
    EXPECT_EQ(prizes.GetCptvePrizeWithScore(300, false), 2) << "how many there are";
    // Prize 1 is reached at 100 but opens nothing, hence null up to 199. The score itself counts
    // as reached, so 200 already gives prize 2.
    EXPECT_EQ(prizes.GetLockScpWithScore(199), nullptr);
    EXPECT_EQ(prizes.GetLockScpWithScore(200), prizes.Get(2));
    EXPECT_EQ(prizes.GetLockScpWithScore(999), prizes.Get(3));
}

TEST(Seasons, TheLastOneGoesOn) {
    LoadedTables tables;
    const auto season = [](const char* id) { return RowWith(20, {{0, id}, {7, "first"}, {15, "ninth"}}); };
    ASSERT_TRUE(tables.LoadRows(SchemeID::CptveSeason, season("0") + season("1") + season("2")));
    // Ids past the end fall back to the last season instead of null.
    EXPECT_EQ(Scp<SchemeCptveSeason>().Get(7)->nID, 2);
    EXPECT_EQ(Scp<SchemeCptveSeason>().Get(1)->szAwards[8], "ninth");

    // An id has to equal its row's position, counted from 0. Here id 2 stands at position 1, and
    // the whole table is refused.
    LoadedTables refusing;
    LogCapture log;
    EXPECT_FALSE(refusing.LoadRows(SchemeID::CptveSeason, season("0") + season("2")));
    EXPECT_THAT(log.Text(), HasSubstr("SchemeCptveSeason::OnCSVLoad, id Error, not equal i, nID=2, i=1"));
}

TEST(HeroRanks, TellTheNextLevelAndTheOneReached) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::HeroCptveLevel, "1,10,,,,,,\n2,20,,,,,,\n3,30,,,,,,\n"));
    const auto& levels = Scp<SchemeHeroCptveLevel>();
    // Next is the level still to come and stays at 3 once the top is reached. Below the first
    // level, reached is 3 as well, so a caller can't tell a score of 5 from one of 30 by it alone.
    const struct {
        uint32_t score, next, reached;
    } cases[] = {{5, 1, 3}, {10, 2, 1}, {29, 3, 2}, {30, 3, 3}};
    for (const auto& c : cases) {
        EXPECT_EQ(levels.GetCptveLevelWithScore(c.score), c.next) << c.score;
        EXPECT_EQ(levels.GetcCptveRealLevelWithScore(c.score), c.reached) << c.score;
    }
}

TEST(Championships, HaveAsManyRewardsAsAnnounced) {
    const auto row = [](const std::string& free, const std::string& bought) {
        return "1,0,0,3,2," + free + "," + bought + ",0,2;3,10;6\n";
    };
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Championship, row("1001;5;1002;-6;7", ";9;1001;1"))) << tables.Failure();
    // Two rewards are announced, so the fifth number, 7, is dropped. The count is unsigned, and -6
    // wraps to 4294967290.
    EXPECT_THAT(Scp<SchemeChampionship>().Get(1)->pFreeItems,
                ElementsAre(Optional(FieldsAre(1001, 5)), Optional(FieldsAre(1002, 0u - 6))));
    EXPECT_THAT(Scp<SchemeChampionship>().Get(1)->pBuyItems,
                ElementsAre(Eq(std::nullopt), Optional(FieldsAre(1001, 1))));
    // Too few numbers, an empty list and a cell that is no number each refuse the table.
    for (const auto& [free, bought] : {std::pair{"1001;5;1002", "1;1;1;1"}, {"1;1;1;1", ""}, {"1;1;x;1", "1;1;1;1"}}) {
        LoadedTables refusing;
        EXPECT_FALSE(refusing.LoadRows(SchemeID::Championship, row(free, bought))) << free;
        EXPECT_THAT(refusing.Failure(), HasSubstr("Championship, line 5, column")) << free;
    }
}

TEST(Levels, EndWithTheTable) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Level, "0,0,0,0\n1,100,0,0\n"));
    EXPECT_EQ(Scp<SchemeLevel>().mMaxLevel(), 1);
    EXPECT_EQ(Scp<SchemeLevel>().Get(1)->nActorExp, 100);
    EXPECT_EQ(Scp<SchemeLevel>().Get(2), nullptr);
}

TEST(HeroLevels, TellTheNextPrize) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::HeroLevelPrize,
                                "7,1,0,0,0,0,900\n7,2,0,0,0,0,950\n7,3,1001,5,0,0,990\n8,4,1001,5,0,0,990\n"));
    const auto& levels = Scp<SchemeHeroLevelPrize>();
    EXPECT_EQ(levels.Get(7, 2)->nMaxHP, 950);
    // The level comes first here and the hero second, the reverse of Get. Level 2 has no item and
    // is passed over; hero 8's level 4 is no answer for hero 7.
    EXPECT_EQ(levels.GetNextPrize(1, 7), levels.Get(7, 3));
    EXPECT_EQ(levels.GetNextPrize(3, 7), nullptr);
}

}  // namespace
}  // namespace VoScheme
