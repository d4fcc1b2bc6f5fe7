#pragma once

// Whoever has a login ticket can log in as its user. So no ticket is written to the console or the log, and only
// trusted web pages get one.

#include <string>
#include <string_view>

namespace VoApp {

// Puts "***" in place of the ticket of the user who is logged in.
std::string MaskTicket(std::string text);
// The same for a result of the SDK, and also for each new ticket in it. If the text is not JSON, a ticket in it can't
// be found, so only its size is told.
std::string MaskTicketsInResult(const std::string& result);

// Whether the address is https, on one of the hosts that the client's table lists in TicketHosts.
bool MayReceiveTicket(std::string_view url);

}  // namespace VoApp
