#pragma once

// The version check at start-up, as a machine of states that the component Version steps:
//
//     Start     finds out which content is installed, and shows the loading screen
//     Check     compares that with the server's version file
//     Download  fetches and installs the bundles that differ, if the server's version is newer
//     End       loads the tables and the scripts, and hands over to Main
//
// The client may be killed at any moment of it, and never runs on a mixture of two versions afterwards: the live folder
// counts only while it matches its version file. docs/updates.md tells how an update is published.

#include <array>
#include <atomic>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "app/version/folders.h"
#include "app/version/status.h"
#include "app/version/version_scheme.h"

namespace VoApp {

class VersionWorker;

enum class VersionDiff : int32_t { NeedsNewApp = -1, UpToDate = 0, HotUpdate = 1 };

class VersionCenter {
public:
    static VersionCenter& Instance();

    void Init(Version& script);
    void Update();
    // Ends the current state, its download and its file work at once. The machine stays in the state None.
    void Stop();
    // Stops the machine and its worker, and drops all but mVersion and mVersionStr.
    void Clear();
    // Stops the machine and deletes all downloaded content, also after Clear. The player then has to start anew.
    // Returns false if some of it can't be deleted.
    bool CleanVersion();

    void ActiveThread();  // the worker calls the current state's OnThreadRun once
    void WaitForThread();

    void UpdateVersion();  // takes mVersion and mVersionStr from mLocalVersionScheme
    // For a hot update it fills mDiffList, and the server's list becomes mLocalVersionScheme.
    VersionDiff GetDiffList(const VersionScheme& server);
    // Drops what has been fetched already from mDiffList, and adds up the size of the rest.
    void CreateDownloadList();

    VersionStatusID mNextStatusID = VersionStatusID::None;  // a state sets this to leave; the next frame switches
    Version* mMainScript = nullptr;                         // null after Clear
    std::unique_ptr<VersionUI> mVersionUI;
    VersionPath mPaths;

    uint32_t mVersion = 0;    // of the installed content
    std::string mVersionStr;  // "v1.2.3"
    VersionScheme mPackVersionScheme;
    VersionScheme mLocalVersionScheme;
    std::vector<SABPath> mDLABList;      // the live bundles
    std::vector<SScpVersion> mDiffList;  // to be fetched
    uint64_t mDownloadSize = 0;          // the bytes of mDiffList
    uint64_t mDownloadCheck = 0;         // the bytes of its entries that have come

private:
    VersionCenter();
    ~VersionCenter();

    void SwitchStatus();

    std::array<std::unique_ptr<VersionStatus>, static_cast<size_t>(VersionStatusID::Max)> m_VersionStatusList;
    VersionStatus* m_CurStatus = nullptr;
    std::atomic<bool> m_hasThreadFailed = false;  // OnThreadRun has thrown, so its step would never end
    std::unique_ptr<VersionWorker> m_worker;
};

}  // namespace VoApp
