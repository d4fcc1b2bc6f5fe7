/*
 * Runs the game's audio: it builds the listener and the players under one root object, hands out
 * channels and keeps the loudness of music and sound. Update drives the channels, drops those that
 * are finished and moves the listener to its target. Changes of loudness go to the settings store
 * and to the channels in the list. While IsCurReconnection is set, new UI, tips and scene sounds
 * are refused.
 */
#include "media/audio/manager.h"

#include <utility>

#include "base/log.h"
#include "engine/scene/scene.h"
#include "platform/settings_store.h"

namespace VoMedia {

namespace {

constexpr float guideFadeTime = 1;
// SetVolume takes a kind as switched off up to this value: 0.01 is off, 0.02 is on.
constexpr float highestSilentVolume = 0.01f;
constexpr float volumeWhenSwitchedOn = 0.5f;

}  // namespace

VoAudioManager& VoAudioManager::Instance() {
    // The manager is never destroyed, because its channels can't end without the engine.
    static VoAudioManager& manager = *new VoAudioManager;
    return manager;
}

void VoAudioManager::Initial() {
    IsCurReconnection = false;
    m_music.Read();
    m_sound.Read();
    m_tsMaster = nullptr;
    // What an earlier call built is taken down first, so Initial can run again. The list is
    // emptied before the channels are released, so nothing finds a released channel in it.
    for (const auto& channel : std::exchange(m_AudioList, {}))
        channel->Release();
    m_ScenePlayer.Release();
    m_ScenePlayer = {};
    if (m_root) m_root->Destroy();

    m_root = TheScene().Create("AudioRoot");
    m_root->KeepAcrossScenes();
    const auto child = [this](const char* name) -> SceneObject& { return TheScene().Create(name, m_root.Get()); };
    m_tsListener = child("AudioListener");
    m_tsListener->Add<AudioListener>();
    m_UIPlayer.Initial(&child("UIAduioPlayer"), false);
    m_TipsPlayer.Initial(&child("TipsAduioPlayer"), false);
    m_BGMPlayer.Initial(child("BGMAduioPlayer"));
    child("ScenenAduioPlayer");
    m_GuidePlayer.Initial(child("GuideAduioPlayer"));
}

bool VoAudioManager::Update() {
    // exchange returns the old value, so the channels are refreshed only in the update after the
    // flag has changed.
    if (std::exchange(m_wasReconnection, IsCurReconnection) != IsCurReconnection)
        for (const auto& channel : m_AudioList)
            channel->UpdateEnabled();
    std::erase_if(m_AudioList, [](const std::shared_ptr<VoAudio>& channel) {
        if (channel->Update()) return false;
        // Leaving the list isn't enough, as a caller of GetAudio may still hold the channel.
        // Release makes its later plays fail.
        channel->Release();
        return true;
    });
    if (m_tsMaster && m_tsListener) m_tsListener->SetPosition(m_tsMaster->Position());
    return true;
}

void VoAudioManager::Clean() {
    TipsClear();
    SceneRelease();
    GuideClean();
}

void VoAudioManager::Release() {
    Clean();
    SetMasterFollow(nullptr);
}

std::shared_ptr<ILAudio> VoAudioManager::GetAudio(SceneObject* go) {
    // The list shares the channel with the caller, so a sound plays on even if he drops his
    // pointer.
    if (go && !go->IsGone()) return m_AudioList.emplace_back(std::make_shared<VoAudio>(*go));
    TRACE::LogError("Audio play target game object is null");
    return nullptr;
}

void VoAudioManager::UIPlay(uint32_t id) {
    if (!IsCurReconnection) m_UIPlayer.Play(id, true);
}

void VoAudioManager::TipsPlay(uint32_t id) {
    if (!IsCurReconnection) m_TipsPlayer.Play(id, true);
}

void VoAudioManager::BGMPlay(uint32_t id) {
    // An id of 0 is ignored and doesn't stop the music that is playing.
    if (id != 0) m_BGMPlayer.Play(id);
}

uint32_t VoAudioManager::ScenePlay(uint32_t id, const Vector3& position, const Quaternion& rotation, bool autoFree) {
    return IsCurReconnection ? 0 : m_ScenePlayer.Play(id, position, rotation, autoFree);
}

void VoAudioManager::GuidePlay(uint32_t id) {
    // The fade is asked for before the new sound starts, so that it is meant for the old one.
    GuideFadeOut();
    m_GuidePlayer.Play(id);
}

void VoAudioManager::GuideFadeOut() {
    m_GuidePlayer.FadeOut(guideFadeTime);
}

void VoAudioManager::SetMasterFollow(SceneObject* target) {
    m_tsMaster = target;
    if (!m_tsListener) return;
    // The turn is set once, and Update copies only the position, so the listener doesn't turn with
    // its target.
    m_tsListener->SetEuler({0, target ? 180.0f : 0.0f, 0});
    if (!target) m_tsListener->SetPosition({});
}

void VoAudioManager::Loudness::Read() {
    SettingsStore& store = SettingsStore::Instance();
    // A missing switch is stored as on. Any stored value but 1 reads as off, and a missing volume
    // reads as 1.
    if (!store.Has(enabledKey)) store.SetInt(enabledKey, 1);
    isEnabled = store.GetInt(enabledKey) == 1;
    volume = store.GetFloat(volumeKey, 1);
}

void VoAudioManager::SetVolume(Loudness& kind, float volume) {
    // exchange stores the new state and returns the old one, which lets the loop below see that
    // the kind has just come on, as when the volume goes from 0 to 0.3.
    const bool wasEnabled = std::exchange(kind.isEnabled, volume > highestSilentVolume);
    kind.volume = volume;
    SettingsStore::Instance().SetFloatSoon(kind.volumeKey, volume);
    SettingsStore::Instance().SetIntSoon(kind.enabledKey, kind.isEnabled ? 1 : 0);
    for (const auto& channel : m_AudioList) {
        channel->UpdateVolume();
        // The source of a sound that began while its kind was off is switched off too.
        if (kind.isEnabled && !wasEnabled) channel->UpdateEnabled();
    }
}

void VoAudioManager::SetEnabled(Loudness& kind, int32_t value) {
    kind.isEnabled = value == 1;
    // Switching on gives 0.5 and doesn't bring back the earlier volume, since switching off has
    // replaced that with 0.
    kind.volume = kind.isEnabled ? volumeWhenSwitchedOn : 0;
    SettingsStore::Instance().SetIntSoon(kind.enabledKey, value);
    SettingsStore::Instance().SetFloatSoon(kind.volumeKey, kind.volume);
    for (const auto& channel : m_AudioList)
        channel->UpdateEnabled();
}

}  // namespace VoMedia
