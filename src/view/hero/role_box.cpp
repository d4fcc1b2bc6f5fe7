/*
 * Builds a hero from his skin's row, then passes moves, sounds, effects and drags on to him.
 * LoadRes waits for the materials and loads the model, TakeModel puts that on the stage, and
 * LoadModelDone hands it to the skin loaders, sounds, effects and moves. Boxes form a chain
 * through m_ChildRoleBox, with a weak link back to the leader, and a follower is created on the
 * same parent as his leader. When a drag has turned the parent, Update brings it back frame by
 * frame.
 */
#include "view/hero/role_box.h"

#include <algorithm>
#include <cmath>
#include <utility>
#include <vector>

#include "base/log.h"
#include "engine/input/input.h"
#include "scheme/lobby/items.h"
#include "scheme/manager.h"
#include "view/hero/stage_layer.h"

namespace VoView {

using namespace VoScheme;

// Owns the boxes that were created on its object, so that a hero stays though a script forgets his box.
class RoleBox::Keeper final : public Component {
public:
    std::vector<std::shared_ptr<RoleBox>> boxes;

private:
    void OnDestroy() override {
        // Release erases its box from this list, so the loop runs over a list that was taken out
        // first; erasing during the loop would spoil its iterators.
        for (const std::shared_ptr<RoleBox>& box : std::exchange(boxes, {}))
            box->Release();
    }
};

std::shared_ptr<RoleBox> RoleBox::Create(SceneObject* parent) {
    if (!parent) return nullptr;
    std::shared_ptr<RoleBox> box(new RoleBox);
    box->mParent = parent;
    box->m_keeper = parent->GetOrAdd<Keeper>();
    box->m_keeper->boxes.push_back(box);
    UpdateCenter::Instance().Push(*box, "RoleBox");
    return box;
}

void RoleBox::Release() {
    // The keeper may hold the last reference, so this one keeps the box alive until the function
    // has ended.
    const std::shared_ptr<RoleBox> self = shared_from_this();
    if (m_ChildRoleBox) std::exchange(m_ChildRoleBox, nullptr)->Release();
    Reset();
    m_effects.OnRelease();
    mParent = nullptr;
    UpdateCenter::Instance().Pop(*this);
    if (const Handle<Keeper> keeper = std::exchange(m_keeper, nullptr)) std::erase(keeper->boxes, self);
}

// What hangs on the model goes back to its pool before the model does.
void RoleBox::Reset() {
    if (m_ChildRoleBox) m_ChildRoleBox->Reset();
    m_animation.OnReset();
    m_effects.OnReset();
    m_Audio.Release();
    if (m_ObjIde) std::exchange(m_ObjIde, nullptr)->ChangeShader(RoleShaderType::Normal);
    m_model.Release();
    m_HeroSkinLoader.clear();
    m_nCurLoadCount = 0;
}

// ---- Loading

void RoleBox::LoadWithSkinID(uint32_t skinID) {
    // An unknown skin clears the row, so mCurSkinID gives 0, but the model that is shown stays.
    if (const SScpHeroSkin* row = Scp<SchemeHeroSkin>().Get(skinID)) return LoadWithSkinScp(row);
    m_SkinScp = nullptr;
    TRACE::LogError("RoleBox::LoadWithSkinID 没有找到对应的皮肤配置，配置ID为{0}", skinID);
}

void RoleBox::LoadWithSkinItemID(uint32_t nSkinItemID) {
    if (const SScpItem* item = Scp<SchemeItem>().Get(nSkinItemID)) return LoadWithSkinID(item->nSkinID());
    TRACE::LogError("RoleBox::LoadWithSkinItemID 没有找到对应的物品配置，配置ID为{0}", nSkinItemID);
}

void RoleBox::LoadWithSkinScp(const SScpHeroSkin* scp) {
    if (!scp || !m_keeper) return;
    m_SkinScp = std::make_shared<SScpHeroSkin>(*scp);
    LoadRes(m_SkinScp->nModelID, m_SkinScp->nMaterialID);
    // The follower comes second because the Reset in LoadRes also resets the child box and would
    // throw away a load that it had just begun.
    LoadFollower(m_SkinScp->nFollowSkinID);
}

void RoleBox::LoadRes(uint32_t resID, std::span<const uint32_t> materialID) {
    if (resID == 0) return;
    Reset();
    // Runs after each material and once after the loop. With the materials {0, 12, 15} the count
    // rises to 2; if both arrive later, the first callback leaves 1 and does nothing, and the
    // second reaches 0 and asks for the model.
    const auto loadModelIfDressed = [this, resID] {
        if (m_nCurLoadCount == 0) m_model.Load(resID, [this](SceneObject& model) { TakeModel(model); });
    };
    for (size_t index = 0; index < materialID.size(); ++index) {
        // An empty slot isn't waited for, but it still counts in the index, so the materials after
        // it keep their places.
        if (materialID[index] == 0) continue;
        ++m_nCurLoadCount;
        m_HeroSkinLoader.emplace_back().StartLoadSkin(materialID[index], static_cast<int>(index),
                                                      [this, loadModelIfDressed] {
                                                          --m_nCurLoadCount;
                                                          loadModelIfDressed();
                                                      });
    }
    // Starts the model at once for a skin without materials. While some are still on their way the
    // count is above 0 and this does nothing.
    loadModelIfDressed();
}

void RoleBox::LoadFollower(uint32_t skinID) {
    if (skinID == 0) {
        if (m_ChildRoleBox) std::exchange(m_ChildRoleBox, nullptr)->Release();
        return;
    }
    // The first box has the depth 1 and his follower 2, so with a limit of 4 the fourth box
    // refuses a follower. That ends a loop of follow skins.
    if (ChainDepth() >= chainLimit)
        return TRACE::LogError("RoleBox::LoadWithSkinScp too many follow skins in a row, skin ID={0}", skinID);
    // A child that was released on its own has no keeper and would ignore the load, so it is
    // replaced.
    if (!m_ChildRoleBox || !m_ChildRoleBox->m_keeper) m_ChildRoleBox = Create(mParent.Get());
    if (!m_ChildRoleBox) return;
    // The link must be set before the load, because the child counts its depth through it when its
    // own skin names a follower.
    m_ChildRoleBox->m_ParentRoleBox = weak_from_this();
    m_ChildRoleBox->LoadWithSkinID(skinID);
}

int RoleBox::ChainDepth() const {
    const std::shared_ptr<RoleBox> leader = ParentRoleBox();
    return leader ? leader->ChainDepth() + 1 : 1;
}

void RoleBox::TakeModel(SceneObject& model) {
    // The parent may have been destroyed while the model was loading.
    if (!mParent) return m_model.Release();
    ShowOnStage(model, *mParent);
    ParentModelLoadDone();
    m_ObjIde = model.Get<ObjIdentification>();
    if (m_ObjIde) {
        m_ObjIde->SetDefaultSkin();
        // Reset put the old model back to the normal shader; the chosen type is kept in
        // m_ShaderType and applied again here.
        m_ObjIde->ChangeShader(m_ShaderType);
    } else {
        TRACE::LogError("RoleBoxViewCom:: Not Find ObjIdentification!");
    }
    LoadModelDone(model);
}

void RoleBox::LoadModelDone(SceneObject& model) {
    if (!m_keeper) return;
    for (HeroSkinLoader& loader : m_HeroSkinLoader)
        loader.SetObjIdentification(model.Get<ObjIdentification>());
    m_Audio.Initial(&model, /*audioFree=*/false);
    m_effects.LoadModelDone(model);
    m_animation.LoadModelDone(model);
    // A follower whose model came first found no leader's model to stand at, so he is placed now.
    if (m_ChildRoleBox) m_ChildRoleBox->ParentModelLoadDone();
    // Comes last, so that a listener finds the model already handed to the effects and moves.
    if (onLoadModelDone) onLoadModelDone();
}

// It is called for a follower's model and for his leader's, and acts for whichever comes last.
void RoleBox::ParentModelLoadDone() const {
    const std::shared_ptr<RoleBox> leader = ParentRoleBox();
    if (!leader || !leader->Model() || !Model()) return;
    const SceneObject* place = leader->Model()->Find("Follow_Position");
    if (!place) return TRACE::LogError("RoleBox::RoleBoxViewCom::OnEventExecute  没有找到子节点Follow_Position");
    Model()->SetLocalPosition(place->LocalPosition());
}

void RoleBox::ChangeShader(RoleShaderType type) {
    if (std::exchange(m_ShaderType, type) != type && m_ObjIde) m_ObjIde->ChangeShader(type);
    if (m_ChildRoleBox) m_ChildRoleBox->ChangeShader(type);
}

// ---- Turning

void RoleBox::SetCapsuleCollider(float radius, float height) {
    if (!mParent) return;
    auto& capsule = mParent->GetOrAdd<CapsuleCollider>();
    capsule.mRadius = radius;
    capsule.mHeight = height;
    // The centre lies at half the height, so the capsule stands on the parent's origin: a height
    // of 2 gives a centre at 1.
    capsule.mCenter = {0, height * 0.5f, 0};
}

void RoleBox::RotateRolebox(DragType type, const PointerEvent& event, float speed, float initialAngle, int nDragUI) {
    if (m_bRotateRest || !mParent) return;
    if (type == DragType::Begin) {
        if (nDragUI == 1 || IsUnderPointer()) m_nRaySelect = true;
        // Noted even if the drag missed the hero. The yaw is then unchanged at the end, and no
        // spring-back starts.
        m_OldLocalEulerAngle = mParent->LocalEuler().y;
    } else if (type == DragType::End) {
        m_nRaySelect = false;
        if (mParent->LocalEuler().y != m_OldLocalEulerAngle) StartSpringBack(initialAngle);
    }
    // A drag to the right lowers the yaw: 10 pixels at a speed of 0.5 turn the parent by -5
    // degrees.
    if (m_nRaySelect) mParent->Rotate({0, -event.delta.x * speed, 0});
}

bool RoleBox::IsUnderPointer() const {
    const SceneObject* hit = ColliderUnderPointer();
    return hit && hit->Name() == mParent->Name();
}

// Picks the direction by the half in which the yaw lies. With an initialAngle of 30, a yaw of 90
// gives the turn -(90 + 30) = -120, and a yaw of 300 gives 360 - 300 - 30 = 30; both end at -30.
// The speed grows with the way: about 287 degrees a second for the 120 and 178 for the 30.
void RoleBox::StartSpringBack(float initialAngle) {
    float yaw = mParent->LocalEuler().y;
    if (yaw < 0) yaw += 360;
    const float rest = std::abs(initialAngle > 180 ? 360 - initialAngle : initialAngle);
    const float turn = yaw > 180 ? 360 - yaw - rest : -(yaw + rest);
    m_Angle = std::abs(turn);
    m_Dir = turn > 0 ? 1 : -1;
    m_RotateSpeed = m_MinSpeed + m_Angle * (m_MaxSpeed - m_MinSpeed) / 180;
    m_bRotateRest = true;
    m_OldLocalEulerAngle = 0;
}

bool RoleBox::Update() {
    if (!m_bRotateRest || !mParent) return true;
    // The last step is cut to what is left, so a long frame can't carry the parent past its rest.
    const float step = std::min(m_RotateSpeed * FrameTime::deltaTime, m_Angle - m_EndAngle);
    m_EndAngle += step;
    mParent->Rotate({0, m_Dir * step, 0}, Space::World);
    if (m_EndAngle >= m_Angle) {
        m_Angle = m_EndAngle = m_Dir = 0;
        m_bRotateRest = false;
    }
    if (m_ChildRoleBox) m_ChildRoleBox->Update();
    return true;
}

// ---- Moves, effects and sounds

void RoleBox::PlayAnimation(std::string_view name, ESkinAnimType type, bool autoIdle) {
    m_animation.PlayAnimation(name, type, autoIdle);
    if (m_ChildRoleBox) m_ChildRoleBox->PlayAnimation(name, type, autoIdle);
}

void RoleBox::SetDefaultAnimType(ESkinAnimType type, bool autoToIdle) {
    if (!m_SkinScp) return TRACE::LogError("RoleBox::SetDefaultAnimType 请先设置皮肤数据");
    // This also reaches the follower with the leader's move. The call after it replaces that with
    // the move of the follower's own skin, so the order matters.
    PlayAnimation(m_SkinScp->szAnims.at(type), type, autoToIdle);
    if (m_ChildRoleBox) m_ChildRoleBox->SetDefaultAnimType(type, autoToIdle);
}

void RoleBox::SetAnimationSpeed(float value) {
    m_animation.SetAnimationSpeed(value);
    if (m_ChildRoleBox) m_ChildRoleBox->SetAnimationSpeed(value);
}

void RoleBox::PlayMVPAnimation(const SScpHeroMVPInfo& mvpScp, ESkinAnimType type, bool autoIdle) {
    ClearFx();
    // Set before the move starts, since the events of the move look up their effects and sounds in
    // it.
    m_animation.mHeroMVPInfo = mvpScp;
    PlayAnimation(mvpScp.sAnimationName, type, autoIdle);
    m_Audio.Clear();
    // Without a row of his own the follower keeps the leader's move, which PlayAnimation has
    // passed down to him.
    if (m_ChildRoleBox && mvpScp.nFollowInfoID != 0)
        m_ChildRoleBox->PlayerMVPAnimationWithID(mvpScp.nFollowInfoID, type, autoIdle);
}

void RoleBox::PlayerMVPAnimationWithID(uint32_t mvpScpID, ESkinAnimType type, bool autoIdle) {
    if (const SScpHeroMVPInfo* row = Scp<SchemeHeroMVPInfo>().Get(mvpScpID)) PlayMVPAnimation(*row, type, autoIdle);
}

void RoleBox::PlayAudio(uint32_t resId) {
    if (Model()) m_Audio.Play(resId, /*oneShot=*/false);
}

void RoleBox::AddFx(std::span<const uint32_t> fxAry) {
    for (const uint32_t resID : fxAry)
        AddFx(resID);
}

void RoleBox::AddKeepFX(uint32_t resID) {
    if (mParent) m_effects.AddKeepFX(resID, mParent);
}

}  // namespace VoView
