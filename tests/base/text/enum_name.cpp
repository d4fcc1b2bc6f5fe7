/*
 * Turns enum values into their names, and into their numbers where no name is found, as for the
 * named value 99.
 */
#include "base/text/enum_name.h"

#include <gtest/gtest.h>

using namespace VoBase;

TEST(EnumName, NamesWhatHasAName) {
    enum class Kind : int32_t { None = -1, First = 1, Last = 98, Beyond = 99 };
    EXPECT_EQ(EnumName(Kind::None), "None");
    EXPECT_EQ(EnumName(Kind::First), "First");
    EXPECT_EQ(EnumName(Kind::Last), "Last");
    EXPECT_EQ(EnumName(Kind::Beyond), "99");
    EXPECT_EQ(EnumName(Kind{5}), "5");
    EXPECT_EQ(EnumName(Kind{-2}), "-2");
}
