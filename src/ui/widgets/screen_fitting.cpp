/*
 * Adapts the interface to the screen's shape in four independent ways: limiting a panel to a
 * central area, widening the canvas reference, pushing a rectangle back inside the root, and
 * placing an object at a distance that suits the layout. The panel is checked every frame, so it
 * follows a change of resolution. The reference and the distance are set once, and ResetPos acts
 * when it is called.
 */
#include "ui/widgets/screen_fitting.h"

#include "base/log.h"
#include "engine/assets/settings.h"
#include "engine/render/graphics.h"

namespace VoUI {

namespace {

constexpr Vector2 referenceLayout{2048, 1152};

}  // namespace

Rect SetCanvasBounds::GetSafeArea() {
    const Vector2 screen = TheGraphics().ScreenSize();
    // A screen of 2400 by 1000 has a ratio of 2.4, so the width becomes 1930 and the area starts
    // at x 235.
    const float width = screen.x / screen.y > m_fScreenResolution ? screen.y * m_fScreenResolution : screen.x;
    return {{(screen.x - width) * 0.5f, 0}, {width, screen.y}};
}

void SetCanvasBounds::ApplySafeArea(const Rect& area) {
    if (!panel) return;
    const Vector2 screen = TheGraphics().ScreenSize();
    const auto share = [&](const Vector2& point) { return Vector2{point.x / screen.x, point.y / screen.y}; };
    // Anchors are shares of the parent, so pixels are divided by the screen size: 235 of 2400
    // becomes about 0.098. This fits only if the panel's parent covers the whole screen.
    panel->SetAnchors(share(area.min), share(area.Max()));
    lastSafeArea = area;
}

void SetCanvasBounds::OnFrame() {
    if (const Rect area = GetSafeArea(); area != lastSafeArea) ApplySafeArea(area);
}

void SetCanvasBounds::Declare(Settings& settings) {
    settings.Add("canvas", canvas);
    settings.Add("panel", panel);
}

void UIWideScreenFit::OnWake() {
    s_instance = this;
    ApplySafeArea({});
}

void UIWideScreenFit::ApplySafeArea(const Rect& /*unused*/) {
    CanvasScaler* scaler = Object().Get<CanvasScaler>();
    if (!scaler) return TRACE::LogError("UIWideScreenFit::ApplySafeArea {0} has no CanvasScaler", Object().Path());
    const Vector2 screen = TheGraphics().ScreenSize();
    const float aspect = screen.x / screen.y;
    // A screen of 2400 by 1080 gets a reference width of 2560. On a narrower screen the reference
    // stays as it was set.
    if (aspect > referenceLayout.x / referenceLayout.y) scaler->mReference.x = aspect * referenceLayout.y;
    mSceneResolution = scaler->mReference;
}

void UIRestrictScreen::Init() {
    if (const CanvasScaler* scaler = Object().GetAbove<CanvasScaler>()) uiRoot = scaler->Object().GetRectangle();
    // A uiRoot from the settings counts if no scaler is found. With neither, the component
    // disables itself, and ResetPos moves nothing.
    m_bInit = static_cast<bool>(uiRoot);
    if (m_bInit) return;
    SetEnabled(false);
    TRACE::LogError("UIRestrictScreen::: UIRoot == null! go :{0}", Object().Name());
}

void UIRestrictScreen::ResetPos() {
    if (!m_bInit) Init();
    if (!m_bInit) return;
    Rectangle& own = GetRectangle();
    const Box bounds = own.BoundsIn(uiRoot->Object());
    const Vector2 low = XY(bounds.Min());
    const Vector2 high = XY(bounds.Max());
    // Half the root's size, because the bounds are compared with its origin as the centre.
    const Vector2 edge = uiRoot->SizeDelta() / 2;
    Vector2 way;
    for (const Axis axis : {Horizontal, Vertical}) {
        // With an edge of 1024, an offset of 10 and a low side at -1100, the way is 86, and the
        // side ends at -1014. The high side mirrors this. If both stick out, the two corrections
        // are added together.
        if (low[axis] < -edge[axis]) way[axis] += offset[axis] - edge[axis] - low[axis];
        if (high[axis] > edge[axis]) way[axis] += edge[axis] - high[axis] - offset[axis];
    }
    own.SetAnchoredPosition(own.AnchoredPosition() + way);
}

void UIRestrictScreen::Declare(Settings& settings) {
    settings.Add("offset", offset);
    settings.Add("uiRoot", uiRoot);
}

void UICameraFitter::OnStart() {
    // A UIRoot 1152 high gives a z of -2048.
    Object().SetLocalPosition({0, 0, -UIRoot->Size().y * referenceLayout.x / referenceLayout.y});
}

void UICameraFitter::Declare(Settings& settings) {
    settings.Add("UIRoot", UIRoot);
    settings.Require("UIRoot");
}

}  // namespace VoUI
