#include "app/sdk/analytics.h"

#include "app/sdk/providers.h"
#include "base/guarded_call.h"
#include "base/text/enum_name.h"

namespace VoApp {

using namespace VoBase;

namespace {

void ReportAnalyticsUser(const IAnalytics::User& user) {
    if (Providers::mAnalytics) GuardedCall("MobHelper", "ReportUser", [&] { Providers::mAnalytics->ReportUser(user); });
}

}  // namespace

MobHelper& MobHelper::Instance() {
    static MobHelper helper;
    return helper;
}

void MobHelper::Track(MobAnalyEnum type) {
    if (Providers::mAnalytics)
        GuardedCall("MobHelper", "Track", [&] { Providers::mAnalytics->ReportEvent(EnumName(type)); });
}

void MobHelper::Regist(const std::string& userId, const std::string& regType, const std::string& regChannel,
                       const std::string& userName) {
    ReportAnalyticsUser({userId, regType, regChannel, IAnalytics::Action::Registration, userName});
}

void MobHelper::Login(const std::string& userId, const std::string& loginType, const std::string& loginChannel,
                      const std::string& userName) {
    ReportAnalyticsUser({userId, loginType, loginChannel, IAnalytics::Action::Login, userName});
}

}  // namespace VoApp
