#pragma once

// The messages of logging in and out that don't go to the scripts whole.

#include "base/script_bridge.h"
#include "net/messages/message.h"

namespace VoNet {

// The scripts send it; an answer is ignored.
struct Clt_L_SmsCode final : Message<Clt_L_SmsCode, MSGID::Clt_L_SmsCode> {
    void Execute(NetClient&) override {}
};

// The login with a ticket of the platform's SDK.
struct Clt_L_Login3rd final : Message<Clt_L_Login3rd, MSGID::Clt_L_Login3rd> {
    auto Sent() { return std::tie(m_nWorldID, m_szLoginTag, m_szLoginKey, m_szExtendJson); }

    uint32_t m_nWorldID = 0;
    U8String m_szLoginTag;   // the SDK's user id
    U16String m_szLoginKey;  // the ticket
    U16String m_szExtendJson;
};

struct Clt_A_Logout final : Message<Clt_A_Logout, MSGID::Clt_A_Logout> {
    static constexpr uint8_t silentType = 1;

    auto Received() { return std::tie(m_nLogoutType, m_nLogoutCode); }
    void Execute(NetClient&) override {
        if (m_nLogoutType != silentType) VoHelper::CallLuaFunc("OnClt_A_Logout", {int64_t{m_nLogoutType}});
    }

    uint8_t m_nLogoutType = 0;
    uint8_t m_nLogoutCode = 0;
};

}  // namespace VoNet
