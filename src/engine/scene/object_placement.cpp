/*
 * Keeps an object's placement relative to its parent and derives world rotation and scale by
 * recursion up the parents. The world setters convert their input into the parent's space and end
 * in the local ones, which ignore input that is unchanged or unusable. A change only flags the
 * object and those below it; RenewMatrix rebuilds the matrix and clears the flag.
 */
#include <cmath>

#include "engine/scene/object.h"
#include "engine/scene/rectangle.h"

namespace VoEngine {

void SceneObject::SetLocalPosition(const Vector3& position) {
    if (position == m_position || !IsFinite(position)) return;
    m_position = position;
    MarkMoved();
    if (m_rectangle) m_rectangle->FollowLocalPosition();
}

// Rotations that are multiplied up frame after frame would drift from length 1.
void SceneObject::SetLocalRotation(const Quaternion& rotation) {
    const auto& [x, y, z, w] = rotation;
    const float length = std::sqrt(x * x + y * y + z * z + w * w);
    // Also turns away the zero quaternion, where dividing by the length would store NaN.
    if (rotation == m_rotation || !std::isnormal(length)) return;
    m_rotation = std::abs(length - 1) < 1e-6f ? rotation : Quaternion{x / length, y / length, z / length, w / length};
    MarkMoved();
}

void SceneObject::SetLocalScale(const Vector3& scale) {
    if (scale == m_scale || !IsFinite(scale)) return;
    m_scale = scale;
    MarkMoved();
}

Quaternion SceneObject::Rotation() const {
    return m_parent ? m_parent->Rotation() * m_rotation : m_rotation;
}

Vector3 SceneObject::Scale() const {
    return m_parent ? Scaled(m_parent->Scale(), m_scale) : m_scale;
}

void SceneObject::SetPosition(const Vector3& position) {
    SetLocalPosition(m_parent ? m_parent->ToLocal(position) : position);
}

void SceneObject::SetRotation(const Quaternion& rotation) {
    // World rotation is parent * local, so the parent's share is taken off on the left.
    SetLocalRotation(m_parent ? Inverse(m_parent->Rotation()) * rotation : rotation);
}

void SceneObject::Rotate(const Vector3& degrees, Space space) {
    if (space == Space::Own)
        SetLocalRotation(m_rotation * FromEuler(degrees));
    else
        SetRotation(FromEuler(degrees) * Rotation());
}

void SceneObject::LookAt(const Vector3& point, const Vector3& up) {
    const Vector3 direction = point - Position();
    if (direction != Vector3{}) SetRotation(LookRotation(direction, up));
}

void SceneObject::MarkMoved() {
    // The early return relies on a flagged object having only flagged ones below it. RenewMatrix
    // fits this by asking the parent for its matrix before it clears its own flag.
    if (m_hasMoved) return;
    m_hasMoved = true;
    for (const auto& child : m_children)
        child->MarkMoved();
}

void SceneObject::RenewMatrix() const {
    m_localToWorld = MatrixOf(m_position, m_rotation, m_scale);
    if (m_parent) m_localToWorld = m_parent->LocalToWorld() * m_localToWorld;
    m_hasMoved = false;
    ++m_placementVersion;
}

}  // namespace VoEngine
