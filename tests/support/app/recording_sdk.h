/*
 * Takes the place of four platform interfaces at once and turns each call on them into one line of
 * text. Calls from the client pass through Record, which appends to mCalls; the invoke family goes
 * through Ask, which also looks the line up in mAnswers. In the other direction, Send and Answer
 * deliver messages to the scene object whose name came in through setGameObject, so the client
 * must have made that call first.
 */
#pragma once

#include <map>
#include <optional>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "app/sdk/json.h"
#include "app/sdk/providers.h"
#include "app/sdk/receiver.h"
#include "base/text/format.h"
#include "engine/scene/scene.h"

namespace VoApp {

// Stands in for the platform's SDK, the activity, the analytics and the crash reporter while it exists, and writes down
// every call in one list.
//
//     RecordingSDK sdk;
//     Vantrix_LoginModule::OnVantrixLogin();
//     EXPECT_THAT(sdk.TakeCalls(), ElementsAre("platform login"));
//     sdk.Answer("platform", "login", R"({"code":0})");
class RecordingSDK : IPlatformSDK, IActivity, IAnalytics, ICrashReporter {
public:
    RecordingSDK() { Provide(this); }
    // Sets the providers to null instead of what they were before, so the lifetimes of two of
    // these objects must not overlap.
    ~RecordingSDK() override {
        Provide(nullptr);
        ReleaseSDK();
    }

    static void Provide(RecordingSDK* sdk) {
        Providers::mPlatformSDK = sdk;
        Providers::mActivity = sdk;
        Providers::mAnalytics = sdk;
        Providers::mCrashReporter = sdk;
    }

    // Both go to the object that the client has named as its receiver.
    void Send(const std::string& message) const {
        // Looked up afresh for each message, so this also throws when the named object is no
        // longer in the scene.
        const VoEngine::SceneObject* receiver = VoEngine::TheScene().Find(m_receiverName);
        if (!receiver) throw std::logic_error("the client has named no receiver");
        receiver->Get<Vantrix_BindCallBack>()->CallBack(message);
    }
    void Answer(const std::string& module, const std::string& function, const std::string& result) const {
        Send(ToJson({{"modulename", module}, {"methodname", function}, {"result", result}}));
    }

    // Leaves the list empty, so each call returns only what was recorded since the last one.
    std::vector<std::string> TakeCalls() { return std::exchange(mCalls, {}); }

    std::vector<std::string> mCalls;
    std::map<std::string, std::string> mAnswers;  // by call; as a bool, whether the call is in here
    bool mFails = false;                          // every call throws, and its message quotes the call

private:
    std::string Record(std::string call) {
        // Comes before the list is touched, so a failing call is thrown but not written down.
        if (mFails) throw std::runtime_error("failed: " + call);
        return mCalls.emplace_back(std::move(call));
    }
    // The recorded line is also the key into mAnswers, parameters included: module "platform",
    // function "login" and no parameters give "platform login", without a trailing space. With
    // parameters "{}" the key is "platform login {}", and an answer stored under the shorter key
    // isn't found.
    std::optional<std::string> Ask(const std::string& module, const std::string& function, const std::string& params) {
        const auto answer = mAnswers.find(Record(module + " " + function + (params.empty() ? "" : " ") + params));
        return answer == mAnswers.end() ? std::nullopt : std::optional(answer->second);
    }

    using Text = const std::string&;

    void setGameObject(Text objectName, Text methodName) override {
        Record("setGameObject " + objectName + " " + methodName);
        // Stays as it was if Record throws.
        m_receiverName = objectName;
    }
    void setReceiveCallBack() override { Record("setReceiveCallBack"); }
    void invoke(Text module, Text function, Text params) override { Ask(module, function, params); }
    int32_t invokeInt(Text module, Text function, Text params) override {
        // Zero without an answer. An answer that doesn't begin with a number makes stoi throw.
        return std::stoi(Ask(module, function, params).value_or("0"));
    }
    bool invokeBool(Text module, Text function, Text params) override {
        // Only the presence of the key counts: an answer of "false" or "" still gives true.
        return Ask(module, function, params).has_value();
    }
    float invokeFloat(Text module, Text function, Text params) override {
        return std::stof(Ask(module, function, params).value_or("0"));
    }
    std::string invokeString(Text module, Text function, Text params) override {
        return Ask(module, function, params).value_or("");
    }
    void openLog(bool isShow) override { Record(VoBase::Format("openLog {0}", isShow)); }
    void forbidMoudle(Text module) override { Record("forbidMoudle " + module); }

    void Call(Text method, std::span<const std::string> args) override {
        std::string call = "activity " + method;
        // Joined by single spaces, so one argument "a b" reads the same as the two arguments "a"
        // and "b".
        for (Text arg : args)
            call += " " + arg;
        Record(call);
    }

    void ReportEvent(Text name) override { Record("analytics " + name); }
    void ReportUser(const User& user) override {
        // Any action other than Login is written as a registration.
        Record(VoBase::Format("analytics {0} {1} {2} {3} {4}", user.action == Action::Login ? "login" : "registration",
                              user.id, user.type, user.channel, user.nickname));
    }

    void SetDebugMode(bool isOn) override { Record(VoBase::Format("crashes debug {0}", isOn)); }
    void SetDefaults(Text channel, Text version, Text user, int64_t delay) override {
        // The quotes keep an empty value visible in the line, as ''.
        Record(VoBase::Format("crashes defaults '{0}' '{1}' '{2}' {3}", channel, version, user, delay));
    }
    void Start(Text applicationID) override { Record("crashes start " + applicationID); }
    void ReportExceptions() override { Record("crashes exceptions"); }

    std::string m_receiverName;
};

}  // namespace VoApp
