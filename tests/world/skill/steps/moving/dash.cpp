/*
 * Checks the dash steps 10 and 44 of a cast on a CastBench, which takes the steps, their setting
 * blocks and, where needed, rows for buffs. Play carries a cast through and returns its ticks;
 * Begin, Tick and End split it, so that a test can step in halfway. What counts is where the hero
 * ends up, which buffs he has and what movement the views are shown.
 */
#include <gmock/gmock.h>

#include <set>

#include "support/cast_bench.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

// With the caster's radius the dash is 5000 long.
const std::string dashRange = "[type:2;range:4500;aiRange:0]";

// A speed of 20000 makes 1000 a tick, so 5000 take 5 ticks. At 24000 four ticks make 4800, a fifth
// is needed, and it isn't cut short: the way is 6000. With rolehit the enemy stops him at 2000,
// but the dash still takes its 5 ticks.
TEST(DashStep, LastsUntilItsLengthIsPlanned) {
    struct {
        const char* keys;
        KyVector2 dir;
        int ticks;
        KyVector2 way;
    } cases[] = {
        {"speed:20000", up, 5, {0, 5000}},
        {"speed:24000", up, 5, {0, 6000}},
        {"speed:20000", right, 5, {5000, 0}},  // through the enemy
        {"speed:20000;rolehit:True", right, 5, {2000, 0}},
    };
    for (const auto& c : cases) {
        CastBench match("10", dashRange + "[type:10;" + c.keys + "]");
        EXPECT_EQ(match.Play(c.dir), c.ticks) << c.keys;
        EXPECT_NEAR(match.OffsetOf(match.hero).x, c.way.x, 5) << c.keys;
        EXPECT_EQ(match.OffsetOf(match.hero).z, c.way.z) << c.keys;
        EXPECT_EQ(match.Shown(VoEventType::ObjSetPos, match.hero), 0);
    }
}

TEST(DashStep, PushesAgainstAWallForItsWholeTime) {
    CastBench match("10;24", dashRange + "[type:10;speed:20000;endBuff:901]");
    match.hero.mComBase->mPosition.z = 20000;
    // One tick more than the dash alone, for step 24. The wall stops him after 1400 without
    // shortening the dash.
    EXPECT_EQ(match.Play(up), 6);
    EXPECT_EQ(match.hero.mComBase->mPosition.z, 21400);
    std::vector<OCMoveType> commands;
    for (const FireInfo* event : match.mViews.Find(VoEventID::ObjView, VoEventType::ObjMove, &match.hero))
        commands.push_back(As<ObjCommandMove>(event->context.get())->mType);
    // How often the movement was updated doesn't matter; one start and one stop must be left, in
    // this order.
    std::erase(commands, OCMoveType::Update);
    EXPECT_THAT(commands, ElementsAre(OCMoveType::Slip, OCMoveType::StopSlip));
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre()) << "the cast didn't stop at the dash";
}

// The miss buff 902 comes when the dash ran out with no one hit. It stays away after an
// interruption, and also if buff 900 was refused, though nobody is hit then either. The end buff
// 901 comes in all four cases, and last.
TEST(DashStep, GivesItsBuffs) {
    enum Way { Hit, Miss, Interrupted, HandlerRefused };
    const std::pair<Way, std::vector<uint32_t>> cases[] = {
        {Hit, {901}}, {Miss, {902, 901}}, {Interrupted, {901}}, {HandlerRefused, {903, 901}}};
    for (const auto& [way, buffs] : cases) {
        CastBench match("10", dashRange + "[type:10;speed:20000;buff:900;endBuff:901;missBuff:902]",
                        {"Buff nID=900 nType=17 GroupConfig=[5;2] Params=range:500", "Buff nID=903 GroupIDs=5"});
        // Has to be there before the cast: it belongs to group 5, which the GroupConfig of 900
        // names, and so keeps 900 out.
        if (way == HandlerRefused) match.hero.mComBuff->AddNew(903, 0);
        match.Begin(way == Hit ? right : up);
        match.Tick(2);
        if (way == Interrupted) match.hero.mComProp->AddFlag(ObjFlagID::SkillForbidden);
        match.End();
        EXPECT_EQ(BuffsOf(match.hero), buffs) << way;
    }
}

TEST(DashStep, ASecondDashInOneCastLeavesNoBuffBehind) {
    CastBench match("10;24;10", dashRange + "[type:10;speed:20000;buff:900]",
                    {"Buff nID=900 nType=17 Params=range:500"});
    match.Play(up);
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre());
}

TEST(DashStep, TurnsByADrawnAngle) {
    std::set<int32_t> sides;
    // A single seed shows one side, so several are tried, and together they must give both.
    for (uint64_t seed = 1; seed <= 6; ++seed) {
        CastBench match("44", dashRange + "[type:44;speed:20000;angle:90000|-90000]");
        match.mMT.Seed(seed);
        match.Play(left);  // it is his facing that counts
        const KyVector2 dir = match.hero.mComBase->mDirection;
        EXPECT_NEAR(dir.x, 0, 1);
        // Five ticks of 1000 along a direction whose length is 1000.
        EXPECT_EQ(match.OffsetOf(match.hero).z, dir.z * 5);
        sides.insert(dir.z);
    }
    EXPECT_THAT(sides, ElementsAre(-1000, 1000));

    CastBench match("44", dashRange + "[type:44;speed:20000;angle:20000]");
    match.Play();
    // He faces (1000, 0). At 20 degrees the cosine gives 939.7 and the sine 342.0, the latter
    // negative because the turn is clockwise.
    EXPECT_EQ(match.hero.mComBase->mDirection, KyVector2(940, -342)) << "clockwise, and rounded up";
}

TEST(DashStep, KeepsTheAimWithoutAngles) {
    for (const char* block : {"[type:44;speed:20000;angle:]", "[type:10;speed:20000]"}) {
        CastBench match("44", dashRange + block);
        // A copy of the generator from before the cast. If both give the same number afterwards,
        // the cast has drawn nothing.
        auto untouched = match.mMT;
        match.Play(up);
        EXPECT_EQ(match.OffsetOf(match.hero), KyVector2(0, 5000)) << block;
        EXPECT_EQ(match.mMT.Range(0, 1000000), untouched.Range(0, 1000000));
    }
}

}  // namespace
}  // namespace VoWorld
