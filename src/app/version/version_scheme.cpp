/*
 * Parses a version file into a list of bundles and tells whether another list's entry or a file on
 * disk differs from it. LoadXML clears the object, lets Read fill it and clears it again on a
 * CellError, so no half-read list is left behind. mDataList holds the entries and m_indexByName
 * maps each name to its position there; Add keeps the two in step, and Find relies on that.
 */
#include "app/version/version_scheme.h"

#include <optional>
#include <utility>

#include "base/log.h"
#include "base/math/md5.h"
#include "base/paths.h"
#include "base/resource_kinds.h"
#include "base/text/convert.h"
#include "base/text/xml.h"
#include "platform/files.h"
#include "scheme/reading/attributes.h"

namespace VoApp {

using namespace VoBase;

namespace {

bool IsBundleFolder(std::string_view folder) {
    // The whole string must match, so a path that only begins with a bundle folder doesn't pass.
    for (int32_t kind = 0; kind < static_cast<int32_t>(KyResType::Max); ++kind)
        if (folder == G::GET_RES_PATH_EXTEND(static_cast<KyResType>(kind))) return true;
    return false;
}

SScpVersion ReadVersionEntry(const VoXMLReader& reader, pugi::xml_node element) {
    SScpVersion entry{reader.GetString(element, "n"), reader.GetString(element, "p"), reader.GetString(element, "m"),
                      reader.GetUInt(element, "s")};
    if (!IsPlainFileName(entry.szName) || !entry.szName.ends_with(".ab"))
        reader.Refuse(element, "n", "a bare name that ends in .ab", entry.szName);
    if (!IsBundleFolder(entry.szPath)) reader.Refuse(element, "p", "one of the bundle folders", entry.szPath);
    return entry;
}

}  // namespace

bool VersionScheme::LoadXML(std::string text) {
    *this = {};
    try {
        Read(std::move(text));
        return true;
    } catch (const CellError& error) {
        TRACE::LogError("VersionScheme::LoadXML {0}", error.what());
        *this = {};
        return false;
    }
}

void VersionScheme::Read(std::string text) {
    VoXMLReader reader;
    reader.Load("version", std::move(text), 0);
    mVersionStr = reader.GetString(VoScheme::Element(reader, reader.mRootNode, "version"));
    // The parts are views into mVersionStr, which must not change while they are in use.
    const std::vector<std::string_view> parts = Split(mVersionStr, '.');
    if (parts.size() < 3) throw CellError("a version like 1.2.3", mVersionStr);
    // Widened to 64 bits so that a version that is too large reaches the range check instead of
    // wrapping: 5000.0.0 gives 5000000000, above UINT32_MAX. For 1.2.3, release is 1002000 and
    // mVersion 1002003. Parts after the third are ignored.
    const auto part = [&](size_t index) -> int64_t { return ExpectNumber<uint32_t>(parts[index]); };
    const int64_t release = part(0) * 1'000'000 + part(1) * 1'000;
    ExpectWithin(release + part(2), {0, UINT32_MAX}, "version");
    mPackCheckVersion = static_cast<uint32_t>(release);
    mVersion = static_cast<uint32_t>(release + part(2));

    for (const pugi::xml_node element : VoScheme::Element(reader, reader.mRootNode, "files").children())
        Add(ReadVersionEntry(reader, element));
}

// The first entry of a name wins; a later one is logged and dropped, and the file is still
// accepted. The size before push_back is the position that the entry is about to get.
void VersionScheme::Add(SScpVersion entry) {
    if (m_indexByName.emplace(entry.szName, mDataList.size()).second)
        mDataList.push_back(std::move(entry));
    else
        TRACE::LogError("VersionScheme::LoadXML Key Exist, Name={0}, Path={1}, MD5={2}", entry.szName, entry.szPath,
                        entry.szMD5);
}

const SScpVersion* VersionScheme::Find(std::string_view name) const {
    const auto found = m_indexByName.find(name);
    return found == m_indexByName.end() ? nullptr : &mDataList[found->second];
}

// nSize is not compared, so a change of size alone is no difference.
bool VersionScheme::IsDiff(const SScpVersion& entry) const {
    const SScpVersion* own = Find(entry.szName);
    return !own || own->szMD5 != entry.szMD5 || own->szPath != entry.szPath;
}

bool VersionScheme::CheckMD5(std::string_view name, const std::string& fullPath) const {
    const SScpVersion* entry = Find(name);
    // An entry without a digest must not match a file that can't be read.
    return !entry || (!entry->szMD5.empty() && GetMD5HashFromFile(fullPath) == entry->szMD5);
}

std::string GetMD5HashFromFile(const std::string& path) {
    if (const std::optional<std::string> bytes = ReadWholeFile(path)) return MD5::GetMd5String(*bytes);
    TRACE::LogError("GetMD5HashFromFile() fail,error:{0} can't be read", path);
    return {};
}

}  // namespace VoApp
