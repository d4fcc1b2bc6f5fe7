#pragma once

#include <cstdint>

#include "base/math/vector.h"
#include "scheme/play/skill_ranges.h"
#include "world/types.h"

namespace VoWorld {

// The shape, and what is found in it: heroes, unless balls are named.
enum class SkillScanType : uint8_t {
    Base = 0,
    CircleScan = 1,
    RectScan = 2,
    BallScan = 3,  // a circle
    RoleAndBallCircle = 4,
    SectorScan = 5,
    RoleAndBallRect = 6,
    RingScan = 7,
};

// Says which objects around a place are meant. The registry finds them, the nearest first:
//
//     SkillScan scan = SkillScan::CreateCircleScan(3000, SkillScanTargetType::Enemy);
//     scan.InitWithObj(hero);
//     mObjManager->Scan(scan, targetList);
//
// The dead and the invisible are never found, nor are balls in a goal.
struct SkillScan {
    static SkillScan CreateCircleScan(uint32_t nRange, SkillScanTargetType targetType, int32_t maxCount = 0);
    static SkillScan CreateRectScan(KyVector2 dir, int32_t nLength, int32_t nWidth, SkillScanTargetType targetType,
                                    int32_t maxCount = 0);
    static SkillScan CreateCircleBallScan(uint32_t nRange, int32_t maxCount = 0, bool staticBall = false);
    static SkillScan CreateRoleAndBallScan(uint32_t nRange, SkillScanTargetType targetType, int32_t maxCount = 0);
    static SkillScan CreateSectorScan(KyVector2 dir, uint32_t nRange, int32_t nAngle, SkillScanTargetType targetType,
                                      int32_t maxCount = 0);
    static SkillScan CreateRoleAndBallRectScan(KyVector2 dir, int32_t nLength, int32_t nWidth,
                                               SkillScanTargetType targetType, int32_t maxCount = 0);
    static SkillScan CreateRingScan(uint32_t nBigR, uint32_t nSmallR, SkillScanTargetType targetType,
                                    int32_t maxCount = 0);

    // Takes centerPos, camp and radius from obj, and makes it the scanning object.
    void InitWithObj(const Obj& obj);
    bool OnCheck(const Obj& obj) const;

    SkillScanType mType = SkillScanType::Base;
    uint32_t nScanObjID = 0;
    KyVector2 centerPos;
    uint32_t camp = 0;
    uint32_t radius = 0;  // widens the range
    SkillScanTargetType targetType = SkillScanTargetType::None;
    int32_t maxCount = 0;  // 0: all
    bool includeCreator = false;

    uint32_t nRange = 0;   // of a circle or sector; the outer radius of a ring
    uint32_t nSmallR = 0;  // the inner one
    KyVector2 dir;         // of a sector or rectangle
    int32_t nAngle = 0;    // the whole opening, in thousandths of a degree
    int32_t nLength = 0;
    int32_t nWidth = 0;
    bool bStaticBall = false;  // only balls at rest

private:
    bool IsRoleMeant(const Obj& role) const;
    bool IsCampMeant(const Obj& role) const;
    bool IsBallMeant(const Obj& ball) const;
    bool OnRangeCheck(const Obj& obj) const;
    bool IsInRect(const Obj& obj) const;
};

}  // namespace VoWorld
