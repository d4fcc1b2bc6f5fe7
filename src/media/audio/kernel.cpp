/*
 * Takes one sound from loading through playing to idle. Play chooses the source and asks for the
 * clip, and OnResLoadDone applies the settings and starts it. From then on Update counts the time,
 * starts the related row when it is due and ends the sound through Clear, which gives the clip
 * back.
 */
#include "media/audio/kernel.h"

#include "media/audio/channel.h"
#include "media/audio/manager.h"

namespace VoMedia {

void VoAudioKernelAS::Play(const SScpAudio& scp, bool bOneShot, AudioSource* sharedSource) {
    mOneShot = bOneShot;
    m_scp = scp;
    mfPlayTime = 0;
    if (!sharedSource && !m_ownSource) m_ownSource = mOwner.mObj->Add<AudioSource>();
    mAS = sharedSource ? sharedSource : m_ownSource.Get();
    mAS->mMinDistance = static_cast<float>(scp.nMinDistance);
    mAS->mMaxDistance = static_cast<float>(scp.nMaxDistance);
    mAS->mSpatialBlend = scp.fSpatialBlend;
    // Set before Load, so that a callback that runs at once isn't overwritten with Loading.
    m_status = KernelASStatus::Loading;
    const auto onLoaded = [this](const std::shared_ptr<AudioClip>&) { OnResLoadDone(); };
    mAC.Load(scp.nResID, onLoaded, [this] { Clear(false); });
}

void VoAudioKernelAS::OnResLoadDone() {
    // The source may have been destroyed while the clip was loading.
    if (!mAS) return Clear(false);
    mAS->mLoops = m_scp.bIsLoop;
    UpdateVolume();
    UpdatePitch();
    UpdateAudioEnabled();
    // A one-shot leaves mClip alone, so several kernels can sound on one shared source.
    if (mOneShot && !m_scp.bIsLoop) {
        mAS->PlayOnce(mAC.Get());
    } else {
        mAS->mClip = mAC.Get();
        mAS->Play();
    }
    m_status = KernelASStatus::Playing;
    m_bRelationPlay = m_scp.nRelationID == 0;
}

void VoAudioKernelAS::Update() {
    if (m_status != KernelASStatus::Playing) return;
    mfPlayTime += FrameTime::deltaTime;
    if (!m_bRelationPlay && mfPlayTime >= m_scp.fRelationTime) {
        m_bRelationPlay = true;
        mOwner.OnASWaitDone(*this);  // this may end the kernel, or give it the related row to play
    }
    // The status is read again because a kernel that has been cleared holds no clip to ask for its
    // length. Loops don't end by time.
    if (m_status == KernelASStatus::Playing && !m_scp.bIsLoop && mfPlayTime >= mAC.Get()->Length()) Clear(false);
}

void VoAudioKernelAS::Clear(bool bDeleteClip) {
    if (mAS && bDeleteClip) mAS->Stop();
    // A shared source may hold the clip of another kernel.
    if (mAS && (bDeleteClip || mAS->mClip == mAC.Get())) mAS->mClip = nullptr;
    mAC.Release();
    mfPlayTime = 0;
    m_status = mOwner.mbAutoFree ? KernelASStatus::Done : KernelASStatus::None;
}

void VoAudioKernelAS::Release() {
    Clear(true);
    // Clear leaves None if the channel doesn't free itself, but a released kernel has to be Done
    // in either case.
    m_status = KernelASStatus::Done;
    if (m_ownSource) m_ownSource->Destroy();
}

void VoAudioKernelAS::UpdateVolume() {
    const VoAudioManager& audio = VoAudioManager::Instance();
    const float ofKind = m_scp.bMuscie ? audio.mfMusicVolume() : audio.mfSoundVolume();
    // The three factors multiply: a correction of 0.8, a channel at 0.5 and a kind at 0.5 give
    // 0.2.
    if (mAS) mAS->mVolume = m_scp.fVolumeCorrection * mOwner.mfVolume * ofKind;
}

void VoAudioKernelAS::UpdateAudioEnabled() {
    if (!mAS) return;
    const VoAudioManager& audio = VoAudioManager::Instance();
    mAS->SetEnabled(m_scp.bMuscie ? audio.bMusicAudioEnabled()
                                  : audio.bSoundAudioEnabled() && !audio.IsSilenced(mAS->Object()));
    // A sound that began while its kind was off has the volume 0, and would stay silent.
    if (mAS->mVolume == 0) UpdateVolume();
}

void VoAudioKernelAS::UpdatePitch() {
    if (mAS) mAS->mPitch = mOwner.mfPitch * m_scp.PitchValue();
}

}  // namespace VoMedia
