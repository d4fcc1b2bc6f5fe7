#pragma once

#include <concepts>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

#include "engine/scene/handle.h"
#include "engine/scene/roster.h"

namespace VoEngine {

// What is loaded once and shared: a template, a material, a texture, a sound. Whoever uses one holds a shared pointer.
//
// A kind that is written as one element names its tag and declares its settings; its files end in the tag in small
// letters:
//
//     static constexpr std::string_view tag = "Material";
//     void Declare(Settings& settings) override;
//
// A kind with files of another form names their endings and reads them, throwing a CellError for a spoilt one:
//
//     static constexpr std::string_view endings[] = {".png", ".svg"};
//     static std::shared_ptr<Texture> Read(const AssetFile& file);
//
// A kind may do both. Each kind has a line in asset_kinds.cpp.
class Asset : public Referable {
public:
    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }

    // The asset as one of that kind; null if it is of another, or null itself.
    template <std::derived_from<Asset> T>
    static std::shared_ptr<T> As(const std::shared_ptr<Asset>& asset) {
        return std::dynamic_pointer_cast<T>(asset);
    }

    // Handles read as gone from now on. Who holds a shared pointer can go on using it.
    void Destroy() { SetGone(true); }

    virtual void Declare(Settings& /*settings*/) {}

private:
    std::string m_name;
};

struct AssetFile {
    [[noreturn]] void Refuse(std::string_view expected, std::string_view found) const;  // throws a CellError

    std::string name;      // of the asset
    std::string fileName;  // the same with its ending
    std::string bytes;
    AssetSource& source;  // where the file lies; it also finds what the file names
};

// One way to read a kind of asset from files with one ending.
struct AssetForm {
    std::string ending;
    std::type_index type;
    std::function<std::shared_ptr<Asset>(const AssetFile&)> read;
};

// FormsOf<Asset> are those of all kinds, so Load<Asset> takes whatever has the name.
template <std::derived_from<Asset> T>
std::vector<AssetForm> FormsOf();
const std::vector<AssetForm>& FormsOfAllKinds();

// A place that has assets: a bundle, the built-in resources, the texts of a test. It keeps what it has loaded. What
// its assets name is looked for here first, then in the engine's other sources, in the order of their opening.
class AssetSource {
public:
    AssetSource();  // joins the running Engine's sources
    AssetSource(const AssetSource&) = delete;
    AssetSource& operator=(const AssetSource&) = delete;
    virtual ~AssetSource() = default;

    // Null if this source has no such asset, and also, with an error in the log, if it is spoilt.
    template <class T>
    std::shared_ptr<T> Load(std::string_view name) {
        return std::static_pointer_cast<T>(Load(name, FormsOf<T>()));
    }
    std::shared_ptr<Asset> Load(std::string_view name, const std::vector<AssetForm>& forms);

    // For reading an asset that names another. These also look in the other sources, and throw a CellError for what
    // is spoilt.
    template <class T>
    std::shared_ptr<T> FindAsset(std::string_view name) {
        return std::static_pointer_cast<T>(FindAsset(name, FormsOf<T>()));
    }
    std::shared_ptr<Asset> FindAsset(std::string_view name, const std::vector<AssetForm>& forms);
    std::optional<AssetFile> FindFile(std::string_view name, const std::string& fileName);

    // Whoever makes something large while an asset is read tells its size here, since a short text can ask for it many
    // times. Throws a CellError when the asset, with all that it names, passes 256 MB. Outside a load it does nothing.
    static void CountMemory(size_t bytes);

    // Lets go of the assets that nobody else holds, and returns how many those were.
    size_t ForgetUnused();
    void Forget(const Asset* asset);
    void DestroyLoaded();

protected:
    // Nothing if there is no such file. Throws a CellError if there is one that can't be read.
    virtual std::optional<std::string> ReadFile(const std::string& fileName) = 0;

private:
    std::shared_ptr<Asset> LoadOwn(std::string_view name, const std::vector<AssetForm>& forms);
    void SearchAll(const std::function<bool(AssetSource&)>& isFoundIn);

    Roster<AssetSource>::Place m_place;
    // By file name and kind. An asset that is being read is null.
    std::map<std::pair<std::string, std::type_index>, std::shared_ptr<Asset>> m_loaded;
};

// Fills the asset's settings from a file that is one element with that tag.
void ReadSettingsFile(Asset& asset, const AssetFile& file, std::string_view tag);
std::string EndingOfTag(std::string_view tag);

template <std::derived_from<Asset> T>
std::vector<AssetForm> FormsOf() {
    if constexpr (std::same_as<T, Asset>) return FormsOfAllKinds();
    std::vector<AssetForm> forms;
    if constexpr (requires { T::tag; }) {
        const auto read = [](const AssetFile& file) -> std::shared_ptr<Asset> {
            const auto asset = std::make_shared<T>();
            ReadSettingsFile(*asset, file, T::tag);
            return asset;
        };
        forms.push_back({EndingOfTag(T::tag), typeid(T), read});
    }
    if constexpr (requires { T::endings; }) {
        for (const std::string_view ending : T::endings)
            forms.push_back({std::string(ending), typeid(T), T::Read});
    }
    return forms;
}

}  // namespace VoEngine
