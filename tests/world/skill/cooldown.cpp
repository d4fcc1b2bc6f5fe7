/*
 * Checks the book that keeps a hero's cooldowns: how fast time passes in it, how charges come
 * back, and what a changed cool time does to one that is running. A fixture builds a match around
 * one Skill row and hands out the book. Most tests then pass time to the book by themselves and
 * never tick the match, so the numbers follow from the row alone. The last test does tick the
 * match, and counts the news that reaches the local player's screen.
 */
#include "world/skill/cooldown.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "support/match_bench.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

constexpr uint32_t attack = 1000;
constexpr uint32_t skill = 1100;

// The first hero, with the skill that a test describes.
struct CooldownTest : ::testing::Test {
    // The reference points into the hero of the current match. A second call replaces that match,
    // so don't use an earlier book after it.
    SkillCooldown& Book(const std::string& settings, uint32_t nLocalID = 0) {
        match =
            std::make_unique<MatchBench>(MatchBenchSetup{.rows = {"Skill nID=1100 " + settings}, .nLocalID = nLocalID});
        hero = &match->Hero(1, {8000, 11000});
        return hero->mComSkill->mCooldown;
    }
    // Looks before each update, so a skill that is ready gives 0. The limit makes a skill that
    // never gets ready return 1000 instead of hanging the test.
    static int TicksUntilReady(SkillCooldown& book, uint32_t time) {
        int ticks = 0;
        for (; !book.IsReady(skill) && ticks < 1000; ++ticks)
            book.Update(time);
        return ticks;
    }

    std::unique_ptr<MatchBench> match;
    Obj* hero = nullptr;
};

TEST_F(CooldownTest, APlainSkillCoolsAtTheSpeedOfItsType) {
    SkillCooldown& book = Book("nCoolTime=8000 bDefaultCool=True");
    EXPECT_TRUE(book.IsReady(skill));
    EXPECT_TRUE(book.IsReady(77)) << "nobody holds back a skill that isn't in the book";

    book.SetAffixCooldownSpeed(SkillType::ActorSkill, 50);
    book.StartCD(skill);
    // At 50 percent more speed each update of 16 ms counts as 24, and 8000 / 24 rounds up to 334.
    EXPECT_EQ(TicksUntilReady(book, 16), 334);

    // 200 percent less would make the speed negative; it is held at zero, so 8000 ms pass without
    // effect.
    book.SetAffixCooldownSpeed(SkillType::ActorSkill, -200);
    book.StartCD(skill);
    book.Update(8000);
    EXPECT_EQ(book.GetCD(skill)->nTimePass, 0) << "it never runs backwards";
    book.Reset();
    // 160 * 50 is the whole 8000 ms, so Reset brought back the normal speed and didn't make the
    // skill ready.
    EXPECT_EQ(TicksUntilReady(book, 50), 160);
}

TEST_F(CooldownTest, ChargesComeBackOneByOneAfterAPause) {
    SkillCooldown& book = Book("nCoolTime=3000 nMaxCount=2 nOverHeatingCoolTime=500 bDefaultCool=True");
    const SSkillCD& cd = *book.GetCD(skill);
    book.StartCD(skill);
    // The book began with one charge, not two, or the skill would be ready sooner. Nine updates
    // fall into the pause, the tenth ends it and counts already, and 60 updates make up the 3000
    // ms: 9 + 60 = 69.
    EXPECT_EQ(TicksUntilReady(book, 50), 69) << "500 ms that don't count, but for the tick that ends them";

    // However much is taken off, the charges stop at nMaxCount.
    book.ReduceCD(skill, 9999999);
    EXPECT_EQ(cd.nCurCount, 2);
    book.Update(5000);
    EXPECT_EQ(cd.nCurCount, 2);
    EXPECT_EQ(cd.nTimePass, 0) << "full";

    book.StartCD(skill);
    EXPECT_EQ(TicksUntilReady(book, 50), 10) << "a charge is left, after the pause";
    book.ResetSkillCount(SkillType::ActorSkill);
    book.StartCD(skill);
    // The reset doesn't fill up both charges: one cast afterwards leaves 0, not 1.
    EXPECT_EQ(cd.nCurCount, 0);
}

TEST_F(CooldownTest, AChangeOfTheCoolTimeKeepsTheShareThatIsDone) {
    SkillCooldown& book = Book("nCoolTime=10000 bDefaultCool=False");
    book.Update(2500);
    // A quarter was done, 2500 of 10000, and a quarter of the halved time is 1250. The book takes
    // up the change of the property without another update.
    hero->mComProp->AddPercent(ObjPropID::AffixSkillCD, -50);
    EXPECT_EQ(book.GetCD(skill)->nCoolTime, 5000);
    EXPECT_EQ(book.GetCD(skill)->nTimePass, 1250);
}

TEST_F(CooldownTest, TheLocalPlayerSeesItTenTimesASecond) {
    Book("nCoolTime=10000 bDefaultCool=False", 1);
    // Drops the news from the building of the match, so that just the 20 ticks count, which are
    // one second.
    match->mFreshUI.clear();
    match->Tick(20);
    const auto seen = [this](uint32_t id) {
        return std::ranges::count_if(match->mFreshUI, [id](const auto& call) {
            if (call.first != "SkillCD") return false;
            // Holds the record while its skill ID is read.
            const auto record = std::get<std::shared_ptr<const IEventContext>>(call.second.at(0));
            return As<SSkillCD>(record.get())->nSkillID == id;
        });
    };
    EXPECT_EQ(seen(skill), 10);
    EXPECT_EQ(seen(attack), 10);

    match->mFreshUI.clear();
    // Skill 2100 takes the place of 1100 on the second button, and the news must follow the
    // buttons.
    hero->mComSkill->ResetSkillIDs(false, std::array{0u, 2100u});
    match->Tick(20);
    EXPECT_EQ(seen(skill), 0) << "it has no button now";
    EXPECT_EQ(seen(2100), 10);
}

}  // namespace
}  // namespace VoWorld
