// What a frame of a scrolling list costs with 100,000 rows, against one with 100.

#include <benchmark/benchmark.h>

#include <chrono>

#include "support/engine/stage.h"
#include "ui/kinds.h"
#include "ui/lists/chat_list.h"
#include "ui/lists/grid_list.h"

using namespace VoUI;

namespace {

// Replaces the stage's scene with one list of the given kind and fills it. The returned control
// belongs to that scene, so it must not be used after the next call, which clears the scene.
ScrollControl& MakeScrollingList(Stage& stage, bool isChat, int32_t rows) {
    stage.scene.Clear();
    const std::string list =
        isChat ? R"(<ScrollControl content="Rows"/><KyChatScrollView><Prefab mItemPrefab="Cell"/></KyChatScrollView>)"
               : R"(<KyScrollView ItemPrefab="Cell" direction="Vertical"/>)";
    SceneObject& root = stage.Make(R"(<Object><Canvas/><Object><Rectangle size="600"/><RectMask/>)" + list + R"(
        <Object name="Rows"><Rectangle/></Object><Object name="Cell" active="false"><Image/></Object></Object></Object>)");
    if (auto* chat = root.GetBelow<KyChatScrollView>()) {
        chat->InitListView(rows, [chat](int32_t) { return chat->NewListViewItem("Cell"); });
        // Starts near the middle: at row 20 of 100, or at row 49,970 of 100,000.
        chat->MovePanelToItemIndex(rows / 2 - 30, 0);
    } else {
        root.GetBelow<KyScrollView>()->RefreshCells(rows, true);
    }
    return *root.GetBelow<ScrollControl>();
}

// Scrolls over fifty rows and back.
double SecondsOfScrolling(Stage& stage, bool isChat, int32_t rows) {
    // Built before the clock starts, so that filling the list isn't in the seconds returned.
    ScrollControl& list = MakeScrollingList(stage, isChat, rows);
    const auto start = std::chrono::steady_clock::now();
    for (int frame = 0; frame < 2000; ++frame) {
        // A hundred frames of 50 go 5000 one way and the next hundred go back, so 2000 frames make
        // ten round trips.
        list.ShiftContent({0, frame % 200 < 100 ? 50.f : -50.f});
        stage.Frames();
    }
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// The result to read is long_by_short, as the benchmark's own time also holds the building of both
// lists. Near 1, a frame's cost doesn't grow with the rows; 0.5 s against 0.25 s would give 2.
void LongList(benchmark::State& state, bool isChat) {
    Stage stage;
    // Must come before the first list is made, since its markup names these components.
    stage.engine.AddComponentKinds(UIComponents());
    double shortList = 0, longList = 0;
    for ([[maybe_unused]] auto _ : state) {
        shortList += SecondsOfScrolling(stage, isChat, 100);
        longList += SecondsOfScrolling(stage, isChat, 100'000);
    }
    state.counters["long_by_short"] = longList / shortList;
}
BENCHMARK_CAPTURE(LongList, Grid, false)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LongList, Chat, true)->Unit(benchmark::kMillisecond);

}  // namespace
