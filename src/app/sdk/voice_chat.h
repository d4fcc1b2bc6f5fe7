#pragma once

#include <string>
#include <vector>

namespace VoApp {

class JsonDocument;

// A received voice message. The numbers are decimal texts too.
struct SIMMsgInfo {
    std::string nID;
    std::string szType;
    std::string szChatType;  // private or room
    std::string nFileSize;
    std::string nAudioTime;
    std::string nCreateTime;
    std::string szPath;  // of the audio file on this device
    std::string szReceiverId;
    std::string szSenderId;
};

// Voice chat through the platform's SDK. In a match each team talks in a "single-mode channel" of its own. Whether one
// is joined and what is muted stands in Vantrix_LoginModule; the UI refresh "YMJoinChannelSingleMode" tells the scripts
// to draw their buttons again. Callers check Vantrix_LoginModule::UseTavikSDK first.
class Vantrix_IM {
public:
    static constexpr auto IM_Model_Name = "social";

    static void OnLogin(const std::string& userID, const std::string& token);
    static void OnLogout();

    // ---- Voice messages.

    static void OnJoinChatRoom(const std::string& roomID);
    static void OnLeaveChatRoom(const std::string& roomID);
    static void OnStartRecordAudioMessage(const std::string& targetID, const std::string& targetType);
    static void OnStopAndSendAudioMessage();
    static void OnCancelAudioMessage();
    static void OnStartPlayAudio();  // plays the newest message, if there is one
    static void OnStopPlayAudio();

    static inline std::vector<SIMMsgInfo> m_MsgList;  // in the order of their arrival

    // ---- The team's channel.

    static void OnJoinChannelSingleMode(const std::string& userID,
                                        const std::string& roomID);  // leaves any other first
    static void OnLeaveChannelAll();
    static void OpenSpeakerMute(bool bOpen);  // true mutes
    static void OpenMicrophoneMute(bool bOpen);
    static void ReleaseMicWhenMute(bool bRelease);

    // Takes a result of the SDK, and ignores those of other modules. Throws if it is malformed.
    static void OnCallBack(const std::string& moduleName, const std::string& funcName, const std::string& result);

private:
    static void OnMessage(const JsonDocument& result);
    static void OnJoined();
    static void ResetVoice();
};

}  // namespace VoApp
