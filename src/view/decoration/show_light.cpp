/*
 * Moves a light between its own parent and the main camera and switches it on and off, all driven
 * by combat events. OnWake subscribes and looks up both parents once; OnEventExecute then chooses
 * by the event's type.
 */
#include "view/decoration/show_light.h"

#include "engine/scene/scene.h"

namespace VoView {

void KyLightIdentificationMono::OnWake() {
    using enum VoEventType;
    for (const VoEventType type : {CombatReadyFromBattleServer, DungeonRelease, CombatPlaying, CombatCelebrate,
                                   CombatPreview, CombatStartCD, CombatOverPreview, CombatMVP, CombatEnd})
        m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Combat, type);
    m_MainCamera = TheScene().Find("Main Camera");
    m_Parent = Object().Parent();
}

bool KyLightIdentificationMono::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext*) {
    // The two events that move the light leave its active state alone. Of the other seven,
    // CombatStartCD and CombatPlaying switch it off and the rest switch it on.
    if (nSrcType == VoEventType::CombatReadyFromBattleServer)
        RideOnCamera();
    else if (nSrcType == VoEventType::DungeonRelease)
        Return();
    else
        Object().SetActive(nSrcType != VoEventType::CombatStartCD && nSrcType != VoEventType::CombatPlaying);
    return true;
}

void KyLightIdentificationMono::RideOnCamera() {
    if (!m_MainCamera) return;
    Object().SetParent(m_MainCamera.Get(), Keep::Local);
    // Keep::Local carries the old local pose over to the new parent, so it is cleared to put the
    // light exactly at the camera.
    Object().SetLocalRotation({});
    Object().SetLocalPosition({});
}

// A light that was a root becomes one again. Below the camera it would outlive its scene.
void KyLightIdentificationMono::Return() {
    Object().SetParent(m_Parent.Get(), Keep::Local);
}

}  // namespace VoView
