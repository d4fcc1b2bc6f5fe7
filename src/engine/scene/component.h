#pragma once

#include <concepts>
#include <cstdint>
#include <exception>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/tasks.h"
#include "engine/scene/handle.h"
#include "engine/scene/roster.h"
#include "platform/frame_time.h"

namespace VoEngine {

// A piece of behaviour or appearance on a SceneObject. It declares its settings once and overrides the hooks it needs:
//
//     class Spinner final : public Component {
//     public:
//         float mSpeed = 90;  // degrees a second
//
//     private:
//         void Declare(Settings& settings) override { settings.Add("speed", mSpeed); }
//         void OnFrame() override { Object().Rotate({0, mSpeed * FrameTime::deltaTime, 0}); }
//     };
//
// One line in its room's list of components lets templates name it: <Spinner speed="180"/>. A component runs while it
// is enabled and its object is active in the hierarchy. What a hook throws is logged, and the frame goes on.
class Component : public Referable {
public:
    using Factory = std::unique_ptr<Component> (*)();
    template <std::derived_from<Component> T>
    static std::unique_ptr<Component> Make();

    SceneObject& Object() const { return *m_object; }  // not yet in the constructor
    Factory MadeBy() const { return m_factory; }       // tells its exact class

    bool IsEnabled() const { return m_isEnabled; }
    void SetEnabled(bool isEnabled);
    bool IsRunning() const { return m_isRunning; }

    // Handles read as gone at once; the hooks run at the end of the frame.
    void Destroy();
    void DestroyNow();

    // Runs the task up to its first wait, and on from there once a frame. It ends early when it is stopped by its name,
    // when the object becomes inactive, and with the component. On an inactive object it doesn't start.
    void StartRoutine(std::string name, Task task);
    void StopRoutine(std::string_view name);

    // Names the fields that templates fill and copies take over. A derived class calls its base's first.
    virtual void Declare(Settings& /*settings*/) {}

protected:
    // A template or a copy has filled the settings of the whole tree. This also runs on inactive objects and inside
    // templates, so it may only derive fields from settings. A std::length_error that says what was expected refuses
    // the template.
    virtual void OnSettingsFilled() {}

    // The life of a component, in this order. A tree that becomes active wakes whole before any of it is enabled.
    virtual void OnWake() {}       // once, when the object is first active, even if the component is disabled
    virtual void OnEnable() {}     // whenever it begins to run
    virtual void OnStart() {}      // once, before the first of the next four hooks
    virtual void OnFixedStep() {}  // every FrameTime::fixedDeltaTime of scaled time
    virtual void OnFrame() {}
    virtual void OnAfterFrame() {}  // when all have had OnFrame, and routines and tweens their turn
    virtual void OnOverlay(Overlay& /*overlay*/) {}
    virtual void OnDisable() {}  // whenever it stops running, also before OnDestroy
    virtual void OnDestroy() {}  // only if it woke; handles into the dying tree still work here

    // Lower numbers get the hooks of a frame earlier. Equal ones get them in the order in which they began to run.
    virtual int FrameOrder() const { return 0; }

    // News for components that run.
    virtual void OnChildrenChanged() {}  // a child was added, removed or moved among its siblings
    virtual void OnChildChanged() {}     // a child was switched, or its Rectangle has a new size or pivot
    virtual void OnParentChanged() {}    // the object, or one above it, has a new parent
    virtual void OnResized() {}          // the object's Rectangle has a new size or pivot
    virtual void OnFocus(bool /*hasFocus*/) {}
    virtual void OnPause(bool /*isPaused*/) {}
    virtual void OnQuit() {}

private:
    friend Scene;
    friend SceneObject;
    friend Template;
    friend Rectangle;

    // The hooks that come every frame. A component is only called for those that its class overrides.
    enum Step : uint8_t { Start, Fixed, Frame, AfterFrame, DrawOverlay, StepCount };
    template <class T>
    static constexpr uint8_t StepsOf();

    template <class... Args>
    void Call(std::string_view name, void (Component::*hook)(Args...), std::type_identity_t<Args>... args) {
        try {
            (this->*hook)(args...);
        } catch (const std::exception& error) {
            LogFailure(name, error);
        }
    }
    void LogFailure(std::string_view hook, const std::exception& error) const;
    void Wake();
    void RunOrStop();  // calls OnEnable or OnDisable, if one is due
    void JoinSteps();
    void StopRoutines();
    void Finish();

    SceneObject* m_object = nullptr;
    Factory m_factory = nullptr;
    uint32_t m_number = 0;  // counts up in the order of adding to its object
    uint8_t m_steps = 0;    // a bit for each Step
    bool m_isEnabled = true;
    bool m_isAwake = false;
    bool m_isRunning = false;
    bool m_hasStarted = false;
    bool m_isEnding = false;  // it is being destroyed, or has been
    Roster<Component>::Place m_places[StepCount];
    std::vector<std::pair<std::string, uint32_t>> m_routines;
};

// For routines: co_await Seconds(0.5f) waits for that much scaled time.
inline auto Seconds(float seconds) {
    return Until([end = FrameTime::time + seconds] { return FrameTime::time >= end; });
}

// A hook that a class doesn't override is still Component's, by the type of its address. One that is overridden has
// another type, or is private.
template <class T>
constexpr uint8_t Component::StepsOf() {
    using Plain = void (Component::*)();
    using Drawing = void (Component::*)(Overlay&);
    // clang-format off
    return !requires { { &T::OnStart } -> std::same_as<Plain>; } << Start |
           !requires { { &T::OnFixedStep } -> std::same_as<Plain>; } << Fixed |
           !requires { { &T::OnFrame } -> std::same_as<Plain>; } << Frame |
           !requires { { &T::OnAfterFrame } -> std::same_as<Plain>; } << AfterFrame |
           !requires { { &T::OnOverlay } -> std::same_as<Drawing>; } << DrawOverlay;
    // clang-format on
}

template <std::derived_from<Component> T>
std::unique_ptr<Component> Component::Make() {
    std::unique_ptr<Component> component = std::make_unique<T>();
    component->m_factory = Make<T>;
    component->m_steps = StepsOf<T>();
    return component;
}

}  // namespace VoEngine
