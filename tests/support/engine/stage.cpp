/*
 * Sets up an engine for a test, feeds it templates from text, and steps it by a fixed frame
 * length, so that time depends on the frame count and not on the clock. Drawing is off until
 * StartDrawing gives the graphics an offscreen window.
 */
#include "support/engine/stage.h"

#include <cmath>
#include <cstdlib>
#include <stdexcept>

#include "base/math/random.h"
#include "base/text/convert.h"
#include "engine/render/device/window.h"
#include "engine/render/graphics.h"
#include "game_folder.h"

using namespace VoEngine;

std::optional<std::string> TextAssets::ReadFile(const std::string& fileName) {
    const auto found = files.find(fileName);
    return found == files.end() ? std::nullopt : std::optional(found->second);
}

std::string ShowroomFolder() {
    return SUPPORT_FOLDER "/showroom";
}

Stage::Stage() {
    if (!hasBuiltIn) throw std::runtime_error("the built-in resources are not packed");
    // A fixed seed gives every stage the same random numbers.
    ClientChance().Seed(1);
}

// The objects go before the assets that they may still want to load.
Stage::~Stage() {
    // Members are destroyed in reverse order, so without this m_yard and assets would go before
    // the engine and its scene.
    scene.Clear();
}

SceneObject& Stage::Make(const std::string& text, SceneObject* parent) {
    return scene.Instantiate(*ReadTemplate(text), parent);
}

std::string Stage::ComplaintAbout(const std::string& text) {
    try {
        ReadTemplate(text);
        return {};
    } catch (const CellError& error) {
        return error.what();
    }
}

void Stage::OpenYard() {
    m_yard = AssetBundle::Open(SUPPORT_FOLDER "/yard");
    scene.Open(*m_yard->Load<Template>("Yard"));
}

void Stage::Frames(int count) {
    for (int frame = 0; frame < count; ++frame)
        engine.Frame(frameLength);
}

void Stage::Run(double seconds) {
    // Rounding keeps a quotient that falls just below a whole number from losing a frame: 0.5
    // seconds are 30 frames.
    Frames(static_cast<int>(std::lround(seconds / frameLength)));
}

// All tests share one context, because making one takes a while.
Window& Stage::OffscreenWindow() {
    // This runs once. If it yields no window, every later call throws too.
    static const std::unique_ptr<Window> window = Window::OpenOffscreen();
    if (!window) throw std::runtime_error("there is no graphics context");
    return *window;
}

void Stage::StartDrawing() {
    if (!TheGraphics().HasDevice()) TheGraphics().DrawIn(OffscreenWindow());
}

Picture Stage::Photograph(const std::string& name) {
    StartDrawing();
    // The frame must come after StartDrawing, or there would be no drawn screen to read.
    Engine::Instance().Frame(0);
    Picture picture = TheGraphics().ReadScreen();
    // A window shows no transparency either.
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x)
            picture.At(x, y).a = 255;
    if (const char* folder = std::getenv("PICTURES")) picture.SavePng(folder + ("/" + name + ".png"));
    return picture;
}

std::shared_ptr<Template> Stage::ReadTemplate(const std::string& text) {
    return Template::Read({"Tested", "Tested.object", text, assets});
}
