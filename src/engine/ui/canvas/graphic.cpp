/*
 * Keeps a graphic's mesh and rebuilds it only once something has marked it stale. Setters either
 * mark the mesh or just raise m_version; CurrentMesh does the work on demand: BuildMesh, then the
 * running effects, then a check of the indices. AddRectangle and ClipQuads share one order of
 * corners, on which the clipping relies.
 */
#include "engine/ui/canvas/graphic.h"

#include "base/guarded_call.h"
#include "engine/assets/settings.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/layout/layout.h"

namespace VoEngine {

Rectangle& UIComponent::GetRectangle() const {
    Rectangle* rectangle = Object().GetRectangle();
    return rectangle ? *rectangle : Object().Add<Rectangle>();
}

void Graphic::SetColor(const Color& color) {
    if (std::exchange(m_color, color) != color) MarkMeshStale();
}

void Graphic::SetTint(const Color& tint) {
    // Unlike the colour, which BuildMesh puts into the vertices, a tint needs no new mesh; a
    // higher version is enough.
    if (std::exchange(m_tint, tint) != tint) ++m_version;
}

void Graphic::SetMaterial(std::shared_ptr<Material> material) {
    m_material = std::move(material);
    ++m_version;
}

const Mesh& Graphic::CurrentMesh() {
    // The flag is cleared before the build, so a mark set while BuildMesh or an effect runs
    // survives and leads to another build at the next call.
    if (!std::exchange(m_isMeshStale, false)) return m_mesh;
    ++m_version;
    m_mesh.Clear();
    const bool isBuilt = GuardedCall("Graphic", "BuildMesh", [this] {
        BuildMesh(m_mesh);
        Object().ForEachRunning<MeshEffect>([this](MeshEffect& effect) { effect.ModifyMesh(m_mesh); });
    });
    // An effect may take its triangles from an asset.
    const auto isBeyond = [this](uint32_t index) { return index >= m_mesh.mVertices.size(); };
    if (!isBuilt || m_mesh.mIndices.size() % 3 != 0 || std::ranges::any_of(m_mesh.mIndices, isBeyond)) m_mesh.Clear();
    return m_mesh;
}

float Graphic::PixelsPerUnit() const {
    const Canvas* canvas = Object().GetAbove<Canvas>();
    return canvas ? canvas->Root().PixelsPerUnit() : 1;
}

void Graphic::Declare(Settings& settings) {
    settings.Add("color", m_color);
    settings.Add("material", m_material);
    settings.Add("takesTouches", mTakesTouches);
}

void Graphic::OnEnable() {
    GetRectangle();
    MarkMeshStale();
    TheLayout().Mark(Object());
}

void Graphic::OnDisable() {
    TheLayout().Mark(Object());
}

void MeshEffect::MarkMeshStale() const {
    if (Graphic* graphic = Object().Get<Graphic>()) graphic->MarkMeshStale();
}

void AddRectangle(Mesh& mesh, const Rect& place, const Rect& uv, Pixel color, int8_t textured) {
    const auto corner = [&](float x, float y) {
        return Vertex{.position = XYZ(place.min + Scaled(place.size, {x, y})),
                      .uv = uv.min + Scaled(uv.size, {x, y}),
                      .color = color,
                      .textured = textured};
    };
    mesh.AddQuad(corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0));
}

void ClipQuads(std::span<Vertex> vertices, const Rect& clip) {
    for (; vertices.size() >= 4; vertices = vertices.subspan(4)) {
        // Both sizes are taken before a vertex moves. Corners 0 and 2 lie opposite each other.
        const Vector2 size = XY(vertices[2].position - vertices[0].position);
        const Vector2 uvSize = vertices[2].uv - vertices[0].uv;
        for (Vertex& vertex : vertices.first(4)) {
            Vector2 point = XY(vertex.position);
            for (const Axis axis : {Horizontal, Vertical}) {
                const float inside = Clamp(point[axis], clip.min[axis], clip.Max()[axis]);
                // The uv moves by the same share as the point. With x from 0 to 10, uv from 0 to 1
                // and a clip that begins at 4, the left corners move by 4 of 10 and get uv 0.4. A
                // quad wholly outside collapses to no area.
                if (size[axis] != 0) vertex.uv[axis] += (inside - point[axis]) / size[axis] * uvSize[axis];
                point[axis] = inside;
            }
            vertex.position = XYZ(point, vertex.position.z);
        }
    }
}

}  // namespace VoEngine
