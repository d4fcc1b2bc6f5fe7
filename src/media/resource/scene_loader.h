#pragma once

#include <cstdint>
#include <deque>
#include <memory>

#include "base/tasks.h"
#include "engine/assets/bundle.h"
#include "match/resources.h"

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

// The resources of matches without a picture, for as long as it exists. It needs an engine, but no window. It opens the
// pitch's scene, whose settings may be part of the rules (CombatPropGrow), and answers for all else without loading it.
class UnseenResources final : public VoWorld::IResources {
public:
    UnseenResources();
    UnseenResources(const UnseenResources&) = delete;
    UnseenResources& operator=(const UnseenResources&) = delete;
    ~UnseenResources() override;

    bool IsKnown(uint32_t) const override { return true; }
    bool Load(uint32_t nResID) override;
    void LoadScene(uint32_t nResID) override { VoSceneLoader::Instance().LoadScene(nResID); }
};

}  // namespace VoMedia
