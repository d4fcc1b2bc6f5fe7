#pragma once

#include <memory>
#include <vector>

#include "base/events/view_records.h"
#include "base/game/object_types.h"
#include "engine/physics/body.h"
#include "engine/physics/colliders.h"
#include "engine/render/drawable.h"
#include "media/resource/res_reset.h"

namespace VoView {

using namespace VoEngine;

enum class RoleShaderType { Normal = 0, Raster = 1, Fluid = 2, Combat = 3, View = 4, Max };

// On the root of each model: all that changes how it looks. Stealth and glow show only in the Combat mode, whose
// materials are the model's own and take nothing from the skin but its texture. The flash and the time until a corpse
// vanishes go by frames: each frame counts one fixed step, so both take twice as long at 30 frames a second as at 60.
//
// Settings: mRenderers, mLocalFX, mClipAltitude, mHitStartColor, mHitMidColor, mHitEndColor, mHitDuration,
// RagdollRigidbody, RagdollHideObj, CombatHideObj, mEnemyMaterial.
class ObjIdentification final : public Component, public VoMedia::IVoResReset {
public:
    enum class RenderingMode { Opaque = 0, Fade = 1 };
    static void setMaterialRenderingMode(Material& material, RenderingMode blendMode);

    void SetVisible(bool isVisible);
    void ResReset() override;
    void SetObjType(ObjType type);

    void SetDefaultSkin();
    void SetSkin(const std::shared_ptr<Material>& material, int index);
    // For a hero of the other side, until the next SetDefaultSkin: the first renderer wears mEnemyMaterial, if there
    // is one, in place of any skin.
    void ShowAsEnemy();
    void ChangeShader(RoleShaderType type);
    void ReleaseCombatMaterials() { m_CombatMaterials.clear(); }

    void ViewStealth();
    void ViewDefault();
    void GrowEffect(const SGrowEffectContext& context);
    void ViewHit() { m_bHit = true; }
    void ExitHitStatus();
    void ViewDeath(bool bStart, const Vector3& forceDir);

    void Declare(Settings& settings) override;

    float mClipAltitude = 4;
    std::vector<Handle<SceneObject>> mLocalFX;  // effects that are hidden with the model

private:
    enum class EHitStatus { None, Start, Run1, Run2, End };

    void OnWake() override;
    void OnFrame() override;

    template <class MaterialAt>
    void Wear(MaterialAt materialAt);
    template <class Change>
    void ChangeMaterials(Change change);
    std::shared_ptr<Material> MaterialBySkin(size_t index) const;
    void EnterCombat();
    void ShowPlain();
    void SetFlash(const Color& color);
    void RunFlash();

    std::vector<Handle<Renderer>> mRenderers;
    Color mHitStartColor{0.8549f, 0.8549f, 0.8549f, 1};
    Color mHitMidColor{0.7294f, 0.7294f, 0.7294f, 1};
    Color mHitEndColor{0, 0, 0, 1};
    float mHitDuration = 0.3f;
    std::vector<Handle<VoEngine::Body>> RagdollRigidbody;  // those that the force of a death pushes
    std::vector<Handle<SceneObject>> RagdollHideObj;
    std::vector<Handle<SceneObject>> CombatHideObj;
    std::shared_ptr<Material> mEnemyMaterial;

    // One for each renderer.
    std::vector<std::shared_ptr<Material>> m_DefaultMaterials;
    std::vector<std::shared_ptr<Material>> m_SkinMaterials;
    std::vector<std::shared_ptr<Material>> m_CombatMaterials;
    bool m_UseSkin = false;
    bool m_isEnemy = false;
    RoleShaderType m_CurRoleShaderType = RoleShaderType::Normal;

    bool m_bHit = false;
    EHitStatus m_HitStatus = EHitStatus::None;
    float m_HitTime = 0;
    bool m_bIsCurVisible = true;
    bool m_bIsDeath = false;
    int32_t m_nDeathTimePass = 0;  // milliseconds
    std::vector<Handle<Collider>> m_RagdollCollider;
    std::vector<Handle<VoEngine::Body>> m_RagdollRigidbody;
};

// Makes the meshes of the active objects on the model and below ignore the shadows that projectors throw.
void CloseReceiveShadows(SceneObject& model);

}  // namespace VoView
