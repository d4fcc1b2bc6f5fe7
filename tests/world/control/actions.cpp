/*
 * Pins down when AIActionManager enters, asks, steps and exits its actions. Probes write each such
 * call as a short mark into the fixture's log, and the tests compare the marks that an add, a
 * tick, a stop or a reset leaves behind. Told empties the log, so a comparison sees only what came
 * since the last one.
 */
#include "world/control/actions.h"

#include <gtest/gtest.h>

#include <functional>
#include <utility>

namespace VoWorld {
namespace {

// Writes down what happens to it.
struct Probe final : AIActionOf<AIActionID::Idle> {
    Probe(std::string& log, char name) : log(log), name(name) {}

    void Enter() override { log += {name, '+', ' '}; }
    void Exit() override { log += {name, '-', ' '}; }
    bool OnActionAdd(const AIAction&) override {
        log += {name, '?', ' '};
        mNeedExit = isYielding;
        return !isRefusing;
    }
    bool LS_Update(uint32_t) override {
        log += {name, ' '};
        if (onStep) onStep();
        return true;
    }

    std::string& log;
    char name;
    bool isYielding = false;
    bool isRefusing = false;
    std::function<void()> onStep;
    void AddTo(StateDigest&) const override {}
};

struct ActionsTest : ::testing::Test {
    // The manager holds the action from here on, so the reference is good only as long as it keeps
    // it. Flags set through it come after AddAction.
    Probe& Add(char name) {
        auto action = std::make_shared<Probe>(log, name);
        Probe& probe = *action;
        actions.AddAction(std::move(action));
        return probe;
    }
    std::string Told() { return std::exchange(log, {}); }
    std::string Tick() {
        actions.Update(50);
        return Told();
    }

    std::string log;
    AIActionManager actions;
};

TEST_F(ActionsTest, EnterAreSteppedAndLeave) {
    Probe& a = Add('a');
    EXPECT_EQ(Told() + Tick(), "a+ ");
    a.onStep = [&] {
        a.onStep = nullptr;
        Add('b');
    };
    EXPECT_EQ(Tick(), "a a? ") << "an action that comes meanwhile waits for the next tick";
    EXPECT_EQ(Tick(), "a b+ ");
    actions.ClearAction(AIActionID::Idle);
    EXPECT_TRUE(actions.HasAction(AIActionID::Idle)) << "until the tick";
    EXPECT_EQ(Tick(), "a- b- ");
    EXPECT_FALSE(actions.HasAction(AIActionID::Idle));
}

TEST_F(ActionsTest, ThoseThatRunDecideWhoJoins) {
    Add('a').isYielding = true;
    Add('b').isRefusing = true;
    Add('c');
    Tick();
    Add('d');
    EXPECT_EQ(Told(), "b? ") << "a leaves already";
    Add('e');
    EXPECT_EQ(Told(), "b? ");
    // The missing c, d and e are the point: b refused all three. And a, having yielded, exits
    // without a step.
    EXPECT_EQ(Tick(), "a- b ");
}

TEST_F(ActionsTest, AStopExitsOnlyWhoEnteredAndAResetAll) {
    Probe& a = Add('a');
    Tick();
    Probe& b = Add('b');
    Add('c');
    Told();
    actions.StopAction(a);
    actions.StopAction(b);
    EXPECT_EQ(Told(), "a- ");
    actions.Reset();
    // No tick came after c was added, so it never entered, yet a reset calls its Exit. An Exit
    // can't take for granted that Enter ran.
    EXPECT_EQ(Told() + Tick(), "c- ");
}

}  // namespace
}  // namespace VoWorld
