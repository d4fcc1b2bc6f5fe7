/*
 * Runs the show in which a ball is charged and bursts to reveal items. SetBallType switches the
 * effects from one state of the ball to the next, and the other methods change materials, arrows
 * and the camera's animation when they are called. The objects and materials come from lists that
 * Declare ties to the settings. Some methods ignore an index outside its list, while those that
 * use BoxItemAt throw.
 */
#include "view/lobby/box_reveal.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "base/text/format.h"
#include "engine/assets/settings.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "view/lobby/switching.h"

namespace VoView {

namespace {

template <class Item>
bool HasBoxItem(const std::vector<Item>& list, int index) {
    // Both tests are needed: std::cmp_less compares by true value, so -1 would count as less than
    // the size.
    return index >= 0 && std::cmp_less(index, list.size());
}

template <class Item>
const Item& BoxItemAt(const std::vector<Item>& list, int index) {
    if (!HasBoxItem(list, index)) throw std::out_of_range(Format("the index {0} is not below {1}", index, list.size()));
    return list[index];
}

template <class Kind>
void DressAllBelow(SceneObject& object, const std::shared_ptr<Material>& material) {
    if (!material) return;
    for (Kind* renderer : object.GetAllBelow<Kind>())
        renderer->SetMaterial(material);
}

}  // namespace

void ItemPlaneFX::Declare(Settings& settings) {
    settings.Add("BgFx", BgFx);
    settings.Add("Bg_BoomFx", Bg_BoomFx);
}

// The strings are the names of the settings and may differ from the fields, as "ItemPlaneFX" does
// for m_ItemBgFx. Renaming a field must not change its string.
void BoxFxController::Declare(Settings& settings) {
    settings.Add("m_FX", m_FX);
    settings.AddList("ItemPlaneFX", m_ItemBgFx);
    settings.Add("_FXAnima", m_FXAnima);
    settings.Add("CameraAin", CameraAin);
    settings.Add("ArrowAni", ArrowAni);
    settings.Add("ObjArrow", ObjArrow);
    settings.Add("ArrowPlaySpeeds", ArrowPlaySpeeds);
    settings.Add("FoxBoxMa", FoxBoxMa);
    settings.Add("BallMas", BallMas);
    settings.Add("mSelectXzMas", mSelectXzMas);
    settings.Add("mSelectXzGos", mSelectXzGos);
    settings.Add("MouseX", MouseX);
    settings.Add("MouseY", MouseY);
    settings.Add("Speed", Speed);
    settings.Add("MaxSpeed", MaxSpeed);
    settings.Add("MinSpeed", MinSpeed);
    settings.Add("AddSpeed", AddSpeed);
    settings.Add("MaxFeedTime", MaxFeedTime);
    settings.Add("SetItemTime", SetItemTime);
    settings.Add("SetPlaneTime", SetPlaneTime);
    settings.Add("SetArrowPlayTime", SetArrowPlayTime);
    settings.Add("BallObj", BallObj);
}

// ---- The ball

void BoxFxController::SetBallType(BallStateType type) {
    if (type == BallStateType::Default) {
        SwitchIfThere(Effect(IdleUntilHeld), true);
    } else if (type == BallStateType::BallOnDrgStart) {
        SwitchIfThere(Effect(IdleUntilHeld), false);
    } else if (type == BallStateType::BallOnDrgEnd) {
        // Switched off again here, so the idle effect also ends if the start of the drag was never
        // reported.
        SwitchIfThere(Effect(IdleUntilHeld), false);
        SwitchIfThere(Effect(IdleUntilLetGo), false);
    } else if (type == BallStateType::FocoEnergia) {
        SwitchIfThere(Effect(IdleUntilLetGo), false);
        // The colour is chosen before the charge is shown, so it doesn't appear in that of an
        // earlier ball.
        if (const Handle<SceneObject> charge = Effect(Charge)) ShowFXWitchType(*charge);
        SwitchIfThere(Effect(Charge), true);
    } else if (type == BallStateType::EndBoom) {
        SwitchIfThere(Effect(Charge), false);
        SwitchIfThere(Effect(Burst), true);
        // Lets PlayArrowAnim begin with the first arrow again.
        Arrowindex = 0;
    }
    ballType = type;
}

// Shows the child for the ball's tier and hides the other six. Tiers count from 1, so 3 shows
// "LAN"; 8 shares "JIN" with 7, and a value such as 0 or 9 hides all seven.
void BoxFxController::ShowFXWitchType(SceneObject& go) const {
    const int32_t shownTier = SelectBallType == 8 ? 7 : SelectBallType;
    int32_t tier = 0;
    for (const char* name : {"BAI", "LV", "LAN", "ZI", "HONG", "CHENG", "JIN"})
        SwitchIfThere(go.Find(name), ++tier == shownTier);
}

void BoxFxController::RateBall(SceneObject& obj, float x, float y, float speed) const {
    // Sideways movement turns the ball about the vertical axis and upward movement about the x
    // axis. World space keeps these axes fixed however far the ball has already rolled.
    obj.Rotate({y * speed, x * speed, 0}, Space::World);
}

// ---- Materials

void BoxFxController::ResetBallMa(SceneObject& obj, int nIndex) const {
    SceneObject* ball = obj.Find("Ball");
    ResetObjFxMa(ball ? *ball : obj, nIndex);
}

void BoxFxController::ResetObjFxMa(SceneObject& obj, int nIndex) const {
    if (HasBoxItem(BallMas, nIndex)) DressAllBelow<MeshRenderer>(obj, BallMas[nIndex]);
}

void BoxFxController::SetObjMa(SceneObject& obj) const {
    DressAllBelow<MeshRenderer>(obj, BoxItemAt(FoxBoxMa, 0));
}

void BoxFxController::RestObjMa(SceneObject& obj) const {
    // Reaches renderers of every kind, where SetObjMa dresses only the mesh renderers.
    DressAllBelow<Renderer>(obj, BoxItemAt(FoxBoxMa, 1));
}

void BoxFxController::SetSelecXZObjMa(int nindex) const {
    // An index past the end falls back to 1: of three materials, 2 stays 2 and 5 becomes 1. A
    // negative index isn't replaced and throws, as does the fallback if the list has fewer than
    // two entries.
    const auto& material = BoxItemAt(mSelectXzMas, std::cmp_less(nindex, mSelectXzMas.size()) ? nindex : 1);
    for (const Handle<SceneObject>& marker : mSelectXzGos)
        if (Renderer* renderer = marker ? marker->Get<Renderer>() : nullptr) renderer->SetMaterial(material);
}

// ---- Effects

void BoxFxController::SetSelectXzObjActive(bool bActive) const {
    for (const Handle<SceneObject>& marker : mSelectXzGos)
        SwitchIfThere(marker, bActive);
}

void BoxFxController::CreateAllChip(SceneObject& obg) const {
    obg.SetActive(true);
    SwitchIfThere(Effect(AllChips), true);
}

SceneObject* BoxFxController::GetFxGo(int index) const {
    return BoxItemAt(m_FX, index).Get();
}

ItemPlaneFX BoxFxController::GetTypeItemPlane(int itemType) const {
    return BoxItemAt(m_ItemBgFx, itemType);
}

void BoxFxController::OnSetAllFX(bool bEnable) const {
    for (const auto* objects : {&ObjArrow, &m_FX})
        for (const Handle<SceneObject>& object : *objects)
            SwitchIfThere(object, bEnable);
}

// ---- Arrows

SceneObject* BoxFxController::GetArrowObj(int index, const Color& m_Color) const {
    SceneObject* arrow = BoxItemAt(ObjArrow, index).Get();
    SwitchIfThere(Effect(Arrows), true);
    Renderer* renderer = arrow ? arrow->Get<Renderer>() : nullptr;
    if (renderer && renderer->OwnMaterial())
        renderer->OwnMaterial()->SetColor("_TintColor",
                                          {m_Color.r / 255, m_Color.g / 255, m_Color.b / 255, m_Color.a / 255});
    return arrow;
}

// Each call plays the next arrow, the first with "CJ_jiantou01". The count goes on even if an
// arrow is missing, so one gap doesn't hold up the rest. From the fifth call on nothing plays
// until the burst sets the count back to 0, and the count stops at INT32_MAX rather than overflow.
void BoxFxController::PlayArrowAnim() {
    const int32_t index = Arrowindex;
    if (Arrowindex < INT32_MAX) ++Arrowindex;
    if (index >= 4 || !HasBoxItem(ObjArrow, index) || !ObjArrow[index] || !ArrowAni) return;
    ArrowPlaySpeed = BoxItemAt(ArrowPlaySpeeds, index);
    ArrowAni->mSpeed = ArrowPlaySpeed;
    ArrowAni->Play(Format("Base Layer.CJ_jiantou0{0}", index + 1));
}

// ---- The camera

void BoxFxController::AddCameraAnimator() {
    const Camera* camera = Camera::Main();
    if (!camera) return;
    // An animator that the camera already has is reused, and it keeps its controller if m_FXAnima
    // is empty.
    CameraAin = camera->Object().GetOrAdd<Animator>();
    CameraAin->SetEnabled(true);
    if (m_FXAnima) CameraAin->SetController(m_FXAnima);
}

void BoxFxController::PlayCameraAnim(int index, bool isPlay) const {
    // The moves aren't in numerical order: index 1 plays "CJ3_1" if isPlay is set and "CJ3_2" if
    // not, and index 2 plays a "CJ1" move.
    constexpr const char* moves[] = {"CJ3", "CJ1", "CJ2", "CJ4"};
    if (CameraAin && index >= 1 && index <= 4)
        CameraAin->Play(Format("Base Layer.{0}_{1}", moves[index - 1], isPlay ? 1 : 2));
}

void BoxFxController::RemoveCameraAnimator() const {
    const Camera* camera = Camera::Main();
    // Removes the animator of the present main camera, whether or not AddCameraAnimator put it
    // there.
    if (Animator* animator = camera ? camera->Object().Get<Animator>() : nullptr) animator->Destroy();
}

}  // namespace VoView
