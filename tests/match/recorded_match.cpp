// The recorded match, which must be the same whoever plays it, however his client runs and whatever he played before.

#include "support/recorded_match.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "base/settings.h"
#include "game_folder.h"
#include "match/manager.h"
#include "platform/files.h"
#include "support/match_services.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"
#include "world/object/registry.h"

namespace VoWorld {
namespace {

// Plays a recorded match again and again under changed conditions and demands the same course each
// time. The fixture plays it once to get the expected trace; FirstDifference then plays it for a
// given client and names the first deviation, or returns an empty text. The tests vary the user,
// the frame times, failing scripts and views, settings, and the matches played before. One of them
// plants a deviation, to show that the comparison would find it.
class RecordedMatchTest : public testing::Test {
protected:
    MatchServices services;
    // Throws if the record can't be read, so that no test goes on with an empty one.
    const std::string record = ReadWholeFile(RecordedMatch()).value();
    // Has to come last: the members are initialised in this order, and playing the record needs
    // the services as well as its text.
    const MatchTrace expected = PlayRecord(record);
};

// Clients tell by the version whether they play by the same rules, and whether they can show a recorded match. Under
// other rules the inputs make another match, which hardly ends at the same time.
TEST_F(RecordedMatchTest, EndsWhenItDidUnderTheRulesOfThisVersion) {
    constexpr size_t ticksPerFrame = 4;
    constexpr size_t framesAfterTheEnd = 2;
    const auto frames = static_cast<size_t>(std::ranges::count(record, '\n')) - 1;  // the first line is the header
    // If the trace had 3200 sums, that would be 800 frames, and with the 2 after the end the
    // record would need 802 besides its header.
    EXPECT_EQ(expected.sums.size() / ticksPerFrame + framesAfterTheEnd, frames)
        << "The rules or tables have changed. Was that meant? If so, raise the version as docs/updates.md says, and "
           "record the match anew: target record.";
}

TEST_F(RecordedMatchTest, IsTheSameForEveryClient) {
    // A trace that broke off early would be easy to match. 3000 ticks are 750 server frames.
    ASSERT_GT(expected.sums.size(), 3000u);
    // The values are the user, the seconds of a rendered frame and the server frames that arrive
    // together. With 40 at a time the client has 40 * 4 = 160 ticks to catch up with at once.
    for (const MatchClient& client : {MatchClient{.fFrameTime = 0.010}, MatchClient{.fFrameTime = 0.050},
                                      MatchClient{1, 0.010, 1}, MatchClient{2, 0.016, 1}, MatchClient{3, 0.050, 1},
                                      MatchClient{4, 0.010, 40}, MatchClient{5, 0.016, 7}, MatchClient{6, 0.050, 3}})
        EXPECT_EQ(FirstDifference(expected, client), "")
            << "user " << client.nUserID << ", rendered frames of " << client.fFrameTime << " s, " << client.nPiled
            << " server frames at a time";
}

TEST_F(RecordedMatchTest, IsTheSameWhenEveryScriptAndViewThrows) {
    LogCapture log;
    services.mOnScript = [](std::string_view) { throw std::runtime_error("a script fails"); };
    services.mOnView = [] { throw std::runtime_error("a view fails"); };
    const auto stopThrowing = [this] {
        services.mOnScript = nullptr;
        services.mOnView = nullptr;
    };
    EXPECT_EQ(FirstDifference(expected, {}, stopThrowing), "");
    const std::string text = log.Text();
    // These two lines prove that a script and a view did throw. Without them the test would also
    // pass if neither had been called.
    EXPECT_NE(text.find("OnCombatStateExit Exception=a script fails"), text.npos);
    EXPECT_NE(text.find("CreateBullet Exception=a view fails"), text.npos);
    EXPECT_EQ(text.find("Main::Update Exception"), text.npos) << "none gets as far as the frame's edge";
}

TEST_F(RecordedMatchTest, IsTheSameWhenTheClientsSettingsChangeMeanwhile) {
    GlobalConfig& config = GlobalConfig::Instance();
    // Runs after each tick, so the settings change while the match is being played, not just
    // before it.
    const auto change = [&config](const Dungeon&) { config.RecastUnit = config.AIGridUnit = 70; };
    EXPECT_EQ(FirstDifference(expected, {.afterTick = change}, [&config] { config.Release(); }), "");
    config.Release();
}

TEST_F(RecordedMatchTest, ADifferenceIsNamedByTickObjectAndField) {
    std::string planted;
    const auto disturb = [&planted](Dungeon& match) {
        if (match.mTickCount != 812) return;
        Obj& ball = *match.mObjManager->mBallList[0];
        // Raises the speed by one but keeps the old value for the text: from 500 it would become
        // "500 against 501".
        const int32_t speed = ball.mComBall->mSpeed++;
        planted = Format("tick 812, object {0} (Ball), Ball.mSpeed: {1} against {2}", ball.mID, speed, speed + 1);
    };
    const std::string difference = FirstDifference(expected, {.afterTick = disturb});
    EXPECT_EQ(difference, planted);
    // If tick 812 never came, both texts would be empty and the comparison above would hold for
    // nothing.
    EXPECT_NE(planted, "");
}

// On another pitch the inputs make another match, which camp 2 wins after a minute.
std::string OtherMatch(const std::string& record) {
    // Cuts just before the line end in front of frame 1000, which is why the text added below
    // begins with one.
    std::string other = record.substr(0, record.find("\n1000"));
    // Changes the header from scene 1 to scene 2, without changing its length.
    other.replace(other.find(":3:1:"), 5, ":3:2:");
    other += "\n1000:[5|2]\n";
    // Frames 1001 to 1499 carry no input. They give the match time to go through its end.
    for (int frame = 1001; frame < 1500; ++frame)
        other += std::to_string(frame) + '\n';
    return other;
}

TEST_F(RecordedMatchTest, IsTheSameWhateverWasPlayedBefore) {
    const std::string other = OtherMatch(record);
    for (const char* last :
         {"View Start", "CreateBall", "OnCombatStateEnter 1", "OnCombatStateEnter 2", "OnCombatStateEnter 3",
          "OnCombatStateEnter 4", "CreateBullet", "OnCombatStateEnter 5", "OnCombatStateEnter 6", "View SetVisible"}) {
        // The calls of the round before would otherwise satisfy Has at once.
        services.mCalls.clear();
        DungeonManager::Instance().CreateDungeonReplay(other);
        // Some calls come while the match is being created. It is then left before its loading
        // starts.
        if (!services.Has(last)) services.StartLoad();
        for (int i = 0; i < 2000 && !services.Has(last); ++i)
            services.Frame(0.064);
        ASSERT_TRUE(services.Has(last)) << last;
        DungeonManager::Instance().ExitReplay();
        EXPECT_EQ(FirstDifference(expected), "") << "after one that was left at " << last;
    }
}

}  // namespace
}  // namespace VoWorld
