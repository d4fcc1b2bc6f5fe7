#pragma once

// A message is one small struct: its fields, the list of those that travel, and what the client does on receipt.
//
//     struct Clt_A_Logout final : Message<Clt_A_Logout, MSGID::Clt_A_Logout> {
//         auto Received() { return std::tie(m_nLogoutType, m_nLogoutCode); }
//         void Execute(NetClient&) override;
//
//         uint8_t m_nLogoutType = 0;
//         uint8_t m_nLogoutCode = 0;
//     };
//
// Sent() lists what the client writes and Received() what it reads, both in the order of the wire; Fields() is one list
// for both. Without a list the body is empty. A body that is more than a list overrides Read or Write. base/packet.h
// says how each type travels.

#include <cstdint>
#include <span>
#include <string>
#include <tuple>

#include "base/packet.h"
#include "net/messages/ids.h"

namespace VoNet {

class NetClient;

class IMessage {
public:
    explicit IMessage(MSGID nID) : mID(nID) {}
    virtual ~IMessage() = default;

    virtual bool mLuaExecute() const { return false; }  // whether LuaExecute takes the place of Read and Execute
    MSG_EP mDestEndPoint() const { return DestinationOf(mID); }
    bool WeakNet() const { return IsWeakNet(mID); }

    virtual void Write(PacketOut&) {}
    // Returns false when the body is too short or wrong. The link then logs the message and doesn't call Execute.
    virtual bool Read(PacketIn&) { return true; }
    // Gets the link on which the message came. This one serves messages that only clients send: it logs the server's
    // mistake.
    virtual void Execute(NetClient&);
    virtual void LuaExecute(std::span<const uint8_t>) {}

    const MSGID mID;
};

// A message that the client decodes itself.
template <class Self, MSGID id>
class Message : public IMessage {
    static_assert(HasNamedID(id), "raise namedIDs in ids.h");

public:
    static constexpr MSGID ID = id;

    Message() : IMessage(id) {}

    std::tuple<> Fields() { return {}; }
    auto Sent() { return Whole().Fields(); }
    auto Received() { return Whole().Fields(); }

    void Write(PacketOut& packet) override {
        std::apply([&packet](const auto&... field) { packet.Write(field...); }, Whole().Sent());
    }
    bool Read(PacketIn& packet) override {
        return std::apply([&packet](auto&... field) { return packet.Read(field...); }, Whole().Received());
    }

private:
    Self& Whole() { return static_cast<Self&>(*this); }
};

// A message that the scripts decode. The function "Execute_" + its name gets it whole, header included, as a string of
// bytes.
class ILuaMessage final : public IMessage {
public:
    explicit ILuaMessage(MSGID nID) : IMessage(nID), m_function("Execute_" + MsgName(nID)) {}

    bool mLuaExecute() const override { return true; }
    void LuaExecute(std::span<const uint8_t> data) override;

private:
    std::string m_function;
};

}  // namespace VoNet
