/*
 * Checks the curves that things are moved along, in integer and in float form. The integer ones
 * take angles in thousandths of a degree and progress in thousandths; the float ones take progress
 * from 0 to 1. Circles and paths are set up by Init before they are asked for points, and the
 * tests also cover asking too early or with too few points.
 */
#include "base/math/curves.h"

#include <gtest/gtest.h>

#include "support/print.h"

namespace VoBase {

TEST(KyCircle, GoesThroughThreePoints) {
    KyCircle circle;
    EXPECT_TRUE(circle.Init({0, 0}, {1000, 1000}, {2000, 0}));
    EXPECT_EQ(circle.centerPoint, (KyVector2{1000, 0}));
    EXPECT_EQ(circle.radius, 1000);

    EXPECT_FALSE(circle.Init({0, 0}, {5, 0}, {9, 0}));
    EXPECT_FALSE(circle.Init({0, 0}, {5, 5}, {9, 9}));
    // Points on one line have no circle through them; the failed Init leaves the previous one in
    // place.
    EXPECT_EQ(circle.centerPoint, (KyVector2{1000, 0}));
    EXPECT_EQ(circle.radius, 1000);
}

TEST(KyCircle, WalksItsArc) {
    KyCircle circle;
    circle.Init({0, 0}, 1000);
    // Starts at 180 degrees and turns backwards through 180 degrees over an arc 3142 long.
    circle.SetInfo(180000, -1, 180000, 3142);
    EXPECT_EQ(circle.MoveAlong(0), (KyVector2{-1000, 1}));
    EXPECT_EQ(circle.MoveAlong(1571), (KyVector2{1, 1000}));  // rounded up
    // 1571 of 3142 is half the arc, so the angle drops by 90000. The walker keeps its place in
    // fromAngle, and a negative step brings it back.
    EXPECT_EQ(circle.fromAngle, 90000);
    circle.MoveAlong(-1571);
    EXPECT_EQ(circle.fromAngle, 180000);
}

TEST(KyCircle, ArcWithoutLengthKeepsTheWalkerStill) {
    KyCircle circle;
    circle.Init({0, 0}, 1000);
    // An arc length of 0 cannot be used to turn distance into angle, so the angle must stay as it
    // is.
    circle.SetInfo(90000, 1, 180000, 0);
    EXPECT_EQ(circle.MoveAlong(300), (KyVector2{1, 1000}));
    EXPECT_EQ(circle.fromAngle, 90000);
}

TEST(KyBezier, RunsFromStartToEnd) {
    const KyBezier curve{{-77, 13}, {2001, 999}, {500, 70000}};
    EXPECT_EQ(curve.Get(0), curve.sp);
    EXPECT_EQ(curve.Get(1000), curve.ep);
    // The control point comes last: x is a quarter of -77, half of 500 and a quarter of 2001,
    // together 731.
    EXPECT_EQ(curve.Get(500), (KyVector2{731, 35253}));
}

TEST(KyParabola, RisesAndFalls) {
    const KyParabola parabola(1000, 3000);
    EXPECT_EQ(parabola.GetY(0), 0);
    // The height is 4 * 3000 * 0.25 * 0.75 = 2250; beyond the length of 1000 it stays 0.
    EXPECT_EQ(parabola.GetY(250), 2250);
    EXPECT_EQ(parabola.GetY(500), 3000);
    EXPECT_EQ(parabola.GetY(5000), 0);
    // The difference between the heights at 500 and 250: 3000 - 2250.
    EXPECT_EQ(parabola.Magnitude(500, 250), 750);
    EXPECT_EQ(KyParabola(1, 3000).GetY(1), 0);
}

TEST(MutablePath, PassesThroughItsPoints) {
    const Vector3 points[] = {{0, 0, 0}, {10, 2, 0}, {20, 0, 5}};
    MutablePath path;
    // A path without points answers with zero values instead of reading an empty list.
    EXPECT_EQ(path.Get(0.5f), Vector3{});
    EXPECT_EQ(path.GetNearestProgress({10, 2, 0}), 0);
    path.Init(points);
    EXPECT_LT(Length(path.Get(0) - points[0]), 1e-5f);
    EXPECT_LT(Length(path.Get(0.5f) - points[1]), 1e-5f);
    EXPECT_LT(Length(path.Get(1) - points[2]), 1e-5f);
    EXPECT_EQ(path.m_SegmentPoints.size(), 51u);
    EXPECT_NEAR(path.GetNearestProgress({10, 2.5f, 0}), 0.5f, 0.01f);
    EXPECT_NEAR(path.GetNearestProgress(path.Get(0.83f)), 0.83f, 0.01f);
}

TEST(MutablePath, ClosedPathRunsOnSmoothly) {
    const Vector3 points[] = {{0, 0, 0}, {10, 0, 0}, {10, 0, 10}, {0, 0, 0}};
    MutablePath path;
    path.Init(points);
    // The path adds one extra point at either end to shape the curve there. When first and last
    // point are equal, these come from across the joint, so the direction does not jump.
    EXPECT_EQ(path.m_Pos.front(), points[2]);
    EXPECT_EQ(path.m_Pos.back(), points[1]);
}

TEST(MutablePath, TakesVeryFewAndVeryClosePoints) {
    const Vector3 point{1, 2, 3};
    const Vector3 close[] = {{0, 0, 0}, {0.05f, 0, 0}};
    MutablePath path;
    path.Init({});
    EXPECT_EQ(path.GetNearestProgress(point), 0);
    path.Init({&point, 1});
    EXPECT_EQ(path.Get(0.7f), point);
    path.Init(close);
    // Even points 0.05 apart give two samples, a start and an end.
    EXPECT_EQ(path.m_SegmentPoints.size(), 2u);
}

TEST(BezierUtil, NearestSegment) {
    const Vector3 corner[] = {{0, 0, 0}, {10, 0, 0}, {10, 0, 10}};
    const struct {
        Vector3 from;
        int32_t segment;
        Vector3 nearest;
    } cases[] = {
        {{4, 0, -3}, 0, {4, 0, 0}},
        {{13, 0, 6}, 1, {10, 0, 6}},
        {{9.99f, 0, 0}, 0, {10, 0, 0}},
        {{12, 0, 14}, 1, {10, 0, 10}},
    };
    for (const auto& [from, segment, nearest] : cases) {
        int32_t foundSegment = -1;
        Vector3 found;
        BezierUtil::NearestSegment(from, corner, foundSegment, found);
        EXPECT_EQ(foundSegment, segment);
        EXPECT_LT(Length(found - nearest), 1e-4f) << testing::PrintToString(found);
    }
}

TEST(MutableBezier, TakesAnyNumberOfPoints) {
    const Vector3 bow[] = {{0, 0, 0}, {5, 10, 0}, {10, 0, 0}};
    MutableBezier curve;
    EXPECT_EQ(curve.Get(0.5f), Vector3{});
    curve.Init(bow);
    // Half of the middle point's height of 10, as both ends are at 0.
    EXPECT_EQ(curve.Get(0.5f), (Vector3{5, 5, 0}));

    // Forty points need binomial factors up to about 69 billion, beyond 32 bits. Evenly spaced
    // points on a line give an even walk, so a quarter of the way is 39 / 4 = 9.75.
    std::vector<Vector3> line(40);
    for (int i = 0; i < 40; ++i)
        line[i] = {static_cast<float>(i), 0, 0};
    curve.Init(line);
    EXPECT_NEAR(curve.Get(0.25f).x, 9.75f, 1e-4f);
    EXPECT_EQ(curve.Get(1).x, 39);
}

}  // namespace VoBase
