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

    // Closes the log and hands back all that was written.
    std::string Text() {
        VoBase::TRACE::Release();
        return VoBase::ReadWholeFile(folder.path + "/log.html").value_or("");
    }

    TempFolder folder;
};
