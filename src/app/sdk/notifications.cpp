/*
 * Works out when each row of the notification table is next due and asks the SDK's "push" module
 * to show it then. AddLocalNotifications takes the local time once, turns each row into a delay in
 * seconds, and passes it to AddLocalNotifcation, which makes a Unix time of it. The row's id, as
 * text, identifies the notification when it is replaced or deleted.
 */
#include "app/sdk/notifications.h"

#include <algorithm>
#include <chrono>
#include <optional>

#include "app/sdk/bridge.h"
#include "app/sdk/login_module.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "platform/clock.h"
#include "scheme/lobby/activities.h"
#include "scheme/manager.h"

namespace VoApp {

using namespace VoBase;
using VoScheme::SScpPushNotification;

namespace {

void CallPush(const char* function, const VantrixV4::Vantrix::Params& params = {}) {
    VantrixV4::Vantrix::getInstance().Invoke("push", function, params);
}

struct TimeOfWeek {
    static TimeOfWeek Now() {
        using namespace std::chrono;
        const CivilTime now = Clock::Local();
        // iso_encoding counts Monday as 1 and Sunday as 7, the scale that the weekly rows are
        // compared with. The milliseconds come from the UTC clock.
        return {weekday(year(now.year) / now.month / now.day).iso_encoding(),
                hours(now.hour) + minutes(now.minute) + seconds(now.second) + milliseconds(Clock::Utc() % 1000)};
    }

    int64_t day;  // Monday is 1
    std::chrono::milliseconds sinceMidnight;
};

// The time until a row is first shown; nothing if its type is unknown.
std::optional<std::chrono::seconds> NotificationDelay(const SScpPushNotification& row, const TimeOfWeek& now) {
    using namespace std::chrono;
    const seconds rowTime = hours(row.nHour) + minutes(row.nMin);
    // At 12:00:00 a row for 10:30 gives -5400 seconds. The cast cuts toward zero, so a time that
    // passed less than a second ago counts as 0.
    const seconds untilToday = duration_cast<seconds>(rowTime - now.sinceMidnight);  // negative if that has passed
    switch (row.nType) {
        case SScpPushNotification::Once:
            // Counted from the moment of the call, without `now`: nDay 1 with 10:30 gives 86400 +
            // 37800 = 124200 seconds.
            return days(row.nDay) + rowTime;
        case SScpPushNotification::Daily:
            // The -5400 of a row that passed at 10:30 becomes 81000, which is 10:30 tomorrow.
            return untilToday + days(untilToday < 0s ? 1 : 0);
        case SScpPushNotification::Weekly: {
            const bool isThisWeek = now.day < row.nDay || (now.day == row.nDay && now.sinceMidnight < rowTime);
            // On Wednesday (3) at 12:00, a row for Monday (1) at 10:00 has passed this week: -2
            // hours + (1 - 3 + 7) days is 4 days and 22 hours. A row due at this very moment moves
            // to next week.
            return untilToday + days(row.nDay - now.day + (isThisWeek ? 0 : 7));
        }
        default:
            return std::nullopt;
    }
}

}  // namespace

int64_t Vantrix_Push::GetCurrentTimeUnix() {
    return static_cast<int64_t>(Clock::Utc() / 1000);
}

void Vantrix_Push::RegisterPush() {
    if (!Vantrix_LoginModule::UseTavikSDK) return;
    CallPush("registerPush", JsonMembers{{"lang", "zh-cn"}});
    // Needs the login to have finished, since without a stored user an empty id is sent.
    CallPush("bindUser", JsonMembers{{"osdk_user_id", Vantrix_LoginModule::mLoginUserID.value_or("")}});
}

void Vantrix_Push::AddLocalNotifications() {
    const TimeOfWeek now = TimeOfWeek::Now();
    for (const SScpPushNotification& row : VoScheme::Scp<VoScheme::SchemePushNotification>().GetAll()) {
        const auto delay = NotificationDelay(row, now);
        // A row of unknown type is left out, and the rows after it are still scheduled.
        if (!delay) continue;
        const std::string title = KyUtil::GetLocalString(row.szTitle);
        const std::string body = KyUtil::GetLocalString(row.szContent);
        // The delay is capped before the cast, so a huge day count can't wrap round to a negative
        // one.
        const auto sec = static_cast<int32_t>(std::min<int64_t>(delay->count(), INT32_MAX));
        AddLocalNotifcation(title, body, std::to_string(row.nID), sec, row.nType != SScpPushNotification::Once);
    }
}

void Vantrix_Push::AddLocalNotifcation(const std::string& title, const std::string& body,
                                       const std::string& notificationID, int32_t sec, bool bRepeat) {
    if (!Vantrix_LoginModule::UseTavikSDK) return;
    // Clears an earlier notification with this id first, so scheduling the table again doesn't add
    // a second copy.
    DeleteLocalNotification(notificationID);
    const JsonMembers params{
        {"identifier", notificationID},
        {"alertTitle", title},
        {"alertBody", body},
        {"isSound", "1"},
        {"userInfo", ToJson({{"key", "value"}})},
        {"fireDate", GetCurrentTimeUnix() + sec},
        {"repeat", bRepeat ? "1" : "0"},
        {"badge", 1},
    };
    CallPush("addLocalNotifcation", params);
    TRACE::Log("添加一条推送ID：{0}；时间：{1}", notificationID, sec);
}

void Vantrix_Push::DeleteAllLocalNotifications() {
    if (!Vantrix_LoginModule::UseTavikSDK) return;
    CallPush("deleteAllLocalNotifications");
    TRACE::Log("清空所有推送");
}

void Vantrix_Push::DeleteLocalNotification(const std::string& notificationID) {
    CallPush("deleteLocalNotification", JsonMembers{{"identifier", notificationID}});
    TRACE::Log("删除一条推送ID：{0}", notificationID);
}

}  // namespace VoApp
