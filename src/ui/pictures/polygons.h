#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

#include "engine/scene/math.h"

// The geometry of outlines. An outline is a list of corners, whose last is joined to its first.
namespace VoUI::ImageUtil {

using VoBase::Vector2;
using Corners = std::vector<Vector2>;

bool Contains(const Vector2& p, std::span<const Vector2> vertices);  // by the even-odd rule
// Where the segments p1p2 and p3p4 cross. Parallel ones don't.
std::optional<Vector2> GetIntersection(const Vector2& p1, const Vector2& p2, const Vector2& p3, const Vector2& p4);
// The convex hull, clockwise from the leftmost corner. Nothing if the points enclose no area.
std::optional<Corners> CreateConvexOutside(Corners corners);
// The hull of what lies in both, which is exact if both are convex.
std::optional<Corners> PolygonClip(std::span<const Vector2> poly1, std::span<const Vector2> poly2);
// Three indices for each triangle, by cutting off ears. An outline that crosses itself may be covered only in part.
std::vector<uint32_t> Triangulate(std::span<const Vector2> points);

}  // namespace VoUI::ImageUtil
