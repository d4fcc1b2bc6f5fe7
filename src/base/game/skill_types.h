/*
 * Numbers the skill types, which convert freely to array indices, and the kinds of damage, which
 * need a cast to become numbers.
 */
#pragma once

#include <cstdint>

namespace VoBase {

struct SkillTypes {
    enum Value : int32_t {
        Attack = 0,
        ActorSkill = 1,
        Ultimate = 2,
        Shoot = 3,
        Passive = 4,
        Max = 5,  // tables name it for all types
    };
};
using SkillType = SkillTypes::Value;

enum class SkillDamageType : int32_t {
    Attack = 0,
    Skill = 1,
    Charge = 2,
    MoveCharge = 3,
    HPConvertDamage = 4,
};

}  // namespace VoBase
