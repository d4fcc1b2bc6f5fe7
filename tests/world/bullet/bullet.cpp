/*
 * Checks how a fired bullet finds its goal and what its hit brings: the way of tracking bullets,
 * the damage for each dtype, and the buffs that come with a hit. Cast builds a new match with two
 * opposing heroes and starts the skill; Fire then runs the bullet step alone, so Cast has to come
 * first. Fired bullets advance as the match is ticked, and the tests read positions and lost HP in
 * between. The last test flies a bullet type of its own, which it updates by hand.
 */
#include "world/bullet/bullet.h"

#include <gmock/gmock.h>

#include "support/match_bench.h"
#include "world/buff/buff_holder.h"
#include "world/buff/effects/damage_buffs.h"
#include "world/bullet/flying/tracking.h"
#include "world/object/movement.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/fire_bullet.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

constexpr KyVector2 start{10000, 11000};

// The match is rebuilt by each Cast, so caster, target and pointers got from Bullets() are good
// only until the next one.
struct BulletTest : testing::Test {
    // The caster's skill, with these settings.
    void Cast(const std::string& settings, std::vector<std::string> rows = {}) {
        rows.push_back("Skill nID=1100 mOrderList=6 mSkillParamList=" + settings);
        rows.emplace_back("Role nID=1 nHP=4000 nHPRecover=0 nDamage=200");
        match.emplace(MatchBenchSetup{.rows = rows});
        caster = &match->Hero(1, start);
        target = &match->Hero(2, start + KyVector2(6000, 0));
        ASSERT_TRUE(caster->mComSkill->OnSkillStart(SkillType::ActorSkill));
        // Replaces whatever the start of the skill chose, so that the bullet goes for this hero
        // alone.
        caster->mComSkill->mCast.mTargetList = {target};
    }
    // The direction is up while the target stands to the right, so a bullet that reaches him was
    // led by the target and not by dir.
    SkillComResult Fire() { return SkillComBullet().Execute(*caster->mComSkill, {.nDeltaTime = 50, .dir = up}); }
    std::vector<const Obj*> Bullets() const {
        std::vector<const Obj*> bullets;
        for (const Obj* obj : *match->mObjManager)
            if (obj->mType == ObjType::Bullet) bullets.push_back(obj);
        return bullets;
    }

    std::optional<MatchBench> match;
    Obj* caster = nullptr;
    Obj* target = nullptr;
};

TEST_F(BulletTest, TrackingOnesFollowEachTargetAndStrike) {
    Cast("[type:6;bullet:9;param:7][type:9;speed:20000;radius:200][type:7;dtype:1;damage:100]");
    Obj& other = match->Hero(2, start + KyVector2(0, 3000));
    caster->mComSkill->mCast.mTargetList.push_back(&other);
    ASSERT_EQ(Fire(), SkillComResult::OK);
    // At 20000 a second a tick of 50 ms is worth 1000. The bullet is only 1000 on after two ticks,
    // because it doesn't move in the first.
    match->Tick(2);
    ASSERT_EQ(Bullets().size(), 2u);
    EXPECT_EQ(Bullets()[0]->mComBase->mPosition, start + KyVector2(1000, 0));
    // The target jumps to a place straight above the bullet, 2000 away. The next step goes up by
    // 1000, so the direction is taken anew from where he is now.
    target->mComBase->mPosition = start + KyVector2(1000, 2000);
    match->Tick();
    EXPECT_EQ(Bullets()[0]->mComBase->mPosition, start + KyVector2(1000, 1000));
    // It strikes when less than a step is left, and the hit comes with the next tick.
    match->Tick(2);
    EXPECT_EQ(LostHP(*target), 0);
    match->Tick(2);
    EXPECT_EQ(LostHP(*target), 100);
    EXPECT_EQ(LostHP(other), 100);
    EXPECT_THAT(Bullets(), IsEmpty());
}

TEST_F(BulletTest, ATrackingOneWithoutTargetFliesToAPoint) {
    Cast(
        "[type:2;rtype:1;range:3000;aiRange:1][type:6;bullet:9;param:7][type:9;speed:20000][type:7;dtype:1;damage:"
        "100]");
    caster->mComSkill->mCast.mTargetList.clear();
    // He stands exactly where the bullet will end, so the missing damage below can't come from a
    // bullet that passed him by.
    target->mComBase->mPosition = start + KyVector2(3000, 0);
    ASSERT_EQ(Fire(), SkillComResult::OK);
    // One tick without a move and three of 1000 make up the range of 3000.
    match->Tick(4);
    ASSERT_EQ(Bullets().size(), 1u);
    EXPECT_EQ(Bullets()[0]->mComBase->mPosition, start + KyVector2(3000, 0));
    match->Tick(3);
    EXPECT_THAT(Bullets(), IsEmpty());
    EXPECT_EQ(LostHP(*target), 0) << "nobody was meant";

    // A target that leaves on the way is followed to where it was.
    caster->mComSkill->mCast.mTargetList = {target};
    Fire();
    match->Tick(2);
    match->mObjManager->DeleteObj(target->mID);
    match->Tick(8);
    EXPECT_THAT(Bullets(), IsEmpty());
}

TEST_F(BulletTest, DamageGoesByItsKind) {
    // In dtype 2 the charge leads from damage to maxDmg, with 1000 as full: 100 + (300 - 100) *
    // 500 / 1000 = 200. In dtype 3 each length moved adds addDmg to the role's 200, up to maxDmg:
    // 2000 gives 200 + 2 * 50 = 300, and 3000 gives 200 + 120, since 150 is over the limit. Only
    // the first bullet of the cast gets this bonus. A length of 0 adds nothing, while a missing
    // key leaves no damage at all.
    const struct {
        const char* settings;
        int32_t charge;
        int32_t moved;
        std::vector<int32_t> damages;  // of two bullets of one cast
    } cases[] = {
        {"dtype:0;damage:100", 0, 0, {200, 200}},
        {"dtype:1;damage:100", 0, 0, {110, 110}},
        {"dtype:2;damage:100;maxDmg:300", 0, 0, {100, 100}},
        {"dtype:2;damage:100;maxDmg:300", 500, 0, {200, 200}},
        {"dtype:2;damage:100;maxDmg:300", 1000, 0, {300, 300}},
        {"dtype:2;damage:100", 1000, 0, {0, 0}},
        {"dtype:3;length:1000;addDmg:50;maxDmg:120", 0, 2000, {300, 200}},
        {"dtype:3;length:1000;addDmg:50;maxDmg:120", 0, 3000, {320, 200}},
        {"dtype:3;length:0;addDmg:50;maxDmg:120", 0, 3000, {200, 200}},
        {"dtype:3;addDmg:50;maxDmg:120", 0, 3000, {0, 0}},
        {"dtype:4;damage:100", 0, 0, {0, 0}},
    };
    for (const auto& c : cases) {
        Cast(std::string("[type:6;bullet:9;param:7][type:9;speed:900000][type:7;") + c.settings + "]");
        // Ten percent more shows in dtype 1 alone, as 110 for 100; the other kinds keep their
        // round numbers.
        caster->mComProp->AddPercent(ObjPropID::AffixDamage, 10);
        caster->mComSkill->mCast.mChargePower = c.charge;
        caster->mComSkill->mMoveLength = c.moved;
        std::vector<int32_t> damages;
        for (int i = 0; i < 2; ++i) {
            // Both bullets strike the same hero, so the second one's damage is what he has lost
            // beyond this.
            const int32_t before = LostHP(*target);
            Fire();
            match->Tick(4);
            damages.push_back(LostHP(*target) - before);
        }
        EXPECT_EQ(damages, c.damages) << c.settings;
    }
}

// Flies to the right and strikes everybody in its way.
struct Dart : InertBullet {
    // Every step adds to the way flown before the search, because the buffs read that length when
    // Execute gives them. A hit stops the steps, and the false returned for it ends the dart.
    bool InnerUpdate(uint32_t nDeltaTime) override {
        ObjComBase& base = *mOwner->mComBase;
        GoInSteps(Match(), base.mPosition, right, WayLength(20000, nDeltaTime), [&](KyVector2 previous) {
            m_nMoveLength += base.mPosition.x - previous.x;
            mHits.clear();
            FindEnemies(base.mPosition, 1, mHits);
            for (Obj* hit : mHits)
                Execute(hit, base);
            return !mHits.empty();
        });
        return mHits.empty();
    }
    using InertBullet::Execute;

    std::vector<Obj*> mHits;
};

TEST_F(BulletTest, GivesItsBuffsByTagAndByHowFarItFlew) {
    // The hero carries buff 900 with flag 7, so of the two blocks for 902 only the one that asks
    // for flag 7 applies. Buff 999 has no row.
    Cast(
        "[type:6;bullet:9;param:8][type:9;speed:20000]"
        "[type:8;buff:901;updateTime:True;minTime:1000;maxTime:3000;maxLength:10400][type:8;buff:902;targetBuffFlag:7]"
        "[type:8;buff:902;targetBuffFlag:8][type:8;buff:999]",
        {"Buff nID=900 nType=0 nExeType=3 nFlag=7", "Buff nID=901 nType=0 nExeType=3 nTimeLength=1",
         "Buff nID=902 nType=0 nExeType=3"});
    target->mComBuff->AddNew(900, 0);
    SObjComBulletInit init;
    init.nCreatorID = caster->mID;
    init.nCamp = camp1;
    init.nRadius = 200;
    for (const auto* param : caster->mComSkill->mCast.mScp->GetAllParam<SkillComParam_BulletBuff>())
        init.buffParam.push_back(param);
    // The target is 3260 away. After two updates of 1000 and two steps of 300 the dart has flown
    // 2600 and is 660 from him, which is the first step that touches. That makes 1000 + (3000 -
    // 1000) * 2600 / 10400 = 1500 for buff 901.
    Dart& dart = *match->CreateBullet<Dart>(start + KyVector2(2740, 0), {}, init)->GetCom<Dart>();

    const uint32_t serial = match->m_SerialNumber;
    for (int i = 0; i < 10 && !dart.mOwner->mInvalid; ++i)
        dart.Update(50);
    EXPECT_TRUE(dart.mOwner->mInvalid);
    EXPECT_THAT(dart.mHits, ElementsAre(target));
    EXPECT_EQ(match->m_SerialNumber, serial + 3) << "one for each that he is to get, known or not";
    const auto& buffs = target->mComBuff->m_BuffList;
    // These are 900, which he had before, then 901 and 902; the unknown 999 took a serial number
    // but left no buff.
    ASSERT_EQ(buffs.size(), 3u);
    EXPECT_EQ(buffs[1]->GetTimeLength(), 1500) << "a quarter of the way";
    EXPECT_EQ(buffs[2]->mScp->nID, 902u);

    Obj& ball = match->Ball(centre);
    const uint32_t beforeBall = match->m_SerialNumber;
    dart.Execute(&ball, *ball.mComBase);
    // The ball has no buff with flag 7, so 902 drops out and only 901 and 999 take a number.
    EXPECT_EQ(match->m_SerialNumber, beforeBall + 2) << "also for a target that takes no buffs";
}

}  // namespace
}  // namespace VoWorld
