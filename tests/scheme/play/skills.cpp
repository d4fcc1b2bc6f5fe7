/*
 * Checks how a skill's bracketed settings and conditions become records. The fixture registers one
 * made-up record and one made-up condition, Load puts the given cells into a complete row with id
 * 7, and the tests look at the records, the text that was kept and the log. A bad block costs just
 * that block, while an unreadable step refuses the row.
 */
#include "scheme/play/skills.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"
#include "scheme/play/limits.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::HasSubstr;

// Kinds that the game's own tables don't use, so that their load isn't disturbed.
constexpr SkillComType slip = SkillComType::Slip;
// No record is registered for this kind here, so its blocks stay text.
constexpr SkillComType hook = SkillComType::BulletHook;

// Init fails if the speed is missing or unreadable, and the block is dropped. A number outside
// Limits::speed doesn't fail; it is moved to the nearest limit.
struct Speed : SkillParamOf<slip> {
    bool Init(const Dictionary& values) override { return ReadKey(values, "speed", nSpeed, Limits::speed); }
    int32_t nSpeed = 0;
};
// Reads nothing from its block, so the type and message found on the record later have to be set
// outside Init.
struct KeepBall : SkillCondition {
    bool Init(const Dictionary&) override { return true; }
    bool Check(VoWorld::Obj&, SkillType) const override { return true; }
};

class Skills : public testing::Test {
protected:
    // Runs before each test, so both kinds are known by the time Load reads a row.
    Skills() {
        SkillComParam::Family().Register<Speed>(slip);
        SkillCondition::Family().Register<KeepBall>(SkillConditionType::SelfKeepBall);
    }

    // A skill with these settings and conditions, or null.
    const SScpSkill* Load(const std::string& settings, const std::string& conditions = "",
                          const std::string& order = "2;3") {
        // The result of the load isn't used: a refused row leaves no skill 7, and the caller sees
        // null. The order is column 14 and the settings are column 15, as the expected messages
        // say.
        LoadedTables::LoadRows(SchemeID::Skill, "7,,,,True,False,False,1,0,0,900,True,," + order + "," + settings +
                                                    ",0,0,0,0,0,,,,,,,," + conditions + ",0,\n");
        return Scp<SchemeSkill>().Get(7);
    }
    // Keeps the order of the blocks, so a test can tell which ones were left out.
    static std::vector<int32_t> Speeds(const SScpSkill& skill) {
        std::vector<int32_t> speeds;
        for (const Speed* param : skill.GetAllParam<Speed>())
            speeds.push_back(param->nSpeed);
        return speeds;
    }

    LoadedTables tables;
};

// Each bad block follows two good ones, whose speeds 1 and 2 must remain. A repeated key spoils
// its whole block. The last two cases aren't complete blocks and are passed over without a
// message, as is the "and" between the good ones.
TEST_F(Skills, ABadBlockIsLoggedAndLeftOutAndTheRestStays) {
    const struct {
        const char* bad;
        const char* logged;
    } cases[] = {
        {"[speed:5]", "no type have set, config=[speed:5]"},
        {"[type:x;speed:5]", "config=type:x;speed:5"},
        {"[type:21;speed:5]", "SkillComParam Type is unkown, type=Cutting"},
        {"[type:9999]", "SkillComParam Type is unkown, type=9999"},
        {"[type:13]", "SkillComParam Type is unkown, type=13"},
        {"[type:10;fast:5]", "Param Init return false, config=type:10;fast:5"},
        {"[type:10;speed:fast]", "for \"speed\", found \"fast\", config=type:10;speed:fast"},
        {"[type:10;speed:5;speed:6]", "config=type:10;speed:5;speed:6"},
        {"[type:10;speed:5", ""},  // never closed
        {"type:10;speed:5", ""},
    };
    for (const auto& c : cases) {
        LogCapture log;
        // A table of its own for each case, as each of them loads a skill 7.
        LoadedTables fresh;
        const SScpSkill* skill = Load(std::string("[type:10;speed:1]and[type:10;speed:2]") + c.bad);
        ASSERT_TRUE(skill) << c.bad;
        EXPECT_THAT(Speeds(*skill), ElementsAre(1, 2)) << c.bad;
        EXPECT_THAT(log.Text(), HasSubstr(c.logged)) << c.bad;
        // An empty text in logged means that no such line may appear. The check above can't tell,
        // since every text contains the empty one.
        EXPECT_EQ(log.Text().find("Skill, line 5, column 15 \"\": SchemeSkill") != std::string::npos, *c.logged != '\0')
            << c.bad;
    }
}

TEST_F(Skills, ANumberBeyondItsLimitsIsLoggedAndCountsAsTheNearest) {
    LogCapture log;
    const SScpSkill* skill = Load("[type:10;speed:1000001][type:10;speed:-1]");
    ASSERT_TRUE(skill);
    EXPECT_THAT(Speeds(*skill), ElementsAre(1000000, 0));
    const std::string text = log.Text();
    EXPECT_THAT(text,
                HasSubstr("Skill, line 5, column 15 \"\": speed:1000001 is beyond the limit, so it counts as 1000000"));
    EXPECT_THAT(text, HasSubstr("speed:-1 is beyond the limit, so it counts as 0"));
}

// "a:b:c" has one colon too many, and the separator before the bracket leaves an empty pair,
// logged as []. The speed between them is still read.
TEST_F(Skills, ABadPairLosesOnlyItself) {
    LogCapture log;
    const SScpSkill* skill = Load("[type:10;a:b:c;speed:3;]");
    ASSERT_TRUE(skill);
    EXPECT_THAT(Speeds(*skill), ElementsAre(3));
    EXPECT_THAT(log.Text(),
                AllOf(HasSubstr("line 5, column 15 \"\": SchemeSkill::ParseCom Config Error, config=[a:b:c]"),
                      HasSubstr("Config Error, config=[]")));
}

// Other inherits from Speed and adds nothing, so it belongs to the same kind. A lookup that went
// by the kind alone would hand out the Speed record as an Other.
TEST_F(Skills, ARecordIsNeverHandedOutAsOneOfAnotherClass) {
    struct Other : Speed {};
    const SScpSkill* skill = Load("[type:10;speed:1]");
    ASSERT_TRUE(skill);
    EXPECT_NE(skill->GetParam<Speed>(), nullptr);
    EXPECT_EQ(skill->GetParam<Other>(), nullptr);
    EXPECT_TRUE(skill->GetAllParam<Other>().empty());
}

TEST_F(Skills, KindsWithoutARecordStayText) {
    const SScpSkill* skill = Load("[type:29;range:5][type:10;speed:1]");
    ASSERT_TRUE(skill);
    EXPECT_EQ(skill->GetParam(hook), nullptr);
    // Lookup by kind gives the very record in the list and not a copy.
    EXPECT_EQ(skill->GetParam(slip), skill->mSkillParamList.front().get());
    EXPECT_THAT(skill->mSkillParamList.mKeptText, ElementsAre("type:29;range:5"));
}

// 99 has no class and is kept as text, so the list of records holds just the second block.
TEST_F(Skills, ConditionsKeepTheirMessage) {
    const SScpSkill* skill = Load("", "[type:99][type:1;value:True;msg:ui_need_ball]");
    ASSERT_TRUE(skill);
    EXPECT_THAT(skill->mSkillConditionParamList.mKeptText, ElementsAre("type:99"));
    ASSERT_EQ(skill->mSkillConditionParamList.size(), 1u);
    EXPECT_EQ(skill->mSkillConditionParamList[0]->mType, SkillConditionType::SelfKeepBall);
    EXPECT_EQ(skill->mSkillConditionParamList[0]->mMsgKey, "ui_need_ball");
}

TEST_F(Skills, AWrongStepNamesTableRowAndColumn) {
    EXPECT_FALSE(Load("", "", "2;three"));
    EXPECT_THAT(tables.Failure(), AllOf(HasSubstr("Skill"), HasSubstr("line 5"), HasSubstr("column 14")));
}

}  // namespace
}  // namespace VoScheme
