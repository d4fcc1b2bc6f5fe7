// Matches of chance inputs: every build must come to the same state in every tick.

#include "base/text/format.h"
#include "support/match_bench.h"
#include "support/state_fields.h"

using namespace VoWorld;

namespace {

// Heroes go for the ball; who has it goes for the goal. Skills are aimed at anybody.
void AnyInput(MatchBench& match, Obj& hero, const Obj& other, MT19937& chance) {
    const KyVector2 place = hero.mComBase->mPosition;
    // One draw decides: 0 stops the hero, 1 to 5 walk it, and from 6 up it casts a skill.
    const int32_t action = chance.Range(0, 9);
    if (action == 0) {
        match.Stop(hero);
        return;
    }
    const bool hasBall = hero.mComProp->HasFlag(ObjFlagID::HaveBall);
    const KyVector2 goal = match.mGroundManager->GetGoal(hero.mComCamp->mCamp, place, true)->mPosition;
    if (action < 6) {
        const KyVector2 ball = match.mObjManager->mBall(place, true)->mComBase->mPosition;
        match.Walk(hero, G::GetDir(place, hasBall ? goal : ball));
        return;
    }
    const KyVector2 target = hasBall ? goal : other.mComBase->mPosition;
    // A hero with the ball makes no draw here, so the count of draws depends on the state. Once
    // two builds differ in who has the ball, their later inputs differ too.
    const SkillType skill = hasBall ? SkillType::Shoot : static_cast<SkillType>(chance.Range(0, 2));
    match.Cast(hero, skill, G::GetDir(place, target), G::Distance(place, target));
}

void Play(uint32_t nSceneID, const StatePrinter& printer) {
    MatchBench match({.nSceneID = nSceneID, .nGamePlayID = 3, .nSeed = nSceneID});
    MT19937 chance;
    chance.Seed(nSceneID);
    match.Goals();
    match.CreateGoalie();
    std::vector<Obj*> heroes;
    for (uint32_t i = 0; i < 6; ++i) {
        // Braces evaluate from left to right, so x is drawn before y in every build. As arguments
        // in parentheses the two draws could come in either order.
        const KyVector2 place{chance.Range(2000, 34000), chance.Range(2000, 20000)};
        heroes.push_back(&match.Hero(i % 2 + 1, place, i + 1));
    }
    match.Ball(centre);
    for (int tick = 0; tick < 3000; ++tick) {
        // Both are drawn even in ticks that give no input. Moving them under the condition would
        // shift the later draws and change the printed states. They may also name the same hero,
        // who then aims at its own place.
        const auto hero = static_cast<size_t>(chance.Range(0, 5));
        const auto other = static_cast<size_t>(chance.Range(0, 5));
        if (tick % 3 == 0) AnyInput(match, *heroes[hero], *heroes[other], chance);
        match.Tick();
        printer.Print(Format("pitch {0}, tick {1}", nSceneID, tick), match);
    }
}

}  // namespace

int main(int argc, char** argv) {
    const StatePrinter printer(argc, argv);
    Play(1, printer);
    Play(2, printer);
}
