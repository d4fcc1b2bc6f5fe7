// A three-a-side match as a player has it: with views, scripts and the HUD. The computer soon takes over his hero.

#include <benchmark/benchmark.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <fstream>

#include "base/settings.h"
#include "engine/render/graphics.h"
#include "support/app/played_match.h"
#include "support/engine/stage.h"

using namespace VoEngine;

namespace {

void KickOffThreeASide(PlayedMatch& game, int64_t pitch) {
    GlobalConfig::Instance().UseAI = true;
    game.Do(Format("pitch = {0}", pitch) + R"(
        local match = CustomDungeon()
        local heroes = {}
        for id = 1, 6 do
            local hero = CustomDungeon.HeroData()
            hero.nHeroID, hero.HeroAiID, hero.bIsTeam = id, id, id % 2 == 1
            heroes[id] = hero
        end
        match.nDungeonID, match.HeroDataList = pitch, heroes
        Util.CreateLocalDungeon(match))");
    game.KickOff();
}

// The milliseconds of each of so many frames, sorted.
template <class Frame>
std::vector<double> TimesOfFrames(int count, Frame frame) {
    std::vector<double> times;
    while (count-- > 0) {
        const auto start = std::chrono::steady_clock::now();
        frame();
        times.push_back(std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count());
    }
    std::ranges::sort(times);
    return times;
}

void TellOfFrames(benchmark::State& state, const std::vector<double>& times) {
    state.counters["median_ms"] = times[times.size() / 2];
    state.counters["p99_ms"] = times[times.size() * 99 / 100];
}

double ResidentMegabytes() {
    double allPages = 0, residentPages = 0;
    std::ifstream("/proc/self/statm") >> allPages >> residentPages;
    return residentPages * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

// All but the graphics driver's share: the frame, and the sorted draws of each camera.
void OwnWorkOfAFrame(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) {
        PlayedMatch game;
        KickOffThreeASide(game, state.range(0));
        TellOfFrames(
            state, TimesOfFrames(1800, [&] {
                game.Frames();
                TheGraphics().Cameras().ForEach([](const Camera& camera) { TheGraphics().DrawsOf(camera.GetView()); });
                TheGraphics().DrawsOf(TheGraphics().ScreenView());
            }));
    }
}
BENCHMARK(OwnWorkOfAFrame)->ArgName("pitch")->DenseRange(1, 3)->Iterations(1)->Unit(benchmark::kSecond);

// Drawn in software at 1280 by 720. Reading the picture back waits for the frame.
void DrawnFrame(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) {
        PlayedMatch game;
        KickOffThreeASide(game, state.range(0));
        Stage::StartDrawing();
        uint32_t mostDraws = 0;
        TellOfFrames(state, TimesOfFrames(600, [&] {
                         game.Frames();
                         TheGraphics().ReadScreen();
                         mostDraws = std::max(mostDraws, TheGraphics().DrawCalls());
                     }));
        state.counters["most_draws"] = mostDraws;
        state.counters["MB"] = ResidentMegabytes();
    }
}
BENCHMARK(DrawnFrame)->ArgName("pitch")->DenseRange(1, 3)->Iterations(1)->Unit(benchmark::kSecond);

// Each match is played to its result, without drawing. Run it alone: it counts the whole process.
void MemoryOverTwentyMatches(benchmark::State& state) {
    for ([[maybe_unused]] auto _ : state) {
        PlayedMatch game;
        for (int match = 1; match <= 20; ++match) {
            KickOffThreeASide(game, match % 3 + 1);
            game.AwaitShown("UIMatchResult", 3600);
            game.Run(1);
            game.Press("Return");
            game.Await("the end", [&] { return game.TimesOver() == match; });
            if (match % 5 == 0) state.counters[Format("MB_after_{0}", match)] = ResidentMegabytes();
        }
    }
}
BENCHMARK(MemoryOverTwentyMatches)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
