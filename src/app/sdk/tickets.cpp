/*
 * Masks login tickets in text meant for the console, and decides by its host whether a web address
 * may be given one. Both masking functions rely on the ticket stored in Vantrix_LoginModule.
 */
#include "app/sdk/tickets.h"

#include <algorithm>
#include <cctype>
#include <stdexcept>
#include <vector>

#include "app/sdk/json.h"
#include "app/sdk/login_module.h"
#include "base/text/convert.h"
#include "base/text/format.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"

namespace VoApp {

namespace {

void MaskSecret(std::string& text, std::string_view secret) {
    constexpr std::string_view mask = "***";
    // An empty text is found at every position, so the loop would never end. It comes up whenever
    // nobody is logged in.
    if (secret.empty()) return;
    // The search goes on behind the mask, so a secret such as "*" is not found again inside it.
    for (size_t at = text.find(secret); at != text.npos; at = text.find(secret, at + mask.size()))
        text.replace(at, secret.size(), mask);
}

}  // namespace

std::string MaskTicket(std::string text) {
    MaskSecret(text, Vantrix_LoginModule::mLoginTicket.value_or(""));
    return text;
}

std::string MaskTicketsInResult(const std::string& result) {
    try {
        const JsonDocument document(result);
        std::vector<std::string> tickets = document.StringsNamedWith("ticket");
        tickets.push_back(Vantrix_LoginModule::mLoginTicket.value_or(""));
        std::string text = document.ToString();
        // Both sides use escaped JSON: a quote in a ticket stands as \" in the text, and the raw
        // ticket would not match.
        for (const std::string& ticket : tickets)
            MaskSecret(text, EscapeForJson(ticket));
        return text;
    } catch (const std::runtime_error&) {
        return VoBase::Format("({0} bytes that are not JSON)", result.size());
    }
}

bool MayReceiveTicket(std::string_view url) {
    constexpr std::string_view scheme = "https://";
    if (!url.starts_with(scheme)) return false;
    url.remove_prefix(scheme.size());
    // All before the path must be the host, so that "trusted.example@other.example" doesn't pass.
    const std::string_view host = url.substr(0, url.find_first_of("/?#"));
    // The whole host must match, including a port, but case doesn't matter. An empty entry in the
    // list matches nothing, not even an empty host.
    const auto isHost = [host](std::string_view trusted) {
        const auto lower = [](unsigned char sign) { return std::tolower(sign); };
        return !trusted.empty() && std::ranges::equal(trusted, host, {}, lower, lower);
    };
    return std::ranges::any_of(VoBase::Split(VoScheme::Scp<VoScheme::SchemeClient>().mScpSDK.szTicketHosts, ';'),
                               isHost);
}

}  // namespace VoApp
