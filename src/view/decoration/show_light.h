#pragma once

#include "base/events/event.h"
#include "engine/scene/object.h"

namespace VoView {

using namespace VoEngine;

// On a light that shows the heroes to advantage. For the length of a match it rides on "Main Camera". It is on for the
// fly-through, the celebrations and the end, and off during the countdown and play. No settings.
class KyLightIdentificationMono final : public Component, public IEventSink {
public:
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext*) override;

private:
    void OnWake() override;
    void OnDestroy() override { m_subscriptions.Clear(); }

    void RideOnCamera();
    void Return();

    Handle<SceneObject> m_MainCamera;
    Handle<SceneObject> m_Parent;
    Subscriptions m_subscriptions;
};

}  // namespace VoView
