/*
 * Follows each playing of a clip from start to end. Start and Stop only change the list of voices:
 * one that has lost its source is no longer wanted. Update then works through the list once a
 * frame, and there channels are opened, adjusted, turned down and closed, and ended voices
 * dropped. Each voice also counts its own time, so sounds come to an end even without an output.
 * While the input is paused, Update leaves the voices as they are.
 */
#include "engine/sound/mixer.h"

#include <algorithm>
#include <stdexcept>

#include "engine/input/input.h"
#include "engine/scene/object.h"

namespace VoEngine {

namespace {

// A sound that is cut off clicks. So it is first turned down, which the output does smoothly within these seconds.
constexpr double silencingTime = 0.05;

float ShareAtDistance(const AudioSource& source, float distance) {
    // With 4 and 30, a distance of 17 gives 13 / 26 = 0.5. These tests come first, so the division
    // is reached only with mMinDistance below mMaxDistance, and never divides by 0.
    if (distance <= source.mMinDistance) return 1;
    if (distance >= source.mMaxDistance) return 0;
    return Clamp01((source.mMaxDistance - distance) / (source.mMaxDistance - source.mMinDistance));
}

SoundOutput::Hearing HearingOf(const AudioSource& source, const SceneObject* listener) {
    Vector3 offset = source.Object().Position();
    if (listener) offset = Inverse(listener->Rotation()) * (offset - listener->Position());
    const float distance = Length(offset);
    const float blend = Clamp01(source.mSpatialBlend);
    // Within minDistance the side counts less and less, so a sound that passes the listener doesn't leap across.
    const float side = offset.x / std::max({distance, source.mMinDistance, 0.001f});
    return {.gain = Clamp01(source.mVolume) * Lerp(1.0f, ShareAtDistance(source, distance), blend),
            .side = blend * Clamp(side, -1.0f, 1.0f),
            .pitch = Clamp(source.mPitch, Mixer::lowestPitch, Mixer::highestPitch)};
}

}  // namespace

bool Mixer::PlayOnDevice() {
    if (m_output) return true;
    m_output = SoundOutput::Open();
    if (m_output && !m_output->PlayOnDevice()) m_output.reset();
    return m_output != nullptr;
}

std::vector<int16_t> Mixer::Record(double seconds) {
    if (!m_output) m_output = SoundOutput::Open();
    if (!m_output) throw std::runtime_error("sounds can't be mixed");
    std::vector<int16_t> samples(2 * static_cast<size_t>(std::lround(seconds * AudioClip::sampleRate)));
    m_output->Mix(samples);
    return samples;
}

void Mixer::Start(AudioSource& source, std::shared_ptr<AudioClip> clip, bool isOneShot) {
    // This comes before the clip is looked at, so Play without a clip still ends the one before.
    for (Voice& voice : m_voices)
        if (!isOneShot && !voice.isOneShot && voice.source == &source) voice.source = nullptr;
    // The device is halted while the window is hidden. Afterwards all that had begun meanwhile would sound at once.
    if (!clip || (isOneShot && TheInput().IsPaused())) return;
    // Stopped before an Update reached them, these have no channel to close. While the input is
    // paused Update drops nothing, so repeated calls of Play would pile them up.
    std::erase_if(m_voices, [](const Voice& voice) { return !voice.hasBegun && !voice.IsWanted(); });
    if (static_cast<size_t>(std::ranges::count_if(m_voices, &Voice::IsWanted)) >= voiceLimit) {
        // If all the wanted voices are loops, the new sound is the one left out.
        const auto oldest = std::ranges::find_if(m_voices, [](auto& each) { return each.IsWanted() && !each.Loops(); });
        if (oldest == m_voices.end()) return;
        oldest->source = nullptr;
    }
    m_voices.push_back({source, std::move(clip), isOneShot});
}

void Mixer::Stop(const AudioSource& source) {
    for (Voice& voice : m_voices)
        if (voice.source == &source) voice.source = nullptr;
}

bool Mixer::IsPlaying(const AudioSource& source) const {
    return std::ranges::any_of(m_voices, [&](auto& voice) { return voice.source == &source && voice.IsWanted(); });
}

void Mixer::Update() {
    if (m_output) m_output->SetPaused(TheInput().IsPaused());
    if (TheInput().IsPaused()) return;
    const SceneObject* listener = nullptr;
    m_listeners.ForEach([&](const AudioListener& each) { listener = &each.Object(); });
    for (Voice& voice : m_voices) {
        if (GoOn(voice, listener)) continue;
        if (voice.channel) m_output->Close(voice.channel);
        voice.clip = nullptr;
    }
    std::erase_if(m_voices, [](const Voice& voice) { return !voice.clip; });
}

bool Mixer::GoOn(Voice& voice, const SceneObject* listener) {
    if (!voice.IsWanted()) {
        voice.source = nullptr;
        // A voice that never got a channel can't click, so it ends at once.
        if (!voice.channel || voice.silenced >= silencingTime) return false;
        m_output->Silence(voice.channel);
        // The first frame's time passed before the voice was turned down, and may have been long.
        voice.silenced += std::min(FrameTime::unscaledDeltaTime, silencingTime / 2);
        return true;
    }
    SoundOutput::Hearing hearing = HearingOf(*voice.source, listener);
    hearing.loops = voice.Loops();
    if (std::exchange(voice.hasBegun, true)) voice.played += FrameTime::unscaledDeltaTime * hearing.pitch;
    if (voice.channel) {
        m_output->Adjust(voice.channel, hearing);
        return !m_output->HasEnded(voice.channel);
    }
    // A clip that doesn't loop gets a channel only at its very start: with an output that came
    // later it would begin anew while `played` says it is half over. A loop tries again each frame
    // until it has a channel.
    if (m_output && (hearing.loops || voice.played == 0)) voice.channel = m_output->Play(voice.clip, hearing);
    return hearing.loops || voice.played < voice.clip->Length();
}

}  // namespace VoEngine
