#include <benchmark/benchmark.h>

#include "base/events/event.h"

using namespace VoBase;

namespace {

struct Sink : IEventSink {
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override {
        ++calls;
        return true;
    }
    int64_t calls = 0;
};

// A match's bus with a few hundred objects that listen to their own events and some that listen to all, and one step
// with the given number of events.
void EventDispatch(benchmark::State& state) {
    constexpr uint32_t objects = 300;
    const auto events = static_cast<uint32_t>(state.range(0));
    LSEventEngine bus;
    Sink sink, listenerToAll;
    for (uint32_t id = 1; id <= objects; ++id)
        for (int type = 1; type <= 5; ++type)
            bus.Subscribe(&sink, VoEventID::Obj, static_cast<VoEventType>(type), id);
    bus.Subscribe(&listenerToAll, VoEventID::Obj, VoEventType::ObjHPChange, 0);

    uint32_t id = 0;
    for (auto _ : state) {
        for (uint32_t i = 0; i < events; ++i) {
            id = id % objects + 1;
            bus.FireExecute(VoEventID::Obj, VoEventType::ObjHPChange, id);
        }
        while (bus.Update()) {
        }
    }
    state.SetItemsProcessed(sink.calls + listenerToAll.calls);
}
BENCHMARK(EventDispatch)->Arg(0)->Arg(5)->Arg(500);

}  // namespace
