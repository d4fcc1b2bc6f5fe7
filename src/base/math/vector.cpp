/*
 * Rotates view vectors in floats and does the logic's geometry on integer points. The integer part
 * multiplies in 64 bits and rounds its roots to the nearest integer. Angles and circle points pass
 * through single floats instead, and return to integers rounded up.
 */
#include "base/math/vector.h"

#include <algorithm>

namespace VoBase {

Quaternion Quaternion::LookRotation(float x, float z) {
    const double length = std::sqrt(double{x} * x + double{z} * z);
    if (!(length > 0)) return {};
    // A quaternion needs the sine and cosine of half the angle; both follow from the cosine of the whole angle.
    const double cosine = z / length;
    // Facing +x gives cosine 0, so both halves are sqrt(0.5), about 0.707: a quarter turn.
    const double sinHalf = std::sqrt((1 - cosine) / 2);
    const double cosHalf = std::sqrt((1 + cosine) / 2);
    return {0, static_cast<float>(x < 0 ? -sinHalf : sinHalf), 0, static_cast<float>(cosHalf)};
}

Vector3 operator*(const Quaternion& rotation, const Vector3& v) {
    const Vector3 axis{rotation.x, rotation.y, rotation.z};
    const Vector3 across = Cross(axis, v) * 2;
    // Gives a pure rotation only while the quaternion has length 1.
    return v + across * rotation.w + Cross(axis, across);
}

KyVector2 KyVector2::normalized() const {
    if (x == 0 && z == 0) return zero;
    constexpr int64_t squaredLength = int64_t{G::UNIT} * G::UNIT;
    const int64_t xx = int64_t{x} * x;
    const int64_t zz = int64_t{z} * z;
    // (3, 4) gives 9 * 1000000 / 25 = 360000, whose root is 600; z gets 800.
    const int32_t across = Low32(G::Sqrt(xx * squaredLength / (xx + zz)));
    const int32_t along = Low32(G::Sqrt(zz * squaredLength / (xx + zz)));
    return {x < 0 ? -across : across, z < 0 ? -along : along};
}

std::string KyVector2::ToString() const {
    return "(x=" + std::to_string(x) + ", z=" + std::to_string(z) + ")";
}

namespace G {

namespace {

int Sign(int64_t value) {
    return (value > 0) - (value < 0);
}

}  // namespace

int64_t SqrtOfLarge(int64_t num) {
    // The double's root is off by one at most; root * root still fits below this limit.
    int64_t root = std::min(static_cast<int64_t>(std::sqrt(static_cast<double>(num))), int64_t{3037000499});
    if (root * root > num) --root;
    const int64_t beyond = num - root * root;
    // The middle between both candidates squares to root * root + root + 0.25, so only a remainder
    // above root rounds up: 6 is 2 * 2 + 2 and gives 2, 7 gives 3.
    return beyond > root ? root + 1 : root;
}

float RadiansBetween(const KyVector2& A, const KyVector2& B) {
    const auto lengthA = static_cast<float>(Sqrt(SqrMagnitude(KyVector2::zero, A)));
    const auto lengthB = static_cast<float>(Sqrt(SqrMagnitude(KyVector2::zero, B)));
    if (lengthA == 0 || lengthB == 0) return 0;
    const auto dot = static_cast<float>(int64_t{A.x} * B.x + int64_t{A.z} * B.z);
    // Rounding can push the quotient of parallel directions just past 1, which Acos clamps.
    return Acos(dot / (lengthA * lengthB));
}

int32_t Angle(const KyVector2& A, const KyVector2& B) {
    return CeilToInt(RadiansBetween(A, B) / RADIANS_PER_DEGREE);
}

KyVector2 PointOnCircle(int32_t radius, int32_t angle) {
    const float radians = static_cast<float>(angle) * RADIANS_PER_DEGREE / UNIT;
    const auto r = static_cast<float>(radius);
    return {CeilToInt(r * Cos(radians)), CeilToInt(r * Sin(radians))};
}

bool IsINRect(const KyVector2& point, const KyVector2& v0, const KyVector2& v1, const KyVector2& v2,
              const KyVector2& v3) {
    const auto side = [&point](const KyVector2& a, const KyVector2& b) {
        return Sign(Multiply(point.x, point.z, a.x, a.z, b.x, b.z));
    };
    // Opposite edges are taken in the same direction, so a point between them has opposite signs,
    // and one on an edge gives 0. Multiplying signs instead of cross products can't overflow.
    return side(v3, v2) * side(v0, v1) <= 0 && side(v2, v1) * side(v3, v0) <= 0;
}

}  // namespace G

}  // namespace VoBase
