/*
 * Reads an outline font for two libraries: HarfBuzz picks and spaces the glyphs, FreeType draws
 * them. Read fills Parts, and both then work on the same bytes. Shape gives glyph numbers with
 * advances as shares of the size, and Draw turns one such number into pixels. Both change state
 * within the font, so calls on the same font must not overlap.
 */
#include "engine/ui/text/font.h"

#include <freetype/freetype.h>
#include <freetype/ftoutln.h>
#include <hb.h>

namespace VoEngine {

namespace {

constexpr float thickeningShare = 0.032f;  // of the size

// FreeType counts in 64ths of a pixel.
FT_Pos SixtyFourths(float pixels) {
    return std::lrint(pixels * 64);
}

// A screen shows half of white as much less than half as bright, so thin light strokes would look faint.
uint8_t Strengthened(uint8_t cover) {
    // Lifts the middle and leaves the ends: 0 and 255 stay, and 128 becomes 128 + 16256 / 640 =
    // 153. The addition is never more than 255 - cover, so the sum fits.
    return static_cast<uint8_t>(cover + cover * (255 - cover) / 640);
}

}  // namespace

struct Font::Parts {
    ~Parts() {
        hb_buffer_destroy(buffer);
        hb_font_destroy(shaper);
        FT_Done_FreeType(library);
    }
    // HarfBuzz's default scale is units per em as well, so its advances can pass through here too:
    // 500 of 1000 units give 0.5.
    float Share(int fontUnits) const { return static_cast<float>(fontUnits) / static_cast<float>(face->units_per_EM); }

    std::string bytes;  // both libraries read them in place
    FT_Library library = nullptr;
    FT_Face face = nullptr;
    FT_Pos size = 0;  // to which the face is set
    hb_font_t* shaper = nullptr;
    hb_buffer_t* buffer = hb_buffer_create();
};

Font::Font() : m_parts(std::make_unique<Parts>()) {}
Font::~Font() = default;

std::shared_ptr<Font> Font::Read(const AssetFile& file) {
    const auto font = std::make_shared<Font>();
    Parts& parts = *font->m_parts;
    // Must be in place before the pointers below are taken, and must not change afterwards.
    parts.bytes = file.bytes;
    if (FT_Init_FreeType(&parts.library) != 0 ||
        FT_New_Memory_Face(parts.library, reinterpret_cast<const FT_Byte*>(parts.bytes.data()),
                           static_cast<FT_Long>(parts.bytes.size()), 0, &parts.face) != 0 ||
        !FT_IS_SCALABLE(parts.face) || parts.face->units_per_EM == 0)
        file.Refuse("a font with outlines", "other bytes");

    hb_blob_t* blob = hb_blob_create(parts.bytes.data(), static_cast<unsigned>(parts.bytes.size()),
                                     HB_MEMORY_MODE_READONLY, nullptr, nullptr);
    hb_face_t* face = hb_face_create(blob, 0);
    parts.shaper = hb_font_create(face);
    // The shaper keeps a reference to the face, and the face one to the blob, so only the local
    // references end here.
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    return font;
}

bool Font::Has(char32_t character) const {
    hb_codepoint_t glyph = 0;
    return hb_font_get_nominal_glyph(m_parts->shaper, character, &glyph) != 0;
}

float Font::Ascent() const {
    return m_parts->Share(m_parts->face->ascender);
}

float Font::LineHeight() const {
    // A descender below the baseline is negative, so this adds its depth: (800 + 200) / 1000 = 1.
    return m_parts->Share(m_parts->face->ascender - m_parts->face->descender);
}

const std::vector<Font::Glyph>& Font::Shape(std::u32string_view characters, bool withLigatures, bool isRightToLeft) {
    static constexpr hb_feature_t withoutLigatures[] = {{HB_TAG('l', 'i', 'g', 'a'), 0, 0, HB_FEATURE_GLOBAL_END},
                                                        {HB_TAG('c', 'a', 'l', 't'), 0, 0, HB_FEATURE_GLOBAL_END}};
    hb_buffer_t* buffer = m_parts->buffer;
    hb_buffer_clear_contents(buffer);
    // Clearing has reset the type, direction and language, and hb_buffer_add sets no type, so all
    // are given anew for each text.
    hb_buffer_set_content_type(buffer, HB_BUFFER_CONTENT_TYPE_UNICODE);
    // The index becomes the cluster, and so Glyph::character. A ligature keeps the lowest one:
    // "fi" at 3 and 4 gives 3.
    for (unsigned index = 0; const char32_t character : characters)
        hb_buffer_add(buffer, character, index++);
    hb_buffer_set_direction(buffer, isRightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
    hb_buffer_set_language(buffer, hb_language_from_string("en", -1));  // or the machine's locale would count
    // Fills in only what is still unset, here the script, so it comes after the direction and
    // language.
    hb_buffer_guess_segment_properties(buffer);
    hb_codepoint_t box = 0;
    hb_font_get_nominal_glyph(m_parts->shaper, U'□', &box);
    hb_buffer_set_not_found_glyph(buffer, box);
    hb_shape(m_parts->shaper, buffer, withoutLigatures, withLigatures ? 0 : std::size(withoutLigatures));

    unsigned count = 0;
    const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer, &count);
    const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
    m_shaped.clear();
    for (unsigned index = 0; index < count; ++index) {
        const Vector2 offset{m_parts->Share(places[index].x_offset), m_parts->Share(places[index].y_offset)};
        m_shaped.push_back(
            {glyphs[index].codepoint, glyphs[index].cluster, m_parts->Share(places[index].x_advance), offset});
    }
    if (isRightToLeft) std::ranges::reverse(m_shaped);  // HarfBuzz gives the leftmost first
    return m_shaped;
}

// Light hinting moves only heights onto whole pixels, so the spacing stays as Shape gave it.
Font::Drawing Font::Draw(uint32_t glyph, float pixelSize, float shift, bool isThickened) {
    FT_Face face = m_parts->face;
    // The size starts at 0, so the first call sets the face, and later ones only when the size
    // changes. At 72 dots per inch, a point is a pixel.
    if (std::exchange(m_parts->size, SixtyFourths(pixelSize)) != SixtyFourths(pixelSize))
        FT_Set_Char_Size(face, 0, m_parts->size, 72, 72);
    if (FT_Load_Glyph(face, glyph, FT_LOAD_TARGET_LIGHT | FT_LOAD_FORCE_AUTOHINT | FT_LOAD_NO_BITMAP) != 0) return {};
    const FT_Pos growth = isThickened ? SixtyFourths(pixelSize * thickeningShare) : 0;
    FT_Outline_Embolden(&face->glyph->outline, growth);
    // Emboldening grows the outline to the right and up, so half of that is taken back to keep it
    // centred. At size 50 with a shift of 0.25, the growth is 102 and the outline moves by 16 - 51
    // = -35.
    FT_Outline_Translate(&face->glyph->outline, SixtyFourths(shift) - growth / 2, -growth / 2);
    const FT_Bitmap& bitmap = face->glyph->bitmap;
    if (FT_Render_Glyph(face->glyph, FT_RENDER_MODE_NORMAL) != 0 || bitmap.width == 0 || bitmap.rows == 0) return {};

    Picture picture(static_cast<int>(bitmap.width), static_cast<int>(bitmap.rows));
    // FreeType's rows run from the top and a Picture's from the bottom, so row 0 is read from the
    // bitmap's last.
    for (int y = 0; y < picture.Height(); ++y)
        for (int x = 0; x < picture.Width(); ++x)
            picture.At(x, y).a = Strengthened(bitmap.buffer[(picture.Height() - 1 - y) * bitmap.pitch + x]);
    const Vector2 corner{static_cast<float>(face->glyph->bitmap_left),
                         static_cast<float>(face->glyph->bitmap_top - picture.Height())};
    return {std::move(picture), corner};
}

}  // namespace VoEngine
