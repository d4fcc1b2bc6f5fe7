#pragma once

// Starts the game on the installed content: all tables, then KyMain::MainInit and with it the scripts. When the bar is
// full the screen goes black and VersionLoadDone fires. The scripts answer with UILoginLoadDone, and Main takes over.

#include <atomic>

#include "app/version/status.h"
#include "base/events/event.h"

namespace VoApp {

class VersionStatusEnd final : public VersionStatus, VoBase::IEventSink {
public:
    VersionStatusID mID() const override { return VersionStatusID::End; }
    void Start() override;
    void End() override;
    void Update() override;
    void OnThreadRun() override;
    void OnProgressFull() override;
    void OnBlackScreen() override;

private:
    enum class VSLocalStepID {
        None,
        Scan,
        Clear,
        LoadScheme,
        UpdateVersionResPath,
        StartGame,
        WaitForScheme,
        WaitForLogin
    };

    bool OnEventExecute(VoBase::VoEventID nEventID, VoBase::VoEventType nSrcType, uint32_t,
                        const VoBase::IEventContext*) override;

    std::atomic<VSLocalStepID> m_nCurStepID = VSLocalStepID::None;
    float m_screenWaitTime = 0;
    VoBase::Subscriptions m_subscriptions;
};

}  // namespace VoApp
