/*
 * Runs small matches on a stage of dummy models and compares what the scene view shows, plays and
 * logs with what the match did. A test brings the stage to the loaded or kicked-off state, then
 * creates objects or fires events, lets frames pass, and looks into the views, the scene and the
 * pools. Models and effects appear only after some frames, so checks on them must follow a Settle,
 * a Run or Frames. The events pass through one global EventEngine, to which the scene view and the
 * logs of the tests both listen.
 */
#include "view/scene/scene_view.h"

#include <gmock/gmock.h>

#include "base/events/camera_records.h"
#include "base/events/scene_records.h"
#include "base/events/view_records.h"
#include "engine/render/mesh_renderer.h"
#include "engine/sound/audio_source.h"
#include "match/player_control.h"
#include "scheme/display/appearance.h"
#include "scheme/manager.h"
#include "scheme/play/roles.h"
#include "scheme/settings/client.h"
#include "support/engine/near.h"
#include "support/match_bench.h"
#include "support/view/dummy_stage.h"
#include "view/object/camp.h"
#include "world/bullet/flying/joker_ball.h"
#include "world/bullet/wall/circle.h"
#include "world/object/registry.h"

namespace {

using namespace VoView;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Does in each step what the test says.
struct ScriptedViewCom final : ObjViewCom {
    static constexpr ObjViewComType mType = ObjViewComType::SceneKeeper;
    // The steps may capture locals of a test by reference, but the stage belongs to the fixture
    // and outlives the test's body. So frames that step such a component must run inside the body.
    ScriptedViewCom(ObjView& owner, std::function<void()> step) : ObjViewCom(owner), step(std::move(step)) {}
    void Update(float) override { step(); }
    std::function<void()> step;
};

struct MatchPicture : testing::Test {
    // Settles after the event, so that a check right behind a call already finds the models and
    // sounds that the event brought about.
    template <class... Record>
    void Fire(VoEventID group, VoEventType type, Record... record) {
        EventEngine::Instance().FireExecute(group, type, 0, record...);
        stage.Settle();
    }
    // Find does not return what is switched off or back in its pool, so this asks for visibility
    // and not merely for existence.
    bool Shows(const char* path) const { return stage.scene.Find(path) != nullptr; }
    // The rules count in thousandths: the wall at {3000, 4000} with a radius of 500 is shown at x
    // = 3 and z = 4 and is half a unit wide from its centre.
    Obj& MakeWall(uint32_t nResID) const {
        ObjComWallCircle::Init init;
        init.nResID = nResID;
        init.nRadius = 500;
        return *stage.Match().CreateBullet<ObjComWallCircle>({3000, 4000}, {1000, 0}, init);
    }

    // A floor at 250 gives the height of 0.25 that the tests expect of whatever stands on the
    // pitch. The stage must be declared before the reference below, which is bound to one of its
    // members.
    DummyStage stage{{"Scene nID=1 nFloorY=250", "Audio nID=3 nResID=10010"}};
    VoSceneView& scene = stage.sceneView;
};

TEST_F(MatchPicture, HeroesAndBallsStandWhereTheirObjectsDo) {
    stage.KickOff();
    const ObjView& hero = stage.HeroView();
    const ObjView& enemy = stage.EnemyView();
    EXPECT_THAT(hero.mViewComBase->mPosition(), IsAbout(stage.Match().OnFloor(stage.Hero().mComBase->mPosition)));
    EXPECT_FLOAT_EQ(hero.mViewComBase->mPosition().y, 0.25f);
    EXPECT_THAT(enemy.mViewComBase->mDirection(), IsAbout(Vector3{-1, 0, 0}));
    EXPECT_EQ(hero.mViewComBase->mInnerObject()->Path(), "ObjView_100/Figure");
    EXPECT_EQ(hero.mViewComBase->mInnerObject()->Get<Renderer>()->SharedMaterial()->Name(), "Cloth");
    EXPECT_FLOAT_EQ(hero.mViewComBase->mRadius * 1000, static_cast<float>(Scp<SchemeRole>().Get(1)->nRadius));
    EXPECT_TRUE(hero.mIsLocalClient && hero.IsSameCampWithLocal() && scene.mControlView() == &hero);
    EXPECT_FALSE(enemy.mIsLocalClient || enemy.IsSameCampWithLocal());
    EXPECT_TRUE(stage.BallView().IsSameCampWithLocal());
    EXPECT_EQ(stage.BallView().mViewComBase->mHeight, 2 * stage.BallView().mViewComBase->mRadius);

    // The local position has to follow the view of the local hero, not the object in the rules,
    // which has not moved here.
    hero.mViewComBase->SetPosition({1, 2, 3});
    EXPECT_THAT(PlayerControl::Instance().mLocalPosition(), IsAbout(Vector3{1, 2, 3}));

    SObjComBulletJokerBallInit charge;
    stage.Settings(charge.param);
    const Obj* decoy =
        stage.Match().CreateJokerBall({0, 0}, {1000, 0}, ObjComType::FakeBall, DummyStage::crate, charge);
    // A decoy is shown like any other object but must not be listed as a ball, so the list still
    // has one id.
    EXPECT_TRUE(scene.GetObjView(decoy->mID));
    EXPECT_THAT(scene.GetAllBallIDs(), ElementsAre(stage.Match().mObjManager->mBallList[0]->mID));
}

TEST_F(MatchPicture, EachObjectIsAnnouncedOnceWhateverItsModel) {
    stage.Load();
    EventLog events;
    events.Listen(EventEngine::Instance());
    // The first three resources yield a view, even the unknown one; the last three yield none. The
    // announcement must come in both cases, or whoever counts the loaded objects would wait for
    // ever.
    const std::pair<uint32_t, bool> cases[] = {{DummyStage::crate, true},
                                               {DummyStage::unknown, true},
                                               {DummyStage::cloth, true},
                                               {0, false},
                                               {60329, false},
                                               {60410, false}};
    for (const auto& [nResID, hasView] : cases) {
        const Obj& wall = MakeWall(nResID);
        stage.Settle();
        // The log goes on collecting through the loop, so the count is narrowed to this wall.
        EXPECT_EQ(events.Count(VoEventID::ObjView, VoEventType::ObjResLoadDone, &wall), 1u) << nResID;
        EXPECT_EQ(scene.GetObjView(wall.mID) != nullptr, hasView) << nResID;
    }
}

// Each row needs a stage of its own, since the rows are given when the stage is built. The first
// three name materials or models that are zero or cannot be found; loading must still come to an
// end, with the figures of both heroes in use. The last two take away the hero's own model, where
// it is enough that the kick-off does not throw.
TEST(MatchPictureLoading, EndsOnlyWhenAllThatCanComeIsThere) {
    for (const char* row : {"HeroSkin nID=100 nMaterialID=0;29999;29000", "HeroSkin nID=100 nMaterialID=49001",
                            "Scene nID=1 nBallResID=0 nGoalieResID=49999"}) {
        DummyStage stage({row});
        stage.Load();
        EXPECT_EQ(stage.InstancesInUse("Figure").size(), 2u) << row;
    }
    for (const char* row : {"HeroSkin nID=100 nModelID=0", "HeroSkin nID=100 nModelID=49999"}) {
        DummyStage stage({row});
        EXPECT_NO_THROW(stage.KickOff()) << row;
    }
}

// The hero's id, 100, is taken. The first view stays with its figure, the crate is refused, and
// the log names the id.
TEST_F(MatchPicture, ASecondViewForAnIdIsDropped) {
    stage.Load();
    const size_t count = scene.Views().size();
    scene.CreateSimpleObj(stage.Hero(), DummyStage::crate);
    EXPECT_EQ(scene.Views().size(), count);
    EXPECT_EQ(stage.HeroView().mViewComBase->mResID(), DummyStage::figure);
    EXPECT_THAT(stage.log.Text(), HasSubstr("has a view already, id=100"));
}

TEST_F(MatchPicture, AViewThatHasEndedGoesWithoutAnotherStep) {
    stage.Load();
    const Obj& wall = MakeWall(DummyStage::crate);
    int steps = 0;
    stage.View(wall.mID).AddCom<ScriptedViewCom>([&] { ++steps; });
    stage.Settle();
    EXPECT_THAT(stage.scene.Find("Crate")->Position(), IsAbout(Vector3{3, 0.25f, 4}));
    // The end of a view is handled in two stages: after the events have been handed out the view
    // can still be found, and the next frame removes it.
    wall.FireView(VoEventType::ViewEnd);
    EventEngine::Instance().Update();
    EXPECT_TRUE(scene.GetObjView(wall.mID));
    stage.Frames();
    EXPECT_FALSE(scene.GetObjView(wall.mID));
    // The ten steps are those of the Settle above. An eleventh would mean that the last frame had
    // stepped the view before removing it.
    EXPECT_EQ(steps, 10);
    EXPECT_THAT(stage.InstancesInUse("Crate"), IsEmpty());
}

TEST_F(MatchPicture, AViewThatThrowsDoesNotStopTheOthers) {
    stage.Load();
    int steps = 0;
    // The view that throws is added first, so the other one is stepped only if the exception is
    // caught for each view by itself. Two frames show that the thrower does not stop later frames
    // either.
    scene.AddView({.nID = 7001}).AddCom<ScriptedViewCom>([] { throw std::runtime_error("tripped"); });
    scene.AddView({.nID = 7002}).AddCom<ScriptedViewCom>([&] { ++steps; });
    stage.Frames(2);
    EXPECT_EQ(steps, 2);
    EXPECT_THAT(stage.log.Text(), HasSubstr("tripped"));
}

TEST_F(MatchPicture, ARestartKeepsOnlyWhatLasts) {
    stage.KickOff();
    const size_t count = scene.Views().size();
    MakeWall(DummyStage::crate);
    scene.AddFX(DummyStage::flame, {}, {});
    stage.Settle();
    // No frame passes between this call and the reset, so the reset also meets an effect that is
    // still on its way. The Settle afterwards would bring out the spark if the request had
    // survived.
    scene.AddFX(DummyStage::spark, {}, {});
    scene.SetVisible(ViewStage::localID, false);
    scene.Reset();
    stage.Settle();
    EXPECT_EQ(scene.Views().size(), count);
    for (const char* name : {"Crate", "Flame", "Spark"})
        EXPECT_THAT(stage.InstancesInUse(name), IsEmpty());
    // The hero's view outlasts the reset, but the hiding that was asked for before it does not.
    EXPECT_TRUE(stage.HeroView().mViewComBase->mInnerObject()->Get<Renderer>()->IsEnabled());
}

// The step of one view ends the match that owns the view and begins another. The new match must be
// whole at once, while the rest of the old views, here 7001, may no longer be stepped in that
// frame. Afterwards no view of the old match is left, and the scene view belongs to the new one.
TEST_F(MatchPicture, AMatchMayEndAndTheNextBeginInsideAViewsStep) {
    stage.Load();
    bool wasWhole = false;
    bool wasNextStepped = false;
    stage.HeroView().AddCom<ScriptedViewCom>([&] {
        DungeonManager::Instance().Release();
        stage.services.Practice(VersusType::_1VS1);
        wasWhole = stage.HeroView().LogicObj() && stage.HeroView().mViewComBase->mInnerObject();
    });
    scene.AddView({.nID = 7001}).AddCom<ScriptedViewCom>([&] { wasNextStepped = true; });
    stage.Frames();
    EXPECT_TRUE(wasWhole && !wasNextStepped);
    EXPECT_THAT(scene.Views(), IsEmpty());
    EXPECT_THAT(scene.GetAllBallIDs(), IsEmpty());
    EXPECT_EQ(scene.mOwner(), &stage.Match());

    // The id was in use in the old match. That it can be given again and is stepped shows that
    // nothing of the interrupted frame lingers.
    scene.AddView({.nID = 7001}).AddCom<ScriptedViewCom>([&] { wasNextStepped = true; });
    stage.Frames();
    EXPECT_TRUE(wasNextStepped);
}

TEST_F(MatchPicture, SerialNumbersStartAnewInEachMatchAndWrap) {
    // Uses up a number, so that 500001 below can only come from a new start.
    VoSceneView::DrawSerialNumber();
    stage.services.Practice(VersusType::_1VS1);
    EXPECT_EQ(VoSceneView::DrawSerialNumber(), 500001u);
    // Draws 500002 and onwards until it has drawn 999998, which is the last number before the
    // count returns to 500001.
    while (VoSceneView::DrawSerialNumber() < 999998) {
    }
    EXPECT_EQ(VoSceneView::DrawSerialNumber(), 500001u);
}

TEST_F(MatchPicture, ThePitchIsDressedForTheLocalSideUntilTheMatchEnds) {
    LocalPlayer& player = stage.KickOff().mLocal;
    // Looks up the material anew at each call, because the banner is given another one when the
    // side changes.
    const auto banner = [&] { return stage.scene.Find("Banner")->Get<Renderer>()->SharedMaterial()->Name(); };
    EXPECT_THAT(banner(), HasSubstr("TY_Choose"));
    EXPECT_TRUE(Shows("Scene/Home") && !Shows("Scene/Away"));
    Fire(VoEventID::Combat, VoEventType::CombatOverPreview);
    EXPECT_TRUE(Shows("Scene/Away"));

    // A player without a team, such as an onlooker, has no side to hide, so both stay visible.
    player.mLocalTeam = TeamType::None;
    Fire(VoEventID::Combat, VoEventType::CombatStartCD);
    EXPECT_TRUE(Shows("Scene/Home") && Shows("Scene/Away"));

    player.mLocalTeam = TeamType::Away;
    Fire(VoEventID::Combat, VoEventType::CombatReadyFromBattleServer);
    Fire(VoEventID::Combat, VoEventType::CombatStartCD);
    EXPECT_THAT(banner(), HasSubstr("fangxing"));
    EXPECT_TRUE(!Shows("Scene/Home") && Shows("Scene/Away"));
    stage.EndMatch();
    EXPECT_TRUE(Shows("Scene/Home"));
}

TEST_F(MatchPicture, GoalsAndBouncesAreSeenHeardAndFelt) {
    stage.Load();
    EventLog events;
    events.Listen(EventEngine::Instance());
    const auto sounds = [&] {
        // The player of sounds need not exist before the first sound, hence the zero. It has one
        // child for each sound, and the numbers below are running totals.
        const SceneObject* player = stage.scene.Find("SceneAudioPlayer");
        return player ? player->ChildCount() : 0;
    };
    const auto lastShake = [&] {
        return events.Last<SCameraShakeContext>(VoEventID::Camera, VoEventType::CameraShake)->fAmount;
    };
    SSceneViewBallShotFXContext goal;
    // This goal names neither an effect nor a sound, yet it still shakes the camera.
    Fire(VoEventID::SceneView, VoEventType::BallShotFX, goal);
    EXPECT_EQ(sounds(), 0);
    const float goalShake = lastShake();
    goal.nFXID = DummyStage::flame;
    goal.nAudioID = 10;
    goal.position = {1, 2, 3};
    for (const TeamType team : {TeamType::Home, TeamType::Away}) {
        // Without this, Find could return the flame of the goal before, which faces the other way.
        scene.mEffects.ClearFX();
        goal.mGoalTeam = team;
        Fire(VoEventID::SceneView, VoEventType::BallShotFX, goal);
        const SceneObject& flame = *stage.scene.Find("Flame");
        EXPECT_THAT(flame.Position(), IsAbout(goal.position));
        EXPECT_THAT(flame.Forward(), IsAbout(Vector3{team == TeamType::Home ? 1.0f : -1.0f, 0, 0}));
    }
    Fire(VoEventID::ObjView, VoEventType::BallReflect, SBallReflectContext{});
    Fire(VoEventID::ObjView, VoEventType::BallReflect);
    // Two goals with a sound and one of the two bounces make three. The shakes are one more,
    // because the silent goal counts there too.
    EXPECT_EQ(sounds(), 3);
    EXPECT_EQ(events.Count(VoEventID::Camera, VoEventType::CameraShake), 4u);
    EXPECT_LT(lastShake(), goalShake / 2);

    using enum VoEventType;
    // The totals go on from 3: a shot at the goal adds one, its first failure one, its second
    // none, and the next shot one again. The half second is there because the sound of a failure
    // comes late.
    for (const auto& [shot, heard] : {std::pair{WillGoal, 4}, {GoalFail, 5}, {GoalFail, 5}, {WillGoal, 6}}) {
        Fire(VoEventID::SceneView, shot);
        stage.Run(0.5);
        EXPECT_EQ(sounds(), heard) << "a shot that goes on bouncing fails once";
    }
    // The goal arrives while the sound of the failure is still pending and cancels it, so the
    // total rises from 6 to 7 and not to 8.
    Fire(VoEventID::SceneView, GoalFail);
    Fire(VoEventID::SceneView, BallShotFX, goal);
    stage.Run(0.6);
    EXPECT_EQ(sounds(), 7) << "nobody sighs at a goal";
    for (const VoEventType shot : {WillGoal, GoalFail, WillGoal})
        Fire(VoEventID::SceneView, shot);
    stage.Run(0.6);
    EXPECT_EQ(sounds(), 9) << "nor while the next shot flies";
    Fire(VoEventID::SceneView, GoalFail);
    Fire(VoEventID::Combat, VoEventType::CombatEnd);
    stage.Run(0.6);
    // The end of the match silences what was playing and also drops the pending sound, which would
    // otherwise be heard within the 0.6 seconds.
    EXPECT_EQ(sounds(), 0);
}

TEST_F(MatchPicture, TheMusicHurriesInExtraTimeAndNoLonger) {
    stage.KickOff();
    // Takes the highest pitch of all sources, so the test need not know which one plays the music.
    // A result of 1 after the match also shows that no source was left hurried.
    const auto highestPitch = [&] {
        float pitch = 0;
        for (const AudioSource* source : stage.scene.GetAll<AudioSource>())
            pitch = std::max(pitch, source->mPitch);
        return pitch;
    };
    Fire(VoEventID::Combat, VoEventType::CombatNormalTimeOver);
    EXPECT_FLOAT_EQ(highestPitch(), Scp<SchemeClient>().mScpClient.fComBatBgmPitch);
    stage.EndMatch();
    EXPECT_FLOAT_EQ(highestPitch(), 1);
}

// ---- Effects in the scene

TEST_F(MatchPicture, AnEffectLivesUntilItsTimeIsUpOrItIsCleared) {
    stage.Load();
    scene.mEffects.ClearFX();
    SSceneFXContext spark;
    spark.nFXID = DummyStage::spark;
    Fire(VoEventID::SceneView, VoEventType::AddFX, spark);
    const uint32_t flame = scene.AddFX(DummyStage::flame, {}, {});
    // The flame's model has not come yet. The new position must be kept and applied once it has,
    // and the check after the Settle relies on that.
    scene.mEffects.SetPosition(flame, {4, 5, 6});
    // Cleared before it has loaded, this flame must never appear, so only one instance is in use
    // later.
    scene.ClearFX(scene.AddFX(DummyStage::flame, {}, {}));
    stage.Settle();
    EXPECT_TRUE(Shows("Spark"));
    stage.Run(0.5);
    EXPECT_FALSE(Shows("Spark"));
    EXPECT_EQ(scene.mEffects.Count(), 1u);
    EXPECT_THAT(stage.InstancesInUse("Flame"), ElementsAre("Flame"));
    EXPECT_THAT(stage.scene.Find("Flame")->Position(), IsAbout(Vector3{4, 5, 6}));
    scene.ClearFX(flame);
    EXPECT_THAT(stage.InstancesInUse("Flame"), IsEmpty());
}

// The crate loads but has no particle component, and the unknown resource has no such model.
// Neither may stay in the count, and the crate must return to its pool, or each wrong id would
// keep an instance for good.
TEST_F(MatchPicture, WhatIsNoEffectGoesBackToItsPool) {
    stage.Load();
    scene.mEffects.ClearFX();
    scene.AddFX(DummyStage::crate, {}, {});
    scene.AddFX(DummyStage::unknown, {}, {});
    stage.Settle();
    EXPECT_EQ(scene.mEffects.Count(), 0u);
    EXPECT_THAT(stage.InstancesInUse("Crate"), IsEmpty());
    EXPECT_THAT(stage.log.Text(), HasSubstr("[IKyParticle] is NULL, Res ID=49001, name=Crate"));
}

TEST_F(MatchPicture, AnEffectMayFaceTheCameraInsteadOfItsDirection) {
    stage.AddObject(69100, "Sign", R"(<KyParticleMono lookCamera="true"/>)");
    stage.Load();
    stage.scene.Find("Main Camera")->SetPosition({-5, 9, 0});
    // Only the horizontal way to the camera counts. From the origin, {-5, 9, 0} flattens to {-1,
    // 0, 0}. An effect right below the camera has no such way left and faces {0, 0, 1}. The
    // direction {1, 0, 0} that was passed is ignored both times.
    for (const auto& [position, facing] : {std::pair<Vector3, Vector3>{{}, {-1, 0, 0}}, {{-5, 0, 0}, {0, 0, 1}}}) {
        // Both rounds use the number 1, so the second sign replaces the first and one instance
        // remains.
        scene.mEffects.AddFX(1, 69100, position, {1, 0, 0});
        stage.Settle();
        EXPECT_THAT(stage.scene.Find("Sign")->Forward(), IsAbout(facing));
        EXPECT_EQ(stage.InstancesInUse("Sign").size(), 1u);
    }
}

}  // namespace
