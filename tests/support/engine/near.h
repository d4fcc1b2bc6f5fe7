#pragma once

#include <gmock/gmock.h>

#include "engine/scene/math.h"
#include "support/print.h"

// EXPECT_THAT(object.Position(), IsAbout(Vector3{1, 2, 3})), also for a Vector2.
MATCHER_P(IsAbout, wanted, "") {
    return VoEngine::Distance(arg, wanted) < 1e-3f;
}

// EXPECT_THAT(picture.At(10, 20), Looks(0xff8800)): each channel within a tenth.
MATCHER_P(Looks, rgb, "") {
    *result_listener << "which is #" << std::hex << (arg.r << 16 | arg.g << 8 | arg.b);
    return std::abs(arg.r - (rgb >> 16)) < 26 && std::abs(arg.g - (rgb >> 8 & 255)) < 26 &&
           std::abs(arg.b - (rgb & 255)) < 26;
}
