#pragma once

#include <cstdint>

namespace VoBase {

// Diffie-Hellman on 64 bits: each side sends its public key, and both compute the same secret. The size is fixed by the
// servers; it is too small to stop a determined listener, and proves nobody's identity.
struct DH64 {
    static constexpr uint64_t p = UINT64_MAX - 58;
    static constexpr uint64_t g = 5;

    static void KeyPair(uint64_t& privateKey, uint64_t& publicKey);

    // Both throw std::invalid_argument for a private key of 0. Secret also throws for the public keys 0, 1 and p - 1,
    // whose secret anybody can guess. Of a key from p up, the remainder counts.
    static uint64_t PublicKey(uint64_t privateKey);
    static uint64_t Secret(uint64_t privateKey, uint64_t anotherPublicKey);
};

}  // namespace VoBase
