#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <vector>

#include "platform/bundle.h"

namespace VoEngine {

struct PackedContent {
    std::map<std::string, VoBase::Bundle::Contents> bundles;  // by their paths, like "ddab/audio/sounds.ab"
    std::vector<uint32_t> missing;                            // the ids of the rows that have no asset
};

// Puts the asset of each row of the resource table into the row's bundle; content/README.md has the rules. It learns
// what an asset names by loading it, so it needs a running Engine that has the built-in resources and knows all
// components, and for portraits a graphics device. Throws a std::exception that names the place of whatever is wrong.
PackedContent PackContent(const std::string& tableFile, const std::string& assetFolder);

}  // namespace VoEngine
