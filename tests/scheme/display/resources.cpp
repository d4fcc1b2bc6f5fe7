/*
 * Loads resource rows and checks that their folders reach the path finder with forward slashes and
 * no leading one.
 */
#include "scheme/display/resources.h"

#include <gmock/gmock.h>

#include "scheme/bundle_load.h"
#include "scheme/loaded_tables.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

TEST(ResourceTable, KeepsEveryBundleBelowItsFolder) {
    LogCapture log;
    LoadedTables tables;
    GamePaths paths;
    SchemeManager::Instance().mResPathFinder = &paths;
    // The row that climbs out of its folder is logged and left out, yet the load succeeds.
    EXPECT_TRUE(tables.LoadRows(SchemeID::ResLoad,
                                "7,a,1,/ddab/ui,a.ab,False,\n"
                                "8,b,1,\\ddab\\ui,b.ab,False,\n"
                                "9,c,1,ddab/../..,c.ab,False,\n"));
    // The manager outlives paths, so it must not keep this pointer.
    SchemeManager::Instance().mResPathFinder = nullptr;
    EXPECT_EQ(paths.mResources.size(), 2u);
    EXPECT_EQ(paths.mResources[7].szPathExtend, "ddab/ui");
    EXPECT_EQ(paths.mResources[8].szPathExtend, "ddab/ui");
    EXPECT_THAT(log.Text(), testing::HasSubstr("ResLoad, line 7, column 4"));
}

}  // namespace
}  // namespace VoScheme
