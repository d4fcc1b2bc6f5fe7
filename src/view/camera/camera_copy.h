#pragma once

#include <memory>

#include "base/events/event.h"
#include "engine/render/camera.h"

namespace VoView {

using namespace VoEngine;

// For a big screen beside the pitch: draws what "Main Camera" sees into a texture, with a second camera that rides on
// it. Any event stops the copy, but the component subscribes to none by itself. Setting: texture.
class CameraLEDEMono final : public Component, public IEventSink {
public:
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;
    void Declare(Settings& settings) override;

private:
    void OnWake() override;
    void OnDestroy() override;

    std::shared_ptr<Texture> texture;
    Handle<Camera> m_Camera;
};

}  // namespace VoView
