/*
 * Reads the settings of skill building blocks from the keys of the skill table. Each Init copies
 * the keys it knows into fields, and a missing optional key leaves the field at its initial value.
 * ReadKey tells whether the key was there, and Init returns false if one is missing that the block
 * can't do without. After a failure the fields read so far stay filled, so such a record is
 * incomplete.
 */
#include "world/skill/parameters.h"

namespace VoWorld {

bool SkillComParam_Channel::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "UnBreak", bUnbreak);
    ReadKey(DicParam, "StopView", bStopView);
    // "time" is the only key that a channel must have.
    return ReadKey(DicParam, "time", nChannelTime);
}

bool SkillComParam_Range::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "rtype", nRangeType);
    ReadKey(DicParam, "range", nNormalRange);
    ReadKey(DicParam, "angle", nSectorAngle);
    ReadKey(DicParam, "width", nRectWidth);
    ReadKey(DicParam, "range2", nCircle2Range);
    // The check for targets in range uses this instead of "range" only for Circle2, and only if it
    // is above 0.
    ReadKey(DicParam, "scanrange", nScanRange);
    ReadKey(DicParam, "scan", nScanType);
    ReadKey(DicParam, "count", nCount);
    ReadKey(DicParam, "targetType", nTargetType);
    ReadKey(DicParam, "staticball", bStaticBall);
    ReadKey(DicParam, "includeCreator", bIncludeCreator);
    ReadKey(DicParam, "dirType", nDirType);
    // Only "aiRange" is required. A row without "range" or "scan" is accepted and keeps 0 and
    // Base.
    return ReadKey(DicParam, "aiRange", nAIRange);
}

bool SkillComParam_Damage::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "dtype", nDType);
    ReadKey(DicParam, "damage", nSkillDamage);
    ReadKey(DicParam, "energy", nEnergy);
    ReadKey(DicParam, "HpPercent", nHpConvertPercent);
    // The field itself starts at 0, so the default of 100 exists only after Init has run.
    if (!ReadKey(DicParam, "DmgMultiple", nDmgMultiple)) nDmgMultiple = 100;
    ReadKey(DicParam, "CureTeam", bCureTeam);
    ReadKey(DicParam, "skilltime", nSkillCDTime);
    ReadKey(DicParam, "isSlipDamage", bSlipDamage);
    ReadKey(DicParam, "minSlipDamage", nMinSlipDamage);
    ReadKey(DicParam, "maxSlipDamage", nMaxSlipDamage);
    ReadKey(DicParam, "blindDamage", nBlindDamage);

    // The flag is not kept. Whether the optional holds a slope says the same afterwards.
    bool bEffectWithHPPercent = false;
    ReadKey(DicParam, "isEffectWithHPPercent", bEffectWithHPPercent);
    if (bEffectWithHPPercent) {
        SDamageSlope& slope = mWithHPPercent.emplace();
        // With the flag set all four values are required, so that a forgotten bound can't pass as
        // 0. Without the flag they are not even read.
        if (!ReadKey(DicParam, "HPPercentFrom", slope.nFrom) || !ReadKey(DicParam, "HPPercentTo", slope.nTo) ||
            !ReadKey(DicParam, "HPPercentDamageFrom", slope.nDamageFrom) ||
            !ReadKey(DicParam, "HPPercentDamageTo", slope.nDamageTo))
            return false;
    }
    bool bEffectWithMoveSpeed = false;
    ReadKey(DicParam, "isEffectWithMoveSpeed", bEffectWithMoveSpeed);
    // This is independent of the slope by hit points: a row may have either, both or neither.
    if (bEffectWithMoveSpeed) {
        SDamageSlope& slope = mWithMoveSpeed.emplace();
        if (!ReadKey(DicParam, "MoveSpeedFrom", slope.nFrom) || !ReadKey(DicParam, "MoveSpeedTo", slope.nTo) ||
            !ReadKey(DicParam, "MoveSpeedDamageFrom", slope.nDamageFrom) ||
            !ReadKey(DicParam, "MoveSpeedDamageTo", slope.nDamageTo))
            return false;
    }
    // Apart from the slopes nothing is required, not even "damage".
    return true;
}

bool SkillComParam_Buff::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "target", nTargetType);
    ReadKey(DicParam, "minTargetNum", nMinTargetCount);
    ReadKey(DicParam, "targetBuffFlag", nTargetBuffFlag);
    ReadKey(DicParam, "creatorKeepBallBuffID", nCreatorKeepBallBuffID);
    ReadKey(DicParam, "creatorHPPercentLess", nCreatorHPPercentLess);
    ReadKey(DicParam, "creatorHPPercentBuffID", nCreatorHPPercentBuffID);
    bool keepsBall = false;
    // Three cases must stay apart: no key leaves the optional empty, while a given no stores false
    // and a given yes stores true.
    if (ReadKey(DicParam, "targetKeepBall", keepsBall)) bTargetKeepBall = keepsBall;
    // Only the main buff is required. The two further buff IDs may stay 0.
    return ReadKey(DicParam, "buff", nBuffID);
}

// Shoot2 and ReverseShoot are other names for this same type, so a change to a key or default here
// affects all three.
bool SkillComParam_Shoot::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "speedchange", nSpeedChange);
    ReadKey(DicParam, "maxchange", nMaxChange);
    ReadKey(DicParam, "speedaffix", nSpeedAffix);
    ReadKey(DicParam, "shootDoor", bShootDoor);
    ReadKey(DicParam, "force", nForce);
    return true;
}

bool SkillComParam_Bullet::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "bullet", nBulletType);
    ReadKey(DicParam, "fid", nFXInfoID);
    ReadKey(DicParam, "flag", nFlag);
    std::vector<uint32_t> types;
    // A bullet needs no further settings, so a missing "param" is fine. If the key is there, its
    // list must not be empty, as the last line checks.
    if (!ReadKey(DicParam, "param", types)) return true;
    for (uint32_t type : types)
        paramTypes.push_back(static_cast<SkillComType>(type));
    return !paramTypes.empty();
}

bool SkillComParam_BulletTime::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "waitTime", nWaitTime);
    ReadKey(DicParam, "startSpeed", nStartSpeed);
    ReadKey(DicParam, "timeScale", nMinTimeScale);
    ReadKey(DicParam, "duration", nDuration);
    return true;
}

bool SkillComParam_Anim::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "mount", nMount);
    ReadKey(DicParam, "loop", bLoop);
    // A row without an animation is refused, while "mount" and "loop" may be left out.
    return ReadKey(DicParam, "anim", szAnim);
}

bool SkillComParam_FX::Init(const Dictionary& DicParam) {
    // Both keys are required. Without a tag the second one isn't read at all.
    return ReadKey(DicParam, "tag", szTag) && ReadKey(DicParam, "fid", nFXInfoID);
}

bool SkillComParam_Audio::Init(const Dictionary& DicParam) {
    return ReadKey(DicParam, "tag", szTag) && ReadKey(DicParam, "id", nResID);
}

bool SkillComParam_Shake::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "amount", fAmount);
    ReadKey(DicParam, "duration", fDuration);
    ReadKey(DicParam, "interval", fInterval);
    ReadKey(DicParam, "target", bNeedTarget);
    ReadKey(DicParam, "local", bLocal);
    return true;
}

// The hits and explosions of bullets use this type under other names. Either ID may be missing and
// is then 0.
bool SkillComParam_Hit::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "fid", nFXInfoID);
    ReadKey(DicParam, "aid", nAudioResID);
    return true;
}

bool SkillComParam_AnimSpeed::Init(const Dictionary& DicParam) {
    // Without its key the speed is 0, not 1, and Init still succeeds.
    ReadKey(DicParam, "speed", fSpeed);
    ReadKey(DicParam, "flag", szFlag);
    return true;
}

bool SkillComParam_AnimMoveSpeed::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "speed", fSpeed);
    return true;
}

bool SkillComParam_OnConjure::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "audio", nAudioID);
    return true;
}

}  // namespace VoWorld
