#pragma once

#include <string>
#include <string_view>

#include "base/text/format.h"

namespace VoBase {

enum class VoLogType : int { Normal = 0, Warning = 1, Info = 2, Error = 3, Max };

// The client's log, for any thread. Before Init and after Release every line is dropped. Of one that repeats, only the
// first hundred in a row are written. A text without arguments is written as it stands.
class TRACE {
public:
    static bool Init(const std::string& path);
    static void Release();
    static std::string GetLogText();  // the file's HTML, where a message has "&lt;" for "<" and "&amp;" for "&"
    static size_t ErrorCount();       // of the errors that this run has logged

    template <class... Args>
    static void Log(std::string_view pattern, const Args&... args) {
        Push(VoLogType::Normal, pattern, args...);
    }
    template <class... Args>
    static void LogWarning(std::string_view pattern, const Args&... args) {
        Push(VoLogType::Warning, pattern, args...);
    }
    template <class... Args>
    static void LogInfo(std::string_view pattern, const Args&... args) {
        Push(VoLogType::Info, pattern, args...);
    }
    template <class... Args>
    static void LogError(std::string_view pattern, const Args&... args) {
        Push(VoLogType::Error, pattern, args...);
    }

private:
    template <class... Args>
    static void Push(VoLogType type, std::string_view pattern, const Args&... args) {
        if (IsOpen()) PushText(type, Format(pattern, args...));
    }

    static bool IsOpen();
    static void PushText(VoLogType type, std::string text);
};

}  // namespace VoBase
