/*
 * Carries the facts of one object event each, from lost health to a picked-up ball, as plain data
 * without behaviour. Objects are named by number, not by pointer, so a listener has to look them
 * up and a record keeps no object alive.
 */
#pragma once

#include <cstdint>

#include "base/events/event.h"
#include "base/game/skill_types.h"
#include "base/math/vector.h"

// The records of events about the objects of a match.

namespace VoBase {

// Current and maximum health travel along, so a listener can work out the share by itself: 30 of
// 120 is a quarter.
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

// The place is two-dimensional here, unlike the Vector3 places of the scene records.
struct SObjHitBorder : EventRecord<SObjHitBorder> {
    KyVector2 position{};
    uint32_t nID = 0;
};

struct SObjPickUpScenePropContext : EventRecord<SObjPickUpScenePropContext> {
    uint32_t nID = 0;
    uint32_t nPropID = 0;
};

// It names one object only, and doesn't tell what that object ran into.
struct SCollisionContext : EventRecord<SCollisionContext> {
    uint32_t nID = 0;
};

}  // namespace VoBase
