#include "scheme/play/skills.h"

#include <algorithm>

#include "base/text/enum_name.h"

namespace VoScheme {
namespace {

// Kinds that a skill may name. Some numbers were never given.
std::vector<int32_t> ComponentKinds() {
    std::vector<int32_t> kinds;
    for (int32_t kind = 1; kind < static_cast<int32_t>(SkillComType::LogicMax); ++kind) {
        constexpr int32_t without[] = {13, 20, 21, 22, 31, 51, 52};
        if (std::ranges::find(without, kind) == std::end(without)) kinds.push_back(kind);
    }
    for (SkillComType kind : {SkillComType::Anim, SkillComType::FX, SkillComType::Audio, SkillComType::Shake,
                              SkillComType::Hit, SkillComType::BulletHit, SkillComType::AnimSpeed,
                              SkillComType::BulletExplode, SkillComType::AnimMoveSpeed, SkillComType::OnConjure})
        kinds.push_back(static_cast<int32_t>(kind));
    return kinds;
}

std::string UnknownComponentKind(int32_t kind) {
    return Format("SchemeSkill SkillComParam Type is unkown, type={0}", SkillComName(static_cast<SkillComType>(kind)));
}

void BlocksOfSkill(const Cell& cell, SScpSkill& row) {
    ParamList<SkillComParam>& list = row.mSkillParamList;
    ParseBlocks(cell, list);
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
    static ParamFamily<SkillComParam> family("SchemeSkill", ComponentKinds(), UnknownComponentKind);
    return family;
}

ParamFamily<SkillCondition>& SkillCondition::Family() {
    static ParamFamily<SkillCondition> family(
        "SchemeSkill", Kinds(SkillConditionType::SelfKeepBall, SkillConditionType::MoveSpeedCheck), nullptr,
        [](SkillCondition& condition, int32_t kind, const Dictionary& values) {
            condition.mType = static_cast<SkillConditionType>(kind);
            ReadKey(values, "msg", condition.mMsgKey);
        });
    return family;
}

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

const SkillComParam* SkillParams::GetParam(SkillComType type) const {
    for (const auto& param : mSkillParamList)
        if (param->mType == type) return param.get();
    return nullptr;
}

}  // namespace VoScheme
