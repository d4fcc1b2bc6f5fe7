#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "base/game/links.h"
#include "base/packet.h"
#include "net/messages/ids.h"

namespace VoApp {

// How a script sends a message: Clear, one Write for each field of the body, then one of the Send functions. All
// scripts share one body, and sending doesn't clear it. What a link can't send is lost without notice. Before Init
// every other member throws.
class NetUtil {
public:
    static void Init() { m_PacketOut.emplace(); }
    static void Release() { m_PacketOut.reset(); }
    static void Clear() { Body().Clear(); }

    static void WriteByte(uint8_t value) { Body().Write(value); }
    static void WriteSbyte(int8_t value) { Body().Write(value); }
    static void WriteShort(int16_t value) { Body().Write(value); }
    static void WriteUshort(uint16_t value) { Body().Write(value); }
    static void WriteInt(int32_t value) { Body().Write(value); }
    static void WriteUint(uint32_t value) { Body().Write(value); }
    static void WriteLong(int64_t value) { Body().Write(value); }
    static void WriteUlong(uint64_t value) { Body().Write(value); }
    static void WriteFloat(float value) { Body().Write(value); }
    static void WriteDouble(double value) { Body().Write(value); }
    static void WriteBool(bool value) { Body().Write(value); }
    static void WriteU8String(const std::string& value) { Body().WriteU8String(value); }
    static void WriteU16String(const std::string& value) { Body().WriteU16String(value); }

    static void SendMsg(VoNet::MSGID nID) { Send(VoBase::NetClientID::Base, nID); }
    static void SendLoginMsg(VoNet::MSGID nID) { Send(VoBase::NetClientID::Login, nID); }
    static void SendBattleMsg(VoNet::MSGID nID) { Send(VoBase::NetClientID::Combat, nID); }

private:
    static VoBase::PacketOut& Body();
    static void Send(VoBase::NetClientID link, VoNet::MSGID nID);

    static inline std::optional<VoBase::PacketOut> m_PacketOut;
};

}  // namespace VoApp
