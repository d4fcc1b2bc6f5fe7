#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <span>
#include <vector>

namespace VoBase {

// RC4, except that its key stream starts at two given indices and not at 0 and 0.
class RC4Cipher {
public:
    RC4Cipher(uint8_t startI, uint8_t startJ) : m_startI(startI), m_startJ(startJ) {}

    void Init(std::span<const uint8_t> key);  // of one byte or more
    // Enciphers or deciphers in place, going on in the key stream where the last call stopped.
    void XORKeyStream(std::span<uint8_t> data);

private:
    std::array<uint8_t, 256> s{};
    uint8_t m_i = 0;
    uint8_t m_j = 0;
    uint8_t m_startI;
    uint8_t m_startJ;
};

// The cipher of the login and base links, for either end. It starts with the default key and the start indices of
// GlobalConfig. Every message, in both directions, meets the key stream from its beginning. So the stream is computed
// only once for each key, and kept.
class LinkCipher {
public:
    static constexpr size_t MAX_MESSAGE_SIZE = 32768;  // what the servers can decipher

    LinkCipher();

    void SetKey(uint64_t key);
    void Apply(std::span<uint8_t> message);  // enciphers or deciphers a whole message in place

private:
    RC4Cipher m_RC4;
    std::vector<uint8_t> m_keyStream;  // as long as the longest message so far
};

}  // namespace VoBase
