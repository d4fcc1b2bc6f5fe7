// The phases of play.

#include "match/phases/combat_states.h"

#include <gmock/gmock.h>

#include "base/events/camera_records.h"
#include "base/events/match_records.h"
#include "match/network_match.h"
#include "match/result/result_record.h"
#include "match/result/scoring.h"
#include "support/match_bench.h"
#include "support/temp_folder.h"

namespace VoWorld {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Plays practice matches through the phases of combat, from the preview over the kick-off and play
// to the celebration and the end. Play sets up such a match with phases of a few frames; its
// Reaches runs frames until the view scripts are told of a phase, and its Goal reports a goal
// without a shot being played. The tests then look at positions, the match clock, the recorded
// script calls and the events. The last one uses a network match, which has to hand its result to
// the server.
const std::string places =
    "Scene nID=1 camp1PosList=15000;90000;11000;14000;90000;8500 camp2PosList=21000;270000;11000;22000;270000;13500 "
    "camp1ReadyPos=12000;90000;11000;8000;90000;6000 camp2ReadyPos=24000;270000;11000;28000;270000;16000 "
    "ballCenterPos=18000;0;11000 camp1BallPos=14000;0;11000 camp2BallPos=22000;0;11000 "
    "ballPosList=18000;0;11000;18000;0;5000";

// The rules and the scene are appended to rows that already set the same names, and the later
// setting counts: with " nReadyTime=10000" the 32 in front of it has no effect. Both must
// therefore begin with a space, or they would run into the value before them.
class Play {
public:
    explicit Play(const std::string& rules = "", VersusType nVersusType = VersusType::_1VS1,
                  const std::string& scene = "")
        : services({"Dungeon nID=" + std::to_string(static_cast<int>(nVersusType)) +
                        " nPreviewTime=48 nReadyTime=32 nStartCD=0 nCelebrateDelayTime=32 nCelebrateTime=32" + rules,
                    places + scene}),
          match(*services.Practice(nVersusType)) {
        events.Listen(EventEngine::Instance());
        services.StartLoad();
    }

    // Plays on until that state begins. False when it doesn't.
    bool Reaches(ECombatStateType state, int frames = 1000) {
        // Waits for one more call than there was, so a phase that has begun already doesn't count,
        // only its next beginning. If it begins in the last frame allowed, frames is left at 0 and
        // the result is true; if it doesn't, the failing check takes frames to -1.
        const std::string call = "OnCombatStateEnter " + std::to_string(static_cast<int>(state));
        const size_t before = services.Count(call);
        while (services.Count(call) == before && frames-- > 0)
            services.Frame();
        return frames >= 0;
    }
    // Does by hand what a ball in the goal would cause: marks the ball as being in goal, then
    // sends the event through the match's own engine, not the global one. The shooter is ball + 1,
    // so the goals of balls 0 and 1 are credited to 1 and 2.
    void Goal(TeamType goal, size_t ball = 0) {
        const Obj& in = *match.mObjManager->mBallList[ball];
        in.mComProp->AddFlag(ObjFlagID::OnGoal);
        SBallShotContext context;
        context.mGoalTeam = goal;
        context.nShoterID = static_cast<uint32_t>(ball) + 1;
        match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::BallShot, in.mID, context, true);
    }
    const ObjComBase& Hero(size_t player) const {
        // Goes by the order of the player list, not by user ID. In a 2VS2 match 0 and 1 are of the
        // first camp, 2 and 3 of the second.
        return *match.mObjManager->Get(ClientMatch::Instance().mMatchPlayers.heros[player]->nUserID)->mComBase;
    }
    const ObjComBase& Ball(size_t ball = 0) const { return *match.mObjManager->mBallList[ball]->mComBase; }
    size_t Count(VoEventType type) const { return events.Count(VoEventID::Combat, type); }

    EventLog events;
    // Must stay in front of match: members are initialised in the order of their declaration, and
    // match refers to what services creates.
    MatchServices services;
    Dungeon& match;
};

TEST(CombatStates, LeadFromThePreviewToPlay) {
    Play play;
    ASSERT_TRUE(play.Reaches(ECombatStateType::Preview));
    // Starts at 1 for the frame in which Reaches saw the preview begin. At 16 ms a frame the
    // preview takes 48 / 16 = 3 and the ready phase 32 / 16 = 2, and a phase of no length still
    // takes one.
    int ticks = 1;
    for (; play.match.nCurTime == 0 && ticks < 100; ++ticks)
        play.services.Frame();
    EXPECT_EQ(ticks, 3 + 2 + 1 + 1) << "48 ms, 32 ms, none, and the first of play";
    // Leaves only the phase changes, to show that each phase is left before the next is entered.
    std::erase_if(play.services.mCalls, [](const std::string& call) { return !call.starts_with("OnCombatState"); });
    EXPECT_THAT(play.services.mCalls,
                ElementsAre("OnCombatStateExit 0 7", "OnCombatStateEnter 1 7", "OnCombatStateExit 1 7",
                            "OnCombatStateEnter 2 7", "OnCombatStateExit 2 7", "OnCombatStateEnter 3 7",
                            "OnCombatStateExit 3 7", "OnCombatStateEnter 4 7"));
}

TEST(CombatStates, PutAllInTheirPlaces) {
    Play play("", VersusType::_2VS2);
    ASSERT_TRUE(play.Reaches(ECombatStateType::Preview));
    // Places are listed as x;angle;z. The second of camp1PosList is 14000;90000;8500, which gives
    // this position and, from the angle of 90000, a look to the right; 270000 is to the left.
    EXPECT_EQ(play.Hero(1).mPosition, (KyVector2{14000, 8500}));
    EXPECT_EQ(play.Hero(1).mDirection, right);
    EXPECT_EQ(play.Hero(2).mPosition, (KyVector2{21000, 11000}));
    EXPECT_FALSE(PlayerControl::Instance().bShowRoleLine);

    ASSERT_TRUE(play.Reaches(ECombatStateType::StartCD));
    EXPECT_EQ(play.Hero(0).mPosition, (KyVector2{12000, 11000}));
    EXPECT_EQ(play.Hero(3).mPosition, (KyVector2{28000, 16000}));
    EXPECT_EQ(play.Hero(3).mDirection, left);
    EXPECT_EQ(play.Ball().mPosition, centre);
    // The view counts in thousands of the match's units: 12000 and 11000 arrive as 12 and 11.
    EXPECT_TRUE(play.services.Has("View SetPosition 100 12 0 11"));
    EXPECT_TRUE(PlayerControl::Instance().bShowRoleLine);
}

TEST(CombatStates, GiveBackAShareOfTheHitPointsBeforeAKickOff) {
    Play play(" nHPRecoverPercent=30");
    ASSERT_TRUE(play.Reaches(ECombatStateType::Preview));
    ObjComProp& hero = *play.match.Heroes()[0]->mComProp;
    // Takes all hit points but one, provided that the hero is at his maximum. If that were 1000,
    // he would have 1 + 300 = 301 once the ready phase has begun.
    hero.Add(ObjPropID::HP, 1 - hero.Get(ObjPropID::MaxHP));
    ASSERT_TRUE(play.Reaches(ECombatStateType::Ready));
    EXPECT_EQ(hero.Get(ObjPropID::HP), 1 + PercentOf(hero.Get(ObjPropID::MaxHP), 30));
}

TEST(CombatStates, GoOnWithoutAPlaceForEachHero) {
    LogCapture log;
    // Two heroes of the second camp share a list with a single place. The first of them gets it,
    // the lack is logged, and the match must still come to play.
    Play play("", VersusType::_2VS2, " camp2ReadyPos=28000;270000;16000");
    EXPECT_TRUE(play.Reaches(ECombatStateType::Playing));
    EXPECT_EQ(play.Hero(2).mPosition, (KyVector2{28000, 16000}));
    EXPECT_THAT(log.Text(), HasSubstr("CombatStateStartCD::OnEnter 角色预览坐标配置有问题，Scene配置ID为：1"));
}

TEST(CombatStates, GiveTheBallToThoseWhoLetItIn) {
    Play play;
    ASSERT_TRUE(play.Reaches(ECombatStateType::Playing));
    // The team in the event is the one whose goal was hit: for Away the ball is then placed at x =
    // 22000, on the side of the second camp, and for Home at 14000.
    for (const auto& [goal, place] :
         {std::pair{TeamType::Away, KyVector2{22000, 11000}}, std::pair{TeamType::Home, KyVector2{14000, 11000}}}) {
        play.Goal(goal);
        ASSERT_TRUE(play.Reaches(ECombatStateType::Celebrate));
        const uint32_t time = play.match.nCurTime;
        ASSERT_TRUE(play.Reaches(ECombatStateType::Playing));
        EXPECT_EQ(play.Ball().mPosition, place);
        // The 16 ms are the first tick of play. Celebration, ready phase and countdown add
        // nothing.
        EXPECT_EQ(play.match.nCurTime, time + 16) << "the clock stands meanwhile";
    }
}

TEST(CombatStates, CelebrateTheLastOfSeveralBalls) {
    Play play(" nBallCount=2");
    ASSERT_TRUE(play.Reaches(ECombatStateType::Playing));
    EXPECT_EQ(play.Ball(0).mPosition, centre);
    EXPECT_EQ(play.Ball(1).mPosition, (KyVector2{18000, 5000}));
    play.Goal(TeamType::Away, 0);
    // The delay before celebrating is 32 ms, two frames, so 20 frames without it show that the
    // match waits for the ball still in play.
    EXPECT_FALSE(play.Reaches(ECombatStateType::Celebrate, 20));
    play.Goal(TeamType::Home, 1);
    EXPECT_TRUE(play.Reaches(ECombatStateType::Celebrate, 20));
    const auto* follow =
        play.events.Last<SCameraFollowBallContext>(VoEventID::Camera, VoEventType::CameraFollowShooter);
    ASSERT_TRUE(follow);
    EXPECT_EQ(follow->nBallID, 2u);
}

TEST(CombatStates, PlayOnAfterADrawUntilTheNextGoal) {
    Play play(" nDungeonTime=1600");
    ASSERT_TRUE(play.Reaches(ECombatStateType::Playing));
    // The time left after the first tick: 1600 - 16.
    EXPECT_THAT(play.services.mCalls, Contains("CombatTime 1584"));
    // 200 frames are 3200 ms, twice the length of the match. At 0 to 0 it must neither celebrate
    // nor end.
    EXPECT_FALSE(play.Reaches(ECombatStateType::Celebrate, 200));
    EXPECT_EQ(play.Count(VoEventType::CombatNormalTimeOver), 1u);
    EXPECT_EQ(play.services.Count("CombatTime"), 2u);
    play.Goal(TeamType::Away);
    EXPECT_TRUE(play.Reaches(ECombatStateType::End));
    // Plays 1000 more frames, so the counts below also show that the end isn't announced again.
    EXPECT_FALSE(play.Reaches(ECombatStateType::Ready));
    EXPECT_EQ(play.Count(VoEventType::CombatEnd), 1u);
    EXPECT_EQ(play.Count(VoEventType::CombatReleaseFromServer), 1u);
}

TEST(CombatStates, CelebrateTheServersDecisionAtAnyTime) {
    Play play(" nReadyTime=10000");
    ASSERT_TRUE(play.Reaches(ECombatStateType::Ready));
    // The ready phase would last 10000 / 16 = 625 frames, so a celebration within 3 can come only
    // from this decision.
    Execute(LSOpDataWin{camp2}, play.match);
    EXPECT_TRUE(play.Reaches(ECombatStateType::Celebrate, 3));
    EXPECT_TRUE(play.Reaches(ECombatStateType::End));
    for (int i = 0; i < 3; ++i)
        play.services.Frame(0.7);
    const auto* win = play.events.Last<SCombatWinContext>(VoEventID::Combat, VoEventType::CombatEnd);
    ASSERT_TRUE(win);
    EXPECT_EQ(win->mWinTeam, TeamType::Away);
}

// It stays in combat until the server has it.
TEST(CombatStates, SendTheResultOfANetworkMatch) {
    for (const bool hasResult : {true, false}) {
        MatchServices services({"Dungeon nID=1 nCelebrateDelayTime=0 nCelebrateTime=0"});
        NetworkMatch& match = NetworkMatch::Start(services);
        match.GoTo(DungeonStatusID::LoadScene, services);
        match.GoTo(DungeonStatusID::Combat_LS, services);
        Execute(LSOpDataWin{camp1}, match);
        for (int i = 0; i < 100; ++i)
            services.Frame();
        // A reference, so that the assignment below replaces the record which the match itself
        // will look at.
        auto& record = ClientMatch::Instance().mCurCombatRecord;
        record = hasResult ? std::make_shared<CombatRecord>() : nullptr;
        if (hasResult) record->m_AllPlayerDungeonInfos.resize(2);
        // Opened only now, so that what was logged before the record was set doesn't count.
        LogCapture log;
        for (int i = 0; i < 100; ++i)
            services.Frame();
        EXPECT_EQ(services.mNetwork.Bodies(MSGID::Clt_B_CombatEnd).size(), hasResult ? 2u : 0u);
        EXPECT_EQ(log.Text().find("there is no result to send") != std::string::npos, !hasResult);
        EXPECT_EQ(match.mCurStatus->mID(), DungeonStatusID::Combat_LS);
    }
}

}  // namespace
}  // namespace VoWorld
