#include "app/version/start_status.h"

#include <optional>
#include <utility>

#include "app/version/center.h"
#include "app/version/version.h"
#include "base/log.h"
#include "platform/files.h"
#include "scheme/manager.h"

namespace VoApp {

using namespace VoBase;

namespace {

// False also for content of another release, which this program can't run.
bool LoadLiveVersionFile(const VersionCenter& center, VersionScheme& list) {
    if (!IsFile(center.mPaths.mDownloadVersion)) return false;
    std::optional<std::string> text = ReadWholeFile(center.mPaths.mDownloadVersion);
    const VersionScheme& packaged = center.mPackVersionScheme;
    return text && list.LoadXML(std::move(*text)) && list.mPackCheckVersion == packaged.mPackCheckVersion &&
           list.mVersion > packaged.mVersion;
}

// A client that was killed while it installed an update still has the rest of it in the staging folder.
bool CanBeWhole(const VersionCenter& center, const VersionScheme& list) {
    if (center.mPaths.Install(list, center.mPackVersionScheme)) return true;
    const SScpVersion wrong = center.mPaths.NotInstalled(list, center.mPackVersionScheme).front();
    TRACE::LogError("VersionStatusStart::Update MD5 Error, name={0}, path={1}", wrong.szName,
                    center.mPaths.PathOf(wrong, BundleFolder::Live));
    return false;
}

void EmptyLiveFolder(VersionCenter& center) {
    center.mPaths.DeleteDirectory(BundleFolder::Live);
    center.mPaths.CreateDirectory(BundleFolder::Live);
    center.mDLABList.clear();
}

}  // namespace

void VersionStatusStart::Start() {
    Center().mPaths.CreateDirectory(BundleFolder::Live);
    Center().mDLABList.clear();
    m_nCurStepID = VSLocalStepID::LoadPackVersion;
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Scp, VoEventType::ScpLoadDone);
}

void VersionStatusStart::Update() {
    using enum VSLocalStepID;
    VersionCenter& center = Center();
    switch (m_nCurStepID) {
        case LoadPackVersion:
            m_nCurStepID = None;
            m_VersionScript->LoadAssets(*this, center.mPaths.mPackVersion);
            break;
        case LoadDownloadVersion:
            if (LoadLiveVersionFile(center, m_DLScheme)) {
                m_nCurStepID = CheckDownloadMD5;
                center.ActiveThread();
            } else {
                EmptyLiveFolder(center);
                m_nCurStepID = VersionInit;
            }
            break;
        case VersionInit:
            m_nCurStepID = None;
            center.UpdateVersion();
            VoScheme::SchemeManager::Instance().VersionCreate();
            break;
        case UpdateVersionResPath:
            m_nCurStepID = WaitForScreen;
            UseLiveBundles();
            Screen().mCallback = this;
            Screen().Show();
            break;
        case WaitForScreen:
            m_screenWaitTime += FrameTime::deltaTime;
            if (m_screenWaitTime > screenPatience) GiveUpOnScreen();
            break;
        default:
            break;
    }
}

void VersionStatusStart::OnAssetsLoadDone(VoEngine::AssetBundle& bundle) {
    const auto text = bundle.Load<VoEngine::TextAsset>("version");
    const bool isRead = text && Center().mPackVersionScheme.LoadXML(text->mBytes);
    bundle.Close(VoEngine::LoadedAssets::Destroy);
    if (!isRead) return OnLoadError("The packaged version file can't be read");
    Center().mLocalVersionScheme = Center().mPackVersionScheme;
    m_nCurStepID = VSLocalStepID::LoadDownloadVersion;
    Track(MobAnalyEnum::LOCAL_READ_UPDS_CFG_SUCCESS);
}

void VersionStatusStart::OnLoadError(const std::string& error) {
    VersionStatus::OnLoadError(error);
    m_VersionScript->Fail(error);
}

void VersionStatusStart::OnThreadRun() {
    VersionCenter& center = Center();
    if (CanBeWhole(center, m_DLScheme)) {
        center.mLocalVersionScheme = std::move(m_DLScheme);
        center.mDLABList = center.mPaths.ScanDirectory(BundleFolder::Live, center.mLocalVersionScheme);
    } else {
        EmptyLiveFolder(center);
    }
    m_nCurStepID = VSLocalStepID::VersionInit;
}

bool VersionStatusStart::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    if (ExpectWholeTables()) m_nCurStepID = VSLocalStepID::UpdateVersionResPath;
    return false;
}

void VersionStatusStart::OnVersionUIShow(VersionUI& ui) {
    ui.SetLoadingTextID("version_0");
    ui.SetVersionText(Center().mVersionStr);
    m_nCurStepID = VSLocalStepID::None;
    Center().mNextStatusID = VersionStatusID::Check;
}

// Without the screen there is no repair button and no check, so a downloaded screen that is broken would stay for good.
void VersionStatusStart::GiveUpOnScreen() {
    EmptyLiveFolder(Center());
    m_VersionScript->Fail("The loading screen can't be loaded");
}

}  // namespace VoApp
