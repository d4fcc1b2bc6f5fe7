/*
 * Parses lists in which "|" separates the items and ";" an item from its count.
 */
#include "scheme/lobby/item_info.h"

#include "base/log.h"

namespace VoScheme {

std::vector<SScpItemInfo> SchemeUtil::GetItemArrByList(std::string_view str) {
    std::vector<SScpItemInfo> items;
    if (str.empty()) return items;
    for (const std::string_view item : Split(str, '|')) {
        // A half that is no number becomes 0 instead of dropping the item: "5;x" gives item 5 with
        // count 0.
        if (const auto pair = SplitPair(item, ';'))
            items.push_back(
                {ToNumber<uint32_t>(pair->first).value_or(0), ToNumber<uint32_t>(pair->second).value_or(0)});
        else
            TRACE::LogError("解析错误错误，错误配置字符串=={0}", str);
    }
    return items;
}

}  // namespace VoScheme
