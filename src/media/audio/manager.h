#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "media/audio/players.h"

namespace VoMedia {

// All sound of the client: the player's stored volumes, the listener, and players for the screens, the tips, the music,
// places in the scene and the tutorial's voice. Ids are those of the audio table, whose bMuscie says which volume a
// sound follows. Times are seconds of scaled time.
class VoAudioManager {
public:
    static VoAudioManager& Instance();

    // Reads the stored settings and makes "AudioRoot", which is kept across scenes. All earlier sound ends.
    void Initial();
    bool Update();   // once a frame; always true
    void Clean();    // ends the tips, the sounds in the scene and the voice
    void Release();  // as Clean, and the listener goes back to the origin

    // A new channel at that object. Null, with an error in the log, if there is no object.
    std::shared_ptr<ILAudio> GetAudio(SceneObject* go);

    void UIPlay(uint32_t id);
    void UIClear() { m_UIPlayer.Clear(); }
    void TipsPlay(uint32_t id);
    void TipsClear() { m_TipsPlayer.Clear(); }

    void BGMPlay(uint32_t id);  // 0 does nothing
    void BGMFadeIn(uint32_t id, float time) { m_BGMPlayer.FadeIn(id, time); }
    void BGMFadeOut(float time) { m_BGMPlayer.FadeOut(time); }  // the next track may begin meanwhile
    void BGMSetPitch(float pitch) { m_BGMPlayer.SetPitch(pitch); }
    void BGMClear() { m_BGMPlayer.Clear(); }

    uint32_t ScenePlay(uint32_t id, const Vector3& position, const Quaternion& rotation, bool autoFree);
    void SceneRelease() { m_ScenePlayer.Release(); }

    void GuidePlay(uint32_t id);  // the line before it fades out
    void GuideFadeOut();
    void GuideClean() { m_GuidePlayer.Clear(); }

    // A volume from 0 to 1 also switches its kind: off up to 0.01, on above.
    void SetSoundVolume(float volume) { SetVolume(m_sound, volume); }
    void SetMusicVolume(float volume) { SetVolume(m_music, volume); }
    // 1 is on, with the volume 0.5; all else is off, with the volume 0.
    void SetSoundEnabled(int32_t value) { SetEnabled(m_sound, value); }
    void SetMusicEnabled(int32_t value) { SetEnabled(m_music, value); }
    float mfSoundVolume() const { return m_sound.volume; }
    float mfMusicVolume() const { return m_music.volume; }
    bool bSoundAudioEnabled() const { return m_sound.isEnabled; }
    bool bMusicAudioEnabled() const { return m_music.isEnabled; }

    // The listener follows the target, turned round as the away team's camera is. Null puts it back at the origin.
    void SetMasterFollow(SceneObject* target);
    static void ChangeToFollowStatus(SceneObject& target, const Vector3& effect) { target.SetPosition(effect); }

    // Set while a match catches up: UIPlay, TipsPlay and ScenePlay do nothing then, and the objects of the scene are
    // silent, but for music. Afterwards one hears only those of their sounds that loop.
    bool IsCurReconnection = false;
    bool IsSilenced(const SceneObject& speaker) const { return IsCurReconnection && speaker.Parent() != m_root.Get(); }

private:
    // The player's choices for the music, or for all other sounds.
    struct Loudness {
        void Read();

        const char* volumeKey;
        const char* enabledKey;
        float volume = 1;
        bool isEnabled = true;
    };

    void SetVolume(Loudness& kind, float volume);
    void SetEnabled(Loudness& kind, int32_t value);

    Handle<SceneObject> m_root;
    bool m_wasReconnection = false;  // in the last frame
    Handle<SceneObject> m_tsListener;
    std::vector<std::shared_ptr<VoAudio>> m_AudioList;
    Handle<SceneObject> m_tsMaster;
    VoUIAudioPlayer m_UIPlayer{"UI"};
    VoTipsAudioPlayer m_TipsPlayer{"Tips"};
    VoBGMAudioPlayer m_BGMPlayer;
    VoSceneAudioPlayer m_ScenePlayer;
    VoGuideAudioPlayer m_GuidePlayer;
    Loudness m_sound{"SoundVolume", "SoundEnabled"};
    Loudness m_music{"MusiceVolume", "MusiceEnabled"};
};

}  // namespace VoMedia
