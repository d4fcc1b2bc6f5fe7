#pragma once

#include <deque>
#include <string>
#include <vector>

#include "base/events/event.h"
#include "ui/hud/move_stick.h"

// Small aids for developers.

namespace VoUI {

// Shows lines of the log above everything else.
class VoGUILogText final : public Component {
public:
    static void Show(std::vector<std::string> lines);  // nothing while it is open
    static void Hide();

private:
    static inline Handle<SceneObject> m_LogObj;

    void OnOverlay(Overlay& overlay) override;

    std::vector<std::string> m_LogTextAry;
    float ScrollViewPos = 0;
};

// Outlines every graphic that takes touches, in green.
class KyShowRaycastRect final : public Component {
    void OnOverlay(Overlay& overlay) override;
};

// Takes the movement stick's callbacks, for scripts that are also run in an authoring tool. It never calls them.
class KyControlInEditorMono final : public Component {
public:
    void OnResetMoveData() {}

    ScrollDragEvent DragCallback;
    ScrollDragEvent DragEndCallback;
};

// Buttons that load the model 40000, and give its oldest instance back to the pool or destroy it outright.
class TestUnload final : public Component, private IEventSink {
    void OnOverlay(Overlay& overlay) override;
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) override;
    SceneObject* TakeOldest();

    std::deque<Handle<SceneObject>> m_loadList;
    Subscriptions m_subscriptions;
    bool bInit = false;
};

}  // namespace VoUI
