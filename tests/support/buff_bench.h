#pragma once

#include <string>
#include <vector>

#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/control/ai_component.h"

namespace VoWorld {

// A match for the tests of buffs. The local player's hero stands in the centre, a team-mate 3000 to his left and an
// enemy 3000 to his right. Each has 2000 hit points and doesn't heal by himself. They are updated in the order mate,
// hero, enemy.
struct BuffBench : MatchBench {
    explicit BuffBench(std::vector<std::string> rows)
        : MatchBench({.rows = WithPlainRole(std::move(rows)), .nLocalID = 2}) {}

    static std::vector<std::string> WithPlainRole(std::vector<std::string> rows) {
        rows.insert(rows.begin(),
                    {"Role nID=1 nHP=2000 nHPRecover=0 nSpeed=5000 nRadius=500 nKeepBallBuffID=0 nPassiveSkillID=0",
                     "Dungeon nID=1 nOffWarBuff=0"});
        return rows;
    }
    Obj& BallOf(Obj& holder) {
        Obj& ball = Ball(holder.mComBase->mPosition);
        ball.mComBall->PickUp(holder);
        Tick();
        return ball;
    }
    static void Kill(const Obj& victim) { victim.mComProp->OnDamage(INT32_MAX, 0); }
    void LetGo(SkillType type) { hero.mComAI->UseSkill(type, {}, false); }  // the hero releases the skill's button

    Obj& mate = Hero(camp1, centre - KyVector2(3000, 0));
    Obj& hero = Hero(camp1, centre);
    Obj& enemy = Hero(camp2, centre + KyVector2(3000, 0));
};

}  // namespace VoWorld
