/*
 * Checks the number functions under the other math code: float trigonometry, an integer square
 * root, integer vectors in thousandths, and the step between those and the float vectors of the
 * view. Much of it fixes rounding, which differs between functions: towards zero, up or to the
 * nearest. Input without a proper answer, such as infinity or a zero vector, must give a fixed
 * value.
 */
#include "base/math/vector.h"

#include <gtest/gtest.h>

#include <limits>

#include "support/print.h"

namespace VoBase {

TEST(Trig, RoundsTheExactValueOnce) {
    for (float x = -20; x < 20; x += 0.0137f) {
        // The expected value is worked out in double and rounded to float once; working in float
        // throughout could differ in the last bit.
        const double exact = x;
        EXPECT_EQ(Sin(x), static_cast<float>(std::sin(exact))) << x;
        EXPECT_EQ(Cos(x), static_cast<float>(std::cos(exact))) << x;
        EXPECT_EQ(Acos(x / 20), static_cast<float>(std::acos(static_cast<double>(x / 20)))) << x;
        EXPECT_EQ(Atan2(x, 3), static_cast<float>(std::atan2(exact, 3))) << x;
        EXPECT_EQ(Atan2(-3, x), static_cast<float>(std::atan2(-3, exact))) << x;
    }
}

TEST(Trig, TakesAnything) {
    const float infinite = std::numeric_limits<float>::infinity();
    const float none = std::numeric_limits<float>::quiet_NaN();
    EXPECT_EQ(Sin(infinite), 0);
    EXPECT_EQ(Cos(none), 1);
    // An argument beyond 1 is treated as 1.
    EXPECT_EQ(Acos(1.5f), 0);
    EXPECT_EQ(Atan2(0, 0), 0);
    EXPECT_EQ(Atan2(none, 1), 0);
    EXPECT_EQ(Sqrt(-1), 0);
    // Results outside the range of 32 bits stop at its limits, and not-a-number becomes 0.
    EXPECT_EQ(CeilToInt(infinite), INT32_MAX);
    EXPECT_EQ(FloorToInt(-infinite), INT32_MIN);
    EXPECT_EQ(ToInt(none), 0);
    EXPECT_EQ(CeilToInt(-1.5f), -1);
    EXPECT_EQ(FloorToInt(-1.5f), -2);
}

TEST(Sqrt, IsTheNearestInteger) {
    for (const int64_t root : {1, 2, 3, 1000, 46341, 16777215, 16777216, 94906265, 2147483647}) {
        // The middle between two roots squares to root * root + root + 0.25. For 3, the values 9
        // to 12 give 3, and 13 gives 4.
        const int64_t lastBelowMiddle = root * root + root;
        EXPECT_EQ(G::Sqrt(root * root), root);
        EXPECT_EQ(G::Sqrt(lastBelowMiddle), root);
        EXPECT_EQ(G::Sqrt(lastBelowMiddle + 1), root + 1);
    }
    // The root is about 3037000499.98, which does not fit into a signed 32-bit number.
    EXPECT_EQ(G::Sqrt(INT64_MAX), 3037000500);
    EXPECT_EQ(G::Sqrt(0), 0);
    EXPECT_EQ(G::Sqrt(-4), 0);
}

TEST(KyVector2, ScalesByThousandthsTowardZero) {
    EXPECT_EQ((KyVector2{1500, -1500} * 500), (KyVector2{750, -750}));
    // 3 * 500 / 1000 is 1.5, cut to 1, and -1.5 is cut to -1.
    EXPECT_EQ((KyVector2{3, -3} * 500), (KyVector2{1, -1}));
    // The product is formed in 64 bits and gives 4000000000, which wraps in 32 bits to 4000000000
    // - 4294967296.
    EXPECT_EQ((KyVector2{1000, -1000} * 4000000000u), (KyVector2{-294967296, 294967296}));
}

TEST(KyVector2, Turns) {
    const KyVector2 v{3, 4};
    EXPECT_EQ(v.left(), (KyVector2{-4, 3}));
    EXPECT_EQ(v.right(), (KyVector2{4, -3}));
    EXPECT_EQ(v.back(), (KyVector2{-3, -4}));
}

TEST(KyVector2, NormalizedHasLength1000) {
    EXPECT_EQ((KyVector2{3, 4}).normalized(), (KyVector2{600, 800}));
    EXPECT_EQ((KyVector2{-5, 0}).normalized(), (KyVector2{-1000, 0}));
    // The squares add up to 9.8 billion, too much for 32 bits.
    EXPECT_EQ((KyVector2{-70000, 70000}).normalized(), (KyVector2{-707, 707}));
    EXPECT_EQ(KyVector2::zero.normalized(), KyVector2::zero);
}

TEST(KyVector2, SpeaksForItself) {
    EXPECT_EQ((KyVector2{-1, 20}).ToString(), "(x=-1, z=20)");
}

TEST(G, DistanceAndDirection) {
    EXPECT_EQ(G::Distance({0, 0}, {1, 1}), 1);
    EXPECT_EQ(G::Distance({0, 0}, {2, 3}), 4);
    EXPECT_EQ(G::GetDir({7, 7}, {7, 7}), (KyVector2{1000, 0}));
    EXPECT_EQ(G::GetDir({0, 0}, {3, 4}), (KyVector2{600, 800}));
    // The distance 1.41 is rounded to 1 before dividing, so this direction is longer than 1000.
    // For (-2, 3) it is rounded to 4, which gives -500 and 750.
    EXPECT_EQ(G::GetDir({0, 0}, {1, 1}), (KyVector2{1000, 1000}));
    EXPECT_EQ(G::GetDir({0, 0}, {-2, 3}), (KyVector2{-500, 750}));
}

TEST(G, AngleRoundsUpToWholeDegrees) {
    EXPECT_EQ(G::Angle({1000, 0}, {0, 1000}), 90);
    EXPECT_EQ(G::Angle({1000, 0}, {-1000, 0}), 180);
    EXPECT_EQ(G::Angle({1000, 0}, {500, 866}), 61);  // the single-precision quotient lies just above 60
    // About 0.06 degrees still comes out as 0, not as 1.
    EXPECT_EQ(G::Angle({1000, 0}, {1000, 1}), 0);
    EXPECT_EQ(G::Angle({1000, 0}, {0, 0}), 0);
}

TEST(G, RectangleIncludesItsEdges) {
    const KyVector2 corners[] = {{0, 0}, {100, 0}, {150, 50}, {50, 50}};
    const struct {
        KyVector2 point;
        // The shape is slanted: at height 25 it runs from x = 25 to x = 125, so 24 and 126 are
        // outside. Both orders of the corners must give the same answer.
        bool inside;
    } cases[] = {{{75, 25}, true},  {{50, 0}, true},   {{25, 25}, true},  {{150, 50}, true},
                 {{24, 25}, false}, {{75, 51}, false}, {{75, -1}, false}, {{126, 25}, false}};
    for (const auto& [point, inside] : cases) {
        EXPECT_EQ(G::IsINRect(point, corners[0], corners[1], corners[2], corners[3]), inside) << point.ToString();
        EXPECT_EQ(G::IsINRect(point, corners[3], corners[2], corners[1], corners[0]), inside) << point.ToString();
    }
}

TEST(G, ConvertsToTheViewAndBack) {
    EXPECT_EQ(G::JV2V({1500, -1500}), (Vector3{1.5f, 0, -1.5f}));
    // 1.1 rounds up to 2 and -1.1 up to -1; the height of 9 is dropped.
    EXPECT_EQ(G::V2JV({0.0011f, 9, -0.0011f}), (KyVector2{2, -1}));
    EXPECT_EQ(G::V2JV({1e20f, 0, -1e20f}), (KyVector2{INT32_MAX, INT32_MIN}));
    EXPECT_EQ(G::Int2Float2(-314), -3.14f);
}

TEST(Quaternion, LookRotationTurnsTheForwardAxisOntoTheAim) {
    for (const Vector3 aim : {Vector3{0, 0, 1}, {0.6f, 0, 0.8f}, {-0.6f, 0, -0.8f}, {1, 0, 0}, {0, 0, -1}}) {
        // The factor of 30 shows that the length of the aim doesn't matter.
        const Quaternion look = Quaternion::LookRotation(aim.x * 30, aim.z * 30);
        EXPECT_LT(Length(look * Vector3{0, 0, 1} - aim), 1e-6f);
        // The side axis is checked too, as the forward axis alone would leave a roll unnoticed.
        EXPECT_LT(Length(look * Vector3{1, 0, 0} - Vector3{aim.z, 0, -aim.x}), 1e-6f);
    }
    // Without a direction the result is the default rotation.
    EXPECT_EQ(Quaternion::LookRotation(0, 0), Quaternion{});
}

}  // namespace VoBase
