/*
 * Runs one match from the choice of heroes to the stored record, keeping what concerns a player in
 * his Seat. Login ties a link to a seat, Handle sorts that link's messages by phase, and Update,
 * which has to be called regularly, drops closed links, moves the phase on and cuts frames. Inputs
 * go from Handle into m_frames, and from there to each loaded player at his own pace, which
 * framesSent keeps. Players finish one by one with their uploads, and the first upload from a
 * player in step becomes the record.
 */
#include "standin/battle.h"

#include <algorithm>
#include <functional>
#include <utility>

#include "base/events/event_catalogue.h"
#include "base/game/camps.h"
#include "base/text/format.h"
#include "net/wire/key_exchange.h"
#include "net/wire/udp_window.h"

namespace StandIn {

namespace {

constexpr uint8_t lastLoadStage = 18;
constexpr size_t digestSize = 32;
constexpr uint16_t mostStatistics = 256;  // of one player; with these a list entry still fits into a message
constexpr size_t longestBlock = UdpDatagram::MAX_MESSAGE_SIZE - 6;  // after the header and the length or count

uint32_t UtcSeconds() {
    return static_cast<uint32_t>(Clock::Utc() / 1000);
}

// Adds one message of an upload to `result`. Returns how many the upload has, or 0 for one that can't be read.
uint16_t ReadUpload(PacketIn& body, SCombatVideo& result) {
    bool isFirst = false;
    if (!body.Read(isFirst)) return 0;
    if (isFirst) {
        // An upload that starts over replaces what had come of the last one, so no player is
        // counted twice.
        result = {};
        // The winner's score comes first.
        if (!body.Read(result.nWinCamp, result.nMVPUserID, result.nCamp1Score, result.nCamp2Score, result.nCombatTime))
            return 0;
        // A win of Camp2 by 10 to 4 is read as 10 and 4, and becomes nCamp1Score 4 and nCamp2Score
        // 10.
        if (result.nWinCamp == ObjCamp::Camp2) std::swap(result.nCamp1Score, result.nCamp2Score);
    }
    SCRUser player;
    uint16_t playerCount = 0;
    uint16_t count = 0;
    if (!body.Read(playerCount, player.nUserID, count) || count > mostStatistics) return 0;
    for (; count > 0; --count)
        if (!body.Read(player.nStatisticsKey.emplace_back(), player.nStatisticsValue.emplace_back())) return 0;
    // A player is added only when all his statistics could be read, because OnUpload takes
    // Users.size() for the progress of the upload.
    result.Users.push_back(std::move(player));
    return playerCount;
}

}  // namespace

// Only references to `settings` and `videos` are stored, so both must outlive the battle.
// m_lastConnected is copied from m_phaseStart, so the header has to declare m_phaseStart first.
Battle::Battle(const Settings& settings, Videos& videos, uint64_t id, const MatchKind& kind,
               const std::vector<const User*>& users)
    : m_settings(settings),
      m_videos(videos),
      m_id(id),
      m_kind(kind),
      m_seats(kind.SeatCount()),
      m_phaseStart(settings.clock()),
      m_lastConnected(m_phaseStart),
      m_startUtc(UtcSeconds()) {
    for (uint32_t i = 0; i < m_seats.size(); ++i) {
        Seat& seat = m_seats[i];
        SCRUser& player = seat.player;
        seat.user = i < users.size() ? users[i] : nullptr;
        player.bAI = seat.hasChosen = !seat.user;
        seat.progress = seat.user ? 0 : 100;
        // The first seat is always a user's, so the computer's ids run from 1, as they do in a local match.
        player.nUserID = seat.user ? seat.user->nUserID : i;
        player.szName = seat.user ? std::string(seat.user->szName) : Format("Computer {0}", i + 1 - users.size());
        player.nHeadIcon = 1;
        player.nCamp = i % 2 == 0 ? ObjCamp::Camp1 : ObjCamp::Camp2;
        player.bLocal = i == 0;
        // Needs at least one hero in the settings. With 5 of them, match 7 gives its four seats
        // the entries 2, 3, 4 and 0.
        player.HeroInfo[HeroPubProp::ID] = settings.heroes.at((id + i) % settings.heroes.size());
        player.HeroInfo[HeroPubProp::Level] = 1;
    }
    settings.report(Format("Match {0} begins: {1} of its {2} seats have players.", id, users.size(), m_seats.size()));
}

// Coming and going

bool Battle::Expects(const User& user) const {
    return std::ranges::any_of(m_seats, [&user](const Seat& seat) { return seat.user == &user && !seat.isDone; });
}

// The user must have a seat here, as the result of FindSeat isn't checked. A player also comes
// back this way: his old link is dropped, and the new key replaces any earlier one.
void Battle::Invite(const User& user, uint64_t clientKey, uint16_t port) {
    Seat& seat = *FindSeat(user.nUserID);
    Unlink(seat);
    uint64_t privateKey = 0;
    uint64_t publicKey = 0;
    DH64::KeyPair(privateKey, publicKey);
    // The client can work out the same secret from its own private key and the public key sent
    // below, so the login key itself isn't in this message.
    seat.loginKey = DH64::Secret(privateKey, clientKey);
    // A record has no place for a seed, so a replay takes the scene's id for it.
    const uint32_t seed = m_kind.nSceneID;
    user.Send(MSGID::Clt_W_MatchSuccess, Decimal(m_id), Decimal(publicKey), U8String("127.0.0.1"), port,
              m_settings.frameLength, m_settings.tickLength, m_settings.bTcp, m_kind.nPlayModel, m_kind.nVersusType,
              m_kind.nGamePlayID, m_kind.nSceneID, seed);
}

void Battle::Dismiss(const User& user) {
    Leave(*FindSeat(user.nUserID));
}

bool Battle::Login(Peer& link, std::string_view battleKey, uint64_t loginKey) {
    const auto seat = std::ranges::find(m_seats, loginKey, &Seat::loginKey);
    // Seats of the computer, and those whose key is used up, hold 0, so a login with 0 would find
    // one of them. The test for the end must come before the seat is looked at.
    if (battleKey != Decimal(m_id) || loginKey == 0 || seat == m_seats.end() || !seat->IsExpected()) return false;
    seat->loginKey = 0;  // it has travelled in the clear, so it serves once
    seat->link = link.shared_from_this();
    seat->loginTime = m_settings.clock();
    seat->progress = 0;

    link.Send(MSGID::Clt_B_Login, Result::OK, U16String());
    SendPlayers(link);
    // During the choice, a login starts it for this player at once or, with waitsForAll, for
    // everybody when no expected seat lacks a link. In later phases he goes straight to loading,
    // and OnLoadProgress sends him the frames he has missed.
    const auto isMissing = [](const Seat& each) { return each.IsExpected() && !each.link; };
    if (m_phase != Phase::Choosing)
        link.Send(MSGID::Clt_B_StartLoad);
    else if (!m_settings.waitsForAll)
        link.Send(MSGID::Clt_B_StartChooseHero, m_settings.chooseTime / 1000, m_startUtc);
    else if (std::ranges::none_of(m_seats, isMissing))
        SendToAll(MSGID::Clt_B_StartChooseHero, m_settings.chooseTime / 1000, m_startUtc);
    return true;
}

Battle::Seat* Battle::FindSeat(uint32_t nUserID) {
    const auto seat = std::ranges::find(m_seats, nUserID, [](const Seat& each) { return each.player.nUserID; });
    return seat == m_seats.end() ? nullptr : &*seat;
}

// The link stays open, because a client that loses its battle link also closes its base link.
void Battle::Unlink(Seat& seat) {
    // His hero would otherwise run on in the last direction. For one who stands the computer may play by now, and an
    // input would end that.
    if (m_phase == Phase::Playing && seat.IsPlaying() && std::exchange(seat.isRunning, false))
        m_frames.AddInput(seat.player.nUserID, MSGID::Clt_B_StopMove, {});
    // Cleared last, because IsPlaying above needs both. On a new link the player has to load
    // again.
    seat.link = nullptr;
    seat.isLoaded = false;
}

// The seat is unlinked first: once isDone is set, IsPlaying is false and a running hero would get
// no stop.
void Battle::Leave(Seat& seat) {
    Unlink(seat);
    seat.isDone = true;
}

bool Battle::IsDeserted() const {
    return m_phase == Phase::Over && std::ranges::none_of(m_seats, [](const Seat& seat) { return bool(seat.link); });
}

// The phases

void Battle::Update() {
    // Done in phase Over as well, since IsDeserted waits for the links to go.
    for (Seat& seat : m_seats)
        if (seat.link && !seat.link->IsOpen()) Unlink(seat);
    if (m_phase == Phase::Over) return;

    const auto any = [this](auto isSo) { return std::ranges::any_of(m_seats, isSo); };
    const uint64_t now = m_settings.clock();
    // Counted from the start of the phase, so longestMatch limits each phase and not their sum.
    const uint64_t passed = now - m_phaseStart;
    if (any(&Seat::IsConnected)) m_lastConnected = now;
    if (!any(&Seat::IsExpected) || now - m_lastConnected >= m_settings.rejoinTime || passed >= m_settings.longestMatch)
        return Close();

    if (m_phase == Phase::Choosing) {
        const bool isAwaited = any([](const Seat& seat) { return seat.IsExpected() && !seat.hasChosen; });
        if (!isAwaited || passed >= m_settings.chooseTime) Enter(Phase::Loading);
    } else if (m_phase == Phase::Loading) {
        // Only connected players are waited for here, while the choice also waits for expected
        // ones without a link. At least one must have loaded, even when loadTime is over; until
        // then the match stays in this phase.
        const bool isAwaited = any([](const Seat& seat) { return seat.IsConnected() && !seat.isLoaded; });
        if (any(&Seat::IsPlaying) && (!isAwaited || passed >= m_settings.loadTime)) Enter(Phase::Playing);
    } else {
        CutFrames(passed);
    }
}

// A player who finishes loading after play has begun gets his Clt_B_CombatReady from
// OnLoadProgress instead.
void Battle::Enter(Phase phase) {
    m_phase = phase;
    m_phaseStart = m_settings.clock();
    if (phase == Phase::Loading) SendToAll(MSGID::Clt_B_StartLoad);
    for (const Seat& seat : m_seats)
        if (phase == Phase::Playing && seat.IsPlaying()) seat.link->Send(MSGID::Clt_B_CombatReady);
}

void Battle::CutFrames(uint64_t playingTime) {
    // Frames that found no room earlier get another try, even if no new one is due.
    SendFrames();
    // At a frameLength of 66, a playingTime of 200 makes 3 frames due; with 1 there already, 2 are
    // cut. So a late Update is made up for.
    while (m_frames.Count() < playingTime / m_settings.frameLength) {
        m_frames.Cut();
        SendFrames();
    }
}

// While a link has no room its frames wait, and then go together in one message. A player far away would otherwise fall
// ever further behind, because only so many messages can be on their way to him.
void Battle::SendFrames() {
    for (Seat& seat : m_seats) {
        if (!seat.IsPlaying() || !seat.link->HasRoom()) continue;
        const uint32_t before = seat.framesSent;
        // Next moves framesSent on, and the difference is the count. It is held to UINT8_MAX
        // because the message carries it in one byte.
        const RawBytes frames = m_frames.Next(seat.framesSent, longestBlock, UINT8_MAX);
        const auto count = static_cast<uint8_t>(seat.framesSent - before);
        if (count > 0) seat.link->Send(MSGID::Clt_B_KeyFrame, count, frames);
    }
}

void Battle::Close() {
    constexpr uint16_t outOfTime = 1;
    for (Seat& seat : m_seats) {
        // Asked before isDone is set, which would make IsExpected false. Players who have uploaded
        // or left hear nothing.
        if (seat.IsExpected()) seat.user->Send(MSGID::Clt_G_CombatClose, outOfTime);
        seat.isDone = true;
    }
    Enter(Phase::Over);
    m_settings.report(Format("Match {0} is over after {1} frames.", m_id, m_frames.Count()));
}

// Messages

template <class... Fields>
void Battle::SendToAll(MSGID id, const Fields&... fields) const {
    for (const Seat& seat : m_seats)
        if (seat.IsConnected()) seat.link->Send(id, fields...);
}

void Battle::SendPlayers(Peer& link) const {
    PacketOut list;
    for (const Seat& seat : m_seats) {
        const SCRUser& player = seat.player;
        list.Write(player.nUserID, player.szName, player.nHeadIcon, player.nCamp, player.bAI, seat.hasChosen,
                   seat.progress, player.HeroInfo);
    }
    link.Send(MSGID::Clt_B_MatchList, m_kind.SeatCount(), RawBytes(list.mBuffer));
}

// The cast loses nothing: a seat is praised at most once by each other seat, and SeatCount itself
// fits into a byte.
void Battle::SendPraises(Peer& link) const {
    PacketOut list;
    for (const Seat& seat : m_seats)
        list.Write(seat.player.nUserID, static_cast<uint8_t>(seat.praisedBy.size()));
    link.Send(MSGID::Clt_B_PraiseList, m_kind.SeatCount(), RawBytes(list.mBuffer));
}

bool Battle::Handle(const Peer& link, MSGID id, PacketIn& body) {
    const auto found = std::ranges::find(m_seats, &link, [](const Seat& seat) { return seat.link.get(); });
    if (found == m_seats.end()) return false;
    Seat& seat = *found;

    using enum MSGID;
    // Leaving and praise work in every phase, and praise also for those who are done, so they come
    // before the test of isDone.
    if (id == Clt_B_DungeonExit) Leave(seat);
    if (id == Clt_B_Praise) OnPraise(seat, body);
    if (id == Clt_B_PraiseList) SendPraises(*seat.link);
    if (seat.isDone) return true;

    if (m_phase == Phase::Choosing) {
        if (id == Clt_B_ChooseHero) OnChooseHero(seat, body);
    } else if (!seat.isLoaded) {
        if (id == Clt_B_LoadProgress) OnLoadProgress(seat, body);
    } else if (m_phase == Phase::Playing) {
        // Every message of a loaded player is offered here, and AddInput drops those that are no
        // inputs.
        m_frames.AddInput(seat.player.nUserID, id, body.Rest());
        if (id == Clt_B_ObjMove || id == Clt_B_StopMove) seat.isRunning = id == Clt_B_ObjMove;
        if (id == Clt_B_BroadcastOption) OnBroadcast(seat, body);
        if (id == Clt_B_CombatDataVerify) OnDigest(seat, body);
        if (id == Clt_B_CombatEnd) OnUpload(seat, body);
    }
    return true;
}

// There are no accounts, so a player has whatever hero, level and skin he claims.
void Battle::OnChooseHero(Seat& seat, PacketIn& body) {
    bool isFinal = false;
    decltype(seat.player.HeroInfo) words{};
    // A choice can be changed until one is final. Hero 0 or an unreadable body leaves the last
    // choice standing.
    if (seat.hasChosen || !body.Read(isFinal, words) || words[HeroPubProp::ID] == 0) return;
    seat.player.HeroInfo = words;
    seat.hasChosen = isFinal;
    SendToAll(MSGID::Clt_B_ChooseHero, seat.player.nUserID, isFinal, words);
}

void Battle::OnLoadProgress(Seat& seat, PacketIn& body) {
    uint8_t percent = 0;
    uint8_t stage = 0;
    if (!body.Read(percent, stage)) return;
    seat.progress = std::min<uint8_t>(percent, 100);
    SendToAll(MSGID::Clt_B_LoadProgress, seat.player.nUserID, seat.progress);
    seat.isLoaded = stage == lastLoadStage;
    // Before play begins this is all, as Enter will send Clt_B_CombatReady. During play the player
    // is behind, and is brought up to date here.
    if (!seat.isLoaded || m_phase != Phase::Playing) return;

    seat.link->Send(MSGID::Clt_B_CombatReady);
    // Sends the whole match again from the first frame. Each frame must fit into longestBlock, or
    // framesSent would stand still and the loop wouldn't end.
    for (seat.framesSent = 0; seat.framesSent < m_frames.Count();) {
        const RawBytes block = m_frames.Next(seat.framesSent, longestBlock);
        seat.link->Send(MSGID::Clt_B_CombatData, static_cast<uint16_t>(block.size()), block);
    }
}

// Every client sends the faces of the heroes that the computer plays. Only one copy goes on: that of the hero's own
// player, or else that of the player who has been here longest and so is not catching up.
void Battle::OnBroadcast(const Seat& seat, PacketIn& body) {
    uint32_t nUserID = 0;
    BroadcastOptionType type{};
    uint32_t data = 0;
    if (!body.Read(nUserID, type, data)) return;
    const Seat* shown = FindSeat(nUserID);
    if (!shown) return;
    // Those who aren't playing get the highest value and so lose to the sender at least, who is
    // playing. With logins at 100, 250 and 900, the first one's copy goes on.
    const auto seniority = [](const Seat& each) { return each.IsPlaying() ? each.loginTime : UINT64_MAX; };
    if (&seat != (shown->IsPlaying() ? shown : &*std::ranges::min_element(m_seats, {}, seniority))) return;

    const bool isForTeam = type == BroadcastOptionType::CombatInstruct;
    for (const Seat& other : m_seats)
        if (other.IsPlaying() && (!isForTeam || other.player.nCamp == shown->player.nCamp))
            other.link->Send(MSGID::Clt_B_BroadcastOption, nUserID, type, data);
}

void Battle::OnDigest(const Seat& seat, PacketIn& body) {
    uint32_t report = 0;
    U16String digest;
    // A report number beyond the count of frames so far is dropped, which also bounds how many
    // reports m_digests holds.
    if (!body.Read(report, digest) || report > m_frames.Count() || digest.size() != digestSize) return;
    std::vector<uint32_t> voters;
    for (const Seat& each : m_seats)
        if (each.IsConnected()) voters.push_back(each.player.nUserID);

    for (const uint32_t nUserID : m_digests.Add(report, seat.player.nUserID, digest, voters)) {
        Seat& wrong = *FindSeat(nUserID);
        // Add names the outvoted again with each further digest, but each is told once. The mark
        // outlasts a new login and keeps his upload from being recorded.
        if (std::exchange(wrong.isOutOfStep, true)) continue;
        if (wrong.link) wrong.link->Send(MSGID::Clt_B_CombatDataVerify, Result::Refused);
        m_settings.report(Format("Match {0}: {1} is out of step at report {2}.", m_id,
                                 std::string_view(wrong.player.szName), report));
    }
}

// A player is released only after his own upload: until then he may still be playing frames that the others have had.
void Battle::OnUpload(Seat& seat, PacketIn& body) {
    const uint16_t playerCount = ReadUpload(body, seat.upload);
    // Each message brings one player, and the upload is complete when playerCount of them are
    // there. The count is capped by the seats: with 50 claimed in a match of 4 seats, it is
    // complete after 4.
    if (playerCount == 0 || seat.upload.Users.size() < std::min<size_t>(playerCount, m_seats.size())) return;
    seat.isDone = true;
    // The order of the tests matters: a player out of step must not set m_isRecorded, or a later
    // good upload would be lost.
    if (!seat.isOutOfStep && !std::exchange(m_isRecorded, true)) Record(seat.upload);
    seat.link->Send(MSGID::Clt_B_CombatEnd, Result::OK);
    seat.user->Send(MSGID::Clt_G_CombatEnd);
}

void Battle::OnPraise(const Seat& seat, PacketIn& body) {
    uint32_t nUserID = 0;
    Seat* praised = body.Read(nUserID) ? FindSeat(nUserID) : nullptr;
    if (!praised || praised == &seat || !praised->praisedBy.insert(seat.player.nUserID).second) return;
    for (const Seat& each : m_seats)
        if (each.link) SendPraises(*each.link);
}

// Names, heroes and sides come from the seats, and only the statistics of a player from the
// upload, matched by user id. A seat that the upload leaves out stays in the record without
// statistics.
void Battle::Record(SCombatVideo result) {
    const std::vector<SCRUser> uploaded = std::exchange(result.Users, {});
    for (const Seat& seat : m_seats) {
        SCRUser& player = result.Users.emplace_back(seat.player);
        const auto statistics = std::ranges::find(uploaded, player.nUserID, &SCRUser::nUserID);
        if (statistics == uploaded.end()) continue;
        player.nStatisticsKey = statistics->nStatisticsKey;
        player.nStatisticsValue = statistics->nStatisticsValue;
    }
    result.nDungeonID = m_id;
    std::tie(result.nPlayModel, result.nVersusType, result.nGamePlayID, result.nSceneID, result.nVersion) =
        m_kind.Fields();
    // Despite the field names, these are the lengths of a frame and a tick, not rates.
    result.nServerFPS = m_settings.frameLength;
    result.nClientFPS = m_settings.tickLength;
    result.nSaveTime = UtcSeconds();
    m_videos.Add(std::move(result), m_frames.All());
}

}  // namespace StandIn
