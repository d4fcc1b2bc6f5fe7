/*
 * Pushes a hero along the ground with buffs of nType 7 and throws him through the air with nType
 * 8, then checks where he ends, how long it takes and which flags and view events go with it. The
 * fixture starts a match with a hero and a thrower from the other side; Give adds a buff with its
 * direction and point, and Finish ticks until the hero has no buffs left. Slides are given by
 * speed, flights by time. Start must come before the other helpers, since it creates the match
 * they use.
 */
#include "world/buff/effects/moving/slides.h"

#include <gmock/gmock.h>

#include "support/match_bench.h"
#include "world/buff/buff_holder.h"

namespace VoWorld {
namespace {

struct Slides : testing::Test {
    void Start(std::vector<std::string> rows) {
        // Without health recovery, lost health is exactly the damage dealt.
        rows.emplace_back("Role nID=1 nRadius=500 nHPRecover=0");
        // This destroys the match before it, so both pointers have to be set anew. A test that
        // wants another thrower replaces him after Start and before Give.
        match.emplace(MatchBenchSetup{.rows = rows});
        hero = &match->Hero(1, centre);
        thrower = &match->Hero(2, {3000, 3000});
    }
    void Give(uint32_t nBuffID, KyVector2 dir, KyVector2 pos = {}) {
        auto buff = hero->mComBuff->New(nBuffID, thrower->mID);
        ASSERT_TRUE(buff);
        // Direction and point have to be in place before the buff is added to the hero.
        buff->SetParam(dir, pos);
        hero->mComBuff->Add(buff);
    }
    // Returns how many ticks the hero's buffs still lasted.
    size_t Finish() {
        // Each tick adds one digest, so the growth of the list is the number of ticks.
        const size_t before = match->mDigests.size();
        EXPECT_TRUE(match->TickUntil([this] { return BuffsOf(*hero).empty(); }));
        return match->mDigests.size() - before;
    }
    KyVector2 Way() const { return hero->mComBase->mPosition - centre; }
    bool Has(ObjFlagID flag) const { return hero->mComProp->HasFlag(flag); }
    size_t Shown(VoEventType type) const { return match->mViews.Count(VoEventID::ObjView, type, hero); }

    std::optional<MatchBench> match;
    Obj* hero = nullptr;
    Obj* thrower = nullptr;
};

TEST_F(Slides, GoTheirLengthOrToThePoint) {
    struct {
        const char* keys;
        int32_t percent;
        KyVector2 point;
        KyVector2 way;
    } cases[] = {
        {"length:2000", 100, {}, {2000, 0}},
        {"length:2001", 100, centre + up, {2200, 0}},  // in whole ticks
        {"length:2000", 150, {}, {3000, 0}},
        {"length:2000", 0, {}, {200, 0}},
        {"length:2000;reverse:True", 100, {}, {-2000, 0}},
        {"length:0;reverse:True", 150, centre + KyVector2{0, 3000}, {0, 3000}},
        {"length:0", 100, centre, {-1000, 0}},
        {"length:-5", 100, {5000, 0}, {1000, 0}},  // that is no point
    };
    for (const auto& c : cases) {
        Start({std::string("Buff nID=900 nType=7 Params=speed:4000;static:False;hit:True;") + c.keys});
        hero->mComProp->Add(ObjPropID::SlipLengthPercent, c.percent - 100);
        Give(900, right, c.point);
        Finish();
        EXPECT_EQ(Way(), c.way) << c.keys << " at " << c.percent;
    }
}

TEST_F(Slides, EndEvenIfTooSlowToMove) {
    Start({"Buff nID=900 nType=7 Params=speed:10;length:20;static:False;hit:True"});
    Give(900, right);
    // A speed of 10 is half a unit per tick, too little for whole coordinates. He must still be
    // released, after 20 ticks, as if each had used up one unit of the length.
    EXPECT_EQ(Finish(), 20);
    EXPECT_FALSE(Has(ObjFlagID::MoveForbidden));
}

TEST_F(Slides, HoldTheirFlagsMeanwhile) {
    for (const bool isStatic : {false, true}) {
        Start({isStatic ? "Buff nID=900 nType=7 Params=speed:4000;length:2000;static:True;hit:False"
                        : "Buff nID=900 nType=7 Params=speed:4000;length:2000;static:False;hit:True"});
        match->Hero(2, centre + KyVector2{1800, 0});
        Give(900, right);
        match->Tick();
        EXPECT_TRUE(Has(ObjFlagID::MoveForbidden));
        EXPECT_EQ(Has(ObjFlagID::SkillForbidden), isStatic);
        Finish();
        EXPECT_EQ(Way().x == 2000, isStatic) << "only with \"hit\" is the other hero in his way";
        EXPECT_FALSE(Has(ObjFlagID::MoveForbidden) || Has(ObjFlagID::SkillForbidden) || Has(ObjFlagID::NoRolePush));
    }
}

TEST_F(Slides, EndAtAWallWithTheHitBuff) {
    Start({"Buff nID=900 nType=7 nEndAudio=30 Params=speed:20000;length:30000;static:False;hit:True;hitBuff:901",
           "Buff nID=901 nType=5 nExeType=1 Params=damage:70"});
    Give(900, up);
    // At 1000 a tick the full length would take 30 ticks, so the wall has ended it. The hit buff
    // then takes the place of the end sound.
    EXPECT_LT(Finish(), 15);
    EXPECT_EQ(LostHP(*hero), 70);
    EXPECT_EQ(Shown(VoEventType::ObjAudio), 0);
}

TEST_F(Slides, ASecondTakesOverAndFreesNobody) {
    Start({"Buff nID=900 nType=7 nEndAudio=30 Params=speed:4000;length:2000;static:True;hit:True",
           "Buff nID=901 nType=8 Params=speed:500;length:2000;flyhight:2"});
    // He is held by something else before the first slide, and the slides may not take that flag
    // away when they end.
    hero->mComProp->AddFlag(ObjFlagID::MoveForbidden);
    Give(900, right);
    match->Tick(2);
    Give(900, down);  // it never starts
    Give(900, up);
    Give(901, left);  // a flight goes on beside a slide
    Finish();
    // The first slide makes 400 in its two ticks before it is replaced. The last one adds 2000 up
    // and the flight 2000 to the left.
    EXPECT_EQ(Way(), KyVector2(400 - 2000, 2000));
    EXPECT_EQ(Shown(VoEventType::ObjAudio), 1) << "the end sound of the first";
    EXPECT_TRUE(Has(ObjFlagID::MoveForbidden));
}

TEST_F(Slides, AFlightTakesItsTime) {
    struct {
        const char* time;
        size_t ticks;
        float g;
    } cases[] = {{"500", 10, 96}, {"5000", 40, 6}};
    for (const auto& c : cases) {
        Start({std::string("Buff nID=900 nType=8 Params=length:2000;flyhight:3;view:1;speed:") + c.time});
        Give(900, right);
        match->Tick();
        EXPECT_TRUE(Has(ObjFlagID::SkillForbidden) && Has(ObjFlagID::NoRolePush));
        EXPECT_EQ(match->mViews.Last<ObjCommandStatic>(VoEventID::ObjView, VoEventType::Static)->fTime, -1);
        EXPECT_EQ(Finish() + 1, c.ticks);
        const auto* arc = match->mViews.Last<ObjCommandYFly>(VoEventID::ObjView, VoEventType::YFly);
        EXPECT_FLOAT_EQ(arc->g, c.g);
        EXPECT_FLOAT_EQ(arc->speed * arc->speed / (2 * arc->g), 3) << "the top of the arc";
        EXPECT_FALSE(match->mViews.Last<ObjCommandStatic>(VoEventID::ObjView, VoEventType::Static)->bStart);
    }
    // Goes on in the last match of the loop, whose one arc is the one counted below.
    hero->mComProp->Add(ObjPropID::SlipLengthPercent, -100);
    Give(900, right);
    EXPECT_EQ(Finish(), 1);
    EXPECT_EQ(Shown(VoEventType::YFly), 1) << "no arc without a length";
}

TEST_F(Slides, WhoIsThrownAgainstAWallAndRunsOnIsSeenRunning) {
    Start({"Buff nID=900 nType=8 Params=speed:500;length:2000;flyhight:2;view:1"});
    match->Walk(*hero, up);
    match->Tick(200);
    // Drops the events of his walk to the wall, so that the running found below was shown after
    // the throw.
    match->mViews.mEvents.clear();
    Give(900, up);
    EXPECT_EQ(Finish(), 1);
    EXPECT_FALSE(match->mViews.Last<ObjCommandStatic>(VoEventID::ObjView, VoEventType::Static)->bStart);
    const auto* run = match->mViews.Last<ObjCommandMove>(VoEventID::ObjView, VoEventType::ObjMove);
    EXPECT_TRUE(run && run->mType == OCMoveType::Move);
}

TEST_F(Slides, TheLandingHurtsTheThrowersEnemies) {
    enum Case { Enemy, Mate, CutShort, ThrowerGone };
    for (const Case c : {Enemy, Mate, CutShort, ThrowerGone}) {
        Start({"Buff nID=900 nType=8 Params=speed:500;length:2000;flyhight:2;damage:100;drange:1000",
               "Buff nID=901 nType=8 Params=speed:500;length:1800;flyhight:2"});
        // He lands at 2000 to the right. The damage reaches 1000 plus the two radii of 500, so
        // 2000 away is still hit and 2001 is not.
        const Obj& near = match->Hero(1, centre + KyVector2{2000, 2000});
        const Obj& far = match->Hero(1, centre + KyVector2{2000, -2001});
        const Obj& other = match->Hero(2, centre + KyVector2{4000, 0});
        if (c == Mate) thrower = &match->Hero(1, {3000, 6000});
        thrower->mComProp->Add(ObjPropID::AffixDamage, 10);
        Give(900, right);
        match->Tick();
        // After one tick he has flown 200, and 1800 more bring him to the same landing point.
        // Missing damage is therefore due to the replaced flight, not to the place.
        if (c == CutShort) Give(901, right);
        if (c == ThrowerGone) thrower->mInvalid = true;
        match->Tick(15);
        // AffixDamage belongs to the thrower and lifts the 100 to 110. Sides are judged from him
        // as well: a mate's throw spares the hero and hurts the other side.
        const int32_t hurt = c == Enemy ? 110 : 0;
        EXPECT_THAT((std::array{LostHP(*hero), LostHP(near), LostHP(far), LostHP(other)}),
                    testing::ElementsAre(hurt, hurt, 0, c == Mate ? 110 : 0))
            << c;
    }
}

TEST_F(Slides, UselessRowsMakeNoBuff) {
    // The rows lack hit, lack flyhight, or have a speed of 0. New then returns null, so its
    // callers have to test the result.
    for (const char* row : {"nType=7 Params=speed:4000;length:2000;static:True", "nType=8 Params=speed:500;length:2000",
                            "nType=7 Params=speed:0;length:2000;static:True;hit:True"}) {
        Start({std::string("Buff nID=900 ") + row});
        EXPECT_FALSE(hero->mComBuff->New(900, 0)) << row;
    }
}

}  // namespace
}  // namespace VoWorld
