#include "app/version/version.h"

#include <algorithm>
#include <exception>
#include <utility>

#include "app/startup/ky_main.h"
#include "app/version/center.h"
#include "app/version/loading_screen.h"
#include "base/events/event.h"
#include "base/log.h"
#include "base/text/enum_name.h"
#include "base/update_center.h"
#include "engine/assets/settings.h"
#include "engine/engine.h"
#include "engine/machine.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/ui/overlay/overlay.h"
#include "platform/console.h"
#include "scheme/manager.h"
#include "scheme/settings/client_url.h"
#include "ui/widgets/screen_covers.h"

namespace VoApp {

using namespace VoEngine;

namespace {

constexpr const char* versionLoadRoutine = "InnerLoadAssets";
constexpr const char* versionDownloadRoutine = "InnerDownloadAssets";
constexpr double downloadSilenceSeconds = 30;
constexpr float blackScreenSpeed = 4;

// Waits for at least a frame, until the request is done or no byte has come for too long. Time in which the client was
// halted doesn't count.
Task WhileBytesCome(const HttpRequest& request) {
    uint64_t bytes = 0;
    double lastByteTime = FrameTime::realtimeSinceStartup;
    do {
        co_await NextFrame{};
        const uint64_t before = std::exchange(bytes, request.DownloadedBytes());
        if (bytes != before || FrameTime::WasHalted()) lastByteTime = FrameTime::realtimeSinceStartup;
    } while (!request.IsDone() && FrameTime::realtimeSinceStartup - lastByteTime < downloadSilenceSeconds);
}

}  // namespace

bool IsSafeUpdateAddress(std::string_view url) {
    if (url.starts_with("https://")) return true;
    for (const std::string_view start : {"http://localhost", "http://127.0.0.1", "http://[::1]"}) {
        if (!url.starts_with(start)) continue;
        // Only a port may follow: "localhost.example" and "localhost:1@example" are other machines.
        const std::string_view port = url.substr(start.size(), url.find('/', start.size()) - start.size());
        return port.empty() || (port.front() == ':' && port.find_first_not_of("0123456789", 1) == port.npos);
    }
    return false;
}

void Version::Declare(Settings& settings) {
    settings.Add("mMain", mMain);
}

void Version::VersionInit() {
    KyMain::Instance().VersionInit();
}

void Version::MainInit() {
    KyMain::Instance().MainInit();
}

bool Version::IsOnLocalNetwork() const {
    return Machine::Network() == Machine::NetworkKind::Local;
}

// ---- From start to end

void Version::OnStart() {
    VersionInit();
    VersionCenter::Instance().Init(*this);
}

void Version::OnFrame() {
    if (HasHandedOver()) return;
    try {
        VersionCenter::Instance().Update();
        UpdateCenter::Instance().Update();
        DownloadUpdate();
        const VersionStatusID status = VersionCenter::Instance().mNextStatusID;
        const bool isLoading = status == VersionStatusID::Start || status == VersionStatusID::End;
        Engine::Instance().mIsLoading = isLoading && mFailure.empty();
    } catch (const std::exception& error) {
        TRACE::LogError("Version::Update Exception={0}\n{1}", error.what(), Console::CallStack());
    }
}

void Version::HandOver() {
    HideBlackScreen();
    if (mMain) {
        mMain->SetActive(true);
        mMain->KeepAcrossScenes();
    }
    VersionCenter::Instance().Clear();
    Object().Destroy();
}

void Version::TellFailure(const std::string& reason) {
    TRACE::LogError("Version::Fail {0}", reason);
    VersionUI& screen = *VersionCenter::Instance().mVersionUI;
    mFailure = screen.TextOf("version_failed");
    screen.SetLoadingText(mFailure);
    m_drawsFailure = !screen.IsUp();
    if (m_FTObj) m_FTObj->Destroy();  // the black screen would cover the message
}

void Version::Fail(const std::string& reason) {
    TellFailure(reason);
    VersionCenter::Instance().Stop();
}

void Version::OnOverlay(Overlay& overlay) {
    if (!m_drawsFailure) return;
    const Vector2 screen = TheGraphics().ScreenSize();
    overlay.Panel({{0, 0}, screen});
    overlay.Label({{screen.x * 0.1f, screen.y * 0.4f}, {screen.x * 0.8f, screen.y * 0.2f}}, mFailure, screen.y / 24);
}

void Version::OnQuit() {
    if (HasHandedOver()) return;
    try {
        Console::Write(ConsoleType::Log, "Version Quit");
        VersionCenter::Instance().Clear();
        VoUI::UIAssetsManager::Instance().Release();
        VoScheme::SchemeManager::Instance().Release();
        EventEngine::Instance().Release();
        Console::Write(ConsoleType::Log, "Version Quit Done.");
    } catch (const std::exception& error) {
        TRACE::LogError("Version::OnApplicationQuit Exxception={0}\n{1}", error.what(), Console::CallStack());
    }
    TRACE::Release();
}

void Version::OnDestroy() {
    if (VersionCenter::Instance().mMainScript == this) VersionCenter::Instance().Clear();
    Console::Write(ConsoleType::Log, "Version Destroy");
}

// ---- Loads and downloads

void Version::LoadAssets(VersionStatus& status, const std::string& path) {
    StartRoutine(versionLoadRoutine, InnerLoadAssets(status, path));
}

Task Version::InnerLoadAssets(VersionStatus& status, std::string path) {
    TRACE::Log("Version::InnerLoadAssets, ID={0}, path={1}", EnumName(status.mID()), path);
    const Request<AssetBundle> request = AssetBundle::OpenLater(path);
    co_await request;
    if (request.Result())
        status.OnAssetsLoadDone(*request.Result());
    else
        status.OnLoadError("Version::InnerLoadAssets Load AB Error, bundle == null ...");
}

void Version::DownloadAssets(VersionStatus& status, const std::string& url, size_t maxBytes) {
    if (IsSafeUpdateAddress(url) || VoScheme::Scp<VoScheme::SchemeClientURL>().mClientURL.bAllowHttp)
        StartRoutine(versionDownloadRoutine, InnerDownloadAssets(status, url, maxBytes));
    else
        status.OnLoadError(Format("Version::DownloadAssets {0} is not https, and allowHttp is not set", url));
}

Task Version::InnerDownloadAssets(VersionStatus& status, std::string url, size_t maxBytes) {
    m_CurDownloadVS = &status;
    TRACE::Log("Version::InnerDownloadAssets, ID={0}, path={1}", EnumName(status.mID()), url);
    // The time makes each address a new one for the caches on the way.
    const auto now = static_cast<float>(FrameTime::realtimeSinceStartup);
    m_CurWebRequest = std::make_unique<HttpRequest>(Format("{0}?time={1}", url, now), maxBytes);
    co_await WhileBytesCome(*m_CurWebRequest);

    const std::unique_ptr<HttpRequest> request = std::move(m_CurWebRequest);
    m_CurDownloadVS = nullptr;
    const bool isSilent = !request->IsDone();
    request->Cancel();
    HttpResponse& response = request->Response();
    if (response.IsOK())
        status.OnWebRequestDone(response);
    else
        status.OnLoadError(Format("Version::InnerDownloadAssets  error code is {0}, m_CurWebRequest.responseCode={1}",
                                  isSilent ? "The server is silent" : response.error, response.responseCode));
}

void Version::DownloadUpdate() {
    if (m_CurWebRequest && m_CurDownloadVS)
        m_CurDownloadVS->OnWebRequestDownloadBytes(static_cast<int64_t>(m_CurWebRequest->DownloadedBytes()));
}

void Version::StopLoading() {
    StopRoutine(versionLoadRoutine);
    StopRoutine(versionDownloadRoutine);
    m_CurWebRequest.reset();
    m_CurDownloadVS = nullptr;
    if (m_FTObj) m_FTObj->Destroy();
}

// ---- The black screen

void Version::ShowBlackScreen(VersionStatus& status) {
    m_FTObj = TheScene().Create("BlackScreen");
    m_FTObj->Add<VoUI::KyFadeTransitionMono>().OnShow(blackScreenSpeed, [&status] { status.OnBlackScreen(); });
}

// The fade outlasts this component, so it destroys its object itself.
void Version::HideBlackScreen() {
    if (!m_FTObj) return;
    SceneObject& cover = *m_FTObj;
    m_FTObj = nullptr;
    cover.GetOrAdd<VoUI::KyFadeTransitionMono>().OnHide(blackScreenSpeed, [&cover] { cover.Destroy(); });
}

}  // namespace VoApp
