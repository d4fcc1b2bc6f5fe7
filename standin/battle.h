#pragma once

// The battle server's side of one match: the players choose heroes, load and play. The server knows no rule of play. It
// passes inputs on in frames, and learns of the end from each player's upload.
//
// Nobody waits for another without a time limit. A player who comes late, or comes back, is led through the steps that
// he has missed, and gets all frames from the first.

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <tuple>
#include <vector>

#include "standin/digests.h"
#include "standin/frames.h"
#include "standin/settings.h"
#include "standin/user.h"
#include "standin/videos.h"

namespace StandIn {

// What a player asks to play. Those who ask for the same are matched.
struct MatchKind {
    auto Fields() { return std::tie(nPlayModel, nVersusType, nGamePlayID, nSceneID, nVersion); }
    bool operator==(const MatchKind&) const = default;
    uint8_t SeatCount() const { return 2 * nVersusType; }

    uint8_t nPlayModel = 0;
    uint8_t nVersusType = 0;  // players a side
    uint32_t nGamePlayID = 0;
    uint32_t nSceneID = 0;
    uint32_t nVersion = 0;  // of the client's content, because other tables make another match
};

class Battle {
public:
    // The players take seats on the two sides in turn, and the computer takes the rest.
    Battle(const Settings& settings, Videos& videos, uint64_t id, const MatchKind& kind,
           const std::vector<const User*>& users);

    bool Expects(const User& user) const;  // he has a seat, and has neither left nor sent his result
    // Tells an expected user the way to this battle. Only the login key that follows from clientKey opens his seat.
    void Invite(const User& user, uint64_t clientKey, uint16_t port);
    void Dismiss(const User& user);  // he leaves for good

    bool Login(Peer& link, std::string_view battleKey, uint64_t loginKey);  // false: no seat here has these keys
    bool Handle(const Peer& link, MSGID id, PacketIn& body);                // false: the link has no seat here
    void Update();
    bool IsDeserted() const;  // it is over, and its last link has gone

private:
    enum class Phase { Choosing, Loading, Playing, Over };

    struct Seat {
        bool IsExpected() const { return user && !isDone; }
        bool IsConnected() const { return IsExpected() && link; }
        bool IsPlaying() const { return IsConnected() && isLoaded; }

        SCRUser player;
        const User* user = nullptr;  // null: the computer plays
        std::shared_ptr<Peer> link;  // null until he has logged in, and once the link is lost
        uint64_t loginKey = 0;       // 0: none is valid
        uint64_t loginTime = 0;
        uint8_t progress = 0;
        uint32_t framesSent = 0;  // on this link
        bool hasChosen = false;
        bool isLoaded = false;  // on this link
        bool isRunning = false;
        bool isDone = false;
        bool isOutOfStep = false;
        SCombatVideo upload;  // his result, as far as it has come
        std::set<uint32_t> praisedBy;
    };

    Seat* FindSeat(uint32_t nUserID);
    void Unlink(Seat& seat);
    void Leave(Seat& seat);
    void Enter(Phase phase);
    void CutFrames(uint64_t playingTime);
    void SendFrames();
    void Close();
    template <class... Fields>
    void SendToAll(MSGID id, const Fields&... fields) const;
    void SendPlayers(Peer& link) const;
    void SendPraises(Peer& link) const;

    void OnChooseHero(Seat& seat, PacketIn& body);
    void OnLoadProgress(Seat& seat, PacketIn& body);
    void OnBroadcast(const Seat& seat, PacketIn& body);
    void OnDigest(const Seat& seat, PacketIn& body);
    void OnUpload(Seat& seat, PacketIn& body);
    void OnPraise(const Seat& seat, PacketIn& body);
    void Record(SCombatVideo result);

    const Settings& m_settings;
    Videos& m_videos;
    uint64_t m_id;  // also the id of its record, and in decimal its battle key
    MatchKind m_kind;
    std::vector<Seat> m_seats;
    Phase m_phase = Phase::Choosing;
    uint64_t m_phaseStart;
    uint64_t m_lastConnected;  // when an expected player last had a link
    uint32_t m_startUtc;       // in seconds
    Frames m_frames;
    DigestVote m_digests;
    bool m_isRecorded = false;
};

}  // namespace StandIn
