#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace VoBase {

// Returns nothing if the file can't be read to its end. It waits for what comes through a pipe, so the client's start
// asks IsFile first: a pipe in the place of a file would keep the game waiting.
std::optional<std::string> ReadWholeFile(const std::string& path);

// Writes a temporary file and renames it to `path`, so that a crash leaves either the old or the new content whole.
// Makes the folder if it is missing.
bool WriteFileAside(const std::string& path, std::string_view text);
bool IsDiskFull();  // asked right after WriteFileAside has failed: for want of room

// A number as file formats hold it, in `size` bytes, at most 8.
std::string LowByteFirst(uint64_t number, size_t size);

bool IsFile(const std::string& path);
bool IsFolder(const std::string& path);

// These return whether all is as asked afterwards: a folder that was there already is no failure, nor a file that was
// gone already.
bool MakeFolder(const std::string& path);  // with those above it
bool DeleteFile(const std::string& path);
bool DeleteTree(const std::string& path);
bool MoveFileOver(const std::string& from, const std::string& to);  // within a disk, where it takes no room

// The names of the files directly in a folder, sorted. In the pattern * stands for any text and ? for one character.
// Returns nothing if the folder can't be read.
std::optional<std::vector<std::string>> ListFiles(const std::string& folder, std::string_view pattern = "*");

// False if another process has claimed the folder. The claim ends with the process, even if that is killed.
bool ClaimFolder(const std::string& folder);

// The folder in which this client keeps its files between runs. It is set once at start, before other threads run;
// until then it is the working folder.
const std::string& PersistentFolder();
void SetPersistentFolder(std::string path);

// The path of the client's package: the bundles that come with it lie below this path followed by "!assets/". It is set
// once at start, like PersistentFolder.
const std::string& ApplicationDataPath();
void SetApplicationDataPath(std::string path);

}  // namespace VoBase
