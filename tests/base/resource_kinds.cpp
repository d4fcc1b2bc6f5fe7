/*
 * Looks up ID ranges and folders by resource kind, and checks the answers for a kind that has
 * none.
 */
#include "base/resource_kinds.h"

#include <gtest/gtest.h>

using namespace VoBase;

TEST(ResourceKinds, HaveTheirIdsAndFolders) {
    uint32_t min = 1;
    uint32_t max = 1;
    G::GET_RES_ID_RANGE(KyResType::HeroSkillIcon, min, max);
    EXPECT_EQ(min, 130000u);
    EXPECT_EQ(max, 139999u);
    EXPECT_STREQ(G::GET_RES_PATH_EXTEND(KyResType::UIFX), "ddab/ui_fx");

    // Both still hold the range from above, so the zeros prove that they are overwritten.
    G::GET_RES_ID_RANGE(KyResType::Max, min, max);
    EXPECT_EQ(min, 0u);
    EXPECT_EQ(max, 0u);
    EXPECT_EQ(G::GET_RES_PATH_EXTEND(KyResType::Max), nullptr);
}
