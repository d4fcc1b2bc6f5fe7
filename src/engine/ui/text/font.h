#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "engine/assets/asset.h"
#include "engine/render/picture.h"

namespace VoEngine {

// A font file. It chooses and spaces the glyphs for characters, and draws them. Lengths are shares of the font's size
// and don't depend on pixels, so a text wraps alike on every screen.
class Font final : public Asset {
public:
    static constexpr std::string_view endings[] = {".otf", ".ttf"};
    static std::shared_ptr<Font> Read(const AssetFile& file);

    struct Glyph {
        uint32_t id;
        uint32_t character;  // the index of the first one that it stands for
        float advance;
        Vector2 offset;
    };
    // White, with the glyph in its alpha. The corner is where its bottom left lies, in pixels from the pen.
    struct Drawing {
        Picture picture;  // without size for a blank
        Vector2 corner;
    };

    Font();
    ~Font() override;

    bool Has(char32_t character) const;
    float Ascent() const;
    float LineHeight() const;

    // Kerned, in reading order, with an empty box for what the font lacks. The list is good until the next call.
    const std::vector<Glyph>& Shape(std::u32string_view characters, bool withLigatures, bool isRightToLeft = false);
    // `shift` moves it right by a part of a pixel. Thickening stands in for a bold font that there is not.
    Drawing Draw(uint32_t glyph, float pixelSize, float shift, bool isThickened);

private:
    struct Parts;

    std::unique_ptr<Parts> m_parts;
    std::vector<Glyph> m_shaped;
};

}  // namespace VoEngine
