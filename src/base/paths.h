#pragma once

#include <string_view>

namespace VoBase {

// One component of a path: not empty, no separators, no control characters, not "." or "..".
bool IsPlainFileName(std::string_view name);

// Whether a relative path leads to a place below the folder that it starts in.
bool StaysInside(std::string_view path);

}  // namespace VoBase
