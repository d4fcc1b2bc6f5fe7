#pragma once

#include <cmath>
#include <cstdint>

namespace VoBase {

// The logic's only source of trigonometry and roots. C libraries differ in the last bits of theirs, and two phones in
// one match must not: these use nothing but basic double arithmetic and round once to single.

float Sin(float radians);
float Cos(float radians);
float Acos(float cosine);       // 0 to pi; the argument is clamped to [-1, 1]
float Atan2(float y, float x);  // -pi to pi; 0 for (0, 0)
inline float Sqrt(float value) {
    return value > 0 ? std::sqrt(value) : 0.0f;
}

// Rounds toward zero. A value that doesn't fit becomes the nearest int32, and NaN becomes 0.
constexpr int32_t ToInt(float value) {
    if (value >= 2147483648.0f) return INT32_MAX;
    if (value < -2147483648.0f) return INT32_MIN;
    return value == value ? static_cast<int32_t>(value) : 0;
}

constexpr int32_t CeilToInt(float value) {
    const int32_t whole = ToInt(value);
    return static_cast<float>(whole) < value && whole != INT32_MAX ? whole + 1 : whole;
}
constexpr int32_t FloorToInt(float value) {
    const int32_t whole = ToInt(value);
    return static_cast<float>(whole) > value && whole != INT32_MIN ? whole - 1 : whole;
}

}  // namespace VoBase
