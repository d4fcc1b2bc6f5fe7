// What the table of scene objects puts on the pitch.

#include <gmock/gmock.h>

#include "base/events/object_records.h"
#include "base/events/view_records.h"
#include "support/match_bench.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/object/movement.h"
#include "world/scene/scene_objects_creator.h"

namespace VoWorld {
namespace {

// Buffs 901 to 903 last until they are ended.
class SceneObjects : public testing::Test {
protected:
    // cells: what the row has beside its place, the centre of the pitch.
    Obj* Put(const std::string& cells, bool bDontDestroy = false) {
        // This replaces the whole match, so pointers into the one before, to heroes as well as to
        // scene objects, end here.
        match.emplace(MatchBenchSetup{
            .rows = {"Buff nID=901 nExeType=3 nType=0", "Buff nID=902 nExeType=3 nType=0",
                     "Buff nID=903 nExeType=3 nType=0", "SceneObjects nID=9000 mPos.x=18000 mPos.z=11000 " + cells},
            .nLocalID = 1});
        return SceneObjectsCreator::Create(9000, *match, bDontDestroy);
    }
    bool IsThere(const Obj* obj) const { return match->mObjManager->Get(obj->mID) == obj; }
    size_t Views(VoEventType type, const Obj* source = nullptr) const {
        return match->mViews.Count(VoEventID::ObjView, type, source);
    }

    std::optional<MatchBench> match;
};

TEST_F(SceneObjects, RowsThatLackSomethingMakeNothing) {
    // A portal needs both of its mouths, and a prop's chip must be a number. A maze needs a map
    // that exists. The last two types make nothing at all.
    for (const char* cells : {"nType=5 paramDic=pos1:1-2", "nType=6 paramDic=pos2:1-2", "nType=7 paramDic=camp:1",
                              "nType=7 paramDic=open:0-1-1-1", "nType=8 paramDic=chipID:x", "nType=11 paramDic=map:99",
                              "nType=11", "nType=12", "nType=0"})
        EXPECT_EQ(Put(cells), nullptr) << cells;
    EXPECT_EQ(SceneObjectsCreator::Create(1, *match, false), nullptr);
}

TEST_F(SceneObjects, KnowWhatTheyLookLike) {
    Put("nType=3 nResID=40055");
    EXPECT_EQ(SceneObjectsCreator::GetResID(9000, *match), 40055u);
    EXPECT_EQ(SceneObjectsCreator::GetResID(1, *match), 0u);
    // For a maze the look comes from its map and the nResID of the row is passed over. With an
    // unknown map the result is therefore 0, not 40055.
    Put("nType=11 nResID=40055 paramDic=map:1");
    EXPECT_EQ(SceneObjectsCreator::GetResID(9000, *match), 60081u) << "of the maze";
    Put("nType=11 nResID=40055 paramDic=map:99");
    EXPECT_EQ(SceneObjectsCreator::GetResID(9000, *match), 0u);
}

TEST_F(SceneObjects, RoundWallsAndMazesIgnoreTheDirectionOfTheirRow) {
    for (const std::string cells : {"nType=1 nLength=500", "nType=11 paramDic=map:1"})
        EXPECT_EQ(Put(cells + " mDir.x=1000")->mComBase->mDirection, KyVector2::zero) << cells;
}

// The two camps get different numbers of buffs, so the tests can tell whose list was used. The
// delay still holds after two ticks and is over after the third, which is why tests tick three
// times before anyone touches the prop.
constexpr const char* prop = "nType=8 nLength=500 nHomeBuff=901;902 nAwayBuff=903 nBallSpeed=1500 nDelay=100";

TEST_F(SceneObjects, APropGoesToTheFirstWhoTouchesIt) {
    const Obj* crate = Put(prop);
    Obj& bruno = match->Hero(2, centre + KyVector2{0, 700});
    Obj& late = match->Hero(1, centre - KyVector2{0, 700});
    // A movement of no time leaves him where he is but still checks what he touches. The test can
    // so decide who comes first without a tick in between.
    const auto stay = [](Obj& hero) { hero.mComMove->Move(right, 0); };
    match->Tick(2);
    stay(bruno);
    EXPECT_THAT(BuffsOf(bruno), testing::IsEmpty()) << "it isn't there yet";
    match->Tick();
    EXPECT_EQ(match->mObjManager->GetNearestSceneProp(bruno, 1000), crate);
    stay(bruno);
    // He touches the prop as well, in the same tick, but it has been taken already.
    stay(late);
    EXPECT_THAT(BuffsOf(bruno), testing::ElementsAre(903));
    EXPECT_THAT(BuffsOf(late), testing::IsEmpty());
    match->Tick(2);
    EXPECT_FALSE(IsThere(crate));
    EXPECT_EQ(match->mObjManager->GetNearestSceneProp(bruno, 1000), nullptr);
    EXPECT_EQ(Views(VoEventType::ViewEnd, crate), 1u);
    const auto* taken =
        match->mEvents.Last<SObjPickUpScenePropContext>(VoEventID::Obj, VoEventType::ObjPickUpSceneProp);
    ASSERT_TRUE(taken);
    EXPECT_EQ(taken->nID, bruno.mID);
    EXPECT_EQ(taken->nPropID, crate->mID);
}

TEST_F(SceneObjects, ABallTakesAPropForItsLastHolder) {
    for (const bool hasHolder : {true, false}) {
        const Obj* crate = Put(prop);
        // He stands far from the prop, so buffs can reach him only by way of the ball.
        const Obj& hero = match->Hero(1, {5000, 5000});
        Obj& ball = match->Ball({16000, 11000});
        if (hasHolder) ball.mComBall->SetLastHolder(hero);
        match->Tick(3);
        ball.mComBall->Shoot({.dir = right, .nSpeed = 6000});
        match->Tick(12);
        EXPECT_FALSE(IsThere(crate));
        // The ball gets its speed-up from nBallSpeed in both rounds, also when there is no holder
        // to receive the buffs.
        EXPECT_EQ(ball.mComBall->mAcceleration(), 1500);
        EXPECT_EQ(BuffsOf(hero).size(), hasHolder ? 2u : 0u);
    }
}

TEST_F(SceneObjects, AHeroWithALongReachTakesPropsFromAfar) {
    Put(prop);
    Obj& hero = match->Hero(1, centre - KyVector2{2000, 0});
    const auto radius = static_cast<int32_t>(hero.mComBase->mRadius);
    match->Tick(3);
    hero.mComMove->Move(right, 0);
    EXPECT_THAT(BuffsOf(hero), testing::IsEmpty());
    // He is 2000 from the prop, whose own radius is 500. His radius and the added range make 1501,
    // so together they reach 2001, just far enough.
    hero.mComProp->Add(ObjPropID::PickupScenePropRange, 1501 - radius);
    hero.mComMove->Move(right, 0);
    EXPECT_EQ(BuffsOf(hero).size(), 2u);
    match->Tick();
    size_t flying = 0;
    for (const Obj* obj : *match->mObjManager)
        flying += obj->GetCom(ObjComType::BulletTrack) != nullptr;
    EXPECT_EQ(flying, 1u) << "it is seen to come to him";
}

TEST_F(SceneObjects, AKeeperBreaksWhenAnEnemysBallHitsIt) {
    for (const char* shape : {"nLength=600 nWidth=2500 mDir.x=-1", "nLength=600 nWidth=0"}) {
        // The keeper has to outlast the reset at the end of the loop, hence the true.
        const Obj* keeper = Put("nType=10 paramDic=camp:2 " + std::string(shape), true);
        const auto isStopped = [this](uint32_t camp) {
            // A new ball for each try starts 4000 to the left. The 16 ticks suffice to carry it
            // past the centre if nothing is in the way, as the try with the broken keeper shows.
            Obj& ball = match->Ball(centre - KyVector2{4000, 0}, camp);
            ball.mComBall->Shoot({.dir = right, .nSpeed = 10000});
            match->Tick(16);
            return ball.mComBase->mPosition.x < centre.x;
        };
        // A ball of the keeper's own camp is stopped without harm. One of camp1 is stopped too,
        // but breaks it, so the next ball rolls through.
        EXPECT_TRUE(isStopped(camp2)) << shape;
        EXPECT_EQ(Views(VoEventType::OnHit, keeper), 0u) << shape;
        EXPECT_TRUE(isStopped(camp1)) << shape;
        EXPECT_EQ(Views(VoEventType::OnHit, keeper), 1u) << shape;
        EXPECT_FALSE(isStopped(camp2)) << "it is broken " << shape;
        match->mObjManager->Reset();
        EXPECT_TRUE(isStopped(camp2)) << "it stands again " << shape;
    }
}

TEST_F(SceneObjects, AWaypointWaitsForThePlayer) {
    const Obj* waypoint = Put("nType=9 nLength=1200");
    // Exactly at the distance of nLength he hasn't arrived; one unit less is enough. His own
    // radius doesn't count.
    Obj& player = match->Hero(1, centre + KyVector2{1200, 0});
    match->Tick(3);
    EXPECT_TRUE(IsThere(waypoint));
    const auto* shown = match->mViews.Last<SWaypointContext>(VoEventID::ObjView, VoEventType::WayPoint);
    ASSERT_TRUE(shown && shown->bShow);
    EXPECT_EQ(shown->mTargetPos, G::JV2V(centre));
    player.mComBase->mPosition.x -= 1;
    match->Tick(3);
    EXPECT_FALSE(IsThere(waypoint));
    EXPECT_EQ(match->mViews.Count(VoEventID::Guide, VoEventType::GuideMoveToWaypoint), 1u);
    EXPECT_FALSE(match->mViews.Last<SWaypointContext>(VoEventID::ObjView, VoEventType::WayPoint)->bShow);
}

// These are the places written as pos1 and pos2 in the portal rows below and must be changed
// together with them.
constexpr KyVector2 mouth1{10000, 6000};
constexpr KyVector2 mouth2{26000, 6000};

TEST_F(SceneObjects, APortalCarriesOnlyWhatItIsFor) {
    // With role:True alone the portal takes heroes, so the ball beside the mouth rolls on.
    Put("nType=5 nLength=800 paramDic=pos1:10000-6000;pos2:26000-6000;role:True");
    match->Tick();
    Obj& hero = match->Hero(1, mouth1 - KyVector2{3000, 0});
    Obj& ball = match->Ball(mouth1 - KyVector2{500, 0});
    ball.mComBall->Shoot({.dir = right, .nSpeed = 1000});
    match->Tick(10);
    EXPECT_LT(ball.mComBase->mPosition.x, mouth2.x) << "it rolls over the mouth";
    int32_t ticks = 0;
    // The count is how long he needs from 3000 before the first mouth until he is carried. Landing
    // exactly on the second mouth shows that he didn't walk there.
    for (; hero.mComBase->mPosition.x < mouth2.x; ++ticks, match->Tick())
        hero.mComMove->Move(right, MatchBench::tickTime);
    EXPECT_EQ(hero.mComBase->mPosition, mouth2);

    // He isn't carried back before he has left the mouth that he came out of.
    for (int i = 0; i < 2 * ticks; ++i, match->Tick())
        hero.mComMove->Move(right, MatchBench::tickTime);
    EXPECT_GT(hero.mComBase->mPosition.x, mouth2.x + 2000);
    // Now he has left the mouth, so coming back to it carries him again. The jump to the first
    // mouth ends the loop.
    while (hero.mComBase->mPosition.x > mouth2.x) {
        hero.mComMove->Move(left, MatchBench::tickTime);
        match->Tick();
    }
    EXPECT_EQ(hero.mComBase->mPosition, mouth1);
}

TEST_F(SceneObjects, ARectangularPortalKeepsThePlaceInItsMouth) {
    Put("nType=6 nLength=4000 nWidth=500 mDir.x=1 paramDic=pos1:10000-6000;pos2:26000-6000;role:True", true);
    match->Tick();
    Obj& hero = match->Hero(1, mouth1);
    const auto enter = [&](KyVector2 dir) {
        // The reset makes the portal forget that he has just been carried, or the next entry
        // wouldn't count. The portal itself survives because it was put with bDontDestroy.
        match->mObjManager->Reset();
        MoveStep step = MoveStep::Of(hero, dir);
        // He enters 1500 beside the middle of a mouth that extends 2000 to each side, and must
        // come out at the same offset.
        step.position = mouth1 + KyVector2{0, 1500};
        EXPECT_TRUE(match->mGroundManager->OnPortalCheck(step));
        EXPECT_TRUE(step.isPortal);
        EXPECT_EQ(step.position, (mouth2 + KyVector2{0, 1500}));
        return step.dir;
    };
    EXPECT_EQ(enter(right), right);
    // Who comes in square to the way between the mouths leaves along it.
    EXPECT_EQ(enter(G::PointOnCircle(G::UNIT, 85000)), left);
    // The way between the mouths runs along x. At 85 degrees he was near enough to square to be
    // turned, but at 78 he keeps his direction.
    const KyVector2 slanting = G::PointOnCircle(G::UNIT, 78000);
    EXPECT_EQ(enter(slanting), slanting);
}

TEST_F(SceneObjects, AZoneGivesWhileOneIsInside) {
    for (const char* shape : {"nType=3 nLength=2000", "nType=4 nLength=4000 nWidth=4000 mDir.x=1"}) {
        const Obj* zone = Put("nHomeBuff=901;902 nBallSpeed=300 nDuration=1000 " + std::string(shape));
        // Both shapes reach 2000 from the centre along x, and the hero's radius is added, so he is
        // inside at 2400 although his middle is not.
        const KyVector2 inside = centre + KyVector2{2400, 0};
        const KyVector2 outside = centre + KyVector2{4000, 0};
        Obj& home = match->Hero(1, inside);
        const Obj& away = match->Hero(2, centre + KyVector2{0, 1500});
        Obj& ball = match->Ball(centre - KyVector2{1500, 0});
        match->Tick(3);
        EXPECT_THAT(BuffsOf(home), testing::ElementsAre(901, 902)) << shape;
        EXPECT_THAT(BuffsOf(away), testing::IsEmpty()) << shape;
        EXPECT_EQ(ball.mComBall->mAcceleration(), 300) << shape;

        // The buffs have no end of their own, so the zone has to take them back when he leaves,
        // and the ball's speed-up too.
        home.mComBase->mPosition = outside;
        ball.mComBase->mPosition = centre - KyVector2{4000, 0};
        match->Tick(2);
        EXPECT_THAT(BuffsOf(home), testing::IsEmpty()) << shape;
        EXPECT_EQ(ball.mComBall->mAcceleration(), 0) << shape;

        home.mComBase->mPosition = inside;
        match->Tick(2);
        EXPECT_THAT(BuffsOf(home), testing::ElementsAre(901, 902)) << shape;
        // With the seven ticks before, this goes past the nDuration of 1000. He is still inside,
        // so it is the end of the zone that must take his buffs.
        match->Tick(20);
        EXPECT_FALSE(IsThere(zone)) << shape;
        EXPECT_EQ(Views(VoEventType::ViewEnd, zone), 1u) << shape;
        EXPECT_THAT(BuffsOf(home), testing::IsEmpty()) << "it is over " << shape;
    }
}

TEST_F(SceneObjects, AZoneComplainsOfUnknownBuffsButNotOfRefusedOnes) {
    LogCapture log;
    Put("nType=3 nLength=2000 nHomeBuff=901;77");
    const Obj& hero = match->Hero(1, centre);
    // Fills his buffs until another is refused. The zone's 901 is then turned down for lack of
    // room, which is no mistake in the table, while 77 has no row and must be logged.
    while (hero.mComBuff->AddNew(902, 0)) {
    }
    match->Tick(3);
    EXPECT_THAT(log.Text(),
                testing::AllOf(testing::HasSubstr("Buff ID=77"), testing::Not(testing::HasSubstr("Buff ID=901"))));
}

TEST_F(SceneObjects, AMazeKeepsHeroesOnItsWays) {
    // A wall from the left to the right, in the middle one of three rows.
    match.emplace(
        MatchBenchSetup{.rows = {"MazeMap nID=90 nCount=3 nSide=2000 nMapInfo=010010010",
                                 "SceneObjects nID=9000 nType=11 mPos.x=18000 mPos.z=11000 paramDic=map:90"}});
    GroundManager& pitch = *match->mGroundManager;
    Obj* maze = SceneObjectsCreator::Create(9000, *match, false);
    Obj& hero = match->Hero(1, centre);
    // The first place is relative to the centre, the second absolute, and the result is relative
    // again. The place he comes from decides on which side of the wall he is put back.
    const auto move = [&](KyVector2 from, KyVector2 to) {
        MoveStep step = MoveStep::Of(hero, right);
        step.prePos = centre + from;
        step.position = to;
        pitch.OnObjCheck(step);
        return step.position - centre;
    };
    // Three cells of 2000 make a wall from -3000 to 3000 in x and from -1000 to 1000 in y. He is
    // put 10 in front of the side he came from, so 900 becomes 1010; his radius isn't added. One
    // who already was inside may move freely, or he could never get out.
    struct {
        KyVector2 from;
        KyVector2 to;
        KyVector2 result;
    } cases[] = {
        {{-3200, 500}, {-2900, 500}, {-3010, 500}},    // against the end of the wall
        {{500, 1200}, {500, 900}, {500, 1010}},        // against its upper side
        {{-500, -1200}, {-500, -900}, {-500, -1010}},  // and the lower one
        {{500, 2000}, {500, 1800}, {500, 1800}},       // along the way beside it
        {{500, 500}, {500, 400}, {500, 400}},          // stuck inside
    };
    for (const auto& c : cases)
        EXPECT_EQ(move(c.from, centre + c.to), c.result) << c.to.ToString();

    EXPECT_FALSE(pitch.GetGrid(TeamType::Home).IsWalkableAt(pitch.Vector2GridPos(centre)));
    EXPECT_TRUE(pitch.GetGrid(TeamType::Home).IsWalkableAt(pitch.Vector2GridPos(centre + KyVector2{0, 2500})));
    EXPECT_TRUE(pitch.EffectMapGrid(TeamType::Away));
    maze->mInvalid = true;
    match->Tick(2);
    EXPECT_TRUE(pitch.GetGrid(TeamType::Home).IsWalkableAt(pitch.Vector2GridPos(centre)));
    EXPECT_FALSE(pitch.EffectMapGrid(TeamType::Away));
}

TEST_F(SceneObjects, AWallThatMovesGoesToAndFro) {
    Obj* wall =
        Put("nType=2 nLength=800 nWidth=1200 mDir.x=1 "
            "paramDic=moveSpeed:2000;moveLength:1050;moveDirX:1000;moveDirZ:0");
    Obj& hero = match->Hero(1, centre + KyVector2{1700, 0});
    match->Tick();
    std::vector<int32_t> way;
    for (int i = 0; i < 23; ++i) {
        match->Tick();
        way.push_back(wall->mComBase->mPosition.x - centre.x);
    }
    // The wall goes 100 a tick. After ten ticks it is at 1000, and the eleventh is cut short at
    // moveLength, 1050. On the way back 50 is followed by 0, not by -50, and then it sets out
    // again.
    EXPECT_EQ(way[0], 100);
    EXPECT_EQ(way[10], 1050);
    EXPECT_EQ(way[11], 950);
    EXPECT_EQ(way[21], 0);
    EXPECT_EQ(way[22], 100);
    // Half of nWidth and the reach of 1000 make 1600 in front of the wall. He stood at 1700, just
    // clear of it, and must have been pushed ahead of its furthest place.
    EXPECT_GT(hero.mComBase->mPosition.x, centre.x + 1050 + 1600) << "it pushed him aside";
}

}  // namespace
}  // namespace VoWorld
