// The messages that the pool holds by itself. Those that act on a match are registered by ClientMatch.

#include <algorithm>

#include "net/messages/link_messages.h"
#include "net/messages/login_messages.h"
#include "net/messages/pool.h"

namespace VoNet {

namespace ScriptMessages {

using enum MSGID;

// The scripts write and read these.
constexpr MSGID all[] = {
    // Login
    Clt_L_Login,
    Clt_L_Register,
    Clt_L_LoginWithMobile,
    Clt_L_LoginResult,
    Clt_L_LoginQueue,
    // Game
    Clt_G_Login,
    Clt_G_NewActor,
    Clt_G_ActorBase,
    Clt_G_ActorHero,
    Clt_G_ActorItem,
    Clt_G_LuaRequest,
    Clt_G_CombatEnd,
    Clt_G_ActorWish,
    Clt_G_ActorLogicData,
    Clt_G_ActivityUpdate,
    Clt_G_Relogin,
    Clt_G_BuddyDetail,
    Clt_G_ItemOp,
    Clt_G_WeekyHeroList,
    // World
    Clt_W_RequestMatch,
    Clt_W_MatchSuccess,
    Clt_W_CombatWithAI,
    Clt_W_ChooseScene,
    Clt_W_BuddyList,
    Clt_W_BuddyApply,
    Clt_W_BuddyAccept,
    Clt_W_BuddyDelete,
    Clt_W_BuddyApplyList,
    Clt_W_BuddySearch,
    Clt_W_TeamInvite,
    Clt_W_TeamInviteResp,
    Clt_W_TeamAccept,
    Clt_W_TeamAcceptResp,
    Clt_W_TeamList,
    Clt_W_TeamKickOut,
    Clt_W_TeamDismiss,
    Clt_W_TeamSetMatchType,
    Clt_W_TeamMemberReady,
    Clt_W_TeamMemberChooseHero,
    Clt_W_RankingList,
    Clt_W_BuddyNotice,
    Clt_W_BuddyDetail,
    Clt_W_TeamRecruit,
    Clt_W_JoinRecruit,
    Clt_W_MatchOpenList,
    Clt_W_TeamMemberChoosePosition,
    Clt_W_Report,
    Clt_W_RoomCreate,
    Clt_W_RoomUpdateName,
    Clt_W_RoomInvite,
    Clt_W_RoomInviteResp,
    Clt_W_RoomAccept,
    Clt_W_RoomList,
    Clt_W_RoomKickOut,
    Clt_W_RoomDismiss,
    Clt_W_RoomMemberReady,
    Clt_W_RoomMemberChooseHero,
    Clt_W_RoomRecruit,
    Clt_W_RoomMemberChoosePosition,
    Clt_W_RoomChooseCamp,
    Clt_W_RoomMemberConfirm,
    Clt_W_RoomRecruitJoin,
    Clt_W_RoomMemberLeave,
    Clt_W_RoomChangeMatchNode,
    // Battle
    Clt_B_MatchList,
    Clt_B_CombatReady,
    Clt_B_ChooseHero,
    Clt_B_Praise,
    Clt_B_DungeonExit,
    Clt_B_MemberChoosePosition,
    // Chat
    Clt_Cht_Chat,
    Clt_Cht_ChatMsg,
    Clt_Cht_MailList,
    Clt_Cht_OpenMail,
    Clt_Cht_NewMail,
    Clt_Cht_ShareCombatVideo,
};
// The typed messages check their id in the Message template, but ILuaMessage takes its id at run
// time, so the list is checked here. An id of 128 or more would find no name, and its script
// function would be called after the number.
static_assert(std::ranges::all_of(all, HasNamedID), "raise namedIDs in ids.h");

}  // namespace ScriptMessages

// Fills the slots of the pool and keeps the owning pointers in m_Own. The slots hold only weak
// pointers, so these messages last until Release clears m_Own or another Create replaces it.
bool MessagePool::Create() {
    // This assignment replaces the whole of m_Own, so it must come before the loop, which appends.
    // The other way round, the script messages would be destroyed at once and Get would return
    // null for them.
    m_Own = Register<Clt_A_Handshake, Clt_A_Heartbeat, Clt_A_Logout, Clt_B_Handshake, Clt_B_Heartbeat, Clt_L_SmsCode,
                     Clt_L_Login3rd>();
    // Add overwrites the slot of an id. One that stood both here and in the list above would reach
    // the scripts, and its typed object would stay in m_Own out of Get's reach.
    for (const MSGID id : ScriptMessages::all)
        m_Own.push_back(Add(std::make_shared<ILuaMessage>(id)));
    return true;
}

}  // namespace VoNet
