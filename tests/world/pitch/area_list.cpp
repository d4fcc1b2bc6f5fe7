/*
 * Puts an area that holds everything into a match and checks that it takes back what it gave
 * exactly once, whether its end is announced by an event or it is merely marked invalid. The
 * records it makes for those inside share one counter in the area, which goes up when a record is
 * cleared.
 */
#include "world/pitch/area_list.h"

#include <gtest/gtest.h>

#include "base/events/object_records.h"
#include "support/match_bench.h"

namespace VoWorld {
namespace {

// Everything is inside it from its first tick on.
struct Everywhere : Collision, ICollisionInAndOutHandler {
    struct Info : SCollisionInfo {
        explicit Info(int& left) : mLeft(left) {}
        void Clear(Obj&) override { ++mLeft; }
        void AddTo(StateDigest&) const override {}
        int& mLeft;
    };
    // The ball stands on the pitch too but is no target, so one clearing is expected and not two.
    bool IsCollisionTarget(Obj& obj) override { return obj.mType == ObjType::Role; }
    void CollisionTick(Obj&, SCollisionInfo& info, uint32_t) override { info.bIsInCollision = true; }
    std::unique_ptr<SCollisionInfo> CreateCollisionInfo(Obj&) override {
        auto info = std::make_unique<Info>(mLeft);
        info->nID = mID;
        return info;
    }
    void AddTo(StateDigest&) const override {}
    int mLeft = 0;
};

TEST(AreaList, AreaTakesBackWhatItGaveHoweverItEnds) {
    for (const bool isAnnounced : {true, false}) {
        MatchBench match;
        match.Hero(1, {10000, 11000});
        match.Ball({15000, 11000});
        const auto area = std::make_shared<Everywhere>();
        area->Create(match.mGroundManager.get(), 7);
        match.mGroundManager->AddCollision(area);
        SCollisionContext context;
        // The same number the area was created with; both the create and the release event name
        // the area by it.
        context.nID = 7;
        match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::CollisionCreate, 0, context);
        match.Tick(2);
        EXPECT_EQ(area->mLeft, 0);

        if (isAnnounced)
            match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::CollisionRelease, 0, context);
        else
            area->mInvalid = true;
        match.Tick(2);
        EXPECT_EQ(area->mLeft, 1) << isAnnounced;
    }
}

}  // namespace
}  // namespace VoWorld
