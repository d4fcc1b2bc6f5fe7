#pragma once

// The messages of the battle link that the client writes or reads itself. One without a Received list and an Execute
// is only logged when it comes from the server.

#include <cstdint>
#include <tuple>
#include <vector>

#include "base/events/event_catalogue.h"
#include "net/links/manager.h"
#include "net/messages/message.h"

namespace VoWorld {

using namespace VoNet;

// Sends a message with one value for each field of its Sent(). Without a battle link it does nothing.
template <class M, class... Values>
void SendToBattle(const Values&... values) {
    NetClientManager::Instance().Send<M>(NetClientID::Combat, values...);
}

// Before the combat

struct Clt_B_Login final : Message<Clt_B_Login, MSGID::Clt_B_Login> {
    auto Sent() { return std::tie(m_nBattleKey, m_nBattleLoginKey); }
    bool Read(PacketIn& packet) override;  // the result, and after a success the room
    void Execute(NetClient&) override;

    U8String m_nBattleKey;
    uint64_t m_nBattleLoginKey = 0;
    uint16_t m_nResult = 0;  // 0: success
    U16String m_szIMRoomID;
};

struct Clt_B_StartChooseHero final : Message<Clt_B_StartChooseHero, MSGID::Clt_B_StartChooseHero> {
    auto Received() { return std::tie(m_nTimeLength, m_nStartTime); }
    void Execute(NetClient&) override;

    uint32_t m_nTimeLength = 0;  // the server and the scripts agree on the units of both
    uint32_t m_nStartTime = 0;
};

struct Clt_B_StartLoad final : Message<Clt_B_StartLoad, MSGID::Clt_B_StartLoad> {
    void Execute(NetClient&) override;
};

// The client reports each stage of its loading. The server passes the percentage on to all players, the sender too.
struct Clt_B_LoadProgress final : Message<Clt_B_LoadProgress, MSGID::Clt_B_LoadProgress> {
    auto Sent() { return std::tie(m_nProgress, m_nProgressType, m_nCost); }
    auto Received() { return std::tie(m_nUserID, m_nProgress); }
    void Execute(NetClient&) override;

    uint8_t m_nProgress = 0;      // percent
    uint8_t m_nProgressType = 0;  // a DungeonLoadProgress
    uint32_t m_nCost = 0;         // the milliseconds that the stage took
    uint32_t m_nUserID = 0;
};

// The player's inputs. The server puts the input's type and the user id in front of such a body, and so makes it an
// LSOpData.

struct Clt_B_ObjMove final : Message<Clt_B_ObjMove, MSGID::Clt_B_ObjMove> {
    auto Sent() { return std::tie(m_nDirX, m_nDirZ); }

    int32_t m_nDirX = 0;
    int32_t m_nDirZ = 0;
};

struct Clt_B_StopMove final : Message<Clt_B_StopMove, MSGID::Clt_B_StopMove> {};

struct Clt_B_ObjSkill final : Message<Clt_B_ObjSkill, MSGID::Clt_B_ObjSkill> {
    auto Sent() { return std::tie(m_nSkillType, m_nDataX, m_nDataY, m_nDataZ, m_nLongPassTime); }

    uint8_t m_nSkillType = 0;
    int32_t m_nDataX = 0;
    int32_t m_nDataY = 0;
    int32_t m_nDataZ = 0;
    int32_t m_nLongPassTime = 0;
};

struct Clt_B_StopSkill final : Message<Clt_B_StopSkill, MSGID::Clt_B_StopSkill> {
    auto Sent() { return std::tie(m_nSkillType); }

    uint8_t m_nSkillType = 0;
};

// The server's frames. A frame is its id as u32, the number of its inputs as u8, and for each input the type as u8 and
// the fields. Read hands each frame to LockStepMgr. After a frame that can't be read this client would play another
// match than the others, so the battle link fails as if its connection had broken.

struct Clt_B_KeyFrame final : Message<Clt_B_KeyFrame, MSGID::Clt_B_KeyFrame> {
    bool Read(PacketIn& packet) override;  // m_nKeyFrameCount, then the frames
    void Execute(NetClient&) override {}

    uint8_t m_nKeyFrameCount = 0;
};

// A part of the frames so far, for a player who rejoins.
struct Clt_B_CombatData final : Message<Clt_B_CombatData, MSGID::Clt_B_CombatData> {
    bool Read(PacketIn& packet) override;  // m_nDataLen, then that many bytes of frames
    void Execute(NetClient&) override;

    uint16_t m_nDataLen = 0;
};

// During the combat

// Sent at each kick-off.
struct Clt_B_CombatStart final : Message<Clt_B_CombatStart, MSGID::Clt_B_CombatStart> {};

// Sent at each goal.
struct Clt_B_CombatScore final : Message<Clt_B_CombatScore, MSGID::Clt_B_CombatScore> {
    auto Sent() { return std::tie(m_nHomeScore, m_nAwayScore); }

    uint16_t m_nHomeScore = 0;
    uint16_t m_nAwayScore = 0;
};

// A report of the desync check.
struct Clt_B_CombatDataVerify final : Message<Clt_B_CombatDataVerify, MSGID::Clt_B_CombatDataVerify> {
    auto Sent() { return std::tie(nReportNumber, szData); }
    auto Received() { return std::tie(nResult); }
    void Execute(NetClient&) override {}

    uint32_t nReportNumber = 0;  // from 1
    U16String szData;            // the digest
    uint16_t nResult = 0;
};

// A face or an instruction that a player shows to the others.
struct Clt_B_BroadcastOption final : Message<Clt_B_BroadcastOption, MSGID::Clt_B_BroadcastOption> {
    auto Fields() { return std::tie(m_nUserID, m_nOPType, m_nData1); }
    void Execute(NetClient&) override;

    uint32_t m_nUserID = 0;
    BroadcastOptionType m_nOPType = BroadcastOptionType::None;
    uint32_t m_nData1 = 0;
};

// After the combat

// CombatRecord::SendVerifyData writes the bodies that the client sends.
struct Clt_B_CombatEnd final : Message<Clt_B_CombatEnd, MSGID::Clt_B_CombatEnd> {
    auto Received() { return std::tie(m_nResult); }
    void Execute(NetClient&) override {}

    uint16_t m_nResult = 0;
};

// Asks how often each player has been praised.
struct Clt_B_PraiseList final : Message<Clt_B_PraiseList, MSGID::Clt_B_PraiseList> {
    bool Read(PacketIn& packet) override;  // a count as u8, then for each player his id as u32 and his praises as u8
    void Execute(NetClient&) override;

    std::vector<uint32_t> m_PraiseList;  // user id, praises, user id, praises, ...
};

}  // namespace VoWorld
