/*
 * Loads the effects of a box and puts them on the stage. Plain effects are dropped whenever the
 * model is reset, while kept ones stay until they are removed one by one or the box is released.
 */
#include "view/hero/box_effects.h"

#include "view/effect/timed_effect.h"
#include "view/hero/stage_layer.h"

namespace VoView {

SceneObject* FindMountPoint(SceneObject& model, MountPoint point) {
    for (const KyMountPoint* mount : model.GetAllBelow<KyMountPoint>(Inactive::Include))
        if (mount->mMountPoint == point) return &mount->Object();
    return nullptr;
}

void RoleBoxFxCom::OnReset() {
    ClearFx();
    m_model = nullptr;
}

void RoleBoxFxCom::OnRelease() {
    OnReset();
    // RemoveKeepFX erases the entry, so the loop takes the first one afresh each time instead of
    // holding an iterator.
    while (!m_KeepFXList.empty())
        RemoveKeepFX(m_KeepFXList.begin()->first);
}

void RoleBoxFxCom::AddFx(uint32_t resID) {
    if (resID == 0 || !m_model) return;
    VoMedia::HeldInstance& held = m_LoadDoneFx[resID];
    // An entry outlives its effect, so a known resID alone doesn't block a restart; only a running
    // load or a present instance does.
    if (held.IsLoading() || held.Get()) return;
    // Entries of a std::map stay in place when others are added, so the callback can keep this
    // reference.
    held.Load(resID, [this, &held](SceneObject& instance) {
        const KyParticleMono* effect = ExpectEffect(held);
        if (!effect || !m_model) return held.Release();
        SceneObject* mount = effect->mMountPoint.empty() ? nullptr : FindMountPoint(*m_model, effect->mMountPoint[0]);
        ShowOnStage(instance, mount ? *mount : *m_model);
    });
}

void RoleBoxFxCom::AddKeepFX(uint32_t resID, const Handle<SceneObject>& parent) {
    const auto [entry, isNew] = m_KeepFXList.try_emplace(resID);
    if (!isNew) return;
    entry->second.Load(resID, [parent](SceneObject& instance) {
        if (!parent) return;
        ShowOnStage(instance, *parent);
        instance.SetLocalScale({});
    });
}

void RoleBoxFxCom::RemoveKeepFX(uint32_t resID) {
    const auto entry = m_KeepFXList.find(resID);
    if (entry == m_KeepFXList.end()) return;
    if (SceneObject* instance = entry->second.Get()) instance->Destroy();
    m_KeepFXList.erase(entry);
}

}  // namespace VoView
