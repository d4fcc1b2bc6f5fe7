#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "platform/files.h"

namespace VoBase {

// One component of a path: not empty, no separators, no control characters, not "." or "..".
bool IsPlainFileName(std::string_view name);

// The path of `relative` below `root`, or nothing if it would lead out of it.
std::optional<std::string> JoinInside(std::string_view root, std::string_view relative);

}  // namespace VoBase
