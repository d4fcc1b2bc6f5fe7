#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>

namespace VoApp {

// A local match against AI heroes, as a developer sets it up by hand for Util::CreateLocalDungeon. The two names are
// only notes for him.
struct CustomDungeon {
    struct HeroData {
        uint32_t nHeroID = 0;
        bool bIsTeam = false;  // true: camp 1; false: camp 2
        std::string szHeroName = "null";
        uint32_t HeroAiID = 0;
    };

    uint32_t nDungeonID = 0;  // the pitch, which is also the match's seed
    std::string szDungeonName = "null";
    std::array<std::optional<HeroData>, 6> HeroDataList;  // the first is the local player
};

}  // namespace VoApp
