#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/view/actor_stage.h"
#include "view/ball/ball.h"
#include "view/bullet/explosions.h"
#include "view/effect/line_effects.h"
#include "view/object/camp.h"
#include "world/bullet/area/aura.h"
#include "world/bullet/area/ball_explosion.h"
#include "world/bullet/area/explosion.h"
#include "world/bullet/area/following_explosion.h"
#include "world/bullet/area/lock_in_range.h"
#include "world/bullet/area/thrown_explosion.h"
#include "world/bullet/area/water_area.h"
#include "world/bullet/flying/collider.h"
#include "world/bullet/flying/joker_ball.h"
#include "world/bullet/flying/penetrating.h"
#include "world/bullet/flying/rebounding.h"
#include "world/bullet/flying/roll_back.h"
#include "world/bullet/flying/tracking.h"
#include "world/bullet/music/music_box.h"
#include "world/bullet/tethered/hook.h"
#include "world/bullet/tethered/hp_swap.h"
#include "world/bullet/tethered/yoyo.h"
#include "world/bullet/wall/maze.h"
#include "world/bullet/wall/moving_block.h"
#include "world/bullet/wall/water_wall.h"
#include "world/skill/steps/range.h"

namespace {

using namespace VoView;
using testing::ElementsAre;
using testing::HasSubstr;

// The local hero stands at (10, 10) and the enemy at (20, 10). Their Body is 1 up.
struct BulletViews : ActorTest {
    enum : uint32_t { rope = 69200, blast };

    static void AddModels(ActorStage& stage) {
        stage.AddObject(rope, "Rope", R"(<KyParticleMono mMountPoint="Body"/><HookLineViewMono/>)");
        stage.AddObject(blast, "Blast", R"(<KyParticleMono mRealTime="0.5"/>)");
    }
    explicit BulletViews(const std::vector<std::string>& rows = {}) : ActorTest(rows, AddModels) {
        Put(HeroView(), {10000, 10000});
        Put(EnemyView(), {20000, 10000});
    }

    // A "Crate" of the local hero's, whose hit is a "Flame". One that flies goes 10 metres a second toward the enemy.
    template <class Com>
    typename Com::Init Record() {
        typename Com::Init init;
        init.nCreatorID = localID;
        init.nCamp = HeroView().mViewComCamp->mCamp;
        init.nResID = crate;
        init.nRadius = 200;
        init.nHitResID = flame;
        if constexpr (requires { init.param; }) Settings(init.param);
        if constexpr (requires { init.range; }) Settings(init.range);
        init.nMountPoint = static_cast<uint8_t>(MountPoint::Body);
        if constexpr (requires { init.nSpeed; }) init.nSpeed = 10000;
        if constexpr (requires { init.targetPos; }) init.targetPos = {20000, 10000};
        return init;
    }
    template <class Com>
    uint32_t Fire(const typename Com::Init& init) {
        return Match().CreateBullet<Com>({10000, 10000}, {1000, 0}, init)->mID;
    }
    void Hit(uint32_t nID, uint32_t nTargetID) {
        Send(View(nID), VoEventType::OnHit, SObjViewOnHitContext{.nID = nTargetID});
        Settle();
    }
    void End(uint32_t nID) {
        EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ViewEnd, nID);
        Settle();
    }

    bool IsThere(uint32_t nID) const { return sceneView.GetObjView(nID) != nullptr; }
    Vector3 Place(uint32_t nID) const { return View(nID).mViewComBase->mPosition(); }
    testing::AssertionResult IsAt(uint32_t nID, const Vector3& place, float tolerance = 0.01f) const {
        const Vector3 at = Place(nID);
        if (Distance(at, place) <= tolerance) return testing::AssertionSuccess();
        return testing::AssertionFailure() << "it is at " << at.x << " " << at.y << " " << at.z;
    }
    std::vector<std::vector<uint32_t>> Ropes() const {
        std::vector<std::vector<uint32_t>> ends;
        for (const auto* line : scene.GetAll<HookLineViewMono>(Inactive::Skip))
            ends.push_back(line->mConnectID);
        return ends;
    }
};

TEST_F(BulletViews, ATrackingBulletFollowsItsTargetAndOnlyItsOwnerHearsTheHit) {
    auto init = Record<ObjComBulletTrack>();
    init.nTargetID = EnemyView().mID;
    init.nAudioID = thud;
    Hears();
    const uint32_t own = Fire<ObjComBulletTrack>(init);
    EXPECT_TRUE(IsAt(own, {10, 1, 10}));
    Put(EnemyView(), {10000, 16000});
    Run(0.3);
    EXPECT_TRUE(IsAt(own, {10, 1, 13}, 0.2f));
    RunUntil([&] { return !IsThere(own); }, 0.3);
    EXPECT_TRUE(Hears());
    EXPECT_EQ(Shown("Flame"), 1u);

    init.nCreatorID = 999;  // has no view
    const uint32_t other = Fire<ObjComBulletTrack>(init);
    EXPECT_TRUE(IsAt(other, {10, 0, 10}));
    RunUntil([&] { return !IsThere(other); }, 0.7);
    EXPECT_FALSE(Hears());
    EXPECT_EQ(Shown("Flame"), 2u);
}

TEST_F(BulletViews, ATrackingBulletWhoseTargetGoesFliesToWhereItWas) {
    ObjView& target = AddView(7, {.nResID = figure, .pos = {10000, 0, 20000}});
    auto init = Record<ObjComBulletTrack>();
    init.nTargetID = target.mID;
    const uint32_t nID = Fire<ObjComBulletTrack>(init);
    Frames(2);
    target.mInvalid = true;
    Run(0.8);
    EXPECT_TRUE(IsAt(nID, {10, 1, 18.2f}, 0.4f));
    Run(0.3);
    EXPECT_FALSE(IsThere(nID));
    EXPECT_EQ(Shown("Flame"), 0u);
}

TEST_F(BulletViews, AStraightBulletArrivesWhateverItsRadiusAndSpeed) {
    for (const auto& [nRadius, nSpeed] : {std::pair{200, 20000}, {0, 20000}, {1, 900000}}) {
        auto init = Record<ObjComBulletPenetrate>();
        init.nRadius = nRadius;
        init.nSpeed = nSpeed;
        const uint32_t nID = Fire<ObjComBulletPenetrate>(init);
        Run(0.6);
        EXPECT_FALSE(IsThere(nID)) << nRadius;
    }
}

TEST_F(BulletViews, AHitEndsAColliderButNotAPenetratingBullet) {
    const uint32_t collider = Fire<ObjComBulletCollider>(Record<ObjComBulletCollider>());
    const uint32_t arrow = Fire<ObjComBulletPenetrate>(Record<ObjComBulletPenetrate>());
    Hit(collider, EnemyView().mID);
    Hit(arrow, EnemyView().mID);
    EXPECT_EQ(Shown("Flame"), 2u);
    EXPECT_FALSE(IsThere(collider));
    EXPECT_TRUE(IsThere(arrow));
    End(arrow);
    EXPECT_FALSE(IsThere(arrow));
}

TEST_F(BulletViews, NoViewIsMadeWithoutAModelOrACreator) {
    auto init = Record<ObjComBulletCollider>();
    init.nCreatorID = 999;
    EXPECT_FALSE(IsThere(Fire<ObjComBulletCollider>(init)));
    EXPECT_THAT(log.Text(), HasSubstr("ObjView CreateBulletCollider creator == null, creator id=999"));
    init.nCreatorID = localID;
    init.nResID = 0;
    EXPECT_FALSE(IsThere(Fire<ObjComBulletCollider>(init)));
}

TEST_F(BulletViews, ARollBackReturnsToWhereItsCreatorHasGone) {
    const uint32_t nID = Fire<ObjComBulletRollBack>(Record<ObjComBulletRollBack>());
    Put(HeroView(), {20000, 2000});
    Run(1.5);
    EXPECT_TRUE(IsAt(nID, {20, 1, 5}, 0.5f));
    Run(0.4);
    EXPECT_FALSE(IsThere(nID));
}

struct RaisedBulletViews : BulletViews {
    RaisedBulletViews() : BulletViews({"Scene nID=1 nFloorY=1000"}) {}
};

TEST_F(RaisedBulletViews, AThrownChargeArcsLandsOnTheFloorAndExplodes) {
    auto init = Record<ObjComBulletTargetPointAOE>();
    SkillComParam_BulletTargetPointAOE& settings = Settings(init.param);
    settings.nSpeed = 10000;
    settings.nHeight = 3000;
    init.nExplodeResID = spark;
    const uint32_t nID = Fire<ObjComBulletTargetPointAOE>(init);
    init.targetPos = {10000, 10000};
    const uint32_t dropped = Fire<ObjComBulletTargetPointAOE>(init);
    Run(0.5);
    EXPECT_TRUE(IsAt(nID, {15, 4, 10}, 0.2f));
    EXPECT_TRUE(IsAt(dropped, {10, 1, 10}));
    Run(0.6);
    EXPECT_TRUE(IsAt(nID, {20, 1, 10}));

    Hit(nID, EnemyView().mID);
    EXPECT_EQ(Shown("Spark"), 0u);
    Hit(nID, 0);
    EXPECT_EQ(Shown("Spark"), 1u);
    EXPECT_EQ(Shown("Flame"), 1u);
}

TEST_F(BulletViews, WaterLiesWhereItLandsUntilItsViewEnds) {
    auto init = Record<ObjComBulletWaterArea>();
    Settings(init.param).nMoveSpeed = 10000;
    init.nFXID = flame;
    const uint32_t nID = Fire<ObjComBulletWaterArea>(init);
    Run(0.5);
    EXPECT_TRUE(IsAt(nID, {15, 5, 10}, 0.2f));
    EXPECT_EQ(Shown("Flame"), 0u);
    Run(1);
    EXPECT_EQ(Shown("Flame"), 1u);
    End(nID);
    EXPECT_EQ(Shown("Flame"), 0u);
}

TEST_F(BulletViews, AnExplosionLastsAsLongAsItsEffectSaysAndEndsWithoutOne) {
    auto init = Record<ObjComBulletAOE>();
    const uint32_t bare = Fire<ObjComBulletAOE>(init);
    init.nResID = blast;
    const uint32_t nID = Fire<ObjComBulletAOE>(init);
    Run(0.4);
    EXPECT_FALSE(IsThere(bare));
    EXPECT_THAT(log.Text(), HasSubstr("[IKyParticle] is NULL, id=" + std::to_string(bare)));
    EXPECT_TRUE(IsThere(nID));
    Run(0.3);
    EXPECT_FALSE(IsThere(nID));
}

TEST_F(BulletViews, ChargesRideOnAViewOrABallAndExplodeWhenNamed) {
    Run(2);  // the ball has dropped in
    ObjView& carrier = AddView(7, {.pos = {3000, 0, 4000}});
    auto onView = Record<ObjComBulletFollowAOE>();
    onView.nFollowID = carrier.mID;
    onView.nExplodeResID = spark;
    auto onBall = Record<ObjComBulletFollowBall>();
    onBall.nFollowID = BallView().mID;
    onBall.nExplodeResID = spark;
    const std::array charges{Fire<ObjComBulletFollowAOE>(onView), Fire<ObjComBulletFollowBall>(onBall)};
    for (const uint32_t nID : charges) {
        Hit(nID, EnemyView().mID);
        EXPECT_EQ(Shown("Flame"), 1u);
    }
    EXPECT_TRUE(IsAt(charges[0], {3, 0, 4}));
    EXPECT_TRUE(IsAt(charges[1], BallView().mViewComBall->mBallMono->mObjMove->Position(), 0.1f));
    for (const uint32_t nID : charges)
        Hit(nID, nID);
    EXPECT_EQ(Shown("Spark"), 2u);
    carrier.mInvalid = true;
    Settle();
    EXPECT_FALSE(IsThere(charges[0]));
}

TEST_F(BulletViews, ADecoyAndAMusicBoxLeaveTheirEffectWhenTheyEnd) {
    auto charge = Record<ObjComBulletJokerBall>();
    Settings(charge.param).nRange = 1500;
    const uint32_t decoy = Match().CreateJokerBall({5000, 5000}, {1000, 0}, ObjComType::FakeBall, globe, charge)->mID;
    EXPECT_EQ(View(decoy).GetCom<ObjViewComBulletJokerBall>()->ViewRange(), 1500);
    Hit(decoy, EnemyView().mID);
    EXPECT_EQ(Shown("Flame"), 0u);
    End(decoy);
    EXPECT_FALSE(IsThere(decoy));
    EXPECT_EQ(Shown("Flame"), 1u);

    auto init = Record<ObjComBulletMusicBox>();
    init.nDestroyFXID = spark;
    const uint32_t box = Fire<ObjComBulletMusicBox>(init);
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ViewEnd, box);
    End(box);
    EXPECT_FALSE(IsThere(box));
    EXPECT_EQ(Shown("Spark"), 1u);
}

TEST_F(BulletViews, AnAuraFollowsItsCreatorAndStaysWhereHeWasLastSeen) {
    ObjView& creator = AddView(7, {.pos = {3000, 0, 4000}});
    auto init = Record<ObjComBulletAura>();
    init.nCreatorID = creator.mID;
    const uint32_t lying = Fire<ObjComBulletAura>(init);
    init.zone.bFollowCreator = true;
    const uint32_t following = Fire<ObjComBulletAura>(init);
    Settle();
    creator.mInvalid = true;
    Settle();
    EXPECT_TRUE(IsAt(lying, {10, 0, 10}));
    EXPECT_TRUE(IsAt(following, {3, 0, 4}));
}

TEST_F(BulletViews, SomeStandWhereTheirObjectsDo) {
    auto bouncing = Record<ObjComBulletRebound>();
    auto sliding = Record<ObjComBulletMoveWallBlock>();
    Settings(bouncing.param).nTimeLength = sliding.nTimeLength = 5000;
    const uint32_t rebound = Fire<ObjComBulletRebound>(bouncing);
    const uint32_t block = Fire<ObjComBulletMoveWallBlock>(sliding);
    Settle();  // the objects have not joined the match yet
    ObjManager& objects = *Match().mObjManager;
    objects.mUpdateType = ObjUpdateType::All;
    objects.Update(0);
    objects.mUpdateType = ObjUpdateType::None;
    MoveObject(View(rebound), {3000, 4000});
    MoveObject(View(block), {5000, 6000});
    Settle();
    EXPECT_TRUE(IsAt(rebound, {3, 1, 4}));
    EXPECT_TRUE(IsAt(block, {5, 0, 6}));
    objects.DeleteObj(rebound);
    End(block);
    EXPECT_FALSE(IsThere(rebound));
    EXPECT_FALSE(IsThere(block));
}

TEST_F(BulletViews, AWaterWallStandsAheadOfItsView) {
    auto init = Record<ObjComBulletWaterWall>();
    SkillComParam_WaterWall& settings = Settings(init.param);
    settings.nSmallR = 1000;
    settings.nBigR = 2000;
    const uint32_t nID = Fire<ObjComBulletWaterWall>(init);
    Settle();
    EXPECT_LT(Distance(View(nID).mViewComBase->mInnerObject()->Position(), {11.5f, 0, 10}), 0.01f);
}

TEST_F(BulletViews, AHookFliesHoldsAndComesBackOnItsRope) {
    auto init = Record<ObjComBulletHook>();
    SkillComParam_BulletHook& settings = Settings(init.param);
    settings.nTime = 400;
    settings.nForwardSpeed = 20000;
    settings.nMissBackSpeed = 8000;
    settings.nHitBackSpeed = 4000;
    settings.nOffset = 1000;
    init.nLineResID = rope;
    const auto comeBack = [&](SBulletHookHitViewContext hit) {
        const uint32_t nID = Fire<ObjComBulletHook>(init);
        Run(0.6);
        EXPECT_TRUE(IsAt(nID, {18, 0, 10}));  // the actor has no Weapon_1, so it leaves at his feet
        EXPECT_THAT(Ropes(), ElementsAre(ElementsAre(localID, nID)));
        Send(View(nID), VoEventType::OnHit, hit);
        Run(0.5);
        const float x = Place(nID).x;
        End(nID);
        EXPECT_THAT(Ropes(), testing::IsEmpty());
        return x;
    };
    EXPECT_NEAR(comeBack({.bStartBack = true}), 14, 0.4);
    EXPECT_EQ(Shown("Flame"), 0u);
    EXPECT_NEAR(comeBack({.nID = EnemyView().mID, .bStartBack = true}), 16, 0.4);
    EXPECT_EQ(Shown("Flame"), 1u);
    EXPECT_NEAR(comeBack({.bSlipSelf = true, .bStartBack = true}), 18, 0.01);

    const uint32_t nID = Fire<ObjComBulletHook>(init);
    Order(View(nID), VoEventType::OnHit, SBulletHookHitViewContext{});
    const Vector3 held = Place(nID);
    Settle();
    EXPECT_TRUE(IsAt(nID, held));
    Put(HeroView(), {10000, 12000}, {0, 1000});
    Send(View(nID), VoEventType::OnHit, SBulletHookHitViewContext{.bStartBack = true});
    Run(1);
    EXPECT_TRUE(IsAt(nID, {10, 0, 13}));
}

TEST_F(BulletViews, AYoyoChasesTheBallWaitsAndComesBack) {
    auto init = Record<ObjComBulletYoyo>();
    init.nBallID = AddView(7, {.pos = {10000, 1000, 20000}}).mID;
    SkillComParam_BulletYoyo& settings = Settings(init.param);
    settings.nForwardSpeed = 10000;
    settings.nBackSpeed = 20000;
    init.nDelayFXID = spark;
    const uint32_t nID = Fire<ObjComBulletYoyo>(init);
    Run(0.5);
    EXPECT_TRUE(IsAt(nID, {10, 1, 15}, 0.2f));
    Send(View(nID), VoEventType::BulletYoyoBack, SBulletYoyoBackContext{.moveType = 2});
    Settle();
    EXPECT_TRUE(IsAt(nID, {10, 1, 20}));
    EXPECT_EQ(Shown("Spark"), 1u);
    Send(View(nID), VoEventType::BulletYoyoBack, SBulletYoyoBackContext{.moveType = 3});
    Run(0.6);
    EXPECT_TRUE(IsAt(nID, {10, 1, 10}));
    View(7).mInvalid = true;
    Settle();
    EXPECT_FALSE(IsThere(nID));
}

TEST_F(BulletViews, LinesJoinASwapAndAllWhomALockHasCaught) {
    const uint32_t enemyID = EnemyView().mID;
    auto swap = Record<ObjComBulletHPSwap>();
    swap.nTargetID = enemyID;
    swap.nLineResID = rope;
    const uint32_t swapID = Fire<ObjComBulletHPSwap>(swap);
    Settle();
    EXPECT_THAT(Ropes(), ElementsAre(ElementsAre(localID, enemyID)));
    End(swapID);

    auto init = Record<ObjComBulletLockInRange>();
    init.nLineFXID = rope;
    init.nRingFXID = flame;
    const uint32_t nID = Fire<ObjComBulletLockInRange>(init);
    const auto tell = [&](bool bAdd) {
        Send(View(nID), VoEventType::BulletLockInRange,
             SBulletLockInRangeContext{.bAdd = bAdd, .nTargetIDs = {enemyID, 999}});
        Settle();
    };
    tell(true);
    EXPECT_TRUE(IsAt(nID, {10, 2, 10}));
    EXPECT_THAT(Ropes(), testing::UnorderedElementsAre(ElementsAre(localID, nID), ElementsAre(enemyID, nID)));
    EXPECT_EQ(Shown("Flame"), 1u);
    tell(false);
    EXPECT_THAT(Ropes(), ElementsAre(ElementsAre(localID, nID)));
    tell(true);
    End(nID);
    EXPECT_EQ(Shown("Rope") + Shown("Flame"), 0u);
}

struct MazeViews : BulletViews {
    MazeViews() : BulletViews({"MazeMap nID=1 nCount=3 nSide=1000 nMapInfo=010001000"}) {}
};

TEST_F(MazeViews, LayATileOnEachWallUntilTheyEnd) {
    SObjComBulletMazeMapInit init;
    init.nMapID = 1;
    const uint32_t nID = Fire<ObjComMazeMap>(init);
    const Handle<SceneObject> root = scene.Find("UnWalkable");
    ASSERT_EQ(root->ChildCount(), 2);
    EXPECT_LT(Distance(root->Child(0)->Position(), {9, 0.1f, 10}), 0.001f);
    EXPECT_LT(Distance(root->Child(1)->Position(), {10, 0.1f, 11}), 0.001f);
    EXPECT_FLOAT_EQ(root->Child(0)->LocalScale().y, 0.1f);
    End(nID);
    EXPECT_FALSE(root);

    init.nMapID = 77;
    Fire<ObjComMazeMap>(init);
    EXPECT_THAT(log.Text(), HasSubstr("the maze is missing, map id=77"));
    EXPECT_FALSE(scene.Find("UnWalkable"));
}

}  // namespace
