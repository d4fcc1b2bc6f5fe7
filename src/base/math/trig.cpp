#include "base/math/trig.h"

#include <cstddef>
#include <utility>

namespace VoBase {

namespace {

constexpr double pi = 3.141592653589793;
constexpr double halfPi = pi / 2;

template <size_t N>
double PowerSeries(double x, const double (&factors)[N]) {
    double sum = 0;
    for (size_t i = N; i-- > 0;)
        sum = sum * x + factors[i];
    return sum;
}

// Each series ends where a further term is smaller than a double's last bit.

double SinNearZero(double x) {  // up to a quarter of pi
    return x * PowerSeries(x * x, {1, -1.0 / 6, 1.0 / 120, -1.0 / 5040, 1.0 / 362880, -1.0 / 39916800, 1.0 / 6227020800,
                                   -1.0 / 1307674368000});
}

double CosNearZero(double x) {
    return PowerSeries(x * x, {1, -1.0 / 2, 1.0 / 24, -1.0 / 720, 1.0 / 40320, -1.0 / 3628800, 1.0 / 479001600,
                               -1.0 / 87178291200, 1.0 / 20922789888000});
}

double ArcTangentNearZero(double x) {  // up to 1/16
    return x * PowerSeries(x * x, {1, -1.0 / 3, 1.0 / 5, -1.0 / 7, 1.0 / 9, -1.0 / 11, 1.0 / 13});
}

float SinPlusQuarters(float radians, int quarters) {
    // Neighbouring floats of this size are two radians or more apart, so such an angle means nothing and counts as 0.
    if (!(std::abs(radians) < 16777216.0f)) radians = 0;
    // Half a pi in two pieces, the first short enough that its multiples are exact.
    constexpr double halfPiHigh = 0x1.921fb54p+0;
    constexpr double halfPiLow = 0x1.10b4611a62633p-30;
    const int turns = static_cast<int>(radians / halfPi + (radians < 0 ? -0.5 : 0.5));
    const double rest = radians - turns * halfPiHigh - turns * halfPiLow;
    quarters += turns;
    const double value = quarters & 1 ? CosNearZero(rest) : SinNearZero(rest);
    return static_cast<float>(quarters & 2 ? -value : value);
}

double ArcTangent(double y, double x) {
    // The arc tangents of 0/8 to 8/8: the series starts from the nearest one.
    constexpr double anchors[] = {0.0,
                                  0.12435499454676144,
                                  0.24497866312686414,
                                  0.35877067027057225,
                                  0.4636476090008061,
                                  0.5585993153435624,
                                  0.6435011087932844,
                                  0.7188299996216245,
                                  0.7853981633974483};
    double small = std::abs(y);
    double large = std::abs(x);
    const bool steep = small > large;
    if (steep) std::swap(small, large);
    const double slope = small / large;
    if (!(slope <= 1)) return 0;                            // (0, 0), or not numbers
    const int nearest = static_cast<int>(slope * 8 + 0.5);  // NOLINT(bugprone-incorrect-roundings): never negative
    const double anchor = nearest / 8.0;
    double angle = anchors[nearest] + ArcTangentNearZero((slope - anchor) / (1 + slope * anchor));
    if (steep) angle = halfPi - angle;
    if (x < 0) angle = pi - angle;
    return y < 0 ? -angle : angle;
}

}  // namespace

float Sin(float radians) {
    return SinPlusQuarters(radians, 0);
}
float Cos(float radians) {
    return SinPlusQuarters(radians, 1);
}

float Acos(float cosine) {
    const double c = cosine < -1 ? -1 : cosine > 1 ? 1 : cosine;
    return static_cast<float>(ArcTangent(std::sqrt((1 - c) * (1 + c)), c));
}

float Atan2(float y, float x) {
    return static_cast<float>(ArcTangent(y, x));
}

}  // namespace VoBase
