/*
 * Checks how the shared path finder turns a resource number or a row into a path by joining
 * prefix, folder and bundle name, and how a finished download switches rows from the packaged
 * prefix to the data folder.
 */
#include "media/resource/path_finder.h"

#include <gmock/gmock.h>

#include "support/media/game_stage.h"

namespace {

using namespace VoMedia;

struct ResourcePaths : testing::Test {
    GameStage stage;
    VoResPathFinder& paths = VoResPathFinder::Instance();
    const std::string downloaded = stage.dataFolder.path + "/";
};

TEST_F(ResourcePaths, JoinPrefixFolderAndBundle) {
    EXPECT_EQ(paths.GetPath(2), SchemeBundle());
    EXPECT_EQ(paths.GetPath(1),
              PackagedPrefix() + "ddab/misc/" + (sizeof(void*) == 8 ? "internel_gc64.ab" : "internel_x86.ab"));
    EXPECT_EQ(paths.GetPath(10010), PackagedPrefix() + "ddab/audio/sounds.ab");
    EXPECT_EQ(paths.GetPath({.szPathExtend = "Materials", .szABName = "Glow"}), "Materials/Glow");
    EXPECT_EQ(paths.GetPath(7), std::nullopt);
    EXPECT_EQ(paths.VoResID(2) + " " + paths.VoResID(10010) + " " + paths.VoResID(19000), "Scp Audio_kick 19000");
}

TEST_F(ResourcePaths, ADownloadMovesEveryRowOfItsBundleUntilClear) {
    // Taken before the download, so the check through it shows that a row handed out earlier leads
    // to the downloaded file too.
    const auto held = paths.GetPathInfo(10010);
    // Number 10001 already has a row, so this one is refused and music.ab stays.
    EXPECT_FALSE(paths.SetPath({.nID = 10001, .szABName = "sounds.ab"}));
    paths.Update2DL("sounds.ab");
    paths.Update2DL("nothing.ab");
    paths.Update2DL(2);
    paths.Update2DL(7);
    EXPECT_EQ(paths.GetPath(*held), downloaded + "ddab/audio/sounds.ab");
    EXPECT_EQ(paths.GetPath(10013), downloaded + "ddab/audio/sounds.ab");
    EXPECT_EQ(paths.GetPath(10001), PackagedPrefix() + "ddab/audio/music.ab");
    EXPECT_EQ(paths.GetPath(2), downloaded + "ddab/misc/scheme.ab");

    paths.Clear();
    EXPECT_EQ(paths.GetPath(2), SchemeBundle());
    EXPECT_EQ(paths.GetPathInfo(10010), nullptr);
}

}  // namespace
