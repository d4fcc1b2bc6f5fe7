/*
 * Tests how a version file is read, what the packer writes, which update addresses are accepted
 * and how a download size is shown. Most cases build a short XML text in memory and load it into a
 * VersionScheme. Others compare the build's own update folder with the packaged bundles, so they
 * need a finished build on disk.
 */
#include <gtest/gtest.h>

#include "app/version/download_status.h"
#include "app/version/version.h"
#include "app/version/version_scheme.h"
#include "game_folder.h"
#include "packer/update_folder.h"
#include "platform/bundle.h"
#include "support/temp_folder.h"

namespace VoApp {
namespace {

using namespace VoBase;

// Both arguments go in as raw XML, so a test can pass broken entries too.
std::string VersionFileWith(const std::string& version, const std::string& files = "") {
    return "<root><version>" + version + "</version><files>" + files + "</files></root>";
}

TEST(VersionFile, KeepsItsOrderAndTheFirstOfTwoEntries) {
    VersionScheme list;
    // The element's name doesn't matter: `any` is listed like `f`. The second z.ab is dropped, so
    // MD5 "1" stays and "3" counts as different below.
    ASSERT_TRUE(list.LoadXML(VersionFileWith("1.2.1000", R"(<f n="z.ab" p="ddab/ui" m="1" s="7"/>
        <any n="a.ab" p="ddab/emoji" m="2"/><f n="z.ab" p="ddab/ui" m="3"/>)")));
    // 1 * 1,000,000 + 2 * 1,000 + 1,000 = 1,003,000, the same number as for 1.3.0. The pack check
    // version leaves out the last part.
    EXPECT_EQ(list.mVersion, 1'003'000u);
    EXPECT_EQ(list.mPackCheckVersion, 1'002'000u);
    ASSERT_EQ(list.mDataList.size(), 2u);
    EXPECT_EQ(list.mDataList[0].nSize, 7u);
    EXPECT_EQ(list.mDataList[1].nSize, 0u);
    // Name, folder and MD5 must all match; a name that isn't listed counts as different.
    EXPECT_FALSE(list.IsDiff({"z.ab", "ddab/ui", "1"}));
    EXPECT_TRUE(list.IsDiff({"z.ab", "ddab/ui", "3"}));
    EXPECT_TRUE(list.IsDiff({"z.ab", "ddab/misc", "1"}));
    EXPECT_TRUE(list.IsDiff({"b.ab", "ddab/ui", "1"}));
}

TEST(VersionFile, IsRefusedWholeIfAnythingIsWrong) {
    std::vector<std::string> texts{"", "<html/>", "<root><version>1.2.3</version></root>", "<root><files/></root>"};
    // 4295.0.0 would be 4,295,000,000, above the 32-bit limit of 4,294,967,295.
    for (const char* version : {"", "1.2", "1.2.x", "1.-2.3", "4295.0.0"})
        texts.push_back(VersionFileWith(version));
    // Each bad entry follows a good one, so the empty list checked below shows that entries read
    // earlier are not kept.
    for (const char* entry : {"n='a.ab' p='ddab'", "n='a.ab' p='/tmp'", "n='a.ab' p='ddab/ui/..'", "n='a.ab'",
                              "n='../a.ab' p='ddab/ui'", "n='a.xml' p='ddab/ui'", "n='a.ab' p='ddab/ui' s='-1'"})
        texts.push_back(VersionFileWith("1.2.3", Format("<f n='good.ab' p='ddab/ui'/><f {0}/>", entry)));
    for (const std::string& text : texts) {
        VersionScheme list;
        EXPECT_FALSE(list.LoadXML(text)) << text;
        EXPECT_TRUE(list.mDataList.empty()) << text;
    }
}

TEST(VersionFile, OfTheBuildListsEveryPackagedBundle) {
    const std::string text = ReadWholeFile(UpdateFolder() + "/version.xml").value();
    EXPECT_EQ(Bundle::Open(PackagedPrefix() + "ddab/version.ab")->ReadText("version"), text);
    VersionScheme list;
    ASSERT_TRUE(list.LoadXML(text));
    for (const auto& file : std::filesystem::recursive_directory_iterator(PackagedPrefix())) {
        const std::string name = file.path().filename();
        // version.ab holds the list itself, so the list can't contain its MD5.
        if (!name.ends_with(".ab") || name == "version.ab") continue;
        ASSERT_TRUE(list.Find(name)) << name;
        EXPECT_TRUE(list.CheckMD5(name, file.path())) << name;
        EXPECT_TRUE(list.CheckMD5(name, UpdateFolder() + "/" + list.Find(name)->RelativePath())) << name;
        EXPECT_EQ(list.Find(name)->nSize, file.file_size()) << name;
    }
}

// The first round packs an empty folder, the second a single same.ab. Only the second same.ab, in
// another folder, makes packing fail: files are looked up by name alone, so a client would keep
// just one of the two.
TEST(VersionFile, IsNotMadeForWhatAClientWouldMisread) {
    const TempFolder folder;
    const std::string update = folder.path + "/update";
    EXPECT_ANY_THROW(PackVersion("1.2.1000", folder.path, update));
    for (const std::string kind : {"/ddab/ui", "/ddab/misc"}) {
        EXPECT_NO_THROW(PackVersion("1.2.3", folder.path, update));
        MakeFolder(folder.path + kind);
        WriteFileAside(folder.path + kind + "/same.ab", "");
    }
    EXPECT_ANY_THROW(PackVersion("1.2.3", folder.path, update));
}

TEST(UpdateAddress, IsHttpsOrOnThisMachine) {
    for (const char* url : {"https://a.example/x", "http://localhost/x", "http://127.0.0.1:80/x", "http://[::1]:80"})
        EXPECT_TRUE(IsSafeUpdateAddress(url)) << url;
    for (const char* url : {"", "http://a.example/localhost", "http://localhost.example/x", "http://127.0.0.10/x",
                            "http://localhost:80@a.example/x", "localhost/x", "file:///x"})
        EXPECT_FALSE(IsSafeUpdateAddress(url)) << url;
}

TEST(UpdateSize, IsInMegabytesAboveOne) {
    // Exactly one megabyte is still given in kilobytes: 1,048,576 / 1,024 = 1,024. The next size,
    // 1,572,864 bytes, is 1.5 megabytes.
    EXPECT_EQ(VersionStatusDownload::GetSizeStr(1 << 20), "(1,024.00KB)");
    EXPECT_EQ(VersionStatusDownload::GetSizeStr(3 << 19), "(1.50MB)");
}

}  // namespace
}  // namespace VoApp
