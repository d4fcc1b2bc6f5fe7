/*
 * Builds the triangles of simple forms and appends them to a Mesh. SurfaceOf makes a form around
 * the origin, either by turning a line about the y axis or as a box, a sheet or a prism. AddTo
 * then facets it if asked, checks the vertex limit and lets AddSurface write each copy with its
 * placement, colours and joint. The builders divide by sizes and sides, so they rely on the ranges
 * that ShapeSettings::Declare checks.
 */
#include "engine/render/shape.h"

#include <glm/matrix.hpp>
#include <span>

#include "engine/assets/settings.h"
#include "engine/render/texture.h"

namespace VoEngine {

namespace {

constexpr size_t modelVertexLimit = 400'000;

// One form around the origin, before it is placed and coloured.
struct Surface3 {
    struct Point {
        Vector3 position;
        Vector3 normal;
        // The copies of a sharp corner differ in their normals but share this direction. A sheet
        // leaves it at zero.
        Vector3 outward;
        Vector2 uv;
    };

    // The corners are put in the order that the normals ask for. Triangles without area are left out.
    void AddTriangle(uint32_t a, uint32_t b, uint32_t c) {
        const Vector3 facing = Cross(points[b].position - points[a].position, points[c].position - points[a].position);
        // The cross product is twice as long as the triangle is large, so areas below 5e-10 go.
        // Such triangles are usual: a grid row shrinks to a point at the pole of a sphere, and the
        // two copies of a sharp corner lie in one place.
        if (Dot(facing, facing) < 1e-18f) return;
        // So callers may pass corners in either order, but their normals must point to the
        // outside.
        if (Dot(facing, points[a].normal + points[b].normal + points[c].normal) < 0) std::swap(b, c);
        indices.insert(indices.end(), {a, b, c});
    }
    template <class PointAt>
    void AddGrid(size_t columns, size_t rows, PointAt pointAt) {
        const auto first = static_cast<uint32_t>(points.size());
        const auto width = static_cast<uint32_t>(columns);
        for (size_t row = 0; row < rows; ++row)
            for (size_t column = 0; column < columns; ++column)
                points.push_back(pointAt(column, row));
        // Each corner that has a neighbour to the right and above starts a cell of two triangles.
        // In a grid of 3 by 3 these are 0, 1, 3 and 4; 2 is the last of its row and would join it
        // to the next one.
        for (uint32_t corner = first; corner + width + 1 < points.size(); ++corner) {
            if ((corner - first) % width == width - 1) continue;
            AddTriangle(corner, corner + width, corner + width + 1);
            AddTriangle(corner, corner + width + 1, corner + 1);
        }
    }
    void Scale(const Vector3& scale) {
        // Normals need the inverse of the scale, here multiplied by x * y * z to spare the
        // division. A scale of (2, 1, 1) gives (1, 2, 2), so a slanted normal leans away from the
        // stretched axis.
        const Vector3 normalScale{scale.y * scale.z, scale.x * scale.z, scale.x * scale.y};
        for (Point& point : points) {
            point = {Scaled(point.position, scale), Normalized(Scaled(point.normal, normalScale)),
                     Normalized(Scaled(point.outward, normalScale)), point.uv};
        }
    }
    // Gives every triangle three corners of its own with the normal of its face, while uv and
    // outward stay. AddTriangle has already ordered the corners and dropped empty triangles, so
    // the cross product points outwards and has a length.
    void Facet() {
        std::vector<Point> corners;
        for (size_t first = 0; first < indices.size(); first += 3) {
            const auto corner = [&](size_t index) { return points[indices[first + index]]; };
            const Vector3 normal =
                Cross(corner(1).position - corner(0).position, corner(2).position - corner(0).position);
            for (size_t index = 0; index < 3; ++index)
                corners.emplace_back(corner(index)).normal = Normalized(normal);
        }
        // From here on there are as many points as indices, so AddTo must facet before it counts
        // vertices.
        points = std::move(corners);
        for (uint32_t index = 0; index < indices.size(); ++index)
            indices[index] = index;
    }

    std::vector<Point> points;
    std::vector<uint32_t> indices;
};

// A point of a line that has its outside on the right. A sharp corner is there twice, once with each normal.
struct RimPoint {
    Vector2 position;
    Vector2 normal;
    Vector2 outward;
};

// Gives each point of the line the normals of the segments beside it. Neighbours that coincide are
// merged first, since a segment without length has no direction. If fewer than two points are
// left, the rim is empty and the form has no surface.
std::vector<RimPoint> RimOf(std::vector<Vector2> line, bool isClosed) {
    line.erase(std::unique(line.begin(), line.end(), [](auto& a, auto& b) { return Distance(a, b) < 1e-6f; }),
               line.end());
    const size_t count = line.size();
    const auto normalAfter = [&](size_t index) {
        const Vector2 way = Normalized(line[(index + 1) % count] - line[index % count]);
        // The right-hand side of the way: a segment going up, (0, 1), has the normal (1, 0).
        return Vector2{way.y, -way.x};
    };
    std::vector<RimPoint> rim;
    // A closed line visits its first point again at the end, so a square takes 5 steps and its
    // last wall is closed too.
    for (size_t index = 0; count > 1 && index < count + isClosed; ++index) {
        // The first and last points of an open line have just one segment, whose normal serves for
        // both sides.
        const Vector2 before = normalAfter(index > 0 || isClosed ? index + count - 1 : 0);
        const Vector2 after = index + 1 < count || isClosed ? normalAfter(index) : before;
        const Vector2 position = line[index % count];
        // Where an open line meets the axis that it is turned about, the surface is level.
        const Vector2 outward = !isClosed && std::abs(position.x) < 1e-6f && before.y != 0
                                    ? Normalized(Vector2{0, before.y})
                                    : Normalized(before + after);
        // Gentle bends share one smooth normal, sharper ones get an edge: the 45 degrees of a
        // regular octagon are smooth, the 60 of a hexagon are not.
        if (Angle(before, after) < 50) {
            rim.push_back({position, outward, outward});
        } else {
            rim.push_back({position, before, outward});
            rim.push_back({position, after, outward});
        }
    }
    return rim;
}

// Adds steps + 1 points, both ends included, with angles in degrees and counter-clockwise. Where
// one arc starts at the end of another the point is there twice, and RimOf merges it.
void AddArc(std::vector<Vector2>& line, Vector2 center, Vector2 radius, float from, float to, int steps) {
    for (int step = 0; step <= steps; ++step) {
        const float angle = Radians(Lerp(from, to, static_cast<float>(step) / static_cast<float>(steps)));
        line.push_back(center + Scaled(radius, {std::cos(angle), std::sin(angle)}));
    }
}

// The right half of a round form's cross-section, at its full width and height.
std::vector<Vector2> ProfileOf(const ShapeSettings& shape) {
    const float radius = shape.size.x / 2;
    const float top = shape.size.y / 2;
    const float topRadius = radius * shape.taper;
    const int quarter = std::max(2, shape.sides / 4);
    std::vector<Vector2> line;
    switch (shape.form) {
        case ShapeForm::Sphere:
            // The line runs half way round, from pole to pole: 24 sides give 16 steps.
            AddArc(line, {}, {radius, top}, -90, 90, std::max(2, shape.sides * 2 / 3));
            break;
        case ShapeForm::Capsule:
            // A size of 1 by 2 puts the centre at 0.5 - 1 = -0.5 and the lowest point at -1. If
            // the form is wider than tall, the centre stays at 0 and the arc is flattened instead.
            // The straight wall is simply the gap between the two arcs.
            AddArc(line, {0, std::min(radius - top, 0.f)}, {radius, std::min(radius, top)}, -90, 0, quarter);
            AddArc(line, {0, std::max(top - topRadius, 0.f)}, {topRadius, std::min(topRadius, top)}, 0, 90, quarter);
            break;
        case ShapeForm::Cylinder: {
            // Held to the radius and half the height, so that the rounded edges can't overlap.
            const float lower = std::min({shape.round, radius, top});
            const float upper = std::min({shape.round, topRadius, top});
            // Starting and ending on the axis closes the form with lids. With a taper of 0 all
            // upper points fall together, RimOf keeps one, and a cone is left.
            line.push_back({0, -top});
            AddArc(line, {radius - lower, lower - top}, {lower, lower}, -90, 0, 2);
            AddArc(line, {topRadius - upper, top - upper}, {upper, upper}, 0, 90, 2);
            line.push_back({0, top});
            break;
        }
        case ShapeForm::Torus:
            // The height is the thickness of the ring and the width is measured outside: a size of
            // 2 by 0.5 has its tube, of radius 0.25, centred at 0.75.
            AddArc(line, {radius - top, 0}, {top, top}, -180, 180, 8);
            // The arc ends where it began, and RimOf closes the line itself.
            line.pop_back();
            break;
        default:
            // Running inwards puts the outside on top, so the surface faces up. With a hole of 1
            // both points coincide and nothing is drawn.
            line = {{radius, 0}, {radius * shape.hole, 0}};
    }
    return line;
}

Surface3 TurnedSurface(const ShapeSettings& shape, const std::vector<Vector2>& profile) {
    const std::vector<RimPoint> rim = RimOf(profile, shape.form == ShapeForm::Torus);
    Surface3 surface;
    // One column more than there are sides: the first and last lie together on a full turn but
    // need u = 0 and u = 1.
    surface.AddGrid(shape.sides + 1, rim.size(), [&](size_t column, size_t row) {
        const Vector2 uv{static_cast<float>(column) / static_cast<float>(shape.sides),
                         static_cast<float>(row) / static_cast<float>(rim.size() - 1)};
        // The middle of the arc faces +z, so an arc of 90 runs from 45 to -45 degrees.
        const float angle = Radians((0.5f - uv.x) * shape.arc);
        const auto turned = [angle](Vector2 v) { return Vector3{v.x * std::sin(angle), v.y, v.x * std::cos(angle)}; };
        return Surface3::Point{turned(rim[row].position), turned(rim[row].normal), turned(rim[row].outward), uv};
    });
    return surface;
}

// Each face is a grid whose outer lines are bent around the edges of a smaller box.
Surface3 BoxSurface(const ShapeSettings& shape) {
    const Vector3 half = shape.size / 2;
    const float round = std::min({shape.round, half.x, half.y, half.z});
    const Vector3 inner = half - Vector3{round, round, round};
    // Distances of the grid lines from the edge of a face. Seen from the inner box they lie 1,
    // 0.414 and 0 times round to the side and once round outwards, which is 45, 22.5 and 0
    // degrees, so the bend is split evenly.
    const std::vector<float> insets = round > 0 ? std::vector{0.f, 0.586f * round, round} : std::vector{0.f};
    const size_t lines = insets.size() * 2;
    const auto along = [&](const Vector3& axis, size_t line) {
        const float extent = std::abs(Dot(axis, half));
        return line < insets.size() ? insets[line] - extent : extent - insets[lines - 1 - line];
    };
    Surface3 surface;
    for (const Vector3& normal :
         {Axis3::right, -Axis3::right, Axis3::up, -Axis3::up, Axis3::forward, -Axis3::forward}) {
        // On the top and bottom faces the normal is the y axis itself, so another one must serve
        // as up.
        const Vector3 up = normal.y == 0 ? Axis3::up : Axis3::forward;
        const Vector3 right = Cross(normal, up);
        surface.AddGrid(lines, lines, [&](size_t column, size_t row) {
            const Vector2 place{along(right, column), along(up, row)};
            const Vector2 uv{0.5f - place.x / (2 * along(right, 0)), 0.5f - place.y / (2 * along(up, 0))};
            const Vector3 point = Scaled(normal, half) + right * place.x + up * place.y;
            if (round <= 0) {
                // The uv of a corner is 0 or 1 each way, which gives -1 or 1 here. All three faces
                // that meet in a corner get the same diagonal.
                const Vector3 corner = normal + right * (uv.x * 2 - 1) + up * (uv.y * 2 - 1);
                return Surface3::Point{point, normal, Normalized(corner), uv};
            }
            // The nearest point of the inner box. The point is then set at a distance of round
            // from it: flat parts stay where they are, while edges and corners are pulled in. The
            // distance is never 0, as the face lies round outside the inner box.
            const Vector3 core = Most(-inner, Least(point, inner));
            const Vector3 bent = Normalized(point - core);
            return Surface3::Point{core + bent * round, bent, bent, uv};
        });
    }
    return surface;
}

// One rectangle that faces along normal. The lengths of right and up are its sides.
Surface3 SheetSurface(const Vector3& normal, const Vector3& right, const Vector3& up) {
    Surface3 surface;
    surface.AddGrid(2, 2, [&](size_t column, size_t row) {
        const Vector2 uv{static_cast<float>(column), static_cast<float>(row)};
        return Surface3::Point{right * (uv.x - 0.5f) + up * (uv.y - 0.5f), normal, {}, uv};
    });
    return surface;
}

Surface3 PrismSurface(std::vector<Vector2> outline) {
    // Sums to twice the area, negative if the outline runs clockwise. The square (0,0), (0,1),
    // (1,1), (1,0) gives -2 and is turned to (0,0), (1,0), (1,1), (0,1), as RimOf needs the
    // outside on the right.
    float area = 0;
    for (size_t index = 0; index < outline.size(); ++index)
        area += Cross(XYZ(outline[index]), XYZ(outline[(index + 1) % outline.size()])).z;
    if (area < 0) std::reverse(outline.begin() + 1, outline.end());
    const std::vector<RimPoint> rim = RimOf(outline, true);

    // The prism is 1 deep until Scale applies the size. Outlines within -0.5 to 0.5 cover the
    // texture once.
    const auto pointOf = [](const RimPoint& point, float side, const Vector3& normal) {
        return Surface3::Point{XYZ(point.position, side / 2), normal, Normalized(XYZ(point.outward, side)),
                               point.position + Vector2{0.5f, 0.5f}};
    };
    Surface3 surface;
    surface.AddGrid(2, rim.size(), [&](size_t column, size_t row) {
        return pointOf(rim[row], column == 0 ? -1 : 1, XYZ(rim[row].normal));
    });
    // The lids get points of their own, because their normals differ from those of the walls. Each
    // is a fan from the first corner, so the outline must be convex or at least wholly visible
    // from there.
    for (const float side : {-1.f, 1.f}) {
        const auto first = static_cast<uint32_t>(surface.points.size());
        for (const RimPoint& point : rim)
            surface.points.push_back(pointOf(point, side, {0, 0, side}));
        for (uint32_t corner = first + 1; corner + 1 < surface.points.size(); ++corner)
            surface.AddTriangle(first, corner, corner + 1);
    }
    return surface;
}

Surface3 SurfaceOf(const ShapeSettings& shape) {
    const Vector3& size = shape.size;
    if (shape.form == ShapeForm::Box) return BoxSurface(shape);
    if (shape.form == ShapeForm::Plane) return SheetSurface(Axis3::up, {size.x, 0, 0}, {0, 0, size.z});
    if (shape.form == ShapeForm::Quad) return SheetSurface(-Axis3::forward, {size.x, 0, 0}, {0, size.y, 0});
    if (shape.form == ShapeForm::Prism || shape.form == ShapeForm::Lathe) {
        Surface3 surface =
            shape.form == ShapeForm::Prism ? PrismSurface(shape.points) : TurnedSurface(shape, shape.points);
        // The points of these forms are in units of the size, so all three axes are scaled.
        surface.Scale(size);
        return surface;
    }
    Surface3 surface = TurnedSurface(shape, ProfileOf(shape));
    // The profile already has the full width and height, and turning it made the depth equal to
    // the width. A size of (2, 1, 1) needs z halved.
    surface.Scale({1, 1, size.z / size.x});
    // A disc takes its texture flat from above instead of wound around the centre. This needs the
    // final positions, so it comes after Scale.
    if (shape.form == ShapeForm::Disc) {
        for (Surface3::Point& point : surface.points)
            point.uv = {point.position.x / size.x + 0.5f, point.position.z / size.z + 0.5f};
    }
    return surface;
}

// Appends one placed copy. The surface must have at least one point, or there is no lowest and
// highest; AddTo sees to that.
void AddSurface(Mesh& mesh, const Surface3& surface, const ShapeSettings& shape, const Matrix& placement, int joint) {
    // The inverse transpose keeps normals upright on surfaces that the placement scales unevenly.
    const Matrix normals = glm::transpose(InverseOfPlacement(placement));
    const auto [lowest, highest] = std::ranges::minmax(surface.points, {}, [](auto& each) { return each.position.y; });
    const float height = highest.position.y - lowest.position.y;
    const Color bottomColor = shape.color.value_or(Color{1, 1, 1, 1});
    // The middle of the swatch. Every vertex gets this same point, so the neighbouring swatches
    // don't bleed in.
    const Vector2 swatchUV{(static_cast<float>(shape.swatch) + 0.5f) / Texture::swatchCount, 0.5f};

    const auto first = static_cast<uint32_t>(mesh.mVertices.size());
    for (const Surface3::Point& point : surface.points) {
        // Measured in the form's own space, so the gradient turns with the shape. A flat form has
        // no height and takes the bottom colour.
        const float share = height > 0 ? (point.position.y - lowest.position.y) / height : 0;
        // A colour without a swatch switches the texture off with 0. The joint fits into its
        // int8_t, since MeshRenderer allows 64 at most.
        mesh.mVertices.push_back({
            .position = TransformPoint(placement, point.position),
            .uv = shape.swatch >= 0 ? swatchUV : Scaled(point.uv, shape.tiling),
            .color = Pixel::Of(Lerp(bottomColor, shape.topColor.value_or(bottomColor), share)),
            .normal = PackedDirection::Of(TransformDirection(normals, point.normal)),
            .textured = static_cast<int8_t>(shape.color && shape.swatch < 0 ? 0 : 127),
            .outward = PackedDirection::Of(TransformDirection(normals, point.outward)),
            .joint = static_cast<int8_t>(joint),
        });
    }
    // A mirrored placement turns the triangles inside out. Swap is then 1 and the corners are
    // written as 0, 2, 1.
    const size_t swap = glm::determinant(placement) < 0;
    for (size_t index = 0; index < surface.indices.size(); index += 3)
        for (const size_t corner : {size_t{0}, 1 + swap, 2 - swap})
            mesh.mIndices.push_back(first + surface.indices[index + corner]);
}

}  // namespace

void ShapeSettings::Declare(Settings& settings) {
    settings.Add("form", form);
    settings.Add("size", size);
    settings.Expect(std::min({size.x, size.y, size.z}) >= 1e-4f, "size", "sizes above 0");
    settings.Add("at", at);
    settings.Add("rotation", rotation);
    settings.Add("round", round, Within{0, 1000});
    settings.Add("taper", taper, Within{0, 100});
    settings.Add("hole", hole, Within{0, 1});
    settings.Add("arc", arc, Within{1, 360});
    settings.Add("sides", sides, Within{3, 128});
    settings.Add("faceted", isFaceted);
    settings.Add("points", points);
    // Checked only after form and points are both read. Other forms make their own outline and
    // ignore points.
    if (form == ShapeForm::Lathe || form == ShapeForm::Prism)
        settings.Expect(points.size() >= 2 && points.size() <= 128, "points", "2 to 128 points");
    settings.Add("color", color);
    settings.Add("topColor", topColor);
    settings.Add("swatch", swatch, Within{0, Texture::swatchCount - 1});
    settings.Add("tiling", tiling);
    settings.Add("count", count, Within{1, 1000});
    settings.Add("step", step);
    settings.Add("turn", turn);
    settings.Add("mirrored", isMirrored);
}

// Returns false, with the mesh untouched, if the vertices would pass the limit. A form without a
// surface adds nothing and counts as success.
bool ShapeSettings::AddTo(Mesh& mesh, const Matrix& placement, int joint) const {
    Surface3 surface = SurfaceOf(*this);
    if (isFaceted) surface.Facet();
    if (surface.points.empty()) return true;
    // 400 points with a count of 3, mirrored, make 400 * 3 * 2 = 2400 vertices.
    const size_t added = surface.points.size() * count * (1 + isMirrored);
    if (mesh.mVertices.size() + added > modelVertexLimit) return false;
    // A grid has about two triangles for each point, hence six indices.
    AssetSource::CountMemory(added * (sizeof(Vertex) + 6 * sizeof(uint32_t)));

    const Matrix mirror = MatrixOf({}, {}, {-1, 1, 1});
    const Matrix next = MatrixOf(step, FromEuler(turn), {1, 1, 1});
    Matrix own = MatrixOf(at, FromEuler(rotation), {1, 1, 1});
    // Each copy is the previous one turned and moved about the origin of placement, not about its
    // own centre. At x = 1 with a step of 2 the copies stand at 1, 3 and 5; with a turn of 90
    // degrees about y instead, four of them form a ring.
    for (int copy = 0; copy < count; ++copy, own = next * own) {
        AddSurface(mesh, surface, *this, placement * own, joint);
        // The mirror flips x after the copy is placed, so one at x = 3 has its twin at -3. It
        // doesn't enter own, and the next copy starts from the unmirrored one.
        if (isMirrored) AddSurface(mesh, surface, *this, placement * mirror * own, joint);
    }
    mesh.MarkChanged();
    return true;
}

void Shape::Declare(Settings& settings) {
    if (!settings.IsReading()) return;
    // Fresh settings for each reading, so nothing is left over from an earlier one. MeshRenderer
    // takes them when it builds its mesh.
    m_settings = std::make_unique<ShapeSettings>();
    m_settings->Declare(settings);
}

}  // namespace VoEngine
