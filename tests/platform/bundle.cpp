#include "platform/bundle.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "base/text/convert.h"
#include "support/temp_folder.h"

using namespace VoBase;

namespace {

// Holds "Load.xml".
constexpr const char* archive =
    "UEsDBBQAAAAIAAAAIQCfSykoDAAAACMAAAAIAAAATG9hZC54bWyzKcrPL9G3s8FDAQBQSwECFAMUAAAACAAAACEAn0spKAwAAAAjAAAACAAAAAAAAA"
    "AAAAAAgAEAAAAATG9hZC54bWxQSwUGAAAAAAEAAQA2AAAAMgAAAAAA";

}  // namespace

TEST(Bundle, OpensFoldersAndArchivesSideBySide) {
    TempFolder folder;
    std::filesystem::create_directories(folder.path + "/tables/text");
    WriteFileAside(folder.path + "/tables/Load.xml", "<folder/>");
    WriteFileAside(folder.path + "/tables/text/language.v2.csv", "text");
    WriteFileAside(folder.path + "/scheme.ab", StringUtil::Base64ToCommonString(archive));

    auto tables = Bundle::Open(folder.path + "/tables");
    auto scheme = Bundle::Open(folder.path + "/scheme.ab");
    ASSERT_TRUE(tables && scheme);
    EXPECT_EQ(tables->ReadText("Load"), "<folder/>");
    EXPECT_EQ(tables->ReadText("language.v2"), "text");
    EXPECT_EQ(tables->ReadText("language.v2.csv"), "text");
    EXPECT_EQ(tables->ReadText("../scheme.ab"), std::nullopt);
    EXPECT_EQ(scheme->ReadText("Load"), "<root/><root/><root/><root/><root/>");

    // Another user of the same bundle may close it.
    Bundle::Open(folder.path + "/scheme.ab").reset();
    EXPECT_TRUE(scheme->ReadText("Load.xml"));

    // Once it is closed, the file may be replaced.
    scheme.reset();
    std::string damaged = StringUtil::Base64ToCommonString(archive);
    damaged[40] = '\xFF';
    WriteFileAside(folder.path + "/scheme.ab", damaged);
    EXPECT_EQ(Bundle::Open(folder.path + "/scheme.ab")->ReadText("Load"), std::nullopt);
    WriteFileAside(folder.path + "/scheme.ab", "no archive");
    EXPECT_FALSE(Bundle::Open(folder.path + "/scheme.ab"));
    EXPECT_FALSE(Bundle::Open(folder.path + "/missing"));
}
