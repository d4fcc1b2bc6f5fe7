#include "platform/bundle.h"

#include <physfs.h>
#include <sys/stat.h>

#include <algorithm>
#include <array>
#include <fstream>
#include <mutex>

#include "platform/files.h"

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

constexpr int64_t bundledFileLimit = 32 << 20;
constexpr int64_t bundleSizeLimit = 256 << 20;
constexpr int bundleDepthLimit = 16;
constexpr size_t zipListLimit = 512 << 10;  // some thousand files

// Reads the end of an archive, where it lists its files. The library takes gigabytes for a list of long paths, and some
// symbolic links hang it, so it only gets archives without those, and without a comment or the 64-bit form, which could
// hide another list.
bool IsPlainArchive(const std::string& path) {
    constexpr size_t endSize = 22;
    constexpr size_t entrySize = 46;
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    std::string tail(static_cast<size_t>(std::clamp<std::streamoff>(file.tellg(), 0, zipListLimit)), 0);
    const auto size = static_cast<std::streamoff>(tail.size());
    if (tail.size() < endSize || !file.seekg(-size, std::ios::end).read(tail.data(), size)) return false;
    const auto numberAt = [&](size_t at) { return size_t{uint8_t(tail[at])} | size_t{uint8_t(tail[at + 1])} << 8; };

    const size_t end = tail.size() - endSize;
    const size_t listSize = numberAt(end + 12) | numberAt(end + 14) << 16;
    if (tail.rfind("PK\5\6") != end || listSize > end) return false;
    if (end >= 20 && tail.compare(end - 20, 4, "PK\6\7") == 0) return false;
    size_t entry = end - listSize;
    for (; entry + entrySize <= end;
         entry += entrySize + numberAt(entry + 28) + numberAt(entry + 30) + numberAt(entry + 32))
        if (numberAt(entry + 28) > 255 || S_ISLNK(numberAt(entry + 40))) return false;
    return entry == end;
}

// Bundles are zip archives, so the library's readers of other formats never get to see a download.
bool StartArchiveLibrary() {
    if (PHYSFS_isInit()) return true;
    if (!PHYSFS_init(nullptr)) return false;
    std::vector<std::string> formats;
    for (const PHYSFS_ArchiveInfo** format = PHYSFS_supportedArchiveTypes(); *format; ++format)
        formats.emplace_back((*format)->extension);
    for (const std::string& format : formats)
        if (format != "ZIP") PHYSFS_deregisterArchiver(format.c_str());
    return true;
}

uint32_t ZipChecksum(std::string_view bytes) {
    static constexpr auto table = [] {
        std::array<uint32_t, 256> sums{};
        for (uint32_t byte = 0; byte < sums.size(); ++byte) {
            sums[byte] = byte;
            for (int bit = 0; bit < 8; ++bit)
                sums[byte] = sums[byte] >> 1 ^ (sums[byte] & 1 ? 0xedb88320 : 0);
        }
        return sums;
    }();
    uint32_t sum = ~0u;
    for (const unsigned char byte : bytes)
        sum = sum >> 8 ^ table[(sum ^ byte) & 0xff];
    return ~sum;
}

}  // namespace

std::unique_ptr<Bundle> Bundle::Open(const std::string& path) {
    std::unique_ptr<Bundle> bundle;  // outlasts the lock, which its destructor takes too
    const std::lock_guard lock(guard);
    if (!StartArchiveLibrary()) return nullptr;
    auto mount = mounts.find(path);
    if (mount == mounts.end()) {
        if (!IsFolder(path) && !IsPlainArchive(path)) return nullptr;
        std::string point = "/" + std::to_string(++mountCount);
        if (!PHYSFS_mount(path.c_str(), point.c_str(), 1)) return nullptr;
        mount = mounts.emplace(path, Mount{point}).first;
    }
    ++mount->second.users;
    bundle.reset(new Bundle(path));
    if (!bundle->Index(mount->second.point, 0)) return nullptr;
    std::ranges::sort(bundle->m_paths);
    return bundle;
}

// A zip archive whose files are not compressed and all dated 1 January 1980.
std::string Bundle::Pack(const Contents& contents) {
    std::string files;
    std::string directory;
    for (const auto& [path, bytes] : contents) {
        const std::string facts = LowByteFirst(10, 2) + LowByteFirst(0, 6) + LowByteFirst(0x21, 2) +
                                  LowByteFirst(ZipChecksum(bytes), 4) + LowByteFirst(bytes.size(), 4) +
                                  LowByteFirst(bytes.size(), 4) + LowByteFirst(path.size(), 2) + LowByteFirst(0, 2);
        directory += "PK\1\2" + LowByteFirst(10, 2) + facts + std::string(10, 0) + LowByteFirst(files.size(), 4) + path;
        files += "PK\3\4" + facts + path + bytes;
    }
    const std::string count = LowByteFirst(contents.size(), 2);
    return files + directory + "PK\5\6" + LowByteFirst(0, 4) + count + count + LowByteFirst(directory.size(), 4) +
           LowByteFirst(files.size(), 4) + LowByteFirst(0, 2);
}

Bundle::~Bundle() {
    std::lock_guard lock(guard);
    auto mount = mounts.find(m_path);
    if (--mount->second.users > 0) return;
    PHYSFS_unmount(m_path.c_str());
    mounts.erase(mount);
}

bool Bundle::Index(const std::string& folder, int depth) {
    char** names = depth <= bundleDepthLimit ? PHYSFS_enumerateFiles(folder.c_str()) : nullptr;
    bool isSound = names != nullptr;
    for (char** name = names; isSound && *name; ++name) {
        const std::string file = *name;
        const std::string path = folder + "/" + file;
        PHYSFS_Stat stat;
        // An empty name would lead to the same folder again.
        if (file.empty() || !PHYSFS_stat(path.c_str(), &stat)) continue;
        if (stat.filetype == PHYSFS_FILETYPE_DIRECTORY) {
            isSound = Index(path, depth + 1);
        } else {
            isSound =
                stat.filesize >= 0 && stat.filesize <= bundledFileLimit && (m_size += stat.filesize) <= bundleSizeLimit;
            m_files.insert_or_assign(m_paths.emplace_back(path.substr(path.find('/', 1) + 1)), path);
            m_files.emplace(file, path);
            m_files.emplace(file.substr(0, file.rfind('.')), path);
        }
    }
    PHYSFS_freeList(static_cast<void*>(names));
    return isSound;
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
