/*
 * Checks MD5 against known digests in hexadecimal and checks that one object can hash several
 * messages in turn.
 */
#include "base/math/md5.h"

#include <gtest/gtest.h>

namespace VoBase {

TEST(MD5, MatchesThePublishedDigests) {
    const struct {
        std::string text;
        const char* digest;
    } cases[] = {
        {"", "d41d8cd98f00b204e9800998ecf8427e"},
        {"abc", "900150983cd24fb0d6963f7d28e17f72"},
        {"ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789", "d174ab98d277d9f5a5611c2c9f419d9f"},
        {"12345678901234567890123456789012345678901234567890123456789012345678901234567890",
         "57edf4a22be3c955ac49da2e2107b67a"},
        {std::string(64, 'x'), "c1bb4f81d892b2d57947682aeb252456"},
        {"中场", "070e020c9dd7ca3135f0d17465fa8cbe"},
    };
    for (const auto& [text, digest] : cases)
        EXPECT_EQ(MD5::GetMd5String(text), digest) << text;
}

TEST(MD5, IsReadyForTheNextMessage) {
    const uint8_t message[] = {1, 2, 3};
    MD5 md5 = MD5::Create();
    const auto first = md5.ComputeHash(message);
    // ComputeHash must start from a fresh state; a leftover one would change the second digest.
    // HashValue keeps the latest result.
    EXPECT_EQ(md5.ComputeHash(message), first);
    EXPECT_EQ(md5.HashValue, first);
}

}  // namespace VoBase
