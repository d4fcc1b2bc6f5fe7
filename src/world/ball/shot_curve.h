#pragma once

#include <optional>

#include "base/math/curves.h"
#include "world/types.h"

namespace VoWorld {

// The arc of a shot by a hero at from, who faces roleDir and aims at to: the more he faces away from his aim, the more
// it bends. controlLength is how far the point lies that it is bent through. None when the shot is straight.
std::optional<KyCircle> ShotCurve(const SScpClient& client, KyVector2 from, KyVector2 to, KyVector2 roleDir,
                                  int32_t controlLength);

}  // namespace VoWorld
