#include "base/log.h"

#include <atomic>
#include <condition_variable>
#include <cstdio>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "platform/clock.h"
#include "platform/files.h"

namespace VoBase {
namespace {

std::atomic<size_t> errorCount = 0;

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

// Writes "log.html" on a thread of its own, so that whoever logs never waits for storage.
class LogFile {
public:
    // Never destroyed, since other threads may log until the program has ended.
    static LogFile& Instance() {
        static LogFile& log = *new LogFile;
        return log;
    }

    // Does nothing while a file is open.
    void Open(const std::string& folder) {
        const std::lock_guard turn(m_turn);
        if (m_isOpen) return;
        const std::string path = folder + "/log.html";
        std::fprintf(stderr, "%s\n", path.c_str());
        const std::lock_guard lock(m_mutex);
        m_path = path;
        m_repeats = 0;
        m_writer = std::thread(&LogFile::Write, this, path);
        m_isOpen = true;
    }
    // Returns once every line and the footer are written.
    void Close() {
        const std::lock_guard turn(m_turn);
        if (!m_isOpen) return;
        {
            const std::lock_guard lock(m_mutex);
            m_isOpen = false;
        }
        m_changed.notify_one();
        m_writer.join();
    }
    bool IsOpen() const { return m_isOpen; }

    void Push(VoLogType type, std::string text) {
        {
            const std::lock_guard lock(m_mutex);
            if (!m_isOpen || RepeatsTooOften(text)) return;
            m_lines.push_back({type, std::move(text), TimeStamp()});
        }
        m_changed.notify_one();
    }

    std::string Path() {
        const std::lock_guard lock(m_mutex);
        return m_path;
    }

private:
    struct Line {
        VoLogType type = VoLogType::Normal;
        std::string text;
        std::string time;
    };

    // A server that repeats a mistake, or a fault in every frame, would fill the disk with one line.
    bool RepeatsTooOften(std::string& text) {
        constexpr size_t mostRepeats = 100;
        if (m_lastText != text) {
            m_lastText = text;
            m_repeats = 0;
        }
        if (++m_repeats == mostRepeats) text += " (and so on)";
        return m_repeats > mostRepeats;
    }

    void Write(const std::string& path) {
        std::remove(path.c_str());
        std::FILE* file = std::fopen(path.c_str(), "wbx");
        if (file) {
            WriteText(file,
                      "<html><head><meta http-equiv=\"Content-Type\" content=\"text/html; charset=utf-8\" />"
                      "<title>Log</title></head><body>");
            std::fflush(file);
        } else {
            std::perror(path.c_str());
        }

        for (bool isLast = false; !isLast;) {
            std::vector<Line> lines;
            {
                std::unique_lock lock(m_mutex);
                m_changed.wait(lock, [this] { return !m_lines.empty() || !m_isOpen; });
                lines.swap(m_lines);
                isLast = !m_isOpen;
            }
            if (!file) continue;
            for (const Line& line : lines)
                WriteText(file,
                          fmt::format("<div style=\"color:{}\"><span style=\"color:#007700\">[{}]&nbsp;</span>{}</div>",
                                      ColourOf(line.type), line.time, EscapedForHtml(line.text)));
            std::fflush(file);
        }

        if (file) {
            WriteText(file, "</body></html>");
            std::fclose(file);
        }
        std::fprintf(stderr, "File Log Quit\n");
    }

    std::mutex m_turn;  // held while the file is opened or closed
    std::thread m_writer;

    std::mutex m_mutex;  // never held while anything is written
    std::condition_variable m_changed;
    std::atomic<bool> m_isOpen = false;  // changes under m_mutex; IsOpen reads it without
    std::string m_path;
    std::vector<Line> m_lines;  // those that are still to be written
    std::string m_lastText;
    size_t m_repeats = 0;  // of m_lastText, in a row
};

}  // namespace

bool TRACE::Init(const std::string& path) {
    LogFile::Instance().Open(path);
    return true;
}

void TRACE::Release() {
    LogFile::Instance().Close();
}

std::string TRACE::GetLogText() {
    if (!IsOpen()) return "TRACE:GetLogText() 获取日志文档出错 mLog==null";
    const std::string path = LogFile::Instance().Path();
    const auto text = ReadWholeFile(path);
    return text ? *text : "找不到当前 Debu.Log 文件  文件路径为 " + path;
}

size_t TRACE::ErrorCount() {
    return errorCount;
}

bool TRACE::IsOpen() {
    return LogFile::Instance().IsOpen();
}

void TRACE::PushText(VoLogType type, std::string text) {
    if (type == VoLogType::Error) ++errorCount;
    LogFile::Instance().Push(type, std::move(text));
}

}  // namespace VoBase
