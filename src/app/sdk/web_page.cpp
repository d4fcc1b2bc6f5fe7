/*
 * Sends the SDK one call with the page's address and the player's identity, after deciding whether
 * the login ticket may go along.
 */
#include "app/sdk/web_page.h"

#include "app/sdk/bridge.h"
#include "app/sdk/login_module.h"
#include "app/sdk/tickets.h"
#include "base/log.h"

namespace VoApp {

void Vantrix_H5::OpenH5URL(const std::string& url, int32_t nUserID, const std::string& szUserName, int32_t nLevel,
                           int32_t nVipLevel, const std::string& nServerID, const std::string& szServerName) {
    std::string ticket = Vantrix_LoginModule::mLoginTicket.value_or("");
    // With no login there is no ticket, so the host isn't checked and the warning appears only
    // when a ticket is really withheld.
    if (!ticket.empty() && !MayReceiveTicket(url)) {
        VoBase::TRACE::LogWarning(
            "Vantrix_H5::OpenH5URL the page gets no ticket: it is not https, or not in TicketHosts");
        // The page still opens, and the player's id, name, level and server still go with it; just
        // the ticket is blank.
        ticket.clear();
    }
    const JsonMembers params{
        {"h5url", url},
        {"ticket", ticket},
        {"gameId", Vantrix_LoginModule::GetOpGameID()},
        {"opId", Vantrix_LoginModule::GetOpID()},
        {"role_id", nUserID},
        {"role_name", szUserName},
        {"level", nLevel},
        {"vip_grade", nVipLevel},
        {"server_id", nServerID},
        {"server_name", szServerName},
        {"extend", ""},
        {"mobAppKey", ""},
        {"mobAppSecret", ""},
    };
    VantrixV4::Vantrix::getInstance().Invoke("h5sdk", "openH5View", params);
}

}  // namespace VoApp
