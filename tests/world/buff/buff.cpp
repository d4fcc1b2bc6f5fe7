/*
 * Puts buffs on a hero in a small simulated match and compares what follows with tables of
 * expected results. A buff made by AddNew acts or ends during a later Tick, so the tests add, tick
 * and then look. Watch boils a run down to the times at which a buff acted and left, and Seen
 * turns the recorded view events into short strings whose order matters too. The remaining tests
 * cover which buffs are let in, pushed out, refused or handed out by match events.
 */
#include "world/buff/buff.h"

#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "base/events/view_records.h"
#include "support/match_bench.h"
#include "support/temp_folder.h"
#include "world/buff/buff_holder.h"
#include "world/hero/damage.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// When a buff acted, and when it had left, in milliseconds from its first step; 0: it is still there.
struct Times {
    std::vector<uint32_t> acts;
    uint32_t end = 0;

    // Lets EXPECT_EQ compare the acts and the end in one go.
    bool operator==(const Times&) const = default;
};
// GoogleTest finds this through the namespace of its argument, so it has to stay beside Times.
void PrintTo(const Times& times, std::ostream* out) {
    *out << testing::PrintToString(times.acts) << ", until " << times.end;
}

// The buff does one point of damage whenever it acts, so each act shows up as one HPChange view
// event of the hero. Counting those events after every tick tells how often the buff acted in that
// tick.
Times Watch(const std::string& timing) {
    MatchBench match({.rows = {"Buff nID=900 nType=5 Params=damage:1 " + timing}});
    Obj& hero = match.Hero(1, centre);
    hero.mComBuff->AddNew(900, 0);
    Times times;
    size_t seen = 0;
    // The watch stops at 500 ms, so a buff that would leave later reports an end of 0, the same as
    // one that never leaves.
    for (uint32_t now = MatchBench::tickTime; now <= 500; now += MatchBench::tickTime) {
        match.Tick();
        const size_t hits = match.mViews.Count(VoEventID::ObjView, VoEventType::HPChange, &hero);
        // Adds the current time once for every new hit, and nothing if there was none. Two acts
        // within the first 50 ms tick therefore give 50, 50.
        times.acts.insert(times.acts.end(), hits - seen, now);
        seen = hits;
        // Keeps the first moment without a buff. Without the test for 0, later ticks would
        // overwrite it and the end would read 500.
        if (times.end == 0 && hero.mComBuff->nBuffCount() == 0) times.end = now;
    }
    return times;
}

TEST(Buff, ActsAndEndsInTime) {
    // A tick lasts 50 ms and times are rounded up to it: a length of 120 ends at 150. Acts that
    // fall due within one tick are all made up for. An interval of 20 over 150 ms is due at 20 and
    // 40, at 60, 80 and 100, and at 120 and 140, which gives two, three and two acts. With a count
    // of 3 the last act is due at 60, so the buff leaves at 100 in spite of its length of 9000.
    const struct {
        const char* timing;
        Times expected;
    } cases[] = {
        {"nExeType=1 nTimeLength=300", {{50}, 50}},
        {"nExeType=3 nTimeLength=120", {{}, 150}},
        {"nExeType=3 nTimeLength=0", {{}, 0}},
        {"nExeType=2 nTimeLength=300 nExeInterval=100", {{100, 200, 300}, 300}},
        {"nExeType=2 nExeCount=2 nExeInterval=100", {{100, 200}, 200}},
        {"nExeType=2 nTimeLength=150 nExeInterval=20", {{50, 50, 100, 100, 100, 150, 150}, 150}},
        {"nExeType=2 nExeCount=3 nTimeLength=9000 nExeInterval=20", {{50, 50, 100}, 100}},
        {"nExeType=0 nExeInterval=200", {{200, 400}, 0}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Watch(c.timing), c.expected) << c.timing;
}

// What a hero's views are told of his buff: "+" comes, "-" goes.
std::vector<std::string> Seen(const MatchBench& match) {
    std::vector<std::string> seen;
    // Texts of created effects by serial number, so that a removal can be written with the same
    // pair of numbers as its creation. A removal without a creation would come out as "-fx " with
    // nothing behind it.
    std::map<uint32_t, std::string> effects;
    for (const FireInfo& event : match.mViews.mEvents) {
        const IEventContext* context = event.context.get();
        // Events that match none of these record types are left out of the list.
        if (const auto* fx = As<ObjCommandFX>(context)) {
            if (fx->bIsCreate)
                effects[fx->nSerialNumber] = std::to_string(fx->nResID) + "/" + std::to_string(fx->nEResID);
            seen.push_back((fx->bIsCreate ? "+fx " : "-fx ") + effects[fx->nSerialNumber]);
        } else if (const auto* audio = As<ObjCommandAudio>(context)) {
            seen.push_back((audio->bStop ? "-audio " : "+audio ") + std::to_string(audio->nResID));
        } else if (const auto* glow = As<SGrowEffectContext>(context)) {
            seen.emplace_back(glow->bAdd ? "+glow" : "-glow");
        } else if (const auto* name = As<SObjViewOnAddBuffContext>(context)) {
            seen.push_back((name->bEnd ? "-" : "+") + name->sBuffNameKey + " " + std::to_string(name->nTimeLength));
        }
    }
    return seen;
}

TEST(Buff, IsSeenAndHeardUntilItEnds) {
    const std::string row =
        "Buff nID=900 nType=0 nTimeLength=100 nExeInterval=1000 bGrow=r:255 bShowBuffName=True sBuffNameKey=name "
        "nStartAudio=1 nKeepAudio=2 nEndAudio=3 ";
    // Plays one buff over two ticks, which is just its length of 100 ms. The optional interference
    // comes between the ticks, while the buff is still active, so the second tick shows how such
    // an end differs from a natural one.
    const auto play = [&row](const char* timing, void (*interfere)(ObjComBuff&)) {
        // The effects stand in columns of one name.
        MatchBench match({.rows = {row + timing}});
        auto& effects = const_cast<SScpBuff&>(*Scp<SchemeBuff>().Get(900)).nFXID;
        // Pairs of nResID and nEResID. As the lists below show, the first pair comes at the start
        // and is not taken back, the second lasts as long as the buff, and the third comes at its
        // end. This has to be written before AddNew, so that the buff starts with these effects.
        effects = {11, 12, 21, 22, 31, 32, 0, 0};
        ObjComBuff& buffs = *match.Hero(1, centre).mComBuff;
        buffs.AddNew(900, 0);
        match.Tick();
        if (interfere) interfere(buffs);
        match.Tick();
        EXPECT_EQ(buffs.nBuffCount(), 0);
        return Seen(match);
    };
    // Runs out by itself: the closing sound starts before the lasting one stops. For nExeType=2
    // below, these two change places.
    EXPECT_THAT(play("nExeType=3", nullptr),
                ElementsAre("+name 100", "+glow", "+fx 11/12", "+fx 21/22", "+audio 1", "+audio 2", "-glow",
                            "-fx 21/22", "+fx 31/32", "+audio 3", "-audio 2", "-name 100"));
    EXPECT_THAT(play("nExeType=2", nullptr),
                ElementsAre("+name 100", "+glow", "+fx 11/12", "+fx 21/22", "+audio 1", "+audio 2", "-glow",
                            "-fx 21/22", "+fx 31/32", "-audio 2", "+audio 3", "-name 100"));
    // Acts and leaves in the first tick, so the lasting effect and sound and the closing sound are
    // left out, and the name is shown with a length of 0 instead of the row's 100.
    EXPECT_THAT(play("nExeType=1", nullptr),
                ElementsAre("+name 0", "+glow", "+fx 11/12", "+audio 1", "-glow", "+fx 31/32", "-name 0"));
    // A buff marked invalid still takes back what it was showing, but has no closing effect or
    // sound.
    EXPECT_THAT(play("nExeType=3", [](ObjComBuff& buffs) { buffs.m_BuffList[0]->bInvalid = true; }),
                ElementsAre("+name 100", "+glow", "+fx 11/12", "+fx 21/22", "+audio 1", "+audio 2", "-glow",
                            "-fx 21/22", "-audio 2", "-name 100"));
    // Reset also skips the closing effect and sound, and takes the rest back in another order: the
    // name goes first and the glow last.
    EXPECT_THAT(play("nExeType=3", [](ObjComBuff& buffs) { buffs.Reset(); }),
                ElementsAre("+name 100", "+glow", "+fx 11/12", "+fx 21/22", "+audio 1", "+audio 2", "-name 100",
                            "-audio 2", "-fx 21/22", "-glow"));
}

TEST(Buff, AStealthyHeroShowsNoNewEffects) {
    MatchBench match({.rows = {"Buff nID=900 nType=0 nExeType=3 nTimeLength=100"}, .nLocalID = 2});
    const_cast<SScpBuff&>(*Scp<SchemeBuff>().Get(900)).nFXID = {0, 0, 21, 22, 31, 32, 0, 0};
    for (const uint32_t camp : {1, 2}) {
        Obj& hero = match.Hero(camp, centre);
        hero.mComBuff->AddNew(900, 0);
        match.Tick();
        // The flag is set after the lasting effect has appeared and before the buff ends. The
        // removal must still be shown, or the effect would stay on the screen; just the closing
        // effect 31/32 depends on whose hero it is.
        hero.mComProp->AddFlag(ObjFlagID::Stealth);
        match.Tick();
    }
    EXPECT_THAT(Seen(match), ElementsAre("+fx 21/22", "-fx 21/22", "+fx 21/22", "-fx 21/22", "+fx 31/32"))
        << "the second one is the player's own";
}

TEST(Buff, GroupsDecideWhoStays) {
    // Each pair names a group and what the newcomer 910 does about buffs of that group: with 0
    // both stay, with 1 the present ones leave, with 2 the newcomer is not taken. One shared group
    // is enough, as for 901 with 5 and 7. The pairs add up, so [5;1][6;2] drops 901 even though
    // 910 itself is turned away by 902.
    const struct {
        const char* relations;
        std::vector<uint32_t> after;
    } cases[] = {
        {"", {901, 902, 903, 910}}, {"[5;0]", {901, 902, 903, 910}}, {"[5;1]", {902, 903, 910}},
        {"[7;1][6;1]", {903, 910}}, {"[6;2]", {901, 902, 903}},      {"[5;1][6;2]", {902, 903}},
        {"[5;1][7;2]", {902, 903}},
    };
    for (const auto& c : cases) {
        MatchBench match(
            {.rows = {"Buff nID=901 nType=0 nExeType=3 GroupIDs=5;7", "Buff nID=902 nType=0 nExeType=3 GroupIDs=6",
                      "Buff nID=903 nType=0 nExeType=3",
                      std::string("Buff nID=910 nType=0 nExeType=3 GroupIDs=5;6 GroupConfig=") + c.relations}});
        const Obj& hero = match.Hero(1, centre);
        // 910 must come last, because its relations are tested against buffs that are already
        // there.
        for (const uint32_t id : {901, 902, 903, 910})
            hero.mComBuff->AddNew(id, 0);
        match.Tick();
        EXPECT_EQ(BuffsOf(hero), c.after) << c.relations;
    }
}

TEST(Buff, ABadRowMakesNone) {
    LogCapture log;
    MatchBench match({.rows = {"Buff nID=901 nType=4 nExeType=1", "Buff nID=902 nType=5 nExeType=1",
                               "Buff nID=903 nType=5 nExeType=1 Params=damage:much",
                               "Buff nID=905 nType=0 nExeType=2 nTimeLength=100"}});
    const Obj& hero = match.Hero(1, centre);
    const uint32_t before = match.m_SerialNumber;
    for (const uint32_t id : {900, 901, 902, 903, 905})
        EXPECT_FALSE(hero.mComBuff->AddNew(id, 0)) << id;
    // A failed attempt uses up a serial number too, so the numbers of existing buffs may have
    // gaps.
    EXPECT_EQ(match.m_SerialNumber, before + 5);
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("Buff::NewBuffWithID scheme == null, id=900"));
    for (const char* id : {"901", "902", "903"})
        EXPECT_THAT(text, HasSubstr(std::string("Buff::NewBuffWithID  GetBuffInit init = null, id=") + id));
    // 905 gets past the parameters and fails at its timing, since repeated execution needs an
    // interval above 0 and the row gives none.
    EXPECT_THAT(text, HasSubstr("BuffExecuteTimes::SetParam m_nExeInterval <= 0, m_nExeInterval=0"));
}

TEST(Buff, ARowWithSenselessValuesIsRefused) {
    for (const std::string cells : {
             "nType=9 Params=type:5;dtype:0;rtime:1",
             "nType=9 Params=type:1;dtype:5;rtime:1",
             "nType=19 Params=speed:0;damage:1;damagemax:2;energy:0",
             "nType=28 Params=damage:1;buffs:5--6",
         }) {
        // Asks for the parameters directly, without a hero, so a refusal can come from nothing but
        // the row.
        MatchBench match({.rows = {"Buff nID=901 nExeType=3 " + cells}});
        EXPECT_FALSE(Buff::GetBuffInit(match, 901)) << cells;
    }
}

TEST(BuffHolder, TakesOnlySoManyAndSaysSoOnce) {
    LogCapture log;
    // Buff 901 brings two more of itself, which do the same in turn, so the number would grow
    // without end if the holder did not stop it.
    MatchBench match(
        {.rows = {"Buff nID=901 nType=10 Params=buff:901-901", "Buff nID=902 nType=5 nExeType=1 Params=damage:50"}});
    Obj& hero = match.Hero(1, centre);
    // Buffs of this type leave once their owner has no ball. The flag alone makes him count as a
    // holder.
    hero.mComProp->AddFlag(ObjFlagID::HaveBall);
    hero.mComBuff->AddNew(901, 0);
    match.Tick(12);
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 256);
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("takes no more"));
    // The first and the last place of the message are the same, so it was logged once although
    // many buffs were turned away.
    EXPECT_EQ(text.find("takes no more"), text.rfind("takes no more"));

    EXPECT_TRUE(hero.mComBuff->AddNew(902, 0));
    for (int hit = 0; hit < 1000; ++hit)
        BuffSkillDamage::Hit(hero, {.nDamage = 1});
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 256 + 1 + 32) << "other kinds still find room, but not without end";
    match.Tick();
    // The single buff takes 50 and the 32 accepted hits take 1 each; the other 968 hits are lost.
    EXPECT_EQ(LostHP(hero), 50 + 32);
}

TEST(BuffHolder, GivesWhatPlayRevivalsAndDeedsBring) {
    MatchBench match({.rows = {"Buff nID=901 nType=0 nExeType=3", "Buff nID=902 nType=0 nExeType=3",
                               "Role nID=1 nBornBuffID=901;999;902"}});
    match.Client().aGrabBallBuffs = {902};
    match.Client().statisticsBuffs[EStatisticsType::GrabBall] = {901, 902};
    const Obj& hero = match.Hero(1, centre);
    // Reset clears what earlier events brought, while the buffs of the event just fired outlast it
    // and are there after the tick. So each check sees the work of one event.
    const auto given = [&] {
        hero.mComBuff->Reset();
        match.Tick();
        return BuffsOf(hero);
    };
    match.mEventEngine->FireExecute(VoEventID::Combat, VoEventType::CombatPlaying);
    EXPECT_THAT(given(), ElementsAre(901)) << "an unknown one keeps off those after it";
    match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::ObjRevive, hero.mID);
    EXPECT_THAT(given(), ElementsAre(901));
    match.mEventEngine->FireExecute(VoEventID::Combat, VoEventType::StatisticsEvent, hero.mID,
                                    SStatisticsEventArgsContext{.mType = EStatisticsType::GrabBall});
    // The list for grabbing the ball comes first, then the one for the statistics event. 902
    // stands in both and is given twice.
    EXPECT_THAT(given(), ElementsAre(902, 901, 902));
    // The revival of somebody else brings this hero nothing.
    match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::ObjRevive, hero.mID + 1);
    EXPECT_THAT(given(), IsEmpty());
}

TEST(BuffHolder, ABuffRemovedByNumberLeavesWithItsNextStep) {
    MatchBench match({.rows = {"Buff nID=901 nType=0 nExeType=3 nFlag=7"}});
    ObjComBuff& buffs = *match.Hero(1, centre).mComBuff;
    const uint32_t number = buffs.AddNew(901, 0)->mSerialNumber;
    EXPECT_TRUE(buffs.CheckHaveFlag(7));
    EXPECT_EQ(buffs.RemoveBuff(number + 1), nullptr);
    EXPECT_TRUE(buffs.RemoveBuff(number));
    // Removal by number takes effect in the next tick. Until then the buff still counts, flag
    // included, so code that removes a buff can't expect its flag to be gone at once.
    EXPECT_TRUE(buffs.CheckHaveFlag(7));
    match.Tick();
    EXPECT_FALSE(buffs.CheckHaveFlag(7));
}

}  // namespace
}  // namespace VoWorld
