/*
 * Turns message ids into names and derives from the name which server handles a message.
 * DestinationOf reads a table that its first call builds through MsgName and DestinationByName, so
 * a new id needs no entry of its own, only the right prefix.
 */
#include "net/messages/ids.h"

#include <algorithm>
#include <array>
#include <string_view>
#include <utility>

#include "base/text/enum_name.h"

namespace VoNet {

namespace {

MSG_EP DestinationByName(std::string_view name) {
    using enum MSG_EP;
    constexpr std::pair<std::string_view, MSG_EP> prefixes[] = {
        {"Clt_A_", Agent}, {"Clt_B_", Battle}, {"Clt_Cht_", Chat}, {"Clt_G_", Game},
        {"Clt_L_", Login}, {"Clt_V_", Video},  {"Clt_W_", World},
    };
    for (const auto& [prefix, endPoint] : prefixes)
        if (name.starts_with(prefix)) return endPoint;
    // Id 82 has no name, so MsgName gives its number, no prefix fits and the result is Invalid.
    return Invalid;
}

}  // namespace

// The second range covers just CLIENT_END and Max, 1024 and 1025, so the gap from 128 up isn't
// searched.
std::string MsgName(MSGID nID) {
    return nID < MSGID::CLIENT_END ? EnumName<0, namedIDs>(nID) : EnumName<static_cast<int>(MSGID::CLIENT_END), 2>(nID);
}

MSG_EP DestinationOf(MSGID nID) {
    static const auto destinations = [] {
        std::array<MSG_EP, namedIDs> byID{};
        for (size_t id = 0; id < byID.size(); ++id)
            byID[id] = DestinationByName(MsgName(static_cast<MSGID>(id)));
        return byID;
    }();
    const auto id = static_cast<size_t>(nID);
    return id < destinations.size() ? destinations[id] : MSG_EP::Invalid;
}

bool IsWeakNet(MSGID nID) {
    using enum MSGID;
    constexpr MSGID gated[] = {Clt_L_Login,       Clt_L_Login3rd,   Clt_W_RequestMatch,     Clt_G_LuaRequest,
                               Clt_G_BuddyDetail, Clt_Cht_OpenMail, Clt_V_CombatRecordList, Clt_V_CombatDatas};
    return std::ranges::find(gated, nID) != std::end(gated);
}

}  // namespace VoNet
