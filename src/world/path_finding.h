#pragma once

#include <cstdint>
#include <vector>

#include "base/vector.h"
#include "world/types.h"

namespace VoWorld {

struct GridPos {
    int32_t x = 0;
    int32_t y = 0;  // along the pitch's z

    friend constexpr bool operator==(const GridPos&, const GridPos&) = default;
};

// One square cell of the pitch.
struct Node {
    int32_t x = 0;
    int32_t y = 0;
    int32_t walkableContent = 0;  // how many things block it
    KyVector2 mCenterPos;
    KyVector2 mBottomLeftPos;
    KyVector2 mTopRightPos;
};

// Which cells of the pitch one can walk on.
class StaticGrid {
public:
    StaticGrid() = default;
    StaticGrid(int32_t width, int32_t height);

    Node& GetNodeAt(int32_t x, int32_t y) { return m_nodes[Index(x, y)]; }
    const Node& GetNodeAt(int32_t x, int32_t y) const { return m_nodes[Index(x, y)]; }
    bool IsInside(int32_t x, int32_t y) const { return x >= 0 && y >= 0 && x < width && y < height; }
    bool IsWalkableAt(int32_t x, int32_t y) const { return IsInside(x, y) && GetNodeAt(x, y).walkableContent == 0; }
    // Adds or takes away one of the things that block the cell.
    void SetWalkableAt(int32_t x, int32_t y, bool walkable) { GetNodeAt(x, y).walkableContent += walkable ? -1 : 1; }
    void SetNodePosInfo(int32_t halfSide);

    int32_t width = 0;
    int32_t height = 0;

private:
    size_t Index(int32_t x, int32_t y) const {
        return static_cast<size_t>(x) * static_cast<size_t>(height) + static_cast<size_t>(y);
    }

    std::vector<Node> m_nodes;  // column by column
};

}  // namespace VoWorld
