#pragma once

#include <map>
#include <string>

#include "scheme/res_path_finder.h"

namespace VoScheme {

// Knows where the configuration bundle lies, and nothing else.
struct GamePaths : IResPathFinder {
    explicit GamePaths(std::string bundle = GAME_FOLDER "/ddab/misc/scheme.ab") : mBundle(std::move(bundle)) {}

    std::string GetPath(uint32_t nID) const override { return nID == SCHEME_BUNDLE_ID ? mBundle : ""; }
    bool SetPath(const SScpResLoad&) override { return true; }

    std::string mBundle;
};

}  // namespace VoScheme
