// Which effects a skin shows.

#include "world/hero/skin.h"

#include <gtest/gtest.h>

#include "base/settings.h"
#include "support/match_bench.h"

namespace VoWorld {
namespace {

TEST(Skin, HasItsOwnEffectsForEachSideAndQuality) {
    MatchBench match({.rows = {"SkinResInfo nID=90001 nHeroID=1 nSkinID=100 nInfoID=9001 nFXID=1 nEFXID=2 nLowFXID=3 "
                               "nLowEFXID=0"}});
    Obj& hero = match.Hero(1, {});
    const ObjComSkin& skin = *hero.mComSkin;
    // The hero is in camp 1 and the player in camp 2, so without the second argument the hero
    // shows the effect for an enemy, 2.
    match.mLocal.mLocalCamp = camp2;
    EXPECT_EQ(skin.GetFXID(9001, true), 1u);
    EXPECT_EQ(skin.GetFXID(9001), 2u);
    EXPECT_EQ(skin.GetFXID(0), 0u);
    EXPECT_EQ(skin.GetFXID(9999), 0u);
    GlobalConfig::Instance().FXQualityGood = false;
    EXPECT_EQ(skin.GetFXID(9001, true), 3u);
    EXPECT_EQ(skin.GetFXID(9001, false), 2u) << "no effect of low quality";
    // The config is global, and the low quality would last into the tests that follow.
    GlobalConfig::Instance().Release();
}

TEST(Skin, ShowsTheRewardOnTheGoalThatEarnsIt) {
    MatchBench match;
    match.mLocal.mLocalCamp = camp1;
    match.mLocal.m_nItemID = 7001;
    match.mLocal.m_nScore = 3;
    match.Client().nCombatBoxOnGoalFXDic[7001] = 60070;
    const auto shown = [&](uint32_t camp) {
        uint32_t fx = 0;
        uint32_t audio = 0;
        match.Hero(camp, {}).mComSkin->GetInDoorFXID(fx, audio);
        return fx;
    };
    // Neither the three goals in all nor the enemy's two count. At {2, 0} the next goal is the
    // third of the player's own side, the m_nScore that earns the effect.
    match.mStatisticsCenter->mScore = {1, 2};
    EXPECT_NE(shown(camp1), 60070u);
    EXPECT_NE(shown(camp2), 60070u);
    match.mStatisticsCenter->mScore = {2, 0};
    EXPECT_EQ(shown(camp1), 60070u);
}

}  // namespace
}  // namespace VoWorld
