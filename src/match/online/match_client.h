#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/events/event.h"
#include "base/game/frame_lengths.h"
#include "base/game/players.h"
#include "base/game/skill_types.h"
#include "match/online/combat_video.h"
#include "net/clients/login.h"
#include "net/clients/modules.h"
#include "net/messages/pool.h"
#include "world/types.h"

namespace VoScheme {
class SchemeHeroSkillLevel;
class SchemeSkillLevel;
}  // namespace VoScheme

namespace VoWorld {

struct CombatRecord;
enum class DungeonLoadProgress : uint8_t;

// What the client knows of matches outside of the match itself: the way to the battle server, the players, the last
// result, and the recorded matches that the video server lists. What it sends on a link that is not up is lost without
// notice. A match without a server needs no Init.
class ClientMatch final : public IClient {
public:
    using Videos = std::vector<std::shared_ptr<SCombatVideo>>;  // the oldest first

    static ClientMatch& Instance();
    bool Init() override;   // draws a key pair, and adds the messages of this folder to the pool
    void Clean() override;  // draws a new key pair, and forgets the players, the result and the user's own records
    void Release();         // forgets everything

    // The battle server

    // The client's half of the battle login key, which the scripts send with their request for a match.
    std::string mClientPublicKey() const { return std::to_string(m_nPublicKey); }
    uint64_t mIntClientPublicKey() const { return m_nPublicKey; }
    // szLoginKey is the server's public key in decimal. A wrong one throws std::invalid_argument.
    void OnMatchSuccess(std::string nKey, std::string_view szLoginKey, std::string ip, uint16_t nPort);
    // Sets the lengths of a server frame and of a tick, in milliseconds. A tick is kept between 1 ms and a whole frame.
    void SetLS(uint32_t nFrameLength, uint32_t nTickLength, bool bTcp);

    void ConnectBattle() const;
    void BattleLogin() const;
    void SendProgress(DungeonLoadProgress nProgress, double fCost) const;  // the stage took fCost seconds
    void BroadcastFace(uint32_t nUserID, uint32_t nFaceID) const;
    void OnSendDataVerify(uint32_t nReportNumber, const std::string& data) const;
    void GetPraiseList() const;
    void SaveCombatInfos(std::shared_ptr<CombatRecord> infos) { mCurCombatRecord = std::move(infos); }

    // The players. Each change refreshes "MatchPlayers" in the scripts.

    void SetHeroList(std::vector<std::shared_ptr<SMatchHero>> heroList);
    void UpdateProgress(uint32_t nUserID, uint8_t nProgress);
    void UpdateHero(uint32_t nUserID, std::span<const uint32_t> HeroInfo);  // too few words are logged and refused
    void SetPlayerReady(uint32_t nUserID);
    std::shared_ptr<SMatchHero> GetMatchHero(uint32_t UID) const { return mMatchPlayers.Get(UID); }

    // Recorded matches. bVideo chooses the public videos, and not the user's own records.

    // These ask the video server; video_messages.h says what follows.
    void GetCombatRecordList() const;
    void GetCombatDatas(uint64_t nDungeonID) const;
    void GetPublicVideoList() const;
    void GetPublicVideoDatas(uint64_t nDungeonID) const;
    void PushPublicVideoLik(uint64_t nDungeonID) const;
    void SendGMCombatVideo(uint64_t VideoID) const;

    // An entry that is listed already keeps its data, and is no longer new.
    void AddCombatVideo(std::shared_ptr<SCombatVideo> video, bool bVideo);
    std::shared_ptr<SCombatVideo> GetCombatVideo(uint64_t nDungeonID, bool bVideo) const;  // null: not listed
    Videos GetCombatVideoAry() const { return mCombatVideos; }
    int32_t PublicVideosCount() const { return static_cast<int32_t>(mPublicVideos.size()); }
    std::shared_ptr<SCombatVideo> GetPublicCombatVideoWithIndex(int32_t nIndex) const;  // null outside the list

    // Both write the frames in mCRReceiver to a record file. They return false, and leave an older file as it is, when
    // there is no entry, the frames can't be read or the file can't be written.
    bool SaveCombatVideo(uint64_t nDungeonID, bool bVideo) const;
    bool SaveGMCombatDatas() const;
    bool IsCombatRecordFileExist(uint64_t nDungeonID) const;
    void PlayCombatRecord(uint64_t nDungeonID) const;  // throws std::runtime_error when there is no such file

    std::string mBattleKey;        // names the match to the servers
    uint64_t mBattleLoginKey = 0;  // the secret by which the battle server knows this player
    std::string mBattleAgentIP;
    uint16_t mBattleAgentPort = 0;
    uint32_t mFrameLength = FRAME_LENGTH;
    uint32_t mTickLength = TICK_LENGTH;
    bool mNetTcp = false;   // false: the battle link runs over UDP
    std::string mIMRoomID;  // the room of the match's voice chat

    SMatchPlayers mMatchPlayers;
    std::shared_ptr<CombatRecord> mCurCombatRecord;  // the result, once the match is decided

    std::shared_ptr<SCombatVideo> mGMCombatVideo;  // the last match that SendGMCombatVideo has brought
    SCRReceiver mCRReceiver;

private:
    template <class Change>
    void ChangePlayer(uint32_t nUserID, Change change);
    void ShowPlayers() const;

    uint64_t m_nPrivateKey = 0;
    uint64_t m_nPublicKey = 0;
    Videos mCombatVideos;
    Videos mPublicVideos;
    MessageRegistration m_messages;
};

// Returns the ids of a role's skills, by SkillType, for that player's level and choice of skills.
std::array<uint32_t, SkillType::Max> SkillIDsOf(const VoScheme::SchemeSkillLevel& skills,
                                                const VoScheme::SchemeHeroSkillLevel& levels, const SMatchHero& hero,
                                                const SScpRole& roleScp);

}  // namespace VoWorld
