/*
 * Drives the event bus through sinks that write down every call, then compares the written calls
 * with an expected order. Firing puts an event in a queue, and a later Update delivers it, calling
 * the newest subscription of a source first. The same holds for a bus owned by a test and for the
 * engine shared by the process, which UpdateCenter steps. Many cases change the subscriptions from
 * inside a callback, since delivery has to survive that.
 */
#include "base/events/event.h"

#include <gmock/gmock.h>

#include <functional>
#include <stdexcept>
#include <string>

#include "base/events/object_records.h"
#include "support/temp_folder.h"

using namespace VoBase;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr auto group = VoEventID::Obj;
constexpr auto type = VoEventType::ObjRevive;

// Notes who was called, and then does what the test wants.
struct Sink : IEventSink {
    Sink(std::string sinkName, std::vector<std::string>& sinkCalls) : name(std::move(sinkName)), calls(sinkCalls) {}

    bool OnEventExecute(VoEventID, VoEventType, uint32_t nSrcID, const IEventContext*) override {
        // The number is the source the sink was told, not the one fired: an event of source 7
        // reaches a sink that listens to all as "a0".
        calls.push_back(name + std::to_string(nSrcID));
        // True keeps the subscription and false ends it, so a sink without an action stays
        // subscribed.
        return !then || then();
    }

    std::string name;
    std::vector<std::string>& calls;
    std::function<bool()> then;
};

// The sinks hold a reference to calls, so calls must be declared before them.
struct EventBusTest : testing::Test {
    void Fire(uint32_t source = 0, bool bFireAll = false) { bus.FireExecute(group, type, source, nullptr, bFireAll); }
    // Runs one Update and returns a copy of what was heard in it; calls from earlier updates are
    // cleared first.
    std::vector<std::string> Heard() {
        calls.clear();
        bus.Update();
        return calls;
    }

    LSEventEngine bus;
    std::vector<std::string> calls;
    Sink a{"a", calls}, b{"b", calls};
};

}  // namespace

TEST_F(EventBusTest, ReachesThoseWhoListenToTheSourceAndThenThoseWhoListenToAll) {
    EXPECT_TRUE(bus.Subscribe(&a, group, type, 7));
    EXPECT_FALSE(bus.Subscribe(&a, group, type, 7)) << "a sink is called once for an event";
    bus.Subscribe(&b, group, type, 7);
    bus.Subscribe(&a, group, type, 0);
    // Same type and source under another ID; b is never called for it, so the ID is part of what
    // an event is matched by.
    bus.Subscribe(&b, VoEventID::ObjView, type, 7);
    Fire(7, true);
    Fire(7, false);
    Fire(8, false);
    // Source 7 fired with bFireAll gives b7, a7, a0, and without it b7, a7. Source 8 without it
    // reaches nobody, and this one adds the last a0.
    Fire(0, true);
    EXPECT_THAT(calls, IsEmpty()) << "firing calls nobody";
    EXPECT_THAT(Heard(), ElementsAre("b7", "a7", "a0", "b7", "a7", "a0"));
}

TEST_F(EventBusTest, TellsWhatItUnsubscribed) {
    EXPECT_FALSE(bus.Unsubscribe(&a, group, type, 0)) << "nobody listens";
    bus.Subscribe(&a, group, type, 0);
    // The answer tells whether the event had a listener at all, not whether this sink was removed:
    // b never subscribed, yet a is still there.
    EXPECT_TRUE(bus.Unsubscribe(&b, group, type, 0)) << "somebody listens";
    EXPECT_TRUE(bus.Unsubscribe(&a, group, type, 0));
    EXPECT_FALSE(bus.Unsubscribe(&a, group, type, 0));

    LogCapture log;
    EXPECT_FALSE(bus.Subscribe(nullptr, group, type, 3));
    EXPECT_THAT(log.Text(), HasSubstr("LSEventEngine::Subscribe null == sink, event id=5, src type=11, src id=3"));
}

// Any sink of five makes any of them leave, itself too, in each way there is.
TEST_F(EventBusTest, SinksMayLeaveWhileTheyAreCalled) {
    // Three ways to leave: ending the subscription, ending it and destroying the sink, or
    // returning false from the callback. WayCount just bounds the loop.
    enum Way { Unsubscribed, Destroyed, AnswersFalse, WayCount };
    constexpr int count = 5;
    for (int actor = 0; actor < count; ++actor) {
        // Each bit of leaving stands for one sink, so the 32 values cover every group that can
        // leave together.
        for (int leaving = 0; leaving < 1 << count; ++leaving) {
            for (int way = 0; way < WayCount; ++way) {
                const auto leaves = [&](int i) { return (leaving >> i & 1) != 0; };
                // Only the actor can leave by its own answer, so groups without it have nothing to
                // test here.
                if (way == AnswersFalse && !leaves(actor)) continue;
                std::unique_ptr<Sink> sinks[count];
                // Declared after the sinks and so destroyed before them, which ends the
                // subscriptions while the sinks still exist.
                std::unique_ptr<Subscriptions> subscriptions[count];
                for (int i = 0; i < count; ++i) {
                    sinks[i] = std::make_unique<Sink>(std::string(1, static_cast<char>('a' + i)), calls);
                    subscriptions[i] = std::make_unique<Subscriptions>();
                    subscriptions[i]->Add(bus, sinks[i].get(), group, type);
                }
                sinks[actor]->then = [&, actor, way] {
                    const auto leavingSinks = leaves;  // the sink with this function may be destroyed below
                    for (int i = 0; i < count; ++i) {
                        if (!leavingSinks(i) || (way == AnswersFalse && i == actor)) continue;
                        // The subscription ends before its sink is destroyed, so the bus keeps no
                        // pointer to a dead sink. The actor is spared destruction because its own
                        // callback is still running.
                        subscriptions[i]->Clear();
                        if (way == Destroyed && i != actor) sinks[i].reset();
                    }
                    return way != AnswersFalse;
                };
                std::vector<std::string> now, later;
                for (int i = count - 1; i >= 0; --i) {
                    const std::string call = std::string(1, static_cast<char>('a' + i)) + "0";
                    // Calls run from the last sink to the first, so those from the actor upward
                    // were called before anyone left. With actor c and a and c leaving, this event
                    // gives e0 d0 c0 b0 and the next one e0 d0 b0.
                    if (i >= actor || !leaves(i)) now.push_back(call);
                    if (!leaves(i)) later.push_back(call);
                }
                Fire();
                ASSERT_EQ(Heard(), now) << actor << " of " << leaving << " in way " << way;
                // The second event checks what the first one left behind, so the actor only
                // listens now.
                if (sinks[actor]) sinks[actor]->then = nullptr;
                Fire();
                ASSERT_EQ(Heard(), later) << actor << " of " << leaving << " in way " << way;
            }
        }
    }
}

TEST_F(EventBusTest, NewSinksHearTheNextEvent) {
    bus.Subscribe(&a, group, type, 0);
    a.then = [&] {
        bus.Subscribe(&b, group, type, 0);
        // Adds 99 more subscriptions in the middle of a delivery, so whatever the bus stores them
        // in grows while it is being walked.
        for (uint32_t other = 1; other < 100; ++other)
            bus.Subscribe(&b, group, type, other);
        return true;
    };
    Fire();
    Fire();
    // The first event reaches a alone, as b joined during it. For the second, b is the newer one
    // and comes first; subscribing it again has no effect.
    EXPECT_THAT(Heard(), ElementsAre("a0", "b0", "a0"));
}

TEST_F(EventBusTest, MatchSpreadsABurstOverItsTicks) {
    bus.Subscribe(&a, group, type, 1);
    bus.Subscribe(&b, group, type, 2);
    for (int i = 0; i < 12; ++i) {
        Fire(99);  // without a listener it doesn't count
        Fire(1);
    }
    // Twelve events have a listener and ten are delivered. Update returns true while two still
    // wait, and false below once the queue is empty.
    EXPECT_TRUE(bus.Update());
    EXPECT_EQ(calls.size(), 10u);
    Fire(2);
    EXPECT_THAT(Heard(), ElementsAre("a1", "a1", "b2"));
    EXPECT_FALSE(bus.Update());

    std::vector<std::unique_ptr<Sink>> crowd;
    for (int i = 0; i < 15; ++i)
        bus.Subscribe(crowd.emplace_back(std::make_unique<Sink>("c", calls)).get(), group, type, 3);
    Fire(3);
    Fire(1);
    // The limit of ten counts calls and is checked between events: the first event makes 15 calls
    // and is finished, and the event of source 1 waits for the next update.
    EXPECT_EQ(Heard().size(), 15u) << "an event reaches all its sinks";
    EXPECT_THAT(Heard(), ElementsAre("a1"));
}

TEST_F(EventBusTest, MayBeReleasedFromInside) {
    bus.Subscribe(&a, group, type, 0);
    bus.Subscribe(&b, group, type, 0);
    b.then = [&] {
        // b is called first and empties the bus, so a misses this event and the second one is
        // dropped. The false that follows asks to remove a subscription that is already gone.
        bus.Release();
        return false;
    };
    Fire();
    Fire();
    EXPECT_THAT(Heard(), ElementsAre("b0"));
    EXPECT_FALSE(bus.Unsubscribe(&a, group, type, 0));
}

TEST_F(EventBusTest, SubscriptionsEndWithTheirOwnerOrTheirBus) {
    // Declared outside the block, so it is destroyed after match and must not reach into a bus
    // that has ended.
    Subscriptions outlivesItsBus;
    {
        LSEventEngine match;
        outlivesItsBus.Add(match, &a, group, type);
        Subscriptions owner;
        EXPECT_TRUE(owner.Add(match, &b, group, type));
        EXPECT_FALSE(owner.Add(match, &b, group, type));
    }
    {
        Subscriptions owner;
        owner.Add(bus, &a, group, type);
        owner.Add(bus, &a, group, type, 4);
    }
    // Would call a twice, for source 4 and for all, if either subscription had outlived its owner.
    Fire(4, true);
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST(EventEngine, HandsOutEverythingInTheNextFrame) {
    std::vector<std::string> calls;
    Sink a("a", calls);
    EventEngine& engine = EventEngine::Instance();
    // The engine lives on after this test, so the subscriptions must end here, before the sink
    // they point to.
    Subscriptions subscriptions;
    for (uint32_t source : {0, 1, 2})
        subscriptions.Add(engine, &a, group, type, source);
    int chain = 0;
    a.then = [&] {
        // Fired during delivery, this event joins the end of the queue, behind the 19 still
        // waiting.
        if (++chain == 1) engine.FireExecute(group, type, 2, nullptr, false);
        if (chain == 2) throw std::runtime_error("lost");
        return true;
    };
    for (int i = 0; i < 20; ++i)
        engine.FireExecute(group, type, 1, nullptr, false);

    LogCapture log;
    UpdateCenter::Instance().Update();
    // The second call throws, which ends this frame's delivery; UpdateCenter logs the exception
    // instead of passing it on.
    EXPECT_EQ(calls.size(), 2u);
    EXPECT_THAT(log.Text(), HasSubstr("Main::Update Exception=lost"));
    UpdateCenter::Instance().Update();
    // The other 18 events and the one fired inside make 19 more calls in a single frame, so the
    // limit of ten does not hold for the engine.
    EXPECT_EQ(calls.size(), 21u) << "a failed event doesn't take the others with it";
    EXPECT_EQ(calls.back(), "a2") << "fired while others wait, heard after them";
    EXPECT_EQ(engine.mKyU_ID, 0u) << "no events, no steps";
}

TEST(EventRecord, KnowsItsKind) {
    const std::shared_ptr<const IEventContext> context =
        std::make_shared<SGrabBallContext>(SGrabBallContext{.nID = 5, .isInPenalty = true});
    EXPECT_EQ(context->mContextInfo(), "SGrabBallContext");
    ASSERT_TRUE(As<SGrabBallContext>(context.get()));
    EXPECT_EQ(As<SGrabBallContext>(context.get())->nID, 5u);
    // As answers with a null pointer for a record of another kind, and takes null itself.
    EXPECT_FALSE(As<SCollisionContext>(context.get()));
    EXPECT_FALSE(As<SCollisionContext>(nullptr));
}
