#pragma once

#include <string>

#include "world/match_world.h"

namespace VoWorld {

// Names the first field in which two states differ: "object 100012 (Ball), Ball.mSpeed: 9000 against 9001". Empty when
// they are the same.
std::string FirstDifference(const StateFields& one, const StateFields& other);

// The output of a digest program. It prints "MOMENT: SUM" for every moment, such as "tick 812". When the program gets a
// moment as its argument, it prints only that one, with a line for each field. tools/compare_digests.sh relies on both.
class StatePrinter {
public:
    StatePrinter(int argc, char** argv) : m_wanted(argc > 1 ? argv[1] : "") {}

    bool ListsFields() const { return !m_wanted.empty(); }
    void Print(const std::string& moment, const MatchWorld& match) const;

private:
    std::string m_wanted;
};

}  // namespace VoWorld
