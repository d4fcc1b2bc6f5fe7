/*
 * Sizes a panel to its content in two steps: anchoring pins the panel and its direct children to
 * one top corner or edge, and measuring then takes the farthest reach of the shown rectangles from
 * there. Enabling and a change of children anchor at once and mark the layout dirty, while the
 * size is set in Measure. The helper at the end runs fitters on demand.
 */
#include "ui/widgets/content_fitting.h"

#include "engine/assets/settings.h"

namespace VoUI {

void KyContentSizeFitter::OnEnable() {
    SetDirty();
    OnAnchorChange();
}

void KyContentSizeFitter::OnChildrenChanged() {
    SetDirty();
    OnAnchorChange();
}

void KyContentSizeFitter::Measure(Axis axis) {
    if (anchorPoint == AnchorPoint::None || (anchorPoint == AnchorPoint::Top && axis == Horizontal)) return;
    for (const auto& child : Object().Children())
        child->ForEach<ContentFitter>([axis](ContentFitter& fitter) { fitter.LayOut(axis); });
    // The children's fitters have run by now, so this measures their new sizes and not the old
    // ones.
    ResetSize();
}

LayoutSizes KyContentSizeFitter::Sizes(Axis axis) {
    const float size = GetRectangle().Size()[axis];
    return {size, size, size};
}

void KyContentSizeFitter::OnAnchorChange() {
    if (anchorPoint == AnchorPoint::None) return;
    for (const auto& child : Object().Children())
        if (Rectangle* rectangle = child->GetRectangle()) Anchor(*rectangle);
    Anchor(GetRectangle());
}

void KyContentSizeFitter::Anchor(Rectangle& rectangle) const {
    const auto atCorner = [this](const Vector2& share) {
        // Top keeps the horizontal share, so a child that is centred or stretched sideways stays
        // so.
        if (anchorPoint == AnchorPoint::Top) return Vector2{share.x, 1};
        return Vector2{anchorPoint == AnchorPoint::RightTop ? 1.f : 0.f, 1};
    };
    rectangle.SetAnchors(atCorner(rectangle.AnchorMin()), atCorner(rectangle.AnchorMax()));
    rectangle.SetPivot(atCorner(rectangle.Pivot()));
}

void KyContentSizeFitter::ResetSize() {
    Vector2 extent;
    Object().Walk(Inactive::Skip, [&](const SceneObject& object) {
        if (&object == &Object() || !object.GetRectangle()) return;
        const Rect& own = object.GetRectangle()->LocalRect();
        // Y grows upwards, so content below the top edge has negative y. With LeftTop, a child at
        // (10, -20) with a local minimum of (0, -50) and a size of (100, 50) spans x 10 to 110 and
        // reaches down to -70, which gives an extent of (110, 70).
        const Rect place{own.min + XY(object.LocalPosition()), own.size};
        extent.x = std::max(extent.x, anchorPoint == AnchorPoint::RightTop ? -place.min.x : place.Max().x);
        extent.y = std::max(extent.y, -place.min.y);
    });
    Vector2 size = extent + Spacing;
    if (anchorPoint == AnchorPoint::Top) size.x = GetRectangle().SizeDelta().x;
    GetRectangle().SetSizeDelta(size);
}

void KyContentSizeFitter::Declare(Settings& settings) {
    settings.Add("Spacing", Spacing);
    settings.Add("anchorPoint", anchorPoint);
}

// Children come first because a parent's fit depends on their sizes.
void KyContentSizeFitterHelp::Reset(SceneObject& object) {
    for (const auto& child : object.Children())
        Reset(*child);
    if (auto* fitter = object.Get<ContentFitter>()) {
        fitter->LayOut(Horizontal);
        fitter->LayOut(Vertical);
    }
}

}  // namespace VoUI
