/*
 * Bends a shot when the hero faces away from his aim. ShotCurve gets a control point from
 * ShotControlPoint, lays a circle through the hero, that point and the target, and measures the
 * part of it along which the ball flies. If either step gives nothing, there is no curve. Angles
 * are in thousandths of a degree.
 */
#include "world/ball/shot_curve.h"

#include <algorithm>
#include <cstdlib>

#include "base/math/geometry.h"
#include "scheme/settings/client.h"

namespace VoWorld {

namespace {

KyVector2 Turned(KyVector2 dir, int32_t angle) {
    const float radians = static_cast<float>(angle) * G::RADIANS_PER_DEGREE / 1000;
    const float cosine = Cos(radians);
    const float sine = Sin(radians);
    const auto x = static_cast<float>(dir.x);
    const auto z = static_cast<float>(dir.z);
    return {CeilToInt(cosine * x - sine * z), CeilToInt(sine * x + cosine * z)};
}

}  // namespace

std::optional<KyVector2> ShotControlPoint(const SScpClient& client, KyVector2 from, KyVector2 to, KyVector2 roleDir,
                                          int32_t controlLength) {
    constexpr int32_t leastTurn = 4000;
    if (client.nShootBallAngleDivide == 0) return std::nullopt;
    const KyVector2 aim = G::GetDir(from, to);
    // Both limits below apply to the angle after the division. With a divisor of 2, facing 60
    // degrees off gives 30000, and an nShootBallMaxAngle of 20000 then caps the turn at 20
    // degrees.
    const int32_t offAim = MathUtil::Angle(aim, roleDir) / client.nShootBallAngleDivide;
    if (offAim < leastTurn || offAim > client.nShootBallMaxAngle2) return std::nullopt;

    const int32_t turn = std::min(offAim, client.nShootBallMaxAngle);
    const bool aimsLeft = MathUtil::multiply(from + roleDir * controlLength, to, from) > 0;
    return from + Turned(aim, aimsLeft ? -turn : turn).normalized() * controlLength;
}

std::optional<KyCircle> ShotCurve(const SScpClient& client, KyVector2 from, KyVector2 to, KyVector2 roleDir,
                                  int32_t controlLength) {
    const std::optional<KyVector2> controlPoint = ShotControlPoint(client, from, to, roleDir, controlLength);
    if (!controlPoint) return std::nullopt;
    const KyVector2 through = *controlPoint;

    KyCircle curve;
    if (!curve.Init(from, to, through)) return std::nullopt;
    const KyVector2 start = G::GetDir(curve.centerPoint, from);
    const KyVector2 middle = G::GetDir(curve.centerPoint, through);
    const KyVector2 end = G::GetDir(curve.centerPoint, to);
    // The two parts are added because the arc can exceed half a circle: two parts of 120000 make
    // 240000, while the angle straight from start to end would be 120000.
    const int32_t angle = std::abs(MathUtil::AngleSigned(start, middle)) + std::abs(MathUtil::AngleSigned(middle, end));
    const float length = static_cast<float>(angle) * (static_cast<float>(curve.radius) * 6.2831855f) / 360000;
    curve.SetInfo(MathUtil::AngleSigned({G::UNIT, 0}, start), MathUtil::multiply(through, to, from) < 0 ? -1 : 1, angle,
                  CeilToInt(length));
    return curve;
}

}  // namespace VoWorld
