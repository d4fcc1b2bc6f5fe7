#pragma once

#include <cstdint>
#include <string>

#include "app/sdk/bridge.h"
#include "engine/scene/component.h"

namespace VoApp {

// Switches the platform's SDK on, and receives its messages. A build that has the SDK puts it on a root object of the
// start scene. It has no settings.
class Vantrix_BindCallBack final : public VoEngine::Component {
public:
    // The SDK calls these.
    void CallBack(const std::string& msg);
    void onBackPressed() {}  // Main already watches the back key
    void DoApplicationQuit();

private:
    void OnStart() override;
};

// Handles the results of the SDK's start, login, logout and exit dialog, and passes every result on to the voice chat.
// A result is a JSON object with a "code", which is 1 for success. A malformed one throws, and changes nothing.
class Vantrix_CallBack final : public VantrixV4::ICallBackManager {
public:
    void OnCallBack(const std::string& moduleName, const std::string& funcName, const std::string& result) override;
    void OnException(int32_t code, const std::string& msg) override;

private:
    static void OnInit(const JsonDocument& result);
    static void OnLogin(const JsonDocument& result);
    static void OnLogout(const JsonDocument& result);
};

// Forgets the receiver, the user and the voice messages, so that the client can start again in the same process.
void ReleaseSDK();

}  // namespace VoApp
