#include "platform/bundle.h"

#include <physfs.h>

#include <mutex>

namespace VoBase {

namespace {

// The library mounts a path only once, so bundles opened from the same path share its mount.
struct Mount {
    std::string point;
    int users = 0;
};

std::mutex guard;
std::map<std::string, Mount> mounts;
int mountCount = 0;

}  // namespace

std::unique_ptr<Bundle> Bundle::Open(const std::string& path) {
    std::unique_lock lock(guard);
    if (!PHYSFS_isInit() && !PHYSFS_init(nullptr)) return nullptr;
    auto mount = mounts.find(path);
    if (mount == mounts.end()) {
        std::string point = "/" + std::to_string(++mountCount);
        if (!PHYSFS_mount(path.c_str(), point.c_str(), 1)) return nullptr;
        mount = mounts.emplace(path, Mount{point}).first;
    }
    ++mount->second.users;
    std::unique_ptr<Bundle> bundle(new Bundle(path));
    bundle->Index(mount->second.point);
    return bundle;
}

Bundle::~Bundle() {
    std::lock_guard lock(guard);
    auto mount = mounts.find(m_path);
    if (--mount->second.users > 0) return;
    PHYSFS_unmount(m_path.c_str());
    mounts.erase(mount);
}

void Bundle::Index(const std::string& folder) {
    char** names = PHYSFS_enumerateFiles(folder.c_str());
    for (char** name = names; name && *name; ++name) {
        const std::string file = *name;
        const std::string path = folder + "/" + file;
        PHYSFS_Stat stat;
        if (!PHYSFS_stat(path.c_str(), &stat)) continue;
        if (stat.filetype == PHYSFS_FILETYPE_DIRECTORY) {
            Index(path);
        } else {
            m_files.insert_or_assign(path.substr(path.find('/', 1) + 1), path);
            m_files.emplace(file, path);
            m_files.emplace(file.substr(0, file.rfind('.')), path);
        }
    }
    PHYSFS_freeList(static_cast<void*>(names));
}

std::optional<std::string> Bundle::ReadText(std::string_view asset) const {
    auto found = m_files.find(asset);
    if (found == m_files.end()) return std::nullopt;
    PHYSFS_File* file = PHYSFS_openRead(found->second.c_str());
    if (!file) return std::nullopt;
    // A broken archive may claim any length, so the text is read in pieces and no memory is reserved for that length.
    std::string text;
    char block[16384];
    for (PHYSFS_sint64 size; (size = PHYSFS_readBytes(file, block, sizeof block)) > 0;)
        text.append(block, size);
    const bool isWhole = PHYSFS_fileLength(file) == static_cast<PHYSFS_sint64>(text.size());
    PHYSFS_close(file);
    if (!isWhole) return std::nullopt;
    return text;
}

}  // namespace VoBase
