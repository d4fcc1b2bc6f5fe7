/*
 * Checks the 64-bit Mersenne Twister number by number, since equal seeds must give equal
 * sequences. The standard library serves as reference for a single seed, fixed numbers for an
 * array of seeds. Range is built on the same sequence.
 */
#include "base/math/random.h"

#include <gtest/gtest.h>

#include <random>

namespace VoBase {

TEST(MT19937, FollowsTheReferenceForANumber) {
    for (const uint64_t seed : {uint64_t{0}, uint64_t{5489}, UINT64_MAX}) {
        MT19937 random;
        random.Seed(seed);
        std::mt19937_64 reference(seed);
        for (int i = 0; i < 1000; ++i)
            ASSERT_EQ(random.UInt64(), reference()) << seed << " " << i;
    }
    // Without Seed the generator starts as if seeded with 5489, the standard default.
    EXPECT_EQ(MT19937().UInt64(), 14514284786278117030u);
}

TEST(MT19937, FollowsTheReferenceForAnArray) {
    const uint64_t keys[] = {0x12345, 0x23456, 0x34567, 0x45678};
    MT19937 random;
    random.Seed(keys);
    for (const uint64_t expected :
         {7266447313870364031u, 4946485549665804864u, 16945909448695747420u, 16394063075524226720u,
          4873882236456199058u, 14877448043947020171u, 6740343660852211943u, 13857871200353263164u}) {
        EXPECT_EQ(random.UInt64(), expected);
    }
}

TEST(MT19937, RangeIncludesBothEnds) {
    MT19937 random;
    random.Seed(1);
    int counts[3] = {};
    // A fixed seed makes the counts repeatable; each of the three values should come up about 1000
    // times.
    for (int i = 0; i < 3000; ++i) {
        const int32_t drawn = random.Range(-1, 1);
        ASSERT_TRUE(drawn >= -1 && drawn <= 1);
        ++counts[drawn + 1];
    }
    for (const int count : counts)
        EXPECT_NEAR(count, 1000, 150);
}

TEST(MT19937, RangeWithoutAChoiceDrawsNothing) {
    MT19937 random;
    EXPECT_EQ(random.Range(5, 5), 5);
    EXPECT_EQ(random.Range(7, 3), 3);
    // This is still the first number of the sequence, so neither call above used one up. With
    // reversed bounds the result is the second, 3.
    EXPECT_EQ(random.UInt64(), 14514284786278117030u);
}

}  // namespace VoBase
