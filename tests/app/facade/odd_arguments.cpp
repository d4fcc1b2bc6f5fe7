/*
 * Starts a practice match, lets a script call the facades with mismatched values, and checks that
 * the match still ticks. pcall swallows the script errors, so a crash or a stopped match is what
 * fails the test.
 */
#include "app/facade/facade_bench.h"
#include "base/settings.h"
#include "match/manager.h"
#include "match/online/match_client.h"
#include "support/match_services.h"
#include "support/media/game_stage.h"

namespace VoWorld {
namespace {

// Whatever a script passes, a call ends with a result or an error, and the match plays on.
TEST(Facades, SurviveOddArgumentsDuringAMatch) {
    GameStage stage;
    MatchServices services;
    CLT_MGR::Init(ClientMatch::Instance());
    services.Practice(VersusType::_2VS2);
    MatchServices::KickOff();
    FacadeBench scripts;
    // Both loops start at 0, where odd holds nil, so ten entries give 11 * 11 = 121 calls of each
    // function. The two values take turns in the places after the fixed arguments. The local user
    // is set again before each PlayerControl function, since the one before may have changed it.
    scripts.Run(R"(
        local odd = {0, 1, 5, 100, -1, 0xFFFFFFFF, '../x', {}, {x = 3e38, y = -3e38, z = 0}, Scene.Create('Bare')}
        function Try(call, ...)
            for first = 0, #odd do
                for second = 0, #odd do
                    local args = {...}
                    for place = 1, 5 do args[select('#', ...) + place] = odd[place % 2 == 1 and first or second] end
                    pcall(call, unpack(args, 1, 6))
                end
            end
        end
        -- These end the match, or would look for a web server.
        local leftOut = {DungeonRelease = true, ExitReplay = true, OnLogout = true, StartNoticeCoroutine = true,
                         OnRequestServerListXML = true, WeChatBinding = true, WeChatSendTime = true}
        for _, facade in ipairs{ScpUtil, KyUtil, Util} do
            for name, call in pairs(facade) do
                if not leftOut[name] then Try(call) end
            end
        end
        Util.DungeonGuidePause(false)
        for _, call in pairs(VoWorld.PlayerControl) do
            VoWorld.PlayerControl.Instance:SetLocalUserID(100, true, false, false)
            Try(call, VoWorld.PlayerControl.Instance)
        end)");
    // Read after the odd calls, so the growth must come from the 30 frames below.
    const uint32_t ticksBefore = DungeonManager::Instance().mCurDungeon->mTickCount;
    for (int frame = 0; frame < 30; ++frame)
        MatchServices::Frame();
    EXPECT_GT(DungeonManager::Instance().mCurDungeon->mTickCount, ticksBefore);
    CLT_MGR::Release();
    ClientLogin::Instance().Release();
    GlobalConfig::Instance().Release();
}

}  // namespace
}  // namespace VoWorld
