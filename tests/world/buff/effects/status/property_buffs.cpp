/*
 * Follows single properties of a hero while buffs change them, from the moment a buff is given
 * until it has gone. One table lists the value after each tick, so it fixes both the size and the
 * timing of a change and whether it is taken back. The other tests end a sprint in each of its
 * phases and check that changes of HP are never undone, even where the row asks for a reset.
 */
#include "world/buff/effects/status/property_buffs.h"

#include <gmock/gmock.h>

#include "base/events/object_records.h"
#include "support/buffed_hero.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

TEST(PropertyBuffs, ChangeAPropertyTickByTick) {
    using enum ObjPropID;
    // The first value is read after Give, the others after one tick each. Types 12 and 43 make
    // their change at the start and again at each execution: 10 percent of 5000 is 500, so the
    // single execution ends at 6000, and a count of 2 costs three times 50 HP. The sprint runs two
    // ticks at 6500, one at 5000 between its phases, and three at 4000.
    const struct {
        const char* row;
        ObjPropID nID;
        std::vector<int32_t> values;
    } cases[] = {
        {"nType=2 nExeType=3 nTimeLength=150 Params=speed:-30", MoveSpeed, {3500, 3500, 5000}},
        {"nType=3 Params=timeinc:100;speedinc:30;timedisc:150;speeddisc:-20",
         MoveSpeed,
         {6500, 6500, 5000, 4000, 4000, 4000, 5000}},
        {"nType=12 nExeType=2 nExeInterval=100 nTimeLength=250 Params=prop:4;percent:10;reset:True",
         MoveSpeed,
         {5500, 6000, 6000, 6500, 5000}},
        {"nType=12 nExeType=1 Params=prop:4;percent:10", MoveSpeed, {6000}},
        {"nType=43 nExeType=2 nExeInterval=100 nTimeLength=150 Params=propID:10;value:7;reset:True",
         ShootForce,
         {7, 14, 0}},
        {"nType=43 nExeType=3 nTimeLength=100 Params=propID:10;value:7;reset:False", ShootForce, {7, 7}},
        {"nType=43 nExeType=3 nTimeLength=100 Params=propID:56;value:7;reset:True", MaxWater, {7, 0}},
        {"nType=43 nExeType=2 nExeInterval=100 nExeCount=2 Params=propID:12;value:-50;reset:True",
         HP,
         {950, 900, 900, 850}},
        {"nType=34 nExeType=3 nTimeLength=100 Params=speed:2000;force:100", ShootSpeed, {15000, 13000}},
        {"nType=34 nExeType=3 nTimeLength=100 Params=speed:2000;force:100", ShootForce, {100, 0}},
    };
    for (const auto& c : cases) {
        BuffedHero match({"Role nID=1 nShootSpeed=13000", std::string("Buff nID=900 ") + c.row});
        match.Give(900);
        std::vector<int32_t> values{match.Get(c.nID)};
        // The limit of 20 values keeps a buff that doesn't end from holding the loop forever.
        while (match.hero.mComBuff->nBuffCount() > 0 && values.size() < 20) {
            match.Tick();
            values.push_back(match.Get(c.nID));
        }
        EXPECT_EQ(values, c.values) << c.row;
    }
}

TEST(PropertyBuffs, ASprintThatIsEndedEarlyTakesBackOnlyItsPhase) {
    // The six rounds match the six values that the table above lists before the sprint is over.
    // With one tick more the buff would be gone and at(0) would throw.
    for (int ticks = 0; ticks < 6; ++ticks) {
        BuffedHero match({"Buff nID=900 nType=3 Params=timeinc:100;speedinc:30;timedisc:150;speeddisc:-20"});
        match.Give(900);
        match.Tick(ticks);
        match.hero.mComBuff->m_BuffList.at(0)->bInvalid = true;
        match.Tick();
        EXPECT_EQ(match.Get(ObjPropID::MoveSpeed), 5000) << ticks;
    }
}

TEST(PropertyBuffs, HealAndHurtForGood) {
    BuffedHero match({"Buff nID=901 nType=12 nExeType=3 nTimeLength=50 Params=prop:12;percent:15;reset:True",
                      "Buff nID=902 nType=12 nExeType=1 Params=prop:12;percent:-15",
                      "Buff nID=903 nType=43 nExeType=3 nTimeLength=50 Params=propID:12;value:30;reset:True",
                      "Buff nID=904 nType=43 nExeType=3 nTimeLength=50 Params=propID:12;value:-500;reset:True"});
    // The damage comes first, as a hero with full HP has no room for the cures below.
    match.Give(904);
    EXPECT_EQ(match.Get(ObjPropID::HP), 500);
    EXPECT_EQ(match.Shown<SObjHPChangeContext>(VoEventType::HPChange)->nSrcID, 0u);

    match.hero.mComProp->Add(ObjPropID::BeCurePercent, -50);
    match.hero.mComBuff->AddNew(901, 77);
    match.Tick();
    EXPECT_EQ(match.Get(ObjPropID::HP), 570) << "half of 15 percent is cut to 7";
    match.Give(902);
    match.Give(903);
    // 570 and the 30 of 903 make 600. So the -15 percent of 902 takes nothing, and a plain value
    // isn't cut by BeCurePercent.
    EXPECT_EQ(match.Get(ObjPropID::HP), 600);

    const auto cures = match.mEvents.Find(VoEventID::Obj, VoEventType::ObjCure);
    // Only the cure by percent is reported, with the creator that AddNew was given.
    ASSERT_EQ(cures.size(), 1u);
    const auto* cure = As<SBuffCureContext>(cures[0]->context.get());
    EXPECT_THAT((std::array{cure->nCreatorID, cure->nBeCureID}), ElementsAre(77, match.hero.mID));
}

}  // namespace
}  // namespace VoWorld
