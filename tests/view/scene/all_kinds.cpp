#include <gmock/gmock.h>

#include <map>
#include <set>

#include "base/log.h"
#include "base/text/format.h"
#include "support/dealt_match.h"
#include "support/recorded_match.h"
#include "support/view/view_stage.h"
#include "view/ball/ball.h"
#include "view/pitch/scene_objects.h"
#include "world/object/registry.h"

namespace {

using namespace VoView;

// The rows of the kinds name no effects, and any hero may be dealt a trap or a hook. So all skins and all bullets share
// three: Iris's pebble (2), Vera's trap (12) and Otto's rope (24). A decoy keeps the look of the ball.
void ShareEffects(std::vector<std::string>& rows) {
    constexpr std::pair<int, int> effects[] = {{2, 62002}, {12, 66012}, {24, 63024}};
    constexpr std::pair<std::string_view, std::string_view> keysOfBlocks[] = {
        {"[type:6;bullet:14", ";fid:12"},
        {"[type:6;bullet:15", ";fid:0"},
        {"[type:6;bullet:", ";fid:2"},
        {"[type:29", ";fid:24"},
        {"[type:42", ";fid:24;delayFid:3"},
        {"[type:47", ";lineFX:24"},
        {"[type:53", ";fid:2"},
        {"[type:56", ";lineFXID:24;ringFXID:3;groundFXID:3"}};
    for (std::string& row : rows) {
        for (const auto& [block, keys] : keysOfBlocks) {
            const size_t start = row.find(block);
            const size_t end = row.find(']', start);
            if (start != std::string::npos && row.find("fid:", start) > end) row.insert(end, keys);
        }
    }
    for (int nSkinID = 100; nSkinID <= 600; nSkinID += 100)
        for (const auto& [nInfoID, nFXID] : effects)
            rows.push_back(Format("SkinResInfo nID={0} nHeroID={1} nSkinID={2} nInfoID={3} nFXID={4} nEFXID={4}",
                                  nSkinID * 100 + nInfoID, nSkinID / 100, nSkinID, nInfoID, nFXID));
}

// Finds the longest time for which a view stands far from its object. A view hears of a jump only a frame later, and
// the ball's is ahead of a hero who dribbles.
struct StrayViewWatch {
    void operator()(const Dungeon& match) {
        for (const auto& view : VoSceneView::Instance().Views()) {
            const Obj* obj = view->LogicObj();
            for (const auto& com : view->mComList())
                if (com) kinds.insert(&com - view->mComList().data());
            // A portal's view stands at one of its ends. After a goal, the rules no longer move the bullets.
            if (!obj || !view->mViewComBase || view->GetCom<ObjViewComScenePortalCircle>()) continue;
            const bool isBullet = obj->mType != ObjType::Role && obj->mType != ObjType::Ball;
            if (isBullet && match.mObjManager->mUpdateType != ObjUpdateType::All) continue;
            if (view->mViewComBall && view->mViewComBall->mIsInNet) continue;
            const Vector3 shown = view->mViewComBase->mPosition();
            const bool isFar = Distance(Flattened(shown), G::JV2V(obj->mComBase->mPosition)) > 3;
            uint32_t& ticks = farTicks[obj->mID];
            ticks = isFar ? ticks + 1 : 0;
            if (ticks <= longest) continue;
            longest = ticks;
            where = Format("object {0} in tick {1}", obj->mID, match.mTickCount);
        }
    }

    std::set<ptrdiff_t>& kinds;               // of the components that it has seen
    std::map<uint32_t, uint32_t> farTicks{};  // by id
    uint32_t longest = 0;
    std::string where{};
};

TEST(AllKindsWithViews, PlayTheSameAndLeaveNothingBehind) {
    int number = 0;
    std::set<ptrdiff_t> kinds;
    for (Deal& deal : DealAllKinds(1)) {
        ShareEffects(deal.rows);
        SCOPED_TRACE(testing::Message() << "deal " << ++number);
        MatchClient client{.nUserID = number % 2 == 0 ? 1u : 2u, .fFrameTime = 0.05};
        size_t errorsOfTheRules = 0;  // such as a shot without a ball, which a dealt skill may try
        const MatchTrace unseen = [&] {
            const MatchServices services(deal.rows);
            const std::string record = PlayDeal(deal);
            const LogCapture log;
            const size_t before = TRACE::ErrorCount();
            MatchTrace trace = PlayRecord(record, client);
            errorsOfTheRules = TRACE::ErrorCount() - before;
            return trace;
        }();

        ViewStage stage(deal.rows);
        const size_t subscriptions = EventEngine::Instance().SubscriptionCount();
        const size_t errors = TRACE::ErrorCount();
        StrayViewWatch strays{kinds};
        client.afterTick = std::ref(strays);
        EXPECT_EQ(FirstDifference(unseen, client), "");
        EXPECT_EQ(TRACE::ErrorCount() - errors, errorsOfTheRules);
        EXPECT_LT(strays.longest, 90u) << strays.where;
        EXPECT_THAT(stage.InstancesInUse(), testing::IsEmpty());
        stage.scene.Clear();  // the pitch and the pooled models have subscriptions of their own
        stage.scene.FreeDestroyed();
        EXPECT_EQ(EventEngine::Instance().SubscriptionCount(), subscriptions);
    }
    // Every kind of component has been seen. These four numbers are of none.
    for (ptrdiff_t kind = 1; kind < static_cast<ptrdiff_t>(ObjViewComType::Max); ++kind)
        EXPECT_TRUE(kinds.contains(kind) || std::set<ptrdiff_t>({9, 17, 20, 24}).contains(kind)) << kind;
}

}  // namespace
