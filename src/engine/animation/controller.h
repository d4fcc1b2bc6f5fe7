#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/track.h"
#include "engine/assets/asset.h"

namespace VoEngine {

// A call at a moment of a state. Settings: time (seconds, or "end"), call, text. An @ in the text stands for the
// state's name.
struct ClipEvent {
    void Declare(Settings& settings);

    float time = 0;
    std::string call;
    std::string text;
};

enum class ParameterType { Bool, Float };

// The moves that an Animator can play. Each state is one clip of Tracks and ClipEvents, and has a bool parameter of
// its own name:
//
//     <Controller default="Idle">
//         <Float name="MoveSpeed" value="1"/>
//         <Bool name="KeepBall"/>
//         <Event time="end" call="OnEnd" text="@"/>
//         <State name="Idle" length="2" loop="true">
//             <Move name="Body" keys="0: 0, 1: 0 -0.03 0"/>
//         </State>
//         <State name="Kick" length="0.7" priority="1">
//             <Turn name="RightLeg" keys="0: 0, 0.2: 50 0 0, 0.3: -90 0 0, 0.7: 0"/>
//             <Event time="0.27" call="OnRunning" text="@:hit"/>
//         </State>
//     </Controller>
//
// The controller's own events are in every state. With absolute="true", for a camera's path, tracks give local
// placements as they are and not relative to the rest pose. Joints that a figure lacks are skipped, so figures of
// different build can share moves: base="Hero" builds on Hero.controller, and a state's base="Cast" on Cast.state.
class Controller final : public Asset {
public:
    static constexpr std::string_view tag = "Controller";

    struct Parameter {
        std::string name;
        ParameterType type;
        float value;  // at the start
    };
    struct State {
        void Declare(Settings& settings);

        // Each of these is the setting of the same name.
        std::string name;
        float length = 0;  // seconds
        bool loop = false;
        float speed = 1;
        std::string speedBy;   // a float parameter that multiplies the speed
        float fade = 0.12f;    // the seconds that the pose before it takes to blend into it
        int32_t priority = 0;  // among states whose parameters are set, the highest wins

        std::vector<Track> tracks;
        std::vector<ClipEvent> events;  // in the order of time
        std::optional<size_t> speedParameter;
    };
    struct Joint {
        bool Has(Channel channel) const { return (channels >> static_cast<int>(channel) & 1) != 0; }

        std::string name;
        unsigned channels = 0;  // a bit for each that some state has a track for
    };
    struct Clip {
        std::string name;
        bool loops;
    };

    // The parameters of the states come first, so a state and its parameter have one index.
    std::span<const Parameter> Parameters() const { return m_parameters; }
    std::optional<size_t> FindParameter(std::string_view name, ParameterType type) const;
    std::span<const State> States() const { return m_states; }
    std::optional<size_t> FindState(std::string_view name) const;
    std::optional<size_t> DefaultState() const { return m_defaultState; }
    std::span<const Joint> Joints() const { return m_joints; }
    bool IsAbsolute() const { return m_isAbsolute; }

    // One for each state. The state "Run" of the controller "A_Figure" has the clip "Figure_Run".
    std::vector<Clip> Clips() const;

    void Declare(Settings& settings) override;

private:
    void DeclareParameters(Settings& settings);
    void NoteJoint(const Settings& settings, Track& track);

    std::vector<Parameter> m_parameters;
    std::vector<State> m_states;
    std::optional<size_t> m_defaultState;
    std::vector<Joint> m_joints;
    bool m_isAbsolute = false;
};

}  // namespace VoEngine
