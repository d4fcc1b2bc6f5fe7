/*
 * Builds the paths of both bundle folders in Init, and works out from them where a bundle lies,
 * whether it is in place and what has to be moved. NotInstalled holds the live folder against a
 * list and Install moves just what it returns, so after an interruption a new call does only the
 * rest. InstallVersionFile has to come before Install, because it also creates the live folder.
 * Until Init the paths are empty.
 */
#include "app/version/folders.h"

#include <ranges>

#include "base/log.h"
#include "media/resource/path_finder.h"
#include "platform/files.h"

namespace VoApp {

using namespace VoBase;

namespace {

// "ddab/ui" becomes "/ui". Only this part is exchanged, because the persistent folder's own path may hold "ddab" too.
std::string BelowBundleRoot(const std::string& path) {
    // The path needs a slash: without one, find gives npos and substr throws std::out_of_range.
    return path.substr(path.find('/'));
}

}  // namespace

void VersionPath::Init() {
    const auto& finder = VoMedia::VoResPathFinder::Instance();
    const std::string persistent = finder.GetPathPrefix(VoScheme::VoResPathType::Persistent);
    mDDABPaths[rootSlot] = persistent + "ddab";
    mDDLBPaths[rootSlot] = persistent + "ddlb";
    for (size_t slot = 0; slot < rootSlot; ++slot) {
        const std::string below = BelowBundleRoot(G::GET_RES_PATH_EXTEND(static_cast<KyResType>(slot)));
        mDDABPaths[slot] = mDDABPaths[rootSlot] + below;
        mDDLBPaths[slot] = mDDLBPaths[rootSlot] + below;
    }
    mPackVersion = Format("{0}ddab/{1}", finder.GetPathPrefix(VoScheme::VoResPathType::Streaming), VER_AB);
    mDownloadVersion = Format("{0}ddab/{1}", persistent, VER_XML);
    mTempVersion = Format("{0}ddlb/{1}", persistent, VER_XML);
}

std::string VersionPath::PathOf(const SScpVersion& entry, BundleFolder folder) const {
    // With the relative path "ddab/ui/a" and the staging folder this gives the persistent folder
    // followed by "ddlb/ui/a".
    return SlotsOf(folder)[rootSlot] + BelowBundleRoot(entry.RelativePath());
}

void VersionPath::CreateDirectory(BundleFolder folder) const {
    // The root comes first. A file or a broken link in a folder's place would keep out every update.
    for (const std::string& path : SlotsOf(folder) | std::views::reverse) {
        if (IsFolder(path) || (DeleteFile(path) && MakeFolder(path))) continue;
        TRACE::LogError("VersionPath::CreateDirectory {0} can't be made", path);
        // The failure is only logged, so a caller learns of it when its write or move into the
        // folder fails.
        return;
    }
}

bool VersionPath::DeleteDirectory(BundleFolder folder) const {
    const std::string& path = SlotsOf(folder)[rootSlot];
    const bool isDeleted = DeleteTree(path);
    if (!isDeleted) TRACE::LogError("VersionPath::DeleteDirectory {0} can't be deleted", path);
    return isDeleted;
}

std::vector<SABPath> VersionPath::ScanDirectory(BundleFolder folder, const VersionScheme& list) const {
    std::vector<SABPath> found;
    for (const SScpVersion& entry : list.mDataList)
        if (std::string path = PathOf(entry, folder); IsFile(path)) found.push_back({entry.szName, std::move(path)});
    return found;
}

std::vector<SScpVersion> VersionPath::NotInstalled(const VersionScheme& list, const VersionScheme& packaged) const {
    std::vector<SScpVersion> wrong;
    for (const SScpVersion& entry : list.mDataList) {
        const std::string path = PathOf(entry, BundleFolder::Live);
        // A bundle whose live file matches is left out, and so is one without a live file that
        // equals the packaged one. An outdated live file is returned even if the packaged one
        // matches.
        if (IsFile(path) ? !list.CheckMD5(entry.szName, path) : packaged.IsDiff(entry)) wrong.push_back(entry);
    }
    return wrong;
}

bool VersionPath::Install(const VersionScheme& list, const VersionScheme& packaged) const {
    for (const SScpVersion& entry : NotInstalled(list, packaged)) {
        const std::string from = PathOf(entry, BundleFolder::Staging);
        const std::string to = PathOf(entry, BundleFolder::Live);
        TRACE::Log("Move AB, From:{0}, To{1}", from, to);
        // The digest is tested again just before the move. A failure stops here, but what has been
        // moved stays, and the next call skips it.
        if (!IsFile(from) || !list.CheckMD5(entry.szName, from) || !MoveFileOver(from, to)) return false;
    }
    return true;
}

bool VersionPath::InstallVersionFile() const {
    CreateDirectory(BundleFolder::Live);
    // Without a staged version file, a live one shows that an earlier call has moved it; with
    // neither the install fails.
    if (!IsFile(mTempVersion)) return IsFile(mDownloadVersion);
    TRACE::Log("Move XML, From:{0}, To{1}", mTempVersion, mDownloadVersion);
    return MoveFileOver(mTempVersion, mDownloadVersion);
}

}  // namespace VoApp
