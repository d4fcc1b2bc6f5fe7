/*
 * Plain records that travel with events and tell the sinks what happened. Apart from SCameraInfo,
 * they derive from EventRecord with themselves as the argument, which stores a label of the type,
 * so a sink can ask As<Record>() for the kind it expects and gets null for another. FireExecute
 * moves a record into a shared const object that waits in the queue, so sinks read it later than
 * it was filled in, and what its shared_ptr members hold stays alive until then.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "base/events/event.h"
#include "base/game_types.h"
#include "base/math/vector.h"

namespace VoBase {

// Declared only, since the records merely hold shared_ptr to these classes; code that looks inside
// one needs its full header.
class SceneObject;
class VoResCache;

// Matches

struct SBallShotContext : EventRecord<SBallShotContext> {
    // BallShot, CombatCelebrate and, from source 0, ObjMove share this record, so the event's key
    // has to tell them apart.
    TeamType mGoalTeam = TeamType::Home;  // whose goal it went into
    uint32_t nShoterID = 0;
    uint32_t nBallID = 0;
    int32_t nScore = 0;
};

// Goes with CombatStartCD, not with the event CombatReady.
struct SCombatReadyContext : EventRecord<SCombatReadyContext> {
    bool bReplay = false;
};

struct SCombatPauseContext : EventRecord<SCombatPauseContext> {
    bool bPause = false;
};

struct SCombatWinContext : EventRecord<SCombatWinContext> {
    // Home is also the default, so a record whose winner was never set looks like a home win.
    TeamType mWinTeam = TeamType::Home;
    int32_t nWinScore = 0;
    int32_t nLoseScore = 0;
};

struct SCombatCloseContext : EventRecord<SCombatCloseContext> {
    uint16_t nColoseType = 0;  // the server's reason
};

struct SStatisticsEventArgsContext : EventRecord<SStatisticsEventArgsContext> {
    EStatisticsType mType = EStatisticsType::KillNum;
    // Both heroes are null until set. The record shares their ownership, so they can still be read
    // when the event is handed out, even if their other owners have let go of them.
    std::shared_ptr<const SMatchHero> mFrom{};
    std::shared_ptr<const SMatchHero> mTo{};
    int32_t mValue = 0;
    bool mIsLocalClient = false;
    bool mIsEnemy = false;
    bool mIsTeam = false;  // a whole side was knocked out, and mValue is its camp
};

struct SMatchStartChooseHeroContext : EventRecord<SMatchStartChooseHeroContext> {
    uint32_t nTimeLength = 0;
    uint32_t nStartTime = 0;
};

// The event type is a BroadcastOptionType cast to VoEventType, and it decides how nData1 is to be
// read.
struct SBroadcastContext : EventRecord<SBroadcastContext> {
    uint32_t nUserID = 0;
    uint32_t nData1 = 0;  // the emoji or instruction
};

// Objects of a match

struct SObjHPChangeContext : EventRecord<SObjHPChangeContext> {
    bool bIsDamage = false;
    int32_t nChangeValue = 0;
    int32_t nCurHP = 0;
    int32_t nMaxHp = 0;
    uint32_t nSrcID = 0;  // who caused it
    uint32_t nOwnerID = 0;
};

struct SObjSkillDamageContext : EventRecord<SObjSkillDamageContext> {
    uint32_t nKillerID = 0;
    uint32_t nOwnerID = 0;
    SkillDamageType nDamageType = SkillDamageType::Attack;
    int32_t nDamage = 0;
};

struct SBuffCureContext : EventRecord<SBuffCureContext> {
    uint32_t nCreatorID = 0;
    uint32_t nBeCureID = 0;
};

struct SObjDoSkillContext : EventRecord<SObjDoSkillContext> {
    SkillType nType = SkillType::Attack;
    bool bStart = false;
    bool bDrag = false;
    bool bShoot = false;
};

struct SPickUpBallContext : EventRecord<SPickUpBallContext> {
    uint32_t nBallID = 0;
    uint32_t nID = 0;
    uint32_t nCamp = 0;
    bool isStatic = false;
    bool isShootDoor = false;
    bool isFakeBall = false;
    uint32_t nLastKeeperID = 0;
};

struct SGrabBallContext : EventRecord<SGrabBallContext> {
    uint32_t nID = 0;  // who took it by killing the holder
    bool isInPenalty = false;
};

// Serves both BallHitBorder and ObjHitBorder.
struct SObjHitBorder : EventRecord<SObjHitBorder> {
    KyVector2 position{};
    uint32_t nID = 0;
};

struct SObjPickUpScenePropContext : EventRecord<SObjPickUpScenePropContext> {
    uint32_t nID = 0;
    uint32_t nPropID = 0;
};

// CollisionCreate and CollisionRelease both carry it, and it has no flag for the difference, so a
// sink must look at the event type.
struct SCollisionContext : EventRecord<SCollisionContext> {
    uint32_t nID = 0;
};

// Views of objects

struct SBallReflectContext : EventRecord<SBallReflectContext> {
    Vector3 v3RefPos{};
};

struct SHoldBallContext : EventRecord<SHoldBallContext> {
    bool bIsHold = false;
    uint32_t nBallID = 0;
};

// OnHit comes with this record, with SBulletHookHitViewContext or with none. As() compares the
// exact type, so despite the common fields a sink has to try each kind and also cope with null.
struct SObjViewOnHitContext : EventRecord<SObjViewOnHitContext> {
    uint32_t nID = 0;
    bool bSlipSelf = false;
};

struct SBulletHookHitViewContext : EventRecord<SBulletHookHitViewContext> {
    uint32_t nID = 0;
    bool bSlipSelf = false;
    bool bStartBack = false;
};

struct SBulletYoyoBackContext : EventRecord<SBulletYoyoBackContext> {
    int32_t moveType = 0;
};

struct SBulletLockInRangeContext : EventRecord<SBulletLockInRangeContext> {
    // One flag covers the whole list, so additions and removals can't share an event.
    bool bAdd = false;
    std::vector<uint32_t> nTargetIDs{};
};

struct SObjViewOnAddBuffContext : EventRecord<SObjViewOnAddBuffContext> {
    bool bEnd = false;
    bool bShowBuffName = false;
    std::string sBuffNameKey{};
    bool bShowTime = false;
    int32_t nTimeLength = 0;
    int32_t nPriority = 0;
    uint32_t nSerialNumber = 0;
    bool bUsePercent = false;
};

struct SReviveContext : EventRecord<SReviveContext> {
    bool bStart = false;
    float fTime = 0;
    uint32_t nID = 0;
    int32_t nWantTime = 0;
    bool bEnter = false;
};

struct SRoleReviveExecuteContext : EventRecord<SRoleReviveExecuteContext> {
    uint32_t nDeltaTime = 0;
};

struct SRoleReviveDoneContext : EventRecord<SRoleReviveDoneContext> {
    uint32_t nUserID = 0;
};

struct SObjCommandPlayerReviveCDContext : EventRecord<SObjCommandPlayerReviveCDContext> {
    uint32_t nPlayerReviveCD = 0;
};

struct SObjCommandBallRobBallCDContext : EventRecord<SObjCommandBallRobBallCDContext> {
    uint32_t nRobBallPassTime = 0;
    uint32_t nRobBallCD = 0;
};

struct SPickupRangeContext : EventRecord<SPickupRangeContext> {
    bool bShow = false;
    int32_t nAngle = 0;
    int32_t nBigR = 0;
    int32_t nSmallR = 0;
    int32_t nOffset = 0;
};

struct SGrowEffectContext : EventRecord<SGrowEffectContext> {
    bool bAdd = false;
    Color mGrowColor{};
    float fGrowPower = 0;
    float fGrowIntensity = 0;
};

// A fresh record has neither target, so test each optional before reading it. An unset one differs
// from id 0 and from the origin.
struct SWaypointContext : EventRecord<SWaypointContext> {
    bool bShow = false;
    std::optional<uint32_t> nTargetID{};  // follow this object
    std::optional<Vector3> mTargetPos{};  // or stay here
};

// Handed to the scripts without an event: the next two.

// The cooldown of a skill. With charges, nTimePass counts toward the next one and nNextPassTime toward their use.
struct SSkillCD : EventRecord<SSkillCD> {
    uint32_t nSkillID = 0;
    uint32_t nBaseCoolTime = 0;  // from the skill's row
    uint32_t nCoolTime = 0;      // as it is for this hero
    uint32_t nTimePass = 0;
    SkillType nSkillType = SkillType::Attack;
    uint32_t nMaxCount = 0;  // 0: a skill without charges
    uint32_t nCurCount = 0;
    uint32_t nNextCoolTime = 0;
    uint32_t nNextPassTime = 0;
    uint32_t nUIPassTime = 0;
};

struct SObjCommandHeroTravelDistance : EventRecord<SObjCommandHeroTravelDistance> {
    int32_t nHeroTravelDistance = 0;
    int32_t nMaxLength = 0;
    int32_t nMoveTotalLength = 0;
    int32_t nMinLength = 0;
    int32_t nInfoLength = 0;
    // Signed, unlike nOwnerID and the ids in the other records, so take care when comparing them.
    int32_t nID = 0;
    uint32_t nOwnerID = 0;
};

// The scene's view

struct SSceneFXContext : EventRecord<SSceneFXContext> {
    uint32_t nFXID = 0;
    Vector3 pos{};
    Vector3 dir{};
};

// Used in two groups: SceneLighting of SceneView and MusicBoxChange of ObjView.
struct SSceneLightingContext : EventRecord<SSceneLightingContext> {
    bool bEnable = false;
};

struct SSceneViewBallShotFXContext : EventRecord<SSceneViewBallShotFXContext> {
    TeamType mGoalTeam = TeamType::Home;
    Vector3 position{};
    uint32_t nFXID = 0;
    uint32_t nAudioID = 0;
};

// Camera

struct SCameraEffectContext : EventRecord<SCameraEffectContext> {
    uint32_t nID = 0;
    bool bAdd = false;
};

// CameraFollowShooter carries this record too.
struct SCameraFollowBallContext : EventRecord<SCameraFollowBallContext> {
    bool bEnter = false;
    uint32_t nBallID = 0;
};

struct SCameraPreviewContext : EventRecord<SCameraPreviewContext> {
    uint32_t nPathID = 0;
    Vector3 mBasePos{};
};

struct SCameraShakeContext : EventRecord<SCameraShakeContext> {
    float fAmount = 0;
    float fDuration = 0;
    float fInterval = 0;
};

struct SCameraSkillCloseUpContext : EventRecord<SCameraSkillCloseUpContext> {
    bool bStart = false;
    uint32_t nScpID = 0;
    uint32_t nRoleID = 0;
};

struct SSwitchCameraFollowContext : EventRecord<SSwitchCameraFollowContext> {
    uint32_t nID = 0;
    bool bRightNow = false;
    bool bFollow = false;
};

struct SDragScreenContext : EventRecord<SDragScreenContext> {
    // Has three states, so test has_value() and the value separately: in a condition, the optional
    // counts as true even when it holds false.
    std::optional<bool> bStart{};  // unset between the start and the end of a drag
    Vector2 posDelta{};
};

struct SSwitchDragScreenContext : EventRecord<SSwitchDragScreenContext> {
    bool bStart = false;
};

// Where a camera stands, for the scripts.
struct SCameraInfo {
    // This struct has no label and isn't an IEventContext, so FireExecute doesn't accept it as a
    // record.
    Vector3 pos;
    Quaternion rotation;
    float field = 45;  // of view, in degrees
};

// Resources

struct SResourceLoadContext : EventRecord<SResourceLoadContext> {
    // ResLoadDone may also come without a record, so a sink must expect null.
    std::shared_ptr<VoResCache> cache{};
};

struct SUILoadDoneContext : EventRecord<SUILoadDoneContext> {
    std::string szUIName{};
    // The context is valid only during the call; a sink that needs the object later copies this
    // pointer, which keeps it alive.
    std::shared_ptr<SceneObject> uiObj{};
};

}  // namespace VoBase
