#include "scheme/play/passive_skills.h"

#include "scheme/play/passive_types.h"

namespace VoScheme {
namespace {

template <class Kind>
ParamFamily<PassiveSkillParam> Family(Kind first, Kind last) {
    return {"SchemePassiveSkill", Kinds(first, last), nullptr,
            [](PassiveSkillParam& param, int32_t kind, const Dictionary&) { param.nType = kind; }};
}

template <auto family>
void Parse(const Cell& cell, ParamList<PassiveSkillParam>& list) {
    family().Parse(cell, list);
}

}  // namespace

ParamFamily<PassiveSkillParam>& PassiveSkillParam::Events() {
    static ParamFamily<PassiveSkillParam> family =
        Family(PassiveSkillEventType::PickUpSceneProp, PassiveSkillEventType::DogStatusChange);
    return family;
}

ParamFamily<PassiveSkillParam>& PassiveSkillParam::Conditions() {
    static ParamFamily<PassiveSkillParam> family =
        Family(PassiveSkillConditionType::MoveDirWithDoor, PassiveSkillConditionType::HaveMusicBox);
    return family;
}

ParamFamily<PassiveSkillParam>& PassiveSkillParam::Actions() {
    static ParamFamily<PassiveSkillParam> family =
        Family(PassiveSkillActionType::AddBuff, PassiveSkillActionType::DogChangeStatus);
    return family;
}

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
