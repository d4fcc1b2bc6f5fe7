#pragma once

#include <span>
#include <vector>

#include "base/math/state_digest.h"
#include "base/math/vector.h"

namespace VoBase {

// A circle on the pitch, with a current point that moves along one arc of it.
struct KyCircle {
    KyVector2 centerPoint;
    int32_t radius = 0;
    int32_t fromAngle = 0;    // the current point, in thousandths of a degree from +x toward +z
    int32_t angleSigned = 0;  // +1 or -1: the direction in which the point moves
    int32_t totalAngle = 0;   // of the whole arc
    int32_t length = 0;       // of the whole arc

    // The circle through three points; false, and no change, when they lie on one line.
    bool Init(const KyVector2& p1, const KyVector2& p2, const KyVector2& p3);
    bool Init(const KyVector2& cp, int32_t nRadius);
    void SetInfo(int32_t nFromAngle, int32_t nAngleSigned, int32_t nTotalAngle, int32_t nLength);

    KyVector2 GetPoint(int32_t angle) const;
    KyVector2 MoveAlong(int32_t nLength);  // moves the point on, unless the arc has no length
    void AddTo(StateDigest& state) const;
};

struct KyBezier {
    KyVector2 sp;
    KyVector2 ep;
    KyVector2 cp;

    KyVector2 Get(int32_t t) const;  // t from 0 to 1000
};

// The height of a throw over time.
struct KyParabola {
    int64_t m_nTimeLength = 0;
    int64_t m_nHalfTimeLength = 0;
    int64_t m_nOffset = 0;  // peak height

    KyParabola() = default;
    KyParabola(int32_t timeLength, int32_t height)
        : m_nTimeLength(timeLength), m_nHalfTimeLength(timeLength / 2), m_nOffset(height) {}

    int32_t GetY(int64_t nTime) const;  // 0 for a throw too short to rise
    int64_t Magnitude(int64_t t1, int64_t t2) const;
};

// Smooth curves through given points, for the view.
namespace BezierUtil {

// Returns `path` with an extra point at each end, so that the curve reaches its first and last point.
std::vector<Vector3> PathControlPointGenerator(std::span<const Vector3> path);
Vector3 PathInterp(std::span<const Vector3> pts, float t);
void NearestSegment(const Vector3& point, std::span<const Vector3> lineSegments, int32_t& nearestSegment,
                    Vector3& nearestPosition);

}  // namespace BezierUtil

// A smooth path through given points, also sampled into short straight lines.
struct MutablePath {
    std::vector<Vector3> m_Pos;
    std::vector<Vector3> m_SegmentPoints;

    void Init(std::span<const Vector3> pos);
    Vector3 Get(float fT) const;
    Vector3 Gradient(float t) const;
    bool Segmented() const { return !m_SegmentPoints.empty(); }
    float GetNearestProgress(const Vector3& point) const;

private:
    void SegmentInto();
};

// A Bezier curve of any degree.
struct MutableBezier {
    std::vector<Vector3> m_Pos;

    void Init(std::span<const Vector3> pos) { m_Pos.assign(pos.begin(), pos.end()); }
    Vector3 Get(float fT) const;
    Vector3 Gradient(float t) const;
};

}  // namespace VoBase
