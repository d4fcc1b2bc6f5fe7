/*
 * Plays the server's side of the client's links in memory. The constructor gives NetClientManager
 * a factory, so each link that is created gets a Connection, which notes in its End and in mSent
 * what the client sends. The other way, a message is built, passed through that same connection's
 * cipher and handed to VoNetCenter by Deliver. A link must therefore be created before anything
 * can arrive on it, and ShakeHands relies on the key from the handshake that the client has sent.
 */
#include "support/net/fake_network.h"

#include <stdexcept>
#include <utility>

#include "net/wire/cipher.h"
#include "net/wire/key_exchange.h"

namespace VoNet {

class FakeNetwork::Connection final : public IVoConnection {
public:
    Connection(FakeNetwork& network, NetClientID link) : m_network(network), m_link(link) {}

    // Success here means no more than that the attempt was noted. The client hears that the link
    // stands when Connected delivers it.
    bool Connect(const std::string& ip, int32_t port) override {
        End& end = m_network.m_ends[m_link];
        end.isOpen = true;
        end.ip = ip;
        end.port = port;
        ++end.connects;
        return true;
    }

    bool SendData(std::span<const uint8_t> data) override {
        // The End keeps the bytes as they travelled; `message` is a copy, which is deciphered in
        // place.
        std::vector<uint8_t> message = m_network.m_ends[m_link].wire.emplace_back(data.begin(), data.end());
        Cipher(message);
        PacketIn packet(message);
        MessageHeader header;
        header.Read(packet);
        if (header.id == MSGID::Clt_A_Handshake || header.id == MSGID::Clt_B_Handshake) {
            // Kept for ShakeHands, which derives the shared secret from it.
            packet.Read(mClientKey);
        } else if (header.id != MSGID::Clt_A_Heartbeat && header.id != MSGID::Clt_B_Heartbeat) {
            const SentMessage sent{m_link, header.id, {packet.Rest().begin(), packet.Rest().end()}};
            // Stored before the callback runs, so mOnSent already finds the message in mSent. The
            // callback gets the local copy, which stays valid even if it calls ForgetSent.
            m_network.mSent.push_back(sent);
            if (m_network.mOnSent) m_network.mOnSent(sent);
        }
        return true;
    }

    size_t MaxMessageSize() const override { return UINT16_MAX; }

    // Serves both directions, deciphering what the client sends and enciphering what it receives.
    // Messages of the combat link travel plain.
    void Cipher(std::span<uint8_t> message) {
        if (m_link != NetClientID::Combat) mCipher.Apply(message);
    }

    LinkCipher mCipher;
    uint64_t mClientKey = 0;

private:
    void Close() override { m_network.m_ends[m_link].isOpen = false; }

    FakeNetwork& m_network;
    NetClientID m_link;
};

FakeNetwork::FakeNetwork() {
    MessagePool::Instance().Create();
    NetClientManager::Instance().mConnectionFactory = [this](NetClientID link, bool bTcp) {
        // A new connection starts with a fresh End, so address and wire are empty again, but the
        // count is carried over: after two connects it starts at 2, and the next Connect makes it
        // 3.
        m_ends[link] = {.bTcp = bTcp, .connects = m_ends[link].connects};
        return m_connections[link] = std::make_shared<Connection>(*this, link);
    };
}

FakeNetwork::~FakeNetwork() {
    // Released while the members still exist, because a connection that is closed now writes to
    // m_ends.
    NetClientManager::Instance().Release();
    NetClientManager::Instance().mConnectionFactory = nullptr;
    MessagePool::Instance().Release();
}

void FakeNetwork::Open(NetClientID link) {
    NetClientManager::Instance().CreateNetClient(link, true)->Connect();
    Accept(link);
}

void FakeNetwork::Accept(NetClientID link) {
    Connected(link);
    ShakeHands(link);
}

void FakeNetwork::Connected(NetClientID link) {
    Deliver(link, {.type = NetInfoType::Connected});
}

void FakeNetwork::ShakeHands(NetClientID link) {
    // The combat link has no cipher, so its answer needs no key exchange.
    if (link == NetClientID::Combat) return Receive(link, MSGID::Clt_B_Handshake, Body(uint64_t{0}));

    // The key changes before the client hears the answer, because the client may send at once.
    constexpr uint64_t privateKey = 0x1234'5678'0abc'def0;
    Connection& connection = *m_connections.at(link);
    std::vector<uint8_t> answer =
        Body(MSG_EP::Agent, MSG_EP::Client, MSGID::Clt_A_Handshake, DH64::PublicKey(privateKey));
    // The answer itself still goes through the cipher as it was before the exchange; the new key
    // counts from the next message on.
    connection.Cipher(answer);
    connection.mCipher.SetKey(DH64::Secret(privateKey, connection.mClientKey));
    Deliver(link, {.type = NetInfoType::Data, .data = std::move(answer)});
}

void FakeNetwork::Fail(NetClientID link, NetErrorCode error) {
    Deliver(link, {.type = NetInfoType::Error, .error = error});
}

void FakeNetwork::Receive(NetClientID link, MSGID id, std::span<const uint8_t> body) {
    PacketOut message;
    MessageHeader{DestinationOf(id), MSG_EP::Client, id}.Write(message);
    message.WriteBuffer(body);
    ReceiveBytes(link, std::move(message.mBuffer));
}

void FakeNetwork::ReceiveBytes(NetClientID link, std::vector<uint8_t> message) {
    // Without a connection there is nothing to encipher with, and Deliver then throws.
    if (m_connections.at(link)) m_connections[link]->Cipher(message);
    Deliver(link, {.type = NetInfoType::Data, .data = std::move(message)});
}

void FakeNetwork::Deliver(NetClientID link, NetInfo info) {
    if (!m_connections.at(link)) throw std::logic_error("The client has never created this link");
    info.connection = m_connections[link];
    // Dispatching at once runs the client's handler inside this call, so a test can check the
    // effect on the next line.
    VoNetCenter::Instance().Push(std::move(info));
    VoNetCenter::Instance().Dispatch();
}

// Leaves the rest of each End alone: whether it is open, its address and its count of connects.
void FakeNetwork::ForgetSent() {
    mSent.clear();
    for (End& end : m_ends)
        end.wire.clear();
}

std::vector<std::vector<uint8_t>> FakeNetwork::Bodies(MSGID id) const {
    std::vector<std::vector<uint8_t>> bodies;
    for (const SentMessage& message : mSent)
        if (message.id == id) bodies.push_back(message.body);
    return bodies;
}

}  // namespace VoNet
