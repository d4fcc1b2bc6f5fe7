/*
 * Checks the conditions that decide whether a hero may cast, on small benches of heroes, balls and
 * dogs. The tests about the ball and the dog build one condition at a time and ask it directly.
 * The others write conditions into the row of the hero's skill and go through his skill component,
 * which names the first one that fails by its msg. No test plays a tick: each changes the state by
 * hand and asks again, so the answers must come from the state as it is now.
 */
#include "world/skill/conditions.h"

#include <gtest/gtest.h>

#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/hero/followers.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

// A false answer means either that Init refused the value or that the check failed. Init has to
// come first, since it gives the condition the value that Check compares with.
bool Holds(Obj& hero, SkillConditionType type, const char* value = "True") {
    const auto condition = SkillCondition::Family().NewParam(static_cast<int32_t>(type));
    return condition->Init({{"value", value}}) && condition->Check(hero, SkillType::ActorSkill);
}

TEST(SkillConditions, TellWhoHasTheBall) {
    MatchBench match;
    Obj& hero = match.Hero(1, centre);
    Obj& mate = match.Hero(1, {22000, 11000});
    Obj& enemy = match.Hero(2, {26000, 11000});
    // Gives one sign for each kind in the order self, team, enemy, nobody; "++--" means that the
    // hero has the ball and so his team has it too. Each kind is also asked with the value False,
    // which must give the opposite, even when there is no ball.
    const auto answers = [&hero] {
        std::string kinds;
        for (SkillConditionType type : {SkillConditionType::SelfKeepBall, SkillConditionType::TeamKeepBall,
                                        SkillConditionType::EnemyKeepBall, SkillConditionType::NoneKeepBall}) {
            const bool holds = Holds(hero, type);
            EXPECT_NE(Holds(hero, type, "False"), holds);
            kinds += holds ? "+" : "-";
        }
        return kinds;
    };
    EXPECT_EQ(answers(), "----") << "there is no ball";
    match.Ball({34000, 11000}).mComBall->PickUp(enemy);  // never the nearest
    // This ball is nearer to the hero, so it alone decides: nobody holds it, and the answer is
    // "---+" although the enemy holds the other one.
    Obj& ball = match.Ball({18000, 14000});
    EXPECT_EQ(answers(), "---+");
    ball.mComBall->PickUp(hero);
    EXPECT_EQ(answers(), "++--");
    ball.mComBall->PickUp(mate);
    EXPECT_EQ(answers(), "-+--");
    ball.mComBall->PickUp(enemy);
    EXPECT_EQ(answers(), "--+-");
}

TEST(SkillConditions, LookAfterTheDog) {
    MatchBench match;
    Obj& hero = match.Hero(1, centre);
    // Without a dog the value False doesn't hold either, so these conditions differ from those
    // about the ball, where False is plainly the opposite.
    EXPECT_FALSE(Holds(hero, SkillConditionType::DogStateCheck, "False") ||
                 Holds(hero, SkillConditionType::DogDeathCheck, "False"))
        << "he has none";

    Obj& dog = match.Follower(hero);
    EXPECT_TRUE(Holds(hero, SkillConditionType::DogStateCheck));
    // Free alone makes the condition fail. The flag on the hero then outweighs it, while the
    // status of the dog stays Free.
    dog.GetCom<ObjComFollow_Dog>()->mDogStatus = EDogStatus::Free;
    EXPECT_FALSE(Holds(hero, SkillConditionType::DogStateCheck));
    hero.mComProp->AddFlag(ObjFlagID::DogControl);
    EXPECT_TRUE(Holds(hero, SkillConditionType::DogStateCheck)) << "he steers it";
    EXPECT_FALSE(Holds(hero, SkillConditionType::DogDeathCheck));
    dog.mComProp->AddFlag(ObjFlagID::Dead);
    EXPECT_TRUE(Holds(hero, SkillConditionType::DogDeathCheck));
}

// Why the hero may not cast his skill. Empty when he may.
std::string Refusal(const Obj& hero) {
    std::string key;
    const bool isAllowed = hero.mComSkill->SkillConditionCheck(SkillType::ActorSkill, key);
    // The key is how callers learn the reason, so a refusal without a key, or a key in spite of a
    // yes, is an error.
    EXPECT_EQ(isAllowed, key.empty());
    return key;
}

// At full health the first condition passes, so the second one answers with "slow". Once the speed
// index is 2, only the hit points can stop him, and at 50 percent they do: the share has to be
// above the percent in the row.
TEST(SkillConditions, TheFirstThatFailsTellsWhy) {
    MatchBench match({.rows = {"Skill nID=1100 mSkillConditionParamList="
                               "[type:6;percent:50;value:True;msg:weak][type:9;value:2;msg:slow]"}});
    Obj& hero = match.Hero(1, centre);
    EXPECT_EQ(Refusal(hero), "slow");
    hero.mComProp->Set(ObjPropID::MoveSpeedIndex, 2);
    EXPECT_EQ(Refusal(hero), "");
    hero.mComProp->Add(ObjPropID::HP, -hero.mComProp->Get(ObjPropID::MaxHP) / 2);
    EXPECT_EQ(Refusal(hero), "weak") << "just half isn't enough";
}

// Condition type 5 searches with the skill's own block of type 2, here with a range of 3000. An
// enemy 3500 away still counts as in reach and one 6000 away doesn't, unless scanrange widens the
// search. With range2:2500 an enemy 2000 away isn't found, though he is well within the range.
TEST(SkillConditions, TellWhetherTheSkillFindsAnybody) {
    const struct {
        const char* range;
        KyVector2 enemy;
        bool isFound;
    } cases[] = {
        {"scan:1", {3500, 0}, true},
        {"scan:1", {6000, 0}, false},
        {"scan:1;rtype:5;scanrange:6000", {6000, 0}, true},
        {"scan:5;angle:1000", {-2000, 0}, true},  // he may still turn
        {"scan:7;range2:2500", {2000, 0}, false},
        {"scan:3", {2000, 0}, false},  // only balls
        {"scan:6", {2000, 0}, false},
    };
    for (const auto& c : cases) {
        MatchBench match({.rows = {std::string("Skill nID=1100 mSkillConditionParamList=[type:5;value:True;msg:nobody] "
                                               "mSkillParamList=[type:2;range:3000;aiRange:0;targetType:1;") +
                                   c.range + "]"}});
        const Obj& hero = match.Hero(1, centre);
        // The enemy in the table is an offset from the hero, who stands on the centre spot.
        match.Hero(2, centre + c.enemy);
        EXPECT_EQ(Refusal(hero).empty(), c.isFound) << c.range;
    }
}

}  // namespace
}  // namespace VoWorld
