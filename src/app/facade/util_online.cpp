/*
 * Passes calls on Util to the modules that do the work: login and web requests to LoginModule,
 * match and recorded videos to MatchModule, link clocks and round trips to NetClientManager, and
 * voice to Vantrix_IM. Nothing is stored here, so a getter reads what its module holds at that
 * moment. The local user is identified in three ways that are not interchangeable: LoginModule's
 * mUserID for faces and camps, PlayerControl's mLocalID for the own match player, and
 * Vantrix_LoginModule's mLoginUserID for voice.
 */
#include <algorithm>
#include <stdexcept>
#include <utility>

#include "app/facade/modules.h"
#include "app/facade/util.h"
#include "app/sdk/login_module.h"
#include "app/sdk/voice_chat.h"
#include "base/text/convert.h"
#include "match/lock_step/lock_step.h"
#include "match/player_control.h"
#include "net/links/manager.h"

namespace VoApp {

using VoNet::NetClientManager;

namespace {

// Takes the task by value and moves it on, so the coroutine manager owns the request once the
// caller has returned. The four callers get no result back, and their requests are all started
// under the same KyCoroutineID::Start.
void StartWebRequest(Task request) {
    KyCoroutineManager::Instance().StartCoroutine(KyCoroutineID::Start, std::move(request));
}

// An absent id becomes 0, so the match module can't tell it from the number 0. The video methods
// below that take an id all convert it here.
uint64_t NumberOfVideo(const Util::VideoID& id) {
    return id ? ExpectNumber<uint64_t>(*id) : 0;
}

}  // namespace

// ---- The login and the links

void Util::Connect2Agent(const std::string& ip, int32_t port) {
    LoginModule().Connect2Agent(ip, port);
}

void Util::Connect2Game(const std::string& szIP, int32_t nPort) {
    LoginModule().Connect2Game(szIP, nPort);
}

void Util::Login3rd(int32_t nLoginType, uint32_t nWorldID, const std::string& username, const std::string& password) {
    LoginModule().Login3rd(nLoginType, nWorldID, username, password);
}

void Util::OnLoginDone(uint32_t nUserID, const std::string& szNickname) {
    LoginModule().OnLoginDone(nUserID, szNickname);
}

void Util::OnLogout() {
    NetClientManager::Instance().Release();
    VoNet::CLT_MGR::Clean();
}

void Util::OnReconnect() {
    NetClientManager::Instance().OnReconnect();
}

void Util::StartNoticeCoroutine(const std::string& urlNotice) {
    StartWebRequest(LoginModule().RequestServerXML(urlNotice));
}

std::vector<VoNet::SNoticeInfo> Util::GetNoticeList() {
    return LoginModule().GetNoticeInfoList();
}

bool Util::ShowNotice() {
    return LoginModule().bShowNotice;
}

void Util::OnRequestServerListXML(const std::string& url) {
    StartWebRequest(LoginModule().RequestServerListXML(url));
}

// Returned by value: a caller may change the list without touching the login module's own.
std::vector<VoScheme::SAgentIP> Util::nServerAddress() {
    return LoginModule().agentIP;
}

void Util::WeChatBinding(const std::string& url) {
    StartWebRequest(LoginModule().WeChatBindingUrl(url));
}

void Util::WeChatSendTime(const std::string& url) {
    StartWebRequest(LoginModule().WeChatSendTimeUrl(url));
}

uint32_t Util::mCurBattleServerTime() {
    return NetClientManager::Instance().GetCurServerTime(NetClientID::Combat);
}

uint32_t Util::mCurGameServerTime() {
    return NetClientManager::Instance().GetCurServerTime(NetClientID::Base);
}

int32_t Util::GetNetRtt(bool bCombat) {
    // The table of round trips is indexed by link, and only two of its entries can be asked for
    // here: Combat or Base.
    const auto rtt =
        static_cast<int32_t>(NetClientManager::Instance().mRTT[bCombat ? NetClientID::Combat : NetClientID::Base]);
    // Drops the sign, so -35 gives 35. INT32_MIN has no positive counterpart in 32 bits, and
    // negating it would overflow; std::max first raises it to -2147483647, which gives 2147483647.
    return rtt < 0 ? -std::max(rtt, -INT32_MAX) : rtt;
}

bool Util::mIsLockStepMaxScale() {
    return VoWorld::LockStepMgr::Instance().IsLSMaxScale();
}

bool Util::mIsCatchingUp() {
    return VoWorld::LockStepMgr::Instance().IsCatchingUp();
}

// ---- The way into an online match, and its players

std::string Util::mClientPublicKey() {
    return MatchModule().mClientPublicKey();
}

void Util::SetMatchHeroList(std::vector<Player> list) {
    // Checked before the match module is touched, so a refused list changes nothing there.
    // GetMyGroupMatchPlayers reads nCamp of each entry without a null test and relies on this.
    if (std::ranges::count(list, nullptr) > 0) throw std::invalid_argument("the list of players has an empty entry");
    MatchModule().SetHeroList(std::move(list));
}

void Util::SetMatchLS(uint32_t nFrameLength, uint32_t nTickLength, bool bTcp) {
    MatchModule().SetLS(nFrameLength, nTickLength, bTcp);
}

void Util::OnMatchSuccess(const std::string& nKey, const std::string& szLoginKey, const std::string& ip,
                          uint16_t nPort) {
    MatchModule().OnMatchSuccess(nKey, szLoginKey, ip, nPort);
}

void Util::UpdateMatchHero(uint32_t nUserID, const std::vector<uint32_t>& HeroInfo) {
    MatchModule().UpdateHero(nUserID, HeroInfo);
}

void Util::SetMatchPlayerReady(uint32_t nUserID) {
    MatchModule().SetPlayerReady(nUserID);
}

// The sender is the logged-in user; a caller can't send a face for someone else.
void Util::BroadcastFace(uint32_t faceID) {
    MatchModule().BroadcastFace(LoginModule().mUserID, faceID);
}

void Util::GetPraiseList() {
    MatchModule().GetPraiseList();
}

// Copies the vector, which lets GetMyGroupMatchPlayers erase from the result without removing
// players from the match.
std::vector<Util::Player> Util::GetAllMatchPlayer() {
    return MatchModule().mMatchPlayers.heros;
}

int32_t Util::GetMatchPlayerCount() {
    return static_cast<int32_t>(MatchModule().mMatchPlayers.heros.size());
}

Util::Player Util::GetMatchPlayerWithIndex(int32_t index) {
    // With three players, 0 to 2 pass, while -1 and 3 are refused. The negative test has to come
    // before the cast to size_t, which would turn -1 into a huge index. The access below relies on
    // ThrowMissing not returning.
    if (index < 0 || index >= GetMatchPlayerCount()) ThrowMissing(Format("player with the index {0}", index));
    return MatchModule().mMatchPlayers.heros[static_cast<size_t>(index)];
}

// The result can be null, so test it before use, as GetMyGroupMatchPlayers does.
Util::Player Util::GetMatchPlayer(uint32_t id) {
    return MatchModule().GetMatchHero(id);
}

Util::Player Util::GetSelfMatchPlayer() {
    return GetMatchPlayer(VoWorld::PlayerControl::Instance().mLocalID);
}

// Returns nullopt if the logged-in user has no match player or no camp yet, which callers must
// keep apart from a list. Otherwise the result holds the players of the user's camp in their match
// order: with camps 1, 2, 1 and a user in camp 1, the first and the third remain. The user is not
// filtered out.
std::optional<std::vector<Util::Player>> Util::GetMyGroupMatchPlayers() {
    constexpr uint32_t noCamp = UINT32_MAX;
    const Player user = GetMatchPlayer(LoginModule().mUserID);
    if (!user || user->nCamp == noCamp) return std::nullopt;
    std::vector<Player> camp = GetAllMatchPlayer();
    std::erase_if(camp, [&user](const Player& player) { return player->nCamp != user->nCamp; });
    return camp;
}

// ---- The voice chat of a match

void Util::OnJoinChannelSingleMode(bool bJoin) {
    // Without this SDK switch the voice methods do nothing, so callers needn't test it themselves.
    if (!Vantrix_LoginModule::UseTavikSDK) return;
    // Leaving comes before the local player is read, so it works without one, and it leaves all
    // channels rather than only the one joined below.
    if (!bJoin) return Vantrix_IM::OnLeaveChannelAll();
    const auto team = static_cast<uint8_t>(VoWorld::PlayerControl::Instance().mLocal().mLocalTeam);
    // The channel name joins the room and the local team with an underscore, so teams 1 and 2 of
    // one room end up in different channels. A missing login id is sent as empty text.
    Vantrix_IM::OnJoinChannelSingleMode(Vantrix_LoginModule::mLoginUserID.value_or(""),
                                        Format("{0}_{1}", MatchModule().mIMRoomID, team));
}

void Util::OpenSpeakerMute(bool bOpen) {
    if (Vantrix_LoginModule::UseTavikSDK) Vantrix_IM::OpenSpeakerMute(bOpen);
}

void Util::OpenMicrophoneMute(bool bOpen) {
    if (Vantrix_LoginModule::UseTavikSDK) Vantrix_IM::OpenMicrophoneMute(bOpen);
}

// ---- Recorded matches

void Util::GetCombatRecordList() {
    MatchModule().GetCombatRecordList();
}

std::vector<Util::Video> Util::GetCombatVideoAry() {
    return MatchModule().GetCombatVideoAry();
}

bool Util::IsCombatRecordFileExist(const VideoID& nDungeonID) {
    return MatchModule().IsCombatRecordFileExist(NumberOfVideo(nDungeonID));
}

void Util::PushCombatDatas(const VideoID& nDungeonID) {
    MatchModule().GetCombatDatas(NumberOfVideo(nDungeonID));
}

void Util::PlayCombatRecord(const VideoID& nDungeonID) {
    MatchModule().PlayCombatRecord(NumberOfVideo(nDungeonID));
}

int32_t Util::PublicVideosCount() {
    return MatchModule().PublicVideosCount();
}

Util::Video Util::GetPublicCombatVideoWithIndex(int32_t nIndex) {
    return MatchModule().GetPublicCombatVideoWithIndex(nIndex);
}

void Util::GetPublicVideoList() {
    MatchModule().GetPublicVideoList();
}

void Util::GetPublicVideoDatas(const VideoID& nDungeonID) {
    MatchModule().GetPublicVideoDatas(NumberOfVideo(nDungeonID));
}

void Util::PushPublicVideoLik(const VideoID& nDungeonID) {
    MatchModule().PushPublicVideoLik(NumberOfVideo(nDungeonID));
}

// Goes through the match module's SendGMCombatVideo, not through PlayCombatRecord or the public
// video calls.
void Util::WatchTV(const VideoID& nDungeonID) {
    MatchModule().SendGMCombatVideo(NumberOfVideo(nDungeonID));
}

}  // namespace VoApp
