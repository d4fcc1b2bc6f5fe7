/*
 * Turns resource ids into file paths, built from a prefix for the row's path type, its folder and
 * its bundle name. Each row is one shared object that stands in two tables, by id and by bundle
 * name. Moving a bundle's rows through the second table therefore shows in lookups through the
 * first. Init must run before paths are asked for, because it fills in the prefixes.
 */
#include "media/resource/path_finder.h"

#include "base/log.h"
#include "base/resource_kinds.h"
#include "base/text/enum_name.h"
#include "platform/files.h"
#include "scheme/manager.h"

namespace VoMedia {

using namespace VoBase;

VoResPathFinder& VoResPathFinder::Instance() {
    static VoResPathFinder finder;
    return finder;
}

bool VoResPathFinder::Init() {
    // The order must match the numbers of VoResPathType, because GetPathPrefix uses the type as an
    // index.
    m_szPathPrefix = {"", ApplicationDataPath() + "!assets/", PersistentFolder() + "/"};
    for (const std::string& prefix : m_szPathPrefix)
        TRACE::LogWarning(prefix);
    constexpr bool is64Bit = sizeof(void*) == 8;
    m_szLuaABName = is64Bit ? "internel_gc64.ab" : "internel_x86.ab";
    TRACE::LogWarning(is64Bit ? "Current CPU [64Bit]" : "Current CPU [32Bit]");
    // Clear registers the script bundle under m_szLuaABName, so the name must be set by now.
    Clear();
    VoScheme::SchemeManager::Instance().mResPathFinder = this;
    return true;
}

void VoResPathFinder::Clear() {
    m_PathList.clear();
    m_PathCacheList.clear();
    const auto addBuiltIn = [this](uint32_t nID, const std::string& szABName) {
        SetPath({.nID = nID, .nPathType = VoResPathType::Streaming, .szPathExtend = "ddab/misc", .szABName = szABName});
    };
    addBuiltIn(LUA_BUNDLE_ID, m_szLuaABName);
    addBuiltIn(SCHEME_BUNDLE_ID, "scheme.ab");
}

bool VoResPathFinder::SetPath(const SScpResLoad& scp) {
    const Row row = std::make_shared<SScpResLoad>(scp);
    // The first row for an id wins. A second one is refused before it reaches the bundle's list,
    // so both tables hold the same rows.
    if (!m_PathList.emplace(scp.nID, row).second) return false;
    m_PathCacheList[scp.szABName].push_back(row);
    return true;
}

std::shared_ptr<const SScpResLoad> VoResPathFinder::GetPathInfo(uint32_t nID) const {
    const auto found = m_PathList.find(nID);
    return found == m_PathList.end() ? nullptr : found->second;
}

std::optional<std::string> VoResPathFinder::GetPath(uint32_t nID) const {
    const auto row = GetPathInfo(nID);
    return row ? std::optional(GetPath(*row)) : std::nullopt;
}

std::string VoResPathFinder::GetPath(const SScpResLoad& scp) const {
    // No slash is put after the prefix, which has to bring its own: "data/", "ddab/misc" and
    // "scheme.ab" give "data/ddab/misc/scheme.ab".
    return Format("{0}{1}/{2}", GetPathPrefix(scp.nPathType), scp.szPathExtend, scp.szABName);
}

const std::string& VoResPathFinder::GetPathPrefix(VoResPathType type) const {
    // A type beyond the array, such as Max, throws std::out_of_range.
    return m_szPathPrefix.at(static_cast<size_t>(type));
}

void VoResPathFinder::Update2DL(const std::string& szABName) {
    const auto found = m_PathCacheList.find(szABName);
    if (found == m_PathCacheList.end()) return;
    for (const Row& row : found->second)
        row->nPathType = VoResPathType::Persistent;
}

void VoResPathFinder::Update2DL(uint32_t nID) {
    const auto found = m_PathList.find(nID);
    // Other rows of the same bundle keep their place, unlike with the overload that takes a
    // bundle's name.
    if (found != m_PathList.end()) found->second->nPathType = VoResPathType::Persistent;
}

std::string VoResPathFinder::VoResID(uint32_t nID) const {
    if (nID == LUA_BUNDLE_ID) return "Lua";
    if (nID == SCHEME_BUNDLE_ID) return "Scp";
    const auto row = GetPathInfo(nID);
    const KyResType kind = G::ResTypeOf(nID);
    // A known row whose kind is Max is also shown as a number, since there is no kind to name.
    return row && kind != KyResType::Max ? EnumName<0, 16>(kind) + "_" + row->szName : std::to_string(nID);
}

}  // namespace VoMedia
