/*
 * Fills the client's settings and a smaller SDK record from one XML text. Two lists pair
 * attributes with the fields that receive them, and small helpers build the paths to fields inside
 * indexed lists. A load first puts both records back to their defaults, then reads the SDK
 * element, the listed attributes and the combat boxes, in that order. The boxes need a loop of
 * their own, because their number is open and their keys come from the text. A repeated box id is
 * refused, whereas a missing audio element is only logged.
 */
#include "scheme/settings/client.h"

#include "base/log.h"
#include "scheme/play/limits.h"

namespace VoScheme {
namespace {

using C = SScpClient;

// Builds the path to one number of a ball effect. Inside follows a member pointer as a member and
// takes anything else as an index, so Ball(FXBallType::Idle, &SFXID::nEID) ends at
// BallFX[Idle].nEID, and without the second argument at BallFX[Idle].nID. The path holds only
// member pointers and the index, no record, so it can be built once and applied to whichever
// SScpClient is being filled. The index goes straight to BallFX, which must therefore have an
// element for every type that the list names.
auto Ball(FXBallType type, uint32_t SFXID::* id = &SFXID::nID) {
    return Inside(&C::BallFX, type, id);
}

// The same for RoleFX. The two numbers of an element needn't be an id and an eid: for Huan the
// list puts "blueid" into nID and "redid" into nEID, and SparkleHuan holds its blue and gold
// variants in the same way. "glodid" has an element to itself, NormalGoldHuan, and uses only its
// nID.
auto Role(FXRoleType type, uint32_t SFXID::* id = &SFXID::nID) {
    return Inside(&C::RoleFX, type, id);
}

// This path stops at the index, because an element of AudioResID is itself the field to fill.
// Reflect doesn't go through here, as it lies in another list, BallAudioResID.
auto Sound(SysAudioResType type) {
    return Inside(&C::AudioResID, type);
}

// The position in statisticsBuffs is the numeric value of the enumerator, so renumbering
// EStatisticsType moves the settings to other positions. The attribute "19" has no enumerator in
// the list below and gives its index as a plain number, which Inside accepts just as well.
auto Buffs(EStatisticsType type) {
    return Inside(&C::statisticsBuffs, type);
}

}  // namespace

// Each line names an element by its path below the root, one of its attributes, the field, and
// sometimes a parser that limits the value, such as AtLeast(1). Without a parser the type of the
// field decides how the text is read. An element with several attributes takes several lines, as
// BallFX/Idle does for "id" and "eid". Effects that have only an "id" line, such as Born or Portal
// under BallFX, leave nEID at its default. The strings must match the spelling in the XML,
// "glodid" and "killMulti" included, so don't tidy them along with the names of the fields.
const Attributes<SScpClient> SScpClient::attributes = {
    {"Language", "current", &C::nLanguage, AtLeast(1)},

    {"BallFX/Idle", "id", Ball(FXBallType::Idle)},
    {"BallFX/Idle", "eid", Ball(FXBallType::Idle, &SFXID::nEID)},
    {"BallFX/Hold", "id", Ball(FXBallType::Hold)},
    {"BallFX/Hold", "eid", Ball(FXBallType::Hold, &SFXID::nEID)},
    {"BallFX/HoldFoot", "id", Ball(FXBallType::HoldFoot)},
    {"BallFX/HoldFoot", "eid", Ball(FXBallType::HoldFoot, &SFXID::nEID)},
    {"BallFX/Shoot", "id", Ball(FXBallType::Shoot)},
    {"BallFX/Shoot", "eid", Ball(FXBallType::Shoot, &SFXID::nEID)},
    {"BallFX/InShoot", "id", Ball(FXBallType::InShoot)},
    {"BallFX/InShoot", "eid", Ball(FXBallType::InShoot, &SFXID::nEID)},
    {"BallFX/BeHit", "id", Ball(FXBallType::BeHit)},
    {"BallFX/BeHit", "eid", Ball(FXBallType::BeHit, &SFXID::nEID)},
    {"BallFX/DoorHit", "id", Ball(FXBallType::DoorHit)},
    {"BallFX/DoorHit", "eid", Ball(FXBallType::DoorHit, &SFXID::nEID)},
    {"BallFX/DoorIn", "id", Ball(FXBallType::DoorIn)},
    {"BallFX/DoorIn", "eid", Ball(FXBallType::DoorIn, &SFXID::nEID)},
    {"BallFX/Pickup", "id", Ball(FXBallType::Pickup)},
    {"BallFX/Pickup", "eid", Ball(FXBallType::Pickup, &SFXID::nEID)},
    {"BallFX/Born", "id", Ball(FXBallType::Born)},
    {"BallFX/ShowBig", "id", Ball(FXBallType::ShowBig)},
    {"BallFX/ShowSmall", "id", Ball(FXBallType::ShowSmall)},
    {"BallFX/HitWall", "id", Ball(FXBallType::HitWall)},
    {"BallFX/Portal", "id", Ball(FXBallType::Portal)},

    {"RoleFX/Death", "id", Role(FXRoleType::Death)},
    {"RoleFX/Death", "eid", Role(FXRoleType::Death, &SFXID::nEID)},
    {"RoleFX/Huan", "blueid", Role(FXRoleType::Huan)},
    {"RoleFX/Huan", "redid", Role(FXRoleType::Huan, &SFXID::nEID)},
    {"RoleFX/Huan", "glodid", Role(FXRoleType::NormalGoldHuan)},
    {"RoleFX/Huan", "sparklebluehuan", Role(FXRoleType::SparkleHuan)},
    {"RoleFX/Huan", "sparklegoldhuan", Role(FXRoleType::SparkleHuan, &SFXID::nEID)},
    {"RoleFX/Line", "id", Role(FXRoleType::Line)},
    {"RoleFX/Born", "id", Role(FXRoleType::Born)},
    {"RoleFX/Born", "eid", Role(FXRoleType::Born, &SFXID::nEID)},
    {"RoleFX/Weak", "id", Role(FXRoleType::Weak)},
    {"RoleFX/Dog", "selfFXID", Inside(&C::DogFootFXID, FXDogFootType::Self)},
    {"RoleFX/Dog", "teamFXID", Inside(&C::DogFootFXID, FXDogFootType::Team)},
    {"RoleFX/Dog", "enemyFXID", Inside(&C::DogFootFXID, FXDogFootType::Enemy)},

    {"BallAudio/Reflect", "resID", Inside(&C::BallAudioResID, BallAudioType::Reflect)},
    {"Audio/HeroDeath", "resID", Sound(SysAudioResType::HeroDeath)},
    {"Audio/GoalBall", "resID", Sound(SysAudioResType::GoalBall)},
    {"Audio/WillGoal", "resID", Sound(SysAudioResType::WillGoal)},
    {"Audio/GoalFail", "resID", Sound(SysAudioResType::GoalFail)},

    {"BallIdle", "clear", &C::nBallIdleClearTime},
    {"BallIdle", "reset", &C::nBallIdleResetTime},

    {"CameraFollow", "offset", &C::mCameraOffset},
    {"CameraFollow", "rotation", &C::mCameraRotation},
    {"CameraFollow", "fieldOfView", &C::mCameraFieldOfView},
    {"CameraFollow", "followSpeed", &C::mCameraFollowSpeed},
    {"CameraFollow", "minDistance", &C::mCameraMinDistance},
    {"CameraFollow", "maxDistance", &C::mCameraMaxDistance},
    {"CameraFollow", "moveLength", &C::mCameraMoveLength},
    {"CameraShake", "amount", Inside(&C::shakeContext, &SCameraShakeContext::fAmount)},
    {"CameraShake", "duration", Inside(&C::shakeContext, &SCameraShakeContext::fDuration)},
    {"CameraShake", "interval", Inside(&C::shakeContext, &SCameraShakeContext::fInterval)},

    {"Statistics", "killMultiTime", &C::mkillMultiTime},
    {"Statistics", "ScoreAssistTime", &C::mScoreAssistTime},
    {"Statistics", "KillAssistTime", &C::mKillAssistTime},
    {"Statistics", "RevengeKillNum", &C::mRevengeKillNum},
    {"Statistics", "StopKillContinuityNum", &C::mStopKillContinuityNum},

    {"CameraEffect", "impendingPrecent", &C::mImpendingPrecent},
    {"CameraEffect", "impendingDeath", &C::mCameraEffectImpendingDeath},
    {"CameraEffect", "death", &C::mCameraEffectDeath},

    {"BuffIDs", "ChannelUnbreak", &C::nBuff_ChannelUnbreak},
    {"BuffIDs", "HeroKillBuffs", &C::aHeroKillBuffs},
    {"BuffIDs", "HoldDoorBuffs", &C::aHoldDoorBuffs},
    {"BuffIDs", "GrabBallBuffs", &C::aGrabBallBuffs},
    {"BuffIDs", "KillAstBuffs", &C::aKillAstBuffs},
    {"BuffIDs", "DeathReviveBuffs", &C::nDeathReviveBuffs},
    {"BuffIDs", "KillNum", Buffs(EStatisticsType::KillNum)},
    {"BuffIDs", "killMulti", Buffs(EStatisticsType::killMulti)},
    {"BuffIDs", "killContinuity", Buffs(EStatisticsType::killContinuity)},
    {"BuffIDs", "PassBallNomal", Buffs(EStatisticsType::PassBallNomal)},
    {"BuffIDs", "PassBallPrecise", Buffs(EStatisticsType::PassBallPrecise)},
    {"BuffIDs", "PassBallMaster", Buffs(EStatisticsType::PassBallMaster)},
    {"BuffIDs", "GrabBall", Buffs(EStatisticsType::GrabBall)},
    {"BuffIDs", "HoldDoor", Buffs(EStatisticsType::HoldDoor)},
    {"BuffIDs", "Score", Buffs(EStatisticsType::Score)},
    {"BuffIDs", "KillAssist", Buffs(EStatisticsType::KillAssist)},
    {"BuffIDs", "ScoreAssist", Buffs(EStatisticsType::ScoreAssist)},
    {"BuffIDs", "Revenge", Buffs(EStatisticsType::Revenge)},
    {"BuffIDs", "StopKillContinuity", Buffs(EStatisticsType::StopKillContinuity)},
    {"BuffIDs", "Aced", Buffs(EStatisticsType::Aced)},
    {"BuffIDs", "Dead", Buffs(EStatisticsType::Dead)},
    {"BuffIDs", "OutputDmg", Buffs(EStatisticsType::OutputDmg)},
    {"BuffIDs", "InputDmg", Buffs(EStatisticsType::InputDmg)},
    {"BuffIDs", "ShootDoor", Buffs(EStatisticsType::ShootDoor)},
    {"BuffIDs", "Rescue", Buffs(EStatisticsType::Rescue)},
    {"BuffIDs", "19", Inside(&C::statisticsBuffs, 19)},
    {"BuffIDs", "GoalFail", Buffs(EStatisticsType::GoalFail)},
    {"BuffIDs", "KillContinuityMax", Buffs(EStatisticsType::KillContinuityMax)},
    {"BuffIDs", "TripleKill", Buffs(EStatisticsType::TripleKill)},
    {"BuffIDs", "DoSkill1", Buffs(EStatisticsType::DoSkill1)},
    {"BuffIDs", "DoSkill2", Buffs(EStatisticsType::DoSkill2)},
    {"BuffIDs", "HeroID", Buffs(EStatisticsType::HeroID)},
    {"BuffIDs", "DragShoot", Buffs(EStatisticsType::DragShoot)},
    {"BuffIDs", "ClickShoot", Buffs(EStatisticsType::ClickShoot)},
    {"BuffIDs", "DragPass", Buffs(EStatisticsType::DragPass)},
    {"BuffIDs", "ClickPass", Buffs(EStatisticsType::ClickPass)},
    {"BuffIDs", "ShootBeGrab", Buffs(EStatisticsType::ShootBeGrab)},
    {"BuffIDs", "ShootBeKeeper", Buffs(EStatisticsType::ShootBeKeeper)},
    {"BuffIDs", "PassFail", Buffs(EStatisticsType::PassFail)},
    {"BuffIDs", "PassSuccess", Buffs(EStatisticsType::PassSuccess)},
    {"BuffIDs", "PassSelf", Buffs(EStatisticsType::PassSelf)},
    {"BuffIDs", "KeepBallCount", Buffs(EStatisticsType::KeepBallCount)},
    {"BuffIDs", "KeepBallSec", Buffs(EStatisticsType::KeepBallSec)},
    {"BuffIDs", "DoSkill0", Buffs(EStatisticsType::DoSkill0)},
    {"BuffIDs", "DoubleKill", Buffs(EStatisticsType::DoubleKill)},
    {"BuffIDs", "LastShoot", Buffs(EStatisticsType::LastShoot)},

    {"SendEmoji", "cd", &C::nSendEmojiCD},
    {"SkillRangeResID", "id", &C::nSkillRangeResID},
    {"UpdateChatDataInterval", "Time", &C::nUpdateChatDataInterval},
    {"CommonResID", "MainUIRoleID", &C::nMainUIRoleID},
    {"CommonResID", "ShowBallResID", &C::nShowBallResID},
    {"MoveSpeed", "min", &C::nMoveSpeedMin, Bounded(Limits::speed)},
    {"MainSceneAudio/AudioResID", "nBgmResID", &C::nBGMResID},
    {"MainSceneAudio/AudioResID", "nLoopBgmResID", &C::nLoopBGMResID},
    {"MainSceneAudio/LoginAudioResID", "nBgmResID", &C::nLoginResID},
    {"MainSceneAudio/LoginAudioResID", "nLoopBgmResID", &C::nLoginLoopBGMResID},
    {"Combat", "AITrustTime", &C::nAITrustTime},
    {"Combat", "SendMoveInterval", &C::fSendMoveInterval},
    {"PerformanceTest", "AndroidScore", &C::fPerformanceTestAndroidScore},
    {"PerformanceTest", "IosScore", &C::fPerformanceTestIosScore},
    {"NetRtt", "Good", &C::NetRttGood},
    {"NetRtt", "Bad", &C::NetRttBad},

    {"GlobalConfig/RoleRotaSpeed", "value", &C::fRoleRotaSpeed},
    {"GlobalConfig/ObjHitBorderInterval", "value", &C::nObjHitBorderInterval},
    {"GlobalConfig/ObjBornClipSpeed", "value", &C::fObjBornClipSpeed},
    {"GlobalConfig/CameraFollowCenter", "value", &C::fCameraFollowCenter},
    {"GlobalConfig/BallMass", "value", &C::fBallMass},
    {"GlobalConfig/BallBounciness", "value", &C::fBallBounciness},
    {"GlobalConfig/BallRotaX", "value", &C::fBallRotaX},
    {"GlobalConfig/ShootBallBaseLength", "value", &C::nShootBallBaseLength},
    {"GlobalConfig/ComBatBgmPitch", "value", &C::fComBatBgmPitch},
    {"GlobalConfig/BgmVolume", "value", &C::fBgmVolume},
    {"GlobalConfig/BulletTimeCD", "value", &C::nBulletTimeCD},
    {"GlobalConfig/AnimCrossFade", "value", &C::fAnimCrossFade},
    {"GlobalConfig/SavaCombatRecordCount", "value", &C::nSavaCombatRecordCount},
    {"GlobalConfig/DribblingSpeed", "value", &C::fDribblingSpeed},
    {"GlobalConfig/DribblingSpeedA", "value", &C::fDribblingSpeedA},
    {"GlobalConfig/DribblingForce", "value", &C::fDribblingForce},
    {"GlobalConfig/StopGoalieSpeed", "value", &C::nStopGoalieSpeed},
    {"GlobalConfig/BallPickUpByTeammateTime", "value", &C::nBallPickUpByTeammateTime},
    {"GlobalConfig/ShootBallDisPercent", "value", &C::nShootBallDisPercent},
    {"GlobalConfig/ShootBallMaxAngle", "value", &C::nShootBallMaxAngle, AtLeast(4000)},  // where curves begin
    {"GlobalConfig/ShootBallMaxAngle2", "value", &C::nShootBallMaxAngle2},
    {"GlobalConfig/ShootBallAngleDivide", "value", &C::nShootBallAngleDivide, AtLeast(1)},
    {"GlobalConfig/DragCameraAgility", "value", &C::fDragCameraAgility},
    {"GlobalConfig/DragCameraSpeed", "value", &C::fDragCameraSpeed},
    {"GlobalConfig/DeathFollowBall", "value", &C::bDeathFollowBall},
    {"GlobalConfig/LockStepMaxScale", "value", &C::nLockStepMaxScale, AtLeast(1)},
    {"GlobalConfig/RockerSpeedPercent", "value", &C::fRockerSpeedPercent},
    {"GlobalConfig/DeathHideModelTime", "value", &C::nDeathHideModelTime},
    {"GlobalConfig/InterceptBallAngle", "value", &C::nInterceptBallAngle},
    {"GlobalConfig/ShowPickupRange", "value", &C::nShowPickupRange},
    {"GlobalConfig/MaxCombatGrowLevel", "value", &C::nMaxCombatGrowLevel},
    {"GlobalConfig/ShootOffset", "value", &C::nShootOffset},
    {"buddy", "max", &C::nMaxFriendCount},
};

// These are read from the SDK element that OnXMLLoad hands over, not from the root as the list
// above is. No line names a parser, so the type of each field decides how it is read.
const Attributes<SScpSDK> SScpSDK::attributes = {
    {"", "VoicePassword", &SScpSDK::szVoicePassword},
    {"", "TicketHosts", &SScpSDK::szTicketHosts},
    {"", "CrashAndroidID", &SScpSDK::szCrashAndroidID},
    {"", "CrashIosID", &SScpSDK::szCrashIosID},
};

// A second text replaces the first completely, unlike in a CSV table, where rows are added. Both
// the attribute list and the loop over the boxes write to mScpClient, so the reset has to stay
// ahead of them.
bool SchemeClient::OnXMLLoad(const VoXMLReader& reader, int32_t) {
    mScpClient = {};
    mScpSDK = {};
    // The element is optional: pugixml returns an empty node for a missing child, which counts as
    // false, and mScpSDK then keeps its defaults.
    if (const pugi::xml_node sdk = reader.mRootNode.child("SDK")) ReadAttributes(reader, sdk, mScpSDK);
    // Complains only if MainSceneAudio is there but lacks AudioResID; a text without
    // MainSceneAudio passes silently. Either way the load goes on.
    if (pugi::xml_node audio = reader.mRootNode.child("MainSceneAudio"); audio && !audio.child("AudioResID"))
        TRACE::LogError("SchemeGlobal::OnXMLLoad AudioResID 背景音乐资源ID配置出错，没有找到对应索引的配置");
    // The root is the starting point of the paths, so "MainSceneAudio/AudioResID" means the same
    // element that was looked up above.
    ReadAttributes(reader, reader.mRootNode, mScpClient);
    // Every child counts as a box, whatever its element is called.
    for (pugi::xml_node box : Element(reader, reader.mRootNode, "CombatBoxFX").children()) {
        // Some write -1 for no effect.
        const auto effect = [&](const char* name) { return static_cast<uint32_t>(reader.GetInt(box, name)); };
        // The item's id is read as unsigned, but effect reads a signed number and converts it: -1
        // is stored as 4294967295, so code that uses the dictionaries must compare with that
        // value.
        const uint32_t nItemID = reader.GetUInt(box, "ItemID");
        // emplace leaves an existing entry alone and reports it through second. If two boxes have
        // ItemID 5, the second one is refused here instead of silently replacing the effects of
        // the first.
        if (!mScpClient.nCombatBoxOnGoalFXDic.emplace(nItemID, effect("OnGoalFXID")).second)
            reader.Refuse(box, "ItemID", "an item that no earlier box has", Format("{0}", nItemID));
        // Plain assignment is enough, since the emplace above has shown that the id is new. Both
        // dictionaries get an entry for each box, so an item found in one is also in the other.
        mScpClient.nCombatBoxOnRoleFXDic[nItemID] = effect("OnRoleFXID");
    }
    // False would end the load of all tables, so the audio complaint above doesn't change the
    // result.
    return true;
}

}  // namespace VoScheme
