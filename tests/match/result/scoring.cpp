// The score, who wins, and what the players are praised for.

#include "match/result/scoring.h"

#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "match/online/match_client.h"
#include "match/result/result_record.h"
#include "support/match_bench.h"
#include "support/net/fake_network.h"
#include "support/temp_folder.h"
#include "world/buff/buff_holder.h"
#include "world/hero/statistics.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Two against two: users 1 and 2 play from the left.
class Scoring : public testing::Test {
protected:
    // The rows replace cells of the game's tables and are handed to the bench first, as the match
    // reads them while it is built. The four heroes are made in the order of their user IDs, on
    // which Hero() relies, and SetLocal comes last because it reads the camp of a hero.
    explicit Scoring(std::vector<std::string> rows = {}) : match({.rows = std::move(rows)}) {
        ClientMatch::Instance().Init();
        network.Open(NetClientID::Combat);
        // Code that asks the match for its statistics must reach the same centre that the tests
        // call directly.
        match.mStatisticsCenter = &center;
        for (const uint32_t camp : {camp1, camp1, camp2, camp2})
            heroes.push_back(&match.Hero(camp, {}));
        SetLocal(1);
    }
    // The singletons outlive the fixture, so what a test left in them has to go by hand. This body
    // runs before the members are destroyed, so the network and the centre still exist while the
    // objects are released.
    ~Scoring() override {
        match.mObjManager->Release();
        ClientMatch::Instance().Release();
        NetClientManager::Instance().Release();
        UpdateCenter::Instance().Update();  // hands out NetClose, which would otherwise wait for the next test
    }

    // ID, camp and team are set together, since a local player whose camp doesn't fit his hero
    // would see the result from the wrong side.
    void SetLocal(uint32_t nUserID) {
        match.mLocal.mLocalID = nUserID;
        match.mLocal.mLocalCamp = Hero(nUserID).mComCamp->mCamp;
        match.mLocal.mLocalTeam = Hero(nUserID).mComCamp->mTeam;
    }
    Obj& Hero(uint32_t nUserID) { return *heroes[nUserID - 1]; }
    // Gives a reference, so that tests can write a counter as well as read it. There is no check
    // for a missing component: the ID must be that of one of the four heroes.
    int32_t& Counter(uint32_t nUserID, EStatisticsType type) {
        return ObjComStatistics::Find(match, nUserID)->m_StatisticsList[type];
    }
    // The argument is the side whose goal the ball went into, so the points go to the other one:
    // Goal(TeamType::Home) on a fresh centre makes it 0 to 1.
    void Goal(TeamType goal) {
        SBallShotContext shot;
        shot.mGoalTeam = goal;
        center.OnEventExecute(VoEventID::Obj, VoEventType::BallShot, 0, &shot);
    }
    const SCombatWinContext* Result() const {
        return match.mEvents.Last<SCombatWinContext>(VoEventID::Combat, VoEventType::CombatWin);
    }
    const CombatRecord& Record() const { return *ClientMatch::Instance().mCurCombatRecord; }

    FakeNetwork network;
    MatchBench match;
    StatisticsCenter center{match};
    std::vector<Obj*> heroes;
};

// The first goal of the match is worth 1 and each later one 2, whichever side scores it, and 5
// points win.
class Decision : public Scoring {
protected:
    Decision() : Scoring({"Dungeon nID=1 nGoalScore=1;2 nWinScore=5"}) {}
};

// "H" is a ball in the goal of the left side, "T" the end of the time.
TEST_F(Decision, ComesWithTheScoreOrTheTime) {
    // In "AHA" the left side gets 1, the right side 2, and the left side 2 more, which makes 3 to
    // 2. With "HHHHH" the third ball brings 1 + 2 + 2 = 5, and the last two change nothing. Time
    // that runs out on a draw names no winner but lets the next goal decide, as in "TTH"; after
    // the decision neither goals nor the time count, as in "TAHT".
    const struct {
        const char* events;
        std::array<uint16_t, 2> score;
        std::vector<TeamType> winners;
    } cases[] = {
        {"AHA", {3, 2}, {}},
        {"AHAA", {5, 2}, {TeamType::Home}},
        {"HHHHH", {0, 5}, {TeamType::Away}},
        {"AT", {1, 0}, {TeamType::Home}},
        {"AHT", {1, 2}, {TeamType::Away}},
        {"T", {0, 0}, {}},
        {"TTH", {0, 1}, {TeamType::Away}},
        {"TAHT", {1, 0}, {TeamType::Home}},
    };
    for (const auto& c : cases) {
        // Each case needs a centre that starts at 0 to 0, and an empty event list, or the winners
        // of the case before would be counted again.
        StatisticsCenter other(match);
        match.mEvents.mEvents.clear();
        for (const char event : std::string_view(c.events)) {
            SBallShotContext shot;
            shot.mGoalTeam = event == 'H' ? TeamType::Home : TeamType::Away;
            if (event == 'T')
                other.OnEventExecute(VoEventID::Combat, VoEventType::CombatTimeOver, 0, nullptr);
            else
                other.OnEventExecute(VoEventID::Obj, VoEventType::BallShot, 0, &shot);
        }
        EXPECT_EQ(other.mScore, c.score) << c.events;
        // All win events are gathered and not just the last, so a match that is decided twice
        // fails as well.
        std::vector<TeamType> winners;
        for (const FireInfo* result : match.mEvents.Find(VoEventID::Combat, VoEventType::CombatWin))
            winners.push_back(As<SCombatWinContext>(result->context.get())->mWinTeam);
        EXPECT_EQ(winners, c.winners) << c.events;
    }
}

TEST_F(Decision, MayBeTheServers) {
    Goal(TeamType::Home);
    // The body is two 16-bit numbers with the low byte first: 0 for the left side, 1 for the
    // right.
    EXPECT_THAT(network.Bodies(MSGID::Clt_B_CombatScore), ElementsAre(ElementsAre(0, 0, 1, 0)));
    // The camp that is passed in decides, even against the score. The left side wins here with 0
    // to 1, so nWinScore is the score of the winner and not the higher of the two.
    center.CombatOverWithWinCamp(1);
    EXPECT_EQ(Result()->mWinTeam, TeamType::Home);
    EXPECT_EQ(Result()->nWinScore, 0);
    EXPECT_EQ(Result()->nLoseScore, 1);
}

// Whoever takes the ball, and what it counts as for whom: "2s" is user 2, a ball that lies still; "3d" a shot at the
// goal.
TEST_F(Scoring, TellsPassesFromSaves) {
    // Max stands for "no counter of this user may move". Otherwise only the named counter is
    // checked, which is why "1 3d" comes twice: the shot that user 3 stops counts for him as
    // HoldDoor and for user 1 as GoalFail. A ball that lies still can complete a pass but is not
    // taken from anybody.
    const struct {
        const char* takers;
        uint32_t nUserID;
        EStatisticsType type;
    } cases[] = {
        {"1 2s", 1, EStatisticsType::PassBallNomal}, {"1 2", 1, EStatisticsType::PassBallPrecise},
        {"1 3", 3, EStatisticsType::GrabBall},       {"1 3d", 3, EStatisticsType::HoldDoor},
        {"1 3d", 1, EStatisticsType::GoalFail},      {"1 1", 1, EStatisticsType::Max},
        {"1 3s", 3, EStatisticsType::Max},           {"1 3s 1s", 1, EStatisticsType::Max},
        {"1 - 2", 1, EStatisticsType::Max},
    };
    for (const auto& c : cases) {
        // The cases share heroes and centre, so both the counters and the memory of the last
        // holder have to be wiped.
        for (Obj* hero : heroes)
            ObjComStatistics::Find(match, hero->mID)->m_StatisticsList.fill(0);
        center.ClearHolderInfo();
        std::istringstream takers(c.takers);
        uint32_t last = 0;
        for (std::string taker; takers >> taker;) {
            // Only the centre forgets the holder here; the variable last keeps its value. In "1 -
            // 2" user 2 therefore still names user 1 as the last holder, and yet no pass may be
            // counted.
            if (taker == "-") {
                center.ClearHolderInfo();
                continue;
            }
            // A user is a single digit, and the letter after it, if there is one, sets one of the
            // two flags below.
            const auto nID = static_cast<uint32_t>(taker[0] - '0');
            center.DoPickUpLogic({.nID = nID,
                                  .nLastHolderID = last,
                                  .nCamp = Hero(nID).mComCamp->mCamp,
                                  .isStatic = taker.ends_with('s'),
                                  .isShootDoor = taker.ends_with('d')});
            last = nID;
        }
        const auto& counters = ObjComStatistics::Find(match, c.nUserID)->m_StatisticsList;
        if (c.type == EStatisticsType::Max)
            EXPECT_THAT(counters, testing::Each(0)) << c.takers;
        else
            EXPECT_EQ(counters[c.type], 1) << c.takers;
    }
}

TEST_F(Scoring, SeesWhenAWholeSideIsDown) {
    // The match runs on for ten ticks before the counter is read, so a count that only comes with
    // a later tick is seen too.
    const auto aced = [this](uint32_t nUserID) {
        match.Tick(10);
        return Counter(nUserID, EStatisticsType::Aced);
    };
    center.ObjDeath(Hero(3), true);
    EXPECT_EQ(aced(3), 0);
    center.ObjDeath(Hero(4), true);
    EXPECT_EQ(aced(3), 1);
    EXPECT_EQ(aced(4), 1);
    EXPECT_EQ(aced(1), 0);
    // The first ace has used up both falls. Hero 4 gets up and falls once more, but that is one
    // new fall on a side of two, so the counter stays at 1.
    center.ObjDeath(Hero(4), false);
    center.ObjDeath(Hero(4), true);
    EXPECT_EQ(aced(4), 1) << "all must fall again";
    // Hero 4's second fall still counts at this point. Without the goal the fall of hero 3 below
    // would be the second one and bring another ace.
    Goal(TeamType::Home);
    center.ObjDeath(Hero(3), true);
    EXPECT_EQ(aced(3), 1) << "a goal ends the count";
}

class Rules : public Scoring {
protected:
    // Revenge gives armour to who has it, and a sound when it is the player's.
    Rules()
        : Scoring({"StatisticsEvent nID=3 nStatisticsType=11 targetArgs=1 nBuffID=101 nAudioID=41 nEffectType=1"}) {}
};

TEST_F(Rules, GiveTheSameBuffsOnEveryClient) {
    // The same event is played as seen by its owner, his team-mate and an opponent. The buff is
    // part of the match and must come out alike for all three; the sound belongs to the view and
    // is only there for user 1.
    for (const uint32_t nLocalID : {1u, 2u, 3u}) {
        SetLocal(nLocalID);
        // Sounds and buffs of the round before would otherwise be counted again.
        match.mViews.mEvents.clear();
        for (Obj* hero : heroes)
            hero->mComBuff->Reset();
        ObjComStatistics::Find(match, 1)->SetStatisticsValue(EStatisticsType::Revenge, 3);
        match.Tick(3);
        EXPECT_EQ(Hero(1).mComBuff->nBuffCount(), 1);
        EXPECT_EQ(Hero(3).mComBuff->nBuffCount(), 0);
        EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::ObjAudio, &Hero(1)), nLocalID == 1 ? 1u : 0u);
    }
}

// Worth() replaces the weights of the game, so that points can be worked out by hand. A row counts
// once its counter has reached nValue, and it counts once: two goals bring the same 30 MVP points
// as one.
class Praise : public Scoring {
protected:
    Praise() : Scoring(Worth()) {}

    // By type: 8 goals, 6 taken balls, 18 rescues.
    static std::vector<std::string> Worth() {
        // When a cell is given twice the later one holds, so every row starts with type 99, which
        // no test here raises, and the first five are then turned into real ones. Type 6 has two
        // steps: one taken ball is worth 45 for a title, five are worth 50 and 10 MVP points as
        // well.
        std::vector<std::string> rows;
        for (int row = 1; row <= 18; ++row)
            rows.push_back("CombatCalculate nID=" + std::to_string(row) + " nStatisticsType=99");
        rows[0] += " nStatisticsType=8 nValue=1 nMVPParam=30 nTopParam=40";
        rows[1] += " nStatisticsType=6 nValue=1 nMVPParam=0 nTopParam=45";
        rows[2] += " nStatisticsType=6 nValue=5 nMVPParam=10 nTopParam=50";
        rows[3] += " nStatisticsType=18 nValue=1 nMVPParam=0 nTopParam=10";
        rows[4] += " nStatisticsType=102 nValue=0 nMVPParam=5 nTopParam=0";
        return rows;
    }
    // "type index" for each player; "-" for none.
    std::vector<std::string> Titles() const {
        std::vector<std::string> titles;
        for (const PlayerCombatInfos& player : Record().m_AllPlayerDungeonInfos)
            titles.push_back(
                player.nTopIndex == 0 ? "-" : std::to_string(player.nTopType) + " " + std::to_string(player.nTopIndex));
        return titles;
    }
};

TEST_F(Praise, GoesToEachForSomethingElse) {
    // User 1 earns 50 for his taken balls and 40 for his goal, so he is praised for type 6. That
    // type is then gone: user 3 falls back on his rescue, although it is worth only 10, and user
    // 4, who has nothing else, gets no title.
    Counter(1, EStatisticsType::GrabBall) = 5;
    Counter(1, EStatisticsType::Score) = 1;
    Counter(3, EStatisticsType::GrabBall) = 4;
    Counter(3, EStatisticsType::Rescue) = 1;
    Counter(4, EStatisticsType::GrabBall) = 1;
    center.CombatOverWithWinCamp(1);
    EXPECT_THAT(Titles(), ElementsAre("6 1", "-", "18 2", "-"));
}

TEST_F(Praise, FindsTheBestWinner) {
    // Case by case, users 1 and 2 have equal points and the goals decide; everything is equal and
    // the first one stays; 30 for a goal beats 10 for five balls; and 30 + 10 beats 30. User 3 has
    // the highest counters twice but lost, so he is never chosen.
    const struct {
        std::array<int32_t, 4> goals;
        std::array<int32_t, 4> taken;
        uint32_t best;
    } cases[] = {
        {{1, 2, 9, 0}, {0, 0, 0, 0}, 2},  // as many points, and more goals
        {{2, 2, 0, 0}, {0, 0, 0, 0}, 1},
        {{0, 1, 0, 0}, {5, 0, 0, 0}, 2},
        {{1, 1, 0, 0}, {0, 5, 9, 0}, 2},
    };
    for (const auto& c : cases) {
        for (uint32_t nUserID = 1; nUserID <= 4; ++nUserID) {
            Counter(nUserID, EStatisticsType::Score) = c.goals[nUserID - 1];
            Counter(nUserID, EStatisticsType::GrabBall) = c.taken[nUserID - 1];
        }
        center.CombatOverWithWinCamp(1);
        EXPECT_EQ(Record().nMVPPlayerID, c.best);
    }
    // The last case is played once more with user 2 as an AI. User 1 has 30 for his goal and the 5
    // of row 5, while user 2 has 30 + 10 without those 5.
    match.mMatchPlayers.Get(2)->bAI = true;
    center.CombatOverWithWinCamp(1);
    const auto& players = Record().m_AllPlayerDungeonInfos;
    EXPECT_EQ(players[0].nMVPTotalScore, 35);
    EXPECT_EQ(players[1].nMVPTotalScore, 40) << "no bonus for the AI";
    EXPECT_EQ(players[2].nMVPTotalScore, 0) << "nor points for who lost";
    // The key is the counter that brought the most: 30 from the goal against 10 from the balls.
    EXPECT_EQ(players[1].nMVPKey(), EStatisticsType::Score);
}

TEST_F(Scoring, KeepsTheResultForTheScreenAndTheServer) {
    // The local player is on the losing side, so own and enemy score must come out swapped against
    // mScore.
    SetLocal(3);
    Counter(1, EStatisticsType::Score) = 3;
    // Only counters other than 0 are sent. With the HeroID at 0, user 1 has just his goals to send
    // and user 4 nothing.
    for (auto& hero : heroes)
        Counter(hero->mID, EStatisticsType::HeroID) = 0;
    match.nCurTime = 90000;
    ClientMatch::Instance().mBattleKey = "7f";
    center.mScore = {3, 1};
    center.CombatOverWithWinCamp(1);
    const CombatRecord& record = Record();
    EXPECT_FALSE(record.bWinTeam);
    EXPECT_EQ(record.nSelfScore, 1);
    EXPECT_EQ(record.nEnemyScore, 3);
    EXPECT_EQ(record.szKey, "7f");
    EXPECT_THAT(record.szCombatEndTime, testing::MatchesRegex("2...-..-..-..-..-.."));
    EXPECT_TRUE(record.GetPlayerInfos(1)->bEnemy);
    EXPECT_EQ(record.GetStatisticsCount(1, EStatisticsType::Score), 3);
    // A player who isn't in the record counts as 0.
    EXPECT_EQ(record.GetStatisticsCount(99, EStatisticsType::Score), 0);

    record.SendVerifyData();
    const auto bodies = network.Bodies(MSGID::Clt_B_CombatEnd);
    // One message goes out for each player, and only the first carries the head with winner, score
    // and time.
    ASSERT_EQ(bodies.size(), 4u);
    // Numbers go low byte first: 90000 is 0x15f90 and so 90 5f 01 00. The last line is one
    // counter, of type 8, with the value 3.
    EXPECT_THAT(bodies[0], ElementsAre(1,                       // the first
                                       1, 0, 0, 0, 1, 0, 0, 0,  // winning camp, best player
                                       3, 0, 1, 0,              // score
                                       0x90, 0x5f, 1, 0,        // 90 seconds
                                       4, 0, 1, 0, 0, 0,        // players, user
                                       1, 0, 8, 0, 3, 0, 0, 0));
    // Not the first, four players, user 4, and a list of 0 counters.
    EXPECT_THAT(bodies[3], ElementsAre(0, 4, 0, 4, 0, 0, 0, 0, 0));
}

TEST_F(Scoring, GoesOnWithoutAPlayersHero) {
    LogCapture log;
    // The entry without a hero goes to the front, so that the four real players still have to be
    // handled after it.
    match.mMatchPlayers.heros.insert(match.mMatchPlayers.heros.begin(), std::make_shared<SMatchHero>());
    center.CombatOverWithWinCamp(2);
    EXPECT_EQ(Record().m_AllPlayerDungeonInfos.size(), 5u);
    EXPECT_THAT(log.Text(), HasSubstr("User ID=0 has no hero"));
    // With no players at all there is nobody to choose the best from, and the record must simply
    // be empty.
    match.mMatchPlayers.heros.clear();
    center.CombatOverWithWinCamp(2);
    EXPECT_THAT(Record().m_AllPlayerDungeonInfos, IsEmpty());
}

}  // namespace
}  // namespace VoWorld
