/*
 * Opens the login and base links, and turns the base link's handshake into a call to the scripts.
 * m_nLoginType remembers what the last connection was for, and the handler uses it to tell a first
 * login from a return. One subscription at a time waits for the handshake, and it ends when the
 * event arrives. The user's id and nickname are set by OnLoginDone, not by the connection.
 */
#include "net/clients/login.h"

#include <utility>

#include "base/local_files.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "net/links/manager.h"
#include "net/messages/login_messages.h"
#include "platform/secrets.h"

namespace VoNet {

namespace {

void OpenLink(NetClientID nID, const std::string& szIP, int32_t nPort) {
    NetClient* link = NetClientManager::Instance().CreateNetClient(nID, true);
    link->SetIP(szIP, nPort);
    link->Connect();
}

}  // namespace

ClientLogin& ClientLogin::Instance() {
    static ClientLogin login;
    return login;
}

ClientLogin::ClientLogin() : ClientLua("ClientLogin") {
    // The file manager gets a function and not a number, so it sees each later login and logout.
    KyFileManager::UserID = [this] { return mUserID; };
}

// Only the user is forgotten here; the login type, the subscription and the fetched lists stay
// until Release.
void ClientLogin::Clean() {
    ForgetUser();
    ClientLua::Clean();
}

void ClientLogin::Release() {
    ForgetUser();
    m_nLoginType = LoginType::None;
    m_subscriptions.Clear();
    bShowNotice = false;
    mNoticeList.clear();
    agentIP.clear();
}

void ClientLogin::ForgetUser() {
    mUserID = 0;
    mNickname.clear();
    m3rdLoginUsername.clear();
    // Clearing a string leaves its characters in the buffer, so the key is wiped instead.
    Wipe(m3rdLoginKey);
}

void ClientLogin::Connect2Agent(const std::string& szIP, int32_t nPort) {
    OpenLink(NetClientID::Login, szIP, nPort);
    m_nLoginType = LoginType::Agent;
}

void ClientLogin::Connect2Game(const std::string& szIP, int32_t nPort) {
    NetClientManager::Instance().Release();
    OpenLink(NetClientID::Base, szIP, nPort);
    AwaitHandshake(LoginType::Game);
    Track(MobAnalyEnum::CONNECTGAME_REQUEST);
}

bool ClientLogin::Reconnect2Game() {
    // True is also the answer when there is no game link to restore, so it doesn't prove that a
    // connection was started. False means that Connect refused, and then the login type and the
    // subscription are unchanged.
    if (m_nLoginType != LoginType::Game && m_nLoginType != LoginType::ReconnectGame) return true;
    if (!NetClientManager::Instance().CreateNetClient(NetClientID::Base, true)->Connect()) return false;
    AwaitHandshake(LoginType::ReconnectGame);
    Track(MobAnalyEnum::CONNECTGAME_RECONNECT);
    return true;
}

void ClientLogin::AwaitHandshake(LoginType type) {
    // Without this, connecting twice before a handshake would leave two subscriptions, and the
    // scripts would be called twice.
    m_subscriptions.Clear();
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Net, VoEventType::NetHandshakeDone,
                        NetClientID::Base);
    m_nLoginType = type;
}

bool ClientLogin::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    // The subscription ends here and not by the result, which would also end one that the script makes by connecting
    // anew.
    m_subscriptions.Clear();
    if (m_nLoginType == LoginType::ReconnectGame) {
        // The type goes back to Game before the script is called, so that a script which connects
        // anew sets its own type last. The next Reconnect2Game then starts from Game again.
        m_nLoginType = LoginType::Game;
        VoHelper::CallLuaFunc("OnClt_G_Relogin");
    } else if (m_nLoginType == LoginType::Game) {
        VoHelper::CallLuaFunc("OnClt_G_Login");
        Track(MobAnalyEnum::CONNECTGAME_SUCCESS);
    }
    return true;
}

void ClientLogin::LoginWithTavik(uint32_t nWorldID, const std::string& userID, const std::string& ticket,
                                 const std::string& szExtendJson) {
    NetClientManager::Instance().Send<Clt_L_Login3rd>(NetClientID::Login, nWorldID, userID, ticket, szExtendJson);
    // This must follow Send. It keeps the login key and the extra JSON from staying in the pool's
    // message; the caller's own strings are not touched.
    if (const auto msg = MessagePool::Instance().Get<Clt_L_Login3rd>()) {
        Wipe(msg->m_szLoginKey);
        Wipe(msg->m_szExtendJson);
    }
}

void ClientLogin::Login3rd(int32_t nLoginType, uint32_t, const std::string&, const std::string&) {
    EventEngine::Instance().FireExecute(VoEventID::Login, VoEventType::Login_Login3rdError);
    TRACE::LogError("ClientLogin::Login3rd Login Type Error, type={0}", nLoginType);
}

void ClientLogin::Track(MobAnalyEnum step) {
    // Without a helper the step is dropped.
    if (VoHelper::mMobHelper) VoHelper::mMobHelper->Track(step);
}

void ClientLogin::OnLoginDone(uint32_t nUserID, std::string szNickname) {
    mUserID = nUserID;
    mNickname = std::move(szNickname);
}

}  // namespace VoNet
