/*
 * Lays out a grid of square cells and gives each one its place on the pitch.
 */
#include "world/path_finding.h"

#include "base/settings.h"

namespace VoWorld {

StaticGrid::StaticGrid(int32_t width, int32_t height) : width(width), height(height) {
    m_nodes.reserve(static_cast<size_t>(width) * static_cast<size_t>(height));
    // y has to run inside x, since Index looks for a cell at x * height + y: with a height of 20,
    // cell (2, 3) is number 43.
    for (int32_t x = 0; x < width; ++x)
        for (int32_t y = 0; y < height; ++y)
            m_nodes.push_back({x, y});
}

void StaticGrid::SetNodePosInfo(int32_t halfSide) {
    const GlobalConfig& config = GlobalConfig::Instance();
    const KyVector2 toCorner{halfSide, halfSide};
    for (Node& node : m_nodes) {
        // With a unit of 100 and a half unit of 50, x = 3 gives a centre at 350.
        node.mCenterPos = {config.HalfAIGridUnit() + node.x * config.AIGridUnit,
                           config.HalfAIGridUnit() + node.y * config.AIGridUnit};
        node.mBottomLeftPos = node.mCenterPos - toCorner;
        node.mTopRightPos = node.mCenterPos + toCorner;
    }
}

}  // namespace VoWorld
