#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "scheme/play/skills.h"
#include "world/skill/scan.h"
#include "world/types.h"

namespace VoWorld {

// Settings of the building blocks of skills, as the skill table holds them. Here stand those that more than one rule
// reads; the others stand with their rule. Without its key a field is 0, false or empty, unless noted.

struct SkillComParam_Channel : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nChannelTime = 0;
    bool bUnbreak = false;
    bool bStopView = false;
};

struct SkillComParam_Range : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    SkillRangeType nRangeType = SkillRangeType::None;
    int32_t nNormalRange = 0;
    int32_t nAIRange = 0;
    int32_t nSectorAngle = 0;
    int32_t nRectWidth = 0;
    int32_t nCircle2Range = 0;
    int32_t nScanRange = 0;
    SkillScanType nScanType = SkillScanType::Base;
    int32_t nCount = 0;  // of targets; 0: all
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    bool bStaticBall = false;
    bool bIncludeCreator = false;
    SkillLineWallDirType nDirType = SkillLineWallDirType::None;
};

// Damage that grows from one value to another while something else goes from one bound to the other.
struct SDamageSlope {
    int32_t nFrom = 0;
    int32_t nTo = 0;
    int32_t nDamageFrom = 0;
    int32_t nDamageTo = 0;
};

struct SkillComParam_Damage : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    SkillDamageType nDType = SkillDamageType::Attack;
    int32_t nSkillDamage = 0;
    int32_t nEnergy = 0;  // that the attacker gains with each hit
    int32_t nHpConvertPercent = 0;
    int32_t nDmgMultiple = 0;  // 100 without its key
    bool bCureTeam = false;
    uint32_t nSkillCDTime = 0;  // taken off the attacker's cooldown with each hit
    bool bSlipDamage = false;
    int32_t nMinSlipDamage = 0;
    int32_t nMaxSlipDamage = 0;
    int32_t nBlindDamage = 0;                    // more on a blinded target
    std::optional<SDamageSlope> mWithHPPercent;  // more by the caster's hit points
    std::optional<SDamageSlope> mWithMoveSpeed;  // more by his speed
};

struct SkillComParam_Buff : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    enum : uint8_t { Caster = 0, Targets = 1, Both = 2, Followers = 4 };

    uint32_t nBuffID = 0;
    uint8_t nTargetType = Caster;
    int32_t nMinTargetCount = 0;
    int32_t nTargetBuffFlag = 0;  // only who has a buff with this tag
    uint32_t nCreatorKeepBallBuffID = 0;
    uint32_t nCreatorHPPercentLess = 0;
    uint32_t nCreatorHPPercentBuffID = 0;
    std::optional<bool> bTargetKeepBall;
};

struct SkillComParam_Shoot : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    int32_t nSpeedChange = 0;  // in percent, with each bounce
    int32_t nMaxChange = 0;    // bounces that change it
    int32_t nSpeedAffix = 0;
    bool bShootDoor = false;
    int32_t nForce = 0;
};
using SkillComParam_Shoot2 = SkillComParam_Shoot;
using SkillComParam_ReverseShoot = SkillComParam_Shoot;

struct SkillComParam_Bullet : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    SkillComType nBulletType = SkillComType::Base;
    std::vector<SkillComType> paramTypes;  // further settings that the bullet takes
    uint32_t nFXInfoID = 0;
    uint32_t nFlag = 0;
};

struct SkillComParam_BulletTime : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nWaitTime = 0;
    uint32_t nStartSpeed = 0;
    uint32_t nMinTimeScale = 0;
    uint32_t nDuration = 0;
};

// For the skills of a pitch: one of these objects comes up.
struct SkillComParam_SceneObjCreator : SkillComParam {
    bool Init(const Dictionary& DicParam) override { return ReadKey(DicParam, "ids", sceneObjIDAry); }

    std::vector<uint32_t> sceneObjIDAry;
};

// What the view shows of a cast. A tag is the event of the animation that it goes with.

struct SkillComParam_Anim : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    std::string szAnim;
    int32_t nMount = 0;  // where bullets leave the body
    bool bLoop = false;
};

struct SkillComParam_FX : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    std::string szTag;
    uint32_t nFXInfoID = 0;
};

struct SkillComParam_Audio : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    std::string szTag;
    uint32_t nResID = 0;
};

struct SkillComParam_Shake : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    float fAmount = 0;
    float fDuration = 0;
    float fInterval = 0;
    bool bNeedTarget = false;
    bool bLocal = false;
};

struct SkillComParam_Hit : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nFXInfoID = 0;
    uint32_t nAudioResID = 0;
};
using SkillComParam_BulletHit = SkillComParam_Hit;
using SkillComParam_BulletExplode = SkillComParam_Hit;

struct SkillComParam_AnimSpeed : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    float fSpeed = 0;
    std::string szFlag;
};

struct SkillComParam_AnimMoveSpeed : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    float fSpeed = 0;
};

struct SkillComParam_OnConjure : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nAudioID = 0;
};

}  // namespace VoWorld
