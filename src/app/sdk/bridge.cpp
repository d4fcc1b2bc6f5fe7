#include "app/sdk/bridge.h"

#include <exception>
#include <utility>

#include "app/sdk/providers.h"
#include "app/sdk/tickets.h"
#include "app/sdk/vocabulary.h"
#include "platform/console.h"

namespace VoApp::VantrixV4 {

namespace {

std::string ParamsText(const Vantrix::Params& params) {
    return params ? ToJson(*params) : std::string();
}

template <class Result, class... Parameters, class... Args>
Result CallSDK(Result (IPlatformSDK::*method)(Parameters...), const Args&... args) {
    try {
        if (Providers::mPlatformSDK) return (Providers::mPlatformSDK->*method)(args...);
    } catch (const std::exception& error) {
        VoBase::Console::Write(VoBase::ConsoleType::Error, MaskTicket(error.what()));
    }
    return Result();
}

}  // namespace

bool IsSuccess(const JsonDocument& result) {
    return result.Integer("/code") == VantrixConstants::SUCCESS;
}

Vantrix& Vantrix::getInstance() {
    static Vantrix mOpenApi;
    return mOpenApi;
}

void Vantrix::Init(const std::string& gameObjectName, std::unique_ptr<ICallBackManager> callback) {
    if (!callbackImp) callbackImp = std::move(callback);
    try {
        VantrixCallAndroid::SetGameObject(gameObjectName);
        _isInitialized = true;
    } catch (const std::exception& error) {
        if (callbackImp) callbackImp->OnException(ErrorCode::INIT_FAILED, error.what());
    }
}

void Vantrix::Invoke(const std::string& moduleName, const std::string& funcName, const Params& funcParams) {
    VantrixCallAndroid::Invoke(moduleName, funcName, ParamsText(funcParams));
}

int32_t Vantrix::InvokeInt(const std::string& moduleName, const std::string& funcName, const Params& funcParams) {
    return VantrixCallAndroid::InvokeInt(moduleName, funcName, ParamsText(funcParams));
}

bool Vantrix::InvokeBool(const std::string& moduleName, const std::string& funcName, const Params& funcParams) {
    return VantrixCallAndroid::InvokeBool(moduleName, funcName, ParamsText(funcParams));
}

float Vantrix::InvokeFloat(const std::string& moduleName, const std::string& funcName, const Params& funcParams) {
    return VantrixCallAndroid::InvokeFloat(moduleName, funcName, ParamsText(funcParams));
}

std::string Vantrix::InvokeString(const std::string& moduleName, const std::string& funcName,
                                  const Params& funcParams) {
    return VantrixCallAndroid::InvokeString(moduleName, funcName, ParamsText(funcParams));
}

void Vantrix::OpenLog(bool isShow) {
    VantrixCallAndroid::OpenLog(isShow);
}

void Vantrix::ForbidMoudle(const std::string& moduleName) {
    VantrixCallAndroid::ForbidMoudle(moduleName);
}

namespace VantrixCallAndroid {

void SetGameObject(const std::string& ObjectName) {
    constexpr auto methodName = "CallBack";
    if (Providers::mPlatformSDK) Providers::mPlatformSDK->setGameObject(ObjectName, methodName);
}

void SetReceiveCallBack() {
    if (Providers::mPlatformSDK) Providers::mPlatformSDK->setReceiveCallBack();
}

void Invoke(const std::string& moduleName, const std::string& funcName, const std::string& paramsDic) {
    CallSDK(&IPlatformSDK::invoke, moduleName, funcName, paramsDic);
}

int32_t InvokeInt(const std::string& moduleName, const std::string& funcName, const std::string& paramsDic) {
    return CallSDK(&IPlatformSDK::invokeInt, moduleName, funcName, paramsDic);
}

bool InvokeBool(const std::string& moduleName, const std::string& funcName, const std::string& paramsDic) {
    return CallSDK(&IPlatformSDK::invokeBool, moduleName, funcName, paramsDic);
}

float InvokeFloat(const std::string& moduleName, const std::string& funcName, const std::string& paramsDic) {
    return CallSDK(&IPlatformSDK::invokeFloat, moduleName, funcName, paramsDic);
}

std::string InvokeString(const std::string& moduleName, const std::string& funcName, const std::string& paramsDic) {
    return CallSDK(&IPlatformSDK::invokeString, moduleName, funcName, paramsDic);
}

void OpenLog(bool isShow) {
    CallSDK(&IPlatformSDK::openLog, isShow);
}

void ForbidMoudle(const std::string& moduleName) {
    CallSDK(&IPlatformSDK::forbidMoudle, moduleName);
}

}  // namespace VantrixCallAndroid

AndroidCallVantrix& AndroidCallVantrix::GetInstance() {
    static AndroidCallVantrix instance;
    return instance;
}

void AndroidCallVantrix::CallBack(const std::string& result) {
    ICallBackManager* handler = Vantrix::getInstance().callbackImp.get();
    if (!handler) return;
    try {
        Deliver(JsonDocument(result), *handler);
    } catch (const std::exception& error) {
        handler->OnException(ErrorCode::NOT_INIT, error.what());
    }
}

void AndroidCallVantrix::Deliver(const JsonDocument& message, ICallBackManager& handler) {
    const std::string moduleName = message.Text("/modulename");
    const std::string funcName = message.Text("/methodname");
    const bool isInit = moduleName == VantrixPlatform::MODULE_NAME && funcName == VantrixPlatform::FUNC_INIT;
    if (isInit && std::exchange(isReceiveCallBack, true))
        VantrixCallAndroid::SetReceiveCallBack();
    else
        handler.OnCallBack(moduleName, funcName, message.Text("/result"));
}

}  // namespace VoApp::VantrixV4
