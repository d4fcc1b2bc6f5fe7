// Every condition of a behaviour tree, read from its text and asked with and without "tomeet" in a few scenes.

#include <gtest/gtest.h>

#include <map>
#include <set>
#include <string>
#include <vector>

#include "base/text/convert.h"
#include "base/text/enum_name.h"
#include "base/text/format.h"
#include "support/match_bench.h"
#include "world/ai/conditions/kinds.h"
#include "world/ai/executor.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/pitch/goalie.h"

namespace VoWorld {
namespace {

// When a condition is met.
enum class ConditionAnswer {
    Yes,     // only with "tomeet"
    No,      // only without it
    Always,  // either way
    Never,
};

// The pitch is 36000 by 22000, and its goals are at (-2000, 11000) and (38000, 11000). All heroes have a radius of 500.
// The unit is `me`, so the target "index=1" is `mate`, "enemy=true index=1" is `foe`, and "enemy=true index=3" nobody.
struct ConditionStage : MatchBench {
    // The heroes, the ball and the context are members and exist before this body runs. The
    // context must know its owner before a condition is asked. Shoot ranges are set after the
    // tick; with nShootDoorRange=80 a shoot range of 10000 gives 8000 as the limit for the door
    // conditions.
    ConditionStage()
        : MatchBench({.rows = {"Role nID=1 nRadius=500 nHP=1000 nPickupRange=300 nShootDoorRange=80",
                               "Role nID=1 nActorSkillID=1100 nUltimateID=5200", "Dungeon nID=1 nBallRadius=350",
                               "Skill nID=1000 bDefaultCool=True", "Skill nID=1100 bDefaultCool=False",
                               "Skill nID=1300 bDefaultCool=True", "Skill nID=5200 bDefaultCool=True"}}) {
        context.mOwner = &me;
        Tick();
        for (Obj* hero : {&me, &mate, &farMate, &foe, &farFoe})
            RangeOf(*hero, SkillType::Shoot).nNormalRange = 10000;
    }

    // Returns the hero's own record, so an assignment to the result changes him. He must already
    // have a record for this type, since the pointer is followed unchecked.
    static SSkillRangeInfo& RangeOf(Obj& hero, SkillType type) { return *hero.mComProp->mSkillRangeInfo[type]; }
    // Sets the place directly, without a walk or a tick, so the next question already sees it.
    static void Put(Obj& obj, KyVector2 place) { obj.mComBase->mPosition = place; }
    static void Flag(Obj& obj, std::initializer_list<ObjFlagID> flags) {
        for (const ObjFlagID flag : flags)
            obj.mComProp->AddFlag(flag);
    }
    // Goals() and CreateGoalie() must run before the loops, which follow pointers to what they
    // made. The two goalies get different heights and opposite patrol directions, so that a
    // condition which picked the wrong one would give another answer: `me` faces the one at 12000
    // going up, `foe` the one at 10000 going down.
    void GoalsAndGoalies() {
        Goals();
        CreateGoalie();
        for (const auto& goal : mGroundManager->mGoals)
            goal->mPosition = {goal->nCamp == camp1 ? -2000 : 38000, 11000};
        for (const TeamType team : {TeamType::Home, TeamType::Away}) {
            Obj& goalie = *mObjManager->GetGoalie(team, false);
            goalie.mComBase->mPosition.z = team == TeamType::Home ? 10000 : 12000;
            goalie.GetCom<ObjComGoalie>()->m_PatrolDir = team == TeamType::Home ? down : up;
        }
    }
    // The camp and the flag are what the settings "enemy" and "bulletFlag" select by. Some scenes
    // also register such a bullet as a pick-up.
    Obj& Bullet(KyVector2 place, KyVector2 dir, uint32_t nCamp, uint32_t nFlag) {
        SObjComBulletInit init;
        init.nCamp = nCamp;
        init.nFlag = nFlag;
        return *CreateBullet<InertBullet>(place, dir, init);
    }

    // settings are the node's attributes: "index=1 value=300".
    bool IsMet(BTConditionFlagID flag, const std::string& settings, bool bToMeet) {
        // Turns "index=1 value=300" into " index='1' value='300'". Only a part with exactly one
        // equals sign is taken, so empty settings add no attributes. A list such as
        // "bulletFlag=3;7" stays whole, because settings are parted at spaces alone.
        std::string attributes;
        for (const std::string_view setting : Split(settings, ' '))
            if (const auto parts = Split(setting, '='); parts.size() == 2)
                attributes += Format(" {0}='{1}'", parts[0], parts[1]);
        // The settings take the way of a real tree: they become XML, ReadTree makes the record
        // from it, and the node is created from that record. This way a case also covers the
        // reading of its attributes.
        VoXMLReader reader;
        reader.Load("tree",
                    Format("<root><Tree type='1'><Leaf type='4' flag='{0}' tomeet='{1}'{2}/></Tree></root>", flag,
                           bToMeet ? "true" : "false", attributes),
                    0);
        // The node is new for each question, so it can't carry anything over from the last one.
        // What the stage and the context hold does carry over.
        const auto node = NewConditionNode(flag);
        if (!node) throw std::invalid_argument(EnumName(flag) + " isn't in conditions/kinds.cpp");
        // The tree has type 1, hence at(1). Create returns false for a record it can't use, and
        // the exception then names the condition and its settings, so this isn't mistaken for an
        // answer of Never.
        if (!node->Create(*ReadTree(reader).at(1).init))
            throw std::invalid_argument(EnumName(flag) + " refuses \"" + settings +
                                        "\", or behaviour_tree.cpp reads its settings into another record");
        return node->Update(context, tickTime) == BTResult::Success;
    }
    // Asks twice on the same stage, first with "tomeet" and then without, and folds the two
    // results into one answer. Success and failure give Yes, failure and success No, two successes
    // Always and two failures Never. Always and Never thus mark the settings where "tomeet" makes
    // no difference.
    ConditionAnswer Ask(BTConditionFlagID flag, const std::string& settings) {
        using enum ConditionAnswer;
        if (IsMet(flag, settings, true)) return IsMet(flag, settings, false) ? Always : Yes;
        return IsMet(flag, settings, false) ? No : Never;
    }

    // Many limits in the cases are distances from here. Some are taken between centres, as the
    // 2000 to the ball; others leave out both radii, so the foe at 5000 is in range from 5000 -
    // 500 - 500 = 4000, and the mate at 4000 from 3000.
    Obj& me = Hero(camp1, {10000, 11000});
    Obj& mate = Hero(camp1, {10000, 15000});    // 4000 from me
    Obj& farMate = Hero(camp1, {4000, 3000});   // 10000
    Obj& foe = Hero(camp2, {13000, 7000});      // 5000
    Obj& farFoe = Hero(camp2, {30000, 11000});  // 20000
    Obj& ball = Ball({12000, 11000});           // 2000
    AIExecutorBT context;
};

// The settings are plain text for IsMet, in the form "name=value" with spaces between them.
struct ConditionCase {
    BTConditionFlagID flag;
    const char* settings;
    ConditionAnswer answer;
};

// All cases of a scene are asked on one stage, after `arrange` has run once. The name appears in
// the message when a case fails.
struct ConditionScene {
    const char* name;
    void (*arrange)(ConditionStage& stage);
    std::vector<ConditionCase> cases;
};

// Cases often come in pairs that differ by one, to fix a limit from both sides. The foe is (3000,
// -4000) from `me`, an angle of 53.13 degrees, so 53 is exceeded and 54 isn't. The same holds for
// 143 and 144, and for 126 and 127, measured from other axes. Doors count from the goals at -2000
// and 38000: farFoe at x 30000 is 32000 from ours and 8000 from theirs. Whoever moves an object
// must work these numbers out again.
std::vector<ConditionScene> ConditionScenes() {
    using enum BTConditionFlagID;
    using enum ConditionAnswer;
    using enum ObjFlagID;
    return {
        {"open play",
         [](ConditionStage& s) {
             s.GoalsAndGoalies();
             // Between edges the mate is 3000 away and the foe 4000. An attack range of 3000
             // therefore just reaches the mate but not the foe, and 4000 for the actor skill just
             // reaches the foe.
             s.RangeOf(s.me, SkillType::Attack).nAIRange = 3000;
             s.RangeOf(s.me, SkillType::ActorSkill).nAIRange = 4000;
             // One less than the 3000 to the mate, so that he is just out of range.
             s.RangeOf(s.me, SkillType::Ultimate).nAIRange = 2999;
             // Exactly the 4000 between the edges, which isn't enough: C_InEnemyAttackRange
             // answers No here, and Yes further down, where 2999 meets a range of 3000.
             s.RangeOf(s.foe, SkillType::Attack).nAIRange = 4000;
             // Covers the whole 20000 to `me`, and still C_InEnemyAttackRange answers No. A far
             // foe with a long reach doesn't count while another is nearer.
             s.RangeOf(s.farFoe, SkillType::Attack).nAIRange = 50000;
             // Leaves 559 of 1000 HP. The percentage is cut to 55, so it exceeds 54 but not 55,
             // although 55.9 would.
             s.me.mComProp->Add(ObjPropID::HP, -441);
             // The time must exceed the interval: 2999 is met and 3000 isn't. The attack has no
             // entry, and so its condition fails even with an interval of 0.
             s.context.mSkillUseTime[SkillType::ActorSkill] = 3000;
             // A speed of exactly 700 meets the condition with and without "tomeet", hence Always
             // at the limit, with Yes below it and No above.
             s.ball.mComBall->mSpeed = 700;
             // C_CombatTime compares this directly. C_CombatTime2 takes the remainder by
             // "percent": 25000 leaves 5000 after division by 10000, which exceeds 4999 but not
             // 5000. A divisor of 0 answers Never.
             s.nCurTime = 25000;
             // Home has 1 and away 3. For `me` the difference is 1 - 3 = -2, which exceeds -3 but
             // not -2.
             s.mStatisticsCenter->mScore = {1, 3};
         },
         {
             {C_HPPercent, "percent=54", Yes},
             {C_HPPercent, "percent=55", No},
             {C_CanMove, "", Yes},
             {C_CanSkill, "", Yes},
             {C_SkillPreCheck, "skillType=0", Always},
             {C_SkillPreCheck, "skillType=1", Never},  // cooling
             {C_SkillPreCheck, "skillType=2", Never},  // no energy
             {C_SkillPreCheck, "skillType=3", Never},  // no ball
             {C_SkillPreCheck, "skillType=4", Never},  // no such skill
             {C_SkillInterval, "skillType=1 interval=2999", Always},
             {C_SkillInterval, "skillType=1 interval=3000", Never},
             {C_SkillInterval, "skillType=0 interval=0", Never},
             {C_IsMoving, "", No},
             {C_IsSkillRunning, "", No},
             {C_InEnemyPenalty, "", No},
             {C_IsWeak, "", No},
             {C_IsDeath, "", No},
             {C_SelfIsDizzy, "", No},
             {C_EnemyInRange, "range=4000", Yes},
             {C_EnemyInRange, "range=3999", No},
             {C_EnemyInMySkillRange, "skillType=1", Yes},
             {C_EnemyInMySkillRange, "skillType=0", No},
             {C_EnemyInMySkillRange, "skillType=4", Never},
             {C_FriendInMySkillRange, "skillType=0", Yes},
             {C_FriendInMySkillRange, "skillType=2", No},
             {C_InEnemyAttackRange, "", No},
             {C_SelfHighestZ, "", Never},
             {C_SelfLowestZInMyTeam, "", Never},

             {C_SelfHoldBall, "", No},
             {C_FriendHoldBall, "", Never},
             {C_EnemyHoldBall, "", Never},
             {C_NoOneHoldBall, "", Always},
             {C_LastHolderIsEnemy, "", Never},
             {C_InHolderShootRange, "", Never},
             {C_BallInRange, "range=2000", Yes},
             {C_BallInRange, "range=1999", No},
             {C_DisWithBall, "value=1999", Yes},
             {C_DisWithBall, "value=2000", No},
             {C_BallInPickupRange, "", No},
             {C_IsNearestBall, "", Yes},
             {C_CompareBallDirAngleToEnemyEndLine, "value=0", No},
             {C_CompareBallDisEnemyEndLine, "value=23999", Yes},
             {C_CompareBallDisEnemyEndLine, "value=24000", No},
             {C_CompareBallMoveSpeed, "value=699", Yes},
             {C_CompareBallMoveSpeed, "value=700", Always},
             {C_CompareBallMoveSpeed, "value=701", No},
             {C_ExistEnemyFakeBall, "", Never},
             {C_CompareFakeBallDisWithMe, "value=0", Never},

             {C_TargetHPPercent, "index=1 value=99", Yes},
             {C_TargetHPPercent, "index=0 value=55", No},
             {C_TargetIsAI, "index=1", No},
             {C_TargetIsWeak, "index=1", No},
             {C_TargetIsSlip, "index=1", Never},
             {C_TargetIsStealth, "index=1", No},
             {C_TargetBeBlind, "index=1", No},
             {C_TargetBeReverse, "index=1", No},
             {C_TargetHoldBall, "index=1", No},
             {C_TargetHoldBall, "keepball=true", Never},
             {C_TargetIsHoldFakeBall, "index=1", No},
             {C_TargetIsControlBall, "index=1", No},
             {C_TargetIsLastHolder, "index=1", No},
             {C_TargetAndBallDisWithMe, "index=1", Yes},
             {C_TargetAndBallDisWithMe, "index=0", No},
             {C_TargetOutOfMyRange, "enemy=true index=1 value=4999", Yes},
             {C_TargetOutOfMyRange, "enemy=true index=1 value=5000", No},
             {C_TargetOutOfMyRange, "enemy=true index=3 value=0", Never},
             {C_TargetOutOfMyRange, "enemy=true index=0 value=0", Never},
             {C_TargetNearestWithMe, "index=1 value=9000", Yes},
             {C_TargetNearestWithMe, "enemy=true index=1 value=9000", No},
             {C_TargetNearestWithMe, "index=1 value=2999", Never},
             {C_TargetNearestWithMeInMyTeam, "enemy=true index=1 value=4000", Yes},
             {C_TargetNearestWithMeInMyTeam, "enemy=true index=1 value=3999", Never},
             {C_TargetNearestWithMeInMyTeam, "index=1 value=9000", Yes},
             {C_TargetNearestWithMeInMyTeam, "index=0 value=9000", No},
             {C_TargetDirAngleWithMe, "enemy=true index=1 value=53", Yes},
             {C_TargetDirAngleWithMe, "enemy=true index=1 value=54", No},
             {C_TargetDirToMeAngleZ, "enemy=true index=1 value=143", Yes},
             {C_TargetDirToMeAngleZ, "enemy=true index=1 value=144", No},
             {C_TargetDirToMeAngleX, "enemy=true index=1 value=53", Yes},
             {C_TargetDirToMeAngleX, "enemy=true index=1 value=54", No},
             {C_TargetInRangeHaveEnemy, "enemy=true index=1 value=4000", Yes},
             {C_TargetInRangeHaveEnemy, "index=1 value=4000", No},
             {C_TargetInRangeHaveTeammate, "index=1 value=3000", Yes},
             {C_TargetInRangeHaveTeammate, "enemy=true index=1 value=9000", No},
             {C_EnemyCountInRange, "enemy=true index=1 range=8000 value=1", Yes},
             {C_EnemyCountInRange, "enemy=true index=1 range=8000 value=2", No},
             {C_TargetDisEnemyEndLine, "index=0 value=4000", Yes},
             {C_TargetDisEnemyEndLine, "enemy=true index=1 value=4000", No},
             {C_TargetDisEnemyEndLine, "index=0 value=9000", Never},
             {C_TargetDisEnemyEndLine, "index=0 value=0", Always},
             {C_TargetZ, "index=1 value=14999", Yes},
             {C_TargetZ, "index=1 value=15000", No},
             {C_TargetDisSelfEndLine, "enemy=true index=1 value=12999", Yes},
             {C_TargetDisSelfEndLine, "enemy=true index=1 value=13000", No},
             {C_TargetDisMyDoor, "enemy=true index=2 value=31999", Yes},
             {C_TargetDisMyDoor, "enemy=true index=2 value=32000", No},
             {C_TargetDisEnemyDoor, "enemy=true index=2 value=7999", Yes},
             {C_TargetDisEnemyDoor, "enemy=true index=2 value=8000", No},
             {C_TargetXDistance, "enemy=true index=1 value=2999", Yes},
             {C_TargetXDistance, "enemy=true index=1 value=3000", No},
             {C_TargetSelfDoorAngle, "enemy=true index=1 value=126", Yes},
             {C_TargetSelfDoorAngle, "enemy=true index=1 value=127", No},
             {C_TargetEnemyDoorAngle, "enemy=true index=1 value=53", Yes},
             {C_TargetEnemyDoorAngle, "enemy=true index=1 value=54", No},

             {C_DoorInMyRange, "", No},
             {C_DoorInEnemyRange, "", Never},
             {C_EnemyOnShootWay, "", Yes},
             {C_CompareEnemyGoalieZ, "value=11999", Yes},
             {C_CompareEnemyGoalieZ, "value=12000", Always},
             {C_CompareEnemyGoalieZ, "value=12001", No},
             {C_GoalieMoveDir, "", Yes},
             {C_InSelfPenalty, "", No},
             {C_CombatTime, "value=24999", Yes},
             {C_CombatTime, "value=25000", No},
             {C_CombatTime, "value=-1", Yes},
             {C_CombatTime2, "percent=10000 value=4999", Yes},
             {C_CombatTime2, "percent=10000 value=5000", No},
             {C_CombatTime2, "percent=0 value=0", Never},
             {C_CombatSelfScore, "value=0", Yes},
             {C_CombatSelfScore, "value=1", No},
             {C_CombatEnemyScore, "value=2", Yes},
             {C_CombatEnemyScore, "value=3", No},
             {C_CombatScoreSub, "value=-3", Yes},
             {C_CombatScoreSub, "value=-2", No},
             {C_RealPlayerInMyTeam, "", Yes},
             {C_CompareSurviveInMyTeam, "value=1", Yes},
             {C_CompareSurviveInMyTeam, "value=2", Always},
             {C_CompareSurviveInMyTeam, "value=3", No},
             {C_Probability, "probability=-1", Yes},
             {C_Probability, "probability=1000", No},

             {C_OutOfRangeCreator, "", Never},
             {C_BehindCreator, "", Never},
             {C_BallInRangeCreator, "", Never},
             {C_InPickUpRangeCreator, "", Never},
             {C_TargetInRangeCreator, "skillType=1", Never},
             {C_TargetInSkillRange, "skillType=1", Never},
             {C_DogIsAttack, "", Never},
         }},
        {"seen by the away side",
         [](ConditionStage& s) {
             s.GoalsAndGoalies();
             // The same pitch is now judged by the other team, so sides must swap. Its enemy end
             // line is at x 0, which puts the ball 12000 away, and its own at 36000, which is
             // 36000 - 13000 = 23000 from the foe. The score difference becomes 3 - 1 = 2.
             s.context.mOwner = &s.foe;
             s.mStatisticsCenter->mScore = {1, 3};
         },
         {
             {C_CompareBallDirAngleToEnemyEndLine, "value=179", Yes},
             {C_CompareBallDisEnemyEndLine, "value=12000", No},
             {C_TargetDisSelfEndLine, "index=0 value=22999", Yes},
             {C_TargetDisEnemyEndLine, "index=0 value=4000", Yes},
             {C_TargetDisEnemyDoor, "enemy=true index=1 value=12000", No},
             {C_SelfLowestZInMyTeam, "", Yes},
             {C_EnemyOnShootWay, "", No},
             {C_CompareEnemyGoalieZ, "value=10000", Always},
             {C_GoalieMoveDir, "", No},
             {C_CombatSelfScore, "value=2", Yes},
             {C_CombatScoreSub, "value=1", Yes},
         }},
        {"without goals, and with the ball in one",
         [](ConditionStage& s) { s.Flag(s.ball, {OnGoal}); },
         {
             {C_SelfHoldBall, "", Never},
             {C_NoOneHoldBall, "", Never},
             {C_BallInRange, "range=2000", Never},
             {C_DisWithBall, "value=0", Never},
             {C_BallInPickupRange, "", Never},
             {C_IsNearestBall, "", Never},
             {C_CompareBallDirAngleToEnemyEndLine, "value=0", Never},
             {C_CompareBallDisEnemyEndLine, "value=0", Never},
             {C_CompareBallMoveSpeed, "value=0", Never},
             {C_TargetIsLastHolder, "index=0", Never},
             {C_TargetAndBallDisWithMe, "index=1", Never},
             {C_DoorInMyRange, "", Never},
             {C_EnemyOnShootWay, "", Never},
             {C_CompareEnemyGoalieZ, "value=0", Never},
             {C_GoalieMoveDir, "", Never},
             {C_TargetDisMyDoor, "index=0 value=0", Never},
             {C_TargetXDistance, "index=0 value=0", Never},
             {C_TargetSelfDoorAngle, "index=1 value=0", Never},
         }},
        {"I have the ball before their goal",
         [](ConditionStage& s) {
             s.GoalsAndGoalies();
             // The pick-up makes `me` the holder and the last holder. The places are set
             // afterwards and by hand, since no tick follows that would bring the ball along.
             s.ball.mComBall->PickUp(s.me);
             // The goal at 38000 is 7999 away, one less than the 8000 that 80 percent of the shoot
             // range allows.
             s.Put(s.me, {30001, 11000});
             // The ball is 1150 from `me`, and that is just within reach: his radius of 500, the
             // pick-up range of 300 and the ball's radius of 350.
             s.Put(s.ball, {31151, 11000});
             // C_InEnemyPenalty is met in this scene with the flag set by hand. His place in the
             // right half keeps C_InSelfPenalty from being met.
             s.Flag(s.me, {InPenalty});
             // Pays for the ultimate. In open play the same check of skill 2 fails for want of
             // energy.
             s.me.mComProp->Add(ObjPropID::Energy, 100000);
             // This limit includes its own value: a time of 800 meets 800 and fails 801, unlike
             // the times of the last shot and pass in the next scene.
             s.me.mComProp->Set(ObjPropID::HoldBallTime, 800);
         },
         {
             {C_SelfHoldBall, "", Yes},
             {C_FriendHoldBall, "", Never},
             {C_NoOneHoldBall, "", Never},
             {C_LastHolderIsEnemy, "", No},
             {C_BallInPickupRange, "", Yes},
             {C_SkillPreCheck, "skillType=2", Always},
             {C_SkillPreCheck, "skillType=3", Always},
             {C_InEnemyPenalty, "", Yes},
             {C_InSelfPenalty, "", No},
             {C_DoorInMyRange, "", Yes},
             {C_DoorInEnemyRange, "", Never},
             {C_TargetHoldBallTime, "keepball=true value=800", Yes},
             {C_TargetHoldBallTime, "keepball=true value=801", No},
         }},
        {"a mate has the ball",
         [](ConditionStage& s) {
             s.ball.mComBall->PickUp(s.mate);
             s.Put(s.ball, {10850, 15000});
             // The holder is 4000 from `me`, and a range of exactly 4000 doesn't reach, so
             // C_InHolderShootRange is met only without "tomeet".
             s.RangeOf(s.mate, SkillType::Shoot).nNormalRange = 4000;
             // These two times differ, so a condition that read the other one would miss its
             // limit: 300 exceeds 299 for the shot, and 600 exceeds 599 for the pass.
             s.mate.mComProp->Set(ObjPropID::LastShootTime, 300);
             s.mate.mComProp->Set(ObjPropID::LastPassBallTime, 600);
         },
         {
             {C_SelfHoldBall, "", No},
             {C_FriendHoldBall, "", Always},
             {C_EnemyHoldBall, "", Never},
             {C_InHolderShootRange, "", No},
             {C_IsNearestBall, "", No},
             {C_TargetHoldBall, "index=1", Yes},
             {C_TargetIsLastHolder, "index=1", Yes},
             {C_TargetLastShootTime, "index=1 value=299", Yes},
             {C_TargetLastShootTime, "index=1 value=300", No},
             {C_TargetLastPassBallTime, "index=1 value=599", Yes},
             {C_TargetLastPassBallTime, "index=1 value=600", No},
         }},
        {"a foe has the ball before our goal",
         [](ConditionStage& s) {
             s.GoalsAndGoalies();
             s.ball.mComBall->PickUp(s.foe);
             // The foe is 7999 from our goal at -2000, just under his limit of 8000. The next
             // scene puts him at 6000, where the distance is 8000 and the answer turns to No.
             s.Put(s.foe, {5999, 11000});
             // The foe is 3999 away, or 2999 between the edges, which his attack range of 3000
             // just covers. No flag is set for the penalty area here.
             s.Put(s.me, {2000, 11000});
             s.RangeOf(s.foe, SkillType::Attack).nAIRange = 3000;
         },
         {
             {C_FriendHoldBall, "", Never},
             {C_EnemyHoldBall, "", Always},
             {C_LastHolderIsEnemy, "", Yes},
             {C_InHolderShootRange, "", Yes},
             {C_InEnemyAttackRange, "", Yes},
             {C_InSelfPenalty, "", Yes},
             {C_DoorInEnemyRange, "", Yes},
         }},
        {"a foe has the ball just out of range",
         [](ConditionStage& s) {
             s.GoalsAndGoalies();
             s.ball.mComBall->PickUp(s.foe);
             s.Put(s.foe, {6000, 11000});
         },
         {{C_DoorInEnemyRange, "", No}}},
        {"two balls",
         [](ConditionStage& s) {
             // This ball is made later and lies far from `me`, but close to the origin.
             // C_BallInRange still finds the first ball at 2000, while the comparisons of speed,
             // end line and last holder use this one: 900 exceeds 800, and 36000 - 1000 = 35000
             // exceeds 34999. Both kinds of choice must be kept apart.
             Obj& nearOrigin = s.Ball({1000, 1000});
             nearOrigin.mComBall->mSpeed = 900;
             // Only the last holder is set, not a holder. C_TargetIsLastHolder sees the mate, but
             // C_LastHolderIsEnemy answers Never, as it does in open play.
             nearOrigin.mComBall->mLastHolderID = s.mate.mID;
         },
         {
             {C_BallInRange, "range=2000", Yes},
             {C_CompareBallMoveSpeed, "value=800", Yes},
             {C_CompareBallDisEnemyEndLine, "value=34999", Yes},
             {C_TargetIsLastHolder, "index=1", Yes},
             {C_LastHolderIsEnemy, "", Never},
         }},
        {"I walk and a foe dashes",
         [](ConditionStage& s) {
             s.Walk(s.me, left);
             // The ultimate costs energy, so without this the foe couldn't cast it and the wait
             // below would have nothing to wait for.
             s.foe.mComProp->Add(ObjPropID::Energy, 100000);
             s.Cast(s.foe, SkillType::Ultimate, right, 8000);
             // Asks only once the foe has left his start at x 13000, when the dash is surely under
             // way.
             s.TickUntil([&s] { return s.foe.mComBase->mPosition.x > 13000; });
         },
         {{C_IsMoving, "", Yes}, {C_TargetIsSlip, "enemy=true index=1", Yes}}},
        {"I attack",
         [](ConditionStage& s) { s.Cast(s.me, SkillType::Attack, left); },
         {{C_IsSkillRunning, "", Yes}, {C_CanSkill, "", No}, {C_TargetIsSlip, "index=0", No}}},
        {"under spells",
         [](ConditionStage& s) {
             s.Flag(s.me, {MoveForbidden, SkillForbidden, Static});
             s.me.mComProp->Set(ObjPropID::StealthTime, 400);
             // HaveBall together with IsFakeBall counts as a decoy: the mate holds a fake ball,
             // and C_TargetHoldBall isn't met for him.
             s.Flag(s.mate, {Stealth, HaveBall, IsFakeBall});
             // BallControl is set without a ball here, and C_TargetIsControlBall still isn't met.
             // It takes the real Control call below, on farFoe.
             s.Flag(s.foe, {BeBlind, BallControl});
             s.Flag(s.farFoe, {ReverseAction});
             s.ball.mComBall->Control(s.farFoe);
         },
         {
             {C_CanMove, "", No},
             {C_CanSkill, "", No},
             {C_SkillPreCheck, "skillType=0", Never},
             {C_SelfIsDizzy, "", Yes},
             {C_SelfStealthTime, "time=399", Yes},
             {C_SelfStealthTime, "time=400", No},
             {C_TargetIsStealth, "index=1", Yes},
             {C_TargetIsHoldFakeBall, "index=1", Yes},
             {C_TargetHoldBall, "index=1", No},
             {C_TargetBeBlind, "enemy=true index=1", Yes},
             {C_TargetBeReverse, "enemy=true index=2", Yes},
             {C_TargetIsControlBall, "enemy=true index=1", No},  // the flag alone
             {C_TargetIsControlBall, "enemy=true index=2", Yes},
         }},
        {"all others are down, and the computer plays my mates",
         [](ConditionStage& s) {
             // The other two flags would give Yes for a healthy mate. Here they give No, which
             // shows that a weak hero is passed over as a target.
             s.Flag(s.mate, {Weak, Stealth, IsFakeBall});
             // With the mate weak and farMate dead no teammate survives, so a count of 0 is
             // exactly right and C_CompareSurviveInMyTeam answers Always.
             for (Obj* hero : {&s.farMate, &s.foe, &s.farFoe})
                 s.Flag(*hero, {Dead});
             s.mate.mComAI->bAI = true;
             // The computer can take over in two ways, and C_RealPlayerInMyTeam must respect both:
             // the mate is marked with bAI, while farMate is handed over by OnUseAI, with a tree
             // ID set first.
             s.farMate.mComAI->m_nAIID = 1;
             s.farMate.mComAI->OnUseAI(true);  // his player has left the controls
             // The mate is 1000 from the ball and `me` 3000, yet `me` counts as the nearest,
             // because a weak mate can't compete.
             s.Put(s.ball, {10000, 14000});
         },
         {
             {C_InEnemyAttackRange, "", No},
             {C_IsNearestBall, "", Yes},
             {C_SelfHighestZ, "", Always},
             {C_SelfLowestZInMyTeam, "", Never},  // the dead count
             {C_CompareSurviveInMyTeam, "value=0", Always},
             {C_RealPlayerInMyTeam, "", No},
             {C_TargetIsWeak, "index=1", Never},
             {C_TargetHoldBall, "index=1", Never},
             {C_TargetIsStealth, "index=1", No},
             {C_TargetIsHoldFakeBall, "index=1", No},
         }},
        {"I am dead, at the top",
         [](ConditionStage& s) {
             s.Flag(s.me, {Dead});
             // Level with the mate at 15000, which is enough to be the highest. Being dead doesn't
             // stop C_SelfHighestZ from being met, but it does make `me` useless as a target, so
             // his HP condition answers Never.
             s.Put(s.me, {20000, 15000});
             s.mate.mComAI->bAI = true;
         },
         {
             {C_IsDeath, "", Yes},
             {C_IsWeak, "", No},
             {C_SelfHighestZ, "", Yes},
             {C_SelfLowestZInMyTeam, "", No},
             {C_TargetIsAI, "index=1", Yes},
             {C_TargetHPPercent, "index=0 value=0", Never},
         }},
        {"I am weak, at the bottom, and two of us have no maximum of HP",
         [](ConditionStage& s) {
             s.Flag(s.me, {Weak});
             s.Put(s.me, {20000, 3000});
             // A maximum of 1000 - 1000 = 0 can't be divided by. The percentage then reads as 0,
             // which exceeds -1 but not 0. `me` serves C_HPPercent and the mate C_TargetHPPercent.
             for (Obj* hero : {&s.me, &s.mate})
                 hero->mComProp->Add(ObjPropID::MaxHP, -1000);
         },
         {
             {C_IsDeath, "", No},
             {C_IsWeak, "", Yes},
             {C_SelfHighestZ, "", No},
             {C_HPPercent, "percent=0", No},
             {C_TargetHPPercent, "index=1 value=-1", Yes},
             {C_TargetHPPercent, "index=1 value=0", No},
         }},
        {"bullets and a decoy of ours",
         [](ConditionStage& s) {
             // This one is (3000, 4000) short of `me`, so 5000 away, and flies right, 53.13
             // degrees off the line to him.
             s.Bullet({7000, 7000}, right, camp2, 7);
             // Ours is only 1000 away, so the limit at 5000 proves that "enemy=true" leaves it
             // out. It flies straight at `me`; the angle is 0 and doesn't exceed 0.
             s.Bullet({10000, 10000}, up, camp1, 7);
             s.FakeBall({20000, 11000}).mComCamp->SetCamp(camp1);
             s.Tick();
         },
         {
             {C_BulletDisWithMe, "bulletFlag=3;7 enemy=true range=4999", Yes},
             {C_BulletDisWithMe, "bulletFlag=3;7 enemy=true range=5000", No},
             {C_BulletDisWithMe, "bulletFlag=3 enemy=true", Yes},
             {C_BulletDirWithMe, "bulletFlag=7 enemy=true value=53", Yes},
             {C_BulletDirWithMe, "bulletFlag=7 enemy=true value=54", No},
             {C_BulletDirWithMe, "bulletFlag=7 value=0", No},
             {C_BulletDirWithMe, "bulletFlag=3 value=0", Never},
             {C_ExistEnemyFakeBall, "", No},
         }},
        {"an older decoy of ours, and a nearer one of theirs",
         [](ConditionStage& s) {
             // The older decoy is 10000 from `me` and the newer one 3000.
             // C_CompareFakeBallDisWithMe has its limit at 10000, so it measures the older one,
             // while C_ExistEnemyFakeBall still finds theirs. The order of these two lines
             // matters.
             s.FakeBall({20000, 11000}).mComCamp->SetCamp(camp1);
             s.FakeBall({7000, 11000}).mComCamp->SetCamp(camp2);
             s.Tick();
         },
         {
             {C_ExistEnemyFakeBall, "", Yes},
             {C_CompareFakeBallDisWithMe, "value=9999", Yes},
             {C_CompareFakeBallDisWithMe, "value=10000", No},
         }},
        {"a living mate and a dead foe are nearer to a pick-up",
         [](ConditionStage& s) {
             // The pick-up is exactly 5000 above `me`, and a range of 5000 includes it. The mate
             // stands only 1000 from it, but that doesn't keep C_IsNearestSceneProp from being
             // met.
             s.mObjManager->AddSceneProp(&s.Bullet({10000, 16000}, up, 0, 0), true);
             s.Put(s.foe, {11000, 16000});
             s.Flag(s.foe, {Dead});
         },
         {
             {C_IsNearestSceneProp, "range=5000", Yes},
             {C_IsNearestSceneProp, "range=4999", No},
             {C_IsNearestScenePropInBothTeams, "range=5000", No},
         }},
        {"nobody is dead near a pick-up",
         [](ConditionStage& s) { s.mObjManager->AddSceneProp(&s.Bullet({10000, 16000}, up, 0, 0), true); },
         {{C_IsNearestScenePropInBothTeams, "range=5000", Yes}}},
    };
}

TEST(TreeConditions, AnswerAsTheScenesAsk) {
    for (const ConditionScene& scene : ConditionScenes()) {
        // One stage serves a whole scene, so asking a condition mustn't change what a later case
        // relies on.
        ConditionStage stage;
        scene.arrange(stage);
        // The answers are compared by name, so that a failure prints Yes or Never and not a
        // number.
        for (const auto& [flag, settings, answer] : scene.cases)
            EXPECT_EQ(EnumName(stage.Ask(flag, settings)), EnumName(answer))
                << scene.name << ": " << EnumName(flag) << ' ' << settings;
    }
}

// This keeps the table above whole when a condition is added.
TEST(TreeConditions, HaveACaseOnEitherSide) {
    using enum BTConditionFlagID;
    using enum ConditionAnswer;
    // These have no scene in which they are met, so one kind of answer is enough for them below.
    // Give such a condition a case that is met, and it should leave this set.
    const std::set neverMet{C_OutOfRangeCreator,    C_BehindCreator,      C_BallInRangeCreator, C_InPickUpRangeCreator,
                            C_TargetInRangeCreator, C_TargetInSkillRange, C_DogIsAttack};
    // Gathers the kinds of answer per condition over all scenes, since the Yes and the No often
    // come from different ones.
    std::map<BTConditionFlagID, std::set<ConditionAnswer>> answers;
    for (const ConditionScene& scene : ConditionScenes())
        for (const ConditionCase& each : scene.cases)
            answers[each.flag].insert(each.answer);
    for (uint16_t number = 1; number < BTConditionFlagID::Max; ++number) {
        const auto flag = static_cast<BTConditionFlagID>(number);
        if (!EnumName(flag).starts_with("C_")) continue;  // a few numbers are left out
        // A condition without a case gets an empty set from the map and fails here too. Two
        // different answers are needed, so that a condition with a fixed result can't pass.
        EXPECT_GE(answers[flag].size(), neverMet.contains(flag) ? 1 : 2) << EnumName(flag);
        // A Yes calls for a No and the other way round, so "tomeet" is seen to work in both
        // directions. C_TargetIsWeak is the exception: a weak hero is passed over as a target, so
        // it has a No but can't have a Yes.
        EXPECT_EQ(answers[flag].contains(Yes), answers[flag].contains(No) && flag != C_TargetIsWeak) << EnumName(flag);
    }
}

// Later draws depend on it.
TEST(TreeConditions, ProbabilityDrawsOnceFrom0To1000) {
    ConditionStage stage;
    for (int draw = 0; draw < 50; ++draw) {
        // A copy of the generator tells the next number without using it up in the stage.
        MT19937 twin = stage.mMT;
        const int32_t drawn = twin.Range(0, 1000);
        // Alternates between the drawn number itself, which isn't exceeded, and one less, which
        // is. For a draw of 400 the condition fails with 400 and is met with 399. This is also why
        // -1 and 1000 are certain in the table above.
        const int32_t below = draw % 2;
        EXPECT_EQ(stage.IsMet(BTConditionFlagID::C_Probability, Format("probability={0}", drawn - below), true),
                  below == 1);
        // Both generators must stand at the same index afterwards, so the condition has drawn
        // once, no more and no less.
        EXPECT_EQ(stage.mMT.mti, twin.mti);
    }
}

}  // namespace
}  // namespace VoWorld
