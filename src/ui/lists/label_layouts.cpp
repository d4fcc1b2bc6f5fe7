/*
 * Shapes the cells of a vertical list by how far each stands from a point of the list. LabelLayout
 * looks for a canvas at the start if none is set, checks each frame that all it needs is there,
 * and hands the label to LayOut. PlaceOf turns positions into one common space, from which one
 * layout pushes, scales and darkens, and the other sets the label on a circle and turns it.
 */
#include "ui/lists/label_layouts.h"

#include "engine/assets/settings.h"
#include "engine/scene/scene.h"

namespace VoUI {

void LabelLayout::Declare(Settings& settings) {
    settings.Add("mScrollView", mScrollView);
    settings.Require("mScrollView");
    settings.Add("canvas", canvas);
}

void LabelLayout::OnStart() {
    const SceneObject* root = TheScene().Find("UIRoot");
    if (!canvas && root) canvas = root->Get<Canvas>();
}

void LabelLayout::OnAfterFrame() {
    const SceneObject* label = Object().Child(0);
    if (canvas && mScrollView && label && label->GetRectangle()) LayOut(*label->GetRectangle());
}

std::optional<Vector2> LabelLayout::PlaceOf(const SceneObject& object, const Rectangle& space) const {
    const Camera* camera = canvas->WorldCamera();
    // Without a camera the object's position already counts as a screen position.
    return ScreenToLocal(space, XY(camera ? camera->WorldToScreen(object.Position()) : object.Position()), camera);
}

void KyScrollViewLabelLayoutMono::Declare(Settings& settings) {
    LabelLayout::Declare(settings);
    settings.Add("graphic", graphic);
    settings.Add("FuncOffsetValue", FuncOffsetValue);
    settings.Add("MovePower", MovePower);
    settings.Add("MoveOffsetValue", MoveOffsetValue);
    settings.Add("MaxSize", MaxSize);
    settings.Add("MaxDarken", MaxDarken);
}

// Where the logarithm has no finite value, the label stays where it is.
void KyScrollViewLabelLayoutMono::LayOut(Rectangle& label) {
    const auto cell = PlaceOf(Object(), canvas->GetRectangle());
    const auto list = PlaceOf(mScrollView->Object(), canvas->GetRectangle());
    if (!cell || !list || mScrollView->SizeDelta().y == 0) return;
    // With SizeDelta().y of 400, a cell 100 away has distance 0.5. The defaults then give grey
    // 0.75, size 0.9 and push 1, whose logarithm 0 leaves x at 11.1.
    const float distance = std::abs(cell->y - list->y) / (mScrollView->SizeDelta().y / 2);
    const float grey = 1 - distance * MaxDarken, size = 1 - distance * MaxSize,
                push = 1.2f - distance + FuncOffsetValue;
    if (graphic) graphic->SetColor({grey, grey, grey, 1});
    Object().SetLocalScale({size, size, Object().LocalScale().z});
    // Squaring keeps the logarithm defined when push is negative, for a cell far from the middle.
    label.SetAnchoredPosition({MovePower * std::log(push * push) + MoveOffsetValue, label.AnchoredPosition().y});
}

void KyScrollViewLabelRotateLayoutMono::Declare(Settings& settings) {
    LabelLayout::Declare(settings);
    settings.Add("circlePoint", circlePoint);
    settings.Add("r", r);
}

void KyScrollViewLabelRotateLayoutMono::LayOut(Rectangle& label) {
    const auto cell = PlaceOf(Object(), *mScrollView);
    if (!cell) return;
    const float height = cell->y - circlePoint.y;
    SceneObject& object = label.Object();
    object.SetActive(height * height <= r * r);
    if (!object.IsActive()) return;
    // With r 100 and height 60 the circle lies 80 to the right of its middle. The cell's x is
    // taken off because the label is placed relative to its cell.
    label.SetAnchoredPosition({circlePoint.x + std::sqrt(r * r - height * height) - cell->x, 0});
    // Read again after the move, since the turn follows the label's new place.
    const Vector2 outward = PlaceOf(object, *mScrollView).value_or(Vector2{}) - circlePoint;
    const float turn = Angle(Vector2{1, 0}, outward);
    object.SetEuler(XYZ(XY(object.Euler()), outward.y >= 0 ? turn : -turn));
}

}  // namespace VoUI
