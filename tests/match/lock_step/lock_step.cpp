// How the server's frames become ticks.

#include "match/lock_step/lock_step.h"

#include <gtest/gtest.h>

#include <utility>

#include "base/packet.h"
#include "match/online/match_client.h"
#include "platform/frame_time.h"
#include "support/match_services.h"

namespace VoWorld {
namespace {

// Feeds hand-built server frames to the lock-step driver and counts the ticks that come back.
// Receive packs a frame into a packet for OnKeyFrame, Run sets the elapsed time and calls
// NetUpdate, and the driver answers through LSUpdate. The driver is a singleton that keeps its
// backlog and scale from one call to the next, so a test either clears it or builds on it. The
// last test needs no match and checks how ClientMatch limits the two lengths.
class LockStep : public testing::Test, public ILockStepUpdate {
protected:
    LockStep() {
        // Practice comes first, because GetDungeon dereferences the current match.
        services.Practice(VersusType::_1VS1);
        driver.SetNetUpdate(this);
    }

    bool LSUpdate(uint32_t nDeltaTime) override {
        EXPECT_EQ(nDeltaTime, 16u);
        ++ticks;
        return true;
    }
    Dungeon& GetDungeon() override { return *DungeonManager::Instance().mCurDungeon; }

    // A message with one frame: its inputs are stops of nobody, and what `rest` holds.
    bool Receive(uint32_t nFrameID, uint8_t count = 0, std::vector<uint8_t> rest = {}) {
        PacketOut out;
        for (uint8_t i = 0; i < count; ++i) {
            out.Write(static_cast<uint8_t>(LSOpDataType::StopMove));
            out.Write<uint32_t>(77);
        }
        out.mBuffer.insert(out.mBuffer.end(), rest.begin(), rest.end());
        PacketIn in(out.mBuffer);
        // `rest` is announced as one more input, so a count of 1 with a `rest` announces 2.
        return driver.OnKeyFrame(nFrameID, static_cast<uint8_t>(count + !rest.empty()), in, isRejoining);
    }
    int Run(double seconds, bool bPause = false) {
        const int before = ticks;
        FrameTime::unscaledDeltaTime = seconds;
        driver.NetUpdate(bPause);
        return ticks - before;
    }

    MatchServices services;
    LockStepMgr& driver = LockStepMgr::Instance();
    int ticks = 0;
    bool isRejoining = false;
};

TEST_F(LockStep, CutsAFrameIntoTicksAndWaitsForTheNext) {
    Receive(1);
    // A frame holds 64 ms, so 70 ms give 4 ticks of 16 and leave 6; 9 more make 15, and the next 1
    // completes a tick.
    EXPECT_EQ(Run(0.070), 4);
    EXPECT_EQ(Run(0.009), 0) << "15 ms are saved";
    Receive(2);
    EXPECT_EQ(Run(0.001), 1);
    EXPECT_EQ(Run(0.048), 3);
    for (int i = 0; i < 10; ++i)
        EXPECT_EQ(Run(0.050), 0);
    Receive(3);
    // The waits add up to 500 ms, but 3 ticks use less than 64, so a late frame is not followed by
    // a burst.
    EXPECT_EQ(Run(0), 3) << "no more is saved than that";
}

TEST_F(LockStep, CatchesUpWhenFramesPileUp) {
    const auto scaleWith = [this](size_t frames) {
        // The ids restart at 1 and would otherwise pass for repeats.
        driver.ClearServerFrame();
        for (uint32_t i = 1; i <= frames; ++i)
            Receive(i);
        Run(0);
        return driver.mLSScale;
    };
    EXPECT_EQ(scaleWith(3), 1);
    EXPECT_EQ(scaleWith(4), 2);
    EXPECT_FALSE(driver.IsLSMaxScale());
    EXPECT_EQ(scaleWith(100), 8);
    EXPECT_TRUE(driver.IsLSMaxScale());
    driver.mTimeScale = 0.5F;
    EXPECT_EQ(driver.EngineTimeScale(), 4);
    EXPECT_EQ(Run(0.016, true), 0);
    EXPECT_EQ(driver.EngineTimeScale(), 0) << "while paused";
    // 16 ms at scale 8 are 128 ms, or 8 ticks: mTimeScale halves EngineTimeScale but not the
    // number of ticks.
    EXPECT_EQ(Run(0.016), 8);
    driver.SetNetUpdate(nullptr);
    EXPECT_FALSE(driver.IsLSMaxScale()) << "the match is over";
}

TEST_F(LockStep, TellsAPlayerWhoWasAwayOrRejoinsFromOneWhoseLinkStutters) {
    uint32_t newest = 0;
    const auto receive = [&](int frames) {
        for (; frames > 0; --frames)
            Receive(++newest);
    };
    const auto isCatchingUp = [this](double seconds) {
        Run(seconds);
        return driver.IsCatchingUp();
    };
    // 31 frames are 1984 ms: enough for the highest scale, not enough to count as catching up.
    receive(2000 / 64);
    EXPECT_FALSE(isCatchingUp(0.1));
    EXPECT_EQ(driver.mLSScale, 8);
    receive(3000 / 64);
    // Once begun, catching up lasts until the scale is back at 1.
    while (driver.mLSScale > 1) {
        Run(0.016);
        EXPECT_EQ(driver.IsCatchingUp(), driver.mLSScale > 1);
    }

    isRejoining = true;
    receive(5);
    // Five frames last 320 ms and the loop runs a second, so the state outlives the backlog until
    // a frame comes without the rejoin mark.
    for (int i = 0; i < 10; ++i)
        EXPECT_TRUE(isCatchingUp(0.1)) << "the next block is late";
    isRejoining = false;
    receive(1);
    EXPECT_FALSE(isCatchingUp(0.1));
    receive(100);
    EXPECT_TRUE(isCatchingUp(0));
    driver.SetNetUpdate(nullptr);
    EXPECT_FALSE(driver.IsCatchingUp()) << "the match is over";
}

TEST_F(LockStep, TakesEachFrameOnce) {
    // 12 ticks are three frames of 4: the id 0 and the second 2 are accepted but add nothing.
    for (const uint32_t id : {0, 1, 2, 2, 3})
        EXPECT_TRUE(Receive(id, 20)) << "however many inputs it has";
    EXPECT_EQ(Run(1), 12);
}

TEST_F(LockStep, DropsAFrameOfWhichAnInputIsMissing) {
    const auto unknown = std::vector<uint8_t>{6, 0, 0, 0, 0};
    // A move that ends after its user id, without the direction.
    const auto cut = std::vector<uint8_t>{1, 7, 0, 0, 0};
    Receive(1);
    for (const auto& broken : {unknown, cut})
        EXPECT_FALSE(Receive(2, 1, broken));
    EXPECT_EQ(Run(1), 4);
}

TEST(MatchClient, KeepsTicksWithinAFrame) {
    ClientMatch client;
    const auto lengths = [&client](uint32_t nFrameLength, uint32_t nTickLength) {
        client.SetLS(nFrameLength, nTickLength, false);
        return std::pair(client.mFrameLength, client.mTickLength);
    };
    EXPECT_EQ(lengths(66, 16), std::pair(66u, 16u));
    EXPECT_EQ(lengths(64, 0), std::pair(64u, 1u));
    EXPECT_EQ(lengths(64, 100), std::pair(64u, 64u));
    EXPECT_EQ(lengths(0, 0), std::pair(1u, 1u));
}

}  // namespace
}  // namespace VoWorld
