/*
 * Holds the links by ID, steps them, and estimates each server's clock. Dispatch updates the links
 * first and then empties VoNetCenter's queue, which is where the links' handlers run. ClearTempRTT
 * starts a wait for an answer and SetServerTime ends it with a measured round trip; in between,
 * Dispatch raises mRTT as the wait grows.
 */
#include "net/links/manager.h"

#include <algorithm>
#include <utility>

#include "base/log.h"
#include "net/connections/tcp_connection.h"
#include "net/connections/udp_connection.h"
#include "platform/clock.h"

namespace VoNet {

namespace {

constexpr NetClientID allLinks[] = {NetClientID::Login, NetClientID::Base, NetClientID::Combat};

// A clock that was set back gives 0.
uint64_t TimeBetween(uint64_t earlier, uint64_t later) {
    return later > earlier ? later - earlier : 0;
}

}  // namespace

NetClientManager& NetClientManager::Instance() {
    // The manager is never destroyed: Release closes its links, while the log and the event engine still exist.
    static NetClientManager& manager = *new NetClientManager;
    return manager;
}

NetClient* NetClientManager::CreateNetClient(NetClientID nID, bool bTcp) {
    // A link that is used again stays the same object, so pointers to it remain valid; its
    // connection is new, and so are the keys of a NetClientRC4. Combat is the one link without a
    // cipher.
    std::shared_ptr<NetClient>& link = m_NetList.at(nID);
    if (link)
        link->Close();
    else
        link = nID == NetClientID::Combat ? std::make_shared<NetClient>() : std::make_shared<NetClientRC4>();
    link->Create(nID, bTcp);
    ResetRTT(nID);
    return link.get();
}

std::shared_ptr<IVoConnection> NetClientManager::NewConnection(NetClientID nID, bool bTcp) const {
    if (mConnectionFactory) return mConnectionFactory(nID, bTcp);
    if (bTcp) return std::make_shared<VoTcpConnection>();
    return std::make_shared<VoUdpConnection>();
}

void NetClientManager::ReleaseNetClient(NetClientID nID) {
    if (!GetNetClient(nID)) return;
    // The entry is emptied before Close fires its event, so GetNetClient gives null by then, and
    // another release of this ID does nothing.
    std::exchange(m_NetList[nID], nullptr)->Close();
    EndTempRTT(nID);
}

void NetClientManager::Release() {
    for (const NetClientID id : allLinks)
        ReleaseNetClient(id);
}

void NetClientManager::OnReconnect() {
    for (const NetClientID id : allLinks) {
        if (!m_NetList[id]) continue;
        m_NetList[id]->Close();
        ResetRTT(id);
    }
    // This has to follow the closing, because Close sets the status to None and would undo
    // Reconnecting.
    if (NetClient* base = GetNetClient(NetClientID::Base)) base->StartReconnect();
}

void NetClientManager::Dispatch() {
    for (const NetClientID id : allLinks) {
        // The copy keeps the link alive should something that Update calls release it.
        if (const std::shared_ptr<NetClient> link = m_NetList[id]) link->Update();
        // The wait can only raise the value: with an mRTT of 80, a wait of 50 leaves 80 and a wait
        // of 200 gives 200. So a silent server soon counts as a slow one.
        if (m_Times[id].bTempRTTCheck) mRTT[id] = std::max(mRTT[id], TimeBetween(m_Times[id].nTempRTT, Clock::Utc()));
    }
    VoNetCenter::Instance().Dispatch();
}

void NetClientManager::SendMsg(NetClientID nID, IMessage& msg) const {
    // A refused message calls a script, which may release the link.
    if (const std::shared_ptr<NetClient> link = m_NetList.at(nID)) link->SendMsg(msg);
}

void NetClientManager::SendMsg(NetClientID nID, MSGID nMsgID, std::span<const uint8_t> pData) const {
    if (const std::shared_ptr<NetClient> link = m_NetList.at(nID)) link->SendMsg(nMsgID, pData);
}

void NetClientManager::LogUnregistered(MSGID nMsgID) {
    TRACE::LogError("NetClientManager::Send the message is not in the pool, id={0}", MsgName(nMsgID));
}

void NetClientManager::ClearTempRTT(NetClientID nID) {
    m_Times.at(nID).nTempRTT = Clock::Utc();
    m_Times[nID].bTempRTTCheck = true;
}

void NetClientManager::ResetRTT(NetClientID nID) {
    // The wait must end too, or the next Dispatch would raise mRTT again from the old start.
    EndTempRTT(nID);
    mRTT[nID] = 0;
}

void NetClientManager::SetServerTime(NetClientID nID, uint64_t nClientTime, uint64_t nServerTime) {
    LinkTimes& times = m_Times.at(nID);
    times.nLocalTime = Clock::Utc();
    // The answer is taken to have travelled for half the round trip. Sent at 1000, answered at a
    // server time of 5000 and received at 1200, it gives an mRTT of 200 and a server time of 5100
    // at local time 1200.
    mRTT[nID] = TimeBetween(nClientTime, times.nLocalTime);
    times.nServerMillTime = nServerTime + mRTT[nID] / 2;
    times.bTempRTTCheck = false;
}

uint64_t NetClientManager::GetCurServerMillTime(NetClientID nID) const {
    // Adds the local time that has passed since the last answer: in the example of SetServerTime,
    // local time 1700 gives 5600. Before the first answer both stored times are 0, and the result
    // is the local clock. ResetRTT leaves them alone, so the estimate goes on while a link is made
    // anew.
    return Clock::Utc() + m_Times.at(nID).nServerMillTime - m_Times[nID].nLocalTime;
}

uint32_t NetClientManager::GetCurServerTime(NetClientID nID) const {
    return static_cast<uint32_t>(GetCurServerMillTime(nID) / 1000);
}

}  // namespace VoNet
