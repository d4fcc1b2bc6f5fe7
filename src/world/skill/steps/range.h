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
// toward the nearest target. Other steps and the player's aim read this block too, even if it is no step of the skill.
//
// - "rtype" (a SkillRangeType) is the shape that the player aims with. 5, 7 and 11 aim at a point of the pitch; for 7
//   and 11, "dirType" 1 makes the cast face the top and 2 the right, wherever it is aimed.
// - "range" is the reach in logic units, "width" that of a rectangle, "angle" the opening of a sector, and "range2" the
//   size of what is put at the aimed point, or the inner radius of a ring. With "rtype" 5, "scanrange" replaces "range"
//   in the scan. "aiRange", the only required key, is the distance from which computer heroes cast.
// - "scan" (a SkillScanType) is the shape around the caster in which targets are found; 0 finds none. They are the
//   nearest "count" (0: all) of "targetType": 0 all, 1 enemies, 2 team-mates, 3 team-mates and himself. With
//   "includeCreator" he counts among all and among the team-mates too, and "staticball" finds only balls at rest.
// - In the skills that pass and shoot, "range" gives way to how far a shot with the caster's ShootSpeed rolls, and
//   "angle" is something else: how far to either side a computer hero may miss, in logic units at the distance of the
//   client setting nShootBallBaseLength.
class SkillComRange final : public SkillComWith<SkillComParam_Range> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
