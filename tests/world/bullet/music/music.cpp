/*
 * Checks the music box, which a hero sets down, and the two tunes that he can play on it or on
 * himself. MusicBench makes the box his normal skill and adds rows for the recall and for both
 * tunes; Fire lays the box and Play starts another skill by its id. A box sets the caster's skill
 * to the recall until it ends, and a tune takes its place from the box if there is one, otherwise
 * from the caster. So the order of Fire and Play decides what a test sees.
 */
#include <gmock/gmock.h>

#include "scheme/play/skills.h"
#include "support/area_bench.h"
#include "world/ball/ball.h"
#include "world/object/movement.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// These have to agree with the ids written into the rows of MusicBench and with the cancelSkillID
// of the box.
constexpr uint32_t recallSkill = 9000;
constexpr uint32_t musicAreaSkill = 9001;
constexpr uint32_t frenzySkill = 9002;

struct MusicBench : AreaBench {
    explicit MusicBench(const std::string& boxKeys = "", uint32_t nLocalCamp = camp1, int nBallSpeed = 10000)
        : AreaBench(
              BoxSkill(boxKeys),
              {"Skill nID=9000 mSkillParamList=" + BoxSkill(""),
               "Skill nID=9001 mSkillParamList=[type:6;bullet:48][type:48;range:3000;duration:2000;length:2000;"
               "enemyBuffIDs:901;ballBuffIDs:902]",
               "Skill nID=9002 mSkillParamList=[type:6;bullet:50][type:50;range:6000;duration:2000;roleSpeed:4000;"
               "enemyBuff:901;enemyBuff2:902;ballSpeed:" +
                   std::to_string(nBallSpeed) + "]"},
              nLocalCamp) {}

    // Static, because it is called for the arguments of the base class, before there is an object.
    // A box lasts 1000 ms, which is 20 ticks; the tunes have 2000.
    static std::string BoxSkill(const std::string& keys) {
        return "[type:6;bullet:49][type:49;defaultSkillID:1100;cancelSkillID:9000;duration:1000" + keys + "]";
    }
    Obj* Play(uint32_t nSkillID) { return FireAs(mCaster, nSkillID); }
    uint32_t SkillNow() const { return mCaster.mComSkill->GetSScpSkill(SkillType::ActorSkill)->nID; }
};

TEST(MusicBox, GivesItsStartBuffsAndThenPulses) {
    MusicBench match(
        ";range:3500;smallRange:500;delay:200;interval:300;startBuffIDs:901;teamBuffIDs:902;enemyBuffIDs:903");
    const Obj& near = match.Enemy({7000, 0});
    // 4000 from the box: too far for the buffs of the start, but within the pulses, as their range
    // of 3500 is widened by a hero's 500.
    const Obj& far = match.Enemy({5000, 4000});
    match.Fire({5000, 0});
    match.Tick(3);
    EXPECT_THAT(BuffsOf(near), ElementsAre(901));
    EXPECT_THAT(BuffsOf(far), IsEmpty());
    match.Tick(6);
    EXPECT_THAT(BuffsOf(far), ElementsAre(903));
    // The tenth tick makes 500 ms, the delay of 200 and one interval of 300, so the second pulse
    // comes exactly here. The caster gets the team's buff with each.
    match.Tick();
    EXPECT_THAT(BuffsOf(far), ElementsAre(903, 903));
    EXPECT_THAT(BuffsOf(match.mCaster), ElementsAre(902, 902));
}

TEST(MusicBox, StopsHeroesButNotBallsWhileItStands) {
    MusicBench match(";colliderR:1500");
    const Obj& ball = match.Ball(centre + KyVector2(5000, 3000));
    match.Fire({5000, 0});
    ball.mComBall->ControlMove(down, 6000, 1000, false);
    EXPECT_EQ(ball.mComBase->mPosition, centre + KyVector2(5000, -3000));
    match.mCaster.mComMove->Move(right, 1000);
    // The hero is stopped 2000 before the middle of the box, which is its 1500 and his own 500.
    // The same move would otherwise have taken him to 5000.
    EXPECT_EQ(match.mCaster.mComBase->mPosition, centre + KyVector2(3000, 0));
    // By now the box's 20 ticks are over, and the way is free.
    match.Tick(22);
    match.mCaster.mComMove->Move(right, 400);
    EXPECT_EQ(match.mCaster.mComBase->mPosition, centre + KyVector2(5000, 0));
}

TEST(MusicBox, RewardsItsCasterOnlyIfItRunsOutOrIsRecalledInPlay) {
    // Stops as soon as the box is no longer listed. Its reward comes only with the tick after
    // that, so a Reset or Release in between still prevents it, while the time case adds the tick.
    const auto runOut = [](MusicBench& match) { match.TickUntil([&] { return match.Bullets().empty(); }); };
    const struct {
        const char* name;
        std::function<void(MusicBench&)> end;
        bool isRewarded;
    } cases[] = {
        {"time", [&](MusicBench& match) { runOut(match), match.Tick(); }, true},
        {"recall", [](MusicBench& match) { EXPECT_EQ(match.Play(recallSkill), nullptr); }, true},
        {"death", [](MusicBench& match) { match.Kill(match.mCaster), match.Tick(3); }, false},
        {"restart", [&](MusicBench& match) { runOut(match), match.mObjManager->Reset(); }, false},
        {"release", [&](MusicBench& match) { runOut(match), match.mObjManager->Release(); }, false},
    };
    for (const auto& c : cases) {
        MusicBench match(";endBuffIDs:901;scanBallRange:2000");
        // This ball is created first but lies 4000 from the box, outside the scan of 2000. The
        // other is exactly 2000 away and is the one to be given.
        match.Ball(centre + KyVector2(9000, 0));
        const Obj& ball = match.Ball(centre + KyVector2(7000, 0));
        match.Fire({5000, 0});
        EXPECT_EQ(match.SkillNow(), recallSkill);
        EXPECT_TRUE(match.mCaster.mComProp->HasFlag(ObjFlagID::NoMusicBox));
        c.end(match);
        EXPECT_EQ(ball.mComBall->mHolder == &match.mCaster, c.isRewarded) << c.name;
        EXPECT_EQ(std::ranges::count(BuffsOf(match.mCaster), 901u), c.isRewarded) << c.name;
        EXPECT_EQ(match.SkillNow(), 1100u) << c.name;
        EXPECT_FALSE(match.mCaster.mComProp->HasFlag(ObjFlagID::NoMusicBox)) << c.name;
        EXPECT_THAT(match.mObjManager->mBulletLists.musicBoxes, IsEmpty()) << c.name;
    }
}

TEST(Tune, RidesOnItsCasterOrPlaysOnHisBoxAndEndsWithEither) {
    for (const uint32_t nSkillID : {musicAreaSkill, frenzySkill}) {
        MusicBench match;
        const Obj& riding = *match.Play(nSkillID);
        // The tune has to follow a caster who is moved, so his place is changed before the tick.
        match.mCaster.mComBase->mPosition.z += 700;
        match.Tick();
        EXPECT_EQ(riding.mComBase->mPosition, match.mCaster.mComBase->mPosition);
        const Obj& box = *match.Fire({5000, 0});
        // Laying a box ends the tune that was riding on the caster at once.
        EXPECT_TRUE(riding.mInvalid);

        const Obj& onBox = *match.Play(nSkillID);
        match.TickUntil([&] { return box.mInvalid; });
        EXPECT_EQ(onBox.mComBase->mPosition, centre + KyVector2(5000, 0));
        // The tune would last 2000 but the box only 1000, so it is the box that ends it, and it
        // notices this only in a later tick.
        EXPECT_FALSE(onBox.mInvalid);
        match.Tick(2);
        EXPECT_TRUE(onBox.mInvalid);

        const Obj& timed = *match.Play(nSkillID);
        // 40 ticks are exactly 2000 ms. The tune still lives through them and ends with the next.
        match.Tick(40);
        EXPECT_FALSE(timed.mInvalid);
        match.Tick();
        EXPECT_TRUE(timed.mInvalid);

        const Obj& last = *match.Play(nSkillID);
        match.Kill(match.mCaster);
        match.Tick(2);
        EXPECT_EQ(match.Shown(VoEventType::ViewEnd, last), 1u);
    }
}

TEST(Tune, AndBoxAreTheSameOnTheClientsOfBothTeams) {
    const auto play = [](uint32_t nLocalCamp) {
        MusicBench match("", nLocalCamp);
        for (const uint32_t nSkillID : {1100u, musicAreaSkill, frenzySkill})
            match.Play(nSkillID);
        return match.mDigests;
    };
    // Compares the digests of the whole run, so the local player's camp must not change the state
    // at any point.
    EXPECT_EQ(play(camp1), play(camp2));
}

TEST(MusicArea, KnocksEnemiesOutwardAndBouncesTheirBalls) {
    MusicBench match;
    Obj& enemy = match.Enemy({0, 2000});
    const Obj& mate = match.Mate({0, -2000});
    const Obj& ball = match.Ball(centre + KyVector2(6000, 0), camp2);
    match.Play(musicAreaSkill);
    ball.mComBall->Shoot({.dir = left, .nSpeed = 10000});
    match.Tick(10);
    // Pushed outward by the length of 2000, while the mate on the other side keeps his place.
    EXPECT_EQ(enemy.mComBase->mPosition, centre + KyVector2(0, 4000));
    EXPECT_EQ(mate.mComBase->mPosition, centre + KyVector2(0, -2000));
    EXPECT_THAT(BuffsOf(enemy), ElementsAre(901));
    EXPECT_EQ(ball.mComBase->mDirection, right);
    // A ball that bounced off the area carries the ball buff along and gives it to the enemy who
    // picks it up.
    ball.mComBall->PickUp(enemy);
    EXPECT_THAT(BuffsOf(enemy), testing::Contains(902));
}

TEST(MusicFrenzy, DrawsLooseBallsToItsCasterAndLetsThemGoWhenItEnds) {
    MusicBench match;
    const Obj& first = match.Ball(centre + KyVector2(-2000, 0));
    // Exactly at the range of 6000, which still counts; one unit more doesn't.
    const Obj& second = match.Ball(centre + KyVector2(0, 6000));
    const Obj& beyond = match.Ball(centre + KyVector2(0, -6001));
    Obj& frenzy = *match.Play(frenzySkill);
    ASSERT_TRUE(match.TickUntil([&] { return first.mComBall->mHolder == &match.mCaster; }, 3));
    // 10000 a second is 500 in a tick, so two of the three ticks have moved it.
    EXPECT_EQ(second.mComBase->mPosition, centre + KyVector2(0, 5000)) << "it waits in the tick of the first's arrival";
    EXPECT_EQ(beyond.mComBase->mPosition, centre + KyVector2(0, -6001));
    EXPECT_FALSE(first.mComProp->HasFlag(ObjFlagID::CantPickUp));
    EXPECT_TRUE(second.mComProp->HasFlag(ObjFlagID::CantPickUp));
    // Ending the tune by hand shows that its end, and not the arrival, frees the balls that are
    // still on their way.
    frenzy.mInvalid = true;
    match.Tick();
    EXPECT_FALSE(second.mComProp->HasFlag(ObjFlagID::CantPickUp));
}

TEST(MusicFrenzy, OnABoxKeepsAFastBallThereAndHandsItToNobody) {
    // One tick would be worth 45000 with only 4000 to go, so the ball has to be stopped at the box
    // instead of flying past it.
    MusicBench match("", camp1, 900000);
    const Obj& ball = match.Ball(centre + KyVector2(9000, 0));
    match.Fire({5000, 0});
    match.Play(frenzySkill);
    match.Tick(3);
    EXPECT_EQ(ball.mComBase->mPosition, centre + KyVector2(5000, 0));
    EXPECT_EQ(ball.mComBall->mHolder, nullptr);
}

// A teammate in the same place, also with a ball, is the counter-check: he is neither moved nor
// given a buff. The enemy is drawn at 4000 a second, 200 in a tick, so two ticks bring him from
// 8000 to 7600.
TEST(MusicFrenzy, PullsAnEnemyWhoHoldsTheBall) {
    for (const uint32_t camp : {camp1, camp2}) {
        MusicBench match;
        Obj& holder = match.Hero(camp, centre + KyVector2(8000, 0));
        match.Ball(holder.mComBase->mPosition).mComBall->PickUp(holder);
        match.Fire({5000, 0});
        match.Play(frenzySkill);
        match.Tick(2);
        EXPECT_EQ(holder.mComBase->mPosition, centre + KyVector2(camp == camp2 ? 7600 : 8000, 0));
        // One 902 for each tick in which he is pulled; 901 isn't there yet and shows up only
        // within the next eight ticks.
        EXPECT_EQ(std::ranges::count(BuffsOf(holder), 902u), camp == camp2 ? 2 : 0);
        EXPECT_EQ(std::ranges::count(BuffsOf(holder), 901u), 0);
        match.Tick(8);
        EXPECT_EQ(std::ranges::count(BuffsOf(holder), 901u) > 0, camp == camp2);
    }
}

}  // namespace
}  // namespace VoWorld
