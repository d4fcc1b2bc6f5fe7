/*
 * Turns rows of the buff table into SScpBuff records. Plain cells go straight into their fields,
 * and the functions here take apart cells that hold lists, pairs or keys with values. The kind of
 * a buff picks the record that checks and keeps its parameters, so the row's id, timing and kind
 * must be filled in before the parameter cell is read.
 */
#include "scheme/play/buffs.h"

#include "base/text/enum_name.h"

namespace VoScheme {
namespace {

void SetOfGroups(const Cell& cell, std::set<uint32_t>& groups) {
    if (cell.text.empty()) return;
    for (const std::string_view part : Split(cell.text, ';'))
        groups.insert(ExpectNumber<uint32_t>(part));
}

// With "[3;1][7;2]" the buff ends the buffs of group 3, and is refused while a buff of group 7 is active.
void Relations(const Cell& cell, std::vector<SBuffGroupConfig>& groups) {
    for (std::string_view block : Blocks(cell.text)) {
        const size_t split = block.find(';');
        if (split == block.npos) cell.Refuse("[group;relation]");
        const std::string_view relation = block.substr(split + 1);
        // Text after a second semicolon is dropped, so "3;1;9" gives group 3 and relation 1.
        // Without a second one, find returns npos and substr takes the whole rest.
        groups.push_back({ExpectNumber<uint32_t>(block.substr(0, split)),
                          static_cast<BuffRelation>(ExpectNumber<uint8_t>(relation.substr(0, relation.find(';'))))});
    }
}

// "key:value;key:value". If a key may repeat, its last value counts.
Dictionary KeysAndValues(const Cell& cell, const SScpBuff& row, bool mayRepeat) {
    Dictionary values;
    if (cell.text.empty()) return values;
    for (const std::string_view entry : Split(cell.text, ';')) {
        const auto pair = SplitPair(entry, ':');
        // insert_or_assign stores the value and then tells whether the key was new. With "r:1;r:2"
        // the second call reports false: if keys may repeat, r ends up as 2, otherwise the entry
        // is logged and refused.
        if (pair && (values.insert_or_assign(std::string(pair->first), pair->second).second || mayRepeat)) continue;
        cell.LogError(Format("SchemeBuff::OnCSVLoad Param is Error, id={0}, Param={1}", row.nID, entry));
        cell.Refuse("key:value;key:value, each key once");
    }
    return values;
}

void ParamsOfKind(const Cell& cell, SScpBuff& row) {
    row.Params = KeysAndValues(cell, row, false);
    const auto kind = static_cast<int32_t>(row.nType);
    auto param = BuffParam::Family().NewParam(kind);
    if (!param) {
        if (!row.Params.empty()) LogUnreadKind(cell, kind);
        return;
    }
    param->nRowID = row.nID;
    // A CellError from the record costs the row only its mParam; Params stays filled. Whoever uses
    // mParam must therefore cope with null. The key and value form of the cell is checked above,
    // outside this try.
    try {
        param->CheckTiming(row);
        if (param->Init(row.Params))
            row.mParam = std::move(param);
        else
            cell.Report(Format("all that a buff of kind {0} needs", EnumName(row.nType)));
    } catch (const CellError& error) {
        cell.Report(error.mExpected);
    }
}

// "own side;enemies"
template <BuffFXType type>
void FXPair(const Cell& cell, SScpBuff& row) {
    if (cell.text.empty()) return;
    std::vector<uint32_t> ids;
    Numbers<';'>{}(cell, ids);
    if (ids.size() != 2) {
        constexpr const char* names[] = {"Start", "Keep", "End", "Keep2"};
        cell.LogError(Format("SchemeBuff::ParseFXIDString Param is Error, id={0}, {1} FX={2}", row.nID, names[type / 2],
                             cell.text));
        cell.Refuse("two effects, for the own side and for enemies: a;b");
    }
    // The type is an even index, so a pair lies side by side: "11;12" for Keep, which is 2, sets
    // nFXID[2] to 11 and nFXID[3] to 12.
    row.nFXID[type] = ids[0];
    row.nFXID[type + 1] = ids[1];
}

// "r:255;g:128;power:2"
void Glow(const Cell& cell, SScpBuff& row) {
    row.bGrow = !cell.text.empty();
    const Dictionary values = KeysAndValues(cell, row, true);
    ReadKey(values, "r", row.mGrowColor.r);
    ReadKey(values, "g", row.mGrowColor.g);
    ReadKey(values, "b", row.mGrowColor.b);
    ReadKey(values, "a", row.mGrowColor.a);
    for (float* part : {&row.mGrowColor.r, &row.mGrowColor.g, &row.mGrowColor.b, &row.mGrowColor.a})
        *part /= 255;
    ReadKey(values, "power", row.fGrowPower);
    ReadKey(values, "intensity", row.fGrowIntensity);
}

}  // namespace

// The static is made on the first call, so kinds can register during start-up in whatever order
// the source files are initialised.
ParamFamily<BuffParam>& BuffParam::Family() {
    static ParamFamily<BuffParam> family("SchemeBuff");
    return family;
}

// Columns 10 to 13 fill just the even places of nSkinFXID, while each FXPair fills an even place
// and the odd one after it.
const Columns<SScpBuff> SScpBuff::columns = {
    {0, &SScpBuff::nID},
    {2, &SScpBuff::nExeType},
    {3, &SScpBuff::nTimeLength},
    {4, &SScpBuff::nExeCount},
    {5, &SScpBuff::nExeInterval},
    {6, &SScpBuff::nType, Among(BuffType::Base, BuffType::Max)},
    {7, &SScpBuff::GroupIDs, SetOfGroups},
    {8, &SScpBuff::GroupConfig, Relations},
    {9, ParamsOfKind},
    {10, Inside(&SScpBuff::nSkinFXID, BuffFXType::Start)},
    {11, Inside(&SScpBuff::nSkinFXID, BuffFXType::Keep)},
    {12, Inside(&SScpBuff::nSkinFXID, BuffFXType::End)},
    {13, Inside(&SScpBuff::nSkinFXID, BuffFXType::Keep2)},
    {14, FXPair<BuffFXType::Start>},
    {15, FXPair<BuffFXType::Keep>},
    {16, FXPair<BuffFXType::End>},
    {17, FXPair<BuffFXType::Keep2>},
    {18, &SScpBuff::nStartAudio},
    {19, &SScpBuff::nKeepAudio},
    {20, &SScpBuff::nEndAudio},
    {21, &SScpBuff::bShowBuffName},
    {22, &SScpBuff::sBuffNameKey},
    {23, &SScpBuff::bShowTime},
    {24, &SScpBuff::nPriority},
    {25, &SScpBuff::nFlag},
    {26, Glow},
};

}  // namespace VoScheme
