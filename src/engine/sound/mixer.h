#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/sound/audio_source.h"
#include "engine/sound/sound_output.h"

namespace VoEngine {

// Keeps what the sources are playing, and tells the output once a frame how each sound is to be heard. Without an
// output all runs the same, silently. Of more than voiceLimit sounds at once, the oldest that is no loop gives way.
class Mixer {
public:
    static constexpr size_t voiceLimit = 64;
    static constexpr float lowestPitch = 0.05f;
    static constexpr float highestPitch = 8;

    bool PlayOnDevice();  // false, with a warning in the log, if there is no sound device
    // For tests, in place of a device: the next `seconds` of what is playing, left and right in turn.
    std::vector<int16_t> Record(double seconds);

    // ---- For the Engine and the components.

    void Update();
    void Start(AudioSource& source, std::shared_ptr<AudioClip> clip, bool isOneShot);
    void Stop(const AudioSource& source);
    bool IsPlaying(const AudioSource& source) const;
    Roster<AudioListener>& Listeners() { return m_listeners; }

private:
    // One playing of a clip.
    struct Voice {
        bool IsWanted() const { return source && (isOneShot || source->mClip == clip); }
        bool Loops() const { return IsWanted() && !isOneShot && source->mLoops; }

        Handle<AudioSource> source;  // empty once it is stopped
        std::shared_ptr<AudioClip> clip;
        bool isOneShot = false;
        bool hasBegun = false;
        double played = 0;    // seconds of the clip
        double silenced = 0;  // seconds since it was stopped
        SoundOutput::Channel channel = 0;
    };

    bool GoOn(Voice& voice, const SceneObject* listener);  // false when the voice has ended

    std::vector<Voice> m_voices;  // the oldest first
    Roster<AudioListener> m_listeners;
    std::unique_ptr<SoundOutput> m_output;
};

Mixer& TheMixer();  // the running Engine's

}  // namespace VoEngine
