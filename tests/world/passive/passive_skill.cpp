// How passive skills are made and run, and their events and conditions.

#include "world/passive/passive_skill.h"

#include <gmock/gmock.h>

#include <functional>

#include "base/events/object_records.h"
#include "support/passive_bench.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"
#include "world/hero/damage.h"
#include "world/object/movement.h"
#include "world/scene/scene_objects_creator.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::HasSubstr;

// This action counts the runs in the hero's energy, which outlasts his death.
const std::string countRuns = " mAction=[type:3;propID:13;value:1;once:False]";
// The tests read energy as a count of runs, so nothing but countRuns may change it; this row gives
// role 1 no ultimate for that reason.
const std::vector<std::string> noOtherEnergy = {"Role nID=1 nUltimateID=0"};

// The leading space of countRuns leaves the mEvent column empty, so three ticks make three runs.
// The 2000 damage is all the HP the hero has, and the five ticks after it add nothing.
TEST(PassiveSkill, WithoutAnEventRunsEachTickWhileTheHeroLives) {
    PassiveBench match("mEvent=" + countRuns, noOtherEnergy);
    match.Tick(3);
    EXPECT_EQ(match.Get(ObjPropID::Energy), 3);
    match.hero.mComProp->OnDamage(2000, 0);
    match.Tick(5);
    EXPECT_EQ(match.Get(ObjPropID::Energy), 3);
}

// The hero is healed three times and heals once. The first time the stealth condition fails though
// the other holds; once he is hidden it counts. His healing the mate would be the cause of type 4,
// but that is the second event block, so the count stays at 1. Marking him invalid ends the
// counting for good.
TEST(PassiveSkill, HeedsItsFirstEventAndAllConditionsUntilTheHeroLeaves) {
    PassiveBench match("mEvent=[type:5][type:4] mCondition=[type:5][type:10;stealth:True]" + countRuns, noOtherEnergy);
    // Returns the running total, not the runs of this one heal.
    const auto runsAfterHealing = [&match](Obj& target, const Obj& healer) {
        Heal(target, 1, healer.mID);
        match.Tick(2);
        return match.Get(ObjPropID::Energy);
    };
    EXPECT_EQ(runsAfterHealing(match.hero, match.mate), 0);
    match.Hide(true);
    EXPECT_EQ(runsAfterHealing(match.hero, match.mate), 1);
    EXPECT_EQ(runsAfterHealing(match.mate, match.hero), 1);
    match.hero.mInvalid = true;
    match.Tick();
    EXPECT_EQ(runsAfterHealing(match.hero, match.mate), 1);
}

// The level row lists three skills: 77 has no row, 901 has an action of a type that can't be made,
// and 900 is the bench's own. Only 900 comes to work, raising the speed from 5000 by 10 percent to
// 5500, and the log names the other two.
TEST(PassiveSkill, ThatCantBeMadeLeavesTheOthers) {
    // Stands before the bench so that it also catches what is logged while the bench is being
    // built.
    LogCapture log;
    PassiveBench match("mAction=[type:2;speed:10]",
                       {"PassiveSkillLevel nID=900 nSkillID=77;901;900", "PassiveSkill nID=901 mAction=[type:17]"});
    match.Tick();
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 5500);
    EXPECT_THAT(log.Text(),
                testing::AllOf(HasSubstr("ObjComPassiveSkill::Create 加载被动技能配置失败，被动技能ID为:77"),
                               HasSubstr("必须配置一个行为，被动技能ID为:901")));
}

TEST(PassiveSkill, ActionsWithWrongSettingsAreLeftOut) {
    const std::string water = "type:11;initWater:0;intervale:1;reconver:1;damagePercent:1;damageConverWaterPercent:1";
    // The flag tells whether the action survives loading. Pairs such as length and speed need both
    // numbers: "5" is refused and "5-5" is kept. A length of "2-2" is refused, so its second
    // number has to be the greater, while a speed may have equal ends. For water a maxWater of 0
    // will do, but leaving it out won't.
    const std::pair<std::string, bool> cases[] = {
        {"type:1;interval:5", false},
        {"type:2;speed:100000", true},
        {Format("type:3;propID:{0}", ObjPropID::Max), false},
        {"type:3;propID:0;value:5000000", true},
        {"type:3;propID:4;value:5000000", true},
        {"type:4;propID:-1", false},
        {"type:6;range:5", false},
        {"type:9;length:1-2;speed:5-5;anim:-Run;buff:0-901", true},
        {"type:9;length:1-2;speed:5", false},
        {"type:9;length:1-2;speed:5-5;anim:Run", false},
        {"type:9;length:1-2;speed:5-5;buff:901", false},
        {"type:9;length:0-2;speed:5-5", true},
        {"type:9;length:2-2;speed:5-5", false},
        {"type:10;skillType:1", false},
        {"type:10;skillType:5;time:1", false},
        {water + ";maxWater:1", true},
        {water + ";maxWater:0", true},
        {water, false},
        {"type:12;skillType:-1", false},
        {"type:15", false},
        {"type:16", false},
    };
    std::vector<std::string> rows;
    // Row IDs run from 900 in the order of the cases, and the loop below counts up in the same
    // order to find each one again.
    for (const auto& [block, isKept] : cases)
        rows.push_back(Format("PassiveSkill nID={0} mAction=[{1}]", 900 + rows.size(), block));
    const GameTables tables(rows);
    uint32_t nID = 900;
    for (const auto& [block, isKept] : cases)
        EXPECT_EQ(Scp<SchemePassiveSkill>().Get(nID++)->mAction.size(), isKept) << block;
}

// Each letter stands for one doer, "x" if his deed made the skill run. So -1 means the hero alone,
// 0 anybody, even an ID that belongs to no one, 1 the enemies, 2 the mates without the hero, 3 the
// mates with him. For 5 and 77 nobody counts.
TEST(PassiveSkillEvents, TargetTypeSaysWhoseDeedsCount) {
    // The deeds are those of the hero, his team-mate, his enemy and somebody who has left.
    for (const auto& [targetType, expected] :
         {std::pair(-1, "x..."), {0, "xxxx"}, {1, "..x."}, {2, ".x.."}, {3, "xx.."}, {5, "...."}, {77, "...."}}) {
        PassiveBench match(Format("mEvent=[type:3;targetType:{0}]", targetType) + countRuns, noOtherEnergy);
        std::string counted;
        for (const uint32_t nDoerID : {match.hero.mID, match.mate.mID, match.enemy.mID, 77u}) {
            // The four deeds share one match and the energy keeps growing, so only the growth
            // since the last deed tells anything.
            const int32_t before = match.Get(ObjPropID::Energy);
            match.enemy.mComProp->OnDamage(1, nDoerID);
            match.Tick(2);
            counted += match.Get(ObjPropID::Energy) > before ? 'x' : '.';
        }
        EXPECT_EQ(counted, expected) << targetType;
    }
}

// Every cause is tried twice, with the hero as the doer and the mate as the other, and then the
// other way round, so an event that answers to the wrong side shows up as well.
TEST(PassiveSkillEvents, EachComesOnceForItsOwnCause) {
    // Each cause is brought about by `doer` and befalls `other`.
    using Cause = std::function<void(PassiveBench&, Obj & doer, Obj & other)>;
    const Cause takeProp = [](PassiveBench& match, Obj& doer, Obj&) {
        doer.mComBase->mPosition = SceneObjectsCreator::Create(1011, match, false)->mComBase->mPosition;
        match.Tick(15);
        match.Walk(doer, right);
    };
    const Cause kill = [](PassiveBench&, Obj& doer, Obj& other) { other.mComProp->OnDamage(2000, doer.mID); };
    const Cause hurtAndRecover = [](PassiveBench&, Obj& doer, Obj& other) {
        other.mComProp->OnDamage(5, doer.mID);
        other.mComProp->OnHPRecover(5);
    };
    const Cause heal = [](PassiveBench&, Obj& doer, Obj& other) { Heal(other, 5, doer.mID); };
    const Cause takeBall = [](PassiveBench& match, Obj& doer, Obj&) { match.Ball(doer.mComBase->mPosition); };
    const Cause attack = [](PassiveBench& match, Obj& doer, Obj&) { match.Cast(doer, SkillType::Attack, up); };
    const Cause pass = [](PassiveBench& match, Obj& doer, Obj&) {
        match.Ball(doer.mComBase->mPosition).mComBall->PickUp(doer);
        match.Tick(2);
        match.Cast(doer, SkillType::Shoot, up);
    };
    const Cause dogBeginsToTrail = [](PassiveBench& match, Obj& doer, Obj&) { match.Follower(doer); };
    // The event text is put after "type:" and may bring further settings with it. Type 3 without a
    // targetType runs in both roles, and the recovery that follows the damage adds no run. Type 7
    // runs for an attack but not for a pass. Type 8 runs for the hero's own death, although a
    // skill without an event stops there.
    const struct {
        const char* event;
        const Cause& cause;
        int32_t runsAsDoer;
        int32_t runsAsOther;
    } cases[] = {
        {"1;targetType:-1", takeProp, 1, 0},
        {"2;targetType:-1", kill, 1, 0},
        {"3", hurtAndRecover, 1, 1},
        {"4", heal, 1, 0},
        {"5", heal, 0, 1},
        {"6;targetType:-1", takeBall, 1, 0},
        {"7", attack, 1, 0},
        {"7", pass, 0, 0},
        {"8", kill, 0, 1},
        {"9", dogBeginsToTrail, 1, 0},
    };
    for (const auto& each : cases) {
        for (const bool isDoer : {true, false}) {
            PassiveBench match(Format("mEvent=[type:{0}]", each.event) + countRuns, noOtherEnergy);
            match.Tick();
            each.cause(match, isDoer ? match.hero : match.mate, isDoer ? match.mate : match.hero);
            // The counts are compared exactly, so the thirty ticks also give an event that comes
            // more than once the time to show it.
            match.Tick(30);
            EXPECT_EQ(match.Get(ObjPropID::Energy), isDoer ? each.runsAsDoer : each.runsAsOther)
                << each.event << (isDoer ? " as the doer" : " as the other");
        }
    }
}

TEST(PassiveSkillConditions, AnswerTheirQuestions) {
    using Setup = std::function<void(PassiveBench&)>;
    const Setup asIs = [](PassiveBench&) {};
    const auto faces = [](KyVector2 dir) { return [dir](PassiveBench& m) { m.hero.mComBase->mDirection = dir; }; };
    const auto at = [](KyVector2 pos) { return [pos](PassiveBench& m) { m.hero.mComBase->mPosition = pos; }; };
    const auto flagged = [](ObjFlagID flag) { return [flag](PassiveBench& m) { m.hero.mComProp->AddFlag(flag); }; };
    const auto adds = [](ObjPropID nID, int32_t n) { return [=](PassiveBench& m) { m.hero.mComProp->Add(nID, n); }; };
    const Setup walked = [](PassiveBench& m) { m.hero.mComMove->nMoveTotalLength = 3000; };
    const Setup walks = [](PassiveBench& m) {
        m.Walk(m.hero, up);
        m.Tick(3);
    };
    // The hero gets the wall's ID in both cases; what differs is whether the object behind it is
    // still valid after the ticks.
    const auto wall = [](bool stands) {
        return [stands](PassiveBench& m) {
            Obj& made = *m.CreateBullet<InertBullet>(centre, right, {});
            m.hero.mComSkill->mElectricityWallID = made.mID;
            made.mInvalid = !stands;
            m.Tick(2);
        };
    };
    // Most pairs of cases sit on both sides of a limit. On a pitch of 36000 by 22000, type 2 with
    // 1000 holds at x 999 and 35001 but not at exactly 1000 from an edge. Type 4 turns false when
    // the range grows from 1999 to 2000, so it holds while nobody who is meant is in range. For
    // type 8, 2000 HP less 1001 is under 50 percent and less 1000 is not; a MaxHP of 0 makes it
    // false.
    const struct {
        const char* block;
        Setup setup;
        bool holds;
        uint32_t camp = camp1;
    } cases[] = {
        {"1;selfDoor:True", faces({-1, 999}), true},
        {"1;selfDoor:True", faces({-1, 999}), false, camp2},
        {"1;selfDoor:True", faces(right), true, camp2},
        {"1", faces({1, 999}), true},
        {"1", faces(up), false},
        {"1;selfDoor:True", faces(down), false},
        {"2;dis:1000", at({999, 5000}), true},
        {"2;dis:1000", at({35001, 5000}), true},
        {"2;dis:1000", at({5000, 999}), true},
        {"2;dis:1000", at({5000, 21001}), true},
        {"2;dis:1000", at({1000, 21000}), false},
        {"3;dis:2999", walked, true},
        {"3;dis:3000", walked, false},
        {"4;targetType:1;range:1999", asIs, true},
        {"4;targetType:1;range:2000", asIs, false},
        {"4;targetType:2;range:2000", at(centre + KyVector2(1000, 0)), true},
        {"4;targetType:3", asIs, false},
        {"5", asIs, true},
        {"5;keepBall:True", flagged(ObjFlagID::HaveBall), true},
        {"6;move:True", asIs, false},
        {"6;move:True", walks, true},
        {"7;dis:5001", at(centre + KyVector2(3000, 4000)), true},
        {"7;dis:5000", at(centre + KyVector2(3000, 4000)), false},
        {"8;less:True;percent:50", adds(ObjPropID::HP, -1001), true},
        {"8;less:True;percent:50", adds(ObjPropID::HP, -1000), false},
        {"8;percent:50", adds(ObjPropID::HP, -1000), true},
        {"8;percent:1", adds(ObjPropID::MaxHP, -2000), false},
        {"9;weak:True", flagged(ObjFlagID::Weak), true},
        {"9;weak:True", asIs, false},
        {"10", flagged(ObjFlagID::Stealth), false},
        {"11;percent:10", adds(ObjPropID::MoveSpeed, 500), true},
        {"11;percent:10", adds(ObjPropID::MoveSpeed, 499), false},
        {"12;self:True", at({17999, 5000}), true},
        {"12;self:True", at({18001, 5000}), true, camp2},
        {"12;self:True", asIs, false},
        {"12", asIs, true, camp2},
        {"13;have:True", wall(true), true},
        {"13;have:True", wall(false), false},
        {"13", asIs, true},
        {"14;have:True", asIs, true},
        {"14;have:True", flagged(ObjFlagID::NoMusicBox), false},
    };
    for (const auto& each : cases) {
        // The action is there only because a skill without one is refused.
        PassiveBench match(Format("mCondition=[type:{0}] mAction=[type:7]", each.block), {}, each.camp);
        each.setup(match);
        // The condition is taken from the table and asked directly. No tick follows the setup, so
        // a setup that needs one makes it itself. A condition that was left out in loading makes
        // at(0) throw, and a param of another kind makes the cast throw.
        const PassiveSkillParam& param = *match.Scp<SchemePassiveSkill>().Get(900)->mCondition.at(0);
        EXPECT_EQ(dynamic_cast<const PassiveSkillCondition&>(param).Check(match.hero), each.holds)
            << each.block << ", case " << &each - cases;
    }
}

}  // namespace
}  // namespace VoWorld
