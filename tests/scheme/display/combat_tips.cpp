/*
 * Checks which tips a match event brings up, how its value is put into their text, and which extra
 * arguments make the table refuse to load. Each test builds rows with Tip, loads them, and passes
 * Get an event whose type, value and owner flags decide the matches.
 */
#include "scheme/display/combat_tips.h"

#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "scheme/loaded_tables.h"

namespace VoScheme {
namespace {

using testing::HasSubstr;

// NULL in isMine or isEnemy leaves that flag unchecked, while True demands it. In compare, 1
// stands for equal to value, 2 and 3 together for different from it, and 1;2;3 accepts any value.
std::string Tip(const std::string& text, const std::string& isMine, const std::string& isEnemy,
                const std::string& value, const std::string& compare, const std::string& more = "") {
    return RowWith(
        17, {{1, "8"}, {6, "1;3"}, {7, isMine}, {8, isEnemy}, {9, value}, {10, compare}, {12, text}, {15, more}});
}

TEST(CombatTips, AnswerTheEventsTheyAreMadeFor) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::CombatTips, Tip("any but 3", "NULL", "NULL", "3", "2;3") +
                                                          Tip("3", "NULL", "NULL", "3", "1") +
                                                          Tip("mine", "True", "NULL", "0", "1;2;3") +
                                                          Tip("an enemy's", "NULL", "True", "0", "1;2;3")))
        << tables.Failure();
    const struct {
        int32_t value;
        bool isMine;
        bool isEnemy;
        std::vector<std::string> texts;
    } cases[] = {
        {2, false, false, {"any but 3"}},
        {3, true, false, {"3", "mine"}},
        {4, true, true, {"any but 3", "mine", "an enemy's"}},
    };
    SStatisticsEventArgsContext event;
    event.mType = EStatisticsType::Score;
    for (const auto& c : cases) {
        event.mValue = c.value;
        event.mIsLocalClient = c.isMine;
        event.mIsEnemy = c.isEnemy;
        std::vector<std::string> texts;
        // The tips come in table order: value 3 from the local client passes "3" and then "mine",
        // but not "any but 3".
        const auto tips = Scp<SchemeCombatTips>().Get(event).value();
        for (const TipsScpInfos& tip : tips) {
            EXPECT_EQ(tip.nInsertType, 5);
            texts.push_back(tip.sContext);
        }
        EXPECT_EQ(texts, c.texts) << c.value;
    }
    event.mType = EStatisticsType::Aced;
    // A type without tips gives a result that tests false, not an empty list, so callers must
    // check it before value().
    EXPECT_FALSE(Scp<SchemeCombatTips>().Get(event)) << "never has any";
}

TEST(CombatTips, TellTheEventsValue) {
    LoadedTables tables;
    // ContextFormat divides the value before it replaces {0}. The empty entries around it are
    // skipped.
    ASSERT_TRUE(tables.LoadRows(SchemeID::CombatTips,
                                Tip("{0} s", "NULL", "NULL", "0", "2;3", ";ContextFormat-1000;;KillTipsShadingTyep-2")))
        << tables.Failure();
    SStatisticsEventArgsContext event;
    event.mType = EStatisticsType::Score;
    // The division drops the fraction towards zero: -2500 / 1000 gives -2, where rounding down
    // would give -3.
    for (auto [value, text] : {std::pair{2500, "2 s"}, {-2500, "-2 s"}}) {
        event.mValue = value;
        const auto tips = Scp<SchemeCombatTips>().Get(event).value();
        ASSERT_EQ(tips.size(), 1);
        EXPECT_EQ(tips[0].sContext, text);
        EXPECT_EQ(tips[0].args->GetInt(TipsArgsKey::KillTipsShadingTyep), 2);
        // A key that was not given reads as 0.
        EXPECT_EQ(tips[0].args->GetInt("other"), 0);
    }
}

TEST(CombatTips, WrongArgumentsAreRefused) {
    // In turn: a zero divisor, a divisor that is no number, a key without a value, and a key given
    // twice.
    for (const char* more : {"ContextFormat-0", "ContextFormat-x", "ContextFormat", "a-1;a-2"}) {
        LoadedTables tables;
        EXPECT_FALSE(tables.LoadRows(SchemeID::CombatTips, Tip("", "NULL", "NULL", "0", "1", more))) << more;
        EXPECT_THAT(tables.Failure(), HasSubstr("CombatTips, line 5")) << more;
    }
}

}  // namespace
}  // namespace VoScheme
