/*
 * Times whole engine frames, and the making and destroying of one object tree, each on a Stage of
 * its own. The three frame benchmarks set up their scene first and then hand a lambda to
 * MeasureFrames, which warms up, times the rounds and counts allocations. Two of these lambdas go
 * through FrameWithoutDriver, while the drawing one reads the screen back instead.
 */
#include <benchmark/benchmark.h>

#include "engine/render/graphics.h"
#include "engine/render/mesh_renderer.h"
#include "engine/ui/canvas/image.h"
#include "support/engine/allocations.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;

// A whole frame, and the sorted draws of its views: all but the driver's work.
void FrameWithoutDriver(Stage& stage) {
    stage.Frames();
    // A scene may have no main camera, in which case just the screen's own view is sorted.
    if (const Camera* camera = Camera::Main())
        benchmark::DoNotOptimize(TheGraphics().DrawsOf(camera->GetView()).size());
    benchmark::DoNotOptimize(TheGraphics().DrawsOf(TheGraphics().ScreenView()).size());
}

template <class Frame>
void MeasureFrames(benchmark::State& state, Frame frame) {
    // Two frames run before the count is read and the clock starts, so that first-time work falls
    // outside both the time and the allocations.
    frame();
    frame();
    const size_t before = AllocationCount();
    for ([[maybe_unused]] auto round : state)
        frame();
    // kAvgIterations divides by the rounds: 600 allocations in 200 rounds show as 3.
    state.counters["allocations"] = {static_cast<double>(AllocationCount() - before),
                                     benchmark::Counter::kAvgIterations};
}

class Circler final : public Component {
    void OnFrame() override {
        // Both steps scale with deltaTime, so the path follows the time passed and not the number
        // of frames.
        Object().Rotate({0, 90 * FrameTime::deltaTime, 0});
        Object().SetPosition(Object().Position() + Object().Forward() * FrameTime::deltaTime);
    }
};

void FrameOf2000MovingObjects(benchmark::State& state) {
    Stage stage;
    stage.OpenYard();
    for (int count = 0; count < 2000; ++count) {
        SceneObject& ball = stage.scene.Instantiate(*stage.scene.Find("Ball"));
        ball.SetPosition(Chance::InUnitBall() * 3);
        ball.Add<Circler>();
    }
    MeasureFrames(state, [&] { FrameWithoutDriver(stage); });
}
BENCHMARK(FrameOf2000MovingObjects)->Unit(benchmark::kMicrosecond);

void FrameOf500Controls(benchmark::State& state) {
    Stage stage;
    // The files refer to each other by name: Cell shows Round, which in turn borders Disc.
    stage.assets.files = {
        {"Disc.svg", R"(<svg width="32" height="32"><circle cx="16" cy="16" r="16"/></svg>)"},
        {"Round.sprite", R"(<Sprite picture="Disc" border="15"/>)"},
        {"Cell.object", R"(<Object><Rectangle/><Image sprite="Round"/><Button/></Object>)"},
    };
    // With 25 cells to a row, 500 controls fill 20 rows, which is 25 * 48 = 1200 wide and 20 * 34
    // = 680 high.
    SceneObject& screen = stage.Make(R"(<Object><Canvas/><GridLayout count="25" cellSize="48 34"/></Object>)");
    for (int count = 0; count < 500; ++count)
        stage.scene.Instantiate(*stage.assets.Load<Template>("Cell"), &screen);
    // Fetched once, after the cells exist and outside the timed frames.
    Image& changing = *screen.Child(250)->Get<Image>();
    MeasureFrames(state, [&] {
        // Argument 0 leaves the screen as it was, so the gap between the two results is the price
        // of one changed image among 500.
        if (state.range(0) > 0) changing.SetAlpha(Chance::Between(0.5f, 1));
        FrameWithoutDriver(stage);
    });
}
BENCHMARK(FrameOf500Controls)->ArgName("changing")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

// A figure of seven objects and fourteen shapes.
void InstantiatingAndDestroyingAFigure(benchmark::State& state) {
    Stage stage;
    stage.OpenYard();
    const std::shared_ptr<Template> player = stage.engine.FindAsset<Template>("Player");
    for ([[maybe_unused]] auto round : state) {
        // Freeing belongs to the round: it is part of the cost, and destroyed figures would
        // otherwise pile up from round to round.
        stage.scene.Instantiate(*player).DestroyNow();
        stage.scene.FreeDestroyed();
    }
}
BENCHMARK(InstantiatingAndDestroyingAFigure)->Unit(benchmark::kMicrosecond);

// With the driver, at 1280 by 720. Reading a pixel back waits for the frame.
void DrawingTheYard(benchmark::State& state) {
    Stage stage;
    stage.OpenYard();
    stage.StartDrawing();
    // Set before MeasureFrames, so that the warm-up frames already draw in the mode to be
    // measured.
    Camera::Main()->mAntiAliasing = state.range(0) > 0;
    MeasureFrames(state, [&] {
        stage.Frames();
        benchmark::DoNotOptimize(TheGraphics().ReadScreen().At(0, 0));
    });
}
// Waiting for the driver takes little processor time of this thread, so the wall clock decides.
BENCHMARK(DrawingTheYard)->ArgName("antiAliasing")->Arg(0)->Arg(1)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
