/*
 * Sends commands to the views of the local hero and of an enemy and checks what each side shows or
 * sounds: effects, stealth, audio and bullet time. The same command goes to both, so a test can
 * compare how the two views answer it. Most checks look at the finished scene, at renderers,
 * effect objects and audio sources, after the stage has settled.
 */
#include <gmock/gmock.h>

#include "base/events/view_commands.h"
#include "engine/sound/audio_source.h"
#include "support/engine/near.h"
#include "support/match_bench.h"
#include "support/view/dummy_stage.h"
#include "view/object/model_look.h"

namespace {

using namespace VoView;

struct CommandedViews : testing::Test {
    CommandedViews() { stage.KickOff(); }

    static SceneObject& Model(const ObjView& view) { return *view.mViewComBase->mInnerObject(); }
    static bool Wears(const ObjView& view, const char* effect) { return Model(view).Find("Chest")->Find(effect); }
    // Settles after both commands, because effects need time to load before they can be found on
    // the models.
    template <class Command>
    void TellBoth(VoEventType type, const Command& command) {
        stage.Tell(ViewStage::localID, type, command);
        stage.Tell(stage.EnemyView().mID, type, command);
        stage.Settle();
    }

    // The row adds a looping sound marked for the local client, which the sound test expects to
    // hear from the hero alone.
    DummyStage stage{{"Audio nID=900 nResID=10010 bIsLoop=True bIsLocalClient=True"}};
};

TEST_F(CommandedViews, EachSideShowsItsOwnEffectUntilItIsCleared) {
    const ObjView& hero = stage.HeroView();
    TellBoth(VoEventType::ObjFX, ObjCommandFX{.bIsCreate = true, .nSerialNumber = 1, .nResID = DummyStage::flame});
    // nResID is shown on the hero's own side and nEResID on the enemy's. Serial 1 therefore
    // appears on the hero and serial 2 on the enemy, which makes two flames and not four.
    TellBoth(VoEventType::ObjFX, ObjCommandFX{.bIsCreate = true, .nSerialNumber = 2, .nEResID = DummyStage::flame});
    EXPECT_TRUE(Wears(hero, "Flame") && Wears(stage.EnemyView(), "Flame"));
    EXPECT_EQ(stage.InstancesInUse("Flame").size(), 2u);

    // With bIsSetScale the command changes a running effect; without it and without bIsCreate, as
    // in the next one, it removes the effect.
    TellBoth(VoEventType::ObjFX, ObjCommandFX{.nSerialNumber = 1, .bIsSetScale = true, .mScale = {2, 2, 2}});
    EXPECT_THAT(Model(hero).Find("Chest/Flame")->LocalScale(), IsAbout(Vector3{2, 2, 2}));
    TellBoth(VoEventType::ObjFX, ObjCommandFX{.nSerialNumber = 2});
    EXPECT_TRUE(Wears(hero, "Flame") && !Wears(stage.EnemyView(), "Flame"));
    // A command with no serial number clears what is left.
    TellBoth(VoEventType::ObjFX, ObjCommandFX{});
    EXPECT_FALSE(Wears(hero, "Flame"));
}

TEST_F(CommandedViews, StealthHidesOnlyAnEnemy) {
    // Hiding switches the renderer off and leaves the model in place, so the renderer is what has
    // to be asked.
    const auto isSeen = [](const ObjView& view) { return Model(view).Get<Renderer>()->IsEnabled(); };
    TellBoth(VoEventType::ViewEffect, ObjCommandViewEffect{.nEffect = ObjViewEffect::Stealth, .bAdd = true});
    EXPECT_TRUE(isSeen(stage.HeroView()) && !isSeen(stage.EnemyView()));
    TellBoth(VoEventType::ViewEffect, ObjCommandViewEffect{.nEffect = ObjViewEffect::Stealth});
    EXPECT_TRUE(isSeen(stage.EnemyView()));
    // Unlike stealth, RoleHide hides both sides.
    TellBoth(VoEventType::ViewEffect, ObjCommandViewEffect{.nEffect = ObjViewEffect::RoleHide, .bAdd = true});
    EXPECT_FALSE(isSeen(stage.HeroView()) || isSeen(stage.EnemyView()));
}

// The effect that shows how a stealth begins comes in the same frame, and everybody should see it.
TEST_F(CommandedViews, StealthHidesWhatHangsOnAnEnemyButNotWhatBefallsHim) {
    const ObjView& enemy = stage.EnemyView();
    // Fires without settling, so that several commands can fall into one frame.
    const auto fireToBoth = [&enemy](VoEventType type, const auto& command) {
        for (const uint32_t nID : {ViewStage::localID, enemy.mID})
            EventEngine::Instance().FireExecute(VoEventID::ObjView, type, nID, command);
    };
    const auto show = [&](uint32_t nSerialNumber, uint32_t nResID) {
        // Names the same resource for both sides, so hero and enemy start with equal effects.
        fireToBoth(
            VoEventType::ObjFX,
            ObjCommandFX{.bIsCreate = true, .nSerialNumber = nSerialNumber, .nResID = nResID, .nEResID = nResID});
    };
    const auto hide = [&](bool bAdd) {
        fireToBoth(VoEventType::ViewEffect, ObjCommandViewEffect{.nEffect = ObjViewEffect::Stealth, .bAdd = bAdd});
        stage.Settle();
    };
    const auto effectsOn = [](const ObjView& view) {
        std::vector<std::string> seen;
        // Lists the effects whose renderers are on; one that is hidden but still attached is left
        // out.
        for (const Renderer* renderer : Model(view).Find("Chest")->GetAllBelow<Renderer>())
            if (renderer->IsEnabled()) seen.push_back(renderer->Object().Name());
        return seen;
    };
    show(1, DummyStage::flame);
    stage.Settle();
    // Flame 1 has already settled, while flame 2 and the spark come in the same frame as the
    // stealth.
    show(2, DummyStage::flame);
    show(3, DummyStage::spark);
    hide(true);
    EXPECT_THAT(effectsOn(stage.HeroView()), testing::ElementsAre("Flame", "Flame", "Spark"));
    // Both flames are hidden, even the one that came together with the stealth; the spark stays
    // visible.
    EXPECT_THAT(effectsOn(enemy), testing::ElementsAre("Spark"));
    stage.Run(0.5);
    hide(false);
    // After half a second the spark is over, and the flames, which were just hidden, show again.
    EXPECT_THAT(effectsOn(enemy), testing::ElementsAre("Flame", "Flame"));
}

TEST_F(CommandedViews, ASoundForTheLocalPlayerComesOnlyFromHisHero) {
    const auto isHeard = [](const ObjView& view) {
        return std::ranges::any_of(view.mViewComBase->mMainObject()->GetAllBelow<AudioSource>(),
                                   &AudioSource::IsPlaying);
    };
    TellBoth(VoEventType::ObjAudio, ObjCommandAudio{.nResID = 900, .bLoop = true});
    EXPECT_TRUE(isHeard(stage.HeroView()) && !isHeard(stage.EnemyView()));
    // A stop without bLoop does not touch a looping sound; the next command, with both flags, ends
    // it.
    TellBoth(VoEventType::ObjAudio, ObjCommandAudio{.nResID = 900, .bStop = true});
    EXPECT_TRUE(isHeard(stage.HeroView()));
    TellBoth(VoEventType::ObjAudio, ObjCommandAudio{.nResID = 900, .bStop = true, .bLoop = true});
    EXPECT_FALSE(isHeard(stage.HeroView()));
}

TEST_F(CommandedViews, BulletTimeSlowsAViewAndIsAnnounced) {
    EventLog events;
    // Has to listen before the first command, or the announcement of the start would be missed.
    events.Listen(EventEngine::Instance());
    stage.Tell(ViewStage::localID, VoEventType::BulletTime, ObjCommandBulletTime{.bStart = true, .nTimeScale = 2});
    EXPECT_EQ(stage.HeroView().nTimeScale(), 2);
    stage.Tell(ViewStage::localID, VoEventType::BulletTime, ObjCommandBulletTime{.nTimeScale = 2});
    // Ending the bullet time brings the scale back to 1, whatever scale the command carries.
    EXPECT_EQ(stage.HeroView().nTimeScale(), 1);
    // The announcements name the match object as their subject, and each must come exactly once.
    for (const VoEventType type : {VoEventType::BulletTimeStart, VoEventType::BulletTimeEnd})
        EXPECT_EQ(events.Count(VoEventID::ObjView, type, &stage.Hero()), 1u);
}

}  // namespace
