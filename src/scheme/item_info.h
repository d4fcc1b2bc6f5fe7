#pragma once

#include <cstdint>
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

}  // namespace VoScheme
