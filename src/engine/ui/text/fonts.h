#pragma once

#include <memory>
#include <optional>

#include "engine/scene/roster.h"
#include "engine/ui/text/glyph_sheet.h"

namespace VoEngine {

class Graphic;

// A text in Icons is the name of an icon, like "settings", or its character.
enum class Typeface { Regular, Bold, Icons };

// The built-in fonts, each read when it is first needed, and the sheet with their glyphs.
class Fonts {
public:
    // Null, after one error in the log, if the built-in resources lack it.
    Font* Of(Typeface typeface);
    // The typeface's own font, or the first of the others that has the character: one for Chinese, Japanese and Korean,
    // one for emojis, and one for Hebrew, Arabic and more.
    Font* For(Typeface typeface, char32_t character);

    // Begins a new sheet if this frame has filled the old one. Call it when all meshes are built, before they are
    // drawn.
    void RenewFullSheet();

    GlyphSheet mSheet;
    Roster<Graphic> mUsers;  // the running graphics that show glyphs

private:
    Font* Load(size_t number);

    std::optional<std::shared_ptr<Font>> m_fonts[6];
};

Fonts& TheFonts();  // the running Engine's

}  // namespace VoEngine
