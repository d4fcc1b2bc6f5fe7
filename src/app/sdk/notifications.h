#pragma once

#include <cstdint>
#include <string>

namespace VoApp {

// Notifications through the platform's SDK. The rows of the table PushNotification are scheduled while the client is in
// the background, and withdrawn when it comes back. Their hours are local time. Unless
// Vantrix_LoginModule::UseTavikSDK is true, only DeleteLocalNotification calls the SDK.
class Vantrix_Push {
public:
    static int64_t GetCurrentTimeUnix();  // in seconds

    static void RegisterPush();  // for notifications from the server, to the user who is logged in

    static void AddLocalNotifications();
    // Shows it in `sec` seconds. It replaces an earlier one with the same id.
    static void AddLocalNotifcation(const std::string& title, const std::string& body,
                                    const std::string& notificationID, int32_t sec, bool bRepeat);
    static void DeleteAllLocalNotifications();
    static void DeleteLocalNotification(const std::string& notificationID);
};

}  // namespace VoApp
