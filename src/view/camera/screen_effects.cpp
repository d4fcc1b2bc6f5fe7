/*
 * Chooses the one effect that covers the screen. Events reach OnEventExecute, which adds and
 * removes effects by id in a list ordered by falling priority. After a change ResetShow switches
 * on the front loader and hides the others, unless another player is being followed. A loader
 * fetches its object when it is first switched on, and applies the latest wish once the object
 * arrives.
 */
#include "view/camera/screen_effects.h"

#include <algorithm>

#include "base/events/camera_records.h"
#include "base/events/object_records.h"
#include "base/events/view_commands.h"
#include "base/events/view_records.h"
#include "base/log.h"
#include "engine/scene/scene.h"
#include "match/player_control.h"
#include "scheme/display/cameras.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"

namespace VoView {

using namespace VoScheme;

// The wish is stored before anything else because the object may still be loading: a call in that
// time starts no second load, and Attach applies the stored value. The load's callback keeps a
// pointer to this loader, whose address in the std::list does not change when others come or go.
void CameraFXLoader::SetActive(bool bActive) {
    m_bActive = bActive;
    if (SceneObject* effect = m_MainObj.Get())
        effect->SetActive(bActive);
    else if (bActive && !m_MainObj.IsLoading())
        m_MainObj.Load(m_nResID, [this](SceneObject& loaded) { Attach(loaded); });
}

void CameraFXLoader::Attach(SceneObject& effect) {
    effect.SetParent(TheScene().Find("UIRoot/UICamera"), Keep::Local);
    effect.SetPosition({});
    effect.SetLocalScale({1, 1, 1});
    // The effect may have lost its place at the front since the load began, so it is not simply
    // switched on.
    effect.SetActive(m_bActive);
}

// ---- CameraFXEffectManager

CameraFXEffectManager::CameraFXEffectManager(uint32_t nLocalPlayerID) {
    using enum VoEventType;
    EventEngine& bus = EventEngine::Instance();
    // These events are taken for the local player's id alone, so the wounds and deaths of others
    // leave this screen as it is.
    for (const VoEventType type : {Death, HPChange, RoleRevive, RoleReviveDone})
        m_subscriptions.Add(bus, this, VoEventID::ObjView, type, nLocalPlayerID);
    m_subscriptions.Add(bus, this, VoEventID::Camera, CameraEffect, nLocalPlayerID);
    m_subscriptions.Add(bus, this, VoEventID::Camera, CameraFollowShooter);
    m_subscriptions.Add(bus, this, VoEventID::Camera, SwitchCameraFollow);
    m_subscriptions.Add(bus, this, VoEventID::Combat, CombatEnd);
}

void CameraFXEffectManager::Release() {
    Reset();
    m_subscriptions.Clear();
}

bool CameraFXEffectManager::OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t,
                                           const IEventContext* context) {
    const SScpClient& client = Scp<SchemeClient>().mScpClient;
    // The match resets all effects at a goal, but a hit from just before may still have waited in the bus.
    const bool isAfterGoal = As<SCameraFollowBallContext>(context) != nullptr;
    // The events that end everything are tested first, before any branch that could add an effect.
    if (nEventID == VoEventID::Combat || nSrcType == VoEventType::RoleReviveDone || isAfterGoal) {
        Reset();
    } else if (const auto* effect = As<SCameraEffectContext>(context)) {
        Want(effect->nID, effect->bAdd);
    } else if (As<SSwitchCameraFollowContext>(context)) {
        // Following another player changes only what is shown. The list stays, so the effects can
        // return when the view comes back to the local player.
        ResetShow();
    } else if (const auto* hp = As<SObjHPChangeContext>(context)) {
        // With 2000 HP at most and a share of 0.2 the threshold is 400: at 400 the effect is
        // wanted, at 401 it is removed. Repeated changes below the threshold add nothing, as
        // AddEffect ignores an id that is in the list.
        const float threshold = static_cast<float>(hp->nMaxHp) * client.mImpendingPrecent;
        Want(client.mCameraEffectImpendingDeath, static_cast<float>(hp->nCurHP) <= threshold);
    } else if (const auto* death = As<ObjCommandDeath>(context); death && death->bStart) {
        // Clearing first drops the low-HP and buff effects, so the death effect stands alone.
        Reset();
        AddEffect(client.mCameraEffectDeath);
    } else if (const auto* revival = As<SReviveContext>(context); revival && !revival->bStart) {
        RemoveEffect(client.mCameraEffectDeath);
    }
    return true;
}

// A new effect goes before all others of its priority.
void CameraFXEffectManager::AddEffect(uint32_t nID) {
    // Requests are not counted: an effect that was asked for twice ends at the first removal.
    if (std::ranges::find(m_FXList, nID, &CameraFXLoader::mID) != m_FXList.end()) return;
    if (const SScpCameraFXEffect* row = Scp<SchemeCameraFXEffect>().Get(nID)) {
        // The first loader of equal or lower priority marks the place. In a list of 5, 3, 3, 1 a
        // new 3 goes directly behind the 5; if none yields, it goes to the end.
        const auto yields = [row](const CameraFXLoader& other) { return other.mPriority <= row->nPriority; };
        m_FXList.emplace(std::ranges::find_if(m_FXList, yields), nID, row->nResID, row->nPriority);
    } else {
        TRACE::LogError("CameraFXLoader::Load not find SchemeCameraFXEffect with id = {0}", nID);
    }
    ResetShow();
}

void CameraFXEffectManager::RemoveEffect(uint32_t nID) {
    // Removing the front loader lets the next in the list show, hence the reset.
    if (m_FXList.remove_if([nID](const CameraFXLoader& loader) { return loader.mID == nID; }) > 0) ResetShow();
}

void CameraFXEffectManager::ResetShow() {
    const bool isShown = VoWorld::PlayerControl::Instance().FollowsLocal();
    for (CameraFXLoader& loader : m_FXList)
        loader.SetActive(isShown && &loader == &m_FXList.front());
}

}  // namespace VoView
