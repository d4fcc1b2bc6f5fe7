/*
 * Reads the keys of one joint's channel and gives the value at a time between them. Declare parses
 * and checks the keys, Prepare then closes a loop and sets the slopes, and ValueAt relies on both.
 * The stretch between two keys follows the ease of the later one, or without an ease a smooth
 * curve through their slopes.
 */
#include "engine/animation/track.h"

#include <algorithm>
#include <cctype>
#include <cmath>

#include "engine/assets/settings.h"

namespace VoEngine {

namespace {

constexpr float closestKeys = 1e-4f;  // seconds

// The slope at a key, from those of the straight lines before and after it. The harmonic mean keeps the curve between
// its keys.
Vector3 SlopeAtKey(const Vector3& before, const Vector3& after) {
    // Slopes of 2 and 6 give 3, nearer to the flatter one. Where the sign changes or one side is
    // level the result is 0, so a peak stays at its key.
    const auto mean = [](float a, float b) { return a * b > 0 ? 2 * a * b / (a + b) : 0; };
    return {mean(before.x, after.x), mean(before.y, after.y), mean(before.z, after.z)};
}

}  // namespace

void Track::Declare(Settings& settings) {
    settings.Add("name", mJointName);
    settings.Require("name");
    settings.Add("ease", m_ease);
    settings.Add("delay", m_delay, Within{0, 3600});
    settings.Require("keys");
    const Attribute* keys = settings.Take("keys");
    for (const std::string& text :
         keys ? settings.Parse<std::vector<std::string>>(*keys) : std::vector<std::string>{}) {
        const Key key = ParseKey(settings, *keys, text);
        // The gap keeps SlopeBetween and ValueAt from dividing by a time of 0.
        if (key.time < (m_keys.empty() ? 0 : LastTime() + closestKeys))
            keys->origin.Refuse(keys->name, "times that rise from 0", text);
        m_keys.push_back(key);
    }
    settings.Expect(!m_keys.empty(), "keys", "at least one key");
}

Track::Key Track::ParseKey(const Settings& settings, const Attribute& keys, std::string_view text) const {
    const size_t colon = text.find(':');
    if (colon == text.npos) keys.origin.Refuse(keys.name, "a key like 0.5: 0 90 0", text);
    const auto piece = [&](std::string_view part) { return Attribute{keys.name, std::string(part), keys.origin}; };
    Key key{settings.Parse<float>(piece(text.substr(0, colon))), {}, m_ease};

    std::string_view value = text.substr(colon + 1);
    value.remove_prefix(std::min(value.find_first_not_of(' '), value.size()));
    const size_t blank = value.rfind(' ');
    // A last word after a blank is the key's ease. In "0: true" the leading blank is gone by now,
    // so true is left as the value.
    if (blank != value.npos && std::isalpha(static_cast<unsigned char>(value.back()))) {
        key.ease = settings.Parse<Ease>(piece(value.substr(blank + 1)));
        value = value.substr(0, blank);
    }
    if (mChannel == Channel::Switch) {
        key.value.x = settings.Parse<bool>(piece(value)) ? 1 : 0;
        // Holds the earlier value until the key's time, so that nothing between 0 and 1 comes
        // about.
        key.ease = Ease::Step;
    } else if (mChannel == Channel::Zoom) {
        key.value.x = settings.Parse<float>(piece(value));
    } else {
        key.value = settings.Parse<Vector3>(piece(value));
    }
    return key;
}

// A loop's keys are made to span exactly one round, by a copy of the first one round later.
void Track::Prepare(std::optional<float> loopLength) {
    m_loopLength = loopLength;
    // With a length of 2, keys at 0 and 1 get a third at 2. A key written at 2 already closes the
    // round, and no copy is added.
    if (loopLength && m_keys.front().time + *loopLength > LastTime() + closestKeys) {
        Key again = m_keys.front();
        again.time += *loopLength;
        m_keys.push_back(again);
    }
    const size_t last = m_keys.size() - 1;
    for (size_t index = 1; index < last; ++index)
        m_keys[index].slope = SlopeAtKey(SlopeBetween(index - 1), SlopeBetween(index));
    // Both ends get one slope, taken across the seam, so the motion runs on without a kink.
    if (loopLength && last > 0)
        m_keys.front().slope = m_keys.back().slope = SlopeAtKey(SlopeBetween(last - 1), SlopeBetween(0));
}

Vector3 Track::SlopeBetween(size_t first) const {
    return (m_keys[first + 1].value - m_keys[first].value) / (m_keys[first + 1].time - m_keys[first].time);
}

Vector3 Track::ValueAt(float time) const {
    time -= m_delay;
    // Brings the time into the round that starts at the first key: with that key at 0.5 and a
    // length of 2, time 0.1 becomes 2.1.
    if (m_loopLength) time -= *m_loopLength * std::floor((time - m_keys.front().time) / *m_loopLength);
    const auto next = std::ranges::upper_bound(m_keys, time, {}, &Key::time);
    if (next == m_keys.begin()) return next->value;
    const Key& from = next[-1];
    if (next == m_keys.end()) return from.value;

    const float span = next->time - from.time;
    const float share = (time - from.time) / span;
    // From 0 to 10 in one second, the middle is 5. Without an ease, slopes of 4 and 0 then add 4 *
    // 0.5 * 0.25 and make it 5.5.
    const Vector3 value = from.value + (next->value - from.value) * Eased(next->ease.value_or(Ease::InOut), share);
    if (next->ease) return value;
    // InOut is the cubic curve that is level at both keys. This term bends it to their slopes.
    return value + (from.slope * (1 - share) - next->slope * share) * (span * share * (1 - share));
}

}  // namespace VoEngine
