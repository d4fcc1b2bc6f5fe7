#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "base/events/view_records.h"
#include "base/game/object_types.h"
#include "base/game/skill_types.h"
#include "base/text/convert.h"
#include "scheme/play/skill_ranges.h"
#include "world/object/obj.h"

namespace VoWorld {

// Times are in milliseconds, distances in logic units. ObjComProp::FillPropList lists which field of a hero's row each
// property starts from.
enum class ObjPropID : int32_t {
    MaxHP = 0,
    Damage = 1,
    ShootSpeed = 2,
    ShootA = 3,
    MoveSpeed = 4,
    MaxEnergy = 6,
    EnergyRecover = 7,
    BallControlSpeed = 8,
    BallControlRange = 9,
    ShootForce = 10,
    HPRecover = 11,
    HP = 12,
    Energy = 13,
    OffWarTime = 14,
    OffWarRecoverTime = 15,
    HitWallTime = 16,
    BallID = 17,
    HoldBallTime = 18,
    BallControlID = 19,
    FollowRange = 20,
    StealthTime = 21,
    PickupOffset = 22,
    RescueRange = 23,
    RescuePercent = 24,
    ShootreBoundSpeed = 25,
    ShootDoorRange = 26,
    LastPassBallTime = 27,
    LastShootTime = 28,
    StaticBuffTimePercent = 29,
    SlipLengthPercent = 30,
    AffixDamage = 31,
    PickupScenePropRange = 32,
    RobRange = 33,
    RobInterval = 34,
    InterceptRange = 35,
    InterceptInterval = 36,
    PickupRange = 37,
    PickupInterval = 38,
    HoldSpeedSub = 39,
    HoldSpeedSubInterval = 40,
    HoldSpeedSubMax = 41,
    HoldInvincible = 42,
    PassInvincible = 43,
    ShootInvincibleEnemy = 44,
    ShootInvincibleTeam = 45,
    PickupAbsoluteRangeEnemy = 46,
    AffixDeathTime = 47,
    AffixSkillCD = 48,
    ShootDoorSpeed = 49,
    HoldInvincible_SubSpeed = 50,
    BeCurePercent = 51,
    KillForceHMin = 52,
    KillForceHMax = 53,
    KillForceVMin = 54,
    KillForceVMax = 55,
    MaxWater = 56,
    CurWater = 57,
    PickupAngle = 58,
    PickupSmallR = 59,
    PickupAbsoluteRangeTeam = 60,
    MoveSpeedIndex = 61,
    Max,
};

// Reads from a row which property changes.
bool ReadProp(const Dictionary& Params, std::string_view key, ObjPropID& nPropID);
// Reads from a row how much the property nPropID changes. The change of a speed must be within speedBounds.
bool ReadPropChange(const Dictionary& Params, std::string_view key, int32_t& nChange, ObjPropID nPropID,
                    Bounds speedBounds);

// Flags are counted: a flag stays set until every AddFlag has been undone by a DelFlag.
enum class ObjFlagID : int32_t {
    MoveForbidden = 1,
    SkillForbidden = 2,  // of every type
    Invisible = 3,
    CanNotBeLocked = 4,
    HaveBall = 5,
    InPenalty = 6,  // a hero or follower in the enemy's penalty area
    Dead = 7,
    Weak = 8,
    OnGoal = 9,       // a ball in a goal
    IsFakeBall = 10,  // a decoy, or a hero who holds one
    NoRolePush = 11,  // no obstacle for other heroes
    CantHoldBall = 12,
    BallControl = 13,
    Stealth = 14,
    CantRotate = 15,
    ReverseAction = 16,
    CantPickUp = 17,
    AttackForbidden = 18,
    ActorSkillForbidden = 19,
    UltimateForbidden = 20,
    ShootForbidden = 21,
    Static = 22,
    BallDonotRob = 23,
    BeBlind = 24,
    Invincible = 25,
    InWaterArea = 26,
    IgnoreWall = 27,
    NoMusicBox = 28,
    DogControl = 29,
};

// What a change does to a property.
enum class SPropInfoKind : uint8_t {
    None,  // there is no such property
    General,
    Value,  // Set and Add both replace it
    HP,     // Add goes up to the maximum; it survives a reset
    Water,
    Energy,
    MoveSpeed,
    ShootSpeed,
    Affix,         // Get stays the same; the changes apply to the number passed to a GetReal function
    AffixSkillCD,  // like Affix, and a change also updates the cooldowns of skills
};

// One property. For most kinds m_nCur is m_nBase with three changes ("affixes") on it: a flat amount, percent of the
// base and thousandths of the base.
struct SPropInfo {
    int32_t m_nCur = 0;
    int32_t m_nBase = 0;
    int32_t m_nAffix = 0;
    int32_t m_nAffix_Percent = 0;
    int32_t m_nAffix_MilPercent = 0;
    SPropInfoKind mKind = SPropInfoKind::None;

    // Returns number with the affixes applied to it, never below 0.
    int32_t Apply(int32_t number) const;
    std::string ToString() const;
    void AddTo(StateDigest& state) const {
        ADD_FIELDS(state, m_nCur, m_nBase, m_nAffix, m_nAffix_Percent, m_nAffix_MilPercent);
    }
};

// A hook that may change the damage that an object takes (hero/damage.h). It is on one object at a time, until it is
// removed or destroyed, or play restarts. It outlasts the object's death.
class DamageEvent {
public:
    DamageEvent() = default;
    DamageEvent(const DamageEvent&) = delete;
    DamageEvent& operator=(const DamageEvent&) = delete;

    virtual int32_t OnDamage(int32_t nBaseDamage, int32_t& nResultDamage, uint32_t nSrcID) = 0;

protected:
    ~DamageEvent();

private:
    friend class ObjComProp;

    ObjComProp* m_hookedProp = nullptr;
};

struct SObjComPropInit {
    const SScpRole* roleScp = nullptr;  // null for a ball, which has flags only
    uint32_t nHP = 0;                   // from his row, or what his level gives him instead
};

// The numbers and flags of an object. Heroes and followers have all properties, a ball has flags only.
class ObjComProp : public ObjComOf<ObjComType::Prop, SObjComPropInit> {
public:
    ~ObjComProp() override { RemoveDamageEvents(); }
    bool mNeedUpdate() const override { return m_bHavePropList; }
    bool Create(const SObjComPropInit& init);
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void OnDeath();
    // These count how often the flags, or the changes of one property, were cleared. Holdings sees by them that what it
    // is about to undo is gone already.
    uint32_t ResetCount() const { return m_nResetCount; }
    uint32_t ResetCount(ObjPropID nID) const;
    uint32_t RangeResetCount(SkillType type) const { return m_nRangeResetCount[type]; }

    int32_t Get(ObjPropID nID) const {
        const SPropInfo* prop = Find(nID);
        return prop ? prop->m_nCur : Missing("Get", nID);
    }
    // Add(nID, -n) takes Add(nID, n) back, unless HP, Energy or CurWater met its limit. A property of the kind Value is
    // set instead.
    int32_t Add(ObjPropID nID, int32_t num);
    int32_t AddPercent(ObjPropID nID, int32_t nPercent);
    int32_t AddMilPercent(ObjPropID nID, int32_t nMilPercent);
    void Set(ObjPropID nID, int32_t value);  // only for the kind Value
    SPropInfoKind KindOf(ObjPropID nID) const { return Find(nID) ? Find(nID)->mKind : SPropInfoKind::None; }
    std::string GetPropDesc(ObjPropID nID) const;

    int32_t GetRealDamage(int32_t nBaseDamage) const { return Affixed(ObjPropID::AffixDamage, nBaseDamage); }
    int32_t GetRealDeathTime(int32_t nDeathTime) const { return Affixed(ObjPropID::AffixDeathTime, nDeathTime); }
    uint32_t GetRealSkillCD(uint32_t nCoolTime) const;
    int32_t GetRealShootDoorSpeed(int32_t nBaseSpeed) const { return Affixed(ObjPropID::ShootDoorSpeed, nBaseSpeed); }
    int32_t GetMoveSpeedAddPercent() const;
    int32_t mShootTime() const;  // whole seconds until a shot stops; 0 if it never slows

    void AddFlag(ObjFlagID nFlag);
    void DelFlag(ObjFlagID nFlag);
    bool HasFlag(ObjFlagID nFlag) const { return m_FlagList[static_cast<uint8_t>(nFlag)] > 0; }
    std::span<const int32_t> FlagCounts() const { return m_FlagList; }  // by ObjFlagID
    bool IsDead() const { return HasFlag(ObjFlagID::Dead) || HasFlag(ObjFlagID::Weak); }
    bool IsAlive() const { return !IsDead(); }
    void SetHaveBallFlag(bool bSet);
    void SetSkillFlag(SkillType type, bool bSet);         // SkillType::Max: all types
    void ShowSkillFlag(SkillType type, bool bSet) const;  // only tells the scripts
    bool CheckeSkillFlag(SkillType type) const;           // true when it is forbidden

    int32_t GetHPPercent() const;  // 0 if MaxHP is 0

    // Damage and healing. These are defined in hero/damage.cpp.
    void OnDamage(int32_t nDamage, uint32_t nSrcID);
    void OnHPRecover(int32_t nHP);
    void OnHPRecoverPercent(int32_t nPercent);
    void AddDamageEvent(DamageEvent* event);  // a hook that is there already moves to the end
    void RemoveDamageEvent(DamageEvent* event);

    bool IsEnergyFull() const { return Get(ObjPropID::Energy) >= Get(ObjPropID::MaxEnergy); }
    void SetEnergyRecover(uint32_t nValue);  // sets the base, and drops all changes
    void EnergyRecover();
    void ClearEnergy();

    void AddHitWallTime(uint32_t nTime);
    void ClearHitWallTime();
    void ResetOffWarTime();
    void SetOffWarTime(int32_t nTime);
    bool OnOffWarTimeCheck(int32_t nTime, int32_t nTimeCheck);  // true once a second while he is hurt and out of combat

    void SetSkillRangeInfo(SkillType type, const SkillComParam_Range& param);
    int32_t AddSkillRange(SkillType type, int32_t range);

    void AddFollow(uint32_t nID);
    void RemoveFollow(uint32_t nID);
    const std::vector<uint32_t>& GetFollows() const { return m_FollowIDList; }

    void AddTo(StateDigest& state) const override;

    bool m_bHavePropList = false;
    std::array<std::optional<SSkillRangeInfo>, SkillType::Max> mSkillRangeInfo;
    std::shared_ptr<SSkillCD> m_UltimateSkillInfo;  // shows the energy as a cooldown

private:
    void FillPropList(const SScpRole& row, uint32_t nHP);
    const SPropInfo* Find(ObjPropID nID) const {
        const auto index = static_cast<size_t>(nID);
        if (index >= m_PropList.size() || m_PropList[index].mKind == SPropInfoKind::None) return nullptr;
        return &m_PropList[index];
    }
    SPropInfo& At(ObjPropID nID) { return m_PropList[static_cast<size_t>(nID)]; }
    int32_t Missing(const char* operation, ObjPropID nID) const;
    int32_t Affixed(ObjPropID nID, int32_t number) const;
    void OnAffixChange(SPropInfo& prop);
    void OnEnergyChange();
    void UpdateShootRange();
    void RemoveDamageEvents();

    std::array<SPropInfo, static_cast<size_t>(ObjPropID::Max)> m_PropList;
    std::array<int32_t, 256> m_FlagList{};  // a counter for each number that a table can name
    std::vector<uint32_t> m_FollowIDList;
    std::vector<DamageEvent*> mDamageEvents;
    uint32_t m_HPRecoverInterval = 0;
    int32_t m_nSpeedMin = 0;
    uint32_t m_nResetCount = 0;
    uint32_t m_nEnergyRecoverCount = 0;                         // the calls of SetEnergyRecover
    std::array<uint32_t, SkillType::Max> m_nRangeResetCount{};  // how often each skill's range was set anew
};

}  // namespace VoWorld
