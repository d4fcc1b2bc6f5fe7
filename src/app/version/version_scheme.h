#pragma once

// A version file: the version x.y.z of the content, and the digest of each of its bundles. docs/updates.md shows one.
// A higher z is a hot update, and a higher x or y needs a new program. The file may come from a server and its entries
// become paths, so it is refused whole if one of them could lead out of the bundle folders.

#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace VoApp {

struct SScpVersion {
    std::string RelativePath() const { return szPath + "/" + szName; }

    std::string szName;  // "scheme.ab"
    std::string szPath;  // "ddab/misc"
    std::string szMD5;   // in lower case
    uint32_t nSize = 0;  // in bytes; only shown
};

class VersionScheme {
public:
    // False, with the reason in the log and an empty list, if the text is no version file.
    bool LoadXML(std::string text);

    const SScpVersion* Find(std::string_view name) const;  // null if it isn't listed
    // Whether this list lacks the bundle, or has it with another digest or in another folder.
    bool IsDiff(const SScpVersion& entry) const;
    // Whether the file has the digest that is listed for the name. A name that isn't listed passes.
    bool CheckMD5(std::string_view name, const std::string& fullPath) const;

    std::string mVersionStr;             // as the file has it
    uint32_t mVersion = 0;               // x * 1000000 + y * 1000 + z
    uint32_t mPackCheckVersion = 0;      // the same without z
    std::vector<SScpVersion> mDataList;  // in the order of the file; each name once

private:
    void Read(std::string text);
    void Add(SScpVersion entry);

    std::map<std::string, size_t, std::less<>> m_indexByName;
};

// Empty, with an error in the log, if the file can't be read.
std::string GetMD5HashFromFile(const std::string& path);

}  // namespace VoApp
