#pragma once

#include <cstdint>
#include <vector>

#include "base/events/event.h"
#include "world/object/obj.h"

namespace VoWorld {

// One square cell of the pitch.
struct GridPos {
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, x, y); }

    int32_t x = 0;
    int32_t y = 0;  // along the pitch's z

    friend constexpr bool operator==(const GridPos&, const GridPos&) = default;
};

// Which cells of the pitch one can walk on.
class StaticGrid {
public:
    StaticGrid() = default;
    StaticGrid(int32_t width, int32_t height);

    bool IsWalkableAt(GridPos cell) const { return IsInside(cell) && m_blockers[Index(cell)] == 0; }
    // Adds or takes away one of the things that block the cell.
    void SetWalkableAt(GridPos cell, bool walkable) {
        m_blockers[Index(cell)] += walkable ? -1 : 1;
        Digest ofCell;
        ofCell.Add(static_cast<int64_t>(Index(cell)));
        m_blockerSum += walkable ? -ofCell.Value() : ofCell.Value();
    }
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, width, height, m_blockerSum); }

    int32_t width = 0;
    int32_t height = 0;

private:
    friend class JumpPointFinder;

    bool IsInside(GridPos cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < width && cell.y < height; }
    // A ring of blocked cells surrounds the pitch, so that a search needs no bounds checks.
    int32_t ColumnStep() const { return height + 2; }
    size_t Index(GridPos cell) const { return (cell.x + 1) * ColumnStep() + cell.y + 1; }

    std::vector<int32_t> m_blockers;  // how many things block each cell, column by column
    uint64_t m_blockerSum = 0;        // stands for m_blockers in the digest, which so needn't read every cell
};

// Finds the shortest path between two cells, a diagonal step counting as two. It never cuts the corner of a blocked
// cell. For speed it expands only the cells where a path can turn.
class JumpPointFinder {
public:
    // Fills resultList with the cells where the path turns, from start to end; these two count as free. Returns false,
    // with an empty list, if there is no path.
    bool FindPath(const StaticGrid& grid, GridPos start, GridPos end, std::vector<GridPos>& resultList);

private:
    struct Node {
        uint32_t search = 0;  // the number of the last search that reached this cell
        int32_t length = 0;   // of the way from the start
        int32_t parent = 0;
        int32_t xStep = 0;  // the step by which the path arrives: 0, or one column either way
        int32_t yStep = 0;
        bool isClosed = false;
    };
    struct Open {
        uint64_t rank;
        int32_t cell;
        friend bool operator<(const Open& a, const Open& b) { return a.rank > b.rank; }
    };

    void Start(const StaticGrid& grid, GridPos start, GridPos end);
    void Expand(int32_t cell);
    void GoStraight(int32_t from, int32_t xStep, int32_t yStep);
    void GoDiagonal(int32_t from, int32_t xStep, int32_t yStep);
    int32_t JumpStraight(int32_t cell, int32_t step, int32_t sideStep) const;
    void Reach(int32_t cell, int32_t from, int32_t xStep, int32_t yStep);
    int32_t StepsBetween(int32_t a, int32_t b) const;
    GridPos CellAt(int32_t index) const { return {index / m_columnStep - 1, index % m_columnStep - 1}; }

    std::vector<uint8_t> m_isFree;
    std::vector<Node> m_nodes;
    std::vector<Open> m_openList;  // a heap; a cell is added again when a shorter path to it is found
    int32_t m_columnStep = 0;
    int32_t m_start = 0;
    int32_t m_end = 0;
    uint32_t m_search = 0;
    uint32_t m_opened = 0;
};

// Finds a hero's path around the obstacles that block his team.
class ObjComPathFinder : public ObjComOf<ObjComType::PathFinder>, public IEventSink {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create();
    void Update(uint32_t nDeltaTime) override { m_nPassTime += nDeltaTime; }
    void Reset() override { m_nPassTime = G::AI_FINDPATH_INTERVAL; }
    void OnDelete() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    // The direction to walk in now. A way is planned for a new target or when he has strayed, but at most once in
    // AI_FINDPATH_INTERVAL; while a new target has to wait, he keeps his facing.
    KyVector2 FindPath(KyVector2 targetPosition);
    void AddTo(StateDigest& state) const override {
        ADD_FIELDS(state, m_ResultList, m_StartPos, m_EndPos, m_nPassTime);
    }

private:
    bool HasStrayed(GridPos current) const;

    JumpPointFinder m_JumpPointFinder;
    std::vector<GridPos> m_ResultList;  // what is left of the way
    GridPos m_StartPos;                 // the last cell of the way that he has reached
    GridPos m_EndPos;                   // the cell that the path leads to
    uint32_t m_nPassTime = 0;           // milliseconds since the path was planned
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
