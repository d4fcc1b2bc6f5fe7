/*
 * Checks text patterns whose numbered placeholders are filled from the arguments, with D for
 * padded whole numbers and N for grouped decimals.
 */
#include "base/text/format.h"

#include <gtest/gtest.h>

#include <limits>

using namespace VoBase;

TEST(Format, FillsPlaceholders) {
    enum class Kind : uint8_t { Second = 2 };
    EXPECT_EQ(Format("{1}-{0:D2}, {0}", 7, "a"), "a-07, 7");
    // The sign does not count towards the three digits.
    EXPECT_EQ(Format("{0:D2} {1:D3}", 123, -5), "123 -005");
    EXPECT_EQ(Format("({0:N2}MB)", 1234567.891), "(1,234,567.89MB)");
    EXPECT_EQ(Format("{0:N2} {1:N0}", -123, 1000u), "-123.00 1,000");
    EXPECT_EQ(Format("{0} {1} {2}", true, Kind::Second, 1.5f), "True 2 1.5");
    EXPECT_EQ(Format("{a{0}}", 1), "{a1}");
}

TEST(Format, LeavesWhatItCannotFill) {
    const char* none = nullptr;
    // A placeholder that is malformed or has no argument stays in the text as written.
    for (const char* pattern :
         {"{1}", "{-1}", "{}", "{0", "}", "{0:D999999999}", "{0:X}", "{0:", "{99999999999}", "{ 0}"})
        EXPECT_EQ(Format(pattern, 5), pattern);
    EXPECT_EQ(Format("{0:D2} {1}", "text", none), "{0:D2} {1}");
    EXPECT_EQ(Format("{0} {{}}"), "{0} {{}}");
    EXPECT_EQ(Format("{0:N2}", std::numeric_limits<double>::infinity()), "inf");
}
