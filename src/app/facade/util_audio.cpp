/*
 * Passes the scripts' sound calls straight to the one VoAudioManager. Volumes, switches and the
 * reconnection flag live there, so nothing is kept here between calls. No value is checked on the
 * way either: what an unknown id or an odd volume leads to is up to the manager.
 */
#include "app/facade/util.h"
#include "media/audio/manager.h"

namespace VoApp {

using VoMedia::VoAudioManager;

float Util::GetMusiceAudioVolume() {
    return VoAudioManager::Instance().mfMusicVolume();
}

void Util::SetMusiceAudioVolume(float volume) {
    VoAudioManager::Instance().SetMusicVolume(volume);
}

float Util::GetSoundAudioVolume() {
    return VoAudioManager::Instance().mfSoundVolume();
}

void Util::SetSoundAudioVolume(float volume) {
    VoAudioManager::Instance().SetSoundVolume(volume);
}

bool Util::GetMusiceEnabled() {
    return VoAudioManager::Instance().bMusicAudioEnabled();
}

bool Util::GetSoundEnabled() {
    return VoAudioManager::Instance().bSoundAudioEnabled();
}

// The number reaches the manager as it is, although GetMusiceEnabled answers with a bool. A script
// therefore can't read back the number it set, only whether music counts as enabled.
void Util::SetMusiceEnabled(int32_t value) {
    VoAudioManager::Instance().SetMusicEnabled(value);
}

void Util::SetSoundEnabled(int32_t value) {
    VoAudioManager::Instance().SetSoundEnabled(value);
}

bool Util::IsCurReconnection() {
    return VoAudioManager::Instance().IsCurReconnection;
}

void Util::SetCurReconnection(bool value) {
    // Assigns the manager's own field, which is also what IsCurReconnection reads.
    VoAudioManager::Instance().IsCurReconnection = value;
}

void Util::AudioClean() {
    VoAudioManager::Instance().Clean();
}

void Util::PlayUIAudio(uint32_t id) {
    VoAudioManager::Instance().UIPlay(id);
}

void Util::UIAudioClear() {
    VoAudioManager::Instance().UIClear();
}

void Util::TipsAudioPlay(uint32_t id) {
    VoAudioManager::Instance().TipsPlay(id);
}

void Util::TipsAduioClear() {
    VoAudioManager::Instance().TipsClear();
}

void Util::BGMAudioPlay(uint32_t id) {
    VoAudioManager::Instance().BGMPlay(id);
}

void Util::BGMFadeIn(uint32_t id, float time) {
    VoAudioManager::Instance().BGMFadeIn(id, time);
}

void Util::BGMFadeOut(float time) {
    VoAudioManager::Instance().BGMFadeOut(time);
}

void Util::SetBGMPitch(float value) {
    VoAudioManager::Instance().BGMSetPitch(value);
}

void Util::BGMAuidoPlayClear() {
    VoAudioManager::Instance().BGMClear();
}

uint32_t Util::ScenePlay(uint32_t id, const Vector3& pos, const Quaternion& qua, bool autoFree) {
    return VoAudioManager::Instance().ScenePlay(id, pos, qua, autoFree);
}

void Util::SceneRelease() {
    VoAudioManager::Instance().SceneRelease();
}

void Util::PlayerGuideAudio(uint32_t audioID, bool bPlay) {
    // Stopping takes no notice of audioID, because GuideFadeOut has no parameter for it:
    // PlayerGuideAudio(5, false) asks for the same fade as PlayerGuideAudio(8, false).
    if (bPlay)
        VoAudioManager::Instance().GuidePlay(audioID);
    else
        VoAudioManager::Instance().GuideFadeOut();
}

}  // namespace VoApp
