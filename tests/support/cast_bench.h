#pragma once

#include <string>
#include <utility>
#include <vector>

#include "support/buff_bench.h"

namespace VoWorld {

// A BuffBench whose hero has one skill to try, with the given steps and settings, as his ActorSkill. The buffs 901 to
// 904 do nothing and last until they are removed, so BuffsOf tells what a hero was given.
struct CastBench : BuffBench {
    CastBench(const std::string& steps, const std::string& settings, std::vector<std::string> rows = {})
        : BuffBench(WithSkill(steps, settings, std::move(rows))) {
        Tick();
    }

    // Begins the cast, and plays the tick in which it enters. Its first step runs in the next one.
    void Begin(KyVector2 dir = right, int32_t distance = 0) {
        Cast(hero, SkillType::ActorSkill, dir, distance);
        Tick();
    }
    // Plays until the cast is over and its hits have landed. Returns for how many ticks it still ran.
    int End() {
        int ticks = 0;
        for (; IsCasting(hero) && ticks < 200; ++ticks)
            Tick();
        Tick(2);
        return ticks;
    }
    int Play(KyVector2 dir = right, int32_t distance = 0) {
        Begin(dir, distance);
        return End();
    }
    Obj& EnemyAt(KyVector2 offset) { return Hero(camp2, centre + offset); }
    static KyVector2 OffsetOf(const Obj& obj) { return obj.mComBase->mPosition - centre; }
    size_t Shown(VoEventType type, const Obj& source) const { return mViews.Count(VoEventID::ObjView, type, &source); }

private:
    static std::vector<std::string> WithSkill(const std::string& steps, const std::string& settings,
                                              std::vector<std::string> rows) {
        rows.insert(rows.begin(), "Skill nID=1100 bDefaultCool=True nCoolTime=5000 nEnemyRota=0 mOrderList=" + steps +
                                      " mSkillParamList=" + settings);
        for (int id = 901; id <= 904; ++id)
            rows.insert(rows.begin(), "Buff nID=" + std::to_string(id) + " nType=0 nExeType=3");
        return rows;
    }
};

}  // namespace VoWorld
