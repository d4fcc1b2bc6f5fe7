/*
 * Helpers for what is on the screen: they size images, place elements over points of the world,
 * attach listeners, and set up widgets, greying, fades and materials. State lives in the
 * components they find or add, not here. They treat a missing part in two ways: where the call
 * makes no sense without it, Required or ThrowMissing reports it by name, and elsewhere the call
 * does nothing or only logs. Check which of the two a method uses before relying on it.
 */
#include <cmath>
#include <functional>
#include <utility>

#include "app/facade/required.h"
#include "app/facade/util.h"
#include "base/guarded_call.h"
#include "base/log.h"
#include "engine/animation/animator.h"
#include "engine/assets/assets.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/image.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/sliders.h"
#include "engine/ui/text/outline.h"
#include "ui/devtools/debug_overlays.h"
#include "ui/pictures/effects_on_screens.h"
#include "ui/pictures/polygon_image.h"
#include "ui/widgets/animations.h"
#include "ui/widgets/content_fitting.h"
#include "ui/widgets/markers.h"
#include "ui/widgets/motions.h"
#include "ui/widgets/screen_covers.h"
#include "ui/widgets/screen_fitting.h"
#include "ui/widgets/tinting.h"

namespace VoApp {

using namespace VoEngine;

namespace {

// For methods that can't work without a Rectangle: a missing one is reported here by name, and
// callers get a reference that needs no test.
Rectangle& RequiredRectangle(const SceneObject& object) {
    return Required(object.GetRectangle(), "Rectangle on that object");
}

// Gives the image that length on one axis, and on the other what keeps its sprite's aspect.
void ScaleImageTo(Image* image, Axis axis, float length) {
    // Without a sprite there is no aspect to keep, so the image stays as it is.
    if (!image || !image->GetSprite()) return;
    const Vector2& sprite = image->GetSprite()->Size();
    // For a sprite of 200 by 100, a width of 50 gives 50 by 25, and a height of 50 gives 100 by
    // 50.
    image->GetRectangle().SetSizeDelta(axis == Horizontal ? Vector2{length, length * sprite.y / sprite.x}
                                                          : Vector2{length * sprite.x / sprite.y, length});
}

// Two cameras take part. The main camera projects the world point onto the screen, then the
// canvas's own camera turns that screen point into the parent's local space, the space in which
// the element's local position is measured. A main camera is demanded first, even if the element
// turns out to have no parent; a parent without a Rectangle counts as none.
std::optional<Vector2> PointOfParentOver(const SceneObject& element, const Vector3& worldPos, const Canvas& canvas) {
    const Vector3 onScreen = Required(Camera::Main(), "main camera").WorldToScreen(worldPos);
    const Rectangle* parent = element.Parent() ? element.Parent()->GetRectangle() : nullptr;
    if (!parent) return std::nullopt;
    return ScreenToLocal(*parent, {onScreen.x, onScreen.y}, canvas.WorldCamera());
}

// An empty function is refused while its caller is still running. Stored, it would throw only when
// the event fires, far from the code that passed it.
template <class Value>
void AddListener(Listeners<Value>& listeners, std::function<void(Value)> listener) {
    if (!listener) ThrowMissing("function to call");
    listeners.Add(std::move(listener));
}

}  // namespace

void Util::SetImageWidth(VoEngine::Image* img, float width) {
    ScaleImageTo(img, Horizontal, width);
}

void Util::SetImageHeight(VoEngine::Image* img, float height) {
    ScaleImageTo(img, Vertical, height);
}

// If no point can be found, the element stays where it was. Otherwise its local z becomes 0,
// whatever it was before.
void Util::SetUIPointWithWordPos(SceneObject& ts, const Vector3& worldPos, const VoEngine::Canvas& canvas) {
    if (const auto point = PointOfParentOver(ts, worldPos, canvas)) ts.SetLocalPosition({point->x, point->y, 0});
}

// Having no point gives the zero vector, which a caller can't tell from a real point at the
// parent's origin.
Vector2 Util::WorldPos2UIPos(const SceneObject& ts, const Vector3& worldPos, const VoEngine::Canvas& canvas) {
    return PointOfParentOver(ts, worldPos, canvas).value_or(Vector2{});
}

VoEngine::Camera* Util::GetCanvasWorldCamera(const VoEngine::Canvas& c) {
    return c.WorldCamera();
}

Vector2 Util::GetScreenSize() {
    return TheGraphics().ScreenSize();
}

void Util::SetGameObjectVertical(SceneObject& go, float v) {
    RequiredRectangle(go).SetSize(Vertical, v);
}

void Util::OnSetCanvasBounds(SceneObject* canvas, SceneObject& panel) {
    // Only the first call for a panel counts: a later one with another canvas leaves the old
    // canvas in place.
    if (panel.Get<VoUI::SetCanvasBounds>()) return;
    // Looked up before the component is added, so a panel without a Rectangle fails without being
    // left half set up.
    Rectangle& rectangle = RequiredRectangle(panel);
    auto& bounds = panel.Add<VoUI::SetCanvasBounds>();
    bounds.canvas = canvas;
    bounds.panel = rectangle;
}

void Util::SetKyContentSizeFitter(SceneObject* go, float x, float y) {
    auto* fitter = go ? go->Get<VoUI::KyContentSizeFitter>() : nullptr;
    if (!fitter) return;
    fitter->Spacing = {x, y};
    // The new spacing is a plain field write, so the fitter has to be told that its layout is out
    // of date.
    fitter->SetDirty();
}

void Util::SetCanvasGroupAlpha(SceneObject& ts, float alpha) {
    CanvasGroup& group = ts.GetOrAdd<CanvasGroup>();
    group.mAlpha = alpha;
    // A group faded to 0 lets touches through to what lies behind it, while any alpha above 0,
    // even 0.01, still blocks them.
    group.mBlocksTouches = alpha > 0;
}

void Util::ListenInputFieldValueChanged(VoEngine::InputField& field, InputEvent a) {
    AddListener(field.mOnChanged, std::move(a));
}

void Util::ListenInputFieldEndEdit(VoEngine::InputField& field, InputEvent a) {
    AddListener(field.mOnEndEdit, std::move(a));
}

void Util::ListenSliderValueChanged(VoEngine::Slider& slider, FloatDelegate a) {
    AddListener(slider.mOnChanged, std::move(a));
}

void Util::PlayAnimation(VoEngine::Animator& animator, const std::string& aniName) {
    animator.Play(aniName);
}

void Util::ReplayPanelAnimation(SceneObject& target) {
    if (auto* animation = target.Get<VoUI::UIPanelAnimation>())
        animation->DOAnimation();
    else
        TRACE::LogError("Util::ReplayPanelAnimation Error! Not Find UIPanelAnimation！");
}

VoUI::UIRostrum& Util::AddRostrumMono(SceneObject& ts) {
    return ts.Add<VoUI::UIRostrum>();
}

// Greying adds the component if needed and returns at once. Ungreying undoes the effect before the
// component is destroyed, then clears the graphic's material. That last step runs even if the
// object was never grey, so a material set by other code is dropped too. Only ungreying demands a
// Graphic here.
void Util::GrapicGray(SceneObject& g, bool gray) {
    if (gray) return g.GetOrAdd<VoUI::KyGrapicGray>().Gray(true);
    Graphic& graphic = Required(g.Get<Graphic>(), "graphic on that object");
    if (auto* greying = g.Get<VoUI::KyGrapicGray>()) {
        greying->Gray(false);
        greying->Destroy();
    }
    graphic.SetMaterial(nullptr);
}

// Inactive objects are included so that parts hidden now have the right look when they are shown
// later. Each object passed on has a Graphic, so the demand for one in GrapicGray is met.
void Util::UIGroupGray(SceneObject& root, bool gray) {
    for (Graphic* graphic : root.GetAllBelow<Graphic>(Inactive::Include))
        GrapicGray(graphic->Object(), gray);
}

// Runs in three steps, each started by the end of the one before: the cover fades in, the callback
// runs and the cover fades out, then the object made for it is destroyed. The callback is moved
// into the lambda because it may run after this method has returned.
void Util::BlackScreenEffect(std::function<void()> callback) {
    constexpr float speed = 4;
    const Handle<VoUI::KyFadeTransitionMono> fade =
        TheScene().Create("BlackScreenEffect").Add<VoUI::KyFadeTransitionMono>();
    fade->OnShow(speed, [fade, callback = std::move(callback)] {
        // A callback that fails must not leave the screen black.
        if (callback) GuardedCall("Util", "BlackScreenEffect", std::cref(callback));
        // The callback may have removed the fade's object, for example with its scene, so the
        // handle is tested again before use.
        if (fade) fade->OnHide(speed, [fade] { fade->Object().Destroy(); });
    });
}

void Util::SetOutlineColor(const SceneObject& c, const Color& color) {
    Required(c.Get<Outline>(), "Outline on that object").SetColor(color);
}

void Util::SetFxCut(SceneObject& fxRoot, const SceneObject& areaRoot) {
    VoUI::ParticleMask::Clip(fxRoot, RequiredRectangle(areaRoot));
}

void Util::ShowDebugLog(bool bShow) {
    bShow ? VoUI::VoGUILogText::Show(GetLogFileText()) : VoUI::VoGUILogText::Hide();
}

void Util::SetMeshImage(const SceneObject& ts, bool bEnable) {
    Required(ts.Get<VoUI::MeshImage>(), "MeshImage on that object").SetEnabled(bEnable);
}

void Util::SetFxMoveTarget(const SceneObject& go, const SceneObject& ts) {
    auto* coins = go.Get<VoUI::FxGoldFly>();
    if (!coins) return TRACE::LogError("金币特效目标为空");
    // Takes the target's place at this moment; if the target moves later, the coins don't follow.
    // Only x and y are kept, so a target at (3, 5, 8) gives (3, 5, -1).
    coins->mTargetPos = XYZ(XY(ts.Position()), -1);
}

// Each call makes a new object in the scene. A template that can't be loaded is reported with its
// path instead of giving an empty result.
VoEngine::SceneObject& Util::ResourceLoadObj(const std::string& path) {
    const std::shared_ptr<Template> original = TheAssets().LoadBuiltIn<Template>(path);
    return TheScene().Instantiate(Required(original, Format("built-in template {0}", path)));
}

void Util::SetCptvLevelMaterial(SceneObject& ts, const std::string& path) {
    // A material that can't be loaded leaves the object unchanged without a message. The renderer
    // is demanded only once there is a material to give it.
    if (auto material = TheAssets().LoadBuiltIn<Material>(path))
        Required(ts.Get<Renderer>(), "renderer on that object").SetMaterial(std::move(material));
}

void Util::SetObjMaterialTexture(SceneObject& ts, const std::string& loadPath) {
    // The path is relative to this fixed folder. The texture is loaded once and shared by the
    // materials of all renderers found below.
    const std::shared_ptr<Texture> texture = TheAssets().LoadBuiltIn<Texture>("ddab/ui_fx/HeroDrink/" + loadPath);
    for (Renderer* renderer : ts.GetAllBelow<Renderer>())
        if (const auto& material = renderer->OwnMaterial()) material->SetMainTexture(texture);
}

}  // namespace VoApp
