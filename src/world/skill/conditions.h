#pragma once

#include "scheme/play/skills.h"
#include "world/types.h"

namespace VoWorld {

// What must hold for the player to cast a skill. His own client asks when he presses the button, outside of the tick.

// The base of questions that want a yes or a no.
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

// Whether he has more than that share of his hit points.
class SkillCondition_HPPercent final : public SkillCondition {
public:
    bool Init(const Dictionary& DicParam) override;
    bool Check(Obj& mOwner, SkillType skillType) const override;

private:
    int32_t m_nPercent = 0;
    bool m_bCheckValue = false;
};

// Whether his dog is with him. While he steers it, anything goes.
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

// Lets the table read all of them.
void RegisterSkillConditions();

}  // namespace VoWorld
