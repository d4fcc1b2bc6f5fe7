#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "base/events/event.h"
#include "base/game/skill_types.h"
#include "base/math/state_digest.h"
#include "base/math/vector.h"

// The records of events about the view of one object.

namespace VoBase {

struct SBallReflectContext : EventRecord<SBallReflectContext> {
    Vector3 v3RefPos{};
};

struct SHoldBallContext : EventRecord<SHoldBallContext> {
    bool bIsHold = false;
    uint32_t nBallID = 0;
};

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

struct SWaypointContext : EventRecord<SWaypointContext> {
    bool bShow = false;
    std::optional<uint32_t> nTargetID{};  // follow this object
    std::optional<Vector3> mTargetPos{};  // or stay here
};

// SSkillCD and SObjCommandHeroTravelDistance are passed to the scripts directly, not with an event.

// The cooldown of a skill. For a skill with charges, nTimePass counts the time until it gains another charge, and
// nNextPassTime the time until it may use the next one.
struct SSkillCD : EventRecord<SSkillCD> {
    // nUIPassTime is left out: it runs differently for the local player.
    void AddTo(StateDigest& state) const {
        ADD_FIELDS(state, nSkillID, nBaseCoolTime, nCoolTime, nTimePass, nSkillType, nMaxCount, nCurCount,
                   nNextCoolTime, nNextPassTime);
    }

    uint32_t nSkillID = 0;
    uint32_t nBaseCoolTime = 0;  // from the skill's row
    uint32_t nCoolTime = 0;      // with this hero's bonuses applied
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
    int32_t nID = 0;
    uint32_t nOwnerID = 0;
};

}  // namespace VoBase
