/*
 * Keeps scene effects in a map by serial number, from the request to their end. AddFX stores an
 * entry and starts a load whose callbacks carry the number; success leads to Show, which adopts,
 * places and activates the effect, and failure erases the entry. SetFX joins at the adoption step.
 * Adoption writes the number into the effect, so that its release callback can find the entry to
 * erase.
 */
#include "view/scene/scene_effects.h"

#include <utility>

#include "engine/render/camera.h"

namespace VoView {

void SceneEffects::AddFX(uint32_t nSerialNumber, uint32_t nResID, const Vector3& pos, const Vector3& dir) {
    if (nResID == 0) return;
    // The entry must exist before Load is called, because Show and Adopt reach it with at(), which
    // throws for a missing number.
    SceneFX& entry = m_FXList[nSerialNumber] = {std::make_unique<VoMedia::HeldInstance>(), pos};
    entry.held->Load(
        nResID, [this, nSerialNumber, dir](SceneObject&) { Show(nSerialNumber, dir); },
        [this, nSerialNumber] { ClearFX(nSerialNumber); });
}

void SceneEffects::SetFX(uint32_t nSerialNumber, std::unique_ptr<VoMedia::HeldInstance> effect) {
    m_FXList[nSerialNumber] = {std::move(effect), {}};
    Adopt(nSerialNumber);
}

void SceneEffects::SetPosition(uint32_t nSerialNumber, const Vector3& position) {
    const auto found = m_FXList.find(nSerialNumber);
    if (found == m_FXList.end()) return;
    found->second.position = position;
    if (SceneObject* instance = found->second.held->Get()) instance->SetPosition(position);
}

// Returns null, and forgets the entry, if what has come is no effect.
KyParticleMono* SceneEffects::Adopt(uint32_t nSerialNumber) {
    KyParticleMono* effect = ExpectEffect(*m_FXList.at(nSerialNumber).held);
    if (!effect) {
        ClearFX(nSerialNumber);
        return nullptr;
    }
    effect->mSerialNumber = nSerialNumber;
    effect->SetCallback(this);
    return effect;
}

void SceneEffects::Show(uint32_t nSerialNumber, const Vector3& dir) {
    const KyParticleMono* effect = Adopt(nSerialNumber);
    if (!effect) return;
    // Read from the entry and not captured by the callback, since SetPosition may have changed it
    // during loading.
    const Vector3 position = m_FXList.at(nSerialNumber).position;
    const Camera* camera = Camera::Main();
    const Vector3 toCamera = camera ? camera->Object().Position() - position : Vector3{};
    SceneObject& instance = effect->Object();
    instance.SetPosition(position);
    instance.SetLocalScale({1, 1, 1});
    instance.SetRotation(LookRotation(effect->lookCamera ? Flattened(toCamera) : dir));
    instance.SetActive(true);
}

}  // namespace VoView
