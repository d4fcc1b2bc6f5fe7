/*
 * Joins voice channels from scripts and reads back the calls that reached the SDK, first with the
 * SDK switched on, then off.
 */
#include "app/facade/facade_bench.h"
#include "app/sdk/sdk_test.h"
#include "match/online/match_client.h"
#include "match/player_control.h"

namespace VoApp {
namespace {

TEST_F(SDKTest, ScriptsJoinTheVoiceChannelOfTheirTeam) {
    VoWorld::ClientMatch& match = VoWorld::ClientMatch::Instance();
    VoNet::CLT_MGR::Init(match);
    match.mIMRoomID = "55";
    LogInAnn();
    FacadeBench scripts;
    // The channel is the room ID, an underscore and the team as an unsigned byte: None is -1, so
    // it becomes 255.
    for (const auto& [team, channel] : {std::pair{"Away", "55_1"}, {"None", "55_255"}}) {
        scripts.Run(std::string("VoWorld.PlayerControl.Instance.mLocalTeam = VoWorld.TeamType.") + team);
        scripts.Run("Util.OnJoinChannelSingleMode(true)");
        EXPECT_THAT(sdk.TakeCalls(), testing::Contains(testing::EndsWith(R"("user_id":"u7","room_id":")" +
                                                                         std::string(channel) + "\"}")));
    }

    Vantrix_LoginModule::UseTavikSDK = false;
    scripts.Run("Util.OnJoinChannelSingleMode(true) Util.OpenSpeakerMute(true) Util.OpenMicrophoneMute(true)");
    // The TakeCalls in the loop has already emptied the list, so a call found here could only come
    // from the line above.
    EXPECT_THAT(sdk.TakeCalls(), testing::IsEmpty());
    VoNet::CLT_MGR::Release();
    match.Release();
}

}  // namespace
}  // namespace VoApp
