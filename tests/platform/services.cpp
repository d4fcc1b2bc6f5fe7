/*
 * Covers services that the whole program shares: the clock, the console with its hooks, and the
 * settings store. Time is moved by hand instead of waited for. Since the time zone and the store
 * outlive a test, each test sets up what it changes and puts it back at its end.
 */
#include <gmock/gmock.h>

#include <cstdlib>
#include <ctime>
#include <filesystem>
#include <stdexcept>
#include <string>

#include "platform/clock.h"
#include "platform/console.h"
#include "platform/frame_time.h"
#include "platform/settings_store.h"
#include "support/temp_folder.h"

using namespace VoBase;

TEST(Clock, LocalTimeAndStopwatchFollowTheTurnedClock) {
    // In a POSIX time zone the number is what must be added to local time to reach UTC, so -2 lies
    // two hours east of it. tzset makes the C library read the variable again.
    setenv("TZ", "EAST-2", 1);
    tzset();
    TurnedClock clock;
    clock.mUtc = 1'704'059'999'000;  // two hours and a second before 2024
    const Stopwatch watch;
    EXPECT_EQ(Clock::Local(), (CivilTime{2023, 12, 31, 23, 59, 59}));
    // One second and a half leads from 23:59:59 to half a second past midnight. The year turns,
    // and the fraction is dropped.
    clock.Turn(1500);
    EXPECT_EQ(Clock::Local(), (CivilTime{2024, 1, 1, 0, 0, 0}));
    EXPECT_EQ(watch.Milliseconds(), 1500u);
    unsetenv("TZ");
    tzset();
}

TEST(Console, HooksHearLinesButNotTheirOwn) {
    testing::internal::CaptureStderr();
    std::string heard;
    {
        // A hook that throws must not silence the others. Its message goes to the log, and the
        // hook after it still hears the line.
        const ConsoleHook failing([](auto, auto, auto) { throw std::runtime_error("deaf"); });
        const ConsoleHook hook([&](std::string_view text, std::string_view stack, ConsoleType type) {
            if (type == ConsoleType::Error) heard.append(text).append(" at ").append(stack);
            // Written from within a hook, so it reaches the output but no hook. Otherwise it would
            // call itself without end, and `heard` would have more than one line.
            Console::Write(ConsoleType::Error, "echo");
        });
        Console::Write(ConsoleType::Error, "broken", "here");
    }
    // Both hooks ended with their block, so this line is only printed.
    Console::Write(ConsoleType::Error, "later");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "broken\nhere\ndeaf\necho\nlater\n");
    EXPECT_EQ(heard, "broken at here");
    EXPECT_THAT(Console::CallStack(), testing::HasSubstr("test_platform"));
}

struct SettingsStoreTest : testing::Test {
    SettingsStoreTest() {
        // The store is a single instance, so values of an earlier test may still be in it. It is
        // released before the folder changes because Release writes what is pending, which belongs
        // in the old folder.
        store.Release();
        SetPersistentFolder(folder.path);
    }
    ~SettingsStoreTest() override {
        // Runs before the members are destroyed, so the temporary folder is still there for a last
        // write.
        store.Release();
        SetPersistentFolder(".");
    }

    TempFolder folder;
    std::string file = folder.path + "/settings.txt";
    SettingsStore& store = SettingsStore::Instance();
};

TEST_F(SettingsStoreTest, KeepsNumbersExactlyBetweenRuns) {
    store.SetFloat("volume", 1.0f / 3);
    store.SetInt("rate", -60);
    store.Set("name", "12 monkeys");
    // Release drops what is in memory, so the values below come from the file, as they would in
    // the next run. A third has no exact decimal form, yet it must return as the same float.
    store.Release();
    EXPECT_EQ(store.GetFloat("volume"), 1.0f / 3);
    EXPECT_EQ(store.GetInt("rate"), -60);
    // "12 monkeys" begins with a number but isn't one, so the fallback is returned and not 12.
    EXPECT_EQ(store.GetInt("name", 7), 7);
    EXPECT_EQ(store.GetFloat("missing", 0.5f), 0.5f);
    EXPECT_TRUE(store.Has("name") && !store.Has("missing"));
}

TEST_F(SettingsStoreTest, WritesAValueThatKeepsChangingOnceItRests) {
    const auto frames = [this](int count) {
        while (count-- > 0) {
            FrameTime::realtimeSinceStartup += 0.1;
            store.Update();
        }
    };
    const auto isWritten = [this] { return IsFile(file); };
    for (int step = 0; step < 20; ++step) {
        // The value changes in each of 20 frames, for 2 seconds in all, and each change puts the
        // write off. Reading it gives 19 at once, and after 5 quiet frames, half a second, the
        // file is there.
        store.SetIntSoon("volume", step);
        frames(1);
    }
    EXPECT_FALSE(isWritten());
    EXPECT_EQ(store.GetInt("volume"), 19);
    frames(5);
    EXPECT_TRUE(isWritten());

    store.SetIntSoon("volume", 7);
    // Release doesn't wait for the value to rest but writes it, so it can be read back.
    store.Release();
    EXPECT_EQ(store.GetInt("volume"), 7);
}

TEST_F(SettingsStoreTest, TriesAFailedWriteAgain) {
    MakeFolder(file + ".new/in the way");
    EXPECT_FALSE(store.Set("name", "Ann"));
    DeleteTree(file + ".new");
    // The obstacle is gone, but a failed write isn't repeated in the very next frame, only after a
    // pause that 60 seconds are enough for.
    store.Update();
    EXPECT_FALSE(IsFile(file)) << "each try that fails adds to the log";
    FrameTime::realtimeSinceStartup += 60;
    store.Update();
    EXPECT_TRUE(IsFile(file));
}

TEST_F(SettingsStoreTest, LeavesAFileAloneThatItCantRead) {
    std::filesystem::create_symlink(file, file);  // reading it fails, and a rename would replace it
    EXPECT_FALSE(store.Set("name", "Ann"));
    // The value still holds for this run, although Set said that it wasn't saved.
    EXPECT_EQ(store.Get("name"), "Ann");
    EXPECT_TRUE(std::filesystem::is_symlink(file));
}
