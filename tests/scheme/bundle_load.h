#pragma once

#include <gtest/gtest.h>

#include <map>
#include <string>

#include "base/events/event.h"
#include "game_folder.h"
#include "scheme/display/resources.h"
#include "scheme/manager.h"

namespace VoScheme {

// Knows where the configuration bundle lies, and which resources the game has.
struct GamePaths : IResPathFinder {
    std::optional<std::string> GetPath(uint32_t nID) const override { return nID == SCHEME_BUNDLE_ID ? mBundle : ""; }
    bool SetPath(const SScpResLoad& scp) override { return mResources.emplace(scp.nID, scp).second; }

    std::string mBundle = SchemeBundle();
    std::map<uint32_t, SScpResLoad> mResources;
};

// For tests that load tables as the client does: out of a bundle, one a frame.
class BundleLoad : public testing::Test {
protected:
    BundleLoad() {
        KyCoroutineManager::Instance().Create();
        manager.mResPathFinder = &paths;
    }
    ~BundleLoad() override {
        manager.Release();
        manager.mResPathFinder = nullptr;
        KyCoroutineManager::Instance().Release();
        EventEngine::Instance().Release();
    }

    void Load() {
        paths.mResources.clear();
        manager.Create();
        while (!manager.mIsWhole && manager.mFailure.empty())
            KyCoroutineManager::Instance().Update();
        ASSERT_TRUE(manager.mIsWhole) << manager.mFailure;
    }

    GamePaths paths;
    SchemeManager& manager = SchemeManager::Instance();
};

}  // namespace VoScheme
