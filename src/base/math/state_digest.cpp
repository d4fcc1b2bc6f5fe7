/*
 * Holds the parts of StateDigest that need no template. Values go into the sum in any case, while
 * the path and text are recorded only when a list of fields was given.
 */
#include "base/math/state_digest.h"

#include <fmt/core.h>

#include <algorithm>
#include <bit>

namespace VoBase {

void StateDigest::AddNone() {
    m_sum.Add(INT64_MIN);
    if (m_fields) m_fields->push_back({m_path, "none"});
}

void StateDigest::AddFloat(float number) {
    const auto bits = std::bit_cast<uint32_t>(number);
    m_sum.Add(bits);
    if (m_fields) m_fields->push_back({m_path, fmt::format("{} (bits {:08x})", number, bits)});
}

void StateDigest::List(int64_t number) {
    m_fields->push_back({m_path, std::to_string(number)});
}

// The returned length lets Add cut the path back afterwards. "Ball" and "mSpeed" join with a dot,
// but an index such as "[0]" follows directly.
size_t StateDigest::Enter(std::string_view name) {
    const size_t outer = m_path.size();
    if (!m_path.empty() && !m_path.ends_with(' ') && !name.starts_with('[')) m_path += '.';
    m_path += name;
    return outer;
}

// Commas inside round brackets don't end a name: "f(a, b), c" yields "f(a, b)", then "c".
std::string_view StateDigest::TakeName(std::string_view& names) {
    size_t end = 0;
    for (int depth = 0; end < names.size() && (names[end] != ',' || depth > 0); ++end)
        depth += (names[end] == '(') - (names[end] == ')');
    const std::string_view name = names.substr(0, end);
    names.remove_prefix(std::min(names.size(), names.find_first_not_of(", ", end)));
    return name;
}

std::string StateDigest::IndexName(size_t index) {
    return fmt::format("[{}]", index);
}

}  // namespace VoBase
