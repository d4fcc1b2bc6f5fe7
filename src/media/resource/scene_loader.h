#pragma once

#include <cstdint>
#include <deque>
#include <memory>

#include "base/tasks.h"
#include "engine/assets/bundle.h"

namespace VoMedia {

// Replaces the scene with the first one in a resource's bundle, and keeps that bundle open while its scene is shown.
//
// Each request is answered once, in the order of asking: with (SceneView, SceneLoadDone), or with (Resource,
// ResLoadError) and the id as its source. After a failure the old scene stays. The scene that is shown already is not
// loaded again.
class VoSceneLoader {
public:
    static VoSceneLoader& Instance();

    void LoadScene(uint32_t nResID);
    void Release();  // VoResManager::Release calls this

private:
    VoBase::Task ServeRequests();
    VoBase::Task Open(uint32_t nResID);

    std::shared_ptr<VoEngine::AssetBundle> m_SceneAB;
    uint32_t m_ResID = 0;  // of the scene that is shown
    std::deque<uint32_t> m_requests;
    uint32_t m_routine = 0;
};

}  // namespace VoMedia
