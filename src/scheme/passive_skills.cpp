/*
 * Says how passive skills and their levels are read. The event, condition and action of a skill
 * are lists of parameters, parsed from one cell each by a family that knows the kinds allowed
 * there. The three families are built at their first use and shared by all later cells.
 */
#include "scheme/passive_skills.h"

#include <numeric>

#include "base/game_types.h"

namespace VoScheme {
namespace {

// The kinds run from 1 to last, so KindsUpTo(3) gives 1, 2 and 3, and 0 is not among them. The
// function passed along stores the kind in the parameter.
ParamFamily<PassiveSkillParam> KindsUpTo(int32_t last) {
    std::vector<int32_t> kinds(last);
    std::iota(kinds.begin(), kinds.end(), 1);
    return {"SchemePassiveSkill", kinds, nullptr,
            [](PassiveSkillParam& param, int32_t kind, const Dictionary&) { param.nType = kind; }};
}

template <auto family>
void Parse(const Cell& cell, ParamList<PassiveSkillParam>& list) {
    family().Parse(cell.text, list);
}

}  // namespace

ParamFamily<PassiveSkillParam>& PassiveSkillParam::Events() {
    // The lambda runs once, so the registrations below aren't repeated for later cells.
    static ParamFamily<PassiveSkillParam> family = [] {
        auto events = KindsUpTo(9);
        for (auto withoutSettings :
             {PassiveSkillEventType::Cure, PassiveSkillEventType::BeCure, PassiveSkillEventType::UseSkill,
              PassiveSkillEventType::Death, PassiveSkillEventType::DogStatusChange})
            events.Register<PassiveSkillParam>(withoutSettings);
        return events;
    }();
    return family;
}

ParamFamily<PassiveSkillParam>& PassiveSkillParam::Conditions() {
    static ParamFamily<PassiveSkillParam> family = KindsUpTo(14);
    return family;
}

ParamFamily<PassiveSkillParam>& PassiveSkillParam::Actions() {
    static ParamFamily<PassiveSkillParam> family = KindsUpTo(16);
    return family;
}

// Column 1 is read neither here nor for the levels.
const Columns<SScpPassiveSkill> SScpPassiveSkill::columns = {
    {0, &SScpPassiveSkill::nID},
    {2, &SScpPassiveSkill::mEvent, Parse<PassiveSkillParam::Events>},
    {3, &SScpPassiveSkill::mCondition, Parse<PassiveSkillParam::Conditions>},
    {4, &SScpPassiveSkill::mAction, Parse<PassiveSkillParam::Actions>},
};

const Columns<SScpPassiveSkillLevel> SScpPassiveSkillLevel::columns = {
    {0, &SScpPassiveSkillLevel::nID},      {2, &SScpPassiveSkillLevel::nSkillID}, {3, &SScpPassiveSkillLevel::szIcon},
    {4, &SScpPassiveSkillLevel::nAtlasID}, {5, &SScpPassiveSkillLevel::szTitle},  {6, &SScpPassiveSkillLevel::szDesc},
};

}  // namespace VoScheme
