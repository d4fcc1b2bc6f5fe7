#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "base/events/view_records.h"
#include "world/types.h"

namespace VoWorld {

// When a hero may cast each of his skills again. Times are in milliseconds. A skill with nMaxCount above 0 stores up to
// that many casts, regains one per nCoolTime, and needs a pause of nNextCoolTime after each.
class SkillCooldown {
public:
    explicit SkillCooldown(ObjComSkill& com) : m_SkillCom(com) {}

    // These two add a cooldown for the skill. They change nothing if it has one already.
    void InitCD(const SScpSkill& scp, SkillType skillType);
    void SetCD(uint32_t nSkillID, uint32_t nCoolTime, uint32_t nTimePass, SkillType nSkillType);

    void StartCD(uint32_t nSkillID);  // call it when the skill is cast
    void ReduceCD(uint32_t nSkillID, uint32_t nTime);
    const SSkillCD* GetCD(uint32_t nSkillID) const { return Find(nSkillID); }  // null if the skill has no cooldown
    bool IsReady(uint32_t nSkillID) const;  // also true for a skill without a cooldown
    void Update(uint32_t nDeltaTime);
    void UpdateSkillCD();  // call it when the hero's AffixSkillCD has changed
    void ResetSkillCount(SkillType skillType);
    void SetAffixCooldownSpeed(SkillType type, int32_t affix) { m_AffixCooldownSpeed[type] += affix; }
    void Reset() { m_AffixCooldownSpeed = {}; }
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, m_CDList, m_AffixCooldownSpeed); }

private:
    SSkillCD* Find(uint32_t nSkillID) const;
    SSkillCD& Add(uint32_t nSkillID, uint32_t nCoolTime, SkillType nSkillType);
    void CoolTime(const std::shared_ptr<SSkillCD>& cd, uint32_t time);
    bool IsShown(const SSkillCD& cd) const;
    void FreshUI(const std::shared_ptr<SSkillCD>& cd) const;
    void FreshUIAtTimes(const std::shared_ptr<SSkillCD>& cd) const;

    std::vector<std::shared_ptr<SSkillCD>> m_CDList;
    ObjComSkill& m_SkillCom;
    std::array<int32_t, SkillType::Max> m_AffixCooldownSpeed{};  // in percent, on top of 100
};

}  // namespace VoWorld
