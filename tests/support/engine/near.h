#pragma once

#include <gmock/gmock.h>

#include "engine/scene/math.h"
#include "support/print.h"

// EXPECT_THAT(object.Position(), IsAbout(Vector3{1, 2, 3})), also for a Vector2.
MATCHER_P(IsAbout, wanted, "") {
    return VoEngine::Distance(arg, wanted) < 1e-3f;
}
