#include "platform/files.h"

#include <unistd.h>

#include <cstdio>
#include <fstream>
#include <iterator>

namespace VoBase {

std::optional<std::string> ReadWholeFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    if (!file) return std::nullopt;
    std::string text(std::istreambuf_iterator<char>(file), {});
    if (file.bad()) return std::nullopt;
    return text;
}

bool WriteFileAside(const std::string& path, std::string_view text) {
    std::string aside = path + ".new";
    std::FILE* file = std::fopen(aside.c_str(), "wb");
    if (!file) return false;
    bool isWritten = std::fwrite(text.data(), 1, text.size(), file) == text.size();
    isWritten = std::fflush(file) == 0 && fsync(fileno(file)) == 0 && isWritten;
    isWritten = std::fclose(file) == 0 && isWritten;
    if (isWritten && std::rename(aside.c_str(), path.c_str()) == 0) return true;
    std::remove(aside.c_str());
    return false;
}

}  // namespace VoBase
