#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

#include "base/log.h"
#include "platform/files.h"

// A temporary folder, which the destructor removes.
struct TempFolder {
    TempFolder() {
        path = (std::filesystem::temp_directory_path() / "client-XXXXXX").string();
        if (!mkdtemp(path.data()))
            throw std::filesystem::filesystem_error(path, std::error_code(errno, std::generic_category()));
    }
    TempFolder(const TempFolder&) = delete;
    TempFolder& operator=(const TempFolder&) = delete;
    ~TempFolder() { std::filesystem::remove_all(path); }

    std::string path;
};

// Opens the log for one test.
struct LogCapture {
    LogCapture() { VoBase::TRACE::Init(folder.path); }
    ~LogCapture() { VoBase::TRACE::Release(); }

    // Closes the log and hands back all that was written, with each message as it was logged.
    std::string Text() {
        const std::string html = Html();
        std::string text;
        for (size_t at = 0; at < html.size(); ++at) {
            const bool isLess = html.compare(at, 4, "&lt;") == 0;
            text += isLess ? '<' : html[at];
            if (isLess || html.compare(at, 5, "&amp;") == 0) at = html.find(';', at);
        }
        return text;
    }

    // Closes the log and hands back the file as it is.
    std::string Html() {
        VoBase::TRACE::Release();
        return VoBase::ReadWholeFile(folder.path + "/log.html").value_or("");
    }

    TempFolder folder;
};
