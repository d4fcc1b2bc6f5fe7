/*
 * Keeps what outlasts a single match and turns calls into messages on the battle link or the base
 * link. OnMatchSuccess has to run before ConnectBattle and BattleLogin, because it stores the
 * address and derives the login key from the private key drawn in Init or Clean. Changes to the
 * players end in ShowPlayers, which refreshes the scripts. For recordings, AddCombatVideo fills
 * the lists and mCRReceiver gathers the frames; the save methods join a list entry with those
 * frames into the file that PlayCombatRecord reads.
 */
#include "match/online/match_client.h"

#include <algorithm>
#include <filesystem>
#include <optional>
#include <stdexcept>
#include <utility>

#include "base/log.h"
#include "base/script_bridge.h"
#include "base/text/convert.h"
#include "base/text/format.h"
#include "match/manager.h"
#include "match/modes/record_file.h"
#include "match/online/battle_messages.h"
#include "match/online/lobby_messages.h"
#include "match/online/video_messages.h"
#include "match/phases/scene_loading.h"
#include "net/links/manager.h"
#include "net/wire/key_exchange.h"
#include "platform/files.h"
#include "platform/secrets.h"
#include "scheme/manager.h"
#include "scheme/play/roles.h"

namespace VoWorld {

namespace {

// Init keeps the result in m_messages for as long as the client is in use; Release drops it with
// the rest of the state.
MessageRegistration RegisterMatchMessages() {
    return MessagePool::Instance()
        .Register<
            // Battle
            Clt_B_Login, Clt_B_StartChooseHero, Clt_B_StartLoad, Clt_B_LoadProgress, Clt_B_ObjMove, Clt_B_StopMove,
            Clt_B_ObjSkill, Clt_B_StopSkill, Clt_B_KeyFrame, Clt_B_CombatData, Clt_B_CombatStart, Clt_B_CombatScore,
            Clt_B_CombatDataVerify, Clt_B_BroadcastOption, Clt_B_CombatEnd, Clt_B_PraiseList,
            // Lobby
            Clt_W_MatchCount, Clt_W_InCombat, Clt_G_CombatClose,
            // Video
            Clt_V_CombatRecordList, Clt_V_CombatDatas, Clt_V_VideoList, Clt_V_VideoDatas, Clt_V_VideoNew,
            Clt_V_VideoLike, Clt_V_GMVideo>();
}

// The first line of the record file of a listed match.
SCRDungeon RecordHeader(const SCombatVideo& video) {
    // Despite their names, nServerFPS and nClientFPS are lengths in milliseconds, so they go into
    // the header without a conversion.
    SCRDungeon dungeon{.nPlayModel = static_cast<PlayModel>(video.nPlayModel),
                       .nVersusType = static_cast<VersusType>(video.nVersusType),
                       .nGamePlayID = video.nGamePlayID,
                       .nSceneID = video.nSceneID,
                       .nFrameLength = video.nServerFPS,
                       .nTickLength = video.nClientFPS};
    // The players keep the order of the list. Their statistics and the match result stay out of
    // the header, so a file alone doesn't bring them back.
    for (const SCRUser& user : video.Users)
        dungeon.heros.push_back({.nUserID = user.nUserID,
                                 .nHeroID = user.GetHeroID(),
                                 .szName = user.szName,
                                 .nHeadID = user.nHeadIcon,
                                 .nCamp = user.nCamp,
                                 .bAI = user.bAI,
                                 .nAIID = user.nAIID,
                                 .bLocal = user.bLocal,
                                 .HeroInfo = {user.HeroInfo.begin(), user.HeroInfo.end()},
                                 .ChipInfo = {user.ChipInfo.begin(), user.ChipInfo.end()}});
    return dungeon;
}

}  // namespace

// Built at the first call and kept until the program ends. ShowPlayers relies on this when it
// hands out a pointer that owns nothing.
ClientMatch& ClientMatch::Instance() {
    static ClientMatch client;
    return client;
}

bool ClientMatch::Init() {
    mMatchPlayers = {};
    DH64::KeyPair(m_nPrivateKey, m_nPublicKey);
    m_messages = RegisterMatchMessages();
    return true;
}

// The public videos, the battle address and the message registration stay. A public key that was
// sent before this call no longer belongs to the private key, so a request for a match has to
// carry the new one.
void ClientMatch::Clean() {
    DH64::KeyPair(m_nPrivateKey, m_nPublicKey);
    mMatchPlayers = {};
    mCurCombatRecord = nullptr;
    mCombatVideos.clear();
}

// Assigns a fresh object, so both keys are 0 and the message registration is gone until Init runs
// again.
void ClientMatch::Release() {
    *this = {};
}

// The battle server

void ClientMatch::OnMatchSuccess(std::string nKey, std::string_view szLoginKey, std::string ip, uint16_t nPort) {
    mBattleKey = std::move(nKey);
    const std::optional<uint64_t> nServerKey = ToNumber<uint64_t>(szLoginKey);
    if (!nServerKey) throw std::invalid_argument("ClientMatch::OnMatchSuccess the login key is no 64-bit number");
    // The private key must still be the partner of the public key that the server was given. If
    // Clean has drawn a new pair in between, the two sides arrive at different secrets.
    mBattleLoginKey = DH64::Secret(m_nPrivateKey, *nServerKey);
    mBattleAgentIP = std::move(ip);
    mBattleAgentPort = nPort;
}

void ClientMatch::SetLS(uint32_t nFrameLength, uint32_t nTickLength, bool bTcp) {
    // The frame length is settled first because it is the upper bound for the tick, and std::clamp
    // needs a lower bound that isn't above the upper one. Lengths of 0 and 0 become 1 and 1; a
    // frame of 66 with a tick of 100 gives 66 for both.
    mFrameLength = std::max(nFrameLength, 1u);
    mTickLength = std::clamp(nTickLength, 1u, mFrameLength);
    mNetTcp = bTcp;
}

// Uses the transport chosen in SetLS and the address from OnMatchSuccess, so both have to be set
// by then. The link must know its address before Connect.
void ClientMatch::ConnectBattle() const {
    NetClient* link = NetClientManager::Instance().CreateNetClient(NetClientID::Combat, mNetTcp);
    link->SetIP(mBattleAgentIP, mBattleAgentPort);
    link->Connect();
}

void ClientMatch::BattleLogin() const {
    SendToBattle<Clt_B_Login>(mBattleKey, mBattleLoginKey);
    // The pool's message object still holds copies of both keys after sending, so they are blanked
    // there. The client's own members keep their values, which a later login needs.
    if (const auto sent = MessagePool::Instance().Get<Clt_B_Login>()) {
        Wipe(sent->m_nBattleKey);
        sent->m_nBattleLoginKey = 0;
    }
}

// The stage goes out twice, as a percentage and as its number. The cost is cut to whole
// milliseconds: 1.2345 seconds are sent as 1234.
void ClientMatch::SendProgress(DungeonLoadProgress nProgress, double fCost) const {
    SendToBattle<Clt_B_LoadProgress>(LoadPercent(nProgress), static_cast<uint8_t>(nProgress),
                                     static_cast<uint32_t>(fCost * 1000));
}

void ClientMatch::BroadcastFace(uint32_t nUserID, uint32_t nFaceID) const {
    SendToBattle<Clt_B_BroadcastOption>(nUserID, BroadcastOptionType::Face, nFaceID);
}

void ClientMatch::OnSendDataVerify(uint32_t nReportNumber, const std::string& data) const {
    SendToBattle<Clt_B_CombatDataVerify>(nReportNumber, data);
}

void ClientMatch::GetPraiseList() const {
    SendToBattle<Clt_B_PraiseList>();
}

// The players

void ClientMatch::SetHeroList(std::vector<std::shared_ptr<SMatchHero>> heroList) {
    mMatchPlayers.heros = std::move(heroList);
    ShowPlayers();
}

// Applies the change to each entry with this user ID, then refreshes the scripts once. An unknown
// ID changes nothing, but the refresh still goes out.
template <class Change>
void ClientMatch::ChangePlayer(uint32_t nUserID, Change change) {
    for (const auto& hero : mMatchPlayers.heros)
        if (hero->nUserID == nUserID) change(*hero);
    ShowPlayers();
}

void ClientMatch::UpdateProgress(uint32_t nUserID, uint8_t nProgress) {
    ChangePlayer(nUserID, [nProgress](SMatchHero& hero) { hero.nProgress = nProgress; });
}

void ClientMatch::UpdateHero(uint32_t nUserID, std::span<const uint32_t> HeroInfo) {
    // This must come before first() below, which is undefined for a span that is too short. Words
    // beyond HeroPubProp::Max are ignored.
    if (HeroInfo.size() < HeroPubProp::Max) {
        TRACE::LogError("ClientMatch::UpdateHero User ID={0}: the hero info has {1} numbers, not {2}", nUserID,
                        HeroInfo.size(), HeroPubProp::Max);
        return;
    }
    // Capturing the span without copying its words is enough, because ChangePlayer runs the lambda
    // before it returns.
    ChangePlayer(nUserID, [HeroInfo](SMatchHero& hero) { hero.SetHeroInfo(HeroInfo.first<HeroPubProp::Max>()); });
}

void ClientMatch::SetPlayerReady(uint32_t nUserID) {
    ChangePlayer(nUserID, [](SMatchHero& hero) { hero.bIsReady = true; });
}

void ClientMatch::ShowPlayers() const {
    // This module lasts as long as the program, so the scripts get its list itself, which needs no owner.
    const std::shared_ptr<const SMatchPlayers> live(std::shared_ptr<void>(), &mMatchPlayers);
    VoHelper::FreshUI({"MatchPlayers", ScriptRecord(live)});
}

std::array<uint32_t, SkillType::Max> SkillIDsOf(const SchemeSkillLevel& skills, const SchemeHeroSkillLevel& levels,
                                                const SMatchHero& hero, const SScpRole& roleScp) {
    // Looks up one skill by role, type, the player's chosen model and the level that his hero
    // level gives for that type. Without such a row the role's default stands in, for this skill
    // only: a missing ultimate gives nUltimateID while the attack still comes from the table.
    const auto skill = [&](SkillType type, uint32_t nDefaultID) {
        const uint32_t level = levels.GetSkillLevel(type, hero.HeroInfo[HeroPubProp::Level]);
        const SScpSkillLevel* found = skills.Get(roleScp.nID, type, hero.GetSkillModel(type), level);
        return found ? found->nSkillID : nDefaultID;
    };
    // The order must be that of the SkillType numbers, since callers index the array by them. The
    // shoot skill has no levels here and comes straight from the role.
    return {skill(SkillType::Attack, roleScp.nAttackID), skill(SkillType::ActorSkill, roleScp.nActorSkillID),
            skill(SkillType::Ultimate, roleScp.nUltimateID), roleScp.nShootID,
            skill(SkillType::Passive, roleScp.nPassiveSkillID)};
}

// Recorded matches

void ClientMatch::GetCombatRecordList() const {
    NetClientManager::Instance().Send<Clt_V_CombatRecordList>(NetClientID::Base);
}

void ClientMatch::GetCombatDatas(uint64_t nDungeonID) const {
    NetClientManager::Instance().Send<Clt_V_CombatDatas>(NetClientID::Base, nDungeonID);
}

void ClientMatch::GetPublicVideoList() const {
    NetClientManager::Instance().Send<Clt_V_VideoList>(NetClientID::Base);
}

void ClientMatch::GetPublicVideoDatas(uint64_t nDungeonID) const {
    NetClientManager::Instance().Send<Clt_V_VideoDatas>(NetClientID::Base, nDungeonID);
}

void ClientMatch::PushPublicVideoLik(uint64_t nDungeonID) const {
    NetClientManager::Instance().Send<Clt_V_VideoLike>(NetClientID::Base, nDungeonID);
}

void ClientMatch::SendGMCombatVideo(uint64_t VideoID) const {
    NetClientManager::Instance().Send<Clt_V_GMVideo>(NetClientID::Base, VideoID);
}

void ClientMatch::AddCombatVideo(std::shared_ptr<SCombatVideo> video, bool bVideo) {
    // For a listed match the new object is dropped, so pointers that others hold to the old entry
    // stay current.
    if (const auto listed = GetCombatVideo(video->nDungeonID, bVideo)) {
        listed->bNewFlag = false;
        return;
    }
    video->bNewFlag = true;
    Videos& list = bVideo ? mPublicVideos : mCombatVideos;
    // Keeps the list sorted by save time, with a new entry behind those of the same time. With
    // times 10, 20, 20, a video of time 15 goes to index 1 and one of time 20 to the end.
    const auto place = std::ranges::upper_bound(list, video->nSaveTime, {}, &SCombatVideo::nSaveTime);
    list.insert(place, std::move(video));
}

std::shared_ptr<SCombatVideo> ClientMatch::GetCombatVideo(uint64_t nDungeonID, bool bVideo) const {
    const Videos& list = bVideo ? mPublicVideos : mCombatVideos;
    // The list is sorted by time and not by ID, so this has to walk through it.
    const auto found = std::ranges::find(list, nDungeonID, &SCombatVideo::nDungeonID);
    return found == list.end() ? nullptr : *found;
}

std::shared_ptr<SCombatVideo> ClientMatch::GetPublicCombatVideoWithIndex(int32_t nIndex) const {
    // Both bounds are checked before the cast, which would turn a negative index into a huge one.
    // Three videos allow 0 to 2.
    return nIndex >= 0 && nIndex < PublicVideosCount() ? mPublicVideos[static_cast<size_t>(nIndex)] : nullptr;
}

// The frames are whatever mCRReceiver holds, whichever match they came from. So this has to run
// once the download of this match is complete and before another begins.
bool ClientMatch::SaveCombatVideo(uint64_t nDungeonID, bool bVideo) const {
    const auto video = GetCombatVideo(nDungeonID, bVideo);
    return video &&
           SaveCombatRecord(nDungeonID, RecordHeader(*video), mCRReceiver.mData(), "LockStepMgr::SaveCombatVideo");
}

bool ClientMatch::SaveGMCombatDatas() const {
    // This entry is held apart from both lists. The null check has to stand first, as the other
    // operands dereference the pointer.
    return mGMCombatVideo && SaveCombatRecord(mGMCombatVideo->nDungeonID, RecordHeader(*mGMCombatVideo),
                                              mCRReceiver.mData(), "ClientMatch::SaveGMCombatDatas");
}

bool ClientMatch::IsCombatRecordFileExist(uint64_t nDungeonID) const {
    // With an error code the check returns false for a path that can't be examined, where the
    // other overload would throw.
    std::error_code error;
    return std::filesystem::is_regular_file(CombatRecordPath(nDungeonID), error);
}

void ClientMatch::PlayCombatRecord(uint64_t nDungeonID) const {
    // The file is read whole before a replay is created, so a failed read throws with the current
    // dungeon left alone.
    const std::optional<std::string> record = ReadWholeFile(CombatRecordPath(nDungeonID));
    if (!record) throw std::runtime_error(Format("ClientMatch::PlayCombatRecord {0}.cr can't be read", nDungeonID));
    DungeonManager::Instance().CreateDungeonReplay(*record);
}

}  // namespace VoWorld
