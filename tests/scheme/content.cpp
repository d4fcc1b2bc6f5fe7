// What one table of the game names must stand in another.

#include <set>

#include "base/events/match_records.h"
#include "base/resource_kinds.h"
#include "scheme/bundle_load.h"
#include "scheme/display/appearance.h"
#include "scheme/display/audio.h"
#include "scheme/display/cameras.h"
#include "scheme/display/combat_tips.h"
#include "scheme/display/language.h"
#include "scheme/lobby/activities.h"
#include "scheme/lobby/items.h"
#include "scheme/lobby/levels.h"
#include "scheme/lobby/profile.h"
#include "scheme/lobby/ranked.h"
#include "scheme/lobby/shops.h"
#include "scheme/play/ai.h"
#include "scheme/play/buffs.h"
#include "scheme/play/chips.h"
#include "scheme/play/guide.h"
#include "scheme/play/match_results.h"
#include "scheme/play/passive_skills.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "scheme/settings/client.h"
#include "scheme/settings/global.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

// Loads the tables before each test and offers helpers that follow an id from one table into
// another. They use EXPECT, so one run reports many broken references instead of stopping at the
// first. Use ASSERT in a test only where the next line needs the row. Resource compares with what
// the load itself registered in `paths`.
class Content : public BundleLoad {
protected:
    // Load asserts, and GoogleTest skips a test's body after a fatal failure here, so no test
    // works on half a set of tables.
    void SetUp() override { Load(); }

    // Each answers for one id, or for all of a list. 0 and the empty text stand for nothing.
    void Resource(uint32_t id) { EXPECT_TRUE(id == 0 || paths.mResources.contains(id)) << "resource " << id; }
    // The empty key passes unseen. A text that starts with a quote was quoted wrongly in the csv
    // file, and players would see the marks.
    void Text(const std::string& key) {
        if (key.empty()) return;
        const std::string& text = Scp<SchemeLanguage>().Get(key);
        EXPECT_FALSE(text.empty()) << "text " << key;
        EXPECT_FALSE(text.starts_with('"')) << key << " shows its quotes";
    }
    // 0 passes, so use this where a column may be left empty. Where the id is compulsory, look the
    // row up directly, as several tests below do for buffs. T::ID gives the table's name for the
    // message.
    template <class T>
    void Row(uint32_t id) {
        EXPECT_TRUE(id == 0 || Scp<T>().Get(id)) << TableName(T::ID) << " " << id;
    }
    template <class T>
    void Rows(const std::vector<uint32_t>& ids) {
        for (uint32_t id : ids)
            Row<T>(id);
    }
    // Unlike Row, this makes no exception for 0, and the item must also have the right type.
    void ItemOf(uint32_t id, ItemType type) {
        const SScpItem* item = Scp<SchemeItem>().Get(id);
        EXPECT_TRUE(item && item->nType == type) << "item " << id;
    }
    // A count of 0 is a mistake even if the item exists, since the entry would give nothing.
    void Items(const std::vector<SScpItemInfo>& items) {
        for (const SScpItemInfo& item : items) {
            Row<SchemeItem>(item.nID);
            EXPECT_GT(item.nCount, 0) << "item " << item.nID;
        }
    }
};

// The client makes do with many a mistake that it only logs.
TEST_F(Content, IsReadWithoutComplaint) {
    // SetUp has already loaded the tables once, before anything was captured. They are loaded a
    // second time so that the log has the complaints in it.
    LogCapture log;
    Load();
    const std::string text = log.Text();
    // The log is HTML, and errors are told apart by this colour alone. If the log's colour for
    // errors changes, this test finds nothing and passes.
    constexpr std::string_view error = "color:#FF0000";
    for (size_t at = text.find(error); at != text.npos; at = text.find(error, at + 1)) {
        // The message stands between the closing span and the closing div. The 7 is the length of
        // "</span>".
        const size_t message = text.find("</span>", at) + 7;
        ADD_FAILURE() << text.substr(message, text.find("</div>", message) - message);
    }
}

// The numbers of the places {0} and {1:N0} in a text, which values fill.
std::set<char> Places(std::string_view text) {
    // Keeps the one character behind each brace: "{0} of {1:N0}" gives 0 and 1. Being a set, it
    // ignores order and repetition, so a translation may turn its sentence round. With two digits
    // only the first would count.
    std::set<char> places;
    for (size_t i = 1; i < text.size(); ++i)
        if (text[i - 1] == '{') places.insert(text[i]);
    return places;
}

TEST_F(Content, TextsHaveTheSamePlacesInEachLanguage) {
    CSVReader reader;
    // Reads the csv file itself, where the languages stand side by side in columns. Column 0 is
    // the key, and the languages from column 2 on are compared with column 1. An additional
    // language is covered without a change here.
    ASSERT_TRUE(reader.Load("language", Bundle::Open(paths.mBundle)->ReadText("language").value(), 0));
    for (int32_t row = 0; row < reader.mRowCount; ++row)
        for (int32_t language = 2; language < reader.mColCount; ++language)
            EXPECT_EQ(Places(reader.GetString(row, language)), Places(reader.GetString(row, 1)))
                << "language.csv: " << reader.GetString(row, 0) << " in language " << language;
}

TEST_F(Content, HeroesHaveTheirSkillsAndBuffs) {
    for (const SScpRole* role : Scp<SchemeRole>().GetAll(true)) {
        EXPECT_FALSE(role->szName.empty()) << "Role.csv: hero " << role->nID << " has no name in language.csv";
        // A hero may lack a skill, which 0 says, but a number that is given must be a skill. The
        // buff for keeping the ball, further down, has no such exception, so each hero needs one.
        for (uint32_t skill :
             {role->nAttackID, role->nActorSkillID, role->nUltimateID, role->nShootID, role->nShootDoorID})
            EXPECT_TRUE(!skill || Scp<SchemeSkill>().Get(skill))
                << "Role.csv: hero " << role->nID << " has the skill " << skill;
        EXPECT_TRUE(Scp<SchemeBuff>().Get(role->nKeepBallBuffID)) << role->nID;
        // Despite its name, this id is a row of the passive skill levels, not of the passive
        // skills. The last loop of this test follows those rows on to the skills.
        EXPECT_TRUE(!role->nPassiveSkillID || Scp<SchemePassiveSkillLevel>().Get(role->nPassiveSkillID)) << role->nID;
        EXPECT_TRUE(!role->nFollowID || Scp<SchemeRole>().Get(role->nFollowID)) << role->nID;
        Rows<SchemeBuff>(role->nBornBuffID);
        Rows<SchemeAI>(role->nAIID);
    }
    for (const SScpSkillLevel& level : Scp<SchemeSkillLevel>().m_DataList) {
        // The type decides which table the number belongs to. The same number could stand in both,
        // so looking in either would hide a wrong type.
        const bool isThere = level.nSkillType == SkillType::Passive
                                 ? Scp<SchemePassiveSkillLevel>().Get(level.nSkillID) != nullptr
                                 : Scp<SchemeSkill>().Get(level.nSkillID) != nullptr;
        EXPECT_TRUE(isThere) << "skill level " << level.nID;
    }
    for (const SScpPassiveSkillLevel& level : Scp<SchemePassiveSkillLevel>().m_DataList)
        for (uint32_t skill : level.nSkillID)
            EXPECT_TRUE(Scp<SchemePassiveSkill>().Get(skill)) << level.nID << " has the passive skill " << skill;
}

TEST_F(Content, SkillTreesUnlockSkillsThatTheHeroHas) {
    for (const SScpSkillUnLock& node : Scp<SchemeSkillUnLock>().m_DataList)
        for (const auto* models : {&node.UnLockSkill, &node.UnLockCondition})
            for (const SSkillModelInfo& skill : *models)
                EXPECT_TRUE(
                    Scp<SchemeSkillLevel>().Get(node.nTreeID, skill.nSkillType, skill.nSkillModel, skill.nSkillLevel))
                    << node.nID;
    for (const SScpHeroModelUITreePoint& point : Scp<SchemeHeroModelUITreePoint>().m_DataList) {
        Row<SchemeSkillUnLock>(point.nSkillUnLockID);
        // A point may refer to another point of the same table, or to none with 0.
        Row<SchemeHeroModelUITreePoint>(point.nLineNode);
    }
}

TEST_F(Content, BehaviourTreesCanBeRead) {
    LogCapture log;
    // The count is taken before the trees are read and compared at the end, so a tree that is read
    // only with errors fails the test, even if it has enough nodes. The captured log then says
    // what was wrong.
    const size_t errors = TRACE::ErrorCount();
    const auto bundle = Bundle::Open(paths.mBundle);
    // Without rows the loop below would pass without having checked anything.
    ASSERT_FALSE(Scp<SchemeAI>().m_DataList.empty());
    for (const SScpAI& row : Scp<SchemeAI>().m_DataList) {
        const auto text = bundle->ReadText(row.szName);
        ASSERT_TRUE(text) << "AI.csv: there is no tree " << row.szName;
        VoXMLReader reader;
        reader.Load(row.szName, *text, 0);
        // A tree that was cut short can still be readable, so its size is checked too: more than
        // 10 nodes for the ids below 21, more than 1 for the others.
        EXPECT_GT(ReadTree(reader).size(), row.nID < 21 ? 10u : 1u) << "only the tutorial's, from 21 on, are small";
    }
    EXPECT_EQ(TRACE::ErrorCount(), errors) << log.Text();
}

// A block is still the designer's text here, unless another test has registered a record for its kind.
TEST_F(Content, SkillsNameBuffsThatExistAndStepsThatHaveSettings) {
    for (const SScpSkill& skill : Scp<SchemeSkill>().m_DataList) {
        SCOPED_TRACE(Format("Skill.csv, skill {0}", skill.nID));
        EXPECT_FALSE(skill.mOrderList.empty());
        Row<SchemeSkillCloseUp>(skill.nCloseUpID);
        Resource(skill.nAtlasID);
        std::set<uint32_t> kinds;
        // ReadBlock splits a block into its kind and its values. The kinds are collected for the
        // steps, which are checked after the loop because a step may come before its block in the
        // table.
        for (const std::string& block : skill.mSkillParamList.mKeptText) {
            int32_t kind = 0;
            Dictionary values;
            ASSERT_TRUE(ReadBlock({block}, "Content", block, kind, values));
            kinds.insert(kind);
            for (const char* key : {"buff", "creatorKeepBallBuffID", "creatorHPPercentBuffID"}) {
                uint32_t buff = 0;
                // A missing key is fine. If the key is there, its number must be a buff, and 0
                // gets no exception.
                EXPECT_TRUE(!ReadKey(values, key, buff) || Scp<SchemeBuff>().Get(buff)) << "it gives the buff " << buff;
            }
        }
        // A step is found among the blocks still kept as text or, if its kind has a record,
        // through GetParam. With blocks of the kinds 1 and 3, an order of 1, 2, 3 fails at 2
        // unless GetParam knows it.
        for (uint32_t step : skill.mOrderList)
            EXPECT_TRUE(kinds.contains(step) || skill.GetParam(static_cast<SkillComType>(step)))
                << "it has no settings for its step " << step;
    }
}

TEST_F(Content, BuffsCanBeSeenAndHeard) {
    for (const SScpBuff& buff : Scp<SchemeBuff>().m_DataList) {
        SCOPED_TRACE(Format("Buff.csv, buff {0}", buff.nID));
        // Opacity and strength are multiplied, so either being 0 makes the glow invisible: an
        // alpha of 0.5 at intensity 2 gives 1 and passes, an alpha of 0 fails at any intensity.
        EXPECT_TRUE(!buff.bGrow || buff.mGrowColor.a * buff.fGrowIntensity > 0) << "its glow doesn't show";
        Text(buff.sBuffNameKey);
        for (uint32_t id : buff.nFXID)
            Resource(id);
        for (uint32_t id : {buff.nStartAudio, buff.nKeepAudio, buff.nEndAudio})
            Row<SchemeAudio>(id);
    }
}

// Wants at least `count` places, each strictly inside the pitch, so one exactly on a border line
// fails. The pitch spans x from left to right and z from down to up. The height y isn't looked at.
void ExpectPlaces(const std::vector<Vector3>& places, const SScpScene& pitch, size_t count) {
    EXPECT_GE(places.size(), count);
    for (const Vector3& place : places)
        EXPECT_TRUE(place.x > pitch.nLeftX && place.x < pitch.nRightX && place.z > pitch.nDownZ && place.z < pitch.nUpZ)
            << place.x << ";" << place.z << " lies beside the pitch";
}

TEST_F(Content, PitchesHaveAllThatAMatchNeeds) {
    // Also keeps the loop below from passing over an empty table.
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

        // The least number of places in each list. A list may have more, but a shorter one would
        // leave a hero without a place. The list for the ball is held to the same number.
        constexpr size_t heroes = 3;
        for (const auto* places :
             {&pitch.camp1PosList, &pitch.camp2PosList, &pitch.camp1ReadyPos, &pitch.camp2ReadyPos, &pitch.ballPosList})
            ExpectPlaces(*places, pitch, heroes);
        // These are lists of lists, and each inner one must have places for all three heroes by
        // itself.
        for (const auto* views : {&pitch.camp1EndPos, &pitch.camp2EndPos})
            for (const auto& places : *views)
                ExpectPlaces(places, pitch, heroes);
        // Five single places are put into one list so that the same check serves them. The count
        // of 1 is met in any case, and only the borders matter here.
        ExpectPlaces(
            {pitch.ballCenterPos, pitch.camp1BallPos, pitch.camp2BallPos, pitch.camp1RevivePos, pitch.camp2RevivePos},
            pitch, 1);

        std::set<std::string> sides;
        for (uint32_t id : pitch.nGoals) {
            const SScpSceneObjects* goal = Scp<SchemeSceneObjects>().Get(id);
            // ASSERT, because the row is used in the next lines. It ends the test at this pitch,
            // so later pitches aren't checked until this one is right.
            ASSERT_TRUE(goal);
            EXPECT_EQ(goal->nType, SScpSceneObjects::Goal);
            EXPECT_GT(goal->mDir.x, 0);
            // Joins the camp and the open sides into one text, for example "1: 0-1-1-1". If one of
            // the two parameters is missing, at() throws, which GoogleTest reports as a failure.
            sides.insert(goal->paramDic.at("camp") + ": " + goal->paramDic.at("open"));
        }
        // The sets must be equal, so a goal for each camp has to be there, each with its own open
        // side, and no other kind of goal may be added.
        EXPECT_EQ(sides, (std::set<std::string>{"1: 0-1-1-1", "2: 1-0-1-1"})) << "open to the pitch alone";
    }
}

TEST_F(Content, ThingsOnPitchesAreComplete) {
    for (const SScpSceneObjects& thing : Scp<SchemeSceneObjects>().m_DataList) {
        SCOPED_TRACE(thing.nID);
        Resource(thing.nResID);
        Row<SchemeAudio>(thing.nAudioID);
        Rows<SchemeBuff>(thing.nHomeBuff);
        Rows<SchemeBuff>(thing.nAwayBuff);
        // The parameters of a thing are text, so the maze's number has to be converted first. Only
        // things of this type have the parameter, and at() would throw for the others.
        if (thing.nType == SScpSceneObjects::MazeMap) Row<SchemeMazeMap>(std::stoul(thing.paramDic.at("map")));
    }
    for (const SScpMazeMap& maze : Scp<SchemeMazeMap>().m_DataList) {
        // A maze is a square: with nCount 5 it needs exactly 25 cells.
        EXPECT_EQ(maze.nMapInfo.size(), maze.nCount * maze.nCount) << "maze " << maze.nID;
        Resource(maze.nFxID);
        Resource(maze.nEFxID);
    }
}

TEST_F(Content, MatchRulesGivePointsForEveryGoalAndBuffsThatExist) {
    for (const SScpDungeon& rules : Scp<SchemeDungeon>().m_DataList) {
        SCOPED_TRACE(rules.szCN);
        // With nWinScore 3, a match can go to 3 to 2, which is 5 goals, and 2 * 3 - 1 is 5. A
        // shorter list would have no points for the last of them.
        EXPECT_GE(rules.nGoalScore.size(), 2 * rules.nWinScore - 1);
        Rows<SchemeBuff>(rules.nGoalieBuffID);
        Row<SchemeBuff>(rules.nOffWarBuff);
    }
}

TEST_F(Content, MatchModesNamePitchesAndRulesThatExist) {
    const SchemeGlobal& global = Scp<SchemeGlobal>();
    for (const SScpMatchNode& mode : global.mScpGlobal.MatchNodes) {
        SCOPED_TRACE(mode.nID);
        Text(mode.szName);
        Text(mode.szDesc);
        // 0 leaves the choice of the hero free, so only a fixed hero is looked up.
        Row<SchemeRole>(mode.nLockHero);
        for (uint32_t id : {mode.nIconRes, mode.nPosterIcon, mode.nCombatCutIcon})
            Resource(id);
        for (const SScpGamePlay& play : mode.mGamePlay)
            for (const SScpGameSceneNode& pitch : play.nSceneNodes)
                Row<SchemeScene>(pitch.nSceneID);
    }
    // These matches refer to the modes checked above by number. A 0 isn't let through here, since
    // a list has no need of an empty entry.
    for (const SScpCustomModel& match : Scp<SchemeCustomModel>().GetModelList())
        for (uint32_t mode : match.nModelID)
            EXPECT_TRUE(global.GetSScpMatchNodeWithID(static_cast<int32_t>(mode))) << match.nID;
    for (const SScpIndividualMatch& match : Scp<SchemeIndividualMatch>().m_DataList)
        Rows<SchemeDungeon>(match.nRuleID);
}

TEST_F(Content, ClientSettingsNameWhatExists) {
    const SScpClient& client = Scp<SchemeClient>().mScpClient;
    // Both fields are viewed as spans so that one loop can go through them, whatever their
    // lengths. An effect has two resources, and each may be 0.
    for (std::span<const SFXID> effects :
         {std::span<const SFXID>(client.BallFX), std::span<const SFXID>(client.RoleFX)})
        for (const SFXID& effect : effects) {
            Resource(effect.nID);
            Resource(effect.nEID);
        }
    for (uint32_t id : client.nSkillRangeResID)
        Resource(id);
    for (uint32_t id : client.AudioResID)
        Row<SchemeAudio>(id);
    for (uint32_t id : {client.mCameraEffectImpendingDeath, client.mCameraEffectDeath})
        Row<SchemeCameraFXEffect>(id);
    for (const auto* buffs : {&client.aHeroKillBuffs, &client.aHoldDoorBuffs, &client.aGrabBallBuffs,
                              &client.aKillAstBuffs, &client.nDeathReviveBuffs})
        Rows<SchemeBuff>(*buffs);
    // A list of lists, unlike the buffs above, so it takes one more loop.
    for (const auto& buffs : client.statisticsBuffs)
        Rows<SchemeBuff>(buffs);
    for (const SScpCameraFXEffect& effect : Scp<SchemeCameraFXEffect>().m_DataList)
        Resource(effect.nResID);
    for (const SScpTipsAudio& voice : Scp<SchemeTipsAudio>().m_DataList)
        Resource(voice.nResID);
    for (const SScpGoalFXBulletTime& goal : Scp<SchemeGoalFXBulletTime>().m_DataList)
        Resource(goal.nID);
}

TEST_F(Content, SkinsHaveTheirModelsAndEffects) {
    std::set<uint32_t> dressed;
    for (const SScpHeroSkin& skin : Scp<SchemeHeroSkin>().m_DataList) {
        SCOPED_TRACE(skin.szDesc);
        // Collects the heroes that have a skin at all. Further down each hero of the role table
        // must be among them, which the loop over skins alone could not notice.
        dressed.insert(skin.nHeroID);
        Resource(skin.nModelID);
        Resource(skin.nPostersID);
        for (uint32_t id : skin.nMaterialID)
            Resource(id);
        Text(skin.szNameKey);
        Row<SchemeHeroSkin>(skin.nFollowSkinID);
        // ItemOf and not Row, because a chip in a skin's list must exist and must really be a
        // chip.
        for (uint32_t chip : skin.nChipIDs)
            ItemOf(chip, ItemType::Chip);
        // The effects to load early are listed for a hero and a skin together, and each number
        // only has a meaning with those two. So the lookup passes all three keys.
        for (uint32_t info : Scp<SchemePreLoadRes>().Get(skin.nHeroID, skin.nID))
            EXPECT_TRUE(Scp<SchemeSkinResInfo>().Get(skin.nHeroID, skin.nID, info)) << "effect " << info;
        // Animation events are nested in lists, and each may start several sounds and several
        // effects.
        for (const AnimEvents& events : skin.animFXs)
            for (const SAnimFXAudioInfo& event : events) {
                Rows<SchemeAudio>(event.nAID);
                for (uint32_t id : event.nFID)
                    Resource(id);
            }
    }
    // A hero without a skin would have no model to show, and the message names which one it is.
    for (const SScpRole& hero : Scp<SchemeRole>().m_DataList)
        EXPECT_TRUE(dressed.contains(hero.nID)) << "hero " << hero.nID;
    // An effect has up to four resources, among them two for low quality. Each may be 0.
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
        // The equal number and the lookup of each player below belong together. The lookup finds
        // one that is missing, the number one too many.
        EXPECT_EQ(step.heroInfo.size(), tutorial.Get().mPlayers.size());
        for (const SGuideDungeonHeroInfo& player : tutorial.Get().mPlayers) {
            // The players are listed once for the whole tutorial, and each step repeats them with
            // its own settings, found by the hero's id.
            const SGuideDungeonHeroInfo* hero = step.Get(player.nHeroID);
            ASSERT_TRUE(hero) << "hero " << player.nHeroID;
            Rows<SchemeBuff>(hero->nBornBuffID);
            Row<SchemeAI>(hero->nAIID);
        }
    }
    for (const SGuideDungeonHeroInfo& hero : tutorial.m_GuideLocalHeroes) {
        Row<SchemeRole>(hero.nHeroID);
        Row<SchemeAI>(hero.nAIID);
    }
    for (const SScpGuide& guide : Scp<SchemeGuide>().GetAll())
        for (uint32_t id : guide.nSteps) {
            const SScpGuideSteps* step = Scp<SchemeGuideSteps>().Get(id);
            // Stops here because the step is read right after. The id in the message says which
            // row is missing.
            ASSERT_TRUE(step) << "step " << id;
            Text(step->szTitle);
            Text(step->szDesc);
        }
    for (const SScpCombatTips& tip : Scp<SchemeCombatTips>().m_DataList) {
        // With the argument ContextFormat, the context isn't looked up as a text's key, so Text
        // would report it wrongly.
        if (!tip.args->ContainsKey(TipsArgsKey::ContextFormat)) Text(tip.sContext);
        Row<SchemeAudio>(tip.nAudioID);
    }
}

TEST_F(Content, ResourcesLieInTheFolderOfTheirKind) {
    std::map<std::string, std::string> folders;
    for (const auto& [id, resource] : paths.mResources) {
        // The id carries the kind in its ten thousands: 30005 / 10000 is 3, and minus 1 gives the
        // kind 2. A resource moved to another kind needs a new id as well.
        EXPECT_EQ(resource.szPathExtend, G::GET_RES_PATH_EXTEND(static_cast<KyResType>(id / 10000 - 1))) << id;
        // emplace leaves an existing entry alone and returns it. So the first resource of a bundle
        // sets the folder, and a later one with the same bundle name but another folder fails.
        // Several resources may share a bundle.
        EXPECT_EQ(folders.emplace(resource.szABName, resource.szPathExtend).first->second, resource.szPathExtend)
            << "two bundles are called " << resource.szABName;
    }
}

TEST_F(Content, ItemsAreWhatTheirTypeSays) {
    for (const SScpItem& item : Scp<SchemeItem>().m_DataList) {
        SCOPED_TRACE(item.nID);
        // The thousands of an item's id are its type, so 12005 must have type 12. An id outside
        // its block fails even if nothing else is wrong.
        EXPECT_EQ(item.nID / 1000, static_cast<uint32_t>(item.nType));
        Text(item.szNameKey);
        Text(item.szDescKey);
        Resource(item.nAtlasID);
        Row<SchemeItemClip>(item.nItemClipID);
        // These four columns hold lists as text. They are split first, and then their items and
        // counts are checked.
        for (const std::string* goods : {&item.szOpenList, &item.szMustGetItem, &item.szMabyGetItem, &item.szSellPrice})
            Items(SchemeUtil::GetItemArrByList(*goods));
        // What the general value columns mean depends on the type. nValue2, for example, is a
        // sound for a shot effect but an offer of the shop for a coupon. A new type with
        // references needs its own branch here, or they go unchecked.
        if (item.nType == ItemType::Hero) {
            Row<SchemeRole>(item.nHeroID());
        } else if (item.nType == ItemType::Skin) {
            const SScpHeroSkin* skin = Scp<SchemeHeroSkin>().Get(item.nSkinID());
            // It isn't enough that the skin exists. It must belong to the hero whom the item
            // names, or a player would get a skin for somebody else. The shows below follow the
            // same rule.
            EXPECT_TRUE(skin && skin->nHeroID == item.nHeroID());
        } else if (item.nType == ItemType::HeroSkillCom) {
            // Only level 1 is looked up, the one a skill starts with.
            EXPECT_TRUE(Scp<SchemeSkillLevel>().Get(item.nHeroID(), item.nSkillType(), item.nSkillModel(), 1));
        } else if (item.nType == ItemType::MVPShow || item.nType == ItemType::StartShow) {
            const SScpHeroMVPInfo* show = Scp<SchemeHeroMVPInfo>().Get(item.nMVPID());
            EXPECT_TRUE(show && show->nHeroID == item.nHeroID());
        } else if (item.nType == ItemType::ShootFX) {
            Row<SchemeAudio>(item.nValue2);
            // The effect is looked up by the item's own id, and then by a second id in nValue3.
            // Both must have a resource.
            EXPECT_TRUE(Scp<SchemeSkinResInfo>().GetSceneSkillFXResID(item.nID, false));
            EXPECT_TRUE(Scp<SchemeSkinResInfo>().GetSceneSkillFXResID(item.nValue3, false));
        } else if (item.nType == ItemType::Emoji) {
            Row<SchemeEmojiIcon>(item.nEmojiScpID());
        } else if (item.nType == ItemType::HeadIcon) {
            Row<SchemeHeadIcon>(item.nHeadScpID());
        } else if (item.nType == ItemType::Coupon) {
            Row<SchemeShop>(item.nValue2);
        }
    }
    for (const SScpRole* hero : Scp<SchemeRole>().GetAll(false)) {
        SCOPED_TRACE(hero->szName);
        // The defaults are compulsory, so ItemOf checks them: 0 would fail, and so would an item
        // of a wrong type.
        ItemOf(hero->nDefaultSkinItemID, ItemType::Skin);
        ItemOf(hero->nDefaultMVPItemID, ItemType::MVPShow);
        ItemOf(hero->nDefaultStartShow, ItemType::StartShow);
        ItemOf(hero->nDefaultShootFX, ItemType::ShootFX);
        EXPECT_TRUE(Scp<SchemeItem>().GetHeroDrinkItemScp(hero->nID));
    }
    for (const SScpItemClip& pieces : Scp<SchemeItemClip>().m_DataList) {
        // The row's id is itself an item, that of the pieces, while nTargetID is the item they
        // make.
        ItemOf(pieces.nID, ItemType::Breaks);
        Row<SchemeItem>(pieces.nTargetID);
    }
    for (const SScpItemBroadcast& item : Scp<SchemeItemBroadcast>().m_DataList)
        Row<SchemeItem>(item.nID);
    for (const SScpConsume& product : Scp<SchemeConsume>().m_DataList) {
        // A product must contain something, whereas the lists of additions and of first purchases
        // may be empty.
        EXPECT_FALSE(product.Items.empty()) << product.nID;
        for (const auto* goods : {&product.Items, &product.AppendItems, &product.FirstBuyItems})
            Items(*goods);
        Text(product.szOrderTitle);
        Text(product.szProductDesc);
    }
}

TEST_F(Content, ChipsChangeSomethingAndTheirSetsFitTheSlots) {
    // A chip without a single change would fill a slot and do nothing.
    for (const SScpItem* chip : Scp<SchemeItem>().GetItemsWithType(ItemType::Chip))
        EXPECT_FALSE(Scp<SchemeChipProp>().GetChipPropsWithKey(chip->nID).empty()) << chip->szName;
    for (const SScpChipProp& change : Scp<SchemeChipProp>().m_DataList) {
        ItemOf(change.nChipID, ItemType::Chip);
        Text(change.szPropDesKey);
    }
    for (const SScpChipDropWeight& drop : Scp<SchemeChipDropWeight>().m_DataList)
        ItemOf(drop.nItemID, ItemType::Chip);

    std::map<uint32_t, uint32_t> slots;
    // Counts the slots of each kind. Slots of the kinds 1, 1 and 2 give two of kind 1 and one of
    // kind 2.
    for (const SScpChipSlot& slot : Scp<SchemeChipSlot>().m_DataList)
        ++slots[slot.nChipType];
    for (const SScpRole* hero : Scp<SchemeRole>().GetAll(false))
        EXPECT_FALSE(Scp<SchemeHeroChipInfo>().GetHeroChipInfos(hero->nID).empty()) << hero->szName;
    for (const SScpHeroChipInfo& set : Scp<SchemeHeroChipInfo>().m_DataList) {
        Text(set.szNameKey);
        std::map<uint32_t, uint32_t> kinds;
        for (const HeroRecommendChipInfo& chip : set.mChipInfoAry) {
            ItemOf(chip.nChipID, ItemType::Chip);
            // The subtype of the chip's item is its kind, to be compared with the kind of a slot.
            // A chip may be in the set several times, so its count is added.
            kinds[Scp<SchemeItem>().Get(chip.nChipID)->nSubType] += chip.nCount;
        }
        // Both maps must agree in full. A set fails if it leaves a slot empty, if it has one chip
        // too many, or if it has a kind without slots. Adding a slot to the table therefore means
        // extending each set.
        EXPECT_EQ(kinds, slots) << "set " << set.nID;
    }
}

TEST_F(Content, TipsSpeakOfTheRightSide) {
    const struct {
        EStatisticsType type;
        bool isEnemy;  // the event is an enemy's
        const char* text;
    } cases[] = {
        {EStatisticsType::Score, false, "tip_goal"},        {EStatisticsType::Score, true, "tip_goal_against"},
        {EStatisticsType::KillNum, false, "tip_kill_team"}, {EStatisticsType::KillNum, true, "tip_kill_enemy"},
        {EStatisticsType::Aced, false, "tip_aced"},         {EStatisticsType::Aced, true, "tip_aced_by_us"},
    };
    // One event is used for all cases, and only its type and side are set anew each time.
    SStatisticsEventArgsContext event;
    for (const auto& c : cases) {
        event.mType = c.type;
        event.mIsEnemy = c.isEnemy;
        // value() throws if no tip fits, which also counts as a failure. Of several tips the first
        // one decides.
        EXPECT_EQ(Scp<SchemeCombatTips>().Get(event).value().at(0).sContext, c.text);
    }
}

TEST_F(Content, MatchResultsNameBuffsTextsAndPrizesThatExist) {
    for (const SScpStatisticsEvent& rule : Scp<SchemeStatisticsEvent>().GetAll()) {
        // A rule must have a buff, so there is no exception for 0 as there is for its sound.
        EXPECT_TRUE(Scp<SchemeBuff>().Get(rule.nBuffID)) << rule.nID;
        Row<SchemeAudio>(rule.nAudioID);
    }
    for (const SScpCombatCalculate& result : Scp<SchemeCombatCalculate>().m_DataList)
        for (const std::string& key : {result.szMVPKey, result.szTopKey, result.szTopDesc})
            Text(key);
    for (const SScpPraise& praise : Scp<SchemePraise>().m_DataList)
        for (uint32_t text : {praise.nTitleID, praise.nDetailsID})
            Text(std::to_string(text));
    for (const SScpCombatBox& box : Scp<SchemeCombatBox>().m_DataList)
        for (uint32_t prize : box.nItemID) {
            Row<SchemeItem>(prize);
            // Each prize needs its own entry among the effects in the client's settings. A new
            // prize therefore has to be added in two tables.
            EXPECT_TRUE(!prize || Scp<SchemeClient>().mScpClient.nCombatBoxOnGoalFXDic.contains(prize)) << prize;
        }
}

TEST_F(Content, ShopsSellWhatExistsForAPrice) {
    for (const SScpShop& offer : Scp<SchemeShop>().m_DataList) {
        SCOPED_TRACE(offer.nID);
        EXPECT_EQ(offer.nID, offer.nItemID) << "coupons name either";
        // The offer names its type a second time, and it has to match the item's own type.
        ItemOf(offer.nItemID, offer.nType);
        EXPECT_TRUE(offer.nPriceGold || offer.nPriceDiamond || offer.nPriceDust);
        // A discount and a period belong together. An offer without one must not have a start
        // before its end, so both times at 0 are right for it, and a discount whose period is
        // empty fails.
        EXPECT_EQ(offer.bDiscount, offer.nStartTime < offer.nEndTime);
        Rows<SchemeItem>(offer.szItems);
        Resource(offer.nResID);
    }
    for (const SScpStore& offer : Scp<SchemeStore>().m_DataList) {
        SCOPED_TRACE(offer.nID);
        // An offer without items would take the price and give nothing. The checks of heroes and
        // items after it may be empty.
        EXPECT_FALSE(offer.Items.empty());
        Items(offer.Items);
        Rows<SchemeRole>(offer.nHeroCheck);
        Rows<SchemeItem>(offer.nItemCheck);
        Row<SchemeItem>(offer.nItemID);
        Resource(offer.nResID);
        Text(offer.szNameKey);
        Text(offer.szDescKey);
    }
    for (const SScpBox& box : Scp<SchemeBox>().GetAllBox()) {
        ItemOf(box.nID, ItemType::Box);
        // A box lists its items as texts, and an empty one is skipped. Others must be numbers,
        // since stoul throws where it finds none.
        for (const auto* things : {&box.szDrops, &box.szSpecialItems})
            for (const std::string& item : *things)
                EXPECT_TRUE(item.empty() || Scp<SchemeItem>().Get(std::stoul(item))) << item;
        Text(box.szLimitKey);
    }
}

TEST_F(Content, RewardsAreItems) {
    for (const SScpSignIn& month : Scp<SchemeSignIn>().m_DataList) {
        // Each month has 31 entries, however many days it has, so the day can be used as an index
        // without a look at the calendar.
        EXPECT_EQ(month.Items.size(), 31);
        for (const SScpItemInfo& day : month.Items)
            Row<SchemeItem>(day.nID);
    }
    for (const SScpTask& task : Scp<SchemeTask>().m_DataList) {
        for (const SItemInfo& reward : task.mItems)
            Row<SchemeItem>(reward.nItemID);
        Text(task.szTitleKey);
        Text(task.szDescKey);
    }
    for (const SScpCptvePrize& prize : Scp<SchemeCptvePrize>().GetAllCptvePrize()) {
        Items(prize.PrizeItems);
        Items(prize.CptvelevelPrizeItems);
        Row<SchemeScene>(prize.nSceneID);
        Text(prize.szDescKey);
    }
    for (const SScpChampionship& championship : Scp<SchemeChampionship>().m_DataList) {
        // A level of a championship may have no reward, which is an empty optional. One that is
        // there must be an item.
        for (const auto* rewards : {&championship.pFreeItems, &championship.pBuyItems})
            for (const std::optional<SScpItemInfo>& reward : *rewards)
                if (reward) Row<SchemeItem>(reward->nID);
        Rows<SchemeDungeon>(championship.nRuleID);
    }
    // Goes through Items, so the counts of these prizes are checked too. The levels below give
    // only an item's id.
    for (const SScpRank& place : Scp<SchemeRank>().m_DataList)
        Items(place.PrizeItems);
    for (const SScpLevel& level : Scp<SchemeLevel>().m_DataList)
        Row<SchemeItem>(level.nActorPrizeID);
    for (const SScpHeroLevelPrize& level : Scp<SchemeHeroLevelPrize>().m_DataList)
        Row<SchemeItem>(level.nPrizeID);
}

TEST_F(Content, HeroesHaveEveryLevel) {
    for (const SScpRole& hero : Scp<SchemeRole>().m_DataList)
        for (int32_t level = 1; level <= Scp<SchemeHeroSkillLevel>().GetMaxHeroLevel(); ++level) {
            // The table's keys have 16 bits, hence the casts. Levels start at 1, and the highest
            // comes from the skill levels, so raising it there demands new rows here for each
            // hero.
            const auto* row =
                Scp<SchemeHeroLevelPrize>().Get(static_cast<uint16_t>(hero.nID), static_cast<uint16_t>(level));
            ASSERT_TRUE(row) << hero.nID << " at level " << level;
            EXPECT_GE(row->nMaxHP, hero.nHP);
            // On level 1 the health must be exactly the hero's own, and on higher ones at least
            // that. For a hero with 100, a level 1 with 110 fails although it passed the line
            // before.
            EXPECT_TRUE(level > 1 || row->nMaxHP == hero.nHP) << hero.nID;
        }
}

TEST_F(Content, LobbyTextsAndPicturesExist) {
    for (const SScpEmojiIcon& emoji : Scp<SchemeEmojiIcon>().m_DataList)
        Resource(emoji.nAtlasID);
    // The texts of reminders are keys as well. An empty key passes, as it does elsewhere.
    for (const SScpPushNotification& reminder : Scp<SchemePushNotification>().GetAll()) {
        Text(reminder.szTitle);
        Text(reminder.szContent);
    }
    for (const SScpCptveLevel& level : Scp<SchemeCptveLevel>().m_DataList)
        Text(level.szName);
    for (const SScpCptveSeason& season : Scp<SchemeCptveSeason>().GetAllCptveSeason()) {
        Text(season.szNameKey);
        Text(season.szMinCptveLevelKey);
    }
}

}  // namespace
}  // namespace VoScheme
