#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

namespace VoBase {

// A set of assets: a folder while developing, an archive when packed. An asset goes by its file's name, with or without
// the extension, wherever in the bundle the file lies: "Load" is "Load.xml". It also goes by its whole path.
class Bundle {
public:
    // Null if there is no such folder or archive.
    static std::unique_ptr<Bundle> Open(const std::string& path);

    Bundle(const Bundle&) = delete;
    Bundle& operator=(const Bundle&) = delete;
    ~Bundle();

    std::optional<std::string> ReadText(std::string_view asset) const;

private:
    explicit Bundle(std::string path) : m_path(std::move(path)) {}
    void Index(const std::string& folder);

    std::string m_path;
    std::map<std::string, std::string, std::less<>> m_files;  // by asset name, the path to read
};

}  // namespace VoBase
