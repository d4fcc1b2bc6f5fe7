/*
 * Describes what area a skill covers and whom it can hit, with a digest so that differing copies
 * can be told apart. The fields have defaults, so a fresh record has no range and a size of 0.
 */
#pragma once

#include <cstdint>

#include "base/math/state_digest.h"

namespace VoScheme {

enum class SkillRangeType : int32_t {
    None = 0,
    Single = 1,
    Circle = 2,
    Sector = 3,
    Rect = 4,
    Circle2 = 5,
    Arrow = 6,
    LineWall = 7,
    RandomSector = 8,
    Circle_Arrow = 9,
    ParabolaShoot = 10,
    Rect2 = 11,
    Ring = 12,
    SectorRing = 13,
    // Takes 14, one past SectorRing, as long as new kinds are added above it without gaps.
    Max,
};

enum class SkillScanTargetType : int32_t {
    None = -1,
    All = 0,
    Enemy = 1,
    Teammate = 2,
    TeammateWithSelf = 3,
    AllBall = 4,
    Ball = 5,
    FakeBall = 6,
};

enum class SkillLineWallDirType : int32_t {
    None = 0,
    Horizontal = 1,
    Vertical = 2,
};

// The range of one skill type, as the player's display shows it and skills and AI use it.
struct SSkillRangeInfo {
    // Covers all eleven fields. A new field must be named here too, or a difference in it would
    // leave the digest unchanged.
    void AddTo(VoBase::StateDigest& state) const {
        ADD_FIELDS(state, nRangeType, nNormalRange, nAIRange, nTargetType, nSectorAngle, nRectWidth, nCircle2Range,
                   nScanRange, nDirType, nShootMaxAmplitude, nShootMaxAmplitudeTime);
    }

    SkillRangeType nRangeType = SkillRangeType::None;
    int32_t nNormalRange = 0;
    int32_t nAIRange = 0;
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    int32_t nSectorAngle = 0;
    int32_t nRectWidth = 0;
    int32_t nCircle2Range = 0;
    int32_t nScanRange = 0;
    SkillLineWallDirType nDirType = SkillLineWallDirType::None;
    int32_t nShootMaxAmplitude = 0;
    int32_t nShootMaxAmplitudeTime = 0;
};

}  // namespace VoScheme
