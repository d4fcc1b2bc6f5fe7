/*
 * Executes the range step by itself in a small match and checks whom it puts into
 * mCast.mTargetList, in which order, and where the hero faces afterwards. A second test changes
 * the range after the skill has started, then resets the skill's ids, and looks at the list after
 * each.
 */
#include "world/skill/steps/range.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>

#include "support/match_bench.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

TEST(SkillRange, FindsTargetsAndTurnsToThem) {
    // He starts facing right and aims up, so facing shows what turned him. Angles are in
    // thousandths of a degree: 60000 leaves 30 degrees to either side of the aim, where b is
    // alone. The ring begins at range2, and 3001 shuts out those who stand at 3000.
    const struct {
        const char* what;
        const char* range;
        const char* turns;  // 1: where it is aimed, 2: to the first target
        std::string found;  // of the enemies ahead (a), above (b) and behind (c), all 3000 away, and of the ball (d)
        KyVector2 facing;
    } cases[] = {
        {"circle", "scan:1", "0", "abc", right},
        {"circle, one target", "scan:1;count:1", "2", "a", right},
        {"circle with a range of its own", "scan:1;rtype:5;scanrange:1000", "2", "", right},
        {"rectangle along the aim", "scan:2;width:1000", "2", "b", up},
        {"sector along the aim", "scan:5;angle:60000", "1", "b", up},
        {"ring", "scan:7;range2:3001", "1", "", up},
        {"ball", "scan:3", "2", "d", down},
        {"nobody", "scan:0", "1", "", up},
    };
    for (const auto& c : cases) {
        MatchBench match({.rows = {std::string("Skill nID=1000 mOrderList=2 nEnemyRota=") + c.turns +
                                   " mSkillParamList=[type:2;range:3000;aiRange:0;targetType:1;" + c.range + "]"}});
        Obj& hero = match.Hero(1, centre);
        const Obj* others[] = {&match.Hero(2, centre + KyVector2{3000, 0}), &match.Hero(2, centre + KyVector2{0, 3000}),
                               &match.Hero(2, centre - KyVector2{3000, 0}), &match.Ball(centre - KyVector2{0, 3000})};
        ObjComSkill& skill = *hero.mComSkill;
        skill.OnSkillStart(SkillType::Attack);
        EXPECT_EQ(SkillComRange().Execute(skill, {.dir = up}), SkillComResult::OK);

        std::string found;
        // The position in others gives the letter, so the string checks the order of the targets
        // as well.
        for (const Obj* target : skill.mCast.mTargetList)
            found += static_cast<char>('a' + (std::ranges::find(others, target) - others));
        EXPECT_EQ(found, c.found) << c.what;
        EXPECT_EQ(hero.mComBase->mDirection, c.facing) << c.what;
    }
}

}  // namespace
TEST(SkillRange, GrowsWithABuffThatComesDuringTheCast) {
    MatchBench match({.rows = {"Skill nID=1000 mOrderList=2 mSkillParamList=[type:2;range:1000;aiRange:0;scan:1]"}});
    Obj& hero = match.Hero(1, centre);
    match.Hero(2, centre + KyVector2{5000, 0});
    ObjComSkill& skill = *hero.mComSkill;
    skill.OnSkillStart(SkillType::Attack);
    // 1000 + 4000 just reaches the enemy at 5000. Since the buff comes after the start, the step
    // has to count it in when it runs.
    hero.mComProp->AddSkillRange(SkillType::Attack, 4000);
    SkillComRange().Execute(skill, {.dir = right});
    EXPECT_EQ(skill.mCast.mTargetList.size(), 1u);

    skill.ResetSkillIDs(false, std::array{1000u});
    SkillComRange().Execute(skill, {.dir = right});
    EXPECT_EQ(skill.mCast.mTargetList.size(), 1u) << "a new skill in its place has a range of its own";
}

}  // namespace VoWorld
