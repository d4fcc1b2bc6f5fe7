// The bullets that sweep their way for enemies. At a speed of 20000 they fly 1000 in a tick, in steps of 300, and with
// a radius of 200 they touch a hero who is 710 away.

#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/area_bench.h"
#include "support/temp_folder.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The block whose type equals the bullet's kind carries the kind's own keys. All of them share a
// range of 8000 and a plain damage of 100.
std::string FlyingSkill(int kind, const std::string& keys) {
    return Format("[type:2;rtype:1;range:8000;aiRange:1][type:6;bullet:{0};param:7][type:7;dtype:1;damage:100]", kind) +
           Format("[type:{0};{1}]", kind, keys);
}

// Gives the struck ones in the order in which the hits were shown. Somebody struck twice is in it
// twice, so the lists also prove that no hit was repeated.
std::vector<uint32_t> HitsShownBy(const AreaBench& match, const Obj& bullet) {
    std::vector<uint32_t> ids;
    for (const FireInfo* hit : match.mViews.Find(VoEventID::ObjView, VoEventType::OnHit, &bullet))
        ids.push_back(As<SObjViewOnHitContext>(hit->context.get())->nID);
    return ids;
}

TEST(ColliderBullet, StrikesOnlyTheFirstVisibleEnemy) {
    AreaBench match(FlyingSkill(23, "speed:20000;radius:200"));
    const Obj& mate = match.Mate({0, 1500});
    const Obj& hidden = match.Enemy({0, 2500});
    hidden.mComProp->AddFlag(ObjFlagID::Invisible);
    // At 3600 the bullet is 583 from the first enemy and touches him, but 721 from this one, just
    // out of reach. At the step before, 3300, the first was still 781 away.
    const Obj& second = match.Enemy({600, 4000});
    const Obj& first = match.Enemy({-500, 3900});
    const Obj& bullet = *match.Fire({}, up);
    match.Tick(12);
    EXPECT_THAT(HitsShownBy(match, bullet), ElementsAre(first.mID));
    EXPECT_EQ(LostHP(first), 100);
    EXPECT_EQ(LostHP(mate) + LostHP(hidden) + LostHP(second), 0);
    // The hit falls in the tick that set out from 3000, so the steps to 3600 aren't kept as its
    // position.
    EXPECT_EQ(bullet.mComBase->mPosition, centre + KyVector2(0, 3000)) << "it doesn't move in the tick of the hit";
}

TEST(ColliderBullet, AimsAtItsTargetAndEndsAtTheRange) {
    AreaBench match(FlyingSkill(23, "speed:20000;radius:200"));
    Obj& target = match.Enemy({-9000, 0});
    match.mTargets = {&target};
    // The target on the left overrules the direction given here. He is 9000 away, so at the range
    // of 8000 the bullet is still 1000 short of him and ends without a hit.
    const Obj& bullet = *match.Fire({}, up);
    match.Tick(7);
    EXPECT_EQ(bullet.mComBase->mPosition, centre + KyVector2(-7000, 0));
    EXPECT_FALSE(bullet.mInvalid);
    match.Tick();
    EXPECT_TRUE(bullet.mInvalid);
    EXPECT_THAT(HitsShownBy(match, bullet), IsEmpty());
}

TEST(StraightBullets, OnlyTheColliderCountsItsWayForBuffs) {
    // The enemy is met at 2600. The collider has counted the steps before that one, which end at 2300.
    for (const auto& [kind, time] : {std::pair{23, 1460}, {45, 1000}, {12, 1000}}) {
        AreaBench match(
            Format("[type:2;rtype:1;range:8000;aiRange:1][type:6;bullet:{0};param:8]"
                   "[type:{0};speed:20000;radius:200]"
                   "[type:8;buff:901;updateTime:True;minTime:1000;maxTime:3000;maxLength:10000]",
                   kind));
        const Obj& enemy = match.Enemy({3200, 0});
        match.Fire();
        match.Tick(3);
        ASSERT_THAT(BuffsOf(enemy), ElementsAre(901)) << kind;
        EXPECT_EQ(enemy.mComBuff->m_BuffList[0]->GetTimeLength(), time) << kind;
    }
}

TEST(StraightBullets, ASmallRadiusIsAcceptedWithAWarning) {
    for (const int kind : {12, 23, 45}) {
        // The two radii lie on either side of the limit. The bullet is fired with both; only 149
        // is worth a warning.
        for (const int radius : {149, 150}) {
            LogCapture log;
            AreaBench match(FlyingSkill(kind, Format("speed:20000;radius:{0}", radius)));
            EXPECT_TRUE(match.Fire());
            EXPECT_EQ(log.Text().find("may hover") != std::string::npos, radius < 150) << kind;
        }
    }
}

// The bonus is maxDamage times the enemy's distance divided by maxLength, and never more than
// maxDamage. At 2000 it is 200 * 2000 / 5000 = 80, so 180 in all; at 6000 it would be 240 and
// stays at 200, so 300. It counts where the enemy stands, not where the bullet touches him. If
// maxLength is 0 or maxDamage is missing, the plain 100 remains.
TEST(PenetratingBullet, StrikesEachEnemyOnceAndHarderTheFartherHeIs) {
    const struct {
        const char* keys;
        std::vector<int32_t> damages;
    } cases[] = {
        {"maxLength:5000;maxDamage:200", {180, 300}},
        {"maxLength:0;maxDamage:200", {100, 100}},
        {"maxLength:5000", {100, 100}},
        {"maxLength:2000000000;maxDamage:1000000", {101, 103}},  // the product needs 64 bits
    };
    for (const auto& c : cases) {
        AreaBench match(FlyingSkill(45, std::string("speed:20000;radius:200;") + c.keys));
        // The far one is created first, so the order of the hits must come from the flight and not
        // from the order of the objects. The third enemy is beyond the range.
        const Obj& far = match.Enemy({6000, 0});
        const Obj& near = match.Enemy({2000, 0});
        match.Enemy({9000, 0});
        const Obj& bullet = *match.Fire();
        match.Tick(12);
        EXPECT_THAT(HitsShownBy(match, bullet), ElementsAre(near.mID, far.mID));
        EXPECT_EQ((std::vector{LostHP(near), LostHP(far)}), c.damages) << c.keys;
        EXPECT_THAT(match.Bullets(), IsEmpty());
    }
}

TEST(RollBackBullet, StrikesOnBothWaysAndReturnsToWhereItsCasterIs) {
    AreaBench match(FlyingSkill(12, "speed:20000;radius:200"));
    const Obj& enemy = match.Enemy({4000, 0});
    const Obj& behind = match.Enemy({-2000, 0});
    const Obj& bullet = *match.Fire();
    match.Tick(8);
    EXPECT_EQ(bullet.mComBase->mPosition, centre + KyVector2(7900, 0)) << "it stops at the step that arrives";
    EXPECT_EQ(LostHP(enemy), 100);
    // The bullet looks for its caster's present place on its way back. From 7900 to -5000 it is
    // 12900: twelve ticks leave 900, and the thirteenth arrives.
    match.mCaster.mComBase->mPosition = centre + KyVector2(-5000, 0);
    match.Tick(12);
    EXPECT_FALSE(bullet.mInvalid);
    match.Tick();
    EXPECT_TRUE(bullet.mInvalid);
    EXPECT_EQ(LostHP(enemy), 200);
    // He stands behind the starting point, so only the way back leads past him.
    EXPECT_EQ(LostHP(behind), 100);
    // A bullet that comes home shows no end of its own, unlike the one below, which has nobody to
    // return to.
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, bullet), 0u);
}

TEST(RollBackBullet, EndsAtItsTurnIfTheCasterIsDead) {
    AreaBench match(FlyingSkill(12, "speed:20000;radius:200"));
    const Obj& bullet = *match.Fire();
    // The death doesn't stop the flight out; the bullet ends only at the point where it would have
    // turned.
    match.Kill(match.mCaster);
    ASSERT_TRUE(match.TickUntil([&] { return bullet.mInvalid; }, 10));
    EXPECT_EQ(bullet.mComBase->mPosition, centre + KyVector2(7900, 0));
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, bullet), 1u);
}

TEST(ReboundBullet, GetsFasterWithEachBounceAndStrikesOncePerContact) {
    AreaBench match(FlyingSkill(40, "speed:10000;speedA:2000;maxSpeed:13000;time:4000;radius:200"));
    Obj& enemy = match.Enemy({0, 5000});
    match.mTargets = {&enemy};
    const Obj& bullet = *match.Fire();
    // Measures a whole tick after a bounce, as the tick of the bounce itself is made up of two
    // directions.
    const auto nextMove = [&] {
        const KyVector2 before = bullet.mComBase->mPosition;
        match.Tick();
        return bullet.mComBase->mPosition - before;
    };
    // Each bounce shows one ObjSetPos, so the number of these views tells how often the bullet has
    // turned.
    const auto bounce = [&](size_t count) {
        return match.TickUntil([&] { return match.Shown(VoEventType::ObjSetPos, bullet) == count; }, 50);
    };
    EXPECT_EQ(nextMove(), KyVector2(0, 500));
    ASSERT_TRUE(bounce(1));
    EXPECT_EQ(LostHP(enemy), 100);
    // 10000 and 2000 more are 12000 a second, or 600 in a tick. The next bounce would make 14000,
    // but maxSpeed holds it at 13000, hence 650.
    EXPECT_EQ(nextMove(), KyVector2(0, -600));
    ASSERT_TRUE(bounce(2));
    EXPECT_EQ(LostHP(enemy), 200);
    EXPECT_EQ(nextMove(), KyVector2(0, 650));

    match.TickUntil([&] { return bullet.mInvalid; });
    EXPECT_EQ(match.mDigests.size(), 1u + 81) << "it lasts through the tick that makes exactly 4000";
    match.Tick();
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, bullet), 1u);
}

TEST(ReboundBullet, IsFiredOncePerTargetAndMayEndWithItsCaster) {
    for (const bool deleteDeath : {false, true}) {
        AreaBench match(FlyingSkill(
            40, Format("speed:100;speedA:0;maxSpeed:100;time:9000;radius:200;deleteDeath:{0}", deleteDeath)));
        // Without a target there is no direction to fly in, so nothing is fired.
        EXPECT_FALSE(match.Fire());
        // Braces evaluate from left to right, so the enemy on the left is the second target and
        // belongs to the second bullet.
        match.mTargets = {&match.Enemy({0, 5000}), &match.Enemy({-5000, 0})};
        match.Fire();
        ASSERT_EQ(match.Bullets().size(), 2u);
        EXPECT_EQ(match.Bullets()[1]->mComBase->mDirection, left);
        match.Kill(match.mCaster);
        EXPECT_EQ(match.Bullets().empty(), deleteDeath);
    }
}

TEST(ReboundBullet, NeedsAllFiveKeys) {
    LogCapture log;
    AreaBench match(FlyingSkill(40, "speed:10000;speedA:2000;time:4000;radius:200"));
    match.mTargets = {&match.Enemy({0, 5000})};
    EXPECT_FALSE(match.Fire());
    EXPECT_THAT(log.Text(), HasSubstr("Param Init return false"));
}

// A bullet has neither a camp nor properties, which the shapes ask heroes and balls for.
TEST(ReboundBullet, BouncesOffWallsAndPassesEveryOtherShape) {
    const struct {
        const char* what;
        const char* settings;
        bool bounces;
    } cases[] = {
        {"block", "[type:6;bullet:16][type:16;width:4000;height:500;time:9000]", true},
        {"round wall", "[type:6;bullet:39][type:39;radius:1000;time:9000]", true},
        {"pen", "[type:2;width:2000;aiRange:1][type:6;bullet:36][type:36;duration:9000;enemyBuffIDs:901]", false},
        {"maze", "[type:6;bullet:27][type:27;maps:1;enemyBuffIDs:901]", false},
        {"trap", "[type:6;bullet:14][type:14;radius:1000;range:1000;time:9000]", false},
    };
    for (const auto& c : cases) {
        AreaBench match(FlyingSkill(40, "speed:20000;speedA:0;maxSpeed:20000;time:9000;radius:200"),
                        {std::string("Skill nID=900 mOrderList=6 mSkillParamList=") + c.settings});
        match.Goals();
        match.CreateGoalie();
        // He lays the shape halfway between himself and the caster, and he is also the target that
        // sends the bullet straight through it.
        Obj& enemy = match.Enemy({12000, 0});
        ASSERT_TRUE(match.FireAs(enemy, 900, {6000, 0}, left)) << c.what;
        match.mTargets = {&enemy};
        const Obj& bullet = *match.Fire();
        // Ten ticks are at most 10000, enough to reach the shape at 6000 and turn there. A bullet
        // that passes is still flying to the right.
        match.Tick(10);
        EXPECT_EQ(bullet.mComBase->mDirection, c.bounces ? left : right) << c.what;
        match.Tick(60);  // into a goal and out again
        EXPECT_FALSE(bullet.mInvalid) << c.what;
    }
}

}  // namespace
}  // namespace VoWorld
