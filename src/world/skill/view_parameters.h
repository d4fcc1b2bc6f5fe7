#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "scheme/play/skills.h"
#include "world/types.h"

namespace VoWorld {

// The settings that say what the view shows of a cast. szTag names the event of the animation that starts an effect or
// a sound.

struct SkillComParam_Anim : SkillParamOf<SkillComType::Anim> {
    bool Init(const Dictionary& DicParam) override;

    std::string szAnim;
    int32_t nMount = 0;  // where bullets leave the body
    bool bLoop = false;
};

struct SkillComParam_FX : SkillParamOf<SkillComType::FX> {
    bool Init(const Dictionary& DicParam) override;

    std::string szTag;
    uint32_t nFXInfoID = 0;
};

struct SkillComParam_Audio : SkillParamOf<SkillComType::Audio> {
    bool Init(const Dictionary& DicParam) override;

    std::string szTag;
    uint32_t nResID = 0;
};

struct SkillComParam_Shake : SkillParamOf<SkillComType::Shake> {
    bool Init(const Dictionary& DicParam) override;

    float fAmount = 0;
    float fDuration = 0;
    float fInterval = 0;
    bool bNeedTarget = false;
    bool bLocal = false;
};

struct SkillComParam_Hit : SkillParamOf<SkillComType::Hit> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nFXInfoID = 0;
    uint32_t nAudioResID = 0;
};
using SkillComParam_BulletHit = SkillParamOf<SkillComType::BulletHit, SkillComParam_Hit>;
using SkillComParam_BulletExplode = SkillParamOf<SkillComType::BulletExplode, SkillComParam_Hit>;

struct SkillComParam_AnimSpeed : SkillParamOf<SkillComType::AnimSpeed> {
    bool Init(const Dictionary& DicParam) override;

    float fSpeed = 0;
    std::string szFlag;
};

struct SkillComParam_AnimMoveSpeed : SkillParamOf<SkillComType::AnimMoveSpeed> {
    bool Init(const Dictionary& DicParam) override;

    float fSpeed = 0;
};

struct SkillComParam_OnConjure : SkillParamOf<SkillComType::OnConjure> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nAudioID = 0;
};

}  // namespace VoWorld
