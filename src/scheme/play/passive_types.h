/*
 * Numbers the kinds of events, conditions and actions that make up a passive skill. Each of the
 * three lists starts again at 1, so the same number means PickUpSceneProp, MoveDirWithDoor or
 * AddBuff, depending on the list it is read with.
 */
#pragma once

#include <cstdint>

namespace VoScheme {

// The underlying type is the int32_t of PassiveSkillParam::nType, so a cast between the two keeps
// the number.
enum class PassiveSkillEventType : int32_t {
    PickUpSceneProp = 1,
    Killer = 2,
    Damager = 3,
    Cure = 4,
    BeCure = 5,
    PickUpBall = 6,
    UseSkill = 7,
    Death = 8,
    DogStatusChange = 9,
};

enum class PassiveSkillConditionType : int32_t {
    MoveDirWithDoor = 1,
    DisWithSceneSide = 2,
    MoveLength = 3,
    NobodyInMyRange = 4,
    KeepBall = 5,
    IsMoving = 6,
    DisWithSceneCenter = 7,
    HPPercent = 8,
    IsWeak = 9,
    IsStealth = 10,
    MoveSpeedAddPercent = 11,
    IsAtHalfScene = 12,
    HaveMineLightWall = 13,
    HaveMusicBox = 14,
};

enum class PassiveSkillActionType : int32_t {
    AddBuff = 1,
    ChangeMoveSpeed = 2,
    ChangeProp = 3,
    ChangePropPercent = 4,
    SkillCDSpeed = 5,
    AddSlowArea = 6,
    SetAnim = 7,
    AddEmoji = 8,
    MoveSpeedWithLength = 9,
    SkillCoolDown = 10,
    Water = 11,
    DoSkill = 12,
    AddBuffToSameDirTarget = 13,
    DogDmg = 14,
    AddBuffToDogWhenDie = 15,
    DogChangeStatus = 16,
};

}  // namespace VoScheme
