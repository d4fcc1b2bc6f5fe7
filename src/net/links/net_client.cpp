/*
 * Runs one link from Connect through handshake and heartbeats to Close, and turns messages into
 * bytes and back. An outgoing message passes BeginMessage, its body, EndMessage and Transmit; an
 * incoming one goes from OnRecv to its pooled message, which is read and executed. Create must
 * come before Connect, because it makes the connection and opens the link. NetClientRC4 adds a
 * cipher at both ends of this path and holds back what is sent before the key is agreed.
 * m_nNetStatus decides what Update does: heartbeats when OK, another login when Reconnecting.
 */
#include "net/links/net_client.h"

#include <algorithm>
#include <utility>

#include "base/events/event.h"
#include "base/guarded_call.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "base/text/enum_name.h"
#include "net/clients/login.h"
#include "net/links/manager.h"
#include "net/messages/link_messages.h"
#include "net/messages/pool.h"
#include "net/wire/key_exchange.h"
#include "platform/clock.h"
#include "platform/secrets.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"

namespace VoNet {

NetClient::~NetClient() {
    // Release also clears the handler, so records still in the queue can't reach a destroyed link.
    if (m_Connection) m_Connection->Release();
}

bool NetClient::Create(NetClientID nID, bool bTcp) {
    if (m_Connection) m_Connection->Release();
    m_nID = nID;
    m_Connection = NetClientManager::Instance().NewConnection(nID, bTcp);
    m_isOpen = true;
    m_bHandshakeDone = false;
    mHeartbeatRecv = true;
    return m_Connection->Create(*this);
}

void NetClient::SetIP(std::string ip, int32_t port) {
    m_szIP = std::move(ip);
    m_nPort = port;
}

bool NetClient::Connect() {
    // When the connection can't even start, it has pushed an error as well, so OnError follows
    // from Dispatch. After Close this gives false until Create opens the link again.
    if (!m_isOpen || !m_Connection->Connect(m_szIP, m_nPort)) return false;
    Fire(VoEventType::NetConnecting);
    m_nNetStatus = NetStatus::Connecting;
    return true;
}

void NetClient::Close() {
    // The exchange makes the connection close and NetClose fire once, even if Close is called
    // again. The status below is reset in any case, which also stops a link that is Reconnecting.
    if (std::exchange(m_isOpen, false)) {
        m_Connection->Close();
        // What follows a handshake that nobody has read can't be deciphered.
        if (!m_bHandshakeDone) m_Connection->Release();
        Fire(VoEventType::NetClose);
    }
    m_bHandshakeDone = false;
    m_nNetStatus = NetStatus::None;
}

void NetClient::StartReconnect() {
    // Base and Combat go down together: whichever fails closes the other. Only Base then goes on
    // to Reconnecting; Login neither closes another link nor tries again.
    if (m_nID == NetClientID::Login) return;
    const NetClientID otherID = m_nID == NetClientID::Base ? NetClientID::Combat : NetClientID::Base;
    if (NetClient* other = NetClientManager::Instance().GetNetClient(otherID)) other->Close();
    if (m_nID != NetClientID::Base) return;

    // Counting from now puts the first try a full RECONNECT_TIME later, not at the next Update.
    m_nReconnectTime = Clock::Tick();
    m_nNetStatus = NetStatus::Reconnecting;
    Fire(VoEventType::NetError);
    TRACE::Log("NetClient::StartReconnect Start Reconnect Net ...., ID={0}", EnumName(m_nID));
}

void NetClient::Update() {
    const uint64_t now = Clock::Tick();
    if (m_nNetStatus == NetStatus::Reconnecting && now - m_nReconnectTime >= RECONNECT_TIME) {
        // Renewed before the try, so that the next one is again RECONNECT_TIME away if the status
        // is still Reconnecting.
        m_nReconnectTime = now;
        ClientLogin::Instance().Reconnect2Game();
    } else if (m_nNetStatus == NetStatus::OK) {
        // OnConnected empties m_nHeartbeatTick, so the first heartbeat leaves at the first Update
        // after the handshake is done. Later ones follow at intervals of HEARTBEAT_TIME, whether
        // or not the last was answered.
        if (m_bHandshakeDone && (!m_nHeartbeatTick || now >= *m_nHeartbeatTick + HEARTBEAT_TIME)) SendHeartbeat(now);
        // Before the handshake's answer too, because the handshake itself may have to be sent again.
        m_Connection->Update();
    }
}

bool NetClient::SendMsg(IMessage& msg) {
    if (!BeginMessage(msg.mID)) return false;
    msg.Write(m_pPacketOut);
    return EndMessage(msg.mID);
}

bool NetClient::SendMsg(MSGID nID, std::span<const uint8_t> data) {
    if (!BeginMessage(nID)) return false;
    m_pPacketOut.WriteBuffer(data);
    return EndMessage(nID);
}

bool NetClient::BeginMessage(MSGID nID) {
    // CheckNetStatus may call a script, so it runs before the packet is touched. Once this method
    // has returned true, m_pPacketOut holds the header, and the caller must add the body and call
    // EndMessage before the link sends anything else, because all its messages share this buffer.
    if (m_nNetStatus != NetStatus::OK || !CheckNetStatus(nID)) return false;
    const MessageHeader header{MSG_EP::Client, DestinationOf(nID), nID};
    if (header.destination == MSG_EP::Invalid) {
        TRACE::LogError("{0}::SendMsg there is no such message, id={1}", ClassName(), MsgName(nID));
        return false;
    }
    m_pPacketOut.Clear();
    header.Write(m_pPacketOut);
    return true;
}

bool NetClient::EndMessage(MSGID nID) {
    // The size includes the header, and the limit is that of the derived class. A result of true
    // means that the message fitted, not that the connection took it.
    const bool fits = m_pPacketOut.mSize() <= MaxMessageSize();
    if (fits)
        Transmit(nID, m_pPacketOut.mBuffer);
    else
        TRACE::LogError("{0}::SendMsg the message is too long, id={1}, size={2}, limit={3}", ClassName(), MsgName(nID),
                        m_pPacketOut.mSize(), MaxMessageSize());
    Wipe(m_pPacketOut.mBuffer);  // it may hold a ticket or a key
    return fits;
}

void NetClient::Transmit(MSGID, std::span<uint8_t> message) {
    m_Connection->SendData(message);
}

bool NetClient::CheckNetStatus(MSGID nID) const {
    // Only messages that IsWeakNet picks out are held back, and none on Combat. With a NetRttBad
    // of 300, a round trip of 300 still passes, while 301 calls the script and refuses the
    // message. Without a scheme there is no limit. The comparison goes by value even if the two
    // types differ in sign.
    if (m_nID == NetClientID::Combat || !IsWeakNet(nID)) return true;
    const VoScheme::SchemeClient* client = VoScheme::SchemeManager::Instance().mSchemeClient();
    if (!client || std::cmp_less_equal(NetClientManager::Instance().mRTT[m_nID], client->mScpClient.NetRttBad))
        return true;
    VoHelper::CallLuaFunc("OnNetBad");
    return false;
}

void NetClient::SendHandshake() {
    NetClientManager& manager = NetClientManager::Instance();
    if (m_nID == NetClientID::Combat)
        manager.Send<Clt_B_Handshake>(m_nID, mPublicKey());
    else
        manager.Send<Clt_A_Handshake>(m_nID, mPublicKey());
    // The wait starts with the handshake, so mRTT rises for a silent server even before the first
    // heartbeat.
    manager.ClearTempRTT(m_nID);
}

// The plain link ignores the key. The flag lets Update start the heartbeats, and makes Close leave
// the handler in place for messages that already wait in the queue.
bool NetClient::OnMsgHandshake(uint64_t) {
    m_bHandshakeDone = true;
    EventEngine::Instance().FireExecute(VoEventID::Net, VoEventType::NetHandshakeDone, m_nID, nullptr, false);
    return true;
}

void NetClient::SendHeartbeat(uint64_t nNowTick) {
    m_nHeartbeatTick = nNowTick;
    NetClientManager& manager = NetClientManager::Instance();
    if (m_nID == NetClientID::Combat)
        manager.Send<Clt_B_Heartbeat>(m_nID);
    else
        manager.Send<Clt_A_Heartbeat>(m_nID);
    // An earlier wait starts over here, but mRTT keeps the highest value reached until an answer
    // or a reset replaces it.
    manager.ClearTempRTT(m_nID);
    mHeartbeatRecv = false;
}

void NetClient::OnConnected() {
    TRACE::Log("NetClient::OnConnected 已连接，ip={0}, port={1}", m_szIP, m_nPort);
    Fire(VoEventType::NetConnected);
    // Has to be set before SendHandshake, because BeginMessage refuses everything in another
    // status.
    m_nNetStatus = NetStatus::OK;
    m_nHeartbeatTick.reset();
    SendHandshake();
    mHeartbeatRecv = true;
}

void NetClient::OnRecv(std::vector<uint8_t> data) {
    // The message's handler may release this link, as the answer to the login does.
    const std::shared_ptr<NetClient> self = shared_from_this();

    PacketIn packet(data);
    MessageHeader header;
    if (!header.Read(packet)) {
        TRACE::LogWarning("{0}::OnRecv msg has no header, size={1}", ClassName(), data.size());
        return;
    }
    // A script message gets all of data, header included, while Read goes on in packet from behind
    // the header. A message that is unknown or can't be read is logged and dropped, and the link
    // stays up.
    const std::shared_ptr<IMessage> msg = MessagePool::Instance().Get(header.id);
    if (!msg)
        TRACE::LogWarning("{0}::OnRecv msg can't found, EndPoint={1}, id={2}", ClassName(), EnumName(header.source),
                          MsgName(header.id));
    else if (msg->mLuaExecute())
        msg->LuaExecute(data);
    else if (msg->Read(packet))
        msg->Execute(*this);
    else
        TRACE::LogError("{0}::OnRecv msg can't be read, id={1}, size={2}", ClassName(), MsgName(header.id),
                        data.size());
}

void NetClient::OnError(NetErrorCode nErrorCode) {
    m_Connection->Release();  // what follows a frame that can't be read must not be played
    if (!m_isOpen) return;    // the link was closed before the error came
    // Comes before StartReconnect, whose Reconnecting status it would otherwise reset.
    Close();
    Fire(VoEventType::NetError);
    TRACE::LogError("NetClient::OnError 网络出错，错误码={0}", nErrorCode);
    StartReconnect();
}

void NetClient::Fire(VoEventType type) const {
    EventEngine::Instance().FireExecute(VoEventID::Net, type, m_nID);
}

bool NetClientRC4::Create(NetClientID nID, bool bTcp) {
    // Each connection begins with a cipher that has no key yet and with its own key pair, so
    // nothing agreed on the old connection carries over.
    m_Cipher = LinkCipher();
    DH64::KeyPair(m_nPrivateKey, m_nPublicKey);
    return NetClient::Create(nID, bTcp);
}

void NetClientRC4::Close() {
    // Messages held back are still unciphered, so they are wiped before they are dropped.
    for (WaitingMessage& message : std::exchange(m_Waiting, {}))
        Wipe(message.bytes);
    NetClient::Close();
}

bool NetClientRC4::OnMsgHandshake(uint64_t nPublicKey) {
    const auto agree = [&] { m_Cipher.SetKey(DH64::Secret(m_nPrivateKey, nPublicKey)); };
    // When no key can be agreed, the flag stays down and the messages go on waiting until Close
    // drops them.
    if (!GuardedCall(ClassName(), __func__, agree)) return false;
    // The key must be set by now: from this call on, Transmit ciphers and sends where it queued
    // before.
    NetClient::OnMsgHandshake(nPublicKey);
    // They leave in the order in which they were queued. The exchange empties m_Waiting first, so
    // the loop runs over a list that nothing else can change.
    for (WaitingMessage& message : std::exchange(m_Waiting, {}))
        Transmit(message.nID, message.bytes);
    return true;
}

void NetClientRC4::OnRecv(std::vector<uint8_t> data) {
    // Deciphers in place, so that the base class finds a plain header. The answer to the handshake
    // passes through here too, before SetKey has been called.
    m_Cipher.Apply(data);
    NetClient::OnRecv(std::move(data));
}

size_t NetClientRC4::MaxMessageSize() const {
    // EndMessage refuses anything longer, so the cipher isn't given more than its own limit, not
    // even from m_Waiting.
    return std::min(NetClient::MaxMessageSize(), LinkCipher::MAX_MESSAGE_SIZE);
}

void NetClientRC4::Transmit(MSGID nID, std::span<uint8_t> message) {
    // The handshake itself can't wait, because m_Waiting is sent only after its answer. The others
    // are copied, since EndMessage wipes the buffer behind `message` as soon as this returns.
    if (!IsHandshakeDone() && nID != MSGID::Clt_A_Handshake) {
        m_Waiting.push_back({nID, {message.begin(), message.end()}});
        return;
    }
    m_Cipher.Apply(message);
    NetClient::Transmit(nID, message);
}

}  // namespace VoNet
