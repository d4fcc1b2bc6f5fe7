/*
 * Steps registered items once per Update and checks what happens when they join, leave, fail or
 * are destroyed meanwhile. Push gives an item a rising mKyU_ID, and 0 means it is not registered.
 * Items run from the last registered to the first, and one leaves when its Update returns false.
 * Destroying an item takes it out as well, which also clears the shared singleton between the
 * tests.
 */
#include "base/update_center.h"

#include <gmock/gmock.h>

#include <functional>
#include <stdexcept>
#include <string>

#include "support/temp_folder.h"

using namespace VoBase;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Notes its name when stepped, then lets the callback decide whether it stays; without a callback
// it does.
struct Item : IKyUpdate {
    Item(std::string itemName, std::vector<std::string>& itemSteps) : name(std::move(itemName)), steps(itemSteps) {}

    bool Update() override {
        steps.push_back(name);
        return !then || then();
    }

    std::string name;
    std::vector<std::string>& steps;
    std::function<bool()> then;
};

struct UpdateCenterTest : testing::Test {
    std::vector<std::string> Frame() {
        steps.clear();
        center.Update();
        return steps;
    }

    UpdateCenter& center = UpdateCenter::Instance();
    std::vector<std::string> steps;
    // Declared after steps, to which they hold a reference, so they are destroyed first.
    Item a{"a", steps}, b{"b", steps}, c{"c", steps};
};

}  // namespace

TEST_F(UpdateCenterTest, StepsTheLastRegisteredFirst) {
    center.Push(a);
    center.Push(b);
    EXPECT_GT(a.mKyU_ID, 0u);
    EXPECT_EQ(b.mKyU_ID, a.mKyU_ID + 1);
    // The new item joins during the walk and gets its first turn in the next frame. The check of
    // its ID avoids a second Push, which would be logged as repeated.
    b.then = [&] {
        if (c.mKyU_ID == 0) center.Push(c);
        return true;
    };
    a.then = [] { return false; };
    EXPECT_THAT(Frame(), ElementsAre("b", "a"));
    EXPECT_EQ(a.mKyU_ID, 0u);
    EXPECT_THAT(Frame(), ElementsAre("c", "b"));

    LogCapture log;
    center.Push(b, "twice");
    EXPECT_THAT(log.Text(), HasSubstr("UpdateCenter::Push this update repeated, twice"));
}

TEST_F(UpdateCenterTest, ComesBackInTheFrameItLeft) {
    center.Push(a);
    center.Push(b);
    center.Pop(a);
    center.Pop(b);
    center.Push(a);
    // It left and came back before the frame, yet it is stepped once, not twice.
    EXPECT_THAT(Frame(), ElementsAre("a"));
    EXPECT_THAT(Frame(), ElementsAre("a"));
    EXPECT_EQ(b.mKyU_ID, 0u);
}

TEST_F(UpdateCenterTest, AFailureStopsNobodyElse) {
    center.Push(a);
    center.Push(b);
    center.Push(c);
    b.then = []() -> bool { throw std::runtime_error("broken"); };
    LogCapture log;
    EXPECT_THAT(Frame(), ElementsAre("c", "b", "a"));
    EXPECT_THAT(log.Text(), HasSubstr("Main::Update Exception=broken\n"));
    // A throw, unlike a false, does not take the item out.
    EXPECT_THAT(Frame(), ElementsAre("c", "b", "a"));
}

TEST_F(UpdateCenterTest, ItemsMayDieWhileTheListIsWalked) {
    center.Push(a);
    auto early = std::make_unique<Item>("early", steps);
    center.Push(*early);
    center.Push(b);
    auto late = std::make_unique<Item>("late", steps);
    center.Push(*late);
    // By now late has had its turn and early has not, so the walk has to cope with losing an item
    // on either side.
    b.then = [&] {
        early.reset();
        late.reset();
        return false;
    };
    EXPECT_THAT(Frame(), ElementsAre("late", "b", "a"));
    EXPECT_THAT(Frame(), ElementsAre("a"));
}

TEST_F(UpdateCenterTest, MayBeRetiredWhileItRuns) {
    struct Counted : Item {
        Counted(std::vector<std::string>& itemSteps, int& itemsAlive) : Item("counted", itemSteps), alive(itemsAlive) {
            ++alive;
        }
        ~Counted() override { --alive; }
        int& alive;
    };
    int alive = 0;
    auto running = std::make_unique<Counted>(steps, alive);
    Counted& item = *running;
    center.Push(item);
    item.then = [&] {
        // The centre takes ownership but must not destroy the item yet, because this very callback
        // is a member of it.
        center.Retire(std::move(running));
        EXPECT_EQ(alive, 1);
        return true;
    };
    EXPECT_THAT(Frame(), ElementsAre("counted"));
    // Freed by the end of Update; the true returned above did not keep it registered.
    EXPECT_EQ(alive, 0);
    EXPECT_THAT(Frame(), IsEmpty());
}
