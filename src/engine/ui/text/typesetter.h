#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/ui/text/fonts.h"
#include "engine/ui/text/markup.h"

namespace VoEngine {

// What becomes of a text that doesn't fit. Ellipsis leaves out the rest and ends in "…". Shrink makes the text smaller,
// down to half its size, and then does the same.
enum class Overflow { Show, Ellipsis, Shrink };

// Settings: font, size, alignment, wraps, overflow, lineSpacing, markup.
struct TextStyle {
    void Declare(Settings& settings);
    friend bool operator==(const TextStyle&, const TextStyle&) = default;

    Typeface font = Typeface::Regular;
    float size = 28;    // a line is about 1.2 times as high
    Vector2 alignment;  // from "0 0" for left and top to "1 1" for right and bottom
    bool wraps = true;
    Overflow overflow = Overflow::Show;
    float lineSpacing = 1;   // times the height of a line
    bool hasMarkup = false;  // see Markup; leave it off for what players have typed
};

// Turns a text into glyphs, breaks them into lines and places those in a rectangle. It keeps its work and its memory,
// so the same text costs little the next time. All lengths are in the rectangle's units.
class Typesetter {
public:
    static constexpr size_t byteLimit = 32768;  // the rest of a text is not shown

    void Set(std::string_view text, const TextStyle& style);
    float Width();  // without wrapping
    float HeightAt(float width);

    void Place(const Rect& rect);

    // ---- These tell of the last Place.

    // A quad for each glyph that has ink. With an outline the glyphs are grown by that much, and all have the one
    // colour.
    void AddGlyphs(Mesh& mesh, float pixelsPerUnit, const Color& color, float outline = 0) const;
    // For a text of one line: the line's height, without width, before the character with that index or at the end.
    Rect CaretAt(size_t character) const;
    const Rect& LastLine() const { return m_lastLine; }  // with the blanks at its end

private:
    struct Glyph {
        Font* font = nullptr;  // null: the end of a paragraph
        uint32_t id = 0;
        uint32_t character = 0;
        float size = 0;
        float advance = 0;
        Vector2 position;  // from the pen; in the rectangle once it is placed
        std::optional<Color> color;
        bool isThickened = false;
        bool isBlank = false;
        bool mayBeginLine = false;
        int8_t level = 0;  // see FindLevels
    };
    struct Line {
        size_t first;
        size_t end;
        float width;  // without the blanks at its end
        float size;   // of its largest glyph
        bool tearsWord;
    };

    void FindLevels();
    void Shape();
    void AddRun(size_t first, size_t end, Font* font, const Markup::Look& look);
    Typeface TypefaceOf(const Markup::Look& look) const;
    void BreakLines(float width);
    Line LineFrom(size_t first, float width) const;
    float HeightOf(const Line& line) const;
    float HeightOfLines() const;
    float ShrinkToFit(const Vector2& room);
    bool DropLinesBelow(float height);
    void ReorderLine(size_t first);
    void PlaceLine(const Line& line, bool isCut, const Rect& room, float scale);

    std::string m_text;
    std::optional<TextStyle> m_style;
    std::u32string m_characters;
    std::vector<int8_t> m_levels;  // of the characters
    int8_t m_baseLevel = 0;        // of the text as a whole
    std::vector<Glyph> m_glyphs;   // in reading order
    std::vector<Line> m_lines;
    std::vector<Glyph> m_placed;  // in each line from left to right
    Rect m_lastLine;
};

}  // namespace VoEngine
