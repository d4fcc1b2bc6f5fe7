#pragma once

#include <cstdint>
#include <deque>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "world/types.h"

namespace VoBase {
class PacketIn;
}

namespace VoWorld {

class Dungeon;

enum class LSOpDataType : uint8_t { None = 0, Move = 1, StopMove = 2, Skill = 3, StopSkill = 4, Win = 5, Max };

// A user id is also the id of that player's hero.
struct LSOpDataUserMove {
    uint32_t nUserID = 0;
    int32_t nDirX = 0;  // in thousandths
    int32_t nDirZ = 0;
};
struct LSOpDataUserStopMove {
    uint32_t nUserID = 0;
};
struct LSOpDataUserSkill {
    uint32_t nUserID = 0;
    uint8_t nSkillType = 0;
    int32_t nDataX = 0;  // x and z are the aim's direction, in thousandths; (0, 0) if the player didn't aim
    int32_t nDataY = 0;  // the aim's distance, in logic units
    int32_t nDataZ = 0;
    int32_t nLongPassTime = 0;  // for how many milliseconds the button was held
};
struct LSOpDataUserStopSkill {
    uint32_t nUserID = 0;
    uint8_t nSkillType = 0;
};
// The server has decided the match.
struct LSOpDataWin {
    uint32_t mWinCamp = 0;
};

// One input into a match. Everything that players do arrives as one. The alternatives are in the order of LSOpDataType.
using LSOpData =
    std::variant<LSOpDataUserMove, LSOpDataUserStopMove, LSOpDataUserSkill, LSOpDataUserStopSkill, LSOpDataWin>;

LSOpDataType mType(const LSOpData& op);

// Another client may send any numbers. A direction shorter than 900 or longer than 1100 acts as one of length 1000,
// unless it is (0, 0), and an aim's distance is kept between 0 and the diagonal of the pitch. The input itself stays as
// it came.
void Execute(const LSOpData& op, Dungeon& match);

// Whether a queued input is dropped for a newer one. Moves and their stops replace each other, as do skills and theirs.
bool NeedReplace(const LSOpData& waiting, LSOpDataType newer);

// Reads an input from a battle message, after its type byte. Empty when the type is unknown or the message ends early.
std::optional<LSOpData> Import(LSOpDataType type, PacketIn& packet);

// Reads an input from a record file: parts holds the type, then the fields. Empty when one is missing or wrong.
std::optional<LSOpData> InitFromFile(std::span<const std::string_view> parts);

// The inputs that the server gathered for one frame. They are executed before the frame's first tick.
struct LockStepServerFrame {
    uint32_t nID = 0;
    std::vector<LSOpData> mDataList;

    // Reads nDataCount inputs from a message. Returns false at the first that can't be read, with its type byte in
    // type.
    bool Import(uint8_t nDataCount, PacketIn& packet, uint8_t& type);
    void Execute(Dungeon& match) const;
    void GetString(std::string& builder) const;  // its line in a record file: 12:[1|7|707|-707][4|9|2]
};

// Removes the oldest frame from frames and executes it. Returns false when there is none.
bool ExecuteNextFrame(std::deque<LockStepServerFrame>& frames, Dungeon& match);

}  // namespace VoWorld
