#pragma once

#include "scheme/play/skills.h"
#include "world/types.h"

namespace VoWorld {

// The conditions that must hold for a player to cast a skill. Only his own client checks them, when he presses the
// button; they are not checked again in the tick. If one fails, he reads the text of its "msg", a key of language.csv.

// The base of conditions that hold when the answer to a yes-or-no question equals the setting "value". Without that key
// the answer must be no.
class SkillCondition_BoolCompare : public SkillCondition {
public:
    bool Init(const Dictionary& DicParam) override;

protected:
    bool bCheckValue = false;
};

// Whether the hero holds a ball.
class SkillCondition_SelfKeepBall final : public SkillCondition_BoolCompare {
    bool Check(Obj& mOwner, SkillType skillType) const override;
};

// These three look at the ball that is nearest to the hero: whether he or a team-mate holds it, whether an enemy does,
// and whether nobody does.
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

// With "value" the hero must have more than "percent" percent of his hit points, and without it at most that.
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

// Whether the hero's first follower is dead.
class SkillCondition_DogDeathCheck final : public SkillCondition_BoolCompare {
    bool Check(Obj& mOwner, SkillType skillType) const override;
};

// The hero's property MoveSpeedIndex must be at least "value", which is a number here: the tier of speed that he has
// walked himself up to (passive/actions/walk_tiers.h).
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
