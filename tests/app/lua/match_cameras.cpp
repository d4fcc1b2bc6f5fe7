/*
 * Plays a whole local match in the real client and checks where the main camera is at each stage.
 * The match cameras run in Lua, while the test steers the match from C++ by firing events and
 * setting the score. It judges the camera by its distance from the local hero and by whether it
 * looks at him, and waits for each stage before it causes the next.
 */
#include <gmock/gmock.h>

#include "base/events/camera_records.h"
#include "base/events/match_records.h"
#include "base/settings.h"
#include "engine/render/camera.h"
#include "match/manager.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "support/app/whole_client.h"
#include "view/camera/shake.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/object/obj.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace {

using namespace VoView;

TEST(MatchCameras, TakeTurnsFromTheFlyThroughToTheBestPlayer) {
    WholeClient client;
    client.LogIn("Ada");
    GlobalConfig::Instance().UseAI = false;
    // cameraScope is a global so that a later chunk can close it. The cameras are started before
    // StartLoad is fired, so they are already listening when the match begins to load.
    client.Lua(R"((function()
        local node = ScpUtil.GetLocalDungeonSceneNodes()[1]
        Util.CreateLocalDungeonWithHero(1, 1, VoWorld.PlayModel.Local, VoWorld.VersusType._1VS1, nil, nil, true, node)
        cameraScope = require("core/Events").Scope()
        require("match/Cameras").Start(cameraScope)
        Util.FireExecute(VoEventID.Clients, VoEventType.StartLoad, 0)
    end)())");
    Dungeon& match = *DungeonManager::Instance().mCurDungeon;
    const SceneObject& camera = Camera::Main()->Object();
    const uint32_t heroID = match.mLocal.mLocalID;
    const auto distanceOfHero = [&] {
        return Distance(camera.Position(), VoSceneView::Instance().GetBase(heroID)->mPosition());
    };
    // The aim is at a point one unit above the hero's position, with 10 degrees to spare.
    const auto showsHero = [&] {
        const Vector3 chest = VoSceneView::Instance().GetBase(heroID)->mPosition() + Axis3::up;
        return Angle(camera.Forward(), chest - camera.Position()) < 10;
    };
    const auto await = [&](const char* what, const std::function<bool()>& isSo) { client.Await(what, isSo, 15); };

    await("the combat", [&] { return match.mCurStatus->mID() == DungeonStatusID::Combat_Local; });
    await("the fly-through to reach the hero", [&] { return showsHero() && distanceOfHero() < 8; });
    await("play", [&] { return match.nCurTime > 0; });
    // In play the camera keeps a fixed offset from the hero, so its length is the distance to
    // expect, and the one to return to after the close-up.
    const float usual = Length(match.Scp<SchemeClient>().mScpClient.mCameraOffset);
    EXPECT_NEAR(distanceOfHero(), usual, 0.01);

    EventEngine& bus = EventEngine::Instance();
    bus.FireExecute(VoEventID::Camera, VoEventType::SkillCloseUp, 0,
                    SCameraSkillCloseUpContext{.bStart = true, .nScpID = 1, .nRoleID = heroID});
    const float near = match.Scp<SchemeSkillCloseUp>().Get(1)->fFocusDis;
    await("the close-up", [&] { return std::abs(distanceOfHero() - near) < 0.01f; });
    await("the way back", [&] { return std::abs(distanceOfHero() - usual) < 0.01f; });
    bus.FireExecute(VoEventID::Camera, VoEventType::CameraShake, 0, SCameraShakeContext{.fAmount = 5, .fDuration = 1});
    // Two frames fall well within the shake's duration of 1, so it must still be running.
    client.Frames(2);
    EXPECT_TRUE(camera.Get<KyCameraShake>()->IsEnabled());

    const Obj& ball = *match.mObjManager->mBallList[0];
    // One point short of winning, so that the single shot below, worth 1 and aimed at the goal of
    // Away, ends the match.
    match.mStatisticsCenter->mScore[TeamType::Home] = match.mDungeonScheme->nWinScore - 1;
    ball.mComProp->AddFlag(ObjFlagID::OnGoal);
    match.mEventEngine->FireExecute(
        VoEventID::Obj, VoEventType::BallShot, ball.mID,
        SBallShotContext{.mGoalTeam = TeamType::Away, .nShoterID = heroID, .nBallID = ball.mID, .nScore = 1});
    await("the celebration", [&] { return showsHero() && distanceOfHero() < 6; });
    await("the end", [&] { return match.mCurStatus->mID() == DungeonStatusID::CombatEnd; });
    const Vector3 afterCelebration = camera.Position();
    // The pose is recognised only by the camera leaving the spot where the celebration left it.
    await("the winners' pose", [&] { return camera.Position() != afterCelebration; });
    client.Run(2.5);
    EXPECT_TRUE(showsHero());
    // For this show the camera hangs on another object, while in the end it must have no parent
    // again.
    await("the best player's show", [&] { return camera.Parent() != nullptr; });
    client.Run(1);
    EXPECT_TRUE(showsHero());

    // Closing the scope has to detach the camera even in the middle of the show.
    client.Lua("cameraScope:Close()");
    EXPECT_EQ(camera.Parent(), nullptr);
}

}  // namespace
