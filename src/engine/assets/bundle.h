#pragma once

#include <memory>
#include <string>

#include "engine/assets/asset.h"
#include "platform/bundle.h"

namespace VoEngine {

// The assets of one archive, or of one folder. An asset is named by its file's name or path, without the ending.
class AssetBundle final : public AssetSource {
public:
    // Null if there is no such archive or folder.
    static std::shared_ptr<AssetBundle> Open(const std::string& path);

    explicit AssetBundle(std::unique_ptr<Bundle> files) : m_files(std::move(files)) {}

private:
    std::optional<std::string> ReadFile(const std::string& fileName) override;

    std::unique_ptr<Bundle> m_files;
};

}  // namespace VoEngine
