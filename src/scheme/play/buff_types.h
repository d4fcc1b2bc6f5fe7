#pragma once

#include <cstdint>

namespace VoScheme {

enum class BuffType : uint16_t {
    Base = 0,
    Static = 1,
    Speed = 2,
    SpeedComplex = 3,
    SkillDamage = 4,
    SpecifyDamage = 5,
    RoleRevive = 6,
    Slip = 7,
    PickFly = 8,
    DamageReduceCD = 9,
    BallKeep = 10,
    VertigoShield = 11,
    PropPercent = 12,
    BallControl = 13,
    DestroyerTransform = 14,
    Teleport = 15,
    Stealth = 16,
    SlipEnemyScan = 17,
    SlipEnemyScanNearest = 18,
    Cutting = 19,
    SlipEnemyDrag = 20,
    Tornado = 21,
    DmgToHP = 22,
    HPRecoverHalo = 23,
    ChargeShoot = 24,
    ChangeSkill = 25,
    ShooterHalo = 26,
    ReverseAction = 27,
    DmgMaxAddBuff = 28,
    SilenceSkill = 29,
    Summon = 30,
    TransferToGoal = 31,
    Cure = 32,
    BlindScreen = 33,
    ShootSpeed = 34,
    BulletTime = 35,
    AddBuffToTargets = 36,
    AttackWithSkill = 37,
    CameraEffectFX = 38,
    RobBall = 39,
    DropBall = 40,
    ChannelUnbreak = 41,
    SendEmoji = 42,
    ChangeProp = 43,
    SwitchPos = 44,
    EnergyOverflow = 45,
    BallDonotRob = 46,
    EnergyRecoverHalo = 47,
    SetPropFlag = 48,
    SkillCDSpeed = 49,
    LostHPToDmg = 50,
    LostHPPercent = 51,
    SkillNormalRange = 52,
    SkillCD = 53,
    WaterColumn = 54,
    EffectDamage = 55,
    DotDamage = 56,
    ResetSkillCount = 57,
    PassBallToCreator = 58,
    KeeperDropBall = 59,
    Suicide = 60,
    Max,
};

enum class BuffExeType : uint8_t {
    Base = 0,
    Flash = 1,
    Times = 2,
    Keep = 3,
};

// Indices into a buff's lists of effects. The effect that enemies see is at the index plus one.
struct BuffFXTypes {
    enum Value : int32_t {
        Start = 0,
        Keep = 2,
        End = 4,
        Keep2 = 6,
        Max = 8,
    };
};
using BuffFXType = BuffFXTypes::Value;

// What happens when a buff is added while one of a related group is active: nothing (Default), the active buff ends
// (Delete), or the new buff is refused (Invalid).
enum class BuffRelation : int32_t {
    Default = 0,
    Delete = 1,
    Invalid = 2,
};

}  // namespace VoScheme
