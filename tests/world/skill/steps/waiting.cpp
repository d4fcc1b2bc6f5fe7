/*
 * Checks how steps hold a cast up and let it go: steps without settings, the channel of step 1
 * that waits for a time, and the loop of step 17 that waits for a handler or the button. Play and
 * End return the ticks that passed, at 50 ms each, and several tests tell from that number how far
 * the cast came. For loops the calls of the handler are noted as well, and their order is compared
 * as text.
 */
#include <gmock/gmock.h>

#include "support/cast_bench.h"
#include "support/temp_folder.h"
#include "world/skill/service.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(SkillSteps, EndTheCastWithoutTheirSettings) {
    for (const int step : {1, 2, 3, 4, 5, 6, 10, 17, 19, 24, 28, 32, 33, 38, 44, 46, 57, 58, 60, 61}) {
        // The step after it shows whether the cast went on.
        const bool isSlowMotion = step == 38;
        // The second step alone gets its block. One tick means that the cast ended with the first
        // step, two that it went on. 38 can't follow itself, as its block would then serve the
        // step that is to have none.
        CastBench match(std::to_string(step) + (isSlowMotion ? ";24" : ";38"),
                        isSlowMotion ? "[type:24]" : "[type:38]");
        ASSERT_TRUE(Skill::GetCom(static_cast<SkillComType>(step))) << step;
        LogCapture log;
        const bool needsNone = step == 24 || step == 60;
        const bool isDamageOrBuff = step == 3 || step == 4;
        // Steps 24 and 60 need no settings. Steps 3 and 4 let the cast go on as well, but they do
        // log the missing block.
        EXPECT_EQ(match.Play(), needsNone || isDamageOrBuff ? 2 : 1) << step;
        EXPECT_EQ(log.Text().find("skill 1100 has no block") == std::string::npos, needsNone) << step;
    }
}

TEST(ChannelStep, WaitsForItsTime) {
    // A part of a tick costs a whole one: 500 / 50 = 10, while 501 needs an 11th. Even a time of 0
    // takes one tick.
    for (const auto& [time, ticks] : {std::pair{"0", 1}, {"500", 10}, {"501", 11}})
        EXPECT_EQ(CastBench("1", std::string("[type:1;time:") + time + "]").Play(), ticks) << time;
    EXPECT_EQ(CastBench("1;17", "[type:1;time:100;StopView:True][type:17]").Play(), 3) << "the loop ends at once";
}

TEST(ChannelStep, AnUltimateThatIsBrokenOffCostsNothing) {
    for (const bool isBroken : {false, true}) {
        CastBench match("24", "",
                        {"Skill nID=1200 nCoolTime=0 mOrderList=1 mSkillParamList=[type:1;time:500;UnBreak:True]",
                         "Buff nID=900 nType=1 nExeType=3 nTimeLength=1000 Params=view:1"});
        ObjComProp& prop = *match.hero.mComProp;
        prop.Add(ObjPropID::Energy, prop.Get(ObjPropID::MaxEnergy));
        match.Cast(match.hero, SkillType::Ultimate);
        match.Tick(3);
        EXPECT_FALSE(prop.IsEnergyFull());
        EXPECT_FALSE(match.hero.mComBuff->AddNew(900, 0)) << "no stun breaks it";
        // The channel of 500 has had three of its ten ticks. The flag breaks it off and the energy
        // comes back; left alone it runs out and the energy stays spent.
        if (isBroken) prop.AddFlag(ObjFlagID::UltimateForbidden);
        match.End();
        EXPECT_EQ(prop.IsEnergyFull(), isBroken);
        EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::SkillChannelDone), isBroken ? 2 : 1);
        EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
    }
}

// Notes the calls that it gets, and is done at its third OnLoop.
struct NotingLoopHandler : ISkillLoopHandler {
    void OnLoopStart(ObjComSkill&, const SkillInput&) override { calls += "start "; }
    SkillComResult OnLoop(ObjComSkill&, const SkillInput&) override {
        calls += "loop ";
        return ++count < 3 ? SkillComResult::Wait : result;
    }
    void OnLoopEnd(ObjComSkill&, const SkillInput&) override { calls += "end "; }
    void OnLoopStop(ObjComSkill&) override { calls += "stop"; }
    void OnLoopInterrupt(ObjComSkill&) override { calls += "interrupt "; }

    SkillComResult result = SkillComResult::OK;
    std::string calls;
    int count = 0;
};

TEST(LoopStep, DrivesTheHandlerOfAnEarlierStep) {
    enum Way { Done, Failed, Raised, Interrupted };
    // No start is noted, as the handler is there before step 17 runs and the step goes straight to
    // OnLoop. OnLoopEnd comes when the loop is done or raised, not after an error or an
    // interruption; OnLoopStop comes last in all four.
    for (const auto& [way, calls] : {std::pair{Done, "loop loop loop end stop"},
                                     {Failed, "loop loop loop stop"},
                                     {Raised, "loop end stop"},
                                     {Interrupted, "loop interrupt stop"}}) {
        CastBench match("17", "");
        const auto handler = std::make_shared<NotingLoopHandler>();
        if (way == Failed) handler->result = SkillComResult::Error;
        match.Begin();
        match.hero.mComSkill->SetLoopHandler(handler);
        match.Tick();
        if (way == Raised) match.hero.mComSkill->RaiseLoop();
        if (way == Interrupted) match.hero.mComProp->AddFlag(ObjFlagID::SkillForbidden);
        match.End();
        EXPECT_EQ(handler->calls, calls);
        const auto* last = match.mViews.Last<ObjCommandSkill>(VoEventID::ObjView, VoEventType::ObjSkill);
        EXPECT_EQ(last->mType, OCSType::End);
    }
}

// The groups tie these buffs together: while 901 of group 5 is there, 900 is refused, and 902 ends
// what belongs to group 6, which is 900.
const std::vector<std::string> whirlRows = {
    "Buff nID=900 nType=21 nTimeLength=1000 GroupIDs=6 GroupConfig=[5;2] Params=speed:-50;slip:0",
    "Buff nID=901 GroupIDs=5", "Buff nID=902 GroupConfig=[6;1]"};

TEST(LoopStep, EndsIfItsBuffCannotDriveIt) {
    enum Way { Refused, NotInTable, EndedBeforeItsStart };
    for (const Way way : {Refused, NotInTable, EndedBeforeItsStart}) {
        CastBench match(
            "17;38", std::string("[type:2;aiRange:0][type:38][type:17;buff:") + (way == NotInTable ? "999]" : "900]"),
            whirlRows);
        if (way == Refused) match.hero.mComBuff->AddNew(901, 0);
        match.Begin();
        if (way == EndedBeforeItsStart) {
            // Updating his AI alone runs step 17, which adds buff 900, without the rest of a tick.
            // So 902 can end 900 before it has started.
            match.hero.mComAI->Update(MatchBench::tickTime);
            match.hero.mComBuff->AddNew(902, 0);
        }
        EXPECT_EQ(match.End(), 2) << way;
        EXPECT_EQ(match.mBulletTimes, 1) << "the cast goes on";
        EXPECT_EQ(match.hero.mComSkill->mCast.mSkillLoopHandler != nullptr, way == EndedBeforeItsStart);
    }
}

TEST(LoopStep, ASecondHandlerLeavesNothingBehind) {
    CastBench match("17", "[type:17;buff:900]", whirlRows);
    const auto handler = std::make_shared<NotingLoopHandler>();
    LogCapture log;
    match.Begin();
    // Set first, this handler is the one that stays and gets the calls. The step's own is turned
    // away with the logged message, and buff 900 must not outlast the cast.
    match.hero.mComSkill->SetLoopHandler(handler);
    match.End();
    EXPECT_EQ(handler->calls, "start loop loop loop end stop");
    EXPECT_THAT(log.Text(), HasSubstr("ObjComSkill:SetLoopHandler mSkillLoopHandler != null"));
    EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
}

TEST(LoopStep, WaitsWithoutAHandlerUntilTheButtonIsReleased) {
    CastBench match("17", "[type:17;buff:901]", {"Skill nID=1100 nCastType=1"});
    match.Begin();
    match.Tick(30);
    EXPECT_TRUE(IsCasting(match.hero));
    match.LetGo(SkillType::ActorSkill);
    EXPECT_EQ(match.End(), 1);
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre(901));
}

}  // namespace
}  // namespace VoWorld
