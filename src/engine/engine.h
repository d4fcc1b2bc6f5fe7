#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>

#include "engine/assets/asset.h"
#include "engine/kinds.h"
#include "engine/scene/roster.h"

namespace VoEngine {

class Animator;
class Assets;
class Canvases;
class Fonts;
class Graphics;
class Input;
class Layout;
class Mixer;
class Physics;
class Tweens;

// Owns the scene and all that works on it, and runs the frames. There is one at a time: main or a test makes it, and
// all others reach it through Instance. It needs no window, graphics context or sound device.
class Engine {
public:
    static Engine& Instance();  // throws if there is none

    Engine();
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;
    ~Engine();

    // One frame, `seconds` of real time after the last. It sets FrameTime, and engine.cpp has its order.
    // Without isDrawn the screen keeps its last picture.
    void Frame(double seconds, bool isDrawn = true);

    // Tells all components at the end of this frame, which is the last.
    void Quit() { m_isQuitting = true; }
    bool HasQuit() const { return m_hasQuit; }

    // ---- For RunUntilQuit

    int mTargetFrameRate = 60;
    // True while the player waits for something that loads a little in each frame. The frames then follow each other at
    // once, and only as many as usual are drawn.
    bool mIsLoading = false;

    Scene& GetScene() { return *m_scene; }
    Assets& GetAssets() { return *m_assets; }
    Mixer& GetMixer() { return *m_mixer; }
    Graphics& GetGraphics() { return *m_graphics; }
    Tweens& GetTweens() { return *m_tweens; }
    Roster<Animator>& Animators() { return m_animators; }
    Physics& GetPhysics() { return *m_physics; }
    Input& GetInput() { return *m_input; }
    Layout& GetLayout() { return *m_layout; }
    Canvases& GetCanvases() { return *m_canvases; }
    Fonts& GetFonts() { return *m_fonts; }
    Overlay& GetOverlay() { return *m_overlay; }

    // Lets templates and scripts name the components of a later room. The list must outlast the engine.
    void AddComponentKinds(std::span<const ComponentKind> kinds);
    Component::Factory ComponentNamed(std::string_view name) const;  // null if there is none
    // "Default" is 0 and "UI" is 5. Other names come from Layers.values: <Values Role="8"/>. -1 if there is none.
    int LayerNamed(std::string_view name);

    // From the first source that has it, the built-in resources first. Null, with an error in the log, if none has it
    // or it is spoilt.
    template <class T>
    std::shared_ptr<T> FindAsset(std::string_view name) {
        return std::static_pointer_cast<T>(FindAsset(name, FormsOf<T>()));
    }
    std::shared_ptr<Asset> FindAsset(std::string_view name, const std::vector<AssetForm>& forms);
    // All that are open, in the order of their opening. The built-in resources come first.
    Roster<AssetSource>& AssetSources() { return m_assetSources; }

private:
    static inline Engine* s_running = nullptr;

    void AdvanceClock(double seconds);
    void RunFixedSteps();
    void ReadLayers();

    std::map<std::string_view, Component::Factory> m_componentKinds;
    std::map<std::string, int, std::less<>> m_layers;
    Roster<AssetSource> m_assetSources;
    bool m_isQuitting = false;
    bool m_hasQuit = false;
    double m_unsteppedTime = 0;  // scaled seconds that no fixed step has covered yet

    // ---- The systems. They outlast the scene, whose components call them to their end.

    std::unique_ptr<Graphics> m_graphics;
    std::unique_ptr<Tweens> m_tweens;
    Roster<Animator> m_animators;
    std::unique_ptr<Physics> m_physics;
    std::unique_ptr<Input> m_input;
    std::unique_ptr<Layout> m_layout;
    std::unique_ptr<Canvases> m_canvases;
    std::unique_ptr<Fonts> m_fonts;
    std::unique_ptr<Overlay> m_overlay;
    std::unique_ptr<Mixer> m_mixer;
    std::unique_ptr<Assets> m_assets;

    std::unique_ptr<Scene> m_scene;
};

}  // namespace VoEngine
