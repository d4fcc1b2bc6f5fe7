/*
 * Checks which objects a SkillScan finds around a hero, and in what order. The fixture puts him at
 * the centre, Enemy adds opponents by their offset from him, and Scan ties a shape to him before
 * the object manager runs it. The last test uses GetNearestObj instead, which appends to a list
 * the caller already has.
 */
#include "world/skill/scan.h"

#include <gtest/gtest.h>

#include "support/match_bench.h"

namespace VoWorld {
namespace {

constexpr auto All = SkillScanTargetType::All;

struct ScanTest : ::testing::Test {
    Obj& Enemy(KyVector2 offset, uint32_t radius = 500) {
        Obj& enemy = match.Hero(2, centre + offset);
        enemy.mComBase->mRadius = radius;
        return enemy;
    }
    // Takes a copy, because InitWithObj changes the scan and the cases in a table are const.
    std::vector<Obj*> Scan(SkillScan scan) {
        scan.InitWithObj(hero);
        std::vector<Obj*> found;
        match.mObjManager->Scan(scan, found);
        return found;
    }

    MatchBench match;
    Obj& hero = match.Hero(1, centre);
};

using Found = std::vector<Obj*>;

// Both bodies widen the circle: 3000 plus two radii of 500 reaches 4000, and 4001 is out. The
// ring's hole goes by the enemy's centre, so 1999 is out although his body sticks into the ring. A
// sector of 90000 opens 45 degrees to either side, and exactly 45, at (1000, 1000), is already
// out.
TEST_F(ScanTest, ShapesHaveExactEdges) {
    hero.mComBase->mRadius = 500;
    struct {
        const char* what;
        SkillScan scan;
        KyVector2 offset;
        uint32_t radius;
        bool isFound;
    } cases[] = {
        {"circle, on the edge", SkillScan::CreateCircleScan(3000, All), {4000, 0}, 500, true},
        {"circle, beyond it", SkillScan::CreateCircleScan(3000, All), {4001, 0}, 500, false},
        {"ring, inside its hole", SkillScan::CreateRingScan(5000, 2000, All), {1999, 0}, 500, false},
        {"ring, on the hole's edge", SkillScan::CreateRingScan(5000, 2000, All), {2000, 0}, 500, true},
        {"sector, 45 degrees off", SkillScan::CreateSectorScan(right, 9000, 90000, All), {1000, 999}, 500, true},
        {"sector, more than that", SkillScan::CreateSectorScan(right, 9000, 90000, All), {1000, 1000}, 500, false},
        {"sector, at its tip", SkillScan::CreateSectorScan(right, 9000, 90000, All), {0, 0}, 500, true},
        {"rectangle, reached by its body", SkillScan::CreateRectScan(right, 4000, 2000, All), {4500, 1900}, 885, true},
        {"rectangle, in the cut corner", SkillScan::CreateRectScan(right, 4000, 2000, All), {4500, 1900}, 884, false},
        {"rectangle, behind", SkillScan::CreateRectScan(right, 4000, 2000, All), {-10, 0}, 500, false},
    };
    Obj& enemy = Enemy({});
    for (const auto& c : cases) {
        enemy.mComBase->mPosition = centre + c.offset;
        enemy.mComBase->mRadius = c.radius;
        EXPECT_EQ(Scan(c.scan) == Found{&enemy}, c.isFound) << c.what;
    }
}

TEST_F(ScanTest, FindsWhoIsMeant) {
    Obj& enemy = Enemy({3000, 0});
    Obj& mate = match.Hero(1, centre + KyVector2{2000, 0});
    Obj& ball = match.Ball(centre + KyVector2{1000, 0});
    // This one and the next two are well within 9000; their flags alone keep them out of the lists
    // below.
    Enemy({500, 0}).mComProp->AddFlag(ObjFlagID::Invisible);
    Enemy({500, 0}).mComProp->AddFlag(ObjFlagID::Weak);
    match.Ball(centre).mComProp->AddFlag(ObjFlagID::OnGoal);

    EXPECT_EQ(Scan(SkillScan::CreateCircleScan(9000, SkillScanTargetType::Enemy)), Found{&enemy});
    EXPECT_EQ(Scan(SkillScan::CreateCircleScan(9000, SkillScanTargetType::Teammate)), Found{&mate});
    EXPECT_EQ(Scan(SkillScan::CreateCircleScan(9000, SkillScanTargetType::TeammateWithSelf)), (Found{&hero, &mate}));
    // The hero himself isn't part of All. The order is that of distance here, 2000 before 3000,
    // though the enemy was made first.
    EXPECT_EQ(Scan(SkillScan::CreateCircleScan(9000, All)), (Found{&mate, &enemy}));
    EXPECT_EQ(Scan(SkillScan::CreateCircleBallScan(9000)), Found{&ball});
    EXPECT_EQ(Scan(SkillScan::CreateRoleAndBallScan(9000, All)), (Found{&ball, &mate, &enemy}));
}

TEST_F(ScanTest, TakesTheNearestAndOfEqualsTheFirst) {
    Obj& far = Enemy({5000, 0});
    Obj& first = Enemy({0, 3000});
    Enemy({3000, 0});
    Obj& near = Enemy({1000, 0});

    Found found{&far};  // what is there stays
    // Asks for two more, so three are in the list at the end. Two enemies tie at 3000 for the
    // second place, and the one made earlier gets it.
    match.mObjManager->GetNearestObj(hero, 9000, SkillScanTargetType::Enemy, found, 2);
    EXPECT_EQ(found, (Found{&far, &near, &first}));
}

}  // namespace
}  // namespace VoWorld
