/*
 * Checks the services around the SDK: local notifications, web pages, adverts, analytics, the
 * crash reporter and the clipboard. The calls are compared as text, in their order wherever it
 * matters. Notifications are tested with a turned clock, and the page tests with the host list
 * that the fixture sets. Several tests then switch off, break or remove the SDK to show what still
 * goes out and that the callers get no exception.
 */
#include <ctime>

#include "app/sdk/adverts.h"
#include "app/sdk/analytics.h"
#include "app/sdk/crash_reporter.h"
#include "app/sdk/notifications.h"
#include "app/sdk/sdk_test.h"
#include "app/sdk/web_page.h"
#include "app/startup/device.h"
#include "platform/clock.h"
#include "support/local_text.h"

namespace VoApp {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Type 1 repeats daily and type 2 weekly, with nDay from 1 for Monday to 7 for Sunday. Type 3
// fires once, after the given days, hours and minutes. Type 4 is unknown, and the days of row 6
// are far too many for a 32-bit delay.
struct NotificationTest : SDKTest {
    NotificationTest()
        : SDKTest({"PushNotification nID=1 nType=1 nHour=18 nMin=0",
                   "PushNotification nID=2 nType=2 nDay=5 nHour=18 nMin=30",
                   "PushNotification nID=3 nType=3 nDay=1 nHour=2 nMin=3",
                   "PushNotification nID=4 nType=2 nDay=7 nHour=9 nMin=0", "PushNotification nID=5 nType=4",
                   "PushNotification nID=6 nType=3 nDay=4000000000"}) {}

    // Goes to the background at that local time of January 2024, whose first day is a Monday.
    std::vector<std::string> LeaveAt(int day, int hour, int minute, int second, int millisecond) {
        // The year counts from 1900. With tm_isdst at -1, mktime works out daylight saving time
        // itself, so the cases hold in the machine's own time zone.
        std::tm local{
            .tm_sec = second, .tm_min = minute, .tm_hour = hour, .tm_mday = day, .tm_year = 124, .tm_isdst = -1};
        now = std::mktime(&local);
        clock.mUtc = now * 1000 + millisecond;
        Vantrix_Push::AddLocalNotifications();
        return sdk.TakeCalls();
    }

    VoBase::TurnedClock clock;
    int64_t now = 0;
};

TEST_F(NotificationTest, SchedulesEachRowForItsNextTime) {
    constexpr int64_t hour = 3600, day = 24 * hour;
    // The delay is the time left, cut to whole seconds towards zero. At 17:59:58.500 the 1.5
    // seconds to 18:00 give 1, at 18:00:00.900 the daily row gives 0, and at 18:00:01 it waits a
    // day less one second. The weekly row moves on a full week at its exact time. Row 3 waits
    // 86400 + 7200 + 180 = 93780 seconds, and row 6 is held at INT32_MAX.
    const struct {
        int day, hour, minute, second, millisecond;
        int row;
        int64_t delay;
    } cases[] = {
        {1, 17, 0, 0, 0, 1, hour},     {1, 17, 59, 58, 500, 1, 1},           {1, 18, 0, 0, 900, 1, 0},
        {1, 18, 0, 1, 0, 1, day - 1},  {1, 19, 30, 0, 0, 2, 4 * day - hour}, {5, 18, 29, 59, 0, 2, 1},
        {5, 18, 30, 0, 0, 2, 7 * day}, {6, 18, 30, 0, 0, 2, 6 * day},        {7, 8, 0, 0, 0, 4, hour},
        {8, 9, 0, 0, 0, 4, 6 * day},   {3, 12, 0, 0, 0, 3, 93'780},          {3, 12, 0, 0, 0, 6, INT32_MAX},
    };
    for (const auto& c : cases) {
        const auto calls = LeaveAt(c.day, c.hour, c.minute, c.second, c.millisecond);
        // The expected time counts from the whole second in now, without the milliseconds. Rows 3
        // and 6, the ones divisible by three, are of type 3 and do not repeat.
        EXPECT_THAT(
            calls,
            testing::Contains(testing::ContainsRegex(VoBase::Format(
                R"(identifier":"{0}".*"fireDate":{1},"repeat":"{2}")", c.row, now + c.delay, c.row % 3 == 0 ? 0 : 1))))
            << "row " << c.row << " on day " << c.day << " at " << c.hour << ":" << c.minute << ":" << c.second;
    }
}

TEST_F(NotificationTest, ReplacesEachNotificationAndSkipsUnknownTypes) {
    const auto calls = LeaveAt(1, 17, 0, 0, 0);
    // Five of the six rows give a deletion and an addition each. Row 5 has the unknown type and
    // gives neither.
    ASSERT_EQ(calls.size(), 10u);
    // The old notification goes before the new one with the same identifier is added.
    EXPECT_EQ(calls[0], R"(push deleteLocalNotification {"identifier":"1"})");
    EXPECT_EQ(calls[1], R"(push addLocalNotifcation {"identifier":"1","alertTitle":")" + LocalText("push_1_title") +
                            R"(","alertBody":")" + LocalText("push_1_text") +
                            R"(","isSound":"1","userInfo":"{\"key\":\"value\"}","fireDate":)" +
                            std::to_string(now + 3600) + R"(,"repeat":"1","badge":1})");

    LogInAnn();
    // As Ann is logged in, registering also binds the device to her ID.
    Vantrix_Push::RegisterPush();
    Vantrix_Push::DeleteAllLocalNotifications();
    EXPECT_THAT(sdk.TakeCalls(),
                ElementsAre(R"(push registerPush {"lang":"zh-cn"})", R"(push bindUser {"osdk_user_id":"u7"})",
                            "push deleteAllLocalNotifications"));

    Vantrix_LoginModule::UseTavikSDK = false;
    Vantrix_Push::RegisterPush();
    Vantrix_Push::DeleteAllLocalNotifications();
    EXPECT_THAT(LeaveAt(1, 17, 0, 0, 0), IsEmpty());
}

TEST_F(SDKTest, HandsTheTicketOnlyToTrustedPages) {
    LogInAnn();
    sdk.mAnswers = {{R"(tavik getValue {"key":"opid"})", "21"}, {R"(tavik getValue {"key":"opgameid"})", "44"}};
    const std::pair<std::string, bool> pages[] = {
        {"https://shop.example", true},
        {"https://SHOP.example/a@b", true},
        {"https://shop.example?to=other.example", true},
        {"https://help.example:8443/faq", true},
        {"https://help.example/faq", false},
        {"http://shop.example/", false},
        {"https://shop.example.other.example/", false},
        {"https://myshop.example/", false},
        {"https://shop.example@other.example/", false},
        {"https://shop.example:1@other.example/", false},
        {"https://other.example#shop.example", false},
        {"https:///other.example", false},
    };
    for (const auto& [url, isTrusted] : pages) {
        Vantrix_H5::OpenH5URL(url, 5, "Ann", 12, 2, "9", "Nine");
        // Only the last call is compared, because the IDs are asked for first. Each page is opened
        // either way, and only the ticket is left empty.
        EXPECT_EQ(sdk.TakeCalls().back(),
                  R"(h5sdk openH5View {"h5url":")" + url + R"(","ticket":")" + (isTrusted ? annsTicket : "") +
                      R"(","gameId":"44","opId":"21","role_id":5,"role_name":"Ann","level":12,"vip_grade":2,)"
                      R"("server_id":"9","server_name":"Nine","extend":"","mobAppKey":"","mobAppSecret":""})");
    }
}

TEST_F(SDKTest, TracksAdverts) {
    LogInAnn();
    Vantrix_Pex::Vantrix_Pex_Open();
    Vantrix_Pex::Vantrix_Pex_EffectiveLevel(5, "Ann", 12, "9");
    // The opening event carries nothing about the user, although Ann is logged in.
    EXPECT_THAT(sdk.TakeCalls(),
                ElementsAre(R"(advert track {"event_id":"ad_open"})",
                            R"(advert track {"event_id":"ad_levelup","osdk_user_id":"u7","serverId":"9","level":12,)"
                            R"("roleId":5,"roleType":-1,"roleCareer":-1,"roleName":"Ann"})"));
}

TEST_F(SDKTest, ReportsToAnalyticsAndTheCrashReporterIfTheyWork) {
    // Run three times: with a working SDK, with a failing one and with none. Only the first run
    // has to reach the services, and the others must merely not throw.
    const auto reportAll = [] {
        MobHelper::Instance().Track(VoBase::MobAnalyEnum::CONNECTGAME_FAIL);
        MobHelper::Instance().Regist("u7", "phone", "store", "Ann");
        MobHelper::Instance().Login("u7", "phone", "store", "Ann");
        StartCrashReporter("v1.2.3");
    };
    reportAll();
    EXPECT_THAT(sdk.TakeCalls(),
                ElementsAre("analytics CONNECTGAME_FAIL", "analytics registration u7 phone store Ann",
                            "analytics login u7 phone store Ann", "crashes debug False",
                            "crashes defaults '' 'v1.2.3' '' 0", "crashes start 0123456789", "crashes exceptions"));
    sdk.mFails = true;
    EXPECT_NO_THROW(reportAll());
    RecordingSDK::Provide(nullptr);
    EXPECT_NO_THROW(reportAll());
}

TEST_F(SDKTest, CopiesTextThroughTheActivityIfThereIsOne) {
    Common::Instance().CopyTextToClipboard("room 55");
    EXPECT_THAT(sdk.TakeCalls(), ElementsAre("activity CopyTextToClipboard room 55"));
    // Without an activity the copy is dropped quietly, whereas the direct call below throws. Other
    // callers of CallJavaFunc have to expect that.
    RecordingSDK::Provide(nullptr);
    EXPECT_NO_THROW(Common::Instance().CopyTextToClipboard("room 55"));
    EXPECT_THROW(AndroidJavaHelp::CallJavaFunc("OnInitTavikError", {}), std::runtime_error);
}

}  // namespace VoApp
