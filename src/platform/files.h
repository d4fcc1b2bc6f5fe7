#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace VoBase {

// Nothing if the file can't be read to its end.
std::optional<std::string> ReadWholeFile(const std::string& path);

// Writes beside the file and then renames, so that a crash leaves the old content or the new one, whole.
bool WriteFileAside(const std::string& path, std::string_view text);

// Where this client keeps its own files from run to run. Set once at start, before other threads run; the working
// folder until then.
const std::string& PersistentFolder();
void SetPersistentFolder(std::string path);

}  // namespace VoBase
