#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <string_view>

#include "media/audio/channel.h"

namespace VoMedia {

// The sounds of one object, such as a hero's view. They end with the player.
class VoComAudioPlayer {
public:
    // szKind begins the complaint about a play without a channel.
    explicit VoComAudioPlayer(std::string_view szKind = "UI") : m_szKind(szKind) {}
    VoComAudioPlayer(const VoComAudioPlayer&) = delete;
    VoComAudioPlayer& operator=(const VoComAudioPlayer&) = delete;
    ~VoComAudioPlayer() { Release(); }

    void Initial(SceneObject* go, bool audioFree);  // audioFree: as ILAudio::SetAutoFree
    void Play(uint32_t id, bool oneShot);
    void FadeOut(float time);
    void Clear();
    void Release();

private:
    std::string_view m_szKind;
    std::shared_ptr<ILAudio> m_Audio;
};

// Plays one track at a time, as music and the tutorial's voice do. It has two channels, so that a track can fade out on
// the spare one while the next begins. Before Initial it plays nothing.
class VoTrackAudioPlayer {
public:
    void Initial(SceneObject& root);
    void Play(uint32_t id);  // cuts off the current track
    void FadeIn(uint32_t id, float time);
    void FadeOut(float time);  // the current track becomes the spare one; without one it does nothing
    void SetPitch(float pitch);
    void Clear();

private:
    std::shared_ptr<ILAudio> m_CurAudio;
    std::shared_ptr<ILAudio> m_FreeAudio;
    bool m_hasTrack = false;  // m_CurAudio has got one since the last FadeOut
};

using VoUIAudioPlayer = VoComAudioPlayer;
using VoTipsAudioPlayer = VoComAudioPlayer;
using VoBGMAudioPlayer = VoTrackAudioPlayer;
using VoGuideAudioPlayer = VoTrackAudioPlayer;

// Plays sounds at places of the scene. Each gets an object below "SceneAudioPlayer", which stays until Release.
class VoSceneAudioPlayer {
public:
    // Returns the sound's handle, from 2 on, or 0 for the id 0.
    uint32_t Play(uint32_t id, const Vector3& position, const Quaternion& rotation, bool autoFree);
    void Release();

private:
    uint32_t m_uIndex = 1;  // the last handle
    Handle<SceneObject> m_tsParent;
    std::map<uint32_t, std::shared_ptr<ILAudio>> m_Dict;  // by handle
};

}  // namespace VoMedia
