#pragma once

#include <array>
#include <set>

#include "base/math/vector.h"
#include "scheme/play/buff_types.h"
#include "scheme/reading/component_string.h"
#include "scheme/reading/table.h"

namespace VoScheme {

struct SScpBuff;

// What a kind of buff takes from the parameters of its row, read once, when the table loads. The subsystem of buffs
// declares and registers a record for each kind that has any:
// BuffParam::Family().Register<BuffCureParam>(BuffType::Cure). Units, lists and missing keys are as in a SkillComParam.
class BuffParam {
public:
    virtual ~BuffParam() = default;
    // Returns false, or throws a CellError, if no buff can be made from the parameters.
    virtual bool Init(const Dictionary& Params) = 0;
    // Throws a CellError if the row's timing doesn't suit the kind.
    virtual void CheckTiming(const SScpBuff& /*row*/) const {}

    static ParamFamily<BuffParam>& Family();

    uint32_t nRowID = 0;  // the id of the buff, for the complaints of Init
};

// Says how a buff that is being added relates to the active buffs of one group.
struct SBuffGroupConfig {
    uint32_t nGroupID = 0;
    BuffRelation nRelation = BuffRelation::Default;
};

struct SScpBuff {
    uint32_t nID = 0;
    BuffExeType nExeType = BuffExeType::Base;
    int32_t nTimeLength = 0;
    int32_t nExeCount = 0;
    int32_t nExeInterval = 0;
    BuffType nType = BuffType::Base;
    std::set<uint32_t> GroupIDs;
    std::vector<SBuffGroupConfig> GroupConfig;
    Dictionary Params;
    std::shared_ptr<const BuffParam> mParam;  // null if the kind has no parameters, or they were refused
    std::array<uint32_t, BuffFXType::Max> nSkinFXID{};
    std::array<uint32_t, BuffFXType::Max> nFXID{};  // for each effect what its own side sees, then what the enemies see
    uint32_t nStartAudio = 0;
    uint32_t nKeepAudio = 0;
    uint32_t nEndAudio = 0;
    bool bShowBuffName = false;
    std::string sBuffNameKey;
    bool bShowTime = false;
    int32_t nPriority = 0;
    int32_t nFlag = 0;
    // The glow of the model, as in "r:255;g:128;b:0;a:255;power:2;intensity:1". "r", "g", "b" and "a" are its colour,
    // from 0 to 255, where "a" says how much it covers. "intensity" makes it stronger, and a higher "power" keeps it to
    // the edges of the model. A missing key is 0, so nothing shows without "a" or without "intensity".
    bool bGrow = false;
    Color mGrowColor;
    float fGrowPower = 0;
    float fGrowIntensity = 0;

    static const Columns<SScpBuff> columns;
};

class SchemeBuff : public TableByID<SchemeID::Buff, SScpBuff> {};

}  // namespace VoScheme
