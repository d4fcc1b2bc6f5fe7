#pragma once

#include <cstdint>
#include <optional>
#include <string>

namespace VoApp {

// The login through the platform's SDK, for the scripts:
//
// 1. They call OnVantrixLogin or OnVantrixLoginPage.
// 2. The SDK answers. Vantrix_CallBack stores the ticket, user and name, and refreshes the UI with "SDKLoginSuccess".
// 3. They call OnVantrixCheckTicket, which sends the ticket to the login server.
class Vantrix_LoginModule {
public:
    static void OnVantrixLoginPage();
    static void OnVantrixLogin();
    // Without a ticket it starts a login instead, and returns false.
    static bool OnVantrixCheckTicket(uint32_t nWorldID);

    // ---- Unless UseTavikSDK is true, these do nothing and return false or "".

    static std::string GetOpID();  // the operator's id
    static std::string GetOpGameID();
    static std::string GetDeviceID();
    static void OnVantrixLogout();

    static void OnVantrixEnterGame(int32_t nUserID, const std::string& szUserName, int32_t nLevel, int32_t nVipLevel,
                                   const std::string& nServerID, const std::string& szServerName, int32_t nCreateTime,
                                   const std::string& OP_SID);
    static void OnVantrixCreateRole(int32_t nUserID, const std::string& szUserName, int32_t nLevel, int32_t nVipLevel,
                                    const std::string& nServerID, const std::string& szServerName, int32_t nCreateTime,
                                    const std::string& OP_SID);
    static void OnVantrixLevelUP(int32_t nUserID, const std::string& szUserName, int32_t nLevel, int32_t nVipLevel,
                                 const std::string& nServerID, const std::string& szServerName, int32_t nCreateTime,
                                 const std::string& OP_SID);

    static void OnVantrixOpenHomePage();
    static void OnVantrixExit();  // the SDK asks the user whether to quit
    static bool CheckVantrixForum();
    static void OnVantrixForum();
    static bool CheckVantrixUserCenter();
    static void OnVantrixUserCenter();
    static bool CheckVantrixCusomerService();
    static void OnVantrixCusomerService();

    // ---- The scripts read and write these.

    static inline bool UseTavikSDK = false;  // true once a Vantrix_BindCallBack has started

    // All three are empty while nobody is logged in.
    static inline std::optional<std::string> mLoginTicket;
    static inline std::optional<std::string> mLoginUserID;
    static inline std::optional<std::string> mLoginUserName;

    // The state of the voice chat, which Vantrix_IM keeps.
    static inline bool InChannelSingleMode = false;
    static inline bool IsOpenSpeakerMute = false;
    static inline bool IsOpenMicrophoneMute = false;

    static void ForgetUser();
    static void Release();  // resets all of the above
};

}  // namespace VoApp
