/*
 * Parses the version file when it arrives and leaves the comparison to the worker, which reports
 * back by setting the atomic m_nCurStepID. Update acts on that step, so boxes, texts and tracking
 * stay out of the worker. Steps without a case, such as DownloadXMLWait and Check, just wait for a
 * callback or for the worker. Errors end in OnLoadError, whose box leads back to DownloadXML.
 */
#include "app/version/check_status.h"

#include <utility>

#include "app/version/loading_screen.h"
#include "app/version/version.h"
#include "platform/files.h"

namespace VoApp {

using namespace VoBase;

namespace {

constexpr size_t versionFileLimit = 8 << 20;
constexpr uint64_t largestUnaskedDownload = 1 << 20;

}  // namespace

VersionStatusCheck::VersionStatusCheck() {
    const auto goTo = [this](VSLocalStepID step) { return [this, step] { m_nCurStepID = step; }; };
    m_LoadXMLMsgBox.OnClickOK = m_DiskFullMsgBox.OnClickOK = m_UnsavedMsgBox.OnClickOK =
        goTo(VSLocalStepID::DownloadXML);
    m_MsgBox.OnClickOK = goTo(VSLocalStepID::CheckDownFileSize);
    m_MsgBox.OnClickCancel = goTo(VSLocalStepID::CheckNetStatus);
    m_CheckLocalNetWifiBox.OnClickOK = goTo(VSLocalStepID::CheckDownFileSize);
}

void VersionStatusCheck::Start() {
    m_nCurStepID = VSLocalStepID::DownloadXML;
}

void VersionStatusCheck::Update() {
    switch (m_nCurStepID) {
        case VSLocalStepID::DownloadXML:
            // Set before the request, so that it is sent once and a step chosen by a callback
            // isn't overwritten afterwards.
            m_nCurStepID = VSLocalStepID::DownloadXMLWait;
            Track(MobAnalyEnum::DOWNLOAD_VERSIONINFO_REQUEST);
            m_VersionScript->DownloadAssets(*this, UpdateAddressOf(VersionPath::VER_XML), versionFileLimit);
            break;
        case VSLocalStepID::WriteError:
            OnLoadError(Center().mPaths.mTempVersion + " can't be written");
            break;
        case VSLocalStepID::ShowTips:
            ShowTips();
            break;
        case VSLocalStepID::CheckDownFileSize:
            // The step stays as it is, yet this runs once: the next frame finds another
            // mNextStatusID and switches the state.
            Center().mNextStatusID = VersionStatusID::Download;
            Track(MobAnalyEnum::UPDATE_PACKAGE_HOT);
            break;
        case VSLocalStepID::CheckNetStatus:
            Screen().SetLoadingTextID("CheckNetStatus");
            if (m_VersionScript->IsOnLocalNetwork()) Screen().ShowMsgBox(m_CheckLocalNetWifiBox);
            break;
        case VSLocalStepID::End:
            Screen().SetLoadingTextID("version_4");
            Screen().CheckShowDownloadBtn();
            m_nCurStepID = VSLocalStepID::None;
            Track(MobAnalyEnum::UPDATE_PACKAGE_NEW);
            break;
        default:
            break;
    }
}

void VersionStatusCheck::OnWebRequestDone(HttpResponse& response) {
    if (!m_VersionScheme.LoadXML(response.data)) return OnLoadError("The answer is no version file");
    Track(MobAnalyEnum::DOWNLOAD_VERSIONINFO_SUCCESS);
    m_serverText = std::move(response.data);
    Screen().SetLoadingTextID("version_1");
    // Has to come before the worker starts, or it could overwrite the step that OnThreadRun has
    // set.
    m_nCurStepID = VSLocalStepID::Check;
    Center().ActiveThread();
}

void VersionStatusCheck::OnLoadError(const std::string& error) {
    VersionStatus::OnLoadError(error);
    m_nCurStepID = VSLocalStepID::DownloadXMLWait;
    // The chosen box is used for one error; the exchange puts back the box for a failed download.
    Screen().ShowMsgBox(*std::exchange(m_errorMsgBox, &m_LoadXMLMsgBox));
    Track(MobAnalyEnum::DOWNLOAD_VERSIONINFO_ERROR);
}

void VersionStatusCheck::OnThreadRun() {
    VersionCenter& center = Center();
    center.mPaths.CreateDirectory(BundleFolder::Staging);
    // Only an update needs the staged file, so a full disk doesn't keep a client that is up to date from starting.
    const bool isNewer = m_VersionScheme.mVersion > center.mLocalVersionScheme.mVersion;
    // Comes before GetDiffList, which makes the server's list the local one: after a failed write
    // the next try must still find the old version and see an update.
    if (isNewer && !WriteFileAside(center.mPaths.mTempVersion, m_serverText)) {
        m_errorMsgBox = IsDiskFull() ? &m_DiskFullMsgBox : &m_UnsavedMsgBox;
        m_nCurStepID = VSLocalStepID::WriteError;
        return;
    }
    m_diff = center.GetDiffList(m_VersionScheme);
    if (m_diff == VersionDiff::HotUpdate) center.CreateDownloadList();
    // Stored last, because Update reads m_diff and the download size as soon as it sees the new
    // step.
    m_nCurStepID = m_diff == VersionDiff::NeedsNewApp ? VSLocalStepID::End : VSLocalStepID::ShowTips;
}

// A newer version goes to the download even if nothing is to be fetched, because it has still to be installed.
void VersionStatusCheck::ShowTips() {
    if (m_diff == VersionDiff::UpToDate) {
        Center().mNextStatusID = VersionStatusID::End;
        Track(MobAnalyEnum::UPDATE_PACKAGE_NOT);
    } else if (Center().mDownloadSize > largestUnaskedDownload && !m_VersionScript->IsOnLocalNetwork()) {
        // Waits for the player's click. On mobile data 1048577 bytes lead here, while 1048576 are
        // fetched without asking.
        m_nCurStepID = VSLocalStepID::None;
        Screen().ShowMsgBox(m_MsgBox);
    } else {
        m_nCurStepID = VSLocalStepID::CheckDownFileSize;
    }
}

}  // namespace VoApp
