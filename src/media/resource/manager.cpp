/*
 * Queues requests by id, starts a limited number of them per frame, and passes each to a cache
 * entry that is made the first time its id is dispatched. GetResLoad hands out loaders that are
 * shared by file, so that entries whose rows name the same bundle use one loader. Instances come
 * back through Unload, which resets, hides and parks them before their pool takes them. A timed
 * sweep in Update drops the entries and loaders that say they may go. Release empties all of these
 * tables and ends the registration with the matches that Init made.
 */
#include "media/resource/manager.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/log.h"
#include "base/resource_kinds.h"
#include "base/settings.h"
#include "engine/assets/assets.h"
#include "engine/scene/scene.h"
#include "match/manager.h"
#include "media/resource/scene_loader.h"

namespace VoMedia {

namespace {

constexpr double sweepInterval = 1;       // seconds
constexpr double requestsPerSecond = 60;  // a phone with few frames must not wait longer
constexpr long mostRequestsAtOnce = 20;   // so that one long frame doesn't make the next as long

// A kind that isn't listed gets the scene object entry, so a new kind that is handed out as an
// asset needs its own case here.
std::shared_ptr<VoResCache> NewCacheFor(uint32_t nResID) {
    switch (G::ResTypeOf(nResID)) {
        case KyResType::Audio:
        case KyResType::Texture:
        case KyResType::Materials:
        case KyResType::CameraAnimation:
            return std::make_shared<VoResCacheReference>();
        default:
            return std::make_shared<VoResCacheSceneObject>();
    }
}

// Releases and removes the entries or loaders that may go. Returns how many those were.
template <class Table, class MayGo>
size_t ReleaseFrom(Table& table, MayGo mayGo) {
    // Release runs inside the predicate, while the table still holds the item. It must therefore
    // not erase from the same table.
    return std::erase_if(table, [&](const auto& item) {
        if (!mayGo(*item.second)) return false;
        item.second->Release();
        return true;
    });
}

}  // namespace

VoResManager& VoResManager::Instance() {
    // The manager is never destroyed, because what it holds can't be let go without the engine.
    static VoResManager& manager = *new VoResManager;
    return manager;
}

void VoResManager::Init() {
    VoWorld::DungeonManager::Instance().mResources = this;
}

void VoResManager::Release() {
    const auto all = [](const auto&) { return true; };
    ReleaseFrom(m_CacheList, all);
    ReleaseFrom(m_ResLoadList, all);
    m_LoadList.clear();
    // The routines stop before the bundles are cleared, or an OpenShaderBundle that still waits
    // could put its bundle into the emptied map.
    m_shaderRoutines.StopAll();
    m_shaderBundles.clear();
    VoSceneLoader::Instance().Release();
    if (m_TfmCache) m_TfmCache->Destroy();
    bInCombat = false;
    m_nCurCleanCnt = 0;
    m_fCheckTime = 0;
    // Another IResources may have registered itself since Init, and that one must stay.
    IResources*& ofMatches = VoWorld::DungeonManager::Instance().mResources;
    if (ofMatches == this) ofMatches = nullptr;
}

bool VoResManager::IsKnown(uint32_t nResID) const {
    return VoResPathFinder::Instance().GetPathInfo(nResID) != nullptr;
}

bool VoResManager::Load(uint32_t nResID) {
    // Only waiting ids are compared. Once Update has taken an id out, it can be queued again, and
    // its entry then gets another Load.
    if (std::ranges::count(m_LoadList, nResID) == 0) m_LoadList.push_back(nResID);
    return true;
}

void VoResManager::LoadScene(uint32_t nResID) {
    VoSceneLoader::Instance().LoadScene(nResID);
}

void VoResManager::Update() {
    // The number of starts follows the real time of the last frame: 0.1 s gives 6. At 144 frames a
    // second the product is about 0.4 and rounds to 0, which the clamp raises to 1. A frame of 0.5
    // s gives 30, which is cut to 20.
    const long due = std::lround(FrameTime::unscaledDeltaTime * requestsPerSecond);
    for (long left = std::clamp(due, 1L, mostRequestsAtOnce); left > 0 && !m_LoadList.empty(); --left) {
        const uint32_t nResID = m_LoadList.front();
        m_LoadList.pop_front();
        Dispatch(nResID);
    }
    const double now = FrameTime::realtimeSinceStartup;
    if (now < m_fCheckTime + sweepInterval) return;
    // Taking the present time, and not the old one plus the interval, means that a long pause is
    // followed by one sweep and not by several to catch up.
    m_fCheckTime = now;
    Sweep(now);
}

void VoResManager::Dispatch(uint32_t nResID) {
    // The entry gets its row through Init before its first Load. An id without a row leaves no
    // entry behind, so a later request looks the row up afresh.
    if (!m_CacheList.contains(nResID)) {
        const VoResPathFinder& paths = VoResPathFinder::Instance();
        auto scp = paths.GetPathInfo(nResID);
        if (!scp) return TRACE::LogError("VoResManager::Load Path Info not exist, Res ID={0}", paths.VoResID(nResID));
        m_CacheList.emplace(nResID, NewCacheFor(nResID)).first->second->Init(std::move(scp));
    }
    m_CacheList[nResID]->Load();
}

std::shared_ptr<ResLoad> VoResManager::GetResLoad(const SScpResLoad& scp) {
    const bool isBuiltIn = scp.nPathType == VoResPathType::Resources;
    // The prefixes keep both sorts of loader apart in one map. A built-in resource with the folder
    // "ui" and the name "icon" has the key "rs/ui/icon". A bundle's key has neither folder nor
    // resource name, so all rows that name "hero.ab" share "ab/hero.ab".
    const std::string key =
        isBuiltIn ? Format("rs/{0}/{1}", scp.szPathExtend, scp.szName) : Format("ab/{0}", scp.szABName);
    // A new key gets a null pointer from the map, and the reference lets the lines below fill it
    // in place.
    std::shared_ptr<ResLoad>& loader = m_ResLoadList[key];
    if (!loader && isBuiltIn) loader = std::make_shared<ResLoadResource>();
    if (!loader) loader = std::make_shared<ResLoadAssetBundle>();
    return loader;
}

void VoResManager::Sweep(double fTimeNow) {
    const GlobalConfig& config = GlobalConfig::Instance();
    // Entries go before loaders, so that a loader whose last entry leaves in this sweep can leave
    // in it too.
    size_t released = ReleaseFrom(
        m_CacheList, [&](const VoResCache& cache) { return cache.CanRelease(fTimeNow, config.ResReleaseTimeOut); });
    released += ReleaseFrom(m_ResLoadList, [](const ResLoad& loader) { return loader.CanRelease(); });
    if (released == 0) return;
    // A sweep counts once, however much it released, and it counts during a match as well. With a
    // minimum of 3, three such sweeps in a match leave the count at 3. The first one after the
    // match that releases something makes it 4 and purges, and the count starts again at 0.
    ++m_nCurCleanCnt;
    if (bInCombat || m_nCurCleanCnt < config.ResReleaseCleanMinCount) return;
    m_nCurCleanCnt = 0;
    TheAssets().PurgeUnused();
}

void VoResManager::Unload(SceneObject& obj, bool bRelease) {
    if (obj.IsGone()) return;
    VoResCacheMono* marker = obj.Get<VoResCacheMono>();
    // The marker refers to its pool weakly, so the lock fails once the pool is gone, and the
    // object is then left as it is. A successful lock keeps the pool alive until Push has
    // returned.
    const auto pool = marker ? marker->owner.lock() : nullptr;
    if (!pool) return TRACE::LogWarning("VoResManager::Unload mono component is not exist, obj name={0}", obj.Name());
    // The marker is set first, because a reset or a hook may give the instance back once more.
    if (std::exchange(marker->mIsIdle, true)) return;
    ++marker->mReturnCount;
    marker->Reset();
    obj.SetActive(false);
    obj.SetParent(&mTfmCache(), Keep::Local);
    pool->Push({.instance = obj}, bRelease);
}

void VoResManager::Unload(uint32_t nResID, const ResObject& obj, bool bRelease) {
    const auto found = m_CacheList.find(nResID);
    if (found == m_CacheList.end())
        return TRACE::LogWarning("VoResManager::Unload res id is not exist, id={0}", nResID);
    // An instance finds its pool through its own marker, so the id serves only to check that an
    // entry exists. Anything else goes back to the entry of that id.
    if (obj.instance) return Unload(*obj.instance, bRelease);
    found->second->Push(obj, bRelease);
}

SceneObject& VoResManager::mTfmCache() {
    // Made on first use. It outlasts scene changes, because the idle instances below it would
    // otherwise go with the old scene.
    if (!m_TfmCache) {
        m_TfmCache = TheScene().Create("ResCache");
        m_TfmCache->KeepAcrossScenes();
    }
    return *m_TfmCache;
}

void VoResManager::LoadShader(uint32_t nResID) {
    m_shaderRoutines.Start(OpenShaderBundle(nResID));
}

Task VoResManager::OpenShaderBundle(uint32_t nResID) {
    if (const std::optional<std::string> path = VoResPathFinder::Instance().GetPath(nResID)) {
        std::shared_ptr<AssetBundle> bundle = co_await AssetBundle::OpenLater(*path);
        // The bundle is stored before the event fires, so that a listener can already use its
        // shaders.
        m_shaderBundles[nResID] = std::move(bundle);
    }
    EventEngine::Instance().FireExecute(VoEventID::Resource, VoEventType::ResLoadDone, nResID);
}

}  // namespace VoMedia
