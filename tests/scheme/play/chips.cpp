/*
 * Checks that chip changes are found by key in table order and that a chip set is counted from its
 * list.
 */
#include "scheme/play/chips.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"

namespace VoScheme {
namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using testing::IsEmpty;

TEST(Chips, MakeTheirChangesInOrder) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::ChipProp,
                                "3,13001,2,False,150,,1,\n"
                                "1,13002,4,True,25,,1,\n"
                                "2,13001,1,True,-10,,1,\n"));
    const auto& chips = Scp<SchemeChipProp>();
    // Id 3 comes before 2 because its row does; an unknown key gives an empty list.
    EXPECT_THAT(chips.GetChipPropsWithKey(13001), ElementsAre(chips.Get(3), chips.Get(2)));
    EXPECT_THAT(chips.GetChipPropsWithKey(13003), IsEmpty());
}

TEST(Chips, ASetCountsEachChip) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::HeroChipInfo, "12,1,,,7;3;7;7;5\n11,1,,,4\n21,2,,,4\n"));
    const auto& sets = Scp<SchemeHeroChipInfo>();
    // Chip 7 occurs three times, so 7;3;7;7;5 becomes three entries, in order of first appearance.
    EXPECT_THAT(sets.Get(12)->mChipInfoAry, ElementsAre(FieldsAre(7, 3), FieldsAre(3, 1), FieldsAre(5, 1)));
    EXPECT_THAT(sets.GetHeroChipInfos(1), ElementsAre(sets.Get(12), sets.Get(11)));
    // A set can't be empty, end in a semicolon or hold a non-number.
    for (const char* chips : {"", "7;", "7;x"}) {
        LoadedTables wrong;
        EXPECT_FALSE(wrong.LoadRows(SchemeID::HeroChipInfo, std::string("11,1,,,") + chips + "\n")) << chips;
    }
}

}  // namespace
}  // namespace VoScheme
