/*
 * Turns anchors, pivot, anchored position and size delta into the object's local position and a
 * rect around its pivot. The setters store their numbers and end in Place, which derives both and
 * goes on to the child rectangles if the rect has changed. The way back starts in
 * SceneObject::SetLocalPosition: FollowLocalPosition recomputes the anchored position from the new
 * local one.
 */
#include "engine/scene/rectangle.h"

#include <cmath>

#include "engine/assets/settings.h"
#include "engine/scene/object.h"

namespace VoEngine {

void Rectangle::Declare(Settings& settings) {
    if (const auto anchor = settings.Shorthand<Vector2>("anchor")) m_anchorMin = m_anchorMax = m_pivot = *anchor;
    if (const auto margins = settings.Shorthand<Vector4>("margins")) {
        const auto [left, bottom, right, top] = *margins;
        m_anchorMin = {0, 0};
        m_anchorMax = {1, 1};
        m_sizeDelta = {-left - right, -bottom - top};
        // Read ahead of its Add below, since the next line needs the final pivot. Margins 10 20 30
        // 40 with pivot 0.5 give a size delta of (-40, -60) and a position of (-10, -10).
        m_pivot = settings.Shorthand<Vector2>("pivot").value_or(m_pivot);
        m_anchoredPosition = Vector2{left, bottom} + Scaled(m_sizeDelta, m_pivot);
    }
    settings.Add("anchorMin", m_anchorMin);
    settings.Add("anchorMax", m_anchorMax);
    settings.Add("pivot", m_pivot);
    settings.Add("position", m_anchoredPosition);
    settings.Add("size", m_sizeDelta);
}

void Rectangle::SetAnchors(const Vector2& min, const Vector2& max) {
    if (!IsFinite(min) || !IsFinite(max)) return;
    m_anchorMin = min;
    m_anchorMax = max;
    Place();
}

void Rectangle::Set(Vector2& field, const Vector2& value) {
    if (field == value || !IsFinite(value)) return;
    field = value;
    Place();
}

void Rectangle::SetSize(Axis axis, float size) {
    Vector2 sizeDelta = m_sizeDelta;
    // With anchors 0 and 1 in a parent 200 wide, a size of 150 is stored as a delta of -50, so the
    // width still follows the parent later.
    sizeDelta[axis] = size - (m_anchorMax - m_anchorMin)[axis] * ParentRect().size[axis];
    SetSizeDelta(sizeDelta);
}

void Rectangle::SetSize(const Vector2& size) {
    SetSizeDelta(size - Scaled(m_anchorMax - m_anchorMin, ParentRect().size));
}

void Rectangle::PlaceAgainst(Edge edge, float inset, float size) {
    if (!IsFinite(Vector2{inset, size})) return;
    const Axis axis = edge == Edge::Left || edge == Edge::Right ? Horizontal : Vertical;
    const bool isUpper = edge == Edge::Right || edge == Edge::Top;
    m_anchorMin[axis] = m_anchorMax[axis] = isUpper ? 1 : 0;
    m_sizeDelta[axis] = size;
    // At the right edge, inset 10, size 100 and pivot 0.5 give -10 - 100 + 50 = -60: the pivot
    // lies 60 left of the parent's edge, and the right side 10 left of it.
    m_anchoredPosition[axis] = (isUpper ? -inset - size : inset) + size * m_pivot[axis];
    Place();
}

void Rectangle::FillParent() {
    // Written without placing; SetAnchors then places once, even if the anchors stay the same.
    m_sizeDelta = m_anchoredPosition = {};
    SetAnchors({0, 0}, {1, 1});
}

std::array<Vector3, 4> Rectangle::LocalCorners() const {
    const Vector2 min = m_rect.min;
    const Vector2 max = m_rect.Max();
    return {XYZ(min), Vector3{min.x, max.y, 0}, XYZ(max), Vector3{max.x, min.y, 0}};
}

std::array<Vector3, 4> Rectangle::WorldCorners() const {
    std::array<Vector3, 4> corners = LocalCorners();
    for (Vector3& corner : corners)
        corner = Object().ToWorld(corner);
    return corners;
}

Box Rectangle::BoundsIn(const SceneObject& space) const {
    const Matrix toSpace = space.WorldToLocal();
    const std::array<Vector3, 4> corners = WorldCorners();
    // Starts at a real corner, because a box that began at zero would pull the origin into the
    // bounds.
    Box box{TransformPoint(toSpace, corners[0]), {}};
    for (const Vector3& corner : corners)
        box.Include(TransformPoint(toSpace, corner));
    return box;
}

std::optional<Vector2> Rectangle::Meet(const Ray& ray) const {
    const Vector3 normal = Object().Forward();
    const float approach = Dot(ray.direction, normal);
    if (std::abs(approach) < 1e-6f) return std::nullopt;
    const float distance = Dot(Object().Position() - ray.origin, normal) / approach;
    if (distance < 0) return std::nullopt;
    return XY(Object().ToLocal(ray.At(distance)));
}

Rect Rectangle::ParentRect() const {
    const SceneObject* parent = Object().Parent();
    return parent && parent->GetRectangle() ? parent->GetRectangle()->m_rect : Rect{};
}

Vector2 Rectangle::AnchorPoint() const {
    const Rect parent = ParentRect();
    return parent.min + Scaled(m_anchorMin + Scaled(m_anchorMax - m_anchorMin, m_pivot), parent.size);
}

// Derives position and size from the stored numbers, and passes a new size on to the children.
void Rectangle::Place() {
    SceneObject& object = Object();
    const Vector3 position = XYZ(AnchorPoint() + m_anchoredPosition, object.m_position.z);
    if (position != object.m_position) {
        // Written directly, because SetLocalPosition would call FollowLocalPosition and change the
        // anchored position in turn.
        object.m_position = position;
        object.MarkMoved();
    }
    const Vector2 size = Scaled(m_anchorMax - m_anchorMin, ParentRect().size) + m_sizeDelta;
    const Rect rect{-Scaled(size, m_pivot), size};
    // Children depend on this rect and not on the position, so an unchanged one ends the descent.
    // A new one is stored before they read it through ParentRect.
    if (rect == m_rect) return;
    m_rect = rect;
    // By index, because a hook may change the children.
    for (int index = 0; index < object.ChildCount(); ++index)
        if (Rectangle* child = object.Child(index)->GetRectangle()) child->Place();
    object.Tell("OnResized", &Component::OnResized);
    if (object.Parent()) object.Parent()->Tell("OnChildChanged", &Component::OnChildChanged);
}

void Rectangle::FollowLocalPosition() {
    m_anchoredPosition = XY(Object().LocalPosition()) - AnchorPoint();
}

}  // namespace VoEngine
