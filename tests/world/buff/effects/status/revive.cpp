/*
 * Checks the buff that slows a hero who is down, refills his HP step by step and brings him back
 * when they are full or its executions are used up. The fixture puts him down before a test gives
 * the buff. Progress and Bar then read what the views were last told, and IsRevived looks at the
 * recorded events. Ending the buff from outside must close the views without reviving him.
 */
#include "world/buff/effects/status/revive.h"

#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/buffed_hero.h"
#include "world/hero/statistics.h"

namespace VoWorld {
namespace {

// The hero is down with 100 of 1000 HP. Each 100 ms give him 10 percent.
struct ReviveBuff : testing::Test {
    ReviveBuff() {
        match.hero.mComProp->Add(ObjPropID::HP, -900);
        match.hero.mComProp->AddFlag(ObjFlagID::Weak);
        match.hero.mComProp->AddFlag(ObjFlagID::SkillForbidden);
    }
    const SReviveContext& Progress() const { return *match.Shown<SReviveContext>(VoEventType::RoleRevive); }
    const SObjViewOnAddBuffContext& Bar() const {
        return *match.Shown<SObjViewOnAddBuffContext>(VoEventType::OnAddBuff);
    }
    // Besides answering, each call checks that the views were told of a revival exactly when the
    // event was fired.
    bool IsRevived() const {
        const bool isRevived = match.mEvents.Count(VoEventID::Obj, VoEventType::ObjRevive, &match.hero) == 1;
        EXPECT_EQ(match.Shown<SRoleReviveDoneContext>(VoEventType::RoleReviveDone) != nullptr, isRevived);
        return isRevived;
    }

    // Has to stand before match, whose initializer uses it, as members are initialized in the
    // order of their declaration.
    const std::string row =
        " nType=6 nExeType=2 nExeInterval=100 nEndAudio=36 sBuffNameKey=down "
        "Params=HPRecover:10;SpeedDiscrease:-40;RescueKey:helped";
    BuffedHero match{
        {"Role nID=1 nRescueRange=1500 nRescuePercent=100", "Buff nID=900" + row, "Buff nID=901 nExeCount=2" + row}};
};

TEST_F(ReviveBuff, BringsAHeroBackWhenHisHPAreFull) {
    match.Give(900);
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 3000);
    EXPECT_TRUE(Progress().bEnter);
    // The wanted time is what the missing HP take at 100 per 100 ms, plus one interval: 900
    // missing give 1000, and 800 missing give 900 below. fTime is the missing share in percent.
    EXPECT_EQ(Progress().nWantTime, 1000);
    match.Tick(2);
    EXPECT_EQ(Progress().fTime, 80);
    EXPECT_EQ(Progress().nWantTime, 900);
    EXPECT_TRUE(Bar().bUsePercent && Bar().nTimeLength == 80 && Bar().sBuffNameKey == "down");

    match.Tick(15);
    EXPECT_EQ(LostHP(match.hero), 0);
    // Nine gains of 100 have filled his HP, but he isn't back in the same tick.
    EXPECT_FALSE(IsRevived());
    match.hero.mComProp->OnHPRecover(1);
    match.Tick();
    EXPECT_TRUE(IsRevived());
    EXPECT_EQ(match.Count(ObjFlagID::Weak) + match.Count(ObjFlagID::SkillForbidden), 0);
    EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 5000);
    EXPECT_TRUE(Bar().bEnd);
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::ObjAudio), 1u);
}

TEST_F(ReviveBuff, IsQuickerWithLivingMatesInRange) {
    // With a rescue range of 1500 a mate at 2500 still helps and one at 2501 doesn't. The weak
    // mate and the enemy don't count either.
    const Obj& helper = match.Hero(camp1, centre + KyVector2(2500, 0));
    match.Hero(camp1, centre - KyVector2(2501, 0));
    match.Hero(camp1, centre + KyVector2(0, 2000)).mComProp->AddFlag(ObjFlagID::Weak);
    match.Hero(camp2, centre - KyVector2(0, 2000));
    match.Give(900);
    for (const int32_t x : {2500, 4000, 2500}) {
        helper.mComBase->mPosition = centre + KyVector2(x, 0);
        match.Tick(2);
        EXPECT_EQ(Bar().sBuffNameKey, x == 2500 ? "helped" : "down");
    }
    // The helper doubles the gain in the first and third rounds, so 100 grows by 200, 100 and 200
    // to 600. He is credited with one rescue although he came into range twice.
    EXPECT_EQ(match.Get(ObjPropID::HP), 600);
    EXPECT_EQ(Progress().nWantTime, 500);
    EXPECT_EQ(helper.GetCom<ObjComStatistics>()->GetValue(EStatisticsType::Rescue), 1);
}

TEST_F(ReviveBuff, RevivesWhenItsTimeIsUpAndShowsNoDamage) {
    match.Give(901);
    match.Tick(2);
    match.hero.mComProp->OnDamage(50, 0);
    match.mEventEngine->Update();
    // 150 of 1000 HP are left, which would be 85 percent missing, but the bar keeps its 80.
    EXPECT_EQ(Progress().fTime, 80);
    match.Tick();
    EXPECT_TRUE(IsRevived());
    EXPECT_EQ(match.Get(ObjPropID::HP), 250);
}

TEST_F(ReviveBuff, RevivesNobodyWhenItIsReleased) {
    match.Give(900);
    match.hero.mComBuff->Reset();
    EXPECT_FALSE(IsRevived());
    EXPECT_EQ(match.Count(ObjFlagID::Weak), 1);
    EXPECT_FALSE(Progress().bStart);
    EXPECT_TRUE(Bar().bEnd);
}

}  // namespace
}  // namespace VoWorld
