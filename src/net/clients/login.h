#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "base/events/event.h"
#include "base/script_bridge.h"
#include "base/tasks.h"
#include "net/clients/modules.h"
#include "scheme/settings/client_url.h"

namespace VoNet {

using namespace VoBase;

// Which link was opened last, and why.
enum class LoginType : int32_t { None = 0, Agent = 1, Game = 2, ReconnectGame = 3 };

enum class ServerNoticeType : int32_t { Important = 1, Activity = 2, New = 3 };

struct SNoticeInfo {
    ServerNoticeType nType{};  // any number, as the document has it
    std::string szButton;
    std::string szTitle;
    std::string szContent;
    std::vector<std::string> szChanneIDAry;  // the channels that the notice is for
};

// Fetches the notices and the server list, opens the login and base links, and knows who is logged in. The scripts
// drive it, and speak the login itself.
class ClientLogin final : public ClientLua, public IEventSink {
public:
    static ClientLogin& Instance();
    void Clean() override;
    void Release();  // forgets everything, and tells no script

    void Connect2Agent(const std::string& szIP, int32_t nPort);
    // Closes all links and opens the base link. Its handshake calls the script function "OnClt_G_Login".
    void Connect2Game(const std::string& szIP, int32_t nPort);
    // Opens the base link again, if Connect2Game has opened it before. Its handshake calls "OnClt_G_Relogin".
    bool Reconnect2Game();

    // Logs in with a ticket of the platform's SDK.
    void LoginWithTavik(uint32_t nWorldID, const std::string& userID, const std::string& ticket,
                        const std::string& szExtendJson);
    // No other provider is supported, so this always reports an error.
    void Login3rd(int32_t nLoginType, uint32_t nWorldID, const std::string& username, const std::string& password);
    void OnLoginDone(uint32_t nUserID, std::string szNickname);

    // The caller starts these on the task host. The first two fire Login_Notice or Login_ServerList, or the matching
    // error when the fetch fails. A document that breaks its format is logged and read only up to the fault, and fires
    // nothing.
    //
    //     <root showNotice="true"><any channelID="1;2"><type>1</type><button/><title/><content/></any></root>
    //     <root><url><any ip="127.0.0.1" port="7000"/></url></root>
    Task RequestServerXML(std::string noticeUrl);
    Task RequestServerListXML(std::string url);
    // These hand the text to the scripts, as the UI refresh "WeChatBinding" or "WeChatSendTime".
    Task WeChatBindingUrl(std::string url);
    Task WeChatSendTimeUrl(std::string url);

    std::vector<SNoticeInfo> GetNoticeInfoList() const { return mNoticeList; }

    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID, const IEventContext*) override;

    uint32_t mUserID = 0;  // 0: nobody is logged in
    std::string mNickname;
    std::string m3rdLoginUsername;  // these two are kept for the scripts
    std::string m3rdLoginKey;

    bool bShowNotice = false;  // some notice document has asked for it
    std::vector<SNoticeInfo> mNoticeList;
    std::vector<VoScheme::SAgentIP> agentIP;  // a port that can't be one is 0

private:
    ClientLogin();

    void AwaitHandshake(LoginType type);
    void ForgetUser();
    void ReadNotices(const std::string& text);
    void ReadServerList(const std::string& text);
    static void Track(MobAnalyEnum step);

    LoginType m_nLoginType = LoginType::None;
    Subscriptions m_subscriptions;
};

}  // namespace VoNet
