/*
 * Fills the cast's target list by a scan around the caster, reports what it found and then turns
 * him if the skill wants it. NewScan chooses the shape from the block. Execute empties the list
 * first, so targets from an earlier step are dropped even if this skill has no scan. The turn
 * comes last because it may depend on the first target found. The step answers OK whether or not
 * it found anybody.
 */
#include "world/skill/steps/range.h"

#include <optional>

#include "world/match_world.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// The scan that finds the skill's targets, or nothing for a skill without one.
std::optional<SkillScan> NewScan(const SkillComParam_Range& param, const SSkillRangeInfo& current, KyVector2 dir) {
    // With Circle2, a range of 5000 and a scan range of 2000, the scan reaches 2000. A scan range
    // of 0 falls back to 5000.
    const bool hasOwnScanRange = param.nRangeType == SkillRangeType::Circle2 && current.nScanRange > 0;
    const int32_t range = hasOwnScanRange ? current.nScanRange : current.nNormalRange;
    const auto radius = static_cast<uint32_t>(range);
    // The lengths come from the caster's current range info, whereas the sector's angle, the count
    // and the kind of target come straight from the block.
    switch (param.nScanType) {
        case SkillScanType::CircleScan:
            return SkillScan::CreateCircleScan(radius, param.nTargetType, param.nCount);
        case SkillScanType::RectScan:
            return SkillScan::CreateRectScan(dir, range, current.nRectWidth, param.nTargetType, param.nCount);
        case SkillScanType::BallScan:
            return SkillScan::CreateCircleBallScan(radius, param.nCount, param.bStaticBall);
        case SkillScanType::SectorScan:
            return SkillScan::CreateSectorScan(dir, radius, param.nSectorAngle, param.nTargetType, param.nCount);
        case SkillScanType::RingScan:
            return SkillScan::CreateRingScan(radius, static_cast<uint32_t>(current.nCircle2Range), param.nTargetType,
                                             param.nCount);
        default:
            // Base and any type without a case of its own end here, and Execute then leaves the
            // list empty.
            return std::nullopt;
    }
}

}  // namespace

bool SkillComParam_Range::Init(const Dictionary& DicParam) {
    // Max only closes the enum, so the highest value accepted is the one before it.
    ReadKey(DicParam, "rtype", nRangeType, SkillRangeType::None, Before(SkillRangeType::Max));
    ReadKey(DicParam, "range", nNormalRange);
    ReadKey(DicParam, "angle", nSectorAngle);
    ReadKey(DicParam, "width", nRectWidth);
    ReadKey(DicParam, "range2", nCircle2Range);
    ReadKey(DicParam, "scanrange", nScanRange);
    ReadKey(DicParam, "scan", nScanType, SkillScanType::Base, SkillScanType::RingScan);
    ReadKey(DicParam, "count", nCount);
    ReadKey(DicParam, "targetType", nTargetType, SkillScanTargetType::None, SkillScanTargetType::FakeBall);
    ReadKey(DicParam, "staticball", bStaticBall);
    ReadKey(DicParam, "includeCreator", bIncludeCreator);
    ReadKey(DicParam, "dirType", nDirType, SkillLineWallDirType::None, SkillLineWallDirType::Vertical);
    // Only this result is returned, so a block without "aiRange" fails, while the other keys may
    // be absent.
    return ReadKey(DicParam, "aiRange", nAIRange);
}

SkillComResult SkillComRange::Execute(ObjComSkill& com, const SkillInput& input) const {
    const auto& param = Param(com);
    ObjComBase& caster = *com.mOwner->mComBase;

    com.mCast.mTargetList.clear();
    if (auto scan = NewScan(param, com.mCurRangeInfo(), input.dir)) {
        scan->includeCreator = param.bIncludeCreator;
        scan->InitWithObj(*com.mOwner);
        com.Objects().Scan(*scan, com.mCast.mTargetList);
    }
    if (!com.mCast.mTargetList.empty()) com.FireTargets(com.mCast.mTargetList);

    const uint8_t turns = com.mCast.mScp->nEnemyRota;
    // With 2 and no target the caster keeps his facing and no direction is fired. With 1 he turns
    // to the aim even if the scan found nobody.
    const bool turnsToTarget = turns == 2 && !com.mCast.mTargetList.empty();
    if (turns == 1 || turnsToTarget) {
        caster.mDirection =
            turnsToTarget ? G::GetDir(caster.mPosition, com.mCast.mTargetList.front()->mComBase->mPosition) : input.dir;
        com.FireDirection(caster.mDirection);
    }
    return SkillComResult::OK;
}

}  // namespace VoWorld
