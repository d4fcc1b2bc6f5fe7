#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "scheme/display/resources.h"

namespace VoMedia {

using VoScheme::SScpResLoad;
using VoScheme::VoResPathType;

// Says in which file each resource lies: its row's prefix, folder and bundle. It loads nothing. The resource table
// hands it the rows; those of the scripts and of the tables themselves are built in.
//
// Rows are shared, so whoever holds one sees that Update2DL has moved it to the downloaded copy. Rows that are
// registered afterwards lie where the table says: the hot update calls Update2DL again after each load of the tables.
class VoResPathFinder final : public VoScheme::IResPathFinder {
public:
    static constexpr uint32_t LUA_BUNDLE_ID = 1;

    static VoResPathFinder& Instance();

    // Takes the prefixes from ApplicationDataPath and PersistentFolder, and makes this the finder of the tables.
    bool Init();
    void Clear();  // only the two built-in rows remain, and lie in the package again

    bool SetPath(const SScpResLoad& scp) override;
    std::shared_ptr<const SScpResLoad> GetPathInfo(uint32_t nID) const;  // null for an unknown id
    std::optional<std::string> GetPath(uint32_t nID) const override;
    std::string GetPath(const SScpResLoad& scp) const;
    const std::string& GetPathPrefix(VoResPathType type) const;

    // These move all rows of a bundle, or one row, to the persistent folder.
    void Update2DL(const std::string& szABName);
    void Update2DL(uint32_t nID);

    // How the log names a resource: "Lua", "Scp", or its kind and name, as in "Audio_kick". An unknown id is a number.
    std::string VoResID(uint32_t nID) const;

private:
    using Row = std::shared_ptr<SScpResLoad>;

    std::array<std::string, static_cast<size_t>(VoResPathType::Max)> m_szPathPrefix;
    std::unordered_map<uint32_t, Row> m_PathList;
    std::unordered_map<std::string, std::vector<Row>> m_PathCacheList;  // by the bundle's name
    std::string m_szLuaABName;
};

}  // namespace VoMedia
