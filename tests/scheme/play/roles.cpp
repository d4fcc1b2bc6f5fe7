/*
 * Checks the tables about heroes: the roles themselves, the skill levels a hero's level allows,
 * the skill behind each level and the skill tree. HeroRow builds a role row from a few numbered
 * cells, while the shorter tables are written out in full. Numbers out of range are limited and
 * the load goes on, but text that can't be read makes the load fail with a message naming row and
 * column.
 */
#include "scheme/play/roles.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"

namespace VoScheme {
namespace {

using testing::AllOf;
using testing::ElementsAre;
using testing::Field;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Pointee;

// Cell 24 withholds hero 2, who is then missing from GetAll(false) but still found by Get. The ids
// 5, 2, 3 are out of order on purpose: the list follows the file and isn't sorted.
TEST(Roles, AreListedInOrderWithOrWithoutTheWithheldOnes) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Role, HeroRow({{0, "5"}, {10, "3-4"}, {26, "7;8"}}) +
                                                    HeroRow({{0, "2"}, {24, "True"}}) + HeroRow({{0, "3"}})))
        << tables.Failure();
    const auto withID = [](uint32_t id) { return Pointee(Field(&SScpRole::nID, id)); };
    const SchemeRole& roles = Scp<SchemeRole>();
    EXPECT_THAT(roles.GetAll(true), ElementsAre(withID(5), withID(2), withID(3)));
    EXPECT_THAT(roles.GetAll(false), ElementsAre(withID(5), withID(3)));
    ASSERT_TRUE(roles.Get(5) && roles.Get(2));
    // The two lists use different separators, "3-4" here and "7;8" for the buffs.
    EXPECT_THAT(roles.Get(5)->nAIID, ElementsAre(3, 4));
    EXPECT_THAT(roles.Get(5)->nBornBuffID, ElementsAre(7, 8));
    EXPECT_EQ(roles.Get(5)->v3HeroMainRotation, (Vector3{0, 180, 0}));
    EXPECT_THAT(roles.Get(2)->nAIID, IsEmpty());
}

// The load succeeds with each of these numbers pulled to the nearest limit. 1000001 is just one
// too many, and the negative cell has a lower limit of its own, -1000.
TEST(Roles, AreHeldToWhatAMatchCanBear) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::Role, HeroRow({{0, "1"},
                                                         {5, "2000000000"},
                                                         {7, "2000000000"},
                                                         {17, "1000001"},
                                                         {18, "4294960000"},
                                                         {58, "-2000000"},
                                                         {60, "99999"}})))
        << tables.Failure();
    const SScpRole& role = *Scp<SchemeRole>().Get(1);
    EXPECT_EQ(role.nRadius, 10'000u);
    EXPECT_EQ(role.nSpeed, 1'000'000u);
    EXPECT_EQ(role.nShootSpeed, 1'000'000u);
    // 4294960000 fits an unsigned field of 32 bits but would turn into -7296 in a signed one.
    EXPECT_EQ(role.nShootA, 1'000'000u) << "as a signed number it would speed the shot up without end";
    EXPECT_EQ(role.nHoldSpeedSub, -1000) << "he would get faster and faster with the ball";
    EXPECT_EQ(role.nHoldSpeedSubMax, 1000);
}

TEST(Roles, RefuseWhatCantBeRead) {
    const struct {
        // Counted from 0, while the message counts from 1, so cell 10 is reported as column 11.
        int column;
        const char* text;
        const char* name;
    } cases[] = {{10, "3-x", "column 11"}, {76, "0;0;0", "column 77"}};
    for (const auto& c : cases) {
        LoadedTables tables;
        EXPECT_FALSE(tables.LoadRows(SchemeID::Role, HeroRow({{0, "1"}, {c.column, c.text}}))) << c.name;
        EXPECT_THAT(tables.Failure(), AllOf(HasSubstr("Role, line 5"), HasSubstr(c.name)));
    }
}

// The highest level comes first, so GetMaxHeroLevel can't simply take the last row. Attack,
// ActorSkill, Ultimate and Passive have the columns 5, 4, 3 and 2; Shoot has none and gets 1, as
// does a level without a row.
TEST(HeroSkillLevels, LimitEachSlotByTheLevelOfTheHero) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::HeroSkillLevel, "30,5,4,3,2\n1,1,1,1,1\n"));
    const SchemeHeroSkillLevel& levels = Scp<SchemeHeroSkillLevel>();
    EXPECT_EQ(levels.GetMaxHeroLevel(), 30);
    EXPECT_EQ(levels.GetSkillLevel(SkillType::Attack, 30), 5u);
    EXPECT_EQ(levels.GetSkillLevel(SkillType::ActorSkill, 30), 4u);
    EXPECT_EQ(levels.GetSkillLevel(SkillType::Ultimate, 30), 3u);
    EXPECT_EQ(levels.GetSkillLevel(SkillType::Shoot, 30), 1u);
    EXPECT_EQ(levels.GetSkillLevel(SkillType::Passive, 30), 2u);
    EXPECT_EQ(levels.GetSkillLevel(SkillType::Attack, 31), 1u) << "no such level";
}

// Rows 2 and 3 agree in all that the lookup asks for, and the earlier one wins, so the skill is
// 2101 and not 2199. The two lookups that find nothing differ from the good one in a single
// argument each.
TEST(SkillLevels, TheFirstRowOfTheFileCounts) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::SkillLevel,
                                "1,,2,1,0,2100,1,,0,,,,,\n2,,2,1,0,2101,2,,0,,,,,\n3,,2,1,0,2199,2,,0,,,,,a;b\n"));
    const SScpSkillLevel* row = Scp<SchemeSkillLevel>().Get(2, SkillType::ActorSkill, 0, 2);
    ASSERT_TRUE(row);
    EXPECT_EQ(row->nSkillID, 2101u);
    EXPECT_EQ(Scp<SchemeSkillLevel>().Get(2, SkillType::Attack, 0, 2), nullptr);
    EXPECT_EQ(Scp<SchemeSkillLevel>().Get(2, SkillType::ActorSkill, 1, 2), nullptr);
}

// A skill takes three numbers, type first and level last, and "|" separates skills. "1;0" in the
// second row lacks its level, so the load fails there, but row 11, read before it, can still be
// looked up.
TEST(SkillTree, RefusesHalfASkill) {
    LoadedTables tables;
    EXPECT_FALSE(tables.LoadRows(SchemeID::SkillUnLock, "11,,1,1;0;2|2;0;2,,0,0,,,,\n12,,1,1;0;3,1;0,0,0,,,,\n"));
    EXPECT_THAT(tables.Failure(), AllOf(HasSubstr("SkillUnLock, line 6, column 5"), HasSubstr("1;0")));
    const SScpSkillUnLock* node = Scp<SchemeSkillUnLock>().Get(11);
    ASSERT_TRUE(node);
    ASSERT_EQ(node->UnLockSkill.size(), 2u);
    EXPECT_EQ(node->UnLockSkill[1].nSkillType, SkillType::Ultimate);
    EXPECT_EQ(node->UnLockSkill[1].nSkillLevel, 2);
}

}  // namespace
}  // namespace VoScheme
