#include <gmock/gmock.h>

#include <cstdlib>
#include <ctime>
#include <stdexcept>
#include <string>

#include "platform/clock.h"
#include "platform/console.h"
#include "platform/settings_store.h"
#include "support/temp_folder.h"

using namespace VoBase;

TEST(Clock, LocalTimeAndStopwatchFollowTheTurnedClock) {
    setenv("TZ", "EAST-2", 1);
    tzset();
    TurnedClock clock;
    clock.mUtc = 1'704'059'999'000;  // two hours and a second before 2024
    const Stopwatch watch;
    EXPECT_EQ(Clock::Local(), (CivilTime{2023, 12, 31, 23, 59, 59}));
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
        const ConsoleHook failing([](auto, auto, auto) { throw std::runtime_error("deaf"); });
        const ConsoleHook hook([&](std::string_view text, std::string_view stack, ConsoleType type) {
            if (type == ConsoleType::Error) heard.append(text).append(" at ").append(stack);
            Console::Write(ConsoleType::Error, "echo");
        });
        Console::Write(ConsoleType::Error, "broken", "here");
    }
    Console::Write(ConsoleType::Error, "later");
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "broken\nhere\ndeaf\necho\nlater\n");
    EXPECT_EQ(heard, "broken at here");
    EXPECT_THAT(Console::CallStack(), testing::HasSubstr("test_platform"));
}

TEST(SettingsStore, KeepsNumbersExactlyBetweenRuns) {
    TempFolder folder;
    SetPersistentFolder(folder.path);
    SettingsStore& store = SettingsStore::Instance();
    store.Release();
    store.SetFloat("volume", 1.0f / 3);
    store.SetInt("rate", -60);
    store.Set("name", "12 monkeys");
    store.Release();
    EXPECT_EQ(store.GetFloat("volume"), 1.0f / 3);
    EXPECT_EQ(store.GetInt("rate"), -60);
    EXPECT_EQ(store.GetInt("name", 7), 7);
    EXPECT_EQ(store.GetFloat("missing", 0.5f), 0.5f);
    EXPECT_TRUE(store.Has("name") && !store.Has("missing"));
    store.Release();
    SetPersistentFolder(".");
}
