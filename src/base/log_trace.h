#pragma once

#include <atomic>
#include <condition_variable>
#include <memory>
#include <mutex>
#include <string>
#include <thread>

#include "base/log.h"
#include "base/queue.h"

namespace VoBase {

enum class LogTraceType : int { Base = -1, Screen = 0, File = 1, Max = 2 };

struct SLogTraceNode {
    VoLogType type = VoLogType::Normal;
    std::string msg;
    std::string date;
};

class LogTrace {
public:
    virtual ~LogTrace() = default;
    virtual LogTraceType Type() const { return LogTraceType::Base; }
    virtual bool Init(const std::string& /*path*/) { return true; }
    virtual void AddLog(SLogTraceNode&& /*node*/) {}
    virtual void OnGUI() {}
    virtual void Release() {}
    virtual std::string ReadLogFile() { return {}; }
};

// Writes "log.html" on a thread of its own, so that whoever logs never waits for storage.
class LogFileTrace : public LogTrace {
public:
    ~LogFileTrace() override { Release(); }
    LogTraceType Type() const override { return LogTraceType::File; }
    bool Init(const std::string& path) override;
    void AddLog(SLogTraceNode&& node) override;
    // Returns once every line and the footer are written.
    void Release() override;
    std::string ReadLogFile() override;

private:
    void Write();
    void Wake();

    std::string m_szFilePath;
    NoneLockQueue<SLogTraceNode> m_LogList;
    std::atomic<bool> m_bThreadContinue = true;
    std::mutex m_ResetGuard;
    std::condition_variable m_ResetEvent;
    bool m_bSignalled = true;
    std::thread m_LogThread;
};

// Stamps each line with the local time and hands it to the open trace.
class VoLog {
public:
    bool Init(const std::string& path);
    bool OpenTrace(LogTraceType type, const std::string& path);
    void Push(VoLogType type, std::string msg);
    void Close();
    void Release() { Close(); }
    void OnGUI();
    std::string GetCurTraceText();

private:
    std::mutex m_guard;
    std::shared_ptr<LogTrace> m_CurTrace;
};

}  // namespace VoBase
