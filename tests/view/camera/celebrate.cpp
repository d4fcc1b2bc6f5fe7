/*
 * Checks the camera that celebrates a goal. It stands before the scorer, on the side away from the
 * goal, draws back while it looks at him, and then tells the heroes and their dogs to cheer or to
 * mourn. The fixture writes the shot into the match's celebrate state, from which the camera
 * learns the scorer when it starts. Further tests cover what could hide him: other heroes, his
 * dog, the goal and a scarecrow.
 */
#include "view/camera/celebrate.h"

#include "match/phases/combat_states.h"
#include "view/camera/camera_stage.h"

namespace VoView {
namespace {

// The local hero, who has a dog, has scored from (20, 0, 10) into a goal on his left.
class GoalCamera : public testing::Test, public CameraStage {
protected:
    static constexpr Vector3 scorer{20, 0, 10};

    GoalCamera() {
        Load(VersusType::_1VS1, 1, /*nHeroID=*/5);
        Put(HeroView(), scorer);
        Put(BallView(), {0, 1, 10});
    }

    // The shot must be in place before Start, since the camera looks it up while starting.
    // mGoalTeam is the side whose goal was hit: with Away there, the local hero wins. The current
    // status must be the combat for the cast to hold.
    void Celebrate(uint32_t nShoterID = localID) {
        const auto& combat = static_cast<DungeonStatusCombat&>(*Match().mCurStatus);
        combat.mCombatStateManager->Get<CombatStateCelebrate>(ECombatStateType::Celebrate)->m_Context =
            std::make_shared<SBallShotContext>(
                SBallShotContext{.mGoalTeam = TeamType::Away, .nShoterID = nShoterID, .nBallID = BallView().mID});
        Start();
    }
    void Start() {
        events.mEvents.clear();
        // The camera goes from the first offset to the second within 1 second. Only the length of
        // an offset's flat part counts: (3, 4) gives 5 and (0, 8) gives 8, while the heights go
        // from 2 to 6.
        celebrate.Init({3, 2, 4}, {0, 6, 8}, camera, 1);
        celebrate.OnStart();
    }
    ObjAnimType AnimOf(const ObjView& view) const {
        const auto* command = Told<ObjCommandViewActionAnim>(view, VoEventType::ActionAnim);
        return command ? command->animType : ObjAnimType::None;
    }

    CameraCelebrate celebrate;
};

TEST_F(GoalCamera, DrawsBackFromTheScorerAndThenLetsAllReact) {
    const ObjView& dog = *WithFollowers(HeroView()).at(1);
    // The dog stands at 20, beyond the camera at 5. He must therefore turn the other way than the
    // scorer to face it.
    Put(dog, scorer + Vector3{20, 0, 0});
    Celebrate();
    EXPECT_THAT(Position(), IsAbout(scorer + Vector3{5, 2, 0}));
    EXPECT_NEAR(HeroView().mViewComBase->mAngle(), 90, 1.01);
    EXPECT_NEAR(dog.mViewComBase->mAngle(), 270, 1.01) << "he is behind the camera";
    Step(celebrate, 0.5f);
    // Halfway between 5 and 8 lies 6.5, and halfway between the heights 2 and 6 lies 4.
    EXPECT_THAT(Position(), IsAbout(scorer + Vector3{6.5f, 4, 0}));
    EXPECT_TRUE(LooksAt(scorer + Vector3{0, 1.5f, 0}));
    EXPECT_EQ(AnimOf(HeroView()), ObjAnimType::None);

    Step(celebrate, 0.5f);
    // The step before this one used up the second and started the reactions. One more step must
    // neither move the camera nor send them again, or the count below would exceed 4.
    Step(celebrate, 0.5f);
    EXPECT_THAT(Position(), IsAbout(scorer + Vector3{6.5f, 4, 0}));
    EXPECT_EQ(AnimOf(HeroView()), ObjAnimType::Win);
    EXPECT_EQ(AnimOf(dog), ObjAnimType::Win);
    EXPECT_EQ(AnimOf(EnemyView()), ObjAnimType::Defeat);
    EXPECT_EQ(events.Count(VoEventID::ObjView, VoEventType::ActionAnim), 4);
}

TEST_F(GoalCamera, LetsTheWinnersCheerOnceTheMatchIsDecided) {
    Celebrate();
    // Once there is a winner, it decides who cheers, and the side that took the last goal no
    // longer does.
    static_cast<DungeonStatusCombat&>(*Match().mCurStatus).mCombatStateManager->mWinContext =
        std::make_shared<SCombatWinContext>(SCombatWinContext{.mWinTeam = TeamType::Away});
    Step(celebrate, 1);
    EXPECT_EQ(AnimOf(HeroView()), ObjAnimType::Defeat) << "he scored last, and has lost";
    EXPECT_EQ(AnimOf(EnemyView()), ObjAnimType::Win);
}

TEST_F(GoalCamera, DoesNotLookThroughTheGoalOfAScorerWhoStandsBeforeIt) {
    const Vector3 place{33, 0, 10};
    Put(HeroView(), place);
    Celebrate();
    // Five units further along +x would be 38, behind the pitch's end at 36, so the camera takes
    // the other side.
    EXPECT_THAT(Position(), IsAbout(place + Vector3{-5, 2, 0}));
}

// Who stands between the scorer and the camera, less than 3 to either side of the line, is moved 4
// further out on his own side. So z = -3 + 0.0001 becomes about -7, while 3.5 stays. The same goes
// for those behind the scorer or beyond the camera. All of them are put on the ground.
TEST_F(GoalCamera, MovesOnlyThoseWhoWouldHideTheScorer) {
    const struct {
        Vector3 from, to;  // relative to the scorer
    } cases[] = {{{2, 1, 0}, {2, 0, 4}},
                 {{4, 0, -3 + 1e-4f}, {4, 0, -7}},
                 {{2, 1, 3.5f}, {2, 0, 3.5f}},
                 {{-2, 0, 0}, {-2, 0, 0}},
                 {{9, 0, 0}, {9, 0, 0}}};
    for (const auto& [from, to] : cases) {
        Put(EnemyView(), scorer + from);
        Celebrate();
        const ObjViewComBase& enemy = *EnemyView().mViewComBase;
        EXPECT_THAT(enemy.mPosition() - scorer, IsAbout(to));
        // Everyone turns to the camera's final place, 8 units from the scorer, and does so from
        // where he stands after the move.
        EXPECT_LT(Angle(enemy.mDirection(), Vector3{8, 0, 0} - to), 1.1f);
    }
}

TEST_F(GoalCamera, MovesTheScorersDogToo) {
    const ObjView& dog = *WithFollowers(HeroView()).at(1);
    // The slight 0.1 decides the side, so the dog goes to 4.1 and not to -3.9.
    Put(dog, scorer + Vector3{1, 0, 0.1f});
    Celebrate();
    EXPECT_THAT(dog.mViewComBase->mPosition() - scorer, IsAbout(Vector3{1, 0, 4.1f}));
}

TEST_F(GoalCamera, TurnsAsideFromAScarecrowThatWouldHideTheScorer) {
    AddResource(49000, "Scarecrow.object", R"(<Object>
        <MeshRenderer><Material shader="Shaders/Toon"/></MeshRenderer>
        <Shape form="Cylinder" size="1.6 2.4 1.6" at="0 1.2 0"/>
    </Object>)");
    ObjView& scarecrow = sceneView.AddView({.nID = 7, .nType = ObjType::Bullet});
    // The place is given in thousandths, so the scarecrow stands 2 units before the scorer, right
    // in the camera's view.
    scarecrow.AddCom<ObjViewComBase>(SObjViewComBaseInit{.nResID = 49000, .pos = {22000, 0, 10000}});
    RunUntil([&] { return scarecrow.mViewComBase->mInnerObject() != nullptr; });
    // Waiting for the model ran frames of the match, which may have moved the hero.
    Put(HeroView(), scorer);
    Celebrate();
    // The angle from +x, where the camera would stand if nothing were in the way. The height is
    // left out.
    const float turn = Angle(Flattened(Position() - scorer), Axis3::right);
    EXPECT_GT(turn, 30);
    EXPECT_LT(turn, 90);
}

TEST_F(GoalCamera, ShowsThePrizeBoxOnlyForItsGoal) {
    client.nCombatBoxOnRoleFXDic[12001] = 60016;
    Match().mLocal.m_nItemID = 12001;
    // The box belongs to the second goal of the local side. The cases have the wrong goal, then
    // the wrong scorer, then both right.
    Match().mLocal.m_nScore = 2;
    const struct {
        uint16_t score;
        uint32_t nShoterID;
        bool isShown;
    } cases[] = {{1, localID, false}, {2, EnemyView().mID, false}, {2, localID, true}};
    for (const auto& [score, nShoterID, isShown] : cases) {
        Match().mStatisticsCenter->mScore[TeamType::Home] = score;
        Celebrate(nShoterID);
        const auto* effect = Told<ObjCommandFX>(View(nShoterID), VoEventType::ObjFX);
        EXPECT_EQ(effect && effect->nResID == 60016, isShown);
        // Start doesn't clear the calls to the services, so the case that makes one has to come
        // last.
        EXPECT_EQ(testing::Value(services.mCalls, testing::Contains(testing::HasSubstr("CombatGetBox 12001"))),
                  isShown);
    }
}

TEST_F(GoalCamera, StaysIdleWithoutAGoalOrItsScorer) {
    const Vector3 before = Position();
    // The first start has no shot at all, the second one a scorer without a view. Even after the
    // full time nobody may react.
    Start();
    Step(celebrate);
    Celebrate(77);
    Step(celebrate);
    Step(celebrate, 5);
    EXPECT_EQ(Position(), before);
    EXPECT_EQ(AnimOf(EnemyView()), ObjAnimType::None);
    EXPECT_THAT(log.Text(), testing::HasSubstr("there is no view, id=77"));
}

}  // namespace
}  // namespace VoView
