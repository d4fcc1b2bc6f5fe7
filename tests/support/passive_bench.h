#pragma once

#include <string>
#include <utility>
#include <vector>

#include "support/match_bench.h"
#include "world/buff/buff_holder.h"

namespace VoWorld {

// A match for the tests of passive skills. The hero in the centre has the one that `cells` describe, such as
// "mCondition=[type:5] mAction=[type:2;speed:10]", and has been reset as for a kick-off. A team-mate stands 3000 to his
// left and an enemy 3000 to his right; these two have no passive skill. Each has 2000 hit points that don't come back
// by themselves, a speed of 5000 and a radius of 500. The buffs 901 to 903 do nothing and last until they are ended.
struct PassiveBench : MatchBench {
    explicit PassiveBench(const std::string& cells, std::vector<std::string> rows = {}, uint32_t camp = camp1)
        : MatchBench({.rows = AllRows(cells, std::move(rows))}),
          hero(Hero(camp, centre)),
          mate(Hero(camp, centre - KyVector2(3000, 0), 2)),
          enemy(Hero(camp == camp1 ? camp2 : camp1, centre + KyVector2(3000, 0), 2)) {
        Restart();
    }

    int32_t Get(ObjPropID nID) const { return hero.mComProp->Get(nID); }
    // Makes the condition "[type:10;stealth:True]" hold or fail, and plays that many ticks.
    void Hide(bool isHidden, int ticks = 1) {
        if (isHidden)
            hero.mComProp->AddFlag(ObjFlagID::Stealth);
        else
            hero.mComProp->DelFlag(ObjFlagID::Stealth);
        Tick(ticks);
    }

    Obj& hero;
    Obj& mate;
    Obj& enemy;

private:
    static std::vector<std::string> AllRows(const std::string& cells, std::vector<std::string> rows) {
        const std::string plain = " nHP=2000 nHPRecover=0 nSpeed=5000 nRadius=500 nKeepBallBuffID=0 nBornBuffID=";
        rows.insert(rows.begin(), {"Role nID=1 nPassiveSkillID=900" + plain, "Role nID=2 nPassiveSkillID=0" + plain,
                                   "Dungeon nID=1 nOffWarBuff=0", "PassiveSkillLevel nID=900 nSkillID=900",
                                   "PassiveSkill nID=900 " + cells, "Buff nID=901 nExeType=3",
                                   "Buff nID=902 nExeType=3", "Buff nID=903 nExeType=3"});
        return rows;
    }
};

}  // namespace VoWorld
