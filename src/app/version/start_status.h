#pragma once

// Finds out which content is installed: the live folder's, if that is newer than the packaged content and whole, and
// else the packaged one. Then it loads the few tables that the check needs, and shows the loading screen.

#include <atomic>

#include "app/version/loading_screen.h"
#include "app/version/status.h"
#include "app/version/version_scheme.h"
#include "base/events/event.h"

namespace VoApp {

class VersionStatusStart final : public VersionStatus, VoBase::IEventSink, IVersionUICallback {
public:
    VersionStatusID mID() const override { return VersionStatusID::Start; }
    void Start() override;
    void End() override { m_subscriptions.Clear(); }
    void OnAssetsLoadDone(VoEngine::AssetBundle& bundle) override;
    void OnLoadError(const std::string& error) override;
    void Update() override;
    void OnThreadRun() override;

private:
    enum class VSLocalStepID {
        None,
        LoadPackVersion,
        LoadDownloadVersion,
        VersionInit,
        CheckDownloadMD5,
        UpdateVersionResPath,
        WaitForScreen,
    };

    bool OnEventExecute(VoBase::VoEventID, VoBase::VoEventType, uint32_t, const VoBase::IEventContext*) override;
    void OnVersionUIShow(VersionUI& ui) override;

    void GiveUpOnScreen();

    std::atomic<VSLocalStepID> m_nCurStepID = VSLocalStepID::None;
    VersionScheme m_DLScheme;  // of the live folder
    float m_screenWaitTime = 0;
    VoBase::Subscriptions m_subscriptions;
};

}  // namespace VoApp
