#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/render/device_copy.h"
#include "engine/render/picture.h"

namespace VoEngine {

// A direction of length 1 in three bytes.
struct PackedDirection {
    static PackedDirection Of(const Vector3& direction);

    int8_t x = 0;
    int8_t y = 0;
    int8_t z = -127;
};

// Screens, particles and lines fill only the first three fields.
struct Vertex {
    Vector3 position;
    Vector2 uv;
    Pixel color;
    PackedDirection normal;
    int8_t textured = 127;    // 0: the colour alone counts, without the material's texture
    PackedDirection outward;  // where an outline grows: the same for all vertices at one corner
    int8_t joint = 0;
};

// Triangles. The front of one is the side from which its corners go clockwise. As a file it is <Mesh> with <Shape>s.
class Mesh final : public Asset {
public:
    static constexpr std::string_view tag = "Mesh";

    // After a change of vertices or indices, call this before the mesh is drawn.
    void MarkChanged() { m_isOnDevice = m_hasBounds = false; }
    void Clear();  // keeps the memory
    // Corners in the order bottom left, top left, top right, bottom right.
    void AddQuad(const Vertex& a, const Vertex& b, const Vertex& c, const Vertex& d);
    const Box& Bounds() const;

    void Declare(Settings& settings) override;

    std::vector<Vertex> mVertices;
    std::vector<uint32_t> mIndices;  // three for each triangle

private:
    friend class Device;

    mutable Box m_bounds;
    mutable bool m_hasBounds = false;
    mutable bool m_isOnDevice = false;
    mutable std::unique_ptr<DeviceCopy> m_onDevice;
};

}  // namespace VoEngine
