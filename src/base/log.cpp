#include <cstdio>

#include "base/log_trace.h"
#include "platform/clock.h"
#include "platform/files.h"

namespace VoBase {
namespace {

std::atomic<VoLog*> openLog = nullptr;
std::atomic<size_t> errorCount = 0;

// A server that repeats a mistake, or a fault in every frame, would fill the disk with one line.
bool RepeatsTooOften(std::string& text) {
    constexpr size_t mostRepeats = 100;
    static std::atomic<size_t> lastText = 0;  // its hash
    static std::atomic<size_t> repeats = 0;
    const size_t hash = std::hash<std::string>{}(text);
    if (lastText.exchange(hash) != hash) repeats = 0;
    const size_t count = ++repeats;
    if (count == mostRepeats) text += " (and so on)";
    return count > mostRepeats;
}

void WriteText(std::FILE* file, std::string_view text) {
    std::fwrite(text.data(), 1, text.size(), file);
}

const char* ColourOf(VoLogType type) {
    switch (type) {
        case VoLogType::Normal:
            return "#0000FF";
        case VoLogType::Warning:
            return "#FF00FF";
        case VoLogType::Info:
            return "#007700";
        default:
            return "#FF0000";
    }
}

// A message may quote a server or a file. Its text must not become markup in the browser that shows the log.
std::string EscapedForHtml(std::string_view text) {
    std::string html;
    for (const char c : text) {
        if (c == '<')
            html += "&lt;";
        else if (c == '&')
            html += "&amp;";
        else
            html += c;
    }
    return html;
}

std::string TimeStamp() {
    const CivilTime now = Clock::Local();
    return fmt::format("{}-{} {:02}:{:02}:{:02}", now.month, now.day, now.hour, now.minute, now.second);
}

}  // namespace

bool LogFileTrace::Init(const std::string& path) {
    m_szFilePath = Format("{0}/log.html", path);
    std::fprintf(stderr, "%s\n", m_szFilePath.c_str());
    m_LogThread = std::thread(&LogFileTrace::Write, this);
    return true;
}

void LogFileTrace::AddLog(SLogTraceNode&& node) {
    m_LogList.Push(std::move(node));
    Wake();
}

void LogFileTrace::Wake() {
    std::lock_guard lock(m_ResetGuard);
    m_bSignalled = true;
    m_ResetEvent.notify_one();
}

void LogFileTrace::Release() {
    if (!m_LogThread.joinable()) return;
    m_bThreadContinue = false;
    Wake();
    m_LogThread.join();
}

std::string LogFileTrace::ReadLogFile() {
    auto text = ReadWholeFile(m_szFilePath);
    return text ? *text : "找不到当前 Debu.Log 文件  文件路径为 " + m_szFilePath;
}

void LogFileTrace::Write() {
    std::remove(m_szFilePath.c_str());
    std::FILE* file = std::fopen(m_szFilePath.c_str(), "wbx");
    if (file) {
        WriteText(file,
                  "<html><head><meta http-equiv=\"Content-Type\" content=\"text/html; charset=utf-8\" />"
                  "<title>Log</title></head><body>");
        std::fflush(file);
    } else {
        std::perror(m_szFilePath.c_str());
    }

    // The flag is read before the queue is emptied: what was pushed before the end is still written.
    for (bool isLast = false; !isLast;) {
        {
            std::unique_lock lock(m_ResetGuard);
            m_ResetEvent.wait(lock, [this] { return m_bSignalled; });
            m_bSignalled = false;
        }
        isLast = !m_bThreadContinue;
        SLogTraceNode node;
        while (m_LogList.Pop(node)) {
            if (!file) continue;
            WriteText(file,
                      fmt::format("<div style=\"color:{}\"><span style=\"color:#007700\">[{}]&nbsp;</span>{}</div>",
                                  ColourOf(node.type), node.date, EscapedForHtml(node.msg)));
        }
        if (file) std::fflush(file);
    }

    if (file) {
        WriteText(file, "</body></html>");
        std::fclose(file);
    }
    std::fprintf(stderr, "File Log Quit\n");
}

bool VoLog::Init(const std::string& path) {
    return OpenTrace(path.empty() ? LogTraceType::Screen : LogTraceType::File, path);
}

bool VoLog::OpenTrace(LogTraceType /*type*/, const std::string& path) {
    std::lock_guard lock(m_guard);
    if (m_CurTrace) return true;
    m_CurTrace = std::make_shared<LogFileTrace>();
    return m_CurTrace->Init(path);
}

void VoLog::Push(VoLogType type, std::string msg) {
    std::lock_guard lock(m_guard);
    if (m_CurTrace) m_CurTrace->AddLog({type, std::move(msg), TimeStamp()});
}

void VoLog::Close() {
    std::shared_ptr<LogTrace> trace;
    {
        std::lock_guard lock(m_guard);
        trace.swap(m_CurTrace);
    }
    if (trace) trace->Release();
}

void VoLog::OnGUI() {
    std::lock_guard lock(m_guard);
    if (m_CurTrace) m_CurTrace->OnGUI();
}

std::string VoLog::GetCurTraceText() {
    std::shared_ptr<LogTrace> trace;
    {
        std::lock_guard lock(m_guard);
        trace = m_CurTrace;
    }
    return trace ? trace->ReadLogFile() : "VoLog:GetCurTraceText() m_CurTrace==null";
}

bool TRACE::IsOpen() {
    return openLog != nullptr;
}

size_t TRACE::ErrorCount() {
    return errorCount;
}

void TRACE::PushText(VoLogType type, std::string text) {
    if (type == VoLogType::Error) ++errorCount;
    if (RepeatsTooOften(text)) return;
    if (VoLog* log = openLog) log->Push(type, std::move(text));
}

bool TRACE::Init(const std::string& path) {
    // Never destroyed, since a thread may still be about to push a line when the log closes.
    static VoLog& log = *new VoLog;
    VoLog* none = nullptr;
    return !openLog.compare_exchange_strong(none, &log) || log.Init(path);
}

void TRACE::Release() {
    if (VoLog* log = openLog.exchange(nullptr)) log->Release();
}

std::string TRACE::GetLogText() {
    VoLog* log = openLog;
    return log ? log->GetCurTraceText() : "TRACE:GetLogText() 获取日志文档出错 mLog==null";
}

}  // namespace VoBase
