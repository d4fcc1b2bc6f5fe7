/*
 * Builds the meshes of pictures and plain colours. Image first settles the place, which may be
 * narrowed to the sprite's aspect, then the share of it to show; from there it goes either to a
 * fan of triangles for a round fill or to up to nine slices, or to one rectangle without a sprite.
 * RawImage always adds a single rectangle with its own uv. Setters only store values and mark the
 * mesh stale, and a new sprite also marks the layout.
 */
#include "engine/ui/canvas/image.h"

#include "engine/assets/settings.h"

namespace VoEngine {

void Image::SetSprite(std::shared_ptr<Sprite> sprite) {
    if (m_sprite == sprite) return;
    m_sprite = std::move(sprite);
    MarkMeshStale();
    // Sizes depends on the sprite, so the layout has to be worked out again and not only the mesh.
    TheLayout().Mark(Object());
}

void Image::SetFillAmount(float amount) {
    // The new value is compared after clamping, so setting 1.5 on a full image changes nothing and
    // causes no rebuild.
    if (std::exchange(m_amount, Clamp01(amount)) != Clamp01(amount)) MarkMeshStale();
}

// A sliced image is a background: it asks only for its border.
LayoutSizes Image::Sizes(Axis axis) {
    if (!m_sprite) return {};
    // With a border of 24 on each side and a borderScale of 1, the preferred size is 48 on both
    // axes, whatever the size of the sprite. Without a border it is the sprite's own size.
    const auto [left, bottom, right, top] = m_sprite->Border();
    const Vector2 border = Vector2{left + right, bottom + top} * m_borderScale;
    return {.preferred = border == Vector2{} ? m_sprite->Size()[axis] : border[axis]};
}

void Image::Declare(Settings& settings) {
    Graphic::Declare(settings);
    settings.Add("sprite", m_sprite);
    settings.Add("keepsAspect", m_keepsAspect);
    settings.Add("borderScale", m_borderScale, Within{0.01, 100});
    settings.Add("fill", m_fill);
    settings.Add("amount", m_amount, Within{0, 1});
}

Rect Image::Place() const {
    const Rect& rect = GetRectangle().LocalRect();
    if (!m_sprite || !m_keepsAspect) return rect;
    // The smaller ratio wins, so the sprite fits on both axes: one of 200 by 100 in a rectangle of
    // 100 by 100 gets the factor 0.5 and becomes 100 by 50, centred.
    const Vector2 size =
        m_sprite->Size() * std::min(rect.size.x / m_sprite->Size().x, rect.size.y / m_sprite->Size().y);
    return {rect.Center() - size / 2, size};
}

void Image::BuildMesh(Mesh& mesh) {
    const Rect place = Place();
    if (place.size.x <= 0 || place.size.y <= 0 || m_amount <= 0) return;
    // This relies on the round fills standing last in ImageFill. A full one falls through to the
    // slices, so its border still counts; a sector ignores the border.
    if (m_fill >= ImageFill::Clockwise && m_amount < 1) return AddSector(mesh, place);

    Rect shown = place;
    const Axis axis = m_fill <= ImageFill::Right ? Horizontal : Vertical;
    shown.size[axis] *= m_amount;
    // These two keep the far edge in place. With a width of 100 and an amount of 0.25, Right shows
    // 25 units that begin at 75.
    if (m_fill == ImageFill::Right || m_fill == ImageFill::Top) shown.min[axis] += place.size[axis] - shown.size[axis];
    if (m_sprite)
        AddSlices(mesh, place, shown);
    else
        AddRectangle(mesh, shown, {}, Pixel::Of(GetColor()), 0);
}

// Without a border, eight of the nine slices have no size.
void Image::AddSlices(Mesh& mesh, const Rect& place, const Rect& shown) const {
    const auto [left, bottom, right, top] = m_sprite->Border();
    // In a small image all corners shrink alike, so that round ones stay round.
    const float scale = std::min({m_borderScale, place.size.x / (left + right), place.size.y / (bottom + top)});
    const Rect& outerUV = m_sprite->UV();
    const Rect innerUV = m_sprite->InnerUV();
    // Four lines on each axis bound the three rows and columns. The uv lines match them one to
    // one, so the same indices cut both.
    const Vector2 lines[] = {place.min, place.min + Vector2{left, bottom} * scale,
                             place.Max() - Vector2{right, top} * scale, place.Max()};
    const Vector2 uvLines[] = {outerUV.min, innerUV.min, innerUV.Max(), outerUV.Max()};
    for (int row = 0; row < 3; ++row) {
        for (int column = 0; column < 3; ++column) {
            const auto cellOf = [&](const Vector2* between) {
                const Vector2 min{between[column].x, between[row].y};
                return Rect{min, Vector2{between[column + 1].x, between[row + 1].y} - min};
            };
            const Rect slice = cellOf(lines);
            const Rect part = Overlap(slice, shown);
            // Besides the empty slices, this skips those that the fill hides. It also keeps the
            // division by the slice's size below from dividing by zero, since a part is never
            // larger than its slice.
            if (part.size.x < 1e-3f || part.size.y < 1e-3f) continue;
            const Rect uv = cellOf(uvLines);
            const Vector2 perUnit{uv.size.x / slice.size.x, uv.size.y / slice.size.y};
            // A slice that the fill cuts shows only the matching part of its uv, so the picture is
            // cut off and not squeezed.
            AddRectangle(mesh, part, {uv.min + Scaled(part.min - slice.min, perUnit), Scaled(part.size, perUnit)},
                         Pixel::Of(GetColor()));
        }
    }
}

// A fan from the centre to the top, to each corner that is passed, and to the end.
void Image::AddSector(Mesh& mesh, const Rect& place) const {
    const Rect uv = m_sprite ? m_sprite->UV() : Rect{};
    const auto addPoint = [&](Vector2 share) {
        mesh.mVertices.push_back({.position = XYZ(place.min + Scaled(place.size, share)),
                                  .uv = uv.min + Scaled(uv.size, share),
                                  .color = Pixel::Of(GetColor()),
                                  .textured = static_cast<int8_t>(m_sprite ? 127 : 0)});
    };
    addPoint({0.5f, 0.5f});
    // Corners beyond the end are all held at the end angle. An amount of 0.25 gives 0, 45 and then
    // 90 four times; the repeated points only add triangles without area.
    for (const float corner : {0.f, 45.f, 135.f, 225.f, 315.f, 360.f}) {
        const float angle = Radians(std::min(corner, m_amount * 360)) * (m_fill == ImageFill::Clockwise ? 1.f : -1.f);
        const Vector2 way{std::sin(angle), std::cos(angle)};
        // Dividing by the longer side pushes the point from the circle out to the edge of the
        // square: at 45 degrees both parts become 0.5, which is the corner (1, 1).
        addPoint(Vector2{0.5f, 0.5f} + way / (2 * std::max(std::abs(way.x), std::abs(way.y))));
        const auto last = static_cast<uint32_t>(mesh.mVertices.size() - 1);
        if (last > 1) mesh.mIndices.insert(mesh.mIndices.end(), {0, last - 1, last});
    }
}

void RawImage::SetTexture(std::shared_ptr<Texture> texture) {
    m_texture = std::move(texture);
    MarkMeshStale();
}

void RawImage::SetUV(const Rect& uv) {
    m_uv = {uv.min.x, uv.min.y, uv.size.x, uv.size.y};
    MarkMeshStale();
}

void RawImage::Declare(Settings& settings) {
    Graphic::Declare(settings);
    settings.Add("texture", m_texture);
    settings.Add("uv", m_uv);
}

void RawImage::BuildMesh(Mesh& mesh) {
    AddRectangle(mesh, GetRectangle().LocalRect(), UV(), Pixel::Of(GetColor()), m_texture ? 127 : 0);
}

}  // namespace VoEngine
