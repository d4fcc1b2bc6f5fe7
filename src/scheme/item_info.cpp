/*
 * Turns a text list of items and counts into SScpItemInfo values, skipping malformed items one by
 * one.
 */
#include "scheme/item_info.h"

#include "base/log.h"

namespace VoScheme {

std::vector<SScpItemInfo> SchemeUtil::GetItemArrByList(std::string_view str) {
    std::vector<SScpItemInfo> items;
    if (str.empty()) return items;
    ForEachPart(str, '|', [&](std::string_view item) {
        const size_t split = item.find(';');
        // Exactly one semicolon is accepted: "5;1" passes, while "5" and "5;1;7" are logged.
        if (split == item.npos || item.find(';', split + 1) != item.npos)
            TRACE::LogError("解析错误错误，错误配置字符串=={0}", str);
        else
            items.push_back({ToNumber<uint32_t>(item.substr(0, split)).value_or(0),
                             ToNumber<uint32_t>(item.substr(split + 1)).value_or(0)});
        return true;
    });
    return items;
}

}  // namespace VoScheme
