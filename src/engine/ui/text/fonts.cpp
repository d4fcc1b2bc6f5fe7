/*
 * Finds a font for a typeface or a character, reading each on first use, and has all meshes with
 * glyphs rebuilt when the sheet is full.
 */
#include "engine/ui/text/fonts.h"

#include "engine/engine.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/overlay/overlay.h"

namespace VoEngine {

namespace {

// The first three are in the order of Typeface. The others are asked in turn for characters that those lack.
constexpr std::string_view fontNames[] = {"Fonts/Regular", "Fonts/Bold",  "Fonts/Icons",
                                          "Fonts/Asian",   "Fonts/Emoji", "Fonts/Others"};
constexpr size_t firstFallback = 3;

}  // namespace

Font* Fonts::Of(Typeface typeface) {
    return Load(static_cast<size_t>(typeface));
}

Font* Fonts::For(Typeface typeface, char32_t character) {
    Font* own = Of(typeface);
    if (!own || own->Has(character)) return own;
    // Icons lies before the fallbacks and is never asked. If none has the character, the
    // typeface's own font shows its box.
    for (size_t number = firstFallback; number < std::size(fontNames); ++number)
        if (Font* fallback = Load(number); fallback && fallback->Has(character)) return fallback;
    return own;
}

void Fonts::RenewFullSheet() {
    // MakeRoom may call this several times. Each new sheet makes the old texture places wrong, so
    // every user is marked first.
    mSheet.MakeRoom([this] {
        mUsers.ForEach([](Graphic& user) { user.MarkMeshStale(); });
        TheCanvases().UpdateMeshes();
        TheOverlay().BuildMesh();
    });
}

Font* Fonts::Load(size_t number) {
    if (number >= std::size(m_fonts)) return nullptr;
    // An empty optional means not yet looked for. A null pointer inside means not found, and stops
    // further searches.
    if (!m_fonts[number]) m_fonts[number] = Engine::Instance().FindAsset<Font>(fontNames[number]);
    return m_fonts[number]->get();
}

}  // namespace VoEngine
