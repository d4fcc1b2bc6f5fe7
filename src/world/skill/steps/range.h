#pragma once

#include "scheme/play/skills.h"
#include "world/skill/scan.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Range : SkillParamOf<SkillComType::Range> {
    bool Init(const Dictionary& DicParam) override;

    SkillRangeType nRangeType = SkillRangeType::None;
    int32_t nNormalRange = 0;
    int32_t nAIRange = 0;
    int32_t nSectorAngle = 0;
    int32_t nRectWidth = 0;
    int32_t nCircle2Range = 0;
    int32_t nScanRange = 0;
    SkillScanType nScanType = SkillScanType::Base;
    int32_t nCount = 0;  // the most targets; 0: no limit
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    bool bStaticBall = false;
    bool bIncludeCreator = false;
    SkillLineWallDirType nDirType = SkillLineWallDirType::None;
};

// Finds the targets of the cast. If the skill's nEnemyRota is 1 it turns the caster toward his aim, and if it is 2
// toward the nearest target.
class SkillComRange final : public SkillComWith<SkillComParam_Range> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
