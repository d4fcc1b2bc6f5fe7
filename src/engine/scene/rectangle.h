#pragma once

#include <array>
#include <optional>

#include "engine/scene/component.h"
#include "engine/scene/math.h"

namespace VoEngine {

// Indexes a Vector2, too.
enum Axis : int { Horizontal = 0, Vertical = 1 };
enum class Edge { Left, Right, Top, Bottom };

// Gives an object a size and ties it to its parent's rectangle. On each axis:
//
//     size        = (anchorMax - anchorMin) * parent's size + sizeDelta
//     pivot point = parent's lower edge + Lerp(anchorMin, anchorMax, pivot) * parent's size + anchored position
//
// The object's local position is the pivot point, and writing either changes the other. Anchors and pivot are shares,
// from the left and from the bottom. A parent without a rectangle counts as one of size 0.
//
// Settings: anchorMin, anchorMax, pivot (all 0.5 0.5), position, size (the size delta, 100 100). Two short forms:
// anchor="1 1" sets both anchors and the pivot, and margins="left bottom right top" (or one number) fills the parent.
class Rectangle final : public Component {
public:
    const Vector2& AnchorMin() const { return m_anchorMin; }
    const Vector2& AnchorMax() const { return m_anchorMax; }
    const Vector2& Pivot() const { return m_pivot; }
    const Vector2& AnchoredPosition() const { return m_anchoredPosition; }
    const Vector2& SizeDelta() const { return m_sizeDelta; }
    // Each of these keeps the other stored numbers. Numbers that are not finite are ignored.
    void SetAnchors(const Vector2& min, const Vector2& max);
    void SetPivot(const Vector2& pivot) { Set(m_pivot, pivot); }
    void SetAnchoredPosition(const Vector2& position) { Set(m_anchoredPosition, position); }
    void SetSizeDelta(const Vector2& sizeDelta) { Set(m_sizeDelta, sizeDelta); }

    const Rect& LocalRect() const { return m_rect; }  // in the object's own space, so relative to the pivot
    const Vector2& Size() const { return m_rect.size; }
    void SetSize(Axis axis, float size);  // keeps the anchors
    void SetSize(const Vector2& size);
    void PlaceAgainst(Edge edge, float inset, float size);  // moves both anchors of that axis to the parent's edge
    void FillParent();

    // Bottom left, top left, top right, bottom right.
    std::array<Vector3, 4> LocalCorners() const;
    std::array<Vector3, 4> WorldCorners() const;
    Box BoundsIn(const SceneObject& space) const;  // of the corners, in that object's own space
    // Where the ray meets the rectangle's plane, in the object's own space, also beside the rectangle. Nothing if the
    // ray runs along the plane or away from it.
    std::optional<Vector2> Meet(const Ray& ray) const;

    void Declare(Settings& settings) override;

private:
    friend SceneObject;

    void OnSettingsFilled() override { Place(); }
    void Set(Vector2& field, const Vector2& value);
    Rect ParentRect() const;
    Vector2 AnchorPoint() const;
    void Place();
    void FollowLocalPosition();

    Vector2 m_anchorMin{0.5f, 0.5f};
    Vector2 m_anchorMax{0.5f, 0.5f};
    Vector2 m_pivot{0.5f, 0.5f};
    Vector2 m_anchoredPosition;
    Vector2 m_sizeDelta{100, 100};
    Rect m_rect;
};

}  // namespace VoEngine
