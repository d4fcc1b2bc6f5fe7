#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "media/audio/kernel.h"
#include "media/audio/slider.h"

namespace VoMedia {

// A channel of sound at one scene object, as VoAudioManager::GetAudio hands it out. It plays rows of the audio table by
// their ids, several at once. Times are seconds of scaled time.
class ILAudio {
public:
    virtual ~ILAudio() = default;

    // On at first: the channel is released when all that it has played has ended.
    virtual void SetAutoFree(bool autoFree) = 0;
    // One-shots overlap on one source, and so share its volume and pitch. A play sets the channel's volume and pitch
    // back to 1. It fails for a wrong row, and once the channel is released or its object destroyed.
    virtual bool Play(uint32_t nID, bool bOneShot) = 0;
    // Fades begin at 0 and at 1, whatever the volume is. A time of 0 only ends the fade that runs.
    virtual void FadeIn(uint32_t nID, bool bOneShot, float time) = 0;
    virtual void FadeOut(float time) = 0;
    virtual void UpdateVolume() = 0;
    virtual void SetPitch(float pitch) = 0;
    virtual void SliderPitch(float form, float to, float time) = 0;
    virtual void Clear() = 0;  // stops all sounds and slides
    virtual void Release() = 0;
};

// The channel itself, with a kernel for each row that it plays. Idle kernels are used again, except for loops. A row
// can name a related one, which starts fRelationTime later and stops the rows of its own szInterruptList.
class VoAudio final : public ILAudio {
public:
    explicit VoAudio(SceneObject& obj) : mObj(obj) {}

    void SetAutoFree(bool autoFree) override { mbAutoFree = autoFree; }
    bool Play(uint32_t nID, bool bOneShot) override;
    void FadeIn(uint32_t nID, bool bOneShot, float time) override;
    void FadeOut(float time) override { m_VolumeSlider.Initial(1, 0, time); }
    void UpdateVolume() override;
    void SetPitch(float pitch) override;
    void SliderPitch(float form, float to, float time) override { m_PitchSlider.Initial(form, to, time); }
    void Clear() override;
    void Release() override;

    bool Update();  // false: the channel is no longer needed
    void UpdatePitch();
    void UpdateEnabled();

private:
    friend VoAudioKernelAS;

    void Start(const SScpAudio& scp, bool bOneShot);
    VoAudioKernelAS& GetKernelAS(uint32_t resID, bool loop);
    void OnASWaitDone(const VoAudioKernelAS& kernel);

    Handle<SceneObject> mObj;  // empty after Release
    std::vector<std::unique_ptr<VoAudioKernelAS>> m_KASList;
    AudioSlider m_PitchSlider;
    AudioSlider m_VolumeSlider;
    float mfVolume = 1;
    float mfPitch = 1;
    bool mbAutoFree = true;
    Handle<AudioSource> mAS;  // made by the first one-shot; from then on all rows but loops share it
};

}  // namespace VoMedia
