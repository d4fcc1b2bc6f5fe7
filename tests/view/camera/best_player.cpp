/*
 * Checks the camera show for the best player, both after a match and as a preview with a hero on
 * display. A test starts a show, waits until the camera hangs below the show's own parent object,
 * lets time pass and compares places, speeds and light. Ending the show must give back what it
 * borrowed. Shows that lack a piece of their data must leave the camera where it was.
 */
#include "view/camera/best_player.h"

#include "match/online/match_client.h"
#include "match/result/result_record.h"
#include "view/camera/camera_stage.h"
#include "view/camera/lobby_show.h"
#include "view/object/animation.h"

namespace VoView {
namespace {

// The show 900 moves the camera from 4 to 8 in front of its hero within a second. The item 5002 names no show, and the
// camera's move of 5003 doesn't exist.
class ShowCamera : public testing::Test, public CameraStage {
protected:
    // A show is found in steps: the item's nValue2 is the nID of a HeroMVPInfo row, whose
    // nCameraResID names the camera's animation. Item 5001 leads through 900 to 109000, while the
    // other two break off at different steps.
    ShowCamera()
        : CameraStage({"HeroMVPInfo nID=900 nCameraResID=109000 sAnimationName=Bow",
                       "HeroMVPInfo nID=902 nCameraResID=109002", "Item nID=5001 nValue2=900",
                       "Item nID=5002 nValue2=901", "Item nID=5003 nValue2=902", "HeroSkin nID=100 nModelID=49000"}) {
        AddResource(109000, "Away.controller", R"(<Controller absolute="true"><State name="MVP" length="1">
            <Move name="." keys="0: 0 1 4, 1: 0 1 8" ease="Linear"/></State></Controller>)");
        // Half a second into the bow the model calls OnMVP, which is the moment when the show
        // slows down.
        AddResource(49000, "Mime.object", R"(<Object>
            <ObjIdentification mRenderers="."/><MeshRenderer/><Shape/><AnimationEventController/>
            <Animator><controller><State name="Idle" length="1"/>
                <State name="Bow" length="2"><Event time="0.5" call="OnMVP" text="@"/></State></controller></Animator>
        </Object>)");
    }

    // The item is written to the local hero even if nPlayerID names nobody, so a test can take
    // away the best player alone. The events are cleared before Init, so that Lighting() tells
    // what this show did and not an earlier one.
    void StartBest(uint32_t nPlayerID, uint32_t nItemID) {
        ClientMatch::Instance().mCurCombatRecord = std::make_shared<CombatRecord>();
        ClientMatch::Instance().mCurCombatRecord->nMVPPlayerID = nPlayerID;
        ClientMatch::Instance().GetMatchHero(localID)->HeroInfo[HeroPubProp::MVPShow] = nItemID;
        events.mEvents.clear();
        best.Init(camera);
        best.OnStart();
    }
    // The camera has no parent until the show has its animation, so having one marks the start.
    // The wait gives up after 1 second.
    void AwaitShow() {
        RunUntil([&] { return camera.Object().Parent() != nullptr; }, 1);
    }
    static bool IsSeen(const ObjView& view) {
        const auto* renderer = view.mViewComBase->mInnerObject()->Get<Renderer>();
        return renderer->IsRunning();
    }

    CameraMVP best;
};

TEST_F(ShowCamera, ShowsTheBestPlayerAloneAndSlowsDownAtHisHighPoint) {
    KickOff();
    const Vector3 hero = HeroView().mViewComBase->mPosition();  // he faces +x
    StartBest(localID, 5001);
    EXPECT_EQ(Lighting(), true);
    AwaitShow();
    EXPECT_EQ(camera.mLens.fieldOfView, 32);
    EXPECT_TRUE(IsSeen(HeroView()));
    EXPECT_FALSE(IsSeen(EnemyView()));

    Stage::Run(1.5);
    // The camera moves 4 units in a second and has reached 6 when OnMVP comes at 0.5. The
    // remaining second runs at a tenth of the speed and adds 4 * 0.1 = 0.4, hence 6.4 along the
    // hero's +x. The tolerance covers the frames around the start.
    EXPECT_LT(Distance(Position(), hero + Vector3{6.4f, 1, 0}), 0.2f);
    EXPECT_FLOAT_EQ(HeroView().mViewComAnim->GetAnimator()->mSpeed, 0.1f);

    const Vector3 last = Position();
    best.OnEnd();
    Frames(5);
    // After the end the camera stays where the show left it, though its parent and animator are
    // gone.
    EXPECT_THAT(Position(), IsAbout(last));
    EXPECT_EQ(Lighting(), false);
    EXPECT_FALSE(camera.Object().Parent() || camera.Object().Get<Animator>() || scene.Find("MVPCameraParent"));
}

TEST_F(ShowCamera, OutlastsAChangeOfSceneInTheMiddleOfAShow) {
    Load();
    StartBest(localID, 5001);
    AwaitShow();
    EndMatch();
    // The new scene opens while the camera still hangs in the show. It must not be destroyed along
    // with the objects of the old scene, and a late event must do no harm.
    scene.Open(*engine.FindAsset<Template>("Scene/Start"));
    Cue(VoEventType::CameraMVPDone, SCameraEffectContext());
    EXPECT_FALSE(camera.IsGone());
    best.OnEnd();
    Frames();
    EXPECT_EQ(Camera::Main(), &camera);
}

TEST_F(ShowCamera, StaysIdleWithoutABestPlayerOrHisShow) {
    Load();
    const Vector3 before = Position();
    const struct {
        uint32_t nPlayerID, nItemID;
        bool switchesLight;
    } cases[] = {{0, 5001, false}, {localID, 5999, false}, {localID, 5002, false}, {localID, 5003, true}};
    // The light is switched once the HeroMVPInfo row is found, before the camera's animation is.
    // So 5003 does switch it, although its show never moves the camera.
    for (const auto& [nPlayerID, nItemID, switchesLight] : cases) {
        StartBest(nPlayerID, nItemID);
        Frames(10);
        best.OnEnd();
        EXPECT_EQ(Position(), before) << nItemID;
        EXPECT_EQ(Lighting().has_value(), switchesLight) << nItemID;
    }
    // The log names the missing item 5999 before the missing show 901, in the order of the cases.
    EXPECT_THAT(log.Text(), testing::ContainsRegex("物品配置，物品ID为5999.*MVP信息配置，物品ID为901"));
}

// Stands in for a hero on display and notes what the show asks of him. A show's id and an
// animation's name go into the same string, so the last request wins whatever its kind.
struct DisplayedDummy final : IDisplayedHero {
    SceneObject* Model() const override { return parent->Child(0); }
    SceneObject* Parent() const override { return parent; }
    void PlayerMVPAnimationWithID(uint32_t id, ESkinAnimType, bool) override { playing = std::to_string(id); }
    void PlayAnimation(std::string_view name, ESkinAnimType, bool) override { playing = name; }
    void SetAnimationSpeed(float value) override { speed = value; }

    SceneObject* parent = nullptr;
    std::string playing;
    float speed = 1;
};

TEST_F(ShowCamera, BorrowsAHeroOnDisplayAndTheLightAndPutsThemBack) {
    SceneObject& lobby = Make(R"(<Object>
        <Object name="Light" position="1 2 3" rotation="40 0 0"/>
        <Object name="Stand" position="7 0 0" scale="4"><Object rotation="0 180 0"/></Object>
    </Object>)");
    lobby.SetName("Scene");
    const SceneObject& light = *lobby.Find("Light");
    const auto hero = std::make_shared<DisplayedDummy>();
    hero->parent = lobby.Find("Stand");
    camera.mLens.fieldOfView = 50;

    CameraPreviewMVP show;
    // Neither an unknown show nor a missing hero may start anything, and the same object must
    // still accept a valid Init afterwards.
    EXPECT_FALSE(show.Init(camera, hero, 901, {}));
    EXPECT_FALSE(show.Init(camera, nullptr, 900, {}));
    ASSERT_TRUE(show.Init(camera, hero, 900, {0, 100, 0}));
    show.OnStart();
    AwaitShow();
    Stage::Run(1);
    EXPECT_EQ(hero->playing, "900");
    EXPECT_THAT(hero->Model()->Position(), IsAbout(Vector3{0, 100, 0}));
    // The stand's scale of 4 must not reach the hero during the show, or the camera's distances
    // would no longer fit him.
    EXPECT_THAT(hero->Model()->Scale(), IsAbout(Vector3{1, 1, 1}));
    // The hero is turned by 180 degrees, so the clip's last key of 0 1 8 lies at z = -8, and one
    // unit above his height of 100.
    EXPECT_THAT(Position(), IsAbout(Vector3{0, 101, -8}));
    EXPECT_THAT(light.Position(), IsAbout(Position()));
    Cue(VoEventType::CameraMVPDone, SCameraEffectContext());
    EXPECT_FLOAT_EQ(hero->speed, 0.1f);

    show.OnEnd();
    EXPECT_EQ(hero->playing, "Idle");
    EXPECT_EQ(hero->speed, 1);
    EXPECT_THAT(hero->Model()->Position(), IsAbout(Vector3{7, 0, 0}));
    EXPECT_THAT(hero->Model()->Scale(), IsAbout(Vector3{4, 4, 4}));
    // Without its parent the camera keeps its local place, the clip's last key, which now counts
    // from the world's origin.
    EXPECT_THAT(Position(), IsAbout(Vector3{0, 1, 8}));
    EXPECT_EQ(camera.mLens.fieldOfView, 50);
    // The light moved with the camera, so it needs its parent, its place and its rotation back.
    EXPECT_EQ(light.Parent(), &lobby);
    EXPECT_THAT(light.Position(), IsAbout(Vector3{1, 2, 3}));
    EXPECT_THAT(light.Euler(), IsAbout(Vector3{40, 0, 0}));
}

}  // namespace
}  // namespace VoView
