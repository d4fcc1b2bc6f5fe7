/*
 * Loads pictures for RawImage objects through one queue. SetResID drops the old picture and adds
 * the component to KyRawImageLoadManager, whose OnFrame takes the front entry, calls its StartLoad
 * and waits for the event that ends the load. The picture itself arrives in the callback given to
 * m_picture, which fills the RawImage and then runs LoadDoneCallback.
 */
#include "ui/pictures/picture_queue.h"

#include "base/log.h"
#include "engine/scene/scene.h"
#include "media/resource/manager.h"

namespace VoUI {

void KyRawImageLoadMono::SetResID(uint32_t id) {
    if (id == m_ResID) return TellLoadDone();
    // This sets the id to 0 and leaves the queue, so it must come before the new id is stored. It
    // also keeps a component from being queued twice.
    OnRelease();
    m_ResID = id;
    if (id != 0) KyRawImageLoadManager::Add(*this);
}

void KyRawImageLoadMono::SetColor(const Color& color) {
    m_Color = color;
    if (rawImage() && m_picture.Get()) rawImage()->SetColor(color);
}

void KyRawImageLoadMono::OnRelease() {
    m_picture.Release(true);
    m_ResID = 0;
    if (RawImage* image = rawImage()) {
        image->SetColor({1, 1, 1, 0});
        image->SetTexture(nullptr);
    }
    KyRawImageLoadManager::Del(*this);
}

void KyRawImageLoadMono::StartLoad() {
    m_picture.Load(m_ResID, [this](const std::shared_ptr<Asset>& picture) {
        if (RawImage* image = rawImage()) {
            image->SetTexture(Asset::As<Texture>(picture));
            image->SetColor(m_Color);
        }
        TellLoadDone();
    });
}

void KyRawImageLoadMono::TellLoadDone() {
    // Emptied before the call, because clearing it afterwards would wipe a callback that was set
    // during the call.
    if (const auto tell = std::exchange(LoadDoneCallback, nullptr)) tell();
}

void KyRawImageLoadManager::Add(KyRawImageLoadMono& mono) {
    if (!s_instance) {
        s_instance = TheScene().Create("KyRawImageLoadManager").Add<KyRawImageLoadManager>();
        s_instance->Object().KeepAcrossScenes();
    }
    s_instance->m_ImageList.emplace_back(mono);
}

void KyRawImageLoadManager::Del(KyRawImageLoadMono& mono) {
    if (s_instance) std::erase(s_instance->m_ImageList, &mono);
}

void KyRawImageLoadManager::OnFrame() {
    if (m_isLoading || m_ImageList.empty()) return;
    const Handle<KyRawImageLoadMono> next = m_ImageList.front();
    // Taken out before the checks, so a dead entry or an unknown id costs one frame and can't
    // block the queue.
    m_ImageList.pop_front();
    if (!next) return;
    if (!VoMedia::VoResManager::Instance().IsKnown(next->resID()))
        return TRACE::LogError("KyRawImageLoadManager::Update there is no resource {0}", next->resID());
    next->StartLoad();
    m_isLoading = true;
    // Failure is awaited as well as success, or one bad picture would hold up those behind it.
    for (const VoEventType answer : {VoEventType::ResLoadDone, VoEventType::ResLoadError})
        m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Resource, answer, next->resID());
}

bool KyRawImageLoadManager::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    m_isLoading = false;
    m_subscriptions.Clear();
    return false;
}

}  // namespace VoUI
