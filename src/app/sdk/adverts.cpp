#include "app/sdk/adverts.h"

#include "app/sdk/bridge.h"
#include "app/sdk/login_module.h"
#include "app/sdk/vocabulary.h"

namespace VoApp {

using VantrixV4::VantrixAdVert;

namespace {

void TrackAdvert(const JsonMembers& params) {
    VantrixV4::Vantrix::getInstance().Invoke(VantrixAdVert::MODULE_NAME, VantrixAdVert::FUNC_TRACK, params);
}

}  // namespace

void Vantrix_Pex::Vantrix_Pex_Open() {
    TrackAdvert({{VantrixAdVert::KEY_EVENT_ID, "ad_open"}});
}

void Vantrix_Pex::Vantrix_Pex_Login(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                    const std::string& nServerID) {
    Vantrix_Pex_Custom(nUserID, szUserName, nLevel, nServerID, "ad_login");
}

void Vantrix_Pex::Vantrix_Pex_CreateRole(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                         const std::string& nServerID) {
    Vantrix_Pex_Custom(nUserID, szUserName, nLevel, nServerID, "ad_createrole");
}

void Vantrix_Pex::Vantrix_Pex_EffectiveLevel(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                             const std::string& nServerID) {
    Vantrix_Pex_Custom(nUserID, szUserName, nLevel, nServerID, "ad_levelup");
}

void Vantrix_Pex::Vantrix_Pex_Exit(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                   const std::string& nServerID) {
    Vantrix_Pex_Custom(nUserID, szUserName, nLevel, nServerID, "ad_exit");
}

void Vantrix_Pex::Vantrix_Pex_Custom(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                     const std::string& nServerID, const std::string& eventID) {
    TrackAdvert({
        {VantrixAdVert::KEY_EVENT_ID, eventID},
        {"osdk_user_id", Vantrix_LoginModule::mLoginUserID.value_or("")},
        {"serverId", nServerID},
        {"level", nLevel},
        {"roleId", nUserID},
        {"roleType", -1},
        {"roleCareer", -1},
        {"roleName", szUserName},
    });
}

}  // namespace VoApp
