// The expected numbers and bytes were worked out by a separate program.

#include "net/wire/cipher.h"

#include <gmock/gmock.h>

#include <set>

#include "base/settings.h"
#include "net/wire/key_exchange.h"
#include "support/net/bytes.h"

using namespace VoBase;

namespace {

// The message comes in by value, so Apply, which works in place, changes only this copy and the
// caller's bytes stay as they were.
Bytes Ciphered(LinkCipher& cipher, Bytes message) {
    cipher.Apply(message);
    return message;
}

}  // namespace

TEST(LinkCipher, StartsEveryMessageAtTheBeginningOfTheKeyStream) {
    LinkCipher cipher;
    // Bytes(3) holds three zeros. The second call below it ciphers nothing, and the twelve zeros
    // after that begin with the same 4a 57 3b, so no message moves the start of the next one.
    EXPECT_EQ(Ciphered(cipher, Bytes(3)), Hex("4a 57 3b"));
    EXPECT_EQ(Ciphered(cipher, {}), Bytes());
    EXPECT_EQ(Ciphered(cipher, Bytes(12)), Hex("4a 57 3b c6 9e 12 dd df 3b ba d3 f4"));
    const Bytes longest = Ciphered(cipher, Bytes(32768));
    EXPECT_EQ(Bytes(longest.end() - 4, longest.end()), Hex("39 dc 65 ae"));

    cipher.SetKey(0x0123456789abcdef);
    EXPECT_EQ(Ciphered(cipher, Hex("01 03 04 00 61 62 63")), Hex("b6 d5 8a 21 e3 31 de"));
    // Ciphering the ciphered bytes again gives back the first message, so one call serves both
    // directions as long as both ends hold the same key.
    EXPECT_EQ(Ciphered(cipher, Hex("b6 d5 8a 21 e3 31 de")), Hex("01 03 04 00 61 62 63"));
}

TEST(LinkCipher, TakesItsDefaultKeyAndStartFromTheSettings) {
    GlobalConfig& config = GlobalConfig::Instance();
    config.CLIENT_DEFAULT_KEY = 7;
    config.CipherStartI = 1;
    config.CipherStartJ = 2;
    // The cipher has to be built after the three assignments and before Release, because it takes
    // the key and both start values when it is constructed.
    LinkCipher cipher;
    config.Release();
    EXPECT_EQ(Ciphered(cipher, Bytes(4)), Hex("cd 69 7b 11"));
}

TEST(DH64, GivesBothSidesTheSameSecret) {
    constexpr uint64_t x = 0x7fffffff80000000, y = 0x123456780abcdef0;
    EXPECT_EQ(DH64::PublicKey(1), 5);
    EXPECT_EQ(DH64::PublicKey(x), 0x20c087da38b2c534);
    EXPECT_EQ(DH64::PublicKey(y), 0xd068837722e2424b);
    EXPECT_EQ(DH64::Secret(x, DH64::PublicKey(y)), 0x5da440dc5c5f95e3);
    EXPECT_EQ(DH64::Secret(y, DH64::PublicKey(x)), 0x5da440dc5c5f95e3);
    // p - 2 stands for -2, and y + 1 is odd, so this covers a large base with a large exponent.
    // The line below shows that a public key is first reduced modulo p: p + 7 to the power 1 gives
    // 7.
    EXPECT_EQ(DH64::Secret(y + 1, DH64::p - 2), 0x5a32c5554e2b6a00);
    EXPECT_EQ(DH64::Secret(1, DH64::p + 7), 7);
}

TEST(DH64, RefusesKeysWhoseSecretAnybodyKnows) {
    // Modulo p these are 0, 1, p - 1, 0 and 1. Powers of 0 and 1 never change, and those of p - 1
    // are only 1 or p - 1, whatever the private key is.
    for (const uint64_t key : {uint64_t{0}, uint64_t{1}, DH64::p - 1, DH64::p, DH64::p + 1})
        EXPECT_THROW(DH64::Secret(12345, key), std::invalid_argument) << key;
    // The power 0 of the base would give the public key 1, which the loop above has just seen
    // refused.
    EXPECT_THROW(DH64::PublicKey(0), std::invalid_argument);
}

TEST(DH64, DrawsANewPairEachTime) {
    std::set<uint64_t> drawn;
    for (int i = 0; i < 20; ++i) {
        uint64_t privateKey = 0, publicKey = 0;
        DH64::KeyPair(privateKey, publicKey);
        EXPECT_EQ(publicKey, DH64::PublicKey(privateKey));
        EXPECT_TRUE(drawn.insert(privateKey).second);
    }
}
