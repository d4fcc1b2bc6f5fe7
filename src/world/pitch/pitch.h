#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "base/game/camps.h"
#include "base/math/vector.h"
#include "world/pitch/goal.h"
#include "world/pitch/path_finding.h"
#include "world/pitch/shapes.h"
#include "world/pitch/walls.h"

namespace VoWorld {

// The pitch of one match: its border, everything that objects meet on it, and the grids on which ways are found.
class GroundManager {
public:
    bool Create(MatchWorld* owner, const SScpScene& scp);
    void Update(uint32_t nDeltaTime);  // drops the shapes that have ended

    void AddCollision(std::shared_ptr<Collision> c);
    void AddGoal(std::shared_ptr<CollisionGoal> goal);
    void AddPortal(std::shared_ptr<Collision> c);
    Collision* GetCollision(uint32_t id) const;  // also one that has ended, until it is dropped

    // A moving object calls these after each short step, OnPortalCheck first. They return true if it met something.
    bool OnObjCheck(MoveStep& step);
    bool OnPortalCheck(MoveStep& step);

    // These two look at the goals of that camp or, with bEnemy, at those of the other camps.
    bool InPenalty(uint32_t camp, KyVector2 pos, int32_t nRadius, bool bEnemy) const;
    CollisionGoal* GetGoal(uint32_t camp, KyVector2 pos, bool bEnemy) const;  // the nearest

    // Whether a shot gets into a goal of another camp.
    bool GoalRecast(int32_t nMaxDis, KyVector2 dir, KyVector2 roleDir, KyVector2 pos, int32_t nRadius, uint32_t camp,
                    bool bParabolaShoot) const;
    bool CheckBallInGoalOrSide(const MoveStep& step) const;
    KyVector2 GetBallRandomDir(KyVector2 position) const;  // a random direction for a ball that drops there

    bool EffectMapGrid(TeamType type) const;  // whether anything stands in that team's way
    StaticGrid& GetGrid(TeamType type) { return mGrid[static_cast<size_t>(type)]; }
    GridPos Vector2GridPos(KyVector2 vec) const;  // places outside belong to the cell nearest to them
    KyVector2 GridPos2Vector(GridPos pos) const;  // the middle of the cell
    void AddTo(StateDigest& state) const;

    MatchWorld* mOwner = nullptr;
    std::shared_ptr<CollisionWall> mWall;                // the border
    std::vector<std::shared_ptr<CollisionGoal>> mGoals;  // they last as long as the pitch
    int32_t mPenaltyRadius = 0;
    int32_t mGridWidth = 0;  // in cells
    int32_t mGridHeight = 0;
    std::array<StaticGrid, TeamType::Max> mGrid;  // one per team

private:
    bool MayStayBeyondBorder(MoveStep step, KyVector2 before) const;
    void KeepOutOfGoalSides(MoveStep& step) const;
    void TrackPenalty(const MoveStep& step) const;

    std::vector<std::shared_ptr<Collision>> m_CollisionList;  // asked in this order, the border first
    std::vector<std::shared_ptr<Collision>> m_PortalList;
    int32_t m_nLeftX_1_3 = 0;  // the x of the two lines that cut the pitch into thirds
    int32_t m_nLeftX_2_3 = 0;
};

}  // namespace VoWorld
