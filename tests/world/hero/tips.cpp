/*
 * Checks the conditions and the interval of guide tips. A bench builds a match around one tip row,
 * a scene changes that match, and Fires updates the tip directly with a chosen time and tells
 * whether this one update sent the event for the row's action. Scenes that change who is watched
 * must run before the first Fires, since that call ties the tip to the hero watched at that
 * moment.
 */
#include "world/hero/tips.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>

#include "base/events/match_records.h"
#include "scheme/play/guide.h"
#include "support/match_bench.h"
#include "world/ball/ball.h"

namespace VoWorld {
namespace {

// A hero with a team-mate 3000 to his left and an enemy 4000 to his right, and one tip that is stepped by hand.
struct TipBench : MatchBench {
    explicit TipBench(const std::string& conditions)
        : MatchBench({.rows = {"GuideDungeonTip nID=99 nInterval=5000 szAction=219 szCondition=" + conditions,
                               "Role nID=1 nHP=1000 nHoldInvincible=900"}}) {
        Goals();
        Tick();
    }

    // Whether the tip fires after that many milliseconds.
    bool Fires(uint32_t nDeltaTime = 16) {
        // Starts the tip only once, so that its interval lasts from one call to the next. The row
        // added above is the last of its table.
        if (!std::exchange(isWatching, true)) tip.Init(Scp<SchemeGuideDungeonTip>().Get().back(), *watched);
        mViews.mEvents.clear();
        tip.Update(nDeltaTime);
        const auto* event =
            mViews.Last<SStatisticsEventArgsContext>(VoEventID::Combat, VoEventType::StatisticsEvent, watched);
        return event && event->mType == EStatisticsType::GuideDungeonTip20;
    }

    Obj& hero = Hero(camp1, centre);
    Obj& mate = Hero(camp1, centre - KyVector2{3000, 0});
    Obj& enemy = Hero(camp2, centre + KyVector2{4000, 0});
    ObjComBall& ball = *Ball({18000, 2000}).mComBall;
    Obj* watched = &hero;
    GuideDungeonTip tip;
    bool isWatching = false;
};

TEST(Tips, FireWhenAllTheirConditionsHold) {
    using Scene = std::function<void(TipBench&)>;
    const Scene asIs = [](TipBench&) {};
    const Scene heHolds = [](TipBench& m) { m.ball.PickUp(m.hero); };
    const Scene mateHolds = [](TipBench& m) { m.ball.PickUp(m.mate); };
    const Scene enemyHolds = [](TipBench& m) { m.ball.PickUp(m.enemy); };
    const Scene dead = [](TipBench& m) { m.hero.mComProp->AddFlag(ObjFlagID::Weak); };
    // With a maximum of 0 there is no share to work out, and the HP counts as not above 0 percent.
    const Scene noMaxHP = [](TipBench& m) { m.hero.mComProp->Add(ObjPropID::MaxHP, -1000); };
    const Scene asTheEnemy = [](TipBench& m) { m.watched = &m.enemy; };
    const auto at = [](int32_t x) -> Scene { return [x](TipBench& m) { m.hero.mComBase->mPosition.x = x; }; };
    const auto withHP = [](int32_t nHP) -> Scene {
        return [nHP](TipBench& m) { m.hero.mComProp->OnDamage(1000 - nHP, m.enemy.mID); };
    };
    // Many pairs sit on a limit. The enemy is at 22000, so from 20000 a range of 2000 just reaches
    // him, while at 14000 only the mate is near, who doesn't count. 309 of 1000 HP are still 30
    // percent, 310 are 31. For type 5 the places 33000 and 3000 lie equally far from the centre,
    // so only one end of the pitch will do.
    const struct {
        const char* conditions;
        Scene holds;
        Scene fails;
    } cases[] = {
        {"[type:1;keep:True]", heHolds, mateHolds},
        {"[type:1;keep:False]", asIs, dead},
        {"[type:2;keep:True]", mateHolds, heHolds},
        {"[type:2;keep:False]", enemyHolds, asIs},
        {"[type:3;keep:True]", enemyHolds, mateHolds},
        {"[type:3;keep:False]", heHolds, enemyHolds},
        {"[type:4;targetType:1;range:2000;exist:True]", at(20000), at(14000)},
        {"[type:4;targetType:1;range:2000;exist:False]", asIs, at(20000)},
        {"[type:5;inRange:True]", at(33000), at(3000)},
        {"[type:5;inRange:False]", asIs, at(33000)},
        {"[type:6;range:3000;great:True]", enemyHolds, mateHolds},
        {"[type:6;range:3000;great:False]", mateHolds, heHolds},
        {"[type:7;percent:30;great:False]", withHP(309), withHP(310)},
        {"[type:7;percent:0;great:True]", asIs, noMaxHP},
        {"[type:8;nearly:True]", at(22000), at(21999)},
        {"[type:8;nearly:False]", at(15000), at(22000)},
        {"[type:9;nearly:True]", asTheEnemy, at(15001)},
        {"[type:9;nearly:False]", at(22000), asTheEnemy},
        {"[type:10;death:True]", dead, asIs},
        {"[type:11;time:899;great:True]", heHolds, mateHolds},
        {"[type:11;time:900;great:False]", heHolds, asIs},
        {"[type:11;time:-1;great:True]", heHolds, asIs},
        {"[type:3;keep:True][type:6;range:9000;great:False]", enemyHolds, mateHolds},
    };
    for (const auto& c : cases) {
        for (const bool isToFire : {true, false}) {
            // A new bench each time, since the scene changes the match and the tip keeps its time.
            TipBench match(c.conditions);
            (isToFire ? c.holds : c.fails)(match);
            EXPECT_EQ(match.Fires(), isToFire) << c.conditions;
        }
    }
}

TEST(Tips, FireAtOnceAndThenKeepTheirInterval) {
    TipBench match("[type:1;keep:False]");
    EXPECT_TRUE(match.Fires());
    EXPECT_FALSE(match.Fires(4999));
    EXPECT_TRUE(match.Fires(1));

    match.ball.PickUp(match.hero);
    // The interval runs out while the condition fails, so the tip fires within 16 ms after the
    // ball changes hands. That starts a new interval.
    EXPECT_FALSE(match.Fires(8000));
    match.ball.PickUp(match.mate);
    EXPECT_TRUE(match.Fires()) << "as soon as it holds again";
    EXPECT_FALSE(match.Fires(4999));
}

}  // namespace
}  // namespace VoWorld
