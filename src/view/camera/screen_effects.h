#pragma once

#include <cstdint>
#include <list>

#include "base/events/event.h"
#include "media/resource/held.h"

namespace VoView {

using namespace VoEngine;

// One effect that covers the screen, below "UIRoot/UICamera". It is loaded when it is first shown.
class CameraFXLoader {
public:
    CameraFXLoader(uint32_t nID, uint32_t nResID, int32_t nPriority)
        : mID(nID), mPriority(nPriority), m_nResID(nResID) {}

    void SetActive(bool bActive);

    const uint32_t mID;  // its row in CameraFXEffect.csv
    const int32_t mPriority;

private:
    void Attach(SceneObject& effect);

    uint32_t m_nResID;
    bool m_bActive = false;
    VoMedia::HeldInstance m_MainObj;
};

// The effects over the local player's screen: one while his hero's HP are low, one while he is dead, and those that his
// buffs ask for. Of all that are wanted only one shows: that of the highest priority, and the newest among equals. None
// shows while the viewer of a replay follows another player. The scene view has one for each match.
class CameraFXEffectManager final : private IEventSink {
public:
    explicit CameraFXEffectManager(uint32_t nLocalPlayerID);

    void Reset() { m_FXList.clear(); }  // ends all effects
    void Release();                     // ends them and lets no new one begin

private:
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;
    void AddEffect(uint32_t nID);
    void RemoveEffect(uint32_t nID);
    void Want(uint32_t nID, bool isWanted) { isWanted ? AddEffect(nID) : RemoveEffect(nID); }
    void ResetShow();

    std::list<CameraFXLoader> m_FXList;  // the first one shows
    Subscriptions m_subscriptions;
};

}  // namespace VoView
