#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "base/log.h"
#include "scheme/reading/cells.h"

namespace VoScheme {

// A component string is "[type:3;damage:100][type:5;time:500]": blocks of keys and values, and the key "type" tells the
// kind of record that a block becomes. Each subsystem registers the records of its kinds once at start, before the
// tables load:
//
//     SkillComParam::Family().Register<SkillComParam_Damage>(SkillComType::Damage);

// Returns the texts between square brackets. Text outside the brackets is ignored.
std::vector<std::string_view> Blocks(std::string_view text);

// The records of one cell, in the order of its blocks.
template <class Param>
struct ParamList : std::vector<std::shared_ptr<const Param>> {
    std::vector<std::string> mKeptText;  // blocks whose kind has no registered record
};

// One family of parameter records. Param is its base, with a virtual `bool Init(const Dictionary&)` that copies what it
// needs and answers false, or throws a CellError, for a block that it can't use: that block is logged and left out.
template <class Param>
class ParamFamily {
public:
    // Called after a successful Init, to fill the fields that all records of the family have.
    using OnRead = std::function<void(Param& param, int32_t kind, const Dictionary& values)>;
    // Words the complaint about a number that no kind has. Empty for one that a kind has.
    using UnknownKind = std::string (*)(int32_t kind);

    // `owner` is the name that the log lines carry. A block whose kind has no registered record is kept as text, and
    // logged. If `unknownKind` has a complaint, the block is left out and that is logged.
    explicit ParamFamily(const char* owner, OnRead onRead = {}, UnknownKind unknownKind = nullptr)
        : mOwner(owner), mOnRead(std::move(onRead)), mUnknownKind(unknownKind) {}

    template <class Record, class Kind>
    void Register(Kind kind) {
        mMakers[static_cast<int32_t>(kind)] = [] { return std::unique_ptr<Param>(new Record); };
    }

    // Null for a kind that has no registered record.
    std::unique_ptr<Param> NewParam(int32_t kind) const {
        auto found = mMakers.find(kind);
        return found == mMakers.end() ? nullptr : found->second();
    }

    // Appends the records of the cell's blocks.
    void Parse(const Cell& cell, ParamList<Param>& list) const;

private:
    const char* mOwner;
    OnRead mOnRead;
    UnknownKind mUnknownKind;
    std::map<int32_t, std::unique_ptr<Param> (*)()> mMakers;
};

// The parser of a column, for records whose base has one family.
template <class Param>
void ParseBlocks(const Cell& cell, ParamList<Param>& list) {
    Param::Family().Parse(cell, list);
}

// The block's kind, and its keys and values. False, with a line in the log, for a block without a readable kind.
bool ReadBlock(const Cell& cell, const char* owner, std::string_view block, int32_t& kind, Dictionary& values);
void LogRefusedBlock(const Cell& cell, const char* owner, std::string_view block, const char* reason);

// Logs that nothing reads the settings of that kind. This is no error, as a client may lack a kind.
void LogUnreadKind(const Cell& cell, int32_t kind);

template <class Param>
void ParamFamily<Param>::Parse(const Cell& cell, ParamList<Param>& list) const {
    for (std::string_view block : Blocks(cell.text)) {
        int32_t kind = 0;
        Dictionary values;
        if (!ReadBlock(cell, mOwner, block, kind, values)) continue;
        auto param = NewParam(kind);
        if (!param) {
            const std::string complaint = mUnknownKind ? mUnknownKind(kind) : "";
            if (complaint.empty()) {
                list.mKeptText.emplace_back(block);
                LogUnreadKind(cell, kind);
            } else {
                cell.LogError(complaint);
            }
            continue;
        }
        try {
            if (!param->Init(values)) {
                LogRefusedBlock(cell, mOwner, block, nullptr);
                continue;
            }
        } catch (const CellError& error) {
            LogRefusedBlock(cell, mOwner, block, error.what());
            continue;
        }
        if (mOnRead) mOnRead(*param, kind, values);
        list.push_back(std::move(param));
    }
}

}  // namespace VoScheme
