#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/assets/asset.h"

namespace VoEngine {

// A file that the engine hands on unread: a script, a table, a list of versions.
class TextAsset final : public Asset {
public:
    static constexpr std::string_view endings[] = {".txt", ".xml", ".csv", ".lua"};
    static std::shared_ptr<TextAsset> Read(const AssetFile& file) {
        const auto text = std::make_shared<TextAsset>();
        text->mBytes = file.bytes;
        return text;
    }

    std::string mBytes;
};

}  // namespace VoEngine
