#include <gmock/gmock.h>

#include "support/dealt_match.h"
#include "support/recorded_match.h"
#include "support/view/view_stage.h"

namespace {

using namespace VoView;

TEST(AllKindsWithViews, PlayTheSameAndLeaveNothingBehind) {
    int number = 0;
    for (const Deal& deal : DealAllKinds(1)) {
        SCOPED_TRACE(testing::Message() << "deal " << ++number);
        const MatchClient client{.nUserID = number % 2 == 0 ? 1u : 2u, .fFrameTime = 0.05};
        const MatchTrace unseen = [&] {
            const MatchServices services(deal.rows);
            return PlayRecord(PlayDeal(deal), client);
        }();

        ViewStage stage(deal.rows);
        const size_t subscriptions = EventEngine::Instance().SubscriptionCount();
        EXPECT_EQ(FirstDifference(unseen, client), "");
        EXPECT_THAT(stage.InstancesInUse(), testing::IsEmpty());
        EXPECT_EQ(stage.log.Text().find("Exception"), std::string::npos);
        stage.scene.Clear();  // the pitch has subscriptions of its own
        EXPECT_EQ(EventEngine::Instance().SubscriptionCount(), subscriptions);
    }
}

}  // namespace
