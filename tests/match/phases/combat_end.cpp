// What follows a match that is decided.

#include "match/phases/combat_end.h"

#include <gmock/gmock.h>

#include "match/network_match.h"
#include "match/result/scoring.h"
#include "support/match_bench.h"
#include "support/temp_folder.h"

namespace VoWorld {
namespace {

using testing::HasSubstr;

// Follows a network match from its decision to its release: the preview of the winners, the best
// player, the slow part after him and the release, each announced by an event. Start brings a
// match to that phase, Until plays frames and measures how long an event takes, and Fire plays the
// part of the camera or the player who cuts the sequence short. The tests at the end have no
// fixture, since they need tables of their own before the match starts.
class CombatEnd : public testing::Test {
protected:
    // The 200 frames get the match through loading before the end phase is forced. The score of 1
    // to 2 makes the second team win, so user 1 is a winner and the local user 100 a loser.
    void Start(DungeonCombatType type = DungeonCombatType::Normal) {
        match = &NetworkMatch::Start(services, type);
        events.Listen(EventEngine::Instance());
        match->GoTo(DungeonStatusID::LoadScene, services);
        for (int i = 0; i < 200; ++i)
            services.Frame();
        match->Statistics().mScore = {1, 2};
        match->GoTo(DungeonStatusID::CombatEnd, services);
    }

    // After how many milliseconds it comes.
    int Until(VoEventType type, int limit = 20000) {
        // Each call counts from 0, and the events are never cleared: for one that has come already
        // the result is 0. If it doesn't come, the result is the limit, rounded up to a multiple
        // of 16.
        int time = 0;
        for (; events.Count(VoEventID::Combat, type) == 0 && time < limit; time += 16)
            services.Frame();
        return time;
    }
    void Fire(VoEventType type) { EventEngine::Instance().FireExecute(VoEventID::Camera, type); }

    EventLog events;
    MatchServices services;
    NetworkMatch* match = nullptr;
};

TEST_F(CombatEnd, ShowsTheWinnersAndTheBestPlayer) {
    Start();
    EXPECT_TRUE(services.Has("View ResetLook 100"));
    EXPECT_TRUE(services.Has("View SetVisible 100001 False"));
    EXPECT_EQ(Until(VoEventType::CombatOverPreview), 2512);
    const Obj& winner = *match->mObjManager->Get(1);
    EXPECT_EQ(winner.mComBase->mPosition.z, 11000) << "the first place of each of the views";
    EXPECT_EQ(events.Count(VoEventID::ObjView, VoEventType::ActionAnim, &winner), 1u);
    // The winners are seen there in the next frame, so the camera waits for it, and the losers stay until then.
    const auto cameraIsThere = [this] {
        return services.Has("OnChangeCameraToPreview 12") || services.Has("OnChangeCameraToPreview 14");
    };
    EXPECT_FALSE(cameraIsThere() || services.Has("View SetVisible 100 False"));
    services.Frame();
    EXPECT_TRUE(cameraIsThere() && services.Has("View SetVisible 100 False"));
    EXPECT_FALSE(services.Has("View SetVisible 1 False"));
    // The single frame played above isn't counted here: from the preview to the best player it is
    // 2992 + 16 = 3008 ms.
    EXPECT_EQ(Until(VoEventType::CombatMVP), 2992);
    EXPECT_EQ(Until(VoEventType::CombatMVPSlow), 10000);
    EXPECT_EQ(Until(VoEventType::CombatRelease), 2000);
    // One frame of a whole minute must not release the match a second time.
    services.Frame(60);
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatRelease), 1u);
}

TEST_F(CombatEnd, GoesOnWhenTheBestPlayerWasShown) {
    Start();
    Until(VoEventType::CombatMVP);
    Fire(VoEventType::CameraMVPDone);
    // Two frames at most, in place of the 10000 ms that pass when the camera doesn't report.
    EXPECT_LE(Until(VoEventType::CombatMVPSlow), 32);
}

TEST_F(CombatEnd, IsCutShortByThePlayer) {
    Start();
    Fire(VoEventType::JumpCombatMVP);
    // Cutting short doesn't skip the wait before the preview, which takes 2512 ms by itself. It
    // drops what would follow: the release comes within about a frame of the preview, and the best
    // player isn't shown.
    EXPECT_NEAR(Until(VoEventType::CombatRelease), 2528, 16);
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatOverPreview), 1u);
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatMVP), 0u);
    services.Frame(0.1);
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatRelease), 1u);
}

TEST_F(CombatEnd, EndsAReplayAtOnce) {
    Start(DungeonCombatType::Replay);
    EXPECT_EQ(Until(VoEventType::CombatRelease), 2512);
    // The release has taken the match away, so the fixture's match must not be used after this.
    EXPECT_EQ(DungeonManager::Instance().mCurDungeon, nullptr);
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatOverPreview), 0u);
}

TEST(CombatEndPlaces, HaveRoomForAWinnersDogBesideHim) {
    MatchServices services{{"Role nID=1 nFollowID=101 nFollowComType=12", "HeroSkin nID=100 nFollowSkinID=10100"}};
    NetworkMatch& match = NetworkMatch::Start(services);
    match.GoTo(DungeonStatusID::LoadScene, services);
    for (int i = 0; i < 200; ++i)
        services.Frame();
    match.Statistics().mScore = {2, 1};
    match.GoTo(DungeonStatusID::CombatEnd, services);
    // 200 frames of 16 ms are 3200 ms, enough to pass the 2512 ms after which the winners are put
    // in their places.
    for (int i = 0; i < 200; ++i)
        services.Frame();
    const Obj& winner = *match.mObjManager->Get(100);
    const Obj& dog = *match.mObjManager->Get(winner.mComProp->GetFollows().at(0));
    EXPECT_NEAR(G::Distance(dog.mComBase->mPosition, winner.mComBase->mPosition), 1100, 1);
}

TEST(CombatEndPlaces, MayBeTooFew) {
    for (const char* places : {"camp1EndPos=[]", "camp1EndPos= camp1EndPreviewID="}) {
        LogCapture log;
        MatchServices services{{std::string("Scene nID=1 ") + places}};
        NetworkMatch& match = NetworkMatch::Start(services);
        match.GoTo(DungeonStatusID::LoadScene, services);
        for (int i = 0; i < 200; ++i)
            services.Frame();
        match.GoTo(DungeonStatusID::CombatEnd, services);
        // 100 frames of 0.2 s make 20 s, more than the roughly 15.5 s that the sequence takes up
        // to its slow part. A lack of places may be logged but must not stop it.
        for (int i = 0; i < 100; ++i)
            services.Frame(0.2);
        EXPECT_TRUE(services.Has("OnCombatMVPSlow"));
        EXPECT_THAT(log.Text(), HasSubstr("CombatStateEnd::OnEnter 阵营结算站位配置出错，Scene配置ID = 1"));
    }
}

}  // namespace
}  // namespace VoWorld
