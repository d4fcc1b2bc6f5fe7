/*
 * Reads the rows of two kinds of buff and carries out the one that acts: at each execution it
 * scans a circle around the owner and gives the listed buffs to every object found, passing the
 * owner's ID along.
 */
#include "world/buff/effects/spreading_buffs.h"

#include "world/buff/buff_holder.h"
#include "world/skill/scan.h"

namespace VoWorld {

bool SBuffAddBuffToTargets::Init(const Dictionary& Params) {
    // The results of these two reads are ignored, so a row without the keys is still accepted.
    ReadKey(Params, "includeCreator", bIncludeCreator);
    ReadKey(Params, "maxCount", nMaxCount);
    return ReadKey(Params, "range", nRange, {0, INT32_MAX}) &&
           ReadKey(Params, "targetType", nTargetType, SkillScanTargetType::None, SkillScanTargetType::FakeBall) &&
           ReadKey(Params, "buffs", nBuffIDs);
}

void BuffAddBuffToTargets::OnExecute(uint32_t /*nDeltaTime*/) {
    const auto& param = Param();
    SkillScan scan =
        SkillScan::CreateCircleScan(static_cast<uint32_t>(param.nRange), param.nTargetType, param.nMaxCount);
    scan.includeCreator = param.bIncludeCreator;
    for (Obj* target : ScanFromOwner(scan))
        GiveBuffs(*target, param.nBuffIDs, Owner().mID);
}

bool SBuffSummonInit::Init(const Dictionary& Params) {
    return ReadKey(Params, "roleID", nRoleID) &&
           ReadKey(Params, "followComType", nComType, ObjComType::None, Before(ObjComType::Max));
}

}  // namespace VoWorld
