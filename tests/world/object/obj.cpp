/*
 * Checks how an object stores and finds its components, and how the base component turns a yaw
 * into a direction and tells the view. Lookup goes by the kind and also by the actual type, so a
 * derived component shares its parent's slot without being mistaken for it.
 */
#include "world/object/obj.h"

#include <gtest/gtest.h>

#include "support/match_bench.h"
#include "world/hero/followers.h"
#include "world/object/movement.h"

namespace VoWorld {
namespace {

TEST(Objects, AVariantIsStoredUnderTheKindThatItStandsFor) {
    MatchBench match;
    Obj& dog = match.Follower(match.Hero(1, {}, 5));
    EXPECT_EQ(dog.GetCom(ObjComType::DogMove), nullptr);
    ASSERT_TRUE(dog.GetCom(ObjComType::Move));
    EXPECT_EQ(dog.GetCom<ObjComMove>(), dog.mComMove);
    EXPECT_EQ(dog.GetCom<ObjComDogMove>(), dog.mComMove);
    EXPECT_EQ(dog.mParentObj->GetCom<ObjComDogMove>(), nullptr) << "a hero's move is no dog's";
    struct Unlisted : ObjComMove {};
    EXPECT_EQ(dog.GetCom<Unlisted>(), nullptr) << "it only inherits the kind";
}

// This can only turn false if AddCom rejects a wrong record in its declaration; an error inside
// its body would break the build instead.
template <class Com, class Record>
concept IsMadeFrom = requires(Obj& obj, const Record& record) { obj.AddCom<Com>(record); };
static_assert(IsMadeFrom<ObjComCamp, SObjComCampInit> && !IsMadeFrom<ObjComBase, SObjComCampInit>);

TEST(Objects, AComponentThatRefusesItsRecordIsNotAdded) {
    MatchBench match;
    Obj& hero = match.Hero(1, {});
    // No object has the id 99, so there is nobody to follow.
    EXPECT_FALSE(hero.AddCom<ObjComFollow>({.nCreatorID = 99}));
    EXPECT_EQ(hero.GetCom<ObjComFollow>(), nullptr);
}

TEST(Objects, FaceAYawInThousandthsOfADegree) {
    MatchBench match;
    ObjComBase& base = *match.Hero(1, {}).mComBase;
    const struct {
        int32_t yaw;
        KyVector2 direction;
        int32_t angle;
    } cases[] = {
        {0, up, 0},
        {90000, right, 90000},
        {180000, down, 180000},
        {270000, left, 270000},
        {-90000, left, 270000},
        {360000, up, 0},
        {30000, {500, 867}, 29973},
    };
    // Yaw 0 is up and grows clockwise, and the angle comes back within one turn. Directions hold
    // whole numbers at a length of about 1000, so 30000 is stored as {500, 867} and reads back as
    // 29973.
    for (const auto& c : cases) {
        base.SetPosition({5000, 6000}, c.yaw);
        EXPECT_EQ(base.mDirection, c.direction) << c.yaw;
        EXPECT_EQ(base.mAngle(), c.angle) << c.yaw;
    }
    match.Tick();
    const auto* command =
        match.mViews.Last<ObjCommandPosition>(VoEventID::ObjView, VoEventType::ObjSetPos, base.mOwner);
    ASSERT_TRUE(command);
    // The view counts in thousands of the world's units and has its height in the middle, so y
    // becomes z.
    EXPECT_EQ(command->mPos, Vector3(5, 0, 6));
}

}  // namespace
}  // namespace VoWorld
