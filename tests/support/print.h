#pragma once

#include <ostream>

#include "base/math/vector.h"

namespace VoBase {

// GoogleTest prints vectors with these when an expectation fails.
inline void PrintTo(const KyVector2& v, std::ostream* out) {
    *out << v.ToString();
}
inline void PrintTo(const Vector3& v, std::ostream* out) {
    *out << "(" << v.x << ", " << v.y << ", " << v.z << ")";
}

}  // namespace VoBase
