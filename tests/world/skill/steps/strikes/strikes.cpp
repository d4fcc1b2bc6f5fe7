/*
 * Strikes enemies and balls with steps 19, 57 and 58 and compares damage, buffs and the flight of
 * the balls with the settings in the blocks. A block of type 2 says whom the step can reach, and
 * the step's own block what happens to them. Balls are read in two ways: from their components,
 * and from the BallMove commands sent to the view, where speeds and forces are a thousandth of the
 * settings.
 */
#include <gmock/gmock.h>

#include "support/cast_bench.h"
#include "support/temp_folder.h"
#include "world/ball/ball_actions.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

const std::string stabBlocks =
    "[type:2;range:6000;aiRange:0;scan:1;targetType:1][type:19;multiple:2;smultiple:3;sbuff:902]";

TEST(BackstabStep, MultipliesByFacingAndStealth) {
    // An enemy who faces right turns his back to the hero. {866, 500} is 30 degrees off that and
    // still counts as a backstab; up is 90 degrees off and doesn't. The factors multiply: 100 * 2
    // * 3 = 600 for a backstab out of stealth.
    struct {
        KyVector2 facing;
        bool isStealthy;
        int32_t damage;
        std::vector<uint32_t> buffs;
    } cases[] = {
        {{866, 500}, true, 600, {901, 902}},
        {{866, 500}, false, 200, {901}},
        {{-500, 866}, true, 300, {902}},
        {{-500, 866}, false, 100, {}},
        {up, false, 100, {}},
    };
    for (const auto& c : cases) {
        CastBench match("2;19", stabBlocks + "[type:3;dtype:0][type:4;buff:901]",
                        {"Role nID=1 nDamage=100", "Buff nID=900 nType=16 nExeType=3"});
        match.hero.mComProp->Add(ObjPropID::AffixDamage, 50);  // it doesn't count here
        match.enemy.mComBase->mDirection = c.facing;
        if (c.isStealthy) match.hero.mComBuff->AddNew(900, match.hero.mID);
        const Obj& second = match.EnemyAt({0, 4000});
        match.Tick();
        match.Play();
        EXPECT_EQ(LostHP(match.enemy), c.damage);
        EXPECT_EQ(BuffsOf(match.enemy), c.buffs) << c.damage;
        EXPECT_EQ(LostHP(second), 0);
    }
}

TEST(BackstabStep, NeedsADamageBlockButNoBuffBlock) {
    for (const bool hasDamage : {false, true}) {
        // Step 24 shows whether the cast got past step 19, which takes a third tick. The fixed
        // damage of 70 is doubled to 140.
        CastBench match("2;19;24", stabBlocks + (hasDamage ? "[type:3;dtype:1;damage:70]" : ""));
        match.enemy.mComBase->mDirection = right;
        EXPECT_EQ(match.Play(), hasDamage ? 3 : 2);
        EXPECT_EQ(LostHP(match.enemy), hasDamage ? 140 : 0);
    }
}

struct BatBench : CastBench {
    // keys goes into the block of type 57, so that a test can set other speeds. speed1 is for a
    // free ball at rest, speed2 for the hero's own and speed3 for an enemy's.
    explicit BatBench(const std::string& keys = "speed1:6000;speed2:7000;speed3:8000")
        : CastBench("57",
                    "[type:2;range:4000;aiRange:0;angle:90000]"
                    "[type:57;speedA:1000;force:9000;keeperBuffIDs:900;ballBuffIDs:902;" +
                        keys + "]",
                    {"Buff nID=900 nType=7 Params=speed:10000;length:1000;static:False;hit:False"}) {}

    void Swing(KyVector2 dir = right) {
        Begin(dir);
        Tick();
    }
    static KyVector2 Heading(const Obj& ball) {
        const auto* flight = ball.mComAI->mActionManager.GetAction<AIActionBallMove>();
        return flight ? flight->mMoveDir : KyVector2::zero;
    }
};

TEST(BaseballStep, DrivesTheFreeBallsInItsSector) {
    BatBench match;
    // The sector of 90 degrees reaches 45 to each side and 4000 far. This ball is 37 degrees off
    // and 3000 away, so it flies along (2400, 1800) / 3000; the next is 46 degrees off, and the
    // third is too far.
    const Obj& inside = match.Ball(centre + KyVector2(2400, 1800));
    const Obj& aside = match.Ball(centre + KyVector2(2000, -2100));
    const Obj& far = match.Ball(centre + KyVector2(6000, 0));
    match.Swing();
    EXPECT_EQ(match.Heading(inside), KyVector2(800, 600));
    EXPECT_EQ(inside.mComBall->mSpeed, 6000);
    EXPECT_EQ(inside.mComBall->mAcceleration(), -1000);
    EXPECT_EQ(aside.mComBall->mSpeed + far.mComBall->mSpeed, 0);
}

TEST(BaseballStep, TellsWhoseBallItIs) {
    BatBench match;
    match.mate.mComBase->mPosition = centre + KyVector2(-3000, 0);
    match.enemy.mComBase->SetPosition(centre + KyVector2(-3000, 2000), left);
    match.mate.mComBase->mDirection = left;
    const Obj& own = match.BallOf(match.hero);
    const Obj& mates = match.BallOf(match.mate);
    const Obj& enemys = match.BallOf(match.enemy);
    match.Tick();
    match.Swing(left);
    EXPECT_EQ(own.mComBall->mSpeed, 7000);
    EXPECT_EQ(mates.mComBall->mHolder, &match.mate);
    EXPECT_EQ(enemys.mComBall->mSpeed, 8000);
    match.Tick(3);
    EXPECT_EQ(match.Heading(own), right) << "along his facing, whatever the aim";
    const auto force = [&](const Obj& ball) {
        return match.mViews.Last<ObjCommandBallMove>(VoEventID::ObjView, VoEventType::BallMove, &ball)->fForce;
    };
    EXPECT_FLOAT_EQ(force(own), 9);
    EXPECT_EQ(force(enemys), 0);
    // The enemy is 3606 away at (-3000, 2000). A push of 1000 along that line adds -832 in x, so
    // he ends near -3832.
    EXPECT_LT(match.OffsetOf(match.enemy).x, -3800) << "the keeper's buff is aimed away from the caster";
}

TEST(BaseballStep, TurnsABallInFlight) {
    BatBench match;
    const Obj& ball = match.Ball(centre + KyVector2(0, 3000));
    ball.mComBall->Shoot({.dir = down, .nSpeed = 2000});
    match.Swing(up);
    EXPECT_EQ(match.Heading(ball), up);
    const auto* shown = match.mViews.Last<ObjCommandBallMove>(VoEventID::ObjView, VoEventType::BallMove, &ball);
    // 8 is speed3, as for an enemy's ball: one in flight isn't driven like a free ball at rest.
    EXPECT_FLOAT_EQ(shown->mSpeed, 8);
    EXPECT_EQ(shown->mBeMoveType, OCBallBeMoveType::None);
}

TEST(BaseballStep, LoadsABallThatItDoesNotDrive) {
    BatBench match("speed1:0");
    const Obj& ball = match.Ball(centre + KyVector2(0, 3000));
    match.Tick(2);
    match.Swing(up);
    EXPECT_EQ(ball.mComBall->mSpeed, 0);
    ball.mComBall->PickUp(match.enemy);
    EXPECT_THAT(BuffsOf(match.enemy), ElementsAre(902));
}

const std::string lassoBlock = "[type:58;buffIDs:901;damage:100;ringBuffIDs:902;ringDamage:200]";

TEST(CowboyStep, HurtsMostInTheOuterRing) {
    CastBench match("58", "[type:2;rtype:12;range:5000;range2:3000;aiRange:0;targetType:1;count:2]" + lassoBlock);
    match.hero.mComProp->Add(ObjPropID::AffixDamage, 5);
    const Obj& outer = match.EnemyAt({0, 3001});
    const Obj& third = match.EnemyAt({0, -4000});
    match.Play();
    // The enemy inside 3000 takes 100 + 5. The outer ring lies beyond 3000 and adds a second hit
    // of 200 + 5, which makes 310 at 3001. The third enemy stands in the ring too, but count:2
    // leaves him out.
    EXPECT_THAT((std::array{LostHP(match.enemy), LostHP(outer), LostHP(third), LostHP(match.mate)}),
                ElementsAre(105, 310, 0, 0));
    EXPECT_THAT(BuffsOf(match.enemy), ElementsAre(901));
    EXPECT_THAT(BuffsOf(outer), ElementsAre(901, 902));
}

TEST(CowboyStep, DoesNothingWithoutARing) {
    CastBench match("58;24", "[type:2;rtype:2;range:5000;aiRange:0;targetType:1]" + lassoBlock);
    LogCapture log;
    EXPECT_EQ(match.Play(), 2);
    EXPECT_EQ(LostHP(match.enemy), 0);
    EXPECT_THAT(log.Text(), testing::HasSubstr("SkillComCowboy::Execute"));
}

}  // namespace
}  // namespace VoWorld
