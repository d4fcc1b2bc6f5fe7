/*
 * Checks the actions of heroes, a dog and a goalie: moving, sliding, stuns, death, shows,
 * entrances and goalkeeping. A command to a view starts or stops an action, and the tests then
 * read the shown position, the animation playing, the effects in use and the actions left running.
 * The first test asks the actions directly how they bear a newcomer, and the later ones rely on
 * these answers when commands overlap. Many cases move the logic object separately, because the
 * view runs after it and goes to its place at a stop.
 */
#include <gmock/gmock.h>

#include "base/settings.h"
#include "match/player_control.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "support/engine/near.h"
#include "support/view/actor_stage.h"
#include "view/action/death.h"
#include "view/action/goalie.h"
#include "view/action/moving.h"
#include "view/action/shows.h"
#include "view/action/skill.h"
#include "view/object/model_look.h"
#include "world/object/property.h"

namespace {

using namespace VoView;

struct HeroActions : ActorTest {
    // The two skills differ only in bCanMove, which decides whether a run may go on beside them.
    HeroActions()
        : ActorTest({"Skill nID=9000 bCanMove=True mSkillParamList=[type:1001;anim:Attack]",
                     "Skill nID=9001 mSkillParamList=[type:1001;anim:Attack]"}) {
        Put(hero, {10000, 10000});
    }
    void Move(OCMoveType type, float speed = 0) { Order(hero, VoEventType::ObjMove, ObjCommandMove{{}, speed, type}); }
    bool Runs(ViewActionID nID) const { return hero.mActionManager.GetAction(nID); }

    ObjView& hero = HeroView();
    ObjViewComBase& base = *hero.mViewComBase;
};

TEST_F(HeroActions, EachKindAnswersANewcomerAsItShould) {
    // The actions are made by hand and never given to the manager, so only their answers are
    // tested and nothing plays on the hero.
    const auto make = [this](char kind) -> std::unique_ptr<ViewAction> {
        switch (kind) {
            case 'M':
                return std::make_unique<ViewActionMove>(hero, 1);
            case 'K':  // a skill that lets him run
            case 'k':
                return std::make_unique<ViewActionSkill>(hero, SkillType::Attack, Vector3{},
                                                         *Scp<SchemeSkill>().Get(kind == 'K' ? 9000 : 9001), 0);
            case 'D':
                return std::make_unique<ViewActionDeath>(hero, 0);
            case 'S':  // a static slide
            case 's':
                return std::make_unique<ViewActionSlip>(hero, 1, kind == 'S');
            case 'T':
                return std::make_unique<ViewActionStatic>(hero, 0, ObjStaticViewType::Dizzy);
            case 'W':
                return std::make_unique<ViewActionWeak>(hero);
            case 'A':
                return std::make_unique<ViewActionAnim>(hero, ObjAnimType::Win, ESkinAnimType::Goal, nullptr);
            case 'B':
                return std::make_unique<ViewActionBorn>(hero, false, 0);
            case 'G':
                return std::make_unique<ViewActionGoalieMove>(hero, Vector3{});
            default:
                return std::make_unique<ViewActionGoalieWeak>(hero);
        }
    };
    // A row is the running kind, and a column the newcomer. '.': both run; 'e': the running one ends; 'x': it refuses.
    constexpr std::string_view newcomers = "MKDSsTWA";
    // In row 'T', for example, a stun ends for a move, a death or another stun, refuses a skill
    // that allows running, a weakness and a show, and runs on beside both slides.
    const std::map<char, std::string> answers{
        {'M', "..eeee.."}, {'K', ".eee.ee."}, {'k', "eeee.ee."}, {'D', "xxxxxxxx"},
        {'s', "xxexx.xx"}, {'T', "exe..exx"}, {'W', "........"}, {'A', "eeeeeeee"},
        {'B', "........"}, {'G', "xxxxxxxx"}, {'g', "........"},
    };
    for (const auto& [kind, expected] : answers) {
        std::string seen;
        for (const char newcomer : newcomers) {
            // Each pair is new, since a question may leave mNeedExit set and so change the next
            // answer.
            const std::unique_ptr<ViewAction> running = make(kind);
            seen += !running->OnActionAdd(*make(newcomer)) ? 'x' : running->mNeedExit ? 'e' : '.';
            running->mNeedExit = true;
            // An action that is about to end refuses nobody, not even death, which refuses
            // everyone while it runs.
            EXPECT_TRUE(running->OnActionAdd(*make(newcomer)));
        }
        EXPECT_EQ(seen, expected) << kind;
    }
}

TEST_F(HeroActions, ARunnerCatchesUpAndTurnsAtHisSpeeds) {
    Client().fRoleRotaSpeed = 60;
    Move(OCMoveType::Move, 6);
    EXPECT_EQ(Playing(hero), "Run");
    // The run animation is scaled by the speed: 6 gives 1.5 here and 2 gives 0.5 below, a quarter
    // each time.
    EXPECT_FLOAT_EQ(AnimatorOf(hero).mSpeed, 1.5f);
    MoveObject(hero, {10000, 11000}, {0, 1000});
    Run(0.1);
    // He covers 6 * 0.1 = 0.6 and does not jump to his object at z 11.
    EXPECT_THAT(base.mPosition(), IsAbout(Vector3{10, 0, 10.6f}));
    Run(0.4);
    // He faced 90 degrees, along x, and has turned for half a second: 90 - 60 * 0.5 = 60.
    EXPECT_NEAR(base.mAngle(), 60, 0.01);

    // A new run in the frame in which the last one stops goes on with it.
    Send(hero, VoEventType::ObjMove, ObjCommandMove{.mType = OCMoveType::StopMove});
    Move(OCMoveType::Move, 8);
    MoveObject(hero, {10000, 12000}, {0, 1000});
    Run(0.1);
    // He goes on from his object's place at z 11: 11 + 8 * 0.1 = 11.8.
    EXPECT_LT(Distance(base.mPosition(), {10, 0, 11.8f}), 0.1f);
    Move(OCMoveType::Update, 2);
    EXPECT_FLOAT_EQ(AnimatorOf(hero).mSpeed, 0.5f);
    Move(OCMoveType::StopMove);
    // The turn was not finished, so the stop itself has to set the direction of the object.
    EXPECT_THAT(base.mDirection(), IsAbout(Axis3::forward));
    EXPECT_EQ(Playing(hero), "Idle");
}

TEST_F(HeroActions, ARunnerWhoIsPushedAheadIsSoonNearHisObjectAgain) {
    Move(OCMoveType::Move, 6);
    int32_t z = 12500;
    const auto lagAfterRunningOn = [&] {
        // The object goes on by 0.6 in each 0.1 s, just his own speed of 6. At that speed he would
        // stay 2.5 behind for good, so falling below 1 means that he runs faster while he lags.
        MoveObject(hero, {10000, z += 600}, {0, 1000});
        Run(0.1);
        return G::Int2Float(z) - base.mPosition().z;
    };
    EXPECT_GT(lagAfterRunningOn(), 1);  // he doesn't jump there
    for (int step = 0; step < 3; ++step)
        lagAfterRunningOn();
    EXPECT_LT(lagAfterRunningOn(), 1);
}

TEST_F(HeroActions, ARunnerStopsAtHisPlaceAfterLongFramesToo) {
    Send(hero, VoEventType::ObjMove, ObjCommandMove{{}, 6, OCMoveType::Move});
    for (const int32_t z : {10600, 11200, 11800}) {
        MoveObject(hero, {10000, z}, {0, 1000});
        // One frame covers a whole step of the object, so moving and catching up happen in a
        // single update. He must neither overshoot nor fall behind when the stop comes.
        engine.Frame(0.1);
    }
    Move(OCMoveType::StopMove);
    EXPECT_NEAR(base.mPosition().z, 11.8f, 0.1f);
}

// The border throws him back in every other tick, and his dog runs to and fro behind him.
TEST(Runners, AHeroAndHisDogDoNotShakeAtTheBorder) {
    ViewStage stage({"Scene nID=1 nUpZ=22000", "Role nID=5 nSpeed=5500 nPassiveSkillID=0", "Role nID=101 nSpeed=6000"});
    stage.KickOff(VersusType::_1VS1, 1, 5);
    const ObjViewComBase& hero = *stage.HeroView().mViewComBase;
    const ObjViewComBase& dog = *stage.View(stage.Hero().mComProp->GetFollows().front()).mViewComBase;
    // The second way is slanted: he slides along the border, so z has to stand still while x goes
    // on.
    for (const Vector3& way : {Vector3{0, 0, 1}, {0.6f, 0, 0.8f}}) {
        stage.Hero().mComBase->SetPosition({10000, 20000});
        PlayerControl::Instance().Move(way);
        stage.Run(3);
        const float heroZ = hero.mPosition().z;
        // He must have reached the border by now, or the still frames below would prove nothing.
        ASSERT_GT(heroZ, 21) << way.x;
        const float dogZ = dog.mPosition().z;
        const Vector3 dogDirection = dog.mDirection();
        for (int frame = 0; frame < 20; ++frame) {
            stage.Frames();
            EXPECT_NEAR(hero.mPosition().z, heroZ, 0.05) << way.x;
            EXPECT_NEAR(dog.mPosition().z, dogZ, 0.05) << way.x;
            // The direction is checked too, since a dog that keeps its place could still flip
            // round in each frame.
            EXPECT_LT(Angle(dog.mDirection(), dogDirection), 1) << way.x;
        }
    }
}

TEST_F(HeroActions, ASlideEndsWhereItsObjectIs) {
    Move(OCMoveType::Slip, 12);
    MoveObject(hero, {10000, 0}, {0, -1000});
    Run(0.25);
    // 12 * 0.25 = 3, from z 10 to z 7. The direction is taken over at once, without the gradual
    // turn of a run.
    EXPECT_THAT(base.mPosition(), IsAbout(Vector3{10, 0, 7}));
    EXPECT_THAT(base.mDirection(), IsAbout(-Axis3::forward));

    Send(hero, VoEventType::ObjMove, ObjCommandMove{.mType = OCMoveType::StopSlip});
    // The new slide comes in the same frame as the stop, so he slides on from where he is shown.
    Move(OCMoveType::Slip, 12);
    EXPECT_TRUE(Runs(ViewActionID::Slip));
    Move(OCMoveType::StopSlip);
    // The last stop takes him to his object at z 0. There were two stops, but ResetMoveData was
    // called once.
    EXPECT_THAT(base.mPosition(), IsAbout(Vector3{10, 0, 0}));
    EXPECT_EQ(services.Count("ResetMoveData"), 1u);
}

TEST_F(HeroActions, AStunLastsItsTimeOrUntilItIsStopped) {
    Order(hero, VoEventType::Weak, ObjCommandWeak{.bStart = true});
    // A time of 0 means no limit: that stun is still on after 0.6 s and ends only with the stop
    // command below.
    for (const float fTime : {0.5f, 0.f}) {
        Order(hero, VoEventType::Static, ObjCommandStatic{{}, true, ObjStaticViewType::Dizzy, fTime});
        Run(0.4);
        EXPECT_EQ(Playing(hero), "Dizzy");
        Run(0.2);
        EXPECT_EQ(Playing(hero), fTime > 0 ? "Idle" : "Dizzy");
    }
    Order(hero, VoEventType::Static, ObjCommandStatic{});
    EXPECT_EQ(Playing(hero), "Idle");
    // One reset for each stun, whether its time ran out or it was stopped.
    EXPECT_EQ(services.Count("ResetMoveData"), 2u);
    // The weakness began before both stuns and has to outlast them.
    EXPECT_TRUE(Runs(ViewActionID::Weak));
    Order(hero, VoEventType::Weak, ObjCommandWeak{});
    EXPECT_FALSE(Runs(ViewActionID::Weak));
}

TEST(HeroDeath, HeIsThrownAwayFromHisKillerAndStandsUpAgain) {
    // Each range spans a single step, so the force is practically fixed and the distance thrown
    // hardly varies.
    ActorStage stage({"Role nID=1 nKillForceHMin=200 nKillForceHMax=201 nKillForceVMin=100 nKillForceVMax=101"});
    ActorStage::Client().AudioResID[SysAudioResType::HeroDeath] = ActorStage::thud;
    ObjView& hero = stage.HeroView();
    const SceneObject& trunk = *hero.mViewComBase->Mount(MountPoint::Body);
    stage.Put(hero, {10000, 10000});
    stage.Put(stage.EnemyView(), {10000, 12000});
    hero.ShowFX(ActorStage::flame);
    // Sounds from before the death are asked away here, so the next answer is about the death
    // alone.
    stage.Hears();

    stage.Send(hero, VoEventType::Death, ObjCommandDeath{.bStart = true, .nKillerID = stage.EnemyView().mID});
    EXPECT_TRUE(stage.Hears());
    // The killer stands at z 12, so the body flies towards lower z, while x stays as it was.
    EXPECT_LT(trunk.Position().z, 9);
    EXPECT_NEAR(trunk.Position().x, 10, 1e-3);
    // The animator has to be off, or it would write its pose over the thrown body.
    EXPECT_FALSE(stage.AnimatorOf(hero).IsEnabled());
    EXPECT_EQ(stage.Shown("Flame"), 0u);
    EXPECT_EQ(stage.Shown("Role0"), 1u);

    GlobalConfig::Instance().FXQualityGood = false;
    stage.Order(hero, VoEventType::Death, ObjCommandDeath{});
    stage.Settle();
    // The body is back at his place, one unit up, which is where the trunk sits in the model.
    EXPECT_THAT(trunk.Position(), IsAbout(Vector3{10, 1, 10}));
    EXPECT_TRUE(stage.AnimatorOf(hero).IsEnabled());
    EXPECT_EQ(stage.Shown("Role5"), 1u);
    EXPECT_EQ(stage.events.Count(VoEventID::ObjView, VoEventType::RoleReviveDone), 1u);
    EXPECT_EQ(stage.services.Count("ResetMoveData"), 1u);

    // With FXQualityGood off the hero is hidden at his death and shown again at his revival.
    for (const bool bStart : {true, false}) {
        stage.Order(hero, VoEventType::Death, ObjCommandDeath{.bStart = bStart});
        EXPECT_EQ(stage.IsVisible(hero), !bStart);
    }
}

TEST_F(HeroActions, AMatchThatEndsInHisDeathLeavesNoCorpseInThePool) {
    SceneObject& model = *base.mInnerObject();
    Order(hero, VoEventType::Death, ObjCommandDeath{.bStart = true});
    Run(0.5);
    EndMatch();
    // The model goes back to the pool in the middle of the death, so the next user must find the
    // animator on, the hat shown and the trunk in its place. No revival is announced, for none
    // took place.
    EXPECT_TRUE(model.Get<Animator>()->IsEnabled());
    EXPECT_TRUE(model.Find("Hat")->IsActive());
    EXPECT_EQ(model.Find("Trunk")->LocalPosition().y, 1);
    EXPECT_EQ(events.Count(VoEventID::ObjView, VoEventType::RoleReviveDone), 0u);
}

TEST_F(HeroActions, AShowPlaysTheSkinsAnimationWithItsEffectsSoundsAndBall) {
    Client().nShowBallResID = crate;
    Order(hero, VoEventType::ActionAnim, ObjCommandViewActionAnim{{}, ObjAnimType::Win, ESkinAnimType::Goal});
    EXPECT_EQ(Playing(hero), "Cheer");
    Hears();
    Reach(hero, "Cheer:fx_a_cheer");
    EXPECT_FALSE(Hears());
    EXPECT_EQ(Shown("Flame"), 2u);
    Reach(hero, "Cheer:a_cheer");
    EXPECT_TRUE(Hears());
    // The words are taken in either case. A second setball adds no second ball, ResetBall removes
    // it, and after that it can be set once more.
    for (const auto& [word, count] : {std::pair{"SetBall", 1}, {"setball", 1}, {"ResetBall", 0}, {"setball", 1}}) {
        Reach(hero, std::string("Cheer:") + word);
        Settle();
        EXPECT_EQ(base.Mount(MountPoint::Ball)->ChildCount(), count) << word;
    }

    // The skin's animation is still on after the action, which must not hear it any more.
    Move(OCMoveType::Move);
    Reach(hero, "Cheer:fx_a_cheer");
    Settle();
    // A heard event would add to the two flames. The ball in his hand went away together with the
    // action.
    EXPECT_EQ(Shown("Flame"), 2u);
    EXPECT_EQ(Shown("Crate"), 0u);
}

TEST_F(HeroActions, TheBestPlayersShowComesFromItsRow) {
    Order(hero, VoEventType::ActionAnim, ObjCommandViewActionAnim{{}, ObjAnimType::MVP, ESkinAnimType::MVP});
    // Without a row there is nothing to play, so he stays idle.
    EXPECT_EQ(Playing(hero), "Idle");
    const SScpHeroMVPInfo* row = Scp<SchemeHeroMVPInfo>().Get(12);
    Order(hero, VoEventType::ActionAnim, ObjCommandViewActionAnim{{}, ObjAnimType::MVP, ESkinAnimType::MVP, row});
    Reach(hero, "Entrance:fx_land");
    Settle();
    EXPECT_EQ(Playing(hero), "Entrance");
    EXPECT_EQ(Shown("Flame"), 1u);
}

TEST_F(HeroActions, AHeroAppearsAfterHisDelayWithTheEntranceThatHisRowOrItemNames) {
    Client().fObjBornClipSpeed = 10;
    // 12 names a row and 6001 an item, and both lead to the entrance. 77 is neither: it is logged,
    // and he still has to appear, only without a show.
    for (const uint32_t nShowID : {12, 6001, 77}) {
        SCOPED_TRACE(nShowID);
        Match().mMatchPlayers.Get(hero.mID)->HeroInfo[HeroPubProp::StartShow] = nShowID;
        Order(hero, VoEventType::ObjBorn, ObjCommandViewBorn{.fDelay = 0.3f});
        Run(0.2);
        // At 0.2 s the delay of 0.3 is not over. At 0.5 s he is there with his effect, which is
        // gone by 0.8 s, while the action itself lasts longer.
        EXPECT_FALSE(IsVisible(hero));
        Run(0.3);
        EXPECT_TRUE(IsVisible(hero));
        EXPECT_EQ(Playing(hero), nShowID == 77 ? "Idle" : "Entrance");
        EXPECT_EQ(Shown("Role5"), 1u);
        Run(0.3);
        EXPECT_EQ(Shown("Role5"), 0u);
        EXPECT_TRUE(Runs(ViewActionID::Born));
        Run(0.6);
        EXPECT_FALSE(Runs(ViewActionID::Born));
    }
    EXPECT_THAT(log.Text(), testing::HasSubstr("没有找到配置!!iD : 77"));
}

TEST_F(HeroActions, ARestartShowsAHeroWhoHasNotAppearedYet) {
    // He may be waiting with or without a delay, and also by a command whose bStart is false. In
    // all three cases only the reset brings him back.
    for (const auto& [bStart, fDelay] : {std::pair{true, 0.f}, {true, 5.f}, {false, 5.f}}) {
        Order(hero, VoEventType::ObjBorn, ObjCommandViewBorn{{}, bStart, fDelay});
        Settle();
        EXPECT_FALSE(IsVisible(hero));
        hero.Reset();
        EXPECT_TRUE(IsVisible(hero)) << bStart << fDelay;
    }
}

TEST_F(HeroActions, AGoalieRunsUntilHeIsStruckAndThenReels) {
    const auto isGoalie = [](const auto& view) { return view->mType == ObjType::Goalie; };
    ObjView& goalie = **std::ranges::find_if(sceneView.Views(), isGoalie);
    // A stop without a run before it must do no harm.
    Order(goalie, VoEventType::GoalieMove, ObjCommandGoalieMove{});
    Put(goalie, {1000, 9000});
    Order(goalie, VoEventType::GoalieMove, ObjCommandGoalieMove{.pos = {1, 0, 5}, .bStart = true});
    Order(goalie, VoEventType::GoalieWeak, ObjCommandGoalieWeak{.bStart = true});
    const float start = goalie.mViewComBase->mPosition().z;
    Run(0.5);
    // He begins at the z of the command, which is 5, and not at the 9 where he was put.
    EXPECT_NEAR(start, 5, 0.2);
    // The speed is in thousandths per second, and half a second passed: nGoalieSpeed / 1000 * 0.5.
    EXPECT_NEAR(goalie.mViewComBase->mPosition().z - start, Match().mDungeonScheme->nGoalieSpeed / 2000.0, 1e-3);
    // The blow that came during the run has not interrupted it.
    EXPECT_EQ(Playing(goalie), "Run");

    // The run is ended in the same frame, so this time the blow is accepted: first the hit is
    // played, then the dizziness until the stop.
    Send(goalie, VoEventType::GoalieMove, ObjCommandGoalieMove{});
    Order(goalie, VoEventType::GoalieWeak, ObjCommandGoalieWeak{.bStart = true});
    EXPECT_EQ(Playing(goalie), "Weak");
    Run(0.4);
    EXPECT_EQ(Playing(goalie), "Dizzy");
    Order(goalie, VoEventType::GoalieWeak, ObjCommandGoalieWeak{});
    EXPECT_EQ(Playing(goalie), "Idle");
}

}  // namespace
