#pragma once

// Fetches the server's version file and decides what follows: the game, a download, or nothing, because the player
// needs a new program. Before a download of more than 1 MiB over mobile data it asks.

#include <atomic>
#include <string>

#include "app/version/center.h"
#include "app/version/message_boxes.h"
#include "app/version/status.h"

namespace VoApp {

class VersionStatusCheck final : public VersionStatus {
public:
    VersionStatusCheck();

    VersionStatusID mID() const override { return VersionStatusID::Check; }
    void Start() override;
    void OnWebRequestDone(VoBase::HttpResponse& response) override;
    void OnLoadError(const std::string& error) override;
    void Update() override;
    void OnThreadRun() override;

private:
    enum class VSLocalStepID {
        None,
        DownloadXML,
        DownloadXMLWait,
        Check,
        ShowTips,
        CheckDownFileSize,
        CheckNetStatus,
        End,
        WriteError,
    };

    void ShowTips();

    std::atomic<VSLocalStepID> m_nCurStepID = VSLocalStepID::None;
    std::string m_serverText;
    VersionScheme m_VersionScheme;  // read from m_serverText
    VersionDiff m_diff = VersionDiff::UpToDate;
    MsgBoxDownloadCheck m_MsgBox;
    MsgBoxDownloadXMLWait m_LoadXMLMsgBox;
    MsgBoxNotSaved m_DiskFullMsgBox{"version_full"};
    MsgBoxNotSaved m_UnsavedMsgBox{"version_unsaved"};
    const IVersionUIMsgBox* m_errorMsgBox = &m_LoadXMLMsgBox;  // tells the next error
    MsgBoxCheckLocalNetWifi m_CheckLocalNetWifiBox;
};

}  // namespace VoApp
