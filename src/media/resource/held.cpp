/*
 * Ties one use of a resource to the life of a holder. Ask subscribes and starts the load, the
 * event leads to Take, which pops from the entry and checks the kind, and GiveBack returns the
 * result. TakeLike goes straight to Take, with the entry that another holder already knows. The
 * entry is held weakly, so a holder doesn't keep it alive.
 */
#include "media/resource/held.h"

#include "base/guarded_call.h"
#include "media/resource/manager.h"

namespace VoMedia {

HeldResource::~HeldResource() {
    // Guarded, because an exception that left a destructor would end the program.
    GuardedCall("HeldResource", "Release", [this] { Release(); });
}

void HeldResource::Ask(uint32_t nResID, Fits fits, std::function<void()> onLoaded, OnFailed onFailed) {
    Release();
    m_nResID = nResID;
    m_fits = fits;
    m_onLoaded = std::move(onLoaded);
    m_onFailed = std::move(onFailed);
    EventEngine& events = EventEngine::Instance();
    // Subscribed before the load starts, because an entry that is already loaded or has failed
    // fires its event from within VoResCache::Load.
    m_subscriptions.Add(events, this, VoEventID::Resource, VoEventType::ResLoadDone, nResID);
    m_subscriptions.Add(events, this, VoEventID::Resource, VoEventType::ResLoadError, nResID);
    VoResManager& manager = VoResManager::Instance();
    manager.Load(nResID);
    // The manager only logs an unknown id.
    if (!manager.IsKnown(nResID)) events.FireExecute(VoEventID::Resource, VoEventType::ResLoadError, nResID);
}

// The result is always true, because false would also end a subscription that the callback has made anew.
bool HeldResource::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    const auto* answer = As<SResourceLoadContext>(context);
    // The loaders of screens and shaders fire ResLoadDone without a record, and a sink for id 0 hears of all ids.
    if (nSrcType == VoEventType::ResLoadDone && (!answer || m_nResID == 0)) return true;
    // All state of the wait is cleared before the callback runs, so the callback can load again
    // without losing its new subscriptions. The functions are moved into locals because it may
    // also destroy this holder; no member is touched after it.
    m_subscriptions.Clear();
    const std::function<void()> onLoaded = std::exchange(m_onLoaded, nullptr);
    const OnFailed onFailed = std::exchange(m_onFailed, nullptr);
    GuardedCall("HeldResource", "OnEventExecute", [&] {
        const std::function<void()>& tell = answer && Take(answer->cache) ? onLoaded : onFailed;
        if (tell) tell();
    });
    return true;
}

bool HeldResource::Take(const std::shared_ptr<VoResCache>& cache) {
    m_cache = cache;
    m_held = cache->Pop();
    // The marker needs no test: TakeIdle passes over instances without one, and Instantiate adds
    // it.
    if (m_held.instance) m_returnCount = m_held.instance->Get<VoResCacheMono>()->mReturnCount;
    if (m_fits(m_held)) return true;
    TRACE::LogError("HeldResource::Take the resource is of another kind, Res ID={0}",
                    VoResPathFinder::Instance().VoResID(m_nResID));
    // Balances the Pop above, so a resource of the wrong kind doesn't stay counted as in use.
    GiveBack(false);
    return false;
}

bool HeldResource::TakeLike(const HeldResource& other) {
    // This also empties m_cache, so a holder that is given itself ends up with nothing and gets
    // false.
    Release();
    const std::shared_ptr<VoResCache> cache = other.m_cache.lock();
    if (!cache) return false;
    m_nResID = other.m_nResID;
    m_fits = other.m_fits;
    return Take(cache);
}

// An instance that has gone back by itself may already have its next user.
SceneObject* HeldResource::Instance() const {
    const VoResCacheMono* marker = m_held.instance ? m_held.instance->Get<VoResCacheMono>() : nullptr;
    // Taken at a count of 4, an instance that has gone back since has 5: the handle still finds
    // the object, but it is no longer this holder's.
    return marker && marker->mReturnCount == m_returnCount ? m_held.instance.Get() : nullptr;
}

void HeldResource::Release(bool bRelease) {
    m_subscriptions.Clear();
    m_nResID = 0;
    m_onLoaded = nullptr;
    m_onFailed = nullptr;
    GiveBack(bRelease);
}

void HeldResource::GiveBack(bool bRelease) {
    // Must come before m_held is emptied, since Instance reads it. It is null for an instance that
    // has gone back by itself, which is then left alone.
    SceneObject* instance = Instance();
    const ResObject held = std::exchange(m_held, {});
    const std::shared_ptr<VoResCache> cache = std::exchange(m_cache, {}).lock();
    // An instance whose pool is gone has no place to return to and is destroyed. An asset without
    // its entry is just let go with the local copy.
    if (instance && cache)
        VoResManager::Instance().Unload(*instance, bRelease);
    else if (instance)
        instance->Destroy();
    else if (held.asset && cache)
        cache->Push(held, bRelease);
}

void HeldInstance::Load(uint32_t nResID, std::function<void(SceneObject&)> onLoaded, OnFailed onFailed) {
    const auto isInstance = [](const ResObject& obj) { return obj.instance.Get() != nullptr; };
    // Runs only after isInstance has accepted m_held, so the handle can be dereferenced.
    const auto tell = [this, onLoaded = std::move(onLoaded)] {
        if (onLoaded) onLoaded(*m_held.instance);
    };
    Ask(nResID, isInstance, tell, std::move(onFailed));
}

}  // namespace VoMedia
