#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "base/game/frame_lengths.h"
#include "game_folder.h"
#include "net/messages/ids.h"
#include "platform/clock.h"

namespace StandIn {

// What becomes of a message that a server is about to send.
enum class Fate { Sent, Withheld, CutShort, LinkClosed };

// Times are in milliseconds. The functions are called on the stand-in's thread.
struct Settings {
    std::string updateFolder;  // holds "version.xml" and the bundles that it lists; empty: there are no updates
    std::vector<uint32_t> heroes = HeroIDs();  // for the computer, and for players who choose none; one or more
    bool bTcp = false;                         // false: the battle links run over UDP
    uint32_t frameLength = VoBase::FRAME_LENGTH;
    uint32_t tickLength = VoBase::TICK_LENGTH;

    uint32_t searchTime = 5'000;        // after this wait the computer takes the empty seats
    uint32_t chooseTime = 30'000;       // for choosing heroes
    uint32_t loadTime = 60'000;         // after this a match starts without those who still load
    uint32_t silenceTime = 30'000;      // a link on which nothing comes for this long counts as lost
    uint32_t rejoinTime = 120'000;      // a match with no player connected is kept for this long
    uint32_t longestMatch = 3'600'000;  // a match that lasts longer is closed

    std::function<uint64_t()> clock = VoBase::Clock::Tick;          // for all of the times above, and for the frames
    std::function<uint64_t()> resendClock = VoBase::Clock::Tick;    // for sending datagrams again
    std::function<void(const std::string&)> report = [](auto&) {};  // gets a line for each login, match and desync

    // For tests: servers that are slower, or fail.
    bool waitsForAll = false;  // nobody chooses a hero before all players have come
    std::function<Fate(VoNet::MSGID)> fate = [](VoNet::MSGID) { return Fate::Sent; };
};

}  // namespace StandIn
