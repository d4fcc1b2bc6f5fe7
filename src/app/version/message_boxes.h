#pragma once

// The questions that the loading screen can put to the player. Each is described by keys of the language table. A
// button closes its box only if it has a callback.

#include <functional>
#include <string>

#include "base/script_bridge.h"

namespace VoApp {

class IVersionUIMsgBox {
public:
    static bool GetOKBtnActive() { return true; }
    bool GetCancelBtnActive() const { return m_hasCancel; }
    static std::string GetCancelBtnTitle() { return VoBase::KyUtil::GetLocalString("UI_071_07"); }
    std::string GetOKBtnTitle() const { return VoBase::KyUtil::GetLocalString(m_okKey); }
    static std::string GetTitle() { return VoBase::KyUtil::GetLocalString("UI_036_02"); }
    std::string GetMsgBody() const { return VoBase::KyUtil::GetLocalString(m_bodyKey); }
    bool OnMsgBoxOK() const { return Run(OnClickOK); }
    bool OnMsgBoxCancel() const { return Run(OnClickCancel); }

    std::function<void()> OnClickOK;
    std::function<void()> OnClickCancel;

protected:
    IVersionUIMsgBox(const char* bodyKey, const char* okKey, bool hasCancel)
        : m_bodyKey(bodyKey), m_okKey(okKey), m_hasCancel(hasCancel) {}

private:
    static bool Run(const std::function<void()>& callback) {
        if (callback) callback();
        return callback != nullptr;
    }

    const char* m_bodyKey;
    const char* m_okKey;
    bool m_hasCancel;
};

// Before a large download over mobile data.
struct MsgBoxDownloadCheck : IVersionUIMsgBox {
    MsgBoxDownloadCheck() : IVersionUIMsgBox("CheckDownFileSizeTitle", "DownLoadFile", true) {}
};

// The version file can't be fetched.
struct MsgBoxDownloadXMLWait : IVersionUIMsgBox {
    MsgBoxDownloadXMLWait() : IVersionUIMsgBox("RetryDownLoadXML", "Retry", false) {}
};

// The update that was found can't even begin.
struct MsgBoxDiskFull : IVersionUIMsgBox {
    MsgBoxDiskFull() : IVersionUIMsgBox("version_full", "Retry", false) {}
};

// The player has declined the download, and is on a local network now.
struct MsgBoxCheckLocalNetWifi : IVersionUIMsgBox {
    MsgBoxCheckLocalNetWifi() : IVersionUIMsgBox("CheckNetWifi", "Update", false) {}
};

}  // namespace VoApp
