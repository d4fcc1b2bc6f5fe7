#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_ThrowDog : SkillParamOf<SkillComType::ThrowDog> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nLength = 0;   // from the goal to where it lands
    uint32_t fid = 0;      // effect where it lands
    uint32_t hideFID = 0;  // effect where it was
    uint32_t nRange = 0;   // enemies this near to where it lands get the buffs
    std::vector<uint32_t> enemyBuff1;
    std::vector<uint32_t> enemyBuff2;
    std::vector<uint32_t> ownerBuff1;
    std::vector<uint32_t> ownerBuff2;
};

// Throws the caster's dogs to "length" in front of his goal. Those that are out already come back to him. After a throw
// he gets "ownerBuff1" and the enemies within "range" of the dog get "enemyBuff1"; after a recall it is "ownerBuff2"
// and "enemyBuff2". "hideFid" and "fid" are the effects of his skin where the dog was and where it lands.
class SkillComThrowDog final : public SkillComWith<SkillComParam_ThrowDog> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
