#pragma once

#include <array>
#include <cstddef>
#include <string>
#include <string_view>
#include <utility>

namespace VoBase {

namespace Detail {

// Empty for a number that has no name.
template <auto value>
constexpr std::string_view NameOf() {
    std::string_view name = __PRETTY_FUNCTION__;
    name.remove_prefix(name.find("value = ") + 8);
    name = name.substr(0, name.find_first_of(";]"));
    // A number without a name is written as a cast: "(Type)5".
    const size_t last = name.find_last_of(":)");
    return last != name.npos && name[last] == ')' ? std::string_view() : name.substr(last + 1);
}

template <class Enum, int first, int... numbers>
constexpr auto NamesOf(std::integer_sequence<int, numbers...>) {
    return std::array{NameOf<static_cast<Enum>(first + numbers)>()...};
}

}  // namespace Detail

// The name of an enumerator, for the log. Only `count` numbers from `first` on are searched for a name; any other
// value is written as its number.
template <int first = -1, int count = 100, class Enum>
std::string EnumName(Enum value) {
    static constexpr auto names = Detail::NamesOf<Enum, first>(std::make_integer_sequence<int, count>());
    const auto index = static_cast<size_t>(static_cast<int64_t>(value) - first);
    return index < names.size() && !names[index].empty() ? std::string(names[index])
                                                         : std::to_string(static_cast<int64_t>(value));
}

}  // namespace VoBase
