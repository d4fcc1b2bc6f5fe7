#pragma once

#include <cstdint>
#include <deque>
#include <iterator>
#include <vector>

#include "base/math/random.h"
#include "match/dungeon.h"
#include "support/computer_match.h"

namespace VoWorld {

// How well a person plays. Times are milliseconds.
struct PersonGrade {
    const char* szName;
    uint32_t nReaction;   // until he acts on what he sees
    uint32_t nDecision;   // for how long he keeps to a decision
    uint32_t nLookAhead;  // how far ahead he reads the ball's way; 0: he runs to where he saw it
    int32_t nAimError;    // degrees by which his kicks and casts miss at most, to either side
    bool knowsTheGame;    // he also casts skills, runs free for a pass, and shoots past the goalie
};
inline constexpr PersonGrade personGrades[] = {
    {"first match", 500, 700, 0, 20, false},
    {"knows the keys", 400, 450, 250, 12, true},
    {"after an hour", 300, 300, 500, 6, true},
};

// A simple model of a person, to learn how the game treats him: he sees late, decides now and then, and aims roughly.
// He does all by PlayerControl, as the controls on the screen do, and plays the first hero of the home side.
class Person {
public:
    explicit Person(uint32_t nSeed);

    // The practice match of that seed: all heroes have their first level, and the computer plays the others. Seeds with
    // the game's own kits take turns through team sizes, pitches and grades.
    static ComputerMatch Plan(uint32_t nSeed);
    static const PersonGrade& GradeOf(uint32_t nSeed) { return personGrades[nSeed / 36 % std::size(personGrades)]; }

    void AfterTick(const Dungeon& match);

private:
    // What he remembers of one moment.
    struct Sight {
        uint32_t nTime = 0;
        KyVector2 ball;
        const Obj* holder = nullptr;
        std::vector<KyVector2> enemies;  // the living ones
    };

    static Sight Look(const Dungeon& match, const Obj& me);
    static bool IsNearEnemy(const Obj& me, const Sight& seen, int32_t distance);
    static KyVector2 RoundEnemies(const Obj& me, const Sight& seen, KyVector2 way);
    void Decide(const Obj& me, const Sight& seen);
    void Steer(const Obj& me, const Sight& seen);
    void PlayBall(const Obj& me, const Sight& seen);
    void Fight(const Obj& me, const Sight& seen);
    KyVector2 PlaceToRunTo(const Obj& me, const Sight& seen) const;
    void Press(SkillType type, Vector3 aim);  // aim as PlayerControl::GetSkillDir has it

    const PersonGrade& m_grade;
    MT19937 m_chance;
    std::deque<Sight> m_sights;  // those that he hasn't reacted to yet, the oldest first
    Sight m_last;                // what his last decision was about
    KyVector2 m_place;           // where he has decided to run
    uint32_t m_nSteerTime = 0;
};

}  // namespace VoWorld
