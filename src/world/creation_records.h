/*
 * Holds the inputs from which an object's components are built, with no behaviour of its own. The
 * records derive from SObjComInit; those for bullets, walls and scene objects do so through
 * SObjComBulletInit and thereby share creator, damage, camp, resources and buffs. A creator
 * constructs the exact type it needs, then sets the inherited fields as well as the added ones. A
 * record has to travel by reference or pointer, since a copy into a base type drops the derived
 * fields. Nothing here checks values or keeps related fields in step, so that is up to the
 * creator.
 */
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/game/camps.h"
#include "base/game/object_types.h"
#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "scheme/play/skill_blocks.h"
#include "scheme/play/skill_ranges.h"
#include "world/types.h"

namespace VoWorld {

// What a component is created from: plain data that its creator fills and that the component reads once. What he leaves
// out is 0, which for a target type means all. An empty list of buffs means none.
struct SObjComInit {
    // Lets a record be deleted through a pointer to this root and be told apart by dynamic_cast.
    // It also keeps the records from being aggregates: designated initialisers don't work on them,
    // so fields are assigned after construction.
    virtual ~SObjComInit() = default;
};

struct SObjComBaseInit : SObjComInit {
    KyVector2 pos;
    KyVector2 dir;
    // Unsigned here but signed in SObjComBulletInit, so brace initialisation of one from the other
    // needs a cast.
    uint32_t nRadius = 0;
};

struct SObjComAIInit : SObjComInit {
    // NewExecutor turns the default None into an executor that ignores ticks and input, not into
    // null.
    ObjAIType nAIType = ObjAIType::None;
    uint32_t nAIID = 0;
    bool bAI = false;
};

struct SObjComMoveInit : SObjComInit {
    // Separate from nMoveSpeed in SObjComPropInit, which is signed; setting one doesn't set the
    // other.
    uint32_t nSpeed = 0;
};

struct SObjComCampInit : SObjComInit {
    uint32_t nCamp = 0;
};

struct SObjComPropInit : SObjComInit {
    // Filling in the numbers below doesn't switch this on, so a creator that wants properties has
    // to set it too.
    bool bHavePropList = false;  // without it the object has flags only
    int32_t nHP = 0;
    int32_t nDamage = 0;
    int32_t nShootSpeed = 0;
    int32_t nShootA = 0;
    int32_t nMaxEnergy = 0;
    int32_t nFollowRange = 0;
    uint32_t nPickupOffset = 0;
    uint32_t nRescueRange = 0;
    uint32_t nRescuePercent = 0;
    uint32_t nShootDoorRange = 0;
    int32_t nHPRecover = 0;
    int32_t nMoveSpeed = 0;
    int32_t nRobRange = 0;
    int32_t nRobInterval = 0;
    int32_t nInterceptRange = 0;
    int32_t nInterceptInterval = 0;
    int32_t nPickupRange = 0;
    int32_t nPickupInterval = 0;
    int32_t nHoldSpeedSub = 0;
    int32_t nHoldSpeedSubInterval = 0;
    int32_t nHoldSpeedSubMax = 0;
    int32_t nHoldInvincible = 0;
    int32_t nPassInvincible = 0;
    int32_t nShootInvincibleEnemy = 0;
    int32_t nShootInvincibleTeam = 0;
    int32_t nPickupAbsoluteRangeEnemy = 0;
    int32_t nPickupAbsoluteRangeTeam = 0;
    // Lower and upper bounds are separate fields here, and nothing keeps a minimum below its
    // maximum.
    int32_t nKillForceHMin = 0;
    int32_t nKillForceHMax = 0;
    int32_t nKillForceVMin = 0;
    int32_t nKillForceVMax = 0;
    int32_t nPickupAngle = 0;
    int32_t nPickupSmallR = 0;
};

struct SObjComBuffInit : SObjComInit {
    // A list in spite of its singular name, whereas nKeepBallBuffID holds just one ID.
    std::vector<uint32_t> nBornBuffID;
    uint32_t nKeepBallBuffID = 0;
};

struct SObjComSkillInit : SObjComInit {
    std::vector<uint32_t> nSkillIDs;
    // AIActionSkill::IsShotAtGoal tests the field of the same name in ObjComSkill: while that is
    // 0, the shoot button never gives a shot at goal.
    uint32_t nShootDoorID = 0;
};

struct SObjComSkinInit : SObjComInit {
    // A borrowed pointer, null until set. The record neither owns nor frees the skin, which must
    // live at least until the record has been read.
    const SScpHeroSkin* skinScp = nullptr;
    uint32_t nShootFXItemID = 0;
};

struct SObjComPassiveSkillInit : SObjComInit {
    uint32_t nPassiveSkillID = 0;
};

struct SObjComEpigraphInit : SObjComInit {
    std::vector<uint32_t> nEpigraphID;
};

struct SObjComFollowInit : SObjComInit {
    // An ID keeps nothing alive, so its user has to look the creator up and be ready not to find
    // him.
    uint32_t nCreatorID = 0;
};

struct SObjComGoalieInit : SObjComInit {
    uint32_t camp = 0;
    KyVector2 sp;
    KyVector2 ep;
};

// The common record of bullets, walls and scene objects.
struct SObjComBulletInit : SObjComInit {
    uint32_t nCreatorID = 0;
    // Left out, this means Attack and not "none"; the same goes for nDamageSkillType.
    SkillDamageType nDamageType = SkillDamageType::Attack;
    // Plain copies of numbers: what the creator gains or loses afterwards doesn't reach the
    // record.
    int32_t nCreatorDamage = 0;
    int32_t nCreatorEnergy = 0;
    uint32_t nCamp = 0;                                           // of the creator
    // Copying a record copies only the pointers, so the copies share the same parameters, and
    // const keeps them from being changed through any of them.
    std::vector<std::shared_ptr<const SkillComParam>> buffParam;  // the buffs that the bullet hands out
    uint32_t nResID = 0;
    int32_t nRadius = 0;
    bool bHit = false;
    uint32_t nHitResID = 0;
    uint32_t nAudioID = 0;
    uint32_t nFlag = 0;  // a tag that the AI searches for; 0: none
    SkillType nDamageSkillType = SkillType::Attack;
    uint32_t nSkillCoolTime = 0;
};

struct SObjComBulletTrackInit : SObjComBulletInit {
    // One byte wide: 300 would arrive as 44, which is 300 - 256. The other records that declare
    // nMountPoint use the same width.
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    uint32_t nTargetID = 0;
    KyVector2 targetPos;
};

// A tracking bullet with more to say about its speed. The inherited nSpeed and nShootSpeed are
// independent, so setting one leaves the other at 0.
struct SObjComBulletShootInit : SObjComBulletTrackInit {
    int32_t nSpeedChange = 0;
    int32_t nMaxChange = 0;
    int32_t nShootSpeed = 0;
    int32_t nShootA = 0;
    int32_t nSpeedAffix = 0;
};

struct SObjComBulletEjectorInit : SObjComBulletTrackInit {
    // Null by default and held by its base class, with bulletType beside it to name a kind. The
    // nBulletResID below is likewise apart from the inherited nResID.
    std::shared_ptr<const SkillComParam> bulletParam;
    SkillComType bulletType = SkillComType::Base;
    uint32_t nBulletResID = 0;
};

// Repeats nMountPoint, nSpeed and targetPos instead of deriving from SObjComBulletTrackInit. It
// therefore has no nTargetID, and code that takes a tracking record doesn't accept it.
struct SObjComBulletRollBackInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    KyVector2 targetPos;
    uint32_t nKeepAudioID = 0;
};

// Unrelated by type to the rollback and tracking records in spite of the shared field names, so a
// change to those has to be repeated here by hand.
struct SObjComBulletColliderInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    KyVector2 targetPos;
};

struct SObjComBulletPenetrateInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    KyVector2 targetPos;
    int32_t nMaxLength = 0;
    // Stands beside the inherited nCreatorDamage; nothing here ties the two together.
    int32_t nMaxDamage = 0;
};

struct SObjComBulletReboundInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    int32_t nMaxSpeed = 0;
    int32_t nSpeedA = 0;
    int32_t nTimeLength = 0;
    bool bDeleteDeath = false;
};

struct SObjComBulletStaticInit : SObjComBulletInit {
    bool bFindEnemy = false;
};

// Being a static bullet as well, it brings bFindEnemy along, which stays false unless set.
// SObjComBulletJokerBallInit starts from the bullet record and has no such field.
struct SObjComBulletJokerTrapInit : SObjComBulletStaticInit {
    int32_t nMaxCount = 0;
    uint32_t nCD = 0;
    uint32_t nChangeFXWatiTime = 0;
    uint32_t nChangeFXID = 0;
};

struct SObjComBulletJokerBallInit : SObjComBulletInit {
    int32_t nRange = 0;
    int32_t nTimeLength = 0;
};

struct SObjComBulletAuraInit : SObjComBulletInit {
    // Buffs go into four separate lists in this record, on top of the inherited buffParam. Filling
    // one leaves the others empty.
    std::vector<uint32_t> buffIDAry;
    SkillScanTargetType targetType = SkillScanTargetType::All;
    int32_t nTimeLength = 0;
    bool bFollowCreator = false;
    int32_t nBallAffixAcceleration = 0;
    bool bOnlyEnemyBall = false;
    std::vector<uint32_t> nSelfBuffID;
    std::vector<uint32_t> nTeamBuffID;
    std::vector<uint32_t> nEnemyBuffID;
};

// SObjComBulletAOEInit holds one of these too, so a field added here or to the aura also becomes
// part of that record.
struct SObjComBulletBuffCircleInit : SObjComBulletAuraInit {
    int32_t nRange = 0;
};

struct SObjComBulletBuffRectInit : SObjComBulletAuraInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
};

struct SObjComBulletAOEInit : SObjComBulletInit {
    // A complete record with its own creator, camp and damage: values set on the outer record
    // aren't carried into it. It can't be changed through this pointer, so fill it before
    // attaching it. Null until set.
    std::shared_ptr<const SObjComBulletBuffCircleInit> bulletParam;
    int32_t nDelay = 0;
    int32_t nSmallRange = 0;
    int32_t nSmallRangeDamage = 0;
};

struct SObjComBulletFollowAOEInit : SObjComBulletInit {
    int32_t nRange = 0;
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    bool bIncludeCreator = false;
    uint32_t nDelay = 0;
    uint32_t nFollowID = 0;
    uint32_t nExplodeResID = 0;
    uint32_t nExplodeAudioID = 0;
};

// Adds a fixed point to the following kind and keeps the inherited nFollowID, so a record can hold
// both.
struct SObjComBulletTargetPointAOEInit : SObjComBulletFollowAOEInit {
    int32_t nSpeed = 0;
    KyVector2 targetPos;
    int32_t nHeight = 0;
    uint32_t nHitBuff = 0;
};

// Shares three field names with SObjComBulletFollowAOEInit but doesn't derive from it, so no
// range, target type or delay comes with it.
struct SObjComBulletFollowBallInit : SObjComBulletInit {
    uint32_t nFollowID = 0;
    uint32_t nExplodeResID = 0;
    uint32_t nExplodeAudioID = 0;
};

struct SObjComBulletHookInit : SObjComBulletInit {
    // Unsigned, so subtracting a larger distance wraps: 100 - 200 gives 4294967196. Compare before
    // subtracting.
    uint32_t nRange = 0;
    KyVector2 dir;
    uint8_t nMountPoint = 0;
    int32_t nHookOffset = 0;
    int32_t nTime = 0;
    int32_t nForwardSpeed = 0;
    int32_t nMissBackSpeed = 0;
    int32_t nDragSelfSpeed = 0;
    int32_t nHitBackSpeed = 0;
    uint32_t nLineResID = 0;
    uint32_t nHitPauseTime = 0;
    // Flag and list are independent: filling nHookBallBuff leaves bHookBall false. The same holds
    // for the pair for walls.
    bool bHookBall = false;
    std::vector<uint32_t> nHookBallBuff;
    bool bHookWall = false;
    std::vector<uint32_t> nHookWallBuff;
    SkillScanTargetType nScanTargetType = SkillScanTargetType::All;
};

struct SObjComBulletHPSwapInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    uint32_t nDelay = 0;
    bool bSwapPos = false;
    // Single IDs here, not lists as in SObjComBulletYoyoInit, so 0 takes the place of the empty
    // list.
    uint32_t nSelfBuffID = 0;
    uint32_t nTeamBuffID = 0;
    uint32_t nEnemyBuffID = 0;
    uint32_t nTargetID = 0;
    uint32_t nLineResID = 0;
};

struct SObjComBulletYoyoInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nForwardSpeed = 0;
    int32_t nBackSpeed = 0;
    uint32_t nLineResID = 0;
    uint32_t nBallID = 0;
    uint32_t nDelay = 0;
    uint32_t nDelayFXID = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nSelfBuffIDs;
};

struct SObjComBulletLockInRangeInit : SObjComBulletInit {
    int32_t nFlySpeed = 0;
    int32_t nDragSpeed = 0;
    int32_t nDragDamage = 0;
    int32_t nDragMaxCount = 0;
    uint32_t nSubSkillCD = 0;
    std::vector<uint32_t> nBuffIDs;
    // The two ranges are set separately, and nothing here makes nSmallRange the smaller one.
    int32_t nBigRange = 0;
    int32_t nSmallRange = 0;
    uint32_t nDuration = 0;
    uint32_t nLineFXID = 0;
    uint32_t nRingFXID = 0;
    uint32_t nGroundFXID = 0;
    KyVector2 mTargetPos;
};

struct SObjComBulletMusicAreaInit : SObjComBulletInit {
    std::vector<uint32_t> nBallBuffIDs;
    // Signed, while SObjComBulletMusicBoxInit has an unsigned nDuration; mind the conversion when
    // a value goes from one to the other.
    int32_t nDuration = 0;
    bool bFollowCreator = false;
    int32_t nRange = 0;
    uint32_t nBallHitFX = 0;
    uint32_t nLength = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
};

struct SObjComBulletMusicBoxInit : SObjComBulletInit {
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nTeamBuffIDs;
    std::vector<uint32_t> nEndBuffIDs;
    // This, nSmallRange, nScanBallRange, nColliderRadius and the inherited nRadius are five
    // independent lengths. One that is left out stays 0 and isn't derived from another.
    int32_t nRange = 0;
    uint32_t nDuration = 0;
    uint32_t nInterval = 0;
    uint32_t nDelay = 0;
    int32_t nColliderRadius = 0;
    uint32_t nDefaultSkillID = 0;
    uint32_t nCancelSkillID = 0;
    std::vector<uint32_t> nStartBuffIDs;
    int32_t nSmallRange = 0;
    uint32_t nDestroyFXID = 0;
    int32_t nScanBallRange = 0;
};

struct SObjComBulletMusicCrazyInit : SObjComBulletInit {
    // Unsigned like the range of the hook, whereas the music area and the music box have signed
    // ones.
    uint32_t nRange = 0;
    uint32_t nDuration = 0;
    uint32_t nRoleSpeed = 0;
    uint32_t nBallSpeed = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nEnemyBuffIDs2;
    bool bFollowCreator = false;
};

struct SObjComBulletWaterAreaInit : SObjComBulletInit {
    std::vector<uint32_t> teamBuffIDs;
    std::vector<uint32_t> enemyBuffIDs;
    std::vector<uint32_t> selfBuffIDs;
    // The second set of lists stands on its own: left empty, it isn't filled from the first.
    std::vector<uint32_t> teamBuffIDs2;
    std::vector<uint32_t> enemyBuffIDs2;
    std::vector<uint32_t> selfBuffIDs2;
    int32_t nRange = 0;
    int32_t nDuration = 0;
    uint32_t nFXID = 0;
    KyVector2 targetPos;
    int32_t nMoveSpeed = 0;
    uint32_t nAudioID2 = 0;
};

struct SObjComBulletWaterWallInit : SObjComBulletInit {
    int32_t nMoveSpeed = 0;
    int32_t nSmallR = 0;
    int32_t nBigR = 0;
    int32_t nAngle = 0;
    int32_t nDuration = 0;
    bool bRotate = false;
    int32_t nRotateSpeed = 0;
    bool bFollowCreator = false;
    KyVector2 mCenterPos;
    // The offset is split into a length and a direction, so a creator that wants one has to set
    // both fields.
    int32_t nOffsetLenght = 0;
    KyVector2 mOffsetDir;
    std::vector<uint32_t> nTeamBuff;
    std::vector<uint32_t> teamBuffIDs2;
    std::vector<uint32_t> enemyBuffIDs2;
    std::vector<uint32_t> selfBuffIDs2;
    bool bHitFlyBullet = false;
    int32_t nMaxFlyBullet = 0;
    bool bDelWhenDie = false;
};

struct SObjComBulletConveyorBeltInit : SObjComBulletInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
    int32_t nMinSpeed = 0;
    int32_t nMaxSpeed = 0;
    int32_t nMinMoveSpeed = 0;
    int32_t nMaxMoveSpeed = 0;
    int32_t nDuration = 0;
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    int32_t nBallMoveSpeed = 0;
    // Four independent switches give sixteen combinations, among them speeding up and slowing down
    // the same side.
    bool bAddSpeedForTeam = false;
    bool bSubSpeedForTeam = false;
    bool bAddSpeedForEnemy = false;
    bool bSubSpeedForEnemy = false;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nTeamBuffIDs;
};

struct SObjComBulletRectAreaInit : SObjComBulletInit {
    std::vector<uint32_t> teamBuffIDs;
    std::vector<uint32_t> enemyBuffIDs;
    std::vector<uint32_t> selfBuffIDs;
    int32_t nWidth = 0;
    int32_t nHeight = 0;
    int32_t nDuration = 0;
};

struct SObjComBullectMazeMapInit : SObjComBulletInit {
    int32_t nTime = 0;
    uint32_t nMapID = 0;
    // Left out, this names the home side, so a creator that means another side has to set it.
    TeamType nTeamType = TeamType::Home;
    std::vector<uint32_t> nEnemyBuffIDs;
};

// Not a base for the other walls: blocks and circles start from the bullet record again, each with
// an nTimeLength of its own.
struct SObjComWallInit : SObjComBulletInit {
    int32_t nTimeLength = 0;
    bool bEffectTeam = false;
    int32_t nEffectRange = 0;
    int32_t nSubDamage = 0;
    int32_t nMinDamage = 0;
    std::vector<uint32_t> nEnemyBuffs;
    std::vector<uint32_t> nTeamBuffs;
};

// The square and the moving wall derive from this, so whatever is added here reaches them as well.
struct SObjComWallBlockInit : SObjComBulletInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
    int32_t nTimeLength = 0;
    bool bDestroyWhenBallHit = false;
    bool bDestroyWhenRoleHit = false;
    bool bOnlyEffectRole = false;
    int32_t nBallAffixSpeed = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nEnemyHitBuffIDs;
    bool bOnlyEffectEnemy = false;
};

// Adds no field, but as a type of its own it can be told from a plain block by an overload or
// dynamic_cast.
struct SObjComnWallSquareInit : SObjComWallBlockInit {};

struct SObjComMoveWallBlockInit : SObjComWallBlockInit {
    int32_t nMoveSpeed = 0;
    int32_t nMoveLength = 0;
    // Goes with nMoveLength and nMoveSpeed: the path is given by direction and length, not by an
    // end point.
    KyVector2 moveDir;
};

// The only size it carries is the inherited nRadius.
struct SObjComWallCircleInit : SObjComBulletInit {
    int32_t nTimeLength = 0;
};

struct SObjComSceneGoalInit : SObjComBulletInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
    // A list of numbers, not the single flag that its prefix suggests; empty unless filled.
    std::vector<int32_t> bOpen;
};

struct SObjComSceneKeeperInit : SObjComBulletInit {
    int32_t nHeight = 0;
    int32_t nWidth = 0;
};

struct SObjComSceneWaypointInit : SObjComBulletInit {};

struct SObjComSceneBuffInit : SObjComBulletInit {
    int32_t nTimeLength = 0;
    int32_t nBallSpeed = 0;
    // Divided into home and away, not by relation to the creator as the self, team and enemy lists
    // are.
    std::vector<uint32_t> nHomeBuff;
    std::vector<uint32_t> nAwayBuff;
    uint32_t nChipID = 0;
    uint32_t nDelay = 0;
};

struct SObjComSceneBuffCircleInit : SObjComSceneBuffInit {};

struct SObjComSceneBuffRectInit : SObjComSceneBuffInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
};

struct SObjComScenePropInit : SObjComSceneBuffInit {};

struct SObjComScenePortalInit : SObjComBulletInit {
    KyVector2 pos1;
    KyVector2 pos2;
    // Both flags start as false, so the creator has to name what the portal is for: the ball,
    // roles or both.
    bool bPortalBall = false;
    bool bPortalRole = false;
    uint32_t nDelay = 0;
    int32_t nDuration = 0;
};

struct SObjComScenePortalCircleInit : SObjComScenePortalInit {};

// There is one width and one height for the whole portal, so pos1 and pos2 can't be given
// different sizes.
struct SObjComScenePortalRectInit : SObjComScenePortalInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
};

}  // namespace VoWorld
