// The enumerations of events, messages, matches and tables.

#include "app/lua/bindings/bindings.h"
#include "base/events/view_commands.h"
#include "base/game/players.h"
#include "base/game/statistics_types.h"
#include "match/dungeon.h"
#include "match/phases/combat_states.h"
#include "net/clients/login.h"
#include "net/messages/ids.h"
#include "scheme/lobby/items.h"
#include "scheme/lobby/ranked.h"
#include "scheme/play/skill_ranges.h"
#include "view/object/model_look.h"

namespace VoApp {

using namespace VoBase;

namespace {

// The members that take such an enumeration use it as an index. So scripts can read its Max, but not pass it.
template <class Index>
void AddIndexEnum(Lua::Binder& binder, std::string_view name) {
    // The first number is the start of the range and the second is its length. With a Max of 4 it
    // starts at -1 and is 5 long, so it holds -1, 0, 1, 2 and 3 and stops just short of Max. A
    // length of Max + 2 would take in Max, and a script could then pass an index one past the
    // last. The sum needs an enum that converts to a number by itself, which a plain enum class
    // doesn't.
    binder.Enum<Index, -1, Index::Max + 1>(name);
    // Max lies outside the range above, so it gets a getter of its own. Both calls use the same
    // name, so that scripts find Max beside the other members.
    binder.Module(name).Property("Max", [] { return Index::Max; });
}

// Tables and messages may have numbers of such an enumeration that have no name, so a look-up just doesn't find one.
template <class E>
void TakeAnyNumber() {
    // The flag belongs to the type, not to a binder or a single range, because boundType is a
    // variable template with one object for each E. Setting it once covers all ranges of E. In
    // return, a wrong number from a script is no longer caught for this type, so don't use it for
    // the enumerations of AddIndexEnum, whose numbers serve as indices.
    Lua::boundType<E>.takesAnyNumber = true;
}

// The two small enumerations are given as ranges, VoEventType as a list written by hand. A range
// takes in a new enumerator by itself if its number lies inside, while the list has to be extended
// for each one.
void BindEventEnums(Lua::Binder& binder) {
    // Covers 1 to 16, as the second number is a length and not the end. An enumerator numbered 0
    // or 17 would stay unbound.
    binder.Enum<VoEventID, 1, 16>("VoEventID");
    binder.Enum<BroadcastOptionType, 0, 8>("BroadcastOptionType");
    // Each pair ties the name that scripts use to its value. The compiler checks only the right
    // half: renaming an enumerator breaks the build here, but a misspelt string compiles, and
    // scripts then see that spelling. Nor does it report an enumerator that is missing from the
    // list. So keep each string equal to its enumerator and add a pair with each event that
    // scripts should know by name. The numbers aren't written here, so renumbering the events
    // needs no change to the list.
    binder.Enum<VoEventType>("VoEventType",
                             {
                                 {"NetConnecting", VoEventType::NetConnecting},
                                 {"NetConnected", VoEventType::NetConnected},
                                 {"NetHandshakeDone", VoEventType::NetHandshakeDone},
                                 {"NetClose", VoEventType::NetClose},
                                 {"NetError", VoEventType::NetError},
                                 {"ScpLoadDone", VoEventType::ScpLoadDone},
                                 {"LuaLoadDone", VoEventType::LuaLoadDone},
                                 {"VersionLoadDone", VoEventType::VersionLoadDone},
                                 {"PerformanceTestDone", VoEventType::PerformanceTestDone},
                                 {"AILoadDone", VoEventType::AILoadDone},
                                 {"LuaLoadError", VoEventType::LuaLoadError},
                                 {"ResLoadDone", VoEventType::ResLoadDone},
                                 {"UILoginLoadDone", VoEventType::UILoginLoadDone},
                                 {"UILoadDone", VoEventType::UILoadDone},
                                 {"ResLoadError", VoEventType::ResLoadError},
                                 {"CombatReadyFromBattleServer", VoEventType::CombatReadyFromBattleServer},
                                 {"CombatPreview", VoEventType::CombatPreview},
                                 {"CombatReady", VoEventType::CombatReady},
                                 {"CombatStartCD", VoEventType::CombatStartCD},
                                 {"CombatPlaying", VoEventType::CombatPlaying},
                                 {"CombatCelebrate", VoEventType::CombatCelebrate},
                                 {"CombatEnd", VoEventType::CombatEnd},
                                 {"CombatWin", VoEventType::CombatWin},
                                 {"CombatTimeOver", VoEventType::CombatTimeOver},
                                 {"CombatNormalTimeOver", VoEventType::CombatNormalTimeOver},
                                 {"CombatOverPreview", VoEventType::CombatOverPreview},
                                 {"CombatMVP", VoEventType::CombatMVP},
                                 {"CombatMVPSlow", VoEventType::CombatMVPSlow},
                                 {"CombatRelease", VoEventType::CombatRelease},
                                 {"StatisticsEvent", VoEventType::StatisticsEvent},
                                 {"CombatReleaseFromServer", VoEventType::CombatReleaseFromServer},
                                 {"DungeonRelease", VoEventType::DungeonRelease},
                                 {"CombatPause", VoEventType::CombatPause},
                                 {"CombatClose", VoEventType::CombatClose},
                                 {"CombatReconnection", VoEventType::CombatReconnection},
                                 {"ObjSkillDamage", VoEventType::ObjSkillDamage},
                                 {"ObjHPChange", VoEventType::ObjHPChange},
                                 {"BallShot", VoEventType::BallShot},
                                 {"BallHitBorder", VoEventType::BallHitBorder},
                                 {"ObjHitBorder", VoEventType::ObjHitBorder},
                                 {"ObjDeath", VoEventType::ObjDeath},
                                 {"ObjPickUpBall", VoEventType::ObjPickUpBall},
                                 {"ObjGrabBall", VoEventType::ObjGrabBall},
                                 {"CollisionCreate", VoEventType::CollisionCreate},
                                 {"CollisionRelease", VoEventType::CollisionRelease},
                                 {"ObjRevive", VoEventType::ObjRevive},
                                 {"ObjDoSkill", VoEventType::ObjDoSkill},
                                 {"ObjUnStealth", VoEventType::ObjUnStealth},
                                 {"SkillChannelDone", VoEventType::SkillChannelDone},
                                 {"AIPathGridChange", VoEventType::AIPathGridChange},
                                 {"ObjPickUpSceneProp", VoEventType::ObjPickUpSceneProp},
                                 {"ObjCure", VoEventType::ObjCure},
                                 {"ObjMusicBoxFlagChange", VoEventType::ObjMusicBoxFlagChange},
                                 {"ObjDogStatusChange", VoEventType::ObjDogStatusChange},
                                 {"ObjResLoadDone", VoEventType::ObjResLoadDone},
                                 {"PlayAnim", VoEventType::PlayAnim},
                                 {"ObjMove", VoEventType::ObjMove},
                                 {"BallMove", VoEventType::BallMove},
                                 {"BallFollow", VoEventType::BallFollow},
                                 {"ObjSkill", VoEventType::ObjSkill},
                                 {"ObjFX", VoEventType::ObjFX},
                                 {"ObjAudio", VoEventType::ObjAudio},
                                 {"BallKeep", VoEventType::BallKeep},
                                 {"ObjSetPos", VoEventType::ObjSetPos},
                                 {"OnBallHolderInPenalty", VoEventType::OnBallHolderInPenalty},
                                 {"OnBallHolderOutPenalty", VoEventType::OnBallHolderOutPenalty},
                                 {"Death", VoEventType::Death},
                                 {"HPChange", VoEventType::HPChange},
                                 {"GoalieMove", VoEventType::GoalieMove},
                                 {"YFly", VoEventType::YFly},
                                 {"Static", VoEventType::Static},
                                 {"ViewEffect", VoEventType::ViewEffect},
                                 {"BallBorn", VoEventType::BallBorn},
                                 {"HoldBall", VoEventType::HoldBall},
                                 {"OnHit", VoEventType::OnHit},
                                 {"ViewEnd", VoEventType::ViewEnd},
                                 {"BallReflect", VoEventType::BallReflect},
                                 {"BallControl", VoEventType::BallControl},
                                 {"SetAnims", VoEventType::SetAnims},
                                 {"ObjBorn", VoEventType::ObjBorn},
                                 {"Weak", VoEventType::Weak},
                                 {"SetAnimSpeed", VoEventType::SetAnimSpeed},
                                 {"BulletTime", VoEventType::BulletTime},
                                 {"BallChangeAffixAcceleration", VoEventType::BallChangeAffixAcceleration},
                                 {"OnAddBuff", VoEventType::OnAddBuff},
                                 {"BulletTimeStart", VoEventType::BulletTimeStart},
                                 {"BulletTimeEnd", VoEventType::BulletTimeEnd},
                                 {"RoleRevive", VoEventType::RoleRevive},
                                 {"RoleReviveExecute", VoEventType::RoleReviveExecute},
                                 {"EnergyFull", VoEventType::EnergyFull},
                                 {"EnergyClear", VoEventType::EnergyClear},
                                 {"BallWithAnim", VoEventType::BallWithAnim},
                                 {"BulletCooldown", VoEventType::BulletCooldown},
                                 {"ObjTeleport", VoEventType::ObjTeleport},
                                 {"GoalieWeak", VoEventType::GoalieWeak},
                                 {"ActionAnim", VoEventType::ActionAnim},
                                 {"RoleReviveDone", VoEventType::RoleReviveDone},
                                 {"WayPoint", VoEventType::WayPoint},
                                 {"BulletYoyoBack", VoEventType::BulletYoyoBack},
                                 {"BallRobBallCD", VoEventType::BallRobBallCD},
                                 {"PlayerReviveCD", VoEventType::PlayerReviveCD},
                                 {"PickupRange", VoEventType::PickupRange},
                                 {"MusicBoxChange", VoEventType::MusicBoxChange},
                                 {"BulletLockInRange", VoEventType::BulletLockInRange},
                                 {"GrowEffect", VoEventType::GrowEffect},
                                 {"SceneLoadDone", VoEventType::SceneLoadDone},
                                 {"BallShotFX", VoEventType::BallShotFX},
                                 {"WillGoal", VoEventType::WillGoal},
                                 {"GoalFail", VoEventType::GoalFail},
                                 {"SceneLighting", VoEventType::SceneLighting},
                                 {"AddFX", VoEventType::AddFX},
                                 {"BallIdle", VoEventType::BallIdle},
                                 {"RoleLevelUp", VoEventType::RoleLevelUp},
                                 {"LoginDone", VoEventType::LoginDone},
                                 {"MatchSuccess", VoEventType::MatchSuccess},
                                 {"StartChooseHero", VoEventType::StartChooseHero},
                                 {"BattleLoginDone", VoEventType::BattleLoginDone},
                                 {"LoadProgressUpdate", VoEventType::LoadProgressUpdate},
                                 {"ReadyUpdate", VoEventType::ReadyUpdate},
                                 {"MatchDone", VoEventType::MatchDone},
                                 {"WaitStartLoad", VoEventType::WaitStartLoad},
                                 {"StartLoad", VoEventType::StartLoad},
                                 {"Connect2LoginDone", VoEventType::Connect2LoginDone},
                                 {"RefreshBuddyList", VoEventType::RefreshBuddyList},
                                 {"RefreshBuddyApplyList", VoEventType::RefreshBuddyApplyList},
                                 {"BuddySearchDone", VoEventType::BuddySearchDone},
                                 {"CameraMVPDone", VoEventType::CameraMVPDone},
                                 {"CameraShake", VoEventType::CameraShake},
                                 {"CameraEffect", VoEventType::CameraEffect},
                                 {"SkillCloseUp", VoEventType::SkillCloseUp},
                                 {"CameraFollowBall", VoEventType::CameraFollowBall},
                                 {"DragScreen", VoEventType::DragScreen},
                                 {"SwitchCameraFollow", VoEventType::SwitchCameraFollow},
                                 {"JumpCombatMVP", VoEventType::JumpCombatMVP},
                                 {"CameraFollowShooter", VoEventType::CameraFollowShooter},
                                 {"SwitchDragScreen", VoEventType::SwitchDragScreen},
                                 {"Login_RegisterSuccess", VoEventType::Login_RegisterSuccess},
                                 {"Login_RegisterError", VoEventType::Login_RegisterError},
                                 {"Login_LoginSuccess", VoEventType::Login_LoginSuccess},
                                 {"Login_LoginError", VoEventType::Login_LoginError},
                                 {"Login_NewActor", VoEventType::Login_NewActor},
                                 {"Login_NewActorError", VoEventType::Login_NewActorError},
                                 {"Login_Login3rdError", VoEventType::Login_Login3rdError},
                                 {"Login_Login3rdNotRight", VoEventType::Login_Login3rdNotRight},
                                 {"Login_Notice", VoEventType::Login_Notice},
                                 {"Login_NoticeError", VoEventType::Login_NoticeError},
                                 {"Login_ServerList", VoEventType::Login_ServerList},
                                 {"Login_ServerListError", VoEventType::Login_ServerListError},
                                 {"GuideFinish", VoEventType::GuideFinish},
                                 {"GuideMoveToWaypoint", VoEventType::GuideMoveToWaypoint},
                                 {"GuideUseSkill", VoEventType::GuideUseSkill},
                                 {"GuideCelebrate", VoEventType::GuideCelebrate},
                                 {"GuideBallKeep", VoEventType::GuideBallKeep},
                             });
}

void BindNetEnums(Lua::Binder& binder) {
    using namespace VoNet;
    // Covers 0 to namedIDs - 1. The length is a template argument, so namedIDs must be known at
    // compile time, and a message numbered namedIDs or higher gets no name from this call.
    binder.Enum<MSGID, 0, namedIDs>("VoNet.MSGID");
    // Adds 1024 and 1025 under the name already used above, which relies on Enum extending a name
    // that is bound before. The two ranges stay apart as long as namedIDs is at most 1024.
    binder.Enum<MSGID, 1024, 2>("VoNet.MSGID");
    // Covers 1 to 8. Scripts find it without the VoNet prefix that MSGID has.
    binder.Enum<ServerNoticeType, 1, 8>("ServerNoticeType");
}

// The using directive shortens the C++ names only. Scripts know just the string, and whether it
// has a prefix is settled line by line, so changing a string breaks the scripts that use it while
// the C++ code still compiles.
void BindMatchEnums(Lua::Binder& binder) {
    using namespace VoWorld;
    // These two ranges follow Max, so an enumerator put in before Max is bound with no change
    // here. The fixed ranges below must be widened by hand: PlayModel holds 0 to 15, and an
    // enumerator numbered 16 would be left out.
    AddIndexEnum<SkillType>(binder, "VoWorld.SkillType");
    AddIndexEnum<TeamType>(binder, "VoWorld.TeamType");
    binder.Enum<PlayModel, 0, 16>("VoWorld.PlayModel");
    binder.Enum<VersusType, 0, 16>("VoWorld.VersusType");
    binder.Enum<ECombatStateType, 0, 16>("VoWorld.ECombatStateType");
    binder.Enum<DungeonStatusID, 0, 16>("VoWorld.DungeonStatusID");
    binder.Enum<ObjViewEffect, 0, 16>("VoWorld.ObjViewEffect");
    binder.Enum<SkillRangeType, 0, 16>("VoWorld.SkillRangeType");
    // Starts at -1, so with the same length of 16 it ends at 14, not at 15 like its neighbours. A
    // start of 0 would shut out -1.
    binder.Enum<SkillScanTargetType, -1, 16>("VoWorld.SkillScanTargetType");
    binder.Enum<SkillLineWallDirType, 0, 16>("VoWorld.SkillLineWallDirType");
    binder.Enum<VoView::RoleShaderType, 0, 8>("RoleShaderType");
    // Gives neither range nor list, so the numbers covered are settled by Enum's own defaults.
    binder.Enum<HeroPubProp>("HeroPubProp");
    // The names lie in four blocks: 0 to 47, 100 to 107, 200 to 223, and 10000 alone. Together
    // they span 81 numbers, where a single range would have to span 10001. All four calls use one
    // name, so scripts see one enumeration. A new enumerator needs a number inside a block or a
    // longer block: 48 and 108 both fall into gaps.
    binder.Enum<EStatisticsType, 0, 48>("EStatisticsType");
    binder.Enum<EStatisticsType, 100, 8>("EStatisticsType");
    binder.Enum<EStatisticsType, 200, 24>("EStatisticsType");
    binder.Enum<EStatisticsType, 10000, 1>("EStatisticsType");
    // A number from a gap, such as 150, has no name but is still accepted. One call is enough for
    // the four blocks.
    TakeAnyNumber<EStatisticsType>();
}

void BindTableEnums(Lua::Binder& binder) {
    using namespace VoScheme;
    // Covers 0 to 111. SchemeID doesn't get TakeAnyNumber, so a table numbered 112 needs a greater
    // length here before scripts can use it.
    binder.Enum<SchemeID, 0, 112>("VoScheme.SchemeID");
    AddIndexEnum<ESkinAnimType>(binder, "VoScheme.ESkinAnimType");
    // Names come from 0 to 31 only, but the next call lets other numbers pass too. An item of type
    // 40 still goes through and a look-up of its name finds nothing, so scripts must be ready for
    // a type without a name.
    binder.Enum<ItemType, 0, 32>("ItemType");
    TakeAnyNumber<ItemType>();
    binder.Enum<RankType, 0, 16>("RankType");
    // Needed besides the call for ItemType, because the flag is set for each type separately.
    TakeAnyNumber<RankType>();
}

}  // namespace

// No script name is bound in more than one of these groups, so none of them extends an enumeration
// that another has begun. Ranges that share a name, as for MSGID and EStatisticsType, stay
// together in one group.
void BindEnumerations(Lua::Binder& binder) {
    BindEventEnums(binder);
    BindNetEnums(binder);
    BindMatchEnums(binder);
    BindTableEnums(binder);
}

}  // namespace VoApp
