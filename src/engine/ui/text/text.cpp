/*
 * Keeps a text and its style, and hands them to its typesetter when sizes, a mesh or the typeset
 * text are asked for. The setters only mark the mesh and the layout as out of date.
 */
#include "engine/ui/text/text.h"

#include "engine/assets/settings.h"

namespace VoEngine {

void Text::SetText(std::string_view text) {
    if (m_text == text) return;
    m_text = text;
    MarkChanged();
}

void Text::SetStyle(const TextStyle& style) {
    if (std::exchange(m_style, style) != style) MarkChanged();
}

const Typesetter& Text::Typeset() {
    // Set returns early for an unchanged text, but Place runs each time, as the rectangle may have
    // changed and Sizes leaves other line breaks behind.
    m_typesetter.Set(m_text, m_style);
    m_typesetter.Place(GetRectangle().LocalRect());
    return m_typesetter;
}

LayoutSizes Text::Sizes(Axis axis) {
    m_typesetter.Set(m_text, m_style);
    const float preferred = axis == Horizontal ? m_typesetter.Width() : m_typesetter.HeightAt(GetRectangle().Size().x);
    return {.least = 0, .preferred = preferred};
}

void Text::Declare(Settings& settings) {
    Graphic::Declare(settings);
    settings.Add("text", m_text);
    m_style.Declare(settings);
}

void Text::BuildMesh(Mesh& mesh) {
    Typeset().AddGlyphs(mesh, PixelsPerUnit(), GetColor());
}

void Text::OnEnable() {
    Graphic::OnEnable();
    m_place.Join(TheFonts().mUsers, *this);
}

void Text::OnDisable() {
    Graphic::OnDisable();
    m_place.Leave();
}

void Text::MarkChanged() {
    MarkMeshStale();
    if (IsRunning()) TheLayout().Mark(Object());
}

}  // namespace VoEngine
