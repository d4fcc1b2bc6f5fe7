#pragma once

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Bullet : SkillParamOf<SkillComType::Bullet> {
    bool Init(const Dictionary& DicParam) override;

    SkillComType nBulletType = SkillComType::Base;
    std::vector<SkillComType> paramTypes;  // further settings that the bullet takes
    uint32_t nFXInfoID = 0;
    uint32_t nFlag = 0;
};

// Fires a bullet. "bullet" is the number of its kind (bullet/kinds.cpp), and the skill needs a block of that number
// too. "param" (a-b-c) lists the further blocks that the bullet takes: 7 for its damage, 8 for its buffs and 1006 for
// the effect of a hit. "fid" is its effect in the caster's skin, and "flag" a tag that the AI can search for.
class SkillComBullet final : public SkillComWith<SkillComParam_Bullet> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
