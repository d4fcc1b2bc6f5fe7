/*
 * Checks when the AI takes over a hero whose player gives no input, what keeps it from doing so,
 * and in which ticks a hero may rob, intercept or pick up. The tests drive a MatchBench tick by
 * tick and read the flags of ObjComAI, since both the trust and the ball windows are counted in
 * match time.
 */
#include "world/control/ai_component.h"

#include <gtest/gtest.h>

#include "scheme/play/ai.h"
#include "support/match_bench.h"

namespace VoWorld {
namespace {

struct AITrustTest : ::testing::Test {
    AITrustTest() {
        match.Client().nAITrustTime = trustTicks * MatchBench::tickTime;
        hero = &match.Hero(1, centre);
        hero->mComAI->m_nAIID = 1;
    }
    bool IsTrusted() const { return hero->mComAI->GetAITrust(); }

    static constexpr int trustTicks = 10;
    MatchBench match;
    Obj* hero = nullptr;
};

TEST_F(AITrustTest, TakesOverForWhoGivesNoInput) {
    match.Tick(trustTicks - 1);
    EXPECT_FALSE(IsTrusted());
    match.Tick();
    EXPECT_TRUE(IsTrusted());
    match.Walk(*hero, right);
    EXPECT_FALSE(IsTrusted());
    match.Tick(trustTicks - 1);
    match.mObjManager->mUpdateType = ObjUpdateType::Ball;
    // The cast is refused under ObjUpdateType::Ball, but it still restarts the count. Nine ticks
    // had passed before it, so without the restart the very next tick would be the tenth and the
    // hero trusted.
    match.Cast(*hero, SkillType::Attack);
    EXPECT_FALSE(IsCasting(*hero));
    match.mObjManager->mUpdateType = ObjUpdateType::All;
    match.Tick(trustTicks - 1);
    EXPECT_FALSE(IsTrusted()) << "even that was input";
    match.Tick();
    EXPECT_TRUE(IsTrusted());
}

TEST_F(AITrustTest, HasItsLimits) {
    const struct {
        const char* name;
        std::function<void()> set;
    } cases[] = {
        {"no tree", [&] { hero->mComAI->m_nAIID = 0; }},
        {"driven by AI", [&] { hero->mComAI->bAI = true; }},
        {"dead", [&] { hero->mComProp->AddFlag(ObjFlagID::Weak); }},
        {"tutorial", [&] { match.mLocal.IsGuide = true; }},
        {"practice", [&] { match.mLocal.IsGuideDungeon = true; }},
    };
    for (const auto& c : cases) {
        // A new hero and a cleared mLocal keep the limit of one case out of the next. The lambdas
        // read the member hero when they run, so they change the new one.
        hero = &match.Hero(1, centre);
        hero->mComAI->m_nAIID = 1;
        match.mLocal = {};
        c.set();
        match.Tick(trustTicks);
        EXPECT_FALSE(IsTrusted()) << c.name;
    }
}

TEST_F(AITrustTest, LeavesTheOwnTreeOfAnObject) {
    SObjComAIInit init;
    init.nAIType = ObjAIType::BT;
    init.nAIID = 1;
    match.Scp<SchemeAI>().LoadAI(1, true);
    auto* ai = hero->AddCom<ObjComAI>(init);
    for (int input = 0; input < 2; ++input) {
        ai->Move(false, right);
        match.Tick();
    }
    EXPECT_FALSE(ai->GetAITrust());
}

TEST(AIComponent, RefusesAnUnknownKindOfExecutor) {
    MatchBench match;
    EXPECT_EQ(match.Hero(1, centre).AddCom<ObjComAI>({.nAIType = ObjAIType::Max}), nullptr);
}

TEST(BallWindows, OpenOnceInEachInterval) {
    MatchBench match({.rows = {"Role nID=1 nRobInterval=-1 nInterceptInterval=200 nPickupInterval=210"}});
    const ObjComAI& ai = *match.Hero(1, centre).mComAI;
    std::string rob, intercept, pickup;
    for (int i = 0; i < 10; ++i) {
        match.Tick();
        rob += ai.m_bCanRob ? 'x' : '.';
        intercept += ai.m_bCanIntercept ? 'x' : '.';
        pickup += ai.m_bCanPickup ? 'x' : '.';
    }
    EXPECT_EQ(rob, "xxxxxxxxxx");
    EXPECT_EQ(intercept, "...x...x..");
    // 210 ms round up to five ticks of 50. The window opens at 250 and again at 500, not at 450,
    // so the 40 ms too much aren't carried over.
    EXPECT_EQ(pickup, "....x....x");
}

}  // namespace
}  // namespace VoWorld
