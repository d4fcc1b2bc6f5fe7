#pragma once

#include <cstdint>
#include <string_view>

#include "scheme/play/skill_ranges.h"
#include "world/passive/passive_skill.h"

// The conditions of passive skills. No key is required: a missing one is 0 or False. Distances are in logic units. The
// centre of the pitch is taken to lie at half its length and half its width, so a pitch should begin at (0, 0).

namespace VoWorld {

// The base of conditions that hold when the answer to a yes-or-no question equals the setting of one key.
class PassiveSkillCondition_YesOrNo : public PassiveSkillCondition {
public:
    explicit PassiveSkillCondition_YesOrNo(std::string_view key) : m_key(key) {}
    bool Init(const Dictionary& DicParam) override;

protected:
    bool m_bWanted = false;

private:
    std::string_view m_key;
};

// The base of conditions that read a distance, "dis".
class PassiveSkillCondition_Distance : public PassiveSkillCondition {
public:
    bool Init(const Dictionary& DicParam) override;

protected:
    int32_t m_nDis = 0;
};

// The base of conditions that hold when a percentage is below "percent" if "less" is True, and else when it is not.
class PassiveSkillCondition_Percent : public PassiveSkillCondition {
public:
    bool Init(const Dictionary& DicParam) override;

protected:
    bool Holds(int32_t nPercent) const { return (nPercent < m_nPercent) == m_bLess; }

private:
    bool m_bLess = false;
    int32_t m_nPercent = 0;
};

// With "selfDoor" the hero faces the end of his own goal, and without it the other end. Facing straight across the
// pitch is neither.
struct PassiveSkillCondition_MoveDirWithDoor final : PassiveSkillCondition_YesOrNo {
    PassiveSkillCondition_MoveDirWithDoor() : PassiveSkillCondition_YesOrNo("selfDoor") {}
    bool Check(const Obj& hero) const override;
};

// The hero is nearer than "dis" to a touch line or an end line.
struct PassiveSkillCondition_DisWithSceneSide final : PassiveSkillCondition_Distance {
    bool Check(const Obj& hero) const override;
};

// The hero has walked farther than "dis" without stopping.
struct PassiveSkillCondition_MoveLength final : PassiveSkillCondition_Distance {
    bool Check(const Obj& hero) const override;
};

// A circle scan with "range" and "targetType" finds nobody around the hero. With "targetType" 3 it finds himself.
class PassiveSkillCondition_NobodyInMyRange final : public PassiveSkillCondition {
public:
    bool Init(const Dictionary& DicParam) override;
    bool Check(const Obj& hero) const override;

private:
    SkillScanTargetType m_TargetType = SkillScanTargetType::All;
    uint32_t m_nRange = 0;
};

// Whether the hero holds a ball: "keepBall".
struct PassiveSkillCondition_KeepBall final : PassiveSkillCondition_YesOrNo {
    PassiveSkillCondition_KeepBall() : PassiveSkillCondition_YesOrNo("keepBall") {}
    bool Check(const Obj& hero) const override;
};

// Whether the hero walks: "move".
struct PassiveSkillCondition_IsMoving final : PassiveSkillCondition_YesOrNo {
    PassiveSkillCondition_IsMoving() : PassiveSkillCondition_YesOrNo("move") {}
    bool Check(const Obj& hero) const override;
};

// The hero is nearer than "dis" to the centre of the pitch.
struct PassiveSkillCondition_DisWithSceneCenter final : PassiveSkillCondition_Distance {
    bool Check(const Obj& hero) const override;
};

// Compares the hero's hit points, in percent of the most that he can have.
struct PassiveSkillCondition_HPPercent final : PassiveSkillCondition_Percent {
    bool Check(const Obj& hero) const override;
};

// Whether the hero is down: "weak". While he is, only skills with an event run.
struct PassiveSkillCondition_IsWeak final : PassiveSkillCondition_YesOrNo {
    PassiveSkillCondition_IsWeak() : PassiveSkillCondition_YesOrNo("weak") {}
    bool Check(const Obj& hero) const override;
};

// Whether the hero is hidden: "stealth".
struct PassiveSkillCondition_IsStealth final : PassiveSkillCondition_YesOrNo {
    PassiveSkillCondition_IsStealth() : PassiveSkillCondition_YesOrNo("stealth") {}
    bool Check(const Obj& hero) const override;
};

// Compares by how many percent the hero is faster than his base speed.
struct PassiveSkillCondition_MoveSpeedAddPercent final : PassiveSkillCondition_Percent {
    bool Check(const Obj& hero) const override;
};

// Whether the hero is in his own half: "self". The centre line belongs to neither side.
struct PassiveSkillCondition_IsAtHalfScene final : PassiveSkillCondition_YesOrNo {
    PassiveSkillCondition_IsAtHalfScene() : PassiveSkillCondition_YesOrNo("self") {}
    bool Check(const Obj& hero) const override;
};

// Whether the electric wall that the hero put up last still stands: "have".
struct PassiveSkillCondition_HaveMineLightWall final : PassiveSkillCondition_YesOrNo {
    PassiveSkillCondition_HaveMineLightWall() : PassiveSkillCondition_YesOrNo("have") {}
    bool Check(const Obj& hero) const override;
};

// Whether the hero has his music box with him: "have".
struct PassiveSkillCondition_HaveMusicBox final : PassiveSkillCondition_YesOrNo {
    PassiveSkillCondition_HaveMusicBox() : PassiveSkillCondition_YesOrNo("have") {}
    bool Check(const Obj& hero) const override;
};

}  // namespace VoWorld
