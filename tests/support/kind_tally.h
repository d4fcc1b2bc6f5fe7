#pragma once

#include <cstdint>
#include <map>
#include <set>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "match/dungeon.h"
#include "scheme/play/skill_blocks.h"

namespace VoWorld {

// Finds out which kinds have run in the matches that it watches. It only looks at what a match shows anyway:
//
// - a buff has run once an object has had it;
// - a step has run once a cast has started it, and a bullet once such a step has made an object;
// - a passive event has run once it has reached a passive skill, a condition once it has held for a hero who has it,
// and
//   an action once its skill has run with all conditions holding;
// - the steps of a scene skill have run once that skill has counted a run.
class KindTally {
public:
    // Sets the watchers of the match and of both buses. The tally must outlive the match.
    void Watch(Dungeon& match);

    // Names the kinds in the lists that have never run: "buff Teleport".
    std::vector<std::string> NeverRan() const;

private:
    struct Cast {
        SkillComType step = SkillComType::Base;  // the kind that was started last
        int32_t bullet = 0;                      // the kind that the skill fires
        bool hasJustFired = false;
    };

    void AfterTick(const Dungeon& match);
    void NoteBuffs(const Obj& obj);
    void NoteCast(const Obj& caster);
    void NotePassives(const Obj& hero, const FireInfo* event);
    void NoteSceneSkills(const Dungeon& match);

    std::set<std::pair<std::string_view, int32_t>> m_ran;  // by family and number
    std::set<uint32_t> m_objects;                          // the ids of those that earlier ticks have seen
    std::map<uint32_t, Cast> m_casts;                      // by the id of the caster
};

}  // namespace VoWorld
