/*
 * Checks how the compact texts in a buff row become groups, relations, effects, glow and settings.
 * Row builds a full line from the few cells a test cares about, and LoadedTables reads it. Two
 * kinds of fault are kept apart: a cell that can't be parsed ends the load, while settings that
 * parse but don't suit the buff's kind are logged and leave mParam empty.
 */
#include "scheme/play/buffs.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// A small settings type for the test. When Init returns false, the buff is left without a
// parameter.
struct Range : BuffParam {
    bool Init(const Dictionary& values) override { return ReadKey(values, "range", nRange); }
    int32_t nRange = 0;
};

// The defaults make a row that loads, so a case names just the cell it changes.
struct Cells {
    std::string kind = "2";
    std::string groups;
    std::string relations;
    std::string settings;
    std::string keepFX;
    std::string glow;
};
// Counted from 1 as in messages, kind is column 7, groups, relations and settings are 8 to 10,
// keepFX is 16 and glow 27. A column added before one of these shifts the numbers expected below.
std::string Row(int id, const Cells& cells) {
    return std::to_string(id) + ",,3,1000,0,0," + cells.kind + "," + cells.groups + "," + cells.relations + "," +
           cells.settings + ",0,0,0,0,," + cells.keepFX + ",,,0,0,0,False,,False,0,0," + cells.glow + "\n";
}

TEST(Buffs, ReadGroupsEffectsAndGlow) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Buff, Row(1, {.groups = "4;4;5",
                                                        .relations = "[3;1]x[7;2][9;1",
                                                        .keepFX = "1001;1002",
                                                        .glow = "r:9;r:255;g:51;power:2"}) +
                                                    Row(2, {})))
        << tables.Failure();
    const SScpBuff* buff = Scp<SchemeBuff>().Get(1);
    ASSERT_TRUE(buff);
    // The repeated 4 is kept once.
    EXPECT_THAT(buff->GroupIDs, ElementsAre(4, 5));
    // Text between brackets is skipped and the unclosed last pair is dropped, which leaves two.
    // Relation 2 isn't known and reads as Invalid instead of failing.
    ASSERT_EQ(buff->GroupConfig.size(), 2u);
    EXPECT_EQ(buff->GroupConfig[0].nGroupID, 3u);
    EXPECT_EQ(buff->GroupConfig[0].nRelation, BuffRelation::Delete);
    EXPECT_EQ(buff->GroupConfig[1].nRelation, BuffRelation::Invalid);
    // The two kept effects go to slots 2 and 3 of eight.
    EXPECT_THAT(buff->nFXID, ElementsAre(0, 0, 1001, 1002, 0, 0, 0, 0));
    EXPECT_TRUE(buff->bGrow);
    // The later r wins, and the parts are divided by 255: 255 gives 1 and 51 gives 0.2.
    EXPECT_EQ(buff->mGrowColor, (Color{1, 0.2f, 0, 0}));
    EXPECT_EQ(buff->fGrowPower, 2);

    const SScpBuff* plain = Scp<SchemeBuff>().Get(2);
    ASSERT_TRUE(plain);
    EXPECT_THAT(plain->GroupIDs, IsEmpty());
    EXPECT_FALSE(plain->bGrow);
}

TEST(Buffs, AWrongCellEndsTheLoadAndIsNamed) {
    const struct {
        Cells cells;
        const char* column;
    } cases[] = {
        {{.kind = "999"}, "column 7"},
        {{.groups = "4;x"}, "column 8"},
        {{.relations = "[3]"}, "column 9"},
        {{.settings = "speed:5;range"}, "column 10"},
        {{.settings = "speed:5;speed:6"}, "column 10"},
        {{.keepFX = "1001"}, "column 16"},
        {{.glow = "r:red"}, "column 27"},
    };
    for (const auto& c : cases) {
        LoadedTables tables;
        EXPECT_FALSE(tables.LoadRows(SchemeID::Buff, Row(1, {}) + Row(2, c.cells))) << c.column;
        EXPECT_THAT(tables.Failure(), AllOf(HasSubstr("Buff, line 6"), HasSubstr(c.column)));
    }
}

TEST(Buffs, SettingsThatMakeNoBuffAreReportedAndTheRestLoads) {
    // Registered before loading, because the parameter is made while the rows are read. Kind 60 in
    // the rows is Suicide.
    BuffParam::Family().Register<Range>(BuffType::Suicide);
    LogCapture log;
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Buff, Row(1, {.kind = "60", .settings = "range:500"}) +
                                                    Row(2, {.kind = "60"}) +
                                                    Row(3, {.kind = "60", .settings = "range:far"})));
    const SchemeBuff& buffs = Scp<SchemeBuff>();
    ASSERT_TRUE(buffs.Get(1)->mParam);
    EXPECT_EQ(static_cast<const Range&>(*buffs.Get(1)->mParam).nRange, 500);
    // Row 2 has no range and row 3 has one that is no number; both buffs exist all the same.
    EXPECT_FALSE(buffs.Get(2)->mParam);
    EXPECT_FALSE(buffs.Get(3)->mParam);
    EXPECT_THAT(log.Text(), AllOf(HasSubstr("Buff, line 6, column 10"), HasSubstr("Buff, line 7, column 10")));
    EXPECT_THAT(log.Text(), HasSubstr("a buff of kind Suicide"));
}

}  // namespace
}  // namespace VoScheme
