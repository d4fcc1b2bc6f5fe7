#pragma once

#include <optional>
#include <vector>

namespace VoEngine {

// Finds room for small pictures in a square one, in rows of like height. Room is never given back.
class Shelves {
public:
    struct Spot {
        int x;
        int y;
    };

    explicit Shelves(int side) : m_side(side) {}

    // The bottom left corner; nothing if there is no room.
    std::optional<Spot> Take(int width, int height) {
        for (Shelf& shelf : m_shelves) {
            if (height > shelf.height || height < shelf.height * 2 / 3 || shelf.used + width > m_side) continue;
            shelf.used += width;
            return Spot{shelf.used - width, shelf.y};
        }
        const int top = m_shelves.empty() ? 0 : m_shelves.back().y + m_shelves.back().height;
        if (width > m_side || top + height > m_side) return std::nullopt;
        m_shelves.push_back({top, height, width});
        return Spot{0, top};
    }

private:
    struct Shelf {
        int y;
        int height;
        int used;
    };

    int m_side;
    std::vector<Shelf> m_shelves;
};

}  // namespace VoEngine
