#pragma once

// A link to one server. It connects, shakes hands, sends a heartbeat every five seconds, and passes each received
// message to that id's object in the pool. It tells its state by events of the group Net, with its id as the source.
//
// When the base link fails it closes the combat link and tries again every five seconds. When the combat link fails it
// closes the base link, and the scripts decide what follows. The login link only reports its failure.

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/events/event_catalogue.h"
#include "base/game/links.h"
#include "net/connections/connection.h"
#include "net/messages/message.h"
#include "net/wire/cipher.h"

namespace VoNet {

enum class NetStatus : int32_t { None = 0, Connecting = 1, Reconnecting = 2, OK = 3 };

// The link without a cipher, for the battle server.
class NetClient : public IVoConnEvent, public std::enable_shared_from_this<NetClient> {
public:
    static constexpr uint64_t HEARTBEAT_TIME = 5000;  // both in milliseconds
    static constexpr uint64_t RECONNECT_TIME = 5000;

    ~NetClient() override;

    // Gives the link a new connection. Its address stays.
    virtual bool Create(NetClientID nID, bool bTcp);
    void SetIP(std::string ip, int32_t port);
    bool Connect();
    // What has come since the handshake is still handled, until the link gets a new connection.
    virtual void Close();
    void StartReconnect();
    void Update();

    // Both return false, and send nothing, when the link is not up, the round trip is too bad for this message, or the
    // message is too long. The second takes a body that is written already.
    bool SendMsg(IMessage& msg);
    bool SendMsg(MSGID nID, std::span<const uint8_t> data);
    void SendHeartbeat(uint64_t nNowTick);  // takes Clock::Tick()

    // Takes the server's answer to the handshake. Returns false when its key is refused.
    virtual bool OnMsgHandshake(uint64_t nPublicKey);

    void OnConnected() override;
    void OnRecv(std::vector<uint8_t> data) override;
    void OnError(NetErrorCode nErrorCode) override;

    NetClientID mID() const { return m_nID; }
    NetStatus mStatus() const { return m_nNetStatus; }
    bool IsHandshakeDone() const { return m_bHandshakeDone; }

    bool mHeartbeatRecv = true;  // false from a heartbeat until its answer

protected:
    virtual std::string_view ClassName() const { return "NetClient"; }  // for the log
    virtual uint64_t mPublicKey() const { return 0; }
    virtual size_t MaxMessageSize() const { return m_Connection->MaxMessageSize(); }
    // Puts a whole message on the connection, and may change its bytes on the way.
    virtual void Transmit(MSGID nID, std::span<uint8_t> message);

private:
    void SendHandshake();
    bool CheckNetStatus(MSGID nID) const;
    bool BeginMessage(MSGID nID);
    bool EndMessage(MSGID nID);
    void Fire(VoEventType type) const;

    NetClientID m_nID = NetClientID::Login;
    NetStatus m_nNetStatus = NetStatus::None;
    bool m_bHandshakeDone = false;
    std::string m_szIP;
    int32_t m_nPort = 0;
    std::shared_ptr<IVoConnection> m_Connection;
    bool m_isOpen = false;  // from Create to Close
    PacketOut m_pPacketOut;
    std::optional<uint64_t> m_nHeartbeatTick;  // of the last heartbeat on this connection
    uint64_t m_nReconnectTime = 0;             // the tick of the failure or of the last attempt
};

// The enciphered link, for the agent and the game server. The handshake travels under the default key and everything
// after it under the agreed one, so a message that is sent in between waits for the server's answer.
class NetClientRC4 final : public NetClient {
public:
    bool Create(NetClientID nID, bool bTcp) override;
    void Close() override;
    bool OnMsgHandshake(uint64_t nPublicKey) override;
    void OnRecv(std::vector<uint8_t> data) override;

private:
    std::string_view ClassName() const override { return "NetClientRC4"; }
    uint64_t mPublicKey() const override { return m_nPublicKey; }
    size_t MaxMessageSize() const override;
    void Transmit(MSGID nID, std::span<uint8_t> message) override;

    struct WaitingMessage {
        MSGID nID;
        std::vector<uint8_t> bytes;
    };

    LinkCipher m_Cipher;
    uint64_t m_nPrivateKey = 0;
    uint64_t m_nPublicKey = 0;
    std::vector<WaitingMessage> m_Waiting;
};

}  // namespace VoNet
