#pragma once

#include "scheme/reading/component_string.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// One event, condition or action of a passive skill. The subsystem of passive skills declares and registers a record
// for each kind: PassiveSkillParam::Actions().Register<PassiveSkillParam_AddBuff>(...::AddBuff). Units, lists and
// missing keys are as in a SkillComParam.
class PassiveSkillParam {
public:
    virtual ~PassiveSkillParam() = default;
    virtual bool Init(const Dictionary&) { return true; }

    static ParamFamily<PassiveSkillParam>& Events();      // PassiveSkillEventType
    static ParamFamily<PassiveSkillParam>& Conditions();  // PassiveSkillConditionType
    static ParamFamily<PassiveSkillParam>& Actions();     // PassiveSkillActionType

    int32_t nType = 0;
};

// A passive skill. When its event happens and all its conditions hold, all its actions run.
struct SScpPassiveSkill {
    uint32_t nID = 0;
    ParamList<PassiveSkillParam> mEvent;  // only the first counts; without one the actions run all the time
    ParamList<PassiveSkillParam> mCondition;
    ParamList<PassiveSkillParam> mAction;

    static const Columns<SScpPassiveSkill> columns;
};

class SchemePassiveSkill : public TableByID<SchemeID::PassiveSkill, SScpPassiveSkill> {};

// What a hero carries in its passive slot: some passive skills under one name.
struct SScpPassiveSkillLevel {
    uint32_t nID = 0;
    std::vector<uint32_t> nSkillID;
    std::string szIcon;
    uint32_t nAtlasID = 0;
    std::string szTitle;
    std::string szDesc;

    static const Columns<SScpPassiveSkillLevel> columns;
};

class SchemePassiveSkillLevel : public TableByID<SchemeID::PassiveSkillLevel, SScpPassiveSkillLevel> {};

}  // namespace VoScheme
