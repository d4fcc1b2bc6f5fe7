#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <string>

#include "match/resources.h"
#include "media/resource/cache.h"
#include "media/resource/loaders.h"

namespace VoMedia {

// Loads models, effects, pictures, materials, camera moves and sounds by their ids. Views and screens ask through a
// HeldInstance or a HeldAsset (held.h), which subscribes, takes and gives back for them.
//
// Load only queues an id, unless it waits already. Update starts some 60 a second, and at least one a frame. The answer
// is an event: see VoResCache. It reaches all who wait for that id, and each takes its own share with Pop. An id that
// the resource table lacks is never answered.
//
// Once a second, what has been unused for GlobalConfig::ResReleaseTimeOut is released, with the bundles behind it.
// After ResReleaseCleanMinCount such sweeps the engine purges its unused assets, but never during a match.
class VoResManager final : public VoWorld::IResources {
public:
    static VoResManager& Instance();

    void Init();  // matches load through this manager from now on, until Release
    void Update();
    void Release();

    bool IsKnown(uint32_t nResID) const override;
    bool Load(uint32_t nResID) override;  // always true
    void LoadScene(uint32_t nResID) override;
    // Opens that resource's bundle until Release, so that its shaders can be named. (Resource, ResLoadDone) follows,
    // without a record, even if the bundle doesn't open.
    void LoadShader(uint32_t nResID);

    // These give back what Pop gave. An instance is reset and waits below "ResCache"; one that is there already stays.
    void Unload(SceneObject& obj, bool bRelease);
    void Unload(uint32_t nResID, const ResObject& obj, bool bRelease);

    SceneObject& mTfmCache();
    std::shared_ptr<ResLoad> GetResLoad(const SScpResLoad& scp);

private:
    void Dispatch(uint32_t nResID);
    void Sweep(double fTimeNow);
    Task OpenShaderBundle(uint32_t nResID);

    int32_t m_nCurCleanCnt = 0;  // sweeps that have released something since the last purge
    std::map<uint32_t, std::shared_ptr<VoResCache>> m_CacheList;
    std::map<std::string, std::shared_ptr<ResLoad>> m_ResLoadList;
    std::deque<uint32_t> m_LoadList;
    Handle<SceneObject> m_TfmCache;
    double m_fCheckTime = 0;  // of the last sweep
    ResRoutines m_shaderRoutines;
    std::map<uint32_t, std::shared_ptr<AssetBundle>> m_shaderBundles;
};

}  // namespace VoMedia
