#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "scheme/play/skill_ranges.h"
#include "world/object/holdings.h"
#include "world/passive/passive_skill.h"

// The actions that hand out buffs, with the hero as their creator. Each "interval" is in milliseconds, and is rounded
// up to whole ticks. No time passes for a skill that an event runs.

namespace VoWorld {

// Gives target the buffs in order. At the first id that makes no buff it logs an error in the name of `action` and
// returns false.
bool GivePassiveBuffs(Obj& target, std::span<const uint32_t> nBuffIDs, const Obj& hero, std::string_view action);

// Gives the hero "buffs" (required) as soon as the conditions hold, and again after each "interval" while they do. With
// an event, leave "interval" out, or the buffs come only once until the next death or kick-off.
struct PassiveSkillParam_AddBuff : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    std::vector<uint32_t> nBuffIDs;
    uint32_t nInterval = 0;
};

class PassiveSkillAction_AddBuff final : public PassiveSkillActionWith<PassiveSkillParam_AddBuff> {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void Init() override { Reset(); }
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void Reset() override { m_nPassTime = Param().nInterval; }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nPassTime); }

    uint32_t m_nPassTime = 0;
};

// Gives the hero "buff" once each time the conditions begin to hold, but no sooner than "interval" after the last time.
// With "end" it takes the buff away when they no longer hold.
struct PassiveSkillParam_AddEmoji : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nInterval = 0;
    uint32_t nBuffID = 0;
    bool bEnd = false;
};

class PassiveSkillAction_AddEmoji final : public PassiveSkillActionWith<PassiveSkillParam_AddEmoji> {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void Init() override { Reset(); }
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void Reset() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nPassTime, m_bAdd, m_nBuffSerialNumber); }
    void Give();

    uint32_t m_nPassTime = 0;
    bool m_bAdd = false;  // the buff was given since the conditions began to hold
    uint32_t m_nBuffSerialNumber = 0;
};

// While the conditions hold, leaves a round aura at the hero's feet after each "interval". It has the radius "range",
// lasts for "duration", shows the effect "fxID" of his skin, and gives "buffs" (required) to the enemies inside. The
// interval also passes while the conditions fail, and no death or kick-off restarts it.
struct PassiveSkillParam_AddSlowArea : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    std::vector<uint32_t> nBuffIDs;
    uint32_t nResID = 0;
    int32_t nRange = 0;
    uint32_t nDuration = 0;
    uint32_t nInterval = 0;
};

class PassiveSkillAction_AddSlowArea final : public PassiveSkillActionWith<PassiveSkillParam_AddSlowArea> {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nTimePass); }

    uint32_t m_nTimePass = 0;
};

// Gives "buffIDs" to the heroes nearby who face less than a right angle away from where the hero faces. It looks at
// those whom "targetType" selects within "range", and only at the nearest "maxCount" of them unless that is 0. It looks
// as soon as the conditions hold and again after each "interval". The buffs are taken back before the next look, and
// when the conditions fail.
struct PassiveSkillParam_AddBuffToSameDirTarget : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    SkillScanTargetType mTargetType = SkillScanTargetType::All;
    int32_t nRange = 0;
    int32_t nMaxCount = 0;
    std::vector<uint32_t> nBuffIDs;
    uint32_t nInterval = 0;
};

class PassiveSkillAction_AddBuffToSameDirTarget final
    : public PassiveSkillActionWith<PassiveSkillParam_AddBuffToSameDirTarget> {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void Init() override { Reset(); }
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void Reset() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nPassTime, m_AddBuffList); }

    uint32_t m_nPassTime = 0;
    std::vector<Obj*> m_targetList;  // kept to reuse its memory
    Holdings m_AddBuffList;
};

}  // namespace VoWorld
