// The start of the client, and calls from its scripts.

#include <benchmark/benchmark.h>

#include "engine/main_loop.h"
#include "engine/render/device/window.h"
#include "engine/scene/scene.h"
#include "engine/ui/controls/buttons.h"
#include "platform/settings_store.h"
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

class QuitAtLoginScreen final : public Component {
    void OnFrame() override {
        const SceneObject* play = TheScene().FindFromRoot("UIRoot/UILogin/Form/Play");
        const bool answers = play && play->Get<Button>()->IsUsable() && !TheScene().FindFromRoot("BlackScreen");
        if (answers) Engine::Instance().Quit();
    }
};

// By the real clock, with the stand-in and with drawing in software. Tables and scripts load one a frame, so the frame
// rate counts: ./play begins at 60, a phone at 30.
void StartToLoginScreen(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) {
        const WholeClient client;
        SettingsStore::Instance().SetInt("GameFrameRate", state.range(0) == 60);
        TheScene().Create("Watcher").Add<QuitAtLoginScreen>();
        RunUntilQuit(Stage::OffscreenWindow());
    }
}
BENCHMARK(StartToLoginScreen)
    ->ArgName("frame_rate")
    ->Arg(60)
    ->Arg(30)
    ->UseRealTime()
    ->Unit(benchmark::kSecond)
    ->Iterations(1);

}  // namespace
