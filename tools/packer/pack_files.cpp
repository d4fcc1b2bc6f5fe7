// pack_files BUNDLE NAME=FILE...
// Packs files as they are. It needs no engine, so the builds of the logic alone get their tables from it too.

#include <cstdio>
#include <filesystem>
#include <string>

#include "platform/bundle.h"
#include "platform/files.h"

using namespace VoBase;

int main(int argc, char** argv) {
    const auto fail = [](const char* what) {
        std::perror(what);
        return 1;
    };
    if (argc < 2) return 2;
    Bundle::Contents contents;
    for (int index = 2; index < argc; ++index) {
        const std::string argument = argv[index];
        const size_t sign = argument.find('=');
        const std::optional<std::string> bytes = ReadWholeFile(argument.substr(sign + 1));
        if (!bytes) return fail(argv[index]);
        contents[argument.substr(0, sign)] = *bytes;
    }
    MakeFolder(std::filesystem::path(argv[1]).parent_path());
    return WriteFileAside(argv[1], Bundle::Pack(contents)) ? 0 : fail(argv[1]);
}
