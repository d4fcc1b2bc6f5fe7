#pragma once

#include <cstdint>
#include <string>

namespace VoApp {

// Reports what a player does to the SDK's advert tracking.
class Vantrix_Pex {
public:
    static void Vantrix_Pex_Open();
    static void Vantrix_Pex_Login(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                  const std::string& nServerID);
    static void Vantrix_Pex_CreateRole(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                       const std::string& nServerID);
    static void Vantrix_Pex_EffectiveLevel(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                           const std::string& nServerID);
    static void Vantrix_Pex_Exit(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                 const std::string& nServerID);
    static void Vantrix_Pex_Custom(int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                                   const std::string& nServerID, const std::string& eventID);
};

}  // namespace VoApp
