// The pitch: its border, the walls on it, its goals as places, and the cells on which ways are found.

#include "world/pitch/pitch.h"

#include <gmock/gmock.h>

#include "base/events/object_records.h"
#include "scheme/play/scenes.h"
#include "support/match_bench.h"

namespace VoWorld {
namespace {

// Tests describe a single step through Move, which lets the pitch correct it and leaves the
// outcome in position, dir and normal for the checks that follow. The object itself isn't moved by
// that, so one hero or ball can serve many cases. The pitch is a reference into match, which is
// why match is declared first.
class Pitch : public testing::Test {
protected:
    // One sub-step of a movement.
    bool Move(Obj& obj, KyVector2 to, KyVector2 along, KyVector2 from = centre, int32_t radius = 500) {
        MoveStep step{obj, radius, from, to, along, {}};
        const bool isHit = pitch.OnObjCheck(step);
        position = step.position;
        dir = step.dir;
        normal = step.normal;
        return isHit;
    }
    Obj& Bullet() {
        // One bare object serves for all bullets; it isn't registered with the match. Its number
        // is what a water wall reports below.
        bullet.mType = ObjType::CollisionBullet;
        bullet.mID = 77;
        return bullet;
    }
    std::shared_ptr<CollisionWallBlock> Wall(KyVector2 pos, int32_t width, int32_t height,
                                             bool bOnlyEffectEnemy = false) {
        const auto wall = std::make_shared<CollisionWallBlock>();
        wall->mWidth = width;
        wall->mHeight = height;
        // Size and flag are set before Init. The wall belongs to camp1, so with this flag heroes
        // of camp1 pass and those of camp2 are stopped.
        wall->bOnlyEffectEnemy = bOnlyEffectEnemy;
        wall->Init(pos, right, &pitch, camp1);
        pitch.AddCollision(wall);
        return wall;
    }

    MatchBench match;
    GroundManager& pitch = *match.mGroundManager;
    Obj bullet;
    KyVector2 position;
    KyVector2 dir;
    Vector3 normal;
};

TEST_F(Pitch, BorderKeepsHeroesInAndBouncesBalls) {
    Obj& hero = match.Hero(1, centre);
    Obj& ball = match.Ball(centre);
    Obj& homeBall = match.Ball(centre, camp1);
    // The pitch is 36000 by 22000, and whoever hits its border is put 600 inside. The hero at
    // (100, 21900) is corrected on both axes, to (600, 21400), and keeps his direction. Balls and
    // bullets are mirrored: (600, -800) at the lower side turns into (600, 800), with a normal
    // that points into the pitch. The ball at (100, 100) is corrected in x alone. A ball of camp1
    // is held 1000 from the left side, but 600 from the right.
    struct {
        Obj& obj;
        KyVector2 to;
        KyVector2 along;
        KyVector2 position;
        KyVector2 dir;
        Vector3 normal;
    } cases[] = {
        {hero, {100, 21900}, {-707, 707}, {600, 21400}, {-707, 707}, {}},
        {ball, {18000, 21500}, up, {18000, 21400}, down, {0, 0, -1}},
        {ball, {100, 100}, {-600, -800}, {600, 100}, {600, -800}, {1, 0, 0}},
        {homeBall, {500, 11000}, left, {1000, 11000}, right, {1, 0, 0}},
        {homeBall, {35500, 11000}, right, {35400, 11000}, left, {-1, 0, 0}},
        {Bullet(), {18000, 0}, {600, -800}, {18000, 600}, {600, 800}, {0, 0, 1}},
    };
    for (const auto& c : cases) {
        normal = {};
        EXPECT_TRUE(Move(c.obj, c.to, c.along)) << c.to.ToString();
        EXPECT_EQ(position, c.position) << c.to.ToString();
        EXPECT_EQ(dir, c.dir) << c.to.ToString();
        EXPECT_EQ(normal, c.normal) << c.to.ToString();
    }
    // The border acts at a distance of 500, the radius, though it puts objects back to 600. At 501
    // nothing happens yet.
    EXPECT_FALSE(Move(hero, {501, 11000}, left));
    match.Tick();
    // Two cases for each of the two balls; the hero and the bullet aren't counted here.
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::BallHitBorder), 4u);
}

TEST_F(Pitch, ALeaningHeroIsReportedNowAndThen) {
    Obj& hero = match.Hero(1, centre);
    match.Client().nObjHitBorderInterval = 500;
    // Leans on the left border for one step and returns the total of reports so far, not the new
    // ones.
    const auto reports = [&] {
        Move(hero, {0, 11000}, left);
        match.Tick();
        return match.mEvents.Count(VoEventID::Obj, VoEventType::ObjHitBorder);
    };
    EXPECT_EQ(reports(), 0u);
    // This fills the interval of 500, so the next lean is reported. The report uses the time up:
    // the total stays at 1 after another lean.
    hero.mComProp->AddHitWallTime(500);
    EXPECT_EQ(reports(), 1u);
    EXPECT_EQ(match.mEvents.Last<SObjHitBorder>(VoEventID::Obj, VoEventType::ObjHitBorder)->position.x, 600);
    EXPECT_EQ(reports(), 1u);
}

// A wall 4000 wide and 1000 thick that faces +x reaches 3000 to its sides and 1500 to the front.
TEST_F(Pitch, WallsPushOutThroughTheNearestEdge) {
    Wall(centre, 4000, 1000);
    Obj& ball = match.Ball(centre);
    // Whoever is inside lands 10 beyond the nearest edge: from x = 1499 to 1500 + 10. At (700,
    // 2200) front and left are both 800 away, and the side wins. The part of the direction across
    // that edge is reversed, the other part kept. The corner at (1400, 2900) is about 3220 from
    // the centre, so it isn't looked at.
    struct {
        KyVector2 from;  // seen from the centre of the wall
        KyVector2 to;
        KyVector2 dir;  // of a ball that came with (-600, -800)
    } cases[] = {
        {{1499, 0}, {1510, 0}, {600, -800}},
        {{-1499, 0}, {-1510, 0}, {600, -800}},
        {{0, -2900}, {0, -3010}, {-600, 800}},
        {{700, 2200}, {700, 3010}, {-600, 800}},     // as near to the left as to the front
        {{1501, 0}, {1501, 0}, {-600, -800}},        // outside
        {{1400, 2900}, {1400, 2900}, {-600, -800}},  // inside, but in a corner further away than 3000
    };
    for (const auto& c : cases) {
        EXPECT_EQ(Move(ball, centre + c.from, {-600, -800}), c.from != c.to) << c.from.ToString();
        EXPECT_EQ(position, centre + c.to) << c.from.ToString();
        EXPECT_EQ(dir, c.dir) << c.from.ToString();
    }
}

// In a corner the border turns a ball back from one side only, so it is still beyond the other when it meets the wall.
TEST_F(Pitch, AWallInACornerLeavesTheBallOnThePitch) {
    match.Goals();
    // With its reach the wall covers x from 0 to 3000 and y from -2000 to 4000. The edge nearest
    // to the ball is x = 0, on the border itself, so a plain push would put the ball off the
    // pitch. It ends 500, its radius, from both sides instead.
    Wall({1500, 1000}, 4000, 1000);
    EXPECT_TRUE(Move(match.Ball(centre), {400, 400}, {-600, -800}));
    EXPECT_EQ(position, KyVector2(500, 500));
}

TEST_F(Pitch, AWallInAGoalsMouthPushesNoBallIntoTheSideOfTheGoal) {
    match.Goals();
    // The wall reaches 200 + 1000 along y, so its near edge is y = 7500 and the push leads to
    // 7490. At x = -900 that place is in the side of the goal, so x is moved as well, to 10 in
    // front of it.
    Wall({-900, 8700}, 400, 3000);
    EXPECT_TRUE(Move(match.Ball(centre, camp2), {-900, 8100}, left));
    EXPECT_EQ(position, KyVector2(-490, 7490)) << "in front of the side, which begins at x = -500";
}

TEST_F(Pitch, WallsTellWhoHitThemAndMayEndThen) {
    Obj& friendly = match.Hero(1, centre);
    Obj& enemy = match.Hero(2, centre);
    Obj& ball = match.Ball(centre);
    auto wall = Wall(centre, 4000, 1000, true);
    EXPECT_FALSE(Move(friendly, centre, left));
    EXPECT_TRUE(Move(enemy, centre, left));
    EXPECT_EQ(dir, left);

    KyVector2 bounced;
    // The callback is given the mirrored direction: he comes to the front going left and it is
    // told right.
    wall->mRoleHitCallback = [&](Obj&, KyVector2 away) { bounced = away; };
    EXPECT_TRUE(Move(enemy, centre + KyVector2{1400, 0}, left));
    EXPECT_EQ(bounced, right);

    // Its owner may forget it while it is asked.
    std::optional<bool> isEnemysBall;
    // The wall runs this function, and the function belongs to the wall. After the reset the pitch
    // must still hold the wall, or the function would be destroyed before its last line has run.
    wall->mHitBallCallback = [&](bool isEnemy) {
        wall->mInvalid = true;
        wall.reset();
        isEnemysBall = isEnemy;
    };
    // The ball now belongs to the wall's own camp. It is stopped all the same, since
    // bOnlyEffectEnemy lets heroes pass but not balls, and the callback hears that it is no
    // enemy's.
    ball.mComCamp->SetCamp(camp1);
    EXPECT_TRUE(Move(ball, centre, left));
    EXPECT_EQ(isEnemysBall, false);
    // An invalid wall stops nothing from the next check on, even before a tick has removed it.
    EXPECT_FALSE(Move(ball, centre, left));
}

TEST_F(Pitch, WallsBlockTheCellsThatTheyCover) {
    const auto blocked = [&](TeamType team) {
        int count = 0;
        for (int32_t x = 0; x < pitch.mGridWidth; ++x)
            for (int32_t y = 0; y < pitch.mGridHeight; ++y)
                count += !pitch.GetGrid(team).IsWalkableAt({x, y});
        return count;
    };
    const auto wall = Wall(centre, 4000, 1000);
    const auto isWalkable = [&](KyVector2 place) {
        return pitch.GetGrid(TeamType::Home).IsWalkableAt(pitch.Vector2GridPos(place));
    };
    EXPECT_FALSE(isWalkable(centre));
    // This place is 2500 to the side, past the wall's own half width of 2000 but within its reach
    // of 3000. Cells are closed with room for an object, not just where the wall stands.
    EXPECT_FALSE(isWalkable({18500, 13500}));
    EXPECT_TRUE(isWalkable({20500, 11000}));
    EXPECT_TRUE(pitch.EffectMapGrid(TeamType::Home));
    const int covered = blocked(TeamType::Home);

    // For the away team three walls now overlap, and for the home team two. When two of them go,
    // the cells under the third must stay closed, so a cell has to know how many walls cover it,
    // not just that one does.
    const auto forEnemies = Wall(centre, 4000, 1000, true);
    const auto round = std::make_shared<CollisionWallCircle>();
    round->Init(centre, 500, &pitch, ObjCamp::CampNone);
    pitch.AddCollision(round);
    wall->mInvalid = round->mInvalid = true;
    match.Tick();
    EXPECT_EQ(blocked(TeamType::Home), 0);
    EXPECT_EQ(blocked(TeamType::Away), covered);
    EXPECT_FALSE(pitch.EffectMapGrid(TeamType::Home));
    EXPECT_TRUE(pitch.EffectMapGrid(TeamType::Away));
    // Three walls have come and two have gone; ten events make two for each of these five changes.
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::AIPathGridChange), 10u);

    forEnemies->mInvalid = true;
    // No time has to pass for an invalid wall to be taken off the grid.
    pitch.Update(0);
    EXPECT_EQ(blocked(TeamType::Away), 0);
    // Its negative height leaves a reach of 1000 - 500 to the front. It closes cells, but as they
    // lie at the border the grid doesn't count as changed by walls.
    Wall({18000, 21900}, 100, -1000);  // at the border only
    EXPECT_GT(blocked(TeamType::Away), 0);
    EXPECT_FALSE(pitch.EffectMapGrid(TeamType::Away));
}

TEST_F(Pitch, RoundWallsPutObjectsOnTheirEdge) {
    const auto wall = std::make_shared<CollisionWallCircle>();
    wall->Init(centre, 1500, &pitch, camp1);
    pitch.AddCollision(wall);
    Obj& hero = match.Hero(1, centre);
    Obj& ball = match.Ball(centre);
    // The radii add up to 1500 + 500 = 2000. That distance still counts as a hit, one more
    // doesn't. A hero keeps his direction, while a ball is turned back.
    const KyVector2 edge = centre + KyVector2{2000, 0};
    EXPECT_TRUE(Move(hero, edge, left));
    EXPECT_EQ(position, edge);
    EXPECT_EQ(dir, left);
    EXPECT_TRUE(Move(ball, centre + KyVector2{1000, 0}, left, edge));
    EXPECT_EQ(position, edge);
    EXPECT_EQ(dir, right);
    EXPECT_FALSE(Move(ball, edge + KyVector2{1, 0}, left));
    wall->bIgnoreBall = true;
    EXPECT_FALSE(Move(ball, centre, left));
}

TEST_F(Pitch, SquareWallsHaveFourSides) {
    const auto walls = std::make_shared<CollisionWallSquare>();
    walls->Init(centre, 8000, 200, &pitch);
    pitch.AddCollision(walls);
    Obj& hero = match.Hero(1, centre);
    for (const KyVector2 side : {right, left, up, down}) {
        EXPECT_TRUE(Move(hero, centre + side * 5000, side));
        // The sides stand 4000 from the middle. Half the thickness of 200 and the reach of 1000
        // bring the outer edge to 5100, and 10 are added as with single walls.
        EXPECT_EQ(position, centre + side * 5110);
    }
    EXPECT_FALSE(Move(hero, centre, right));
    EXPECT_FALSE(pitch.EffectMapGrid(TeamType::Home));
    walls->mInvalid = true;
    pitch.Update(0);
    // The middle of this cell is (22500, 11500), 4500 right of the centre, where the right side
    // stood.
    EXPECT_TRUE(pitch.GetGrid(TeamType::Home).IsWalkableAt({22, 11}));
}

// A ring from 3000 to 5000 whose wall opens 45 degrees to both sides of +x.
TEST_F(Pitch, WaterWallsPushToTheNearerSide) {
    const auto wall = std::make_shared<CollisionWaterWall>();
    wall->mCenterPos = centre;
    wall->mDirection = right;
    wall->Init(3000, 5000, 90000, &pitch, camp1, 5);
    std::vector<uint32_t> bullets;
    wall->HitFlyBulletCallback = [&](uint32_t nID) { bullets.push_back(nID); };
    pitch.AddCollision(wall);
    Obj& friendly = match.Hero(1, centre);
    Obj& enemy = match.Hero(2, centre);
    // The object's radius of 500 is added on both sides of the ring: 3700 is nearer to the inner
    // side and goes to 3000 - 500, 4700 is nearer to the outer one and goes to 5000 + 500. At 2400
    // he doesn't touch it yet, and (0, 4000) is outside the opening. Heroes of the wall's own camp
    // pass.
    struct {
        Obj& obj;
        KyVector2 from;
        KyVector2 to;
    } cases[] = {
        {enemy, {3700, 0}, {2500, 0}},    {enemy, {4700, 0}, {5500, 0}},    {enemy, {2400, 0}, {2400, 0}},
        {enemy, {0, 4000}, {0, 4000}},    {friendly, {4000, 0}, {4000, 0}}, {Bullet(), {2000, 0}, {2000, 0}},
        {Bullet(), {0, 4000}, {0, 4000}},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(Move(c.obj, centre + c.from, left), c.from != c.to) << c.from.ToString();
        EXPECT_EQ(position, centre + c.to) << c.from.ToString();
    }
    EXPECT_THAT(bullets, testing::IsEmpty());
    // A bullet in the ring is reported but not stopped, so the check returns false.
    EXPECT_FALSE(Move(Bullet(), centre + KyVector2{4000, 0}, left));
    EXPECT_THAT(bullets, testing::ElementsAre(77));

    // It moves over a hero near the border.
    enemy.mComBase->mPosition = {35000, 11000};
    // He is now 4500 from the middle, nearer to the outer side at x = 35500. With his radius added
    // he would stand over the border at 36000, so he is held inside it.
    wall->mCenterPos = {30500, 11000};
    match.mObjManager->OnWaterWallMove(*wall);
    EXPECT_EQ(enemy.mComBase->mPosition.x, 36000 - static_cast<int32_t>(enemy.mComBase->mRadius));
}

TEST_F(Pitch, WhoIgnoresWallsMeetsTheBorder) {
    // The wall gets the same ID as the pitch's own wall, so that number can't be what decides
    // which of the two the flag makes him ignore.
    Wall(centre, 4000, 1000)->mID = pitch.mWall->mID;
    Obj& hero = match.Hero(1, centre);
    hero.mComProp->AddFlag(ObjFlagID::IgnoreWall);
    EXPECT_FALSE(Move(hero, centre, right));
    EXPECT_TRUE(Move(hero, {0, 0}, right));
}

TEST_F(Pitch, TriggersAskTheirOwnerAboutLivingHeroes) {
    struct Trap : ICollisionHit {
        bool OnObjHit(MoveStep& step) override {
            hits.push_back(step.obj.mID);
            step.position = step.prePos;
            return true;
        }
        std::vector<uint32_t> hits;
    } trap;
    const auto circle = std::make_shared<CollisionCircle>();
    // The circle keeps a plain pointer, so the trap has to live as long as steps are checked
    // against the circle.
    circle->mOnHitCallback = &trap;
    circle->mPos = centre;
    circle->mRadius = 1000;
    circle->mCamp = camp1;
    circle->mFindEnemy = true;
    pitch.AddCollision(circle);
    Obj& friendly = match.Hero(1, centre);
    Obj& enemy = match.Hero(2, centre);
    Obj& dead = match.Hero(2, centre);
    dead.mComProp->AddFlag(ObjFlagID::Dead);
    // The place is 1000 + 500 from the centre, just touching. The friend, the dead hero and the
    // ball must not even reach the callback, which the list of hits proves.
    for (Obj* obj : {&friendly, &enemy, &dead, &match.Ball(centre)})
        EXPECT_EQ(Move(*obj, centre + KyVector2{1500, 0}, left, centre), obj == &enemy);
    EXPECT_FALSE(Move(enemy, centre + KyVector2{1501, 0}, left));
    EXPECT_THAT(trap.hits, testing::ElementsAre(enemy.mID));
}

TEST_F(Pitch, ARectangleTakesItsCornersAlong) {
    ColliderCheck_Rect area(2000, 4000, up);
    area.mPosition = centre;
    // It extends 2000 along its direction and 1000 to the sides. With the radius of 500 a place
    // 2400 ahead is hit, and one 2100 to the side is not.
    EXPECT_TRUE(area.Check(500, centre + KyVector2{0, 2400}));
    EXPECT_FALSE(area.Check(500, centre + KyVector2{2100, 0}));
    // Only the position is changed; the check must follow it without being told to compute the
    // corners again.
    area.mPosition += {5000, 0};
    EXPECT_FALSE(area.Check(500, centre));
    EXPECT_TRUE(area.Check(500, centre + KyVector2{5000, 2400}));
}

TEST_F(Pitch, DropsBallsTowardTheOpenSide) {
    const int32_t thirds[] = {12000, 24000};
    // The direction is random, so each rule is tried many times. In the outer thirds x must point
    // to the middle; exactly on a dividing line it may also be 0.
    for (int i = 0; i < 200; ++i) {
        EXPECT_GT(pitch.GetBallRandomDir({thirds[0] - 1, 5000}).x, 0);
        EXPECT_LT(pitch.GetBallRandomDir({thirds[1] + 1, 5000}).x, 0);
        EXPECT_GE(pitch.GetBallRandomDir({thirds[0], 5000}).x, 0);
        EXPECT_LE(pitch.GetBallRandomDir({thirds[1], 5000}).x, 0);
    }
}

TEST_F(Pitch, HasACellForEveryPlace) {
    SScpScene scene = *match.mSceneScheme;
    scene.nRightX = 20001;
    scene.nUpZ = 20000;
    GroundManager other;
    other.Create(&match, scene);
    // A part of a cell counts as a whole one: 20001 needs 21 columns, while 20000 fits into 20
    // rows. Places outside the pitch fall into the nearest cell at its edge.
    EXPECT_EQ(other.mGridWidth, 21);
    EXPECT_EQ(other.mGridHeight, 20);
    EXPECT_EQ(other.Vector2GridPos({-5000, 90000}), (GridPos{0, 19}));
    EXPECT_EQ(other.GridPos2Vector({20, 3}), (KyVector2{20500, 3500}));
    EXPECT_EQ(pitch.Vector2GridPos({90000, 2999}), (GridPos{35, 2}));
}

}  // namespace
}  // namespace VoWorld
