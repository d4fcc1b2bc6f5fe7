/*
 * Loads pictures into sprites and packs the small ones onto shared sheets. Both Read and Declare
 * end in Show, which sets the size, then either gives a large picture its own texture or finds a
 * spot on the sheet held by TheCanvases. Only the sheet's sprites own its texture, so the sheet
 * must be locked before use and replaced if it is gone or full.
 */
#include "engine/ui/canvas/sprite.h"

#include "engine/assets/settings.h"
#include "engine/ui/canvas/canvas.h"

namespace VoEngine {

namespace {

constexpr int largestOnSheet = 512;

// With its edge doubled all around, so that smoothing never blends in a neighbour on the sheet.
Picture WithMargin(const Picture& picture) {
    Picture larger(picture.Width() + 2, picture.Height() + 2);
    // The shift by one and the clamp repeat the edge: for a width of 4, columns 0 to 5 read 0, 0,
    // 1, 2, 3, 3.
    for (int y = 0; y < larger.Height(); ++y)
        for (int x = 0; x < larger.Width(); ++x)
            larger.At(x, y) = picture.At(Clamp(x - 1, 0, picture.Width() - 1), Clamp(y - 1, 0, picture.Height() - 1));
    return larger;
}

}  // namespace

std::shared_ptr<Sprite> Sprite::Read(const AssetFile& file) {
    const auto sprite = std::make_shared<Sprite>();
    sprite->Show(Picture::Read(file), 1);
    return sprite;
}

Sprite::Sprite(std::shared_ptr<Texture> texture) : m_texture(std::move(texture)) {
    if (m_texture) m_size = m_texture->Size();
}

Rect Sprite::InnerUV() const {
    // Borders are in canvas units, so they are converted first. With a size of 100, a full uv and
    // 25 on the left and right, the inner part begins at 0.25 and is 0.5 wide.
    const Vector2 perUnit{m_uv.size.x / m_size.x, m_uv.size.y / m_size.y};
    const Vector2 lower = Scaled(Vector2{m_border.x, m_border.y}, perUnit);
    return {m_uv.min + lower, m_uv.size - lower - Scaled(Vector2{m_border.z, m_border.w}, perUnit)};
}

void Sprite::Declare(Settings& settings) {
    const float scale = settings.Shorthand<float>("scale").value_or(1);
    settings.Expect(scale >= 0.1f && scale <= 8, "scale", "a number from 0.1 to 8");
    settings.Require("picture");
    if (const auto name = settings.Shorthand<std::string>("picture")) {
        std::optional<Picture> picture = Picture::Find(settings.Source(), *name, scale);
        settings.Expect(picture.has_value(), "picture", "the name of a .png or .svg");
        Show(std::move(*picture), scale);
    }
    settings.Add("border", m_border);
    const auto [left, bottom, right, top] = m_border;
    // This must come after Show, which sets m_size: borders are measured against the size in
    // units, not in pixels.
    settings.Expect(std::min({left, bottom, right, top}) >= 0 && left + right <= m_size.x && bottom + top <= m_size.y,
                    "border", "borders that fit into the picture");
}

void Sprite::Show(Picture picture, float scale) {
    const Vector2 pixels{static_cast<float>(picture.Width()), static_cast<float>(picture.Height())};
    m_size = pixels / scale;
    if (std::max(picture.Width(), picture.Height()) > largestOnSheet) {
        m_texture = std::make_shared<Texture>(std::move(picture));
        return;
    }
    const Picture padded = WithMargin(picture);
    SpriteSheet& sheet = TheCanvases().mSpriteSheet;
    m_texture = sheet.texture.lock();
    std::optional<Shelves::Spot> spot = m_texture ? sheet.shelves.Take(padded.Width(), padded.Height()) : std::nullopt;
    // A new sheet starts with empty shelves. A padded picture has at most 514 pixels a side, so
    // this second Take always finds room.
    if (!spot) {
        m_texture = std::make_shared<Texture>(Picture(SpriteSheet::side, SpriteSheet::side, {0, 0, 0, 0}));
        sheet = {m_texture};
        spot = sheet.shelves.Take(padded.Width(), padded.Height());
    }
    m_texture->Paste(padded, spot->x, spot->y);
    // The added 1 steps over the margin, so the uv covers only the picture itself.
    const Vector2 corner{static_cast<float>(spot->x + 1), static_cast<float>(spot->y + 1)};
    m_uv = {corner / SpriteSheet::side, pixels / SpriteSheet::side};
}

}  // namespace VoEngine
