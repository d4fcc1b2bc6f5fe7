/*
 * Does the arithmetic for directions, angles and points on the x-z plane, and maps resource types
 * to their id ranges and folders. KyVector2 holds integers, and products of its coordinates are
 * widened to 64 bits before they are multiplied. The angle functions go through float and round up
 * at the end. The two resource lookups share FindResKind, which reads RES_KINDS by index.
 */
#include "base/vector.h"

#include <algorithm>
#include <cstdio>
#include <iterator>

namespace VoBase {

Quaternion Quaternion::LookRotation(float x, float z) {
    const double length = std::sqrt(double{x} * x + double{z} * z);
    // Written as a negation so that NaN also ends here, not only a zero length.
    if (!(length > 0)) return {};
    // Half the turn, from the cosine of the whole.
    const double cosine = z / length;
    // For x = 1 and z = 0 the cosine is 0 and both halves are about 0.707, a quarter turn about
    // the y axis. The cosine can't tell left from right, so the sign of x decides that below.
    const double sinHalf = std::sqrt((1 - cosine) / 2);
    const double cosHalf = std::sqrt((1 + cosine) / 2);
    return {0, static_cast<float>(x < 0 ? -sinHalf : sinHalf), 0, static_cast<float>(cosHalf)};
}

// Rotates with two cross products instead of building a matrix. This holds only for a quaternion
// of length 1.
Vector3 operator*(const Quaternion& rotation, const Vector3& v) {
    const Vector3 axis{rotation.x, rotation.y, rotation.z};
    const Vector3 across = Cross(axis, v) * 2;
    return v + across * rotation.w + Cross(axis, across);
}

KyVector2 KyVector2::normalized() const {
    if (x == 0 && z == 0) return zero;
    constexpr int64_t squaredLength = int64_t{G::UNIT} * G::UNIT;
    const int64_t xx = int64_t{x} * x;
    const int64_t zz = int64_t{z} * z;
    // Takes the root of each coordinate's share of the squared length: for (3, 4) these are 9/25
    // and 16/25, which give 0.6 and 0.8 of UNIT. Squaring loses the signs, so they are put back at
    // the end.
    const int32_t across = Low32(G::Sqrt(xx * squaredLength / (xx + zz)));
    const int32_t along = Low32(G::Sqrt(zz * squaredLength / (xx + zz)));
    return {x < 0 ? -across : across, z < 0 ? -along : along};
}

std::string KyVector2::ToString() const {
    return "(x=" + std::to_string(x) + ", z=" + std::to_string(z) + ")";
}

namespace G {

namespace {

struct ResKind {
    uint32_t min;
    uint32_t max;
    const char* folder;
};

// In the order of KyResType.
constexpr ResKind RES_KINDS[] = {
    {MIN_AUDIO_ID, MAX_AUDIO_ID, "ddab/audio"},
    {MIN_MATERIALS_ID, MAX_MATERIALS_ID, "ddab/materials"},
    {MIN_MISC_ID, MAX_MISC_ID, "ddab/misc"},
    {MIN_MODEL_ID, MAX_MODEL_ID, "ddab/model"},
    {MIN_SCENE_ID, MAX_SCENE_ID, "ddab/scene"},
    {MIN_FX_SPELL_ID, MAX_FX_SPELL_ID, "ddab/spell_fx"},
    {MIN_TEXTURE_ID, MAX_TEXTURE_ID, "ddab/texture"},
    {MIN_UI_ID, MAX_UI_ID, "ddab/ui"},
    {MIN_FX_UI_ID, MAX_FX_UI_ID, "ddab/ui_fx"},
    {MIN_CAMERA_ID, MAX_CAMERA_ID, "ddab/camera"},
    {MIN_EMOJI_ID, MAX_EMOJI_ID, "ddab/emoji"},
    {MIN_HEROSKINICON_ID, MAX_HEROSKINICON_ID, "ddab/heroskinicon"},
    {MIN_HEROSKILLICON_ID, MAX_HEROSKILLICON_ID, "ddab/heroskillicon"},
};
// A new type without a row stops the build, but a wrong order of the rows is not noticed.
static_assert(std::size(RES_KINDS) == static_cast<size_t>(KyResType::Max));

const ResKind* FindResKind(KyResType type) {
    // As an unsigned number a negative type becomes large, so one comparison covers both ends.
    const auto index = static_cast<uint32_t>(type);
    return index < std::size(RES_KINDS) ? &RES_KINDS[index] : nullptr;
}

int Sign(int64_t value) {
    return (value > 0) - (value < 0);
}

}  // namespace

void GET_RES_ID_RANGE(KyResType type, uint32_t& min, uint32_t& max) {
    const ResKind* kind = FindResKind(type);
    min = kind ? kind->min : 0;
    max = kind ? kind->max : 0;
}

const char* GET_RES_PATH_EXTEND(KyResType type) {
    const ResKind* kind = FindResKind(type);
    if (!kind) std::fputs("必须指定一个资源目录\n", stderr);
    return kind ? kind->folder : nullptr;
}

int64_t SqrtOfLarge(int64_t num) {
    // The double's root is off by one at most; root * root still fits below this limit.
    int64_t root = std::min(static_cast<int64_t>(std::sqrt(static_cast<double>(num))), int64_t{3037000499});
    if (root * root > num) --root;
    // Rounds to the nearest root: (root + 0.5) squared is num's limit, root * root + root + 0.25.
    // For 12 the root is 3 and 3 is left over, so it stays 3; for 13, 4 is left over and it
    // becomes 4.
    const int64_t beyond = num - root * root;
    return beyond > root ? root + 1 : root;
}

float RadiansBetween(const KyVector2& A, const KyVector2& B) {
    const auto lengthA = static_cast<float>(Sqrt(SqrMagnitude(KyVector2::zero, A)));
    const auto lengthB = static_cast<float>(Sqrt(SqrMagnitude(KyVector2::zero, B)));
    // A vector without length has no direction, and dividing by it would not give an angle.
    if (lengthA == 0 || lengthB == 0) return 0;
    const auto dot = static_cast<float>(int64_t{A.x} * B.x + int64_t{A.z} * B.z);
    return Acos(dot / (lengthA * lengthB));
}

int32_t Angle(const KyVector2& A, const KyVector2& B) {
    return CeilToInt(RadiansBetween(A, B) / RADIANS_PER_DEGREE);
}

KyVector2 PointOnCircle(int32_t radius, int32_t angle) {
    // The angle is in degrees times UNIT, unlike the result of Angle, which is in degrees. Angle 0
    // lies on the positive x axis.
    const float radians = static_cast<float>(angle) * RADIANS_PER_DEGREE / UNIT;
    const auto r = static_cast<float>(radius);
    return {CeilToInt(r * Cos(radians)), CeilToInt(r * Sin(radians))};
}

bool IsINRect(const KyVector2& point, const KyVector2& v0, const KyVector2& v1, const KyVector2& v2,
              const KyVector2& v3) {
    const auto side = [&point](const KyVector2& a, const KyVector2& b) {
        return Sign(Multiply(point.x, point.z, a.x, a.z, b.x, b.z));
    };
    // Each pair is two opposite edges taken in the same direction, so a point between them has
    // different signs and the product isn't positive. A point on an edge gives 0 and counts as
    // inside. The corners must be passed in order around the rectangle.
    return side(v3, v2) * side(v0, v1) <= 0 && side(v2, v1) * side(v3, v0) <= 0;
}

}  // namespace G

}  // namespace VoBase
