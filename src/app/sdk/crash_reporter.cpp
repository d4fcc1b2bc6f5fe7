#include "app/sdk/crash_reporter.h"

#include "app/sdk/providers.h"
#include "base/guarded_call.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"

namespace VoApp {

void StartCrashReporter(const std::string& version) {
    ICrashReporter* reporter = Providers::mCrashReporter;
    if (!reporter) return;
    VoBase::GuardedCall("CrashReporter", "Start", [&] {
        reporter->SetDebugMode(false);
        reporter->SetDefaults("", version, "", 0);
        reporter->Start(VoScheme::Scp<VoScheme::SchemeClient>().mScpSDK.szCrashAndroidID);
        reporter->ReportExceptions();
    });
}

}  // namespace VoApp
