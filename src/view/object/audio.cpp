/*
 * Plays a hero's sounds at his view's object, and for some heroes also makes the audio manager's
 * listener follow that object for a time.
 */
#include "view/object/audio.h"

#include "media/audio/manager.h"
#include "view/object/base.h"
#include "view/object/camp.h"

namespace VoView {

ObjViewComAudio::ObjViewComAudio(ObjView& owner)
    : ObjViewCom(owner),
      m_isFollowed(owner.mIsLocalClient && owner.mViewComCamp && !owner.mViewComCamp->IsMasterView()) {
    m_Audio.Initial(Base().mMainObject(), false);
    if (!m_isFollowed) return;
    VoMedia::VoAudioManager::Instance().SetMasterFollow(Base().mMainObject());
    Listen(VoEventID::Combat, VoEventType::CombatEnd);
}

ObjViewComAudio::~ObjViewComAudio() {
    // Once the combat's end has cleared m_isFollowed, the listener may follow something else,
    // which must not be cut off here.
    if (m_isFollowed) VoMedia::VoAudioManager::Instance().SetMasterFollow(nullptr);
}

bool ObjViewComAudio::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    // CombatEnd is the one event it listens for, so the arguments needn't be looked at.
    m_isFollowed = false;
    VoMedia::VoAudioManager::Instance().SetMasterFollow(nullptr);
    return false;
}

void ObjViewComAudio::StopLoop(uint32_t /*id*/, bool bFade) {
    if (bFade)
        m_Audio.FadeOut(1);
    else
        m_Audio.Clear();
}

}  // namespace VoView
