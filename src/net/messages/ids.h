#pragma once

#include <cstdint>
#include <string>

#include "base/packet.h"

namespace VoNet {

using namespace VoBase;

// Who sends or handles a message.
enum class MSG_EP : uint8_t {
    Invalid = 0,
    Client = 1,
    Agent = 2,
    Game = 3,
    Center = 4,
    World = 5,
    Database = 6,
    Login = 7,
    Monitor = 8,
    DBCache = 9,
    Battle = 10,
    Chat = 11,
    Match = 12,
    Video = 13,
    Max,
};

// Every message between the client and its servers. The letters after "Clt_" name the server that handles it: Agent,
// Battle, Chat (Cht), Game, Login, Video or World.
enum class MSGID : uint16_t {
    None = 0,
    CLIENT_START = 1,
    Clt_A_Handshake = 2,
    Clt_A_Heartbeat = 3,
    Clt_G_Login = 4,
    Clt_G_NewActor = 5,
    Clt_W_RequestMatch = 6,
    Clt_B_MatchList = 7,
    Clt_B_LoadProgress = 8,
    Clt_W_MatchSuccess = 9,
    Clt_B_Handshake = 10,
    Clt_B_Heartbeat = 11,
    Clt_B_Login = 12,
    Clt_B_CombatReady = 13,
    Clt_B_StartChooseHero = 14,
    Clt_B_ChooseHero = 15,
    Clt_B_ObjMove = 16,
    Clt_B_StopMove = 17,
    Clt_B_KeyFrame = 18,
    Clt_B_ObjSkill = 19,
    Clt_B_StopSkill = 20,
    Clt_B_StartLoad = 21,
    Clt_B_CombatEnd = 22,
    Clt_W_CombatWithAI = 23,
    Clt_W_MatchCount = 24,
    Clt_W_ChooseScene = 25,
    Clt_B_BroadcastOption = 26,
    Clt_L_Login = 27,
    Clt_L_SmsCode = 28,
    Clt_L_Register = 29,
    Clt_L_LoginWithMobile = 30,
    Clt_G_ActorBase = 31,
    Clt_W_BuddyList = 32,
    Clt_W_BuddyApply = 33,
    Clt_W_BuddyAccept = 34,
    Clt_W_BuddyDelete = 35,
    Clt_W_BuddyApplyList = 36,
    Clt_W_BuddySearch = 37,
    Clt_W_TeamInvite = 38,
    Clt_W_TeamInviteResp = 39,
    Clt_W_TeamAccept = 40,
    Clt_W_TeamAcceptResp = 41,
    Clt_W_TeamList = 42,
    Clt_W_TeamKickOut = 43,
    Clt_W_TeamDismiss = 44,
    Clt_W_TeamSetMatchType = 45,
    Clt_W_TeamMemberReady = 46,
    Clt_W_TeamMemberChooseHero = 47,
    Clt_Cht_Chat = 48,
    Clt_Cht_ChatMsg = 49,
    Clt_L_Login3rd = 50,
    Clt_L_LoginResult = 51,
    Clt_G_ActorHero = 52,
    Clt_G_ActorItem = 53,
    Clt_G_LuaRequest = 54,
    Clt_G_CombatEnd = 55,
    Clt_G_ActorWish = 56,
    Clt_W_RankingList = 57,
    Clt_G_ActorLogicData = 58,
    Clt_G_ActivityUpdate = 59,
    Clt_A_Logout = 60,
    Clt_B_CombatDataVerify = 61,
    Clt_B_Praise = 62,
    Clt_B_DungeonExit = 63,
    Clt_B_CombatScore = 64,
    Clt_B_CombatStart = 65,
    Clt_G_Relogin = 66,
    Clt_W_InCombat = 67,
    Clt_B_CombatData = 68,
    Clt_Cht_MailList = 69,
    Clt_Cht_OpenMail = 70,
    Clt_Cht_NewMail = 71,
    Clt_W_BuddyNotice = 72,
    Clt_L_LoginQueue = 73,
    Clt_G_CombatClose = 74,
    Clt_B_PraiseList = 75,
    Clt_W_BuddyDetail = 76,
    Clt_G_BuddyDetail = 77,
    Clt_W_TeamRecruit = 78,
    Clt_W_JoinRecruit = 79,
    Clt_G_ItemOp = 80,
    Clt_W_MatchOpenList = 81,
    Clt_W_TeamMemberChoosePosition = 83,
    Clt_B_MemberChoosePosition = 84,
    Clt_G_WeekyHeroList = 85,
    Clt_W_Report = 86,
    Clt_V_CombatRecordList = 87,
    Clt_V_CombatDatas = 88,
    Clt_V_VideoList = 89,
    Clt_V_VideoDatas = 90,
    Clt_V_VideoNew = 91,
    Clt_V_VideoLike = 92,
    Clt_V_GMVideo = 93,
    Clt_W_RoomCreate = 94,
    Clt_W_RoomUpdateName = 95,
    Clt_W_RoomInvite = 96,
    Clt_W_RoomInviteResp = 97,
    Clt_W_RoomAccept = 98,
    Clt_W_RoomList = 99,
    Clt_W_RoomKickOut = 100,
    Clt_W_RoomDismiss = 101,
    Clt_W_RoomMemberReady = 102,
    Clt_W_RoomMemberChooseHero = 103,
    Clt_W_RoomRecruit = 104,
    Clt_W_RoomMemberChoosePosition = 105,
    Clt_W_RoomChooseCamp = 106,
    Clt_W_RoomMemberConfirm = 107,
    Clt_W_RoomRecruitJoin = 108,
    Clt_W_RoomMemberLeave = 109,
    Clt_W_RoomChangeMatchNode = 110,
    Clt_Cht_ShareCombatVideo = 111,
    CLIENT_END = 1024,
    Max,
};

// Messages are numbered below this, because no higher number is searched for its name.
constexpr int namedIDs = 128;
constexpr bool HasNamedID(MSGID nID) {
    return static_cast<int>(nID) < namedIDs;
}

std::string MsgName(MSGID nID);   // "Clt_G_Login", or the number of an id without a name
MSG_EP DestinationOf(MSGID nID);  // Invalid for a number that is no message
bool IsWeakNet(MSGID nID);        // whether a link with a bad round trip refuses to send it

// The four bytes in front of every message's body.
struct MessageHeader {
    bool Read(PacketIn& packet) { return packet.Read(source, destination, id); }
    void Write(PacketOut& packet) const { packet.Write(source, destination, id); }

    MSG_EP source = MSG_EP::Invalid;
    MSG_EP destination = MSG_EP::Invalid;
    MSGID id = MSGID::None;
};

}  // namespace VoNet
