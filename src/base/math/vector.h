#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

#include "base/math/trig.h"

namespace VoBase {

struct Vector2 {
    float x = 0;
    float y = 0;

    // 0 is x and 1 is y.
    constexpr float& operator[](int axis) { return axis == 0 ? x : y; }
    constexpr float operator[](int axis) const { return axis == 0 ? x : y; }
    constexpr Vector2& operator+=(const Vector2& v) { return *this = *this + v; }
    constexpr Vector2& operator-=(const Vector2& v) { return *this = *this - v; }

    constexpr Vector2 operator-() const { return {-x, -y}; }
    friend constexpr Vector2 operator+(const Vector2& a, const Vector2& b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr Vector2 operator-(const Vector2& a, const Vector2& b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr Vector2 operator*(const Vector2& v, float f) { return {v.x * f, v.y * f}; }
    friend constexpr Vector2 operator/(const Vector2& v, float f) { return {v.x / f, v.y / f}; }
    friend constexpr bool operator==(const Vector2&, const Vector2&) = default;
};

constexpr float Dot(const Vector2& a, const Vector2& b) {
    return a.x * b.x + a.y * b.y;
}
inline float Length(const Vector2& v) {
    return Sqrt(Dot(v, v));
}
inline Vector2 Normalized(const Vector2& v) {
    const float length = Length(v);
    return length > 0 ? v / length : Vector2{};
}

// A place or direction of the view, in world units; y is the height.
struct Vector3 {
    float x = 0;
    float y = 0;
    float z = 0;

    constexpr Vector3& operator+=(const Vector3& v) { return *this = *this + v; }
    constexpr Vector3& operator-=(const Vector3& v) { return *this = *this - v; }

    constexpr Vector3 operator-() const { return {-x, -y, -z}; }
    friend constexpr Vector3 operator+(const Vector3& a, const Vector3& b) { return {a.x + b.x, a.y + b.y, a.z + b.z}; }
    friend constexpr Vector3 operator-(const Vector3& a, const Vector3& b) { return {a.x - b.x, a.y - b.y, a.z - b.z}; }
    friend constexpr Vector3 operator*(const Vector3& v, float f) { return {v.x * f, v.y * f, v.z * f}; }
    friend constexpr Vector3 operator*(float f, const Vector3& v) { return v * f; }
    friend constexpr Vector3 operator/(const Vector3& v, float f) { return {v.x / f, v.y / f, v.z / f}; }
    friend constexpr bool operator==(const Vector3&, const Vector3&) = default;
};

constexpr float Dot(const Vector3& a, const Vector3& b) {
    return a.x * b.x + a.y * b.y + a.z * b.z;
}
constexpr Vector3 Cross(const Vector3& a, const Vector3& b) {
    return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x};
}
inline float Length(const Vector3& v) {
    return Sqrt(Dot(v, v));
}
inline Vector3 Normalized(const Vector3& v) {
    const float length = Length(v);
    return length > 0 ? v / length : Vector3{};
}

// Four numbers of a script or a shader.
struct Vector4 {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 0;

    friend constexpr bool operator==(const Vector4&, const Vector4&) = default;
};

struct Color {
    float r = 0;
    float g = 0;
    float b = 0;
    float a = 0;

    constexpr Color WithAlpha(float alpha) const { return {r, g, b, alpha}; }

    friend constexpr Color operator+(const Color& c, const Color& d) {
        return {c.r + d.r, c.g + d.g, c.b + d.b, c.a + d.a};
    }
    friend constexpr Color operator*(const Color& c, const Color& d) {
        return {c.r * d.r, c.g * d.g, c.b * d.b, c.a * d.a};
    }
    friend constexpr Color operator*(const Color& c, float f) { return {c.r * f, c.g * f, c.b * f, c.a * f}; }
    friend constexpr bool operator==(const Color&, const Color&) = default;
};

struct Quaternion {
    float x = 0;
    float y = 0;
    float z = 0;
    float w = 1;

    // The turn about the height axis that makes +z point along (x, z).
    static Quaternion LookRotation(float x, float z);

    // Turns by b first, then by a.
    friend constexpr Quaternion operator*(const Quaternion& a, const Quaternion& b) {
        return {a.w * b.x + a.x * b.w + a.y * b.z - a.z * b.y, a.w * b.y + a.y * b.w + a.z * b.x - a.x * b.z,
                a.w * b.z + a.z * b.w + a.x * b.y - a.y * b.x, a.w * b.w - a.x * b.x - a.y * b.y - a.z * b.z};
    }
    friend constexpr bool operator==(const Quaternion&, const Quaternion&) = default;
};

Vector3 operator*(const Quaternion& rotation, const Vector3& v);

// 32-bit arithmetic of the logic wraps: compute in 64 bits, keep the low half.
constexpr int32_t Low32(int64_t value) {
    return static_cast<int32_t>(value);
}

// For amounts such as damage, where a wrapped result would turn a huge hit into a small one.
constexpr int32_t Clamp32(int64_t value) {
    return value < INT32_MIN ? INT32_MIN : value > INT32_MAX ? INT32_MAX : static_cast<int32_t>(value);
}

// Returns value * percent / 100, rounded toward 0. The product can't overflow.
constexpr int32_t PercentOf(int32_t value, int32_t percent) {
    return Clamp32(int64_t{value} * percent / 100);
}

// A place or direction on the pitch, in logic units.
struct KyVector2 {
    int32_t x = 0;
    int32_t z = 0;

    static const KyVector2 zero;

    constexpr KyVector2 left() const { return {Low32(-int64_t{z}), x}; }
    constexpr KyVector2 right() const { return {z, Low32(-int64_t{x})}; }
    constexpr KyVector2 back() const { return {Low32(-int64_t{x}), Low32(-int64_t{z})}; }
    KyVector2 normalized() const;  // of length 1000; (0, 0) stays
    std::string ToString() const;

    constexpr KyVector2& operator+=(const KyVector2& v) { return *this = *this + v; }
    constexpr KyVector2& operator-=(const KyVector2& v) { return *this = *this - v; }

    friend constexpr KyVector2 operator+(const KyVector2& a, const KyVector2& b) {
        return {Low32(int64_t{a.x} + b.x), Low32(int64_t{a.z} + b.z)};
    }
    friend constexpr KyVector2 operator-(const KyVector2& a, const KyVector2& b) {
        return {Low32(int64_t{a.x} - b.x), Low32(int64_t{a.z} - b.z)};
    }
    // Multiplies and divides by 1000, so a direction of length 1000 times a distance is an offset of that distance.
    friend constexpr KyVector2 operator*(const KyVector2& v, int32_t thousandths) {
        return {Low32(int64_t{v.x} * thousandths / 1000), Low32(int64_t{v.z} * thousandths / 1000)};
    }
    friend constexpr KyVector2 operator*(const KyVector2& v, uint32_t thousandths) {
        return {Low32(int64_t{v.x} * thousandths / 1000), Low32(int64_t{v.z} * thousandths / 1000)};
    }
    friend constexpr bool operator==(const KyVector2&, const KyVector2&) = default;
};

inline constexpr KyVector2 KyVector2::zero{};

namespace G {

inline constexpr int32_t UNIT = 1000;  // logic units per world unit
inline constexpr uint32_t AI_FINDPATH_INTERVAL = 500;
inline constexpr uint32_t MAX_CHIP_COUNT = 30;
inline constexpr const char* LUA_FUNC_NAME_UIREFRESH = "UIRefresh";

int64_t SqrtOfLarge(int64_t num);

// The integer nearest to the root; 0 for a negative number.
inline int64_t Sqrt(int64_t num) {
    if (num <= 0) return 0;
    // Below 2^48 a double's root can't round across the middle between two integers.
    // NOLINTNEXTLINE(bugprone-incorrect-roundings): a root is never negative.
    if (num < int64_t{1} << 48) return static_cast<int64_t>(std::sqrt(static_cast<double>(num)) + 0.5);
    return SqrtOfLarge(num);
}

constexpr int64_t SqrMagnitude(const KyVector2& p0, const KyVector2& p1) {
    const KyVector2 way = p1 - p0;
    return int64_t{way.x} * way.x + int64_t{way.z} * way.z;
}

// Whether the points are at most that far from each other.
constexpr bool IsWithin(const KyVector2& p0, const KyVector2& p1, int64_t distance) {
    return SqrMagnitude(p0, p1) <= distance * distance;
}

inline int32_t Distance(const KyVector2& p0, const KyVector2& p1) {
    return Low32(Sqrt(SqrMagnitude(p0, p1)));
}

// The direction of length 1000 from start to end; (1000, 0) when they are one point.
inline KyVector2 GetDir(const KyVector2& start, const KyVector2& end) {
    const int32_t distance = Distance(start, end);
    if (distance <= 0) return {UNIT, 0};
    const KyVector2 way = end - start;
    return {Low32(int64_t{way.x} * UNIT) / distance, Low32(int64_t{way.z} * UNIT) / distance};
}

inline constexpr float RADIANS_PER_DEGREE = 0.017453292f;

// From 0 to pi; 0 when one of the directions is (0, 0).
float RadiansBetween(const KyVector2& A, const KyVector2& B);
// Whole degrees between two directions, rounded up: 0 to 180.
int32_t Angle(const KyVector2& A, const KyVector2& B);

// Returns the point's offset from the centre, rounded up. The angle is in thousandths of a degree from +x toward +z.
KyVector2 PointOnCircle(int32_t radius, int32_t angle);

// (p1 - p0) x (p2 - p0): its sign tells the side of the line p0-p2 that p1 lies on.
constexpr int64_t Multiply(int64_t p1x, int64_t p1y, int64_t p2x, int64_t p2y, int64_t p0x, int64_t p0y) {
    return (p1x - p0x) * (p2y - p0y) - (p2x - p0x) * (p1y - p0y);
}

// Whether the point lies in or on the parallelogram with these corners, given in order around it.
bool IsINRect(const KyVector2& point, const KyVector2& v0, const KyVector2& v1, const KyVector2& v2,
              const KyVector2& v3);

constexpr float Int2Float(int32_t n) {
    const int32_t whole = n / 1000;
    return static_cast<float>(whole + n % 1000 * 0.001);
}
constexpr float Int2Float2(int32_t n) {
    const int32_t whole = n / 100;
    return static_cast<float>(whole + n % 100 * 0.01);
}

constexpr Vector3 JV2V(const KyVector2& v) {
    return {Int2Float(v.x), 0, Int2Float(v.z)};
}
inline KyVector2 V2JV(const Vector3& v) {
    return {CeilToInt(v.x * 1000), CeilToInt(v.z * 1000)};
}

}  // namespace G

}  // namespace VoBase

template <>
struct std::hash<VoBase::KyVector2> {
    size_t operator()(const VoBase::KyVector2& v) const noexcept {
        return static_cast<uint32_t>(v.x) + static_cast<uint32_t>(v.z);
    }
};
