#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <glm/mat4x4.hpp>
#include <vector>

#include "engine/types.h"

// The mathematics of what is shown; the rules of a match use none of it. Right is +x, up is +y, forward is +z, and
// angles are degrees. A positive turn about y goes from +z toward +x, and one about x looks down. Zero vectors never
// give NaN.
namespace VoEngine {

using Matrix = glm::mat4;

namespace Axis3 {
inline constexpr Vector3 right{1, 0, 0};
inline constexpr Vector3 up{0, 1, 0};
inline constexpr Vector3 forward{0, 0, 1};
}  // namespace Axis3

constexpr float Radians(float degrees) {
    return degrees * G::RADIANS_PER_DEGREE;
}
constexpr float Degrees(float radians) {
    return radians / G::RADIANS_PER_DEGREE;
}

// Unlike std::clamp it is defined when the bounds cross: then `least` wins. NaN becomes `least`.
template <class T>
constexpr T Clamp(T value, T least, T most) {
    return std::max(least, std::min(value, most));
}
constexpr float Clamp01(float value) {
    return Clamp(value, 0.0f, 1.0f);
}

// Blends numbers, vectors or colours. `share` is held between 0 and 1.
template <class T>
constexpr T Lerp(const T& from, const T& to, float share) {
    share = Clamp01(share);
    return from * (1 - share) + to * share;
}

// Blends values that are spread evenly from 0 to 1.
template <class T>
T Along(const std::vector<T>& values, float share, const T& withoutValues) {
    if (values.empty()) return withoutValues;
    const float place = Clamp01(share) * static_cast<float>(values.size() - 1);
    const size_t index = std::min(static_cast<size_t>(place), values.size() - 1);
    return Lerp(values[index], values[std::min(index + 1, values.size() - 1)], place - static_cast<float>(index));
}

constexpr Vector2 XY(const Vector3& v) {
    return {v.x, v.y};
}
constexpr Vector3 XYZ(const Vector2& v, float z = 0) {
    return {v.x, v.y, z};
}
constexpr Vector3 Flattened(const Vector3& v) {  // without its height
    return {v.x, 0, v.z};
}

// Each number of a times the same one of b.
constexpr Vector2 Scaled(const Vector2& a, const Vector2& b) {
    return {a.x * b.x, a.y * b.y};
}
constexpr Vector3 Scaled(const Vector3& a, const Vector3& b) {
    return {a.x * b.x, a.y * b.y, a.z * b.z};
}
// The lesser and the greater of each pair of numbers.
constexpr Vector3 Least(const Vector3& a, const Vector3& b) {
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::min(a.z, b.z)};
}
constexpr Vector3 Most(const Vector3& a, const Vector3& b) {
    return {std::max(a.x, b.x), std::max(a.y, b.y), std::max(a.z, b.z)};
}
inline bool IsFinite(const Vector2& v) {
    return std::isfinite(v.x) && std::isfinite(v.y);
}
inline bool IsFinite(const Vector3& v) {
    return IsFinite(XY(v)) && std::isfinite(v.z);
}

template <class Vector>
float Distance(const Vector& a, const Vector& b) {
    return Length(b - a);
}
template <class Vector>
Vector ClampLength(const Vector& v, float most) {
    const float length = Length(v);
    return length > most && length > 0 ? v * (most / length) : v;
}
float Angle(const Vector3& a, const Vector3& b);  // 0 to 180; 0 if one of them is zero
float Angle(const Vector2& a, const Vector2& b);
float Heading(const Vector3& direction);  // the turn about y that points +z along it: 0 to 360

// Euler angles roll about z, then pitch about x, then yaw about y.
Quaternion FromEuler(const Vector3& degrees);
Vector3 ToEuler(const Quaternion& rotation);  // each from 0 to 360
Quaternion AroundAxis(const Vector3& axis, float degrees);
// The rotation that points +z along direction, with +y as near to `up` as it can be. No rotation for a zero vector.
Quaternion LookRotation(const Vector3& direction, const Vector3& up = Axis3::up);
Quaternion Inverse(const Quaternion& rotation);
Quaternion Slerp(const Quaternion& from, const Quaternion& to, float share);  // by the shorter way

Matrix MatrixOf(const Vector3& position, const Quaternion& rotation, const Vector3& scale);
// Undoes a matrix from MatrixOf, or a product of such. One that is scaled to nothing gives a matrix of zeros.
Matrix InverseOfPlacement(const Matrix& matrix);
inline Vector3 TransformDirection(const Matrix& m, const Vector3& v) {
    return {m[0].x * v.x + m[1].x * v.y + m[2].x * v.z, m[0].y * v.x + m[1].y * v.y + m[2].y * v.z,
            m[0].z * v.x + m[1].z * v.y + m[2].z * v.z};
}
inline Vector3 TransformPoint(const Matrix& m, const Vector3& v) {
    return TransformDirection(m, v) + Vector3{m[3].x, m[3].y, m[3].z};
}

// One step of a critically damped approach that takes about smoothTime seconds and never overshoots. The caller keeps
// velocity from step to step. A deltaTime of 0 changes nothing.
float SmoothDamp(float current, float target, float& velocity, float smoothTime, float deltaTime);

struct Ray {
    Vector3 At(float distance) const { return origin + direction * distance; }

    Vector3 origin;
    Vector3 direction;  // of length 1
};

// A rectangle whose sides run along the axes.
struct Rect {
    constexpr Vector2 Max() const { return min + size; }
    constexpr Vector2 Center() const { return min + size * 0.5f; }
    constexpr bool Contains(const Vector2& point) const {
        return point.x >= min.x && point.y >= min.y && point.x < Max().x && point.y < Max().y;
    }
    friend constexpr bool operator==(const Rect&, const Rect&) = default;

    Vector2 min;
    Vector2 size;
};

// A box whose sides run along the axes.
struct Box {
    static constexpr Box Between(const Vector3& min, const Vector3& max) { return {(min + max) / 2, (max - min) / 2}; }

    constexpr Vector3 Min() const { return center - halfSize; }
    constexpr Vector3 Max() const { return center + halfSize; }
    constexpr Vector3 Size() const { return halfSize * 2; }
    // Grows the box until it holds the point.
    void Include(const Vector3& point) { *this = Between(Least(Min(), point), Most(Max(), point)); }
    friend constexpr bool operator==(const Box&, const Box&) = default;

    Vector3 center;
    Vector3 halfSize;
};

// What both hold. Where that is nothing, the result has no size.
constexpr Box Overlap(const Box& a, const Box& b) {
    const Vector3 min = Most(a.Min(), b.Min());
    return Box::Between(min, Most(min, Least(a.Max(), b.Max())));
}
constexpr Rect Overlap(const Rect& a, const Rect& b) {
    const Vector2 min{std::max(a.min.x, b.min.x), std::max(a.min.y, b.min.y)};
    const Vector2 max{std::min(a.Max().x, b.Max().x), std::min(a.Max().y, b.Max().y)};
    return {min, {std::max(max.x - min.x, 0.f), std::max(max.y - min.y, 0.f)}};
}
Box TransformBox(const Matrix& matrix, const Box& box);  // the box around the moved one

// Chance for what is only shown. It draws from ClientChance, which tests may seed, and never from a match.
namespace Chance {
int32_t Integer(int32_t least, int32_t end);  // without `end`; `least` if there is no such number
float Between(float least, float most);
Vector3 InUnitBall();
}  // namespace Chance

}  // namespace VoEngine
