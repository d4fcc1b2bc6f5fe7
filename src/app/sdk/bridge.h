#pragma once

// The two-way bridge to the platform's SDK. A call names a module and a function, and its parameters travel as a JSON
// object. The SDK answers later, with one JSON text for each result:
//
//     {"modulename": "platform", "methodname": "login", "result": "{\"code\": 1, \"data\": {...}}"}
//
// The result is itself the text of a JSON document. Without an SDK, calls do nothing and return 0, false or "".

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

#include "app/sdk/json.h"

namespace VoApp::VantrixV4 {

class ICallBackManager {
public:
    virtual ~ICallBackManager() = default;
    virtual void OnCallBack(const std::string& moduleName, const std::string& funcName, const std::string& result) = 0;
    virtual void OnException(int32_t code, const std::string& msg) = 0;  // the code is an ErrorCode
};

// Whether the "code" of a result says so. Throws if the result has no integer code.
bool IsSuccess(const JsonDocument& result);

// What the client calls.
class Vantrix {
public:
    using Params = std::optional<JsonMembers>;  // nothing is sent as the empty text

    static Vantrix& getInstance();
    void Release() { *this = {}; }

    // Tells the SDK which scene object gets its results. Only the first callback is kept.
    void Init(const std::string& gameObjectName, std::unique_ptr<ICallBackManager> callback);
    bool IsInitialized() const { return _isInitialized; }

    void Invoke(const std::string& moduleName, const std::string& funcName, const Params& funcParams = {});
    int32_t InvokeInt(const std::string& moduleName, const std::string& funcName, const Params& funcParams = {});
    bool InvokeBool(const std::string& moduleName, const std::string& funcName, const Params& funcParams = {});
    float InvokeFloat(const std::string& moduleName, const std::string& funcName, const Params& funcParams = {});
    std::string InvokeString(const std::string& moduleName, const std::string& funcName, const Params& funcParams = {});

    void OpenLog(bool isShow);  // the SDK's own log
    void ForbidMoudle(const std::string& moduleName);

    std::unique_ptr<ICallBackManager> callbackImp;

private:
    bool _isInitialized = false;
};

// The way out, to Providers::mPlatformSDK. If the SDK throws, the first two pass the exception on. The others write its
// message to the console, and return what they would without an SDK.
namespace VantrixCallAndroid {

void SetGameObject(const std::string& ObjectName);
void SetReceiveCallBack();

void Invoke(const std::string& moduleName, const std::string& funcName, const std::string& paramsDic);
int32_t InvokeInt(const std::string& moduleName, const std::string& funcName, const std::string& paramsDic);
bool InvokeBool(const std::string& moduleName, const std::string& funcName, const std::string& paramsDic);
float InvokeFloat(const std::string& moduleName, const std::string& funcName, const std::string& paramsDic);
std::string InvokeString(const std::string& moduleName, const std::string& funcName, const std::string& paramsDic);
void OpenLog(bool isShow);
void ForbidMoudle(const std::string& moduleName);

}  // namespace VantrixCallAndroid

// The way in.
class AndroidCallVantrix {
public:
    static AndroidCallVantrix& GetInstance();
    void Release() { isReceiveCallBack = false; }

    // Passes one message of the SDK to Vantrix::callbackImp. If the message is malformed or the handler throws, the
    // handler's OnException is called.
    void CallBack(const std::string& result);

private:
    void Deliver(const JsonDocument& message, ICallBackManager& handler);

    bool isReceiveCallBack = false;  // the platform's "init" result was delivered; its repeats are only acknowledged
};

}  // namespace VoApp::VantrixV4
