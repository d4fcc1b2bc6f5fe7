#pragma once

#include <cstdint>
#include <string>

namespace VoApp {

class Vantrix_H5 {
public:
    // Opens a page in the SDK's web view, and tells it who the player is. A page that may not receive the login ticket
    // (see tickets.h) gets an empty one.
    static void OpenH5URL(const std::string& url, int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                          int32_t nVipLevel, const std::string& nServerID, const std::string& szServerName);
};

}  // namespace VoApp
