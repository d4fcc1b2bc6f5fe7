/*
 * Drives the SDK's voice chat: the On and Open methods send requests, and OnCallBack handles the
 * results that come back later. Whether a channel is joined, and what is muted, is kept in
 * Vantrix_LoginModule, where the scripts can read it. The joined flag follows results, while the
 * mute flags change as soon as a request is made. Received messages collect in m_MsgList, from
 * which playback takes the newest.
 */
#include "app/sdk/voice_chat.h"

#include <algorithm>
#include <iterator>
#include <string_view>

#include "app/sdk/bridge.h"
#include "app/sdk/login_module.h"
#include "app/sdk/tickets.h"
#include "base/script_bridge.h"
#include "base/text/format.h"
#include "platform/console.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"

namespace VoApp {

using namespace VoBase;

namespace {

void CallVoice(const char* function, const VantrixV4::Vantrix::Params& params = {}) {
    VantrixV4::Vantrix::getInstance().Invoke(Vantrix_IM::IM_Model_Name, function, params);
}

// The event carries no values, so the flags must be changed before this is called.
void RefreshVoiceButtons() {
    VoHelper::FreshUI({"YMJoinChannelSingleMode"});
}

// Writes "<action> succeeded" or "<action> failed" to the console, for the functions that have such a line.
void WriteVoiceOutcome(std::string_view function, bool isSuccess) {
    struct Line {
        std::string_view function;
        std::string_view action;
    };
    static constexpr Line lines[] = {
        {"YMLogin", "登录"},
        {"YMLogout", "注销"},
        {"YMJoinChatRoom", "加入频道"},
        {"YMLeaveChatRoom", "离开频道"},
        {"YMStartRecordAudioMessage", "发送语音消息"},
        {"YMStopAndSendAudioMessage", "停止录音"},
        {"YMCancleAudioMessage", "取消录音"},
        {"YMStartPlayAudio", "播放语音消息"},
        {"YMStopPlayAudio", "停止语音播放"},
    };
    // A function that isn't in the table, such as "YMOnReceiveMessage", ends at std::end and
    // writes nothing.
    const Line* line = std::ranges::find(lines, function, &Line::function);
    if (line != std::end(lines))
        Console::Write(ConsoleType::Log,
                       Format("{0}{1}====================", line->action, isSuccess ? "成功" : "失败"));
}

}  // namespace

void Vantrix_IM::OnLogin(const std::string& userID, const std::string& token) {
    const std::string& password = VoScheme::Scp<VoScheme::SchemeClient>().mScpSDK.szVoicePassword;
    CallVoice("YMLogin", JsonMembers{{"user_id", userID}, {"password", password}, {"token", token}});
}

// Channels are not left here but in OnCallBack, once the SDK has confirmed the logout.
void Vantrix_IM::OnLogout() {
    CallVoice("YMLogout");
}

void Vantrix_IM::OnJoinChatRoom(const std::string& roomID) {
    CallVoice("YMJoinChatRoom", JsonMembers{{"room_id", roomID}});
}

void Vantrix_IM::OnLeaveChatRoom(const std::string& roomID) {
    CallVoice("YMLeaveChatRoom", JsonMembers{{"room_id", roomID}});
}

void Vantrix_IM::OnStartRecordAudioMessage(const std::string& targetID, const std::string& targetType) {
    CallVoice("YMStartOnlyRecordAudioMessage", JsonMembers{{"receiver_id", targetID}, {"chat_type", targetType}});
}

void Vantrix_IM::OnStopAndSendAudioMessage() {
    CallVoice("YMStopAndSendAudioMessage", JsonMembers{{"attach_msg", ""}});
}

void Vantrix_IM::OnCancelAudioMessage() {
    CallVoice("YMCancleAudioMessage");
}

void Vantrix_IM::OnStartPlayAudio() {
    // Plays the message received last. The check is needed because back() on an empty list is
    // undefined.
    if (!m_MsgList.empty()) CallVoice("YMStartPlayAudio", JsonMembers{{"path", m_MsgList.back().szPath}});
}

void Vantrix_IM::OnStopPlayAudio() {
    CallVoice("YMStopPlayAudio");
}

void Vantrix_IM::OnJoinChannelSingleMode(const std::string& userID, const std::string& roomID) {
    // The flag is set by OnJoined, so it tells that an earlier join has succeeded. The old channel
    // is then left before the new one is requested.
    if (Vantrix_LoginModule::InChannelSingleMode) {
        OnLeaveChannelAll();
        ReleaseMicWhenMute(true);
    }
    CallVoice("YMJoinChannelSingleMode", JsonMembers{{"user_id", userID}, {"room_id", roomID}});
}

// Both mutes are lifted before the request to leave. InChannelSingleMode stays true until the
// "YMLeaveChannelAll" result arrives and ResetVoice clears it.
void Vantrix_IM::OnLeaveChannelAll() {
    OpenSpeakerMute(false);
    OpenMicrophoneMute(false);
    CallVoice("YMLeaveChannelAll");
}

void Vantrix_IM::OpenSpeakerMute(bool bOpen) {
    // Holds what was asked for, and is set before the refresh so that the buttons show the new
    // state.
    Vantrix_LoginModule::IsOpenSpeakerMute = bOpen;
    CallVoice("YMsetSpeakerMute", JsonMembers{{"mute", bOpen ? "1" : "0"}});
    RefreshVoiceButtons();
}

void Vantrix_IM::OpenMicrophoneMute(bool bOpen) {
    Vantrix_LoginModule::IsOpenMicrophoneMute = bOpen;
    CallVoice("YMsetMicrophoneMute", JsonMembers{{"mute", bOpen ? "1" : "0"}});
    RefreshVoiceButtons();
    // Unmuting passes true here, so the SDK gets "0" for "mute" and then "0" for "releasemic".
    ReleaseMicWhenMute(!bOpen);
}

void Vantrix_IM::ReleaseMicWhenMute(bool bRelease) {
    // The SDK gets the opposite of bRelease. OpenMicrophoneMute passes the opposite too, so muting sends "1".
    CallVoice("YMSetReleaseMicWhenMute", JsonMembers{{"releasemic", bRelease ? "0" : "1"}});
}

void Vantrix_IM::OnCallBack(const std::string& moduleName, const std::string& funcName, const std::string& result) {
    // Vantrix_CallBack passes on the results of all modules, so logins and other results have to
    // be dropped here.
    if (moduleName != IM_Model_Name) return;
    Console::Write(ConsoleType::Log, Format("moduleName:{0}====funcName:{1}===result:{2}", moduleName, funcName,
                                            MaskTicketsInResult(result)));
    const JsonDocument document(result);
    const bool isSuccess = VantrixV4::IsSuccess(document);
    WriteVoiceOutcome(funcName, isSuccess);

    if (!isSuccess) {
        // After a failed join there is no channel, so the flags are cleared. Other failures change
        // no state; at most they leave a line in the console.
        if (funcName == "YMJoinChannelSingleMode") ResetVoice();
    } else if (funcName == "YMLogout") {
        // Starts a chain: this sends "YMLeaveChannelAll", and the success of that request brings
        // control back here to ResetVoice.
        OnLeaveChannelAll();
    } else if (funcName == "YMOnReceiveMessage") {
        OnMessage(document);
    } else if (funcName == "YMJoinChannelSingleMode") {
        OnJoined();
    } else if (funcName == "YMLeaveChannelAll") {
        ResetVoice();
    }
}

// The message is complete before it joins the list, so a result that throws while being read adds
// nothing. Sizes and times stay text, as the SDK sent them.
void Vantrix_IM::OnMessage(const JsonDocument& result) {
    SIMMsgInfo message;
    message.nID = result.Text("/data/message_id");
    message.szType = result.Text("/data/message_type");
    message.szChatType = result.Text("/data/chat_type");
    message.nFileSize = result.Text("/data/file_size");
    message.nAudioTime = result.Text("/data/audio_time");
    message.nCreateTime = result.Text("/data/create_time");
    message.szPath = result.Text("/data/path");
    message.szReceiverId = result.Text("/data/receiver_id");
    message.szSenderId = result.Text("/data/sender_id");
    m_MsgList.push_back(message);
}

// A new channel starts unmuted, so what the user muted before is sent again.
void Vantrix_IM::OnJoined() {
    Vantrix_LoginModule::InChannelSingleMode = true;
    // Changing channels has already lifted the mutes through OnLeaveChannelAll. What is still set
    // here was muted outside a channel or while the join was under way.
    if (Vantrix_LoginModule::IsOpenMicrophoneMute) OpenMicrophoneMute(true);
    if (Vantrix_LoginModule::IsOpenSpeakerMute) OpenSpeakerMute(true);
}

// Changes only the client's own flags and sends nothing to the SDK, so it suits cases where the
// channel is already gone. The refresh comes last, when all three flags are cleared.
void Vantrix_IM::ResetVoice() {
    Vantrix_LoginModule::InChannelSingleMode = false;
    Vantrix_LoginModule::IsOpenMicrophoneMute = false;
    Vantrix_LoginModule::IsOpenSpeakerMute = false;
    RefreshVoiceButtons();
}

}  // namespace VoApp
