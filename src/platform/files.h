#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace VoBase {

// Returns nothing if the file can't be read to its end.
std::optional<std::string> ReadWholeFile(const std::string& path);

// Writes a temporary file and renames it to `path`, so that a crash leaves either the old or the new content whole.
bool WriteFileAside(const std::string& path, std::string_view text);

// The folder in which this client keeps its files between runs. It is set once at start, before other threads run;
// until then it is the working folder.
const std::string& PersistentFolder();
void SetPersistentFolder(std::string path);

}  // namespace VoBase
