// What the player does, and how the match hears of it.

#include "match/player_control.h"

#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "base/packet.h"
#include "match/modes/local_match.h"
#include "match/network_match.h"
#include "scheme/settings/client.h"
#include "support/match_bench.h"
#include "world/ball/ball.h"

namespace VoWorld {
namespace {

using testing::Contains;
using testing::ElementsAre;

// Acts as the player at the controls and looks at what reaches the match. In a local match the
// inputs are gathered in a list, which the fixture reads as record text; in a network match they
// leave as messages, with moves held back to one in each interval. Further tests check which
// skills may be cast, what the control answers without a match or without permission, and how the
// camera and the tutorial's search for a teammate work.
const Vector3 ahead{1, 0, 0};

// The services are optional because the tables have to be known when they are made: Start makes
// them, or the test does. The control is a singleton, while hero stays null until Start has been
// called.
class Control : public testing::Test {
protected:
    void Start(const std::vector<std::string>& rows = {}, VersusType nVersusType = VersusType::_1VS1) {
        services.emplace(rows);
        services->Practice(nVersusType);
        services->KickOff();
        services->Frame();
        hero = player.mLocal().mControlObj;
    }
    // As a record file would have them.
    std::string Inputs() {
        // The cast is right only in a local match. The list is emptied by reading it, so each call
        // returns just the inputs since the last one; without any, the text is the bare frame
        // number 0.
        auto& match = static_cast<DungeonLocal&>(*DungeonManager::Instance().mCurDungeon);
        std::string text;
        LockStepServerFrame{0, std::exchange(match.m_OpDataList, {})}.GetString(text);
        return text;
    }
    void TakeBall() {
        Obj* ball = DungeonManager::Instance().mCurDungeon->mObjManager->mBallList[0];
        ball->mComBall->PickUp(*hero);
    }

    std::optional<MatchServices> services;
    PlayerControl& player = PlayerControl::Instance();
    Obj* hero = nullptr;
};

TEST_F(Control, TurnsWhatThePlayerDoesIntoInputs) {
    Start();
    // Discards what has gathered while the match started.
    Inputs();
    EXPECT_TRUE(player.Move({0.6F, 0, 0.8F}));
    // Directions are sent in thousandths, x before z: 0.6 and 0.8 become 600 and 800.
    EXPECT_EQ(Inputs(), "0:[1|100|600|800]\n");
    player.Move({0.0004F, 0, -0.0004F});
    // 0.0004 is 0.4 thousandths and would round to 0 on both axes, which is no direction at all.
    // The input has 1 for x instead.
    EXPECT_EQ(Inputs(), "0:[1|100|1|0]\n");
    EXPECT_TRUE(player.Skill(SkillType::Attack, {0.5F, 0, -0.25F}, 0.3F));
    player.StopMove();
    EXPECT_EQ(Inputs(), "0:[3|100|0|500|0|-250|300][2|100]\n");
    player.StopSkill(SkillType::Attack);
    EXPECT_EQ(Inputs(), "0:[4|100|0]\n");

    hero->mComCamp->SetCamp(camp2);
    player.Move({0.6F, 0, 0.8F});
    player.Skill(SkillType::Attack, {0.5F, 0, -0.25F}, 0.3F);
    // Only the move is turned round for the second camp. The skill's direction stays 500|0|-250,
    // as it was for the first.
    EXPECT_EQ(Inputs(), "0:[1|100|-600|-800][3|100|0|500|0|-250|300]\n") << "he sees the pitch from the other side";
}

TEST_F(Control, CastsOnlyWhatIsReady) {
    Start({"Skill nID=1100 bDefaultCool=True mSkillConditionParamList=[type:1;value:true;msg:first_the_ball]"});
    const auto canCast = [this](SkillType type) { return player.Skill(type, ahead, 0); };
    EXPECT_FALSE(canCast(SkillType::Shoot)) << "no ball";
    // The state is 0 for a shot without the ball and 1 once the hero holds it, as seen below.
    // Missing energy gives -1.
    EXPECT_EQ(player.HoldBollSkillState(SkillType::Shoot), 0);
    EXPECT_FALSE(canCast(SkillType::Ultimate)) << "no energy";
    EXPECT_EQ(player.HoldBollSkillState(SkillType::Ultimate), -1);
    EXPECT_FALSE(canCast(SkillType::ActorSkill)) << "its condition";
    EXPECT_THAT(services->mCalls, Contains("OnShowSkillConditionMsg first_the_ball"));

    TakeBall();
    EXPECT_TRUE(canCast(SkillType::Shoot));
    EXPECT_EQ(player.HoldBollSkillState(SkillType::Shoot), 1);
    // The same skill as above: with the ball its condition is met, and only the flag set next
    // forbids it again.
    EXPECT_TRUE(canCast(SkillType::ActorSkill));
    hero->mComProp->SetSkillFlag(SkillType::ActorSkill, true);
    EXPECT_FALSE(canCast(SkillType::ActorSkill)) << "forbidden";
    EXPECT_TRUE(canCast(SkillType::Attack));
    bool hasCast = false;
    for (int i = 0; i < 10; ++i) {
        services->Frame();
        // Looks after each frame, since the skill begins only when a frame is played and may be
        // over before the tenth.
        hasCast |= player.IsUseingSkill(SkillType::Attack);
    }
    EXPECT_TRUE(hasCast);
    EXPECT_FALSE(canCast(SkillType::Attack)) << "it cools down";
}

TEST_F(Control, TellsTheServerOneDirectionAtATime) {
    services.emplace();
    NetworkMatch& match = NetworkMatch::Start(*services);
    match.GoTo(DungeonStatusID::LoadScene, *services);
    for (int i = 0; i < 200; ++i)
        services->Frame();
    const auto directions = [this] {
        std::vector<int32_t> x;
        // Takes all messages sent so far, so that the next call sees only newer ones. The first
        // number of a body is the x of a direction.
        for (const auto& message : std::exchange(services->mNetwork.mSent, {}))
            PacketIn(message.body).Read(x.emplace_back());
        return x;
    };
    directions();
    const double interval = Scp<SchemeClient>().mScpClient.fSendMoveInterval;
    EXPECT_TRUE(player.Move({0.1F, 0, 0}));
    // The first move went out at once. After 2/3 of the interval the others still wait, and the
    // later has replaced the earlier; 1/3 + 1/3 + 1/2 is more than a whole interval, so then 300
    // goes out and nothing is left.
    player.Update(interval / 3);
    EXPECT_FALSE(player.Move({0.2F, 0, 0}));
    EXPECT_FALSE(player.Move({0.3F, 0, 0}));
    player.Update(interval / 3);
    EXPECT_THAT(directions(), ElementsAre(100));
    player.Update(interval / 2);
    EXPECT_THAT(directions(), ElementsAre(300)) << "the latest";
    player.Update(interval * 2);
    EXPECT_THAT(directions(), ElementsAre());

    player.Move(ahead);
    player.Move(-ahead);
    player.StopMove();
    // Lets the interval run out, so that the next move can go at once. Had the stop not dropped
    // the waiting -1000, it would have been sent here.
    player.Update(interval * 2);
    directions();
    EXPECT_TRUE(player.Move(ahead));
    EXPECT_THAT(directions(), ElementsAre(1000)) << "the stop has dropped the direction that waited";

    const_cast<SScpClient&>(Scp<SchemeClient>().mScpClient).fSendMoveInterval = 0.1F;
    player.Move(-ahead);
    for (int frame = 0; frame < 3; ++frame)
        player.Update(0.0333);
    // 3 * 0.0333 is 0.0999, a little less than the interval of 0.1. Without some tolerance the
    // direction would wait for a fourth frame.
    EXPECT_THAT(directions(), ElementsAre(-1000)) << "three frames of about a thirtieth are the whole interval";
}

TEST_F(Control, ShowsEmojisAtOnceInALocalMatch) {
    Start();
    EventLog events;
    events.Listen(EventEngine::Instance());
    player.BroadcastCombatInstruct(7);
    // No frame is played between the call and this look, so the event must have been sent within
    // the call.
    const auto* shown = events.Last<SBroadcastContext>(VoEventID::Broadcast, VoEventType{2});
    ASSERT_TRUE(shown);
    EXPECT_EQ(shown->nUserID, 100u);
    EXPECT_EQ(shown->nData1, 7u);
}

TEST_F(Control, DoesNothingForWhoOnlyWatches) {
    Start();
    Inputs();
    // Runs twice: with a match but no permission, then with permission but no match. The stops
    // return nothing, so in the first run the empty list of inputs speaks for them.
    const auto tryAll = [this] {
        EXPECT_FALSE(player.Move(ahead));
        EXPECT_FALSE(player.Skill(SkillType::Attack, ahead, 0));
        EXPECT_FALSE(player.SkillConditionCheck(SkillType::Attack));
        player.StopMove();
        player.StopSkill(SkillType::Attack);
        player.BroadcastCombatEmoji(1);
    };
    player.m_bCanControl = false;
    tryAll();
    EXPECT_EQ(Inputs(), "0\n");

    player.m_bCanControl = true;
    // Destroys the match, so from here on neither hero nor Inputs may be used, which both need it.
    DungeonManager::Instance().Release();
    tryAll();
    EXPECT_EQ(player.mLocal().mLocalCamp, camp1) << "the result screen asks for it";
    // Without a match every question gets a neutral answer, false, null or 0, so those who ask
    // needn't check first.
    EXPECT_FALSE(player.IsMasterView() || player.HoldBoll() || player.IsDeath() || player.IsEnergyFull());
    EXPECT_EQ(player.GetSkillRangeInfo(SkillType::Shoot), nullptr);
    EXPECT_EQ(player.HoldBollSkillState(SkillType::Attack), 0);
    EXPECT_EQ(player.GetMaxHP(100), 0);
    EXPECT_EQ(player.mDefaultDir(), Vector3{});
}

TEST_F(Control, FollowsOnePlayerAfterTheOther) {
    player.SetCameraFollowInfo(2, {7, 8, 9});
    player.SwitchCamera();
    EXPECT_EQ(player.nCameraFollowID, 7u);
    player.SwitchCamera();
    EXPECT_EQ(player.nCameraFollowID, 8u);
    // No services are made in this test, and the event engine is shared with the others.
    EventEngine::Instance().Release();
}

TEST_F(Control, SeesATeammateAheadInTheTutorial) {
    Start({}, VersusType::_2VS2);
    // Puts user 1 3000 units from the hero along x, which is the direction of ahead. The search
    // the other way must then find nobody.
    hero->mOwnerDungeon->mObjManager->Get(1)->mComBase->SetPosition(hero->mComBase->mPosition + KyVector2{3000, 0});
    EXPECT_FALSE(player.CheckHaveTeammate(SkillType::Shoot, ahead)) << "it isn't one";
    player.m_bGuide = true;
    EXPECT_TRUE(player.CheckHaveTeammate(SkillType::Shoot, ahead));
    EXPECT_FALSE(player.CheckHaveTeammate(SkillType::Shoot, -ahead));
}

}  // namespace
}  // namespace VoWorld
