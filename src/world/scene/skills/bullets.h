#pragma once

#include <cstdint>

#include "world/scene/skills/scene_skill.h"
#include "world/types.h"

namespace VoWorld {

struct SkillComParam_Bullet;

// The step of a scene skill that puts a bullet on each target. "bullet" is 34 for one that rides on its target and then
// explodes, as the block 34 says, or 37 for one that rides on a ball and strikes the enemy who takes it. "param" lists
// the further blocks that count: 7 for damage, whose "dtype" must be 1, 8 for buffs and 1006 for the look of a hit. The
// block 1009 gives the look of the explosion.
//
// Each "fid" names a row of SkinResInfo without hero and skin. Unlike a skin's rows, these show their second effect to
// the skill's own side and their first to everybody else.
class SceneSkillComBullet final : public SceneSkillCom {
    using SceneSkillCom::SceneSkillCom;
    bool OnExecute() override;
    void AddTo(StateDigest&) const override {}

    void FollowTargets(const SkillComParam_Bullet& param) const;
    void FollowBalls(const SkillComParam_Bullet& param) const;
    void BulletInit(SObjComBulletInit& init, const SkillComParam_Bullet& param) const;
    void DamageInit(SObjComBulletInit& init) const;
    void ExplodeInit(uint32_t& nExplodeResID, uint32_t& nExplodeAudioID) const;
    uint32_t FXID(uint32_t nFXInfoID) const;  // as the local player sees it, and so for the view only
};

}  // namespace VoWorld
