/*
 * Geometry for cutting one polygon to another, on rings of corners whose last one joins the first.
 * PolygonClip collects the crossings of the edges and the corners of each polygon that lie in the
 * other, and CreateConvexOutside wraps them into one ring. Triangulate splits a ring into
 * triangles by cutting off one ear after the other. The functions keep no state between calls.
 */
#include "ui/pictures/polygons.h"

#include <algorithm>
#include <numeric>

namespace VoUI::ImageUtil {

namespace {

constexpr float nearlyZero = 1e-6f;

float CrossOf(const Vector2& a, const Vector2& b) {
    return a.x * b.y - a.y * b.x;
}

// True if a lies between x0 and x1, in whichever order they come, with a tiny tolerance at the
// ends. Between(3, 5, 1) has t0 = -2 and t1 = 2, so the first pair of tests holds.
bool Between(float a, float x0, float x1) {
    const float t0 = a - x0, t1 = a - x1;
    return (t0 < 1e-8f && t1 > -1e-8f) || (t1 < nearlyZero && t0 > -1e-8f);
}

float SlopeOf(const Vector2& from, const Vector2& to) {
    return (to.y - from.y) / (to.x - from.x);
}

// Where the upright segment ab meets the segment cd, which is not upright.
std::optional<Vector2> MeetUpright(const Vector2& a, const Vector2& b, const Vector2& c, const Vector2& d) {
    const Vector2 point{a.x, SlopeOf(c, d) * (a.x - c.x) + c.y};
    return Between(a.x, c.x, d.x) && Between(point.y, a.y, b.y) ? std::optional(point) : std::nullopt;
}

// Positive for corners that run counterclockwise, negative for clockwise ones: (0, 0), (1, 0), (1,
// 1) gives 0.5.
float SignedArea(std::span<const Vector2> points) {
    float twice = 0;
    for (size_t index = 0; index < points.size(); ++index)
        twice += CrossOf(points[index], points[(index + 1) % points.size()]);
    return twice / 2;
}

// Whether the three corners turn left, and no other corner of the ring lies in their triangle.
bool IsEar(std::span<const Vector2> points, std::span<const uint32_t> ring, const std::array<uint32_t, 3>& corners) {
    const Vector2 &a = points[corners[0]], &b = points[corners[1]], &c = points[corners[2]];
    return CrossOf(b - a, c - a) > 0 && std::ranges::none_of(ring, [&](uint32_t other) {
               const Vector2& q = points[other];
               return std::ranges::count(corners, other) == 0 && CrossOf(c - b, q - b) >= 0 &&
                      CrossOf(a - c, q - c) >= 0 && CrossOf(b - a, q - a) >= 0;
           });
}

}  // namespace

bool Contains(const Vector2& p, std::span<const Vector2> vertices) {
    bool isInside = false;
    for (size_t index = 0; index < vertices.size(); ++index) {
        const Vector2 &a = vertices[index], &b = vertices[(index + 1) % vertices.size()];
        // A ray from p to the right changes the state at each edge it crosses. The unequal
        // comparisons rule out level edges, so b.y - a.y isn't 0, and a corner at p's own height
        // falls on one side only, so passing through it counts once.
        if ((a.y <= p.y) != (b.y <= p.y) && p.x < a.x + (b.x - a.x) * (p.y - a.y) / (b.y - a.y)) isInside = !isInside;
    }
    return isInside;
}

std::optional<Vector2> GetIntersection(const Vector2& p1, const Vector2& p2, const Vector2& p3, const Vector2& p4) {
    const bool isFirstUpright = std::abs(p1.x - p2.x) < nearlyZero,
               isSecondUpright = std::abs(p3.x - p4.x) < nearlyZero;
    if (isFirstUpright && isSecondUpright) return std::nullopt;
    if (isFirstUpright) return MeetUpright(p1, p2, p3, p4);
    if (isSecondUpright) return MeetUpright(p3, p4, p1, p2);
    const float k1 = SlopeOf(p1, p2), k2 = SlopeOf(p3, p4);
    if (std::abs(k1 - k2) < nearlyZero) return std::nullopt;
    // Both lines set equal and solved for x. (0, 0) to (2, 2) and (0, 2) to (2, 0) have slopes 1
    // and -1, so x = (2 - 0) / 2 = 1, and y = 1.
    const float x = ((p3.y - p1.y) - (k2 * p3.x - k1 * p1.x)) / (k1 - k2);
    if (!Between(x, p1.x, p2.x) || !Between(x, p3.x, p4.x)) return std::nullopt;
    return Vector2{x, k1 * (x - p1.x) + p1.y};
}

// Wraps the points: the next corner is the one for which the outline turns least.
std::optional<Corners> CreateConvexOutside(Corners corners) {
    if (corners.empty()) return std::nullopt;
    const Vector2 start = *std::ranges::min_element(corners, {}, [](const Vector2& p) { return std::pair(p.x, p.y); });
    Corners hull{start};
    for (Vector2 direction{0, 1};;) {
        const Vector2 current = hull.back();
        // The start stays among the corners, since picking it again ends the loop. Any other
        // corner goes once it is reached, with its duplicates, so the loop can't run forever.
        if (current != start) std::erase(corners, current);
        const auto turnTo = [&](const Vector2& p) {
            return p == current ? 360 : VoEngine::Angle(direction, p - current);
        };
        const Vector2 pick = *std::ranges::min_element(corners, {}, turnTo);
        if (pick == start) break;
        // If the pick lies straight on from the last edge, current is only a point on that edge
        // and is dropped.
        if (hull.size() > 1 && VoEngine::Angle(pick - hull.end()[-2], current - hull.end()[-2]) == 0) hull.pop_back();
        hull.push_back(pick);
        direction = pick - current;
    }
    return SignedArea(hull) != 0 ? std::optional(hull) : std::nullopt;
}

// Exact where both polygons are convex; wrapping the shared points fills a dent in the overlap.
// Nothing comes back if the overlap has no area.
std::optional<Corners> PolygonClip(std::span<const Vector2> poly1, std::span<const Vector2> poly2) {
    if (poly1.size() < 3 || poly2.size() < 3) return std::nullopt;
    Corners shared;
    for (size_t i = 0; i < poly1.size(); ++i)
        for (size_t j = 0; j < poly2.size(); ++j)
            if (const auto point =
                    GetIntersection(poly1[i], poly1[(i + 1) % poly1.size()], poly2[j], poly2[(j + 1) % poly2.size()]))
                shared.push_back(*point);
    std::ranges::copy_if(poly1, std::back_inserter(shared), [&](const Vector2& p) { return Contains(p, poly2); });
    std::ranges::copy_if(poly2, std::back_inserter(shared), [&](const Vector2& p) { return Contains(p, poly1); });
    return CreateConvexOutside(std::move(shared));
}

std::vector<uint32_t> Triangulate(std::span<const Vector2> points) {
    std::vector<uint32_t> ring(points.size()), indices;
    std::iota(ring.begin(), ring.end(), 0);
    // IsEar wants corners that turn left, so a ring that runs the other way is reversed. The ring
    // holds indices, so the result still names the points in the order given.
    if (SignedArea(points) <= 0) std::ranges::reverse(ring);
    // A ring without an ear, such as one with its corners on a line, would be walked forever, so
    // two rounds of failures end it.
    size_t triesLeft = 2 * ring.size();
    for (size_t middle = ring.size() - 1; ring.size() > 2;) {
        if (triesLeft-- == 0) return indices;
        const size_t first = middle < ring.size() ? middle : 0;
        middle = (first + 1) % ring.size();
        const std::array corners{ring[first], ring[middle], ring[(middle + 1) % ring.size()]};
        if (!IsEar(points, ring, corners)) continue;
        indices.insert(indices.end(), corners.begin(), corners.end());
        ring.erase(ring.begin() + static_cast<ptrdiff_t>(middle));
        triesLeft = 2 * ring.size();
    }
    // Reversing the whole list also turns each triangle round. A square 0, 1, 2, 3 given
    // counterclockwise yields 3, 0, 1, 1, 2, 3 and leaves as 3, 2, 1, 1, 0, 3.
    std::ranges::reverse(indices);
    return indices;
}

}  // namespace VoUI::ImageUtil
