#pragma once

#include <cstdint>
#include <functional>
#include <list>
#include <memory>
#include <span>
#include <string_view>

#include "base/update_center.h"
#include "engine/input/handlers.h"
#include "media/audio/players.h"
#include "view/camera/lobby_show.h"
#include "view/hero/box_animation.h"
#include "view/hero/box_effects.h"
#include "view/object/skin_loader.h"

namespace VoView {

// Shows one hero outside a match, below a parent object. It loads a skin's materials and then its model; a new skin
// starts over at any point. A skin with a follower gets a child box, whose model stands at the hero's
// "Follow_Position". Moves, their speed and the shader pass down that chain; effects and sounds don't.
//
// A box lives until Release, or until the object that it was created on is destroyed. After that it ignores all calls.
class RoleBox final : public IDisplayedHero, public IKyUpdate, public std::enable_shared_from_this<RoleBox> {
public:
    static constexpr int chainLimit = 4;  // boxes, because a table may let follow skins form a loop

    static std::shared_ptr<RoleBox> Create(SceneObject* parent);  // null without a parent
    ~RoleBox() override { Reset(); }
    void Release();

    void LoadWithSkinID(uint32_t skinID);
    void LoadWithSkinItemID(uint32_t nSkinItemID);
    void LoadWithSkinScp(const VoScheme::SScpHeroSkin* scp);  // a row without a model keeps the one that is shown
    void ChangeShader(RoleShaderType type);                   // also counts for later models
    void LoadModelDone(SceneObject& model);                   // dresses and moves it; the box calls it for its own

    // A drag turns the parent by `speed` degrees for each pixel, if it began on the parent's collider or nDragUI is 1.
    // At its end the parent springs back to the yaw -initialAngle, and until then drags are ignored.
    void RotateRolebox(DragType type, const PointerEvent& event, float speed, float initialAngle, int nDragUI);
    void SetCapsuleCollider(float radius, float height);
    bool Update() override;

    // The last move that is asked for before the model has come is played then.
    void PlayAnimation(std::string_view name, ESkinAnimType type, bool autoIdle) override;
    void SetDefaultAnimType(ESkinAnimType type, bool autoToIdle);  // each box plays the move that its own skin names
    void SetAnimationSpeed(float value) override;
    void PlayMVPAnimation(const VoScheme::SScpHeroMVPInfo& mvpScp, ESkinAnimType type, bool autoIdle);
    void PlayerMVPAnimationWithID(uint32_t mvpScpID, ESkinAnimType type, bool autoIdle) override;
    void SetRoleBoxBuyState() { m_animation.bBuyState = true; }

    void PlayAudio(uint32_t resId);
    void AddFx(uint32_t resID) { m_effects.AddFx(resID); }
    void AddFx(std::span<const uint32_t> fxAry);
    void ClearFx() { m_effects.ClearFx(); }
    void AddKeepFX(uint32_t resID);
    void RemoveKeepFX(uint32_t resID) { m_effects.RemoveKeepFX(resID); }

    SceneObject* Model() const override { return m_model.Get(); }
    SceneObject* Parent() const override { return mParent.Get(); }
    const std::shared_ptr<const VoScheme::SScpHeroSkin>& SkinScp() const { return m_SkinScp; }
    uint32_t mCurSkinID() const { return m_SkinScp ? m_SkinScp->nID : 0; }
    const std::shared_ptr<RoleBox>& ChildRoleBox() const { return m_ChildRoleBox; }
    std::shared_ptr<RoleBox> ParentRoleBox() const { return m_ParentRoleBox.lock(); }

    Handle<SceneObject> mParent;
    std::function<void()> onLoadModelDone;

private:
    class Keeper;

    static constexpr float m_MaxSpeed = 360;  // degrees a second, for half a turn
    static constexpr float m_MinSpeed = 142;

    RoleBox() = default;

    void Reset();
    void LoadRes(uint32_t resID, std::span<const uint32_t> materialID);
    void LoadFollower(uint32_t skinID);
    void TakeModel(SceneObject& model);
    void ParentModelLoadDone() const;
    int ChainDepth() const;
    bool IsUnderPointer() const;
    void StartSpringBack(float initialAngle);

    Handle<Keeper> m_keeper;  // empty once it is released
    std::shared_ptr<const VoScheme::SScpHeroSkin> m_SkinScp;
    std::shared_ptr<RoleBox> m_ChildRoleBox;
    std::weak_ptr<RoleBox> m_ParentRoleBox;

    std::list<HeroSkinLoader> m_HeroSkinLoader;
    int m_nCurLoadCount = 0;  // the materials that are still to come
    VoMedia::HeldInstance m_model;
    Handle<ObjIdentification> m_ObjIde;
    RoleShaderType m_ShaderType = RoleShaderType::Normal;
    VoMedia::VoComAudioPlayer m_Audio;
    RoleBoxFxCom m_effects;
    RoleBoxAnimationCom m_animation{*this};

    bool m_nRaySelect = false;  // the present drag turns this box
    float m_OldLocalEulerAngle = 0;
    bool m_bRotateRest = false;  // it is springing back
    float m_Angle = 0;           // the degrees of the whole spring-back
    float m_EndAngle = 0;        // and those turned so far
    float m_Dir = 0;
    float m_RotateSpeed = 0;
};

}  // namespace VoView
