// Rows of buffs that are refused when the table loads, so that a match never meets their values.

#include <gmock/gmock.h>

#include "support/buffed_hero.h"
#include "support/temp_folder.h"

namespace VoWorld {
namespace {

TEST(BuffRows, AreRefusedWithAComplaint) {
    const struct {
        const char* row;
        const char* complaint;
    } cases[] = {
        {"nType=1", "Static"},
        {"nType=1 Params=view:3", "view"},
        {"nType=2 Params=speed:5000", "speed"},
        {"nType=3 Params=timeinc:1;speedinc:1;timedisc:1", "SpeedComplex"},
        {"nType=6 Params=HPRecover:0;SpeedDiscrease:0;RescueKey:a", "HPRecover"},
        {"nType=12 Params=prop:62;percent:1", "prop"},
        {"nType=12 Params=prop:4;percent:5000", "percent"},
        {"nType=14 Params=damage:1;shoot:1;anim:a-b", "idle-death-dizzy"},
        {"nType=14 Params=damage:1;shoot:1;skill:1-2", "attack-ultimate-shot"},
        {"nType=25 Params=skill:1-2-3", "Buff ID = 900"},
        {"nType=26 Params=skill:1-2-3-x", "skill"},
        {"nType=29 Params=skillType:6", "skillType"},
        {"nType=30 Params=roleID:101;followComType:69", "followComType"},
        {"nType=35 Params=timeScale:0", "timeScale"},
        {"nType=36 Params=range:1;targetType:7;buffs:1", "targetType"},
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
        LogCapture log;
        const BuffedHero match({std::string("Buff nID=900 nExeType=3 ") + c.row});
        EXPECT_THAT(log.Text(), testing::HasSubstr(c.complaint)) << c.row;
        EXPECT_FALSE(match.hero.mComBuff->New(900, 0)) << c.row;
    }
}

}  // namespace
}  // namespace VoWorld
