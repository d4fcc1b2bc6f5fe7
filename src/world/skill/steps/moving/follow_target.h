#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_FollowTarget : SkillParamOf<SkillComType::FollowTarget> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nSpeed = 0;
    bool bHitStop = false;
    std::vector<uint32_t> nStartBuffIDs;
    std::vector<uint32_t> nEndBuffIDs;
};

// The caster runs after the first target of the cast at "speed" logic units a second, until he touches it. A ball is
// reached within his PickupRange, and he then tries to intercept it or pick it up, but not to rob it. With "hitStop" a
// wall ends the run; otherwise he keeps pushing against it. He gets "startBuffIDs" (a-b-c) if the target is a ball that
// his own side held last, and "endBuffIDs" when the step ends by itself, even if there was no target.
class SkillComFollowTarget final : public SkillComWith<SkillComParam_FollowTarget> {
public:
    void Start(ObjComSkill& com, SkillInput& input) const override;
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
    void OnInterrupt(ObjComSkill& com) const override;
    void OnStop(ObjComSkill& com) const override;
};

}  // namespace VoWorld
