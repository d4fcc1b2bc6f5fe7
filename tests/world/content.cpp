#include <gmock/gmock.h>

#include "support/game_tables.h"
#include "support/temp_folder.h"
#include "world/types.h"

namespace VoWorld {
namespace {

using testing::HasSubstr;
using testing::Not;

// The client makes do with a wrong number in a skill or buff. Only the rules read these numbers, so the tests of the
// tables themselves don't see it.
TEST(Content, SettingsOfSkillsAndBuffsAreReadWithoutComplaint) {
    LogCapture log;
    const size_t errors = TRACE::ErrorCount();
    const GameTables tables;
    const std::string text = log.Text();
    EXPECT_EQ(TRACE::ErrorCount(), errors) << text;
    EXPECT_THAT(text, Not(HasSubstr("nothing reads type"))) << "a kind must be in the list of its family, kinds.cpp";
}

}  // namespace
}  // namespace VoWorld
