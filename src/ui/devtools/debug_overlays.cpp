/*
 * Draws developer aids through the overlay: a closable list of log lines, outlines of the graphics
 * that take touches, and buttons that exercise loading and unloading of a model. The log window is
 * one object held in a static handle, which Show creates and Hide destroys. The load test queues
 * instances as their events arrive and takes them out oldest first.
 */
#include "ui/devtools/debug_overlays.h"

#include "base/events/resource_records.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/overlay/overlay.h"
#include "media/resource/manager.h"

namespace VoUI {

void VoGUILogText::Show(std::vector<std::string> lines) {
    // Hide doesn't reset m_LogObj, so opening again relies on the handle testing false once its
    // object is destroyed.
    if (m_LogObj) return;
    m_LogObj = TheScene().Create("ShowLog");
    m_LogObj->Add<VoGUILogText>().m_LogTextAry = std::move(lines);
}

void VoGUILogText::Hide() {
    if (m_LogObj) m_LogObj->Destroy();
}

void VoGUILogText::OnOverlay(Overlay& overlay) {
    if (m_LogTextAry.empty()) return;
    // The position returned is passed in again on the next call, which is what keeps the scroll
    // state.
    ScrollViewPos =
        overlay.ScrollView({{}, TheGraphics().ScreenSize() - Vector2{20, 0}}, ScrollViewPos, m_LogTextAry, 50, 30);
    // The lines take every touch, so no screen could offer this button.
    if (overlay.Button({{TheGraphics().ScreenSize().x - 130, 10}, {80, 50}}, "Close")) Hide();
}

void KyShowRaycastRect::OnOverlay(Overlay& overlay) {
    for (const Graphic* graphic : TheScene().GetAll<Graphic>()) {
        const Canvas* canvas = graphic->Object().GetAbove<Canvas>();
        // A graphic without a canvas above it has no camera to draw its corners with.
        if (!graphic->mTakesTouches || !graphic->IsRunning() || !canvas) continue;
        const std::array<Vector3, 4> corners = graphic->GetRectangle().WorldCorners();
        for (size_t index = 0; index < corners.size(); ++index)
            overlay.Line(corners[index], corners[(index + 1) % corners.size()], canvas->WorldCamera(), {0, 1, 0, 1});
    }
}

void TestUnload::OnOverlay(Overlay& overlay) {
    constexpr uint32_t modelID = 40000;
    VoMedia::VoResManager& resources = VoMedia::VoResManager::Instance();
    if (overlay.Button({{100, 100}, {100, 30}}, "Load")) {
        // Subscribes once, on the first click, and before Load so that its event can't come too
        // early.
        if (!std::exchange(bInit, true))
            for (const uint32_t id : {modelID, modelID + 1})
                m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Resource, VoEventType::ResLoadDone, id);
        resources.Load(modelID);
    }
    // TakeOldest runs only on a click. It gives null for an empty queue, and nothing is unloaded
    // then.
    if (SceneObject* oldest = overlay.Button({{100, 140}, {100, 30}}, "Destroy") ? TakeOldest() : nullptr)
        resources.Unload(*oldest, false);
    if (SceneObject* oldest = overlay.Button({{100, 180}, {100, 30}}, "Destroy2") ? TakeOldest() : nullptr)
        oldest->Destroy();
}

SceneObject* TestUnload::TakeOldest() {
    if (m_loadList.empty()) return nullptr;
    SceneObject* oldest = m_loadList.front().Get();
    m_loadList.pop_front();
    return oldest;
}

bool TestUnload::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* loaded = As<SResourceLoadContext>(context);
    // A context of another type or an empty instance is passed over, so only real objects join the
    // queue.
    if (const Handle<SceneObject> instance = loaded ? loaded->cache->Pop().instance : nullptr) {
        instance->SetActive(true);
        m_loadList.push_back(instance);
    }
    return true;
}

}  // namespace VoUI
