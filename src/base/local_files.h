#pragma once

#include <condition_variable>
#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <string_view>
#include <thread>

namespace VoBase {

// A kind of local file. Its name is also the file extension. Files of another version are deleted at start.
struct KyFileType {
    std::string_view name;
    uint16_t nVersion = 0;

    static const KyFileType Chat;
    static const KyFileType Buddy;
    static const KyFileType CombatRecord;
    static const KyFileType CombatVideo;
};

inline constexpr KyFileType KyFileType::Chat{"chat", 1};
inline constexpr KyFileType KyFileType::Buddy{"buddy", 1};
inline constexpr KyFileType KyFileType::CombatRecord{"combatrecord", 1};
inline constexpr KyFileType KyFileType::CombatVideo{"combatvideo", 1};

// Makes the text of a file; called on the writer thread.
class IKyFileOP {
public:
    virtual ~IKyFileOP() = default;
    virtual std::string GetFileContent() = 0;
};

class KyFileStringOP : public IKyFileOP {
public:
    explicit KyFileStringOP(std::string text) : content(std::move(text)) {}
    std::string GetFileContent() override { return content; }

    std::string content;
};

// Each user's small files (chat, friends, combat records) in the persistent folder. They are written one after another
// on a thread of their own, so that the game never waits for storage.
class KyFileManager {
public:
    static KyFileManager& Instance();
    // Finishes the writes under way.
    static void Release();
    ~KyFileManager();

    // Returns the id of the user whose files are read and written. The login sets this function.
    static inline std::function<uint32_t()> UserID = [] { return 0u; };

    void Init();
    void ClearOldVersionFile(const KyFileType& type);
    static bool AnalysisFileName(const std::string& fileName, uint32_t& userID, std::string& fileMark,
                                 uint16_t& nVersion);
    static std::string BuildFileName(const KyFileType& fileType, uint32_t userID, std::string_view fileMark);

    // fileMark tells the files of one kind apart. It may be any text that can be part of a file name.
    void WriteFile(std::shared_ptr<IKyFileOP> fileOP, const KyFileType& fileType, std::string_view fileMark);
    // Returns when the file is written.
    void WriteFile(std::string fileContent, const KyFileType& fileType, std::string_view fileMark);
    std::optional<std::string> LoadFile(const KyFileType& fileType, std::string_view fileMark) const;
    std::optional<std::string> LoadFile(std::string_view fileName) const;
    bool FileExists(const KyFileType& type, std::string_view fileMark) const;

private:
    struct Job {
        std::string path;
        std::shared_ptr<IKyFileOP> content;
    };

    std::string PathOf(const KyFileType& type, std::string_view fileMark) const;
    void Enqueue(Job job);
    void Work();

    std::string m_KyFileRootPath;

    std::mutex m_guard;
    std::condition_variable m_changed;
    std::deque<Job> m_jobs;  // in the order of their requests
    uint64_t m_queued = 0;
    uint64_t m_written = 0;
    bool m_isStopping = false;
    std::thread m_writer;
};

}  // namespace VoBase
