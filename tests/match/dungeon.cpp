// A match: its statuses, its end, its slow motion, and what it puts on the pitch.

#include "match/dungeon.h"

#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "match/result/scoring.h"
#include "scheme/lobby/levels.h"
#include "scheme/play/buffs.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "support/match_services.h"
#include "support/print.h"
#include "support/temp_folder.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/flying/tracking.h"
#include "world/bullet/wall/circle.h"
#include "world/bullet/wall/electric_border.h"
#include "world/object/obj.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

namespace VoWorld {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

// Collects what the statuses do, in order. A test can set then to act in the middle of a step; it
// runs after the step is recorded.
struct StatusLog {
    std::vector<std::string> steps;
    std::function<void(const std::string& step)> then = [](const std::string&) {};

    void Add(const std::string& step) {
        steps.push_back(step);
        then(step);
    }
};

// A status that only reports its calls, under the number of its ID: LoadScene is "2" and CombatEnd
// is "9". ChooseHero is the one that refuses to be entered.
template <DungeonStatusID id>
struct LoggedStatus : DungeonStatus {
    LoggedStatus(Dungeon& owner, StatusLog* statusLog) : DungeonStatus(owner), log(*statusLog) {}
    DungeonStatusID mID() const override { return id; }
    bool CanEnter() override { return id != DungeonStatusID::ChooseHero; }
    void Enter() override { log.Add("enter " + name); }
    void Exit() override { log.Add("exit " + name); }
    void Update() override { log.Add("update " + name); }

    StatusLog& log;
    const std::string name = std::to_string(static_cast<int>(id));
};

// Has just three statuses, so a change to another one, such as Combat_LS, finds nothing to enter.
struct TestMatch : Dungeon {
    explicit TestMatch(StatusLog& log) : Dungeon(DungeonCombatType::Local) {
        AddStatus<LoggedStatus<DungeonStatusID::LoadScene>>(&log);
        AddStatus<LoggedStatus<DungeonStatusID::ChooseHero>>(&log);
        AddStatus<LoggedStatus<DungeonStatusID::CombatEnd>>(&log);
    }
    // Tells when a match is really destroyed, as opposed to released. Whoever makes one has to
    // count it up, since the constructor does not.
    ~TestMatch() override { --alive; }

    static inline int alive = 0;
};

class Match : public testing::Test {
protected:
    Match() {
        // A bus that still has events of an earlier test would be stepped after the match, and not before it.
        services.Frame();
        auto created = std::make_unique<TestMatch>(log);
        // The manager owns the match from the end of this constructor on; this pointer only
        // watches it and dangles once the match is destroyed.
        match = created.get();
        ++TestMatch::alive;
        created->Create({.nGamePlayID = 1, .nSceneID = 1});
        DungeonManager::Instance().mCurDungeon = std::move(created);
    }
    // Returns only the steps of this one frame, since the log is emptied first.
    std::vector<std::string> Frame() {
        log.steps.clear();
        services.Frame();
        return log.steps;
    }

    // The statuses hold a reference to the log, so it is declared before the services and
    // destroyed after them.
    StatusLog log;
    MatchServices services;
    TestMatch* match = nullptr;
};

TEST_F(Match, GoesFromStatusToStatus) {
    services.StartLoad();
    EXPECT_THAT(Frame(), ElementsAre("enter 2"));
    // The frame that enters a status does not update it yet; updates begin with the next one.
    EXPECT_THAT(Frame(), ElementsAre("update 2"));
    match->mNextStatusID = DungeonStatusID::ChooseHero;
    // Replaces the request above before a frame has seen it, so ChooseHero is never tried.
    match->mNextStatusID = DungeonStatusID::CombatEnd;
    EXPECT_THAT(Frame(), ElementsAre("exit 2", "enter 9"));
}

TEST_F(Match, StaysInItsStatusWhenItCantEnterAnother) {
    match->mNextStatusID = DungeonStatusID::LoadScene;
    Frame();
    // One status that refuses, one the match does not have, and two values outside the range of
    // IDs.
    for (const auto id : {DungeonStatusID::ChooseHero, DungeonStatusID::Combat_LS, DungeonStatusID::Max,
                          static_cast<DungeonStatusID>(-1)}) {
        LogCapture capture;
        match->mNextStatusID = id;
        // The failed change uses up its frame: the old status is neither left nor updated. The
        // request is then dropped, and the next frame updates as before.
        EXPECT_THAT(Frame(), ElementsAre());
        EXPECT_THAT(Frame(), ElementsAre("update 2"));
        EXPECT_THAT(capture.Text(), HasSubstr("it stays in 2"));
    }
}

// From wherever a script may end it.
TEST_F(Match, LivesUntilTheEndOfTheFrameThatEndsIt) {
    for (const std::string last : {"enter 2", "update 2", "exit 2"}) {
        // Ends the match from inside the named step. The manager lets go of it at once, but the
        // object must outlive the call, because its own status is still running.
        log.then = [&](const std::string& step) {
            if (step != last) return;
            DungeonManager::Instance().Release();
            EXPECT_EQ(DungeonManager::Instance().mCurDungeon, nullptr);
            EXPECT_TRUE(match->IsReleased());
            EXPECT_FALSE(match->mSceneView) << "that shows the next one";
            EXPECT_EQ(TestMatch::alive, 1);
        };
        match->mNextStatusID = DungeonStatusID::LoadScene;
        Frame();
        // The first frame enters, the second updates, and only the case of "exit 2" needs a third
        // one with a change of status. Each check of alive keeps the test from touching a match
        // that is already destroyed.
        if (TestMatch::alive == 1) Frame();
        if (TestMatch::alive == 1) {
            match->mNextStatusID = DungeonStatusID::CombatEnd;
            EXPECT_THAT(Frame(), ElementsAre("exit 2")) << "and enters no other";
        }
        EXPECT_EQ(TestMatch::alive, 0) << last;
        EXPECT_THAT(Frame(), ElementsAre());
        EXPECT_THAT(services.mCalls, Contains("View End"));

        // Gives the next round a fresh match, as this round has destroyed its own.
        auto next = std::make_unique<TestMatch>(log);
        match = next.get();
        ++TestMatch::alive;
        EXPECT_TRUE(next->Create({.nGamePlayID = 1, .nSceneID = 1}));
        DungeonManager::Instance().mCurDungeon = std::move(next);
    }
}

TEST_F(Match, CountsItsSerialNumbers) {
    EXPECT_EQ(match->mGroundManager->mWall->mID, 1u);
    EXPECT_EQ(match->DrawSerialNumber(), 100001u);
    // The field holds the number drawn last. Numbers run up to 499999 and go on at 100000, so they
    // never come down to small IDs such as the wall's 1.
    match->m_SerialNumber = 499998;
    EXPECT_EQ(match->DrawSerialNumber(), 499999u);
    EXPECT_EQ(match->DrawSerialNumber(), 100000u);
}

TEST_F(Match, SlowsDownForAWhile) {
    const uint32_t pause = Scp<SchemeClient>().mScpClient.nBulletTimeCD;
    // Feeds in ticks of 16 and collects how long each one becomes for the match.
    const auto ticks = [this](int count) {
        std::vector<uint32_t> lengths;
        for (; count > 0; --count)
            lengths.push_back(match->BulletTimeUpdate(16));
        return lengths;
    };
    // One short of the pause, so the start below is ignored. Setting the field to the full pause
    // later stands for having waited long enough.
    match->mBulletTimeCD = pause - 1;
    match->StartBulletTime(0, 2000, 40, 40);
    EXPECT_THAT(ticks(2), ElementsAre(16, 16)) << "so soon after the last";

    match->mBulletTimeCD = pause;
    match->StartBulletTime(0, 2000, 40, 40);
    // At 2000 a tick of 16 takes 32 points off the speed: 100, 68, then 40 as the lower limit
    // instead of 36. Fractions are cut off, so 16 at 68 percent gives 10.
    EXPECT_THAT(ticks(3), ElementsAre(16, 10, 6)) << "100, 68, then 40 percent";
    EXPECT_FLOAT_EQ(LockStepMgr::Instance().mTimeScale, 0.4F);
    // The speed comes back in one step, without passing through 10 again.
    EXPECT_THAT(ticks(4), ElementsAre(6, 6, 16, 16));
    EXPECT_EQ(LockStepMgr::Instance().mTimeScale, 1);

    match->mBulletTimeCD = pause;
    match->StartBulletTime(16, 10000, 40, 40);
    // The wait of 16 takes up one tick. At 10000 a tick would take off 160 points, so the limit of
    // 40 percent is reached at once.
    EXPECT_THAT(ticks(3), ElementsAre(16, 16, 6)) << "waits first, then slows down at once";
}

TEST(MatchObjects, StandOnThePitchWithTheirViews) {
    MatchServices services{{"Dungeon nID=1 nBallRadius=350"}};
    Dungeon& match = *services.Practice(VersusType::_1VS1);
    services.StartLoad();
    ASSERT_TRUE(services.Reaches(DungeonStatusID::Combat_Local));
    EXPECT_EQ(services.Count("CreateRole"), 2u);
    // The table's 350 reaches the view as 0.35, a thousandth of it.
    EXPECT_EQ(services.Count("CreateBall 0.35 40001"), 1u);
    EXPECT_EQ(services.Count("CreateSimpleObj " + std::to_string(match.mSceneScheme->nGoalieResID)), 2u);
    EXPECT_EQ(PlayerControl::Instance().nCameraFollowID, 100u);
    EXPECT_TRUE(match.mObjManager->Get(100)->mIsLocalClient);

    const KyVector2 left = match.mObjManager->GetGoalie(TeamType::Home, false)->mComBase->mPosition;
    const KyVector2 right = match.mObjManager->GetGoalie(TeamType::Away, false)->mComBase->mPosition;
    // The goalies stand opposite each other: the middle between them is half of nRightX and half
    // of nUpZ.
    EXPECT_EQ(left + right, (KyVector2{match.mSceneScheme->nRightX, match.mSceneScheme->nUpZ}));
}

// A kind of bullet made up for the test, to have one whose form asks for CollisionBullet. It adds
// nothing to the digest.
struct StoppedByWalls : ObjComOf<ObjComType::BulletHook, SObjComBulletInit, ObjComBullet> {
    void AddTo(StateDigest&) const override {}

    // CreateBullet takes the object's type and the choice of view from here; the view then goes by
    // the kind, BulletHook, and shows up as 39.
    static constexpr BulletForm form{ObjType::CollisionBullet, BulletView::OfItsKind};
};

TEST(MatchObjects, BulletsAreMadeByTheirKind) {
    MatchServices services;
    Dungeon& match = *services.Practice(VersusType::_1VS1);
    const KyVector2 pos{5000, 6000}, dir{0, -1000};
    SObjComWallCircleInit circle;
    circle.nResID = 60001;
    struct Case {
        const Obj* bullet;
        ObjType type;
        KyVector2 pos, dir;
        const char* view;
    };
    // All four bullets are made while this list is built, before the first check. The plain wall
    // ignores the position and direction it is given, and the circle keeps only the position and
    // is shown by its own resource.
    for (const Case& each : {
             Case{match.CreateBullet<ObjComBulletTrack>(pos, dir, {}), ObjType::Bullet, pos, dir, "CreateBullet 26"},
             Case{match.CreateBullet<StoppedByWalls>(pos, dir, {}), ObjType::CollisionBullet, pos, dir,
                  "CreateBullet 39"},
             Case{match.CreateBullet<ObjComWall>(pos, dir, {}), ObjType::Bullet, {0, 0}, {0, 1}, "CreateBullet 27"},
             Case{match.CreateBullet<ObjComWallCircle>(pos, dir, circle),
                  ObjType::Bullet,
                  pos,
                  {},
                  "CreateSimpleObj 60001"},
         }) {
        EXPECT_EQ(each.bullet->mType, each.type);
        EXPECT_EQ(each.bullet->mComBase->mPosition, each.pos);
        EXPECT_EQ(each.bullet->mComBase->mDirection, each.dir);
        EXPECT_TRUE(services.Has(each.view)) << each.view;
    }
}

// A script may end it in the tick of the last goal.
TEST(MatchResult, IsNoneOfAMatchThatWasBrokenOff) {
    MatchServices services;
    Dungeon& match = *services.Practice(VersusType::_1VS1);
    match.Statistics().mDeathTime = true;
    match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::BallShot, 0, SBallShotContext());
    // Comes between the shot and the update of the events, so the goal is dealt with when the
    // match is already released. The reference stays valid, since a released match lives until the
    // end of its frame.
    DungeonManager::Instance().Release();
    match.mEventEngine->Update();
    EXPECT_EQ(ClientMatch::Instance().mCurCombatRecord, nullptr);
}

// Builds a list of players and lets a practice match make their roles. The match is never loaded
// here, so the roles are those that Create asks for.
class MatchHeroes : public testing::Test {
protected:
    // Bruno, Iris and so on, for users from nFirstUserID on.
    void Create(const std::vector<uint32_t>& heroIDs, PlayModel nPlayModel = PlayModel::Quick) {
        // Clears the camera's target, so that a later value can only come from the roles made
        // below.
        PlayerControl::Instance().SetCameraFollowInfo(0, {0});
        std::vector<std::shared_ptr<SMatchHero>> heroes;
        for (const uint32_t nHeroID : heroIDs) {
            auto hero = std::make_shared<SMatchHero>();
            // Uses the size before the hero is added, which numbers the users without gaps: 100,
            // 101, 102.
            hero->nUserID = static_cast<uint32_t>(heroes.size()) + nFirstUserID;
            hero->nCamp = 1;
            hero->HeroInfo[HeroPubProp::ID] = nHeroID;
            hero->HeroInfo[HeroPubProp::Level] = nHeroLevel;
            hero->HeroInfo[HeroPubProp::Skin] = 3000 + nHeroID;
            hero->ChipAry = {1};
            heroes.push_back(hero);
        }
        ClientMatch::Instance().SetHeroList(heroes);
        match.CreateRoles(nPlayModel);
    }

    // Create reads both of these, so a test that needs other values sets them before calling it.
    uint32_t nFirstUserID = 100;
    uint32_t nHeroLevel = 12;
    // Gives hero 2 a follower, role 101, with a look of its own that depends on the hero's skin.
    MatchServices services{{"Role nID=2 nHP=2000 nFollowID=101 nFollowComType=12", "Role nID=101 nHP=1000",
                            "HeroSkin nID=200 nFollowSkinID=10100"}};
    Dungeon& match = *services.Practice(VersusType::_1VS1);
};

TEST_F(MatchHeroes, ComeInTheOrderOfThePlayersWithTheirFollowers) {
    Create({1, 2, 3});
    // Drops the other calls, so that the order of creation can be compared as a whole. A follower
    // comes right after its hero and before the next player.
    std::erase_if(services.mCalls, [](const std::string& call) { return !call.starts_with("Create"); });
    EXPECT_THAT(services.mCalls, ElementsAre("CreateRole 1 1 100", "CreateRole 1 2 200", "CreateFollow 1 101 10100",
                                             "CreateRole 1 3 300"));
    EXPECT_EQ(PlayerControl::Instance().nCameraFollowID, 100u);
    const SMatchHero& iris = *ClientMatch::Instance().GetMatchHero(101);
    // The helper sets neither the skill nor the MVP show; both are filled in on the way to the
    // roles.
    EXPECT_EQ(iris.nSkillID[SkillType::Shoot], 2300u);
    EXPECT_EQ(iris.HeroInfo[HeroPubProp::MVPShow], 5002u);
}

TEST_F(MatchHeroes, HaveTheHPOfTheirLevel) {
    const auto maxHP = [this](uint32_t nLevel) {
        nHeroLevel = nLevel;
        Create({2});
        const Obj& hero = *match.mObjManager->Get(100);
        const Obj& dog = *match.mObjManager->Get(hero.mComProp->GetFollows().at(0));
        const std::vector found{hero.mComProp->Get(ObjPropID::MaxHP), dog.mComProp->Get(ObjPropID::MaxHP)};
        // Removes the roles, because the next call creates user 100 again.
        match.mObjManager->Release();
        return found;
    };
    EXPECT_THAT(maxHP(1), ElementsAre(2000, 1000));
    const auto* ofHero = Scp<SchemeHeroLevelPrize>().Get(2, 10);
    const auto* ofDog = Scp<SchemeHeroLevelPrize>().Get(101, 10);
    ASSERT_TRUE(ofHero && ofDog);
    // A row for the level replaces the HP of the Role table, for the hero and its follower alike.
    // Without such a row, as at level 99, the Role table's value stays.
    EXPECT_THAT(maxHP(10), ElementsAre(ofHero->nMaxHP, ofDog->nMaxHP));
    EXPECT_THAT(maxHP(99), ElementsAre(2000, 1000)) << "no row for it";
}

TEST_F(MatchHeroes, EndWithTheFirstThatCantBeMade) {
    LogCapture log;
    Create({1, 77, 3});
    // Hero 77 has no row, so the list ends there: hero 1 is made, hero 3 is not, and the camera
    // gets no target.
    EXPECT_EQ(services.Count("CreateRole"), 1u);
    EXPECT_EQ(PlayerControl::Instance().nCameraFollowID, 0u);
    EXPECT_THAT(log.Text(), HasSubstr("Dungeon::CreateRoles Scheme Not Found, Hero ID=77"));
}

TEST_F(MatchHeroes, KeepTheirIDsFromTheFollowersOfEarlierOnes) {
    nFirstUserID = 100000;  // the next one is the first serial number
    Create({2, 1});
    ASSERT_EQ(match.Heroes().size(), 2u);
    EXPECT_EQ(services.Count("CreateRole"), 2u);
    // The follower is made before the second player, and the first number drawn would be 100001,
    // which is that player's user ID. It must get another one.
    EXPECT_NE(match.Heroes()[0]->mComProp->GetFollows().at(0), 100001u);
}

TEST_F(MatchHeroes, AreNoOtherObjectsThatHaveAPlayersID) {
    Create({2, 77, 77});
    const auto& players = ClientMatch::Instance().mMatchPlayers.heros;
    // The two players without a role now carry the IDs of a ball and of a follower. Both objects
    // exist, but neither is the player's hero, so Heroes must leave them out.
    players[1]->nUserID = match.CreateBall({}, {G::UNIT, 0}, ObjComType::Ball, 0)->mID;
    players[2]->nUserID = match.FindHero(100)->mComProp->GetFollows().at(0);
    EXPECT_THAT(match.Heroes(), ElementsAre(match.mObjManager->Get(100)));
}

TEST_F(MatchHeroes, AreAllEqualInAChampionship) {
    Create({1}, PlayModel::Interesting);
    const SMatchHero& hero = *ClientMatch::Instance().GetMatchHero(100);
    // Replaces the level of 12 that the helper gave, and the chip it gave is gone as well.
    EXPECT_EQ(hero.HeroInfo[HeroPubProp::Level], Scp<SchemeGlobal>().mScpGlobal.nChampionshipHeroMaxLevel);
    EXPECT_THAT(hero.ChipAry, ElementsAre());
}

}  // namespace
TEST(MatchTables, StayThoseOfItsBeginning) {
    MatchServices services;
    Dungeon& match = *services.Practice(VersusType::_1VS1);
    MatchServices::KickOff();
    SchemeManager::Instance().CreateTables(false);  // as when they begin to load again
    // Makes sure that the new tables are empty; otherwise the last check would prove nothing.
    ASSERT_EQ(Scp<SchemeBuff>().Get(12), nullptr);
    // Works only if the match still reads the tables it began with.
    EXPECT_TRUE(match.Heroes().front()->mComBuff->AddNew(12, 0));
}

}  // namespace VoWorld
