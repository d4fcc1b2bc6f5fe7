#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/animation/ease.h"
#include "engine/scene/math.h"

namespace VoEngine {

struct Attribute;

// What a track changes. Each is also the tag of its tracks.
enum class Channel {
    Move,    // adds to the rest position
    Turn,    // turns from the rest rotation by Euler angles, about the parent's axes
    Scale,   // multiplies the rest scale
    Switch,  // true or false: whether the object is active
    Zoom,    // the field of view of the object's Camera, in degrees
};

// The key frames of one channel of one joint. A key is a time in seconds, a colon, a value, and perhaps an Ease:
//
//     <Turn name="RightLeg" keys="0: 0, 0.2: 50 0 0, 0.3: -90 0 0 In, 0.7: 0"/>
//
// The name is a path from the animator's object, the name of an object below it, or "." for that object itself.
// Without an ease the value passes through its keys in one smooth curve that never overshoots them. A key's ease counts
// for the way to that key; the setting "ease" gives one to all keys. Before the first key and after the last the value
// stands, except in a loop, where the last leads to the first. The setting "delay" plays the track that many seconds
// later, so two legs can share their keys.
class Track {
public:
    explicit Track(Channel channel) : mChannel(channel) {}

    void Declare(Settings& settings);
    float LastTime() const { return m_keys.back().time; }
    void Prepare(std::optional<float> loopLength);  // once, before ValueAt

    Vector3 ValueAt(float time) const;  // Switch and Zoom use only x

    Channel mChannel;
    std::string mJointName;
    size_t mJoint = 0;  // its place among the controller's joints

private:
    struct Key {
        float time;
        Vector3 value;
        std::optional<Ease> ease;
        Vector3 slope;  // of the smooth curve, in a second
    };

    Key ParseKey(const Settings& settings, const Attribute& keys, std::string_view text) const;
    Vector3 SlopeBetween(size_t first) const;

    std::vector<Key> m_keys;
    std::optional<Ease> m_ease;
    float m_delay = 0;
    std::optional<float> m_loopLength;
};

}  // namespace VoEngine
