/*
 * Angles, rotations, placement matrices, smoothing and random picks for what is shown. Most
 * rotation work converts the engine's types to glm, computes there and converts back. Angles that
 * are read back as a turn go through one helper that brings them into 0 to 360. Zero vectors are
 * caught before they can reach a division, and the only state used from call to call is the
 * ClientChance generator and the velocity that a caller of SmoothDamp keeps.
 */
#include "engine/scene/math.h"

#include <cmath>
#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/quaternion.hpp>

#include "base/math/random.h"

namespace VoEngine {

namespace {

glm::vec3 ToGlm(const Vector3& v) {
    return {v.x, v.y, v.z};
}
// glm's constructor takes w first while Quaternion lists it last; mixing up the two orders would
// still compile.
glm::quat ToGlm(const Quaternion& q) {
    return {q.w, q.x, q.y, q.z};
}
Quaternion FromGlm(const glm::quat& q) {
    return {q.x, q.y, q.z, q.w};
}

// Rounding errors around 0 would otherwise read as 359.99998.
float WithinTurn(double radians) {
    // atan2 yields -180 to 180 degrees, so a turn of -90 comes out as 270.
    const double degrees = glm::degrees(radians);
    if (std::abs(degrees) < 1e-4) return 0;
    return static_cast<float>(degrees < 0 ? degrees + 360 : degrees);
}

}  // namespace

float Angle(const Vector3& a, const Vector3& b) {
    if (a == Vector3{} || b == Vector3{}) return 0;
    // The lengths of a and b scale both arguments alike and cancel out, so neither needs
    // normalizing. (1, 0, 0) and (0, 2, 0) give atan2(2, 0), which is 90.
    return Degrees(std::atan2(Length(Cross(a, b)), Dot(a, b)));
}

float Angle(const Vector2& a, const Vector2& b) {
    return Angle(XYZ(a), XYZ(b));
}

float Heading(const Vector3& direction) {
    return direction.x == 0 && direction.z == 0 ? 0 : WithinTurn(std::atan2(direction.x, direction.z));
}

Quaternion FromEuler(const Vector3& degrees) {
    const Vector3 half = degrees * (G::RADIANS_PER_DEGREE / 2);
    const Quaternion pitch{std::sin(half.x), 0, 0, std::cos(half.x)};
    const Quaternion yaw{0, std::sin(half.y), 0, std::cos(half.y)};
    const Quaternion roll{0, 0, std::sin(half.z), std::cos(half.z)};
    // The product acts from right to left, so the roll comes first.
    return yaw * pitch * roll;
}

Vector3 ToEuler(const Quaternion& rotation) {
    const glm::dmat3 axes = glm::mat3_cast(glm::normalize(glm::dquat(ToGlm(rotation))));
    const double level = std::hypot(axes[2].x, axes[2].z);
    // `level` is never negative, so the pitch stays within 90 degrees of the horizon, and other
    // angles return in an equivalent form: (100, 0, 0) reads back as (80, 180, 180).
    const float pitch = WithinTurn(std::atan2(-axes[2].y, level));
    // Looking straight up or down, yaw and roll turn about one axis, and the yaw takes all of it.
    if (level < 1e-5) return {pitch, WithinTurn(std::atan2(-axes[0].z, axes[0].x)), 0};
    return {pitch, WithinTurn(std::atan2(axes[2].x, axes[2].z)), WithinTurn(std::atan2(axes[0].y, axes[1].y))};
}

Quaternion AroundAxis(const Vector3& axis, float degrees) {
    const Vector3 unit = Normalized(axis);
    return unit == Vector3{} ? Quaternion{} : FromGlm(glm::angleAxis(Radians(degrees), ToGlm(unit)));
}

Quaternion LookRotation(const Vector3& direction, const Vector3& up) {
    const Vector3 forward = Normalized(direction);
    if (forward == Vector3{}) return {};
    Vector3 right = Cross(Normalized(up), forward);
    // Along `up` every sideways direction is as good as another.
    if (Length(right) < 1e-6f) right = Cross(Axis3::up, forward);
    // Both cross products vanish if forward itself is vertical; +x then serves as right.
    right = Length(right) < 1e-6f ? Axis3::right : Normalized(right);
    return FromGlm(glm::quat_cast(glm::mat3(ToGlm(right), ToGlm(Cross(forward, right)), ToGlm(forward))));
}

Quaternion Inverse(const Quaternion& rotation) {
    // Negating the vector part inverts only a quaternion of length 1.
    return {-rotation.x, -rotation.y, -rotation.z, rotation.w};
}

Quaternion Slerp(const Quaternion& from, const Quaternion& to, float share) {
    return FromGlm(glm::normalize(glm::slerp(ToGlm(from), ToGlm(to), Clamp01(share))));
}

Matrix MatrixOf(const Vector3& position, const Quaternion& rotation, const Vector3& scale) {
    const glm::mat3 axes = glm::mat3_cast(ToGlm(rotation));
    return {glm::vec4(axes[0] * scale.x, 0), glm::vec4(axes[1] * scale.y, 0), glm::vec4(axes[2] * scale.z, 0),
            glm::vec4(ToGlm(position), 1)};
}

Matrix InverseOfPlacement(const Matrix& matrix) {
    // isnormal also turns down determinants that are infinite, NaN or too small for full
    // precision: a scale of 1e-13 on each axis gives 1e-39.
    return std::isnormal(glm::determinant(glm::mat3(matrix))) ? glm::affineInverse(matrix) : Matrix(0);
}

float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime) {
    if (deltaTime <= 0) return current;
    const float stiffness = 2 / std::max(smoothTime, 0.0001f);
    const float decay = std::exp(-stiffness * deltaTime);
    const float offset = current - target;
    const float drift = (velocity + stiffness * offset) * deltaTime;
    const float newOffset = (offset + drift) * decay;
    // A change of sign means that the step went past the target, so it ends there at rest.
    if (offset * newOffset < 0) {
        velocity = 0;
        return target;
    }
    velocity = (velocity - stiffness * drift) * decay;
    return target + newOffset;
}

Box TransformBox(const Matrix& matrix, const Box& box) {
    // Absolute values add up the farthest reach of the turned sides: a cube of half size 1, turned
    // 45 degrees about y, reaches 1.41 along x.
    const glm::vec3 half = glm::abs(glm::vec3(matrix[0])) * box.halfSize.x +
                           glm::abs(glm::vec3(matrix[1])) * box.halfSize.y +
                           glm::abs(glm::vec3(matrix[2])) * box.halfSize.z;
    return {TransformPoint(matrix, box.center), {half.x, half.y, half.z}};
}

int32_t Chance::Integer(int32_t least, int32_t end) {
    // The first test also keeps end - 1 from overflowing.
    return end <= least ? least : ClientChance().Range(least, end - 1);
}

float Chance::Between(float least, float most) {
    return least + (most - least) * static_cast<float>(ClientChance().Real1());
}

Vector3 Chance::InUnitBall() {
    // Points of the cube outside the ball are thrown away, which keeps the spread even. About 52%
    // are kept, so the count of draws varies.
    for (;;) {
        const Vector3 point{Between(-1, 1), Between(-1, 1), Between(-1, 1)};
        if (Dot(point, point) <= 1) return point;
    }
}

}  // namespace VoEngine
