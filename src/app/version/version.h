#pragma once

// The component that starts the client. It runs the version check (VersionCenter) and does for its states what needs a
// component: loading, downloading and the black screen. When the login screen is up, it activates the object mMain and
// destroys its own. Settings: mMain.

#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

#include "engine/scene/object.h"
#include "platform/http.h"

namespace VoApp {

class VersionStatus;

// Bundles hold scripts, so nobody on the way may be able to change them: only https is safe, or a server on this
// machine.
bool IsSafeUpdateAddress(std::string_view url);

class Version : public VoEngine::Component {
public:
    // The state hears of the outcome through OnAssetsLoadDone or OnLoadError.
    void LoadAssets(VersionStatus& status, const std::string& path);
    // The state hears of the outcome through OnWebRequestDone or OnLoadError. There is one download at a time. It fails
    // on an unsafe address unless the settings allow http, beyond maxBytes, and after 30 seconds without a byte.
    void DownloadAssets(VersionStatus& status, const std::string& url, size_t maxBytes);
    bool IsDownloading() const { return m_CurWebRequest != nullptr; }
    void StopLoading();  // no state is called back any more, not by the black screen either

    void ShowBlackScreen(VersionStatus& status);
    void HideBlackScreen();

    void HandOver();
    // Puts the reason into the log and a message on the screen.
    void TellFailure(const std::string& reason);
    // Tells it, and ends the start-up for good.
    void Fail(const std::string& reason);

    // Tests put something else in the place of these three. The first two are KyMain's.
    virtual void VersionInit();
    virtual void MainInit();
    virtual bool IsOnLocalNetwork() const;

    void Declare(VoEngine::Settings& settings) override;

    VoEngine::Handle<VoEngine::SceneObject> mMain;
    std::string mFailure;  // what the player has been told

private:
    void OnStart() override;
    void OnFrame() override;
    void OnOverlay(VoEngine::Overlay& overlay) override;
    void OnQuit() override;
    void OnDestroy() override;

    static VoBase::Task InnerLoadAssets(VersionStatus& status, std::string path);
    VoBase::Task InnerDownloadAssets(VersionStatus& status, std::string url, size_t maxBytes);
    void DownloadUpdate();
    bool HasHandedOver() const { return mMain && mMain->IsActive(); }

    std::unique_ptr<VoBase::HttpRequest> m_CurWebRequest;
    VersionStatus* m_CurDownloadVS = nullptr;
    VoEngine::Handle<VoEngine::SceneObject> m_FTObj;  // has the fade
    bool m_drawsFailure = false;                      // there is no loading screen to show it
};

}  // namespace VoApp
