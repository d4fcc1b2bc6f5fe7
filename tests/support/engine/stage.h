#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/assets/assets.h"
#include "engine/engine.h"
#include "engine/render/device/window.h"
#include "engine/render/picture.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "game_folder.h"

// Assets from texts, by file name.
class TextAssets : public VoEngine::AssetSource {
public:
    std::map<std::string, std::string> files;

private:
    std::optional<std::string> ReadFile(const std::string& fileName) override;
};

// The folder showroom/, with an asset of every kind and every component, for the test that spoils them.
std::string ShowroomFolder();

// An engine for one test, without a window:
//
//     Stage stage;
//     SceneObject& lamp = stage.Make(R"(<Object><Spinner speed="90"/></Object>)");
//     stage.Run(0.5);
class Stage {
public:
    static constexpr double frameLength = 1.0 / 60;

    Stage();
    ~Stage();

    // Instantiates the text of a template. Throws a CellError if it is wrong.
    VoEngine::SceneObject& Make(const std::string& text, VoEngine::SceneObject* parent = nullptr);
    // What is wrong with the text of a template; empty if nothing is. It stands in the file "Tested.object".
    std::string ComplaintAbout(const std::string& text);

    // Opens the scene in the folder yard/, whose other assets can then be named too.
    void OpenYard();

    void Frames(int count = 1);
    void Run(double seconds);

    // Draws one frame, in which no time passes, without a display. The picture is also left in the folder that the
    // variable PICTURES names, if it is set. From now on all frames are drawn.
    static VoEngine::Picture Photograph(const std::string& name);
    static void StartDrawing();
    static VoEngine::Window& OffscreenWindow();

    VoEngine::Engine engine;
    VoEngine::Scene& scene = engine.GetScene();
    const bool hasBuiltIn = VoEngine::TheAssets().OpenBuiltIn(BuiltInBundle());  // before the next source joins
    TextAssets assets;

private:
    std::shared_ptr<VoEngine::Template> ReadTemplate(const std::string& text);

    std::shared_ptr<VoEngine::AssetBundle> m_yard;
};
