#include "platform/files.h"

#include <unistd.h>

#include <cstdio>
#include <utility>

namespace VoBase {

namespace {

std::string persistentFolder = ".";

}  // namespace

std::optional<std::string> ReadWholeFile(const std::string& path) {
    std::FILE* file = std::fopen(path.c_str(), "rb");
    if (!file) return std::nullopt;
    std::string text;
    char block[16384];
    while (const size_t size = std::fread(block, 1, sizeof block, file))
        text.append(block, size);
    const bool isWhole = !std::ferror(file);
    std::fclose(file);
    if (!isWhole) return std::nullopt;
    return text;
}

bool WriteFileAside(const std::string& path, std::string_view text) {
    const std::string aside = path + ".new";
    std::FILE* file = std::fopen(aside.c_str(), "wb");
    if (!file) return false;
    bool isWritten = std::fwrite(text.data(), 1, text.size(), file) == text.size();
    isWritten = std::fflush(file) == 0 && fsync(fileno(file)) == 0 && isWritten;
    isWritten = std::fclose(file) == 0 && isWritten;
    if (isWritten && std::rename(aside.c_str(), path.c_str()) == 0) return true;
    std::remove(aside.c_str());
    return false;
}

const std::string& PersistentFolder() {
    return persistentFolder;
}

void SetPersistentFolder(std::string path) {
    persistentFolder = std::move(path);
}

}  // namespace VoBase
