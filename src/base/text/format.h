#pragma once

#include <fmt/core.h>

#include <string>
#include <string_view>
#include <type_traits>

namespace VoBase {

namespace Detail {

std::string FormatArgs(std::string_view pattern, fmt::format_args args);

// Enumerators print as their number, truth values as the words that the tables use.
template <class T>
decltype(auto) Printable(const T& value) {
    if constexpr (std::is_enum_v<T>)
        return +static_cast<std::underlying_type_t<T>>(value);
    else if constexpr (std::is_same_v<T, bool>)
        return std::string_view(value ? "True" : "False");
    else
        return (value);
}

template <class... Args>
std::string FormatPrintable(std::string_view pattern, const Args&... args) {
    return FormatArgs(pattern, fmt::make_format_args(args...));
}

}  // namespace Detail

// Fills "{0}", "{1:D2}" (at least two digits) and "{2:N2}" (grouped, two decimals). Patterns also come from tables, so
// nothing here throws: a placeholder that can't be filled stays as it was written, and without arguments the whole text
// does.
template <class... Args>
std::string Format(std::string_view pattern, const Args&... args) {
    if constexpr (sizeof...(args) == 0)
        return std::string(pattern);
    else
        return Detail::FormatPrintable(pattern, Detail::Printable(args)...);
}

}  // namespace VoBase
