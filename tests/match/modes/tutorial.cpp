/*
 * Plays the guided tutorial and the practice match as a player would, and checks the events,
 * script calls and log that result. Learner turns places on the pitch into input and renders
 * frames until a condition holds. Tutorial creates the guided match, and its Begin chooses a step,
 * loads the match if that hasn't happened yet, and waits for a phase. The tests share the
 * singletons behind the manager, the player control and the event engine, so the recorded calls
 * and events are often emptied before the action under test.
 */
#include "match/modes/tutorial.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <functional>
#include <string>

#include "base/events/match_records.h"
#include "base/events/view_records.h"
#include "base/text/format.h"
#include "match/online/match_client.h"
#include "match/phases/combat_states.h"
#include "match/player_control.h"
#include "scheme/play/guide.h"
#include "support/match_bench.h"
#include "support/match_services.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"

namespace VoWorld {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;

// A player at the controls of a local match.
struct Learner {
    static Dungeon& Match() { return *DungeonManager::Instance().mCurDungeon; }
    static Obj& Hero() { return *Match().mLocal.mControlObj; }
    static KyVector2 Here() { return Hero().mComBase->mPosition; }
    static Obj& Ball() { return *Match().mObjManager->mBallList[0]; }
    static bool HasBall() { return PlayerControl::Instance().HoldBoll(); }

    // Runs frames, with input before each, until isDone returns true. Returns false if the time wasn't enough.
    static bool PlayUntil(const std::function<bool()>& isDone, const std::function<void()>& input = nullptr,
                          int seconds = 20) {
        // The condition is tested before each input, so nothing runs if it already holds. The
        // limit is in whole frames: 20 s are 20000 / 64 = 312 frames, and 2 s are 31.
        for (int frame = 0; frame < seconds * 1000 / 64 && !isDone(); ++frame) {
            if (input) input();
            MatchServices::Frame(0.064);
        }
        // Asks once more, so that the result of the last frame counts too.
        return isDone();
    }
    static void Steer(KyVector2 place) { PlayerControl::Instance().Move(G::JV2V(G::GetDir(Here(), place))); }
    // The hero stops within 500 units of the place, not exactly on it, so later distances and aims
    // start from about there.
    static void RunTo(KyVector2 place) {
        EXPECT_TRUE(PlayUntil([place] { return G::IsWithin(Here(), place, 500); }, [place] { Steer(place); }))
            << "stuck at " << Here().ToString();
        PlayerControl::Instance().StopMove();
    }
    static void FetchBall() {
        // The direction is worked out anew before each frame because the ball may be moving. A
        // hero who has the ball already doesn't take a step.
        EXPECT_TRUE(PlayUntil(HasBall, [] { Steer(Ball().mComBase->mPosition); }));
    }
    static void Use(SkillType type, KyVector2 target) {
        Vector3 aim = G::JV2V(G::GetDir(Here(), target));
        // The y of the aim isn't a height: it carries the distance to the target, while x and z
        // carry the direction.
        aim.y = static_cast<float>(G::Distance(Here(), target)) / G::UNIT;
        EXPECT_TRUE(PlayerControl::Instance().Skill(type, aim, 0));
    }
};

class Tutorial : public testing::Test, protected Learner {
protected:
    // The values are indices into dungeonInfo of the guide table, so their order has to match its
    // rows.
    enum Step : int32_t { Run, Fetch, Pass, Shoot, Attack, Duel };
    static constexpr uint32_t mila = 2;
    static constexpr uint32_t otto = 3;

    explicit Tutorial(const std::vector<std::string>& rows = {}) : services(rows) {
        // Listening starts before the match is created, so that events fired during its creation
        // are recorded as well.
        events.Listen(EventEngine::Instance());
        manager.CreateDungeonGuide();
    }

    // Casting const away lets a test change the loaded rows in place. Such a change has to come
    // before the step is begun.
    static SScpGuideDungeon& Table() { return const_cast<SScpGuideDungeon&>(Scp<SchemeGuideDungeon>().Get()); }
    static KyVector2 PlaceOf(uint32_t nID) { return Match().FindHero(nID)->mComBase->mPosition; }
    size_t Entries(ECombatStateType phase) const { return services.Count(Format("OnCombatStateEnter {0} 8", phase)); }
    // Waits for a new entry by comparing counts. A phase that is already running, or was entered
    // earlier, doesn't satisfy it.
    bool Enters(ECombatStateType phase) {
        const size_t before = Entries(phase);
        return PlayUntil([&] { return Entries(phase) > before; });
    }
    // The step is chosen before loading starts, so the first Begin of a test covers a choice made
    // ahead of the load. Later calls switch the step within the running match. A failed ASSERT
    // leaves only this method, not the test that called it.
    void Begin(int32_t step, ECombatStateType phase = ECombatStateType::Playing) {
        manager.SetDungeonGuideInfo(step);
        if (Match().mCurStatus->mID() == DungeonStatusID::None) services.StartLoad();
        ASSERT_TRUE(Enters(phase));
    }
    static size_t CountOf(ObjComType type) {
        size_t count = 0;
        for (const Obj* obj : *Match().mObjManager)
            count += obj->GetCom(type) != nullptr;
        return count;
    }

    // Members are constructed in this order and destroyed in reverse, so the services exist before
    // the log of events and outlive it.
    MatchServices services;
    DungeonManager& manager = DungeonManager::Instance();
    EventLog events;
};

TEST_F(Tutorial, IsPlayedFromTheFirstMarkToTheLastGoal) {
    const KyVector2 goal{39000, 11000};
    const struct {
        const char* szTargetEvent;
        VoEventType event;
        uint32_t nSrcID;
        std::function<void()> play;
    } lessons[] = {
        {"GuideMoveToWaypoint", VoEventType::GuideMoveToWaypoint, 0, [] { RunTo({12000, 11000}); }},
        {"GuideBallKeep;0", VoEventType::GuideBallKeep, 100,
         [] {
             RunTo({14000, 6000});
             RunTo({22000, 6000});
             FetchBall();
         }},
        {"GuideBallKeep;2", VoEventType::GuideBallKeep, mila, [] { Use(SkillType::Shoot, PlaceOf(mila)); }},
        {"GuideCelebrate", VoEventType::GuideCelebrate, 0,
         [goal] {
             RunTo({27000, 6000});
             RunTo({31000, 7500});
             Use(SkillType::Shoot, goal);
         }},
        {"GuideUseSkill", VoEventType::GuideUseSkill, 0,
         [] {
             RunTo(PlaceOf(otto) - KyVector2{1200, 0});
             Use(SkillType::Attack, PlaceOf(otto));
             EXPECT_TRUE(PlayUntil([] { return LostHP(*Match().FindHero(otto)) > 0; }));
         }},
        {"GuideCelebrate", VoEventType::GuideCelebrate, 0,
         [goal] {
             FetchBall();
             RunTo({22000, 8000});
             RunTo({29000, 10000});
             Use(SkillType::Shoot, goal);
         }},
    };
    EXPECT_EQ(services.Count("CreateDungeonGuideDone"), 1u);
    // The six lessons are steps 0 to 5, which leaves index 6 for the last row.
    ASSERT_EQ(Table().dungeonInfo.size(), std::size(lessons) + 1);  // the last is the farewell
    LogCapture log;
    uint32_t nRowID = 41;
    for (const auto& lesson : lessons) {
        SCOPED_TRACE(nRowID);
        const SScpGuideSteps& row = *Scp<SchemeGuideSteps>().Get(nRowID++);
        EXPECT_EQ(row.szTargetEvent, lesson.szTargetEvent);
        // Two lessons end with GuideCelebrate from source 0. Without this, the event of the
        // earlier one could pass for the later one.
        events.mEvents.clear();
        // The step to begin comes from the row itself, as a number in text, so the guide rows and
        // the dungeon rows are tested together.
        Begin(std::stoi(row.szEffectParam));
        const auto isDone = [&] {
            // The type alone isn't enough: GuideBallKeep ends the second lesson when it comes from
            // the player, 100, and the third when it comes from hero 2.
            const auto fired = events.Find(VoEventID::Guide, lesson.event);
            return std::ranges::any_of(fired,
                                       [&](const FireInfo* event) { return event->key.nSrcID == lesson.nSrcID; });
        };
        EXPECT_FALSE(PlayUntil(isDone, nullptr, 2)) << "it is done without the player";
        lesson.play();
        ASSERT_TRUE(PlayUntil(isDone));
    }
    // The goals of the fourth and the sixth lesson add up, so changing the step must not reset the
    // score.
    EXPECT_THAT(Match().mStatisticsCenter->mScore, ElementsAre(2, 0));
    EXPECT_THAT(log.Text(), Not(testing::ContainsRegex("CombatGuide|AIExecutor|SchemeAI")));
}

TEST_F(Tutorial, SetsUpTheStepThatWasChosenWhileLoading) {
    // Stopping at the countdown shows what is set up before play: the places, the direction and
    // the holder of the ball. Buff 10 must come only when play begins.
    Begin(Duel, ECombatStateType::StartCD);
    EXPECT_THAT(services.mCalls, Contains("OnChangeCameraToPreview 10"));
    EXPECT_EQ(Match().mObjManager->GetGoalie(TeamType::Home, true), nullptr);
    EXPECT_FALSE(PlayerControl::Instance().bShowRoleLine);
    EXPECT_EQ(Here(), (KyVector2{21000, 11000}));
    EXPECT_EQ(Hero().mComBase->mDirection, left);
    EXPECT_EQ(Ball().mComBall->mHolder, Match().FindHero(otto));
    EXPECT_THAT(BuffsOf(Hero()), Not(Contains(10)));

    ASSERT_TRUE(Enters(ECombatStateType::Playing));
    EXPECT_THAT(BuffsOf(Hero()), Contains(10));
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatPlaying), 2u);
}

TEST_F(Tutorial, GivesTheOthersTheTreesOfTheStep) {
    Begin(Attack);
    events.mEvents.clear();
    const KyVector2 place = PlaceOf(otto);
    EXPECT_FALSE(PlayUntil([&] { return PlaceOf(otto) != place; }, nullptr, 3)) << "he stands";
    // Giving her the ball directly skips the play that would lead there, so that only her tree
    // decides what follows.
    Ball().mComBall->PickUp(*Match().FindHero(mila));
    EXPECT_TRUE(PlayUntil([] { return Ball().mComBall->mHolder == nullptr; })) << "she passes";

    Begin(Pass);
    // The events were last emptied after Begin(Attack), so this counts the loads since then. Three
    // heroes with two different trees make two loads, not three.
    EXPECT_EQ(events.Count(VoEventID::Scp, VoEventType::AILoadDone), 2u) << "two of the three share a tree";
    Begin(Duel);
    Ball().mComBall->PickUp(Hero());
    EXPECT_TRUE(PlayUntil([] { return Ball().mComBall->mHolder == Match().FindHero(otto); })) << "he robs";
}

TEST_F(Tutorial, KeepsTheViewsOfAStepsObjects) {
    Begin(Run, ECombatStateType::Ready);
    // Resets made while the step is being set up are allowed. From here on only the change from
    // Ready to Playing is watched, where a reset would remove views just created.
    services.mCalls.clear();
    ASSERT_TRUE(Enters(ECombatStateType::Playing));
    EXPECT_THAT(services.mCalls, Contains("CreateSimpleObj 40040"));
    EXPECT_THAT(services.mCalls, Not(Contains("View Reset")));
}

TEST_F(Tutorial, LeavesNothingOfAStepBehindWheneverTheNextIsChosen) {
    // Each condition marks a point in the setup of Run at which Shoot is chosen instead. Shoot has
    // no waypoint, so the last condition can't be met by something from the round before.
    const std::function<bool()> moments[] = {
        [&] { return events.Count(VoEventID::Scp, VoEventType::AILoadDone) > 0; },
        [&] { return events.Count(VoEventID::Combat, VoEventType::CombatReady) > 0; },
        [&] { return events.Count(VoEventID::Combat, VoEventType::CombatStartCD) > 0; },
        [&] { return CountOf(ObjComType::SceneWaypoint) > 0; },
    };
    Begin(Shoot);
    for (const auto& isTime : moments) {
        events.mEvents.clear();
        manager.SetDungeonGuideInfo(Run);
        // The condition is tested after each single frame, so the switch comes right after the
        // moment is reached and not some frames later.
        for (int tick = 0; tick < 1000 && !isTime(); ++tick)
            services.Frame();
        ASSERT_TRUE(isTime());
        Begin(Shoot);
        services.Frame();
        EXPECT_EQ(CountOf(ObjComType::SceneWaypoint), 0u);
        EXPECT_EQ(CountOf(ObjComType::SceneKeeper), 1u);
        EXPECT_EQ(Here(), (KyVector2{23000, 11000}));
    }
}

class TutorialWithOddRules : public Tutorial {
protected:
    // The row asks for a time limit of 500 and a celebration of 600000, which the tutorial must
    // not follow. The score of 2 that wins does apply.
    TutorialWithOddRules()
        : Tutorial({"Dungeon nID=0 nBallCount=2 nDungeonTime=500 nCelebrateTime=600000 nWinScore=2"}) {}
};

TEST_F(TutorialWithOddRules, HasNoTimeLimitAndCelebratesEachGoalBriefly) {
    Begin(Pass);
    // The first goal leads back to play, and the second reaches nWinScore=2 and ends the match.
    // Enters waits 20 s at most, so a long celebration would fail here.
    for (const ECombatStateType next : {ECombatStateType::Playing, ECombatStateType::End}) {
        RunTo({30000, 11000});
        Use(SkillType::Shoot, {39000, 11000});
        ASSERT_TRUE(Enters(ECombatStateType::Celebrate));
        const auto* mark = events.Last<SWaypointContext>(VoEventID::ObjView, VoEventType::WayPoint);
        EXPECT_TRUE(mark && !mark->bShow);
        ASSERT_TRUE(Enters(next));
    }
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatNormalTimeOver), 0u);
    EXPECT_FALSE(services.Has("CombatTime"));
    EXPECT_TRUE(services.Reaches(DungeonStatusID::CombatEnd));
}

TEST_F(Tutorial, LogsAStepThatDoesNotFitAndGoesOn) {
    // Each change breaks one step in its own way: one hero too many, a hero ID that doesn't fit,
    // and a tree that doesn't exist. Run stays whole, so that the match can start.
    Table().dungeonInfo[Fetch].heroInfo.emplace_back();
    Table().dungeonInfo[Pass].heroInfo[1].nHeroID = 6;
    Table().dungeonInfo[Shoot].heroInfo[1].nAIID = 999;
    Begin(Run);
    // The table has indices 0 to 6, so -1 and 7 lie just outside it at either end.
    const std::pair<int32_t, const char*> cases[] = {{-1, " aaa"}, {7, " aaa"}, {Fetch, "  bbb"}, {Pass, " ccc"}};
    for (const auto& [step, ending] : cases) {
        LogCapture log;
        const size_t entries = Entries(ECombatStateType::Playing);
        const uint32_t time = Match().nCurTime;
        manager.SetDungeonGuideInfo(step);
        // Time has to move on, which shows that the match keeps running with the bad step. The
        // phase logs from its OnEnter, but the scripts aren't told of an entry, so the count stays
        // the same.
        EXPECT_TRUE(PlayUntil([&] { return Match().nCurTime > time; }));
        EXPECT_EQ(Entries(ECombatStateType::Playing), entries);
        const std::string text = log.Text();
        EXPECT_THAT(text, HasSubstr("CombatGuide_Ready::OnEnter 新手教程配置出错了"));
        EXPECT_THAT(text, HasSubstr(std::string("CombatGuide_Playing::OnEnter 新手教程配置出错了") + ending));
    }
    // Begin waits for Playing, so it would fail after 20 s if the phase held out for tree 999.
    Begin(Shoot);  // it doesn't wait for a tree that is missing
}

TEST_F(Tutorial, GivesBuffsForTheScripts) {
    manager.AddGuideBuff("0;10");  // there is no hero yet
    Begin(Run);
    LogCapture log;
    // The text is a hero, with 0 for the player, and then buffs. In 3;777;9 the unknown 777 is
    // logged and 9 is still given. A text without a buff, or with the unknown hero 55, is only
    // logged.
    for (const char* szParam : {"0;10", "3;777;9", "0", "55;10"})
        manager.AddGuideBuff(szParam);
    // Exactly one, so the call made before there was a hero must not have been kept for later.
    EXPECT_THAT(BuffsOf(Hero()), Contains(10).Times(1));
    EXPECT_THAT(BuffsOf(*Match().FindHero(otto)), Contains(9));
    EXPECT_THAT(log.Text(),
                testing::AllOf(HasSubstr("Buff ID为：777"), HasSubstr("当前参数为：0"), HasSubstr("玩家ID为：55")));
}

TEST_F(Tutorial, LeavesNoSubscriptionWhenReleasedWhileATreeLoads) {
    Begin(Run, ECombatStateType::Ready);
    events.mEvents.clear();
    // The match is released, and kept alive, before the event is handed out.
    auto& phases = *static_cast<DungeonStatusCombat*>(Match().mCurStatus)->mCombatStateManager;
    auto* ready = phases.Get<IEventSink>(ECombatStateType::Ready);
    // Adding the same sink and event again returns false if the subscription exists. The probe is
    // local because a subscription it left behind would make the next call return true.
    const auto isSubscribed = [ready] {
        Subscriptions probe;
        return !probe.Add(EventEngine::Instance(), ready, VoEventID::Scp, VoEventType::AILoadDone, 21);
    };
    // Only the phases are updated, not a whole frame, so the test can stop while the subscription
    // is still open.
    for (int tick = 0; tick < 1000 && !isSubscribed(); ++tick)
        phases.Update(16);
    ASSERT_TRUE(isSubscribed());
    Match().Release();
    EXPECT_FALSE(isSubscribed());
    // Release alone has to end the subscription, so the match object is destroyed only after that
    // has been checked.
    manager.mCurDungeon.reset();
}

TEST(PracticeMatch, GivesItsTips) {
    MatchServices services{{"Role nID=1 nShootSpeed=13500 nShootA=6500 nShootDoorRange=80"}};
    EventLog events;
    events.Listen(EventEngine::Instance());
    DungeonManager::Instance().CreateDungeonGuideLocal();
    services.KickOff();
    DungeonManager::Instance().SetDungeonGuideInfo(1);  // it is no tutorial

    // Everybody else stands still, so that the player alone brings each situation about.
    for (const Obj* hero : Learner::Match().Heroes())
        if (hero != &Learner::Hero()) hero->mComAI->mUseAI = false;
    const auto holdsAt = [](uint32_t nID, KyVector2 place) {
        Obj& holder = *Learner::Match().FindHero(nID);
        holder.mComBase->SetPosition(place);
        Learner::Ball().mComBall->PickUp(holder);
    };
    // Returns the tips that an action brings about for the player, in order. Statistics events
    // with a type below 200 are no tips and are left out. The extra frame lets the match react to
    // what the action has just changed.
    const auto tipsAfter = [&events](const std::function<void()>& action) {
        events.mEvents.clear();
        action();
        MatchServices::Frame(0.064);
        std::vector<int> tips;
        for (const FireInfo* event : events.Find(VoEventID::Combat, VoEventType::StatisticsEvent, &Learner::Hero()))
            if (const auto* tip = As<SStatisticsEventArgsContext>(event->context.get()); tip->mType >= 200)
                tips.push_back(tip->mType);
        return tips;
    };
    // The situations build on each other, so their order matters: the player fetches the ball,
    // carries it past an enemy and then nears the goal. ElementsAre allows no other tip, while
    // Contains accepts more along the way.
    EXPECT_THAT(tipsAfter([] { MatchServices::Frame(1); }), ElementsAre());
    EXPECT_THAT(tipsAfter(Learner::FetchBall), ElementsAre(208)) << "nobody can rob him yet";
    EXPECT_THAT(tipsAfter([] { Learner::RunTo({22000, 9000}); }), ElementsAre(201)) << "an enemy is near";
    EXPECT_THAT(tipsAfter([] { Learner::RunTo({31000, 9000}); }), Contains(202)) << "the goal is near";
    EXPECT_THAT(tipsAfter([&] { holdsAt(3, {28000, 11000}); }), ElementsAre(200, 205)) << "rob him, and run back";
    EXPECT_THAT(tipsAfter([&] { holdsAt(2, {30000, 7500}); }), ElementsAre(203)) << "make room";
    EXPECT_THAT(tipsAfter([] { Learner::RunTo({5000, 9000}); }), Contains(206)) << "forward";
    ObjComProp& prop = *Learner::Hero().mComProp;
    // Multiplying before dividing keeps the rounding small. With 1000 HP the damage is 900, which
    // leaves a tenth and brings the tip for low health rather than the one for defeat.
    EXPECT_THAT(tipsAfter([&] { prop.OnDamage(prop.Get(ObjPropID::HP) * 9 / 10, 3); }), ElementsAre(204));
    EXPECT_THAT(tipsAfter([&] { prop.OnDamage(100000, 3); }), ElementsAre(207));
}

}  // namespace
}  // namespace VoWorld
