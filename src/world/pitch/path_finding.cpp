#include "world/pitch/path_finding.h"

#include <algorithm>

#include "scheme/play/scenes.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

namespace {

// The free cell nearest to the place, at most two cells away; the place's own cell if there is none.
GridPos NearestFreeCell(const GroundManager& pitch, const StaticGrid& grid, KyVector2 place) {
    constexpr int32_t reach = 2;
    const GridPos cell = pitch.Vector2GridPos(place);
    GridPos nearest = cell;
    int64_t shortest = INT64_MAX;
    // Of equally near cells the leftmost one is taken, and of these the lowest.
    for (int32_t x = cell.x - reach; x <= cell.x + reach; ++x) {
        for (int32_t y = cell.y - reach; y <= cell.y + reach; ++y) {
            const int64_t distance = G::SqrMagnitude(place, pitch.GridPos2Vector({x, y}));
            if (distance >= shortest || !grid.IsWalkableAt({x, y})) continue;
            nearest = {x, y};
            shortest = distance;
        }
    }
    return nearest;
}

}  // namespace

StaticGrid::StaticGrid(int32_t width, int32_t height)
    : width(width), height(height), m_blockers(static_cast<size_t>(width + 2) * static_cast<size_t>(height + 2), 1) {
    for (int32_t x = 0; x < width; ++x)
        std::fill_n(m_blockers.begin() + static_cast<ptrdiff_t>(Index({x, 0})), height, 0);
}

bool JumpPointFinder::FindPath(const StaticGrid& grid, GridPos start, GridPos end, std::vector<GridPos>& resultList) {
    resultList.clear();
    Start(grid, start, end);
    while (!m_openList.empty()) {
        std::pop_heap(m_openList.begin(), m_openList.end());
        int32_t cell = m_openList.back().cell;
        m_openList.pop_back();
        Node& node = m_nodes[cell];
        if (cell == m_end) {
            for (; cell != m_start; cell = m_nodes[cell].parent)
                resultList.push_back(CellAt(cell));
            resultList.push_back(start);
            std::reverse(resultList.begin(), resultList.end());
            return true;
        }
        if (!node.isClosed) Expand(cell);
        node.isClosed = true;
    }
    return false;
}

void JumpPointFinder::Start(const StaticGrid& grid, GridPos start, GridPos end) {
    m_columnStep = grid.ColumnStep();
    m_start = static_cast<int32_t>(grid.Index(start));
    m_end = static_cast<int32_t>(grid.Index(end));
    m_isFree.resize(grid.m_blockers.size());
    std::transform(grid.m_blockers.begin(), grid.m_blockers.end(), m_isFree.begin(),
                   [](int32_t blockers) { return blockers == 0; });
    m_isFree[m_start] = true;
    m_isFree[m_end] = true;

    m_nodes.resize(m_isFree.size());
    ++m_search;
    m_opened = 0;
    m_nodes[m_start] = {.search = m_search};
    m_openList.assign(1, {.rank = 0, .cell = m_start});
}

// Searches onward from a cell. Except at the start, it skips the directions that lead back the way the path came.
void JumpPointFinder::Expand(int32_t cell) {
    const auto [search, length, parent, xStep, yStep, isClosed] = m_nodes[cell];
    const int32_t column = m_columnStep;
    if (xStep == 0 && yStep == 0) {
        GoStraight(cell, 0, -1);
        GoStraight(cell, column, 0);
        GoStraight(cell, 0, 1);
        GoStraight(cell, -column, 0);
        GoDiagonal(cell, -column, -1);
        GoDiagonal(cell, column, -1);
        GoDiagonal(cell, column, 1);
        GoDiagonal(cell, -column, 1);
    } else if (yStep == 0) {
        GoStraight(cell, xStep, 0);
        GoDiagonal(cell, xStep, 1);
        GoDiagonal(cell, xStep, -1);
        GoStraight(cell, 0, 1);
        GoStraight(cell, 0, -1);
    } else if (xStep == 0) {
        GoStraight(cell, 0, yStep);
        GoDiagonal(cell, column, yStep);
        GoDiagonal(cell, -column, yStep);
        GoStraight(cell, column, 0);
        GoStraight(cell, -column, 0);
    } else {
        GoStraight(cell, 0, yStep);
        GoStraight(cell, xStep, 0);
        GoDiagonal(cell, xStep, yStep);
        GoDiagonal(cell, -xStep, yStep);
        GoDiagonal(cell, xStep, -yStep);
    }
}

void JumpPointFinder::GoStraight(int32_t from, int32_t xStep, int32_t yStep) {
    const int32_t step = xStep + yStep;
    const int32_t found = JumpStraight(from + step, step, xStep != 0 ? 1 : m_columnStep);
    if (found != 0) Reach(found, from, xStep, yStep);
}

// Returns the next cell on the line that is the end, or where a path to the side opens behind an obstacle. Returns 0 if
// there is none.
int32_t JumpPointFinder::JumpStraight(int32_t cell, int32_t step, int32_t sideStep) const {
    for (; m_isFree[cell]; cell += step) {
        if (cell == m_end) return cell;
        if (m_isFree[cell + sideStep] && !m_isFree[cell + sideStep - step]) return cell;
        if (m_isFree[cell - sideStep] && !m_isFree[cell - sideStep - step]) return cell;
    }
    return 0;
}

// Goes diagonally to the next cell where the path may turn, and adds that cell to the search.
void JumpPointFinder::GoDiagonal(int32_t from, int32_t xStep, int32_t yStep) {
    int32_t cell = from;
    while (m_isFree[cell + xStep] && m_isFree[cell + yStep] && m_isFree[cell + xStep + yStep]) {
        cell += xStep + yStep;
        const bool isXFree = m_isFree[cell + xStep];
        const bool isYFree = m_isFree[cell + yStep];
        const bool opensUp = isXFree != isYFree && m_isFree[cell + xStep + yStep];
        if (cell == m_end || opensUp || JumpStraight(cell + xStep, xStep, 1) != 0 ||
            JumpStraight(cell + yStep, yStep, m_columnStep) != 0)
            return Reach(cell, from, xStep, yStep);
    }
}

void JumpPointFinder::Reach(int32_t cell, int32_t from, int32_t xStep, int32_t yStep) {
    Node& node = m_nodes[cell];
    const int32_t length = m_nodes[from].length + StepsBetween(from, cell);
    if (node.search == m_search && (node.isClosed || length >= node.length)) return;
    node = {m_search, length, from, xStep, yStep, false};

    // Of equally good cells the one found last is expanded first, which reaches the end sooner.
    const uint64_t estimate = length + StepsBetween(cell, m_end);
    m_openList.push_back({estimate << 32 | (UINT32_MAX - ++m_opened), cell});
    std::push_heap(m_openList.begin(), m_openList.end());
}

int32_t JumpPointFinder::StepsBetween(int32_t a, int32_t b) const {
    const GridPos from = CellAt(a);
    const GridPos to = CellAt(b);
    return std::abs(to.x - from.x) + std::abs(to.y - from.y);
}

bool ObjComPathFinder::Create() {
    Reset();
    const auto team = static_cast<uint32_t>(mOwner->mComCamp->mTeam);
    return m_subscriptions.Add(Events(), this, VoEventID::Obj, VoEventType::AIPathGridChange, team);
}

bool ObjComPathFinder::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    Reset();
    m_EndPos = {};
    return true;
}

KyVector2 ObjComPathFinder::FindPath(KyVector2 targetPosition) {
    const MatchWorld& match = Match();
    GroundManager& pitch = Pitch();
    const KyVector2 position = mOwner->mComBase->mPosition;
    targetPosition.x = std::clamp(targetPosition.x, 0, match.mSceneScheme->nRightX);
    targetPosition.z = std::clamp(targetPosition.z, 0, match.mSceneScheme->nUpZ);
    const TeamType team = mOwner->mComCamp->mTeam;
    if (!pitch.EffectMapGrid(team)) return G::GetDir(position, targetPosition);

    const GridPos current = pitch.Vector2GridPos(position);
    const GridPos end = pitch.Vector2GridPos(targetPosition);
    if (end != m_EndPos) m_ResultList.clear();
    if (m_nPassTime > G::AI_FINDPATH_INTERVAL && (end != m_EndPos || HasStrayed(current))) {
        m_StartPos = current;
        m_EndPos = end;
        m_nPassTime = 0;
        const StaticGrid& grid = pitch.GetGrid(team);
        // A cell counts as blocked as soon as a wall touches it, so there may be no way into a corner or out of it.
        if (!m_JumpPointFinder.FindPath(grid, current, end, m_ResultList))
            m_JumpPointFinder.FindPath(grid, NearestFreeCell(pitch, grid, position),
                                       NearestFreeCell(pitch, grid, targetPosition), m_ResultList);
    }
    if (!m_ResultList.empty() && m_ResultList.front() == current) {
        m_StartPos = current;
        m_ResultList.erase(m_ResultList.begin());
    }
    if (!m_ResultList.empty()) return G::GetDir(position, pitch.GridPos2Vector(m_ResultList.front()));
    // He has walked past the target, or no way leads there. Keeping his facing would take him away from it for good.
    if (end == m_EndPos && end != current) return G::GetDir(position, targetPosition);
    return mOwner->mComBase->mDirection;
}

// Whether he is well off the stretch of the way that he should be on, as after a portal or a push.
bool ObjComPathFinder::HasStrayed(GridPos current) const {
    constexpr int32_t leeway = 1;
    const auto isOutside = [](int32_t value, int32_t from, int32_t to) {
        return value < std::min(from, to) - leeway || value > std::max(from, to) + leeway;
    };
    const GridPos next = m_ResultList.empty() ? m_StartPos : m_ResultList.front();
    return isOutside(current.x, m_StartPos.x, next.x) || isOutside(current.y, m_StartPos.y, next.y);
}

}  // namespace VoWorld
