#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "scheme/cells.h"

namespace VoScheme {

// So many of an item: a price, a reward.
struct SScpItemInfo {
    uint32_t nID = 0;
    uint32_t nCount = 0;
};

// The same for the rewards of tasks.
struct SItemInfo {
    uint32_t nItemID = 0;
    uint32_t nItemCount = 0;
};

class SchemeUtil {
public:
    // "5;1|7;2": one 5 and two 7. An item without its count is logged and left out.
    static std::vector<SScpItemInfo> GetItemArrByList(std::string_view str);
};

}  // namespace VoScheme
