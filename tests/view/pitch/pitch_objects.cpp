/*
 * Checks what the view shows for things on the pitch: the arrow to a target, an obstacle that
 * breaks and a portal with two mouths. The tests place actors or create match objects in
 * thousandths, send events, let the stage settle and compare places in whole units, so {3000,
 * 4000} is expected at {3, 0, 4}. Effects are found by name among the active particle objects.
 */
#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/engine/near.h"
#include "support/view/actor_stage.h"
#include "world/pitch/goal.h"
#include "world/scene/keeper.h"
#include "world/scene/portals.h"

namespace {

using namespace VoView;
using testing::Optional;

struct PitchViews : ActorTest {
    std::vector<Vector3> PlacesOf(const std::string& name) {
        std::vector<Vector3> places;
        for (const auto* effect : scene.GetAll<KyParticleMono>(Inactive::Skip))
            if (effect->Object().Name() == name) places.push_back(effect->Object().Position());
        return places;
    }
    void Way(const SWaypointContext& way) {
        Tell(0, VoEventType::WayPoint, way);
        Frames();
    }
};

TEST_F(PitchViews, TheArrowPointsAtWhatWasNamedAndElseAtTheBallOrTheGoal) {
    Put(HeroView(), {5000, 11000});
    Put(EnemyView(), {30000, 2000});
    Put(BallView(), {20000, 5000});
    Way({.bShow = true, .mTargetPos = Vector3{1, 0, 2}});
    EXPECT_THAT(arrowTarget, Optional(IsAbout(Vector3{1, 0, 2})));
    Way({.bShow = true, .nTargetID = EnemyView().mID});
    EXPECT_THAT(arrowTarget, Optional(IsAbout(Vector3{30, 0, 2})));
    // The ID 0 names nobody, so the arrow leaves the enemy and goes back to the point given in the
    // first call.
    Way({.bShow = true, .nTargetID = 0});
    EXPECT_THAT(arrowTarget, Optional(IsAbout(Vector3{1, 0, 2})));
    Way({});
    EXPECT_FALSE(arrowTarget);

    // Hiding the arrow has also made it forget that point: shown again with nothing named, it
    // turns to the ball, until the ball moves.
    Way({.bShow = true});
    EXPECT_THAT(arrowTarget, Optional(IsAbout(Vector3{20, 0, 5})));
    Order(BallView(), VoEventType::BallMove, ObjCommandBallMove{.mSpeed = 1});
    EXPECT_FALSE(arrowTarget);

    Hero().mComProp->AddFlag(ObjFlagID::HaveBall);
    for (const int32_t x : {5000, 30000, 5000}) {
        Put(HeroView(), {x, 11000});
        Frames();
        // With the ball in hand the arrow points near x = 37 from afar and is gone close by.
        // value_or turns a missing arrow into x = 0, and the third pass shows that it comes back.
        EXPECT_NEAR(arrowTarget.value_or(Vector3{}).x, x == 5000 ? 37 : 0, 1) << x;
    }
    Hero().mComProp->DelFlag(ObjFlagID::HaveBall);
    EndMatch();
    EXPECT_FALSE(arrowTarget);
}

TEST_F(PitchViews, AnObstacleBreaksAndStandsAgainWhenPlayRestarts) {
    SObjComSceneKeeperInit init;
    init.nResID = crate;
    init.nHitResID = flame;
    init.nHeight = 500;
    const Obj& keeper = *Match().CreateBullet<ObjComSceneKeeper>({3000, 4000}, {1000, 0}, init, true);
    Settle();
    const SceneObject& model = *View(keeper.mID).mViewComBase->mInnerObject();
    keeper.FireView(VoEventType::OnHit);
    Settle();
    // The broken model is switched off and kept, which is why the reset can stand the same one up
    // again.
    EXPECT_FALSE(model.IsActive());
    EXPECT_THAT(PlacesOf("Flame"), testing::ElementsAre(IsAbout(Vector3{3, 0, 4})));
    sceneView.Reset();
    EXPECT_TRUE(model.IsActive());
}

TEST_F(PitchViews, APortalHasAModelAtEachMouth) {
    SObjComScenePortalCircleInit init;
    init.nResID = flame;
    init.nRadius = 500;
    init.pos1 = {3000, 4000};
    init.pos2 = {9000, 2000};
    // The portal itself is created at the origin; its models stand at pos1 and pos2 instead.
    const Obj& portal = *Match().CreateBullet<ObjComScenePortalCircle>({}, {1000, 0}, init);
    Settle();
    EXPECT_THAT(PlacesOf("Flame"), testing::UnorderedElementsAre(IsAbout(Vector3{3, 0, 4}), IsAbout(Vector3{9, 0, 2})));
    portal.FireView(VoEventType::ViewEnd);
    Settle();
    EXPECT_EQ(Shown("Flame"), 0u);
}

}  // namespace
