#include "engine/ui/text/typesetter.h"

#include <limits>

#include "engine/assets/settings.h"
#include "engine/ui/text/characters.h"

namespace VoEngine {

namespace {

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
    text = text.substr(0, byteLimit);
    if (m_style == style && m_text == text) return;
    m_text = text;
    m_style = style;
    DecodeText(text, m_characters);
    std::ranges::replace(m_characters, U'\t', U' ');
    Shape();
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
            AddRun(first, index, font, look);
            if (character == U'\n') m_glyphs.push_back({.character = static_cast<uint32_t>(index)});
            look = markup.CurrentLook();
            first = index += std::max<size_t>(tag, 1);
            continue;
        }
        Font* needed = TheFonts().For(TypefaceOf(look), character);
        const bool turns = index > first && IsRightToLeft(character) != IsRightToLeft(m_characters[index - 1]);
        if (needed != font || turns) AddRun(std::exchange(first, index), index, std::exchange(font, needed), look);
        ++index;
    }
    AddRun(first, m_characters.size(), font, look);
}

void Typesetter::AddRun(size_t first, size_t end, Font* font, const Markup::Look& look) {
    if (!font || first == end) return;
    const Typeface typeface = TypefaceOf(look);
    const float size = look.size.value_or(Clamp(m_style->size, 1.f, Markup::largestSize));
    const std::u32string_view run = std::u32string_view(m_characters).substr(first, end - first);
    const bool isRightToLeft = IsRightToLeft(run.front());
    for (const Font::Glyph& glyph : font->Shape(run, typeface == Typeface::Icons, isRightToLeft)) {
        const auto index = static_cast<uint32_t>(first + glyph.character);
        const bool mayBeginLine = !m_glyphs.empty() && m_glyphs.back().character != index &&
                                  MayBreakBetween(m_characters[m_glyphs.back().character], m_characters[index]);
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
                            .isRightToLeft = isRightToLeft});
    }
}

Typeface Typesetter::TypefaceOf(const Markup::Look& look) const {
    return look.isBold && m_style->font == Typeface::Regular ? Typeface::Bold : m_style->font;
}

// ---- Lines

float Typesetter::Width() {
    BreakLines(endlessLine);
    return std::ranges::max(m_lines, {}, &Line::width).width;
}

float Typesetter::HeightAt(float width) {
    BreakLines(width);
    return HeightOfLines();
}

void Typesetter::BreakLines(float width) {
    if (!m_style->wraps) width = endlessLine;
    m_lines.assign(1, LineFrom(0, width));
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
        if (pen <= width + fittingSlack || glyph.isBlank || glyph.advance == 0 || line.end == first) continue;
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
    if (line.end == first) line.size = m_style->size;
    return line;
}

// All lines have the measures of the style's own font, so that characters from another don't move them.
float Typesetter::HeightOf(const Line& line) const {
    const Font* font = TheFonts().Of(m_style->font);
    return font ? font->LineHeight() * line.size : 0;
}

float Typesetter::HeightOfLines() const {
    float height = HeightOf(m_lines.back());
    for (size_t index = 0; index + 1 < m_lines.size(); ++index)
        height += HeightOf(m_lines[index]) * m_style->lineSpacing;
    return height;
}

// ---- Placing

void Typesetter::Place(const Rect& rect) {
    BreakLines(rect.size.x);
    const float scale = m_style->overflow == Overflow::Shrink ? ShrinkToFit(rect.size) : 1;
    const bool mayCut = m_style->overflow != Overflow::Show;
    const bool lacksLines = mayCut && DropLinesBelow(rect.size.y / scale);

    m_placed.clear();
    float top = rect.Max().y - (rect.size.y - HeightOfLines() * scale) * m_style->alignment.y;
    for (const Line& line : m_lines) {
        const float height = HeightOf(line) * scale;
        const bool isCut =
            (lacksLines && &line == &m_lines.back()) || (mayCut && line.width > rect.size.x / scale + fittingSlack);
        PlaceLine(line, isCut, {{rect.min.x, top - height}, {rect.size.x, height}}, scale);
        top -= height * m_style->lineSpacing;
    }
}

// Returns the scale, and leaves the lines broken for it.
float Typesetter::ShrinkToFit(const Vector2& room) {
    for (int percent = 100;; percent -= 5) {
        const float scale = static_cast<float>(percent) / 100;
        BreakLines(room.x / scale);
        const auto isTooWide = [&](const Line& line) {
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
        top += HeightOf(m_lines[count - 1]) * m_style->lineSpacing;
        if (top + HeightOf(m_lines[count]) > height + fittingSlack) break;
    }
    const bool dropsLines = count < m_lines.size();
    m_lines.resize(count);
    return dropsLines;
}

// Hebrew and Arabic words change places, together with the blanks and marks between them. All other words, and the line
// as a whole, run from left to right.
void Typesetter::ReverseRightToLeft(size_t first) {
    const auto isBetweenWords = [this](const Glyph& glyph) {
        const char32_t character = m_characters[glyph.character];
        return character < 0x80 && !IsLetterOrDigit(character);
    };
    const auto lineEnd = m_placed.end();
    for (auto begin = m_placed.begin() + static_cast<ptrdiff_t>(first); begin != lineEnd;) {
        begin = std::ranges::find(begin, lineEnd, true, &Glyph::isRightToLeft);
        auto end = begin;
        for (auto next = begin; next != lineEnd && (next->isRightToLeft || isBetweenWords(*next)); ++next)
            if (next->isRightToLeft) end = next + 1;
        std::reverse(begin, end);
        begin = end;
    }
}

void Typesetter::PlaceLine(const Line& line, bool isCut, const Rect& room, float scale) {
    Font* font = TheFonts().Of(m_style->font);
    if (!font) return;
    const size_t first = m_placed.size();
    m_placed.insert(m_placed.end(), m_glyphs.data() + line.first, m_glyphs.data() + line.end);
    float width = line.width;
    if (isCut) {
        const Font::Glyph dots = font->Shape(U"…", false).at(0);
        Glyph ellipsis{.font = font, .id = dots.id, .size = line.size, .advance = dots.advance * line.size};
        width = ellipsis.advance;
        for (size_t index = first; index < m_placed.size(); ++index)
            width += m_placed[index].advance;
        for (; m_placed.size() > first && (width * scale > room.size.x || m_placed.back().isBlank); m_placed.pop_back())
            width -= m_placed.back().advance;
        if (m_placed.size() > first) ellipsis.color = m_placed.back().color;
        m_placed.push_back(ellipsis);
    }
    ReverseRightToLeft(first);

    const float left = room.min.x + (room.size.x - width * scale) * m_style->alignment.x;
    Vector2 pen{left, room.Max().y - font->Ascent() * line.size * scale};
    for (size_t index = first; index < m_placed.size(); ++index) {
        Glyph& glyph = m_placed[index];
        glyph.size *= scale;
        glyph.advance *= scale;
        glyph.position = pen + glyph.position * scale;
        pen.x += glyph.advance;
    }
    m_lastLine = {{left, room.min.y}, {pen.x - left, room.size.y}};
}

void Typesetter::AddGlyphs(Mesh& mesh, float pixelsPerUnit, const Color& color, float outline) const {
    for (const Glyph& glyph : m_placed) {
        const Color own = glyph.color && outline == 0 ? *glyph.color : color;
        const Pixel ink = Pixel::Of(own.WithAlpha(color.a * (glyph.color ? glyph.color->a : 1)));
        TheFonts().mSheet.AddTo(
            mesh, {glyph.font, glyph.id, glyph.size, glyph.isThickened, outline, glyph.position, ink}, pixelsPerUnit);
    }
}

Rect Typesetter::CaretAt(size_t character) const {
    // It stands before the next character, or else behind the last one.
    const Glyph* next = nullptr;
    const Glyph* last = nullptr;
    for (const Glyph& glyph : m_placed) {
        if (glyph.character >= character && (!next || glyph.character < next->character)) next = &glyph;
        if (!last || glyph.character >= last->character) last = &glyph;
    }
    float x = m_lastLine.Max().x;
    if (next)
        x = next->position.x + (next->isRightToLeft ? next->advance : 0);
    else if (last && last->isRightToLeft)
        x = last->position.x;
    return {{x, m_lastLine.min.y}, {0, m_lastLine.size.y}};
}

}  // namespace VoEngine
