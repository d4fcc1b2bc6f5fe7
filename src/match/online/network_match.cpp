/*
 * Runs a match that a battle server drives, as a chain of statuses from login to the end of
 * combat. Events come to DungeonLS, which answers most of them by moving mNextStatusID forward
 * along networkStatusOrder. The login status opens the battle link and logs in after the
 * handshake. The combat status registers with LockStepMgr between Enter and Exit, sends the desync
 * check at fixed ticks, and asks the scripts on entry which box item can be won.
 */
#include "match/online/network_match.h"

#include <algorithm>
#include <array>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "base/game/links.h"
#include "base/log.h"
#include "base/script_bridge.h"
#include "base/text/convert.h"
#include "base/text/format.h"
#include "match/manager.h"
#include "match/online/match_client.h"
#include "match/phases/combat_end.h"
#include "match/phases/scene_loading.h"
#include "match/player_control.h"
#include "scheme/play/match_results.h"

namespace VoWorld {

namespace {

// The statuses of a network match in the order in which it passes them, which is not that of their numbers.
constexpr std::array networkStatusOrder{DungeonStatusID::LoginBattle, DungeonStatusID::ChooseHero,
                                        DungeonStatusID::LoadScene, DungeonStatusID::Combat_LS,
                                        DungeonStatusID::CombatEnd};

// Calls a script function and returns its result as a text. That is empty unless the result is a text or a number.
std::string AskScripts(std::string_view funcName) {
    // Callers parse the text again, so a script may return either a number or its digits as a
    // text.
    const ScriptValue result = VoHelper::CallLuaFunc(funcName);
    if (const auto* text = std::get_if<std::string>(&result)) return *text;
    if (const auto* number = std::get_if<int64_t>(&result)) return Format("{0}", *number);
    if (const auto* number = std::get_if<double>(&result)) return Format("{0}", *number);
    return {};
}

// The item that the CombatBox table has at the place which the player has reached in his round of boxes.
std::optional<uint32_t> BoxItemFromTable(const SchemeCombatBox& boxes) {
    const auto rowFlag = ToNumber<int32_t>(AskScripts("LuaClientLogin_CombatGetBoxCurRowFlag"));
    const auto column = ToNumber<int32_t>(AskScripts("LuaClientLogin_CombatGetBoxColIndex"));
    const auto loop = ToNumber<int32_t>(AskScripts("LuaClientLogin_CombatGetBoxLoopIndex"));
    // All three answers must be numbers, and the loop no higher than the table goes, before a row
    // is looked up.
    if (!rowFlag || !column || !loop || *loop > int64_t{boxes.nMaxLoopIndex}) return {};
    const SScpCombatBox* row = boxes.Get(static_cast<uint16_t>(*loop), static_cast<uint16_t>(*rowFlag));
    // The column counts from 0, so a row of five items allows 0 to 4. An item ID of 0 marks a
    // place without an item.
    if (!row || *column < 0 || *column >= std::ssize(row->nItemID)) return {};
    const uint32_t nItemID = row->nItemID[static_cast<size_t>(*column)];
    return nItemID != 0 ? std::optional(nItemID) : std::nullopt;
}

std::optional<uint32_t> BoxItem(const SchemeCombatBox& boxes) {
    std::vector<uint32_t> items;
    // A list from the scripts goes before the table, and only its first item counts: "7;9" gives
    // 7. The table is asked only when the list is empty.
    StrConvert::ToUIntArray(AskScripts("LuaClientLogin_CombatGetBoxItemList"), items, ';');
    return items.empty() ? BoxItemFromTable(boxes) : items.front();
}

}  // namespace

DungeonLS::DungeonLS() : Dungeon(DungeonCombatType::Normal) {
    AddStatus<DungeonStatusLoginBattle>();
    AddStatus<DungeonStatusChooseHero>();
    AddStatus<DungeonStatusLoadScene>();
    AddStatus<DungeonStatusCombat_LS>();
    AddStatus<DungeonStatusCombatEnd>();
}

bool DungeonLS::Create(const SDungeonInit& init) {
    if (!Dungeon::Create(init)) return false;
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Clients, VoEventType::StartChooseHero);
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Combat, VoEventType::CombatReadyFromBattleServer);
    // Set directly, because GoOnTo compares with the present value and needs a valid start.
    mNextStatusID = DungeonStatusID::LoginBattle;
    return true;
}

// Each of these events comes once in a match, so returning false ends the subscription.
bool DungeonLS::OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t, const IEventContext*) {
    if (nEventID == VoEventID::Clients)
        GoOnTo(nSrcType == VoEventType::StartLoad ? DungeonStatusID::LoadScene : DungeonStatusID::ChooseHero);
    else if (nSrcType == VoEventType::CombatReadyFromBattleServer)
        GoOnTo(DungeonStatusID::Combat_LS);
    else
        OnReleaseFromServer();
    return false;
}

void DungeonLS::BroadcastFace(uint32_t nUserID, uint32_t nFaceID) {
    ClientMatch::Instance().BroadcastFace(nUserID, nFaceID);
}

// A match that went back would wait for ever, for an event that it has already had.
void DungeonLS::GoOnTo(DungeonStatusID id) {
    // Compares places in the order, not status numbers. If hero choice is announced when the next
    // status is already LoadScene, its place 1 isn't above 2 and the event changes nothing.
    if (std::ranges::find(networkStatusOrder, id) > std::ranges::find(networkStatusOrder, mNextStatusID))
        mNextStatusID = id;
}

// Without players the whole dungeon is released. In combat with a stored result the match goes on
// to its end status. In the remaining cases the scripts return to the main screen.
void DungeonLS::OnReleaseFromServer() {
    const ClientMatch& client = ClientMatch::Instance();
    if (client.mMatchPlayers.heros.empty()) {
        // The release comes before the event, so listeners find the match already gone. No member
        // of this object is used after it.
        DungeonManager::Instance().Release();
        EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatRelease);
        return;
    }
    if (mCurStatus->mID() != DungeonStatusID::Combat_LS)
        TRACE::LogError("DungeonLS::OnEventExecute 战斗状态异常,应该是断线重连进来后副本立马就结算了！！！");
    else if (client.mCurCombatRecord)
        return GoOnTo(DungeonStatusID::CombatEnd);
    VoHelper::CallLuaFunc("OnEnterMainUI");
}

void DungeonStatusLoginBattle::Enter() {
    // The subscription has to be in place before the connection starts, or the handshake could
    // finish unnoticed and the login would never be sent.
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Net, VoEventType::NetHandshakeDone,
                        NetClientID::Combat);
    ClientMatch::Instance().ConnectBattle();
}

bool DungeonStatusLoginBattle::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    EventEngine::Instance().FireExecute(VoEventID::Clients, VoEventType::MatchDone);
    ClientMatch::Instance().BattleLogin();
    // Returning false ends the subscription, so each Enter leads to one login at most.
    return false;
}

void DungeonStatusCombat_LS::Enter() {
    DungeonStatusCombat::Enter();
    LockStepMgr& driver = LockStepMgr::Instance();
    driver.SetNetUpdate(this);
    const uint64_t frames = m_Owner.Scp<SchemeGlobal>().mScpGlobal.nDataVerifyFrameInterval;
    // Turns the interval from server frames into ticks. With frames of 66 ms and ticks of 33 ms,
    // 30 frames become 60 ticks. An interval of 0 stays 0 and switches the check off.
    m_nDataVerifyFrameInterval = frames * (driver.mClock.mFrameLength / driver.mClock.mTickLength);
    CheckCanCombatGetBox();
}

void DungeonStatusCombat_LS::Exit() {
    // The driver lets go of this status first, so it holds no pointer to it while the base class
    // leaves combat.
    LockStepMgr::Instance().SetNetUpdate(nullptr);
    DungeonStatusCombat::Exit();
}

void DungeonStatusCombat_LS::Update() {
    LockStepMgr::Instance().NetUpdate(m_bPause);
}

bool DungeonStatusCombat_LS::LSUpdate(uint32_t nDeltaTime) {
    if (!DungeonStatusCombat::LSUpdate(nDeltaTime)) return false;
    // The test for 0 must come first, as the remainder by 0 is undefined. With an interval of 60,
    // tick 120 sends report 2. Counting ticks and not time lets all clients report on the same
    // state.
    if (m_nDataVerifyFrameInterval != 0 && m_Owner.mTickCount % m_nDataVerifyFrameInterval == 0)
        m_Owner.OnSendDataVerify(static_cast<uint32_t>(m_Owner.mTickCount / m_nDataVerifyFrameInterval));
    return true;
}

// Finds out which item the local player may win in this match, and with which of his team's goals.
void DungeonStatusCombat_LS::CheckCanCombatGetBox() const {
    const std::optional<uint32_t> nItemID = BoxItem(m_Owner.Scp<SchemeCombatBox>());
    // BoxItem has run scripts by now, so the match is checked for a release before the player
    // control is told anything.
    if (!nItemID || m_Owner.IsReleased()) return;
    PlayerControl& control = PlayerControl::Instance();
    if (const auto player = ClientMatch::Instance().GetMatchHero(control.mLocalID))
        control.SetCombatGetBox(player->nBoxRandom, *nItemID);
}

}  // namespace VoWorld
