#pragma once

#include <string>

#include "engine/assets/settings.h"

namespace VoView {
class RoleBox;
}

namespace VoEngine {
class Camera;
class Canvas;
}  // namespace VoEngine

// Components that templates and scripts may put on an object, and that do nothing.
namespace VoUI {

using namespace VoEngine;

// Marks where a hero is on show.
class UIRostrum final : public Component {
public:
    void SetInfo(VoView::RoleBox* /*roleBox*/, Canvas* /*canvas*/, Camera* /*camera*/, Rectangle* /*rectangle*/) {}
};

// Describes an object of a screen for whoever writes its script. The settings are named like the fields.
class UIRef final : public Component {
public:
    void Declare(Settings& settings) override {
        settings.Add("Name", Name);
        settings.Add("Comp", Comp);
        settings.Add("PathParent", PathParent);
        settings.Add("AddClick", AddClick);
        settings.Add("AloneClickFunc", AloneClickFunc);
        settings.Add("Describe", Describe);
    }

    std::string Name;
    std::string Comp;
    Handle<SceneObject> PathParent;
    bool AddClick = false;
    bool AloneClickFunc = false;
    std::string Describe;
};

class UIExportBlindScreen final : public Component {};

}  // namespace VoUI
