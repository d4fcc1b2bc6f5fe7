/*
 * Tests buffs that act on what the player sees: a blinded screen, a camera effect, slow motion and
 * an emoji. The match has one local hero, and an enemy who gets the same buffs shows what must
 * stay off the local screen. Results are read from recorded Lua calls, view events and the time
 * scale of each object. Buffs that overlap are the difficult part, since the end of one may not
 * undo what another still asks for.
 */
#include "world/buff/effects/screen_buffs.h"

#include <gmock/gmock.h>

#include "base/events/camera_records.h"
#include "base/events/match_records.h"
#include "base/settings.h"
#include "support/buffed_hero.h"
#include "world/object/bullet_time.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

struct ScreenBuffs : testing::Test {
    // The settings are shared by the whole process, so a change made in one test would otherwise
    // reach the next.
    ~ScreenBuffs() override { GlobalConfig::Instance().Release(); }

    // Passing 100 makes the result read as a percentage of normal speed.
    static uint32_t TickOf(const Obj& obj) { return obj.GetCom<ObjComBulletTime>()->GetBulletTime(100); }

    BuffedHero match{{"Buff nID=901 nType=33 nExeType=3 nTimeLength=200 Params=scale:0.5",
                      "Buff nID=902 nType=38 nExeType=3 nTimeLength=100 Params=effectID:7",
                      "Buff nID=903 nType=35 nExeType=3 nTimeLength=200 Params=timeScale:4",
                      "Buff nID=904 nType=35 nExeType=3 Params=timeScale:2",
                      "Buff nID=905 nType=42 nExeType=3 Params=chance:100;face:3",
                      "Buff nID=906 nType=42 nExeType=3 Params=chance:0;face:3",
                      "Buff nID=907 nType=42 nExeType=3 Params=chance:100;face:0"}};
    // Must stay below match, because members are initialised in the order they are declared.
    Obj& enemy = match.Hero(camp2, centre + KyVector2(5000, 0));
};

TEST_F(ScreenBuffs, BlindOnlyTheirOwnersScreenAndLeaveHisSettingAlone) {
    GlobalConfig::Instance().IsFollowPlayer = false;
    enemy.mComBuff->AddNew(901, match.hero.mID);
    match.Tick();
    EXPECT_TRUE(enemy.mComProp->HasFlag(ObjFlagID::BeBlind));
    EXPECT_FALSE(CameraFollowsPlayer(match.mLocal));

    match.Give(901);
    // A second blindness is refused while the first lasts, so it can neither blind him again nor
    // end the first early.
    EXPECT_FALSE(match.Give(901));
    // The camera follows him while he is blind although his setting is off. The setting itself is
    // never written, so nothing has to be restored.
    EXPECT_TRUE(CameraFollowsPlayer(match.mLocal));
    EXPECT_FALSE(GlobalConfig::Instance().IsFollowPlayer);
    match.Tick(2);
    EXPECT_FALSE(CameraFollowsPlayer(match.mLocal));
    // One call on and one off: neither the enemy's blindness nor the refused one has reached the
    // script.
    EXPECT_THAT(match.mLuaCalls, ElementsAre(Pair("OnBlindScreen", ElementsAre(ScriptValue{true}, ScriptValue{0.5})),
                                             Pair("OnBlindScreen", ElementsAre(ScriptValue{false}))));
    EXPECT_TRUE(match.Give(901));
}

TEST_F(ScreenBuffs, ShowACameraEffectOnlyToTheirOwner) {
    enemy.mComBuff->AddNew(902, match.hero.mID);
    match.Give(902);
    match.Tick();
    std::vector<std::pair<uint32_t, bool>> effects;
    for (const FireInfo* event : match.mViews.Find(VoEventID::Camera, VoEventType::CameraEffect)) {
        const auto* effect = As<SCameraEffectContext>(event->context.get());
        effects.emplace_back(effect->nID, effect->bAdd);
    }
    EXPECT_THAT(effects, ElementsAre(Pair(7, true), Pair(7, false)));
}

TEST_F(ScreenBuffs, SlowAllButTheirCreatorUntilTheLastHasEnded) {
    const Obj& ball = match.Ball({3000, 3000});
    // At this goal the hero is reset before the enemy's buff is released. That must not shorten his next slow-down.
    enemy.mComBuff->AddNew(904, enemy.mID);
    match.Tick();
    match.mObjManager->Reset();
    const Obj& mate = match.Hero(camp1, centre - KyVector2(5000, 0));
    mate.mComBuff->AddNew(903, mate.mID);
    match.Tick();
    const auto ticks = [&] { return std::array{TickOf(match.hero), TickOf(enemy), TickOf(mate), TickOf(ball)}; };
    // A timeScale of 4 leaves 100 / 4 = 25 for all but the creator, the ball included.
    EXPECT_THAT(ticks(), ElementsAre(25, 25, 100, 25));

    const auto second = enemy.mComBuff->AddNew(904, enemy.mID);
    match.Tick(10);
    EXPECT_THAT(BuffsOf(mate), IsEmpty());
    // The mate's buff has run out and the enemy's remains, so the mate is now slowed to 100 / 2 =
    // 50 and the enemy runs at full speed.
    EXPECT_THAT(ticks(), ElementsAre(50, 100, 50, 50));
    second->bInvalid = true;
    match.Tick();
    EXPECT_THAT(ticks(), ElementsAre(100, 100, 100, 100));
}

TEST_F(ScreenBuffs, FreeABulletThatWasFiredInTheLastTickOfSlowMotion) {
    match.Give(903);
    match.Tick(2);
    SObjComBulletInit init;
    init.nCreatorID = enemy.mID;
    const Obj* bullet = match.CreateBullet<InertBullet>(centre, right, init);
    // A bullet created during slow motion starts slowed. The end must therefore also free objects
    // that did not exist when the buff began.
    EXPECT_EQ(TickOf(*bullet), 25u);
    match.Tick();
    EXPECT_EQ(TickOf(*bullet), 100u);
}

TEST_F(ScreenBuffs, SendAnEmojiByChanceAndNotTooOften) {
    const auto face = static_cast<VoEventType>(BroadcastOptionType::Face);
    match.Give(905);
    // The 905 given at the start sends nothing, as the count of 0 below shows. Waiting out the
    // cooldown makes sure that the next two fail for their own reasons.
    match.Tick(static_cast<int>(match.Client().nSendEmojiCD / MatchBench::tickTime));
    // A copy of the generator, which draws along without touching the match. If both then give the
    // same next number, each buff has used exactly one, even with a chance of 0 or no face.
    MT19937 expected = match.mMT;
    for (const uint32_t nBuffID : {906, 907}) {
        match.Give(nBuffID);
        expected.Range(1, 100);
    }
    EXPECT_EQ(match.mMT.Range(0, 1'000'000), expected.Range(0, 1'000'000)) << "each has drawn one number";
    EXPECT_EQ(match.mViews.Count(VoEventID::Broadcast, face), 0u);

    match.hero.mComBuff->AddNew(905, 0);
    match.Give(905);
    // Two buffs with a chance of 100 come together, but the cooldown lets one emoji through.
    ASSERT_EQ(match.mViews.Count(VoEventID::Broadcast, face, &match.hero), 1u);
    const auto* sent = match.mViews.Last<SBroadcastContext>(VoEventID::Broadcast, face);
    EXPECT_EQ(sent->nUserID, match.hero.mID);
    EXPECT_EQ(sent->nData1, 3u);
    EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
}

}  // namespace
}  // namespace VoWorld
