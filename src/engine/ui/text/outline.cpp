#include "engine/ui/text/outline.h"

#include "engine/assets/settings.h"
#include "engine/ui/text/text.h"

namespace VoEngine {

void Underlay::SetColor(const Color& color) {
    if (std::exchange(m_color, color) != color) MarkMeshStale();
}

void Underlay::ModifyMesh(Mesh& mesh) {
    const auto ownIndices = static_cast<ptrdiff_t>(mesh.mIndices.size());
    if (Graphic* graphic = Object().Get<Graphic>()) AddBeneath(mesh, *graphic);
    std::rotate(mesh.mIndices.begin(), mesh.mIndices.begin() + ownIndices, mesh.mIndices.end());
}

void Underlay::Declare(Settings& settings) {
    settings.Add("color", m_color);
}

// Each effect on an object copies the copies of those before it, so there is a limit.
void Underlay::AddCopy(Mesh& mesh, size_t vertexCount, size_t indexCount, const Vector2& offset) const {
    constexpr size_t vertexLimit = 1 << 19;
    const auto first = static_cast<uint32_t>(mesh.mVertices.size());
    if (first + vertexCount > vertexLimit) return;
    for (size_t index = 0; index < vertexCount; ++index) {
        Vertex vertex = mesh.mVertices[index];
        vertex.position += XYZ(offset);
        vertex.color = Pixel::Of(m_color.WithAlpha(m_color.a * vertex.color.ToColor().a));
        mesh.mVertices.push_back(vertex);
    }
    for (size_t index = 0; index < indexCount; ++index)
        mesh.mIndices.push_back(first + mesh.mIndices[index]);
}

void Outline::Declare(Settings& settings) {
    Underlay::Declare(settings);
    settings.Add("width", m_width, Within{0.1, 100});
}

// A text has its glyphs drawn once more, grown by the width. A picture is repeated in a ring.
void Outline::AddBeneath(Mesh& mesh, Graphic& graphic) const {
    if (auto* text = dynamic_cast<Text*>(&graphic)) {
        const Color color = GetColor().WithAlpha(GetColor().a * text->GetColor().a);
        return text->Typeset().AddGlyphs(mesh, text->PixelsPerUnit(), color, m_width);
    }
    const size_t vertexCount = mesh.mVertices.size();
    const size_t indexCount = mesh.mIndices.size();
    for (int degrees = 0; degrees < 360; degrees += 30) {
        const float angle = Radians(static_cast<float>(degrees));
        AddCopy(mesh, vertexCount, indexCount, Vector2{std::cos(angle), std::sin(angle)} * m_width);
    }
}

void Shadow::Declare(Settings& settings) {
    Underlay::Declare(settings);
    settings.Add("offset", m_offset);
}

// It is moved by whole pixels, to stay as sharp as what casts it.
void Shadow::AddBeneath(Mesh& mesh, Graphic& graphic) const {
    const Vector2 pixels = m_offset * graphic.PixelsPerUnit();
    AddCopy(mesh, mesh.mVertices.size(), mesh.mIndices.size(),
            Vector2{std::round(pixels.x), std::round(pixels.y)} / graphic.PixelsPerUnit());
}

}  // namespace VoEngine
