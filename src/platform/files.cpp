/*
 * Wraps the file calls of C, POSIX and the standard library so that file errors come back as
 * results, not exceptions. WriteFileAside leaves its reason in errno, which IsDiskFull reads, so
 * no other call may come between them. ClaimFolder takes a lock that lasts as long as the process.
 * The two paths are plain globals without a lock, and IsDiskFull measures the disk of the first.
 */
#include "platform/files.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/file.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdio>
#include <filesystem>
#include <utility>

namespace VoBase {

namespace {

std::string persistentFolder = ".";
std::string applicationDataPath;

}  // namespace

std::optional<std::string> ReadWholeFile(const std::string& path) {
    std::FILE* file = std::fopen(path.c_str(), "rb");
    if (!file) return std::nullopt;
    std::string text;
    char block[16384];
    while (const size_t size = std::fread(block, 1, sizeof block, file))
        text.append(block, size);
    // fread returns 0 both at the end and on an error; ferror tells them apart.
    const bool isWhole = !std::ferror(file);
    std::fclose(file);
    if (!isWhole) return std::nullopt;
    return text;
}

bool WriteFileAside(const std::string& path, std::string_view text) {
    const std::string aside = path + ".new";
    std::FILE* file = std::fopen(aside.c_str(), "wb");
    // The player may delete the folder while the game runs.
    if (!file && errno == ENOENT && MakeFolder(std::filesystem::path(path).parent_path()))
        file = std::fopen(aside.c_str(), "wb");
    if (!file) return false;
    bool isWritten = std::fwrite(text.data(), 1, text.size(), file) == text.size();
    // The bytes must reach the disk before the rename, or a power cut could leave the new name on
    // an empty file.
    isWritten = std::fflush(file) == 0 && fsync(fileno(file)) == 0 && isWritten;
    isWritten = std::fclose(file) == 0 && isWritten;
    if (isWritten && std::rename(aside.c_str(), path.c_str()) == 0) return true;
    // remove may change errno, and IsDiskFull needs the reason of the failure.
    const int reason = errno;
    std::remove(aside.c_str());
    errno = reason;
    return false;
}

bool IsDiskFull() {
    if (errno == ENOSPC || errno == EDQUOT) return true;
    // The file's folder may be what has found no room, and then the file fails for want of a folder.
    std::error_code error;
    // When space itself fails it reports the greatest number, not 0, so the answer is then false.
    return std::filesystem::space(persistentFolder, error).available == 0;
}

std::string LowByteFirst(uint64_t number, size_t size) {
    std::string bytes;
    // LowByteFirst(258, 4) gives the bytes 2, 1, 0, 0; what doesn't fit into `size` is dropped.
    for (; bytes.size() < size; number >>= 8)
        bytes += static_cast<char>(number);
    return bytes;
}

bool IsFile(const std::string& path) {
    std::error_code error;
    return std::filesystem::is_regular_file(path, error);
}

bool IsFolder(const std::string& path) {
    std::error_code error;
    return std::filesystem::is_directory(path, error);
}

bool MakeFolder(const std::string& path) {
    std::error_code error;
    std::filesystem::create_directories(path, error);
    return IsFolder(path);
}

bool DeleteFile(const std::string& path) {
    return unlink(path.c_str()) == 0 || errno == ENOENT;
}

bool DeleteTree(const std::string& path) {
    std::error_code error;
    std::filesystem::remove_all(path, error);
    return !error;
}

bool MoveFileOver(const std::string& from, const std::string& to) {
    return std::rename(from.c_str(), to.c_str()) == 0;
}

std::optional<std::vector<std::string>> ListFiles(const std::string& folder, std::string_view pattern) {
    std::string escaped;  // fnmatch would give these signs a meaning too
    // a[1]* becomes a\[1]*, so the bracket stands for itself.
    for (const char sign : pattern)
        escaped.append(sign == '[' || sign == '\\' ? 1 : 0, '\\').push_back(sign);

    std::vector<std::string> names;
    std::error_code error;
    for (std::filesystem::directory_iterator entry(folder, error), end; !error && entry != end;
         entry.increment(error)) {
        const std::string name = entry->path().filename();
        if (fnmatch(escaped.c_str(), name.c_str(), 0) == 0 && IsFile(entry->path())) names.push_back(name);
    }
    // An error also ends the loop, and a list cut short must not pass for a whole one.
    if (error) return std::nullopt;
    std::ranges::sort(names);
    return names;
}

// Where the file can't be made or the disk has no locks, nobody is kept out.
bool ClaimFolder(const std::string& folder) {
    // The descriptor stays open after success, since closing it would release the lock. O_CLOEXEC
    // keeps it from programs that this process starts, which could otherwise prolong the claim.
    const int file = open((folder + "/in_use").c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0666);
    if (file == -1 || flock(file, LOCK_EX | LOCK_NB) == 0) return true;
    const bool isTaken = errno == EWOULDBLOCK;
    close(file);
    return !isTaken;
}

const std::string& PersistentFolder() {
    return persistentFolder;
}

void SetPersistentFolder(std::string path) {
    persistentFolder = std::move(path);
}

const std::string& ApplicationDataPath() {
    return applicationDataPath;
}

void SetApplicationDataPath(std::string path) {
    applicationDataPath = std::move(path);
}

}  // namespace VoBase
