// Every action of a behaviour tree, read from its text and given once.

#include <gtest/gtest.h>

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "base/text/enum_name.h"
#include "support/tree_bench.h"
#include "world/ai/actions/kinds.h"
#include "world/ball/ball.h"
#include "world/control/hero_actions.h"
#include "world/object/movement.h"

namespace VoWorld {
namespace {

// The pitch is 36000 by 22000, and its goals are at (-2000, 11000) and (38000, 11000). The unit is `me`, so the target
// "index='1'" is `low`, "index='2'" is `high`, and "enemy='true' index='1'" is `foe`. His skill is aimed at a place.
struct ActionStage : TreeBench {
    // The heroes and the ball are members, so they already stand on the pitch when this body runs.
    // Goals() has to come before the loop, which moves the goals it finds, and the tick then runs
    // the match once with everything in place.
    ActionStage() : TreeBench({.rows = {"Role nID=1 nRadius=500 nActorSkillID=6100", "Role nID=1 nShootDoorID=0"}}) {
        Goals();
        for (const auto& goal : mGroundManager->mGoals)
            goal->mPosition = {goal->nCamp == camp1 ? -2000 : 38000, 11000};
        Tick();
    }

    // Puts one action, alone in a sequence, into the hero's tree and updates his AI at once. No
    // tick of the match follows here, so the tests read the order he was given right after this
    // call.
    void Give(const Obj& hero, BTActionFlagID flag, const std::string& attributes) {
        // This reach shows in the expected places: a pass forward by `me` ends at 10000 + 15000 =
        // 25000, and one by the foe, who plays to the left, at 18000 - 15000 = 3000.
        for (const SkillType type : {SkillType::ActorSkill, SkillType::Shoot})
            hero.mComProp->mSkillRangeInfo[type]->nNormalRange = 15000;
        GiveTree(hero, Sequence(BTNodeType::SequenceAll, Action(flag, attributes)));
        hero.mComAI->Update(0);
    }
    // Empty when the hero has no move action, which is what a walking case without a place
    // expects.
    std::optional<KyVector2> WalkDirection(const Obj& hero) const {
        const auto* move = hero.mComAI->mActionManager.GetAction<AIActionMove>();
        return move ? std::optional(move->m_MoveDir) : std::nullopt;
    }
    // The last skill command that the views received for this hero tells where he aimed. Without
    // such a command the result is empty.
    std::optional<KyVector2> AimedPlace(const Obj& hero) const {
        const auto* cast = mViews.Last<ObjCommandSkill>(VoEventID::ObjView, VoEventType::ObjSkill, &hero);
        return cast ? std::optional(G::V2JV(cast->mSkillPos)) : std::nullopt;
    }

    // Seen from `me`, low is (4000, -3000) away, a distance of 5000, and high (-6000, 8000), a
    // distance of 10000. Ranges and places in the cases rest on these numbers, so whoever moves a
    // hero must work them out again.
    Obj& low = Hero(camp1, {14000, 5000});
    Obj& me = Hero(camp1, {10000, 8000});
    Obj& high = Hero(camp1, {4000, 16000});
    Obj& foe = Hero(camp2, {18000, 11000});  // he faces left
    Obj& ball = Ball({25000, 3000});
};

// Both tables use this record, but they read `place` differently: a walking case compares the
// direction to it, an aiming case the place itself.
struct ActionCase {
    BTActionFlagID flag;
    std::string attributes;
    std::optional<KyVector2> place;  // where he walks or aims to; none: he does nothing
    // Runs before the action is given; null leaves the stage as it was built. It is a plain
    // function pointer, so its lambdas can't capture anything.
    void (*arrange)(ActionStage& stage) = nullptr;
    KyVector2 from{10000, 8000};  // the place of the hero who acts
};

// Fleeing from low turns (4000, -3000) round and leads to (6000, 11000); (7000, 4000) lies at
// right angles to that. A defence of 50 percent keeps half of the 8544 between hero and foe: 18000
// - 4272 = 13728. The foe faces left, so offsetY 3000 takes x to 15000, and offsetX 2000 takes z
// to 13000. Equal min and max leave nothing to chance: 11000 + 3000 = 14000.
std::vector<ActionCase> WalkingCases() {
    using enum BTActionFlagID;
    using S = ActionStage;
    // In the A_AttackMove cases this target matters. With it low heads for z 4400, which is 40
    // percent of 11000, and high for 22000 - 4400 = 17600; without it both head for 11000.
    const std::string foe = "enemy='true' index='1' ";
    // It comes at `me` from 3000 to his right, so he flees to the left, or down when "vertical" is
    // set. A range of 2000 is too short to notice it. "enemy" and "bulletFlag" match its camp and
    // flag.
    const auto bullet = [](S& s) {
        SObjComBulletInit init;
        init.nCamp = camp2;
        init.nFlag = 7;
        s.CreateBullet<InertBullet>({13000, 8000}, left, init);
        s.Tick();
    };
    // Behind means against the ball's direction: it rolls up from (25000, 3000), so the place is
    // (25000, 0). For a ball at rest he does nothing.
    const auto rolling = [](S& s) {
        s.ball.mComBase->mDirection = up;
        s.ball.mComBall->SetSpeed(4000, -2000);
    };
    // Registers a hero as the scene prop, so the place to walk to is where high stands.
    const auto crate = [](S& s) { s.mObjManager->AddSceneProp(&s.high, true); };
    return {
        {A_MoveToNearestTeammate, "", {{14000, 5000}}},
        {A_MoveToNearestTeammate, "tomeet='true'", {{6000, 11000}}},
        {A_MoveToNearestEnemy, "", {{18000, 11000}}},
        {A_MoveToNearestSceneProp, "", {}},
        {A_MoveToNearestSceneProp, "", {{4000, 16000}}, crate},
        {A_MoveToBall, "", {{25000, 3000}}},
        {A_MoveToFakeBall, "", {}},
        {A_MoveToFakeBall, "", {{3000, 3000}}, [](S& s) { s.FakeBall({3000, 3000}), s.Tick(); }},
        {A_MoveBehindBall, "", {}},
        {A_MoveBehindBall, "", {{25000, 0}}, rolling},
        {A_MoveToEnemyDoor, "", {{38000, 11000}}},
        {A_MoveToSelfDoor, "", {{-2000, 11000}}},
        {A_RandomMoveToDoor, "enemy='true' min='3000' max='3000'", {{38000, 14000}}},
        {A_RandomMoveToDoor, "", {{-2000, 11000}}},
        {A_MoveToTarget, "index='2'", {{4000, 16000}}},
        {A_MoveToTarget, "index='2'", {}, [](S& s) { s.high.mComProp->AddFlag(ObjFlagID::Weak); }},
        {A_MoveToTarget, "enemy='true' index='0'", {}},
        {A_MoveToTarget, "keepball='true'", {}},
        {A_MoveToTarget, "keepball='true'", {{18000, 11000}}, [](S& s) { s.ball.mComBall->PickUp(s.foe); }},
        {A_MoveToTargetOffset, foe + "offsetX='2000' offsetY='3000'", {{15000, 13000}}},
        {A_MoveToTargetDefense, foe + "value='5000'", {{13000, 11000}}},
        {A_DefenseMove, foe + "percent='50'", {{13728, 11000}}},
        {A_MoveToTargetEscape, "index='1'", {{6000, 11000}}},
        {A_MoveToTargetEscape, "index='1' vertical='true'", {{7000, 4000}}},
        {A_EscapeBullet, "bulletFlag='7' enemy='true'", {{8000, 8000}}, bullet},
        {A_EscapeBullet, "bulletFlag='7' enemy='true' vertical='true'", {{10000, 6000}}, bullet},
        {A_EscapeBullet, "bulletFlag='7' enemy='true' range='2000'", {}, bullet},
        {A_AttackMove, foe + "percent='40'", {{38000, 11000}}},
        {A_AttackMove, foe + "percent='40'", {{38000, 4400}}, nullptr, {14000, 5000}},
        {A_AttackMove, foe + "percent='40'", {{38000, 17600}}, nullptr, {4000, 16000}},
        {A_AttackMove, "percent='40'", {{38000, 11000}}, nullptr, {14000, 5000}},
        {A_AttackMove, "percent='40'", {{38000, 11000}}, nullptr, {4000, 16000}},
        {A_MoveToCreator, "", {}},
        {A_MoveToBallInRangeCreator, "", {}},
        {A_MoveToCreatorTarget, "skillType='1'", {}},
    };
}

// A rebound aims at low mirrored in the lower border, (14000, -5000). That is (4000, -13000) from
// `me`, or 13601; stretched to 15000 it becomes (4411, -14337) and ends at (14411, -6337). Sixty
// percent of the 5000 to low puts a pass 3000 ahead of him, at x 17000. Rows that differ by one,
// such as 5000 and 5001, pin the limits down: low is exactly 5000 away and 4000 further forward.
std::vector<ActionCase> AimingCases() {
    using enum BTActionFlagID;
    using S = ActionStage;
    const std::string foe = "enemy='true' index='1' ";
    // Add changes a property by an amount, so the difference brings his speed to 4000. With
    // value='500' the guess leads him by 4000 * 500 / 1000 = 2000, to x 16000.
    const auto running = [](S& s) {
        s.Walk(s.foe, left);
        s.foe.mComProp->Add(ObjPropID::MoveSpeed, 4000 - s.foe.mComProp->Get(ObjPropID::MoveSpeed));
    };
    return {
        {A_PassBall, "", {{14000, 5000}}},
        {A_PassBallToTarget, "index='2'", {{4000, 16000}}},
        {A_PassBallToTarget, "index='1' tomeet='true'", {{6000, 11000}}},
        {A_PassBallToFreeTarget, "index='1' range='5000' value='6000'", {{14000, 5000}}},
        {A_PassBallToFreeTarget, "index='1' range='5001' value='6000'", {}},
        {A_PassBallToFreeTarget, "index='1' range='5000' value='6500'", {}},
        {A_PassBallToFrontTarget, "index='1' range='5000' value='4000'", {{14000, 5000}}},
        {A_PassBallToFrontTarget, "index='1' range='4999' value='4000'", {}},
        {A_PassBallToFrontTarget, "index='1' range='5000' value='4001'", {}},
        {A_PassBallForwardByPercent, "index='1' range='5000' percent='60'", {{17000, 5000}}},
        {A_PassBallForwardByPercent, "index='1' range='5001' percent='60'", {}},
        {A_PassBallForwardOfTarget, "index='1' value='2000'", {{16000, 5000}}},
        {A_PassBallForwardOfTarget, foe + "value='2000'", {{12000, 5000}}, nullptr, {18000, 11000}},
        {A_PassForward, "", {{25000, 8000}}},
        {A_PassForward, "", {{3000, 11000}}, nullptr, {18000, 11000}},
        {A_PassToTargetWithRebound, "index='1'", {{14411, -6337}}},
        {A_PassBallToCreator, "", {}},
        {A_ShootDoor, "min='-3000' max='-3000'", {{25000, 8000}}},
        {A_Skill, "skillType='1'", {{18000, 11000}}},
        {A_SkillToTarget, "skillType='1' index='2'", {{4000, 16000}}},
        {A_SkillToTarget, "skillType='1' index='3'", {}},
        {A_SkillToTargetGuess, foe + "skillType='1' value='500'", {{18000, 11000}}},
        {A_SkillToTargetGuess, foe + "skillType='1' value='500'", {{16000, 11000}}, running},
        {A_SkillToDoor, "skillType='1'", {{0, 11000}}},
    };
}

// Finds the hero who acts by his place and returns him, so that the caller can ask the stage what
// he did. The arrangement comes first and must leave him exactly on `from`.
Obj& GiveCase(ActionStage& stage, const ActionCase& c) {
    if (c.arrange) c.arrange(stage);
    for (Obj* hero : {&stage.low, &stage.me, &stage.high, &stage.foe}) {
        if (hero->mComBase->mPosition != c.from) continue;
        stage.Give(*hero, c.flag, c.attributes);
        return *hero;
    }
    // A mistyped `from` has to fail loudly, because a case that expects nothing would otherwise
    // seem to pass.
    throw std::invalid_argument("nobody stands there");
}

TEST(TreeActions, SendTheHeroToTheirPlace) {
    for (const ActionCase& c : WalkingCases()) {
        // Arrangements and orders change the stage, so each case gets a new one.
        ActionStage stage;
        // A place beyond the border counts as the nearest one on it.
        std::optional<KyVector2> expected;
        if (c.place) expected = G::GetDir(c.from, stage.mGroundManager->mWall->NearestInside(*c.place, 0));
        // Two empty optionals are equal: a case without a place passes only if the hero has no
        // move.
        EXPECT_EQ(stage.WalkDirection(GiveCase(stage, c)), expected) << EnumName(c.flag) << " " << c.attributes;
    }
}

TEST(TreeActions, AimAtTheirPlace) {
    for (const ActionCase& c : AimingCases()) {
        SCOPED_TRACE(Format("{0} {1}", EnumName(c.flag), c.attributes));
        ActionStage stage;
        const auto aimed = stage.AimedPlace(GiveCase(stage, c));
        // An aim must be there exactly when the case names a place. Where either is missing there
        // is no distance to measure, and the next line moves on.
        EXPECT_EQ(aimed.has_value(), c.place.has_value());
        if (!aimed || !c.place) continue;
        EXPECT_LT(G::Distance(*aimed, *c.place), 40) << aimed->ToString();
    }
}

TEST(TreeActions, AllHaveATest) {
    using enum BTActionFlagID;
    std::set<BTActionFlagID> tested = {A_Idle, A_StopSkill, A_SendFace};  // below, and in executor.cpp
    for (const auto& cases : {WalkingCases(), AimingCases()})
        for (const ActionCase& c : cases)
            tested.insert(c.flag);
    // Max itself is asked too. The comparison works both ways: an action that can be made needs a
    // case, and a number without a node mustn't have one.
    for (uint16_t number = 0; number <= Max; ++number) {
        const auto flag = static_cast<BTActionFlagID>(number);
        EXPECT_EQ(NewActionNode(flag) != nullptr, tested.contains(flag)) << number;
    }
}

TEST(TreeActions, TurnAHeroWhoWalksAndStopHim) {
    ActionStage stage;
    stage.Walk(stage.me, up);
    stage.Give(stage.me, BTActionFlagID::A_MoveToTarget, "index='1'");
    // Low is (4000, -3000) away, and a direction has the length 1000, so dividing by 5 gives (800,
    // -600).
    EXPECT_EQ(stage.WalkDirection(stage.me), (KyVector2{800, -600}));
    stage.Give(stage.me, BTActionFlagID::A_Idle, "");
    stage.Tick(3);
    EXPECT_FALSE(stage.me.mComAI->mIsMoving());
    EXPECT_EQ(stage.mViews.Count(VoEventID::ObjView, VoEventType::PlayAnim, &stage.me), 1u);
}

TEST(TreeActions, RestartTheTimeSinceTheSkill) {
    for (const BTActionFlagID flag : {BTActionFlagID::A_Skill, BTActionFlagID::A_SkillToTargetGuess}) {
        ActionStage stage;
        const std::string rested = stage.Condition(BTConditionFlagID::C_SkillInterval, "skillType='0' interval='475'");
        // A_SkillToTargetGuess may leave its skill out.
        const std::string attributes = flag == BTActionFlagID::A_Skill ? "skillType='0'" : "enemy='true' index='1'";
        // The condition guards the action with the time since skill 0. Both actions must set that
        // time back when they cast, or the condition would stay met and the count below would
        // differ.
        stage.GiveTree(stage.me, stage.Sequence(BTNodeType::SequenceAll, stage.Action(flag, attributes, rested)));
        stage.Tick(35);
        EXPECT_EQ(stage.mEvents.Count(VoEventID::Obj, VoEventType::ObjUnStealth, &stage.me), 3u) << EnumName(flag);
    }
}

TEST(TreeActions, HandAHeroBackWhenTheyStopHisSkill) {
    TreeBench match({.rows = {"Skill nID=1000 nCastType=1"}});
    Obj& hero = match.Hero(camp1, centre);
    const Obj& foe = match.Hero(camp2, {19500, 11000});
    match.BeginTree(
        match.Sequence(BTNodeType::SequenceAll, match.Action(BTActionFlagID::A_StopSkill, "skillType='0'")));
    // The hero needs the tree's ID before OnUseAI hands him to the computer.
    hero.mComAI->m_nAIID = TreeBench::nTreeID;
    hero.mComAI->OnUseAI(true);
    match.Tick(2);
    EXPECT_TRUE(hero.mComAI->GetAITrust()) << "there was nothing to stop";

    match.Cast(hero, SkillType::Attack, right);
    ASSERT_TRUE(IsCasting(hero));
    // The same tree gets him again, this time in the middle of an attack. Now A_StopSkill has
    // something to stop, and doing so ends the computer's control.
    hero.mComAI->OnUseAI(true);
    match.Tick(5);  // the tree drops itself while it runs
    EXPECT_FALSE(hero.mComAI->GetAITrust());
    // The attack was aimed at the foe's side, so his full HP shows that it was cut off before it
    // could hit.
    EXPECT_EQ(LostHP(foe), 0);
}

}  // namespace
}  // namespace VoWorld
