/*
 * Loads assets by name, shares what is already loaded, and limits circles, chains and memory. Load
 * and FindAsset meet in LoadOwn, which looks in m_loaded, reads the file and calls the form's
 * reader; that reader may call FindAsset for what the file names, so loads nest. While an asset is
 * being read its entry is null, which shows circles and long chains, and the outermost load counts
 * the memory of those within it.
 */
#include "engine/assets/asset.h"

#include <algorithm>

#include "base/log.h"
#include "base/text/convert.h"
#include "engine/assets/settings.h"
#include "engine/engine.h"

namespace VoEngine {

namespace {

constexpr ptrdiff_t chainLimit = 16;  // of assets of one source that name each other
constexpr size_t loadMemoryLimit = 256 << 20;

// The load that was asked for from outside, while it and those that it leads to are under way.
class OutermostLoad {
public:
    static inline OutermostLoad* running = nullptr;

    explicit OutermostLoad(const AssetFile& file) : m_file(file) {
        // Loads inside another one leave it in place, so their bytes count towards the same total.
        if (!running) running = this;
    }
    OutermostLoad(const OutermostLoad&) = delete;
    OutermostLoad& operator=(const OutermostLoad&) = delete;
    ~OutermostLoad() {
        if (running == this) running = nullptr;
    }

    void Count(size_t bytes) {
        m_memory += bytes;
        if (m_memory > loadMemoryLimit) m_file.Refuse("an asset that takes at most 256 MB", "a larger one");
    }

private:
    const AssetFile& m_file;
    size_t m_memory = 0;
};

}  // namespace

void AssetFile::Refuse(std::string_view expected, std::string_view found) const {
    CellError error(expected, found);
    error.Place(fileName, {}, {});
    throw error;
}

AssetSource::AssetSource() {
    m_place.Join(Engine::Instance().AssetSources(), *this);
}

std::shared_ptr<Asset> AssetSource::Load(std::string_view name, const std::vector<AssetForm>& forms) {
    try {
        return LoadOwn(name, forms);
    } catch (const CellError& error) {
        // A CellError stops here, while FindAsset lets it pass to the reader of the asset that
        // names the spoilt one.
        TRACE::LogError("AssetSource::Load {0}: {1}", name, error.what());
        return nullptr;
    }
}

void AssetSource::SearchAll(const std::function<bool(AssetSource&)>& isFoundIn) {
    bool isFound = isFoundIn(*this);
    Engine::Instance().AssetSources().ForEach([&](AssetSource& other) {
        if (!isFound && &other != this) isFound = isFoundIn(other);
    });
}

std::shared_ptr<Asset> AssetSource::FindAsset(std::string_view name, const std::vector<AssetForm>& forms) {
    std::shared_ptr<Asset> asset;
    SearchAll([&](AssetSource& source) { return (asset = source.LoadOwn(name, forms)) != nullptr; });
    return asset;
}

std::optional<AssetFile> AssetSource::FindFile(std::string_view name, const std::string& fileName) {
    std::optional<AssetFile> file;
    SearchAll([&](AssetSource& source) {
        // The file keeps the source it was found in, so what it names is looked for there first.
        if (auto bytes = source.ReadFile(fileName))
            file.emplace(AssetFile{std::string(name), fileName, std::move(*bytes), source});
        return file.has_value();
    });
    if (file) CountMemory(file->bytes.size());
    return file;
}

std::shared_ptr<Asset> AssetSource::LoadOwn(std::string_view name, const std::vector<AssetForm>& forms) {
    for (const AssetForm& form : forms) {
        AssetFile file{std::string(name), std::string(name) + form.ending, {}, *this};
        const std::pair key(file.fileName, form.type);
        if (const auto found = m_loaded.find(key); found != m_loaded.end()) {
            // If A names B and B names A, the second look for A finds its null entry here.
            if (!found->second) file.Refuse("assets that don't name each other in a circle", name);
            if (!found->second->IsGone()) return found->second;
        }
        std::optional<std::string> bytes = ReadFile(file.fileName);
        if (!bytes) continue;
        file.bytes = std::move(*bytes);
        // Null entries are the loads under way in this source: with 16 of them, the next is
        // refused.
        if (std::ranges::count_if(m_loaded, [](const auto& entry) { return !entry.second; }) >= chainLimit)
            file.Refuse("a shorter chain of assets that name each other", name);

        // Has to stand before CountMemory, or the first file's own bytes would not be counted.
        const OutermostLoad load(file);
        CountMemory(file.bytes.size());
        m_loaded[key] = nullptr;
        try {
            std::shared_ptr<Asset> asset = form.read(file);
            asset->SetName(file.name);
            return m_loaded[key] = asset;
        } catch (...) {
            // A null entry left behind would make the next try look like a circle.
            m_loaded.erase(key);
            throw;
        }
    }
    return nullptr;
}

void AssetSource::CountMemory(size_t bytes) {
    if (OutermostLoad::running) OutermostLoad::running->Count(bytes);
}

size_t AssetSource::ForgetUnused() {
    // A count of 1 is the map's own pointer. Assets being read are null with a count of 0, so they
    // stay.
    return std::erase_if(m_loaded, [](const auto& entry) { return entry.second.use_count() == 1; });
}

void AssetSource::Forget(const Asset* asset) {
    std::erase_if(m_loaded, [&](const auto& entry) { return entry.second.get() == asset; });
}

void AssetSource::DestroyLoaded() {
    // Entries still being read are null and have nothing to destroy.
    for (const auto& [key, asset] : std::exchange(m_loaded, {}))
        if (asset) asset->Destroy();
}

void ReadSettingsFile(Asset& asset, const AssetFile& file, std::string_view tag) {
    Settings::Read(asset, Element::Read(file, tag), file.source);
}

std::string EndingOfTag(std::string_view tag) {
    return Element::FileName({}, tag);
}

}  // namespace VoEngine
