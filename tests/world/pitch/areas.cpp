/*
 * Asks areas directly whom they are for, and puts some into a running match to see buffs given on
 * entry and taken back on leaving. The record of what was given is also cleared by hand, and the
 * music area is fed with ready-made steps of a ball instead of ticks. All share one cast of maker,
 * friend, enemy and ball, whose side decides what an area does to them.
 */
#include "world/pitch/areas.h"

#include <gtest/gtest.h>

#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/ball/effects.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/music/music_area.h"

namespace VoWorld {
namespace {

// The maker of an area, a friend and an enemy of his, and a ball that the friend held last.
class Areas : public testing::Test {
protected:
    Areas() { ball.mComBall->SetLastHolder(friendly); }

    template <class Area>
    void Init(Area& area, int32_t ballAffixAcceleration = 0, bool bOnlyEnemyBall = false) {
        area.nRadius = 3000;
        area.Init(maker.mID, camp1, centre, right, ballAffixAcceleration, bOnlyEnemyBall, match.mGroundManager.get(),
                  match.DrawSerialNumber());
    }
    // Of maker, friendly, enemy and ball: whom an area is for.
    std::string TargetsOf(CollisionInAndOut& area) {
        std::string targets;
        for (const auto& [obj, letter] : {std::pair{&maker, 'm'}, {&friendly, 'f'}, {&enemy, 'e'}, {&ball, 'b'}})
            if (area.IsCollisionTarget(*obj)) targets += letter;
        return targets;
    }

    // Has to stay the first member, as the objects below are made by it. Buffs 901 and 902 are the
    // ones the tests hand out.
    MatchBench match{{.rows = {"Buff nID=901 nExeType=3 nType=0", "Buff nID=902 nExeType=3 nType=0"}}};
    Obj& maker = match.Hero(1, centre);
    Obj& friendly = match.Hero(1, centre + KyVector2{0, 3000});
    Obj& enemy = match.Hero(2, centre);
    Obj& ball = match.Ball({5000, 5000});
};

TEST_F(Areas, AreForThoseWhoAreMeant) {
    using enum SkillScanTargetType;
    // The letters are those of TargetsOf. The bullet's area never takes the ball here, because
    // Init passes no ball acceleration; dog and belt take it whatever the type. With
    // TeammateWithSelf the bullet's area takes maker and friend, while dog and belt take no hero
    // at all.
    const struct {
        SkillScanTargetType type;
        const char* bullet;
        const char* dog;
        const char* belt;
    } cases[] = {{None, "", "b", "b"},
                 {All, "mfe", "mfeb", "mfeb"},
                 {Enemy, "e", "eb", "eb"},
                 {Teammate, "mf", "mfb", "mfb"},
                 {TeammateWithSelf, "mf", "b", "b"}};
    for (const auto& c : cases) {
        BulletBuffCollisionInAndOut_Circle bullet;
        bullet.mScanType = c.type;
        Init(bullet);
        EXPECT_EQ(TargetsOf(bullet), c.bullet);
        BulletDogAreaCollisionInAndOut dog;
        dog.mScanType = c.type;
        Init(dog);
        EXPECT_EQ(TargetsOf(dog), c.dog);
        BulletCollisionConveyorBelt belt;
        belt.mScanType = c.type;
        belt.Init(maker.mID, camp1, centre, right, 0, false, match.mGroundManager.get(), 1);
        EXPECT_EQ(TargetsOf(belt), c.belt);
    }
}

// With an acceleration of 300 the bullet's area is for balls too. The flag shuts out only a ball
// that a friend held last; one without a last holder still counts.
TEST_F(Areas, MayLeaveOutTheBallsOfFriends) {
    for (const bool bOnlyEnemyBall : {false, true}) {
        BulletBuffCollisionInAndOut_Circle area;
        Init(area, 300, bOnlyEnemyBall);
        ball.mComBall->SetLastHolder(friendly);
        EXPECT_EQ(area.IsCollisionTarget(ball), !bOnlyEnemyBall);
        ball.mComBall->SetLastHolder(enemy);
        EXPECT_TRUE(area.IsCollisionTarget(ball));
        ball.mComBall->ClearLastHolderID();
        EXPECT_TRUE(area.IsCollisionTarget(ball));
    }
}

TEST_F(Areas, GiveEachSideItsBuffsAndTakeThemBack) {
    const auto area = std::make_shared<CircleAreaCollisionInAndOut>();
    area->buffs = {.team = {901, 12345, 902}, .enemy = {901}};
    // The friend stands exactly 3000 from the centre, which is the radius, and is still reached.
    Init(*area);
    match.mGroundManager->AddCollision(area);
    EXPECT_EQ(TargetsOf(*area), "fe") << "there is nothing for its maker";
    match.Tick(2);
    EXPECT_EQ(maker.mComBuff->nBuffCount(), 0);
    EXPECT_EQ(friendly.mComBuff->nBuffCount(), 2) << "there is no buff 12345";
    EXPECT_EQ(enemy.mComBuff->nBuffCount(), 1);

    // The dead neither leave nor enter.
    friendly.mComProp->AddFlag(ObjFlagID::Dead);
    // The friend is now 5000 and the enemy 8000 from the centre, both well outside. The enemy
    // loses his buff at once, the friend only after he is alive again.
    area->SetPosition(centre + KyVector2{0, 8000});
    match.Tick(2);
    EXPECT_EQ(friendly.mComBuff->nBuffCount(), 2);
    EXPECT_EQ(enemy.mComBuff->nBuffCount(), 0);
    friendly.mComProp->DelFlag(ObjFlagID::Dead);
    match.Tick(2);
    EXPECT_EQ(friendly.mComBuff->nBuffCount(), 0);
}

TEST_F(Areas, TakeBackOnceWhatTheyGave) {
    SCollisionInAndOutInfo info;
    info.nBallAffixAcceleration = 300;
    // The record keeps the serial number of the buff and not its ID, so the 902 added after the
    // first Clear outlives the second.
    info.nBuffSerialNumber = {friendly.mComBuff->AddNew(901, 0)->mSerialNumber};
    info.Clear(friendly);
    friendly.mComBuff->AddNew(902, 0);
    info.Clear(friendly);
    match.Tick();
    EXPECT_EQ(friendly.mComBuff->nBuffCount(), 1);

    // The record still holds its 300, since clearing it for a hero took nothing from a ball. Two
    // calls for the ball then lower the acceleration by 300 once, not by 600.
    ball.mComBall->AddAffixAcceleration(300);
    const int32_t before = ball.mComBall->mAcceleration();
    info.Clear(ball);
    info.Clear(ball);
    EXPECT_EQ(ball.mComBall->mAcceleration(), before - 300);
}

TEST_F(Areas, MusicThrowsEnemyBallsBack) {
    const auto area = std::make_shared<CollisionMusicArea>();
    area->Init(centre, 3000, camp1, match.mGroundManager.get(), match.DrawSerialNumber());
    area->nBallBuffIDs = {901};
    area->nBallHitFX = 60055;
    match.mGroundManager->AddCollision(area);
    // Flies the ball leftward at the area's right edge and tells whether it was turned back. The
    // offsets count from where ball and area just touch: 0 is still outside and -1 is inside. So 0
    // to -200 is an entry, and 300 to 1 falls short of one.
    const auto fly = [&](uint32_t camp, int32_t from, int32_t to) {
        ball.mComCamp->SetCamp(camp);
        MoveStep step = MoveStep::Of(ball, left);
        step.prePos = centre + KyVector2{3000 + step.nRadius + from, 0};
        step.position = centre + KyVector2{3000 + step.nRadius + to, 0};
        match.mGroundManager->OnObjCheck(step);
        return step.dir.x > 0;
    };
    EXPECT_FALSE(fly(camp1, 100, -200));
    EXPECT_FALSE(fly(camp2, -1, -200)) << "it was inside";
    EXPECT_FALSE(fly(camp2, 300, 1));
    EXPECT_TRUE(fly(camp2, 0, -200));
    // The buff travels with the ball that was thrown back and goes to the next hero who picks it
    // up. The single effect shows that the other three flights set off none.
    ball.GetCom<ObjComBallEffect>()->BallPickUp(enemy);
    EXPECT_EQ(enemy.mComBuff->nBuffCount(), 1) << "for who catches it";
    EXPECT_EQ(match.mViews.Count(VoEventID::SceneView, VoEventType::AddFX), 1u);
}

}  // namespace
}  // namespace VoWorld
