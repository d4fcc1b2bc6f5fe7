#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "match/dungeon.h"

namespace VoWorld {

// Draws where the heroes, followers and balls of a match went while it was played: a small pitch for each of them.
class PathPlot {
public:
    void AfterTick(const Dungeon& match);
    std::string ToSVG() const;

private:
    struct Path {
        std::string title;
        const char* szColour = "";
        std::string steps;  // as SVG writes them
        KyVector2 last;
    };

    KyVector2 m_pitchSize;
    std::map<uint32_t, Path> m_paths;  // by the object's id
};

}  // namespace VoWorld
