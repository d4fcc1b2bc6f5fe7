/*
 * Keeps one state of a controller playing and poses the joints as time advances. Changing a
 * state's bool ranks the states anew and may fade to another, while Play jumps and leaves the
 * bools alone. Advance shortens the fade, lets RunClip move the time and send events, and then
 * hands state, time and fade to the skeleton. Receivers run in the middle of this and may change
 * the animator, so its state is checked again once they return.
 */
#include "engine/animation/animator.h"

#include <tuple>

#include "base/guarded_call.h"
#include "engine/assets/settings.h"
#include "engine/engine.h"

namespace VoEngine {

namespace {

constexpr float fastestAnimation = 1000;
// A frame that would take more events and rounds than this drops the rest of its time.
constexpr int clipStepLimit = 1000;

}  // namespace

void Animator::Declare(Settings& settings) {
    settings.Add("controller", m_controller);
    settings.Add("speed", mSpeed, Within{0, fastestAnimation});
    m_skeleton.Declare(settings);
}

void Animator::OnEnable() {
    m_place.Join(Engine::Instance().Animators(), *this);
}

// Starting anew happens here and not in OnEnable, so that a Play from another component's OnEnable stands.
void Animator::OnDisable() {
    m_place.Leave();
    if (!Object().IsActiveInHierarchy()) JumpTo(WantedState());
}

void Animator::SetController(std::shared_ptr<const Controller> controller) {
    // The local keeps the old controller alive, since Unbind needs its joints. Unbind comes last
    // because a joint that is switched back may run hooks, and these then find the new values and
    // state in place.
    const std::shared_ptr<const Controller> old = std::exchange(m_controller, std::move(controller));
    Restart();
    if (old) m_skeleton.Unbind(*old);
}

void Animator::Restart() {
    m_values.clear();
    for (const Controller::Parameter& parameter : Parameters())
        m_values.push_back({parameter.value});
    m_isSettled = true;
    JumpTo(WantedState());
}

// ---- Parameters

std::span<const Controller::Parameter> Animator::Parameters() const {
    return m_controller ? m_controller->Parameters() : std::span<const Controller::Parameter>();
}

std::optional<size_t> Animator::Find(std::string_view name, ParameterType type) const {
    return m_controller ? m_controller->FindParameter(name, type) : std::nullopt;
}

bool Animator::GetBool(std::string_view name) const {
    const std::optional<size_t> index = Find(name, ParameterType::Bool);
    return index && m_values[*index].setAt != 0;
}

// A loop that is wanted again goes on undisturbed.
void Animator::SetBool(std::string_view name, bool isSet) {
    const std::optional<size_t> index = Find(name, ParameterType::Bool);
    if (!index || (m_values[*index].setAt != 0) == isSet) return;
    m_values[*index].setAt = isSet ? ++m_setCount : 0;
    const std::optional<size_t> wanted = WantedState();
    // A set bool matters only if its state now wins, a cleared one only if its state was playing.
    // A bool that no state is named for matches neither, as its index lies beyond the states.
    if (index != (isSet ? wanted : m_state)) return;
    // The state may be playing already, as the default or after a Play. One that doesn't loop then
    // starts over.
    if (wanted != m_state || (isSet && !CurrentState()->loop)) FadeTo(wanted);
}

float Animator::GetFloat(std::string_view name) const {
    const std::optional<size_t> index = Find(name, ParameterType::Float);
    return index ? m_values[*index].number : 0;
}

void Animator::SetFloat(std::string_view name, float value) {
    if (const std::optional<size_t> index = Find(name, ParameterType::Float)) m_values[*index].number = value;
}

// ---- States

void Animator::Play(std::string_view name) {
    constexpr std::string_view layer = "Base Layer.";
    if (name.starts_with(layer)) name.remove_prefix(layer.size());
    if (const std::optional<size_t> state = m_controller ? m_controller->FindState(name) : std::nullopt)
        JumpTo(state);
    else
        TRACE::LogWarning("Animator::Play {0} has no state {1}", Object().Path(), name);
}

const Controller::State* Animator::CurrentState() const {
    return m_state ? &m_controller->States()[*m_state] : nullptr;
}

float Animator::CurrentLength() const {
    const Controller::State* state = CurrentState();
    return state ? state->length / state->speed : 0;
}

std::optional<size_t> Animator::WantedState() const {
    if (!m_controller) return std::nullopt;
    const std::span<const Controller::State> states = m_controller->States();
    // A state's index also finds its bool. Priority counts before the time of setting: Kick with
    // priority 1, set first, stays ahead of Run with priority 0, set second.
    const auto rank = [&](size_t state) { return std::tie(states[state].priority, m_values[state].setAt); };
    std::optional<size_t> best;
    for (size_t state = 0; state < states.size(); ++state)
        if (m_values[state].setAt != 0 && (!best || rank(state) > rank(*best))) best = state;
    return best ? best : m_controller->DefaultState();
}

void Animator::JumpTo(std::optional<size_t> state) {
    m_state = state;
    ++m_entryCount;
    m_time = m_fadeLength = m_fadeLeft = 0;
    m_nextEvent = 0;
}

// Where no state follows, the one that is left says how long the way back to rest takes.
void Animator::FadeTo(std::optional<size_t> state) {
    // Read before JumpTo overwrites m_state. SetBool passes no state only after clearing the one
    // that was playing, so value() has something to give.
    const float fade = m_controller->States()[state ? *state : m_state.value()].fade;
    JumpTo(state);
    m_fadeLength = m_fadeLeft = Object().IsActiveInHierarchy() ? fade : 0;
    m_skeleton.BeginFade();
}

// ---- Time

float Animator::OwnRate() const {
    return Clamp(mSpeed, 0.f, fastestAnimation);
}

float Animator::RateIn(const Controller::State& state) const {
    const float factor = state.speedParameter ? m_values[*state.speedParameter].number : 1;
    return OwnRate() * state.speed * Clamp(factor, 0.f, fastestAnimation);
}

void Animator::Advance(float seconds) {
    const std::shared_ptr<const Controller> controller = m_controller;  // a receiver may let go of it
    if (!controller || IsGone()) return;
    m_fadeLeft = std::max(0.f, m_fadeLeft - seconds * OwnRate());
    if (m_state) RunClip(*CurrentState(), seconds);
    if (m_controller != controller || !IsRunning() || IsGone() || (!m_state && m_isSettled)) return;

    // Without a state, rest is written once more when the fade has run out, and then no longer.
    // This is set before Show, so that a Restart from a hook has the last word.
    m_isSettled = !m_state && m_fadeLeft == 0;
    m_skeleton.Bind(*controller, Object());
    m_skeleton.Show(*controller, CurrentState(), m_time, m_fadeLeft > 0 ? 1 - m_fadeLeft / m_fadeLength : 1);
}

// Goes from event to event, so a speed that a receiver sets counts for the rest of the frame.
void Animator::RunClip(const Controller::State& state, float seconds) {
    const uint32_t entry = m_entryCount;
    for (int step = 0; step < clipStepLimit && entry == m_entryCount && IsRunning() && !IsGone(); ++step) {
        const bool isEventNext = m_nextEvent < state.events.size();
        const float stop = isEventNext ? state.events[m_nextEvent].time : state.length;
        const float rate = RateIn(state);
        // At rate 0 this returns before the division below, unless an event is due at this very
        // time.
        if (m_time + seconds * rate < stop) {
            m_time += seconds * rate;
            return;
        }
        // Takes off just the time spent on the way to the stop. From 1.9 in a loop of length 2 at
        // rate 1, a frame of 0.3 leaves 0.2 for the next round.
        if (stop > m_time) seconds = std::max(0.f, seconds - (stop - m_time) / rate);
        m_time = stop;
        if (isEventNext) {
            // Moves on before the call, since a receiver may enter a state and so set m_nextEvent
            // to 0. Counting up afterwards would skip that state's first event.
            const ClipEvent& event = state.events[m_nextEvent++];
            Object().ForEachRunning<IClipEventReceiver>([&](IClipEventReceiver& receiver) {
                GuardedCall("Animator", event.call, [&] { receiver.OnClipEvent(event); });
            });
        } else if (state.loop) {
            m_time = 0;
            m_nextEvent = 0;
        } else {
            return;
        }
    }
}

}  // namespace VoEngine
