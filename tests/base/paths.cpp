/*
 * Checks two predicates on text: whether a relative path stays below its folder, and whether a
 * name is a single plain file name.
 */
#include "base/paths.h"

#include <gtest/gtest.h>

using namespace VoBase;

TEST(Paths, StayInsideTheirFolder) {
    for (const char* path : {"", "misc/a b.ab", "..a/b..c"})
        EXPECT_TRUE(StaysInside(path)) << path;
    for (const char* path : {"/etc", "..", "a/../../b", "a/..", "..\\a", "a\nb", "\x7f"})
        EXPECT_FALSE(StaysInside(path)) << path;
    // The explicit length keeps the zero byte inside the view.
    EXPECT_FALSE(StaysInside(std::string_view("a\0b", 3)));
    EXPECT_TRUE(IsPlainFileName("战队 1.chat"));
    for (const char* name : {"", ".", "..", "a/b", "a\\b", "a\tb"})
        EXPECT_FALSE(IsPlainFileName(name)) << name;
}
