/*
 * Ties the two components to the mixer: a source holds only settings, which the mixer reads from
 * it while it plays, and what is sounding is known to the mixer alone.
 */
#include "engine/sound/audio_source.h"

#include "engine/assets/settings.h"
#include "engine/sound/mixer.h"

namespace VoEngine {

void AudioSource::Play() {
    if (IsRunning()) TheMixer().Start(*this, mClip, false);
}

void AudioSource::PlayOnce(std::shared_ptr<AudioClip> clip) {
    if (IsRunning()) TheMixer().Start(*this, std::move(clip), true);
}

void AudioSource::Stop() {
    // Doesn't ask whether the source is running, since OnDisable comes here.
    TheMixer().Stop(*this);
}

bool AudioSource::IsPlaying() const {
    return TheMixer().IsPlaying(*this);
}

void AudioSource::Declare(Settings& settings) {
    settings.Add("clip", mClip);
    settings.Add("loops", mLoops);
    settings.Add("playsOnEnable", mPlaysOnEnable);
    settings.Add("volume", mVolume, Within{0, 1});
    // The mixer clamps to the same bounds again, since code can set mPitch directly.
    settings.Add("pitch", mPitch, Within{Mixer::lowestPitch, Mixer::highestPitch});
    settings.Add("spatialBlend", mSpatialBlend, Within{0, 1});
    settings.Add("minDistance", mMinDistance, Within{0, 10000});
    settings.Add("maxDistance", mMaxDistance, Within{0, 10000});
}

void AudioSource::OnEnable() {
    if (mPlaysOnEnable) Play();
}

void AudioListener::OnEnable() {
    m_place.Join(TheMixer().Listeners(), *this);
}

}  // namespace VoEngine
