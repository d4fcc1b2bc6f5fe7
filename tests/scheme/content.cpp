// What one table of the game names must stand in another.

#include <gtest/gtest.h>

#include <set>

#include "base/event.h"
#include "base/tasks.h"
#include "scheme/appearance.h"
#include "scheme/audio.h"
#include "scheme/buffs.h"
#include "scheme/cameras.h"
#include "scheme/combat_tips.h"
#include "scheme/game_paths.h"
#include "scheme/guide.h"
#include "scheme/language.h"
#include "scheme/manager.h"
#include "scheme/passive_skills.h"
#include "scheme/resources.h"
#include "scheme/roles.h"
#include "scheme/scenes.h"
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

    // Each answers for one id, or for all of a list. 0 and the empty text stand for nothing.
    void Resource(uint32_t id) { EXPECT_TRUE(id == 0 || paths.mResources.contains(id)) << "resource " << id; }
    void Text(const std::string& key) {
        EXPECT_TRUE(key.empty() || !Scp<SchemeLanguage>().Get(key).empty()) << "text " << key;
    }
    template <class T>
    void Row(uint32_t id) {
        EXPECT_TRUE(id == 0 || Scp<T>().Get(id)) << TableName(T::ID) << " " << id;
    }
    template <class T>
    void Rows(const std::vector<uint32_t>& ids) {
        for (uint32_t id : ids)
            Row<T>(id);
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

void ExpectPlaces(const std::vector<Vector3>& places, const SScpScene& pitch, size_t count) {
    EXPECT_GE(places.size(), count);
    for (const Vector3& place : places)
        EXPECT_TRUE(place.x > pitch.nLeftX && place.x < pitch.nRightX && place.z > pitch.nDownZ && place.z < pitch.nUpZ)
            << place.x << ";" << place.z << " lies beside the pitch";
}

TEST_F(Content, PitchesHaveAllThatAMatchNeeds) {
    EXPECT_GE(Scp<SchemeScene>().GetAll().size(), 2);
    for (const SScpScene& pitch : Scp<SchemeScene>().GetAll()) {
        SCOPED_TRACE(pitch.szDesc);
        for (uint32_t id :
             {pitch.nResID, pitch.nGoalieResID, pitch.nBallResID, pitch.nBGMResID, pitch.nBackGroundImageID})
            Resource(id);
        for (const std::string& key : {pitch.szSceneTitle, pitch.szSceneDesc, pitch.szGamePlayTitle,
                                       pitch.szGamePlayDesc, pitch.szUnLockTitle, pitch.szUnLockDesc})
            Text(key);
        Row<SchemeCameraPath>(pitch.nPreviewID);
        Row<SchemeAudio>(pitch.nGMResID);
        Rows<SchemeCameraPath>(pitch.camp1EndPreviewID);
        Rows<SchemeCameraPath>(pitch.camp2EndPreviewID);
        Rows<SchemeSceneObjects>(pitch.nSceneObjects);
        Rows<SchemeSceneSkill>(pitch.nSkill);

        constexpr size_t heroes = 3;
        for (const auto* places :
             {&pitch.camp1PosList, &pitch.camp2PosList, &pitch.camp1ReadyPos, &pitch.camp2ReadyPos, &pitch.ballPosList})
            ExpectPlaces(*places, pitch, heroes);
        for (const auto* views : {&pitch.camp1EndPos, &pitch.camp2EndPos})
            for (const auto& places : *views)
                ExpectPlaces(places, pitch, heroes);
        ExpectPlaces(
            {pitch.ballCenterPos, pitch.camp1BallPos, pitch.camp2BallPos, pitch.camp1RevivePos, pitch.camp2RevivePos},
            pitch, 1);

        std::set<std::string> sides;
        for (uint32_t id : pitch.nGoals) {
            const SScpSceneObjects* goal = Scp<SchemeSceneObjects>().Get(id);
            ASSERT_TRUE(goal);
            EXPECT_EQ(goal->nType, SScpSceneObjects::Goal);
            EXPECT_EQ(goal->paramDic.at("open"), "0-1-1-1") << "open to the pitch alone";
            sides.insert(goal->paramDic.at("camp"));
        }
        EXPECT_EQ(sides, (std::set<std::string>{"1", "2"}));
    }
}

TEST_F(Content, ThingsOnPitchesAreComplete) {
    for (const SScpSceneObjects& thing : Scp<SchemeSceneObjects>().m_DataList) {
        SCOPED_TRACE(thing.nID);
        Resource(thing.nResID);
        Row<SchemeAudio>(thing.nAudioID);
        Rows<SchemeBuff>(thing.nHomeBuff);
        Rows<SchemeBuff>(thing.nAwayBuff);
        if (thing.nType == SScpSceneObjects::MazeMap) Row<SchemeMazeMap>(std::stoul(thing.paramDic.at("map")));
    }
    for (const SScpMazeMap& maze : Scp<SchemeMazeMap>().m_DataList) {
        EXPECT_EQ(maze.nMapInfo.size(), maze.nCount * maze.nCount) << "maze " << maze.nID;
        Resource(maze.nFxID);
        Resource(maze.nEFxID);
    }
}

TEST_F(Content, MatchRulesGivePointsForEveryGoalAndBuffsThatExist) {
    for (const SScpDungeon& rules : Scp<SchemeDungeon>().m_DataList) {
        SCOPED_TRACE(rules.szCN);
        EXPECT_GE(rules.nGoalScore.size(), 2 * rules.nWinScore - 1);
        Rows<SchemeBuff>(rules.nGoalieBuffID);
        Row<SchemeBuff>(rules.nOffWarBuff);
    }
}

TEST_F(Content, SkinsHaveTheirModelsAndEffects) {
    std::set<uint32_t> dressed;
    for (const SScpHeroSkin& skin : Scp<SchemeHeroSkin>().m_DataList) {
        SCOPED_TRACE(skin.szDesc);
        dressed.insert(skin.nHeroID);
        Resource(skin.nModelID);
        Resource(skin.nPostersID);
        for (uint32_t id : skin.nMaterialID)
            Resource(id);
        Text(skin.szNameKey);
        Row<SchemeHeroSkin>(skin.nFollowSkinID);
        for (uint32_t info : Scp<SchemePreLoadRes>().Get(skin.nHeroID, skin.nID))
            EXPECT_TRUE(Scp<SchemeSkinResInfo>().Get(skin.nHeroID, skin.nID, info)) << "effect " << info;
        for (const AnimEvents& events : skin.animFXs)
            for (const SAnimFXAudioInfo& event : events) {
                Rows<SchemeAudio>(event.nAID);
                for (uint32_t id : event.nFID)
                    Resource(id);
            }
    }
    for (const SScpRole& hero : Scp<SchemeRole>().m_DataList)
        EXPECT_TRUE(dressed.contains(hero.nID)) << "hero " << hero.nID;
    for (const SScpSkinResInfo& effect : Scp<SchemeSkinResInfo>().m_DataList)
        for (uint32_t id : {effect.nFXID, effect.nEFXID, effect.nLowFXID, effect.nLowEFXID})
            Resource(id);
    for (const SScpHeroMVPInfo& show : Scp<SchemeHeroMVPInfo>().m_DataList) {
        Resource(show.nCameraResID);
        Text(show.szNameKey);
        Row<SchemeHeroMVPInfo>(show.nFollowInfoID);
    }
    for (const SScpAudio& sound : Scp<SchemeAudio>().m_DataList)
        Resource(sound.nResID);
}

TEST_F(Content, TutorialsPlaceEveryHeroAndTellKnownTexts) {
    const auto& tutorial = Scp<SchemeGuideDungeon>();
    Row<SchemeScene>(tutorial.Get().nSceneID);
    Row<SchemeScene>(tutorial.m_nGuideLocalSceneID);
    for (const SGuideDungeonInfo& step : tutorial.Get().dungeonInfo) {
        Rows<SchemeSceneObjects>(step.nSceneObjID);
        EXPECT_EQ(step.heroInfo.size(), tutorial.Get().mPlayers.size());
        for (const SGuideDungeonHeroInfo& player : tutorial.Get().mPlayers) {
            const SGuideDungeonHeroInfo* hero = step.Get(player.nHeroID);
            ASSERT_TRUE(hero) << "hero " << player.nHeroID;
            Rows<SchemeBuff>(hero->nBornBuffID);
        }
    }
    for (const SScpGuide& guide : Scp<SchemeGuide>().GetAll())
        for (uint32_t id : guide.nSteps) {
            const SScpGuideSteps* step = Scp<SchemeGuideSteps>().Get(id);
            ASSERT_TRUE(step) << "step " << id;
            Text(step->szTitle);
            Text(step->szDesc);
        }
    for (const SScpCombatTips& tip : Scp<SchemeCombatTips>().m_DataList) {
        if (!tip.args->ContainsKey(TipsArgsKey::ContextFormat)) Text(tip.sContext);
        Row<SchemeAudio>(tip.nAudioID);
    }
}

}  // namespace
}  // namespace VoScheme
