/*
 * Stands between the raw messages of a link and the servers that handle them. Incoming bytes are
 * deciphered and their header is read; handshakes and heartbeats are answered here, and the rest
 * goes back to the caller by its id. Outgoing messages pass the fate function, then the cipher,
 * then the transport. The handshake must come first, and on a link with a cipher it also replaces
 * the key.
 */
#include "standin/peer.h"

#include <string>

#include "base/text/convert.h"
#include "net/wire/key_exchange.h"
#include "platform/clock.h"

namespace StandIn {

std::optional<MSGID> Peer::Receive(std::span<uint8_t> message, PacketIn& body) {
    if (m_cipher) m_cipher->Apply(message);
    body = PacketIn(message);
    MessageHeader header;
    if (!m_isOpen || !header.Read(body)) return {};
    if (!m_hasShakenHands) {
        ShakeHands(header.id, body);
        return {};
    }
    if (header.id != MSGID::Clt_A_Heartbeat && header.id != MSGID::Clt_B_Heartbeat) return header.id;
    if (uint64_t clientTime = 0; body.Read(clientTime)) Send(header.id, clientTime, Clock::Utc());
    return {};
}

// What doesn't begin with a handshake is no client of ours.
void Peer::ShakeHands(MSGID id, PacketIn& body) {
    uint64_t clientKey = 0;
    if (id != (m_cipher ? MSGID::Clt_A_Handshake : MSGID::Clt_B_Handshake) || !body.Read(clientKey)) return Close();
    m_hasShakenHands = true;
    if (!m_cipher) return Send(id, uint64_t{0});
    if (!IsUsableKey(clientKey)) return Close();

    uint64_t privateKey = 0;
    uint64_t publicKey = 0;
    DH64::KeyPair(privateKey, publicKey);
    Send(id, publicKey);  // still under the default key
    m_cipher->SetKey(DH64::Secret(privateKey, clientKey));
}

void Peer::SendWhole(MSGID id, std::span<uint8_t> message) {
    const Fate fate = m_isOpen ? mFate(id) : Fate::Withheld;
    if (fate == Fate::Withheld) return;
    if (fate == Fate::LinkClosed) return Close();
    // The header has been written by now, so there is a byte to drop.
    if (fate == Fate::CutShort) message = message.first(message.size() - 1);
    if (m_cipher) m_cipher->Apply(message);
    Transmit(message);
}

U8String Decimal(uint64_t number) {
    U8String text;
    text = std::to_string(number);
    return text;
}

bool ReadDecimal(PacketIn& body, uint64_t& number) {
    U8String text;
    const std::optional<uint64_t> read = body.Read(text) ? ToNumber<uint64_t>(text) : std::nullopt;
    number = read.value_or(0);
    return read.has_value();
}

bool IsUsableKey(uint64_t publicKey) {
    // Powers of 0, 1 and p - 1 are again only 0, 1 or p - 1, so the secret would hardly depend on
    // the private key.
    return publicKey > 1 && publicKey < DH64::p - 1;
}

}  // namespace StandIn
