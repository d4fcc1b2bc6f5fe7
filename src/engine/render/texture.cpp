/*
 * Fills a texture from a file, from settings or by pasting. It either holds pixels or, when its
 * picture is empty, is a target described by m_form; IsTarget tells them apart by the picture's
 * width alone. Declare goes through picture, swatches and target in turn, and a later one replaces
 * what an earlier one set.
 */
#include "engine/render/texture.h"

#include "engine/assets/settings.h"

namespace VoEngine {

namespace {

TargetForm WithinLimits(TargetForm form) {
    form.width = Clamp(form.width, 1, Picture::sizeLimit);
    form.height = Clamp(form.height, 1, Picture::sizeLimit);
    return form;
}

}  // namespace

std::shared_ptr<Texture> Texture::Read(const AssetFile& file) {
    const auto texture = std::make_shared<Texture>(Picture::Read(file));
    texture->mFilter = TextureFilter::Mipmaps;
    return texture;
}

Texture::Texture(const TargetForm& form) : m_form(WithinLimits(form)) {}

// The changed rows grow into one range that covers each paste: 8 rows at y -2 and then 4 at y 20
// give rows 0 up to, not including, 24, with the untouched ones between.
void Texture::Paste(const Picture& picture, int x, int y) {
    m_picture.Paste(picture, x, y);
    m_firstChangedRow = std::min(m_firstChangedRow, std::max(y, 0));
    m_changedRowsEnd = std::max(m_changedRowsEnd, std::min(y + picture.Height(), m_picture.Height()));
}

void Texture::Declare(Settings& settings) {
    const float scale = settings.Shorthand<float>("scale").value_or(1);
    if (const auto name = settings.Shorthand<std::string>("picture")) {
        std::optional<Picture> picture = Picture::Find(settings.Source(), *name, scale);
        // An empty result must not get past this check, since the next line dereferences it.
        settings.Expect(picture.has_value(), "picture", "the name of a .png or .svg");
        m_picture = std::move(*picture);
        mFilter = TextureFilter::Mipmaps;
    }
    if (const auto swatches = settings.Shorthand<std::vector<Color>>("swatches")) {
        settings.Expect(swatches->size() <= swatchCount, "swatches", "at most 16 colours");
        // The width is the same however few colours are listed, so a swatch's number always means
        // the same place across the texture.
        m_picture = Picture(swatchCount, 1);
        for (int x = 0; const Color& color : *swatches)
            m_picture.At(x++, 0) = Pixel::Of(color);
        mFilter = TextureFilter::Sharp;
    }
    const bool hasDepth = settings.Shorthand<bool>("hasDepth").value_or(true);
    if (const auto size = settings.Shorthand<Vector2>("target")) {
        // An empty picture is what makes this a target.
        m_picture = {};
        m_form = WithinLimits({ToInt(size->x), ToInt(size->y), hasDepth});
        // Depth counts as much as colour: 256 by 256 with depth is charged as 131072 pixels.
        AssetSource::CountMemory(sizeof(Pixel) * m_form.width * m_form.height * (hasDepth ? 2 : 1));
    }
    // Added last, so that mFilter already holds the default chosen above.
    settings.Add("filter", mFilter);
    settings.Add("repeats", mRepeats);
}

}  // namespace VoEngine
