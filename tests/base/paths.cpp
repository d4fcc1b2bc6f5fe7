#include "base/paths.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "support/temp_folder.h"

using namespace VoBase;

TEST(Paths, StayInsideTheirRoot) {
    EXPECT_EQ(JoinInside("/data", "misc/a b.ab"), "/data/misc/a b.ab");
    EXPECT_EQ(JoinInside("/data/", "..a/b..c"), "/data/..a/b..c");
    for (const char* path : {"/etc", "..", "a/../../b", "a/..", "..\\a", "a\nb", "\x7f"})
        EXPECT_EQ(JoinInside("/data", path), std::nullopt) << path;
    EXPECT_EQ(JoinInside("/data", std::string_view("a\0b", 3)), std::nullopt);
    EXPECT_TRUE(IsPlainFileName("战队 1.chat"));
    for (const char* name : {"", ".", "..", "a/b", "a\\b", "a\tb"})
        EXPECT_FALSE(IsPlainFileName(name)) << name;
}

TEST(Paths, AFileIsReplacedWholeOrNotAtAll) {
    TempFolder folder;
    const std::string path = folder.path + "/file";
    EXPECT_TRUE(WriteFileAside(path, "old and longer"));
    EXPECT_TRUE(WriteFileAside(path, "new"));
    EXPECT_EQ(ReadWholeFile(path), "new");

    // Something in the way of the text written aside.
    std::filesystem::create_directories(path + ".new/x");
    EXPECT_FALSE(WriteFileAside(path, "newest"));
    EXPECT_EQ(ReadWholeFile(path), "new");
    EXPECT_EQ(ReadWholeFile(folder.path + "/other"), std::nullopt);
}
