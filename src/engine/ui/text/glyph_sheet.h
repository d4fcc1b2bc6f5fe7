#pragma once

#include <map>

#include "engine/render/mesh.h"
#include "engine/ui/canvas/shelves.h"
#include "engine/ui/text/font.h"

namespace VoEngine {

// Keeps the pictures of glyphs in one texture, Canvases::mGlyphs. Each is drawn when it is first needed, for just the
// pixels that it covers. A glyph for which there is no room is left out until MakeRoom has run.
class GlyphSheet {
public:
    // Sizes and places are in the mesh's units.
    struct Stamp {
        Font* font;
        uint32_t glyph;
        float size;
        bool isThickened;
        float outline;  // how far the glyph is grown all around
        Vector2 pen;
        Pixel color;
    };

    // Adds the glyph's quad, on whole pixels from the mesh's origin. A blank adds nothing.
    void AddTo(Mesh& mesh, const Stamp& stamp, float pixelsPerUnit);

    // If the sheet is full, this begins an empty one, and `buildAll` must build all meshes with glyphs anew. The sheet
    // grows until they take at most half of it, so that it isn't full again at once.
    template <class Call>
    void MakeRoom(const Call& buildAll) {
        for (int side = m_side; m_isFull; side *= 2) {
            Begin(side);
            buildAll();
            m_isFull = side < Picture::sizeLimit && (m_isFull || m_takenPixels > side * side / 2);
        }
    }

private:
    static constexpr int firstSide = 1024;

    // Lengths are in quarters of a pixel.
    struct Key {
        auto operator<=>(const Key&) const = default;

        uint32_t glyph;
        int size;
        int shift;
        int outline;
        bool isThickened;
        Font* font;
    };
    struct Entry {
        Rect place;  // in pixels from the pen; without size if there is nothing to show
        Rect uv;
    };

    void Begin(int side);
    Entry Draw(const Key& key);

    int m_side = 0;
    Shelves m_shelves{0};
    std::map<Key, Entry> m_entries;
    int m_takenPixels = 0;
    bool m_isFull = false;
};

}  // namespace VoEngine
