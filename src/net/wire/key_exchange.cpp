#include "net/wire/key_exchange.h"

#include <stdexcept>

#include "platform/secrets.h"

namespace VoBase {

namespace {

// Both numbers are below p, and their sum may not fit into 64 bits.
uint64_t add_mod_p(uint64_t a, uint64_t b) {
    return a >= DH64::p - b ? a - (DH64::p - b) : a + b;
}

// Multiplies by doubling and adding, because 32-bit processors have no 128-bit numbers.
uint64_t mul_mod_p(uint64_t a, uint64_t b) {
    uint64_t product = 0;
    for (; b != 0; b >>= 1) {
        if (b & 1) product = add_mod_p(product, a);
        a = add_mod_p(a, a);
    }
    return product;
}

uint64_t pow_mod_p(uint64_t a, uint64_t b) {
    if (b == 1) return a;
    const uint64_t root = pow_mod_p(a, b >> 1);
    const uint64_t square = mul_mod_p(root, root);
    return b & 1 ? mul_mod_p(square, a) : square;
}

}  // namespace

void DH64::KeyPair(uint64_t& privateKey, uint64_t& publicKey) {
    // Each half has 31 random bits, and the lower one is never 0.
    privateKey = (SecureRandom() & 0x7fffffff'7fffffff) + 1;
    publicKey = PublicKey(privateKey);
}

uint64_t DH64::PublicKey(uint64_t privateKey) {
    return Secret(privateKey, g);
}

uint64_t DH64::Secret(uint64_t privateKey, uint64_t anotherPublicKey) {
    const uint64_t key = anotherPublicKey % p;
    if (key == 0) throw std::invalid_argument("DH64 zero public key");
    if (key == 1 || key == p - 1) throw std::invalid_argument("DH64 unsafe public key");
    if (privateKey == 0) throw std::invalid_argument("DH64 zero private key");
    return pow_mod_p(key, privateKey);
}

}  // namespace VoBase
