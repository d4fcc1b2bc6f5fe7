// Heroes on show outside a match, their stages, and the lobby's scenes.

#include <lua.h>

#include "app/lua/bindings/bindings.h"
#include "ui/models/hero_stage.h"
#include "ui/models/model_relays.h"
#include "view/hero/role_box.h"
#include "view/hero/small_stage.h"
#include "view/lobby/box_reveal.h"
#include "view/lobby/pedestals.h"

namespace VoApp {

namespace {

using namespace VoUI;
using namespace VoView;

// It takes one id or a list.
void AddFxToRoleBox(Lua::Caller caller, RoleBox& box) {
    // Index 2 is the first argument after the box itself. AddFx({3, 7}) hands over both ids in one
    // vector, and AddFx(5) hands over 5. A missing id is not refused here but goes on as 0, so the
    // box still gets its AddFx call.
    if (lua_istable(caller.L, 2))
        box.AddFx(Lua::Read<std::vector<uint32_t>>(caller.L, 2));
    else
        box.AddFx(Lua::Read<std::optional<uint32_t>>(caller.L, 2).value_or(0));
}

void BindRoleBox(Lua::Binder& binder) {
    // AddFx goes through AddFxToRoleBox because the C++ name takes either one id or a vector, and
    // the choice depends on what the script passed. The Property entries are given a getter and no
    // setter, so scripts can read them but have no function to assign through. Some differ in name
    // from their accessor: m_SkinScp, for one, is read through SkinScp.
    binder.Class<RoleBox>("RoleBox")
        .Add("Create", &RoleBox::Create)
        .Add("Release", &RoleBox::Release)
        .Add("Update", &RoleBox::Update)
        .Add("LoadModelDone", &RoleBox::LoadModelDone)
        .Add("LoadWithSkinID", &RoleBox::LoadWithSkinID)
        .Add("LoadWithSkinScp", &RoleBox::LoadWithSkinScp)
        .Add("LoadWithSkinItemID", &RoleBox::LoadWithSkinItemID)
        .Add("ChangeShader", &RoleBox::ChangeShader)
        .Add("RotateRolebox", &RoleBox::RotateRolebox)
        .Add("SetCapsuleCollider", &RoleBox::SetCapsuleCollider)
        .Add("PlayAnimation", &RoleBox::PlayAnimation)
        .Add("SetDefaultAnimType", &RoleBox::SetDefaultAnimType)
        .Add("SetAnimationSpeed", &RoleBox::SetAnimationSpeed)
        .Add("PlayMVPAnimation", &RoleBox::PlayMVPAnimation)
        .Add("PlayerMVPAnimationWithID", &RoleBox::PlayerMVPAnimationWithID)
        .Add("SetRoleBoxBuyState", &RoleBox::SetRoleBoxBuyState)
        .Add("PlayAudio", &RoleBox::PlayAudio)
        .Add("AddFx", AddFxToRoleBox)
        .Add("ClearFx", &RoleBox::ClearFx)
        .Add("AddKeepFX", &RoleBox::AddKeepFX)
        .Add("RemoveKeepFX", &RoleBox::RemoveKeepFX)
        .Add("mParent", &RoleBox::mParent)
        .Property("mModel", &RoleBox::Model)
        .Property("mCurSkinID", &RoleBox::mCurSkinID)
        .Property("m_SkinScp", &RoleBox::SkinScp)
        .Property("m_ChildRoleBox", &RoleBox::ChildRoleBox)
        .Property("m_ParentRoleBox", &RoleBox::ParentRoleBox);
}

void BindHeroStages(Lua::Binder& binder) {
    // mTex is given a getter and no setter, so a script can read the texture but cannot put
    // another in its place.
    binder.Class<CombineTexture>("CombineTexture")
        .Service<&CombineTexture::Instance>("Instance")
        .Add("Init", &CombineTexture::Init)
        .Add("SetTextureParam", &CombineTexture::SetTextureParam)
        .Add("Release", &CombineTexture::Release)
        .Property("mTex", &CombineTexture::mTex);
    // It shares SetTextureParam, Release and mTex with CombineTexture by name only. Neither class
    // is bound with a base, so ReadObject refuses a box of one where the other is wanted.
    binder.Class<TextureCamer>("TextureCamer")
        .Service<&TextureCamer::Instance>("Instance")
        .Add("StartTweenAnim", &TextureCamer::StartTweenAnim)
        .Add("ShowScene", &TextureCamer::ShowScene)
        .Add("SetTextureParam", &TextureCamer::SetTextureParam)  // ignores any arguments
        .Add("Release", &TextureCamer::Release)
        .Add("m_RoleBoxModel", &TextureCamer::m_RoleBoxModel)
        .Property("mTex", &TextureCamer::mTex);
}

void BindModelRelays(Lua::Binder& binder) {
    // Get is wrapped in a lambda so that a script may leave out the second argument; the Get of
    // KyModelOnclick has no such wrapper and is bound as it is.
    binder.Class<KyModelEventDrag, Component>("KyModelEventDrag")
        .Add("Get",
             [](SceneObject& obj, const std::optional<KyModelEventDrag::Arguments>& args) {
                 // Missing arguments become a default Arguments. That is a temporary which lives
                 // only until this statement ends, so Get must have copied what it needs by then.
                 // The address is returned so that the script gets the component itself and not a
                 // copy.
                 return &KyModelEventDrag::Get(obj, args.value_or(KyModelEventDrag::Arguments()));
             })
        .Add("onDrag", &KyModelEventDrag::onDrag)
        .Add("args", &KyModelEventDrag::args);
    binder.Class<KyModelOnclick, Component>("KyModelOnclick")
        .Add("Get", &KyModelOnclick::Get)
        .Add("onClick", &KyModelOnclick::onClick)
        .Add("OnPointerClick", &KyModelOnclick::OnPointerClick);
}

void BindBoxReveal(Lua::Binder& binder) {
    using Box = BoxFxController;
    binder.Enum<BallStateType>("BallStateType");
    // Bound with no members, like Controller below, so that scripts can hold such objects and pass
    // them on. An object whose class is not bound, and has no bound base either, reaches a script
    // as nil.
    binder.Class<Material>("Material");
    binder.Class<Controller>("Controller");
    // The empty Constructor lets scripts make an ItemPlaneFX of their own, without arguments.
    // BoxFxController below is bound without one.
    binder.Class<ItemPlaneFX>("ItemPlaneFX")
        .Constructor<>()
        .Add("BgFx", &ItemPlaneFX::BgFx)
        .Add("Bg_BoomFx", &ItemPlaneFX::Bg_BoomFx);
    // BallType is read from one member but written through SetBallType. _FXAnima is the script's
    // name for m_FXAnima; the other Add entries in this chain repeat the C++ name. Names that look
    // alike are separate entries, such as ArrowPlaySpeed and ArrowPlaySpeeds, or ResetObjFxMa and
    // RestObjMa.
    binder.Class<Box, Component>("BoxFxController")
        .Property("instance", &Box::instance)
        .Property("BallType", &Box::BallType,  // also keeps numbers that are no state
                  [](Box& box, int32_t type) { box.SetBallType(static_cast<BallStateType>(type)); })
        .Add("SelectBallType", &Box::SelectBallType)
        .Add("ShowFXWitchType", &Box::ShowFXWitchType)
        .Add("SetBallMa", &Box::SetBallMa)
        .Add("ResetBallMa", &Box::ResetBallMa)
        .Add("ResetObjFxMa", &Box::ResetObjFxMa)
        .Add("SetObjMa", &Box::SetObjMa)
        .Add("RestObjMa", &Box::RestObjMa)
        .Add("CreateAllChip", &Box::CreateAllChip)
        .Add("GetFxGo", &Box::GetFxGo)
        .Add("GetTypeItemPlane", &Box::GetTypeItemPlane)
        .Add("OnSetAllFX", &Box::OnSetAllFX)
        .Add("GetArrowObj", &Box::GetArrowObj)
        .Add("PlayArrowAnim", &Box::PlayArrowAnim)
        .Add("AddCameraAnimator", &Box::AddCameraAnimator)
        .Add("PlayCameraAnim", &Box::PlayCameraAnim)
        .Add("RemoveCameraAnimator", &Box::RemoveCameraAnimator)
        .Add("SetSelecXZObjMa", &Box::SetSelecXZObjMa)
        .Add("SetSelectXzObjActive", &Box::SetSelectXzObjActive)
        .Add("RateBall", &Box::RateBall)
        .Add("Arrowindex", &Box::Arrowindex)
        .Add("ArrowPlaySpeed", &Box::ArrowPlaySpeed)
        .Add("ArrowPlaySpeeds", &Box::ArrowPlaySpeeds)
        .Add("MouseX", &Box::MouseX)
        .Add("MouseY", &Box::MouseY)
        .Add("Speed", &Box::Speed)
        .Add("MaxSpeed", &Box::MaxSpeed)
        .Add("MinSpeed", &Box::MinSpeed)
        .Add("AddSpeed", &Box::AddSpeed)
        .Add("MaxFeedTime", &Box::MaxFeedTime)
        .Add("SetItemTime", &Box::SetItemTime)
        .Add("SetPlaneTime", &Box::SetPlaneTime)
        .Add("SetArrowPlayTime", &Box::SetArrowPlayTime)
        .Add("BallObj", &Box::BallObj)
        .Add("onClick", &Box::onClick)
        .Add("m_FX", &Box::m_FX)
        .Add("m_ItemBgFx", &Box::m_ItemBgFx)
        .Add("_FXAnima", &Box::m_FXAnima)
        .Add("CameraAin", &Box::CameraAin)
        .Add("ArrowAni", &Box::ArrowAni)
        .Add("ObjArrow", &Box::ObjArrow)
        .Add("FoxBoxMa", &Box::FoxBoxMa)
        .Add("BallMas", &Box::BallMas)
        .Add("mSelectXzMas", &Box::mSelectXzMas)
        .Add("mSelectXzGos", &Box::mSelectXzGos);
}

}  // namespace

void BindShows(Lua::Binder& binder) {
    BindRoleBox(binder);
    BindHeroStages(binder);
    BindModelRelays(binder);
    BindBoxReveal(binder);
    // instance is a property and not a Service, so a script gets a box of the object that exists
    // at that moment, or nil if there is none. Once that object is destroyed, using the old box
    // throws, and the script has to read instance again.
    binder.Class<MainSceneController, Component>("MainSceneController")
        .Property("instance", &MainSceneController::instance)
        .Add("ShowChangeFx", &MainSceneController::ShowChangeFx)
        .Add("SetKeepFX", &MainSceneController::SetKeepFX)  // ignores a position after its arguments
        .Add("ChangeRoleFX", &MainSceneController::ChangeRoleFX);
}

}  // namespace VoApp
