/*
 * Checks the object manager: how objects join, leave and take up slots, what a restart or a
 * release leaves behind, and how it searches for targets, balls, bullets and crates. It also
 * covers bullet time and camps, which work across objects. A bullet only waits when it is created
 * and is found from the end of the next full tick on, so tests that search for bullets tick first.
 * Order shows the slots in the order in which the manager walks them, which also decides who wins
 * when two are equally near.
 */
#include "world/object/registry.h"

#include <gmock/gmock.h>

#include "scheme/display/appearance.h"
#include "scheme/play/roles.h"
#include "support/match_bench.h"
#include "world/object/bullet_time.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Lists ids in slot order, which need not be the order of creation. Objects that still wait to
// join don't appear.
std::vector<uint32_t> Order(const MatchBench& match) {
    std::vector<uint32_t> ids;
    for (const Obj* obj : *match.mObjManager)
        ids.push_back(obj->mID);
    return ids;
}

// Something that the AI can search for, and that does nothing.
Obj& Tagged(MatchBench& match, KyVector2 pos, uint32_t nFlag = 1, uint32_t nCamp = camp1) {
    // The defaults suit tests that need just any object. The result isn't found by the manager's
    // searches before a full tick.
    SObjComBulletInit init;
    init.nFlag = nFlag;
    init.nCamp = nCamp;
    return *match.CreateBullet<InertBullet>(pos, {}, init);
}

TEST(Registry, ANewObjectTakesTheSlotFreedLast) {
    MatchBench match;
    for (int i = 0; i < 4; ++i)
        match.Hero(1, {1000 * i, 0});
    match.mObjManager->DeleteObj(2);
    match.mObjManager->DeleteObj(3);
    match.Hero(1, {});
    match.Hero(1, {});
    // Slots are reused like a stack: 3 left last, so the new hero 5 gets its place, and 6 gets the
    // place of 2.
    EXPECT_THAT(Order(match), ElementsAre(1, 6, 5, 4));
}

TEST(Registry, ObjectsJoinAndLeaveAtTheEndOfAFullTick) {
    MatchBench match;
    Obj& bullet = Tagged(match, {});
    EXPECT_EQ(match.mObjManager->Get(bullet.mID), nullptr);
    // The id counts as used while the object still waits, so it can't be given out a second time
    // before the object joins.
    EXPECT_TRUE(match.mObjManager->IsUsed(bullet.mID));

    // A tick that updates only the balls lets nobody in.
    match.mObjManager->mUpdateType = ObjUpdateType::Ball;
    match.Tick();
    EXPECT_EQ(match.mObjManager->Get(bullet.mID), nullptr);

    match.mObjManager->mUpdateType = ObjUpdateType::All;
    match.Tick();
    EXPECT_EQ(match.mObjManager->Get(bullet.mID), &bullet);

    bullet.mInvalid = true;
    // Marking an object invalid doesn't remove it at once; others still find it until the tick is
    // over.
    EXPECT_EQ(match.mObjManager->Get(bullet.mID), &bullet);
    match.Tick();
    EXPECT_EQ(match.mObjManager->Get(bullet.mID), nullptr);
    EXPECT_EQ(bullet.mComBase->mPosition, KyVector2()) << "what has left can still be read";
}

TEST(Registry, ARestartKeepsHeroesAndBallsAndWhatStillWaits) {
    MatchBench match;
    Obj& hero = match.Hero(1, {});
    Obj& ball = match.Ball({9000, 9000});
    match.FakeBall({20000, 9000});
    Tagged(match, {});
    match.Tick();
    // Created after the tick, so it is still waiting when the reset comes. The bullet and the fake
    // ball from before have joined and are dropped.
    Obj& waiting = Tagged(match, {});
    match.mObjManager->Reset();
    EXPECT_THAT(Order(match), ElementsAre(hero.mID, ball.mID));
    EXPECT_THAT(match.mObjManager->GetFakeBallList(), IsEmpty());
    match.Tick();
    EXPECT_THAT(Order(match), ElementsAre(hero.mID, ball.mID, waiting.mID));
}

TEST(Registry, SerialNumbersPassOverIdsInUse) {
    MatchBench match;
    match.m_SerialNumber = 499998;
    Obj& last = Tagged(match, {});
    EXPECT_EQ(last.mID, 499999u);
    match.m_SerialNumber = 499998;
    // The numbers run up to 499999 and go on at 100000. Here 499999 is held by the bullet, so the
    // draw passes over it and wraps.
    EXPECT_EQ(match.DrawSerialNumber(), 100000u);
}

TEST(Registry, APlayersRecordThatCantPlayMakesNoHero) {
    MatchBench match;
    match.Hero(1, {});
    const SScpRole role;
    const SScpHeroSkin skin;
    // A record needs its 10 words and 5 skills; a list of 4 is too short for either.
    const std::vector<uint32_t> words(10), skills(5), fewer(4);
    const auto create = [&](uint32_t nID, uint32_t camp, const auto& heroProp, const auto& skillID) {
        return match.mObjManager->CreateRole(nID, camp, role, false, skin, heroProp, skillID, 0, {}, {}, 100);
    };
    EXPECT_FALSE(create(1, 1, words, skills)) << "the id is taken";
    EXPECT_FALSE(create(0, 1, words, skills)) << "0 is nobody, and the ball of who has none";
    EXPECT_FALSE(create(2, 0, words, skills));
    EXPECT_FALSE(create(2, 3, words, skills));
    EXPECT_FALSE(create(2, 1, fewer, skills));
    EXPECT_FALSE(create(2, 1, words, fewer));
    EXPECT_THAT(Order(match), ElementsAre(1));
    // The same call with a free id, a camp of 1 or 2 and full lists works, which shows that the
    // refusals above came from the one value changed in each.
    EXPECT_TRUE(create(2, 2, words, skills));
}

TEST(Registry, AHeroIsPushedOutOfTheOthers) {
    MatchBench match;
    Obj& still = match.Hero(2, {10000, 10000});
    Obj& mover = match.Hero(1, {});
    const auto touching = static_cast<int32_t>(still.mComBase->mRadius + mover.mComBase->mRadius);
    const auto pushed = [&](KyVector2 pos) {
        // OnRoleMove corrects the place handed to it, so the mover's own position plays no part in
        // the check.
        EXPECT_TRUE(match.mObjManager->OnRoleMove(mover, *mover.mComBase, pos));
        return pos;
    };
    // An overlap of 5 is resolved to one unit beyond touching, on the side from which the mover
    // came.
    EXPECT_EQ(pushed({10000 + touching - 5, 10000}), KyVector2(10000 + touching + 1, 10000));
    // Two heroes on the same spot give no direction to push in, so the push goes to the right.
    EXPECT_EQ(pushed({10000, 10000}), KyVector2(10000 + touching + 1, 10000));

    KyVector2 apart{10000 - touching, 10000};
    // At exactly the sum of the radii they only touch, and that needs no push.
    EXPECT_FALSE(match.mObjManager->OnRoleMove(mover, *mover.mComBase, apart));
    still.mComProp->AddFlag(ObjFlagID::NoRolePush);
    // Even on the same spot nothing happens once the one standing there has the flag.
    apart = {10000, 10000};
    EXPECT_FALSE(match.mObjManager->OnRoleMove(mover, *mover.mComBase, apart));
}

TEST(Registry, FindsTheTargetsOfTheAIByIndex) {
    MatchBench match;
    match.Hero(1, {});
    match.Hero(1, {});
    match.Hero(2, {});
    const struct {
        TeamType team;
        int32_t index;
        bool isEnemy;
        uint32_t id;
        uint32_t target;
    } cases[] = {
        {TeamType::Home, 1, true, 1, 3},  {TeamType::Home, 2, true, 1, 0},  {TeamType::Away, 2, true, 3, 2},
        {TeamType::Home, 0, true, 1, 0},  {TeamType::Home, 0, false, 1, 1}, {TeamType::Home, 1, false, 1, 2},
        {TeamType::Home, 1, false, 2, 1}, {TeamType::Away, 1, false, 3, 0}, {TeamType::Home, -1, false, 1, 0},
        {TeamType::None, 1, false, 1, 0},
    };
    // Heroes 1 and 2 are home and 3 is away. Enemies are counted from 1, so for home index 1 gives
    // 3, and index 2 finds nobody. Team mates are counted from 1 as well, passing over the one who
    // asks: index 1 gives 2 to hero 1, but 1 to hero 2. Index 0 means the asker himself among
    // mates and nobody among enemies. A negative index or no team gives 0.
    for (const auto& c : cases)
        EXPECT_EQ(match.mObjManager->GetAITargetObjID(c.team, c.index, c.isEnemy, c.id), c.target)
            << c.team << " " << c.index << " " << c.isEnemy << " " << c.id;
}

TEST(Registry, FindsWhatIsNearest) {
    MatchBench match;
    Obj& hero = match.Hero(1, {10000, 10000});
    Obj& near = match.Ball({11000, 10000});
    Obj& sameDistance = match.Ball({9000, 10000});
    ObjManager& objects = *match.mObjManager;
    // Both balls are 1000 away, and the one created first wins. For bullets below it is the other
    // way round.
    EXPECT_EQ(objects.mBall({10000, 10000}, false), &near);
    near.mComProp->AddFlag(ObjFlagID::OnGoal);
    EXPECT_EQ(objects.mBall({10000, 10000}, false), &sameDistance);
    EXPECT_EQ(objects.mBall({10000, 10000}, true), &near);

    // The first two are both 2000 away. The next two lie right at the hero, but one is of his own
    // camp and the other has flag 8, which isn't asked for, so a search that ignored either would
    // return them.
    Tagged(match, {10000, 12000}, 7, camp2);
    Obj& later = Tagged(match, {12000, 10000}, 7, camp2);
    Tagged(match, {10000, 10000}, 7, camp1);
    Tagged(match, {10000, 10000}, 8, camp2);
    match.Tick();
    const uint32_t flags[] = {6, 7};
    EXPECT_EQ(objects.GetNearestBulletWithFlag(flags, hero, true, 2000), &later) << "of two as near, the later";
    // The range includes its end: 2000 reaches, 1999 doesn't.
    EXPECT_EQ(objects.GetNearestBulletWithFlag(flags, hero, true, 1999), nullptr);
    EXPECT_EQ(objects.GetGoalie(TeamType::Home, true), nullptr);
}

TEST(Registry, FindsWhoIsDownAndTheCrateThatHelpsHim) {
    MatchBench match({.rows = {"Role nID=1 nRadius=500"}});
    ObjManager& objects = *match.mObjManager;
    Obj& healer = match.Hero(1, {10000, 10000});
    Obj& down = match.Hero(1, {13000, 10000});
    Obj& enemy = match.Hero(2, {11000, 10000});
    down.mComProp->AddFlag(ObjFlagID::Weak);
    enemy.mComProp->AddFlag(ObjFlagID::Dead);
    // The list starts with an entry in it, to show that the search empties it even when it finds
    // nobody.
    std::vector<Obj*> found{&healer};
    objects.GetDeathTeam(healer, 1999, found);
    EXPECT_THAT(found, IsEmpty());
    // The distance is measured between the edges: 3000 between the centres less two radii of 500
    // is 2000. The enemy who is down lies closer, but only the healer's own team counts.
    objects.GetDeathTeam(healer, 2000, found);
    EXPECT_THAT(found, ElementsAre(&down));

    Obj& crate = Tagged(match, {12000, 10000});
    Obj& sameDistance = Tagged(match, {8000, 10000});
    objects.AddSceneProp(&crate, true);
    objects.AddSceneProp(&sameDistance, true);
    // Crates are measured from centre to centre, so both are 2000 away, and the one added first is
    // taken.
    EXPECT_EQ(objects.GetNearestSceneProp(healer, 2000), &crate);
    EXPECT_EQ(objects.GetNearestSceneProp(healer, 1999), nullptr);
    // The hero at 13000 is 1000 from the crate and the healer 2000, so the healer is not the
    // nearest of his camp.
    EXPECT_FALSE(objects.CheckIsNearestSceneProp(healer, crate, camp1));
    EXPECT_TRUE(objects.CheckIsNearestSceneProp(down, crate, camp1));
    // Without a camp the enemy at 11000 is compared too. He is also 1000 away, and a tie doesn't
    // displace the one who is asked about.
    EXPECT_TRUE(objects.CheckIsNearestSceneProp(down, crate, ObjCamp::CampNone)) << "as near is not nearer";
    objects.AddSceneProp(&crate, false);
    EXPECT_EQ(objects.GetNearestSceneProp(healer, 2000), &sameDistance);
}

TEST(Registry, AReleaseReachesThoseThatWaitAndLeavesNothing) {
    MatchBench match;
    match.Hero(1, {});
    match.Ball({});
    match.Goals();
    // There was no tick since the goals were made, so their objects are still waiting, and the
    // release has to end these as well.
    match.mObjManager->Release();
    for (const auto& goal : match.mGroundManager->mGoals)
        EXPECT_TRUE(goal->mInvalid) << "its object has told it to end";
    EXPECT_THAT(Order(match), IsEmpty());
    EXPECT_THAT(match.mObjManager->mBallList, IsEmpty());
    EXPECT_THAT(match.mObjManager->mTeamPlayerID[TeamType::Home], IsEmpty());
    // Nothing may be left in the queue that would join at the end of a later tick.
    match.Tick();
    EXPECT_THAT(Order(match), IsEmpty());
}

TEST(BulletTime, SlowsAllButItsSourceAndWhatThatMade) {
    MatchBench match;
    Obj& source = match.Hero(1, {});
    Obj& slowed = match.Hero(2, {});
    SObjComBulletInit init;
    init.nCreatorID = source.mID;
    Obj& bullet = *match.CreateBullet<InertBullet>({}, {}, init);
    match.Tick();
    const auto isSlow = [](const Obj& obj) { return obj.GetCom<ObjComBulletTime>()->m_bBulletTime; };
    // LastShootTime grows by the time that passes for the object itself, so it serves as a clock
    // that shows the slowing.
    const auto timeOf = [](const Obj& obj) { return obj.mComProp->Get(ObjPropID::LastShootTime); };

    match.mObjManager->OnEnterBulletTime(source.mID, 2);
    match.mObjManager->OnEnterBulletTime(source.mID, 4);
    EXPECT_FALSE(isSlow(source));
    EXPECT_FALSE(isSlow(bullet));
    init.nCreatorID = slowed.mID;
    // The mark is there at creation, before the bullet has joined, so it doesn't get a first tick
    // at full speed.
    EXPECT_TRUE(isSlow(*match.CreateBullet<InertBullet>({}, {}, init))) << "made by one that is slowed";

    // Each entry needs its own exit. After the first exit time still runs at a quarter, and only
    // the second brings back full ticks.
    match.mObjManager->OnExitBulletTime(source.mID);
    const int32_t before = timeOf(slowed);
    match.Tick();
    EXPECT_EQ(timeOf(slowed) - before, static_cast<int32_t>(MatchBench::tickTime / 4)) << "one still holds";
    match.mObjManager->OnExitBulletTime(source.mID);
    match.Tick();
    EXPECT_EQ(timeOf(slowed) - before, static_cast<int32_t>(MatchBench::tickTime / 4 + MatchBench::tickTime));
    // Both entries were reported, but of the exits only the last, since the first one left the
    // hero slowed.
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::BulletTime, &slowed), 3u) << "on, on and off";
}

TEST(Camp, ABallIsNobodysEnemyUntilSomebodyHasIt) {
    MatchBench match;
    Obj& home = match.Hero(1, {});
    Obj& away = match.Hero(2, {});
    Obj& ball = match.Ball({});
    EXPECT_TRUE(home.IsEnemy(away));
    // A ball without a camp is on neither side. Setting a camp makes it the enemy of the other
    // side and also moves its team along, and a reset undoes both.
    EXPECT_FALSE(ball.IsEnemy(home) || ball.IsEnemy(away));
    ball.mComCamp->SetCamp(away.mComCamp->mCamp);
    EXPECT_TRUE(ball.IsEnemy(home));
    EXPECT_EQ(ball.mComCamp->mTeam, TeamType::Away);
    ball.mComCamp->Reset();
    EXPECT_EQ(ball.mComCamp->mTeam, TeamType::None);
}

}  // namespace
}  // namespace VoWorld
