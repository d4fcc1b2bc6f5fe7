/*
 * Opens a folder or a zip archive as a bundle and reads files from it by name, then packs archives
 * and reads them back. The rest are archives altered by hand, which Open has to refuse from what
 * their directory claims. The bundles are real files in a temporary folder, since Open takes a
 * path.
 */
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
    // The file lies in a subfolder and has a dot in its own name. Its bare name finds it
    // nevertheless, with or without the ending.
    EXPECT_EQ(tables->ReadText("language.v2"), "text");
    EXPECT_EQ(tables->ReadText("language.v2.csv"), "text");
    // scheme.ab does exist one folder up, so this shows that a name can't lead out of the bundle.
    EXPECT_EQ(tables->ReadText("../scheme.ab"), std::nullopt);
    EXPECT_EQ(scheme->ReadText("Load"), "<root/><root/><root/><root/><root/>");

    // Another user of the same bundle may close it.
    Bundle::Open(folder.path + "/scheme.ab").reset();
    EXPECT_TRUE(scheme->ReadText("Load.xml"));

    // Once it is closed, the file may be replaced.
    scheme.reset();
    std::string damaged = StringUtil::Base64ToCommonString(archive);
    // Offset 40 lies behind the 30 fixed bytes of the entry's header and the 8 of the name
    // Load.xml. The archive's directory at the end stays whole, so Open still succeeds and only
    // the reading fails.
    damaged[40] = '\xFF';
    WriteFileAside(folder.path + "/scheme.ab", damaged);
    EXPECT_EQ(Bundle::Open(folder.path + "/scheme.ab")->ReadText("Load"), std::nullopt);
    WriteFileAside(folder.path + "/scheme.ab", "no archive");
    EXPECT_FALSE(Bundle::Open(folder.path + "/scheme.ab"));
    EXPECT_FALSE(Bundle::Open(folder.path + "/missing"));
}

TEST(Bundle, ReadsWhatItPacked) {
    TempFolder folder;
    // An empty file and one whose size doesn't fit into 16 bits are the edges here. The paths come
    // back sorted.
    const Bundle::Contents contents{{"b/Check.txt", "123456789"}, {"a.txt", ""}, {"c.bin", std::string(70000, '\0')}};
    const std::string packed = Bundle::Pack(contents);
    // A zip archive stores the CRC-32 of each file with the low byte first. Finding this value
    // proves the checksum against an outside number, which reading back with the same code could
    // not.
    EXPECT_NE(packed.find(LowByteFirst(0xcbf43926, 4)), packed.npos) << "the published checksum of 123456789";
    WriteFileAside(folder.path + "/packed.ab", packed);
    const auto bundle = Bundle::Open(folder.path + "/packed.ab");
    ASSERT_TRUE(bundle);
    EXPECT_EQ(bundle->Paths(), (std::vector<std::string>{"a.txt", "b/Check.txt", "c.bin"}));
    for (const auto& [path, bytes] : contents)
        EXPECT_EQ(bundle->ReadText(path), bytes);
}

TEST(Bundle, RefusesArchivesThatWouldFillTheMemoryOrHang) {
    // Packs empty files, then overwrites the unpacked size in each entry of the archive's
    // directory. Such an entry starts with PK\1\2 and has that size 24 bytes in. So the archive
    // stays tiny and only claims to be large.
    const auto claiming = [](int files, uint32_t size) {
        Bundle::Contents contents;
        for (int index = 0; index < files; ++index)
            contents[std::to_string(index)] = "";
        std::string packed = Bundle::Pack(contents);
        for (size_t entry = 0; (entry = packed.find("PK\1\2", entry + 1)) != packed.npos;)
            packed.replace(entry + 24, 4, LowByteFirst(size, 4));
        return packed;
    };
    const auto nested = [](int depth) {
        std::string path;
        for (int level = 0; level < depth; ++level)
            path += "a/";
        return Bundle::Pack({{path + "file", ""}});
    };
    TempFolder folder;
    const auto opens = [path = folder.path + "/bomb.ab"](const std::string& packed) {
        return WriteFileAside(path, packed) && Bundle::Open(path);
    };
    // Eight files of 30 MiB claim 240 MiB and pass, while nine claim 270 and don't. A single file
    // of 40 MiB is refused too, so there is one limit for a file and another for the sum.
    EXPECT_TRUE(opens(claiming(8, 30 << 20)));
    EXPECT_FALSE(opens(claiming(9, 30 << 20)));
    EXPECT_FALSE(opens(claiming(1, 40 << 20)));
    // Sixteen folders above a file are the deepest that opens.
    EXPECT_TRUE(opens(nested(16)));
    EXPECT_FALSE(opens(nested(17)));
    EXPECT_FALSE(opens(nested(30000)));
    EXPECT_TRUE(opens(claiming(1000, 0)));
    // These entries claim no bytes at all, so it is their number that is refused.
    EXPECT_FALSE(opens(claiming(11000, 0)));

    std::string link = Bundle::Pack({{"link", "b/.x"}});
    const size_t entry = link.find("PK\1\2");
    link[entry + 5] = 3;  // made on Unix
    // The upper half of an entry's external attributes, 40 bytes in, holds the Unix mode. 0120777
    // is a symbolic link, whose content is the path it leads to.
    link.replace(entry + 40, 2, LowByteFirst(0120777, 2));
    EXPECT_FALSE(opens(link));
}
