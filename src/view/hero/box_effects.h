#pragma once

#include <cstdint>
#include <map>

#include "media/resource/held.h"
#include "view/effect/mount_point.h"

namespace VoView {

// The effects of a RoleBox. A plain one hangs on the model, at its first mount point or else at the root, and runs at
// most once at a time; without a model it is ignored. A kept one hangs below the box's parent at the scale 0, and
// outlasts moves and skins.
class RoleBoxFxCom {
public:
    void LoadModelDone(SceneObject& model) { m_model = model; }
    void OnReset();
    void OnRelease();

    void AddFx(uint32_t resID);
    void ClearFx() { m_LoadDoneFx.clear(); }
    void AddKeepFX(uint32_t resID, const Handle<SceneObject>& parent);
    void RemoveKeepFX(uint32_t resID);

private:
    Handle<SceneObject> m_model;
    std::map<uint32_t, VoMedia::HeldInstance> m_LoadDoneFx;  // an entry holds nothing once its effect has ended
    std::map<uint32_t, VoMedia::HeldInstance> m_KeepFXList;
};

SceneObject* FindMountPoint(SceneObject& model, MountPoint point);  // the first, or null

}  // namespace VoView
