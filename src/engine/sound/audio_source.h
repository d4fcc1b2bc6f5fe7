#pragma once

#include <memory>

#include "engine/scene/component.h"
#include "engine/sound/audio_clip.h"

namespace VoEngine {

// Plays clips at its object's place, by real time.
//
//     <AudioSource clip="fountain" loops="true" volume="0.5" spatialBlend="1" minDistance="4" maxDistance="30"/>
//
// With a spatialBlend of 0 a sound is equally loud everywhere and comes from the middle. With 1 it comes from its side
// of the listener, is full up to minDistance, and fades evenly to nothing at maxDistance. Changes of the settings reach
// all that the source is playing.
//
// A source that stops running falls silent and takes no orders to play. Whenever it begins to run it plays its clip,
// unless playsOnEnable is false; so music that was switched off comes back with its source. While the window is hidden,
// PlayOnce does nothing.
class AudioSource final : public Component {
public:
    void Play();                                     // mClip, from its start; it ends early if mClip is changed
    void PlayOnce(std::shared_ptr<AudioClip> clip);  // over whatever is playing, and never as a loop
    void Stop();                                     // also what PlayOnce began
    bool IsPlaying() const;

    std::shared_ptr<AudioClip> mClip;
    bool mLoops = false;
    bool mPlaysOnEnable = true;
    float mVolume = 1;  // 0 to 1
    float mPitch = 1;   // 2 is twice as fast and an octave higher
    float mSpatialBlend = 0;
    float mMinDistance = 1;
    float mMaxDistance = 500;

private:
    void Declare(Settings& settings) override;
    void OnEnable() override;
    void OnDisable() override { Stop(); }
};

// The ears. Of several, the one that began to run last hears. Without one, sounds are heard from the origin.
class AudioListener final : public Component {
    void OnEnable() override;
    void OnDisable() override { m_place.Leave(); }

    Roster<AudioListener>::Place m_place;
};

}  // namespace VoEngine
