#pragma once

#include <cstdint>
#include <string>

#include "scheme/play/skills.h"
#include "world/types.h"

namespace VoWorld {

// The settings that say what the view shows of a cast. Most of them wait for an event of the cast's animation;
// content/README.md says what these may be called. A "fid" is an effect of the caster's skin, and a sound is a row of
// the table Audio.

// Plays the animation "anim" (required). If a skill has several of these blocks, its casts take them in turn. "mount"
// is where bullets leave the body, as a MountPoint: 2 is its middle, and 0, which a missing key means, the feet. With
// "loop" the animation lasts until a step tells the view that the cast has ended. So the skill needs a step that
// does this: a loop, a dash, a FollowTarget, or a Channel with "StopView".
struct SkillComParam_Anim : SkillParamOf<SkillComType::Anim> {
    bool Init(const Dictionary& DicParam) override;

    std::string szAnim;
    int32_t nMount = 0;
    bool bLoop = false;
};

// Shows the effect "fid" on the caster when the animation comes to the event "tag". Both keys are required, and the tag
// must contain "fx_".
struct SkillComParam_FX : SkillParamOf<SkillComType::FX> {
    bool Init(const Dictionary& DicParam) override;

    std::string szTag;
    uint32_t nFXInfoID = 0;
};

// Plays the sound "id" when the animation comes to the event "tag". Both keys are required, and the tag must contain
// "a_".
struct SkillComParam_Audio : SkillParamOf<SkillComType::Audio> {
    bool Init(const Dictionary& DicParam) override;

    std::string szTag;
    uint32_t nResID = 0;
};

// Shakes the camera at the event "shake", for "duration" seconds. Every "interval" seconds the picture jumps by up to
// "amount" hundredths of a metre to each side. With "target" it does so only if the cast has targets, and with "local"
// only for the caster's own player.
struct SkillComParam_Shake : SkillParamOf<SkillComType::Shake> {
    bool Init(const Dictionary& DicParam) override;

    float fAmount = 0;
    float fDuration = 0;
    float fInterval = 0;
    bool bNeedTarget = false;
    bool bLocal = false;
};

// Shows the effect "fid" on everybody who is hit, and plays the sound "aid" to the caster's own player. The block Hit
// does so for each target at the event "hit", and at once for whom a buff of the cast strikes. BulletHit is for whom a
// bullet strikes, and BulletExplode for where it explodes; there everybody hears the sound.
struct SkillComParam_Hit : SkillParamOf<SkillComType::Hit> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nFXInfoID = 0;
    uint32_t nAudioResID = 0;
};
using SkillComParam_BulletHit = SkillParamOf<SkillComType::BulletHit, SkillComParam_Hit>;
using SkillComParam_BulletExplode = SkillParamOf<SkillComType::BulletExplode, SkillComParam_Hit>;

// From the event "flag" on, which must contain "speed_", the animation runs at "speed" times its normal speed.
struct SkillComParam_AnimSpeed : SkillParamOf<SkillComType::AnimSpeed> {
    bool Init(const Dictionary& DicParam) override;

    float fSpeed = 0;
    std::string szFlag;
};

// Sets the animator's parameter MoveSpeed to "speed" during the cast: how fast the legs of a caster who runs move. 1 is
// the normal speed.
struct SkillComParam_AnimMoveSpeed : SkillParamOf<SkillComType::AnimMoveSpeed> {
    bool Init(const Dictionary& DicParam) override;

    float fSpeed = 0;
};

// Plays the sound "audio" as the cast begins.
struct SkillComParam_OnConjure : SkillParamOf<SkillComType::OnConjure> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nAudioID = 0;
};

}  // namespace VoWorld
