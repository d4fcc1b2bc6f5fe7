/*
 * Changes the look of a model through the materials on its renderers, and turns its ragdoll on and
 * off. The default, skin and combat materials share their index with mRenderers. OnWake must have
 * stored the defaults before a skin or another material can be worn. ChangeShader picks which set
 * is worn, while stealth and glow work only on the combat set. OnFrame hides a dead model after a
 * time and runs the flash of a hit.
 */
#include "view/object/model_look.h"

#include "base/log.h"
#include "engine/assets/settings.h"
#include "engine/engine.h"
#include "engine/render/mesh_renderer.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"

namespace VoView {

namespace {

constexpr const char* glowKeyword = "AFT_CHARACTER_GROW";

void SetAllActive(const std::vector<Handle<SceneObject>>& objects, bool isActive) {
    for (const Handle<SceneObject>& object : objects)
        if (object) object->SetActive(isActive);
}

void SetGlow(Material& material, const Color& color, float power, float intensity) {
    material.mKeywords.Set(glowKeyword, true);
    material.SetColor("_GrowColor", color);
    material.SetFloat("_GrowPower", power);
    material.SetFloat("_GrowIntensity", intensity);
}

}  // namespace

void ObjIdentification::Declare(Settings& settings) {
    settings.Add("mRenderers", mRenderers);
    settings.Add("mLocalFX", mLocalFX);
    settings.Add("mClipAltitude", mClipAltitude);
    settings.Add("mHitStartColor", mHitStartColor);
    settings.Add("mHitMidColor", mHitMidColor);
    settings.Add("mHitEndColor", mHitEndColor);
    // The lower limit keeps the duration off zero, as RunFlash divides by it.
    settings.Add("mHitDuration", mHitDuration, Within{0.01, 60});
    settings.Add("RagdollRigidbody", RagdollRigidbody);
    settings.Add("RagdollHideObj", RagdollHideObj);
    settings.Add("CombatHideObj", CombatHideObj);
    settings.Add("mEnemyMaterial", mEnemyMaterial);
}

// Not at the start: a view activates the model and gives it its skin in one go.
void ObjIdentification::OnWake() {
    // A missing renderer still gets an entry, so that the indices of all lists agree.
    for (const Handle<Renderer>& renderer : mRenderers)
        m_DefaultMaterials.push_back(renderer ? renderer->OwnMaterial() : nullptr);
    m_SkinMaterials.resize(mRenderers.size());
}

void ObjIdentification::SetVisible(bool isVisible) {
    m_bIsCurVisible = isVisible;
    for (const Handle<Renderer>& renderer : mRenderers)
        if (renderer) renderer->SetEnabled(isVisible);
    for (const Handle<SceneObject>& effect : mLocalFX) {
        if (!effect) continue;
        // Includes inactive parts, so that one switched on later doesn't show on a hidden model.
        for (Renderer* renderer : effect->GetAllBelow<Renderer>(Inactive::Include))
            renderer->SetEnabled(isVisible);
    }
}

void ObjIdentification::ResReset() {
    if (!m_bIsCurVisible) SetVisible(true);
}

void ObjIdentification::SetObjType(ObjType type) {
    if (type != ObjType::Role) return;
    // Emptied first, so that a second call doesn't list the same parts twice. Until ViewDeath
    // starts the ragdoll, its colliders are off and its bodies kinematic.
    m_RagdollCollider.clear();
    m_RagdollRigidbody.clear();
    for (Collider* collider : Object().GetAllBelow<Collider>())
        m_RagdollCollider.emplace_back(collider)->SetEnabled(false);
    for (Body* body : Object().GetAllBelow<Body>())
        m_RagdollRigidbody.emplace_back(body)->SetKinematic(true);
}

// ---- Materials

// Before the model has woken there are no default materials, and nothing changes.
template <class MaterialAt>
void ObjIdentification::Wear(MaterialAt materialAt) {
    for (size_t index = 0; index < m_DefaultMaterials.size(); ++index)
        if (mRenderers[index]) mRenderers[index]->SetMaterial(materialAt(index));
}

template <class Change>
void ObjIdentification::ChangeMaterials(Change change) {
    // The change goes to the renderer's own material, so other models that share the same one keep
    // their look.
    for (const Handle<Renderer>& renderer : mRenderers)
        if (renderer && renderer->SharedMaterial()) change(*renderer->OwnMaterial());
}

std::shared_ptr<Material> ObjIdentification::MaterialBySkin(size_t index) const {
    // The enemy material goes before any skin, but only on the first renderer. The others wear
    // their skin if one is in use and set for that index, or else their default.
    if (m_isEnemy && mEnemyMaterial && index == 0) return mEnemyMaterial;
    return m_UseSkin && m_SkinMaterials[index] ? m_SkinMaterials[index] : m_DefaultMaterials[index];
}

void ObjIdentification::SetDefaultSkin() {
    m_UseSkin = m_isEnemy = false;
    // Set directly and not through ChangeShader, which would do nothing if the type were Normal
    // already.
    m_CurRoleShaderType = RoleShaderType::Normal;
    Wear([this](size_t index) { return m_DefaultMaterials[index]; });
    std::ranges::fill(m_SkinMaterials, nullptr);
}

void ObjIdentification::SetSkin(const std::shared_ptr<Material>& material, int index) {
    // The list is empty until OnWake has sized it, so a skin that comes earlier is ignored.
    if (m_SkinMaterials.empty() || !material) return;
    if (index < 0 || index >= std::ssize(m_SkinMaterials))
        return TRACE::LogError("ObjIdentification::SetSkin 设置皮肤失败，请检测模型mRenderers设置和皮肤设置");
    for (const char* map : {"_BumpMap", "_MetallicGlossMap"}) {
        // Where the skin's shader knows the map but has no texture for it, the default's is lent.
        // This writes into the material that was passed in, not into a copy.
        if (m_DefaultMaterials[index] && material->HasProperty(map) && !material->GetTexture(map))
            material->SetTexture(map, m_DefaultMaterials[index]->GetTexture(map));
    }
    m_UseSkin = true;
    m_SkinMaterials[index] = material;
    // In any other look the skin is only stored. It is put on at the next change to Normal or
    // View.
    if (m_CurRoleShaderType == RoleShaderType::Normal && mRenderers[index])
        mRenderers[index]->SetMaterial(MaterialBySkin(index));
}

void ObjIdentification::ShowAsEnemy() {
    m_isEnemy = true;
    if (m_CurRoleShaderType == RoleShaderType::Normal) Wear([this](size_t index) { return MaterialBySkin(index); });
}

void ObjIdentification::ChangeShader(RoleShaderType type) {
    // Stores the new type and leaves if it was already the present one, so asking twice for a look
    // has no further effect.
    if (std::exchange(m_CurRoleShaderType, type) == type) return;
    if (type == RoleShaderType::Normal || type == RoleShaderType::View)
        Wear([this](size_t index) { return MaterialBySkin(index); });
    if (type == RoleShaderType::View) SetAllActive(CombatHideObj, true);
    if (type == RoleShaderType::Combat) EnterCombat();
    if (type == RoleShaderType::Raster || type == RoleShaderType::Fluid) {
        const char* name = type == RoleShaderType::Raster ? "Materials/TY_Choose" : "Materials/fangxing";
        // If the asset is not found, the renderers keep what they wear, though the new type is
        // already stored.
        if (auto look = Engine::Instance().FindAsset<Material>(name)) Wear([&](size_t) { return look; });
    }
}

void ObjIdentification::EnterCombat() {
    // Begins where the list ends, so the materials are made once: with three renderers the first
    // call makes 0 to 2, and the next starts at 3 and makes none. They keep the main texture that
    // was worn at that time.
    for (size_t index = m_CombatMaterials.size(); index < m_DefaultMaterials.size(); ++index) {
        auto material = std::make_shared<Material>(Engine::Instance().FindAsset<Shader>("Ky/Diffuse"));
        if (const auto skin = MaterialBySkin(index)) material->SetMainTexture(skin->MainTexture());
        // The renderer's own copy is what later changes reach, so that is the one to keep.
        if (mRenderers[index]) {
            mRenderers[index]->SetMaterial(material);
            material = mRenderers[index]->OwnMaterial();
        }
        m_CombatMaterials.push_back(material);
    }
    Wear([this](size_t index) { return m_CombatMaterials[index]; });
    // Must follow Wear, as it changes the materials that are on the renderers. It also clears
    // stealth or glow that the kept materials still have from an earlier fight.
    ShowPlain();
    SetAllActive(CombatHideObj, false);
}

void ObjIdentification::setMaterialRenderingMode(Material& material, RenderingMode blendMode) {
    const bool fades = blendMode == RenderingMode::Fade;
    material.mRenderType = fades ? "Transparent" : "";
    // Fade mixes by alpha: at 0.25 a pixel is a quarter model and three quarters background.
    // Otherwise the model's colour replaces what is behind it, and depth is written.
    material.SetFloat("_SrcBlend", static_cast<float>(fades ? BlendFactor::SrcAlpha : BlendFactor::One));
    material.SetFloat("_DstBlend", static_cast<float>(fades ? BlendFactor::OneMinusSrcAlpha : BlendFactor::Zero));
    material.SetFloat("_ZWrite", fades ? 0 : 1);
    material.mKeywords.Set("_ALPHATEST_ON", false);
    material.mKeywords.Set("_ALPHABLEND_ON", fades);
    material.mQueue = fades ? RenderQueue::transparent : -1;
}

// ---- Looks

void ObjIdentification::ShowPlain() {
    ChangeMaterials([](Material& material) {
        setMaterialRenderingMode(material, RenderingMode::Opaque);
        material.SetColor("_Color", {1, 1, 1, 1});
        material.SetFloat("_Cull", 0);
        material.mKeywords.Set(glowKeyword, false);
    });
    SetFlash({});
}

void ObjIdentification::ViewStealth() {
    // The dead don't take on this look, and only the combat materials are made for it.
    if (m_bIsDeath || m_CurRoleShaderType != RoleShaderType::Combat) return;
    ChangeMaterials([](Material& material) {
        setMaterialRenderingMode(material, RenderingMode::Fade);
        material.SetColor("_Color", {1, 1, 1, 0});
        material.SetFloat("_Cull", 2);
        SetGlow(material, {0, 1, 1, 1}, 1.7f, 0.84f);
    });
    SetFlash({});
}

void ObjIdentification::ViewDefault() {
    // Ends the death mark in every look, which also stops the count in OnFrame. The ragdoll is
    // left to ViewDeath.
    m_bIsDeath = false;
    if (m_CurRoleShaderType == RoleShaderType::Combat) ShowPlain();
}

void ObjIdentification::GrowEffect(const SGrowEffectContext& context) {
    if (m_CurRoleShaderType != RoleShaderType::Combat) return;
    ChangeMaterials([&](Material& material) {
        // Switched off first, so without bAdd the glow just ends, and with it the new values take
        // the place of the old.
        material.mKeywords.Set(glowKeyword, false);
        if (context.bAdd) SetGlow(material, context.mGrowColor, context.fGrowPower, context.fGrowIntensity);
    });
}

void ObjIdentification::ViewDeath(bool bStart, const Vector3& forceDir) {
    m_bIsDeath = bStart;
    m_nDeathTimePass = 0;
    // OnFrame may have hidden the model in the meantime.
    if (!bStart) SetVisible(true);
    // The bodies must stop being kinematic before the force is added, since a kinematic body
    // doesn't respond to forces.
    for (const Handle<Body>& body : m_RagdollRigidbody)
        if (body) body->SetKinematic(!bStart);
    for (const Handle<Body>& body : RagdollRigidbody)
        if (body && bStart) body->AddForce(forceDir);
    for (const Handle<Collider>& collider : m_RagdollCollider)
        if (collider) collider->SetEnabled(bStart);
    SetAllActive(RagdollHideObj, !bStart);
}

void ObjIdentification::OnFrame() {
    if (m_bIsDeath) {
        // Counted in whole milliseconds, rounded up: a step of 0.0167 s adds 17.
        m_nDeathTimePass += CeilToInt(FrameTime::fixedDeltaTime * 1000);
        if (m_bIsCurVisible &&
            m_nDeathTimePass > VoScheme::Scp<VoScheme::SchemeClient>().mScpClient.nDeathHideModelTime)
            SetVisible(false);
    }
    if (m_bHit) RunFlash();
}

void ObjIdentification::RunFlash() {
    // Moves on to the next status, so the order of the EHitStatus values is the order of the
    // flash.
    const auto goOn = [this] {
        m_HitStatus = static_cast<EHitStatus>(static_cast<int>(m_HitStatus) + 1);
        m_HitTime = 0;
    };
    if (m_HitStatus == EHitStatus::End) return ExitHitStatus();
    if (m_HitStatus == EHitStatus::Start) SetFlash(mHitStartColor);
    m_HitTime += FrameTime::fixedDeltaTime;
    // Each of the two runs takes half of mHitDuration. With 0.4 s a run lasts 0.2 s, and after 0.1
    // s of it the share is 0.1 * 2 / 0.4 = 0.5. A frame beyond the half only moves on, so the
    // share never exceeds 1.
    if (m_HitStatus < EHitStatus::Run1 || m_HitTime > mHitDuration / 2) return goOn();
    const float share = m_HitTime * 2 / mHitDuration;
    SetFlash(m_HitStatus == EHitStatus::Run1 ? Lerp(mHitStartColor, mHitMidColor, share)
                                             : Lerp(mHitMidColor, mHitEndColor, share));
}

void ObjIdentification::ExitHitStatus() {
    m_HitStatus = EHitStatus::None;
    m_bHit = false;
    SetFlash({});
}

void ObjIdentification::SetFlash(const Color& color) {
    static const ShaderName flashColor("_FlashColor");
    ChangeMaterials([&](Material& material) { material.SetColor(flashColor, color); });
}

void CloseReceiveShadows(SceneObject& model) {
    for (MeshRenderer* renderer : model.GetAllBelow<MeshRenderer>())
        renderer->mReceivesShadows = false;
}

}  // namespace VoView
