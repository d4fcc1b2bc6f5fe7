/*
 * Switches the pedestals and effects of the lobby's hero slots on and off. OnStart settles the
 * list of slots, from the settings or from the scene, and then hides what they hold. The other
 * calls look a slot up by its index through SlotAt and switch its objects, passing over an empty
 * handle.
 */
#include "view/lobby/pedestals.h"

#include <algorithm>
#include <utility>

#include "base/log.h"
#include "base/text/format.h"
#include "engine/assets/settings.h"
#include "view/lobby/switching.h"

namespace VoView {

void MainSceneController::RoleFX::Declare(Settings& settings) {
    settings.Add("keepFx", keepFx);
    settings.Add("transmitFx", transmitFx);
    settings.Add("pedestalFx", pedestalFx);
    settings.Add("changeFx", changeFx);
}

void MainSceneController::Declare(Settings& settings) {
    settings.AddList("RoleFX", roleFXList);
}

void MainSceneController::OnWake() {
    // A second controller is logged, but it takes the place of the first all the same.
    if (m_Instance) TRACE::LogError("MainSceneControl::Awake Error ! m_Instance repetition!");
    m_Instance = this;
}

void MainSceneController::OnStart() {
    const auto isWhole = [](const RoleFX& slot) { return slot.keepFx && slot.transmitFx && slot.pedestalFx; };
    // One slot that lacks any of these three discards the whole list. changeFx isn't asked for, so
    // a slot may do without it.
    if (roleFXList.empty() || !std::ranges::all_of(roleFXList, isWhole)) FindSlots();
    for (const RoleFX& slot : roleFXList)
        for (const Handle<SceneObject>& effect : {slot.keepFx, slot.transmitFx, slot.pedestalFx, slot.changeFx})
            SwitchIfThere(effect, false);
}

void MainSceneController::FindSlots() {
    roleFXList.clear();
    // The scene counts from 1 and the list from 0: roleIndex 0 is the pedestal "cj/1".
    for (int number = 1; number <= 3; ++number)
        roleFXList.push_back({.keepFx = Object().Find(Format("cj_FX/{0}/O_HUAN_Choose", number)),
                              .transmitFx = Object().Find(Format("cj_FX/{0}/O_chuansong_Q", number)),
                              .pedestalFx = Object().Find(Format("cj/{0}", number)),
                              .changeFx = Object().Find(Format("cj_FX/{0}/O_XuanRen_ty", number))});
}

MainSceneController::RoleFX MainSceneController::SlotAt(int roleIndex) const {
    if (roleIndex >= 0 && std::cmp_less(roleIndex, roleFXList.size())) return roleFXList[roleIndex];
    TRACE::LogError("MainSceneControl::ChangeRoleFX Error! roleIndex OutRange! index ={0}", roleIndex);
    // With empty handles the callers switch nothing, so they needn't check the index themselves.
    return {};
}

void MainSceneController::ShowChangeFx(int roleIndex) {
    const RoleFX slot = SlotAt(roleIndex);
    // The effect may still be on from the last change, and must go off first to begin again.
    SwitchIfThere(slot.changeFx, false);
    SwitchIfThere(slot.changeFx, true);
}

void MainSceneController::SetKeepFX(int roleIndex, bool show) {
    const RoleFX slot = SlotAt(roleIndex);
    SwitchIfThere(slot.keepFx, show);
    SwitchIfThere(slot.pedestalFx, show);
}

void MainSceneController::ChangeRoleFX(int roleIndex, bool showTransmit) {
    SwitchIfThere(SlotAt(roleIndex).transmitFx, showTransmit);
}

}  // namespace VoView
