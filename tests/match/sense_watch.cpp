// The watch for plain sense, which every match in a test runs under.

#include "support/sense_watch.h"

#include <gmock/gmock.h>

#include "support/match_bench.h"
#include "support/match_services.h"

namespace VoWorld {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

// Two ticks go by in good order, then one thing is spoilt, and the third tick must throw. The two
// good ticks matter too: they show that a ball inside a goal, beyond the line of the pitch, is
// allowed.
TEST(SenseWatch, NamesTickObjectAndFault) {
    struct Case {
        void (*spoil)(Obj& hero, Obj& ball);
        const char* complaint;
    };
    // The two directions fail by their length: (3000, 4000) is 5000 long and (0, 1) only 1.
    const Case cases[] = {
        {[](Obj& hero, Obj&) { hero.mComBase->mPosition.z = 24000; }, "tick 3: hero 1 is outside the pitch"},
        {[](Obj&, Obj& ball) { ball.mComBase->mPosition = {-2500, 6000}; }, "ball 100003 is outside"},  // beside a goal
        {[](Obj&, Obj& ball) { ball.mComBase->mPosition.x = 42000; }, "ball 100003 is outside"},        // behind one
        {[](Obj&, Obj& ball) { ball.mComBase->mDirection = {3000, 4000}; }, "has the direction (x=3000, z=4000)"},
        {[](Obj&, Obj& ball) { ball.mComBase->mDirection = {0, 1}; }, "has the direction (x=0, z=1)"},
        {[](Obj& hero, Obj&) { hero.mComProp->Add(ObjPropID::HP, -100000); }, "hero 1 plays on without HP"},
        {[](Obj& hero, Obj&) { const_cast<int32_t&>(hero.mComProp->FlagCounts()[3]) = -1; },
         "hero 1 has flag 3 counted down to -1"},
    };
    for (const Case& each : cases) {
        // Each case gets its own match, or the damage of one would raise the complaint of the
        // next.
        MatchBench match;
        match.Goals();
        Obj& ball = match.Ball({-2500, 11000});  // in a goal
        Obj& hero = match.Hero(camp1, centre);
        match.Tick(2);
        each.spoil(hero, ball);
        EXPECT_THAT([&] { match.Tick(); }, ThrowsMessage<SenselessMatch>(HasSubstr(each.complaint)));
    }
}

TEST(SenseWatch, SeesEveryTickOfAMatchThatIsPlayedByFrames) {
    MatchServices services;
    Dungeon& match = *services.Practice(VersusType::_1VS1);
    services.KickOff();
    // The tick lies within the frame that is played below, which runs several of them.
    const uint32_t spoilt = match.mTickCount + 2;
    match.mTickWatcher = [&] {
        // The ball is outside for this one tick and back inside on the next. A watch that looked
        // only at the end of a frame would miss it.
        match.mObjManager->mBallList[0]->mComBase->mPosition.z = match.mTickCount == spoilt ? -5000 : 5000;
    };
    EXPECT_THAT([&] { services.Frame(0.064); },
                ThrowsMessage<SenselessMatch>(HasSubstr("tick " + std::to_string(spoilt) + ": ball")));
}

}  // namespace
}  // namespace VoWorld
