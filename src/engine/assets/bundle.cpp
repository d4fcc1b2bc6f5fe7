#include "engine/assets/bundle.h"

namespace VoEngine {

std::shared_ptr<AssetBundle> AssetBundle::Open(const std::string& path) {
    std::unique_ptr<Bundle> files = Bundle::Open(path);
    return files ? std::make_shared<AssetBundle>(std::move(files)) : nullptr;
}

std::optional<std::string> AssetBundle::ReadFile(const std::string& fileName) {
    return m_files->ReadText(fileName);
}

}  // namespace VoEngine
