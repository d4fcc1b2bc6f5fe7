#pragma once

#include "engine/scene/component.h"

namespace VoApp {

// Takes the place of Version and Main in the scene of a developer's tool. It loads the packaged tables and steps the
// resources and the events, without an update, scripts or servers. It has no settings.
class ToolHost final : public VoEngine::Component {
    void OnStart() override;
    void OnFrame() override;
    void OnQuit() override;
};

}  // namespace VoApp
