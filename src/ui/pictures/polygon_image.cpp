/*
 * Cuts pictures to an outline by rebuilding their mesh. MeshMask holds the outline and, when it
 * wakes, enters itself in the pictures below it. PolygonImage::ModifyMesh brings that outline into
 * the picture's own space and gives each corner the texture coordinate that belongs to its place.
 * MeshImage and MeshRawImage supply the part of the texture to show, and MeshImage also a stretch.
 */
#include "ui/pictures/polygon_image.h"

#include "engine/assets/settings.h"
#include "engine/ui/canvas/image.h"
#include "ui/pictures/polygons.h"

namespace VoUI {

void MeshMask::Declare(Settings& settings) {
    settings.Add("vertices", vertices);
    settings.Add("triangles", triangles);
    // ModifyMesh copies these indices into the mesh, with one vertex for each corner, so an index
    // past the end would name no vertex.
    const bool namesCorners =
        std::ranges::all_of(triangles, [this](uint32_t index) { return index < vertices.size(); });
    settings.Expect(namesCorners && triangles.size() % 3 == 0, "triangles", "three indices of vertices for each");
}

void MeshMask::OnWake() {
    for (PolygonImage* picture : Object().GetAllBelow<PolygonImage>()) {
        if (&picture->Object() == &Object()) continue;
        picture->mask = this;
        picture->MarkMeshStale();
    }
}

void PolygonImage::Declare(Settings& settings) {
    settings.Add("mask", mask);
    settings.Add("isRebuildMeshMask", isRebuildMeshMask);
}

void PolygonImage::OnFrame() {
    const Matrix placement = MatrixOf(Object().LocalPosition(), Object().LocalRotation(), Object().LocalScale());
    // The outline is fixed to the mask, so a picture that moves under it needs a new mesh. Only
    // this object's local placement is compared.
    if (std::exchange(m_lastPlacement, placement) != placement) MarkMeshStale();
}

void PolygonImage::ModifyMesh(Mesh& mesh) {
    mesh.Clear();
    const Graphic* graphic = Object().Get<Graphic>();
    const Rect& place = GetRectangle().LocalRect();
    // The mesh is empty by now, so returning shows nothing. A size of 0 would be divided by below.
    if (!mask || !graphic || place.size.x <= 0 || place.size.y <= 0) return;

    ImageUtil::Corners outline;
    for (const Vector2& corner : mask->vertices)
        outline.push_back(XY(Object().ToLocal(mask->Object().ToWorld(XYZ(corner)))));
    mesh.mIndices = mask->triangles;
    const Vector2 frame[] = {place.min, {place.min.x, place.Max().y}, place.Max(), {place.Max().x, place.min.y}};
    // After the cut the corners are no longer the mask's, so its triangles don't fit and are made
    // anew.
    if (auto clipped = isRebuildMeshMask ? ImageUtil::PolygonClip(outline, frame) : std::nullopt) {
        outline = std::move(*clipped);
        mesh.mIndices = ImageUtil::Triangulate(outline);
    }

    const std::optional<Rect> shown = ShownUV();
    const Rect uv = shown.value_or(Rect{});
    for (const Vector2& corner : outline) {
        const Vector2 position = Scaled(corner, Stretch());
        // The share of the rectangle that lies before the corner: with min (-50, -50) and size 100
        // x 100, position (0, 25) gives (0.5, 0.75), and the texture coordinate lies at that share
        // of uv.
        const Vector2 share = Scaled(position - place.min, {1 / place.size.x, 1 / place.size.y});
        mesh.mVertices.push_back({.position = XYZ(position),
                                  .uv = uv.min + Scaled(uv.size, share),
                                  .color = Pixel::Of(graphic->GetColor()),
                                  .textured = static_cast<int8_t>(shown ? 127 : 0)});
    }
}

void MeshImage::Declare(Settings& settings) {
    PolygonImage::Declare(settings);
    settings.Add("normalSize", normalSize);
}

std::optional<Rect> MeshImage::ShownUV() const {
    const Image* image = Object().Get<Image>();
    return image && image->GetSprite() ? std::optional(image->GetSprite()->InnerUV()) : std::nullopt;
}

Vector2 MeshImage::Stretch() const {
    const Vector2& size = GetRectangle().Size();
    return {normalSize.x == 0 ? 1 : size.x / normalSize.x, normalSize.y == 0 ? 1 : size.y / normalSize.y};
}

std::optional<Rect> MeshRawImage::ShownUV() const {
    const RawImage* image = Object().Get<RawImage>();
    return image && image->GetTexture() ? std::optional(image->UV()) : std::nullopt;
}

}  // namespace VoUI
