/*
 * Writes vectors and colours as readable text: KyVector2 in its own ToString form, the others as
 * components in parentheses, so a Vector2 of 1 and 2.5 gives "(1, 2.5)".
 */
#pragma once

#include <ostream>

#include "base/math/vector.h"

namespace VoBase {

// GoogleTest prints vectors with these when an expectation fails.
inline void PrintTo(const KyVector2& v, std::ostream* out) {
    *out << v.ToString();
}
inline void PrintTo(const Vector2& v, std::ostream* out) {
    *out << "(" << v.x << ", " << v.y << ")";
}
inline void PrintTo(const Color& c, std::ostream* out) {
    *out << "(" << c.r << ", " << c.g << ", " << c.b << ", " << c.a << ")";
}
inline void PrintTo(const Vector3& v, std::ostream* out) {
    *out << "(" << v.x << ", " << v.y << ", " << v.z << ")";
}

}  // namespace VoBase
