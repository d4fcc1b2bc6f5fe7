/*
 * Connects the columns of the two passive skill tables to their fields, and owns the registries
 * that turn a cell into event, condition or action records. While a row is read, Parse asks for
 * the registry that its column names and lets it fill the list.
 */
#include "scheme/play/passive_skills.h"

namespace VoScheme {
namespace {

// The registry passes in the kind's number, which is kept so that code holding only the base class
// can tell the records apart.
void SetKind(PassiveSkillParam& param, int32_t kind, const Dictionary&) {
    param.nType = kind;
}

// The registry comes as a function, so it is fetched when a cell is parsed and not while the
// static column lists are being built.
template <auto family>
void Parse(const Cell& cell, ParamList<PassiveSkillParam>& list) {
    family().Parse(cell, list);
}

}  // namespace

// A static inside the function is built at the first call, so a registration that runs during
// static initialisation still finds it ready.
ParamFamily<PassiveSkillParam>& PassiveSkillParam::Events() {
    static ParamFamily<PassiveSkillParam> family("SchemePassiveSkill", SetKind);
    return family;
}

// This can't share a registry with Events or Actions, because the three number their kinds
// separately and 1 is in use in each.
ParamFamily<PassiveSkillParam>& PassiveSkillParam::Conditions() {
    static ParamFamily<PassiveSkillParam> family("SchemePassiveSkill", SetKind);
    return family;
}

ParamFamily<PassiveSkillParam>& PassiveSkillParam::Actions() {
    static ParamFamily<PassiveSkillParam> family("SchemePassiveSkill", SetKind);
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
