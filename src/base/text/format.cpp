/*
 * Replaces numbered placeholders in a pattern with arguments whose types are only known at run
 * time. FormatArgs walks the pattern from brace to brace, ReadPlaceholder parses the text between
 * them, and Append prints the argument through fmt, Padded or Grouped. Both helpers report failure
 * instead of throwing, and a format_error from fmt is turned into the same failure, so one code
 * path handles them.
 */
#include "base/text/format.h"

#include <fmt/format.h>

#include <cctype>
#include <charconv>
#include <optional>

namespace VoBase {

namespace {

struct Placeholder {
    int index = 0;
    // 0 for a plain index, otherwise 'D' or 'N'.
    char kind = 0;
    int digits = 0;
};

// Reads what stands between the braces: an index, and perhaps ":D" or ":N" with a number of digits.
std::optional<Placeholder> ReadPlaceholder(std::string_view text) {
    Placeholder result;
    const char* end = text.data() + text.size();
    auto [next, error] = std::from_chars(text.data(), end, result.index);
    if (error != std::errc() || result.index < 0) return std::nullopt;
    if (next == end) return result;

    // What follows the index is a colon, the kind and at most two more characters, so ":N2" passes
    // and ":D100" is refused. This also keeps the number of digits below 100.
    if (end - next < 2 || end - next > 4 || next[0] != ':') return std::nullopt;
    result.kind = next[1];
    if (result.kind != 'D' && result.kind != 'N') return std::nullopt;
    result.digits = result.kind == 'N' ? 2 : 1;
    if (next + 2 == end) return result;
    auto [last, digitError] = std::from_chars(next + 2, end, result.digits);
    if (digitError != std::errc() || last != end || result.digits < 0) return std::nullopt;
    return result;
}

template <class T>
std::string Padded(T value, int digits) {
    // The sign doesn't count as a digit and zeros go in after it: -5 with two digits becomes
    // "-05".
    std::string text = fmt::format("{}", value);
    size_t sign = text[0] == '-' ? 1 : 0;
    if (text.size() - sign < static_cast<size_t>(digits)) text.insert(sign, digits - (text.size() - sign), '0');
    return text;
}

template <class T>
std::string Grouped(T value, int decimals) {
    std::string text = fmt::format("{:.{}f}", static_cast<double>(value), decimals);
    size_t start = text[0] == '-' ? 1 : 0;
    size_t point = std::min(text.find('.'), text.size());
    // Infinity and NaN print as words, which have no digits to group.
    if (!std::isdigit(static_cast<unsigned char>(text[start]))) return text;
    // Works leftwards from the point, so an insertion doesn't move the positions still to come:
    // 1234567.00 becomes 1234,567.00 and then 1,234,567.00.
    for (size_t i = point; i > start + 3; i -= 3)
        text.insert(i - 3, 1, ',');
    return text;
}

// Newer versions of the library have only the member, older ones only the function.
template <class Visitor, class Argument>
bool Visit(const Visitor& visitor, const Argument& argument) {
    if constexpr (requires { argument.visit(visitor); })
        return argument.visit(visitor);
    else
        return visit_format_arg(visitor, argument);
}

bool Append(std::string& out, const Placeholder& placeholder, fmt::format_args args) {
    auto arg = args.get(placeholder.index);
    if (!arg) return false;
    if (placeholder.kind == 0) {
        fmt::vformat_to(std::back_inserter(out), fmt::format("{{{}}}", placeholder.index), args);
        return true;
    }
    return Visit(
        [&](auto value) {
            using T = decltype(value);
            constexpr bool isNumber = std::is_arithmetic_v<T> && !std::is_same_v<T, bool> && !std::is_same_v<T, char>;
            if constexpr (isNumber) {
                if (placeholder.kind == 'N') {
                    out += Grouped(value, placeholder.digits);
                    return true;
                }
                // A 'D' with a floating-point value falls through to false, so the placeholder
                // stays unfilled.
                if constexpr (std::is_integral_v<T>) {
                    out += Padded(value, placeholder.digits);
                    return true;
                }
            }
            return false;
        },
        arg);
}

}  // namespace

std::string Detail::FormatArgs(std::string_view pattern, fmt::format_args args) {
    std::string out;
    out.reserve(pattern.size() + 32);
    while (true) {
        size_t open = pattern.find('{');
        size_t close = open == pattern.npos ? pattern.npos : pattern.find('}', open);
        if (close == pattern.npos) break;
        out += pattern.substr(0, open);
        bool filled = false;
        try {
            auto placeholder = ReadPlaceholder(pattern.substr(open + 1, close - open - 1));
            filled = placeholder && Append(out, *placeholder, args);
        } catch (const fmt::format_error&) {
            filled = false;  // an argument that can't be printed, such as a null text
        }
        // After a failure only the brace is consumed, so a placeholder further inside is still
        // found: in "{x{0}" the "{0}" is filled. Inserted text goes straight to the output and
        // isn't scanned again.
        size_t end = filled ? close + 1 : open + 1;
        if (!filled) out += '{';
        pattern.remove_prefix(end);
    }
    out += pattern;
    return out;
}

}  // namespace VoBase
