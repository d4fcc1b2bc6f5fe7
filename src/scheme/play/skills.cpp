/*
 * Defines how a row of the skill table becomes an SScpSkill, and how its blocks and conditions
 * become records. Two families, one for blocks and one for conditions, know the kinds of record,
 * and the family of blocks gets UnknownComponentKind to judge a block's number. Once all blocks of
 * a row are read, BlocksOfSkill drops those whose needs the others don't meet. What remains is
 * looked up by kind through GetParam.
 */
#include "scheme/play/skills.h"

#include <algorithm>

#include "base/text/enum_name.h"

namespace VoScheme {
namespace {

// Whether a skill's block may be of this kind. Some numbers were never given.
bool IsComponentKind(SkillComType kind) {
    using enum SkillComType;
    constexpr int32_t without[] = {13, 20, 21, 22, 31, 51, 52, 1007};
    // The bounds themselves are no kinds: Base, LogicMax, ViewStart and Max all fail here.
    // OnConjure is let in by name, wherever its number lies.
    const bool isInRange = (kind > Base && kind < LogicMax) || (kind > ViewStart && kind < Max) || kind == OnConjure;
    return isInRange && std::ranges::find(without, static_cast<int32_t>(kind)) == std::end(without);
}

// An empty result means that the number is a valid kind.
std::string UnknownComponentKind(int32_t number) {
    const auto kind = static_cast<SkillComType>(number);
    if (IsComponentKind(kind)) return {};
    return Format("SchemeSkill SkillComParam Type is unkown, type={0}", SkillComName(kind));
}

void BlocksOfSkill(const Cell& cell, SScpSkill& row) {
    ParamList<SkillComParam>& list = row.mSkillParamList;
    ParseBlocks(cell, list);
    // Checking waits until the whole list is parsed, since a block may need one that stands after
    // it. Each check sees the list without the blocks dropped so far. The complaint is logged
    // before the erase, which destroys the record, and erase returns the next block, so only a
    // kept block moves the iterator on.
    for (auto param = list.begin(); param != list.end();) {
        const char* lack = (*param)->FindLack(row);
        if (lack) cell.LogError(Format("SchemeSkill::ParseCom block {0} needs {1}", EnumName((*param)->mType), lack));
        param = lack ? list.erase(param) : param + 1;
    }
}

}  // namespace

std::string SkillComName(SkillComType type) {
    constexpr auto viewStart = static_cast<int32_t>(SkillComType::ViewStart);
    return type < SkillComType::ViewStart ? EnumName(type) : EnumName<viewStart>(type);
}

ParamFamily<SkillComParam>& SkillComParam::Family() {
    // Built at the first call, so records can be registered from static initializers of other
    // files in whatever order these run. No step on reading is passed, as SkillParamOf already
    // sets mType.
    static ParamFamily<SkillComParam> family("SchemeSkill", {}, UnknownComponentKind);
    return family;
}

ParamFamily<SkillCondition>& SkillCondition::Family() {
    // Conditions have no counterpart to SkillParamOf, so their kind is set here, together with the
    // one key that they share.
    const auto onRead = [](SkillCondition& condition, int32_t kind, const Dictionary& values) {
        condition.mType = static_cast<SkillConditionType>(kind);
        ReadKey(values, "msg", condition.mMsgKey);
    };
    static ParamFamily<SkillCondition> family("SchemeSkill", onRead);
    return family;
}

// The number is the column, and column 1 isn't read. Without a parser the field's type decides.
// The order list names one, so a bad part there throws instead of being logged and read as 0.
const Columns<SScpSkill> SScpSkill::columns = {
    {0, &SScpSkill::nID},
    {2, &SScpSkill::nNameKey},
    {3, &SScpSkill::nResumeKey},
    {4, &SScpSkill::bCanMove},
    {5, &SScpSkill::bIsBallSkill},
    {6, &SScpSkill::bIsEnergy},
    {7, &SScpSkill::nEnemyRota},
    {8, &SScpSkill::nCastType},
    {9, &SScpSkill::nInputType},
    {10, &SScpSkill::nCoolTime},
    {11, &SScpSkill::bDefaultCool},
    {12, &SScpSkill::szIconName},
    {13, &SScpSkill::mOrderList, Numbers<';'>{}},
    {14, BlocksOfSkill},
    {15, &SScpSkill::nCloseUpID},
    {16, &SScpSkill::nOverHeatingCoolTime},
    {17, &SScpSkill::nMaxCount},
    {18, &SScpSkill::nAutoCDDelay},
    {19, &SScpSkill::nReviveNum},
    {20, &SScpSkill::szModIcon},
    {21, &SScpSkill::szModNameKey},
    {22, &SScpSkill::szModDescKey},
    {23, &SScpSkill::szSkillDescPick},
    {24, &SScpSkill::szSkillDescCombat},
    {25, &SScpSkill::szModDescPick},
    {26, &SScpSkill::szModDescCombat},
    {27, &SScpSkill::mSkillConditionParamList, ParseBlocks<SkillCondition>},
    {28, &SScpSkill::nAtlasID},
    {29, &SScpSkill::szShortDescKey},
};

// The list keeps ownership, so the pointer lasts only as long as the record stays in it. The typed
// GetParam casts just this first match and doesn't go on to a later one if the cast fails.
const SkillComParam* SkillParams::GetParam(SkillComType type) const {
    for (const auto& param : mSkillParamList)
        if (param->mType == type) return param.get();
    return nullptr;
}

}  // namespace VoScheme
