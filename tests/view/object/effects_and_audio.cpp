/*
 * Checks the effect and audio components of a view: where copies of an effect appear, which of
 * them a serial number still owns, when sounds stop and where the listener stands. Adding an
 * effect only asks for it, so tests settle or run the stage before they look for copies. Positions
 * are put in thousandths: {10000, 10000} is the point (10, 0, 10) in the scene.
 */
#include <gmock/gmock.h>

#include "engine/render/camera.h"
#include "engine/sound/audio_source.h"
#include "support/engine/ears.h"
#include "support/engine/near.h"
#include "support/view/actor_stage.h"
#include "view/effect/line_effects.h"
#include "view/object/audio.h"
#include "view/object/camp.h"

namespace {

using namespace VoView;
using testing::ElementsAre;
using testing::HasSubstr;

struct ViewEffects : ActorTest {
    // The ids run on from 69200, so loose is 69203, the number expected in the log further down.
    enum : uint32_t { triple = 69200, puddle, rope, loose };

    // Static because the base class gets it while this fixture's own members do not exist yet.
    static void AddEffects(ActorStage& stage) {
        stage.AddObject(triple, "Triple", R"(<KyParticleMono mMountPoint="Head, Weapon_2, GetHit"/>)");
        stage.AddObject(puddle, "Puddle", R"(<KyParticleMono mMountPoint="Max, Head"/>)");
        stage.AddObject(rope, "Rope", R"(<KyParticleMono mMountPoint="Body"/><Line/><LineConnectMono mLine="."/>)");
        stage.AddObject(loose, "Loose", "<KyParticleMono/>");
    }
    ViewEffects() : ActorTest({}, AddEffects) { Put(hero, {10000, 10000}); }

    std::vector<SceneObject*> Copies(uint32_t nSerialNumber) {
        std::vector<SceneObject*> copies;
        // Skips inactive objects, so copies that were released do not count.
        for (const auto* effect : scene.GetAll<KyParticleMono>(Inactive::Skip))
            if (effect->mSerialNumber == nSerialNumber) copies.push_back(&effect->Object());
        return copies;
    }

    ObjView& hero = HeroView();
    ObjViewComFX& effects = *hero.mViewComFX;
    // The view may have effects of its own from the start, so tests compare with this number and
    // not with zero.
    const size_t countBefore = effects.Count();
};

TEST_F(ViewEffects, EachMountPointGetsACopyAndTheEntryEndsWithTheLast) {
    // One of the three copies is expected at (10, 1, 8), drawn two units from the hero towards
    // this camera, so the camera needs a known place.
    Camera::Main()->Object().SetPosition({10, 1, 0});
    effects.AddFX(7, triple);
    Settle();
    Order(hero, VoEventType::ObjFX, ObjCommandFX{.nSerialNumber = 7, .bIsSetScale = true, .mScale = {2, 2, 2}});
    std::vector<Vector3> places;
    for (const SceneObject* copy : Copies(7)) {
        places.push_back(copy->Position());
        EXPECT_EQ(copy->LocalScale().x, 2);
    }
    EXPECT_THAT(places, testing::UnorderedElementsAre(IsAbout(Vector3{10, 2, 10}), IsAbout(Vector3{10, 0, 10}),
                                                      IsAbout(Vector3{10, 1, 8})));
    for (const SceneObject* copy : Copies(7)) {
        // Three copies make one entry, which has to last until the third is released.
        EXPECT_EQ(effects.Count(), countBefore + 1);
        copy->Get<KyParticleMono>()->Release(true);
    }
    EXPECT_EQ(effects.Count(), countBefore);
    EXPECT_EQ(Shown("Triple"), 0u);
}

TEST_F(ViewEffects, ASerialNumberHasOnlyItsLatestEffect) {
    effects.AddFX(7, triple);
    effects.AddFX(7, flame);
    // Resource 0 is ignored and leaves the flame of serial 7 alone.
    effects.AddFX(7, 0);
    effects.AddFX(8, triple);
    // Cleared before it has loaded: a late arrival must not bring the effect back.
    effects.ClearFX(8);
    Settle();
    EXPECT_EQ(Shown("Triple"), 0u);
    EXPECT_EQ(Shown("Flame"), 1u);
    effects.AddFX(7, spark);
    Settle();
    EXPECT_EQ(Shown("Flame"), 0u);
    EXPECT_EQ(Shown("Spark"), 1u);
}

TEST_F(ViewEffects, AnEffectForTheSceneStaysWhereTheViewStood) {
    effects.AddFX(7, puddle);
    Settle();
    // Moves the hero away and clears his effects; the puddle must neither follow nor vanish.
    Put(hero, {});
    effects.Clear();
    ASSERT_EQ(Copies(7).size(), 1u);
    EXPECT_THAT(Copies(7)[0]->Position(), IsAbout(Vector3{10, 0, 10}));
    EXPECT_THAT(Copies(7)[0]->Forward(), IsAbout(Axis3::right));
    // The puddle belongs to the view of the scene, so it is cleared there by the same serial
    // number.
    sceneView.ClearFX(7);
    EXPECT_EQ(Shown("Puddle"), 0u);
}

TEST_F(ViewEffects, LinesGetTheirViewsAndWhatCannotBeShownIsForgotten) {
    const OCFXData ends{.mConnectData = {1, 2}};
    effects.AddFX(7, rope, ends);
    // Flame has no line to connect: it is shown all the same, but the useless ends are noted in
    // the log.
    effects.AddFX(8, flame, ends);
    for (const uint32_t nResID : {uint32_t{loose}, uint32_t{crate}, uint32_t{unknown}})
        effects.ShowFX(nResID);
    Run(0.3);
    EXPECT_THAT(Copies(7).at(0)->Get<LineConnectMono>()->mConnectID, ElementsAre(1, 2));
    // Rope and flame remain; the three that cannot be shown leave no entry behind.
    EXPECT_EQ(effects.Count(), countBefore + 2);
    EXPECT_EQ(Shown("Loose") + Shown("Crate"), 0u);
    for (const char* complaint : {"LineConnectMono Is NULL, fx Name=Flame", "[MountPoints] is NULL, Res ID=69203"})
        EXPECT_THAT(log.Text(), HasSubstr(complaint));
}

TEST(ViewAudio, StoppingOneLoopStopsAllHisSounds) {
    ActorStage stage({"Audio nID=901 nResID=10010 fVolumeCorrection=1 bIsLoop=True"});
    stage.Hears();
    for (const bool bFade : {false, true}) {
        stage.Send(stage.HeroView(), VoEventType::ObjAudio, ObjCommandAudio{.nResID = 901, .bLoop = true});
        EXPECT_TRUE(stage.Hears());
        stage.Order(stage.HeroView(), VoEventType::ObjAudio,
                    ObjCommandAudio{.nResID = ActorStage::thud, .bStop = true, .bLoop = true, .bFade = bFade});
        Ears::ListenTo(stage, 0.1);
        // With a fade the loop is still heard after 0.1 seconds and is gone 0.2 later; without one
        // it is silent at once.
        EXPECT_EQ(stage.Hears(), bFade);
        stage.Run(0.2);
        EXPECT_FALSE(stage.Hears());
    }
}

TEST(ViewAudio, TheListenerFollowsAnAwayPlayerUntilTheCombatOrHisViewEnds) {
    ActorStage stage;
    ObjView& hero = stage.HeroView();
    stage.Put(hero, {10000, 10000});
    const auto listenerPlace = [&] {
        stage.Frames(2);
        return stage.scene.GetAll<AudioListener>(Inactive::Skip).at(0)->Object().Position();
    };
    EXPECT_EQ(listenerPlace(), Vector3{});
    hero.mViewComCamp->SetCamp(ObjCamp::Camp2);
    for (const bool isCombatEnd : {true, false}) {
        // Added anew in each round, because the first round ends with the combat and the second by
        // removing the component.
        hero.AddCom<ObjViewComAudio>();
        EXPECT_NEAR(listenerPlace().x, 10, 1e-3);
        if (isCombatEnd)
            EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatEnd);
        else
            hero.RemoveCom(ObjViewComType::Audio);
        EXPECT_EQ(listenerPlace(), Vector3{});
    }
}

}  // namespace
