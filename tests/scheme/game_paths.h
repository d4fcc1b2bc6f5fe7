#pragma once

#include <map>
#include <string>

#include "game_folder.h"
#include "scheme/resources.h"

namespace VoScheme {

// Knows where the configuration bundle lies, and which resources the game has.
struct GamePaths : IResPathFinder {
    explicit GamePaths(std::string bundle = SchemeBundle()) : mBundle(std::move(bundle)) {}

    std::string GetPath(uint32_t nID) const override { return nID == SCHEME_BUNDLE_ID ? mBundle : ""; }
    bool SetPath(const SScpResLoad& scp) override { return mResources.emplace(scp.nID, scp).second; }

    std::string mBundle;
    std::map<uint32_t, SScpResLoad> mResources;
};

}  // namespace VoScheme
