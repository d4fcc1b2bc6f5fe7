/*
 * Checks the components that effects are built from: timed particles, signs facing the camera,
 * lines between figures, hooks and traps, walls, side materials and the show light. Most tests
 * make an object from markup, call its component or fire an event, run frames and read the result
 * from the scene. Several also check that loaded instances are given back, whether an effect ends
 * by itself, is released or is destroyed.
 */
#include <gmock/gmock.h>

#include "base/settings.h"
#include "engine/effects/particles.h"
#include "engine/render/mesh_renderer.h"
#include "support/engine/near.h"
#include "support/view/dummy_stage.h"
#include "view/decoration/side_colours.h"
#include "view/effect/bullet_models.h"
#include "view/effect/line_effects.h"
#include "view/effect/timed_effect.h"

namespace {

using namespace VoView;
using testing::HasSubstr;
using testing::IsEmpty;

// The fixture is itself the callback of the effects it takes, so endings counts the releases that
// were reported to it.
struct EffectParts : testing::Test, IKyPCallback {
    void OnKyPRelease(KyParticleMono&) override { ++endings; }
    // The instance belongs to held, so the returned reference is good only until the effect ends
    // and held becomes empty.
    KyParticleMono& Take(uint32_t nResID) {
        held.Load(nResID);
        stage.Await(held);
        held.Get()->SetActive(true);
        KyParticleMono& effect = *ExpectEffect(held);
        effect.SetCallback(this);
        return effect;
    }
    // Two figures: 7001 at the origin and 7002 four to its right.
    void AddFigures() {
        stage.Load();
        stage.AddView(7001, {.nResID = DummyStage::figure});
        // Positions of views are in thousandths: 4000 becomes x = 4 in the scene.
        stage.AddView(7002, {.nResID = DummyStage::figure, .pos = {4000, 0, 0}});
    }

    DummyStage stage;
    // Declared after the stage and so destroyed before it.
    VoMedia::HeldInstance held;
    int endings = 0;
};

TEST_F(EffectParts, AnEffectEndsAFrameAfterItsTimeAndComesBackAsNew) {
    for (int use = 1; use <= 2; ++use) {
        KyParticleMono& effect = Take(DummyStage::spark);
        // In the second round this shows that the hiding done in the first was undone before the
        // instance was used again.
        EXPECT_TRUE(effect.Object().Get<Particles>()->IsEnabled());
        effect.SetVisible(false);
        EXPECT_FALSE(effect.Object().Get<Particles>()->IsEnabled());
        // Eight frames of 0.0625 add up to exactly 0.5 with no rounding, so the effect is still
        // held here and goes in the frames that follow.
        for (int frame = 0; frame < 8; ++frame)
            stage.engine.Frame(0.0625);
        EXPECT_TRUE(held.Get());
        stage.Frames();
        EXPECT_FALSE(held.Get());
        EXPECT_EQ(endings, use);
    }
    // Releasing with false gives the instance back without telling the callback, so endings stays
    // at 2.
    Take(DummyStage::spark).Release(false);
    EXPECT_EQ(endings, 2);
    EXPECT_THAT(stage.InstancesInUse(), IsEmpty());
}

TEST_F(EffectParts, ASignTurnsItsBackAxisToTheCamera) {
    const SceneObject& sign = stage.Make("<Object><FXLookAtCamera/></Object>");
    for (const Vector3& toCamera : {Vector3{1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0.6f, 0, -0.8f}}) {
        // The camera is also raised by 9, which must not tilt the sign. For (0.6, 0, -0.8) it
        // stands at (3, 9, -4) and the sign's forward is (-0.6, 0, 0.8).
        stage.scene.Find("Main Camera")->SetPosition(toCamera * 5 + Axis3::up * 9);
        stage.Frames();
        EXPECT_THAT(sign.Forward(), IsAbout(toCamera * -1));
    }
}

TEST_F(EffectParts, APassLineTakesItsColourAndItsEnds) {
    SceneObject& object = stage.Make(R"(<Object>
        <FxLineMono mLineRenderer="Band" mGoldenMat="Materials/Glow" mBlueMat="Materials/fangxing"/>
        <Object name="Band" active="false"><Line/></Object></Object>)");
    FxLineMono& pass = *object.Get<FxLineMono>();
    const Line& line = *object.GetAt<Line>("Band");
    // Band starts inactive, so a running line shows that this call turned it on.
    pass.SetVisible(true);
    pass.SetColor(true);
    pass.SetPosition({1, 0, 0}, {2, 0, 0});
    EXPECT_TRUE(line.IsRunning() && line.PointCount() == 2 && line.Point(1).x == 2);
    EXPECT_THAT(line.SharedMaterial()->Name(), HasSubstr("Glow"));
    pass.SetVisible(false);
    EXPECT_FALSE(line.IsRunning());
}

TEST_F(EffectParts, ALinkSkipsMissingViewsAndStopsAtItsLastPoint) {
    AddFigures();
    SceneObject& link = stage.Make(R"(<Object><Line points="9, 9"/><LineConnectMono mLine="."/></Object>)");
    // The unknown 7999 takes up no point: 7002 gets point 0 and 7001 point 1, each one unit above
    // its figure. The line has no point left for the fourth, which must pass without an error.
    link.Get<ILineConnectMono>()->mConnectID = {7999, 7002, 7001, ViewStage::localID};
    const size_t errors = TRACE::ErrorCount();
    stage.Frames();
    EXPECT_THAT(link.Get<Line>()->Point(0), IsAbout(Vector3{4, 1, 0}));
    EXPECT_THAT(link.Get<Line>()->Point(1), IsAbout(Vector3{0, 1, 0}));
    EXPECT_EQ(TRACE::ErrorCount(), errors);
}

TEST_F(EffectParts, ARopeReachesFromTheHandToTheHookAndStaysWhenThatIsGone) {
    AddFigures();
    const auto makeRope = [&](const std::string& settings, const std::string& inside) -> SceneObject& {
        SceneObject& rope =
            stage.Make(R"(<Object><HookLineViewMono mountPoint="Weapon_1" )" + settings + "/>" + inside + "</Object>");
        rope.Get<ILineConnectMono>()->mConnectID = {7001, 7002};
        return rope;
    };
    // The three ropes differ in how they stretch: a line gets its two ends, while the others are
    // scaled to the distance between hand and hook.
    const Line& line = *makeRope(R"(hookMountPoint="Head")", "<Line/>").Get<Line>();
    const SceneObject& chain = makeRope(R"(hookMountPoint="Weapon_1" normalLength="2")", "");
    const SceneObject& measured =
        makeRope(R"(hookMountPoint="Weapon_1" NomalScaleTS="Half")", R"(<Object name="Half" scale="4"/>)");
    stage.Frames();
    // The ropes have reached the hook by now. With its view invalid they must keep their ends
    // instead of collapsing or following it.
    stage.View(7002).mInvalid = true;
    stage.Frames(2);
    // Point 0 is the end at the hook and point 1 the hand, though the ids were given the other way
    // round.
    EXPECT_THAT(line.Point(0), IsAbout(Vector3{4, 0, 0}));
    EXPECT_THAT(line.Point(1), IsAbout(Vector3{0, 2, 0}));
    // The distance is 4 and the normal length 2, so the chain is stretched twofold and its local z
    // = 2 lies at the hook.
    EXPECT_THAT(chain.ToWorld({0, 0, 2}), IsAbout(Vector3{4, 2, 0}));
    // Here the normal length is twice the scale of Half, 2 * 4 = 8, so the rope shrinks by half
    // and its local z = 8 lies at the hook.
    EXPECT_THAT(measured.ToWorld({0, 0, 8}), IsAbout(Vector3{4, 2, 0}));
}

TEST_F(EffectParts, HooksAndTrapsPlayTheirStates) {
    // The hook is told its state names in the markup, but the trap is not, so the controller has
    // to use the names the trap asks for.
    stage.assets.files["Jaws.controller"] = R"(<Controller default="idle"><State name="idle" length="1"/>
        <State name="throw" length="1"/><State name="att" length="1"/></Controller>)";
    SceneObject& model = stage.Make(R"(<Object><Animator controller="Jaws"/><JokerTrapMono Anim="." HitObj="Bite"/>
        <HookBulletView hookAnimator="." closeAnimationName="throw" hitAnimationName="att"/>
        <Object name="Bite" active="false"/></Object>)");
    // Runs frames before reading, because a state asked for becomes current only as the animator
    // is updated.
    const auto state = [&] {
        stage.Frames();
        return model.Get<Animator>()->CurrentState()->name;
    };
    // Nothing has been called yet: the hook enters its closeAnimationName by itself.
    EXPECT_EQ(state(), "throw");
    model.Get<HookBulletView>()->OnHit(1);
    EXPECT_EQ(state(), "att");

    JokerTrapMono& trap = *model.Get<JokerTrapMono>();
    trap.Born();
    EXPECT_EQ(state(), "throw");
    trap.Idle();
    EXPECT_EQ(state(), "idle");
    trap.Hit();
    // The call of state comes first, so the frames have run before Bite is looked at.
    EXPECT_TRUE(state() == "att" && model.Find("Bite")->IsActive());
    trap.ResReset();
    EXPECT_FALSE(model.Find("Bite")->IsActive());
}

TEST_F(EffectParts, AWallRisesLoopsAndFalls) {
    SceneObject& object =
        stage.Make(R"(<Object><SakeTeslaMono nStartResID="69000" nKeepResID="69001" nEndResID="69000"/></Object>)");
    SakeTeslaMono& wall = *object.Get<SakeTeslaMono>();
    wall.SetStart();
    // Stops as soon as the loop's Flame appears, since the Spark of the rise is there only for a
    // short time longer.
    stage.RunUntil([&] { return object.Find("Flame") != nullptr; });
    EXPECT_TRUE(object.Find("Spark")) << "the two overlap";
    stage.Run(1);
    EXPECT_TRUE(!object.Find("Spark") && object.Find("Flame"));
    wall.SetEnd();
    stage.Settle();
    // The fall uses the same resource as the rise, so Spark is back. The wall is done only when
    // that has played out, half a second later.
    EXPECT_TRUE(object.Find("Spark") && !object.Find("Flame") && !wall.mIsDone());
    stage.Run(0.5);
    EXPECT_TRUE(wall.mIsDone());

    wall.SetStart();
    stage.Settle();
    // Destroyed in the middle of its rise, the wall must still give back what it has loaded.
    object.DestroyNow();
    EXPECT_THAT(stage.InstancesInUse(), IsEmpty());
}

TEST_F(EffectParts, SidesTakeTheLowMaterialsOnlyAsAPair) {
    const auto shown = [&](const std::string& low, TeamType team) {
        const SceneObject& part = stage.Make(R"(<Object><MeshRenderer material="Materials/Glow"/>
            <SceneIdentification mTeamType="Away" mDefaultMaterial="Materials/TY_Choose"
                mEnemyMaterials="Materials/Glow" mLowDefaultMaterial="Materials/fangxing" )" +
                                             low + "/></Object>");
        // The part belongs to Away, so Away gets the default material and Home the one for
        // enemies.
        part.Get<SceneIdentification>()->ShowMaterial(team);
        return part.Get<Renderer>()->SharedMaterial()->Name();
    };
    const std::string low = R"(mLowEnemyMaterials="Materials/UISpriteGray")";
    EXPECT_THAT(shown(low, TeamType::Away), HasSubstr("TY_Choose"));
    GlobalConfig::Instance().FXQualityGood = false;
    EXPECT_THAT(shown(low, TeamType::Away), HasSubstr("fangxing"));
    EXPECT_THAT(shown(low, TeamType::Home), HasSubstr("UISpriteGray"));
    // The low default material is set here but its partner is not, so the normal one stays in
    // spite of the low quality.
    EXPECT_THAT(shown("", TeamType::Away), HasSubstr("TY_Choose"));
}

TEST_F(EffectParts, TheShowLightRidesOnTheCameraAndIsOffDuringPlay) {
    SceneObject& mast =
        stage.Make(R"(<Object><Object position="1 2 3"><KyLightIdentificationMono/></Object></Object>)");
    // Taken now, because the light leaves the mast at the first event and Child(0) would no longer
    // find it.
    const SceneObject& light = *mast.Child(0);
    const auto after = [&](VoEventType type) -> const SceneObject& {
        EventEngine::Instance().FireExecute(VoEventID::Combat, type);
        stage.Frames();
        return light;
    };
    const SceneObject& camera = *stage.scene.Find("Main Camera");
    EXPECT_THAT(after(VoEventType::CombatReadyFromBattleServer).Position(), IsAbout(camera.Position()));
    EXPECT_EQ(light.Parent(), &camera);
    EXPECT_FALSE(after(VoEventType::CombatStartCD).IsActive());
    // The light is inactive when this event arrives, so it has to keep listening while it is off.
    EXPECT_TRUE(after(VoEventType::CombatCelebrate).IsActive());
    EXPECT_FALSE(after(VoEventType::CombatPlaying).IsActive());
    // The light must return to its mast, or it would stay behind as a child of the camera.
    EXPECT_EQ(after(VoEventType::DungeonRelease).Parent(), &mast);
}

}  // namespace
