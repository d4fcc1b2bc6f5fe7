/*
 * Checks what the player sees and hears of a border wall and of a joker trap. A test creates the
 * bullet in the running match, sends view events to it and then looks at the scene: which objects
 * are shown, which state the animator plays and whether a sound was heard. Frames must run before
 * a new model can be seen, and some tests send their events before that on purpose.
 */
#include <gmock/gmock.h>

#include "base/events/object_records.h"
#include "base/events/view_records.h"
#include "support/view/actor_stage.h"
#include "world/bullet/area/joker_trap.h"
#include "world/bullet/wall/electric_border.h"

namespace {

using namespace VoView;

struct WallsAndTraps : ActorTest {
    enum : uint32_t { fence = 49200, trap };

    static void AddModels(ActorStage& stage) {
        // The bar is one unit long before scaling. Stretched to 7 and centred at 3.5 it reaches
        // from 0 to 7 along x, so copies can be laid end to end from their origins.
        stage.AddObject(fence, "Fence", R"(<Object name="Bar" position="3.5 0 0" scale="7 1 1"/>)");
        stage.AddResource(49290, "A_Trap.controller", R"(<Controller>
            <State name="throw" length="1"/><State name="idle" length="1"/><State name="att" length="1"/>
        </Controller>)");
        stage.AddObject(trap, "Trap", R"(<Animator controller="A_Trap"/><JokerTrapMono Anim="."/>)");
    }
    WallsAndTraps() : ActorTest({}, AddModels) {}

    const Obj& Wall() {
        SObjComWallInit init;
        Settings(init.param);
        init.nResID = fence;
        init.nHitResID = flame;
        return *Match().CreateBullet<ObjComWall>({}, {}, init);
    }
    // The creator decides how the trap behaves: the local hero's own trap stays visible and plays
    // its states, while an enemy's gives way to the crate after nWaitTime, in milliseconds.
    const Obj& Trap(const ObjView& creator, uint32_t nWaitTime = 500) {
        SObjComBulletJokerTrapInit init;
        init.nResID = trap;
        init.nCreatorID = creator.mID;
        init.nHitResID = flame;
        init.nAudioID = thud;
        SkillComParam_JokerTrap& settings = Settings(init.param);
        settings.nMaxCount = 5;
        settings.nChangeFXID = crate;
        settings.nChangeFXWaitTime = nWaitTime;
        return *Match().CreateBullet<ObjComBulletJokerTrap>({3000, 4000}, {1000, 0}, init);
    }
    // Each bar as the places of its two ends.
    std::vector<std::string> Bars(const Obj& wall) {
        std::vector<std::string> bars;
        View(wall.mID).mViewComBase->mMainObject()->Walk(Inactive::Skip, [&](const SceneObject& bar) {
            // The ends lie half a unit to either side of the bar's own centre. Rounding drops the
            // small errors that turning and scaling leave, so the texts can be compared exactly.
            const Vector3 from = bar.ToWorld({-0.5f, 0, 0}), to = bar.ToWorld({0.5f, 0, 0});
            if (bar.Name() == "Bar")
                bars.push_back(Format("{0},{1}-{2},{3}", std::lround(from.x), std::lround(from.z), std::lround(to.x),
                                      std::lround(to.z)));
        });
        return bars;
    }
};

TEST_F(WallsAndTraps, TheBorderRunsRoundThePitchAndShowsWhoHitsIt) {
    const auto hitBorder = [this] {
        EventEngine::Instance().FireExecute(VoEventID::Obj, VoEventType::ObjHitBorder, 0,
                                            SObjHitBorder{.nID = localID});
        Settle();
    };
    const Obj& wall = Wall();
    Settle();
    // Bars of 7 along a side of 36 make five whole ones and a rest of 1, along a side of 22 three
    // and a rest of 1. The rest is a shortened bar, such as 35 to 36 below.
    EXPECT_EQ(Bars(wall).size(), 2 * 6 + 2 * 4u);
    EXPECT_THAT(Bars(wall), testing::IsSupersetOf({"0,0-7,0", "35,0-36,0", "28,22-35,22", "0,21-0,22", "36,0-36,7"}));
    hitBorder();
    EXPECT_EQ(Shown("Flame"), 1u);

    wall.FireView(VoEventType::ViewEnd);
    // The wall has ended, so the same hit must add no second flame to the one counted before.
    hitBorder();
    EXPECT_THAT(Bars(wall), testing::IsEmpty());
    EXPECT_EQ(Shown("Flame"), 1u);

    // This wall ends before any frame has run for it, so nothing of it may appear later.
    const Obj& brief = Wall();
    brief.FireView(VoEventType::ViewEnd);
    Settle();
    EXPECT_THAT(Bars(brief), testing::IsEmpty());
}

TEST_F(WallsAndTraps, AnOwnTrapIsThrownWaitsAndSpringsForTwoSeconds) {
    const Obj& own = Trap(HeroView());
    const Obj& early = Trap(HeroView());
    // The cooldown ends before this trap has had a frame. It must start in idle and not go back to
    // the throw.
    early.FireView(VoEventType::BulletCooldown);
    Run(1);
    EXPECT_EQ(Playing(View(own.mID)), "throw");
    EXPECT_EQ(Playing(View(early.mID)), "idle");
    own.FireView(VoEventType::BulletCooldown);
    early.FireView(VoEventType::ViewEnd);
    Hears();
    EXPECT_EQ(Playing(View(own.mID)), "idle");
    EXPECT_FALSE(sceneView.GetObjView(early.mID));

    own.FireView(VoEventType::OnHit, SObjViewOnHitContext{.nID = EnemyView().mID});
    EXPECT_TRUE(Hears());
    EXPECT_EQ(Shown("Flame"), 1u);
    Run(0.9);
    EXPECT_EQ(Playing(View(own.mID)), "att");
    Run(0.2);
    EXPECT_FALSE(sceneView.GetObjView(own.mID));
}

TEST_F(WallsAndTraps, AnEnemysTrapHidesAndEndsAtOnce) {
    const Obj& hidden = Trap(EnemyView());
    // The wait is half a second, so after 0.4 the trap itself is still to be seen.
    Run(0.4);
    EXPECT_EQ(Shown("Trap"), 1u);
    Hears();
    Settle();
    EXPECT_EQ(Shown("Trap"), 0u);
    EXPECT_EQ(Shown("Crate"), 1u);
    // Unlike the hero's own trap, a hidden one makes no sound when hit and doesn't stay to play
    // "att".
    hidden.FireView(VoEventType::OnHit, SObjViewOnHitContext{.nID = localID});
    EXPECT_FALSE(Hears());
    EXPECT_FALSE(sceneView.GetObjView(hidden.mID));
}

TEST_F(WallsAndTraps, ATrapMayHideBeforeItsFirstModelHasCome) {
    // With no wait the change to the crate is due before Settle has brought the trap's model.
    Trap(EnemyView(), 0);
    Settle();
    EXPECT_EQ(Shown("Crate"), 1u);
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("mWallMono")));
}

}  // namespace
