#include <gtest/gtest.h>

#include "support/game_tables.h"
#include "support/temp_folder.h"

namespace VoWorld {
namespace {

// The client makes do with a wrong number in a skill or buff. Only the rules read these numbers, so the tests of the
// tables themselves don't see it.
TEST(Content, SettingsOfSkillsAndBuffsAreReadWithoutComplaint) {
    LogCapture log;
    const size_t errors = TRACE::ErrorCount();
    const GameTables tables;
    EXPECT_EQ(TRACE::ErrorCount(), errors) << log.Text();
}

}  // namespace
}  // namespace VoWorld
