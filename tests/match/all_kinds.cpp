// The match of all kinds on each player's own client. tests/digest/all_kinds.cpp sees to it that every kind runs in it.
// To search for faults with other deals and inputs, add --gtest_random_seed=N.

#include <gtest/gtest.h>

#include <algorithm>

#include "base/settings.h"
#include "support/dealt_match.h"
#include "support/match_services.h"
#include "support/recorded_match.h"

namespace VoWorld {
namespace {

TEST(AllKinds, AreTheSameOnEveryPlayersClient) {
    bool& isGood = GlobalConfig::Instance().FXQualityGood;
    int number = 0;
    for (const Deal& deal : DealAllKinds(std::max(GTEST_FLAG_GET(random_seed), 1))) {
        SCOPED_TRACE(testing::Message() << "deal " << ++number);
        const MatchServices services(deal.rows);
        const MatchTrace first = PlayRecord(PlayDeal(deal), {.nUserID = 1});
        // The users 1, 3 and 5 are at home, so each side has both qualities.
        for (uint32_t nUserID = 2; nUserID <= 6; ++nUserID) {
            isGood = nUserID == 2;
            EXPECT_EQ(FirstDifference(first, {.nUserID = nUserID}, [&isGood] { isGood = true; }), "") << nUserID;
        }
        isGood = true;
    }
}

}  // namespace
}  // namespace VoWorld
