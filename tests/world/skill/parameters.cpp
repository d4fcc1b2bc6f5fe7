/*
 * Checks how the parameter blocks of a skill row are read: which ones survive loading, and what
 * the log says of a bullet number that is too high. Both tests load a row for skill 1000 through
 * GameTables. The first reads the skill back through Scp, so its tables are built before the
 * lookup.
 */
#include <gmock/gmock.h>

#include "base/text/format.h"
#include "scheme/manager.h"
#include "support/game_tables.h"
#include "support/temp_folder.h"
#include "world/skill/steps/shoot.h"

namespace VoWorld {
namespace {

// Neighbouring cases differ in little, to show which key decides. A zero counts as given: type
// 1002 is kept with fid:0 and dropped without fid. An empty value depends on the key: type 30 is
// kept with an empty buff, type 6 is dropped with an empty param.
TEST(SkillSettings, WithoutWhatTheyNeedAreLeftOut) {
    struct {
        const char* block;
        bool isKept;
    } cases[] = {
        {"[type:1001;anim:Attack]", true},
        {"[type:1001;mount:1]", false},
        {"[type:1001;anim:Attack;loop:1]", false},  // neither True nor False
        {"[type:1002;tag:fx_cast;fid:0]", true},
        {"[type:1002;tag:fx_cast]", false},
        {"[type:1003;tag:a_cast]", false},
        {"[type:3]", true},
        {"[type:3;isEffectWithMoveSpeed:True;MoveSpeedFrom:1;MoveSpeedTo:2;MoveSpeedDamageFrom:3]", false},
        {"[type:4;target:1]", false},
        {"[type:4;buff:1;target:256]", false},
        {"[type:6;bullet:9]", true},
        {"[type:6;bullet:9;param:]", false},
        {"[type:6;bullet:62]", true},
        {"[type:1;UnBreak:True]", false},
        {"[type:2;aiRange:0;rtype:14]", true},
        {"[type:2;aiRange:0;scan:8]", true},
        {"[type:2;aiRange:0;targetType:7]", true},
        {"[type:3;dtype:5]", false},
        {"[type:10]", true},
        {"[type:10;speed:2000000000]", true},
        {"[type:44;angle:-1|2]", true},
        {"[type:44;angle:1|x]", false},
        {"[type:44;speed:1]", false},
        {"[type:60]", true},
        {"[type:21;damage:1]", false},
        {"[type:30;buff:]", true},
        {"[type:30;life:1000]", false},
        {"[type:30;buff:1;targetype:7]", true},
        {"[type:34;range:1000]", false},
        {"[type:35;range:1000;targetType:1]", false},
        {"[type:43;duration:1;minSpeed:1;maxSpeed:1;minMoveSpeed:1]", false},
        {"[type:49;defaultSkillID:1100]", false},
        {"[type:38;timeScale:1000]", true},
        {"[type:38;timeScale:2000000000]", true},
        {"[type:9;speed:2000000000]", true},
        {"[type:5;speedaffix:2000000000]", true},
        {"[type:5;speedchange:2000000]", true},
    };
    for (const auto& c : cases) {
        const GameTables tables({std::string("Skill nID=1000 mSkillParamList=[type:5]") + c.block});
        const SScpSkill& skill = *Scp<SchemeSkill>().Get(1000);
        // The row begins with a good block of type 5, so the list holds two if the case is kept
        // and one if it is dropped. The next check shows that the good block survives a bad
        // neighbour.
        EXPECT_EQ(skill.mSkillParamList.size(), c.isKept ? 2 : 1) << c.block;
        EXPECT_TRUE(skill.GetParam<SkillComParam_Shoot>()) << c.block;
    }
}

TEST(SkillSettings, TellOfABulletThatNoKindHas) {
    // Has to listen before the tables are built, since the message comes while they load.
    LogCapture log;
    const std::string bullet = Format("bullet:{0}", SkillComType::LogicMax);
    const GameTables tables({Format("Skill nID=1000 mSkillParamList=[type:6;{0}]", bullet)});
    EXPECT_THAT(log.Text(), testing::HasSubstr(bullet + " is beyond the limit, so it counts as 0"));
}

}  // namespace
}  // namespace VoWorld
