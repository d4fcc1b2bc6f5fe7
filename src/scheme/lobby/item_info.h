#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "scheme/reading/cells.h"

namespace VoScheme {

// An item and a count, such as a price or a reward.
struct SScpItemInfo {
    uint32_t nID = 0;
    uint32_t nCount = 0;
};

// An item and a count in the rewards of tasks.
struct SItemInfo {
    uint32_t nItemID = 0;
    uint32_t nItemCount = 0;
};

// Pairs up item ids and counts: "5;1;7;2" is one of item 5 and two of item 7. A last id without a count is left out.
template <class Item>
std::vector<Item> ItemPairs(const std::vector<uint32_t>& numbers) {
    std::vector<Item> items;
    for (size_t i = 0; i + 1 < numbers.size(); i += 2)
        items.push_back({numbers[i], numbers[i + 1]});
    return items;
}

// Parses a cell of item ids and counts. A cell with anything but numbers is logged and gives an empty list.
struct ItemList {
    template <class Item>
    void operator()(const Cell& cell, std::vector<Item>& field) const {
        std::vector<uint32_t> numbers;
        if (StrConvert::ToUIntArray(cell.text, numbers, ';'))
            field = ItemPairs<Item>(numbers);
        else
            cell.Report("items and their counts: item;count;item;count");
    }
};

class SchemeUtil {
public:
    // "5;1|7;2" is one of item 5 and two of item 7. An item without its count is logged and left out.
    static std::vector<SScpItemInfo> GetItemArrByList(std::string_view str);
};

}  // namespace VoScheme
