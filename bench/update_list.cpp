/*
 * Times one step of the two per-frame lists, UpdateCenter with plain items and KyCoroutineManager
 * with waiting tasks. Both are filled before the clock starts.
 */
#include <benchmark/benchmark.h>

#include <memory>
#include <vector>

#include "base/tasks.h"
#include "base/update_center.h"

using namespace VoBase;

namespace {

struct Item : IKyUpdate {
    bool Update() override {
        ++steps;
        return true;
    }
    int64_t steps = 0;
};

void UpdateList(benchmark::State& state) {
    std::vector<std::unique_ptr<Item>> items;
    // The centre gets a reference, so each item has its own allocation and doesn't move when the
    // vector grows.
    for (int64_t i = 0; i < state.range(0); ++i)
        UpdateCenter::Instance().Push(*items.emplace_back(std::make_unique<Item>()));
    for (auto _ : state)
        UpdateCenter::Instance().Update();
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(UpdateList)->Arg(7)->Arg(100);

// Keeps a reference to the caller's flag, which must outlive the task.
Task Wait(const bool& done) {
    co_await Until{[&] { return done; }};
}

void WaitingTasks(benchmark::State& state) {
    KyCoroutineManager& host = KyCoroutineManager::Instance();
    host.Create();
    // Stays false, so that no task finishes and each round checks them all.
    const bool done = false;
    for (int64_t i = 0; i < state.range(0); ++i)
        host.StartCoroutine(KyCoroutineID::Resource1, Wait(done));
    for (auto _ : state)
        host.Update();
    // Releases the tasks while the flag they refer to still exists.
    host.Release();
    state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(WaitingTasks)->Arg(10)->Arg(100);

}  // namespace
