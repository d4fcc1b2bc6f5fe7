#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace VoBase {

std::optional<std::string> ReadWholeFile(const std::string& path);

// Writes beside the file and then renames, so that a crash leaves the old content or the new one, whole.
bool WriteFileAside(const std::string& path, std::string_view text);

}  // namespace VoBase
