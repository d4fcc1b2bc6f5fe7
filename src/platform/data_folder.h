#pragma once

#include <string>

namespace VoBase {

// Where this client keeps its own files from run to run, and where the files that came with it lie. Both are set once
// at start, before other threads run, and are the working folder until then.
const std::string& PersistentFolder();
const std::string& PackagedFolder();
void SetPersistentFolder(std::string path);
void SetPackagedFolder(std::string path);

}  // namespace VoBase
