/*
 * Fetches assets in coroutines and hands them to the entries that asked. AddRequest counts an
 * entry and passes it to Serve, which starts a routine; its result goes through Answer to
 * OnResLoad. The bundle loader opens its file once for all entries waiting at that time, while the
 * built-in loader starts a load for each request. ResRoutines remembers what was started, so that
 * it can be stopped.
 */
#include "media/resource/loaders.h"

#include "base/log.h"
#include "base/math/random.h"
#include "engine/assets/assets.h"
#include "engine/scene/template.h"

namespace VoMedia {

void ResRoutines::Start(Task routine) {
    KyCoroutineManager& host = KyCoroutineManager::Instance();
    // Finished routines are forgotten here, at the next start, so the list doesn't grow with every
    // load.
    std::erase_if(m_started, [&](const auto& started) { return !host.IsRunning(started.second); });
    const auto channel = static_cast<KyCoroutineID>(ClientChance().Range(
        static_cast<int32_t>(KyCoroutineID::Resource1), static_cast<int32_t>(KyCoroutineID::Resource3)));
    const uint32_t nRoutine = host.StartCoroutine(channel, std::move(routine));
    // The channel is drawn at random, so it has to be kept: StopCoroutine needs it together with
    // the number.
    m_started.emplace_back(channel, nRoutine);
}

void ResRoutines::StopAll() {
    for (const auto& [channel, nRoutine] : std::exchange(m_started, {}))
        KyCoroutineManager::Instance().StopCoroutine(channel, nRoutine);
}

// ---- ResLoad

void ResLoad::AddRequest(const std::shared_ptr<VoResCache>& cache) {
    // Answered at once and without being counted, since a failed entry doesn't call OnChildRelease
    // later.
    if (m_nStatus == ResLoadStatus::Error) return cache->OnResLoad(nullptr);
    ++m_nChildRef;
    Serve(cache);
}

void ResLoad::Answer(VoResCache& cache, std::shared_ptr<Asset> asset, std::string_view szCaller) {
    if (!asset) {
        TRACE::LogError("{0} asset is null, AssetBundle={1}, Res ID={2}", szCaller, cache.mScp().szABName,
                        cache.mScp().szName);
        // Takes back the count from AddRequest, because the entry turns to Error and won't report
        // its own release.
        --m_nChildRef;
    }
    cache.OnResLoad(std::move(asset));
}

// ---- ResLoadAssetBundle

void ResLoadAssetBundle::Serve(const std::shared_ptr<VoResCache>& cache) {
    if (m_AssetBundle) return m_routines.Start(LoadAsset(cache, "ResLoadAssetBundle::LoadAsset"));
    m_RequestList.push_back(cache);
    // Only the request that changes the status opens the file; those that come while it is Loading
    // just wait in the list. After a bSingle file has been closed the status is Done without a
    // bundle, so the next request opens it again.
    if (std::exchange(m_nStatus, ResLoadStatus::Loading) != ResLoadStatus::Loading)
        m_routines.Start(LoadAssetBundle(cache));
}

// The entry is passed by value, so the coroutine owns it across each wait; a reference could
// dangle by then.
Task ResLoadAssetBundle::LoadAssetBundle(std::shared_ptr<VoResCache> first) {
    const std::string path = VoResPathFinder::Instance().GetPath(first->mScp());
    m_AssetBundle = co_await AssetBundle::OpenLater(path);
    m_nStatus = m_AssetBundle ? ResLoadStatus::Done : ResLoadStatus::Error;
    // Moved out, so that the member is empty for a later opening and the loops below, one of which
    // suspends, run over a list that nobody else changes.
    const std::vector<std::shared_ptr<VoResCache>> waiting = std::exchange(m_RequestList, {});
    if (!m_AssetBundle) {
        TRACE::LogError("ResLoadAssetBundle::LoadAssetBundle m_AssetBundle == null, path={0}", path);
        for (const auto& cache : waiting)
            cache->OnResLoad(nullptr);
        co_return;
    }
    for (const auto& cache : waiting)
        co_await LoadAsset(cache, "ResLoadAssetBundle::LoadAssetBundle");
    // The engine keeps the file open for the assets that are still loading from it.
    if (first->mScp().bSingle) std::exchange(m_AssetBundle, nullptr)->Close(LoadedAssets::Keep);
}

Task ResLoadAssetBundle::LoadAsset(std::shared_ptr<VoResCache> cache, std::string_view szCaller) {
    std::shared_ptr<Asset> asset = co_await m_AssetBundle->LoadLater(cache->mScp().szName);
    // m_AssetBundle isn't used after the wait, as a bSingle file may have been closed meanwhile.
    Answer(*cache, std::move(asset), szCaller);
}

void ResLoadAssetBundle::Release() {
    ResLoad::Release();
    m_RequestList.clear();
    // Unlike the close after loading a bSingle file, this one also destroys the assets that came
    // from the bundle.
    if (m_AssetBundle) std::exchange(m_AssetBundle, nullptr)->Close(LoadedAssets::Destroy);
}

// ---- ResLoadResource

void ResLoadResource::Serve(const std::shared_ptr<VoResCache>& cache) {
    if (m_nStatus == ResLoadStatus::None) m_nStatus = ResLoadStatus::Loading;
    m_routines.Start(LoadAsset(cache));
}

Task ResLoadResource::LoadAsset(std::shared_ptr<VoResCache> cache) {
    const std::string path = VoResPathFinder::Instance().GetPath(cache->mScp());
    // Kept in the loader as well as in the entry, because Release needs it for the unloading.
    m_Object = co_await TheAssets().LoadBuiltInLater(path);
    m_nStatus = m_Object ? ResLoadStatus::Done : ResLoadStatus::Error;
    Answer(*cache, m_Object, "ResLoadResource::LoadAsset");
}

void ResLoadResource::Release() {
    ResLoad::Release();
    const std::shared_ptr<Asset> asset = std::exchange(m_Object, nullptr);
    // A Template is only let go; any other asset is unloaded explicitly.
    if (asset && !Asset::As<Template>(asset)) TheAssets().Unload(*asset);
}

}  // namespace VoMedia
