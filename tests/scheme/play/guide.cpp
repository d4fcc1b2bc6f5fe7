/*
 * Loads a tutorial match and its tips from short made-up texts and checks the records that come
 * out. A test declares LoadedTables, loads a text through it and reads the result with Scp, so the
 * load has to come before the lookup. The match is XML, mostly built by Tutorial, while the tips
 * are comma-separated rows. Where a load is meant to fail or to pass something over, the message
 * is checked as well.
 */
#include "scheme/play/guide.h"

#include <gmock/gmock.h>

#include "scheme/loaded_tables.h"
#include "support/temp_folder.h"

namespace VoScheme {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::SizeIs;

// The text has a single StepInfo0, so a count of "1" agrees with it and a larger one asks for
// steps that aren't there. Guide and GuideLocal both name a hero 3 but differ in gold, camp and
// AI, so a mix-up of the two halves would show.
std::string Tutorial(const std::string& stepCount) {
    return R"(<root><Guide>
        <Init sceneID="1" dungeonID="2" gold="30" stepCount=")" +
           stepCount + R"("/>
        <StepInfo0><BallInfo pos="1;0;2"/><SceneObjID ids="5;6"/>
            <HeroInfo><A id="3" pos="7;8;9" holdBall="true" bornBuff="4" AI="1"/></HeroInfo></StepInfo0>
        <Players><A id="3" heroID="4" camp="1" local="true" name="Iris"/></Players>
    </Guide>
    <GuideLocal sceneID="8" gold="50"><A id="3" camp="2" AI="6"/><A id="5"/></GuideLocal></root>)";
}

TEST(TutorialMatch, StandsBesideThePracticeMatch) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadXML(SchemeID::GuideDungeon, Tutorial("1"))) << tables.Failure();
    const auto& table = Scp<SchemeGuideDungeon>();
    EXPECT_EQ(table.GetGold(true), 30);
    EXPECT_EQ(table.GetGold(false), 50);
    ASSERT_THAT(table.Get().dungeonInfo, SizeIs(1));
    const SGuideDungeonHeroInfo* hero = table.Get().dungeonInfo[0].Get(3);
    ASSERT_TRUE(hero);
    EXPECT_EQ(hero->pos, (Vector3{7, 8, 9}));
    EXPECT_THAT(hero->nBornBuffID, ElementsAre(4));
    // 4 is the heroID of the player; a step is searched by the id in its HeroInfo, where there is
    // just 3.
    EXPECT_EQ(table.Get().dungeonInfo[0].Get(4), nullptr);
    ASSERT_THAT(table.Get().mPlayers, SizeIs(1));
    EXPECT_EQ(table.Get().mPlayers[0].nUserID, 3);
    EXPECT_EQ(table.Get().mPlayers[0].nHeroID, 4);
    // The second hero, 5, gives nothing but an id and still counts.
    ASSERT_THAT(table.m_GuideLocalHeroes, SizeIs(2));
    EXPECT_EQ(table.m_GuideLocalHeroes[0].nHeroID, 3);
    EXPECT_EQ(table.m_GuideLocalHeroes[0].nAIID, 6);
}

TEST(TutorialMatch, MayLackWhatAStepDoesntNeedAndThePracticeMatch) {
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadXML(SchemeID::GuideDungeon,
                               "<root><Guide><Init stepCount='1'/><StepInfo0/><Players/></Guide></root>"))
        << tables.Failure();
    EXPECT_THAT(Scp<SchemeGuideDungeon>().Get().dungeonInfo, SizeIs(1));
    // Init has no stepCount here, which reads as no steps. The single step of the load before must
    // not stay behind.
    ASSERT_TRUE(tables.LoadXML(SchemeID::GuideDungeon, "<root><Guide><Init/><Players/></Guide></root>"))
        << tables.Failure();
    EXPECT_THAT(Scp<SchemeGuideDungeon>().Get().dungeonInfo, SizeIs(0));
}

TEST(TutorialMatch, HasAllTheStepsItCounts) {
    // One step too many fails just like an absurd count.
    for (const char* count : {"2", "2000000000"}) {
        LoadedTables tables;
        EXPECT_FALSE(tables.LoadXML(SchemeID::GuideDungeon, Tutorial(count))) << count;
        EXPECT_THAT(tables.Failure(), HasSubstr("GuideDungeon")) << count;
    }
}

TEST(TutorialTips, OneWithoutAReadableConditionAlwaysHolds) {
    LogCapture log;
    LoadedTables tables;
    ASSERT_TRUE(tables.LoadRows(SchemeID::GuideDungeonTip,
                                "1,,[type:1;keep:True][type:12][type:4;targetType:1;range:3000;exist:False],1000,200\n"
                                "2,,[type:12],1000,201\n"
                                "3,,,1000,202\n"));
    const auto& tips = Scp<SchemeGuideDungeonTip>().Get();
    ASSERT_THAT(tips, SizeIs(3));
    ASSERT_THAT(tips[0].szCondition, SizeIs(2));
    EXPECT_EQ(tips[0].szCondition[0]->nType, 1);
    // A cast to a reference throws if the record is of another class, so this line is a check too.
    const auto& enemy = dynamic_cast<const GuideDungeonTipParam_TargetInRange&>(*tips[0].szCondition[1]);
    EXPECT_EQ(enemy.nTargetType, SkillScanTargetType::Enemy);
    EXPECT_EQ(enemy.nRange, 3000);
    EXPECT_THAT(tips[1].szCondition, SizeIs(0));
    EXPECT_THAT(tips[2].szCondition, SizeIs(0));
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("GuideDungeonTip, line 6, column 3 \"\": no condition can be read"));
    EXPECT_THAT(text, Not(HasSubstr("line 7")));
}

}  // namespace
}  // namespace VoScheme
