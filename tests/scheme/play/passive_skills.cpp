/*
 * Loads one passive skill whose events, conditions and actions are written as bracketed blocks,
 * and checks which blocks become records, which stay text and which are dropped. The kinds are
 * registered before the load, because the blocks are turned into records while the row is read.
 */
#include "scheme/play/passive_skills.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"
#include "scheme/play/passive_types.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Init passes on the result of ReadKey, so a block without a percent is refused.
struct Percent : PassiveSkillParam {
    bool Init(const Dictionary& values) override { return ReadKey(values, "percent", nPercent); }
    int32_t nPercent = 0;
};

TEST(PassiveSkills, EventsConditionsAndActionsHaveKindsOfTheirOwn) {
    PassiveSkillParam::Actions().Register<Percent>(PassiveSkillActionType{99});  // a new kind needs no more
    PassiveSkillParam::Events().Register<PassiveSkillParam>(PassiveSkillEventType::Cure);
    LogCapture log;
    LoadedTables tables;
    // No condition is registered for 14 or 15, so both stay as text. The middle action lacks its
    // percent and is left out, which leaves 5 and 6.
    ASSERT_TRUE(
        tables.LoadRows(SchemeID::PassiveSkill,
                        "1,,[type:4],[type:14;have:True][type:15],[type:99;percent:5][type:99][type:99;percent:6]\n"));
    const SScpPassiveSkill* skill = Scp<SchemePassiveSkill>().Get(1);
    ASSERT_TRUE(skill);
    ASSERT_EQ(skill->mEvent.size(), 1u);
    EXPECT_EQ(skill->mEvent[0]->nType, 4);
    EXPECT_THAT(skill->mCondition, IsEmpty());
    EXPECT_THAT(skill->mCondition.mKeptText, ElementsAre("type:14;have:True", "type:15"));
    ASSERT_EQ(skill->mAction.size(), 2u);
    EXPECT_EQ(skill->mAction[1]->nType, 99);
    // static_cast checks nothing; it is right because Percent is the class registered above for
    // actions of type 99.
    EXPECT_EQ(static_cast<const Percent&>(*skill->mAction[1]).nPercent, 6);
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("PassiveSkill, line 5, column 5 \"\": SchemePassiveSkill::ParseCom Param Init"));
    EXPECT_THAT(text, HasSubstr("PassiveSkill, line 5, column 4 \"\": nothing reads type 15"));
}

}  // namespace
}  // namespace VoScheme
