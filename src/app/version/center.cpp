/*
 * Runs at most one step per frame on the state that m_CurStatus points to. A state asks to leave
 * by writing mNextStatusID, and the next Update then ends it and starts its successor instead of
 * updating it. File work queued with ActiveThread runs in that same state's OnThreadRun; an
 * exception there raises an atomic flag, which the next Update turns into a failure. The states
 * share the paths, version lists and download counters held here. Until Init has set mMainScript,
 * Update, Stop and Clear do nothing.
 */
#include "app/version/center.h"

#include "app/version/check_status.h"
#include "app/version/download_status.h"
#include "app/version/end_status.h"
#include "app/version/loading_screen.h"
#include "app/version/start_status.h"
#include "app/version/version.h"
#include "app/version/worker.h"
#include "base/guarded_call.h"
#include "base/log.h"
#include "engine/assets/assets.h"
#include "platform/files.h"

namespace VoApp {

using namespace VoBase;

VersionCenter::VersionCenter() = default;
VersionCenter::~VersionCenter() = default;

VersionCenter& VersionCenter::Instance() {
    static VersionCenter instance;
    return instance;
}

void VersionCenter::Init(Version& script) {
    Clear();
    mVersionStr.clear();
    mMainScript = &script;
    // SwitchStatus uses a VersionStatusID as the index, so the states must stand in the order of
    // that enum.
    m_VersionStatusList = {std::make_unique<VersionStatus>(), std::make_unique<VersionStatusStart>(),
                           std::make_unique<VersionStatusCheck>(), std::make_unique<VersionStatusDownload>(),
                           std::make_unique<VersionStatusEnd>()};
    for (const auto& status : m_VersionStatusList)
        status->Init(script);
    m_CurStatus = m_VersionStatusList.front().get();
    // Only asked for here: the first Update sees that the IDs differ and calls Start, when the
    // screen, the paths and the worker exist.
    mNextStatusID = VersionStatusID::Start;
    mVersionUI = std::make_unique<VersionUI>();
    mPaths.Init();
    m_worker = std::make_unique<VersionWorker>();
}

void VersionCenter::Update() {
    if (!mMainScript) return;
    if (m_hasThreadFailed.exchange(false))
        mMainScript->Fail("The work on the files has failed");
    else if (m_CurStatus->mID() == mNextStatusID)
        m_CurStatus->Update();
    else
        SwitchStatus();
}

void VersionCenter::SwitchStatus() {
    m_CurStatus->End();
    m_CurStatus = m_VersionStatusList.at(static_cast<size_t>(mNextStatusID)).get();
    m_CurStatus->Start();
}

void VersionCenter::Stop() {
    if (!mMainScript) return;
    mMainScript->StopLoading();
    // The worker has to be idle before the flag is cleared and the state ends; a job still running
    // could raise the flag again or work on a state that has ended.
    WaitForThread();
    m_hasThreadFailed = false;
    mVersionUI->HideMseBox();
    mNextStatusID = VersionStatusID::None;
    SwitchStatus();
}

// The states stay until the next Init, because one of them calls this.
void VersionCenter::Clear() {
    if (!mMainScript) return;
    Stop();
    m_worker.reset();
    mMainScript = nullptr;
    mVersionUI.reset();
    mPaths = {};
    mPackVersionScheme = mLocalVersionScheme = {};
    mDLABList.clear();
    mDiffList.clear();
    VoEngine::TheAssets().PurgeUnused();
}

bool VersionCenter::CleanVersion() {
    Stop();
    mPaths.Init();
    mDLABList.clear();
    mDiffList.clear();
    // Kept in a variable so that the staging folder is deleted even if this fails; && between the
    // two calls would skip the second.
    const bool isLiveDeleted = mPaths.DeleteDirectory(BundleFolder::Live);
    return mPaths.DeleteDirectory(BundleFolder::Staging) && isLiveDeleted;
}

void VersionCenter::ActiveThread() {
    m_worker->Push([this, status = m_CurStatus] {
        if (!GuardedCall("VersionCenter", "Run", [status] { status->OnThreadRun(); })) m_hasThreadFailed = true;
    });
}

void VersionCenter::WaitForThread() {
    if (m_worker) m_worker->WaitUntilIdle();
}

void VersionCenter::UpdateVersion() {
    mVersion = mLocalVersionScheme.mVersion;
    mVersionStr = Format("v{0}", mLocalVersionScheme.mVersionStr);
}

VersionDiff VersionCenter::GetDiffList(const VersionScheme& server) {
    mDiffList.clear();
    if (mLocalVersionScheme.mVersion >= server.mVersion) return VersionDiff::UpToDate;
    if (mLocalVersionScheme.mPackCheckVersion < server.mPackCheckVersion) return VersionDiff::NeedsNewApp;
    for (const SScpVersion& entry : server.mDataList)
        if (mLocalVersionScheme.IsDiff(entry)) mDiffList.push_back(entry);
    // Replaced only after the comparison, since IsDiff would otherwise hold the server's list
    // against itself. A second call with the same list returns UpToDate.
    mLocalVersionScheme = server;
    return VersionDiff::HotUpdate;
}

void VersionCenter::CreateDownloadList() {
    for (const BundleFolder folder : {BundleFolder::Live, BundleFolder::Staging}) {
        // With bundles of 4, 6 and 10 bytes to fetch and the second already staged, two remain and
        // mDownloadSize becomes 14.
        std::erase_if(mDiffList, [&](const SScpVersion& entry) {
            const std::string path = mPaths.PathOf(entry, folder);
            return IsFile(path) && mLocalVersionScheme.CheckMD5(entry.szName, path);
        });
    }
    mDownloadSize = mDownloadCheck = 0;
    for (const SScpVersion& entry : mDiffList) {
        mDownloadSize += entry.nSize;
        TRACE::Log("VersionCenter::CreateDownloadList, Name={0}, Path={1}", entry.szName, entry.szPath);
    }
    TRACE::Log("VersionCenter::CreateDownloadList mDownloadSize={0}", mDownloadSize);
}

}  // namespace VoApp
