#pragma once

#include <cstdint>
#include <string>

#include "base/events/event.h"
#include "net/clients/modules.h"

namespace VoNet {

using namespace VoBase;

// Which link was opened last, and why.
enum class LoginType : int32_t { None = 0, Agent = 1, Game = 2, ReconnectGame = 3 };

// Opens the login and base links, and knows who is logged in. The scripts drive it, and speak the login itself.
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

    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID, const IEventContext*) override;

    uint32_t mUserID = 0;  // 0: nobody is logged in
    std::string mNickname;
    std::string m3rdLoginUsername;  // these two are kept for the scripts
    std::string m3rdLoginKey;

private:
    ClientLogin() : ClientLua("ClientLogin") {}

    void AwaitHandshake(LoginType type);
    void ForgetUser();

    LoginType m_nLoginType = LoginType::None;
    Subscriptions m_subscriptions;
};

}  // namespace VoNet
