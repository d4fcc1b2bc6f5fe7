#include "base/paths.h"

#include <algorithm>

#include "base/convert.h"

namespace VoBase {
namespace {

bool HasControlCharacter(std::string_view text) {
    return std::any_of(text.begin(), text.end(), [](unsigned char c) { return c < 0x20 || c == 0x7f; });
}

}  // namespace

bool IsPlainFileName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of("/\\") == name.npos &&
           !HasControlCharacter(name);
}

std::optional<std::string> JoinInside(std::string_view root, std::string_view relative) {
    bool isInside = !relative.starts_with('/') && relative.find('\\') == relative.npos &&
                    !HasControlCharacter(relative) &&
                    ForEachPart(relative, '/', [](std::string_view part) { return part != ".."; });
    if (!isInside) return std::nullopt;
    std::string path(root);
    if (!path.empty() && path.back() != '/') path += '/';
    return path += relative;
}

}  // namespace VoBase
