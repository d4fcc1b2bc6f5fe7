/*
 * Checks a buff that hides its owner until he casts, and then gives other buffs to enemies close
 * by. The tests look at the flag and speed of the owner, at what the views were told, and at the
 * buff lists of the heroes around him. They also cover two awkward orders of events: a stealth
 * that is given by a cast, whose own unstealth event arrives late, and a reset that clears the
 * properties while the stealth is on.
 */
#include "world/buff/effects/status/stealth.h"

#include <gmock/gmock.h>

#include "support/buffed_hero.h"
#include "support/cast_bench.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(StealthBuff, HidesUntilACastAndThenAmbushes) {
    BuffedHero match({"Buff nID=900 nType=16 nExeType=3 Params=speed:20;buffID:901;range:3000;enemyBuffID:902-903",
                      "Buff nID=901 nExeType=3", "Buff nID=902 nExeType=3", "Buff nID=903 nExeType=3"});
    // With a range of 3000 an enemy at 4500 is still hit and one at 4501 is not, so 1500 is
    // allowed on top of the row's number.
    const Obj& nearEnemy = match.Hero(camp2, centre + KyVector2(0, 4500));
    const Obj& farEnemy = match.Hero(camp2, centre - KyVector2(0, 4501));
    const Obj& mate = match.Hero(camp1, centre - KyVector2(2000, 0));
    // Anything but 0 will do, so that the start of the stealth can be seen to set it back.
    match.hero.mComProp->Set(ObjPropID::StealthTime, 700);
    match.Give(900);
    EXPECT_EQ(match.Count(ObjFlagID::Stealth), 1);
    EXPECT_EQ(match.Get(ObjPropID::StealthTime), 0);
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 6000);
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre(900, 901));
    const auto* shown = match.Shown<ObjCommandViewEffect>(VoEventType::ViewEffect);
    EXPECT_TRUE(shown->nEffect == ObjViewEffect::Stealth && shown->bAdd && shown->nPlayID == match.hero.mID);

    match.Cast(match.hero, SkillType::Attack, right);
    match.Tick(3);
    EXPECT_EQ(match.Count(ObjFlagID::Stealth), 0);
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 5000);
    EXPECT_FALSE(match.Shown<ObjCommandViewEffect>(VoEventType::ViewEffect)->bAdd);
    ASSERT_THAT(BuffsOf(nearEnemy), ElementsAre(902, 903));
    EXPECT_EQ(nearEnemy.mComBuff->m_BuffList[0]->mCreatorID, match.hero.mID);
    // The hero's list is empty too: 901 has no length of its own and goes with the stealth.
    // as_const gives all three pointers the same type, which the list needs.
    for (const Obj* spared : {&std::as_const(match.hero), &farEnemy, &mate})
        EXPECT_THAT(BuffsOf(*spared), IsEmpty());
}

// The cast's own ObjUnStealth waits behind other events until after the stealth has begun.
TEST(StealthBuff, OutlastsTheCastThatGivesIt) {
    struct Listener : IEventSink {
        bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override { return true; }
    } listener;
    CastBench match("4", "[type:4;buff:900]", {"Buff nID=900 nType=16 nExeType=3"});
    // Declared last, so it is destroyed first, while the engine and the listener still exist.
    Subscriptions subscriptions;
    subscriptions.Add(*match.mEventEngine, &listener, VoEventID::Obj, VoEventType::ObjCure);
    // Five times the dispatch limit, so that one round can't empty the queue before the cast's own
    // event has its turn.
    for (size_t number = 0; number < 5 * LSEventEngine::MAX_DISPATCH_COUNT; ++number)
        match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::ObjCure);
    match.Play();
    match.Tick(10);
    EXPECT_TRUE(match.hero.mComProp->HasFlag(ObjFlagID::Stealth));
    // Only the late event of the first cast is ignored. A new cast must still end the stealth.
    match.Cast(match.hero, SkillType::Attack, right);
    match.Tick(3);
    EXPECT_FALSE(match.hero.mComProp->HasFlag(ObjFlagID::Stealth));
}

TEST(StealthBuff, ShowsItsStartToEverybody) {
    BuffedHero match({"Buff nID=900 nType=16 nExeType=3 nFXID=60101;60101"});
    const Obj& enemy = match.Hero(camp2, centre + KyVector2(5000, 0));
    enemy.mComBuff->AddNew(900, 0);
    match.Tick();
    // The row names the effect in two slots, but just one event is expected for the enemy.
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::ObjFX, &enemy), 1u);
}

TEST(StealthBuff, TakesNothingBackThatAGoalHasCleared) {
    BuffedHero match({"Buff nID=900 nType=16 nExeType=3 Params=speed:20"});
    match.Give(900);
    match.mObjManager->Reset();
    // The reset has already put the speed back to 5000. If the buff took its 20 percent off
    // afterwards, 4000 would be left.
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 5000);
    EXPECT_FALSE(match.Shown<ObjCommandViewEffect>(VoEventType::ViewEffect)->bAdd);
}

}  // namespace
}  // namespace VoWorld
