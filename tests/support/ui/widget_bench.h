/*
 * Gives a widget test a stage with a canvas and one finger, and runs frames after each touch.
 */
#pragma once

#include <gmock/gmock.h>

#include "engine/render/graphics.h"
#include "support/engine/near.h"
#include "support/engine/player_input.h"
#include "support/engine/stage.h"
#include "ui/kinds.h"

// A canvas of 1280 by 720 pixels that knows the components of screens.
struct WidgetBench : testing::Test {
    static constexpr VoBase::Vector2 middle{640, 360};

    // Runs after canvas has been made, but before a test can call Make.
    WidgetBench() { stage.engine.AddComponentKinds(VoUI::UIComponents()); }

    VoEngine::SceneObject& Make(const std::string& content) {
        return stage.Make("<Object>" + content + "</Object>", &canvas);
    }
    void Touch(SDL_EventType type, VoBase::Vector2 point = middle) {
        PlayerInput::Finger(type, 0, point);
        stage.Frames();
    }
    // Only the second event goes through Touch, so no frame runs between down and up.
    void Tap() {  // within one frame
        PlayerInput::Finger(SDL_FINGERDOWN, 0, middle);
        Touch(SDL_FINGERUP);
    }

    // Must stay above canvas, whose initializer uses it.
    Stage stage;
    VoEngine::SceneObject& canvas = stage.Make("<Object><Canvas/></Object>");
};
