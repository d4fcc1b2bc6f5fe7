/*
 * Builds triangle lists and caches the box around them. Shapes from a file and quads from code
 * append to the same two arrays, and the box is worked out when first asked for.
 */
#include "engine/render/mesh.h"

#include "engine/assets/settings.h"
#include "engine/render/shape.h"

namespace VoEngine {

PackedDirection PackedDirection::Of(const Vector3& direction) {
    const Vector3 unit = Normalized(direction);
    // The ends are symmetric: 1 becomes 127 and -1 becomes -127.
    const auto byte = [](float share) { return static_cast<int8_t>(std::lrint(Clamp(share, -1.f, 1.f) * 127)); };
    return {byte(unit.x), byte(unit.y), byte(unit.z)};
}

void Mesh::Clear() {
    mVertices.clear();
    mIndices.clear();
    MarkChanged();
}

void Mesh::AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d) {
    // With 4 vertices present the new indices are 4, 5, 6 and 6, 7, 4. Callers must still call
    // MarkChanged.
    const auto first = static_cast<uint32_t>(mVertices.size());
    mVertices.insert(mVertices.end(), {a, b, c, d});
    mIndices.insert(mIndices.end(), {first, first + 1, first + 2, first + 2, first + 3, first});
}

const Box& Mesh::Bounds() const {
    // Sets the flag and tests its old value, so later calls return the stored box until
    // MarkChanged.
    if (std::exchange(m_hasBounds, true)) return m_bounds;
    Vector3 min = mVertices.empty() ? Vector3{} : mVertices.front().position;
    Vector3 max = min;
    for (const Vertex& vertex : mVertices) {
        min = Least(min, vertex.position);
        max = Most(max, vertex.position);
    }
    return m_bounds = Box::Between(min, max);
}

void Mesh::Declare(Settings& settings) {
    std::vector<ShapeSettings> shapes;
    settings.AddList("Shape", shapes);
    for (const ShapeSettings& shape : shapes)
        settings.Expect(shape.AddTo(*this, Matrix(1), 0), {}, "fewer or coarser shapes");
}

}  // namespace VoEngine
