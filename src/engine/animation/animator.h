#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string_view>
#include <vector>

#include "engine/animation/controller.h"
#include "engine/animation/skeleton.h"
#include "engine/scene/component.h"

namespace VoEngine {

// For running components on an Animator's object. A receiver may change anything, also the animator.
class IClipEventReceiver {
public:
    virtual ~IClipEventReceiver() = default;
    virtual void OnClipEvent(const ClipEvent& event) = 0;
};

// Plays the states of a Controller on its object and those below, by scaled time, whether or not they are seen.
//
// Setting the bool that is named like a state fades into that state, unless one of higher priority is set. Clearing it
// goes back to the state that was set last among those still set, or else to the default. A state that doesn't loop
// holds its last pose. Events come in the order of time, in each round of a loop and however long the frame; those of a
// state that was entered from an event begin in the next frame.
//
// A disabled animator leaves the pose as it is, and goes on when it is enabled. One whose object becomes inactive keeps
// its parameters and starts anew from them. Settings: controller, speed.
class Animator final : public Component {
public:
    const std::shared_ptr<const Controller>& GetController() const { return m_controller; }
    // Puts the joints back to rest, and starts with the new controller's parameters and default state. May be null.
    void SetController(std::shared_ptr<const Controller> controller);

    // A parameter that the controller lacks ignores what is set, and reads as false or 0.
    std::span<const Controller::Parameter> Parameters() const;
    bool GetBool(std::string_view name) const;
    void SetBool(std::string_view name, bool isSet);
    float GetFloat(std::string_view name) const;
    void SetFloat(std::string_view name, float value);

    // Jumps to the start of a state, without a fade. The name may begin with "Base Layer.". An unknown one is logged.
    void Play(std::string_view name);
    const Controller::State* CurrentState() const;  // null if there is none
    float CurrentLength() const;                    // in seconds while mSpeed is 1; 0 without a state

    void Advance(float seconds);  // for the Engine

    void Declare(Settings& settings) override;

    float mSpeed = 1;

private:
    struct Value {
        float number = 0;
        uint64_t setAt = 0;  // for a bool: 0 if it is clear, and the higher the later it was set
    };

    void OnSettingsFilled() override { Restart(); }
    void OnEnable() override;
    void OnDisable() override;

    std::optional<size_t> Find(std::string_view name, ParameterType type) const;
    void Restart();
    std::optional<size_t> WantedState() const;
    void JumpTo(std::optional<size_t> state);
    void FadeTo(std::optional<size_t> state);
    float OwnRate() const;
    float RateIn(const Controller::State& state) const;
    void RunClip(const Controller::State& state, float seconds);

    std::shared_ptr<const Controller> m_controller;
    std::vector<Value> m_values;  // one for each parameter
    uint64_t m_setCount = 0;

    std::optional<size_t> m_state;
    uint32_t m_entryCount = 0;  // tells whether a receiver has entered a state
    float m_time = 0;           // in the state's own seconds
    size_t m_nextEvent = 0;
    float m_fadeLength = 0;
    float m_fadeLeft = 0;
    bool m_isSettled = true;  // there is no state, and the joints need not be written

    Skeleton m_skeleton;
    Roster<Animator>::Place m_place;
};

}  // namespace VoEngine
