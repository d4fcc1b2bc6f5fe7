/*
 * Answers plane questions about points, lines, circles and sectors, mostly in integers. Several
 * methods build on relation, which places the foot of a perpendicular in thousandths of the way
 * from sp to ep; PointAtThousandths turns such a number back into a point. Nothing here keeps
 * state, and integer divisions drop the fraction, so a result can lie slightly off the exact
 * place.
 */
#include "base/math/geometry.h"

#include <cstdlib>

namespace VoBase {

// Two equal points give a = b = 0, which lineintersect then reports as no crossing.
KyLine KyLine::MakeLine(const KyVector2& p1, const KyVector2& p2) {
    const KyLine line{int64_t{p2.z} - p1.z, int64_t{p1.x} - p2.x, int64_t{p1.z} * p2.x - int64_t{p1.x} * p2.z};
    return line.a < 0 ? KyLine{-line.a, -line.b, -line.c} : line;
}

namespace MathUtil {

namespace {

KyVector2 PointAtThousandths(const KyVector2& sp, const KyVector2& ep, int64_t thousandths) {
    const KyVector2 way = ep - sp;
    return sp + KyVector2{Low32(thousandths * way.x / 1000), Low32(thousandths * way.z / 1000)};
}

}  // namespace

// The foot is below 0 before sp and above 1000 beyond ep; equal end points count as 0, which
// avoids dividing by zero. With sp (0, 0), ep (2000, 0) and op (500, 300) it is 1000 * 1000000 /
// 4000000 = 250.
int64_t relation(const KyVector2& sp, const KyVector2& ep, const KyVector2& op) {
    const KyVector2 way = ep - sp;
    const int64_t squaredLength = dot(way, way);
    return squaredLength == 0 ? 0 : 1000 * dot(op - sp, way) / squaredLength;
}

KyVector2 perpendicular(const KyVector2& sp, const KyVector2& ep, const KyVector2& op) {
    return PointAtThousandths(sp, ep, relation(sp, ep, op));
}

KyVector2 nearestPOnLine(const KyVector2& sp, const KyVector2& ep, const KyVector2& op) {
    const int64_t foot = relation(sp, ep, op);
    if (foot <= 0) return sp;
    if (foot >= 1000) return ep;
    return PointAtThousandths(sp, ep, foot);
}

int32_t p2LineDis(const KyVector2& sp, const KyVector2& ep, const KyVector2& op) {
    const int32_t distance = G::Distance(sp, ep);
    if (distance <= 0) return G::Distance(sp, op);
    // The cross product is twice the area of the triangle sp, ep, op, so dividing it by the base
    // gives the height.
    return Low32(std::abs(multiply(op, ep, sp) / distance));
}

int32_t p2LineNearestDist(const KyVector2& sp, const KyVector2& ep, const KyVector2& op, KyVector2& outP) {
    outP = nearestPOnLine(sp, ep, op);
    return G::Distance(op, outP);
}

// The normal must have length 1000, since it enters twice and 1000000 divides that out. Direction
// (600, -800) on normal (0, 1000) gives twice = -1600000 and the result (600, 800).
KyVector2 reflect(const KyVector2& dir, const KyVector2& normal) {
    const int64_t twice = 2 * dot(dir, normal);
    return {Low32(dir.x - twice * normal.x / 1000000), Low32(dir.z - twice * normal.z / 1000000)};
}

bool lineintersect(const KyLine& l1, const KyLine& l2, KyVector2& outP) {
    const int64_t determinant = l1.a * l2.b - l1.b * l2.a;
    if (determinant == 0) return false;
    outP = {Low32((l1.b * l2.c - l1.c * l2.b) / determinant), Low32((l1.c * l2.a - l1.a * l2.c) / determinant)};
    return true;
}

bool lineIntersectSide(const KyVector2& A, const KyVector2& B, const KyVector2& C, const KyVector2& D) {
    const KyVector2 line = A - B;
    const int32_t sideOfD = Low32(cross(line, D - A));
    const int32_t sideOfC = Low32(cross(line, C - A));
    return int64_t{sideOfD} * sideOfC <= 0;
}

bool CheckLinesegIntersect(const KyLineseg& u, const KyLineseg& v) {
    return lineIntersectSide(u.s, u.e, v.s, v.e) && lineIntersectSide(v.s, v.e, u.s, u.e);
}

int32_t Angle(const KyVector2& A, const KyVector2& B) {
    return CeilToInt(G::RadiansBetween(A, B) * 1000 / G::RADIANS_PER_DEGREE);
}

int32_t AngleSigned(const KyVector2& A, const KyVector2& B) {
    const float radians = G::RadiansBetween(A, B);
    // Exactly opposite directions have a cross product of 0 and so get the positive half turn.
    return CeilToInt((cross(A, B) >= 0 ? radians : -radians) * 1000 / G::RADIANS_PER_DEGREE);
}

bool GetLineIntersectOnCircle(const KyVector2& p, int32_t r, const KyVector2& sp, const KyVector2& ep,
                              const KyVector2& dir, KyVector2& outP) {
    const int64_t distance = p2LineDis(sp, ep, p);
    if (distance >= r) return false;
    // Both lengths come from right triangles that share the side from p to the line. With r =
    // 1000, distance = 600 and sp 750 away from p, halfChord is 800 and toFoot 450, so the exit is
    // 1250 from sp.
    const int64_t halfChord = G::Sqrt(int64_t{r} * r - distance * distance);
    const int64_t toFoot = G::Sqrt(G::SqrMagnitude(sp, p) - distance * distance);
    outP = sp + dir * Low32(halfChord + toFoot);
    return true;
}

bool CheckSectorAndCircle(const KyVector2& CirclePos, int32_t CircleR, const KyVector2& SectorPos, int32_t SectorR,
                          const KyVector2& SectorDir, int32_t SectorAngle) {
    const int64_t reach = int64_t{CircleR} + SectorR;
    if (G::SqrMagnitude(CirclePos, SectorPos) > Low32(reach * reach)) return false;
    // One division halves the opening and turns it into whole degrees: 90000 becomes 45.
    if (G::Angle(G::GetDir(SectorPos, CirclePos), SectorDir) <= SectorAngle / 2000) return true;

    const int32_t axis = AngleSigned({G::UNIT, 0}, SectorDir);
    const auto touchesEdge = [&](int32_t angle) {
        const KyVector2 edgeEnd = SectorPos + G::PointOnCircle(SectorR, angle);
        KyVector2 nearest;
        return CircleR >= p2LineNearestDist(SectorPos, edgeEnd, CirclePos, nearest);
    };
    // A circle whose centre is outside the opening can still reach over one of the two straight
    // edges.
    return touchesEdge(axis + SectorAngle / 2) || touchesEdge(axis - SectorAngle / 2);
}

}  // namespace MathUtil

}  // namespace VoBase
