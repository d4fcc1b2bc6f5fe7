// What the events of the client's bus and the refreshes of screens carry. A record that a script receives is read-only.
// Those with a constructor are the ones that it may also make and fire.

#include "app/lua/bindings/bindings.h"
#include "base/events/camera_records.h"
#include "base/events/match_records.h"
#include "base/events/object_records.h"
#include "base/events/scene_records.h"
#include "base/events/view_commands.h"
#include "base/events/view_records.h"

namespace VoApp {

using namespace VoBase;

namespace {

// The string in each entry is the key that scripts use, and the member pointer is the C++ field
// behind it. Renaming a field in C++ stops the build here, but a changed string still compiles and
// breaks only the scripts that use the old key. Keys such as nShoterID and nColoseType must
// therefore keep exactly this spelling.
void BindMatchEvents(Lua::Binder& binder) {
    // The constructor takes no arguments, so a script makes the record first and then assigns its
    // fields one by one. A field that it skips keeps whatever the C++ default construction left
    // there.
    binder.Class<SBallShotContext>("SBallShotContext")
        .Constructor<>()
        .Add("mGoalTeam", &SBallShotContext::mGoalTeam)
        .Add("nShoterID", &SBallShotContext::nShoterID)
        .Add("nBallID", &SBallShotContext::nBallID)
        .Add("nScore", &SBallShotContext::nScore);
    binder.Class<SCombatReadyContext>("SCombatReadyContext")
        .Constructor<>()
        .Add("bReplay", &SCombatReadyContext::bReplay);
    // Nothing here compares the two scores or ties them to mWinTeam, so a script that fires this
    // record has to fill in values that agree with each other.
    binder.Class<SCombatWinContext>("SCombatWinContext")
        .Constructor<>()
        .Add("mWinTeam", &SCombatWinContext::mWinTeam)
        .Add("nWinScore", &SCombatWinContext::nWinScore)
        .Add("nLoseScore", &SCombatWinContext::nLoseScore);
    // Without a constructor, unlike SCombatReadyContext and SCombatWinContext, this record can be
    // read by a script but not made through the binding.
    binder.Class<SCombatCloseContext>("SCombatCloseContext").ReadOnly("nColoseType", &SCombatCloseContext::nColoseType);
    // The three flags at the end are stored values and are not worked out from mFrom and mTo. A
    // script that fires the record has to set each flag that its listeners depend on.
    binder.Class<SStatisticsEventArgsContext>("SStatisticsEventArgsContext")
        .Constructor<>()
        .Add("mType", &SStatisticsEventArgsContext::mType)
        .Add("mFrom", &SStatisticsEventArgsContext::mFrom)
        .Add("mTo", &SStatisticsEventArgsContext::mTo)
        .Add("mValue", &SStatisticsEventArgsContext::mValue)
        .Add("mIsLocalClient", &SStatisticsEventArgsContext::mIsLocalClient)
        .Add("mIsEnemy", &SStatisticsEventArgsContext::mIsEnemy)
        .Add("mIsTeam", &SStatisticsEventArgsContext::mIsTeam);
    // The record holds a start and a length but no end. With both in the same unit, a start of 100
    // and a length of 30 end at 130, and that sum is left to the script.
    binder.Class<SMatchStartChooseHeroContext>("SMatchStartChooseHeroContext")
        .Constructor<>()
        .Add("nTimeLength", &SMatchStartChooseHeroContext::nTimeLength)
        .Add("nStartTime", &SMatchStartChooseHeroContext::nStartTime);
    // A further field of the C++ record stays out of reach of scripts until it gets its own entry
    // here.
    binder.Class<SBroadcastContext>("SBroadcastContext")
        .ReadOnly("nUserID", &SBroadcastContext::nUserID)
        .ReadOnly("nData1", &SBroadcastContext::nData1);
    // The keys are pos and dir here, but the place is called position in
    // SSceneViewBallShotFXContext, so one handler can't read both records with the same key.
    binder.Class<SSceneFXContext>("SSceneFXContext")
        .ReadOnly("nFXID", &SSceneFXContext::nFXID)
        .ReadOnly("pos", &SSceneFXContext::pos)
        .ReadOnly("dir", &SSceneFXContext::dir);
    binder.Class<SSceneLightingContext>("SSceneLightingContext").ReadOnly("bEnable", &SSceneLightingContext::bEnable);
    // Carries mGoalTeam as SBallShotContext does, yet it is a separate type without a constructor:
    // a script may fire the other record but can only listen to this one.
    binder.Class<SSceneViewBallShotFXContext>("SSceneViewBallShotFXContext")
        .ReadOnly("mGoalTeam", &SSceneViewBallShotFXContext::mGoalTeam)
        .ReadOnly("position", &SSceneViewBallShotFXContext::position)
        .ReadOnly("nFXID", &SSceneViewBallShotFXContext::nFXID)
        .ReadOnly("nAudioID", &SSceneViewBallShotFXContext::nAudioID);
}

// Scripts can make SCameraPreviewContext, SCameraShakeContext and SSwitchDragScreenContext. Moving
// another camera record into that group takes both a Constructor entry and Add in place of
// ReadOnly, or the script would get an object that it can't fill in.
void BindCameraEvents(Lua::Binder& binder) {
    // One record type covers both values of bAdd, so a handler has to test the flag before it acts
    // on nID.
    binder.Class<SCameraEffectContext>("SCameraEffectContext")
        .ReadOnly("nID", &SCameraEffectContext::nID)
        .ReadOnly("bAdd", &SCameraEffectContext::bAdd);
    binder.Class<SCameraFollowBallContext>("SCameraFollowBallContext")
        .ReadOnly("bEnter", &SCameraFollowBallContext::bEnter)
        .ReadOnly("nBallID", &SCameraFollowBallContext::nBallID);
    binder.Class<SCameraPreviewContext>("SCameraPreviewContext")
        .Constructor<>()
        .Add("nPathID", &SCameraPreviewContext::nPathID)
        .Add("mBasePos", &SCameraPreviewContext::mBasePos);
    // The script supplies all three values itself. No entry here limits their range or relates
    // fInterval to fDuration.
    binder.Class<SCameraShakeContext>("SCameraShakeContext")
        .Constructor<>()
        .Add("fAmount", &SCameraShakeContext::fAmount)
        .Add("fDuration", &SCameraShakeContext::fDuration)
        .Add("fInterval", &SCameraShakeContext::fInterval);
    // Two IDs travel together under their own keys. There is no plain nID here, as there is in
    // SSwitchCameraFollowContext.
    binder.Class<SCameraSkillCloseUpContext>("SCameraSkillCloseUpContext")
        .ReadOnly("bStart", &SCameraSkillCloseUpContext::bStart)
        .ReadOnly("nScpID", &SCameraSkillCloseUpContext::nScpID)
        .ReadOnly("nRoleID", &SCameraSkillCloseUpContext::nRoleID);
    // bRightNow and bFollow are independent flags, which leaves a handler four combinations to
    // consider for one nID.
    binder.Class<SSwitchCameraFollowContext>("SSwitchCameraFollowContext")
        .ReadOnly("nID", &SSwitchCameraFollowContext::nID)
        .ReadOnly("bRightNow", &SSwitchCameraFollowContext::bRightNow)
        .ReadOnly("bFollow", &SSwitchCameraFollowContext::bFollow);
    // bStart exists in this record and in SSwitchDragScreenContext, but only the latter has a
    // constructor. A script can fire the switch, while posDelta reaches it as something to read.
    binder.Class<SDragScreenContext>("SDragScreenContext")
        .ReadOnly("bStart", &SDragScreenContext::bStart)
        .ReadOnly("posDelta", &SDragScreenContext::posDelta);
    binder.Class<SSwitchDragScreenContext>("SSwitchDragScreenContext")
        .Constructor<>()
        .Add("bStart", &SSwitchDragScreenContext::bStart);
}

// Scripts can make SObjViewOnAddBuffContext, the two CD contexts, SSkillCD and
// SObjCommandHeroTravelDistance. The other types in this function have neither a constructor nor a
// writable field.
void BindObjectEvents(Lua::Binder& binder) {
    // Only x and z are bound, so a script that works with a height has to take it from somewhere
    // other than this type. With no constructor and read-only fields, a script can't build or
    // change a vector through this binding either.
    binder.Class<KyVector2>("KyVector2").ReadOnly("x", &KyVector2::x).ReadOnly("z", &KyVector2::z);
    // Lua keys are case-sensitive, and the two health keys differ in their last letter: nCurHP but
    // nMaxHp. A script that asks for nMaxHP names a key that isn't bound here.
    binder.Class<SObjHPChangeContext>("SObjHPChangeContext")
        .ReadOnly("bIsDamage", &SObjHPChangeContext::bIsDamage)
        .ReadOnly("nChangeValue", &SObjHPChangeContext::nChangeValue)
        .ReadOnly("nCurHP", &SObjHPChangeContext::nCurHP)
        .ReadOnly("nMaxHp", &SObjHPChangeContext::nMaxHp)
        .ReadOnly("nSrcID", &SObjHPChangeContext::nSrcID)
        .ReadOnly("nOwnerID", &SObjHPChangeContext::nOwnerID);
    // The class name has no Context at its end, unlike its neighbours, and scripts must use it in
    // this form.
    binder.Class<SObjHitBorder>("SObjHitBorder")
        .ReadOnly("position", &SObjHitBorder::position)
        .ReadOnly("nID", &SObjHitBorder::nID);
    binder.Class<SBallReflectContext>("SBallReflectContext").ReadOnly("v3RefPos", &SBallReflectContext::v3RefPos);
    binder.Class<SHoldBallContext>("SHoldBallContext")
        .ReadOnly("bIsHold", &SHoldBallContext::bIsHold)
        .ReadOnly("nBallID", &SHoldBallContext::nBallID);
    binder.Class<SObjViewOnHitContext>("SObjViewOnHitContext")
        .ReadOnly("nID", &SObjViewOnHitContext::nID)
        .ReadOnly("bSlipSelf", &SObjViewOnHitContext::bSlipSelf);
    // Repeats nID and bSlipSelf from SObjViewOnHitContext and adds bStartBack. The binding
    // declares no base class, so the shared fields have to be listed for each type, and a change
    // to one list doesn't reach the other.
    binder.Class<SBulletHookHitViewContext>("SBulletHookHitViewContext")
        .ReadOnly("nID", &SBulletHookHitViewContext::nID)
        .ReadOnly("bSlipSelf", &SBulletHookHitViewContext::bSlipSelf)
        .ReadOnly("bStartBack", &SBulletHookHitViewContext::bStartBack);
    binder.Class<SBulletYoyoBackContext>("SBulletYoyoBackContext")
        .ReadOnly("moveType", &SBulletYoyoBackContext::moveType);
    // nTargetIDs is bound whatever bAdd holds, so a handler needs the flag to know how to treat
    // the targets.
    binder.Class<SBulletLockInRangeContext>("SBulletLockInRangeContext")
        .ReadOnly("bAdd", &SBulletLockInRangeContext::bAdd)
        .ReadOnly("nTargetIDs", &SBulletLockInRangeContext::nTargetIDs);
    // bShowBuffName is separate from sBuffNameKey, as bShowTime is from nTimeLength. Assigning
    // only the text or the length leaves its flag at the constructed value, so a script should set
    // both halves of each pair.
    binder.Class<SObjViewOnAddBuffContext>("SObjViewOnAddBuffContext")
        .Constructor<>()
        .Add("bEnd", &SObjViewOnAddBuffContext::bEnd)
        .Add("bShowBuffName", &SObjViewOnAddBuffContext::bShowBuffName)
        .Add("sBuffNameKey", &SObjViewOnAddBuffContext::sBuffNameKey)
        .Add("bShowTime", &SObjViewOnAddBuffContext::bShowTime)
        .Add("nTimeLength", &SObjViewOnAddBuffContext::nTimeLength)
        .Add("nPriority", &SObjViewOnAddBuffContext::nPriority)
        .Add("nSerialNumber", &SObjViewOnAddBuffContext::nSerialNumber)
        .Add("bUsePercent", &SObjViewOnAddBuffContext::bUsePercent);
    // bStart and bEnter are two flags, and fTime and nWantTime two values. Nothing here derives
    // one from the other, so a handler has to pick the one that it means.
    binder.Class<SReviveContext>("SReviveContext")
        .ReadOnly("bStart", &SReviveContext::bStart)
        .ReadOnly("fTime", &SReviveContext::fTime)
        .ReadOnly("nID", &SReviveContext::nID)
        .ReadOnly("nWantTime", &SReviveContext::nWantTime)
        .ReadOnly("bEnter", &SReviveContext::bEnter);
    // Carries no ID, unlike SReviveContext with nID and SRoleReviveDoneContext with nUserID. A
    // handler has to know from elsewhere whose revival the time belongs to.
    binder.Class<SRoleReviveExecuteContext>("SRoleReviveExecuteContext")
        .ReadOnly("nDeltaTime", &SRoleReviveExecuteContext::nDeltaTime);
    binder.Class<SRoleReviveDoneContext>("SRoleReviveDoneContext")
        .ReadOnly("nUserID", &SRoleReviveDoneContext::nUserID);
    // The constructor is what sets this apart from the three revive records above, which scripts
    // can only read.
    binder.Class<SObjCommandPlayerReviveCDContext>("SObjCommandPlayerReviveCDContext")
        .Constructor<>()
        .Add("nPlayerReviveCD", &SObjCommandPlayerReviveCDContext::nPlayerReviveCD);
    binder.Class<SObjCommandBallRobBallCDContext>("SObjCommandBallRobBallCDContext")
        .Constructor<>()
        .Add("nRobBallPassTime", &SObjCommandBallRobBallCDContext::nRobBallPassTime)
        .Add("nRobBallCD", &SObjCommandBallRobBallCDContext::nRobBallCD);
    binder.Class<SPickupRangeContext>("SPickupRangeContext")
        .ReadOnly("bShow", &SPickupRangeContext::bShow)
        .ReadOnly("nAngle", &SPickupRangeContext::nAngle)
        .ReadOnly("nBigR", &SPickupRangeContext::nBigR)
        .ReadOnly("nSmallR", &SPickupRangeContext::nSmallR)
        .ReadOnly("nOffset", &SPickupRangeContext::nOffset);
    // The colour, power and intensity can be read whether bAdd is true or false. The flag has to
    // be looked at first, because the binding gives no other hint of how to use them.
    binder.Class<SGrowEffectContext>("SGrowEffectContext")
        .ReadOnly("bAdd", &SGrowEffectContext::bAdd)
        .ReadOnly("mGrowColor", &SGrowEffectContext::mGrowColor)
        .ReadOnly("fGrowPower", &SGrowEffectContext::fGrowPower)
        .ReadOnly("fGrowIntensity", &SGrowEffectContext::fGrowIntensity);
    // A target ID and a target position are both bound, and neither is looked up from the other
    // here. The handler chooses which of them to follow.
    binder.Class<SWaypointContext>("SWaypointContext")
        .ReadOnly("bShow", &SWaypointContext::bShow)
        .ReadOnly("nTargetID", &SWaypointContext::nTargetID)
        .ReadOnly("mTargetPos", &SWaypointContext::mTargetPos);
    // Registered under a dotted name, unlike the other types in this function, so a script has to
    // use VoWorld.SSkillCD to make one. The word order of the keys also varies: nTimePass, but
    // nNextPassTime and nUIPassTime. The maximum and current counts are plain writable values, and
    // no entry here holds nCurCount within nMaxCount.
    binder.Class<SSkillCD>("VoWorld.SSkillCD")
        .Constructor<>()
        .Add("nSkillID", &SSkillCD::nSkillID)
        .Add("nBaseCoolTime", &SSkillCD::nBaseCoolTime)
        .Add("nCoolTime", &SSkillCD::nCoolTime)
        .Add("nTimePass", &SSkillCD::nTimePass)
        .Add("nSkillType", &SSkillCD::nSkillType)
        .Add("nMaxCount", &SSkillCD::nMaxCount)
        .Add("nCurCount", &SSkillCD::nCurCount)
        .Add("nNextCoolTime", &SSkillCD::nNextCoolTime)
        .Add("nNextPassTime", &SSkillCD::nNextPassTime)
        .Add("nUIPassTime", &SSkillCD::nUIPassTime);
    // The key for the distance repeats the name of the class, while the four lengths have short
    // names. All of them are writable and set one at a time, so a script that fills in a minimum
    // and a maximum has to keep them in order itself.
    binder.Class<SObjCommandHeroTravelDistance>("SObjCommandHeroTravelDistance")
        .Constructor<>()
        .Add("nHeroTravelDistance", &SObjCommandHeroTravelDistance::nHeroTravelDistance)
        .Add("nMaxLength", &SObjCommandHeroTravelDistance::nMaxLength)
        .Add("nMoveTotalLength", &SObjCommandHeroTravelDistance::nMoveTotalLength)
        .Add("nMinLength", &SObjCommandHeroTravelDistance::nMinLength)
        .Add("nInfoLength", &SObjCommandHeroTravelDistance::nInfoLength)
        .Add("nID", &SObjCommandHeroTravelDistance::nID)
        .Add("nOwnerID", &SObjCommandHeroTravelDistance::nOwnerID);
}

// Pointers to rows are left out, because a script may keep a command for longer than the tables last.
void BindViewCommands(Lua::Binder& binder) {
    // From here on the class names carry the VoWorld prefix, and scripts have to use it to reach
    // these types. The C++ names in the template arguments stay without it.
    binder.Class<OCFXData>("VoWorld.OCFXData")
        .ReadOnly("mDataType", &OCFXData::mDataType)
        .ReadOnly("mConnectData", &OCFXData::mConnectData);
    // bStop and bResetAnim are separate flags, so a handler has to look at both and can't infer
    // one from the other.
    binder.Class<ObjCommandAnim>("VoWorld.ObjCommandAnim")
        .ReadOnly("mType", &ObjCommandAnim::mType)
        .ReadOnly("mAnim", &ObjCommandAnim::mAnim)
        .ReadOnly("bStop", &ObjCommandAnim::bStop)
        .ReadOnly("bResetAnim", &ObjCommandAnim::bResetAnim);
    // The sound is named only by nResID, a number. The three flags are independent, which makes
    // eight combinations possible.
    binder.Class<ObjCommandAudio>("VoWorld.ObjCommandAudio")
        .ReadOnly("nResID", &ObjCommandAudio::nResID)
        .ReadOnly("bStop", &ObjCommandAudio::bStop)
        .ReadOnly("bLoop", &ObjCommandAudio::bLoop)
        .ReadOnly("bFade", &ObjCommandAudio::bFade);
    // Three naming styles meet in these commands: speed is plain here, mSpeed in
    // ObjCommandBallMove and fSpeed in ObjCommandBallControl. A handler has to use the key of the
    // command at hand.
    binder.Class<ObjCommandBallAccelerationAffix>("VoWorld.ObjCommandBallAccelerationAffix")
        .ReadOnly("pos", &ObjCommandBallAccelerationAffix::pos)
        .ReadOnly("speed", &ObjCommandBallAccelerationAffix::speed)
        .ReadOnly("mAcceleration", &ObjCommandBallAccelerationAffix::mAcceleration);
    // No field is bound, so a script learns nothing from this command but its type. The entry
    // still matters, because it is what registers that type by name.
    binder.Class<ObjCommandBallBorn>("VoWorld.ObjCommandBallBorn");
    binder.Class<ObjCommandBallControl>("VoWorld.ObjCommandBallControl")
        .ReadOnly("nType", &ObjCommandBallControl::nType)
        .ReadOnly("nControlID", &ObjCommandBallControl::nControlID)
        .ReadOnly("fSpeed", &ObjCommandBallControl::fSpeed)
        .ReadOnly("fRange", &ObjCommandBallControl::fRange)
        .ReadOnly("mDir", &ObjCommandBallControl::mDir);
    // The key is followTargetID, without the prefix that mHolerID has in the commands for keeping
    // the ball and for moving it with an animation.
    binder.Class<ObjCommandBallFollow>("VoWorld.ObjCommandBallFollow")
        .ReadOnly("followTargetID", &ObjCommandBallFollow::followTargetID)
        .ReadOnly("bStart", &ObjCommandBallFollow::bStart);
    binder.Class<ObjCommandBallIdle>("VoWorld.ObjCommandBallIdle")
        .ReadOnly("bStart", &ObjCommandBallIdle::bStart)
        .ReadOnly("bInGoal", &ObjCommandBallIdle::bInGoal);
    // Binds the same two keys as ObjCommandBallWithAnim. The fields alone can't tell the two
    // commands apart, so a handler has to know which type it was given.
    binder.Class<ObjCommandBallKeep>("VoWorld.ObjCommandBallKeep")
        .ReadOnly("mHolerID", &ObjCommandBallKeep::mHolerID)
        .ReadOnly("bStart", &ObjCommandBallKeep::bStart);
    // The place is mPosition here, pos in ObjCommandBallAccelerationAffix and mPos in
    // ObjCommandPosition. Direction, speed and acceleration are bound as separate values, and no
    // position at a later time is worked out here.
    binder.Class<ObjCommandBallMove>("VoWorld.ObjCommandBallMove")
        .ReadOnly("mDir", &ObjCommandBallMove::mDir)
        .ReadOnly("mPosition", &ObjCommandBallMove::mPosition)
        .ReadOnly("mSpeed", &ObjCommandBallMove::mSpeed)
        .ReadOnly("mAcceleration", &ObjCommandBallMove::mAcceleration)
        .ReadOnly("mNormal", &ObjCommandBallMove::mNormal)
        .ReadOnly("fForce", &ObjCommandBallMove::fForce)
        .ReadOnly("mBeMoveType", &ObjCommandBallMove::mBeMoveType);
    binder.Class<ObjCommandBallWithAnim>("VoWorld.ObjCommandBallWithAnim")
        .ReadOnly("mHolerID", &ObjCommandBallWithAnim::mHolerID)
        .ReadOnly("bStart", &ObjCommandBallWithAnim::bStart);
    binder.Class<ObjCommandBulletTime>("VoWorld.ObjCommandBulletTime")
        .ReadOnly("bStart", &ObjCommandBulletTime::bStart)
        .ReadOnly("nTimeScale", &ObjCommandBulletTime::nTimeScale);
    // One of the two commands in this function that a script may make; the other is
    // ObjCommandViewEffect. The killer and the dead are separate IDs, and bRole has to be set by
    // hand because nothing here derives it from nDeadID.
    binder.Class<ObjCommandDeath>("VoWorld.ObjCommandDeath")
        .Constructor<>()
        .Add("bStart", &ObjCommandDeath::bStart)
        .Add("nKillerID", &ObjCommandDeath::nKillerID)
        .Add("nDeadID", &ObjCommandDeath::nDeadID)
        .Add("bRole", &ObjCommandDeath::bRole);
    // nResID and nEResID differ by one letter and are different fields. bIsSetScale stands beside
    // mScale, which can be read in either case, so a script should test the flag before it uses
    // the scale.
    binder.Class<ObjCommandFX>("VoWorld.ObjCommandFX")
        .ReadOnly("bIsCreate", &ObjCommandFX::bIsCreate)
        .ReadOnly("nSerialNumber", &ObjCommandFX::nSerialNumber)
        .ReadOnly("nResID", &ObjCommandFX::nResID)
        .ReadOnly("nEResID", &ObjCommandFX::nEResID)
        .ReadOnly("mData", &ObjCommandFX::mData)
        .ReadOnly("bIsSetScale", &ObjCommandFX::bIsSetScale)
        .ReadOnly("mScale", &ObjCommandFX::mScale);
    binder.Class<ObjCommandGoalieMove>("VoWorld.ObjCommandGoalieMove")
        .ReadOnly("pos", &ObjCommandGoalieMove::pos)
        .ReadOnly("bStart", &ObjCommandGoalieMove::bStart);
    binder.Class<ObjCommandGoalieWeak>("VoWorld.ObjCommandGoalieWeak")
        .ReadOnly("bStart", &ObjCommandGoalieWeak::bStart);
    binder.Class<ObjCommandMove>("VoWorld.ObjCommandMove")
        .ReadOnly("mSpeed", &ObjCommandMove::mSpeed)
        .ReadOnly("mType", &ObjCommandMove::mType);
    binder.Class<ObjCommandPosition>("VoWorld.ObjCommandPosition")
        .ReadOnly("mPos", &ObjCommandPosition::mPos)
        .ReadOnly("mDir", &ObjCommandPosition::mDir);
    // The four animation names are bound singly and can be read whatever bReset holds, so the flag
    // has to be checked before they are used.
    binder.Class<ObjCommandSetAnim>("VoWorld.ObjCommandSetAnim")
        .ReadOnly("bReset", &ObjCommandSetAnim::bReset)
        .ReadOnly("szIdle", &ObjCommandSetAnim::szIdle)
        .ReadOnly("szDeath", &ObjCommandSetAnim::szDeath)
        .ReadOnly("szDizzy", &ObjCommandSetAnim::szDizzy)
        .ReadOnly("szRun", &ObjCommandSetAnim::szRun);
    binder.Class<ObjCommandSetAnimSpeed>("VoWorld.ObjCommandSetAnimSpeed")
        .ReadOnly("speed", &ObjCommandSetAnimSpeed::speed);
    // mType and mSkillType are different fields, and so are mSkillDir and mSkillPos. The binding
    // doesn't say which of them a given type fills in, so a handler has to branch on the types
    // before it reads a direction, a place or nTargetList.
    binder.Class<ObjCommandSkill>("VoWorld.ObjCommandSkill")
        .ReadOnly("mType", &ObjCommandSkill::mType)
        .ReadOnly("mSkillType", &ObjCommandSkill::mSkillType)
        .ReadOnly("mSkillDir", &ObjCommandSkill::mSkillDir)
        .ReadOnly("mSkillPos", &ObjCommandSkill::mSkillPos)
        .ReadOnly("mAttackAnimIndex", &ObjCommandSkill::mAttackAnimIndex)
        .ReadOnly("nTargetList", &ObjCommandSkill::nTargetList)
        .ReadOnly("mNextAnim", &ObjCommandSkill::mNextAnim);
    binder.Class<ObjCommandStatic>("VoWorld.ObjCommandStatic")
        .ReadOnly("bStart", &ObjCommandStatic::bStart)
        .ReadOnly("nType", &ObjCommandStatic::nType)
        .ReadOnly("fTime", &ObjCommandStatic::fTime);
    binder.Class<ObjCommandViewActionAnim>("VoWorld.ObjCommandViewActionAnim")
        .ReadOnly("animType", &ObjCommandViewActionAnim::animType)
        .ReadOnly("skinAnimType", &ObjCommandViewActionAnim::skinAnimType);
    // Has a flag and a delay to read, whereas ObjCommandBallBorn has nothing, so a handler for one
    // can't serve the other unchanged.
    binder.Class<ObjCommandViewBorn>("VoWorld.ObjCommandViewBorn")
        .ReadOnly("bStart", &ObjCommandViewBorn::bStart)
        .ReadOnly("fDelay", &ObjCommandViewBorn::fDelay);
    // The constructor and the writable fields let a script start an effect on its own. It should
    // set bAdd explicitly, since the constructed value is not visible from here.
    binder.Class<ObjCommandViewEffect>("VoWorld.ObjCommandViewEffect")
        .Constructor<>()
        .Add("nEffect", &ObjCommandViewEffect::nEffect)
        .Add("bAdd", &ObjCommandViewEffect::bAdd)
        .Add("nHitResID", &ObjCommandViewEffect::nHitResID)
        .Add("nPlayID", &ObjCommandViewEffect::nPlayID);
    binder.Class<ObjCommandWeak>("VoWorld.ObjCommandWeak").ReadOnly("bStart", &ObjCommandWeak::bStart);
    // Both keys are bare names without a prefix, and a script has to write g exactly so.
    binder.Class<ObjCommandYFly>("VoWorld.ObjCommandYFly")
        .ReadOnly("speed", &ObjCommandYFly::speed)
        .ReadOnly("g", &ObjCommandYFly::g);
}

}  // namespace

// The four helpers have internal linkage, so this function is the only way to run them from other
// sources. A new helper has to be called here as well, or its types are never registered.
void BindEventRecords(Lua::Binder& binder) {
    // None of the records names IEventContext as its base in its own binding. A script that holds
    // the context therefore goes through mContextInfo and does not read the fields of a record
    // from the context itself.
    binder.Class<IEventContext>("IEventContext").Property("mContextInfo", &IEventContext::mContextInfo);
    BindMatchEvents(binder);
    BindCameraEvents(binder);
    BindObjectEvents(binder);
    BindViewCommands(binder);
}

}  // namespace VoApp
