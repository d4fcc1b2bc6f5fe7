#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/guarded_call.h"
#include "engine/assets/bundle.h"
#include "engine/assets/request.h"

namespace VoEngine {

// What concerns the assets of all bundles: the built-in resources, unloading, and the loads asked for "later".
class Assets {
public:
    // Call this before any other bundle is opened. False if the bundle can't be.
    bool OpenBuiltIn(const std::string& path);
    // As AssetBundle::Load, by a path like "Materials/UISpriteGray".
    template <class T = Asset>
    std::shared_ptr<T> LoadBuiltIn(std::string_view path) const {
        return m_builtIn ? m_builtIn->Load<T>(path) : nullptr;
    }
    Request<Asset> LoadBuiltInLater(const std::string& path);
    bool HasBuiltInFile(std::string_view fileName) const { return m_builtIn && m_builtIn->HasFile(fileName); }

    // Destroys the asset. The next load of its name reads its file again.
    void Unload(Asset& asset);
    // Frees the assets that nothing holds but their bundles, and those that only these held.
    void PurgeUnused();
    size_t PurgeCount() const { return m_purgeCount; }

    // Does the work at the next Update. What it throws is logged, and leaves the request done without a result.
    template <class T>
    Request<T> Later(std::function<std::shared_ptr<T>()> work) {
        Request<T> request;
        m_waiting.push_back([outcome = request.m_outcome, work = std::move(work)] {
            GuardedCall("Assets", "Update", [&] { outcome->result = work(); });
            outcome->isDone = true;
        });
        return request;
    }
    void Update();  // in the order of asking; what is asked for meanwhile waits for the next

private:
    std::shared_ptr<AssetBundle> m_builtIn;
    std::vector<std::function<void()>> m_waiting;
    size_t m_purgeCount = 0;
};

Assets& TheAssets();  // the running Engine's

}  // namespace VoEngine
