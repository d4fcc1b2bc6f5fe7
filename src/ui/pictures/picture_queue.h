#pragma once

#include <deque>
#include <functional>

#include "engine/ui/canvas/image.h"
#include "media/resource/held.h"

namespace VoUI {

using namespace VoEngine;

// Shows the picture of a resource id in the RawImage on its object. That is transparent until the picture has come, and
// stays so if it can't be loaded. It has no settings.
class KyRawImageLoadMono final : public Component {
public:
    RawImage* rawImage() const { return Object().Get<RawImage>(); }
    uint32_t resID() const { return m_ResID; }
    // 0 shows nothing. The id that is set already loads nothing, and calls the callback at once.
    void SetResID(uint32_t id);
    void SetColor(const Color& color);  // the tint of the picture, now or when it comes

    std::function<void()> LoadDoneCallback;  // called once; it may set itself and the id anew

private:
    friend class KyRawImageLoadManager;

    void OnDestroy() override { OnRelease(); }
    void OnRelease();
    void StartLoad();
    void TellLoadDone();

    uint32_t m_ResID = 0;
    Color m_Color{1, 1, 1, 1};
    VoMedia::HeldAsset<Asset> m_picture;
};

// Large pictures take long to load, so they load one after the other, in the order of asking, and at most one a frame.
class KyRawImageLoadManager final : public Component, private IEventSink {
public:
    static void Add(KyRawImageLoadMono& mono);
    static void Del(KyRawImageLoadMono& mono);

private:
    static inline Handle<KyRawImageLoadManager> s_instance;  // on an object that is kept across scenes

    void OnFrame() override;
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;

    std::deque<Handle<KyRawImageLoadMono>> m_ImageList;
    bool m_isLoading = false;
    Subscriptions m_subscriptions;
};

}  // namespace VoUI
