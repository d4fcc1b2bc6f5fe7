/*
 * Tests the search for ways on a grid and the component that steers a hero along them. The jump
 * point search runs on random grids, where a plain breadth-first search supplies the expected
 * length and a walk over the returned turns proves that the way is open. The other tests work on a
 * whole match: they ask the component for a direction, hand it to the hero's movement and tick, so
 * that plan, place and clock advance together. The clock matters, because a plan is kept for a
 * while before another goal is heeded.
 */
#include "world/pitch/path_finding.h"

#include <gtest/gtest.h>

#include <queue>

#include "base/math/random.h"
#include "scheme/play/scenes.h"
#include "support/match_bench.h"
#include "world/bullet/wall/maze.h"
#include "world/object/movement.h"
#include "world/pitch/walls.h"

namespace VoWorld {
namespace {

// Every step of a way from start to end; empty if it passes something blocked, or a corner of it.
std::vector<GridPos> StepsOf(const StaticGrid& grid, const std::vector<GridPos>& turns) {
    // The way must not be empty, since at(0) throws then. The first turn is already the last step,
    // so the inner loop begins its work with the second one.
    std::vector<GridPos> steps{turns.at(0)};
    for (const GridPos turn : turns) {
        while (steps.back() != turn) {
            const GridPos from = steps.back();
            // The signs of the differences give the next step: from (2, 5) to (6, 1) they are 1
            // and -1, and as both distances are 4 the way is a true diagonal.
            const int32_t dx = (turn.x > from.x) - (turn.x < from.x);
            const int32_t dy = (turn.y > from.y) - (turn.y < from.y);
            const bool isStraight = dx == 0 || dy == 0 || std::abs(turn.x - from.x) == std::abs(turn.y - from.y);
            // For a straight step one of the two side cells is the cell he comes from, so this
            // also demands that the start is walkable.
            const bool isFree = grid.IsWalkableAt({from.x + dx, from.y + dy}) &&
                                grid.IsWalkableAt({from.x + dx, from.y}) && grid.IsWalkableAt({from.x, from.y + dy});
            if (!isStraight || !isFree) return {};
            steps.push_back({from.x + dx, from.y + dy});
        }
    }
    return steps;
}

int32_t LengthOf(const std::vector<GridPos>& turns) {
    // A diagonal counts as its two straight steps, to be comparable with LengthOfShortest: (0, 0),
    // (3, 3), (3, 7) gives 6 + 4 = 10.
    int32_t length = 0;
    for (size_t i = 1; i < turns.size(); ++i)
        length += std::abs(turns[i].x - turns[i - 1].x) + std::abs(turns[i].y - turns[i - 1].y);
    return length;
}

// Step by step in all four directions; -1: there is no way. A diagonal step is no shorter than two straight ones.
int32_t LengthOfShortest(const StaticGrid& grid, GridPos start, GridPos end) {
    std::vector<int32_t> length(static_cast<size_t>(grid.width * grid.height), -1);
    const auto at = [&](GridPos cell) -> int32_t& {
        return length[static_cast<size_t>(cell.x * grid.height + cell.y)];
    };
    std::queue<GridPos> open({start});
    at(start) = 0;
    // The front is popped after the round, and x and y are copies, so pushing meanwhile does no
    // harm. Cells leave the queue in order of their length, hence the first length written to a
    // cell is the shortest.
    for (; !open.empty(); open.pop()) {
        const auto [x, y] = open.front();
        for (const GridPos next : {GridPos{x + 1, y}, {x - 1, y}, {x, y + 1}, {x, y - 1}}) {
            // The order matters: IsWalkableAt has to refuse cells outside the grid before at()
            // turns them into an index. A length of 0 or more also marks a cell as visited.
            if (!grid.IsWalkableAt(next) || at(next) >= 0) continue;
            at(next) = at({x, y}) + 1;
            open.push(next);
        }
    }
    return at(end);
}

TEST(JumpPointFinder, FindsShortestWays) {
    MT19937 chance;
    // A fixed seed gives the same grids on each run, so the number i in a failure is enough to
    // find the grid again.
    chance.Seed(5);
    JumpPointFinder finder;
    std::vector<GridPos> way;
    int found = 0;
    for (int i = 0; i < 2000; ++i) {
        StaticGrid grid(chance.Range(1, 20), chance.Range(1, 20));
        const int32_t blocked = chance.Range(0, 50);
        for (int32_t x = 0; x < grid.width; ++x)
            for (int32_t y = 0; y < grid.height; ++y)
                if (chance.Range(1, 100) <= blocked) grid.SetWalkableAt({x, y}, false);
        const auto anyCell = [&] {
            GridPos cell;
            cell.x = chance.Range(0, grid.width - 1);
            cell.y = chance.Range(0, grid.height - 1);
            return cell;
        };
        const GridPos start = anyCell();
        const GridPos end = anyCell();
        // The finder sees the grid before start and end are opened below. It must therefore treat
        // both as free even if they are blocked, as the reference search will. The vector is
        // reused from round to round, so a failed search also has to leave it empty.
        const bool isFound = finder.FindPath(grid, start, end, way);
        for (const GridPos cell : {start, end})
            while (!grid.IsWalkableAt(cell))
                grid.SetWalkableAt(cell, true);

        const int32_t shortest = LengthOfShortest(grid, start, end);
        ASSERT_EQ(isFound, shortest >= 0) << i;
        ASSERT_EQ(way.empty(), !isFound) << i;
        if (!isFound) continue;
        ++found;
        ASSERT_EQ(LengthOf(way), shortest) << i;
        const std::vector<GridPos> steps = StepsOf(grid, way);
        ASSERT_FALSE(steps.empty()) << i;
        ASSERT_EQ(steps.front(), start) << i;
        ASSERT_EQ(steps.back(), end) << i;
    }
    // Guards against a test that passes because hardly any grid had a way: more than half of the
    // 2000 must have one.
    EXPECT_GT(found, 1000);
}

// A wall stands across the way from the left to the right.
class PathFinder : public testing::Test {
protected:
    PathFinder() {
        // The wall faces right, so its width lies along y and reaches 5000 to both sides of the
        // centre. Hero and goal at y = 11500 are thus on opposite sides of it.
        wall->mWidth = 10000;
        wall->mHeight = 1000;
        wall->Init(centre, right, match.mGroundManager.get(), ObjCamp::CampNone);
        match.mGroundManager->AddCollision(wall);
    }
    KyVector2 Way(KyVector2 to) { return hero.GetCom<ObjComPathFinder>()->FindPath(to); }

    MatchBench match;
    // Refers to an object inside match, which therefore has to be declared first.
    Obj& hero = match.Hero(1, {12500, 11500});
    std::shared_ptr<CollisionWallBlock> wall = std::make_shared<CollisionWallBlock>();
};

TEST_F(PathFinder, LeadsAHeroRoundAWall) {
    const KyVector2 goal{24500, 11500};
    match.Tick();
    int steps = 0;
    // The limit of 300 ends the loop for a hero who is stuck; the check after it then fails and
    // tells where he stands.
    for (; G::Distance(hero.mComBase->mPosition, goal) > 600 && steps < 300; ++steps) {
        hero.mComMove->Move(Way(goal), MatchBench::tickTime);
        match.Tick();
    }
    EXPECT_LT(steps, 150) << "at " << hero.mComBase->mPosition.ToString();
    EXPECT_EQ(Way(goal), hero.mComBase->mDirection) << "he is there";
}

TEST_F(PathFinder, BringsBackAHeroWhoIsOffHisWay) {
    const KyVector2 goal{24500, 11500};
    // The condition itself moves the hero, once each time that TickUntil asks it.
    const auto arrives = [&] {
        return match.TickUntil([&] {
            hero.mComMove->Move(Way(goal), MatchBench::tickTime);
            return G::Distance(hero.mComBase->mPosition, goal) <= 600;
        });
    };
    ASSERT_TRUE(arrives());
    // Near the goal the finder answers with the direction he already has, so he walks on and
    // overshoots. It has to turn him round before he is 1500 away.
    for (int step = 0; step < 100; ++step) {
        hero.mComMove->Move(Way(goal), MatchBench::tickTime);
        match.Tick();
        ASSERT_LT(G::Distance(hero.mComBase->mPosition, goal), 1500) << "he has walked on, past the goal";
    }
    // The place is set without a movement, so a plan made on the other side of the wall no longer
    // fits where he stands.
    hero.mComBase->mPosition = {12500, 11500};
    EXPECT_TRUE(arrives()) << "a portal has put him behind the wall again";
}

TEST_F(PathFinder, PlansAnewOnlyNowAndThen) {
    // The hero isn't moved in this test, so this stays his direction, which is the answer when
    // there is no plan for the goal.
    const KyVector2 facing = hero.mComBase->mDirection;
    const KyVector2 goal{12500, 1500};
    EXPECT_EQ(Way(goal), facing) << "before the first tick";
    match.Tick();
    EXPECT_EQ(Way(goal), down);
    EXPECT_EQ(Way({12500, 19500}), facing) << "another goal has to wait";
    // These ticks bring the clock just to the end of the wait, where the old answer still holds;
    // one more passes it.
    match.Tick(500 / MatchBench::tickTime);
    EXPECT_EQ(Way({12500, 19500}), facing);
    match.Tick();
    EXPECT_EQ(Way({12500, 19500}), up);

    // The wall goes: the news sets the clock forward, and without walls he walks by sight.
    wall->mInvalid = true;
    // The goal far above the pitch is cut to its upper edge. By cells he would go to x = 12500,
    // the middle of that column and straight up from him; the slant toward 12800 shows that he
    // makes for the place itself.
    const KyVector2 top{12800, match.mSceneScheme->nUpZ};
    EXPECT_EQ(Way({12800, 90000}), G::GetDir(hero.mComBase->mPosition, top));
}

// Hedges touch the cells of a pocket's corner on two sides, so no free cell leads there.
TEST(PathFinderInAMaze, LeadsIntoACornerAndOutOfIt) {
    MatchBench match({.nSceneID = 3});
    const auto maze = std::make_shared<CollisionMazeMap>();
    ASSERT_TRUE(maze->Init({20500, 12500}, 3, match.mGroundManager.get(), ObjCamp::CampNone, false, TeamType::None));
    match.mGroundManager->AddCollision(maze);
    Obj& hero = match.Hero(camp1, {12000, 12500});
    match.Tick();
    // Each leg starts where the one before ended, and the last goal is his first place, so he must
    // also find the way out again.
    for (const KyVector2 goal : {KyVector2{15600, 13400}, {29000, 12500}, {25400, 17400}, {12000, 12500}}) {
        EXPECT_TRUE(match.TickUntil([&] {
            hero.mComMove->Move(hero.GetCom<ObjComPathFinder>()->FindPath(goal), MatchBench::tickTime);
            return G::Distance(hero.mComBase->mPosition, goal) <= 300;
        })) << "from "
            << hero.mComBase->mPosition.ToString() << " to " << goal.ToString();
    }
}

}  // namespace
}  // namespace VoWorld
