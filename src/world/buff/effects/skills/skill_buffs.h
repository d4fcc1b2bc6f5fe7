#pragma once

#include "base/game/skill_types.h"
#include "world/buff/buff.h"

// Buffs that act on the skill of one type: 0 attack, 1 the hero's own skill, 2 ultimate, 3 shot, 4 passive. Some of
// them spell the key "skillType" and some "skilltype".

namespace VoWorld {

struct SBuffSilenceSkillInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    SkillType nSkillType = SkillType::Attack;
};

// Forbids the skill of the type "skillType" while it lasts; 5 forbids all. The key is required. A second one for the
// same type takes its place; the groups of new buffs don't apply to it.
class BuffSilenceSkill final : public BuffWith<SBuffSilenceSkillInit> {
public:
    bool OnBuffAdd(const Buff& buff) override;
    void AddTo(StateDigest&) const override {}

private:
    bool Start() override;
};

struct SBuffSkillCDInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    SkillType nSkillType = SkillType::Attack;
    uint32_t nTime = 0;
};

// Takes "time" milliseconds off the cooldown of the skill "skilltype" at each execution, so a row with the timing Keep
// does nothing. A missing key is 0.
class BuffSkillCD final : public BuffWith<SBuffSkillCDInit> {
    void OnExecute(uint32_t nDeltaTime) override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffSkillCDSpeedInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    SkillType skillType = SkillType::Attack;
    int32_t nSpeed = 0;
};

// Makes the cooldown of the skill "skillType" run "speed" percent faster while it lasts; at -100 or less it stands
// still. Both keys are required.
class BuffSkillCDSpeed final : public BuffWith<SBuffSkillCDSpeedInit> {
    bool Start() override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffResetSkillCountInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    SkillType nSkillType = SkillType::Attack;
};

// Empties the stored casts of the skill "skilltype" at its start. They are not given back. A missing key is 0.
class BuffResetSkillCount final : public BuffWith<SBuffResetSkillCountInit> {
    bool Start() override;
    void AddTo(StateDigest&) const override {}
};

struct SBuffSkillNormalRangeInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    SkillType nSkillType = SkillType::Attack;
    int32_t nRange = 0;
};

// Adds "range" logic units to the range of the skill "skilltype" while it lasts, if that skill has a range. The
// addition is lost early if the skill is replaced, or if it is the shot and ShootSpeed changes. A missing key is 0.
class BuffSkillNormalRange final : public BuffWith<SBuffSkillNormalRangeInit> {
    bool Start() override;
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
