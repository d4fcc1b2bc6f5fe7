#include "view/object/music_box.h"

#include "base/events/scene_records.h"
#include "engine/assets/settings.h"

namespace VoView {

void ObjDJMusicBoxMono::Declare(Settings& settings) {
    settings.Add("MusicBoxObj", MusicBoxObj);
}

void ObjDJMusicBoxMono::SetOwner(uint32_t nID) {
    OnRelease();
    for (const VoEventType type : {VoEventType::MusicBoxChange, VoEventType::ViewEnd})
        m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::ObjView, type, nID);
}

// A match may end while the box is down, and the model's next user must not find it missing.
void ObjDJMusicBoxMono::ResReset() {
    OnRelease();
    if (MusicBoxObj) MusicBoxObj->SetActive(true);
}

bool ObjDJMusicBoxMono::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    if (nSrcType == VoEventType::ViewEnd) OnRelease();
    if (const auto* change = As<SSceneLightingContext>(context); change && MusicBoxObj)
        MusicBoxObj->SetActive(change->bEnable);
    return true;
}

}  // namespace VoView
