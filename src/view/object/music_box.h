#pragma once

#include <cstdint>

#include "base/events/event.h"
#include "engine/scene/object.h"
#include "media/resource/res_reset.h"

namespace VoView {

using namespace VoEngine;

// On the root of the model of a hero who carries a music box: hides the box while he has put it down. Setting:
// MusicBoxObj.
class ObjDJMusicBoxMono final : public Component, public VoMedia::IVoResReset, private IEventSink {
public:
    void SetOwner(uint32_t nID);  // it listens until that view ends, or the model goes back to its pool
    void OnRelease() { m_subscriptions.Clear(); }
    void ResReset() override;

    void Declare(Settings& settings) override;

private:
    void OnDestroy() override { OnRelease(); }
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

    Handle<SceneObject> MusicBoxObj;
    Subscriptions m_subscriptions;
};

}  // namespace VoView
