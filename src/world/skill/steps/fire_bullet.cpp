/*
 * Reads a bullet's settings and fires it by handing them, the cast and the input to the fire
 * function of its kind.
 */
#include "world/skill/steps/fire_bullet.h"

#include "world/bullet/creator.h"
#include "world/bullet/kinds.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_Bullet::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "bullet", nBulletType, SkillComType::Base, Before(SkillComType::LogicMax));
    ReadKey(DicParam, "fid", nFXInfoID);
    ReadKey(DicParam, "flag", nFlag);
    std::vector<uint32_t> types;
    // Leaving "param" out is fine, but a list that is read and turns out empty makes the settings
    // invalid.
    if (!ReadKey(DicParam, "param", types)) return true;
    for (uint32_t type : types)
        paramTypes.push_back(static_cast<SkillComType>(type));
    return !paramTypes.empty();
}

SkillComResult SkillComBullet::Execute(ObjComSkill& com, const SkillInput& input) const {
    const auto& param = Param(com);
    const BulletKind* kind = FindBulletKind(param.nBulletType);
    // A number without a known kind fails the step.
    return kind ? kind->fire({param, com, input}) : SkillComResult::Error;
}

}  // namespace VoWorld
