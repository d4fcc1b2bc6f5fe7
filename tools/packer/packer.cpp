#include "packer/packer.h"

#include <algorithm>
#include <filesystem>
#include <set>
#include <stdexcept>

#include "base/paths.h"
#include "base/text/convert.h"
#include "base/text/csv.h"
#include "engine/assets/assets.h"
#include "engine/assets/element.h"
#include "engine/render/png_file.h"
#include "engine/sound/audio_clip.h"
#include "packer/portrait.h"
#include "packer/recipe.h"
#include "platform/files.h"

namespace VoEngine {

namespace {

namespace fs = std::filesystem;

struct ResourceRow {
    uint32_t id = 0;
    std::string name;
    bool isBuiltIn = false;
    std::string folder;  // like "ddab/audio"
    std::string bundle;  // with its folder
    std::vector<uint32_t> dependencies;
    std::set<std::string> needs;  // the files of its asset and of all that this names, but for the built-in ones
};
using ResourceRows = std::map<uint32_t, ResourceRow>;

[[noreturn]] void RefuseRow(const ResourceRow& row, std::string_view why) {
    throw std::runtime_error(Format("resource {0} ({1}): {2}", row.id, row.name, why));
}

ResourceRows ReadResourceRows(const std::string& tableFile) {
    enum Column { ID, Name, PathType, Folder, BundleName, IsSingle, Dependencies };
    const std::optional<std::string> text = ReadWholeFile(tableFile);
    CSVReader table;
    if (!text || !table.Load(tableFile, *text, 0)) throw std::runtime_error(tableFile + " can't be read");
    ResourceRows rows;
    for (int32_t line = 0; line < table.mRowCount; ++line) {
        ResourceRow row{table.GetUInt(line, ID), std::string(table.GetString(line, Name)),
                        table.GetByte(line, PathType) == 0, std::string(table.GetString(line, Folder))};
        row.bundle = row.folder + "/" + std::string(table.GetString(line, BundleName));
        if (!StaysInside(row.bundle)) RefuseRow(row, "its bundle lies outside the game's folder");
        for (const std::string_view item : Split(table.GetString(line, Dependencies), ';'))
            if (!item.empty()) row.dependencies.push_back(ToNumber<uint32_t>(item).value_or(0));
        if (!rows.emplace(row.id, row).second) RefuseRow(row, "its id stands twice");
    }
    return rows;
}

// A recipe is packed as its samples and a portrait as its picture. All other files are packed as they are.
std::string PackedNameOf(fs::path file) {
    if (file.extension() == ".sound") file.replace_extension(".wav");
    if (file.extension() == ".portrait") file.replace_extension(".png");
    return file.filename();
}

// The files below the asset folder, by the names that they have in a bundle. It notes which of them are read.
class ContentFiles final : public AssetSource {
public:
    explicit ContentFiles(std::string folder) : m_folder(std::move(folder)) {
        for (const auto& entry : fs::recursive_directory_iterator(m_folder)) {
            if (!entry.is_regular_file()) continue;
            const auto [other, isNew] = m_paths.emplace(PackedNameOf(entry.path()), entry.path());
            if (!isNew)
                throw std::runtime_error(Format("{0} and {1} share a name", other->second, entry.path().string()));
            // The game looks among the built-in resources before other bundles, and would find that file instead.
            if (TheAssets().HasBuiltInFile(other->first))
                throw std::runtime_error(Format("{0} and a built-in file share a name", other->second));
        }
    }

    std::set<std::string> NeedsOf(const ResourceRow& row) {
        DestroyLoaded();  // what is loaded already would not be read, and so not be noted
        m_noted.clear();
        const fs::path folder = fs::path(m_folder) / fs::path(row.folder).filename();
        if (LoadFrom(folder, row.name)) return m_noted;
        for (const auto& [name, path] : m_paths)
            LoadFrom(folder / row.name, fs::path(name).stem());
        return m_noted;
    }

    const std::string& BytesOf(const std::string& name) {
        if (const auto found = m_bytes.find(name); found != m_bytes.end()) return found->second;
        const fs::path path = m_paths.at(name);
        return m_bytes[name] = path.filename() == name ? WholeFile(path) : MakeFileOf(path);
    }

private:
    static std::string WholeFile(const std::string& path) {
        std::optional<std::string> bytes = ReadWholeFile(path);
        if (!bytes) throw std::runtime_error(path + " can't be read");
        return std::move(*bytes);
    }

    // Loads the assets of all kinds that have this name and lie below the folder. False if there is none.
    bool LoadFrom(const fs::path& folder, const std::string& name) {
        bool isFound = false;
        for (const AssetForm& form : FormsOfAllKinds()) {
            const auto file = m_paths.find(name + form.ending);
            if (file != m_paths.end() && file->second.starts_with(folder.string() + "/"))
                isFound = FindAsset(name, {form}) || isFound;
        }
        return isFound;
    }

    // What a recipe builds on, or a portrait shows, is not needed beside the file that is made of it.
    std::string MakeFileOf(const fs::path& source) {
        const std::set<std::string> noted = m_noted;
        const std::string name = source.stem();
        std::string bytes = source.extension() == ".sound" ? AudioClip::FileOf(FindAsset<SoundRecipe>(name)->Samples())
                                                           : PngFileOf(FindAsset<Portrait>(name)->Take());
        m_noted = noted;
        return bytes;
    }

    std::optional<std::string> ReadFile(const std::string& fileName) override {
        const auto file = m_paths.find(PackedNameOf(fileName));
        if (file == m_paths.end()) return std::nullopt;
        if (file->first != fileName) return WholeFile(file->second);
        m_noted.insert(fileName);
        return BytesOf(fileName);
    }

    std::string m_folder;
    std::map<std::string, std::string> m_paths;
    Bundle::Contents m_bytes;
    std::set<std::string> m_noted;
};

void CollectDependencies(const ResourceRows& rows, const ResourceRow& row, std::set<uint32_t>& found) {
    for (const uint32_t id : row.dependencies) {
        if (!rows.contains(id)) RefuseRow(row, "it depends on a row that is not there");
        if (found.insert(id).second) CollectDependencies(rows, rows.at(id), found);
    }
}

// The files that are sure to be open once the row's dependencies are. Another row of their bundles counts only if it
// has no dependencies itself, because those need not be open.
std::set<std::string> ProvidedFor(const ResourceRows& rows, const ResourceRow& row) {
    std::set<uint32_t> dependencies;
    CollectDependencies(rows, row, dependencies);
    if (dependencies.contains(row.id)) RefuseRow(row, "it depends on itself");
    std::set<std::string> provided;
    for (const uint32_t dependency : dependencies) {
        for (const auto& [id, other] : rows)
            if (id == dependency || (other.bundle == rows.at(dependency).bundle && other.dependencies.empty()))
                provided.insert(other.needs.begin(), other.needs.end());
    }
    return provided;
}

}  // namespace

PackedContent PackContent(const std::string& tableFile, const std::string& assetFolder) {
    ResourceRows rows = ReadResourceRows(tableFile);
    ContentFiles files(assetFolder);
    PackedContent packed;
    for (auto& [id, row] : rows) {
        if (!row.isBuiltIn) row.needs = files.NeedsOf(row);
        const bool isThere = row.isBuiltIn ? TheAssets().LoadBuiltIn(row.bundle) != nullptr : !row.needs.empty();
        if (!isThere) packed.missing.push_back(id);
    }
    for (const auto& [id, row] : rows) {
        const std::set<std::string> provided = ProvidedFor(rows, row);
        if (row.needs.empty()) continue;
        Bundle::Contents& contents = packed.bundles[row.bundle];
        for (const std::string& name : row.needs) {
            // The row's own asset is asked of this very bundle.
            const bool isOwn = fs::path(name).stem() == row.name;
            if (isOwn || !provided.contains(name)) contents[name] = files.BytesOf(name);
        }
    }
    return packed;
}

}  // namespace VoEngine
