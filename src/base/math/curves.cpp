#include "base/math/curves.h"

#include <algorithm>
#include <cmath>

namespace VoBase {

bool KyCircle::Init(const KyVector2& p1, const KyVector2& p2, const KyVector2& p3) {
    const int64_t x1 = p1.x, z1 = p1.z, x2 = p2.x, z2 = p2.z, x3 = p3.x, z3 = p3.z;
    const int64_t determinant = x1 * (z2 - z3) + x2 * (z3 - z1) + x3 * (z1 - z2);
    if (determinant == 0) return false;  // all on one line
    const int64_t r1 = x1 * x1 + z1 * z1;
    const int64_t r2 = x2 * x2 + z2 * z2;
    const int64_t r3 = x3 * x3 + z3 * z3;
    const int64_t twiceX = (r1 * (z2 - z3) + r2 * (z3 - z1) + r3 * (z1 - z2)) / determinant;
    const int64_t twiceZ = (r1 * (x3 - x2) + r2 * (x1 - x3) + r3 * (x2 - x1)) / determinant;
    centerPoint = {Low32(twiceX >> 1), Low32(twiceZ >> 1)};
    radius = G::Distance(p1, centerPoint);
    return true;
}

bool KyCircle::Init(const KyVector2& cp, int32_t nRadius) {
    centerPoint = cp;
    radius = nRadius;
    return true;
}

void KyCircle::SetInfo(int32_t nFromAngle, int32_t nAngleSigned, int32_t nTotalAngle, int32_t nLength) {
    fromAngle = nFromAngle;
    angleSigned = nAngleSigned;
    totalAngle = nTotalAngle;
    length = nLength;
}

KyVector2 KyCircle::GetPoint(int32_t angle) const {
    return centerPoint + G::PointOnCircle(radius, angle);
}

KyVector2 KyCircle::MoveAlong(int32_t nLength) {
    if (length != 0) {
        const int64_t way = Low32(int64_t{Low32(int64_t{nLength} * totalAngle)} * angleSigned);
        fromAngle = Low32(fromAngle + way / length);
    }
    return GetPoint(fromAngle);
}

KyVector2 KyBezier::Get(int32_t t) const {
    const int64_t after = t;
    const int64_t before = 1000 - after;
    const auto blend = [&](int64_t start, int64_t control, int64_t end) {
        return Low32((before * before * start + 2 * before * after * control + after * after * end) / 1000000);
    };
    return {blend(sp.x, cp.x, ep.x), blend(sp.z, cp.z, ep.z)};
}

int32_t KyParabola::GetY(int64_t nTime) const {
    if (m_nHalfTimeLength == 0) return 0;
    const int64_t t = std::min(nTime, m_nTimeLength);
    const int64_t h = m_nHalfTimeLength;
    return Low32(-m_nOffset * t * t / (h * h) + 2 * m_nOffset * t / h);
}

int64_t KyParabola::Magnitude(int64_t t1, int64_t t2) const {
    return Low32(int64_t{GetY(t1)} - GetY(t2));
}

namespace BezierUtil {

std::vector<Vector3> PathControlPointGenerator(std::span<const Vector3> path) {
    if (path.empty()) return {};
    if (path.size() == 1) return {3, path[0]};
    std::vector<Vector3> points;
    points.reserve(path.size() + 2);
    const bool closed = path.front() == path.back();
    const Vector3& second = path[1];
    const Vector3& lastButOne = path[path.size() - 2];
    points.push_back(closed ? lastButOne : path.front() + (path.front() - second));
    points.insert(points.end(), path.begin(), path.end());
    points.push_back(closed ? second : path.back() + (path.back() - lastButOne));
    return points;
}

Vector3 PathInterp(std::span<const Vector3> pts, float t) {
    if (pts.size() < 4) return pts.size() < 2 ? Vector3{} : pts[1];
    const auto sections = static_cast<int32_t>(pts.size()) - 3;
    const float way = t * static_cast<float>(sections);
    const int32_t section = std::clamp(FloorToInt(way), 0, sections - 1);
    const float u = way - static_cast<float>(section);
    const Vector3& a = pts[section];
    const Vector3& b = pts[section + 1];
    const Vector3& c = pts[section + 2];
    const Vector3& d = pts[section + 3];
    return 0.5f *
           ((-a + 3 * b - 3 * c + d) * (u * u * u) + (2 * a - 5 * b + 4 * c - d) * (u * u) + (c - a) * u + 2 * b);
}

void NearestSegment(const Vector3& point, std::span<const Vector3> lineSegments, int32_t& nearestSegment,
                    Vector3& nearestPosition) {
    nearestSegment = 0;
    nearestPosition = lineSegments.empty() ? Vector3{} : lineSegments[0];
    float best = Length(point - nearestPosition);
    const auto cosine = [](const Vector3& a, const Vector3& b) {
        const float value = Dot(Normalized(a), b);
        return std::abs(value) < 0.00001f ? 0.0f : value;
    };
    const auto last = static_cast<int32_t>(lineSegments.size()) - 2;
    float previousA = 0;
    float previousB = 0;
    for (int32_t i = 0; i <= last; ++i) {
        const Vector3& start = lineSegments[i];
        const Vector3& end = lineSegments[i + 1];
        const float toStart = Length(point - start);
        if (toStart < 0.05f) {
            nearestSegment = i;
            nearestPosition = point;
            return;
        }
        if (Length(end - point) < 0.05f) {
            nearestSegment = i;
            nearestPosition = end;
            return;
        }
        if (Length(end - start) < 0.001f) continue;

        const Vector3 along = Normalized(end - start);
        const float A = cosine(point - start, along);
        const float B = cosine(end - point, along);
        const bool beside = A >= 0 && B >= 0;
        const bool beyondAnEnd = (i == 0 && A < 0) || (i == last && B < 0);
        const bool atACorner =
            i > 0 && previousA * previousB < 0 && A * B < 0 && !(previousA * A >= 0 && previousB * B >= 0);
        if (beside || beyondAnEnd || atACorner) {
            const float squaredSine = 1 - A * A;
            const float distance = squaredSine > 0.001f ? Sqrt(squaredSine) * toStart : 0;
            if (distance < best) {
                best = distance;
                nearestSegment = i;
                nearestPosition = B >= 0 ? start + along * (A * toStart) : end;
            }
        }
        previousA = A;
        previousB = B;
    }
}

}  // namespace BezierUtil

void MutablePath::Init(std::span<const Vector3> pos) {
    m_Pos = BezierUtil::PathControlPointGenerator(pos);
    SegmentInto();
}

Vector3 MutablePath::Get(float fT) const {
    return BezierUtil::PathInterp(m_Pos, fT);
}

Vector3 MutablePath::Gradient(float t) const {
    t = std::clamp(t, 0.0f, 1.0f);
    return t + 0.05f < 1 ? Get(t + 0.05f) - Get(t) : Get(t) - Get(t - 0.05f);
}

void MutablePath::SegmentInto() {
    // Use up to 50 segments, and fewer if the first one would be shorter than 0.1.
    int32_t count = 50;
    while (count > 1 && Length(Get(1.0f / static_cast<float>(count)) - Get(0)) < 0.1f)
        count = count > 10 ? count - 10 : 1;

    m_SegmentPoints.clear();
    const float step = 1.0f / static_cast<float>(count);
    float t = 0;
    for (int32_t i = 0; i < count; ++i, t += step)
        m_SegmentPoints.push_back(Get(t));
    m_SegmentPoints.push_back(Get(1));
}

float MutablePath::GetNearestProgress(const Vector3& point) const {
    if (!Segmented()) return 0;
    int32_t segment = 0;
    Vector3 nearest;
    BezierUtil::NearestSegment(point, m_SegmentPoints, segment, nearest);
    const auto segments = static_cast<float>(m_SegmentPoints.size() - 1);
    const Vector3& start = m_SegmentPoints[segment];
    const float length = Length(m_SegmentPoints[segment + 1] - start);
    const float inside = length > 0.001f ? Length(nearest - start) / length : 0;
    return static_cast<float>(segment) / segments + inside / segments;
}

Vector3 MutableBezier::Get(float fT) const {
    // Blending neighbours until one point is left works for any number of points, unlike factorials.
    std::vector<Vector3> points = m_Pos;
    for (size_t count = points.size(); count > 1; --count) {
        for (size_t i = 0; i + 1 < count; ++i)
            points[i] = points[i] * (1 - fT) + points[i + 1] * fT;
    }
    return points.empty() ? Vector3{} : points[0];
}

Vector3 MutableBezier::Gradient(float t) const {
    return t + 0.001f < 1 ? Get(t + 0.001f) - Get(t) : Get(t) - Get(t - 0.001f);
}

void KyCircle::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, centerPoint, radius, fromAngle, angleSigned, totalAngle, length);
}

}  // namespace VoBase
