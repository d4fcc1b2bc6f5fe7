#pragma once

#include <optional>

#include "base/math/curves.h"
#include "world/types.h"

namespace VoWorld {

// The arc of a shot by a hero who stands at `from`, faces roleDir and aims at `to`. The more he faces away from his
// aim, the more it bends. The arc passes through a point at the distance controlLength from him. Returns nothing when
// the shot is straight, which it is also when he faces too far away.
std::optional<KyCircle> ShotCurve(const SScpClient& client, KyVector2 from, KyVector2 to, KyVector2 roleDir,
                                  int32_t controlLength);
// That point.
std::optional<KyVector2> ShotControlPoint(const SScpClient& client, KyVector2 from, KyVector2 to, KyVector2 roleDir,
                                          int32_t controlLength);

}  // namespace VoWorld
