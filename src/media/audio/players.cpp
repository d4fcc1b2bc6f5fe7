/*
 * Plays sounds through channels that the manager hands out. The first player has a single channel,
 * the second keeps two and swaps them so that tracks can overlap, and the third makes a new object
 * and channel for each sound. The first two need Initial before they can sound, while the third
 * creates its parent object when a Play finds none.
 */
#include "media/audio/players.h"

#include <utility>

#include "base/log.h"
#include "engine/scene/scene.h"
#include "media/audio/manager.h"

namespace VoMedia {

// Ends the sounds of the channel before it. Without an object the new channel is null: Play then
// logs an error, and the other calls do nothing.
void VoComAudioPlayer::Initial(SceneObject* go, bool audioFree) {
    Release();
    m_Audio = VoAudioManager::Instance().GetAudio(go);
    if (m_Audio) m_Audio->SetAutoFree(audioFree);
}

void VoComAudioPlayer::Play(uint32_t id, bool oneShot) {
    if (!m_Audio) return TRACE::LogError("{0} audio is not exist", m_szKind);
    m_Audio->Play(id, oneShot);
}

void VoComAudioPlayer::FadeOut(float time) {
    if (m_Audio) m_Audio->FadeOut(time);
}

void VoComAudioPlayer::Clear() {
    if (m_Audio) m_Audio->Clear();
}

void VoComAudioPlayer::Release() {
    if (m_Audio) m_Audio->Release();
}

// ---- VoTrackAudioPlayer

void VoTrackAudioPlayer::Initial(SceneObject& root) {
    for (std::shared_ptr<ILAudio>* channel : {&m_CurAudio, &m_FreeAudio}) {
        *channel = VoAudioManager::Instance().GetAudio(&root);
        (*channel)->SetAutoFree(false);
    }
}

void VoTrackAudioPlayer::Play(uint32_t id) {
    if (!m_CurAudio) return;
    m_CurAudio->Clear();
    m_CurAudio->Play(id, false);
    m_hasTrack = true;
}

void VoTrackAudioPlayer::FadeIn(uint32_t id, float time) {
    if (!m_CurAudio) return;
    m_CurAudio->Clear();
    m_CurAudio->FadeIn(id, false, time);
    m_hasTrack = true;
}

void VoTrackAudioPlayer::FadeOut(float time) {
    if (!m_hasTrack) return;
    m_CurAudio->FadeOut(time);
    if (time <= 0) return;  // it sounds on, so the next track must still cut it off
    m_hasTrack = false;
    // The channel that becomes current may still be fading out an earlier track; the next Play or
    // FadeIn clears it first.
    std::swap(m_CurAudio, m_FreeAudio);
}

void VoTrackAudioPlayer::SetPitch(float pitch) {
    if (m_CurAudio) m_CurAudio->SetPitch(pitch);
}

void VoTrackAudioPlayer::Clear() {
    if (!m_CurAudio) return;
    m_CurAudio->Clear();
    m_FreeAudio->Clear();
}

// ---- VoSceneAudioPlayer

uint32_t VoSceneAudioPlayer::Play(uint32_t id, const Vector3& position, const Quaternion& rotation, bool autoFree) {
    if (id == 0) return 0;
    if (!m_tsParent) m_tsParent = TheScene().Create("SceneAudioPlayer");
    // m_uIndex begins at 1, so the first handle is 2. After UINT32_MAX it goes on at 2, which
    // keeps 0 for the id 0.
    m_uIndex = m_uIndex == UINT32_MAX ? 2 : m_uIndex + 1;
    SceneObject& place = TheScene().Create("ScenenAudio", m_tsParent.Get());
    place.SetPosition(position);
    place.SetRotation(rotation);
    const std::shared_ptr<ILAudio>& channel = m_Dict[m_uIndex] = VoAudioManager::Instance().GetAudio(&place);
    channel->Play(id, true);
    channel->SetAutoFree(autoFree);
    return m_uIndex;
}

void VoSceneAudioPlayer::Release() {
    // The map is empty before the first channel ends. m_uIndex runs on, so the next Play doesn't
    // reuse a handle from before.
    for (const auto& [handle, channel] : std::exchange(m_Dict, {}))
        channel->Release();
    if (m_tsParent) m_tsParent->Destroy();
}

}  // namespace VoMedia
