/*
 * Builds a match around one caster from table rows, and fires bullets by running the bullet step
 * directly instead of playing a whole cast. FireAs finds the new bullet by comparing what Bullets
 * lists before and after one tick.
 */
#include "support/area_bench.h"

#include <algorithm>
#include <utility>

#include "world/skill/skill_component.h"
#include "world/skill/steps/fire_bullet.h"

namespace VoWorld {

namespace {

MatchBenchSetup AreaBenchSetup(const std::string& settings, std::vector<std::string> rows) {
    rows.push_back("Skill nID=1100 mOrderList=6 mSkillParamList=" + settings);
    rows.emplace_back("Role nID=1 nRadius=500 nHP=4000 nHPRecover=0 nSpeed=5000 nPassiveSkillID=0");
    for (int id = 901; id <= 906; ++id)
        rows.push_back("Buff nID=" + std::to_string(id) + " nType=0 nExeType=3");
    return {.rows = std::move(rows)};
}

}  // namespace

AreaBench::AreaBench(const std::string& settings, std::vector<std::string> rows, uint32_t nLocalCamp)
    : MatchBench(AreaBenchSetup(settings, std::move(rows))), mCaster(Hero(camp1, centre)) {
    // The caster is already made, in camp1 whatever nLocalCamp is, so camp2 here makes him the
    // local player's opponent.
    mLocal.mLocalCamp = nLocalCamp;
    mLocal.mLocalTeam = TeamOfCamp(nLocalCamp);
}

Obj* AreaBench::FireAs(Obj& hero, uint32_t nSkillID, KyVector2 offset, KyVector2 dir) {
    const std::vector<Obj*> before = Bullets();
    ObjComSkill& com = *hero.mComSkill;
    com.OnSkillStart(nSkillID, SkillType::ActorSkill);
    // Set after the skill has started, on the same component that Execute is given.
    com.mCast.mTargetList = mTargets;
    SkillComBullet().Execute(com,
                             {.nDeltaTime = tickTime, .bDefaultDir = !mIsAimed, .dir = dir, .pos = centre + offset});
    Tick();
    // Null if nothing was fired, or if the new bullet already ended in that tick.
    for (Obj* bullet : Bullets())
        if (std::ranges::find(before, bullet) == before.end()) return bullet;
    return nullptr;
}

std::vector<Obj*> AreaBench::Bullets() const {
    std::vector<Obj*> bullets;
    for (Obj* obj : *mObjManager)
        if ((obj->mType == ObjType::Bullet || obj->mType == ObjType::CollisionBullet) && !obj->mInvalid)
            bullets.push_back(obj);
    return bullets;
}

void AreaBench::Kill(Obj& hero) {
    // Deals exactly the HP he has left.
    hero.mComProp->OnDamage(hero.mComProp->Get(ObjPropID::HP), 0);
    TickUntil([&hero] { return hero.mComProp->IsDead(); });
}

}  // namespace VoWorld
