#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Slip : SkillParamOf<SkillComType::Slip> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nSpeed = 0;
    bool bRoleHit = false;
    uint32_t nBuffID = 0;
    uint32_t nEndBuffID = 0;
    uint32_t nNoHitBuffID = 0;
};

// A dash along the aim, at "speed" logic units a second. Its length is the range of the skill plus the caster's radius,
// rounded up to whole ticks. A wall stops the caster but doesn't shorten the time, and he takes no portals. With
// "rolehit" he is pushed around other heroes instead of passing through them. The other keys name buffs for the caster:
//
// - "buff" is given at the start. It may be one that acts on the enemies in his way (buff/effects/moving/dash_buffs.h).
// - "missBuff" is given at the end if that buff has met nobody.
// - "endBuff" is given if the cast stops at this step: because it is the last one, or because the dash is interrupted.
class SkillComSlip : public SkillComWith<SkillComParam_Slip> {
public:
    void Start(ObjComSkill& com, SkillInput& input) const override;
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
    void OnInterrupt(ObjComSkill& com) const override;
    void OnStop(ObjComSkill& com) const override;
};

// The block is written with its own number, but is found as a Slip block. A skill must not have both.
struct SkillComParam_RandomDirSlip : SkillComParam_Slip {
    static constexpr SkillComType Type = SkillComType::RandomDirSlip;

    bool Init(const Dictionary& DicParam) override;

    std::vector<int32_t> angle;
};

// A dash that ignores the aim. It goes along the caster's facing, turned clockwise by one of the angles in the required
// key "angle" (a|b|c, in thousandths of a degree), drawn by chance. If there are no angles it keeps the aim.
class SkillComRandomDirSlip final : public SkillComSlip {
public:
    void Start(ObjComSkill& com, SkillInput& input) const override;
};

}  // namespace VoWorld
