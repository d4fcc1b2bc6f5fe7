/*
 * Brings an update folder in line with the packaged bundles and stamps both with a version. The
 * bundles are read into memory and listed in an XML text with name, folder, MD5 and size. That one
 * text goes into the update folder as a plain file and into the packaged folder inside a bundle,
 * so the two agree. All reading and checking comes before the first change, so a malformed version
 * or a doubled name leaves both folders as they were.
 */
#include "packer/update_folder.h"

#include <filesystem>
#include <pugixml.hpp>
#include <set>
#include <sstream>
#include <stdexcept>

#include "base/math/md5.h"
#include "base/resource_kinds.h"
#include "base/text/convert.h"
#include "platform/bundle.h"
#include "platform/files.h"

namespace VoApp {

using namespace VoBase;
namespace fs = std::filesystem;

namespace {

// From 1000 on, a number would count as a step of the one before it.
void ExpectVersion(const std::string& version) {
    const std::vector<std::string_view> parts = Split(version, '.');
    if (parts.size() != 3) throw CellError("a version like 1.2.3", version);
    for (const std::string_view part : parts)
        ExpectWithin(ExpectNumber<uint32_t>(part, "version"), {0, 999}, "version");
}

void WriteWithFolder(const fs::path& path, std::string_view bytes) {
    if (!MakeFolder(path.parent_path()) || !WriteFileAside(path, bytes))
        throw std::runtime_error(path.string() + " can't be written");
}

// The bytes of each bundle, by a path like "ddab/misc/scheme.ab".
Bundle::Contents ReadBundlesBelow(const fs::path& root) {
    Bundle::Contents bundles;
    std::set<std::string> names;
    for (int32_t kind = 0; kind < static_cast<int32_t>(KyResType::Max); ++kind) {
        const fs::path folder = G::GET_RES_PATH_EXTEND(static_cast<KyResType>(kind));
        // A folder that is not there counts as empty, so the update folder need not exist before
        // the first run.
        for (const std::string& name : ListFiles(root / folder, "*.ab").value_or(std::vector<std::string>())) {
            // Names must differ across all kinds, even though the folders would keep the paths
            // apart.
            if (!names.insert(name).second) throw std::runtime_error("two bundles are named " + name);
            std::optional<std::string> bytes = ReadWholeFile(root / folder / name);
            if (!bytes) throw std::runtime_error(name + " can't be read");
            bundles[folder / name] = std::move(*bytes);
        }
    }
    return bundles;
}

std::string VersionFileText(const std::string& version, const Bundle::Contents& bundles) {
    pugi::xml_document document;
    pugi::xml_node root = document.append_child("root");
    root.append_child("version").text() = version.c_str();
    pugi::xml_node files = root.append_child("files");
    for (const auto& [path, bytes] : bundles) {
        pugi::xml_node file = files.append_child("f");
        file.append_attribute("n") = fs::path(path).filename().c_str();
        file.append_attribute("p") = fs::path(path).parent_path().c_str();
        file.append_attribute("m") = MD5::GetMd5String(bytes).c_str();
        file.append_attribute("s") = bytes.size();
    }
    std::ostringstream text;
    document.save(text, "    ", pugi::format_indent | pugi::format_no_declaration);
    return text.str();
}

}  // namespace

void PackVersion(const std::string& version, const std::string& packagedFolder, const std::string& updateFolder) {
    ExpectVersion(version);
    const Bundle::Contents bundles = ReadBundlesBelow(packagedFolder);
    const std::string text = VersionFileText(version, bundles);
    const fs::path update = updateFolder;

    // Removes bundles that are no longer packaged. The folder is read as a whole before the first
    // one is deleted.
    for (const auto& [path, bytes] : ReadBundlesBelow(update))
        if (!bundles.contains(path)) DeleteFile(update / path);
    // A missing file reads as no value, which differs from any bytes, so new and changed bundles
    // are written and equal ones stay untouched.
    for (const auto& [path, bytes] : bundles)
        if (ReadWholeFile(update / path) != bytes) WriteWithFolder(update / path, bytes);
    // Comes after the bundles, so that a run that fails on one of them doesn't leave a new list
    // naming files that are not there.
    WriteWithFolder(update / "version.xml", text);
    WriteWithFolder(fs::path(packagedFolder) / "ddab/version.ab", Bundle::Pack({{"version.xml", text}}));
}

}  // namespace VoApp
