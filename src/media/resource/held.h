#pragma once

#include <concepts>
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>

#include "base/events/event.h"
#include "media/resource/cache.h"

namespace VoMedia {

// The way to ask for a resource. Keep a HeldInstance (a model, an effect) or a HeldAsset (a sound, a picture, a
// material, a camera move) as a member, one for each thing that is held:
//
//     m_model.Load(nResID, [this](SceneObject& model) {
//         model.SetParent(&Object(), Keep::Local);
//         model.SetActive(true);
//     });
//
// Exactly one of the two callbacks follows, never inside Load: onFailed also for an id that is unknown or of another
// kind. Release, the next Load and the destructor each end the wait or give back what is held, so a callback may
// capture its owner. It may also load again, and destroy its owner. A holder can't be moved: keep many in a map or a
// list.
class HeldResource : private IEventSink {
public:
    using OnFailed = std::function<void()>;

    HeldResource(const HeldResource&) = delete;
    HeldResource& operator=(const HeldResource&) = delete;
    ~HeldResource() override;

    // With bRelease an asset that nobody else holds is unloaded at the next sweep, and not after the time-out.
    void Release(bool bRelease = false);
    uint32_t ResID() const { return m_nResID; }  // 0 after Release
    bool IsLoading() const { return m_onLoaded != nullptr; }

protected:
    using Fits = bool (*)(const ResObject&);

    HeldResource() = default;
    void Ask(uint32_t nResID, Fits fits, std::function<void()> onLoaded, OnFailed onFailed);
    bool TakeLike(const HeldResource& other);
    SceneObject* Instance() const;

    ResObject m_held;

private:
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;
    bool Take(const std::shared_ptr<VoResCache>& cache);
    void GiveBack(bool bRelease);

    uint32_t m_nResID = 0;
    Fits m_fits = nullptr;
    std::function<void()> m_onLoaded;
    OnFailed m_onFailed;
    Subscriptions m_subscriptions;
    std::weak_ptr<VoResCache> m_cache;  // expires when the manager is released
    uint32_t m_returnCount = 0;         // the instance's, when it was taken
};

// An instance from a pool. It comes as an inactive root, and may still be placed as its last user left it.
class HeldInstance final : public HeldResource {
public:
    void Load(uint32_t nResID, std::function<void(SceneObject&)> onLoaded = {}, OnFailed onFailed = {});
    // Takes a further instance of what `other` holds, at once. Null if `other` holds nothing.
    SceneObject* TakeAnother(const HeldInstance& other) { return TakeLike(other) ? Get() : nullptr; }

    // Null until it has come, and also once it is destroyed or has gone back by itself, as an effect does at its end.
    SceneObject* Get() const { return Instance(); }
};

// An asset that all its users share.
template <std::derived_from<Asset> T>
class HeldAsset final : public HeldResource {
public:
    void Load(uint32_t nResID, std::function<void(const std::shared_ptr<T>&)> onLoaded = {}, OnFailed onFailed = {}) {
        const auto tell = [this, onLoaded = std::move(onLoaded)] {
            if (onLoaded) onLoaded(Get());
        };
        Ask(nResID, IsOfKind, tell, std::move(onFailed));
    }

    std::shared_ptr<T> Get() const { return std::static_pointer_cast<T>(m_held.asset); }  // null until it has come

private:
    static bool IsOfKind(const ResObject& obj) { return Asset::As<T>(obj.asset) != nullptr; }
};

}  // namespace VoMedia
