/*
 * Checks which heroes a buff reaches when it hands other buffs on to those around its owner, and
 * that such a chain stays bounded. The first test places mates and enemies at rising distances and
 * collects the ids of those who hold the buffs that were passed on. The second lets a buff pass on
 * itself.
 */
#include "world/buff/effects/spreading_buffs.h"

#include <gtest/gtest.h>

#include "support/buffed_hero.h"

namespace VoWorld {
namespace {

TEST(SpreadingBuff, ReachesThoseWhomItsRowMeans) {
    // The hero is 1 and his mate 2. The enemies 3 to 6 stand ever further away, the last one out of range.
    const struct {
        const char* params;
        std::vector<uint32_t> reached;
    } cases[] = {
        {"targetType:0", {2, 3, 4, 5}},
        {"targetType:1;includeCreator:True", {3, 4, 5}},
        {"targetType:1;maxCount:2", {3, 4}},
        {"targetType:2", {2}},
        {"targetType:2;includeCreator:True", {1, 2}},
        {"targetType:3", {1, 2}},
    };
    for (const auto& c : cases) {
        BuffedHero match(
            {std::string("Buff nID=900 nType=36 nExeType=1 Params=range:4000;buffs:901-899-902;") + c.params,
             "Buff nID=901 nExeType=3", "Buff nID=902 nExeType=3"});
        match.Hero(camp1, centre - KyVector2(2000, 0));
        for (const int32_t x : {2000, 3500, 5000, 6500})
            match.Hero(camp2, centre + KyVector2(x, 0));
        // The creator is 6, yet the buffs passed on must name the hero, who holds the spreading
        // buff, as theirs.
        match.hero.mComBuff->AddNew(900, 6);
        match.Tick();
        std::vector<uint32_t> reached;
        for (const Obj* hero : *match.mObjManager) {
            // 899 has no row. It must be skipped without keeping 902 from being given.
            if (BuffsOf(*hero) != std::vector<uint32_t>{901, 902}) continue;
            reached.push_back(hero->mID);
            EXPECT_EQ(hero->mComBuff->m_BuffList[0]->mCreatorID, match.hero.mID);
        }
        EXPECT_EQ(reached, c.reached) << c.params;
    }
}

TEST(SpreadingBuff, ThatGivesItselfStaysWithinTheLimit) {
    // Each 900 gives its owner two more, so their number grows until the limit stops it. The lower
    // bound shows that the chain hasn't just died out.
    BuffedHero match({"Buff nID=900 nType=36 nExeType=1 Params=range:0;targetType:3;buffs:900-900"});
    match.Give(900);
    match.Tick(12);
    EXPECT_GT(BuffsOf(match.hero).size(), ObjComBuff::maxBuffCount / 2);
    EXPECT_LE(BuffsOf(match.hero).size(), ObjComBuff::maxBuffCount);
}

}  // namespace
}  // namespace VoWorld
