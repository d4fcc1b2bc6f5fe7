#pragma once

#include <vector>

#include "base/game/object_types.h"
#include "scheme/play/skill_ranges.h"
#include "world/buff/buff.h"

namespace VoWorld {

struct SBuffAddBuffToTargets : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nRange = 0;
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    bool bIncludeCreator = false;
    int32_t nMaxCount = 0;
    std::vector<uint32_t> nBuffIDs;
};

// At each execution its owner gives the buffs "buffs" (a-b-c) to the living heroes within "range" logic units of him.
// "targetType" says to which: 0 all, 1 enemies, 2 team-mates, 3 team-mates and himself. These three keys are required.
// With "includeCreator" he counts among all and among the team-mates too, and "maxCount" above 0 takes only that many,
// the nearest. A row with the timing Keep gives nothing.
class BuffAddBuffToTargets final : public BuffWith<SBuffAddBuffToTargets> {
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffSummonInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    uint32_t nRoleID = 0;
    ObjComType nComType = ObjComType::None;
};

// Summons nobody: it only lasts, and shows what its row says. Its row needs the keys "roleID" and "followComType" (an
// ObjComType) all the same. A hero's follower comes from his row in the table of heroes.
class BuffSummon final : public BuffWith<SBuffSummonInit> {
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
