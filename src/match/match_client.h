#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "base/events/event.h"
#include "base/game/players.h"
#include "base/game/skill_types.h"
#include "base/packet.h"
#include "match/battle_link.h"
#include "net/clients/login.h"
#include "world/types.h"

namespace VoWorld {

using namespace VoNet;

struct CombatRecord;

// The players of a match, as the scripts get them.
struct SMatchPlayersContext : EventRecord<SMatchPlayersContext> {
    std::vector<std::shared_ptr<const SMatchHero>> heros;
};

// What the client knows of the current match outside of the match itself.
class ClientMatch {
public:
    static ClientMatch& Instance();
    void Release();

    // Sets the lengths of a server frame and of a tick, in milliseconds despite their names. A tick is kept between 1
    // ms and a whole frame.
    void SetLS(uint32_t nServerFPS, uint32_t nClientFPS, bool bTcp);

    void SetHeroList(std::vector<std::shared_ptr<SMatchHero>> heroList);
    void UpdateProgress(uint32_t nUserID, uint8_t nProgress);
    std::shared_ptr<SMatchHero> GetMatchHero(uint32_t UID) const { return mMatchPlayers.Get(UID); }

    // Sends a message to the battle server, if there is one. Each field takes as many bytes as its type has.
    template <class... Fields>
    void SendMsg(MSGID id, Fields... fields) const {
        if (!mBattleLink) return;
        PacketOut body;
        (body.Write(fields), ...);
        mBattleLink->SendMsg(id, body.mBuffer);
    }

    uint32_t mServerFPS = 64;
    uint32_t mClientFPS = 16;
    bool mNetTcp = false;
    SMatchPlayers mMatchPlayers;
    std::string mBattleKey;                          // names the match to the servers
    std::shared_ptr<CombatRecord> mCurCombatRecord;  // the result, once the match is decided
    IBattleLink* mBattleLink = nullptr;              // null: not connected

private:
    void ShowPlayers() const;
};

// Returns the ids of a role's skills, by SkillType, for that player's level and choice of skills.
std::array<uint32_t, SkillType::Max> SetSkillID(const MatchWorld& match, const SMatchHero& hero,
                                                const SScpRole& roleScp);

}  // namespace VoWorld
