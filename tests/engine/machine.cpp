/*
 * Gives OpenAddress a file address, an option and a web address with a line break, and expects
 * refusals that keep the text out of the log.
 */
#include "engine/machine.h"

#include <gmock/gmock.h>

#include "support/temp_folder.h"

using namespace VoEngine;

TEST(Machine, OpensOnlyWebPagesAndLogsNoAddress) {
    for (const char* address : {"file:///secret", "--secret", "https://secret\n"}) {
        LogCapture log;
        EXPECT_FALSE(Machine::OpenAddress(address));
        EXPECT_THAT(log.Text(), AllOf(testing::HasSubstr("only http and https"), Not(testing::HasSubstr("secret"))));
    }
}
