/*
 * Checks a hero's skill component: the energy and cooldowns that Update moves on, the skills that
 * ResetSkillIDs lends and takes back, and the aim that GetSkillUIDir suggests. The first tests
 * call the component directly and pass it the time in milliseconds. AimTest turns a suggested
 * direction and distance into a place on the field, so that its cases can compare places. The last
 * test draws the random spread of a shot.
 */
#include "world/skill/skill_component.h"

#include <gtest/gtest.h>

#include "scheme/play/skills.h"
#include "support/match_bench.h"

namespace VoWorld {
namespace {

TEST(HeroSkills, EnergyComesOnceASecond) {
    MatchBench match({.rows = {"Skill nID=1200 nCoolTime=50"}});
    Obj& hero = match.Hero(1, centre);
    ObjComSkill& skill = *hero.mComSkill;
    EXPECT_FALSE(skill.mCooldown.GetCD(1200)) << "an ultimate needs energy, no time";
    // 600 is short of a second; 1200 passes it and pays the 50 from the row's nCoolTime. If the
    // 200 left over were kept, the 800 that follow would fill another second and make it 100.
    skill.Update(600);
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::Energy), 0);
    skill.Update(600);
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::Energy), 50);
    skill.Update(800);
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::Energy), 50) << "what was left of the second is dropped";
}

TEST(HeroSkills, ALentSkillTakesTheCooldownAlong) {
    MatchBench match({.rows = {"Skill nID=2100 mSkillParamList=[type:2;aiRange:1;range:10000]"}});
    ObjComSkill& skill = *match.Hero(1, centre).mComSkill;
    constexpr uint32_t lent[] = {0, 2100, 0, 0, 0};
    skill.Update(5000);
    // Uses up turn 0, so that the 0 expected below proves that lending starts the animations
    // afresh.
    skill.NextAnimIndex(SkillType::ActorSkill, 3);

    // The place in the array is the skill's type, so 2100 goes in for ActorSkill. It starts with
    // the 5000 that have already passed, and the range shown for this type becomes its own.
    skill.ResetSkillIDs(false, lent);
    EXPECT_EQ(skill.GetSScpSkill(SkillType::ActorSkill)->nID, 2100);
    EXPECT_EQ(skill.mCooldown.GetCD(2100)->nTimePass, 5000);
    EXPECT_EQ(skill.mOwner->mComProp->mSkillRangeInfo[SkillType::ActorSkill]->nNormalRange, 10000);
    EXPECT_EQ(skill.NextAnimIndex(SkillType::ActorSkill, 3), 0);

    skill.Update(3000);
    // The same array with true gives him his own skill back. 5000 before the loan and 3000 during
    // it make the 8000 below.
    skill.ResetSkillIDs(true, lent);
    EXPECT_EQ(skill.GetSScpSkill(SkillType::ActorSkill)->nID, 1100);
    EXPECT_EQ(skill.mCooldown.GetCD(1100)->nTimePass, 8000) << "his own went on by itself";

    constexpr uint32_t unknown[] = {9999, 0, 0, 0, 0};
    // An id that the table doesn't have leaves the skill in place as it was.
    skill.ResetSkillIDs(false, unknown);
    EXPECT_EQ(skill.GetSScpSkill(SkillType::Attack)->nID, 1000);
}

TEST(HeroSkills, TakingBackWhatHeNeverHadLeavesNothing) {
    MatchBench match({.rows = {"Role nID=1 nActorSkillID=0"}});
    ObjComSkill& skill = *match.Hero(1, centre).mComSkill;
    // This role's own id for the type is 0. Once the loan is over there must be neither a skill
    // nor a cooldown entered under 0, and a start has to be refused.
    constexpr uint32_t lent[] = {0, 2100, 0, 0, 0};
    skill.ResetSkillIDs(false, lent);
    EXPECT_TRUE(skill.OnSkillStart(SkillType::ActorSkill));
    skill.ResetSkillIDs(true, lent);
    EXPECT_FALSE(skill.GetSScpSkill(SkillType::ActorSkill));
    EXPECT_FALSE(skill.mCooldown.GetCD(0));
    EXPECT_FALSE(skill.OnSkillStart(SkillType::ActorSkill));
}

TEST(HeroSkills, AnimationsTakeTurns) {
    MatchBench match;
    ObjComSkill& skill = *match.Hero(1, centre).mComSkill;
    for (const uint8_t turn : {0, 1, 2, 0, 1})
        EXPECT_EQ(skill.NextAnimIndex(SkillType::Attack, 3), turn);
}

struct AimTest : ::testing::Test {
    // Where the skill of that type would go from here.
    KyVector2 Aim(SkillType type) {
        // With true the target is chosen afresh; with false an earlier one is held on to while it
        // still fits.
        const SkillAim aim = hero.mComSkill->GetSkillUIDir(type, true);
        return hero.mComBase->mPosition + aim.dir * aim.distance;
    }
    void ExpectAim(SkillType type, KyVector2 place) {
        const KyVector2 aim = Aim(type);
        // Directions are whole numbers with a length of 1000, so rounding moves a distant place:
        // one unit sideways makes 6 at a distance of 6000.
        EXPECT_LT(G::Distance(aim, place), 30) << aim.x << ", " << aim.z;
    }

    // His attack reaches 1000 ahead of him.
    MatchBench match{
        {.rows = {"Skill nID=1000 "
                  "mSkillParamList=[type:2;rtype:3;range:1000;aiRange:900;scan:5;targetType:1;angle:120000]"}}};
    Obj& hero = match.Hero(1, centre);
};

TEST_F(AimTest, AnAttackPrefersWhoHasTheBall) {
    ExpectAim(SkillType::Attack, centre + KyVector2{1000, 0});
    Obj& near = match.Hero(2, centre + KyVector2{0, 1200});
    Obj& far = match.Hero(2, centre + KyVector2{0, -1500});
    // With a target the distance is the way to him, 1200 here and 1500 below, and not the range of
    // 1000. The ball outweighs being 300 nearer.
    ExpectAim(SkillType::Attack, near.mComBase->mPosition);
    far.mComProp->SetHaveBallFlag(true);
    ExpectAim(SkillType::Attack, far.mComBase->mPosition);
}

TEST_F(AimTest, ATargetIsKeptWhileItIsInRange) {
    Obj& first = match.Hero(2, centre + KyVector2{0, 1200});
    // Called for its effect: it makes the first enemy the target that the calls with false start
    // from.
    Aim(SkillType::Attack);
    Obj& nearer = match.Hero(2, centre + KyVector2{1100, 0});
    // A small x means that the aim still points up at the first, though the other stands 100
    // nearer.
    EXPECT_LT(hero.mComSkill->GetSkillUIDir(SkillType::Attack, false).dir.x, 100);
    first.mComBase->mPosition = {30000, 11000};
    EXPECT_GT(hero.mComSkill->GetSkillUIDir(SkillType::Attack, false).dir.x, 900);
    // The first is out of range and the other is now ruled out by his flags, so the distance falls
    // back to the plain range of 1000, as with nobody there.
    nearer.mComProp->AddFlag(ObjFlagID::Dead);
    nearer.mComProp->AddFlag(ObjFlagID::Weak);
    EXPECT_EQ(hero.mComSkill->GetSkillUIDir(SkillType::Attack, false).distance, 1000);
}

TEST_F(AimTest, AShotGoesAtTheGoalAPassToWhoIsAhead) {
    match.Goals();
    Obj& ahead = match.Hero(1, centre + KyVector2{6000, 1000});
    // Nearer than the other mate, but beside the hero and not ahead of him, so the pass must not
    // go here.
    match.Hero(1, centre + KyVector2{0, 2000});
    ExpectAim(SkillType::Shoot, ahead.mComBase->mPosition);
    hero.mComBase->mPosition = {30000, 11000};
    const int32_t range = hero.mComProp->mSkillRangeInfo[SkillType::Shoot]->nNormalRange;
    // A facing of (990, 140) is taken as it is, without being bent to the middle. (-1000, 0)
    // points away from the goal and comes out turned round, as (1000, 0).
    for (const KyVector2 facing : {KyVector2{990, 140}, KyVector2{-1000, 0}}) {
        hero.mComBase->mDirection = facing;
        ExpectAim(SkillType::Shoot, hero.mComBase->mPosition + (facing.x > 0 ? facing : facing.back()) * range);
    }
}

TEST_F(AimTest, APassLeadsWhoRunsAwayTwiceAsFar) {
    match.Client().nShootOffset = 1000;
    Obj& mate = match.Hero(1, centre + KyVector2{0, 6000});
    // Puts the mate back first, so that both runs start from the same place and differ in
    // direction alone.
    const auto lead = [&](KyVector2 dir) {
        mate.mComBase->mPosition = centre + KyVector2{0, 6000};
        match.Walk(mate, dir);
        match.Tick(3);
        return std::abs(Aim(SkillType::Shoot).z - mate.mComBase->mPosition.z);
    };
    const int32_t away = lead(up);
    EXPECT_GT(away, 1000);
    EXPECT_NEAR(away, 2 * lead(down), 200);
}

TEST(SkillSpread, TurnsTheAimByChance) {
    MatchBench match(
        {.rows = {"Skill nID=1300 mSkillParamList=[type:2;aiRange:1;angle:1000]", "Skill nID=1000 mSkillParamList="}});
    // An angle of 1000 over this length of 10000 allows a tenth to either side. Hence the bounds
    // below: z up to 0.1 with a little room for rounding, and x no less than about 0.995.
    match.Client().nShootBallBaseLength = 10000;
    ObjComSkill& skill = *match.Hero(1, centre).mComSkill;
    constexpr Vector3 ahead{1, 0, 0};
    bool isLeft = false;
    bool isRight = false;
    for (int i = 0; i < 20; ++i) {
        const Vector3 dir = skill.GetRandomSectorSkillDir(SkillType::Shoot, ahead, false);
        EXPECT_LE(std::abs(dir.z), 0.101f);
        EXPECT_GT(dir.x, 0.99f);
        isLeft |= dir.z > 0.01f;
        isRight |= dir.z < -0.01f;
    }
    EXPECT_TRUE(isLeft && isRight);

    const uint64_t digest = match.StateSum();
    skill.GetRandomSectorSkillDir(SkillType::Shoot, ahead, true);
    EXPECT_EQ(match.StateSum(), digest) << "what is only shown doesn't touch the match";
    EXPECT_EQ(skill.GetRandomSectorSkillDir(SkillType::Attack, ahead, false), Vector3{}) << "no settings of a range";
}

}  // namespace
}  // namespace VoWorld
