#pragma once

#include <ranges>

#include "base/game/skill_types.h"
#include "scheme/play/skill_blocks.h"
#include "scheme/reading/component_string.h"
#include "scheme/reading/table.h"

namespace VoWorld {
class Obj;
}

namespace VoScheme {

struct SkillParams;

std::string SkillComName(SkillComType type);  // for the log

// One building block of a skill with its settings. Each kind has a record of its own, which the subsystem of skills
// declares and registers: SkillComParam::Family().Register<SkillComParam_Damage>(SkillComType::Damage).
//
// The comment on a record, or on the step that reads it, names its keys in quotes. Unless it says otherwise, lengths
// are in logic units, speeds in logic units a second, times in milliseconds and angles in thousandths of a degree.
// Several ids are joined by "-", and a missing key is 0, False or empty.
class SkillComParam {
public:
    virtual ~SkillComParam() = default;
    virtual bool Init(const Dictionary& DicParam) = 0;
    // Called once all blocks of a skill are read. If the others lack something that this one needs, it says what, and
    // this block is logged and left out.
    virtual const char* FindLack(const SkillParams& /*skill*/) const { return nullptr; }

    static ParamFamily<SkillComParam>& Family();

    // The kind that the record is found by, which SkillParamOf sets.
    SkillComType mType = SkillComType::Base;
};

// The base of each kind's record. Base is the record of another kind whose keys this one has, too.
template <SkillComType type, class Base = SkillComParam>
struct SkillParamOf : Base {
    static constexpr SkillComType Type = type;
    SkillParamOf() { this->mType = type; }
};

// What must hold for a skill to be cast.
class SkillCondition {
public:
    virtual ~SkillCondition() = default;
    virtual bool Init(const Dictionary& DicParam) = 0;
    virtual bool Check(VoWorld::Obj& mOwner, SkillType skillType) const = 0;

    static ParamFamily<SkillCondition>& Family();

    SkillConditionType mType{};
    std::string mMsgKey;  // "msg": the text that the player reads if it doesn't hold
};

// What skills and the skills of a pitch have in common.
struct SkillParams {
    ParamList<SkillComParam> mSkillParamList;

    // The first record of a kind, or null.
    const SkillComParam* GetParam(SkillComType type) const;
    // The same with its own class: GetParam<SkillComParam_Range>(). Another kind may be named whose record derives from
    // Param; a record that doesn't counts as none.
    template <class Param>
    const Param* GetParam(SkillComType type = Param::Type) const {
        return dynamic_cast<const Param*>(GetParam(type));
    }
    // Pointers to all records of the kind, in the order of the text.
    template <class Param>
    auto GetAllParam(SkillComType type = Param::Type) const {
        const auto ofKind = [type](const auto& param) {
            return param->mType == type ? dynamic_cast<const Param*>(param.get()) : nullptr;
        };
        return mSkillParamList | std::views::transform(ofKind) |
               std::views::filter([](const Param* param) { return param != nullptr; });
    }
};

// What the player's next input of the same skill does to it.
enum class SkillCastType : uint8_t {
    Tap = 0,     // nothing
    Press = 1,   // ends it
    Charge = 2,  // ends its charge
};

struct SScpSkill : SkillParams {
    uint32_t nID = 0;
    std::string nNameKey;
    std::string nResumeKey;
    bool bCanMove = false;      // while it runs
    bool bIsBallSkill = false;  // can be cast only while holding the ball
    bool bIsEnergy = false;     // needs full energy, and uses it up
    uint8_t nEnemyRota = 0;     // how the cast turns to enemies: 1, 2, or 3 to stay on one
    SkillCastType nCastType{};
    uint8_t nInputType = 0;
    uint32_t nCoolTime = 0;
    bool bDefaultCool = false;  // ready at the start, with one charge if it has charges
    std::string szIconName;
    uint32_t nAtlasID = 0;
    std::vector<uint32_t> mOrderList;  // of SkillComType: what runs, one after the other
    uint32_t nCloseUpID = 0;
    uint32_t nOverHeatingCoolTime = 0;  // between two charges
    uint32_t nMaxCount = 0;             // charges; 0: the plain cooldown
    uint32_t nAutoCDDelay = 0;
    uint32_t nReviveNum = 0;
    std::string szModIcon;
    std::string szModNameKey;
    std::string szModDescKey;
    std::string szSkillDescPick;
    std::string szSkillDescCombat;
    std::string szModDescPick;
    std::string szModDescCombat;
    ParamList<SkillCondition> mSkillConditionParamList;
    std::string szShortDescKey;

    static const Columns<SScpSkill> columns;
};

class SchemeSkill : public TableByID<SchemeID::Skill, SScpSkill> {};

}  // namespace VoScheme
