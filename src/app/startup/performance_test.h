#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "engine/render/camera.h"

namespace VoApp {

// Decides once for each installation whether the device gets the good effects. For 11 frames it draws a mesh out of
// sight as often as it can. The score is draws per millisecond, and must exceed fPerformanceTestAndroidScore. It stands
// on the camera's object, and is enabled only while it measures.
//
// Settings: mesh, material.
class PerformanceTestMono final : public VoEngine::Component, public VoEngine::IAfterCamera {
public:
    struct Cost {
        int32_t draws = 0;
        int64_t milliseconds = 0;
    };

    // With bSet the result becomes the effect quality, and the test runs only the first time. When it doesn't or can't
    // run, the stored quality is applied. Either way (Scp, PerformanceTestDone) is fired.
    void StartTest(bool bSet);

    // Draws one frame's batches. drawBatch draws one, and returns the milliseconds that all batches so far have taken.
    // These totals are summed, so early batches count again and again: the table's score is tuned to that.
    static Cost MeasureFrame(const std::function<int64_t()>& drawBatch);

    void Declare(VoEngine::Settings& settings) override;

    std::shared_ptr<VoEngine::Mesh> mesh;
    std::shared_ptr<VoEngine::Material> material;

private:
    void OnWake() override { SetEnabled(false); }
    void OnAfterCamera() override;
    bool CanDraw() const;
    void EndTest();

    int32_t m_nTotalDrawTimes = 0;
    int64_t m_nTotalDrawMilliseconds = 0;
    int32_t m_nFrameCount = 0;
    float m_fScore = 0;
    bool m_SetValue = false;
};

}  // namespace VoApp
