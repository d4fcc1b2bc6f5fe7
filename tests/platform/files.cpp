#include "platform/files.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "support/temp_folder.h"

using namespace VoBase;

TEST(Files, AreReplacedWholeOrNotAtAll) {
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
    EXPECT_EQ(ReadWholeFile(folder.path), std::nullopt) << "a folder is no file";
}
