#include "support/engine/stage.h"

#include <cmath>

#include "base/math/random.h"
#include "base/text/convert.h"

using namespace VoEngine;

std::optional<std::string> TextAssets::ReadFile(const std::string& fileName) {
    const auto found = files.find(fileName);
    return found == files.end() ? std::nullopt : std::optional(found->second);
}

Stage::Stage() {
    ClientChance().Seed(1);
}

// The objects go before the assets that they may still want to load.
Stage::~Stage() {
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

void Stage::Frames(int count) {
    for (int frame = 0; frame < count; ++frame)
        engine.Frame(frameLength);
}

void Stage::Run(double seconds) {
    Frames(static_cast<int>(std::lround(seconds / frameLength)));
}

std::shared_ptr<Template> Stage::ReadTemplate(const std::string& text) {
    return Template::Read({"Tested", "Tested.object", text, assets});
}
