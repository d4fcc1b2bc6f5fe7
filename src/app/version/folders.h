#pragma once

// The two folders of downloaded bundles, below the persistent folder. Downloads gather in the staging folder "ddlb",
// and are moved to the live folder "ddab" when all have come: first the version file, then the bundles. So whenever the
// client is killed, the live version file tells which bundles have still to be moved. The game reads the live folder,
// which holds only the bundles that differ from the packaged ones. Both have the sub-folders of the packaged content.

#include <array>
#include <string>
#include <vector>

#include "app/version/version_scheme.h"
#include "base/resource_kinds.h"

namespace VoApp {

enum class BundleFolder : bool { Staging, Live };

struct SABPath {
    std::string name;
    std::string path;  // with the name
};

class VersionPath {
public:
    static constexpr const char* VER_AB = "version.ab";
    static constexpr const char* VER_XML = "version.xml";

    void Init();  // from the prefixes of VoResPathFinder

    std::string PathOf(const SScpVersion& entry, BundleFolder folder) const;

    // These two log a failure.
    void CreateDirectory(BundleFolder folder) const;
    bool DeleteDirectory(BundleFolder folder) const;
    // The bundles in the folder that the list names at that place. All other files are never used.
    std::vector<SABPath> ScanDirectory(BundleFolder folder, const VersionScheme& list) const;

    // The entries of the list for which the game would read something else: a live file with another digest or, where
    // there is no live file, a packaged one that differs.
    std::vector<SScpVersion> NotInstalled(const VersionScheme& list, const VersionScheme& packaged) const;
    bool InstallVersionFile() const;  // true also if that has been done before
    // Moves the staged bundles that are missing in the live folder. True if the list is then installed whole.
    bool Install(const VersionScheme& list, const VersionScheme& packaged) const;

    std::string mPackVersion;
    std::string mDownloadVersion;  // in the live folder
    std::string mTempVersion;      // in the staging folder

private:
    static constexpr size_t rootSlot = static_cast<size_t>(VoBase::KyResType::Max);
    using Slots = std::array<std::string, rootSlot + 1>;  // a sub-folder for each KyResType, then the folder itself

    const Slots& SlotsOf(BundleFolder folder) const { return folder == BundleFolder::Live ? mDDABPaths : mDDLBPaths; }

    Slots mDDABPaths;
    Slots mDDLBPaths;
};

}  // namespace VoApp
