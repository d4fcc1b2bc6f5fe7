/*
 * Works through mDiffList by index, with the work passing back and forth between Update and the
 * worker: a request fills m_bundleBytes, StageBundle checks and writes them, and the step Download
 * then asks for the next entry. Once the index reaches the end, InstallBundles runs and Change
 * publishes the new version. The bytes, the index and the error text have no lock; the step
 * decides whose turn it is to use them. An error waits in ErrorWait and re-enters Download, which
 * goes on from the bytes and the index that are left.
 */
#include "app/version/download_status.h"

#include <algorithm>
#include <utility>

#include "app/version/center.h"
#include "app/version/loading_screen.h"
#include "app/version/version.h"
#include "base/math/md5.h"
#include "base/text/format.h"
#include "platform/files.h"
#include "platform/frame_time.h"

namespace VoApp {

using namespace VoBase;

namespace {

constexpr size_t downloadedBundleLimit = 256 << 20;
constexpr float downloadRetrySeconds = 3;
constexpr double downloadShareOfBar = 0.8;

}  // namespace

std::string VersionStatusDownload::GetSizeStr(uint64_t bytes) {
    const double kilobytes = static_cast<double>(bytes) / 1024;
    return kilobytes > 1024 ? Format("({0:N2}MB)", kilobytes / 1024) : Format("({0:N2}KB)", kilobytes);
}

void VersionStatusDownload::Start() {
    m_szTemplate = KyUtil::GetLocalString("version_5");
    ShowProgress(Center().mDownloadCheck);
    m_nCurStepID = VSLocalStepID::Download;
    m_nCurDownloadIndex = 0;
    Track(MobAnalyEnum::UPDATE_PACKAGE_HOT_START);
}

void VersionStatusDownload::Update() {
    using enum VSLocalStepID;
    switch (m_nCurStepID) {
        case Download:
            DownloadNext();
            break;
        case WorkerError:
            OnLoadError(m_workerError);
            break;
        case ErrorWait:
            m_fErrorWaitTime += FrameTime::deltaTime;
            if (m_fErrorWaitTime >= downloadRetrySeconds) m_nCurStepID = Download;
            break;
        case Change:
            // The version is taken over only here, after the worker has installed it, so a failed
            // try leaves the old one on the screen.
            Center().UpdateVersion();
            Screen().SetVersionText(Center().mVersionStr);
            Screen().mAreBundlesStale = true;
            Center().mNextStatusID = VersionStatusID::End;
            m_nCurStepID = None;
            Track(MobAnalyEnum::UPDATE_PACKAGE_HOT_FINISH);
            break;
        default:
            break;
    }
    Screen().UpdateProgress(*this);
}

void VersionStatusDownload::DownloadNext() {
    // Bytes left over come from a failed write, and go to the worker again without a new request.
    if (!m_bundleBytes.empty()) {
        m_nCurStepID = VSLocalStepID::Stage;
        Center().ActiveThread();
    } else if (m_nCurDownloadIndex < Center().mDiffList.size()) {
        m_nCurStepID = VSLocalStepID::None;
        const std::string url = UpdateAddressOf(Center().mDiffList[m_nCurDownloadIndex].RelativePath());
        m_VersionScript->DownloadAssets(*this, url, downloadedBundleLimit);
    } else {
        Screen().SetLoadingTextID("version_6");
        // OnThreadRun chooses its work by this step, so it must be set before the job is queued.
        // An empty list comes straight here.
        m_nCurStepID = VSLocalStepID::UpdateRes;
        Center().ActiveThread();
    }
}

void VersionStatusDownload::OnWebRequestDownloadBytes(int64_t nBytes) {
    // The count is that of the running bundle alone: with 4000 bytes staged and 1000 come, 5000
    // are shown.
    ShowProgress(Center().mDownloadCheck + static_cast<uint64_t>(nBytes));
}

// The listed sizes are the server's word: they may be 0, or less than what comes.
void VersionStatusDownload::ShowProgress(uint64_t bytes) {
    const uint64_t all = Center().mDownloadSize;
    // The test avoids a division by a total of 0, and the cap keeps the bar within its part. 5 of
    // 10 MB give 50 in the text and 0.4 on the bar.
    const double share = all == 0 ? 0 : static_cast<double>(std::min(bytes, all)) / static_cast<double>(all);
    Screen().SetLoadingText(Format(m_szTemplate, GetSizeStr(bytes), GetSizeStr(all), share * 100));
    Screen().SetProgress(static_cast<float>(share * downloadShareOfBar));
}

void VersionStatusDownload::OnWebRequestDone(HttpResponse& response) {
    m_bundleBytes = std::move(response.data);
    m_nCurStepID = VSLocalStepID::Stage;
    Center().ActiveThread();
}

void VersionStatusDownload::OnLoadError(const std::string& error) {
    VersionStatus::OnLoadError(error);
    Screen().SetLoadingTextID(std::exchange(m_errorTextID, "version_retry"));
    m_fErrorWaitTime = 0;
    m_nCurStepID = VSLocalStepID::ErrorWait;
}

void VersionStatusDownload::OnThreadRun() {
    m_nCurStepID = m_nCurStepID == VSLocalStepID::Stage ? StageBundle() : InstallBundles();
}

VersionStatusDownload::VSLocalStepID VersionStatusDownload::StageBundle() {
    VersionCenter& center = Center();
    const SScpVersion& entry = center.mDiffList[m_nCurDownloadIndex];
    // Taken out of the member, so that a wrong digest leaves it empty and the next try fetches the
    // bundle anew; a failed write puts the bytes back.
    std::string bytes = std::exchange(m_bundleBytes, {});
    if (const std::string digest = MD5::GetMd5String(bytes); digest != entry.szMD5) {
        m_workerError = Format("{0} has the MD5 {1} and not {2}", entry.szName, digest, entry.szMD5);
        return VSLocalStepID::WorkerError;
    }
    center.mPaths.CreateDirectory(BundleFolder::Staging);
    if (const std::string path = center.mPaths.PathOf(entry, BundleFolder::Staging); !WriteFileAside(path, bytes)) {
        m_errorTextID = IsDiskFull() ? "version_full" : "version_unsaved";
        m_workerError = path + " can't be written";
        m_bundleBytes = std::move(bytes);
        return VSLocalStepID::WorkerError;
    }
    // Counted with the listed size and only after the write, so a retry stays on the same entry
    // and the sum ends at mDownloadSize.
    center.mDownloadCheck += entry.nSize;
    ++m_nCurDownloadIndex;
    return VSLocalStepID::Download;
}

VersionStatusDownload::VSLocalStepID VersionStatusDownload::InstallBundles() {
    VersionCenter& center = Center();
    if (center.mPaths.InstallVersionFile() &&
        center.mPaths.Install(center.mLocalVersionScheme, center.mPackVersionScheme))
        return VSLocalStepID::Change;
    // A staged bundle may have been lost or spoilt, so the next try first fetches what is missing.
    center.mDiffList = center.mPaths.NotInstalled(center.mLocalVersionScheme, center.mPackVersionScheme);
    center.CreateDownloadList();
    // With nothing left to fetch, the player is told of a failed save. The next try finds index 0
    // at the end of the empty list and goes straight to the install.
    if (center.mDiffList.empty()) m_errorTextID = "version_unsaved";
    m_nCurDownloadIndex = 0;
    m_workerError = "The update can't be moved to the live folder";
    return VSLocalStepID::WorkerError;
}

}  // namespace VoApp
