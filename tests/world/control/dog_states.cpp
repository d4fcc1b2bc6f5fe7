/*
 * Follows a hero's dog through its states in a running match: at heel, let off and steered by the
 * player, on its way back, dead, and up again. LetOff casts the skill that starts the steering,
 * and Becomes ticks until ObjComFollow_Dog reports the wanted state. Besides the state, the tests
 * check who has the controls and the camera and who ends up with the ball. The last test repeats
 * one cast on different clients and compares their digests.
 */
#include "world/control/dog_states.h"

#include <gtest/gtest.h>

#include "base/events/camera_records.h"
#include "base/settings.h"
#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/hero/followers.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

// Rufus, who is the local player's hero, with his dog and his own skill that lets it off the lead.
class DogStates : public testing::Test {
protected:
    DogStates() { match.Tick(); }

    EDogStatus Status() const { return dog.GetCom<ObjComFollow_Dog>()->mDogStatus; }
    bool Becomes(EDogStatus status) {
        return match.TickUntil([&] { return Status() == status; });
    }
    // The cooldown is cut first so that it can't get in the way of the cast. An ASSERT in here
    // leaves only this helper, so the calling test goes on after a failure.
    void LetOff() {
        hero.mComSkill->ReduceCD(SkillType::ActorSkill, 100000);
        match.Cast(hero, SkillType::ActorSkill, right, 4000);
        ASSERT_TRUE(Becomes(EDogStatus::FreeControl));
        match.Tick(20);  // the dog pounces first
    }
    void Kill(const Obj& obj) const { obj.mComProp->OnDamage(100000, enemy.mID); }
    const SSwitchCameraFollowContext* Camera() const {
        return match.mViews.Last<SSwitchCameraFollowContext>(VoEventID::Camera, VoEventType::SwitchCameraFollow);
    }
    // An empty mControlTmpObj means that the hero himself is steered, so the dog is the only one
    // it may name here. The camera check needs a switch on record; a dog that has stayed at heel
    // leaves none.
    void ExpectControlsOn(const Obj& obj) const {
        EXPECT_EQ(match.mLocal.mControlTmpObj, &obj == &dog ? &dog : nullptr);
        ASSERT_TRUE(Camera());
        EXPECT_EQ(Camera()->nID, obj.mID);
    }

    // The buff covers who has just come back.
    MatchBench match{{.rows = {"Role nID=5 nFollowRange=1200", "Buff nID=4 Params=percent:-90"}, .nLocalID = 1}};
    // The members are built in this order: the match has to exist before it can place anyone, and
    // the dog needs its hero.
    Obj& hero = match.Hero(camp1, {8000, 11000}, 5);
    Obj& dog = match.Follower(hero);
    Obj& enemy = match.Hero(camp2, {30000, 20000});
};

TEST_F(DogStates, TrailsItsHeroAndLeavesTheBallAlone) {
    match.Walk(hero, up);
    match.Tick(20);
    match.Stop(hero);
    match.Tick(20);
    EXPECT_TRUE(G::IsWithin(dog.mComBase->mPosition, hero.mComBase->mPosition - KyVector2{0, 1200}, 50));

    const Obj& ball = match.Ball(dog.mComBase->mPosition);
    match.Tick(20);
    EXPECT_EQ(ball.mComBall->mHolder, nullptr);
    for (const ObjFlagID flag : {ObjFlagID::NoRolePush, ObjFlagID::IgnoreWall, ObjFlagID::Invisible})
        EXPECT_TRUE(dog.mComProp->HasFlag(flag)) << static_cast<int>(flag);
    EXPECT_EQ(Camera(), nullptr);
}

TEST_F(DogStates, IsSteeredToTheBallAndBringsIt) {
    const KyVector2 start = hero.mComBase->mPosition;
    LetOff();
    ExpectControlsOn(dog);
    EXPECT_FALSE(dog.mComProp->HasFlag(ObjFlagID::Invisible));

    const ObjComBall& ball = *match.Ball(dog.mComBase->mPosition + KyVector2{0, 6000}).mComBall;
    // The stick is the hero's, but with the dog let off it moves the dog. He must still stand at
    // start when the ball is reached.
    match.Walk(hero, up);
    ASSERT_TRUE(match.TickUntil([&] { return ball.mHolder == &dog; }));
    EXPECT_EQ(hero.mComBase->mPosition, start);

    match.Cast(hero, SkillType::ActorSkill);
    ASSERT_TRUE(Becomes(EDogStatus::Free));
    ExpectControlsOn(hero);
    EXPECT_EQ(ball.mHolder, &dog);

    ASSERT_TRUE(Becomes(EDogStatus::Default));
    const int64_t reach = hero.mComBase->mRadius + dog.mComBase->mRadius + 1000;
    EXPECT_TRUE(G::IsWithin(dog.mComBase->mPosition, start, reach));
    // The lower bound shows that the dog stops at the edge of the reach. Its first tick inside
    // takes it at most 295 past the edge, well short of 700.
    EXPECT_FALSE(G::IsWithin(dog.mComBase->mPosition, start, reach - 700)) << "it walks 295 in a tick";
    match.Tick(5);
    EXPECT_EQ(ball.mHolder, &hero);
    EXPECT_FALSE(dog.mComProp->HasFlag(ObjFlagID::HaveBall));
}

TEST_F(DogStates, TakesABallOnItsWayBack) {
    LetOff();
    dog.mComBase->SetPosition({20000, 11000});
    const ObjComBall& ball = *match.Ball({15000, 11000}).mComBall;
    match.Cast(hero, SkillType::ActorSkill);
    ASSERT_TRUE(Becomes(EDogStatus::Default));
    EXPECT_EQ(ball.mHolder, &hero);
}

TEST_F(DogStates, BringsNoSecondBall) {
    LetOff();
    const Obj& first = match.Ball(hero.mComBase->mPosition);
    first.mComBall->PickUp(hero);
    match.Ball(dog.mComBase->mPosition).mComBall->PickUp(dog);
    // Taking the flag away ends the steering without a second cast. The dog turns to Free at the
    // next tick and heads back.
    dog.mComProp->DelFlag(ObjFlagID::DogControl);
    ASSERT_TRUE(Becomes(EDogStatus::Default));
    EXPECT_EQ(HeldBall(hero), &first);
}

TEST_F(DogStates, DiesWhileSteeredAndComesBack) {
    LetOff();
    Kill(dog);
    ASSERT_TRUE(Becomes(EDogStatus::Death));
    ExpectControlsOn(hero);
    const KyVector2 start = hero.mComBase->mPosition;
    match.Tick();
    match.Walk(hero, up);
    match.Tick(5);
    EXPECT_GT(hero.mComBase->mPosition.z, start.z) << "the stick is his again";
    EXPECT_EQ(Status(), EDogStatus::Death);
    EXPECT_TRUE(Becomes(EDogStatus::Default));
    EXPECT_TRUE(dog.mComProp->IsAlive());
}

TEST_F(DogStates, IsInNobodysWayWhenItDiedAtHeel) {
    Kill(dog);
    ASSERT_TRUE(Becomes(EDogStatus::Death));
    EXPECT_TRUE(dog.mComProp->HasFlag(ObjFlagID::NoRolePush));
}

TEST_F(DogStates, IsSteeredWhileItsHeroIsDead) {
    // Both rounds share one match, so the second needs the hero alive and the dog back at heel
    // from the first. It covers a dog that is already off the lead when its hero falls.
    for (const bool wasOff : {false, true}) {
        if (wasOff) LetOff();
        Kill(hero);
        match.Tick(3);
        EXPECT_EQ(Status(), EDogStatus::FreeControl);
        ExpectControlsOn(dog);
        ASSERT_TRUE(match.TickUntil([&] { return hero.mComProp->IsAlive(); }));
        EXPECT_TRUE(Becomes(EDogStatus::Default)) << wasOff;
        ExpectControlsOn(hero);
    }
}

TEST_F(DogStates, TurnsBackForAHeroWhoIsDownButNotForOneWhoIsGone) {
    LetOff();
    // Too far off to get back within the test: 22000 from the hero at 295 a tick is more than 70
    // ticks.
    dog.mComBase->SetPosition({30000, 11000});
    dog.mComProp->DelFlag(ObjFlagID::DogControl);
    match.Tick();
    ASSERT_EQ(Status(), EDogStatus::Free);
    hero.mComProp->AddFlag(ObjFlagID::Weak);
    match.Tick();
    EXPECT_EQ(Status(), EDogStatus::FreeControl);

    dog.mParentObj = nullptr;
    for (int tick = 0; tick < 3; ++tick) {
        match.Tick();
        EXPECT_EQ(Status(), EDogStatus::Free);
    }
}

TEST_F(DogStates, GivesTheControlsBackAtARestart) {
    LetOff();
    match.Restart();
    // Checked before the tick: the restart itself hands the controls back, while the state is read
    // a tick later.
    ExpectControlsOn(hero);
    match.Tick();
    EXPECT_EQ(Status(), EDogStatus::Default);
    EXPECT_TRUE(dog.mComProp->HasFlag(ObjFlagID::CantHoldBall));
}

TEST(DogControls, MoveOnlyOnItsPlayersClientAndChangeNoRule) {
    const struct {
        uint32_t nLocalID;
        bool isReplay;
        bool isFollowing;
        bool movesControls;
    } clients[] = {{1, false, true, true}, {1, false, false, true}, {1, true, true, false}, {2, false, true, false}};
    std::vector<uint64_t> first;
    for (const auto& client : clients) {
        MatchBench match({.nLocalID = client.nLocalID});
        match.mLocal.IsReplay = client.isReplay;
        GlobalConfig::Instance().IsFollowPlayer = client.isFollowing;
        Obj& hero = match.Hero(camp1, centre, 5);
        match.Follower(hero);
        hero.mComSkill->ReduceCD(SkillType::ActorSkill, 100000);
        match.Cast(hero, SkillType::ActorSkill, right, 4000);
        match.Tick(20);
        // Comes before the checks because the ASSERT below can leave the test, and the
        // GlobalConfig instance is shared beyond this match.
        GlobalConfig::Instance().Release();

        const auto* camera =
            match.mViews.Last<SSwitchCameraFollowContext>(VoEventID::Camera, VoEventType::SwitchCameraFollow);
        EXPECT_EQ(match.mLocal.mControlTmpObj != nullptr, client.movesControls);
        ASSERT_EQ(camera != nullptr, client.movesControls);
        EXPECT_TRUE(!camera || camera->bFollow == client.isFollowing);
        // The first client, the local player's own, sets the measure. A replay and the other
        // player's client must reach the same digests although they move no controls.
        if (first.empty()) first = match.mDigests;
        EXPECT_EQ(match.mDigests, first);
    }
}

}  // namespace
}  // namespace VoWorld
