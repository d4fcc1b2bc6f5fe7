#pragma once

#include <string>
#include <string_view>

#include "engine/ui/canvas/graphic.h"
#include "engine/ui/layout/layout.h"
#include "engine/ui/text/typesetter.h"

namespace VoEngine {

// Shows UTF-8 text in its rectangle:
//
//     <Text text="Kick-off" font="Bold" size="40" alignment="0.5" overflow="Shrink"/>
//
// It asks the layout for the width of its longest paragraph, and for the height that it needs at the width that it
// gets. For mesh effects each glyph is one quad with the corners top left, top right, bottom right, bottom left.
//
// Settings: those of Graphic and of TextStyle, and text.
class Text : public Graphic, public ILayoutElement {
public:
    const std::string& GetText() const { return m_text; }
    void SetText(std::string_view text);
    const TextStyle& Style() const { return m_style; }
    void SetStyle(const TextStyle& style);

    const Typesetter& Typeset();  // as the text stands in its rectangle now

    LayoutSizes Sizes(Axis axis) override;
    void Declare(Settings& settings) override;

protected:
    void BuildMesh(Mesh& mesh) override;
    bool SnapsToPixels() const override { return true; }
    void OnEnable() override;
    void OnDisable() override;

private:
    void MarkChanged();

    std::string m_text;
    TextStyle m_style;
    Typesetter m_typesetter;
    Roster<Graphic>::Place m_place;
};

}  // namespace VoEngine
