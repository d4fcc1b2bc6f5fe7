/*
 * Set decodes a text, finds the direction of its characters and shapes them into m_glyphs, which
 * stay in reading order and unscaled. Width, HeightAt and Place break those into m_lines, each
 * replacing the lines of the call before. Place then copies the lines into m_placed, where they
 * are cut, reordered and scaled, and AddGlyphs and CaretAt work from that copy. So Set must come
 * first, and Place before drawing or asking for the caret.
 */
#include "engine/ui/text/typesetter.h"

#include <fribidi.h>

#include <limits>
#include <tuple>

#include "engine/assets/settings.h"
#include "engine/ui/text/characters.h"

namespace VoEngine {

namespace {

// With this width no line is ever full, so only the ends of paragraphs break the text.
constexpr float endlessLine = std::numeric_limits<float>::infinity();
// A text that gets just the size that it asked for must fit, however that was rounded.
constexpr float fittingSlack = 0.05f;

}  // namespace

void TextStyle::Declare(Settings& settings) {
    settings.Add("font", font);
    settings.Add("size", size, Within{1, Markup::largestSize});
    settings.Add("alignment", alignment);
    settings.Add("wraps", wraps);
    settings.Add("overflow", overflow);
    settings.Add("lineSpacing", lineSpacing, Within{0.1, 10});
    settings.Add("markup", hasMarkup);
}

// ---- From characters to glyphs

void Typesetter::Set(std::string_view text, const TextStyle& style) {
    // Cut before the comparison, as m_text holds the cut text and a longer one would never equal
    // it.
    text = text.substr(0, byteLimit);
    if (m_style == style && m_text == text) return;
    m_text = text;
    m_style = style;
    DecodeText(text, m_characters);
    std::ranges::replace(m_characters, U'\t', U' ');
    FindLevels();
    // Needs the levels, since a run ends where they change.
    Shape();
}

// A text runs as its first letter does. What runs against that has a higher level, and an odd level runs from right to
// left.
void Typesetter::FindLevels() {
    const std::u32string_view text = m_characters;
    std::vector<FriBidiCharType> types(text.size(), FRIBIDI_TYPE_BN);  // which is passed over
    std::vector<FriBidiBracketType> brackets(text.size(), FRIBIDI_NO_BRACKET);
    Markup markup;
    for (size_t index = 0; index < text.size();) {
        // The characters of a tag keep the type that is passed over, so the letters in
        // "<color=...>" don't decide which way the text runs. Shape takes the tags in the same
        // way.
        const size_t tag = m_style->hasMarkup ? markup.TakeTag(text.substr(index)) : 0;
        const FriBidiCharType type = fribidi_get_bidi_type(text[index]);
        // The marks that isolate a part of a text make FriBidi 1.0.8 read memory that it has freed.
        if (tag == 0 && !FRIBIDI_IS_ISOLATE(type)) {
            types[index] = type;
            brackets[index] = fribidi_get_bracket(text[index]);
        }
        index += std::max<size_t>(tag, 1);
    }
    // Taken once from the whole text, so that all paragraphs share one direction. Without any
    // letter the level is 0, from left to right.
    FriBidiParType direction = fribidi_get_par_direction(types.data(), static_cast<FriBidiStrIndex>(text.size()));
    m_baseLevel = FRIBIDI_DIR_TO_LEVEL(direction);
    m_levels.assign(text.size(), m_baseLevel);
    for (size_t first = 0; first < text.size();) {
        // A paragraph includes its line feed. "ab\ncd" gives the lengths 3 and 2, as a search that
        // finds nothing is held to the last character.
        const size_t length = std::min(text.find(U'\n', first), text.size() - 1) + 1 - first;
        std::ignore = fribidi_get_par_embedding_levels_ex(
            &types[first], &brackets[first], static_cast<FriBidiStrIndex>(length), &direction, &m_levels[first]);
        first += length;
    }
}

// A run is shaped as a whole. It ends at a tag, at a control character and where the font or the direction changes.
void Typesetter::Shape() {
    m_glyphs.clear();
    Markup markup;
    Markup::Look look;
    Font* font = nullptr;
    size_t first = 0;
    for (size_t index = 0; index < m_characters.size();) {
        const char32_t character = m_characters[index];
        const size_t tag = m_style->hasMarkup ? markup.TakeTag(std::u32string_view(m_characters).substr(index)) : 0;
        if (tag > 0 || IsControlCharacter(character)) {
            // The run before the tag is added first, while look still is what applied to it.
            AddRun(first, index, font, look);
            // This glyph has no font, by which LineFrom and BreakLines know the end of a
            // paragraph.
            if (character == U'\n') m_glyphs.push_back({.character = static_cast<uint32_t>(index)});
            look = markup.CurrentLook();
            first = index += std::max<size_t>(tag, 1);
            continue;
        }
        Font* needed = TheFonts().For(TypefaceOf(look), character);
        const bool turns = index > first && m_levels[index] != m_levels[index - 1];
        // The run up to here gets the old font, and the next one starts here with the new. Right
        // after a tag the run is empty and AddRun ignores it.
        if (needed != font || turns) AddRun(std::exchange(first, index), index, std::exchange(font, needed), look);
        ++index;
    }
    AddRun(first, m_characters.size(), font, look);
}

void Typesetter::AddRun(size_t first, size_t end, Font* font, const Markup::Look& look) {
    // Characters without a font give no glyphs.
    if (!font || first == end) return;
    const Typeface typeface = TypefaceOf(look);
    const float size = look.size.value_or(Clamp(m_style->size, 1.f, Markup::largestSize));
    const std::u32string_view run = std::u32string_view(m_characters).substr(first, end - first);
    // Holds for the whole run, as Shape ends a run where the level changes.
    const int8_t level = m_levels[first];
    for (const Font::Glyph& glyph : font->Shape(run, typeface == Typeface::Icons, FRIBIDI_LEVEL_IS_RTL(level) != 0)) {
        const auto index = static_cast<uint32_t>(first + glyph.character);
        // Glyphs of one character stay together. The character before is that of the last glyph,
        // even if it belongs to another run or a tag stands between.
        const bool mayBeginLine = !m_glyphs.empty() && m_glyphs.back().character != index &&
                                  MayBreakBetween(m_characters[m_glyphs.back().character], m_characters[index]);
        // The font's measures are for size 1: an advance of 0.5 becomes 20 units at size 40.
        m_glyphs.push_back({.font = font,
                            .id = glyph.id,
                            .character = index,
                            .size = size,
                            .advance = glyph.advance * size,
                            .position = glyph.offset * size,
                            .color = look.color,
                            .isThickened = typeface == Typeface::Bold && font != TheFonts().Of(typeface),
                            .isBlank = IsBlank(m_characters[index]),
                            .mayBeginLine = mayBeginLine,
                            .level = level});
    }
}

// A bold tag changes only Regular. A style with another typeface keeps it.
Typeface Typesetter::TypefaceOf(const Markup::Look& look) const {
    return look.isBold && m_style->font == Typeface::Regular ? Typeface::Bold : m_style->font;
}

// ---- Lines

float Typesetter::Width() {
    BreakLines(endlessLine);
    // There is a line even for an empty text, which the maximum relies on.
    return std::ranges::max(m_lines, {}, &Line::width).width;
}

float Typesetter::HeightAt(float width) {
    BreakLines(width);
    return HeightOfLines();
}

void Typesetter::BreakLines(float width) {
    if (!m_style->wraps) width = endlessLine;
    m_lines.assign(1, LineFrom(0, width));
    // The glyph that ends a paragraph is stepped over, while one that had no room begins the next
    // line. After a line feed at the text's end this adds an empty line.
    for (size_t end = m_lines.back().end; end < m_glyphs.size(); end = m_lines.back().end)
        m_lines.push_back(LineFrom(m_glyphs[end].font ? end : end + 1, width));
}

// A word that is wider than a whole line is torn where the line is full.
Typesetter::Line Typesetter::LineFrom(size_t first, float width) const {
    Line line{.first = first, .end = first};
    size_t lastBreak = first;
    for (float pen = 0; line.end < m_glyphs.size() && m_glyphs[line.end].font; ++line.end) {
        const Glyph& glyph = m_glyphs[line.end];
        if (glyph.mayBeginLine) lastBreak = line.end;
        pen += glyph.advance;
        // Blanks may hang over the edge. The first glyph is taken however wide it is, or
        // BreakLines would never get on.
        if (pen <= width + fittingSlack || glyph.isBlank || glyph.advance == 0 || line.end == first) continue;
        // With a width of 100 and glyphs of 30, the "c" of "ab cd" reaches 120. If it may begin a
        // line, the line ends before it, with a width of 60 as the blank doesn't count. Without
        // such a place the word is torn there.
        line.tearsWord = lastBreak == first;
        if (!line.tearsWord) line.end = lastBreak;
        break;
    }
    float pen = 0;
    for (size_t index = first; index < line.end; ++index) {
        pen += m_glyphs[index].advance;
        if (!m_glyphs[index].isBlank) line.width = pen;
        line.size = std::max(line.size, m_glyphs[index].size);
    }
    // An empty line has no glyph to give it a size, but still needs its height.
    if (line.end == first) line.size = m_style->size;
    return line;
}

// All lines have the measures of the style's own font, so that characters from another don't move them.
float Typesetter::HeightOf(const Line& line) const {
    const Font* font = TheFonts().Of(m_style->font);
    return font ? font->LineHeight() * line.size : 0;
}

float Typesetter::HeightOfLines() const {
    // The spacing counts between lines only, not below the last. Three lines of 30 with a spacing
    // of 1.5 are 45 + 45 + 30 = 120 high.
    float height = HeightOf(m_lines.back());
    for (size_t index = 0; index + 1 < m_lines.size(); ++index)
        height += HeightOf(m_lines[index]) * m_style->lineSpacing;
    return height;
}

// ---- Placing

void Typesetter::Place(const Rect& rect) {
    BreakLines(rect.size.x);
    // The lines keep their unscaled measures. It is the room that is divided by the scale wherever
    // the two are compared.
    const float scale = m_style->overflow == Overflow::Shrink ? ShrinkToFit(rect.size) : 1;
    const bool mayCut = m_style->overflow != Overflow::Show;
    // Comes before the height is taken below, so that only the lines that stay are aligned.
    const bool lacksLines = mayCut && DropLinesBelow(rect.size.y / scale);

    m_placed.clear();
    // Y points up. With 100 of room, a height of 60 and an alignment of 0.5, the text begins 20
    // below the top. A text that is too high gets a negative share and sticks out above.
    float top = rect.Max().y - (rect.size.y - HeightOfLines() * scale) * m_style->alignment.y;
    for (const Line& line : m_lines) {
        const float height = HeightOf(line) * scale;
        // The last line that stays gets its dots even if it fits itself, to show that others are
        // missing.
        const bool isCut =
            (lacksLines && &line == &m_lines.back()) || (mayCut && line.width > rect.size.x / scale + fittingSlack);
        PlaceLine(line, isCut, {{rect.min.x, top - height}, {rect.size.x, height}}, scale);
        top -= height * m_style->lineSpacing;
    }
}

// Returns the scale, and leaves the lines broken for it.
float Typesetter::ShrinkToFit(const Vector2& room) {
    // Tries 100, 95 and so on to 50 percent, breaking the lines anew each time: at 80 percent a
    // room of 200 holds lines of 250. The last step is returned even if the text doesn't fit, and
    // Place then cuts it.
    for (int percent = 100;; percent -= 5) {
        const float scale = static_cast<float>(percent) / 100;
        BreakLines(room.x / scale);
        const auto isTooWide = [&](const Line& line) {
            // A torn word counts as too wide, so the text shrinks before a word is broken up.
            return line.tearsWord || line.width > room.x / scale + fittingSlack;
        };
        const bool fits = HeightOfLines() <= room.y / scale + fittingSlack && std::ranges::none_of(m_lines, isTooWide);
        if (fits || percent == 50) return scale;
    }
}

// The first line always stays. Returns whether any was dropped.
bool Typesetter::DropLinesBelow(float height) {
    size_t count = 1;
    for (float top = 0; count < m_lines.size(); ++count) {
        // With a height of 100 and lines of 40, the second ends at 80 and stays, while the third
        // would end at 120 and goes with all after it.
        top += HeightOf(m_lines[count - 1]) * m_style->lineSpacing;
        if (top + HeightOf(m_lines[count]) > height + fittingSlack) break;
    }
    const bool dropsLines = count < m_lines.size();
    m_lines.resize(count);
    return dropsLines;
}

// From reading order into that on the screen.
void Typesetter::ReorderLine(size_t first) {
    // The line is whatever stands in m_placed from first on, so this must run before the next line
    // is added.
    const auto lineStart = m_placed.begin() + static_cast<ptrdiff_t>(first);
    if (std::all_of(lineStart, m_placed.end(), [](const Glyph& glyph) { return glyph.level == 0; })) return;
    const std::vector<Glyph> glyphs(lineStart, m_placed.end());
    std::vector<FriBidiCharType> types;
    std::vector<FriBidiLevel> levels;
    std::vector<FriBidiStrIndex> order;
    for (const Glyph& glyph : glyphs) {
        // FriBidi only needs to know the blanks here: those at the line's end get the level of the
        // whole text and so go to its outer side.
        types.push_back(glyph.isBlank ? FRIBIDI_TYPE_WS : FRIBIDI_TYPE_ON);
        levels.push_back(glyph.level);
        order.push_back(static_cast<FriBidiStrIndex>(order.size()));
    }
    std::ignore = fribidi_reorder_line(0, types.data(), static_cast<FriBidiStrIndex>(order.size()), 0,
                                       FRIBIDI_LEVEL_TO_DIR(m_baseLevel), levels.data(), nullptr, order.data());
    for (const FriBidiStrIndex index : order)
        m_placed[first++] = glyphs[index];
}

void Typesetter::PlaceLine(const Line& line, bool isCut, const Rect& room, float scale) {
    Font* font = TheFonts().Of(m_style->font);
    if (!font) return;
    const size_t first = m_placed.size();
    // These are copies, so m_glyphs stays unscaled for the next Place.
    m_placed.insert(m_placed.end(), m_glyphs.data() + line.first, m_glyphs.data() + line.end);
    float width = line.width;
    if (isCut) {
        const Font::Glyph dots = font->Shape(U"…", false).at(0);
        Glyph ellipsis{
            .font = font, .id = dots.id, .size = line.size, .advance = dots.advance * line.size, .level = m_baseLevel};
        width = ellipsis.advance;
        for (size_t index = first; index < m_placed.size(); ++index)
            width += m_placed[index].advance;
        // With 100 of room, dots of 15 and five glyphs of 20, the width is 115, and dropping one
        // glyph makes it 95. Blanks before the dots go too. If nothing else fits, the dots stand
        // alone.
        for (; m_placed.size() > first && (width * scale > room.size.x || m_placed.back().isBlank); m_placed.pop_back())
            width -= m_placed.back().advance;
        if (m_placed.size() > first) ellipsis.color = m_placed.back().color;
        // Added before the reordering and with the text's own level, so the dots come out on the
        // left when the text runs from right to left.
        m_placed.push_back(ellipsis);
    }
    ReorderLine(first);

    float left = room.min.x + (room.size.x - width * scale) * m_style->alignment.x;
    // The blanks at the line's end don't move the rest, on whichever side they are.
    for (size_t index = first; m_baseLevel == 1 && index < m_placed.size() && m_placed[index].isBlank; ++index)
        left -= m_placed[index].advance * scale;
    // The pen stands on the baseline, which lies the font's ascent below the line's top.
    Vector2 pen{left, room.Max().y - font->Ascent() * line.size * scale};
    for (size_t index = first; index < m_placed.size(); ++index) {
        Glyph& glyph = m_placed[index];
        glyph.size *= scale;
        glyph.advance *= scale;
        // Until here the position is an offset from the pen, and from here on a place in the
        // rectangle.
        glyph.position = pen + glyph.position * scale;
        pen.x += glyph.advance;
    }
    // Each line overwrites this, so the last one remains.
    m_lastLine = {{left, room.min.y}, {pen.x - left, room.size.y}};
}

void Typesetter::AddGlyphs(Mesh& mesh, float pixelsPerUnit, const Color& color, float outline) const {
    for (const Glyph& glyph : m_placed) {
        // An outline ignores the glyph's own colour but still fades with its alpha: 0.5 in the tag
        // and 0.5 in the colour give 0.25.
        const Color own = glyph.color && outline == 0 ? *glyph.color : color;
        const Pixel ink = Pixel::Of(own.WithAlpha(color.a * (glyph.color ? glyph.color->a : 1)));
        TheFonts().mSheet.AddTo(
            mesh, {glyph.font, glyph.id, glyph.size, glyph.isThickened, outline, glyph.position, ink}, pixelsPerUnit);
    }
}

// Where the direction changes, the end of one character and the start of the next lie apart. The caret stands at the
// one that runs more like the whole text, so no two places between characters look the same.
Rect Typesetter::CaretAt(size_t character) const {
    const Glyph* previous = nullptr;
    const Glyph* next = nullptr;
    // One character can have several glyphs, of which the outer one counts.
    for (const Glyph& glyph : m_placed) {
        const bool isRightToLeft = FRIBIDI_LEVEL_IS_RTL(glyph.level) != 0;
        if (glyph.character < character) {
            // Glyphs come from left to right. Among those of one character this keeps the
            // rightmost if it runs to the right, else the leftmost, which is where the character
            // ends. For the next character it is the other way round, where it starts.
            if (!previous || glyph.character + (isRightToLeft ? 0 : 1) > previous->character) previous = &glyph;
        } else if (!next || glyph.character < next->character + (isRightToLeft ? 1 : 0)) {
            next = &glyph;
        }
    }
    const auto levelOf = [this](const Glyph* glyph) { return glyph ? glyph->level : m_baseLevel; };
    // At equal levels the caret stands at the start of the next character.
    const bool followsPrevious = levelOf(previous) < levelOf(next);
    const Glyph* beside = followsPrevious ? previous : next;
    // Without a character on that side, it is the line's start or end.
    const bool isBehind = followsPrevious == (beside != nullptr);
    float x = beside ? beside->position.x : m_lastLine.min.x;
    // The right edge is the end of what runs to the right and the start of what runs to the left.
    if (isBehind != (FRIBIDI_LEVEL_IS_RTL(levelOf(beside)) != 0)) x += beside ? beside->advance : m_lastLine.size.x;
    return {{x, m_lastLine.min.y}, {0, m_lastLine.size.y}};
}

}  // namespace VoEngine
