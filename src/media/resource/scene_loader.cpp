/*
 * Opens scenes one after the other from a queue that a single coroutine on the task host empties.
 * Open reports success only through m_ResID, which ServeRequests compares with the requested id to
 * choose the event. The old bundle is let go only after the new scene has opened, so a failure
 * leaves the shown scene untouched. UnseenResources passes scene requests on to the same loader
 * and answers other loads itself.
 */
#include "media/resource/scene_loader.h"

#include <string>
#include <utility>
#include <vector>

#include "base/events/event.h"
#include "base/log.h"
#include "engine/assets/assets.h"
#include "match/manager.h"
#include "media/resource/path_finder.h"

namespace VoMedia {

using namespace VoEngine;

VoSceneLoader& VoSceneLoader::Instance() {
    static VoSceneLoader& loader = *new VoSceneLoader;
    return loader;
}

void VoSceneLoader::LoadScene(uint32_t nResID) {
    TheAssets().PurgeUnused();
    m_requests.push_back(nResID);
    KyCoroutineManager& host = KyCoroutineManager::Instance();
    // A running coroutine finds the new id in its loop. A second one would open scenes side by
    // side, and both would write m_ResID and m_SceneAB.
    if (!host.IsRunning(m_routine)) m_routine = host.StartCoroutine(KyCoroutineID::Start, ServeRequests());
}

Task VoSceneLoader::ServeRequests() {
    while (!m_requests.empty()) {
        const uint32_t nResID = m_requests.front();
        m_requests.pop_front();
        if (nResID == m_ResID)
            TRACE::LogWarning("VoSceneLoader::LoadScene Same scene with resID = {0}", nResID);
        else
            co_await Open(nResID);
        // This holds for a scene that was just opened and for one that was shown already. If 7 is
        // shown and 9 fails to open, m_ResID is still 7, and the error goes out with 9.
        if (nResID == m_ResID)
            EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::SceneLoadDone);
        else
            EventEngine::Instance().FireExecute(VoEventID::Resource, VoEventType::ResLoadError, nResID);
    }
}

// Sets m_ResID only if the scene has opened.
Task VoSceneLoader::Open(uint32_t nResID) {
    std::shared_ptr<AssetBundle> bundle;
    if (const std::optional<std::string> path = VoResPathFinder::Instance().GetPath(nResID))
        bundle = co_await AssetBundle::OpenLater(*path);
    if (!bundle) {
        TRACE::LogError("m_SceneAB == null .................");
        co_return;
    }
    const std::vector<std::string> scenes = bundle->ScenePaths();
    for (const std::string& scene : scenes)
        TRACE::LogWarning(scene);
    std::shared_ptr<Template> opened;
    if (!scenes.empty()) opened = co_await bundle->OpenSceneLater(scenes.front());
    if (!opened) {
        TRACE::LogError("VoSceneLoader::LoadScene the bundle has no scene that opens, resID = {0}", nResID);
        co_return;
    }
    m_ResID = nResID;
    // The first scene has no predecessor, so there is nothing to close. Later, closing destroys
    // the old scene's assets, which must wait until the new scene has replaced it.
    if (const auto previous = std::exchange(m_SceneAB, std::move(bundle))) {
        previous->Close(LoadedAssets::Destroy);
        TheAssets().PurgeUnused();
    }
}

void VoSceneLoader::Release() {
    // The coroutine stops first, or an Open that still waits could set the scene and its id again
    // after they are cleared.
    KyCoroutineManager::Instance().StopCoroutine(KyCoroutineID::Start, std::exchange(m_routine, 0));
    m_requests.clear();
    m_SceneAB = nullptr;
    m_ResID = 0;
}

UnseenResources::UnseenResources() {
    VoWorld::DungeonManager::Instance().mResources = this;
}

UnseenResources::~UnseenResources() {
    VoWorld::DungeonManager::Instance().mResources = nullptr;
    VoSceneLoader::Instance().Release();
}

bool UnseenResources::Load(uint32_t nResID) {
    // The event is fired before Load returns, so whoever needs it must have subscribed beforehand.
    EventEngine::Instance().FireExecute(VoEventID::Resource, VoEventType::ResLoadDone, nResID);
    return true;
}

}  // namespace VoMedia
