// The platform's SDK and the analytics.

#include "app/lua/bindings/bindings.h"
#include "app/sdk/adverts.h"
#include "app/sdk/analytics.h"
#include "app/sdk/login_module.h"
#include "app/sdk/notifications.h"
#include "app/sdk/web_page.h"

namespace VoApp {

// The quoted names are what scripts write, so they must match the scripts letter for letter,
// whatever the C++ names beside them become. A plain pointer such as &MobHelper::Track compiles
// only while that name has a single overload; once there is a second, the entry needs a cast or a
// lambda. The pointer carries no default arguments either.
void BindSDK(Lua::Binder& binder) {
    binder.Enum<VoBase::MobAnalyEnum>("MobAnalyEnum");
    // A service's box holds no record. ReadObject calls the Instance function each time a script
    // uses the box, so no pointer to the object is stored between calls.
    binder.Class<MobHelper>("MobHelper")
        .Service<&MobHelper::Instance>("Instance")
        .Add("Track", &MobHelper::Track)
        .Add("Regist", &MobHelper::Regist)
        .Add("Login", &MobHelper::Login);

    binder.Module("Vantrix_H5").Add("OpenH5URL", &Vantrix_H5::OpenH5URL);

    // A module is reached by its name and has no object behind it, so a script writes
    // Vantrix_LoginModule.GetOpID() with a dot. A colon would pass the module itself as an extra
    // first argument.
    binder.Module("Vantrix_LoginModule")
        .Add("OnVantrixLoginPage", &Vantrix_LoginModule::OnVantrixLoginPage)
        .Add("OnVantrixLogin", &Vantrix_LoginModule::OnVantrixLogin)
        .Add("OnVantrixCheckTicket", &Vantrix_LoginModule::OnVantrixCheckTicket)
        .Add("GetOpID", &Vantrix_LoginModule::GetOpID)
        .Add("GetOpGameID", &Vantrix_LoginModule::GetOpGameID)
        .Add("GetDeviceID", &Vantrix_LoginModule::GetDeviceID)
        .Add("OnVantrixLogout", &Vantrix_LoginModule::OnVantrixLogout)
        .Add("OnVantrixEnterGame", &Vantrix_LoginModule::OnVantrixEnterGame)
        .Add("OnVantrixCreateRole", &Vantrix_LoginModule::OnVantrixCreateRole)
        .Add("OnVantrixLevelUP", &Vantrix_LoginModule::OnVantrixLevelUP)
        .Add("OnVantrixOpenHomePage", &Vantrix_LoginModule::OnVantrixOpenHomePage)
        .Add("OnVantrixExit", &Vantrix_LoginModule::OnVantrixExit)
        .Add("CheckVantrixForum", &Vantrix_LoginModule::CheckVantrixForum)
        .Add("OnVantrixForum", &Vantrix_LoginModule::OnVantrixForum)
        .Add("CheckVantrixUserCenter", &Vantrix_LoginModule::CheckVantrixUserCenter)
        .Add("OnVantrixUserCenter", &Vantrix_LoginModule::OnVantrixUserCenter)
        .Add("CheckVantrixCusomerService", &Vantrix_LoginModule::CheckVantrixCusomerService)
        .Add("OnVantrixCusomerService", &Vantrix_LoginModule::OnVantrixCusomerService)
        .Add("UseTavikSDK", &Vantrix_LoginModule::UseTavikSDK)
        .Add("mLoginTicket", &Vantrix_LoginModule::mLoginTicket)
        .Add("mLoginUserID", &Vantrix_LoginModule::mLoginUserID)
        .Add("mLoginUserName", &Vantrix_LoginModule::mLoginUserName)
        .Add("InChannelSingleMode", &Vantrix_LoginModule::InChannelSingleMode)
        .Add("IsOpenSpeakerMute", &Vantrix_LoginModule::IsOpenSpeakerMute)
        .Add("IsOpenMicrophoneMute", &Vantrix_LoginModule::IsOpenMicrophoneMute);

    // AddLocalNotifications and AddLocalNotifcation are bound to two different functions, and
    // neither is an alias of the other. A script that swaps the names calls something else.
    binder.Module("Vantrix_Push")
        .Add("GetCurrentTimeUnix", &Vantrix_Push::GetCurrentTimeUnix)
        .Add("RegisterPush", &Vantrix_Push::RegisterPush)
        .Add("AddLocalNotifications", &Vantrix_Push::AddLocalNotifications)
        .Add("AddLocalNotifcation", &Vantrix_Push::AddLocalNotifcation)
        .Add("DeleteAllLocalNotifications", &Vantrix_Push::DeleteAllLocalNotifications)
        .Add("DeleteLocalNotification", &Vantrix_Push::DeleteLocalNotification);

    // Each entry repeats the module's name, so a call in a script reads
    // Vantrix_Pex.Vantrix_Pex_Open.
    binder.Module("Vantrix_Pex")
        .Add("Vantrix_Pex_Open", &Vantrix_Pex::Vantrix_Pex_Open)
        .Add("Vantrix_Pex_Login", &Vantrix_Pex::Vantrix_Pex_Login)
        .Add("Vantrix_Pex_CreateRole", &Vantrix_Pex::Vantrix_Pex_CreateRole)
        .Add("Vantrix_Pex_EffectiveLevel", &Vantrix_Pex::Vantrix_Pex_EffectiveLevel)
        .Add("Vantrix_Pex_Exit", &Vantrix_Pex::Vantrix_Pex_Exit)
        .Add("Vantrix_Pex_Custom", &Vantrix_Pex::Vantrix_Pex_Custom);
}

}  // namespace VoApp
