/*
 * Works on real files in a temporary folder: replacing a file, claiming a folder, listing, moving
 * and deleting. WriteFileAside writes to a neighbour called `.new` and puts it over the old file
 * only when it is complete, so the tests make it fail by blocking that neighbour.
 */
#include "platform/files.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "support/temp_folder.h"

using namespace VoBase;

TEST(Files, AreReplacedWholeOrNotAtAll) {
    TempFolder folder;
    const std::string path = folder.path + "/file";
    EXPECT_TRUE(WriteFileAside(path, "old and longer"));
    // The shorter text comes second, so a rest of the longer one would show.
    EXPECT_TRUE(WriteFileAside(path, "new"));
    EXPECT_EQ(ReadWholeFile(path), "new");
    EXPECT_TRUE(WriteFileAside(folder.path + "/deleted/file", "new"));

    // Something in the way of the text written aside.
    std::filesystem::create_directories(path + ".new/x");
    // This holds only if the write fails and the disk isn't blamed for it. A folder with something
    // in it can't be overwritten by a file.
    EXPECT_FALSE(WriteFileAside(path, "newest") || IsDiskFull());
    std::filesystem::remove_all(path + ".new");
    // On Linux each write to /dev/full fails for lack of space, so the link plays a full disk. The
    // old text must survive both failures.
    std::filesystem::create_symlink("/dev/full", path + ".new");
    EXPECT_TRUE(!WriteFileAside(path, "newest") && IsDiskFull());
    EXPECT_EQ(ReadWholeFile(path), "new");
    EXPECT_EQ(ReadWholeFile(folder.path + "/other"), std::nullopt);
    EXPECT_EQ(ReadWholeFile(folder.path), std::nullopt) << "a folder is no file";
}

TEST(Files, OfAFolderBelongToWhoeverClaimsItFirst) {
    const TempFolder folder;
    EXPECT_TRUE(ClaimFolder(folder.path));
    // A second claim fails even within the same process. A folder that doesn't exist yet can be
    // claimed as well.
    EXPECT_FALSE(ClaimFolder(folder.path));
    EXPECT_TRUE(ClaimFolder(folder.path + "/missing"));
}

TEST(Files, AreListedMovedAndDeleted) {
    TempFolder folder;
    const std::string inner = folder.path + "/a/b";
    // MakeFolder creates the parents too, and a folder that is already there counts as success.
    // folder.ab fits the pattern below but must not be listed, being a folder.
    ASSERT_TRUE(MakeFolder(inner + "/folder.ab") && MakeFolder(inner));
    for (const char* name : {"z.ab", "[1].ab", "m.ab", "m.abc", "1.ab"})
        WriteFileAside(inner + "/" + name, name);
    using Names = std::vector<std::string>;
    EXPECT_EQ(ListFiles(inner, "*.ab"), (Names{"1.ab", "[1].ab", "m.ab", "z.ab"}));
    EXPECT_EQ(ListFiles(inner, "?.ab?"), Names{"m.abc"});
    // Brackets stand for themselves. Read as a set of characters, this pattern would find 1.ab
    // instead.
    EXPECT_EQ(ListFiles(inner, "[1]*"), Names{"[1].ab"});
    EXPECT_EQ(ListFiles(folder.path + "/missing"), std::nullopt);
    EXPECT_FALSE(MakeFolder(inner + "/z.ab"));

    EXPECT_TRUE(MoveFileOver(inner + "/m.ab", inner + "/z.ab"));
    // The first move took m.ab away, so there is nothing left to move. Each file holds its own
    // first name, which shows whose content z.ab has now.
    EXPECT_FALSE(MoveFileOver(inner + "/m.ab", inner + "/z.ab"));
    EXPECT_EQ(ReadWholeFile(inner + "/z.ab"), "m.ab");

    // Deleting what is already gone succeeds, so a caller may repeat it. A folder is refused by
    // DeleteFile and needs DeleteTree.
    EXPECT_TRUE(DeleteFile(inner + "/z.ab") && DeleteFile(inner + "/z.ab"));
    EXPECT_FALSE(IsFile(inner + "/z.ab"));
    EXPECT_FALSE(DeleteFile(inner));
    EXPECT_TRUE(DeleteTree(folder.path + "/a") && DeleteTree(folder.path + "/a"));
    EXPECT_FALSE(IsFolder(folder.path + "/a"));
}
