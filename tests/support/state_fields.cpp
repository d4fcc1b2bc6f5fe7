/*
 * Finds where two lists of state fields part, and prints a match either as one sum or field by
 * field.
 */
#include "support/state_fields.h"

#include <algorithm>
#include <cinttypes>
#include <cstdio>

#include "base/text/format.h"

namespace VoWorld {

std::string FirstDifference(const StateFields& one, const StateFields& other) {
    // Stops at the end of the shorter list. If one list is the start of the other, `end` stands in
    // for the field that is missing.
    const auto [first, second] = std::ranges::mismatch(one, other);
    if (first == one.end() && second == other.end()) return {};
    const StateField end{"the end", "none"};
    const StateField& a = first == one.end() ? end : *first;
    const StateField& b = second == other.end() ? end : *second;
    if (a.path == b.path) return Format("{0}: {1} against {2}", a.path, a.value, b.value);
    // Different paths mean that the lists are out of step here, so both are named.
    return Format("{0}: {1} against {2}: {3}", a.path, a.value, b.path, b.value);
}

void StatePrinter::Print(const std::string& moment, const MatchWorld& match) const {
    if (!ListsFields()) {
        std::printf("%s: %016" PRIx64 "\n", moment.c_str(), match.StateSum());
    } else if (moment == m_wanted) {
        for (const StateField& field : match.ListState())
            std::printf("%s, %s: %s\n", moment.c_str(), field.path.c_str(), field.value.c_str());
    }
}

}  // namespace VoWorld
