#pragma once

#include <algorithm>
#include <functional>
#include <iterator>

namespace VoWorld {

// Finds the entry with that number in a sorted list of kinds: FindKind<kinds>(type). Returns null if there is none.
// It is static because GCC 14 would otherwise take lists that have the same name in different files for one.
template <const auto& kinds>
static constexpr auto FindKind(decltype(std::begin(kinds)->type) type) -> decltype(std::begin(kinds)) {
    constexpr auto typeOf = [](const auto& kind) { return kind.type; };
    static_assert(std::ranges::adjacent_find(kinds, std::greater_equal(), typeOf) == std::end(kinds),
                  "a kind stands twice, or not in the order of the numbers");
    const auto* found = std::ranges::lower_bound(kinds, type, {}, typeOf);
    return found != std::end(kinds) && found->type == type ? found : nullptr;
}

}  // namespace VoWorld
