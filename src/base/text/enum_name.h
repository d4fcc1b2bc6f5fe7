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
    return name.front() == '(' ? std::string_view() : name.substr(name.rfind(':') + 1);
}

template <class Enum, int... numbers>
constexpr auto NamesOf(std::integer_sequence<int, numbers...>) {
    return std::array{NameOf<static_cast<Enum>(numbers - 1)>()...};
}

}  // namespace Detail

// For the log: the name of an enumerator from -1 to 98, or the number of any other.
template <class Enum>
std::string EnumName(Enum value) {
    static constexpr auto names = Detail::NamesOf<Enum>(std::make_integer_sequence<int, 100>());
    const auto index = static_cast<size_t>(static_cast<int64_t>(value) + 1);
    return index < names.size() && !names[index].empty() ? std::string(names[index])
                                                         : std::to_string(static_cast<int64_t>(value));
}

}  // namespace VoBase
