/*
 * Calls Get a hundred times and takes just letters of rows 1 and 2, so an x from row 0 fails.
 */
#include "scheme/lobby/profile.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"

namespace VoScheme {
namespace {

TEST(DummyNames, NeverUseTheFirstRow) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::DummyName, "0,x,x,x\n1,A,B,C\n2,D,E,F\n"));
    for (int i = 0; i < 100; ++i)
        EXPECT_THAT(Scp<SchemeDummyName>().Get(), testing::MatchesRegex("[AD][BE][CF]"));
}

}  // namespace
}  // namespace VoScheme
