#pragma once

#include <cstdint>

#include "base/settings.h"
#include "engine/scene/component.h"

namespace VoApp {

// Drives the client's services from the login screen on, and releases them when the client quits. Its object, "Main",
// is inactive until the component Version hands over. It has no settings.
class Main final : public VoEngine::Component {
private:
    void OnStart() override;
    void OnFixedStep() override;
    void OnFrame() override;
    void OnFocus(bool hasFocus) override;
    void OnPause(bool isPaused) override;
    void OnQuit() override;
    void OnDestroy() override;
    // What the match does in a frame is shown in that same frame.
    int FrameOrder() const override { return -1; }

    void SampleFrameRate();

    bool m_isFocus = false;
    int32_t m_nFrames = 0;
    double m_fLastCheckTime = 0;
};

// Puts the start scene's values into GlobalConfig; templates name it <GlobalConfig>. Settings: UseAI, IsFollowPlayer,
// ResReleaseTimeOut, ResReleaseCleanMinCount, RecastUnit, AIGridUnit, ShowRealShootWay, FXQualityGood,
// ReadClientURLFile, CLIENT_DEFAULT_KEY, CipherStartI, CipherStartJ.
class GlobalConfigSettings final : public VoEngine::Component {
public:
    void Declare(VoEngine::Settings& settings) override;

private:
    void OnWake() override;

    VoBase::GlobalConfig m_values;
};

}  // namespace VoApp
