#pragma once

#include "base/math/vector.h"

namespace VoBase {

// The line a*x + b*z + c = 0.
struct KyLine {
    int64_t a = 0;
    int64_t b = 0;
    int64_t c = 0;

    static KyLine MakeLine(const KyVector2& p1, const KyVector2& p2);  // a is never negative
};

struct KyLineseg {
    KyVector2 s;
    KyVector2 e;
};

// Plane geometry of the pitch. Angles are in thousandths of a degree, directions have length 1000.
namespace MathUtil {

constexpr int64_t dot(const KyVector2& dir1, const KyVector2& dir2) {
    return int64_t{dir1.x} * dir2.x + int64_t{dir1.z} * dir2.z;
}
constexpr int64_t cross(const KyVector2& dir1, const KyVector2& dir2) {
    return int64_t{dir1.x} * dir2.z - int64_t{dir1.z} * dir2.x;
}
// (sp - op) x (ep - op): its sign tells the side of the line from op through sp that ep lies on.
constexpr int64_t multiply(const KyVector2& sp, const KyVector2& ep, const KyVector2& op) {
    return cross(sp - op, ep - op);
}
constexpr int64_t dotmultiply(const KyVector2& sp, const KyVector2& ep, const KyVector2& op) {
    return dot(sp - op, ep - op);
}

// Where the perpendicular from op meets the line: 0 at sp, 1000 at ep.
int64_t relation(const KyVector2& sp, const KyVector2& ep, const KyVector2& op);
KyVector2 perpendicular(const KyVector2& sp, const KyVector2& ep, const KyVector2& op);
KyVector2 nearestPOnLine(const KyVector2& sp, const KyVector2& ep, const KyVector2& op);  // of the segment sp-ep
int32_t p2LineDis(const KyVector2& sp, const KyVector2& ep, const KyVector2& op);         // to the endless line
int32_t p2LineNearestDist(const KyVector2& sp, const KyVector2& ep, const KyVector2& op, KyVector2& outP);

KyVector2 reflect(const KyVector2& dir, const KyVector2& normal);

// Leaves outP unchanged when it returns false.
bool lineintersect(const KyLine& l1, const KyLine& l2, KyVector2& outP);

// Whether C and D are not both strictly on one side of the line A-B.
bool lineIntersectSide(const KyVector2& A, const KyVector2& B, const KyVector2& C, const KyVector2& D);
// Also returns true for segments that only touch, and for two segments on the same line, even with a gap between them.
bool CheckLinesegIntersect(const KyLineseg& u, const KyLineseg& v);

// Angle and AngleSigned round up, and return 0 when a direction is (0, 0).
int32_t Angle(const KyVector2& A, const KyVector2& B);
int32_t AngleSigned(const KyVector2& A, const KyVector2& B);  // positive from +x toward +z

// Finds where the ray from sp along dir, on the line sp-ep, leaves the circle. Leaves outP unchanged when it returns
// false.
bool GetLineIntersectOnCircle(const KyVector2& p, int32_t r, const KyVector2& sp, const KyVector2& ep,
                              const KyVector2& dir, KyVector2& outP);

// SectorAngle is the full opening.
bool CheckSectorAndCircle(const KyVector2& CirclePos, int32_t CircleR, const KyVector2& SectorPos, int32_t SectorR,
                          const KyVector2& SectorDir, int32_t SectorAngle);

}  // namespace MathUtil

}  // namespace VoBase
