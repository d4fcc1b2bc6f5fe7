/*
 * Reads skin animation cells, poster lists, skin effects and preload lists, and checks what the
 * lookups return. The animation test calls a static converter and needs no tables. The others fill
 * one table from short rows and query it through Scp, so their LoadedTables must live until the
 * last lookup: its destructor releases the manager.
 */
#include "scheme/display/appearance.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

TEST(Skins, AnimationsStartEffectsAndSoundsUpToTheFirstFault) {
    // Both faulty cells have a valid event after the fault, so a count of 1 shows that reading
    // stops there instead of skipping to the next event.
    const struct {
        const char* cell;
        size_t count;
        const char* logged;
    } cases[] = {
        {"[tag:fx_hit;fid:101-102][tag:a_hit;aid:201]", 2, ""},
        {"[tag:fx_hit;fid:101-102][fid:5][tag:a_hit;aid:201]", 1, "缺少tag"},
        {"[tag:fx_hit;fid:101-102][tag][tag:a_hit;aid:201]", 1, "ToDic Config Error"},
        {"", 0, ""},
    };
    for (const auto& c : cases) {
        LogCapture log;
        // Starts with three entries, so the size check also proves that old content is replaced
        // and not appended to.
        AnimEvents events(3);
        SchemeHeroSkin::ConvertTOSAnimFXAudioInfo(c.cell, events);
        ASSERT_THAT(events, SizeIs(c.count)) << c.cell;
        if (!events.empty()) {
            EXPECT_EQ(events[0].szTag, "fx_hit");
            EXPECT_THAT(events[0].nFID, ElementsAre(101, 102));
            EXPECT_THAT(events[0].nAID, IsEmpty());
        }
        EXPECT_THAT(log.Text(), HasSubstr(c.logged));
    }
}

std::string Skin(const std::string& id, const std::string& poster, const std::string& isShown) {
    return RowWith(26, {{0, id}, {19, poster}, {21, "stands"}, {24, isShown}});
}

TEST(Skins, OnlyPostersThatHangAreListed) {
    LoadedTables tables;
    // Skin 1 has a poster but is not shown, and skin 4 is shown but has poster 0; only skin 9
    // meets both conditions.
    ASSERT_TRUE(
        tables.LoadRows(SchemeID::HeroSkin, Skin("9", "3", "True") + Skin("1", "3", "False") + Skin("4", "0", "True")));
    EXPECT_THAT(Scp<SchemeHeroSkin>().GetPostersList(), ElementsAre(Scp<SchemeHeroSkin>().Get(9)));
    EXPECT_EQ(Scp<SchemeHeroSkin>().Get(9)->szAnims[ESkinAnimType::Idle], "stands");
}

TEST(SkinEffects, AreFoundBySkinOrAsThoseOfAPitch) {
    LoadedTables tables;
    // The third to fifth cells are the keys of Get. The 0 in row 1's fourth cell makes it the
    // effect of pitch 7, which Get does not return.
    ASSERT_TRUE(tables.LoadRows(SchemeID::SkinResInfo,
                                "1,,0,0,7,60001,60002,0,0\n"
                                "2,,0,5,7,60003,60004,0,0\n"
                                "3,,1,5,7,60005,60006,0,0\n"));
    const auto& effects = Scp<SchemeSkinResInfo>();
    EXPECT_EQ(effects.Get(0, 0, 7), nullptr);
    EXPECT_EQ(effects.GetSceneSkillFXResID(7, false), 60001);
    EXPECT_EQ(effects.GetSceneSkillFXResID(7, true), 60002);
    EXPECT_EQ(effects.GetSceneSkillFXResID(8, true), 0);
    EXPECT_EQ(effects.Get(0, 5, 7)->nFXID, 60003);
    EXPECT_EQ(effects.Get(1, 5, 7)->nFXID, 60005);
    EXPECT_EQ(effects.Get(1, 6, 7), nullptr);
}

TEST(SkinEffects, ThoseOfAllSkinsAndOfThisOneAreLoadedBeforehand) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::PreLoadRes,
                                "1,,2,0,11;12\n"
                                "2,,2,8,13\n"
                                "3,,2,7,12;14\n"
                                "4,,3,0,15\n"));
    // Rows for skin 0 apply to every skin, so 11;12 is joined by 12;14 of skin 7. The repeated 12
    // is kept.
    EXPECT_THAT(Scp<SchemePreLoadRes>().Get(2, 7), ElementsAre(11, 12, 12, 14));
    EXPECT_THAT(Scp<SchemePreLoadRes>().Get(9, 7), IsEmpty());
}

}  // namespace
}  // namespace VoScheme
