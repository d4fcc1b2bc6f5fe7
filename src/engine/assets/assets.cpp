/*
 * Handles what spans the engine's asset sources: the built-in bundle, unloading, purging and the
 * queue of deferred work.
 */
#include "engine/assets/assets.h"

#include <utility>

#include "engine/engine.h"

namespace VoEngine {

bool Assets::OpenBuiltIn(const std::string& path) {
    m_builtIn = AssetBundle::Open(path);
    return m_builtIn != nullptr;
}

Request<Asset> Assets::LoadBuiltInLater(const std::string& path) {
    return Later<Asset>([this, path] { return LoadBuiltIn(path); });
}

void Assets::Unload(Asset& asset) {
    asset.Destroy();
    Engine::Instance().AssetSources().ForEach([unloaded = &asset](AssetSource& source) { source.Forget(unloaded); });
}

void Assets::PurgeUnused() {
    ++m_purgeCount;
    // Freeing one asset may release the last hold on another, so passes repeat until one frees
    // nothing.
    for (size_t freed = 1; std::exchange(freed, 0) > 0;)
        Engine::Instance().AssetSources().ForEach([&](AssetSource& source) { freed += source.ForgetUnused(); });
}

void Assets::Update() {
    // Swapped out first, as work may call Later and grow m_waiting during the loop.
    for (const std::function<void()>& work : std::exchange(m_waiting, {}))
        work();
}

}  // namespace VoEngine
