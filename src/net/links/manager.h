#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <tuple>

#include "base/game/links.h"
#include "net/links/net_client.h"
#include "net/messages/pool.h"

namespace VoNet {

// Owns the three links, and keeps each one's round trip and server clock. Times are in milliseconds. What is sent on a
// link that doesn't exist or isn't up is lost without notice.
class NetClientManager {
public:
    static NetClientManager& Instance();

    // A link that exists is closed and used again, with its address.
    NetClient* CreateNetClient(NetClientID nID, bool bTcp);
    NetClient* GetNetClient(NetClientID nID) const { return m_NetList.at(nID).get(); }  // null: there is none
    void ReleaseNetClient(NetClientID nID);
    void Release();
    void OnReconnect();  // closes all links, and lets the base link try again

    // Steps the links and hands over what has arrived. The main loop calls it in each frame and each fixed step.
    void Dispatch();

    void SendMsg(NetClientID nID, IMessage& msg) const;
    void SendMsg(NetClientID nID, MSGID nMsgID, std::span<const uint8_t> pData) const;
    // Fills the pooled M with one value for each field of its Sent(), and sends it:
    //     Send<Clt_B_ObjMove>(NetClientID::Combat, x, z);
    template <class M, class... Values>
    void Send(NetClientID nID, const Values&... values) const {
        if (!GetNetClient(nID)) return;
        const std::shared_ptr<M> msg = MessagePool::Instance().Get<M>();
        if (!msg) return LogUnregistered(M::ID);
        msg->Sent() = std::tie(values...);
        SendMsg(nID, *msg);
    }

    // From ClearTempRTT to EndTempRTT or SetServerTime an answer is awaited, and mRTT is at least the time waited.
    void ClearTempRTT(NetClientID nID);
    void EndTempRTT(NetClientID nID) { m_Times.at(nID).bTempRTTCheck = false; }
    // Takes the answer to a heartbeat: when the client sent it, and when the server answered.
    void SetServerTime(NetClientID nID, uint64_t nClientTime, uint64_t nServerTime);
    uint64_t GetCurServerMillTime(NetClientID nID) const;
    uint32_t GetCurServerTime(NetClientID nID) const;  // in seconds

    std::shared_ptr<IVoConnection> NewConnection(NetClientID nID, bool bTcp) const;

    std::array<uint64_t, NetClientID::Max> mRTT{};
    // While this is set, it makes the links' connections in place of sockets: see tests/support/net/fake_network.h.
    std::function<std::shared_ptr<IVoConnection>(NetClientID nID, bool bTcp)> mConnectionFactory;

private:
    // These count from 1970.
    struct LinkTimes {
        bool bTempRTTCheck = false;    // an answer is awaited
        uint64_t nTempRTT = 0;         // since when
        uint64_t nLocalTime = 0;       // when the last heartbeat was answered
        uint64_t nServerMillTime = 0;  // the server's time at that moment
    };

    void ResetRTT(NetClientID nID);
    static void LogUnregistered(MSGID nMsgID);

    std::array<std::shared_ptr<NetClient>, NetClientID::Max> m_NetList;
    std::array<LinkTimes, NetClientID::Max> m_Times;
};

}  // namespace VoNet
