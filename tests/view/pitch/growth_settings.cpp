/*
 * Plays the start of a recorded match on a scene that holds growth settings, first with its view
 * and then with the view removed and resources unseen, and demands the same course of play. The
 * role level kept after each tick shows that growth really happened in both runs.
 */
#include "view/pitch/growth_settings.h"

#include <gtest/gtest.h>

#include <utility>

#include "game_folder.h"
#include "media/resource/scene_loader.h"
#include "platform/files.h"
#include "support/recorded_match.h"
#include "support/view/view_stage.h"

namespace VoView {
namespace {

class GrowthStage : public ViewStage {
public:
    GrowthStage() : ViewStage({"Scene nID=1 nResID=59001"}) {
        AddResource(59001, "Farm.scene", R"(<Scene><Object>
            <CombatPropGrow MaxLevel="2" Interval="1000" AddExp="30" UpgradeExp="0, 100">
                <PropList/>
                <PropList>
                    <list PropType="MoveSpeed" Value="200" MilPercent="true"/>
                    <list PropType="MaxHP" Value="50"/>
                </PropList>
            </CombatPropGrow>
        </Object></Scene>)");
    }
};

TEST(GrowthSettings, MakeTheSameMatchWithAndWithoutAPicture) {
    std::string record = ReadWholeFile(RecordedMatch()).value();
    // Cuts before the first line that starts with 400 and keeps the line break ahead of it. Were
    // there no such line, npos + 1 would be 0 and the record empty.
    record.resize(record.find("\n400") + 1);  // the first 25 seconds, some 14 of them in play
    int32_t nRoleLevel = 0;
    const MatchClient client{.nUserID = 1,
                             .afterTick = [&](Dungeon& match) { nRoleLevel = match.mMatchPlayers.Get(2)->nRoleLevel; }};
    const MatchTrace seen = [&] {
        const GrowthStage stage;
        return PlayRecord(record, client);
    }();
    // Set back to 0, so that the 2 at the end must come from the second run.
    EXPECT_EQ(std::exchange(nRoleLevel, 0), 2);
    EXPECT_FALSE(VoWorld::CombatPropGrow::Instance) << "they go with their scene";

    const GrowthStage stage;
    DungeonManager::Instance().mSceneView = nullptr;
    const VoMedia::UnseenResources resources;
    EXPECT_EQ(FirstDifference(seen, client), "");
    EXPECT_EQ(nRoleLevel, 2);
}

}  // namespace
}  // namespace VoView
