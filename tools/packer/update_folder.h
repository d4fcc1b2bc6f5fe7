#pragma once

#include <string>

namespace VoApp {

// Gives the bundles below `packagedFolder` a version: it writes their version file into "ddab/version.ab" there, and
// makes `updateFolder` what an update server hands out for them, "version.xml" and copies of the bundles. Throws a
// std::exception for a wrong version, for two bundles of one name, and for a file that can't be read or written.
void PackVersion(const std::string& version, const std::string& packagedFolder, const std::string& updateFolder);

}  // namespace VoApp
