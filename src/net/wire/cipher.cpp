/*
 * Enciphers link messages with a key stream that LinkCipher computes once for each key and extends
 * when a longer message comes.
 */
#include "net/wire/cipher.h"

#include <algorithm>
#include <bit>
#include <functional>
#include <numeric>
#include <utility>

#include "base/settings.h"
#include "platform/secrets.h"

namespace VoBase {

void RC4Cipher::Init(std::span<const uint8_t> key) {
    m_i = m_startI;
    m_j = m_startJ;
    std::iota(s.begin(), s.end(), uint8_t{0});
    uint8_t j = 0;
    for (size_t k = 0; k < s.size(); ++k) {
        // The sum wraps at 256, which keeps j inside the table.
        j += s[k] + key[k % key.size()];
        std::swap(s[k], s[j]);
    }
}

void RC4Cipher::XORKeyStream(std::span<uint8_t> data) {
    for (uint8_t& byte : data) {
        m_j += s[++m_i];
        std::swap(s[m_i], s[m_j]);
        byte ^= s[static_cast<uint8_t>(s[m_i] + s[m_j])];
    }
}

LinkCipher::LinkCipher() : m_RC4(GlobalConfig::Instance().CipherStartI, GlobalConfig::Instance().CipherStartJ) {
    SetKey(GlobalConfig::Instance().CLIENT_DEFAULT_KEY);
}

void LinkCipher::SetKey(uint64_t key) {
    m_RC4.Init(std::bit_cast<std::array<uint8_t, sizeof(key)>>(key));
    // Wiped first, because clear() alone leaves the old bytes in memory.
    Wipe(m_keyStream);
    m_keyStream.clear();
}

void LinkCipher::Apply(std::span<uint8_t> message) {
    // After a message of 10 bytes, one of 25 computes only the 15 new ones. This relies on m_RC4
    // standing exactly at the end of m_keyStream, so nothing else may advance it.
    if (const size_t known = m_keyStream.size(); known < message.size()) {
        m_keyStream.resize(message.size());
        m_RC4.XORKeyStream(std::span(m_keyStream).subspan(known));
    }
    std::transform(message.begin(), message.end(), m_keyStream.begin(), message.begin(), std::bit_xor<uint8_t>());
}

}  // namespace VoBase
