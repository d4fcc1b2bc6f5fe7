#include "view/pitch/growth_settings.h"

#include <gtest/gtest.h>

#include "game_folder.h"
#include "platform/files.h"
#include "support/recorded_match.h"
#include "support/view/view_stage.h"

namespace VoView {
namespace {

TEST(GrowthSettings, MakeTheSameMatchWithAndWithoutAPicture) {
    std::string record = ReadWholeFile(RecordedMatch()).value();
    record.resize(record.find("\n400:") + 1);  // the first 25 seconds, some 14 of them in play
    const std::vector<std::string> rows{"Scene nID=1 nResID=59001"};
    int32_t nRoleLevel = 0;
    const MatchClient client{.nUserID = 1,
                             .afterTick = [&](Dungeon& match) { nRoleLevel = match.mMatchPlayers.Get(2)->nRoleLevel; }};

    std::shared_ptr<const VoWorld::CombatPropGrow> settings;
    const MatchTrace seen = [&] {
        ViewStage stage(rows);
        stage.AddResource(59001, "Farm.scene", R"(<Scene><Object>
            <CombatPropGrow MaxLevel="2" Interval="1000" AddExp="30" UpgradeExp="0, 100">
                <PropList/>
                <PropList>
                    <list PropType="MoveSpeed" Value="200" MilPercent="true"/>
                    <list PropType="MaxHP" Value="50"/>
                </PropList>
            </CombatPropGrow>
        </Object></Scene>)");
        MatchTrace trace = PlayRecord(record, client);
        settings = VoWorld::CombatPropGrow::Instance;
        return trace;
    }();
    EXPECT_EQ(nRoleLevel, 2);
    EXPECT_FALSE(VoWorld::CombatPropGrow::Instance) << "they go with their scene";

    const MatchServices services(rows);
    VoWorld::CombatPropGrow::Instance = settings;
    EXPECT_EQ(FirstDifference(seen, client), "");
    VoWorld::CombatPropGrow::Instance = nullptr;
}

}  // namespace
}  // namespace VoView
