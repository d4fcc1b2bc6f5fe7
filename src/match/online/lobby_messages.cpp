/*
 * Handles three messages of the base link: one refreshes the scripts' count for the player search,
 * one goes back with the client's public key filled in, and one becomes a combat event.
 */
#include "match/online/lobby_messages.h"

#include <vector>

#include "base/events/match_records.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "match/online/match_client.h"
#include "net/links/manager.h"

namespace VoWorld {

void Clt_W_MatchCount::Execute(NetClient&) {
    // The scripts get the user count first, although the message brings the seat count first.
    VoHelper::FreshUI({"MatchCount", std::vector<int32_t>{m_nUserCount, m_nSeatCount}});
}

void Clt_W_InCombat::Execute(NetClient&) {
    m_nClientPublicKey = ClientMatch::Instance().mIntClientPublicKey();
    NetClientManager::Instance().SendMsg(NetClientID::Base, *this);
}

void Clt_G_CombatClose::Execute(NetClient&) {
    TRACE::LogWarning("Clt_G_CombatClose::Excute 战斗被系统强制关闭了  m_nCloseType:{0}", m_nCloseType);
    SCombatCloseContext context;
    context.nColoseType = m_nCloseType;
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatClose, 0, context);
}

}  // namespace VoWorld
