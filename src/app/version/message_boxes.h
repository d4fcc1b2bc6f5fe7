#pragma once

// The questions that the loading screen can put to the player. Each is described by keys of the language table. A
// button closes its box only if it has a callback.

#include <algorithm>
#include <functional>
#include <iterator>
#include <string>
#include <string_view>
#include <utility>

#include "base/script_bridge.h"

namespace VoApp {

// The language table's text. The keys of this list have one here too, because the player must read what has failed even
// if the table can't be read or lacks them.
inline std::string TextOrBuiltIn(std::string_view key) {
    constexpr std::pair<std::string_view, const char*> builtIn[] = {
        {"version_failed", "The game's data can't be loaded."},
        {"version_full", "The disk is full. Make room, and the update goes on."},
        {"version_retry", "The update has failed. Trying again …"},
        {"version_unsaved", "The game can't write to its folder."},
    };
    std::string text = VoBase::KyUtil::GetLocalString(key);
    if (!text.empty()) return text;
    const auto found = std::ranges::find(builtIn, key, &std::pair<std::string_view, const char*>::first);
    return found == std::end(builtIn) ? "" : found->second;
}

class IVersionUIMsgBox {
public:
    static bool GetOKBtnActive() { return true; }
    bool GetCancelBtnActive() const { return m_hasCancel; }
    static std::string GetCancelBtnTitle() { return VoBase::KyUtil::GetLocalString("UI_071_07"); }
    std::string GetOKBtnTitle() const { return VoBase::KyUtil::GetLocalString(m_okKey); }
    static std::string GetTitle() { return VoBase::KyUtil::GetLocalString("UI_036_02"); }
    std::string GetMsgBody() const { return TextOrBuiltIn(m_bodyKey); }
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
struct MsgBoxNotSaved : IVersionUIMsgBox {
    explicit MsgBoxNotSaved(const char* reasonKey) : IVersionUIMsgBox(reasonKey, "Retry", false) {}
};

// The player has declined the download, and is on a local network now.
struct MsgBoxCheckLocalNetWifi : IVersionUIMsgBox {
    MsgBoxCheckLocalNetWifi() : IVersionUIMsgBox("CheckNetWifi", "Update", false) {}
};

}  // namespace VoApp
