#pragma once

#include <cstdint>

#include "media/audio/players.h"
#include "view/object/view_com.h"

namespace VoView {

// The sounds of a hero, by the ids of the audio table, at his place. If he is the local player's and on the away side,
// the listener follows him until the combat or his view ends. Add it after the Base and Camp components.
class ObjViewComAudio final : public ObjViewCom {
public:
    static constexpr ObjViewComType mType = ObjViewComType::Audio;

    explicit ObjViewComAudio(ObjView& owner);
    ~ObjViewComAudio() override;
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;

    void PlayAudio(uint32_t id) { m_Audio.Play(id, true); }
    void PlayLoop(uint32_t id) { PlayAudio(id); }  // its row says whether it loops
    void StopLoop(uint32_t id, bool bFade);        // stops all his sounds, whatever the id; the fade takes a second

private:
    VoMedia::VoComAudioPlayer m_Audio;
    bool m_isFollowed = false;
};

}  // namespace VoView
