#pragma once

#include <string>
#include <vector>

#include "support/match_bench.h"

namespace VoWorld {

// A bench for bullets and the skills that fire them. Its caster stands at the centre of the pitch and faces right.
// Heroes have a radius of 500, and neither heal nor have a passive skill. The buffs 901 to 906 do nothing and last
// until they are removed, so BuffsOf tells what a hero was given.
class AreaBench : public MatchBench {
public:
    // settings are those of the caster's skill, 1100. The local player is on the side nLocalCamp.
    explicit AreaBench(const std::string& settings, std::vector<std::string> rows = {}, uint32_t nLocalCamp = camp1);

    // These two put a hero at that offset from the centre.
    Obj& Mate(KyVector2 offset) { return Hero(camp1, centre + offset); }
    Obj& Enemy(KyVector2 offset) { return Hero(camp2, centre + offset); }

    // Runs the bullet step of the caster's skill, aimed at that offset from the centre, and then the tick in which new
    // bullets join the match. Returns the first of them, or null. Its first update comes with the next tick.
    Obj* Fire(KyVector2 offset = {}, KyVector2 dir = right) { return FireAs(mCaster, 1100, offset, dir); }
    Obj* FireAs(Obj& hero, uint32_t nSkillID, KyVector2 offset = {}, KyVector2 dir = right);

    std::vector<Obj*> Bullets() const;  // those that haven't ended
    size_t Shown(VoEventType type, const Obj& source) const { return mViews.Count(VoEventID::ObjView, type, &source); }
    void Kill(Obj& hero);  // ticks until he is dead

    Obj& mCaster;
    std::vector<Obj*> mTargets;  // of the casts
    bool mIsAimed = true;        // false: the casts have the default direction
};

}  // namespace VoWorld
