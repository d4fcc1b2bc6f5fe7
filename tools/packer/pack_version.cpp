// pack_version VERSION_FILE PACKAGED UPDATE
// Gives the bundles below PACKAGED the version that VERSION_FILE holds, and puts what an update server hands out for
// them into UPDATE.

#include <cstdio>
#include <fstream>
#include <stdexcept>

#include "packer/update_folder.h"

int main(int argc, char** argv) try {
    if (argc != 4) throw std::runtime_error("usage: pack_version VERSION_FILE PACKAGED UPDATE");
    std::string version;
    std::ifstream(argv[1]) >> version;
    VoApp::PackVersion(version, argv[2], argv[3]);
    return 0;
} catch (const std::exception& error) {
    std::fprintf(stderr, "error: %s\n", error.what());
    return 1;
}
