// The players of a match, the local player's controls, the result, and the lists of recorded matches.

#include "app/facade/custom_match.h"
#include "app/lua/bindings/bindings.h"
#include "base/events/camera_records.h"
#include "base/game/players.h"
#include "match/online/combat_video.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "match/result/result_record.h"
#include "scheme/manager.h"
#include "scheme/play/roles.h"
#include "scheme/play/skill_ranges.h"
#include "world/object/registry.h"

namespace VoApp {

using namespace VoBase;

namespace {

// The quoted names are plain strings that the compiler can't check against the members. Renaming a
// C++ field therefore leaves its script name as it was, while changing a string breaks only the
// scripts that use it, and only at run time. The VoNet prefix is part of such a string: the C++
// types themselves are found through the namespaces opened in this file.
void BindPlayers(Lua::Binder& binder) {
    using namespace VoWorld;
    // Plain fields go through Add, but nHeroID and nSkinID are given to Property with a getter and
    // no setter, so a script can read these two and not assign them.
    binder.Class<SMatchHero>("VoNet.SMatchHero")
        .Constructor<>()
        .Add("nUserID", &SMatchHero::nUserID)
        .Add("HeroInfo", &SMatchHero::HeroInfo)
        .Add("szName", &SMatchHero::szName)
        .Add("nHeadID", &SMatchHero::nHeadID)
        .Add("nHeadDec", &SMatchHero::nHeadDec)
        .Add("nCamp", &SMatchHero::nCamp)
        .Add("nProgress", &SMatchHero::nProgress)
        .Add("bIsReady", &SMatchHero::bIsReady)
        .Add("bAI", &SMatchHero::bAI)
        .Add("nAIID", &SMatchHero::nAIID)
        .Add("nBoxRandom", &SMatchHero::nBoxRandom)
        .Add("nMedalLevel", &SMatchHero::nMedalLevel)
        .Add("ChipAry", &SMatchHero::ChipAry)
        .Add("nSkillID", &SMatchHero::nSkillID)
        .Add("nRoleLevel", &SMatchHero::nRoleLevel)
        .Property("nHeroID", &SMatchHero::nHeroID)
        .Property("nSkinID", &SMatchHero::nSkinID)
        .Add("GetSkillModel", &SMatchHero::GetSkillModel)
        .Add("SetSkillID",
             [](const SMatchHero& hero, const SScpRole& roleScp) {
                 // The hero is const here, so the call leaves it unchanged. The skill ids are
                 // worked out from the two skill level tables, the hero and the role's scheme row,
                 // and they go back to the script as the return value. A script that wants them
                 // kept in the hero has to store them itself. The tables are fetched anew on each
                 // call, so no reference to them outlives it.
                 return SkillIDsOf(Scp<SchemeSkillLevel>(), Scp<SchemeHeroSkillLevel>(), hero, roleScp);
             })
        .Add("SetHeroInfo", [](SMatchHero& hero, const std::vector<uint32_t>& infos) {
            // The length has to be tested before the fixed-size view is taken below, because first
            // on a span shorter than the requested count is undefined behaviour. Only short lists
            // are refused: one entry fewer than HeroPubProp::Max throws with both numbers in the
            // message, exactly Max passes, and Max plus two passes as well, with its last two
            // entries ignored.
            if (infos.size() < HeroPubProp::Max)
                throw std::invalid_argument(
                    Format("expected a list of {0}, got one of {1}", HeroPubProp::Max, infos.size()));
            // The view has its length in its type and owns nothing. It points into the vector made
            // for this call, so it is valid only until the call returns.
            hero.SetHeroInfo(std::span(infos).first<HeroPubProp::Max>());
        });
    // There is no constructor and heros is read-only, so a script works with a list that C++ hands
    // it and can't put another list in its place.
    binder.Class<SMatchPlayers>("VoNet.SMatchPlayers")
        .ReadOnly("heros", &SMatchPlayers::heros)
        .Add("Get", &SMatchPlayers::Get);
    // Unlike SMatchPlayers, this type has a default constructor and fields bound with Add, so a
    // script can create one and fill it in field by field.
    binder.Class<SFollowObjInfo>("SFollowObjInfo")
        .Constructor<>()
        .Add("nID", &SFollowObjInfo::nID)
        .Add("nCamp", &SFollowObjInfo::nCamp)
        .Add("nHeroID", &SFollowObjInfo::nHeroID)
        .Add("szName", &SFollowObjInfo::szName);
}

// This is the one helper here that doesn't open VoWorld, as CustomDungeon is already visible from
// VoApp or VoBase. A VoWorld type added here would need its full name or the same using line.
void BindCustomMatch(Lua::Binder& binder) {
    // Both types of this helper can be created and filled from a script.
    binder.Class<CustomDungeon>("CustomDungeon")
        .Constructor<>()
        .Add("nDungeonID", &CustomDungeon::nDungeonID)
        .Add("szDungeonName", &CustomDungeon::szDungeonName)
        .Add("HeroDataList", &CustomDungeon::HeroDataList);
    // The nested type needs a registration of its own, since the outer one covers just the members
    // listed for it. The dot in the name is part of the string, mirroring the C++ nesting.
    binder.Class<CustomDungeon::HeroData>("CustomDungeon.HeroData")
        .Constructor<>()
        .Add("nHeroID", &CustomDungeon::HeroData::nHeroID)
        .Add("bIsTeam", &CustomDungeon::HeroData::bIsTeam)
        .Add("szHeroName", &CustomDungeon::HeroData::szHeroName)
        .Add("HeroAiID", &CustomDungeon::HeroData::HeroAiID);
}

// Three types are registered here: the control object, which scripts reach through a shared
// instance, and two plain value types, which scripts can create for themselves.
void BindPlayerControl(Lua::Binder& binder) {
    using namespace VoWorld;
    // Service takes the address of the Instance function, not its result, and no constructor is
    // offered, so scripts share the C++ object instead of making another. IsGuide and
    // IsGuideDungeon are the read-only script names of m_bGuide and m_bGuideDungeon. mLocalCamp
    // and mLocalTeam aren't members of PlayerControl but of what mLocal() returns, so they need
    // lambdas. These call mLocal() on every read and write, so no reference to it is kept between
    // accesses. The properties from IsLocalDungeon to IsEnergyFull have a getter alone and can't
    // be assigned.
    binder.Class<PlayerControl>("VoWorld.PlayerControl")
        .Service<&PlayerControl::Instance>("Instance")
        .Add("SetLocalUserID", &PlayerControl::SetLocalUserID)
        .Add("SetCombatGetBox", &PlayerControl::SetCombatGetBox)
        .Add("Move", &PlayerControl::Move)
        .Add("StopMove", &PlayerControl::StopMove)
        .Add("Skill", &PlayerControl::Skill)
        .Add("StopSkill", &PlayerControl::StopSkill)
        .Add("BroadcastCombatEmoji", &PlayerControl::BroadcastCombatEmoji)
        .Add("BroadcastCombatInstruct", &PlayerControl::BroadcastCombatInstruct)
        .Add("SwitchCamera", &PlayerControl::SwitchCamera)
        .Add("bShowRoleLine", &PlayerControl::bShowRoleLine)
        .ReadOnly("mLocalID", &PlayerControl::mLocalID)
        .ReadOnly("nCameraFollowID", &PlayerControl::nCameraFollowID)
        .ReadOnly("IsGuide", &PlayerControl::m_bGuide)
        .ReadOnly("IsGuideDungeon", &PlayerControl::m_bGuideDungeon)
        .Property(
            "mLocalCamp", [](const PlayerControl& self) { return self.mLocal().mLocalCamp; },
            [](PlayerControl& self, uint32_t camp) { self.mLocal().mLocalCamp = camp; })
        .Property(
            "mLocalTeam", [](const PlayerControl& self) { return self.mLocal().mLocalTeam; },
            [](PlayerControl& self, TeamType team) { self.mLocal().mLocalTeam = team; })
        .Property("IsLocalDungeon", &PlayerControl::IsLocalDungeon)
        .Property("IsMasterView", &PlayerControl::IsMasterView)
        .Property("mDir", &PlayerControl::mDir)
        .Property("mDefaultDir", &PlayerControl::mDefaultDir)
        .Property("mLocalPosition", &PlayerControl::mLocalPosition)
        .Property("mRadius", &PlayerControl::mRadius)
        .Property("IsDeath", &PlayerControl::IsDeath)
        .Property("HoldBoll", &PlayerControl::HoldBoll)
        .Property("IsEnergyFull", &PlayerControl::IsEnergyFull)
        .Add("GetAITrust", &PlayerControl::GetAITrust)
        .Add("GetMaxHP", &PlayerControl::GetMaxHP)
        .Add("IsSameCampWithLocal", &PlayerControl::IsSameCampWithLocal)
        .Add("IsCooldDown", &PlayerControl::IsCooldDown)
        .Add("HoldBollSkillState", &PlayerControl::HoldBollSkillState)
        .Add("CheckeSkillFlag", &PlayerControl::CheckeSkillFlag)
        .Add("SkillConditionCheck", &PlayerControl::SkillConditionCheck)
        .Add("IsPressSkill", &PlayerControl::IsPressSkill)
        .Add("IsUseingSkill", &PlayerControl::IsUseingSkill)
        .Add("GetSkillRangeInfo", &PlayerControl::GetSkillRangeInfo)
        .Add("GetSkillDir", &PlayerControl::GetSkillDir)
        .Add("GetRandomSectorSkillDir", &PlayerControl::GetRandomSectorSkillDir)
        .Add("CheckHaveTeammate", &PlayerControl::CheckHaveTeammate);
    // The default constructor and the Add bindings let a script build a range description from
    // nothing. Every field has to be listed by hand: one added to the struct stays invisible to
    // scripts until it gets a line here.
    binder.Class<SSkillRangeInfo>("VoWorld.SSkillRangeInfo")
        .Constructor<>()
        .Add("nRangeType", &SSkillRangeInfo::nRangeType)
        .Add("nNormalRange", &SSkillRangeInfo::nNormalRange)
        .Add("nAIRange", &SSkillRangeInfo::nAIRange)
        .Add("nTargetType", &SSkillRangeInfo::nTargetType)
        .Add("nSectorAngle", &SSkillRangeInfo::nSectorAngle)
        .Add("nRectWidth", &SSkillRangeInfo::nRectWidth)
        .Add("nCircle2Range", &SSkillRangeInfo::nCircle2Range)
        .Add("nScanRange", &SSkillRangeInfo::nScanRange)
        .Add("nDirType", &SSkillRangeInfo::nDirType)
        .Add("nShootMaxAmplitude", &SSkillRangeInfo::nShootMaxAmplitude)
        .Add("nShootMaxAmplitudeTime", &SSkillRangeInfo::nShootMaxAmplitudeTime);
    // Like SSkillRangeInfo, this is a value that a script may create and change.
    binder.Class<SCameraInfo>("SCameraInfo")
        .Constructor<>()
        .Add("pos", &SCameraInfo::pos)
        .Add("rotation", &SCameraInfo::rotation)
        .Add("field", &SCameraInfo::field);
}

// The result types are for reading: none of the three has a constructor, and no field of theirs is
// bound with Add. A new field should use ReadOnly as well if scripts are to stay unable to alter a
// result.
void BindResult(Lua::Binder& binder) {
    using namespace VoWorld;
    binder.Class<SStatisticsValue>("SStatisticsValue")
        .ReadOnly("nType", &SStatisticsValue::nType)
        .ReadOnly("nValue", &SStatisticsValue::nValue);
    // nMVPKey is the one value here bound through Property, with no setter, so it is as read-only
    // as the fields around it.
    binder.Class<PlayerCombatInfos>("PlayerCombatInfos")
        .ReadOnly("nUserID", &PlayerCombatInfos::nUserID)
        .ReadOnly("nHeroID", &PlayerCombatInfos::nHeroID)
        .ReadOnly("nHeadID", &PlayerCombatInfos::nHeadID)
        .ReadOnly("nAIID", &PlayerCombatInfos::nAIID)
        .ReadOnly("szName", &PlayerCombatInfos::szName)
        .ReadOnly("bEnemy", &PlayerCombatInfos::bEnemy)
        .ReadOnly("mStatisticsList", &PlayerCombatInfos::mStatisticsList)
        .ReadOnly("nTopIndex", &PlayerCombatInfos::nTopIndex)
        .ReadOnly("nScore", &PlayerCombatInfos::nScore)
        .ReadOnly("nTopType", &PlayerCombatInfos::nTopType)
        .ReadOnly("nMVPTotalScore", &PlayerCombatInfos::nMVPTotalScore)
        .ReadOnly("mMVPScoreList", &PlayerCombatInfos::mMVPScoreList)
        .ReadOnly("mPraiseScoreList", &PlayerCombatInfos::mPraiseScoreList)
        .Property("nMVPKey", &PlayerCombatInfos::nMVPKey)
        .Add("GetStatisticsValue", &PlayerCombatInfos::GetStatisticsValue)
        .Add("CompareTo", &PlayerCombatInfos::CompareTo);
    // GetAllPlayerInfo is a lambda because it hands out a data member under a method's name. Its
    // return type is deduced, which drops references, so the script receives a copy of the member
    // and not the record's own. GetPlayerInfos and GetStatisticsCount are bound directly to the
    // methods.
    binder.Class<CombatRecord>("CombatRecord")
        .ReadOnly("bWinTeam", &CombatRecord::bWinTeam)
        .ReadOnly("nMVPPlayerID", &CombatRecord::nMVPPlayerID)
        .ReadOnly("nSelfScore", &CombatRecord::nSelfScore)
        .ReadOnly("nEnemyScore", &CombatRecord::nEnemyScore)
        .ReadOnly("nCombatUseTime", &CombatRecord::nCombatUseTime)
        .ReadOnly("szCombatEndTime", &CombatRecord::szCombatEndTime)
        .ReadOnly("nPlayModel", &CombatRecord::nPlayModel)
        .ReadOnly("szKey", &CombatRecord::szKey)
        .ReadOnly("nWinCamp", &CombatRecord::nWinCamp)
        .Add("GetAllPlayerInfo", [](const CombatRecord& record) { return record.m_AllPlayerDungeonInfos; })
        .Add("GetPlayerInfos", &CombatRecord::GetPlayerInfos)
        .Add("GetStatisticsCount", &CombatRecord::GetStatisticsCount);
}

// Recorded matches follow the same rule as results: neither type has a constructor and no data
// field can be assigned from a script.
void BindVideos(Lua::Binder& binder) {
    using namespace VoWorld;
    // szName passes through a getter that names std::string as its return type, so the field is
    // converted and each read yields a new string, independent of the user entry.
    binder.Class<SCRUser>("SCRUser")
        .ReadOnly("nUserID", &SCRUser::nUserID)
        .ReadOnly("nHeadIcon", &SCRUser::nHeadIcon)
        .ReadOnly("nCptveLevel", &SCRUser::nCptveLevel)
        .ReadOnly("nCamp", &SCRUser::nCamp)
        .ReadOnly("bAI", &SCRUser::bAI)
        .ReadOnly("nAIID", &SCRUser::nAIID)
        .ReadOnly("bLocal", &SCRUser::bLocal)
        .ReadOnly("HeroInfo", &SCRUser::HeroInfo)
        .ReadOnly("ChipInfo", &SCRUser::ChipInfo)
        .ReadOnly("nStatisticsKey", &SCRUser::nStatisticsKey)
        .ReadOnly("nStatisticsValue", &SCRUser::nStatisticsValue)
        .ReadOnly("bWinCamp", &SCRUser::bWinCamp)
        .Property("szName", [](const SCRUser& user) -> std::string { return user.szName; })
        .Add("GetHeroID", &SCRUser::GetHeroID)
        .Add("GetHeroSkinID", &SCRUser::GetHeroSkinID)
        .Add("ToString", &SCRUser::ToString);
    // nDungeonID and DungeonID are separate entries: the first reads the stored field, the second
    // calls a getter. The camp scores and the blue and red scores are likewise bound to fields of
    // their own, so nothing in this binding keeps the pairs in step.
    binder.Class<SCombatVideo>("SCombatVideo")
        .ReadOnly("nVersion", &SCombatVideo::nVersion)
        .ReadOnly("nDungeonID", &SCombatVideo::nDungeonID)
        .ReadOnly("nPlayModel", &SCombatVideo::nPlayModel)
        .ReadOnly("nVersusType", &SCombatVideo::nVersusType)
        .ReadOnly("nGamePlayID", &SCombatVideo::nGamePlayID)
        .ReadOnly("nSceneID", &SCombatVideo::nSceneID)
        .ReadOnly("nServerFPS", &SCombatVideo::nServerFPS)
        .ReadOnly("nClientFPS", &SCombatVideo::nClientFPS)
        .ReadOnly("nCamp1Score", &SCombatVideo::nCamp1Score)
        .ReadOnly("nCamp2Score", &SCombatVideo::nCamp2Score)
        .ReadOnly("nCombatTime", &SCombatVideo::nCombatTime)
        .ReadOnly("nMVPUserID", &SCombatVideo::nMVPUserID)
        .ReadOnly("nWinCamp", &SCombatVideo::nWinCamp)
        .ReadOnly("nSaveTime", &SCombatVideo::nSaveTime)
        .ReadOnly("nLikes", &SCombatVideo::nLikes)
        .ReadOnly("nViews", &SCombatVideo::nViews)
        .ReadOnly("Users", &SCombatVideo::Users)
        .ReadOnly("bWinCamp", &SCombatVideo::bWinCamp)
        .ReadOnly("nBlueScore", &SCombatVideo::nBlueScore)
        .ReadOnly("nRedScore", &SCombatVideo::nRedScore)
        .ReadOnly("nLocalCamp", &SCombatVideo::nLocalCamp)
        .ReadOnly("bNewFlag", &SCombatVideo::bNewFlag)
        .Property("DungeonID", &SCombatVideo::DungeonID)
        .Add("GetStatisticsCount", &SCombatVideo::GetStatisticsCount)
        .Add("GetAllPlayerInfo", &SCombatVideo::GetAllPlayerInfo)
        .Add("ToString", &SCombatVideo::ToString);
}

}  // namespace

// The helpers above sit in an unnamed namespace, so this is the way in from other source files. No
// type registered by them names another as its base class, so inheritance puts no demand on their
// order. A helper that isn't called here still compiles, but its types stay unknown to scripts.
void BindMatchRecords(Lua::Binder& binder) {
    BindPlayers(binder);
    BindCustomMatch(binder);
    BindPlayerControl(binder);
    BindResult(binder);
    BindVideos(binder);
}

}  // namespace VoApp
