#pragma once

#include "engine/sound/audio_source.h"
#include "media/resource/held.h"
#include "scheme/display/audio.h"

namespace VoMedia {

using VoScheme::SScpAudio;

class VoAudio;

enum class KernelASStatus { None = 0, Loading = 1, Playing = 2, Done = 3 };

// Plays one row of the audio table for a channel: it loads the clip, plays it on a source, and gives it back when its
// length has passed in scaled time. Afterwards it is idle and can play another row: Done if its channel frees itself,
// otherwise None. A clip that fails to load ends the kernel in the same way.
class VoAudioKernelAS {
public:
    explicit VoAudioKernelAS(VoAudio& owner) : mOwner(owner) {}

    // With a sharedSource it plays on that; otherwise on a source of its own, which it keeps for its next play.
    void Play(const SScpAudio& scp, bool bOneShot, AudioSource* sharedSource);
    void Update();
    void Clear(bool bDeleteClip);  // bDeleteClip also stops the source, with all that others play on it
    void Release();

    void UpdateVolume();
    void UpdateAudioEnabled();
    void UpdatePitch();

    KernelASStatus mStatus() const { return m_status; }
    bool IsIdle() const { return m_status == KernelASStatus::None || m_status == KernelASStatus::Done; }
    const SScpAudio& mScp() const { return m_scp; }

private:
    void OnResLoadDone();

    VoAudio& mOwner;
    Handle<AudioSource> mAS;
    Handle<AudioSource> m_ownSource;
    HeldAsset<AudioClip> mAC;
    SScpAudio m_scp;               // a copy, because a sound may outlast a reload of the tables
    float mfPlayTime = 0;          // seconds
    bool m_bRelationPlay = false;  // the related row has been started, or there is none
    bool mOneShot = false;
    KernelASStatus m_status = KernelASStatus::Loading;
};

}  // namespace VoMedia
