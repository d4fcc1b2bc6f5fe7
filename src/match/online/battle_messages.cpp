/*
 * Reads the battle server's messages and passes them on. Most Execute methods turn a message into
 * an event or a call to the scripts, some after storing a value in ClientMatch. Frames are
 * different: they go to LockStepMgr while the message is still being read, and a frame that can't
 * be read makes the battle link fail.
 */
#include "match/online/battle_messages.h"

#include "base/events/match_records.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "match/lock_step/lock_step.h"
#include "match/online/match_client.h"

namespace VoWorld {

namespace {

// OnKeyFrame takes the inputs from the same packet, which must then stand at the next frame.
bool ReadServerFrame(PacketIn& packet, bool bCombatData) {
    uint32_t nFrameID = 0;
    uint8_t nDataCount = 0;
    return packet.Read(nFrameID, nDataCount) &&
           LockStepMgr::Instance().OnKeyFrame(nFrameID, nDataCount, packet, bCombatData);
}

void FailBattleLink() {
    if (NetClient* link = NetClientManager::Instance().GetNetClient(NetClientID::Combat))
        link->OnError(NetErrorCode::Recv);
}

}  // namespace

bool Clt_B_Login::Read(PacketIn& packet) {
    // After a failure the message ends with the result, so asking for the room would make a valid
    // message unreadable.
    return packet.Read(m_nResult) && (m_nResult != 0 || packet.Read(m_szIMRoomID));
}

void Clt_B_Login::Execute(NetClient&) {
    if (m_nResult != 0) {
        TRACE::LogWarning("Clt_B_Login::Excute 登录战斗服失败，错误码为：{0}", m_nResult);
        VoHelper::CallLuaFunc("OnEnterMainUI");
        return;
    }
    ClientMatch::Instance().mIMRoomID = m_szIMRoomID;
    TRACE::LogWarning("Login Battle Server OK ....");
    EventEngine::Instance().FireExecute(VoEventID::Clients, VoEventType::BattleLoginDone);
}

void Clt_B_StartChooseHero::Execute(NetClient&) {
    SMatchStartChooseHeroContext context;
    context.nTimeLength = m_nTimeLength;
    context.nStartTime = m_nStartTime;
    EventEngine::Instance().FireExecute(VoEventID::Clients, VoEventType::StartChooseHero, 0, context);
}

void Clt_B_StartLoad::Execute(NetClient&) {
    EventEngine::Instance().FireExecute(VoEventID::Clients, VoEventType::WaitStartLoad);
}

void Clt_B_LoadProgress::Execute(NetClient&) {
    ClientMatch::Instance().UpdateProgress(m_nUserID, m_nProgress);
    EventEngine::Instance().FireExecute(VoEventID::Clients, VoEventType::LoadProgressUpdate);
}

bool Clt_B_KeyFrame::Read(PacketIn& packet) {
    bool isWhole = packet.Read(m_nKeyFrameCount);
    // Stops at the first bad frame. The frames before it have already been handed over.
    for (int i = 0; isWhole && i < m_nKeyFrameCount; ++i)
        isWhole = ReadServerFrame(packet, false);
    if (!isWhole) FailBattleLink();
    return isWhole;
}

bool Clt_B_CombatData::Read(PacketIn& packet) {
    bool isWhole = packet.Read(m_nDataLen);
    // Measured after the length field. With 100 bytes left and a length of 30, the loop ends once
    // 70 or fewer remain.
    const size_t size = packet.Rest().size();
    while (isWhole && size - packet.Rest().size() < m_nDataLen)
        isWhole = ReadServerFrame(packet, true);
    if (!isWhole) FailBattleLink();
    return isWhole;
}

void Clt_B_CombatData::Execute(NetClient&) {
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatReconnection);
}

void Clt_B_BroadcastOption::Execute(NetClient&) {
    SBroadcastContext context;
    context.nUserID = m_nUserID;
    context.nData1 = m_nData1;
    // The option's number is used directly as the event type, so the two enums must agree.
    EventEngine::Instance().FireExecute(VoEventID::Broadcast, static_cast<VoEventType>(m_nOPType), 0, context);
}

bool Clt_B_PraiseList::Read(PacketIn& packet) {
    // Read appends, so entries from an earlier read must go first.
    m_PraiseList.clear();
    uint8_t nCount = 0;
    if (!packet.Read(nCount)) return false;
    for (; nCount > 0; --nCount) {
        uint32_t nUserID = 0;
        uint8_t nPraiseCount = 0;
        if (!packet.Read(nUserID, nPraiseCount)) return false;
        m_PraiseList.insert(m_PraiseList.end(), {nUserID, nPraiseCount});
    }
    return true;
}

void Clt_B_PraiseList::Execute(NetClient&) {
    VoHelper::FreshUI({"OnPraiseAction", m_PraiseList});
}

}  // namespace VoWorld
