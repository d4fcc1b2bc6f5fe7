/*
 * Checks the rings, shadows and lines that mark roles during a match, and the music box on a
 * model. The fixture plays a real kick-off; tests then send events to a view, let some frames pass
 * and look for named effects below the view's main object. A mark counts when it is active, so
 * hidden and missing look alike there, and the pool's instances in use tell the two apart. Ring
 * strength is read from the alpha of the particles' start colour: 1 is full, faint is the usual
 * value for others, 0 is stealth.
 */
#include <gmock/gmock.h>

#include "base/events/scene_records.h"
#include "base/events/view_commands.h"
#include "base/events/view_records.h"
#include "base/settings.h"
#include "engine/effects/particles.h"
#include "match/player_control.h"
#include "scheme/play/roles.h"
#include "support/view/dummy_stage.h"
#include "view/effect/line_effects.h"
#include "world/object/registry.h"

namespace {

using namespace VoView;

// Two a side with the game's own rings. The local player is Rufus, who has a dog.
struct RoleRings : testing::Test, ViewStage {
    static constexpr float faint = 40.f / 255;

    // The configuration is global and outlives the fixture, so a test that lowers the quality
    // would otherwise change the tests after it.
    ~RoleRings() override { GlobalConfig::Instance().FXQualityGood = true; }

    // Not part of the constructor, so that a test can change settings before the match starts, as
    // the one about stealth does.
    void Begin() {
        KickOff(VersusType::_2VS2, 1, 5).mObjManager->mUpdateType = ObjUpdateType::None;
        Frames(10);
    }
    const ObjView& MateView() const {
        for (const Obj* hero : Match().Heroes())
            if (hero != &Hero() && !hero->IsEnemy(Hero())) return View(hero->mID);
        throw std::logic_error("there is no team-mate");
    }
    const ObjView& DogView() const {
        for (const auto& view : sceneView.Views())
            if (view->mIsFollowObj && view->mCreateID == localID) return *view;
        throw std::logic_error("there is no dog");
    }
    // The effects of that name that are seen on the view.
    static std::vector<SceneObject*> Marks(const ObjView& view, std::string_view name) {
        std::vector<SceneObject*> marks;
        // Walks the whole tree below the main object but leaves out what is inactive, so an effect
        // that is loaded and hidden is not in the result.
        view.mViewComBase->mMainObject()->Walk(Inactive::Skip, [&](SceneObject& object) {
            if (object.Name() == name) marks.push_back(&object);
        });
        return marks;
    }
    static float Alpha(const ObjView& view, std::string_view name) {
        // Throws if no such mark is seen, so a check for alpha 0 also proves that the ring is
        // still there and active.
        return Marks(view, name).at(0)->GetAt<Particles>("yuan")->mStartColor.a;
    }
    size_t LineCount() const {
        // A line object counts when it has a Line somewhere below it; one that is active but has
        // nothing to draw is left out.
        return static_cast<size_t>(
            std::ranges::count_if(scene.GetAll<FxLineMono>(Inactive::Skip),
                                  [](const FxLineMono* line) { return line->Object().GetBelow<Line>() != nullptr; }));
    }
    template <class Record>
    void Say(const ObjView& view, VoEventType type, Record record) {
        Tell(view.mID, type, std::move(record));
        Frames(10);
    }
};

TEST_F(RoleRings, TellTheSidesTheBallAndFullEnergy) {
    Begin();
    EXPECT_EQ(Alpha(HeroView(), "ring_gold"), 1);
    EXPECT_EQ(Alpha(MateView(), "ring_blue"), faint);
    EXPECT_EQ(Alpha(EnemyView(), "ring_red"), faint);
    EXPECT_EQ(Marks(DogView(), "dog_own").size(), 1u);
    // The ring size is kept in thousandths, so a row with 800 would mean a scale of 0.8.
    const float dogSize = static_cast<float>(Scp<SchemeRole>().Get(101)->nRingSize) / 1000;
    EXPECT_EQ(Marks(DogView(), "ring_blue").at(0)->Child(0)->LocalScale().x, dogSize);
    // Blob shadows belong to the lower effect quality; the test about stealth turns that on and
    // does find one.
    EXPECT_THAT(InstancesInUse("blob_shadow"), testing::IsEmpty());

    Say(EnemyView(), VoEventType::HoldBall, SHoldBallContext{.bIsHold = true});
    // Losing the ball makes another role's ring faint, but the local hero's stays full.
    Say(HeroView(), VoEventType::HoldBall, SHoldBallContext{.bIsHold = false});
    EXPECT_EQ(Alpha(EnemyView(), "ring_red"), 1);
    EXPECT_EQ(Alpha(HeroView(), "ring_gold"), 1);

    for (const VoEventType type : {VoEventType::EnergyFull, VoEventType::EnergyClear}) {
        // Looks before it sends: the first pass finds no sparkle and then fills the energy, the
        // second finds one and then clears it. The check after the loop sees the result of the
        // clearing.
        EXPECT_EQ(Marks(HeroView(), "ring_gold_sparkle").size(), type == VoEventType::EnergyFull ? 0u : 1u);
        Say(HeroView(), type, nullptr);
    }
    EXPECT_THAT(Marks(HeroView(), "ring_gold_sparkle"), testing::IsEmpty());
}

TEST_F(RoleRings, DoNotBetrayAnEnemyInStealth) {
    GlobalConfig::Instance().FXQualityGood = false;
    Begin();
    const ObjView& enemy = EnemyView();
    // A revival of a role that already has its ring must not add a second one.
    Say(enemy, VoEventType::RoleRevive, SReviveContext{});
    EXPECT_EQ(Marks(enemy, "ring_red").size(), 1u);
    Say(enemy, VoEventType::ViewEffect, ObjCommandViewEffect{.nEffect = ObjViewEffect::Stealth, .bAdd = true});
    EXPECT_EQ(Alpha(enemy, "ring_red"), 0);
    EXPECT_THAT(Marks(enemy, "blob_shadow"), testing::IsEmpty());
    // Revival and loss of the ball both set a ring's strength, and neither may bring it back while
    // the stealth lasts.
    Say(enemy, VoEventType::RoleRevive, SReviveContext{});
    EXPECT_EQ(Alpha(enemy, "ring_red"), 0);
    Say(enemy, VoEventType::HoldBall, SHoldBallContext{.bIsHold = false});
    EXPECT_EQ(Alpha(enemy, "ring_red"), 0);
    // Leaving bAdd at its default takes the stealth away, and the ring returns to faint, not to
    // full.
    Say(enemy, VoEventType::ViewEffect, ObjCommandViewEffect{.nEffect = ObjViewEffect::Stealth});
    EXPECT_EQ(Alpha(enemy, "ring_red"), faint);
    EXPECT_EQ(Marks(enemy, "blob_shadow").size(), 1u);
}

TEST_F(RoleRings, AndLinesGoWithADeathAndComeBack) {
    Begin();
    const size_t all = LineCount();
    EXPECT_GE(all, 2u);  // to the team-mate and the dog
    Say(MateView(), VoEventType::Death, ObjCommandDeath{.bStart = true});
    // One line goes with the mate; the others, such as the dog's, stay.
    EXPECT_EQ(LineCount(), all - 1);
    EXPECT_THAT(Marks(MateView(), "ring_blue"), testing::IsEmpty());
    Say(MateView(), VoEventType::Death, ObjCommandDeath{});
    EXPECT_EQ(LineCount(), all);
    EXPECT_EQ(Marks(MateView(), "ring_blue").size(), 1u);

    PlayerControl::Instance().bShowRoleLine = false;
    Frames();
    EXPECT_EQ(LineCount(), 0u);
    // The lines are allowed again before the local hero dies, so the count of 0 that follows comes
    // from his death and not from the setting.
    PlayerControl::Instance().bShowRoleLine = true;
    Say(HeroView(), VoEventType::Death, ObjCommandDeath{.bStart = true});
    EXPECT_EQ(LineCount(), 0u);
}

TEST_F(RoleRings, AndLinesGoWhenAGoalIsCelebrated) {
    Begin();
    for (const VoEventType type : {VoEventType::CombatCelebrate, VoEventType::CombatStartCD}) {
        EventEngine::Instance().FireExecute(VoEventID::Combat, type);
        Frames(30);
        const bool isBack = type == VoEventType::CombatStartCD;
        EXPECT_EQ(LineCount() > 0, isBack);
        for (const char* mark : {"dog_own", "ring_blue"})
            EXPECT_EQ(Marks(DogView(), mark).size(), isBack ? 1u : 0u);
        // During the celebration the ring is hidden and not given back, so it is in use in both
        // passes.
        EXPECT_THAT(InstancesInUse("ring_gold"), testing::SizeIs(1)) << "it must not be loaded anew";
    }
}

TEST(MusicBoxOnAModel, ShowsAndHidesUntilItsViewEnds) {
    DummyStage stage;
    stage.AddObject(49200, "Busker", R"(<ObjDJMusicBoxMono MusicBoxObj="Box"/><Object name="Box"/>)");
    stage.Load();
    const SceneObject& box = *stage.AddView(7, {.nResID = 49200}).mViewComBase->mInnerObject()->Find("Box");
    stage.Tell(7, VoEventType::MusicBoxChange, SSceneLightingContext{.bEnable = false});
    EXPECT_FALSE(box.IsActive());
    stage.Tell(7, VoEventType::MusicBoxChange, SSceneLightingContext{.bEnable = true});
    // Once the view has ended it no longer listens, and the box stays as the last message before
    // the end left it.
    stage.Tell(7, VoEventType::ViewEnd, nullptr);
    stage.Tell(7, VoEventType::MusicBoxChange, SSceneLightingContext{.bEnable = false});
    EXPECT_TRUE(box.IsActive());

    // A model whose box is down goes back to its pool with the box.
    const ObjView& view = stage.AddView(8, {.nResID = 49200, .bSetViewEnd = true});
    // Taken while the view still has its model, since the box can't be reached through the view
    // after the end. It must be active again in the pool, or the model's next user would get it
    // without its box.
    const Handle<SceneObject> pooled = view.mViewComBase->mInnerObject()->Find("Box");
    stage.Tell(8, VoEventType::MusicBoxChange, SSceneLightingContext{.bEnable = false});
    EXPECT_FALSE(pooled->IsActive());
    stage.Tell(8, VoEventType::ViewEnd, nullptr);
    stage.Frames(2);
    EXPECT_TRUE(pooled->IsActive());
}

}  // namespace
