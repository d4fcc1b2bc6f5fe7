#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/assets/request.h"
#include "engine/assets/text_asset.h"

namespace VoEngine {

// What closing a bundle does with the assets that were loaded from it.
enum class LoadedAssets { Keep, Destroy };

// One opening of an archive, or of a folder. An asset is named by its file's name or path, without the ending.
//
// All openings of a path share the file and the assets loaded from it. The file closes when the last of them is closed
// and no request waits for it any more; the last Close decides what becomes of the assets. An opening that is dropped
// closes and keeps them. A closed opening has no assets.
class AssetBundle {
public:
    // Null if there is no such archive or folder, or if it is spoilt.
    static std::shared_ptr<AssetBundle> Open(const std::string& path);
    static Request<AssetBundle> OpenLater(const std::string& path);

    AssetBundle(const AssetBundle&) = delete;
    AssetBundle& operator=(const AssetBundle&) = delete;
    ~AssetBundle() { Close(LoadedAssets::Keep); }

    void Close(LoadedAssets loaded);
    bool IsOpen() const { return m_file != nullptr; }

    bool HasFile(std::string_view fileName) const;  // by its name or its path, with the ending
    // Sorted.
    std::vector<std::string> AssetNames() const { return NamesOf(FormsOf<Asset>()); }
    std::vector<std::string> ScenePaths() const;

    // Null if the bundle has no such asset, and also, with an error in the log, if it is spoilt. Without a kind, the
    // asset may be of any; Asset::As tells which.
    template <class T = Asset>
    std::shared_ptr<T> Load(std::string_view name) const {
        return std::static_pointer_cast<T>(Load(name, FormsOf<T>()));
    }
    Request<Asset> LoadLater(const std::string& name) const;
    std::vector<std::shared_ptr<TextAsset>> LoadAllTexts() const;  // sorted by name, without the spoilt ones

    // Replaces the objects of TheScene() by those of one of ScenePaths. If that fails, they stay.
    Request<Template> OpenSceneLater(const std::string& path) const;

private:
    class File;

    explicit AssetBundle(std::shared_ptr<File> file) : m_file(std::move(file)) {}
    std::shared_ptr<Asset> Load(std::string_view name, const std::vector<AssetForm>& forms) const;
    std::vector<std::string> NamesOf(const std::vector<AssetForm>& forms) const;

    std::shared_ptr<File> m_file;
};

}  // namespace VoEngine
