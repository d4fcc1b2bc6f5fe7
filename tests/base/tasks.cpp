/*
 * Runs coroutines through KyCoroutineManager and checks when they go on and when their frames are
 * destroyed. StartCoroutine runs a task to its first wait, and a call of Update then stands for
 * one frame. Progress shows in the shared text steps; lifetime shows in the use count of a token
 * that a Hold task keeps as a parameter in its frame, so a falling count means a destroyed frame.
 */
#include "base/tasks.h"

#include <gmock/gmock.h>

#include <functional>
#include <memory>
#include <stdexcept>
#include <string>

#include "support/temp_folder.h"

using namespace VoBase;
using testing::HasSubstr;

namespace {

struct TasksTest : testing::Test {
    TasksTest() { host.Create(); }
    ~TasksTest() override { host.Release(); }

    KyCoroutineManager& host = KyCoroutineManager::Instance();
    std::string steps;
};

// Adds its name once per frame and a dot at the end. The text is held by reference, so it must
// outlive the task.
Task Count(std::string& steps, char name, int frames) {
    for (int i = 0; i < frames; ++i) {
        steps += name;
        co_await NextFrame{};
    }
    steps += '.';
}

// Holds its token as long as its frame stands.
Task Hold(std::shared_ptr<int> /*token*/, std::function<void()> eachFrame = [] {}) {
    while (true) {
        co_await NextFrame{};
        eachFrame();
    }
}

}  // namespace

TEST_F(TasksTest, GoOnFromFrameToFrame) {
    host.StartCoroutine(KyCoroutineID::Start, Count(steps, 'a', 2));
    host.StartCoroutine(KyCoroutineID::UI1, Count(steps, 'b', 1));
    EXPECT_EQ(steps, "ab");
    host.Update();
    // The first task takes its second step while the other, already out of frames, adds its dot.
    EXPECT_EQ(steps, "aba.");
    host.Update();
    host.Update();
    EXPECT_EQ(steps, "aba..");
}

TEST_F(TasksTest, WaitUntilSomethingIsDone) {
    bool isLoaded = false;
    // The lambda captures nothing and gets all by parameter, because a coroutine's frame keeps its
    // parameters but not the closure it came from.
    const auto load = [](const bool& done, std::string& log) -> Task {
        co_await Until{[&] { return done; }};
        log += "loaded";
        // Already true by now, so it costs no further frame: both texts appear in the same Update.
        co_await Until{[&] { return done; }};
        log += ", ready";
    };
    host.StartCoroutine(KyCoroutineID::Resource1, load(isLoaded, steps));
    host.Update();
    EXPECT_EQ(steps, "");
    isLoaded = true;
    host.Update();
    EXPECT_EQ(steps, "loaded, ready");
}

TEST_F(TasksTest, StopByNumberChannelOrAll) {
    const auto token = std::make_shared<int>();
    const uint32_t first = host.StartCoroutine(KyCoroutineID::UI1, Hold(token));
    host.StartCoroutine(KyCoroutineID::UI1, Hold(token));
    host.StartCoroutine(KyCoroutineID::UI1, Hold(token));
    host.StartCoroutine(KyCoroutineID::Resource1, Hold(token));
    host.StartCoroutine(KyCoroutineID::Resource4, Hold(token));
    // The number belongs to UI1, so asking for it on UI2 stops nothing: five tasks and the test's
    // own pointer make 6.
    host.StopCoroutine(KyCoroutineID::UI2, first);
    EXPECT_EQ(token.use_count(), 6);
    host.StopCoroutine(KyCoroutineID::UI1, first);
    EXPECT_EQ(token.use_count(), 5);
    host.StopAllCoroutines(KyCoroutineID::UI1);
    EXPECT_EQ(token.use_count(), 3);
    host.StopAllCoroutines();
    EXPECT_EQ(token.use_count(), 1);
}

TEST_F(TasksTest, StartAndStopOthersAndThemselves) {
    const auto token = std::make_shared<int>();
    host.StartCoroutine(KyCoroutineID::UI1, Hold(token));
    // The callback refers to the token without owning a share of it, so just the frames count.
    host.StartCoroutine(KyCoroutineID::UI2, Hold(token, [&] {
                            // Enough to move the others in memory.
                            for (int i = 0; i < 100; ++i)
                                host.StartCoroutine(KyCoroutineID::UI3, Count(steps, 'c', 1));
                            host.StopAllCoroutines();
                            EXPECT_EQ(token.use_count(), 2) << "only this one still stands, since it runs";
                        }));
    host.StartCoroutine(KyCoroutineID::UI1, Hold(token));
    host.Update();
    EXPECT_EQ(token.use_count(), 1);
    // The 100 new tasks ran to their first wait when started and were stopped right after, hence
    // no dots.
    EXPECT_EQ(steps, std::string(100, 'c'));
    host.Update();
    EXPECT_EQ(steps, std::string(100, 'c'));
}

TEST_F(TasksTest, AFailureEndsOnlyItsTask) {
    const auto token = std::make_shared<int>();
    host.StartCoroutine(KyCoroutineID::UI1, Hold(token, [] { throw std::runtime_error("no answer"); }));
    host.StartCoroutine(KyCoroutineID::UI1, Count(steps, 'a', 1));
    LogCapture log;
    host.Update();
    // The frame of the failed task is gone, and the next task on the same channel still ran.
    EXPECT_EQ(token.use_count(), 1);
    EXPECT_EQ(steps, "a.");
    // Max is no channel itself, and a refused start returns 0 instead of a number.
    EXPECT_EQ(host.StartCoroutine(KyCoroutineID::Max, Count(steps, 'x', 1)), 0u);
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("Exception=no answer"));
    EXPECT_THAT(text, HasSubstr("no such channel, id=9"));
}

TEST_F(TasksTest, WaitForAnotherTask) {
    const auto outer = [](std::string& log) -> Task {
        co_await Count(log, 'a', 0);
        co_await Count(log, 'b', 2);
        log += '!';
    };
    host.StartCoroutine(KyCoroutineID::Start, outer(steps));
    // With 0 frames the first inner task ends without waiting, so the outer one reaches b within
    // StartCoroutine.
    EXPECT_EQ(steps, ".b");
    host.Update();
    EXPECT_EQ(steps, ".bb");
    host.Update();
    // The end of the inner task and the '!' of the outer one fall into the same frame.
    EXPECT_EQ(steps, ".bb.!");
}

TEST_F(TasksTest, AnAwaitedTaskEndsWithItsWaiterAndThrowsIntoIt) {
    // The inner task is taken by value and so lives in the outer frame, which is why stopping the
    // outer task destroys both.
    const auto outer = [](Task inner, std::string& log) -> Task {
        try {
            co_await inner;
        } catch (const std::runtime_error& error) {
            log += error.what();
        }
    };
    const auto token = std::make_shared<int>();
    const uint32_t held = host.StartCoroutine(KyCoroutineID::UI1, outer(Hold(token), steps));
    host.StartCoroutine(KyCoroutineID::UI1, outer(Hold(nullptr, [] { throw std::runtime_error("lost"); }), steps));
    host.Update();
    EXPECT_EQ(steps, "lost");
    // The test's pointer and the first pair's Hold; the failure in the second pair has not touched
    // them.
    EXPECT_EQ(token.use_count(), 2);
    host.StopCoroutine(KyCoroutineID::UI1, held);
    EXPECT_EQ(token.use_count(), 1);
}
