/*
 * Starts the platform's SDK and acts on what it reports. Vantrix_BindCallBack sits on a scene
 * object, registers that object's name and passes incoming text to the bridge, while
 * Vantrix_CallBack sorts results by module and function name. A login result fills the static
 * fields of Vantrix_LoginModule, then wakes the UI and the voice chat; a logout result empties
 * them again. ReleaseSDK undoes the whole setup.
 */
#include "app/sdk/receiver.h"

#include <memory>

#include "app/sdk/analytics.h"
#include "app/sdk/login_module.h"
#include "app/sdk/tickets.h"
#include "app/sdk/vocabulary.h"
#include "app/sdk/voice_chat.h"
#include "app/startup/device.h"
#include "base/script_bridge.h"
#include "base/text/convert.h"
#include "engine/engine.h"
#include "engine/scene/object.h"
#include "platform/console.h"

namespace VoApp {

using namespace VoBase;
using VantrixV4::IsSuccess;
using VantrixV4::VantrixPlatform;

void Vantrix_BindCallBack::OnStart() {
    Console::Write(ConsoleType::Log, "The platform's SDK starts");
    // Set before Init, so that anything Init or an early result runs already finds the SDK
    // switched on.
    Vantrix_LoginModule::UseTavikSDK = true;
    VantrixV4::Vantrix::getInstance().Init(Object().Name(), std::make_unique<Vantrix_CallBack>());
    // The SDK addresses this object by name for as long as the client runs, so it must outlive the
    // start scene.
    Object().KeepAcrossScenes();
}

void Vantrix_BindCallBack::CallBack(const std::string& msg) {
    VantrixV4::AndroidCallVantrix::GetInstance().CallBack(msg);
}

void Vantrix_BindCallBack::DoApplicationQuit() {
    VoEngine::Engine::Instance().Quit();
}

void Vantrix_CallBack::OnCallBack(const std::string& moduleName, const std::string& funcName,
                                  const std::string& result) {
    Console::Write(ConsoleType::Log, "---------------Vantrix callback ---------------------");
    Console::Write(ConsoleType::Log, "moduleName:" + moduleName);
    Console::Write(ConsoleType::Log, "funcName:" + funcName);
    // Logged before the parse below, which throws on malformed text. The masking catches that
    // error itself, so a bad result still leaves a trace.
    Console::Write(ConsoleType::Log, "result:" + MaskTicketsInResult(result));

    const JsonDocument document(result);
    if (moduleName == VantrixPlatform::MODULE_NAME) {
        if (funcName == VantrixPlatform::FUNC_INIT)
            OnInit(document);
        else if (funcName == VantrixPlatform::FUNC_LOGIN)
            OnLogin(document);
        else if (funcName == VantrixPlatform::FUNC_LOGOUT)
            OnLogout(document);
        else if (funcName == VantrixPlatform::FUNC_EXIT && IsSuccess(document))
            VoEngine::Engine::Instance().Quit();
    }
    // Voice chat picks out its own module's results. If a handler above throws, this call is
    // skipped.
    Vantrix_IM::OnCallBack(moduleName, funcName, result);
}

void Vantrix_CallBack::OnException(int32_t code, const std::string& msg) {
    Console::Write(ConsoleType::Log, "---------------Vantrix execptionCallBack ---------------------");
    Console::Write(ConsoleType::Log, "execption code:" + std::to_string(code));
    Console::Write(ConsoleType::Log, "execption msg:" + MaskTicket(msg));
}

void Vantrix_CallBack::OnInit(const JsonDocument& result) {
    if (IsSuccess(result)) {
        Console::Write(ConsoleType::Log, "Vantrix Init　Success===========");
        MobHelper::Instance().Track(MobAnalyEnum::VANTRIX_INIT_SUCCESS);
    } else {
        MobHelper::Instance().Track(MobAnalyEnum::VANTRIX_INIT_ERROR);
        AndroidJavaHelp::CallJavaFunc("OnInitTavikError", {});
    }
}

void Vantrix_CallBack::OnLogin(const JsonDocument& result) {
    // A failed login leaves an earlier user's ticket, id and name as they were.
    if (!IsSuccess(result)) {
        MobHelper::Instance().Track(MobAnalyEnum::CHANNEL_SDK_LOGIN_ERROR);
        MobHelper::Instance().Track(MobAnalyEnum::SDK_LOGIN_ERROR);
        return;
    }
    // All three are read first, so that a malformed result can't leave one user's ticket beside another's id.
    const std::string ticket = result.Text("/data/osdk_ticket");
    // The user id is not a field of the result. The ticket is Base64 text of a JSON object, and
    // the id is read from inside it.
    const std::string userID = JsonDocument(StringUtil::Base64ToCommonString(ticket)).Text("/osdk_user_id");
    const std::string userName = result.Text("/data/userinfo/login_sdk_name");

    Console::Write(ConsoleType::Log, "SDK登录成功=====================");
    MobHelper::Instance().Track(MobAnalyEnum::SDK_LOGIN_SUCCESS);
    Vantrix_LoginModule::mLoginTicket = ticket;
    Vantrix_LoginModule::mLoginUserID = userID;
    Vantrix_LoginModule::mLoginUserName = userName;
    // Comes after the three fields are stored, so a script that reacts by calling
    // OnVantrixCheckTicket finds the ticket.
    VoHelper::FreshUI({"SDKLoginSuccess", userName});
    Vantrix_IM::OnLogin(userID, "");
}

void Vantrix_CallBack::OnLogout(const JsonDocument& result) {
    Console::Write(ConsoleType::Log, "---------------Vantrix logoutCallBack ---------------------");
    if (!IsSuccess(result)) return;
    // The user is forgotten before the scripts hear of the logout, so they no longer find a
    // ticket. Voice chat is logged out last and needs none of these fields.
    Vantrix_LoginModule::ForgetUser();
    VoHelper::CallLuaFunc("OnSDKLogoutSuccess");
    Vantrix_IM::OnLogout();
}

void ReleaseSDK() {
    VantrixV4::Vantrix::getInstance().Release();
    VantrixV4::AndroidCallVantrix::GetInstance().Release();
    Vantrix_LoginModule::Release();
    // The list is static and survives a restart within the process. A message left in it would be
    // the one that OnStartPlayAudio plays.
    Vantrix_IM::m_MsgList.clear();
}

}  // namespace VoApp
