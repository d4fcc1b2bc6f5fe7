#include <gmock/gmock.h>

#include <map>

#include "base/text/format.h"
#include "support/dealt_match.h"
#include "support/recorded_match.h"
#include "support/view/view_stage.h"

namespace {

using namespace VoView;

// Finds the longest time for which a hero's or a ball's view stands far from its object. A view hears of a jump only a
// frame later, and the ball's is ahead of a hero who dribbles.
struct StrayViewWatch {
    void operator()(const Dungeon& match) {
        for (const auto& view : VoSceneView::Instance().Views()) {
            const Obj* obj = view->LogicObj();
            if (!obj || (obj->mType != ObjType::Role && obj->mType != ObjType::Ball)) continue;
            const Vector3 shown = view->mViewComBase->mPosition();
            const bool isFar = Distance(Vector3{shown.x, 0, shown.z}, G::JV2V(obj->mComBase->mPosition)) > 3;
            uint32_t& ticks = farTicks[obj->mID];
            ticks = isFar ? ticks + 1 : 0;
            if (ticks <= longest) continue;
            longest = ticks;
            where = Format("object {0} in tick {1}", obj->mID, match.mTickCount);
        }
    }

    std::map<uint32_t, uint32_t> farTicks;  // by id
    uint32_t longest = 0;
    std::string where;
};

TEST(AllKindsWithViews, PlayTheSameAndLeaveNothingBehind) {
    int number = 0;
    for (const Deal& deal : DealAllKinds(1)) {
        SCOPED_TRACE(testing::Message() << "deal " << ++number);
        MatchClient client{.nUserID = number % 2 == 0 ? 1u : 2u, .fFrameTime = 0.05};
        const MatchTrace unseen = [&] {
            const MatchServices services(deal.rows);
            return PlayRecord(PlayDeal(deal), client);
        }();

        // A ball follows its holder only if it has a model.
        std::vector<std::string> rows = deal.rows;
        rows.push_back(Format("Scene nID={0} nBallResID=49000", deal.match.nSceneID));
        ViewStage stage(rows);
        stage.AddResource(49000, "Marble.object", R"(<Object><BallViewMono mObjMove="Move" mObjRota="Rota"/>
            <Object name="Move"><Object name="Rota"/></Object></Object>)");
        const size_t subscriptions = EventEngine::Instance().SubscriptionCount();
        StrayViewWatch strays;
        client.afterTick = std::ref(strays);
        EXPECT_EQ(FirstDifference(unseen, client), "");
        EXPECT_LT(strays.longest, 90u) << strays.where;
        EXPECT_THAT(stage.InstancesInUse(), testing::IsEmpty());
        EXPECT_EQ(stage.log.Text().find("Exception"), std::string::npos);
        stage.scene.Clear();  // the pitch and the pooled models have subscriptions of their own
        stage.scene.FreeDestroyed();
        EXPECT_EQ(EventEngine::Instance().SubscriptionCount(), subscriptions);
    }
}

}  // namespace
