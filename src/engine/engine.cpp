/*
 * Owns the running engine's systems and drives its frames. The constructor publishes the object in
 * s_running before it makes a system, and free functions such as TheScene reach the systems
 * through that pointer. Frame advances the clock, runs the fixed steps that are due, then hands
 * control from input to scripts, motion, layout, sound and drawing. Component kinds, assets and
 * layers are looked up by name, the last two in the list of open sources.
 */
#include "engine/engine.h"

#include <algorithm>
#include <stdexcept>

#include "base/log.h"
#include "base/text/convert.h"
#include "engine/animation/animator.h"
#include "engine/animation/tween.h"
#include "engine/assets/asset.h"
#include "engine/assets/assets.h"
#include "engine/assets/element.h"
#include "engine/input/input.h"
#include "engine/physics/physics.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/sound/mixer.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/layout.h"
#include "engine/ui/overlay/overlay.h"
#include "engine/ui/text/fonts.h"

namespace VoEngine {

namespace {

// After a longer halt, what moves by scaled time goes on from where it was and doesn't leap.
constexpr double longestFrame = 1.0 / 3;
constexpr float largestTimeScale = 100;

}  // namespace

Engine& Engine::Instance() {
    if (!s_running) throw std::logic_error("there is no Engine");
    return *s_running;
}

Scene& TheScene() {
    return Engine::Instance().GetScene();
}

Assets& TheAssets() {
    return Engine::Instance().GetAssets();
}

Mixer& TheMixer() {
    return Engine::Instance().GetMixer();
}

Graphics& TheGraphics() {
    return Engine::Instance().GetGraphics();
}

Tweens& TheTweens() {
    return Engine::Instance().GetTweens();
}

Physics& ThePhysics() {
    return Engine::Instance().GetPhysics();
}

Input& TheInput() {
    return Engine::Instance().GetInput();
}

Layout& TheLayout() {
    return Engine::Instance().GetLayout();
}

Canvases& TheCanvases() {
    return Engine::Instance().GetCanvases();
}

Fonts& TheFonts() {
    return Engine::Instance().GetFonts();
}

Overlay& TheOverlay() {
    return Engine::Instance().GetOverlay();
}

Engine::Engine() {
    if (s_running) throw std::logic_error("there is an Engine already");
    // Set before the systems are made, so that their constructors can already go through Instance.
    // They may reach only what is made above them, because the getters dereference the pointers.
    s_running = this;
    FrameTime::Reset();
    AddComponentKinds(EngineComponents());
    m_graphics = std::make_unique<Graphics>();
    m_tweens = std::make_unique<Tweens>();
    m_physics = std::make_unique<Physics>();
    m_input = std::make_unique<Input>();
    m_layout = std::make_unique<Layout>();
    m_canvases = std::make_unique<Canvases>();
    m_fonts = std::make_unique<Fonts>();
    m_overlay = std::make_unique<Overlay>();
    m_mixer = std::make_unique<Mixer>();
    m_assets = std::make_unique<Assets>();
    m_scene = std::make_unique<Scene>();
}

Engine::~Engine() {
    m_scene->Clear();
    m_tweens->Clear();
    m_scene->FreeDestroyed();
    m_assets.reset();  // the components of templates may call the systems to their end too
    // Comes after the steps above, which may still call Instance. The members are destroyed after
    // this, so their own destructors must not call it: it would throw.
    s_running = nullptr;
}

void Engine::Frame(double seconds, bool isDrawn) {
    AdvanceClock(seconds);
    RunFixedSteps();
    // This fit comes before the input, which asks the canvases what lies under a pointer. The
    // second comes once scripts and animations have run, before the layout works.
    m_canvases->FitToScreen();
    m_input->Update();
    m_scene->RunFrame();
    m_assets->Update();
    KyCoroutineManager::Instance().Update();
    m_scene->RunRoutines();
    m_tweens->Update();
    m_animators.ForEach([](Animator& animator) { animator.Advance(FrameTime::deltaTime); });
    m_physics->MoveBodies();
    m_scene->RunAfterFrame();
    m_scene->DestroyDoomed();
    m_canvases->FitToScreen();
    m_layout->Update();
    m_canvases->UpdateMeshes();
    m_mixer->Update();
    m_overlay->Update();
    m_fonts->RenewFullSheet();
    if (isDrawn) m_graphics->DrawFrame();
    // A Quit asked for earlier in the frame is told here. The exchange sets m_hasQuit first, so a
    // further Frame call tells nobody again.
    if (m_isQuitting && !std::exchange(m_hasQuit, true)) m_scene->TellQuit();
    m_scene->FreeDestroyed();
}

void Engine::AdvanceClock(double seconds) {
    FrameTime::unscaledDeltaTime = seconds;
    FrameTime::realtimeSinceStartup += seconds;
    // A negative scale counts as 0. After a halt of 2 seconds at scale 1, unscaledDeltaTime is 2
    // but deltaTime is a third of a second; at scale 0 it is 0.
    const float scale = Clamp(FrameTime::timeScale, 0.0f, largestTimeScale);
    FrameTime::deltaTime = static_cast<float>(std::min(seconds, longestFrame)) * scale;
    FrameTime::time += FrameTime::deltaTime;
    ++FrameTime::frameCount;
}

void Engine::RunFixedSteps() {
    for (m_unsteppedTime += FrameTime::deltaTime; m_unsteppedTime >= FrameTime::fixedDeltaTime;
         m_unsteppedTime -= FrameTime::fixedDeltaTime) {
        m_scene->RunFixedStep();
    }
}

void Engine::AddComponentKinds(std::span<const ComponentKind> kinds) {
    for (const ComponentKind& kind : kinds) {
        // emplace leaves an entry that is already there and returns it, so adding the same list
        // twice changes nothing. Only a name with a different factory throws.
        if (m_componentKinds.emplace(kind.name, kind.make).first->second != kind.make)
            throw std::logic_error("two components are named " + std::string(kind.name));
    }
}

Component::Factory Engine::ComponentNamed(std::string_view name) const {
    const auto found = m_componentKinds.find(name);
    return found == m_componentKinds.end() ? nullptr : found->second;
}

std::shared_ptr<Asset> Engine::FindAsset(std::string_view name, const std::vector<AssetForm>& forms) {
    std::shared_ptr<Asset> asset;
    // The loop visits all sources, but once one has delivered, the later ones are not asked to
    // load.
    m_assetSources.ForEach([&](AssetSource& source) { asset = asset ? asset : source.Load(name, forms); });
    if (!asset) TRACE::LogError("Engine::FindAsset no source has {0}", name);
    return asset;
}

int Engine::LayerNamed(std::string_view name) {
    if (name == "Default") return 0;
    if (name == "UI") return 5;
    // Layers are read when a name other than the two fixed ones is first asked for. While none has
    // been found, each such call asks the sources again, so one that opens later still counts.
    if (m_layers.empty()) ReadLayers();
    const auto found = m_layers.find(name);
    return found == m_layers.end() ? -1 : found->second;
}

void Engine::ReadLayers() {
    m_assetSources.ForEach([this](AssetSource& source) {
        const std::optional<AssetFile> file =
            m_layers.empty() ? source.FindFile("Layers", "Layers.values") : std::nullopt;
        if (!file) return;
        for (const Attribute& layer : Element::Read(*file, "Values").attributes) {
            const int32_t number = ToNumber<int32_t>(layer.text).value_or(-1);
            if (number < 0 || number > 31) layer.Refuse("a number from 0 to 31");
            m_layers.emplace(layer.name, number);
        }
    });
}

}  // namespace VoEngine
