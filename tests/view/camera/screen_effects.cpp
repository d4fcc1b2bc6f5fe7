/*
 * Checks which full-screen effect shows when several are wanted at once. Buff and the hero's life
 * events ask for effects, the loaded ones become children of the object screen, and Shown reads
 * back which of them are active. Requests outlive being covered, so taking one away can bring an
 * older one back.
 */
#include "base/events/object_records.h"
#include "base/events/view_records.h"
#include "view/camera/camera_stage.h"

namespace VoView {
namespace {

// The effects 11 to 14 are objects named like their id. 11 and 12 have the same priority, and 13 a higher one.
class ScreenEffects : public testing::Test, public CameraStage {
protected:
    ScreenEffects()
        : CameraStage(
              {"CameraFXEffect nID=11 nResID=99011 nPriority=5", "CameraFXEffect nID=12 nResID=99012 nPriority=5",
               "CameraFXEffect nID=13 nResID=99013 nPriority=9", "CameraFXEffect nID=14 nResID=99014 nPriority=1"}) {
        // An effect's row leads to its resource and that to its object: 11 to 99011 to
        // "11.object".
        for (const uint32_t id : {11, 12, 13, 14})
            AddResource(99000 + id, std::to_string(id) + ".object", "<Object/>");
        client.mImpendingPrecent = 0.3f;
        client.mCameraEffectImpendingDeath = 14;
        client.mCameraEffectDeath = 12;
        Load();
        screen = scene.Create("UICamera", &scene.Create("UIRoot"));
    }

    void Buff(uint32_t nID, bool bAdd, uint32_t nOwnerID = localID) {
        EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::CameraEffect, nOwnerID,
                                            SCameraEffectContext{.nID = nID, .bAdd = bAdd}, false);
    }
    // The frames give a newly wanted effect time to load. All active names are joined, so two
    // showing at once would read "1112" and match no expected value.
    std::string Shown() {
        Frames(10);
        std::string names;
        for (const auto& effect : screen->Children())
            if (effect->IsActive()) names += effect->Name();
        return names;
    }

    Handle<SceneObject> screen;
};

TEST_F(ScreenEffects, OnlyTheHighestAndNewestShows) {
    // Adding 11 again neither moves it ahead of 12 nor counts twice, as one removal later ends it.
    // Removing 13 twice and adding the unknown 77 change nothing. The last removal uncovers 14,
    // which waited below the others with priority 1.
    const struct {
        uint32_t nID;
        bool bAdd;
        const char* shown;
    } steps[] = {{11, true, "11"},  {12, true, "12"},  {11, true, "12"}, {14, true, "12"},  {13, true, "13"},
                 {13, false, "12"}, {13, false, "12"}, {77, true, "12"}, {12, false, "11"}, {11, false, "14"}};
    for (const auto& [nID, bAdd, shown] : steps) {
        Buff(nID, bAdd);
        EXPECT_EQ(Shown(), shown) << nID << " " << bAdd;
    }
    EXPECT_THAT(log.Text(), testing::HasSubstr("not find SchemeCameraFXEffect with id = 77"));
    // An effect on another hero stays off this screen, even with the highest priority.
    Buff(13, true, EnemyView().mID);
    EXPECT_EQ(Shown(), "14");

    sceneView.ResetCameraFX();
    // No frame runs between the two requests, so 11 is already covered by 13 before it can have
    // shown.
    Buff(11, true);
    Buff(13, true);
    EXPECT_EQ(Shown(), "13") << "one that is covered while it loads stays hidden";
    sceneView.ReleaseCameraFX();
    Buff(11, true);
    EXPECT_EQ(Shown(), "");
}

TEST_F(ScreenEffects, FollowTheHerosLifeAndEndWithTheMatch) {
    // The limit itself counts as near death: 300 of 1000 is exactly 0.3, while 301 is above it.
    Tell(localID, VoEventType::HPChange, SObjHPChangeContext{.nCurHP = 300, .nMaxHp = 1000});
    EXPECT_EQ(Shown(), "14");
    Tell(localID, VoEventType::HPChange, SObjHPChangeContext{.nCurHP = 301, .nMaxHp = 1000});
    EXPECT_EQ(Shown(), "");

    // One life point of 1000 would call for effect 14, but the reset and the cue follow before the
    // next look and must leave nothing.
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::HPChange, localID,
                                        SObjHPChangeContext{.nCurHP = 1, .nMaxHp = 1000});
    sceneView.ResetCameraFX();
    Cue(VoEventType::CameraFollowShooter, SCameraFollowBallContext{});
    EXPECT_EQ(Shown(), "") << "he is hit as a goal is scored";

    Buff(13, true);
    Tell(localID, VoEventType::Death, ObjCommandDeath{.bStart = true});
    Tell(localID, VoEventType::RoleRevive, SReviveContext{.bStart = true});
    // By now 13 is gone, or its priority 9 would beat the 5 of the death effect 12.
    EXPECT_EQ(Shown(), "12");
    Buff(14, true);
    // The end of the revival takes 12 away and leaves the buff 14, which only RoleReviveDone
    // clears.
    Tell(localID, VoEventType::RoleRevive, SReviveContext{.bStart = false});
    EXPECT_EQ(Shown(), "14");
    Tell(localID, VoEventType::RoleReviveDone, SRoleReviveDoneContext{});
    EXPECT_EQ(Shown(), "");

    Buff(11, true);
    EXPECT_EQ(Shown(), "11");
    EndMatch();
    // Ending the match must give back even an effect that is still showing.
    EXPECT_THAT(InstancesInUse("11"), testing::IsEmpty());
}

}  // namespace
}  // namespace VoView
