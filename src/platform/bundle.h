#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace VoBase {

// A set of assets: a folder while developing, an archive when packed. An asset goes by its file's name, with or without
// the extension, wherever in the bundle the file lies: "Load" is "Load.xml". It also goes by its whole path.
class Bundle {
public:
    using Contents = std::map<std::string, std::string>;  // the bytes of each file, by its path

    // Null if there is no such folder or archive, or if it unpacks to more than any bundle needs: 32 MB for a file,
    // 256 MB for all, 16 levels of folders, some thousand files.
    static std::unique_ptr<Bundle> Open(const std::string& path);
    // The bytes of an archive. They depend on nothing but the contents, because an update compares their digests.
    static std::string Pack(const Contents& contents);

    Bundle(const Bundle&) = delete;
    Bundle& operator=(const Bundle&) = delete;
    ~Bundle();

    bool Has(std::string_view asset) const { return m_files.contains(asset); }
    std::optional<std::string> ReadText(std::string_view asset) const;
    const std::vector<std::string>& Paths() const { return m_paths; }  // of all files, sorted

private:
    explicit Bundle(std::string path) : m_path(std::move(path)) {}
    bool Index(const std::string& folder, int depth);

    std::string m_path;
    std::map<std::string, std::string, std::less<>> m_files;  // by asset name, the path to read
    std::vector<std::string> m_paths;
    int64_t m_size = 0;  // of all files, unpacked
};

}  // namespace VoBase
