// Rows of buffs that are refused or limited when the table loads, so that a match never meets their values.

#include <gmock/gmock.h>

#include "support/buffed_hero.h"
#include "support/temp_folder.h"

namespace VoWorld {
namespace {

// Each row is loaded alone as buff 900, has to leave its complaint in the log, and must then yield
// no buff. Some values sit right at a bound: ObjPropID::Max itself is refused as a prop, and so is
// a propID of -1.
TEST(BuffRows, AreRefusedWithAComplaint) {
    const struct {
        std::string row;
        // A part of the text logged while loading. For the skill lists of types 25 and 37 it pins
        // down no more than the number of the buff.
        const char* complaint;
    } cases[] = {
        {"nType=1", "Static"},
        {"nType=3 Params=timeinc:1;speedinc:1;timedisc:1", "SpeedComplex"},
        {Format("nType=12 Params=prop:{0};percent:1", ObjPropID::Max), "prop"},
        {"nType=14 Params=damage:1;shoot:1;anim:a-b", "idle-death-dizzy"},
        {"nType=14 Params=damage:1;shoot:1;skill:1-2", "attack-ultimate-shot"},
        {"nType=25 Params=skill:1-2-3", "Buff ID = 900"},
        {"nType=26 Params=skill:1-2-3-x", "skill"},
        {"nType=29 Params=skillType:6", "skillType"},
        {"nType=37 Params=skill:1-2-3-4-5", "Buff ID = 900"},
        {"nType=43 Params=propID:1;value:1", "ChangeProp"},
        {"nType=43 Params=propID:-1;value:1;reset:True", "propID"},
        {"nType=48 Params=flag:256", "flag"},
        {"nType=49 Params=skillType:5;speed:1", "skillType"},
        {"nType=52 Params=skilltype:-1", "skilltype"},
        {"nType=53 Params=skilltype:5", "skilltype"},
        {"nType=57 Params=skilltype:5", "skilltype"},
    };
    for (const auto& c : cases) {
        // Has to exist before the match, because the table is read while BuffedHero is being built
        // and a later capture would miss the complaint.
        LogCapture log;
        const BuffedHero match({"Buff nID=900 nExeType=3 " + c.row});
        EXPECT_THAT(log.Text(), testing::HasSubstr(c.complaint)) << c.row;
        EXPECT_FALSE(match.hero.mComBuff->New(900, 0)) << c.row;
    }
}

// A value beyond its limit is replaced and the row survives: speed:-5000 counts as -1000 and
// percent:5000 as 1000, while view:3 counts as 0. The buff can then be made, unlike those of the
// test above.
TEST(BuffRows, KeepWhatIsOnlyBeyondALimit) {
    const struct {
        std::string row;
        const char* complaint;
    } cases[] = {
        {"nType=1 Params=view:3", "view:3 is beyond the limit, so it counts as 0"},
        {"nType=2 Params=speed:-5000", "speed:-5000 is beyond the limit, so it counts as -1000"},
        {"nType=6 Params=HPRecover:0;SpeedDiscrease:0;RescueKey:a", "HPRecover:0 is beyond the limit"},
        {"nType=8 Params=speed:0;length:2000;flyhight:2;view:3", "speed:0 is beyond the limit, so it counts as 1"},
        {"nType=12 Params=prop:4;percent:5000", "percent:5000 is beyond the limit, so it counts as 1000"},
        {"nType=23 Params=HPRecover:1;range:9999999;targetType:7", "targetType:7 is beyond the limit"},
        {Format("nType=30 Params=roleID:101;followComType:{0}", ObjComType::Max),
         "is beyond the limit, so it counts as 0"},
        {"nType=35 Params=timeScale:0", "timeScale:0 is beyond the limit, so it counts as 1"},
    };
    for (const auto& c : cases) {
        LogCapture log;
        const BuffedHero match({"Buff nID=900 nExeType=3 " + c.row});
        // Taken before New is called, so both checks read what loading wrote and nothing that
        // making the buff might add.
        const std::string text = log.Text();
        EXPECT_THAT(text, testing::HasSubstr("column 10 \"Params\": ")) << c.row;
        EXPECT_THAT(text, testing::HasSubstr(c.complaint));
        EXPECT_TRUE(match.hero.mComBuff->New(900, 0)) << c.row;
    }
}

}  // namespace
}  // namespace VoWorld
