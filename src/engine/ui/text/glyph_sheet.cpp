/*
 * Turns a stamp into a textured quad, drawing the glyph into the shared sheet if no entry has its
 * key yet. AddTo rounds size, place and outline into the key, Draw makes the picture from that key
 * alone, and the entry then serves all stamps that round alike. Begin empties the sheet, after
 * which meshes built earlier no longer match it.
 */
#include "engine/ui/text/glyph_sheet.h"

#include "engine/ui/canvas/canvas.h"

namespace VoEngine {

namespace {

// White even where it is clear, so that smoothing at a glyph's edge blends only the alpha and not
// a darker colour.
constexpr Pixel noInk{255, 255, 255, 0};
// In pixels. Larger glyphs and wider outlines are drawn smaller, and stretched.
constexpr float largestGlyph = 256;
constexpr float widestOutline = 32;
// Small glyphs are drawn for each quarter of a pixel at which they begin, or their spacing would look uneven.
constexpr float largestShiftedGlyph = 48;

int InQuarters(float pixels) {
    return ToInt(std::round(pixels * 4));
}

bool IsDeepInInk(const Picture& glyph, int x, int y) {
    return x > 0 && y > 0 && x + 1 < glyph.Width() && y + 1 < glyph.Height() &&
           std::min({glyph.At(x - 1, y).a, glyph.At(x + 1, y).a, glyph.At(x, y - 1).a, glyph.At(x, y + 1).a}) == 255;
}

// Stamps a disc on each pixel at the glyph's edge. A pixel with little ink lies farther out, so its disc is smaller.
void GrowGlyph(Picture& grown, const Picture& glyph, int margin, float radius) {
    // This is the radius rounded up. A disc thus ends one pixel short of the picture's border,
    // which stays empty.
    const int reach = margin - 1;
    for (int y = 0; y < glyph.Height(); ++y) {
        for (int x = 0; x < glyph.Width(); ++x) {
            const float ink = glyph.At(x, y).ToColor().a;
            if (ink == 0 || IsDeepInInk(glyph, x, y)) continue;
            for (int up = -reach; up <= reach; ++up) {
                for (int right = -reach; right <= reach; ++right) {
                    // With radius 2 and full ink, cover is 1 at distance 2, 0.5 at 2.5 and 0 at 3.
                    // With half ink, it is already 0.5 at distance 2.
                    const float cover = radius + ink - std::sqrt(static_cast<float>(up * up + right * right));
                    uint8_t& alpha = grown.At(margin + x + right, margin + y + up).a;
                    alpha = std::max(alpha, static_cast<uint8_t>(Clamp01(cover) * 255));
                }
            }
        }
    }
}

}  // namespace

void GlyphSheet::AddTo(Mesh& mesh, const Stamp& stamp, float pixelsPerUnit) {
    const float size = stamp.size * pixelsPerUnit;
    const float outline = stamp.outline * pixelsPerUnit;
    // A glyph of 512 pixels gets 2: it is drawn at 256, and its quad is doubled below.
    const float stretch = std::max({1.f, size / largestGlyph, outline / widestOutline});
    const Vector2 exact = stamp.pen * pixelsPerUnit;
    // At 10.3, a small glyph goes to 10.25: the pen is at 10 and the shift is one quarter. A large
    // one goes to 10 with no shift, and needs only one picture.
    const float x = size <= largestShiftedGlyph ? std::round(exact.x * 4) / 4 : std::round(exact.x);
    const Vector2 pen{std::floor(x), std::round(exact.y)};
    const Key key{.glyph = stamp.glyph,
                  .size = InQuarters(std::max(size / stretch, 1.f)),
                  .shift = InQuarters(x - pen.x),
                  .outline = InQuarters(outline / stretch),
                  .isThickened = stamp.isThickened,
                  .font = stamp.font};
    if (m_side == 0) Begin(firstSide);
    auto found = m_entries.find(key);
    // An empty result is kept too, so a blank, or a glyph without room, isn't drawn again until
    // Begin clears the entries.
    if (found == m_entries.end()) found = m_entries.emplace(key, Draw(key)).first;

    const auto& [place, uv] = found->second;
    if (place.size.x == 0) return;
    AddRectangle(mesh, {(pen + place.min * stretch) / pixelsPerUnit, place.size * (stretch / pixelsPerUnit)}, uv,
                 stamp.color, Graphic::fromGlyphs);
    // A glyph's corners begin at the top left.
    std::rotate(mesh.mVertices.end() - 4, mesh.mVertices.end() - 3, mesh.mVertices.end());
}

void GlyphSheet::Begin(int side) {
    m_side = side;
    m_shelves = Shelves(side);
    m_entries.clear();
    m_takenPixels = 0;
    m_isFull = false;
    TheCanvases().mGlyphs = std::make_shared<Texture>(Picture(side, side, noInk));
}

// An empty pixel all around keeps smoothing from blending in a neighbour.
GlyphSheet::Entry GlyphSheet::Draw(const Key& key) {
    const auto pixels = [](int quarters) { return static_cast<float>(quarters) / 4; };
    const auto pair = [](int x, int y) { return Vector2{static_cast<float>(x), static_cast<float>(y)}; };
    const auto [glyph, corner] = key.font->Draw(key.glyph, pixels(key.size), pixels(key.shift), key.isThickened);
    if (glyph.Width() == 0) return {};
    // One empty pixel plus the outline rounded up: 9 quarters give 1 + 12 / 4 = 4, and no outline
    // gives 1.
    const int margin = 1 + (key.outline + 3) / 4;
    const int width = glyph.Width() + 2 * margin;
    const int height = glyph.Height() + 2 * margin;
    const std::optional<Shelves::Spot> spot = m_shelves.Take(width, height);
    // Only noted here, since a new sheet now would spoil the quads already built in this frame.
    // MakeRoom acts on it later.
    m_isFull |= !spot;
    if (!spot) return {};

    Picture picture(width, height, noInk);
    picture.Paste(glyph, margin, margin);
    if (key.outline > 0) GrowGlyph(picture, glyph, margin, pixels(key.outline));
    TheCanvases().mGlyphs->Paste(picture, spot->x, spot->y);
    // MakeRoom compares this sum with half of the sheet to decide whether it must grow further.
    m_takenPixels += width * height;
    const auto side = static_cast<float>(m_side);
    // The place is moved back by the margin, so that the glyph itself stays at its corner.
    // Dividing by the side turns pixels into shares of the texture: 512 of 1024 is 0.5.
    return {{corner - pair(margin, margin), pair(width, height)},
            {pair(spot->x, spot->y) / side, pair(width, height) / side}};
}

}  // namespace VoEngine
