#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "match/dungeon.h"
#include "match/lock_step/operations.h"

namespace VoWorld {

// One player of a recorded match.
struct SCRHero {
    std::string ToString() const;

    uint32_t nUserID = 0;
    uint32_t nHeroID = 0;
    std::string szName;
    uint32_t nHeadID = 0;
    uint32_t nCamp = 0;
    bool bAI = false;
    uint32_t nAIID = 0;
    bool bLocal = false;  // the replay is watched from this player's side
    std::vector<uint32_t> HeroInfo;
    std::vector<uint32_t> ChipInfo;
};

// The first line of a record file. Each line after it is a LockStepServerFrame, including the frames without inputs.
struct SCRDungeon {
    void GetString(std::string& builder) const;

    PlayModel nPlayModel = PlayModel::None;
    VersusType nVersusType = VersusType::None;
    uint32_t nGamePlayID = 0;
    uint32_t nSceneID = 0;
    uint32_t nFrameLength = 0;
    uint32_t nTickLength = 0;
    std::vector<SCRHero> heros;
};

struct SDungeonReplayInit : SDungeonInit {
    std::deque<LockStepServerFrame> frameList;
};

std::string CombatRecordPath(uint64_t nDungeonID);

// Writes the record file of a match that the server kept. frames holds the server's bytes. When they can't be read, it
// logs that under szCaller, returns false and writes no file.
bool SaveCombatRecord(uint64_t nDungeonID, SCRDungeon dungeon, std::span<const uint8_t> frames,
                      std::string_view szCaller);

// Reads a record file and makes its players those of the next match. When any of it is wrong, or names what the tables
// don't have, there is no result and nothing has changed. The line and the reason go to the log and to failure.
std::optional<SDungeonReplayInit> GetDungeonReplayInit(std::string_view record, std::string* failure = nullptr);

}  // namespace VoWorld
