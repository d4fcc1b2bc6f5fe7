#pragma once

#include "scheme/play/skills.h"
#include "world/types.h"

namespace VoWorld {

// The conditions that must hold for a player to cast a skill. Only his own client checks them, when he presses the
// button; they are not checked again in the tick.

// The base of conditions that hold when the answer to a yes-or-no question equals the setting "value".
class SkillCondition_BoolCompare : public SkillCondition {
public:
    bool Init(const Dictionary& DicParam) override;

protected:
    bool bCheckValue = false;
};

class SkillCondition_SelfKeepBall final : public SkillCondition_BoolCompare {
    bool Check(Obj& mOwner, SkillType skillType) const override;
};

// These three look at the ball that is nearest to the hero.
class SkillCondition_TeamKeepBall final : public SkillCondition_BoolCompare {
    bool Check(Obj& mOwner, SkillType skillType) const override;
};

class SkillCondition_EnemyKeepBall final : public SkillCondition_BoolCompare {
    bool Check(Obj& mOwner, SkillType skillType) const override;
};

class SkillCondition_NoneKeepBall final : public SkillCondition_BoolCompare {
    bool Check(Obj& mOwner, SkillType skillType) const override;
};

// Whether the skill would find anybody.
class SkillCondition_SkillRangeTargetCheck final : public SkillCondition_BoolCompare {
    bool Check(Obj& mOwner, SkillType skillType) const override;
};

// Whether the hero has more than m_nPercent percent of his hit points.
class SkillCondition_HPPercent final : public SkillCondition {
public:
    bool Init(const Dictionary& DicParam) override;
    bool Check(Obj& mOwner, SkillType skillType) const override;

private:
    int32_t m_nPercent = 0;
    bool m_bCheckValue = false;
};

// Whether the hero's dog follows behind him. While he steers the dog, the condition always holds.
class SkillCondition_DogStateCheck final : public SkillCondition_BoolCompare {
    bool Check(Obj& mOwner, SkillType skillType) const override;
};

class SkillCondition_DogDeathCheck final : public SkillCondition_BoolCompare {
    bool Check(Obj& mOwner, SkillType skillType) const override;
};

class SkillCondition_MoveSpeedCheck final : public SkillCondition {
public:
    bool Init(const Dictionary& DicParam) override;
    bool Check(Obj& mOwner, SkillType skillType) const override;

private:
    int32_t m_nCheckIndex = 0;
};

// Registers all conditions, so that the table of skills can read them.
void RegisterSkillConditions();

}  // namespace VoWorld
