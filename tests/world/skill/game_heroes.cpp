// The heroes' kits and the pitches' scene skills, with the tables as they are.

#include <gtest/gtest.h>

#include <algorithm>

#include "base/log.h"
#include "base/text/format.h"
#include "game_folder.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "scheme/settings/client.h"
#include "support/match_bench.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

// The values are the role IDs of the tables, and the skill IDs are worked out from them, so don't
// reorder the names.
enum GameHero : uint32_t { Bruno = 1, Iris, Otto, Mila, Rufus, Vera };

// A hero on the centre spot, with a team-mate behind him and an enemy far ahead.
struct KitBench : MatchBench {
    // Takes the game's own tables and puts `rows` on top. The three heroes are made in the order
    // hero, mate, enemy, and the tick at the end lets them settle before a case begins.
    KitBench(GameHero nRoleID, const std::vector<std::string>& rows)
        : MatchBench({.rows = rows, .hasGameRows = true}),
          hero(Hero(camp1, centre, nRoleID)),
          mate(Hero(camp1, centre + left * 3000)),
          enemy(Hero(camp2, centre + right * 14000)) {
        Tick();
    }

    // Casts to the right as if the skill were ready, and plays that many ticks.
    void Use(SkillType type, int ticks, int32_t distance = 0) {
        // Taking off the whole cool time and filling up the energy lets a case cast the same skill
        // twice in a row. Both have to happen before the cast.
        hero.mComSkill->ReduceCD(type, hero.mComSkill->GetSScpSkill(type)->nCoolTime);
        hero.mComProp->Add(ObjPropID::Energy, hero.mComProp->Get(ObjPropID::MaxEnergy));
        Cast(hero, type, right, distance);
        Tick(ticks);
    }
    // Distances in the cases are measured along x from the centre spot, and positive is towards
    // the enemy's side. Put also moves an object onto the line through the centre, so that shots
    // to the right can meet it.
    static void Put(const Obj& obj, int32_t ahead) { obj.mComBase->SetPosition(centre + KyVector2{ahead, 0}); }
    static int32_t Ahead(const Obj& obj) { return obj.mComBase->mPosition.x - centre.x; }
    static int32_t Speed(const Obj& obj) { return obj.mComProp->Get(ObjPropID::MoveSpeed); }
    static bool Has(const Obj& obj, uint32_t nBuffID) { return std::ranges::count(BuffsOf(obj), nBuffID) > 0; }
    static bool Is(const Obj& obj, ObjFlagID flag) { return obj.mComProp->HasFlag(flag); }
    int32_t AttackDamage() const { return hero.mComProp->Get(ObjPropID::Damage); }  // an ultimate does more
    // Returns how many hit points it really takes off him.
    static int32_t Hurt(const Obj& obj, int32_t damage, uint32_t nAttackerID = 0) {
        const int32_t before = LostHP(obj);
        obj.mComProp->OnDamage(damage, nAttackerID);
        return LostHP(obj) - before;
    }
    // Ticks once after the pick-up, so that whatever depends on holding the ball has a chance to
    // react.
    Obj& BallFor(Obj& holder) {
        Obj& ball = Ball(holder.mComBase->mPosition);
        ball.mComBall->PickUp(holder);
        Tick();
        return ball;
    }

    Obj& hero;
    Obj& mate;
    Obj& enemy;
};

constexpr SkillType ownSkill = SkillType::ActorSkill;
constexpr SkillType ultimate = SkillType::Ultimate;
// These IDs come from the game's buff table and have to follow it.
constexpr uint32_t slowBuff = 9;
constexpr uint32_t markedBuff = 201;

// `show` is a plain function pointer, so the lambdas in the table can't capture anything; all they
// need comes from the bench.
struct KitCase {
    GameHero nRoleID;
    const char* szWhatFor;
    void (*show)(KitBench& match);
};

// The buffs for a kill and for grabbing the ball must not replace the cover from the skill. The
// same 500 is dealt before and after them, and the loss has to be equal.
void KeepsCoverWhenRewarded(KitBench& match, SkillType type) {
    match.Use(type, 4);
    const int32_t covered = match.Hurt(match.hero, 500);
    GiveBuffs(match.hero, match.mClientScheme->aHeroKillBuffs, match.hero.mID);
    GiveBuffs(match.hero, match.mClientScheme->aGrabBallBuffs, match.hero.mID);
    match.Tick();
    EXPECT_EQ(match.Hurt(match.hero, 500), covered);
}

void KeepsUltimateForAnEnemy(KitBench& match) {
    std::string reason;
    // The bench puts the enemy 14000 ahead, which is out of reach. The check reads the positions
    // as they are, so moving him to 2000 is enough without a tick.
    EXPECT_FALSE(match.hero.mComSkill->SkillConditionCheck(ultimate, reason));
    EXPECT_EQ(reason, "skill_nobody_near");
    match.Put(match.enemy, 2000);
    EXPECT_TRUE(match.hero.mComSkill->SkillConditionCheck(ultimate, reason));
}

// Most cases compare two measurements instead of naming a figure, so they keep working when the
// tables are tuned. Each case gets a fresh bench, once for each level.
const KitCase kitCases[] = {
    {Bruno, "a reward leaves him his better cover", [](KitBench& m) { KeepsCoverWhenRewarded(m, ownSkill); }},
    {Otto, "a reward leaves him his better cover", [](KitBench& m) { KeepsCoverWhenRewarded(m, ultimate); }},
    {Bruno, "his ultimate waits for an enemy in reach", KeepsUltimateForAnEnemy},
    {Iris, "her ultimate waits for an enemy in reach", KeepsUltimateForAnEnemy},
    {Otto, "his ultimate waits for an enemy in reach", KeepsUltimateForAnEnemy},
    {Bruno, "Stand Firm covers him, and better with the ball",
     [](KitBench& m) {
         m.Use(ownSkill, 4);
         // The loss with cover alone is the measure for the second cast, which has to leave him an
         // even smaller loss out of the same 1000.
         const int32_t without = m.Hurt(m.hero, 1000);
         EXPECT_LT(without, 1000);
         m.BallFor(m.hero);
         m.Use(ownSkill, 4);
         EXPECT_LT(m.Hurt(m.hero, 1000), without);
     }},
    {Bruno, "Ground Stamp stuns the ball out of an enemy's hands",
     [](KitBench& m) {
         m.Put(m.enemy, 3000);
         m.BallFor(m.enemy);
         m.Use(ultimate, 8);
         // More than a plain attack does, so it was the ultimate that hit. The mate stands just as
         // far away on the other side and must lose nothing.
         EXPECT_GT(LostHP(m.enemy), m.AttackDamage());
         EXPECT_FALSE(m.Is(m.enemy, ObjFlagID::HaveBall));
         EXPECT_EQ(LostHP(m.mate), 0);
     }},
    {Bruno, "he is faster with the ball",
     [](KitBench& m) {
         const int32_t without = m.Speed(m.hero);
         m.BallFor(m.hero);
         m.Tick();
         EXPECT_GT(m.Speed(m.hero), without);
     }},
    {Iris, "Long Shot marks all in a line, and hurts the farthest most",
     [](KitBench& m) {
         m.Put(m.enemy, 9000);
         // A second enemy on the same line, 2000 ahead, while the first stands at 9000. Both must
         // be hit, so the shot has to go through the nearer one.
         const Obj& near = m.Hero(camp2, centre + right * 2000);
         m.Use(ownSkill, 15);
         EXPECT_GT(LostHP(near), 0);
         EXPECT_GT(LostHP(m.enemy), LostHP(near));
         EXPECT_TRUE(m.Has(near, markedBuff) && m.Has(m.enemy, markedBuff));
     }},
    {Iris, "Time to Aim slows the match, hits, and hardens her shot",
     [](KitBench& m) {
         // Read before the cast, since the ultimate raises it.
         const int32_t before = m.hero.mComProp->Get(ObjPropID::ShootSpeed);
         m.Put(m.enemy, 6000);
         m.Use(ultimate, 15);
         EXPECT_EQ(m.mBulletTimes, 1);
         EXPECT_GT(LostHP(m.enemy), m.AttackDamage());
         EXPECT_GT(m.hero.mComProp->Get(ObjPropID::ShootSpeed), before);
     }},
    {Iris, "a kill brings Long Shot back sooner",
     [](KitBench& m) {
         m.Use(ownSkill, 20);
         const ObjComSkill& skill = *m.hero.mComSkill;
         const SSkillCD* cd = skill.mCooldown.GetCD(skill.mSkillIDs[ownSkill]);
         ASSERT_TRUE(cd);
         // Copied because the record goes on changing in the ticks below.
         const uint32_t before = cd->nTimePass;
         m.Hurt(m.enemy, 99999, m.hero.mID);
         m.Tick(6);
         // Six ticks bring just 300 ms by themselves, so a gain of more than 1000 has to come from
         // the kill.
         EXPECT_GT(cd->nTimePass, before + 1000);
     }},
    {Otto, "Wall stops a shot",
     [](KitBench& m) {
         m.Put(m.enemy, 9000);
         const Obj& ball = m.BallFor(m.enemy);
         // Puts up the wall 4000 ahead, between Otto and the enemy at 9000.
         m.Use(ownSkill, 4, 4000);
         m.Cast(m.enemy, SkillType::Shoot, left, 10000);
         // First the ball has to get below 6000, which proves that the shot was made. Then it must
         // not get below 4000 in 40 more ticks, so here running out of time is the success.
         EXPECT_TRUE(m.TickUntil([&] { return m.Ahead(ball) < 6000; }, 20));
         EXPECT_FALSE(m.TickUntil([&] { return m.Ahead(ball) < 4000; }, 40));
     }},
    {Otto, "Boat Hook brings an enemy and stuns him",
     [](KitBench& m) {
         m.Put(m.enemy, 6000);
         m.Use(ultimate, 28);
         // He began at 6000, so the hook must have pulled him more than 3500 towards Otto.
         EXPECT_LT(m.Ahead(m.enemy), 2500);
         EXPECT_GT(LostHP(m.enemy), 0);
         EXPECT_TRUE(m.Has(m.enemy, 14));
         // The ultimate covers Otto as well: he loses less than half of what is dealt.
         EXPECT_LT(m.Hurt(m.hero, 1000), 500);
     }},
    {Otto, "he hits harder in his own half",
     [](KitBench& m) {
         const int32_t usual = m.hero.mComProp->Get(ObjPropID::Damage);
         // The home side has the left half, so a negative distance puts him in his own.
         m.Put(m.hero, -8000);
         m.Tick();
         EXPECT_GT(m.hero.mComProp->Get(ObjPropID::Damage), usual);
     }},
    {Mila, "Puddle heals her team and slows enemies until it dries",
     [](KitBench& m) {
         const int32_t usual = m.Speed(m.enemy);
         m.Put(m.mate, 4000);
         m.Put(m.enemy, 6000);
         m.Hurt(m.mate, 2000);
         m.Hurt(m.enemy, 2000);
         // The puddle lies at 5000, between the mate at 4000 and the enemy at 6000, so that it
         // reaches both.
         m.Use(ownSkill, 60, 5000);
         // Each was dealt 2000 before. The mate must have won back more than 400 of it, the enemy
         // less than 200.
         EXPECT_LT(LostHP(m.mate), 1600);
         EXPECT_GT(LostHP(m.enemy), 1800) << "he only recovers by himself";
         EXPECT_LT(m.Speed(m.enemy), usual);
         // The speed has to return to exactly the usual value, so nothing of the slowing may stay
         // behind.
         EXPECT_TRUE(m.TickUntil([&] { return m.Speed(m.enemy) == usual; }, 80));
     }},
    {Mila, "Second Wind heals her team and brings back the fallen",
     [](KitBench& m) {
         m.Hurt(m.hero, 2000);
         m.Hurt(m.mate, 99999);
         m.Tick(3);
         // Makes sure that the mate is really down; otherwise being alive after the ultimate would
         // prove nothing.
         EXPECT_TRUE(m.mate.mComProp->IsDead());
         m.Use(ultimate, 8);
         EXPECT_LT(LostHP(m.hero), 1000);
         EXPECT_TRUE(m.mate.mComProp->IsAlive());
     }},
    {Mila, "she recovers when her team takes the ball",
     [](KitBench& m) {
         m.Hurt(m.hero, 1000);
         m.BallFor(m.mate);
         m.Tick(3);
         EXPECT_LT(LostHP(m.hero), 1000);
     }},
    {Rufus, "Off the Lead hands ball and steering to the dog, and the next cast takes the steering back",
     [](KitBench& m) {
         const Obj& dog = m.Follower(m.hero);
         const Obj& ball = m.BallFor(m.hero);
         m.Use(ownSkill, 4);
         EXPECT_EQ(ball.mComBall->mHolder, &dog);
         EXPECT_TRUE(m.Is(dog, ObjFlagID::DogControl));
         // Cast and not Use: the steering has to come back without the cooldown being shortened or
         // energy being added first.
         m.Cast(m.hero, ownSkill);
         m.Tick(4);
         EXPECT_FALSE(m.Is(dog, ObjFlagID::DogControl) || m.Is(m.hero, ObjFlagID::DogControl));
     }},
    {Rufus, "his pass button makes the dog that he steers pass",
     [](KitBench& m) {
         const Obj& dog = m.Follower(m.hero);
         const Obj& ball = m.BallFor(m.hero);
         m.Use(ownSkill, 20);
         EXPECT_EQ(ball.mComBall->mHolder, &dog);
         // The cast goes to the hero, but the ball has to leave the dog. Its way is measured from
         // the dog, 2000 to the left, so a ball that is merely dropped doesn't pass.
         m.Cast(m.hero, SkillType::Shoot, left, 7000);
         EXPECT_TRUE(m.TickUntil([&] { return ball.mComBall->mHolder == nullptr; }, 10));
         EXPECT_TRUE(m.TickUntil([&] { return m.Ahead(ball) < m.Ahead(dog) - 2000; }, 20));
     }},
    {Rufus, "the dog's Pounce ends at the first enemy and slows him",
     [](KitBench& m) {
         Obj& dog = m.Follower(m.hero, ObjComType::Follow);
         m.Put(m.enemy, 3000);
         m.Tick();
         // Cast by the dog itself, not by its master.
         m.Cast(dog, ownSkill, right);
         m.Tick(12);
         EXPECT_GT(LostHP(m.enemy), 0);
         EXPECT_TRUE(m.Has(m.enemy, slowBuff));
         // The enemy stood at 3000, and the dog must not have run past him.
         EXPECT_LT(m.Ahead(dog), 3000);
     }},
    {Rufus, "Straight Through carries him past an enemy, who is thrown",
     [](KitBench& m) {
         const auto& range = m.hero.mComProp->mSkillRangeInfo[ultimate];
         ASSERT_TRUE(range);
         m.Put(m.enemy, 3000);
         m.Use(ultimate, 14);
         // The reach comes from the table; a tenth is left as tolerance. It is measured from the
         // centre spot, where he started.
         EXPECT_GT(m.Ahead(m.hero), range->nNormalRange * 9 / 10);
         EXPECT_GT(LostHP(m.enemy), m.AttackDamage());
         EXPECT_TRUE(m.Has(m.enemy, 502));
     }},
    {Rufus, "he gets faster as he runs, and his dog takes some of his damage",
     [](KitBench& m) {
         const Obj& dog = m.Follower(m.hero);
         m.Restart();
         m.Tick();
         EXPECT_LT(m.Hurt(m.hero, 1000), 1000);
         // The dog's share isn't looked for at once but after two more ticks.
         m.Tick(2);
         EXPECT_GT(LostHP(dog), 0);
         const int32_t usual = m.Speed(m.hero);
         m.Walk(m.hero, up);
         m.Tick(20);
         EXPECT_GT(m.Speed(m.hero), usual);
     }},
    {Vera, "Nettle Trap waits for an enemy, slows him and stings on",
     [](KitBench& m) {
         // Five seconds go by with the trap at 4000 and the enemy at 14000, and he must be unhurt
         // until he walks into it.
         m.Use(ownSkill, 100, 4000);
         EXPECT_EQ(LostHP(m.enemy), 0);
         m.Walk(m.enemy, left);
         EXPECT_TRUE(m.TickUntil([&m] { return m.Has(m.enemy, slowBuff); }, 60));
         m.Tick(2);
         // Taken after the slowing began, so a further loss shows that the trap goes on stinging.
         const int32_t atFirst = LostHP(m.enemy);
         EXPECT_TRUE(m.TickUntil([&] { return LostHP(m.enemy) > atFirst; }, 60));
     }},
    {Vera, "Into the Brambles hides her until she strikes, and then stings and marks",
     [](KitBench& m) {
         m.Put(m.enemy, 2500);
         m.Use(ultimate, 20);
         // A second after the cast she must still be hidden and the enemy, though just 2500 away,
         // still unmarked. It is her own attack that ends the one and brings the other.
         EXPECT_TRUE(m.Is(m.hero, ObjFlagID::Stealth));
         EXPECT_FALSE(m.Has(m.enemy, markedBuff));
         m.Use(SkillType::Attack, 6);
         EXPECT_FALSE(m.Is(m.hero, ObjFlagID::Stealth));
         EXPECT_TRUE(m.Has(m.enemy, markedBuff) && (m.Has(m.enemy, 603) || m.Has(m.enemy, 604)));
     }},
    {Vera, "badly hurt she is faster",
     [](KitBench& m) {
         const int32_t usual = m.Speed(m.hero);
         // Leaves her about a tenth of her hit points, so she is badly hurt but alive.
         m.Hurt(m.hero, m.hero.mComProp->Get(ObjPropID::MaxHP) * 9 / 10);
         m.Tick();
         EXPECT_GT(m.Speed(m.hero), usual);
     }},
};

TEST(GameHeroes, KitsDoWhatTheyAreForAtBothLevels) {
    for (const KitCase& kit : kitCases) {
        for (const uint32_t level : {0, 1}) {
            SCOPED_TRACE(Format("{0}, at level {1}", kit.szWhatFor, level + 1));
            // For Iris at the second level this is 2001, which gives the skills 2101 and 2201. The
            // passive skill has no levels, so the level is taken off again and it stays 2400.
            const uint32_t first = kit.nRoleID * 1000 + level;
            // The bench takes Bruno's passive skill away unless a row names it.
            KitBench match(kit.nRoleID, {Format("Role nID={0} nActorSkillID={1} nUltimateID={2} nPassiveSkillID={3}",
                                                uint32_t{kit.nRoleID}, first + 100, first + 200, first - level + 400)});
            LogCapture log;
            // Counted after the bench is built, so only errors from the case itself make it fail,
            // and the log then tells what they were.
            const size_t errors = TRACE::ErrorCount();
            kit.show(match);
            EXPECT_EQ(TRACE::ErrorCount(), errors) << log.Text();
        }
    }
}

TEST(GameHeroes, AttacksHit) {
    for (const uint32_t nRoleID : HeroIDs()) {
        KitBench match(static_cast<GameHero>(nRoleID), {});
        match.Put(match.enemy, 1500);
        match.Use(SkillType::Attack, 10);
        // Exactly the damage from the role's row, so the attack has to hit once and not twice. Ten
        // ticks must also be enough for the cast to end.
        EXPECT_EQ(LostHP(match.enemy), Scp<SchemeRole>().Get(nRoleID)->nDamage) << nRoleID;
        EXPECT_FALSE(IsCasting(match.hero)) << nRoleID;
    }
}

TEST(GameSceneSkills, DropPickUpsThatHelp) {
    for (const uint32_t nSceneID : PitchIDs()) {
        MatchBench match({.nSceneID = nSceneID, .hasGameRows = true});
        Obj& hero = match.Hero(camp1, {2000, 2000});
        match.SceneSkills();
        const Obj* pickUp = nullptr;
        // The hero is alone on the pitch, so whatever else turns up is taken for the pick-up.
        const auto isThere = [&] {
            for (const Obj* obj : *match.mObjManager)
                if (obj != &hero) pickUp = obj;
            return pickUp != nullptr;
        };
        ASSERT_TRUE(match.TickUntil(isThere)) << nSceneID;
        match.Tick(20);
        // He starts 1500 to the left and walks over it; ten ticks have to be enough to take it and
        // get one of the two buffs.
        hero.mComBase->SetPosition(pickUp->mComBase->mPosition + left * 1500);
        match.Walk(hero, right);
        const auto isHelped = [&hero] { return KitBench::Has(hero, 10) || KitBench::Has(hero, 11); };
        EXPECT_TRUE(match.TickUntil(isHelped, 10)) << nSceneID;
    }
}

TEST(GameSceneSkills, TheBreweryWhistlesEverybodyOnForTheLastGoal) {
    MatchBench match({.nSceneID = 2, .hasGameRows = true});
    const Obj& home = match.Hero(camp1, {2000, 2000});
    const Obj& away = match.Hero(camp2, {42000, 24000});
    match.SceneSkills();
    match.nCurTime = 60000;
    // Both must have the buff at the same time, and they stand in far corners, so a pick-up that
    // helps one of them isn't enough.
    const auto areQuick = [&] { return KitBench::Has(home, 10) && KitBench::Has(away, 10); };
    // 25 seconds without the buff on both, as long as no side is one goal short of winning.
    EXPECT_FALSE(match.TickUntil(areQuick, 500));
    // One goal short of the winning score, so the whistle has to come within two ticks.
    match.mStatisticsCenter->mScore[TeamType::Home] = match.mDungeonScheme->nWinScore - 1;
    EXPECT_TRUE(match.TickUntil(areQuick, 2));
}

TEST(GameHeroes, PassTheBall) {
    for (const uint32_t nRoleID : HeroIDs()) {
        MatchBench match({.hasGameRows = true});
        Obj& hero = match.Hero(1, centre, nRoleID);
        const Obj& ball = match.Ball(centre);
        ball.mComBall->PickUp(hero);
        match.Tick();
        match.Cast(hero, SkillType::Shoot);
        match.Tick(20);
        // One second after the cast the ball may be loose or with somebody else, but not with him,
        // and his cast has to be over.
        EXPECT_NE(ball.mComBall->mHolder, &hero) << nRoleID;
        EXPECT_FALSE(IsCasting(hero)) << nRoleID;
    }
}

}  // namespace
}  // namespace VoWorld
