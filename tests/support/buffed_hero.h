#pragma once

#include <string>
#include <utility>
#include <vector>

#include "support/match_bench.h"
#include "world/buff/buff_holder.h"

namespace VoWorld {

// A match with one hero at the centre, for tests of what buffs do to him. He is the local player's, has 1000 HP that
// don't come back by themselves and a speed of 5000, and has had his first tick.
struct BuffedHero : MatchBench {
    explicit BuffedHero(std::vector<std::string> rows)
        : MatchBench({.rows = WithRole(std::move(rows)), .nLocalID = 1}), hero(Hero(camp1, centre)) {
        Tick();
    }

    // Gives the hero a buff of his own making, and plays the tick in which it starts. False if it was refused.
    bool Give(uint32_t nBuffID) {
        const bool isTaken = hero.mComBuff->AddNew(nBuffID, hero.mID) != nullptr;
        Tick();
        return isTaken;
    }
    int32_t Get(ObjPropID nID) const { return hero.mComProp->Get(nID); }
    int32_t Count(ObjFlagID nFlag) const { return hero.mComProp->FlagCounts()[static_cast<size_t>(nFlag)]; }
    // The record of the hero's last ObjView event of that type.
    template <class Record>
    const Record* Shown(VoEventType type) const {
        return mViews.Last<Record>(VoEventID::ObjView, type, &hero);
    }

    Obj& hero;

private:
    static std::vector<std::string> WithRole(std::vector<std::string> rows) {
        rows.insert(rows.begin(), "Role nID=1 nHP=1000 nHPRecover=0 nSpeed=5000 nRadius=500 nPassiveSkillID=0");
        return rows;
    }
};

}  // namespace VoWorld
