#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace VoBase {

// One component of a path: not empty, no separators, no control characters, not "." or "..".
bool IsPlainFileName(std::string_view name);

// The path of `relative` below `root`, or nothing if it would lead out of it.
std::optional<std::string> JoinInside(std::string_view root, std::string_view relative);

std::optional<std::string> ReadWholeFile(const std::string& path);

// Writes beside the file and then renames, so that a crash leaves the old content or the new one, whole.
bool WriteFileAside(const std::string& path, std::string_view text);

}  // namespace VoBase
