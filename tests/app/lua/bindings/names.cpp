/*
 * Guards the names that scripts expect to find, by evaluating them in a fresh script state. The
 * first test only asks whether each name leads to a table, which holds for bound classes and
 * enumerations alike. The second reads single enumerators and compares their numbers, because an
 * enumeration can be bound and still lack some of its values. Neither of them calls a bound
 * function or makes an object.
 */
#include <gtest/gtest.h>

#include "base/text/convert.h"
#include "support/app/script_bench.h"

namespace {

// The client's classes, records and enumerations that scripts rely on.
constexpr std::string_view boundNames =
    "AlertManager BroadcastOptionType CameraCelebrate CameraCloseUp CameraFollow CameraMVP CameraPreview CanvasColor "
    "DragType EStatisticsType FxGoldFly HPBar HeroPubProp HeroRecommendChipInfo ItemType KyAttackScrollCircle "
    "KyBlackBorderMono KyCameraShake KyChatScrollView KyChatViewItem KyContentSizeFitterHelp KyControlInEditorMono "
    "KyDropDown KyDropDownControl KyFadeTransitionMono KyFileHelper.KyFileType KyItemIconMono KyJumpingNumberTextMono "
    "KyMoveScrollCircle KyOnOffBtn KyRawImageLoadMono KyScrollDynamic KyScrollRound KyScrollView KySkillScrollCircle "
    "KySpriteAnimation KyTabButton KyTabButtonImage KyTabButtonText KyUIDepthMono KyUIShake KyUtil LuaEventDispatch "
    "MobAnalyEnum MobHelper NetUtil PlayerCombatInfos RankType RoleShaderType SBallShotContext SCRUser SCameraInfo "
    "SCameraPreviewContext SCameraShakeContext SCombatReadyContext SCombatVideo SCombatWinContext SFollowObjInfo "
    "SItemInfo SMatchStartChooseHeroContext SNoticeInfo SObjCommandBallRobBallCDContext SObjCommandHeroTravelDistance "
    "SObjCommandPlayerReviveCDContext SObjViewOnAddBuffContext SStatisticsEventArgsContext SSwitchDragScreenContext "
    "SUILoadDoneContext SceneTouchEvent ScpUtil ServerNoticeType TipsArgsKey TipsArgsRead TipsScpInfos TweenUtil "
    "UIEventClick UIEventDrag UIEventLongPress UILoadManager UIRestrictScreen UIRostrum Util Vantrix_H5 "
    "Vantrix_LoginModule Vantrix_Pex Vantrix_Push VoAtmosphere VoEventID VoEventType VoNet.MSGID VoNet.SMatchHero "
    "VoNet.SMatchPlayers VoScheme.ESkinAnimType VoScheme.SAgentIP VoScheme.SScpActivity VoScheme.SScpBox "
    "VoScheme.SScpBoxItemWeight VoScheme.SScpBoxLibWeight VoScheme.SScpChampionship VoScheme.SScpChipDiscountsNode "
    "VoScheme.SScpClient VoScheme.SScpClientURL VoScheme.SScpCombatCalculate VoScheme.SScpCptvePrize "
    "VoScheme.SScpCptveSeason VoScheme.SScpCustomModel VoScheme.SScpDungeon VoScheme.SScpGamePlay "
    "VoScheme.SScpGameSceneNode VoScheme.SScpGlobal VoScheme.SScpGuide VoScheme.SScpGuideSteps VoScheme.SScpHeadIcon "
    "VoScheme.SScpHeroCptveLevel VoScheme.SScpHeroMVPInfo VoScheme.SScpHeroModelUITreePoint VoScheme.SScpHeroResInfo "
    "VoScheme.SScpHeroSkillLevel VoScheme.SScpHeroSkin VoScheme.SScpItem VoScheme.SScpItemInfo VoScheme.SScpLevel "
    "VoScheme.SScpMatchNode VoScheme.SScpPassiveSkillLevel VoScheme.SScpRole VoScheme.SScpScene VoScheme.SScpShop "
    "VoScheme.SScpSkill VoScheme.SScpSkillLevel VoScheme.SScpSkillUnLock VoScheme.SScpStorePosNode "
    "VoScheme.SSkillModelInfo VoScheme.SchemeID VoWorld.DungeonStatusID VoWorld.ECombatStateType "
    "VoWorld.ObjCommandDeath VoWorld.ObjCommandViewEffect VoWorld.ObjViewEffect VoWorld.PlayModel "
    "VoWorld.PlayerControl VoWorld.SSkillCD VoWorld.SSkillRangeInfo VoWorld.SkillLineWallDirType "
    "VoWorld.SkillRangeType VoWorld.SkillType VoWorld.VersusType VoWorld.VoSceneLoader "
    "BallStateType BoxFxController CameraPreviewMVP CombineTexture ItemPlaneFX KyModelEventDrag KyModelOnclick "
    "MainSceneController RoleBox TextureCamer";

// The list is cut at single spaces, so each literal but the last has to end in one: without it
// CanvasColor and DragType would join into a name that nothing binds. A dotted name such as
// VoNet.MSGID also needs its first part to be a table, since indexing nil is a script error.
TEST(BoundNames, ResolveInAScript) {
    ScriptBench scripts;
    for (const std::string_view name : VoBase::Split(boundNames, ' '))
        EXPECT_EQ(scripts.Text("type(" + std::string(name) + ")"), "table") << name;
}

// The binder finds names only in the ranges of numbers that it is given, so these are the ends of each range.
TEST(BoundNames, EnumerationsAreBoundToTheirEnds) {
    // If a range stopped one short, its last name would read as nil: with an end of 17,
    // HeroPubProp.Max would be missing instead of 18. EStatisticsType has several cases because
    // its values lie far apart, at 40, 102, 219 and 10000. TeamType.None shows that a range may
    // have to start below zero. When an enumeration gains a value past its range, the case for its
    // end has to move along with the range.
    const std::pair<const char*, const char*> cases[] = {
        {"VoEventID.Guide", "12"},
        {"VoEventType.GrowEffect", "51"},
        {"VoNet.MSGID.Clt_Cht_ShareCombatVideo", "111"},
        {"VoNet.MSGID.Max", "1025"},
        {"VoScheme.SchemeID.Max", "97"},
        {"VoScheme.ESkinAnimType.MVP", "8"},
        {"VoWorld.PlayModel.Max", "6"},
        {"VoWorld.TeamType.None", "-1"},
        {"VoWorld.SkillType.Passive", "4"},
        {"VoWorld.SkillRangeType.Max", "14"},
        {"HeroPubProp.Max", "18"},
        {"ItemType.Max", "22"},
        {"EStatisticsType.Max", "40"},
        {"EStatisticsType.NotAI", "102"},
        {"EStatisticsType.GuideDungeonTip20", "219"},
        {"EStatisticsType.Win", "10000"},
    };
    // One state serves all the cases, since reading a name leaves nothing behind that could affect
    // the next.
    ScriptBench scripts;
    for (const auto& [name, value] : cases)
        EXPECT_EQ(scripts.Text(name), value) << name;
}

}  // namespace
