/*
 * Checks buffs that work by raising flags on their owner, above all the stun, which raises four at
 * once and tells the views when it starts and ends. The tests compare counts and not just whether
 * a flag is set, so a flag raised twice or not lowered is noticed. The stun's length is scaled by
 * a property of its owner, which therefore has to be set before the buff starts.
 */
#include "world/buff/effects/status/flag_buffs.h"

#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/buffed_hero.h"
#include "support/temp_folder.h"

namespace VoWorld {
namespace {

using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

const std::string stunRow = "Buff nID=900 nType=1 nExeType=3 nTimeLength=2000 bShowTime=True Params=view:1";

std::vector<int32_t> StunFlags(const BuffedHero& match) {
    using enum ObjFlagID;
    return {match.Count(MoveForbidden), match.Count(SkillForbidden), match.Count(CantHoldBall), match.Count(Static)};
}

TEST(Stun, HoldsItsOwnerForItsScaledLength) {
    BuffedHero match({stunRow});
    // Half of 2000 ms is 1000 ms or 20 ticks: one in Give, 18 below in which he is still held, and
    // the last one that frees him. The stun's view gets the scaled time in seconds, the buff bar
    // the unscaled length in milliseconds.
    match.hero.mComProp->Add(ObjPropID::StaticBuffTimePercent, -50);
    match.Give(900);
    const auto* start = match.Shown<ObjCommandStatic>(VoEventType::Static);
    ASSERT_TRUE(start);
    EXPECT_TRUE(start->bStart);
    EXPECT_EQ(start->nType, ObjStaticViewType::Dizzy);
    EXPECT_EQ(start->fTime, 1);
    EXPECT_EQ(match.Shown<SObjViewOnAddBuffContext>(VoEventType::OnAddBuff)->nTimeLength, 2000);

    match.Walk(match.hero, right);
    match.Tick(18);
    EXPECT_EQ(match.hero.mComBase->mPosition, centre);
    EXPECT_THAT(StunFlags(match), Each(1));
    match.Tick();
    EXPECT_THAT(StunFlags(match), Each(0));
    EXPECT_FALSE(match.Shown<ObjCommandStatic>(VoEventType::Static)->bStart);
}

TEST(Stun, ThatIsScaledToNothingIsNone) {
    BuffedHero match({stunRow, "Buff nID=901 nType=1 nExeType=3 nTimeLength=0 Params=view:2"});
    // The length is set to 0 before the first tick starts the stun, so this one comes to nothing
    // just like the one scaled by -100 percent below.
    match.hero.mComBuff->AddNew(900, 0)->SetTimeLength(0);
    match.Tick();
    match.hero.mComProp->Add(ObjPropID::StaticBuffTimePercent, -100);
    match.Give(900);
    EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
    EXPECT_FALSE(match.Shown<ObjCommandStatic>(VoEventType::Static));

    // A 0 in the row itself means no end, and the -100 percent that is still in force doesn't
    // change that.
    match.Give(901);
    match.Tick(100);
    EXPECT_THAT(StunFlags(match), Each(1)) << "a row without a length still stuns until it is ended";
}

TEST(Stun, NeedsTheTimingKeep) {
    // The row now names nExeType twice and the later value counts, as the logged type shows.
    BuffedHero match({stunRow + " nExeType=2 nExeInterval=100"});
    LogCapture log;
    match.Give(900);
    EXPECT_THAT(StunFlags(match), Each(0));
    EXPECT_THAT(log.Text(), HasSubstr("BuffStatic::Start Execute Error, type=Times"));
}

TEST(Stun, IsKeptOffUntilAChannelIsDone) {
    BuffedHero match({stunRow, "Buff nID=901 nType=41 nExeType=3", "Buff nID=902 nType=0 nExeType=1"});
    const auto endChannelOf = [&match](uint32_t nID) {
        match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::SkillChannelDone, nID);
        match.Tick();
    };
    match.Give(901);
    // The hero has the id 1, so the end of somebody else's channel must not let the stun through.
    // 902 shows that other kinds of buffs aren't kept off meanwhile.
    endChannelOf(2);
    EXPECT_FALSE(match.Give(900));
    EXPECT_TRUE(match.Give(902));
    endChannelOf(match.hero.mID);
    EXPECT_TRUE(match.Give(900));
}

TEST(FlagBuffs, GiveWayToTheirLikeButNotToGroups) {
    BuffedHero match({"Buff nID=901 nType=48 nExeType=3 GroupIDs=9 Params=flag:25",
                      "Buff nID=902 nType=48 nExeType=3 GroupConfig=[9;1] Params=flag:27",
                      "Buff nID=903 nType=48 nExeType=3 Params=flag:25", "Buff nID=904 nType=27 nExeType=3 GroupIDs=9",
                      "Buff nID=905 nType=27 nExeType=3"});
    for (const uint32_t nBuffID : {901, 904, 902})
        match.Give(nBuffID);
    // 902 names group 9, to which 901 and 904 belong, yet both stay.
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre(901, 904, 902));
    match.Give(903);
    match.Give(905);
    // 903 replaces 901 because type and flag are the same, and 905 replaces 904. 902 has the type
    // of 903 but another flag, so it stays. Each flag is still counted once, so those replaced
    // have lowered theirs.
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre(902, 903, 905));
    for (const ObjFlagID flag : {ObjFlagID::Invincible, ObjFlagID::IgnoreWall, ObjFlagID::ReverseAction})
        EXPECT_EQ(match.Count(flag), 1);
}

}  // namespace
}  // namespace VoWorld
