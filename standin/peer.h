#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <vector>

#include "net/messages/ids.h"
#include "net/wire/cipher.h"
#include "standin/settings.h"

namespace StandIn {

using namespace VoNet;

using RawBytes = std::span<const uint8_t>;

// The server's end of one link. It answers the handshake and the heartbeats itself. A closed peer sends nothing and
// tells nobody: whoever holds one asks IsOpen.
class Peer : public std::enable_shared_from_this<Peer> {
public:
    // A login or base link has a cipher, and a battle link has none.
    explicit Peer(std::optional<LinkCipher> cipher) : m_cipher(std::move(cipher)) {}
    virtual ~Peer() = default;

    // Deciphers a message in place. Returns its id when a server has to handle it, with `body` set to read the rest.
    std::optional<MSGID> Receive(std::span<uint8_t> message, PacketIn& body);

    // Sends a message whose body is these fields. RawBytes are written as they are.
    template <class... Fields>
    void Send(MSGID id, const Fields&... fields) {
        PacketOut message;
        MessageHeader{DestinationOf(id), MSG_EP::Client, id}.Write(message);
        (Append(message, fields), ...);
        SendWhole(id, message.mBuffer);
    }

    virtual bool HasRoom() const { return true; }  // false: a message would wait for earlier ones to arrive
    virtual void Close() { m_isOpen = false; }
    bool IsOpen() const { return m_isOpen; }
    bool IsBattleLink() const { return !m_cipher; }

    uint64_t mLastHeard = 0;
    std::function<Fate(MSGID)> mFate = Settings().fate;

private:
    virtual void Transmit(RawBytes message) = 0;

    static void Append(PacketOut& message, RawBytes bytes) { message.WriteBuffer(bytes); }
    template <class Field>
    static void Append(PacketOut& message, const Field& field) {
        message.Write(field);
    }
    void SendWhole(MSGID id, std::span<uint8_t> message);
    void ShakeHands(MSGID id, PacketIn& body);

    std::optional<LinkCipher> m_cipher;
    bool m_isOpen = true;
    bool m_hasShakenHands = false;
};

// Keys and 64-bit ids travel as decimal text in the bodies that the scripts read, whose numbers can't hold them.
U8String Decimal(uint64_t number);
bool ReadDecimal(PacketIn& body, uint64_t& number);

bool IsUsableKey(uint64_t publicKey);  // whether DH64::Secret accepts it

}  // namespace StandIn
