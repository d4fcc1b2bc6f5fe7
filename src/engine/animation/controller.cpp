/*
 * Reads a controller from its settings and makes it ready to play. Order matters in Declare:
 * states come first, then the parameters, whose list starts with a bool for each state, and only
 * then can the default, the speed parameters and the events be resolved. Each state checks and
 * prepares its own tracks, and later receives copies of the controller's events. Last, joint names
 * become indices into one list that all states share and the skeleton follows.
 */
#include "engine/animation/controller.h"

#include <algorithm>
#include <limits>
#include <set>

#include "base/text/format.h"
#include "engine/assets/settings.h"

namespace VoEngine {

namespace {

// These bound what a controller costs to read and to play.
constexpr size_t controllerStateLimit = 512;
constexpr size_t controllerJointLimit = 256;
// Each state gets copies of these, so 512 states hold at most 8192 of them.
constexpr size_t sharedEventLimit = 16;
constexpr size_t eventTextLimit = 200;  // also of a state's name, which may become part of one

// A time beyond any length, which CompleteEvents cuts down to the state's own.
constexpr float endOfState = std::numeric_limits<float>::infinity();

std::string WithEachReplaced(std::string text, std::string_view old, std::string_view by) {
    // Goes on behind the inserted text, as a state with an @ in its name would otherwise be
    // replaced within itself without end.
    for (size_t at = text.find(old); at != text.npos; at = text.find(old, at + by.size()))
        text.replace(at, old.size(), by);
    return text;
}

template <class Named>
std::optional<size_t> IndexOfNamed(const std::vector<Named>& all, std::string_view name) {
    const auto found = std::ranges::find(all, name, &Named::name);
    return found == all.end() ? std::nullopt : std::optional<size_t>(found - all.begin());
}

template <Channel channel>
void ReadTracks(Settings& settings, std::string_view tag, std::vector<Track>& tracks) {
    // Gives the list's elements a default constructor that sets the channel. It adds no fields, so
    // nothing is lost when they are moved into plain Tracks.
    struct Written : Track {
        Written() : Track(channel) {}
    };
    std::vector<Written> written;
    settings.AddList(tag, written);
    std::ranges::move(written, std::back_inserter(tracks));
}

struct WrittenBool {
    void Declare(Settings& settings) {
        settings.Add("name", name);
        settings.Require("name");
    }

    std::string name;
};

struct WrittenFloat : WrittenBool {
    void Declare(Settings& settings) {
        WrittenBool::Declare(settings);
        settings.Add("value", value);
    }

    float value = 0;
};

// Of events at one time, the controller's open a state and close it.
void CompleteEvents(Controller::State& state, const std::vector<ClipEvent>& shared) {
    const auto opens = [](const ClipEvent& event) { return event.time == 0; };
    // The controller's events at 0 go in front and its others behind, an order that the stable
    // sort keeps among equal times. With length 0.7, a state's own event at 0.7 thus comes before
    // the controller's one at the end.
    std::ranges::copy_if(shared, std::inserter(state.events, state.events.begin()), opens);
    std::ranges::remove_copy_if(shared, std::back_inserter(state.events), opens);
    for (ClipEvent& event : state.events) {
        // Done before the sort, so that "end" and a time equal to the length count as the same
        // moment. A controller's event at 5 seconds moves to the end of a shorter state.
        event.time = std::min(event.time, state.length);
        event.text = WithEachReplaced(std::move(event.text), "@", state.name);
    }
    std::ranges::stable_sort(state.events, {}, &ClipEvent::time);
}

}  // namespace

void ClipEvent::Declare(Settings& settings) {
    if (const Attribute* when = settings.Take("time"))
        time = when->text == "end" ? endOfState : settings.Parse<float>(*when);
    settings.Expect(time >= 0, "time", "seconds from 0 on, or end");
    settings.Add("call", call);
    settings.Require("call");
    settings.Add("text", text);
    // Bounds the text after the state's name is put in: 198 other characters and two names of 200
    // make at most 598.
    settings.Expect(call.size() + text.size() <= eventTextLimit && std::ranges::count(text, '@') <= 2, "text",
                    "a shorter text");
}

void Controller::State::Declare(Settings& settings) {
    settings.Add("name", name);
    settings.Require("name");
    settings.Expect(name.size() <= eventTextLimit, "name", "a shorter name");
    settings.Add("length", length, Within{0.01, 3600});
    settings.Require("length");
    settings.Add("loop", loop);
    settings.Add("speed", speed, Within{0.01, 100});
    settings.Add("speedBy", speedBy);
    settings.Add("fade", fade, Within{0, 60});
    settings.Add("priority", priority);
    settings.Expect(length > 0, "length", "a length in seconds");

    ReadTracks<Channel::Move>(settings, "Move", tracks);
    ReadTracks<Channel::Turn>(settings, "Turn", tracks);
    ReadTracks<Channel::Scale>(settings, "Scale", tracks);
    ReadTracks<Channel::Switch>(settings, "Switch", tracks);
    ReadTracks<Channel::Zoom>(settings, "Zoom", tracks);
    for (Track& track : tracks) {
        // Checked before Prepare, which may add a loop's closing key beyond the length: a first
        // key at 0.5 in a loop of 2 gets a copy at 2.5.
        settings.Expect(track.LastTime() <= length, "length", "a length that holds the keys of " + track.mJointName);
        track.Prepare(loop ? std::optional(length) : std::nullopt);
    }
    settings.AddList("Event", events);
    for (const ClipEvent& event : events)
        settings.Expect(event.time <= length || event.time == endOfState, "length", "a length that holds all events");
}

std::optional<size_t> Controller::FindParameter(std::string_view name, ParameterType type) const {
    const std::optional<size_t> index = IndexOfNamed(m_parameters, name);
    return index && m_parameters[*index].type == type ? index : std::nullopt;
}

std::optional<size_t> Controller::FindState(std::string_view name) const {
    return IndexOfNamed(m_states, name);
}

std::vector<Controller::Clip> Controller::Clips() const {
    // Takes out each A_ in the name, not just one in front: A_TeamA_Goal gives the prefix
    // TeamGoal_.
    const std::string prefix = WithEachReplaced(Name(), "A_", "") + "_";
    std::vector<Clip> clips;
    for (const State& state : m_states)
        clips.push_back({prefix + state.name, state.loop});
    return clips;
}

void Controller::Declare(Settings& settings) {
    settings.Add("absolute", m_isAbsolute);
    settings.AddList("State", m_states);
    settings.Expect(m_states.size() <= controllerStateLimit, {}, Format("at most {0} states", controllerStateLimit));
    DeclareParameters(settings);
    if (const auto name = settings.Shorthand<std::string>("default")) {
        m_defaultState = FindState(*name);
        settings.Expect(m_defaultState.has_value(), "default", "the name of a state");
    }
    std::vector<ClipEvent> shared;
    settings.AddList("Event", shared);
    settings.Expect(shared.size() <= sharedEventLimit, {}, Format("at most {0} events of its own", sharedEventLimit));

    for (State& state : m_states) {
        state.speedParameter = FindParameter(state.speedBy, ParameterType::Float);
        settings.Expect(state.speedParameter || state.speedBy.empty(), {},
                        Format("a <Float> named {0} for the state {1}", state.speedBy, state.name));
        CompleteEvents(state, shared);
        for (Track& track : state.tracks)
            NoteJoint(settings, track);
    }
}

void Controller::DeclareParameters(Settings& settings) {
    std::vector<WrittenBool> bools;
    std::vector<WrittenFloat> floats;
    settings.AddList("Bool", bools);
    settings.AddList("Float", floats);
    std::set<std::string> names;
    const auto add = [&](const std::string& name, ParameterType type, float value) {
        // States, bools and floats share one set of names, so a lookup by name has one possible
        // answer.
        settings.Expect(names.insert(name).second, {}, "only one state or parameter named " + name);
        m_parameters.push_back({name, type, value});
    };
    for (const State& state : m_states)
        add(state.name, ParameterType::Bool, 0);
    for (const WrittenBool& each : bools)
        add(each.name, ParameterType::Bool, 0);
    for (const WrittenFloat& each : floats)
        add(each.name, ParameterType::Float, each.value);
}

void Controller::NoteJoint(const Settings& settings, Track& track) {
    track.mJoint = IndexOfNamed(m_joints, track.mJointName).value_or(m_joints.size());
    // Joints within the limit have indices up to 255, so only a new one too many gets this index.
    if (track.mJoint == controllerJointLimit)
        settings.Expect(false, {}, Format("at most {0} joints", controllerJointLimit));
    if (track.mJoint == m_joints.size()) m_joints.push_back({track.mJointName});
    // Collects channels over all states: Move in one and Turn in another give the joint both bits,
    // and the skeleton then writes both in either state.
    m_joints[track.mJoint].channels |= 1u << static_cast<int>(track.mChannel);
}

}  // namespace VoEngine
