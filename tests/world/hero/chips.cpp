// What chips and levels change about a hero.

#include "world/hero/chips.h"

#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "base/events/object_records.h"
#include "scheme/lobby/items.h"
#include "support/match_bench.h"
#include "support/temp_folder.h"
#include "world/hero/growth.h"
#include "world/object/movement.h"

namespace VoWorld {
namespace {

using testing::HasSubstr;

// Chip 900 has the changes, and Bruno's skin wears it.
std::vector<std::string> Wearing(const std::vector<std::string>& changes) {
    std::vector<std::string> rows{"HeroSkin nID=100 nChipIDs=900", "Role nID=1 nHP=1000 nSpeed=5000 nKeepBallBuffID=0"};
    // Two rows are there before the first change, so the changes get the IDs 9002, 9003 and so on,
    // and no two share one.
    for (const std::string& change : changes)
        rows.push_back("ChipProp nID=" + std::to_string(9000 + rows.size()) + " nChipID=900 " + change);
    return rows;
}

TEST(Chips, KeepTheShareOfTheHP) {
    // The first change is a plain 200, the second 500 thousandths of the base: 1000 + 200 + 500 =
    // 1700. Were the share taken after the plain amount, it would be 1800.
    MatchBench match({.rows = Wearing({"nObjPropID=2 nChipValue=200", "nObjPropID=2 nChipValue=500 bPercent=True"})});
    Obj& hero = match.Hero(1, {});
    const ObjComProp& prop = *hero.mComProp;
    EXPECT_EQ(prop.Get(ObjPropID::MaxHP), 1000) << "from the first reset on";
    hero.Reset();
    EXPECT_EQ(prop.Get(ObjPropID::MaxHP), 1700);
    EXPECT_EQ(prop.Get(ObjPropID::HP), 1700);
    hero.Reset();
    EXPECT_EQ(prop.Get(ObjPropID::MaxHP), 1700) << "once, however often";

    MatchBench other({.rows = Wearing({"nObjPropID=2 nChipValue=200"})});
    Obj& hurt = other.Hero(1, {});
    // Leaves 370 of 1000 HP. The reset raises the maximum to 1200 and keeps the share, 1200 * 0.37
    // = 444.
    hurt.mComProp->Add(ObjPropID::HP, -630);
    hurt.Reset();
    EXPECT_EQ(hurt.mComProp->Get(ObjPropID::HP), 444) << "37 percent of 1200";
}

TEST(Chips, MayAskForTheBall) {
    MatchBench match({.rows = Wearing({"nObjPropID=4 bPercent=True nChipValue=100", "nObjPropID=5 nChipValue=300"})});
    Obj& hero = match.Hero(1, {});
    hero.Reset();
    const auto speed = [&] {
        match.Tick();
        return hero.mComProp->Get(ObjPropID::MoveSpeed);
    };
    // Without the ball, property 5 adds a plain 300 to 5000. With it, property 4 adds 100
    // thousandths instead, which is 500.
    EXPECT_EQ(speed(), 5300);
    hero.mComProp->SetHaveBallFlag(true);
    EXPECT_EQ(speed(), 5500);
    EXPECT_EQ(speed(), 5500);
    hero.mComProp->AddFlag(ObjFlagID::Weak);
    hero.mComProp->SetHaveBallFlag(false);
    EXPECT_EQ(speed(), 5500) << "while he lies";
    hero.mComProp->DelFlag(ObjFlagID::Weak);
    EXPECT_EQ(speed(), 5300);
    // The reset comes while the bonus for the ball is due, and afterwards the one without the ball
    // counts.
    hero.mComProp->SetHaveBallFlag(true);
    hero.Reset();
    EXPECT_EQ(speed(), 5300);
}

TEST(Chips, MakeHimRunFasterAfterADeathToo) {
    MatchBench match({.rows = Wearing({"nObjPropID=1 nChipValue=300"})});
    Obj& hero = match.Hero(1, centre);
    hero.Reset();
    const auto walked = [&] {
        hero.mComBase->mPosition = centre;
        hero.mComMove->Move(right, 1000);
        return hero.mComBase->mPosition.x - centre.x;
    };
    EXPECT_EQ(walked(), 5300);
    hero.mComProp->OnDamage(1000000, 0);
    match.Tick(2);
    ASSERT_TRUE(match.TickUntil([&] { return hero.mComProp->IsAlive(); }));
    EXPECT_EQ(walked(), 5300);
}

TEST(Chips, FromThePitchLastUntilDeath) {
    MatchBench match({.rows = {"ChipProp nID=9001 nChipID=901 nObjPropID=3 nChipValue=10"}});
    // Limits how often the same chip counts: of three additions of 10 only two take effect, 20 in
    // all.
    match.Client().nMaxCombatGrowLevel = 2;
    Obj& hero = match.Hero(1, {});
    const int32_t before = hero.mComProp->Get(ObjPropID::MaxEnergy);
    const auto gained = [&] { return hero.mComProp->Get(ObjPropID::MaxEnergy) - before; };
    for (int i = 0; i < 3; ++i)
        hero.mSceneEpigraph->AddChip(901);
    EXPECT_EQ(gained(), 20) << "no more than so many";
    hero.Reset();
    EXPECT_EQ(gained(), 20);
    // The death takes the collected chips away, and the reset then has none to apply. The next
    // addition gives 10 again, so the count towards the limit has started over.
    hero.mComProp->OnDamage(1000000, 0);
    match.Tick(5);
    hero.Reset();
    EXPECT_EQ(gained(), 0);
    hero.mSceneEpigraph->AddChip(901);
    EXPECT_EQ(gained(), 10);
}

TEST(Chips, FromThePitchDontChangeTheSpeedByTheBall) {
    MatchBench match({.rows = {"ChipProp nID=9001 nChipID=901 nObjPropID=5 nChipValue=300"}});
    Obj& hero = match.Hero(1, centre);
    const int32_t before = hero.mComProp->Get(ObjPropID::MoveSpeed);
    hero.mSceneEpigraph->AddChip(901);
    match.Tick(2);
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::MoveSpeed), before);
}

TEST(Chips, OfAnUnknownKindDoNothing) {
    // The row that works comes last, so the two kinds without an effect must not keep those after
    // them from being applied.
    MatchBench match({.rows = Wearing({"nObjPropID=26 nChipValue=1", "nObjPropID=0", "nObjPropID=3 nChipValue=7"})});
    Obj& hero = match.Hero(1, {});
    const int32_t before = hero.mComProp->Get(ObjPropID::MaxEnergy);
    hero.Reset();
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::MaxEnergy), before + 7);
}

TEST(Chips, OfTheGameAllChangeWhoWearsThem) {
    MatchBench match;
    Obj& wearer = match.Hero(1, {});
    Obj& other = match.Hero(1, {});
    const auto properties = [](const Obj& hero) {
        std::string all;
        for (int id = 0; id < static_cast<int>(ObjPropID::Max); ++id)
            all += hero.mComProp->GetPropDesc(static_cast<ObjPropID>(id));
        return all;
    };
    for (const SScpItem* chip : Scp<SchemeItem>().GetItemsWithType(ItemType::Chip)) {
        wearer.mSceneEpigraph->AddChip(chip->nID);
        bool isChanged = false;
        // Some properties count only with the ball and others only without it, so a chip passes if
        // it makes a difference in either state.
        for (const bool hasBall : {false, true}) {
            for (Obj* hero : {&wearer, &other}) {
                // The flag is set after the reset, because a reset ends the effect of having the
                // ball.
                hero->Reset();
                hero->mComProp->SetHaveBallFlag(hasBall);
            }
            match.Tick();
            isChanged |= properties(wearer) != properties(other);
        }
        EXPECT_TRUE(isChanged) << chip->szName;
        // A reported death clears the chips from the pitch, so that the next chip is compared on
        // its own.
        wearer.mSceneEpigraph->OnEventExecute(VoEventID::Obj, VoEventType::ObjDeath, wearer.mID, nullptr);
    }
}

class Growth : public testing::Test {
protected:
    Growth() {
        settings->MaxLevel = 3;
        settings->Interval = 1000;
        settings->UpgradeExp = {0, 100, 150};
        // The bonuses 1, 10 and 100 let the sum tell which levels were counted: 1 at level 1, 111
        // at level 3.
        for (const int32_t value : {1, 10, 100})
            settings->PropList.push_back({{{ObjChipProp::MaxEnergy, value, false}}});
    }
    // The settings hang on a static member, which would carry over into the next test.
    ~Growth() override { CombatPropGrow::Instance = nullptr; }

    void Start() {
        // The hero is created with the settings in place, while the one measured for "before" was
        // created without them, so even the bonus of level 1 shows in Gained.
        CombatPropGrow::Instance = settings;
        hero = &match.Hero(1, {});
    }
    // Updates the event engine instead of ticking the match, so that no play time passes and earns
    // experience of its own.
    void Gain(int32_t nExp) {
        settings->AddExpByPickupItem = nExp;
        SObjPickUpScenePropContext pickUp;
        pickUp.nID = hero->mID;
        match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::ObjPickUpSceneProp, 0, pickUp);
        match.mEventEngine->Update();
    }
    int32_t Level() const { return match.mMatchPlayers.Get(hero->mID)->nRoleLevel; }
    int32_t Gained() const { return hero->mComProp->Get(ObjPropID::MaxEnergy) - before; }

    std::shared_ptr<CombatPropGrow> settings = std::make_shared<CombatPropGrow>();
    MatchBench match;
    const int32_t before = match.Hero(1, {}).mComProp->Get(ObjPropID::MaxEnergy);
    Obj* hero = nullptr;
};

TEST_F(Growth, GoesLevelByLevel) {
    Start();
    EXPECT_EQ(Level(), 1);
    // Exactly 100 isn't enough for level 2; the 101st point brings it.
    Gain(100);
    EXPECT_EQ(Level(), 1);
    Gain(1);
    EXPECT_EQ(Level(), 2);
    Gain(1000);
    EXPECT_EQ(Level(), 3);
    EXPECT_EQ(Gained(), 111);
    EXPECT_EQ(match.mViews.Count(VoEventID::SceneView, VoEventType::RoleLevelUp, hero), 2u);
    hero->mComProp->OnDamage(1000000, 0);
    match.Tick(2);
    EXPECT_EQ(Gained(), 111) << "he keeps his levels when he dies";
}

TEST_F(Growth, ComesWithTimeAndDeeds) {
    settings->AddExp = 40;
    settings->AddExpByKill = 21;
    Start();
    // Time and the kill must both count: two payments of 40 make 80, and the kill's 21 bring 101,
    // just over the 100 that are needed.
    match.Tick(40);
    EXPECT_EQ(Level(), 1);
    const SStatisticsEventArgsContext kill{.mType = EStatisticsType::KillNum};
    match.mEventEngine->FireExecute(VoEventID::Combat, VoEventType::StatisticsEvent, hero->mID, kill);
    match.Tick(5);
    EXPECT_EQ(Level(), 2);
}

TEST_F(Growth, EndsWithTheSettings) {
    // MaxLevel stays 3, but with two entries of experience level 2 is the last to be reached, and
    // with one entry of properties only level 1 gives a bonus.
    settings->UpgradeExp.pop_back();
    settings->PropList.resize(1);
    LogCapture log;
    Start();
    EXPECT_THAT(log.Text(), HasSubstr("战斗成长数值配置有问题，最高等级:3和每级需要的经验:2配置异常"));
    EXPECT_THAT(log.Text(), HasSubstr("战斗成长数值配置有问题，最高等级:3和每级属性:1配置异常"));
    Gain(1000);
    EXPECT_EQ(Level(), 2);
    EXPECT_EQ(Gained(), 1);
}

}  // namespace
}  // namespace VoWorld
