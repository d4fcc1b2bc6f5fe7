#include "base/paths.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <iterator>

#include "base/convert.h"

namespace VoBase {
namespace {

bool HasControlCharacter(std::string_view text) {
    return std::any_of(text.begin(), text.end(), [](unsigned char c) { return c < 0x20 || c == 0x7f; });
}

}  // namespace

bool IsPlainFileName(std::string_view name) {
    return !name.empty() && name != "." && name != ".." && name.find_first_of("/\\") == name.npos &&
           !HasControlCharacter(name);
}

std::optional<std::string> JoinInside(std::string_view root, std::string_view relative) {
    bool isInside = !relative.starts_with('/') && relative.find('\\') == relative.npos &&
                    !HasControlCharacter(relative) &&
                    ForEachPart(relative, '/', [](std::string_view part) { return part != ".."; });
    if (!isInside) return std::nullopt;
    std::string path(root);
    if (!path.empty() && path.back() != '/') path += '/';
    return path += relative;
}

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
