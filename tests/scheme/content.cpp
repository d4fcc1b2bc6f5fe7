// What one table of the game names must stand in another.

#include <gtest/gtest.h>

#include "base/event.h"
#include "base/tasks.h"
#include "scheme/buffs.h"
#include "scheme/game_paths.h"
#include "scheme/manager.h"
#include "scheme/passive_skills.h"
#include "scheme/roles.h"
#include "scheme/skills.h"

namespace VoScheme {
namespace {

class Content : public testing::Test {
protected:
    void SetUp() override {
        KyCoroutineManager::Instance().Create();
        manager.mResPathFinder = &paths;
        manager.Create();
        for (int frame = 0; frame < 1000 && !manager.mIsWhole && manager.mFailure.empty(); ++frame)
            KyCoroutineManager::Instance().Update();
        ASSERT_TRUE(manager.mIsWhole) << manager.mFailure;
    }
    void TearDown() override {
        manager.Release();
        manager.mResPathFinder = nullptr;
        KyCoroutineManager::Instance().Release();
        EventEngine::Instance().Release();
    }

    GamePaths paths;
    SchemeManager& manager = SchemeManager::Instance();
};

TEST_F(Content, HeroesHaveTheirSkillsAndBuffs) {
    for (const SScpRole* role : Scp<SchemeRole>().GetAll(true)) {
        for (uint32_t skill :
             {role->nAttackID, role->nActorSkillID, role->nUltimateID, role->nShootID, role->nShootDoorID})
            EXPECT_TRUE(!skill || Scp<SchemeSkill>().Get(skill)) << role->nID << " has the skill " << skill;
        EXPECT_TRUE(Scp<SchemeBuff>().Get(role->nKeepBallBuffID)) << role->nID;
        EXPECT_TRUE(!role->nPassiveSkillID || Scp<SchemePassiveSkillLevel>().Get(role->nPassiveSkillID)) << role->nID;
        EXPECT_TRUE(!role->nFollowID || Scp<SchemeRole>().Get(role->nFollowID)) << role->nID;
    }
    for (const SScpSkillLevel& level : Scp<SchemeSkillLevel>().m_DataList) {
        const bool isThere = level.nSkillType == SkillType::Passive
                                 ? Scp<SchemePassiveSkillLevel>().Get(level.nSkillID) != nullptr
                                 : Scp<SchemeSkill>().Get(level.nSkillID) != nullptr;
        EXPECT_TRUE(isThere) << "skill level " << level.nID;
    }
    for (const SScpPassiveSkillLevel& level : Scp<SchemePassiveSkillLevel>().m_DataList)
        for (uint32_t skill : level.nSkillID)
            EXPECT_TRUE(Scp<SchemePassiveSkill>().Get(skill)) << level.nID << " has the passive skill " << skill;
}

// No record is registered here, so every block is still the designer's text.
TEST_F(Content, SkillsNameBuffsThatExistAndStepsThatHaveSettings) {
    for (const SScpSkill& skill : Scp<SchemeSkill>().m_DataList) {
        EXPECT_FALSE(skill.mOrderList.empty()) << skill.nID;
        std::set<uint32_t> kinds;
        for (const std::string& block : skill.mSkillParamList.mKeptText) {
            int32_t kind = 0;
            Dictionary values;
            ASSERT_TRUE(ReadBlock("Content", block, kind, values));
            kinds.insert(kind);
            for (const char* key : {"buff", "creatorKeepBallBuffID", "creatorHPPercentBuffID"}) {
                uint32_t buff = 0;
                EXPECT_TRUE(!DicConvert::ToUInt32(values, key, buff) || Scp<SchemeBuff>().Get(buff))
                    << skill.nID << " gives the buff " << buff;
            }
        }
        for (uint32_t step : skill.mOrderList)
            EXPECT_TRUE(kinds.contains(step)) << skill.nID << " has no settings for its step " << step;
    }
}

}  // namespace
}  // namespace VoScheme
