/*
 * Checks names and paths by their text alone, without touching the file system.
 */
#include "base/paths.h"

#include <algorithm>

#include "base/text/convert.h"

namespace VoBase {

namespace {

bool HasControlCharacter(std::string_view text) {
    // As a signed char, the bytes of UTF-8 text above 0x7f would be negative and count as control
    // characters.
    return std::ranges::any_of(text, [](unsigned char c) { return c < 0x20 || c == 0x7f; });
}

}  // namespace

bool IsPlainFileName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of("/\\") == name.npos &&
           !HasControlCharacter(name);
}

// Refuses any \"..\" component, even in a/../b, which would stay inside.
bool StaysInside(std::string_view path) {
    return !path.starts_with('/') && path.find('\\') == path.npos && !HasControlCharacter(path) &&
           std::ranges::none_of(Split(path, '/'), [](std::string_view part) { return part == ".."; });
}

}  // namespace VoBase
