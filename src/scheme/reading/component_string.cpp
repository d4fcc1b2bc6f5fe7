/*
 * Cuts a component string into its blocks and turns each block into a kind and a dictionary for
 * ParamFamily::Parse. Views of the text are passed along without copying, so the cell's text must
 * outlive them. A block that can't be read costs only itself: it is logged, and the caller goes on
 * with the next.
 */
#include "scheme/reading/component_string.h"

namespace VoScheme {

std::vector<std::string_view> Blocks(std::string_view text) {
    std::vector<std::string_view> blocks;
    while (true) {
        const size_t open = text.find('[');
        if (open == text.npos) return blocks;
        const size_t close = text.find(']', open);
        // An unclosed bracket ends the search, but the blocks found before it are kept.
        if (close == text.npos) return blocks;
        blocks.push_back(text.substr(open + 1, close - open - 1));
        text.remove_prefix(close + 1);
    }
}

bool ReadBlock(const Cell& cell, const char* owner, std::string_view block, int32_t& kind, Dictionary& values) {
    bool isRepeated = false;
    for (const std::string_view entry : Split(block, ';')) {
        if (const auto pair = SplitPair(entry, ':'))
            isRepeated |= !values.emplace(*pair).second;
        else
            cell.LogError(Format("{0}::ParseCom Config Error, config=[{1}]", owner, entry));
    }
    // Checked after the loop, so that every malformed entry is logged first. Such an entry alone
    // doesn't refuse the block.
    if (isRepeated) {
        LogRefusedBlock(cell, owner, block, "a key stands twice");
        return false;
    }
    auto type = values.find("type");
    if (type == values.end()) {
        cell.LogError(Format("{0}::ParseCom no type have set, config=[{1}]", owner, block));
        return false;
    }
    auto number = ToNumber<int32_t>(type->second);
    if (!number) {
        LogRefusedBlock(cell, owner, block, "the type isn't a number");
        return false;
    }
    kind = *number;
    return true;
}

void LogRefusedBlock(const Cell& cell, const char* owner, std::string_view block, const char* reason) {
    // Null means that Init answered false and gave no reason.
    if (reason)
        cell.LogError(Format("{0}::ParseCom {1}, config={2}", owner, reason, block));
    else
        cell.LogError(Format("{0}::ParseCom Param Init return false, config={1}", owner, block));
}

void LogUnreadKind(const Cell& cell, int32_t kind) {
    cell.LogInfo(Format("nothing reads type {0}, so its settings are kept as text", kind));
}

}  // namespace VoScheme
