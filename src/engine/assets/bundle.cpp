/*
 * Opens archives and folders, and loads assets and scenes from them by name. Each AssetBundle is a
 * light handle on a File, which owns the archive and is itself an AssetSource; Open finds a File
 * of the same path among the engine's sources before it makes a new one. Deferred loads hold the
 * File rather than the handle, and run from Assets::Update.
 */
#include "engine/assets/bundle.h"

#include <algorithm>
#include <set>

#include "engine/assets/assets.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "platform/bundle.h"

namespace VoEngine {

namespace {

std::vector<AssetForm> SceneForms() {
    std::vector<AssetForm> forms = FormsOf<Template>();
    std::erase_if(forms, [](const AssetForm& form) { return form.ending != ".scene"; });
    return forms;
}

}  // namespace

// Its shared pointers count the openings, and the requests that wait.
class AssetBundle::File final : public AssetSource, public std::enable_shared_from_this<File> {
public:
    File(std::string path, std::unique_ptr<Bundle> archive) : mPath(std::move(path)), mArchive(std::move(archive)) {}
    // Runs once no handle and no waiting request holds the file, with the choice that the latest
    // Close left behind.
    ~File() override {
        if (mAtClose == LoadedAssets::Destroy) DestroyLoaded();
    }

    const std::string mPath;
    const std::unique_ptr<Bundle> mArchive;
    LoadedAssets mAtClose = LoadedAssets::Keep;

private:
    std::optional<std::string> ReadFile(const std::string& fileName) override {
        std::optional<std::string> bytes = mArchive->ReadText(fileName);
        // Null is kept for a file that isn't there. One that is listed but can't be read throws
        // here instead, and the error names the archive.
        if (!bytes && mArchive->Has(fileName))
            AssetFile{{}, fileName, {}, *this}.Refuse("a file that can be unpacked", mPath);
        return bytes;
    }
};

std::shared_ptr<AssetBundle> AssetBundle::Open(const std::string& path) {
    std::shared_ptr<File> file;
    Engine::Instance().AssetSources().ForEach([&](AssetSource& source) {
        auto* open = dynamic_cast<File*>(&source);
        if (open && open->mPath == path) file = open->shared_from_this();
    });
    if (!file) {
        std::unique_ptr<Bundle> archive = Bundle::Open(path);
        if (!archive) return nullptr;
        file = std::make_shared<File>(path, std::move(archive));
    }
    // The constructor is private, so make_shared can't reach it.
    return std::shared_ptr<AssetBundle>(new AssetBundle(std::move(file)));
}

Request<AssetBundle> AssetBundle::OpenLater(const std::string& path) {
    return TheAssets().Later<AssetBundle>([path] { return Open(path); });
}

void AssetBundle::Close(LoadedAssets loaded) {
    // The exchange yields a temporary that lives to the end of the statement. So mAtClose is set
    // before the file can be destroyed, even if this was its last holder. A second Close does
    // nothing.
    if (m_file) std::exchange(m_file, nullptr)->mAtClose = loaded;
}

bool AssetBundle::HasFile(std::string_view fileName) const {
    return m_file && m_file->mArchive->Has(fileName);
}

std::vector<std::string> AssetBundle::ScenePaths() const {
    return NamesOf(SceneForms());
}

std::vector<std::string> AssetBundle::NamesOf(const std::vector<AssetForm>& forms) const {
    if (!m_file) return {};
    // The set sorts, and merges files that differ in their ending alone. "Levels/One.scene" is
    // listed as "Levels/One".
    std::set<std::string> names;
    for (const std::string& path : m_file->mArchive->Paths())
        for (const AssetForm& form : forms)
            if (path.ends_with(form.ending)) names.insert(path.substr(0, path.size() - form.ending.size()));
    return {names.begin(), names.end()};
}

std::shared_ptr<Asset> AssetBundle::Load(std::string_view name, const std::vector<AssetForm>& forms) const {
    return m_file ? m_file->Load(name, forms) : nullptr;
}

Request<Asset> AssetBundle::LoadLater(const std::string& name) const {
    // Captures the file and not `this`, so the bundle may be closed or destroyed before the work
    // runs.
    return TheAssets().Later<Asset>([file = m_file, name] { return file ? file->Load<Asset>(name) : nullptr; });
}

std::vector<std::shared_ptr<TextAsset>> AssetBundle::LoadAllTexts() const {
    std::vector<std::shared_ptr<TextAsset>> texts;
    for (const std::string& name : NamesOf(FormsOf<TextAsset>()))
        if (auto text = Load<TextAsset>(name)) texts.push_back(std::move(text));
    return texts;
}

Request<Template> AssetBundle::OpenSceneLater(const std::string& path) const {
    return TheAssets().Later<Template>([file = m_file, path] {
        const auto scene = Asset::As<Template>(file ? file->Load(path, SceneForms()) : nullptr);
        // Opened within the work, so the request is done only after the scene has been replaced.
        // If Open throws, the result stays null.
        if (scene) TheScene().Open(*scene);
        return scene;
    });
}

}  // namespace VoEngine
