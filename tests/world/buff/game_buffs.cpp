// The buffs that the game's tables ask for in a match.

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

#include "scheme/play/match_results.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "support/match_bench.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/skill/steps/give_buffs.h"

namespace VoWorld {
namespace {

// Collects the ids from roles, rules, deeds, scenes and skills into a set, so a buff that several
// rows ask for is tried once. The rows looked up by id, such as the rules 0 to 3 and the scenes'
// objects, have to exist, as the results of Get are used unchecked.
std::set<uint32_t> AskedFor() {
    std::set<uint32_t> ids;
    // Takes a whole list. Single ids are wrapped in braces to fit.
    const auto add = [&ids](const std::vector<uint32_t>& more) { ids.insert(more.begin(), more.end()); };
    for (const SScpRole* role : Scp<SchemeRole>().GetAll(true)) {
        add(role->nBornBuffID);
        add({role->nKeepBallBuffID});
    }
    for (const uint32_t nID : {0, 1, 2, 3}) {
        const SScpDungeon& rules = *Scp<SchemeDungeon>().Get(nID);
        add(rules.nGoalieBuffID);
        add({rules.nOffWarBuff});
    }
    const SScpClient& client = Scp<SchemeClient>().mScpClient;
    for (const auto& deed : client.statisticsBuffs)
        add(deed);
    for (const auto* deed : {&client.aHeroKillBuffs, &client.aGrabBallBuffs, &client.aHoldDoorBuffs,
                             &client.aKillAstBuffs, &client.nDeathReviveBuffs})
        add(*deed);
    for (const SScpStatisticsEvent& deed : Scp<SchemeStatisticsEvent>().GetAll())
        add({deed.nBuffID});
    for (const SScpScene& scene : Scp<SchemeScene>().GetAll()) {
        for (const uint32_t nID : scene.nSceneObjects) {
            add(Scp<SchemeSceneObjects>().Get(nID)->nHomeBuff);
            add(Scp<SchemeSceneObjects>().Get(nID)->nAwayBuff);
        }
    }
    for (const SScpSkill& skill : Scp<SchemeSkill>().m_DataList) {
        for (const SkillComType type : {SkillComType::Buff, SkillComType::BulletBuff}) {
            for (const auto* param : skill.GetAllParam<SkillComParam_Buff>(type))
                add({param->nBuffID, param->nCreatorKeepBallBuffID, param->nCreatorHPPercentBuffID});
        }
    }
    // A field that asks for no buff holds 0, which would fail below as a buff without a row.
    ids.erase(0);
    return ids;
}

TEST(GameBuffs, AreThereOnceAndForTheirTime) {
    MatchBench match({.hasGameRows = true});
    Obj& hero = match.Hero(1, centre);
    hero.mComProp->AddFlag(ObjFlagID::Invincible);
    match.Tick();
    for (const uint32_t nBuffID : AskedFor()) {
        SCOPED_TRACE(nBuffID);
        const auto count = [&] { return std::ranges::count(BuffsOf(hero), nBuffID); };
        for (int i = 0; i < 2; ++i) {
            const std::shared_ptr<Buff> buff = hero.mComBuff->New(nBuffID, hero.mID);
            // Ends the whole test at the first id that gives no buff, so the ids after it aren't
            // tried.
            ASSERT_TRUE(buff);
            hero.mComBuff->Add(buff);
            match.Tick();
        }
        const SScpBuff& row = *Scp<SchemeBuff>().Get(nBuffID);
        // A flash is over within its tick. A row that is neither a flash nor has a length is only
        // checked for being there.
        if (row.nExeType == BuffExeType::Flash) {
            EXPECT_EQ(count(), 0);
        } else if (row.nTimeLength > 0) {
            EXPECT_EQ(count(), 1);
            // Either the second has taken the place of the first, or it was kept off.
            const int32_t ticks = (row.nTimeLength - 1) / static_cast<int32_t>(MatchBench::tickTime) + 1;
            // The length is rounded up to whole ticks, so 120 ms give 119 / 50 + 1 = 3. The first
            // buff is two ticks old by now and the second one tick. After ticks - 3 more,
            // whichever was kept is still there, and two ticks later even the second has run out.
            // A row has to last at least three ticks, or the number passed here would be negative.
            match.Tick(ticks - 3);
            EXPECT_EQ(count(), 1);
            match.Tick(2);
            EXPECT_EQ(count(), 0);
        }
        // Clears what has no length, so that it can't replace or keep off the buffs of the next
        // id.
        hero.mComBuff->Reset();
    }
}

TEST(GameBuffs, TheGoalieHitsNobodyWhoIsDazed) {
    MatchBench match({.hasGameRows = true});
    const Obj& hero = match.Hero(1, centre);
    match.Tick();
    int32_t lostAtFirst = 0;
    for (int touch = 0; touch < 15; ++touch) {
        // The buffs are given again in each of the 15 ticks, but only those of the first touch may
        // cost HP.
        for (const uint32_t nBuffID : match.mDungeonScheme->nGoalieBuffID)
            hero.mComBuff->AddNew(nBuffID, 0);
        match.Tick();
        if (touch == 0) lostAtFirst = LostHP(hero);
    }
    // Without a loss at the first touch, the comparison below would hold for buffs that do
    // nothing.
    EXPECT_GT(lostAtFirst, 0);
    EXPECT_EQ(LostHP(hero), lostAtFirst);
}

}  // namespace
}  // namespace VoWorld
