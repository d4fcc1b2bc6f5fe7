/*
 * Turns static calls from the scripts into named requests to the platform's SDK, and keeps the
 * login that the SDK's answers bring. Most requests pass through small helpers that first test
 * UseTavikSDK; the two that open a login go out without that test. Answers don't come back here:
 * Vantrix_CallBack receives them and fills in the static ticket, user id and name.
 * OnVantrixCheckTicket later reads those fields and hands them to the login server, so it is of
 * use only after a login result has arrived.
 */
#include "app/sdk/login_module.h"

#include <string_view>

#include "app/sdk/bridge.h"
#include "app/sdk/vocabulary.h"
#include "base/log.h"
#include "net/clients/login.h"

namespace VoApp {

using VantrixV4::Vantrix;
using VantrixV4::VantrixForTavik;
using VantrixV4::VantrixPlatform;
using VantrixV4::VantrixTools;
using VoBase::TRACE;

namespace {

// The three reporting methods fill this by position. Four of the members are int32_t, so swapping
// two of them still compiles and would send, say, the level as the VIP grade. Keep the order here
// and in those braces the same.
struct ReportedRole {
    int32_t nUserID;
    std::string szUserName;
    int32_t nLevel;
    int32_t nVipLevel;
    std::string nServerID;
    std::string szServerName;
    int32_t nCreateTime;
    std::string OP_SID;
};

// Returns nothing to the caller. For logout and exit the outcome arrives later, in
// Vantrix_CallBack::OnCallBack, under the same function name.
void TellPlatform(const char* function) {
    if (Vantrix_LoginModule::UseTavikSDK) Vantrix::getInstance().Invoke(VantrixPlatform::MODULE_NAME, function);
}

// The && stops before the bridge is touched while the SDK is off, so the answer is then false.
bool AskPlatform(const char* function) {
    return Vantrix_LoginModule::UseTavikSDK &&
           Vantrix::getInstance().InvokeBool(VantrixPlatform::MODULE_NAME, function);
}

// Asks one SDK function for different values by key: GetOpID, for instance, sends "getValue" to
// the module "tavik" with "opid" under "key".
std::string OperatorValue(const char* key) {
    if (!Vantrix_LoginModule::UseTavikSDK) return {};
    return Vantrix::getInstance().InvokeString(VantrixForTavik::MODULE_NAME, VantrixForTavik::FUNC_GET_VALUE,
                                               JsonMembers{{VantrixForTavik::KEY, key}});
}

// Enter game, create role and level up send the same set of parameters, so a new one has to be
// added only here. `caller` serves the log line alone; `function` picks the SDK function and also
// decides isNewPlayer.
void ReportRole(std::string_view caller, const std::string& function, const ReportedRole& role) {
    if (!Vantrix_LoginModule::UseTavikSDK) return;
    TRACE::LogError("{0}========nUserID:{1}====szUserName:{2}====nServerID:{3}====szServerName:{4}", caller,
                    role.nUserID, role.szUserName, role.nServerID, role.szServerName);
    JsonMembers params{
        {VantrixPlatform::KEY_ROLE_ID, role.nUserID},     {VantrixPlatform::KEY_ROLE_NAME, role.szUserName},
        {VantrixPlatform::KEY_LEVEL, role.nLevel},        {VantrixPlatform::KEY_VIP_GRADE, role.nVipLevel},
        {VantrixPlatform::KEY_SERVER_ID, role.nServerID}, {VantrixPlatform::KEY_SERVER_NAME, role.szServerName},
        {VantrixPlatform::KEY_OP_SID, role.OP_SID},       {VantrixPlatform::KEY_ROLE_CREATE_TIME, role.nCreateTime},
    };
    // The SDK expects these too, but this game has no such things.
    for (const char* key : {"professionid", "profession", "gender", "power", "balance", "partyid", "partyname",
                            "partyroleid", "partyrolename"})
        params.push_back({key, "0"});
    params.push_back({"friendlist", ""});
    // `function` is a std::string, so == compares the text. With two const char* it would compare
    // addresses. "createRole" gives "true"; "enterGame" and "levelUp" give "false".
    params.push_back({"isNewPlayer", function == VantrixPlatform::FUNC_CREATE_ROLE ? "true" : "false"});
    Vantrix::getInstance().Invoke(VantrixPlatform::MODULE_NAME, function, params);
}

}  // namespace

void Vantrix_LoginModule::OnVantrixLoginPage() {
    TRACE::LogError("OnVantrixLoginPage=======================");
    Vantrix::getInstance().Invoke(VantrixPlatform::MODULE_NAME, VantrixPlatform::FUNC_OPEN_LOGIN_PAGE);
}

// The ticket is not there yet when this returns. It is stored when the result named "login"
// reaches Vantrix_CallBack::OnLogin.
void Vantrix_LoginModule::OnVantrixLogin() {
    TRACE::LogError("OnVantrixLogin=======================");
    Vantrix::getInstance().Invoke(VantrixPlatform::MODULE_NAME, VantrixPlatform::FUNC_LOGIN);
}

// True means that the request was handed to ClientLogin, not that the server has accepted the
// ticket.
bool Vantrix_LoginModule::OnVantrixCheckTicket(uint32_t nWorldID) {
    // A missing ticket and an empty one are treated alike, since scripts can write this field too.
    const std::string ticket = mLoginTicket.value_or("");
    if (ticket.empty()) {
        // nWorldID is not remembered, so the caller has to call again with it once the login has
        // succeeded.
        OnVantrixLogin();
        return false;
    }
    // These values are "" while UseTavikSDK is false, but the three names are still sent.
    const std::string extend =
        ToJson({{"op_id", GetOpID()}, {"opgame_id", GetOpGameID()}, {"device_id", GetDeviceID()}});
    VoNet::ClientLogin::Instance().LoginWithTavik(nWorldID, mLoginUserID.value_or(""), ticket, extend);
    return true;
}

std::string Vantrix_LoginModule::GetOpID() {
    return OperatorValue(VantrixForTavik::KEY_OP_ID);
}

std::string Vantrix_LoginModule::GetOpGameID() {
    return OperatorValue(VantrixForTavik::KEY_OP_GAME_ID);
}

// Does not use OperatorValue, because the id comes from the module "tools" and needs no key.
std::string Vantrix_LoginModule::GetDeviceID() {
    if (!UseTavikSDK) return {};
    return Vantrix::getInstance().InvokeString(VantrixTools::MODULE_NAME, VantrixTools::FUNC_GET_NEW_DEVICE_ID);
}

// The stored ticket stays until the SDK reports success; then Vantrix_CallBack::OnLogout forgets
// the user. After a failed logout the user is still logged in here.
void Vantrix_LoginModule::OnVantrixLogout() {
    TellPlatform(VantrixPlatform::FUNC_LOGOUT);
}

void Vantrix_LoginModule::OnVantrixEnterGame(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                             int32_t nVipLevel, const std::string& nServerID,
                                             const std::string& szServerName, int32_t nCreateTime,
                                             const std::string& OP_SID) {
    ReportRole(__func__, VantrixPlatform::FUNC_ENTER_GAME,
               {nUserID, szUserName, nLevel, nVipLevel, nServerID, szServerName, nCreateTime, OP_SID});
}

void Vantrix_LoginModule::OnVantrixCreateRole(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                              int32_t nVipLevel, const std::string& nServerID,
                                              const std::string& szServerName, int32_t nCreateTime,
                                              const std::string& OP_SID) {
    ReportRole(__func__, VantrixPlatform::FUNC_CREATE_ROLE,
               {nUserID, szUserName, nLevel, nVipLevel, nServerID, szServerName, nCreateTime, OP_SID});
}

void Vantrix_LoginModule::OnVantrixLevelUP(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                           int32_t nVipLevel, const std::string& nServerID,
                                           const std::string& szServerName, int32_t nCreateTime,
                                           const std::string& OP_SID) {
    ReportRole(__func__, VantrixPlatform::FUNC_LEVEL_UP,
               {nUserID, szUserName, nLevel, nVipLevel, nServerID, szServerName, nCreateTime, OP_SID});
}

void Vantrix_LoginModule::OnVantrixOpenHomePage() {
    TellPlatform(VantrixPlatform::FUNC_OPEN_HOME_PAGE);
}

// The client keeps running after this call. It quits when an "exit" result with the success code
// arrives.
void Vantrix_LoginModule::OnVantrixExit() {
    TellPlatform(VantrixPlatform::FUNC_EXIT);
}

bool Vantrix_LoginModule::CheckVantrixForum() {
    return AskPlatform(VantrixPlatform::FUNC_HAS_FORUM);
}

// Does not ask CheckVantrixForum itself, so a caller that depends on the answer must ask first.
// The user center and customer service pairs work the same way.
void Vantrix_LoginModule::OnVantrixForum() {
    TellPlatform(VantrixPlatform::FUNC_OPEN_FORUM);
}

bool Vantrix_LoginModule::CheckVantrixUserCenter() {
    return AskPlatform(VantrixPlatform::FUNC_HAS_USER_CENTER);
}

void Vantrix_LoginModule::OnVantrixUserCenter() {
    TellPlatform(VantrixPlatform::FUNC_OPEN_USER_CENTER);
}

bool Vantrix_LoginModule::CheckVantrixCusomerService() {
    return AskPlatform(VantrixPlatform::FUNC_HAS_CUSTOMER_SERVICE);
}

void Vantrix_LoginModule::OnVantrixCusomerService() {
    TellPlatform(VantrixPlatform::FUNC_OPEN_CUSTOMER_SERVICE);
}

// Leaves UseTavikSDK and the voice flags alone, so another user can log in without starting the
// SDK again.
void Vantrix_LoginModule::ForgetUser() {
    mLoginTicket.reset();
    mLoginUserID.reset();
    mLoginUserName.reset();
}

// Also turns UseTavikSDK off, so the guarded calls do nothing until a Vantrix_BindCallBack starts
// again.
void Vantrix_LoginModule::Release() {
    ForgetUser();
    UseTavikSDK = InChannelSingleMode = IsOpenSpeakerMute = IsOpenMicrophoneMute = false;
}

}  // namespace VoApp
