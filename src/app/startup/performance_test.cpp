#include "app/startup/performance_test.h"

#include <chrono>

#include "app/startup/effect_quality.h"
#include "base/events/event_catalogue.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "engine/assets/settings.h"
#include "engine/render/graphics.h"
#include "engine/scene/object.h"
#include "platform/settings_store.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"

namespace VoApp {

using namespace VoEngine;

namespace {

constexpr auto performanceTestKey = "PerformanceTestKey";
constexpr int32_t measuredFrames = 11;
constexpr int32_t drawsPerBatch = 100;
constexpr int32_t mostBatchesPerFrame = 1000;
constexpr int64_t measuredMillisecondsPerFrame = 16;

void FirePerformanceTestDone() {
    KyUtil::FireExecute(VoEventID::Scp, VoEventType::PerformanceTestDone, 0);
}

}  // namespace

void PerformanceTestMono::Declare(Settings& settings) {
    settings.Add("mesh", mesh);
    settings.Add("material", material);
}

void PerformanceTestMono::StartTest(bool bSet) {
    m_SetValue = bSet;
    if (!CanDraw() || (bSet && SettingsStore::Instance().GetInt(performanceTestKey) > 0)) {
        EffectQuality::Load();
        FirePerformanceTestDone();
        return;
    }
    // The key is stored first, so that a test that brings the device down is not repeated at every start.
    if (bSet) SettingsStore::Instance().SetInt(performanceTestKey, 1);
    m_fScore = 0;
    m_nTotalDrawTimes = 0;
    m_nTotalDrawMilliseconds = 0;
    m_nFrameCount = 0;
    SetEnabled(true);
}

// Without a device or a running camera OnAfterCamera is never called, and the test would never end.
bool PerformanceTestMono::CanDraw() const {
    const Camera* camera = Object().Get<Camera>();
    return mesh && material && camera && camera->IsRunning() && TheGraphics().HasDevice();
}

PerformanceTestMono::Cost PerformanceTestMono::MeasureFrame(const std::function<int64_t()>& drawBatch) {
    Cost cost;
    for (int32_t batch = 0; batch < mostBatchesPerFrame && cost.milliseconds <= measuredMillisecondsPerFrame; ++batch) {
        cost.milliseconds += drawBatch();
        cost.draws += drawsPerBatch;
    }
    return cost;
}

void PerformanceTestMono::OnAfterCamera() {
    // A batch takes less than a millisecond, so Stopwatch, which starts at a whole one, is too coarse.
    using namespace std::chrono;
    const auto start = steady_clock::now();
    const Cost cost = MeasureFrame([&] {
        for (int32_t draw = 0; draw < drawsPerBatch; ++draw)
            TheGraphics().DrawNow(*mesh, *material, 0, {0, 0, -10000}, FromEuler({}));
        return duration_cast<milliseconds>(steady_clock::now() - start).count();
    });
    m_nTotalDrawTimes += cost.draws;
    m_nTotalDrawMilliseconds += cost.milliseconds;
    m_fScore = static_cast<float>(m_nTotalDrawTimes) / static_cast<float>(m_nTotalDrawMilliseconds);  // may be infinite
    if (++m_nFrameCount >= measuredFrames) EndTest();
}

void PerformanceTestMono::EndTest() {
    SetEnabled(false);
    if (m_SetValue)
        EffectQuality::Store(m_fScore >
                             VoScheme::Scp<VoScheme::SchemeClient>().mScpClient.fPerformanceTestAndroidScore);
    FirePerformanceTestDone();
    TRACE::LogInfo("设备评分：{0}", m_fScore);
}

}  // namespace VoApp
