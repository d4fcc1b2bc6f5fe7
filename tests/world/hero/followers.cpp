/*
 * Checks where a hero's follower stands and walks, and that its behaviour tree is loaded when it
 * is created. The fixture puts a hero in the centre and gives him a dog. ReSetPosition moves the
 * dog to a place near him, while Update sets mFollowPos, the place where Move stops the dog or
 * not, depending on its status. The last test does without the fixture, since its tree has to be
 * in the global tables before the follower is created.
 */
#include "world/hero/followers.h"

#include <gtest/gtest.h>

#include "scheme/play/ai.h"
#include "support/match_bench.h"
#include "world/object/movement.h"

namespace VoWorld {
namespace {

class Dog : public testing::Test {
protected:
    MatchBench match{{.rows = {"Role nID=5 nRadius=500 nFollowRange=1200", "Role nID=101 nRadius=300 nSpeed=5000"}}};
    Obj& hero = match.Hero(1, centre, 5);
    Obj& dog = match.Follower(hero);
    ObjComFollow_Dog& follow = *dog.GetCom<ObjComFollow_Dog>();
};

TEST_F(Dog, StartsRightBehindItsHero) {
    // The distance of 800 is the sum of the radii, 500 + 300, so the two just touch.
    EXPECT_EQ(dog.mComBase->mPosition, (KyVector2{18000 - 800, 11000}));
    EXPECT_EQ(dog.mComCamp->mCamp, hero.mComCamp->mCamp);
    EXPECT_EQ(hero.mComProp->GetFollows(), std::vector<uint32_t>{dog.mID});

    follow.ReSetPosition(true);
    EXPECT_EQ(dog.mComBase->mPosition, (KyVector2{18000, 11000 - 400})) << "beside him";
    follow.ReSetPosition(false);
    EXPECT_EQ(dog.mComBase->mPosition, (KyVector2{18000 - 1800, 11000}));
    EXPECT_EQ(dog.mComBase->mDirection, hero.mComBase->mDirection);
}

TEST_F(Dog, WalksNoFurtherThanItsPlace) {
    const KyVector2 start{10000, 11000};
    const struct {
        EDogStatus status;
        KyVector2 place;
        KyVector2 end;  // of a walk of 10000
    } cases[] = {
        {EDogStatus::Default, centre - KyVector2{1200, 0}, centre - KyVector2{1200, 0}},
        {EDogStatus::Free, centre, {20000, 11000}},
    };
    // The free walk from 10000 to 20000 leads through the hero at 18000, and neither is to be
    // pushed aside.
    hero.mComProp->AddFlag(ObjFlagID::NoRolePush);
    for (const auto& c : cases) {
        dog.mComBase->mPosition = start;
        follow.ChangeState(c.status);
        // Sets mFollowPos for the new status, so it has to come before the walk. 2000 ms at a
        // speed of 5000 lead to 20000, but by default the dog stops at 16800, its hero's follow
        // range of 1200 short of him.
        follow.Update(MatchBench::tickTime);
        EXPECT_EQ(follow.mFollowPos, c.place);
        dog.mComMove->Move(right, 2000);
        EXPECT_EQ(dog.mComBase->mPosition, c.end);
    }
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::ObjDogStatusChange, &hero), 2u);
}

}  // namespace
TEST(Followers, HaveTheirWholeTreeAtOnce) {
    struct Trees : IBTCenter {
        void Create() override {}
        bool HasBT(uint32_t) const override { return true; }
        std::shared_ptr<IBTNode> CreateRootNode(uint32_t, BTNodeType) override { return nullptr; }
        IBTNode* AddNode(IBTNode&, uint32_t, BTNodeType, SBTNodeInit&) override { return nullptr; }
    } trees;
    MatchBench match({.rows = {"Role nID=101 nAIID=5"}});
    SchemeManager& tables = SchemeManager::Instance();
    tables.mBTCenter = &trees;
    const char* tree = R"(<root><Dog name="Dog" type="3"><Child type="3" flag="0"/></Dog></root>)";
    EXPECT_TRUE(tables.LoadText(SchemeID::AI, "Dog", tree, KySchemeType::XML, 5)) << "the root only, as yet";

    const uint32_t skills[SkillType::Max] = {};
    EXPECT_TRUE(match.CreateFollow(101, match.Hero(1, centre), ObjComType::Follow_Dog, 10100, 0, skills, {}, {}, 100));
    EXPECT_EQ(match.mViews.Count(VoEventID::Scp, VoEventType::AILoadDone), 1u);
    // The tables outlive this test and hold a plain pointer to the local trees.
    tables.mBTCenter = nullptr;
}

}  // namespace VoWorld
