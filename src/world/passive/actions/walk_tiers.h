#pragma once

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/events/view_records.h"
#include "world/object/holdings.h"
#include "world/passive/passive_skill.h"

namespace VoWorld {

// The farther the hero walks without stopping, the faster he gets, in tiers. "length" lists the distances at which the
// tiers begin, rising from above 0, and "speed" the whole bonus in percent that he has from each on; both are required.
// "anim" and "buff" may list a parameter of the animator and a buff that go with each tier (empty and 0 for none). All
// lists are equally long. The property MoveSpeedIndex is the number of the highest tier that is on, counted from 1.
//
// The scripts get "HeroTravelDistance" whenever a tier begins or ends, and with "show" also five times a second on the
// way to the next. The action ignores the skill's conditions.
struct PassiveSkillParam_MoveSpeedWithLength : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    bool bShowUI = false;
    std::vector<int32_t> nLength;
    std::vector<int32_t> nSpeed;
    std::vector<std::string> szAnim;  // Init makes these two as long as the others if their keys are missing
    std::vector<uint32_t> nBuffID;
};

class PassiveSkillAction_MoveSpeedWithLength final
    : public PassiveSkillActionWith<PassiveSkillParam_MoveSpeedWithLength> {
    struct MoveLengthInfo {
        // m_nUIPassTime is left out: it only times the reports.
        void AddTo(StateDigest& state) const { ADD_FIELDS(state, m_held); }
        bool IsOn() const { return !m_held.IsEmpty(); }

        Holdings m_held;  // the tier's speed and buff
        uint32_t m_nUIPassTime = 0;
        std::shared_ptr<SObjCommandHeroTravelDistance> m_report = std::make_shared<SObjCommandHeroTravelDistance>();
    };

    using PassiveSkillActionWith::PassiveSkillActionWith;
    void Init() override { m_LengthInfo.resize(Param().nLength.size()); }
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void Reset() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_LengthInfo); }

    // Each of these takes the index of a tier.
    int32_t MinLength(size_t index) const { return index == 0 ? 0 : Param().nLength[index - 1]; }
    void TurnOn(size_t index);
    void TurnOff(size_t index);
    void SendToUI(size_t index, int32_t nMoveTotalLength);

    std::vector<MoveLengthInfo> m_LengthInfo;
};

}  // namespace VoWorld
