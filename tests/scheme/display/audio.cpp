/*
 * Loads sound rows and checks the interrupt list, the pitch range and the refusal of an incomplete
 * pitch.
 */
#include "scheme/display/audio.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"

namespace VoScheme {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(Audio, ReadsPitchAndInterruptList) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Audio,
                                "1,10001,0.5,True,40,5,2,1.5,3;x;5,False,1,False,2,900;1100\n"
                                "2,10002,1,False,0,0,0,0,,False,0,True,1,\n"));
    const SScpAudio* steps = Scp<SchemeAudio>().Get(1);
    ASSERT_TRUE(steps);
    // The unreadable x becomes 0 and keeps its place; the row is still accepted.
    EXPECT_THAT(steps->szInterruptList, ElementsAre(3, 0, 5));
    // The pitch cell holds thousandths: 900;1100 gives 0.9 to 1.1. Without a pair, as in row 2,
    // the pitch is exactly 1.
    EXPECT_FLOAT_EQ(steps->fPitchMin, 0.9f);
    EXPECT_FLOAT_EQ(steps->fPitchMax, 1.1f);
    const float pitch = steps->PitchValue();
    EXPECT_TRUE(pitch >= 0.9f && pitch <= 1.1f) << pitch;

    const SScpAudio* music = Scp<SchemeAudio>().Get(2);
    ASSERT_TRUE(music);
    EXPECT_EQ(music->PitchValue(), 1);
    EXPECT_EQ(Scp<SchemeAudio>().Get(3), nullptr);
}

TEST(Audio, RefusesHalfAPitch) {
    LoadedTables tables;
    EXPECT_FALSE(tables.LoadRows(SchemeID::Audio, "1,10001,0.5,True,40,5,2,1.5,,False,1,False,2,900\n"));
    EXPECT_THAT(tables.Failure(), AllOf(HasSubstr("Audio"), HasSubstr("line 5"), HasSubstr("900;1100")));
}

}  // namespace
}  // namespace VoScheme
