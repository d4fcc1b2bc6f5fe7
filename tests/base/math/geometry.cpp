/*
 * Checks plane geometry on integer vectors, where directions have length 1000 and angles are in
 * thousandths of a degree. The tables pin down how results are rounded, what counts as touching
 * and what happens with segments without length. Functions that can fail return false and leave
 * their output argument as it was.
 */
#include "base/math/geometry.h"

#include <gtest/gtest.h>

#include "support/print.h"

namespace VoBase {

TEST(Geometry, NearestPointOfASegment) {
    const KyVector2 s{0, 0};
    const KyVector2 e{1000, 0};
    const struct {
        KyVector2 from;
        KyVector2 nearest;
        // The last case ends at (1000, 0), 500 and 50 away: the root of 252500 is 502.49, rounded
        // to 502.
        int32_t distance;
    } cases[] = {{{500, 300}, {500, 0}, 300}, {{-200, 0}, {0, 0}, 200}, {{1500, 50}, {1000, 0}, 502}};
    for (const auto& [from, nearest, distance] : cases) {
        KyVector2 found;
        EXPECT_EQ(MathUtil::p2LineNearestDist(s, e, from, found), distance);
        EXPECT_EQ(found, nearest);
    }
    EXPECT_EQ(MathUtil::relation(s, e, {500, 300}), 500);
    // Unlike the nearest point, the foot of the perpendicular and the distance to the line are not
    // held to the segment's ends.
    EXPECT_EQ(MathUtil::perpendicular(s, e, {1500, 50}), (KyVector2{1500, 0}));
    EXPECT_EQ(MathUtil::p2LineDis(s, e, {1500, -50}), 50);
}

TEST(Geometry, SegmentWithoutLengthIsAPoint) {
    const KyVector2 s{10, 10};
    // Dividing by the length would fail here, so the start point stands for the whole segment; 30
    // and 40 away makes 50.
    EXPECT_EQ(MathUtil::nearestPOnLine(s, s, {40, 50}), s);
    EXPECT_EQ(MathUtil::perpendicular(s, s, {40, 50}), s);
    EXPECT_EQ(MathUtil::p2LineDis(s, s, {40, 50}), 50);
}

TEST(Geometry, Reflects) {
    EXPECT_EQ(MathUtil::reflect({1000, -1000}, {0, 1000}), (KyVector2{1000, 1000}));
    // The part along the normal is -800; taking it away twice adds 1.6 times (600, 800) and gives
    // (960, 280).
    EXPECT_EQ(MathUtil::reflect({0, -1000}, {600, 800}), (KyVector2{960, 280}));
}

TEST(Geometry, LinesMeet) {
    const KyLine upright = KyLine::MakeLine({0, 0}, {0, 10});
    // Swapping the two points gives the same coefficients, so lines can be compared whichever way
    // they were made.
    const KyLine reversed = KyLine::MakeLine({0, 10}, {0, 0});
    for (const KyLine& line : {upright, reversed}) {
        EXPECT_EQ(line.a, 10);
        EXPECT_EQ(line.b, 0);
        EXPECT_EQ(line.c, 0);
    }

    KyVector2 point{1, 2};
    EXPECT_FALSE(MathUtil::lineintersect(upright, KyLine::MakeLine({5, 0}, {5, 3}), point));
    EXPECT_EQ(point, (KyVector2{1, 2}));
    EXPECT_TRUE(
        MathUtil::lineintersect(KyLine::MakeLine({0, 0}, {100, 100}), KyLine::MakeLine({0, 80}, {80, 0}), point));
    EXPECT_EQ(point, (KyVector2{40, 40}));
}

TEST(Geometry, SegmentsCross) {
    const KyLineseg base{{0, 0}, {10, 0}};
    EXPECT_TRUE(MathUtil::CheckLinesegIntersect(base, {{5, -5}, {6, 5}}));
    EXPECT_TRUE(MathUtil::CheckLinesegIntersect(base, {{5, 0}, {5, 10}}));
    // Segments on the same line count as crossing even with a gap between them; touching at an end
    // counts too.
    EXPECT_TRUE(MathUtil::CheckLinesegIntersect(base, {{20, 0}, {30, 0}}));
    EXPECT_FALSE(MathUtil::CheckLinesegIntersect(base, {{5, 1}, {5, 10}}));
    EXPECT_FALSE(MathUtil::CheckLinesegIntersect(base, {{11, -5}, {11, 5}}));
}

TEST(Geometry, AnglesRoundUpToThousandths) {
    // The computed angle lies a trace above 90 degrees and rounds up. The negative one below
    // rounds up towards zero, which gives -90000 exactly.
    EXPECT_EQ(MathUtil::Angle({1000, 0}, {0, 1000}), 90001);
    EXPECT_EQ(MathUtil::Angle({1000, 0}, {-1000, 0}), 180001);
    EXPECT_EQ(MathUtil::Angle({1000, 0}, {1000, 0}), 0);
    EXPECT_EQ(MathUtil::Angle({0, 0}, {1000, 0}), 0);
    EXPECT_EQ(MathUtil::AngleSigned({1000, 0}, {0, -1000}), -90000);
    EXPECT_EQ(MathUtil::AngleSigned({0, -1000}, {1000, 0}), 90001);
}

TEST(Geometry, RayLeavesACircle) {
    KyVector2 point{1, 2};
    // At height 500 the line just touches the circle, and that does not count as crossing it.
    EXPECT_FALSE(MathUtil::GetLineIntersectOnCircle({1000, 0}, 500, {0, 500}, {100, 500}, {1000, 0}, point));
    EXPECT_EQ(point, (KyVector2{1, 2}));
    EXPECT_TRUE(MathUtil::GetLineIntersectOnCircle({1000, 0}, 500, {0, 300}, {100, 300}, {1000, 0}, point));
    // The line at height 300 cuts the circle 400 to either side of x = 1000; the direction picks
    // the far point, 1400, over 600.
    EXPECT_EQ(point, (KyVector2{1400, 300}));
}

TEST(Geometry, SectorTouchesACircle) {
    // A quarter turn around +z, 1000 long, against circles of radius 100.
    const struct {
        KyVector2 circle;
        bool touches;
    } cases[] = {
        {{0, 0}, true},      {{0, 500}, true},    {{0, 1100}, true},    {{0, 1101}, false}, {{500, 600}, true},
        {{500, 400}, true},  // beside the opening, over the edge
        {{600, 400}, false}, {{-500, 400}, true}, {{-600, 400}, false}, {{0, -99}, true},   {{0, -200}, false},
    };
    for (const auto& [circle, touches] : cases) {
        EXPECT_EQ(MathUtil::CheckSectorAndCircle(circle, 100, {0, 0}, 1000, {0, 1000}, 90000), touches)
            << circle.ToString();
    }
}

}  // namespace VoBase
