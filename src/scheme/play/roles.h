#pragma once

#include "base/game/skill_types.h"
#include "base/math/keys.h"
#include "base/math/vector.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// A hero, or the follower of one.
struct SScpRole {
    uint32_t nID = 0;
    bool bInvalid = false;  // withheld from the players
    uint32_t nDefaultSkinItemID = 0;
    float fHeight = 0;
    uint32_t nRadius = 0;
    float nAnimSpeed = 0;
    uint32_t nSpeed = 0;
    uint32_t nHP = 0;
    uint32_t nDamage = 0;
    std::vector<uint32_t> nAIID;  // one of these AIs controls the hero if no player does
    uint32_t nMaxEnergy = 0;
    uint32_t nAttackID = 0;
    uint32_t nActorSkillID = 0;
    uint32_t nUltimateID = 0;
    uint32_t nShootID = 0;
    uint32_t nShootSpeed = 0;
    uint32_t nShootA = 0;
    int32_t nType = 0;
    std::string szName;  // in the language of the player
    std::string szIcon;
    uint32_t nDefaultMVPItemID = 0;
    std::vector<uint32_t> nBornBuffID;
    uint32_t nFollowRange = 0;
    uint32_t nDamagePower = 0;
    uint32_t nPhysicalPower = 0;
    uint32_t nShooterPower = 0;
    uint32_t nMovePower = 0;
    uint32_t nDifficulty = 0;
    uint32_t nShootDoorID = 0;  // the skill of a shot at the goal
    uint32_t nKeepBallBuffID = 0;
    uint32_t nPickUpOffset = 0;
    uint32_t nRescueRange = 0;
    uint32_t nRescuePercent = 0;
    uint32_t nRingSize = 0;
    uint32_t nDefaultStartShow = 0;
    uint32_t nDefaultShootFX = 0;
    uint32_t nShootDoorRange = 0;
    Vector3 v3RostrumOffset;
    Vector3 v3RostrumDefeatedOffset;
    int32_t nHeroGender = 0;
    uint32_t nPassiveSkillID = 0;
    int32_t nHPRecover = 0;
    Vector3 v3BuyCameraStance;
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
    uint32_t nShotDoorAttr = 0;
    uint32_t nResistanceAttr = 0;
    uint32_t nPassBallAttr = 0;
    uint32_t nDribblingAttr = 0;
    uint32_t nStolenAttr = 0;
    std::string szTag;
    std::string szDescribe;
    uint32_t nSideType = 0;
    std::vector<uint32_t> nUnSideType;
    Vector3 v3HeroMainPosition;
    Vector3 v3HeroMainRotation;
    uint32_t nFollowID = 0;  // the role id of the hero's follower, 0 for none
    int32_t nFollowComType = 0;
    int32_t nKillForceHMin = 0;
    int32_t nKillForceHMax = 0;
    int32_t nKillForceVMin = 0;
    int32_t nKillForceVMax = 0;
    int32_t nPickupAngle = 0;
    int32_t nPickupSmallR = 0;
    int32_t nQuality = 0;

    static const Columns<SScpRole> columns;
};

class SchemeRole : public TableByID<SchemeID::Role, SScpRole> {
public:
    // In the order of the file, with or without those that are withheld from the players.
    const std::vector<const SScpRole*>& GetAll(bool includeInvalid) const {
        return includeInvalid ? m_AllData : m_UnInvalidData;
    }

protected:
    void AddRow(SScpRole& row) override;

private:
    std::vector<const SScpRole*> m_AllData;
    std::vector<const SScpRole*> m_UnInvalidData;
};

// How far the skills of a hero of some level can be raised.
struct SScpHeroSkillLevel {
    uint32_t nID = 0;  // the hero's level
    uint32_t nAttackLevel = 0;
    uint32_t nSkillLevel = 0;
    uint32_t nUltimateLevel = 0;
    uint32_t nPassiveLevel = 0;

    static const Columns<SScpHeroSkillLevel> columns;
};

class SchemeHeroSkillLevel : public TableByID<SchemeID::HeroSkillLevel, SScpHeroSkillLevel> {
public:
    uint32_t GetSkillLevel(SkillType nSkillType, uint32_t nHeroLevel) const;
    int32_t GetMaxHeroLevel() const { return nMaxHeroLevel; }

protected:
    void AddRow(SScpHeroSkillLevel& row) override;

private:
    int32_t nMaxHeroLevel = 0;
};

// The skill that a hero has in a slot, by the model that its player chose and its level.
struct SScpSkillLevel {
    uint32_t nID = 0;
    uint32_t nHeroID = 0;
    uint32_t nSkillType = 0;
    uint32_t nModelIndex = 0;
    uint32_t nSkillID = 0;
    uint32_t nSkillLevel = 0;
    std::string szCostItem;
    uint32_t nUnLockProb = 0;
    std::string szNameKey;
    std::string szDescKey;
    std::string szSuccessedKey;
    std::string szFailedKey;
    std::vector<std::string> szSkillLevelUPDescs;

    static const Columns<SScpSkillLevel> columns;
};

class SchemeSkillLevel : public Table<SchemeID::SkillLevel, SScpSkillLevel> {
public:
    // The first such row of the file, or null.
    const SScpSkillLevel* Get(uint32_t nHeroID, uint32_t nSkillType, uint32_t nModelType, uint32_t nSkillLevel) const;

protected:
    void AddRow(SScpSkillLevel& row) override { m_HeroSkills.Add(G::MAKE_LONG_KEY(row.nHeroID, row.nSkillType), row); }

private:
    Groups<uint64_t, SScpSkillLevel> m_HeroSkills;
};

struct SSkillModelInfo {
    SkillType nSkillType = SkillType::Attack;
    int32_t nSkillModel = 0;
    int32_t nSkillLevel = 0;
};

// A node of a hero's skill tree.
struct SScpSkillUnLock {
    uint32_t nID = 0;
    uint32_t nTreeID = 0;
    std::vector<SSkillModelInfo> UnLockSkill;
    std::vector<SSkillModelInfo> UnLockCondition;
    uint32_t nFlag = 0;
    uint32_t nCheckFlag = 0;
    std::string szIcon;
    std::string szConditionIDs;
    std::string szNameKey;
    std::string szDesKey;

    static const Columns<SScpSkillUnLock> columns;
};

class SchemeSkillUnLock : public TableByID<SchemeID::SkillUnLock, SScpSkillUnLock> {};

// How the camera comes close while a skill is cast.
struct SScpSkillCloseUp {
    uint32_t nID = 0;
    float fFocusDis = 0;  // world units
    float nRunTime = 0;   // seconds of the approach
    float fKeepTime = 0;  // seconds

    static const Columns<SScpSkillCloseUp> columns;
};

class SchemeSkillCloseUp : public TableByID<SchemeID::SkillCloseUp, SScpSkillCloseUp> {};

}  // namespace VoScheme
