// Matches on tables whose values are odd but allowed.

#include <gtest/gtest.h>

#include "game_folder.h"
#include "platform/files.h"
#include "support/match_services.h"
#include "support/recorded_match.h"

namespace VoWorld {
namespace {

// Each of these is a divisor or the step of a loop somewhere in the rules.
TEST(OddTables, AMatchRunsWithZeroInAHerosSpeedsAndIntervals) {
    const std::string record = ReadWholeFile(RecordedMatch()).value();
    for (const char* cell : {"nSpeed=0", "nShootA=0", "nHoldSpeedSubInterval=0"}) {
        std::vector<std::string> rows;
        for (const int hero : {1, 2, 3, 4, 5, 6, 101})
            rows.push_back(Format("Role nID={0} {1}", hero, cell));
        MatchServices services(rows);
        EXPECT_GT(PlayRecord(record).sums.size(), 3000u) << cell;
    }
}

TEST(OddTables, NoMatchIsMadeWithoutAPitchOrABall) {
    for (const char* row :
         {"Scene nID=1 nRightX=0", "Scene nID=1 nUpZ=0", "Scene nID=1 nLeftX=90000", "Dungeon nID=1 nBallCount=0"}) {
        MatchServices services({row});
        services.Practice(VersusType::_1VS1);
        EXPECT_EQ(DungeonManager::Instance().mCurDungeon, nullptr) << row;
    }
}

}  // namespace
}  // namespace VoWorld
