// What passive skills do.

#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/passive_bench.h"
#include "support/temp_folder.h"
#include "world/buff/buff.h"
#include "world/hero/followers.h"
#include "world/object/movement.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The condition is the hero's stealth, which is off at first. Tests can thus switch an action on
// and off with Hide, and an action that works without Hide shows that it doesn't heed the
// conditions.
std::string WhileHidden(const std::string& action) {
    return "mCondition=[type:10;stealth:True] mAction=[" + action + "]";
}

// Returns the reports that the scripts got since the last call. An action reuses its record, so ask after each tick.
std::vector<SObjCommandHeroTravelDistance> GaugeReports(MatchBench& match) {
    std::vector<SObjCommandHeroTravelDistance> reports;
    // The exchange empties the list, so reports aren't returned twice. Each is copied out because
    // the record behind the pointer is written again later.
    for (const auto& [name, args] : std::exchange(match.mFreshUI, {}))
        if (name == "HeroTravelDistance")
            reports.push_back(
                *As<SObjCommandHeroTravelDistance>(std::get<std::shared_ptr<const IEventContext>>(args[0]).get()));
    return reports;
}

auto GaugeReport(int32_t nID, int32_t fill) {
    using Report = SObjCommandHeroTravelDistance;
    return testing::AllOf(testing::Field(&Report::nID, nID), testing::Field(&Report::nHeroTravelDistance, fill));
}

TEST(PassiveAddBuff, GivesAtOnceAndAfterEachInterval) {
    PassiveBench match(WhileHidden("type:1;buffs:901;interval:120"));
    match.Tick(5);
    EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
    match.Hide(true, 6);
    // With ticks of 50 the interval of 120 is over after three, at 150. Buffs come in ticks 1 and
    // 4. If the spare 30 were carried over, a third would come in tick 6.
    EXPECT_EQ(BuffsOf(match.hero).size(), 2u) << "in every third tick, since what is over the interval is dropped";
    match.Tick();
    // The tick before brought the third buff, the seventh since the start. Hiding anew gives the
    // fourth at once, without waiting for the interval.
    match.Hide(false);
    match.Hide(true);
    EXPECT_EQ(BuffsOf(match.hero).size(), 4u);
    EXPECT_EQ(match.hero.mComBuff->m_BuffList[0]->mCreatorID, match.hero.mID);
}

TEST(PassiveAddBuff, StopsAtAnUnknownBuff) {
    LogCapture log;
    PassiveBench match("mAction=[type:1;buffs:901-77-902]");
    match.Tick();
    // The list is worked through in order, so 901 is already given when 77 fails, and 902 is never
    // reached.
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre(901));
    EXPECT_THAT(log.Text(),
                testing::HasSubstr("PassiveSkillAction_AddBuff::OnExecute Create Buff Error with BuffId = 77"));
}

TEST(PassiveAddEmoji, GivesOnceEachTimeButNotTooOften) {
    // With end:True the buff goes when the conditions fail, with False it stays. That makes kept
    // the number left over from the first time.
    for (const size_t kept : {0u, 1u}) {
        PassiveBench match(WhileHidden(Format("type:8;buff:901;interval:500;end:{0}", kept ? "False" : "True")));
        match.Hide(true, 3);
        EXPECT_EQ(BuffsOf(match.hero).size(), 1u);
        match.Hide(false, 2);
        // The first buff came in tick 1, and this ends with tick 10, 450 later, which is still
        // within the interval of 500. The next tick makes it 500 and brings the second buff.
        match.Hide(true, 5);
        EXPECT_EQ(BuffsOf(match.hero).size(), kept);
        match.Tick();
        EXPECT_EQ(BuffsOf(match.hero).size(), kept + 1);
        // Staying hidden for far longer than the interval gives nothing more, since it is once for
        // each time the conditions begin to hold.
        match.Tick(20);
        EXPECT_EQ(BuffsOf(match.hero).size(), kept + 1);
    }
}

TEST(PassiveChanges, LastWhileTheConditionsHoldAndAreNotTakenBackAfterAReset) {
    const struct {
        const char* action;
        ObjPropID nID;
        int32_t change;
    } cases[] = {
        {"type:2;speed:10", ObjPropID::MoveSpeed, 500},
        {"type:3;propID:4;value:300", ObjPropID::MoveSpeed, 300},
        {"type:3;propID:61;value:2", ObjPropID::MoveSpeedIndex, 2},
        {"type:4;propID:0;percent:-25", ObjPropID::MaxHP, -500},
        {"type:5;percent:50", ObjPropID::EnergyRecover, 6},
    };
    for (const auto& each : cases) {
        // The nCoolTime of 12 is what the last case takes its 50 percent of, which gives the 6.
        // The percentages of speed and health are of 5000 and 2000.
        PassiveBench match(WhileHidden(each.action), {"Skill nID=1200 nCoolTime=12"});
        const int32_t base = match.Get(each.nID);
        std::vector<int32_t> changes;
        // Plus hides, minus shows, and R restarts before showing. The restart has already cleared
        // the change, so an action that still took it back would leave a value below the base.
        for (const char step : std::string("+-+R-+")) {
            if (step == 'R') match.Restart();
            match.Hide(step == '+', 2);
            changes.push_back(match.Get(each.nID) - base);
        }
        EXPECT_THAT(changes, ElementsAre(each.change, 0, each.change, 0, 0, each.change)) << each.action;
    }
}

TEST(PassiveChangeProp, WithoutOnceAddsUpButNeverKills) {
    PassiveBench match(WhileHidden("type:3;propID:12;value:-600;once:False"));
    match.Hide(true, 3);
    match.Hide(false);
    // Three ticks take 600 each from 2000. Showing again gives nothing back, unlike the changes
    // that are made once.
    EXPECT_EQ(match.Get(ObjPropID::HP), 200);
    match.Hide(true, 3);
    // The next 600 would take the 200 below zero, so the loss stops with 1 left.
    EXPECT_EQ(match.Get(ObjPropID::HP), 1);
}

TEST(PassiveSkillCDSpeed, DoesNotTakeBackWhatANewUltimateDropped) {
    PassiveBench match(WhileHidden("type:5;percent:50"));
    match.Hide(true);
    // The new value replaces the one that held the extra 50 percent. Subtracting that share now
    // would leave less than 20.
    match.hero.mComProp->SetEnergyRecover(20);
    match.Hide(false);
    EXPECT_EQ(match.Get(ObjPropID::EnergyRecover), 20);
}

TEST(PassiveCooldowns, PassFasterWhileTheConditionsHold) {
    for (const auto& [action, gained] :
         {std::pair("type:5;percent:50", 100u), {"type:10;skillType:1;time:300", 1200u}}) {
        PassiveBench match(WhileHidden(action));
        match.Hide(true, 4);
        match.Hide(false, 6);
        // Ten ticks of 50 pass 500 in any case. In the four hidden ones, 50 percent adds 25 a
        // tick, together 100, and the other action adds 300 a tick, together 1200.
        EXPECT_EQ(match.hero.mComSkill->mCooldown.GetCD(1100)->nTimePass, 500 + gained) << action;
    }
}

TEST(PassiveAddSlowArea, LeavesAurasForEnemies) {
    PassiveBench match(WhileHidden("type:6;buffs:901;range:3000;duration:400;interval:1000"));
    const auto areas = [&match] { return match.mEvents.Count(VoEventID::Obj, VoEventType::CollisionCreate); };
    // Unlike the buffs above, the first area waits for its interval: 19 ticks make 950, and the
    // twentieth reaches 1000.
    match.Hide(true, 19);
    EXPECT_EQ(areas(), 0u);
    match.Tick(4);
    EXPECT_THAT(BuffsOf(match.enemy), ElementsAre(901));
    EXPECT_THAT(BuffsOf(match.mate), IsEmpty());
    // The area lasts 400, so the enemy loses the buff with it. No other is laid in these 30 ticks,
    // but the interval runs on, and the next area comes as soon as the hero hides.
    match.Hide(false, 30);
    EXPECT_THAT(BuffsOf(match.enemy), IsEmpty());
    EXPECT_EQ(areas(), 1u);
    match.Hide(true);
    EXPECT_EQ(areas(), 2u) << "the interval has passed meanwhile";
}

TEST(PassiveSetAnim, FollowsTheConditions) {
    PassiveBench match(WhileHidden("type:7;anim:Sneak"));
    for (const bool isHidden : {true, false}) {
        match.Hide(isHidden);
        EXPECT_EQ(match.mAnimParameters[match.hero.mID].at("Sneak"), isHidden);
    }
    // Without a scene view there is nobody to tell about the animation, and the action has to get
    // by without it.
    match.mSceneView = nullptr;
    match.Hide(true);
}

TEST(PassiveDoSkill, CastsAtTheNearestEnemyOneCastAtATime) {
    PassiveBench match(
        WhileHidden("type:12;skillType:1"),
        {"Skill nID=1100 bDefaultCool=True nEnemyRota=1 mOrderList=2;3 mSkillParamList="
         "[type:2;rtype:3;range:4000;angle:40000;aiRange:0;scan:5;targetType:1][type:3;dtype:1;damage:70]"});
    match.hero.mComBase->mDirection = up;
    match.Tick(3);
    EXPECT_FALSE(IsCasting(match.hero));
    match.Hide(true, 2);
    // The conditions held for two ticks, but the enemy loses 70 only once, since a second cast
    // doesn't start while the first is running.
    match.Hide(false, 10);
    EXPECT_EQ(LostHP(match.enemy), 70);
    // The cast leaves the cooldown alone, so the player can still use the skill himself.
    EXPECT_TRUE(match.hero.mComSkill->mCooldown.IsReady(1100));
}

TEST(PassiveDogDmg, SharesHitsWithTheDogAtHeel) {
    PassiveBench match(WhileHidden("type:14;percent:30"));
    Obj& dog = match.Follower(match.hero);
    // The restart comes before the first hit, so the sharing has to be in force after it. The hero
    // never hides here: the hook works whatever the conditions are.
    match.Restart();
    match.hero.mComProp->OnDamage(101, match.enemy.mID);
    // 30 percent of 101 is 30.3. The dog takes 30 and the hero the remaining 71, so nothing is
    // lost in rounding.
    EXPECT_EQ(LostHP(dog), 30);
    EXPECT_EQ(LostHP(match.hero), 71);
    dog.GetCom<ObjComFollow_Dog>()->ChangeState(EDogStatus::Free);
    match.hero.mComProp->OnDamage(101, match.enemy.mID);
    // With the dog roaming free the hero bears the whole hit, 71 + 101.
    EXPECT_EQ(LostHP(match.hero), 172);

    dog.GetCom<ObjComFollow_Dog>()->ChangeState(EDogStatus::Default);
    match.hero.OnDelete();
    match.hero.mComProp->OnDamage(101, match.enemy.mID);
    EXPECT_EQ(LostHP(dog), 30) << "the hook ends with the hero";
}

TEST(PassiveDogDmg, SharesHugeHitsToo) {
    PassiveBench match("mAction=[type:14;percent:100]");
    const Obj& dog = match.Follower(match.hero);
    // 100'000'000 times 100 doesn't fit into 32 bits, so the share has to be worked out in a wider
    // type or it would come out wrong.
    match.hero.mComProp->OnDamage(100'000'000, 0);
    EXPECT_EQ(LostHP(match.hero), 0);
    EXPECT_EQ(dog.mComProp->Get(ObjPropID::HP), 0);
}

TEST(PassiveAddBuffToDogWhenDie, GivesTheDogBuffsWhateverTheConditions) {
    PassiveBench match("mEvent=[type:8] " + WhileHidden("type:15;buffs:901-902"));
    const Obj& dog = match.Follower(match.hero);
    match.Tick();
    // This takes all of the hero's 2000 health while he isn't hidden. The five ticks after it must
    // not give the dog the buffs again.
    match.hero.mComProp->OnDamage(2000, 0);
    match.Tick(5);
    EXPECT_THAT(BuffsOf(dog), ElementsAre(901, 902));
}

TEST(PassiveDogChangeStatus, TakesTheAimOffASkillWhileTheDogIsAway) {
    PassiveBench match("mEvent=[type:9] mAction=[type:16;skillType:1][type:16;skillType:4]",
                       {"Skill nID=1100 mSkillParamList=[type:2;rtype:6;range:4000;aiRange:0]"});
    auto& dog = *match.Follower(match.hero).GetCom<ObjComFollow_Dog>();
    // A reference, so that every check below reads the value as it is by then.
    const SkillRangeType& type = match.hero.mComProp->mSkillRangeInfo[SkillType::ActorSkill]->nRangeType;
    for (const EDogStatus status : {EDogStatus::FreeControl, EDogStatus::Default, EDogStatus::Death}) {
        dog.ChangeState(status);
        match.Tick();
        EXPECT_EQ(type, status == EDogStatus::Default ? SkillRangeType::Arrow : SkillRangeType::None);
    }
    // The last state left the aim taken away. The reset has to restore it by itself, without
    // waiting for a tick.
    match.hero.Reset();
    EXPECT_EQ(type, SkillRangeType::Arrow);
}

TEST(PassiveWalkTiers, BeginWithTheWayAndEndWithAStopOrAReset) {
    PassiveBench match(WhileHidden("type:9;length:3000-6000;speed:10-25;anim:-Sprint;buff:901-0"));
    // Sets the length walked instead of walking it, which lets a test land exactly on a border or
    // jump over a tier.
    const auto speedAfter = [&match](int32_t walked) {
        match.hero.mComMove->nMoveTotalLength = walked;
        match.Tick(2);
        return std::pair(match.Get(ObjPropID::MoveSpeed), match.Get(ObjPropID::MoveSpeedIndex));
    };
    auto& anims = match.mAnimParameters[match.hero.mID];
    EXPECT_EQ(speedAfter(2999), std::pair(5000, 0));
    EXPECT_EQ(speedAfter(3000), std::pair(5500, 1));
    // The higher tier replaces the lower: 25 percent on 5000 is 6250, while both together would
    // give 6750.
    EXPECT_EQ(speedAfter(6300), std::pair(6250, 2));
    // The fill is the percentage of the stretch that leads to a tier. The second stretch runs from
    // 3000 to 6000, so 6300 makes 3300 / 3000, or 110. With nothing walked it is -3000 / 3000, the
    // -100 further down.
    EXPECT_THAT(GaugeReports(match), ElementsAre(GaugeReport(1, 100), GaugeReport(2, 110)));
    // The second tier has 0 for its buff, which means none, and the buff of the first one stays on
    // beside it.
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre(901));
    // The first tier has no animation name, and no parameter is set for it.
    EXPECT_THAT(anims, ElementsAre(std::pair("Sprint", true)));

    EXPECT_EQ(speedAfter(0), std::pair(5000, 0));
    EXPECT_THAT(GaugeReports(match), ElementsAre(GaugeReport(1, 0), GaugeReport(2, -100)));
    EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
    EXPECT_FALSE(anims["Sprint"]);

    EXPECT_EQ(speedAfter(6000), std::pair(6250, 2));
    match.Restart();
    // The restart came in the middle of the second tier. The speed has to be exactly the base
    // again, not lowered by ending the tier a second time.
    EXPECT_EQ(speedAfter(0), std::pair(5000, 0));
    EXPECT_FALSE(anims["Sprint"]);
}

TEST(PassiveWalkTiers, ShowTheWayToTheNextFiveTimesASecond) {
    PassiveBench match("mAction=[type:9;length:3000-6000-9000;speed:10-25-30;show:True]");
    match.hero.mComMove->nMoveTotalLength = 3001;
    match.Tick();
    // One unit into a stretch of 3000 already shows as 1 and not as 0.
    EXPECT_THAT(GaugeReports(match), ElementsAre(GaugeReport(1, 100), GaugeReport(2, 1)));
    match.hero.mComMove->nMoveTotalLength = 4500;
    match.Tick(4);
    // The way has changed, but the gauge isn't sent with each tick; the fifth one brings it.
    EXPECT_THAT(GaugeReports(match), IsEmpty());
    match.Tick();
    const auto reports = GaugeReports(match);
    ASSERT_THAT(reports, ElementsAre(GaugeReport(2, 50)));
    const auto& report = reports[0];
    // The maximum is the length of the last tier, not that of the next, and the last number is how
    // many tiers there are.
    EXPECT_EQ(std::tuple(report.nMinLength, report.nMoveTotalLength, report.nMaxLength, report.nInfoLength),
              std::tuple(3000, 4500, 9000, 3));
    EXPECT_EQ(report.nOwnerID, match.hero.mID);
}

const std::string waterGauge =
    "type:11;maxWater:100;initWater:25;intervale:120;reconver:25;damagePercent:50;damageConverWaterPercent:20";

TEST(PassiveWater, ProtectsUntilItIsFull) {
    PassiveBench match(WhileHidden(waterGauge + ";beHitFXID:1"));
    match.Restart();
    const auto hit = [&match](int32_t nDamage) {
        const int32_t before = match.Get(ObjPropID::HP);
        match.hero.mComProp->OnDamage(nDamage, 0);
        return std::pair(before - match.Get(ObjPropID::HP), match.Get(ObjPropID::CurWater));
    };
    // Half of the 40 is kept off, and 20 percent of that half adds 4 to the 25 at the start.
    EXPECT_EQ(hit(40), std::pair(20, 29));
    // Half of 1 is cut to nothing, so the hero takes it all, yet the water still gains 1.
    EXPECT_EQ(hit(1), std::pair(1, 30));
    // 20 percent of 400 would add 80 to the 30, but the gauge ends at 100. Once it is full, the
    // next hit goes through whole.
    EXPECT_EQ(hit(800), std::pair(400, 100));
    EXPECT_EQ(hit(40), std::pair(40, 100));
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::ObjFX, &match.hero), 4u);
    const auto& effect = *match.mViews.Last<ObjCommandFX>(VoEventID::ObjView, VoEventType::ObjFX);
    EXPECT_EQ(std::tuple(effect.bIsCreate, effect.nResID, effect.nEResID), std::tuple(true, 61001u, 61051u));
    match.Restart();
    // The restart doesn't heal: 2000 less 20, 1, 400 and 40 is 1539. Half of 50'000'000 is worked
    // out as a product with 50, which is beyond 32 bits.
    EXPECT_EQ(hit(50'000'000), std::pair(1539, 100)) << "all that he has left";
}

TEST(PassiveWater, FillsByItselfAndSpeedsTheHeroUp) {
    PassiveBench match(WhileHidden(waterGauge + ";moveSpeed:30"));
    EXPECT_THAT(GaugeReports(match), ElementsAre(GaugeReport(1, 25)));
    match.Tick(2);
    // The 30 percent apply to a full gauge. At 25 of 100 they make 7.5, cut to 7, so 5000 becomes
    // 5350.
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 5350);
    EXPECT_THAT(GaugeReports(match), ElementsAre(GaugeReport(1, 25)));
    match.Tick();
    // The third tick passes the interval of 120 and adds 25. At 50 the bonus is 15 percent. Four
    // more intervals fill the gauge, for the whole 30.
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 5750);
    match.Tick(12);
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 6500);
    match.Restart();
    match.Tick();
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 5350);
    // With a maximum of 0 the fill can't be worked out as a share, so the bonus has to be dropped
    // without dividing by it.
    match.hero.mComProp->Set(ObjPropID::MaxWater, 0);
    match.Tick(3);
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 5000) << "a gauge that holds nothing";
}

TEST(PassiveSameDirection, BuffsThoseWhoFaceTheHerosWay) {
    PassiveBench match(WhileHidden("type:13;targetType:2;range:3000;maxCount:2;buffIDs:901-902;interval:500"));
    Obj& across = match.Hero(camp1, centre + KyVector2(0, 2000), 2);
    const Obj& third = match.Hero(camp1, centre - KyVector2(0, 3500), 2);
    // The hero faces right. Up is at a right angle to that and doesn't count. The enemy faces the
    // right way but is no mate, and the third is 3500 away, beyond the range of 3000.
    across.mComBase->mDirection = up;
    match.enemy.mComBase->mDirection = right;
    match.Hide(true);
    EXPECT_THAT(BuffsOf(match.mate), ElementsAre(901, 902));
    for (const Obj* other : std::initializer_list<const Obj*>{&match.hero, &match.enemy, &across, &third})
        EXPECT_THAT(BuffsOf(*other), IsEmpty()) << other->mID;

    // A trace of the hero's direction is enough, since {1, 999} still leans to the right.
    across.mComBase->mDirection = {1, 999};
    match.mate.mComBase->mDirection = left;
    // Who gets the buffs is settled anew only after the interval of 500. For nine ticks the mate's
    // turn and the other's change nothing, and in the tenth the buffs pass from one to the other.
    match.Tick(9);
    EXPECT_THAT(BuffsOf(across), IsEmpty());
    match.Tick();
    EXPECT_THAT(BuffsOf(across), ElementsAre(901, 902));
    EXPECT_THAT(BuffsOf(match.mate), IsEmpty());
    match.Hide(false);
    EXPECT_THAT(BuffsOf(across), IsEmpty());
    match.Hide(true);
    EXPECT_THAT(BuffsOf(across), ElementsAre(901, 902));
    // The buffs sit on other heroes, so the hero's reset has to see to it that they are taken back
    // there.
    match.hero.Reset();
    match.Tick();
    EXPECT_THAT(BuffsOf(across), IsEmpty());
}

}  // namespace
}  // namespace VoWorld
