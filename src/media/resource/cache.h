#pragma once

#include <cstdint>
#include <deque>
#include <memory>

#include "base/events/resource_records.h"
#include "engine/assets/asset.h"
#include "engine/scene/object.h"
#include "media/resource/path_finder.h"

// What the resource manager keeps of one id. Times are seconds of FrameTime::realtimeSinceStartup.

namespace VoMedia {

using namespace VoEngine;

class ResLoad;

enum class ResLoadStatus { None = 0, Done = 1, Loading = 2, Error = 3 };

// What an entry hands out: a pool fills `instance`, and any other entry `asset`.
struct ResObject {
    Handle<SceneObject> instance;
    std::shared_ptr<Asset> asset;
};

// The entry of one id. It answers each Load with an event whose source is the id: (Resource, ResLoadDone) with an
// SResourceLoadContext, or ResLoadError with nothing. An entry that has failed stays, and fails at once from then on.
class VoResCache : public std::enable_shared_from_this<VoResCache> {
public:
    virtual ~VoResCache() = default;

    virtual void Release();
    // True once it has been unused for fTimeout, and nobody has or awaits anything of it.
    virtual bool CanRelease(double fTimeNow, double fTimeout) const;
    virtual ResObject Pop() = 0;  // empty while nothing is loaded
    virtual void Push(const ResObject& obj, bool bRelease) = 0;

    void Init(std::shared_ptr<const SScpResLoad> scp);
    void Load();
    void OnResLoad(std::shared_ptr<Asset> obj);  // the loader's answer; null if it has failed
    const SScpResLoad& mScp() const { return *m_scp; }

protected:
    void CountUse();

    std::shared_ptr<Asset> m_Object;
    double m_fUpdateTime = 0;  // of the last use

private:
    void Answer();

    ResLoadStatus m_nStatus = ResLoadStatus::None;
    std::weak_ptr<ResLoad> m_Owner;
    std::shared_ptr<const SScpResLoad> m_scp;
    std::weak_ptr<const SResourceLoadContext> m_lastAnswer;  // expires when its event has been handed out
};

// The pool of a model or an effect. Pop gives an inactive root: the instance that has been idle longest, or a new one.
// Instances come back through VoResManager::Unload.
class VoResCacheSceneObject final : public VoResCache {
public:
    void Release() override;
    bool CanRelease(double fTimeNow, double fTimeout) const override;
    ResObject Pop() override;
    void Push(const ResObject& obj, bool bRelease) override;

    void OnResDestroy() { --m_nInstantiateCount; }

private:
    SceneObject* TakeIdle();
    SceneObject* Instantiate();

    std::deque<Handle<SceneObject>> m_Pool;
    int32_t m_nInstantiateCount = 0;  // instances that still exist, in use or idle
};

// One asset that all users share. With bRelease, the last Push lets the next sweep release it.
class VoResCacheReference final : public VoResCache {
public:
    bool CanRelease(double fTimeNow, double fTimeout) const override;
    ResObject Pop() override;
    void Push(const ResObject& obj, bool bRelease) override;

private:
    int32_t m_nRef = 0;  // Pops that no Push has answered yet
};

// Marks an instance as belonging to a pool. The marker of a copy of that instance has no owner.
class VoResCacheMono final : public Component {
public:
    ~VoResCacheMono() override;

    // Calls ResReset on the instance, and on all below it that is not switched off.
    void Reset();

    std::weak_ptr<VoResCacheSceneObject> owner;
    bool mIsIdle = false;
    uint32_t mReturnCount = 0;  // how often the instance has gone back, which tells its users apart
};

}  // namespace VoMedia
