// What a pitch does by itself.

#include <gmock/gmock.h>

#include <set>

#include "support/match_bench.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"
#include "world/scene/props.h"
#include "world/scene/skills/scene_skill.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The pitch has one scene skill, which `cells` describe. Unless they say otherwise it runs once, in the first tick. A
// hero of each side stands on it, the home one nearer to (0, 0).
struct SceneSkillBench : MatchBench {
    // The last row is open to change because a test may need a Dungeon row there; buff 902 is then
    // not described, so such a test must not hand it out.
    explicit SceneSkillBench(const std::string& cells, const std::string& row = "Buff nID=902 nExeType=3")
        : MatchBench({.rows = {"Scene nID=1 nSkill=900", "SceneSkill nID=900 nExeInterval=-1 " + cells,
                               "Role nID=1 nHPRecover=0 nKeepBallBuffID=0", "Dungeon nID=1 nOffWarBuff=0",
                               "Buff nID=901 nExeType=3", row}}) {
        // Runs after the member initialisers below, so both heroes already stand on the pitch when
        // the scene skills start.
        SceneSkills();
    }

    // Gathers the props anew at each call, so call it again after a tick: an earlier list may hold
    // a prop that has since been taken.
    std::vector<Obj*> Props() const {
        std::vector<Obj*> props;
        for (Obj* obj : *mObjManager)
            if (obj->GetCom<ObjComSceneProp>()) props.push_back(obj);
        return props;
    }

    // The home hero is made first because members are initialised in the order they are declared.
    // He stands about 12083 from (0, 0), the away hero about 31953; the search with a range of
    // 13000 relies on that gap.
    Obj& home = Hero(camp1, {5000, 11000});
    Obj& away = Hero(camp2, {30000, 11000});
};

// The number in `type` ties a block to the step of the same number in szComList. The blocks may
// come in another order than the steps, as some rows below show.
const std::string findAllHeroes = "[type:2;range:50000;aiRange:0;scan:1]";
const std::string findAllBalls = "[type:2;range:50000;aiRange:0;scan:3]";
const std::string buffEverybody = " szComList=2;4 mSkillParamList=" + findAllHeroes + "[type:4;buff:901]";
// The two ids are alternatives: one run places one object, not both.
const std::string dropCrates = " szComList=41 mSkillParamList=[type:41;ids:1011-1012]";

// Each hero gets one more buff 901 from each run, so a growing number of buffs on the home hero
// marks a tick in which the skill ran. Two runs in one tick would still show as a single x.
TEST(SceneSkill, RunsWhenItIsDueAndMay) {
    const struct {
        const char* cells;
        // A tick lasts 50 ms, so an interval of 200 with nExcuteStart=-1 first falls due in the
        // fourth tick. At the restart a running interval goes on unless bReset is set: the next
        // run then moves from the eighth tick to the tenth. A start of 0 or more applies again
        // after the restart even without bReset. nCombatTime counts on over the restart,
        // nPlayingTime begins anew, and nMaxTimes=2 stays used up.
        const char* runs;  // one letter for each tick; play restarts after the sixth, and the score is then 1 to 2
        const char* rules = "Dungeon nID=1";
    } cases[] = {
        {"nExeInterval=0 nExcuteStart=-1", "xxxxxxxxxxxx"},
        {"nExeInterval=200 nExcuteStart=-1", "...x...x...x"},
        {"nExeInterval=200 nExcuteStart=-1 bReset=True", "...x.....x.."},
        {"nExeInterval=200 nExcuteStart=0", "x...x.x...x."},
        {"nExcuteStart=100", ".x.....x...."},
        {"nExeInterval=100 nExcuteStart=150", ".x.x.x.x.x.x"},
        {"nExeInterval=100 nExcuteStart=-1 nCombatTime=350", "......x.x.x."},
        {"nExeInterval=100 nExcuteStart=-1 nPlayingTime=200", "...x.x...x.x"},
        {"nExeInterval=200 nExcuteStart=-1 nMaxTimes=2", "...x...x...."},
        {"nExeInterval=0 bLastScore=True", "......xxxxxx"},
        {"nExeInterval=0 bLastScore=True", "...xxxxxxxxx", "Dungeon nID=1 nDungeonTime=200"},
        {"nExeInterval=0 bLastScore=True", "xxxxxxxxxxxx", "Dungeon nID=1 nDungeonTime=-1"},
    };
    for (const auto& each : cases) {
        // The rules take the place of the row for buff 902, which this skill doesn't use.
        SceneSkillBench match(each.cells + buffEverybody, each.rules);
        match.mStatisticsCenter->mScore = {1, 1};
        std::string runs;
        for (int tick = 0; tick < 12; ++tick) {
            // The score changes together with the restart and before the seventh tick, so
            // bLastScore can already let the skill run in that tick.
            if (tick == 6) {
                match.Restart();
                match.mStatisticsCenter->mScore = {1, 2};
            }
            // Must be read before the tick, because buffs from earlier runs stay on him and only
            // the growth tells of a new run.
            const size_t before = BuffsOf(match.home).size();
            match.Tick();
            runs += BuffsOf(match.home).size() > before ? 'x' : '.';
        }
        EXPECT_EQ(runs, each.runs) << each.cells << " " << each.rules;
    }
}

// The skill belongs to camp 1, so targetType:1 leaves the away hero and targetType:2 the home
// hero. With count:1 the nearer one is taken. Who is found must get the damage and both buffs, and
// who isn't must get nothing.
TEST(SceneSkill, HurtsAndBuffsWhomItFinds) {
    const struct {
        const char* keys;
        bool findsHome;
        bool findsAway;
    } cases[] = {{"range:50000", true, true},
                 {"range:50000;targetType:1", false, true},
                 {"range:50000;targetType:2", true, false},
                 {"range:50000;count:1", true, false},
                 {"range:13000", true, false}};
    for (const auto& each : cases) {
        SceneSkillBench match(
            Format("nCamp=1 szComList=2;3;4 mSkillParamList=[type:2;aiRange:0;scan:1;{0}]"
                   "[type:3;dtype:1;damage:70][type:4;buff:901][type:4;buff:902]",
                   each.keys));
        // The skill runs once, so the second tick must not double the damage: 70 is expected, not
        // 140.
        match.Tick(2);
        for (const auto& [hero, isFound] : {std::pair(&match.home, each.findsHome), {&match.away, each.findsAway}}) {
            EXPECT_EQ(LostHP(*hero), isFound ? 70 : 0) << each.keys;
            EXPECT_EQ(BuffsOf(*hero).size(), isFound ? 2u : 0u) << each.keys;
        }
    }
}

// A fault that shows when a step runs is reported again in each tick, three times in all, although
// nExeInterval=-1 stands for a single run. The rows with a count of 1 complain once and then stay
// quiet.
TEST(SceneSkill, WithAWrongRowComplains) {
    const struct {
        std::string cells;
        const char* complaint;
        size_t times;  // in three ticks
    } cases[] = {
        {"szComList=", "组件序列不能为空 sceneskill id = 900", 1},
        {"szComList=41;5", "这种场景技能还没有实现 skilltype = Shoot", 1},
        {"szComList=2", "没有找到对应的搜索 场景技能ID为900", 3},
        {"szComList=2 mSkillParamList=[type:2;aiRange:0;scan:2]", "搜索器类型=2", 3},
        {"szComList=2;3 mSkillParamList=" + findAllHeroes, "对应找到对应的伤害组件 场景技能ID为900", 3},
        {"szComList=2;4 mSkillParamList=[type:4;buff:77]" + findAllHeroes, "Execute GetBuffInit init = null, id=77", 3},
        {"szComList=6", "没有找到对应的子弹组件 场景技能ID为900", 3},
        {"szComList=6 mSkillParamList=[type:6;bullet:30]", "子弹类型为：BulletAura", 1},
        {"szComList=6 mSkillParamList=[type:6;bullet:34]", "lacks the block of its bullet", 1},
        {"szComList=2;6 mSkillParamList=[type:6;bullet:37]" + findAllHeroes, "目标有问题 技能ID为：900", 1},
        {"szComList=2;6 mSkillParamList=[type:6;bullet:34;param:7][type:7;dtype:0][type:34;range:1;targetType:1]" +
             findAllHeroes,
         "伤害类型为：Attack", 2},
        {"szComList=41", "没有找到对应的组件 场景技能ID为900", 3},
        {"szComList=41 mSkillParamList=[type:41;ids:77]", "not find schene with id = 77", 3},
    };
    for (const auto& each : cases) {
        // Made before the match, so that it also catches what is logged while the rows are read
        // and the skill is set up.
        LogCapture log;
        SceneSkillBench match(each.cells);
        match.Tick(3);
        // A step that was dropped must not hear this.
        match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::ObjPickUpSceneProp);
        match.mEventEngine->Update();
        const std::string text = log.Text();
        size_t times = 0;
        // Looks on from one character after the last hit, so a complaint that is logged three
        // times counts as three.
        for (size_t at = text.find(each.complaint); at != text.npos; at = text.find(each.complaint, at + 1))
            ++times;
        EXPECT_EQ(times, each.times) << each.cells;
    }
}

// The bullet's param 7-8 names the blocks for damage and buff that its hit applies. An explosion
// appears on each hero found, of either side, but with nCamp=1 and targetType:1 it hurts camp 2
// alone.
TEST(SceneSkill, PutsAnExplosionOnEachTarget) {
    SceneSkillBench match(
        "nCamp=1 szComList=2;6 mSkillParamList=[type:6;bullet:34;param:7-8][type:7;dtype:1;damage:70]"
        "[type:8;buff:901][type:34;range:2000;targetType:1;delay:200]" +
        findAllHeroes);
    // He stands exactly 2000 from the home hero, which is the range of the explosion, so the one
    // on the home hero reaches him as well as his own: 2 * 70 = 140. He joins before the first
    // tick and so is found with the others.
    const Obj& beside = match.Hero(camp2, {5000, 13000});
    // The delay of 200 ms is four ticks long, so nobody may be hurt yet. The next four ticks leave
    // room for the hit.
    match.Tick(4);
    EXPECT_EQ(LostHP(match.away), 0);
    match.Tick(4);
    EXPECT_EQ(LostHP(match.home), 0);
    EXPECT_EQ(LostHP(match.away), 70);
    EXPECT_EQ(LostHP(beside), 140) << "his own and the home hero's";
    EXPECT_THAT(BuffsOf(match.away), ElementsAre(901));
}

// Here the search finds balls, and the bullet stays with the ball until somebody holds it.
TEST(SceneSkill, ChargesABallForWhoeverTakesIt) {
    SceneSkillBench match("szComList=2;6 mSkillParamList=[type:6;bullet:37;param:7][type:7;dtype:1;damage:70]" +
                          findAllBalls);
    const Obj& ball = match.Ball({26000, 11000});
    // Flies from x = 26000 towards the away hero at x = 30000, whose lost hit points show that he
    // was the one to take it.
    ball.mComBall->Shoot({.dir = right, .nSpeed = 4000});
    ASSERT_TRUE(match.TickUntil([&] { return ball.mComBall->mHolder; }));
    match.Tick(3);
    EXPECT_EQ(LostHP(match.away), 70);
}

// An interval of 1000 ms is 20 ticks. It must count from the moment the object was taken: if it
// counted from the placing, the 30 ticks at the head of each round would have used it up and the
// next object would come at once.
TEST(SceneSkill, PlacesTheNextPickUpAnIntervalAfterTheLastWasTaken) {
    SceneSkillBench match("nExeInterval=1000" + dropCrates);
    std::set<int32_t> places;
    for (int round = 0; round < 6; ++round) {
        match.Tick(30);
        ASSERT_EQ(match.Props().size(), 1u);
        // Puts him right on the object, and the walk that follows makes him take it.
        match.home.mComBase->mPosition = match.Props()[0]->mComBase->mPosition;
        places.insert(match.home.mComBase->mPosition.z);
        match.Walk(match.home, right);
        ASSERT_TRUE(match.TickUntil([&] { return match.Props().empty(); }));
        match.Stop(match.home);
        // Moved off the place so that he doesn't pick up the next object before the following
        // round has counted it.
        match.home.mComBase->mPosition = centre;
        // 17 ticks are 850 ms, still short of the interval. The 30 ticks of the next round then
        // carry it past 1000.
        match.Tick(17);
        EXPECT_THAT(match.Props(), IsEmpty());
    }
    // A set sorts its members, so the order in which the two places came up doesn't matter, but
    // six rounds must have used both.
    EXPECT_THAT(places, ElementsAre(3500, 18500));
    // One entry for each id in the row, even though both use the same resource.
    EXPECT_THAT(match.mSceneSkillManager->GetResIDs(), ElementsAre(40030, 40030));
}

TEST(SceneSkill, KeepsItsObjectOverARestartUnlessItIsReset) {
    for (const bool bReset : {false, true}) {
        SceneSkillBench match(Format("bReset={0}", bReset ? "True" : "False") + dropCrates);
        match.Tick(2);
        // Keep the ID and not the pointer: with bReset the restart does away with the object.
        const uint32_t first = match.Props().at(0)->mID;
        match.Restart();
        match.Tick(3);
        ASSERT_EQ(match.Props().size(), 1u);
        EXPECT_EQ(match.Props()[0]->mID != first, bReset);
    }
}

// While just the balls are updated, a placed object can't join the match and Props() doesn't show
// it. The ten ticks cover five intervals of 100 ms, and still a single object may turn up
// afterwards, with or without a restart in between.
TEST(SceneSkill, PlacesNoSecondObjectWhileTheFirstWaitsToJoin) {
    for (const bool restarts : {false, true}) {
        SceneSkillBench match("nExeInterval=100 bReset=True" + dropCrates);
        match.mObjManager->mUpdateType = ObjUpdateType::Ball;  // as in a celebration
        match.Tick(10);
        if (restarts) match.Restart();
        match.mObjManager->mUpdateType = ObjUpdateType::All;
        match.Tick(3);
        EXPECT_EQ(match.Props().size(), 1u) << restarts;
    }
}

TEST(SceneSkill, IsInTheDigest) {
    SceneSkillBench match("nExcuteStart=-1" + buffEverybody);
    const uint64_t before = match.StateSum();
    // Updates the manager alone and not the match, so nothing else moves on by itself and the
    // changed sum comes from the scene skills.
    match.mSceneSkillManager->Update(1);
    EXPECT_NE(match.StateSum(), before);
}

}  // namespace
}  // namespace VoWorld
