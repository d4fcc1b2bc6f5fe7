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

// Fires the bullet that its settings name.
class SkillComBullet final : public SkillComWith<SkillComParam_Bullet> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
