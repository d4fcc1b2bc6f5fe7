// Whole scenes of play, from inputs alone.

#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "support/match_bench.h"

namespace VoWorld {
namespace {

// Bruno takes the ball, passes to Iris, and she shoots.
std::unique_ptr<MatchBench> PlayAttack(uint32_t nLocalID, bool isSeen = true) {
    auto match = std::make_unique<MatchBench>(MatchBenchSetup{.nGamePlayID = 2, .nLocalID = nLocalID});
    // Without a view nobody watches, and the play must not depend on that.
    if (!isSeen) match->mSceneView = nullptr;
    match->Goals();
    Obj& bruno = match->Hero(1, {12000, 11000}, 1);
    Obj& iris = match->Hero(1, {24000, 11000}, 2);
    match->Hero(2, {30000, 17000}, 3);
    match->Ball({15000, 11000});
    match->Walk(bruno, right);
    // These functions refer to local variables. They are safe to keep because the last is due at
    // tick 80 and Tick(160) runs before the function returns.
    match->At(5, [&] { match->Walk(iris, left); });
    match->At(8, [&] { match->Stop(iris); });
    match->At(40, [&] { match->Cast(bruno, SkillType::Shoot, right, 12000); });
    match->At(41, [&] { match->Stop(bruno); });
    match->At(75, [&] { match->Walk(iris, right); });
    match->At(80, [&] { match->Cast(iris, SkillType::Shoot, right, 16000); });
    match->Tick(160);
    return match;
}

TEST(Play, APassAndAShotMakeAGoal) {
    const auto match = PlayAttack(0);
    std::vector<uint32_t> pickers;
    for (const PickUpBallInfo& info : match->mPickUps)
        pickers.push_back(info.nID);
    // IDs follow the order of creation: Bruno is 1, Iris is 2. Had the opponent touched the ball,
    // a 3 would appear here.
    EXPECT_THAT(pickers, testing::ElementsAre(1, 2));
    const auto* goal = match->mEvents.Last<SBallShotContext>(VoEventID::Obj, VoEventType::BallShot);
    ASSERT_TRUE(goal);
    EXPECT_EQ(goal->nShoterID, 2u);
    EXPECT_EQ(goal->mGoalTeam, TeamType::Away);
}

TEST(Play, IsTheSameForWhoeverWatches) {
    // The run that nobody watches is the measure. Comparing the whole list, not just its end, also
    // catches runs that part and meet again.
    const std::vector<uint64_t> digests = PlayAttack(0, false)->mDigests;
    for (const uint32_t nLocalID : {0, 1, 2, 3})
        EXPECT_EQ(PlayAttack(nLocalID)->mDigests, digests) << nLocalID;
}

}  // namespace
}  // namespace VoWorld
