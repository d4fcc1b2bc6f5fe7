#include <gmock/gmock.h>

#include "scheme/reading/component_string.h"
#include "support/game_tables.h"
#include "support/temp_folder.h"

namespace VoWorld {
namespace {

using testing::HasSubstr;
using testing::Not;

// The client makes do with a wrong number in a skill or buff. Only the rules read these numbers, so the tests of the
// tables themselves don't see it.
TEST(Content, SettingsOfSkillsAndBuffsAreReadWithoutComplaint) {
    LogKeptKinds();  // of earlier tests
    LogCapture log;
    const size_t errors = TRACE::ErrorCount();
    const GameTables tables;
    LogKeptKinds();
    const std::string text = log.Text();
    EXPECT_EQ(TRACE::ErrorCount(), errors) << text;
    EXPECT_THAT(text, Not(HasSubstr("without a record for their type")))
        << "a kind must be in the list of its family, kinds.cpp";
}

}  // namespace
}  // namespace VoWorld
