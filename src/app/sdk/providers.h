#pragma once

// What the client needs from libraries that are not part of it. A build that has one sets its pointer in Providers
// before the start scene runs. While a pointer is null, the client does without that library. All calls are made on the
// main thread, and may throw a std::exception.

#include <cstdint>
#include <span>
#include <string>

namespace VoApp {

// The platform's SDK: login, voice chat, notifications, web pages and advert tracking. `params` is the text of a JSON
// object, or empty.
class IPlatformSDK {
public:
    virtual ~IPlatformSDK() = default;

    // Names the scene object that gets the results. The SDK passes each to that object's Vantrix_BindCallBack, on the
    // main thread.
    virtual void setGameObject(const std::string& objectName, const std::string& methodName) = 0;
    virtual void setReceiveCallBack() = 0;  // tells the SDK that its "init" result has arrived

    virtual void invoke(const std::string& module, const std::string& function, const std::string& params) = 0;
    virtual int32_t invokeInt(const std::string& module, const std::string& function, const std::string& params) = 0;
    virtual bool invokeBool(const std::string& module, const std::string& function, const std::string& params) = 0;
    virtual float invokeFloat(const std::string& module, const std::string& function, const std::string& params) = 0;
    virtual std::string invokeString(const std::string& module, const std::string& function,
                                     const std::string& params) = 0;

    virtual void openLog(bool isShow) = 0;
    virtual void forbidMoudle(const std::string& module) = 0;
};

// The Android activity that the client runs in.
class IActivity {
public:
    virtual ~IActivity() = default;
    virtual void Call(const std::string& method, std::span<const std::string> args) = 0;
};

class IAnalytics {
public:
    enum class Action { Registration, Login };
    struct User {
        std::string id;
        std::string type;
        std::string channel;
        Action action;
        std::string nickname;
    };

    virtual ~IAnalytics() = default;
    virtual void ReportEvent(const std::string& name) = 0;
    virtual void ReportUser(const User& user) = 0;
};

class ICrashReporter {
public:
    virtual ~ICrashReporter() = default;
    virtual void SetDebugMode(bool isOn) = 0;
    virtual void SetDefaults(const std::string& channel, const std::string& version, const std::string& user,
                             int64_t delay) = 0;
    virtual void Start(const std::string& applicationID) = 0;
    virtual void ReportExceptions() = 0;
};

struct Providers {
    static inline IPlatformSDK* mPlatformSDK = nullptr;
    static inline IActivity* mActivity = nullptr;
    static inline IAnalytics* mAnalytics = nullptr;
    static inline ICrashReporter* mCrashReporter = nullptr;
};

}  // namespace VoApp
