// The start of the client, and calls from its scripts.

#include <benchmark/benchmark.h>

#include "engine/main_loop.h"
#include "engine/render/device/window.h"
#include "engine/scene/scene.h"
#include "engine/ui/controls/buttons.h"
#include "support/app/script_bench.h"
#include "support/app/whole_client.h"
#include "support/engine/stage.h"

using namespace VoEngine;

namespace {

// The loop of the script is part of the time.
void ScriptCall(benchmark::State& state, const std::string& call) {
    constexpr int callsInARound = 10'000;
    const Stage stage;
    ScriptBench scripts;
    scripts.Run(
        Format("object = Scene.Create('a') function Round() for i = 1, {0} do {1} end end", callsInARound, call));
    const auto round = scripts.state.FindFunction("Round");
    while (state.KeepRunningBatch(callsInARound))
        round->CallWith({});
}
BENCHMARK_CAPTURE(ScriptCall, Static, "Util.IsInDungeon()");
BENCHMARK_CAPTURE(ScriptCall, Method, "object:Child(i)");
BENCHMARK_CAPTURE(ScriptCall, Property, "local count = object.childCount");

// Ends RunUntilQuit once it is true.
struct QuitWhen final : Component {
    std::function<bool()> isReached;
    void OnFrame() override {
        if (isReached()) Engine::Instance().Quit();
    }
};

// By the real clock, with the stand-in and with drawing in software.
void RunUntil(const std::function<bool()>& isReached) {
    SceneObject& watcher = TheScene().Create("Watcher");
    watcher.KeepAcrossScenes();
    watcher.Add<QuitWhen>().isReached = isReached;
    RunUntilQuit(Stage::OffscreenWindow());
}

void StartToLoginScreen(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) {
        const WholeClient client;
        RunUntil([] {
            const SceneObject* play = TheScene().FindFromRoot("UIRoot/UILogin/Form/Play");
            return play && play->Get<Button>()->IsUsable() && !TheScene().FindFromRoot("BlackScreen");
        });
    }
}
BENCHMARK(StartToLoginScreen)->UseRealTime()->Unit(benchmark::kSecond)->Iterations(1);

// From the click on Play to the fly-through over the pitch, three a side.
void PlayToPitch(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) {
        state.PauseTiming();
        WholeClient client;
        client.LogIn("Ada");
        client.AwaitShown("UILobby/Menu/Play");
        client.Run(2);
        state.ResumeTiming();
        client.Click("UILobby/Menu/Play");
        RunUntil([&] { return client.Shown("UIHud") && !client.Shown("UIMatchLoading"); });
    }
}
BENCHMARK(PlayToPitch)->UseRealTime()->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
