#include "media/audio/channel.h"

#include <algorithm>
#include <string_view>

#include "base/log.h"
#include "scheme/manager.h"

namespace VoMedia {

namespace {

// Null, with an error in the log, if there is no such row or it has no clip.
const SScpAudio* PlayableRow(uint32_t nID, std::string_view szCaller) {
    const SScpAudio* scp = VoScheme::Scp<VoScheme::SchemeAudio>().Get(nID);
    if (!scp)
        TRACE::LogError("VoAudio::{0} scp == null, ID={1}", szCaller, nID);
    else if (scp->nResID == 0)
        TRACE::LogError("VoAudio::{0} scp.nResID == 0", szCaller);
    else
        return scp;
    return nullptr;
}

}  // namespace

bool VoAudio::Play(uint32_t nID, bool bOneShot) {
    if (nID == 0) {
        TRACE::LogError("VoAudio::Play nID == 0");
        return false;
    }
    const SScpAudio* scp = PlayableRow(nID, "Play");
    if (!scp || !mObj) return false;
    if (bOneShot && !mAS) mAS = mObj->Add<AudioSource>();
    mfVolume = 1;
    mfPitch = 1;
    Start(*scp, bOneShot);
    return true;
}

void VoAudio::Start(const SScpAudio& scp, bool bOneShot) {
    GetKernelAS(scp.nResID, scp.bIsLoop).Play(scp, bOneShot, scp.bIsLoop ? nullptr : mAS.Get());
}

// An idle kernel that has played the same clip comes first, then the last idle one, then a new one.
VoAudioKernelAS& VoAudio::GetKernelAS(uint32_t resID, bool loop) {
    VoAudioKernelAS* idle = nullptr;
    for (const auto& kernel : m_KASList) {
        if (loop || kernel->mScp().bIsLoop || !kernel->IsIdle()) continue;
        idle = kernel.get();
        if (idle->mScp().nResID == resID) break;
    }
    return idle ? *idle : *m_KASList.emplace_back(std::make_unique<VoAudioKernelAS>(*this));
}

void VoAudio::OnASWaitDone(const VoAudioKernelAS& kernel) {
    const SScpAudio* related = PlayableRow(kernel.mScp().nRelationID, "OnASWaitDone");
    if (!related) return;
    // Clearing an idle kernel would only stop the sounds of others on the shared source.
    for (const uint32_t nID : related->szInterruptList)
        for (const auto& each : m_KASList)
            if (each->mScp().nID == nID && !each->IsIdle()) each->Clear(true);
    Start(*related, !related->bIsLoop);
}

void VoAudio::FadeIn(uint32_t nID, bool bOneShot, float time) {
    Play(nID, bOneShot);
    mfVolume = 0;
    m_VolumeSlider.Initial(0, 1, time);
}

void VoAudio::SetPitch(float pitch) {
    mfPitch = pitch;
    UpdatePitch();
}

void VoAudio::UpdateVolume() {
    for (const auto& kernel : m_KASList)
        kernel->UpdateVolume();
}

void VoAudio::UpdatePitch() {
    for (const auto& kernel : m_KASList)
        kernel->UpdatePitch();
}

void VoAudio::UpdateEnabled() {
    for (const auto& kernel : m_KASList)
        kernel->UpdateAudioEnabled();
}

bool VoAudio::Update() {
    if (!mObj) return false;
    if (m_VolumeSlider.mbValid) {
        mfVolume = m_VolumeSlider.Update();
        UpdateVolume();
    }
    if (m_PitchSlider.mbValid) SetPitch(m_PitchSlider.Update());
    // NOLINTNEXTLINE(modernize-loop-convert): a kernel that starts its related row may add to the list.
    for (size_t index = 0; index < m_KASList.size(); ++index)
        m_KASList[index]->Update();

    const auto isDone = [](const auto& kernel) { return kernel->mStatus() == KernelASStatus::Done; };
    const bool isNeeded = m_KASList.empty() || !std::ranges::all_of(m_KASList, isDone);
    std::erase_if(m_KASList, [](const auto& kernel) {
        const bool isEndedLoop = kernel->mScp().bIsLoop && kernel->IsIdle();
        if (isEndedLoop) kernel->Release();
        return isEndedLoop;
    });
    return isNeeded;
}

void VoAudio::Clear() {
    for (const auto& kernel : m_KASList)
        kernel->Clear(true);
    m_VolumeSlider = {};
    m_PitchSlider = {};
}

void VoAudio::Release() {
    for (const auto& kernel : m_KASList)
        kernel->Release();
    m_KASList.clear();
    if (mAS) mAS->Destroy();
    mObj = nullptr;
}

}  // namespace VoMedia
