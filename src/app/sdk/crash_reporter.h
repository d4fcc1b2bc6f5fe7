#pragma once

#include <string>

namespace VoApp {

// Configures and starts Providers::mCrashReporter, if there is one. Its application id comes from the client's table.
// A failure is logged, and the client goes on without reports.
void StartCrashReporter(const std::string& version);

}  // namespace VoApp
