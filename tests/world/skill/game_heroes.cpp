#include <gtest/gtest.h>

#include <algorithm>

#include "scheme/play/skills.h"
#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/creator.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/give_buffs.h"

namespace VoWorld {
namespace {

// From the press of the button to the hit, with the tables as they are.
TEST(GameHeroes, SkillsDoWhatTheirRowsSay) {
    for (uint32_t nRoleID = 1; nRoleID <= 6; ++nRoleID) {
        for (SkillType type : {SkillType::Attack, SkillType::ActorSkill, SkillType::Ultimate}) {
            MatchBench match;
            Obj& hero = match.Hero(1, centre, nRoleID);
            const Obj& enemy = match.Hero(2, {19800, 11000});
            const ObjComSkill& skills = *hero.mComSkill;
            const SScpSkill& skill = *skills.GetSScpSkill(type);
            SCOPED_TRACE(skill.nID);
            hero.mComSkill->ReduceCD(type, skill.nCoolTime);
            hero.mComProp->Set(ObjPropID::Energy, hero.mComProp->Get(ObjPropID::MaxEnergy));
            match.Tick();

            match.Cast(hero, type, right, 1800);
            match.Tick();
            EXPECT_TRUE(skill.bIsEnergy ? !hero.mComProp->IsEnergyFull() : !skills.mCooldown.IsCooldown(skill.nID));
            match.Tick(10);
            EXPECT_FALSE(IsCasting(hero));
            const bool hurts = skill.GetParam(SkillComType::Damage) || skill.GetParam(SkillComType::BulletDamage);
            EXPECT_EQ(enemy.mComProp->GetHPPercent() < 100, hurts);
            EXPECT_EQ(hero.mComBuff->nBuffCount() > 0, skill.GetParam(SkillComType::Buff) != nullptr);
            for (const auto* block : skill.GetAllParam<SkillComParam_BulletBuff>()) {
                const uint32_t nBuffID = block->nBuffID;
                const bool lasts = Scp<SchemeBuff>().Get(nBuffID)->nExeType != BuffExeType::Flash;
                EXPECT_EQ(std::ranges::count(BuffsOf(enemy), nBuffID), lasts) << nBuffID;
            }
        }
    }
}

TEST(GameHeroes, PassTheBall) {
    for (uint32_t nRoleID = 1; nRoleID <= 6; ++nRoleID) {
        MatchBench match;
        Obj& hero = match.Hero(1, centre, nRoleID);
        const Obj& ball = match.Ball(centre);
        ball.mComBall->PickUp(hero);
        match.Tick();
        match.Cast(hero, SkillType::Shoot);
        match.Tick(20);
        EXPECT_NE(ball.mComBall->mHolder, &hero) << nRoleID;
        EXPECT_FALSE(IsCasting(hero)) << nRoleID;
    }
}

}  // namespace
}  // namespace VoWorld
