#include "base/local_files.h"

#include <exception>
#include <filesystem>
#include <regex>

#include "base/log.h"
#include "base/paths.h"
#include "base/text/convert.h"
#include "platform/files.h"

namespace VoBase {

namespace {

std::unique_ptr<KyFileManager> instance;

}  // namespace

KyFileManager& KyFileManager::Instance() {
    if (!instance) instance = std::make_unique<KyFileManager>();
    return *instance;
}

void KyFileManager::Release() {
    instance.reset();
}

KyFileManager::~KyFileManager() {
    if (!m_writer.joinable()) return;
    {
        std::lock_guard lock(m_guard);
        m_isStopping = true;
    }
    m_changed.notify_all();
    m_writer.join();
}

void KyFileManager::Init() {
    m_KyFileRootPath = Format("{0}/", PersistentFolder());
    ClearOldVersionFile(KyFileType::Chat);
    ClearOldVersionFile(KyFileType::Buddy);
    ClearOldVersionFile(KyFileType::CombatRecord);
    ClearOldVersionFile(KyFileType::CombatVideo);
}

void KyFileManager::ClearOldVersionFile(const KyFileType& type) {
    std::error_code error;
    std::vector<std::filesystem::path> outdated;
    for (const auto& entry : std::filesystem::directory_iterator(m_KyFileRootPath, error)) {
        if (!entry.is_regular_file(error) || entry.path().extension() != Format(".{0}", type.name)) continue;
        const std::string fileName = entry.path().filename().string();
        uint32_t userID;
        std::string fileMark;
        uint16_t nVersion;
        if (!AnalysisFileName(fileName, userID, fileMark, nVersion))
            TRACE::LogError("因为文件名字不匹配!文件名:{0}", fileName);
        else if (nVersion != type.nVersion)
            TRACE::LogError("因为版本不匹配删除文件!老版本号:{0},新版本号:{1},文件名:{2}", nVersion, type.nVersion,
                            fileName);
        else
            continue;
        outdated.push_back(entry.path());
    }
    for (const auto& path : outdated)
        std::filesystem::remove(path, error);
}

bool KyFileManager::AnalysisFileName(const std::string& fileName, uint32_t& userID, std::string& fileMark,
                                     uint16_t& nVersion) {
    userID = 0;
    fileMark.clear();
    nVersion = 0;
    static const std::regex pattern("(\\d+)_(\\d+)_(.*)\\.");
    std::smatch match;
    if (!std::regex_search(fileName, match, pattern)) return false;
    try {
        userID = ExpectNumber<uint32_t>(match.str(1));
        nVersion = ExpectNumber<uint16_t>(match.str(2));
    } catch (const CellError& error) {
        TRACE::LogError("KyFileManager AnalysisFileName Error ! FileName:{0},\nException:{1}", fileName, error.what());
        return false;
    }
    fileMark = match.str(3);
    return true;
}

std::string KyFileManager::BuildFileName(const KyFileType& fileType, uint32_t userID, std::string_view fileMark) {
    return Format("{0}_{1}_{2}.{3}", userID, fileType.nVersion, fileMark, fileType.name);
}

std::string KyFileManager::PathOf(const KyFileType& type, std::string_view fileMark) const {
    if (m_KyFileRootPath.empty() || !(fileMark.empty() || IsPlainFileName(fileMark))) {
        TRACE::LogError("KyFileManager: no {0} file for the mark {1}", type.name, fileMark);
        return {};
    }
    return m_KyFileRootPath + BuildFileName(type, UserID(), fileMark);
}

void KyFileManager::WriteFile(std::shared_ptr<IKyFileOP> fileOP, const KyFileType& fileType,
                              std::string_view fileMark) {
    Enqueue({PathOf(fileType, fileMark), std::move(fileOP)});
}

void KyFileManager::WriteFile(std::string fileContent, const KyFileType& fileType, std::string_view fileMark) {
    Enqueue({PathOf(fileType, fileMark), std::make_shared<KyFileStringOP>(std::move(fileContent))});
    std::unique_lock lock(m_guard);
    m_changed.wait(lock, [this, ticket = m_queued] { return m_written >= ticket; });
}

void KyFileManager::Enqueue(Job job) {
    if (job.path.empty()) return;
    {
        std::lock_guard lock(m_guard);
        m_jobs.push_back(std::move(job));
        ++m_queued;
    }
    if (!m_writer.joinable()) m_writer = std::thread(&KyFileManager::Work, this);
    m_changed.notify_all();
}

void KyFileManager::Work() {
    std::unique_lock lock(m_guard);
    while (true) {
        m_changed.wait(lock, [this] { return !m_jobs.empty() || m_isStopping; });
        if (m_jobs.empty()) return;
        Job job = std::move(m_jobs.front());
        m_jobs.pop_front();
        lock.unlock();
        try {
            if (!WriteFileAside(job.path, job.content->GetFileContent()))
                TRACE::LogError("多线程写入错误!E :{0}", job.path);
        } catch (const std::exception& e) {
            TRACE::LogError("多线程写入错误!E :{0}", e.what());
        }
        lock.lock();
        ++m_written;
        m_changed.notify_all();
    }
}

std::optional<std::string> KyFileManager::LoadFile(const KyFileType& fileType, std::string_view fileMark) const {
    return ReadWholeFile(PathOf(fileType, fileMark));
}

std::optional<std::string> KyFileManager::LoadFile(std::string_view fileName) const {
    if (m_KyFileRootPath.empty() || !IsPlainFileName(fileName)) return std::nullopt;
    return ReadWholeFile(m_KyFileRootPath + std::string(fileName));
}

bool KyFileManager::FileExists(const KyFileType& type, std::string_view fileMark) const {
    std::error_code error;
    return std::filesystem::is_regular_file(PathOf(type, fileMark), error);
}

}  // namespace VoBase
