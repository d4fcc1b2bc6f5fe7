/*
 * Builds small lobby scenes from text and checks two controllers: one switches pedestals and their
 * effects by slot, the other drives the effects, arrows, ball and camera of a box opening. Each is
 * reached through a static instance() that exists once its scene has been made. The controllers
 * find their objects by path or by the names listed in their fields, so the names and their order
 * in the scene text matter to the checks.
 */
#include <gtest/gtest.h>

#include "engine/render/camera.h"
#include "support/media/game_stage.h"
#include "view/lobby/box_reveal.h"
#include "view/lobby/pedestals.h"

namespace VoView {
namespace {

TEST(LobbyPedestals, AreFoundByTheirPathsAndSwitchedBySlot) {
    GameStage stage;
    SceneObject& lobby = stage.Make(R"(<Object><MainSceneController/>
        <Object name="cj"><Object name="2"/></Object>
        <Object name="cj_FX"><Object name="2">
            <Object name="O_HUAN_Choose"/><Object name="O_chuansong_Q"/><Object name="O_XuanRen_ty"/>
        </Object></Object></Object>)");
    const auto shown = [&] {
        // Gives one mark for each path in this order: "xx--" means that the pedestal and
        // O_HUAN_Choose are on and the two others off.
        std::string marks;
        for (const char* path : {"cj/2", "cj_FX/2/O_HUAN_Choose", "cj_FX/2/O_chuansong_Q", "cj_FX/2/O_XuanRen_ty"})
            marks += lobby.Find(path)->IsActive() ? 'x' : '-';
        return marks;
    };
    stage.Frames();
    MainSceneController& pedestals = *MainSceneController::instance();
    // Slots 3 and -1 have no pedestal in this scene, and such calls must change nothing rather
    // than fail.
    pedestals.ChangeRoleFX(3, true);
    pedestals.SetKeepFX(-1, true);
    EXPECT_EQ(shown(), "----");
    // Slots count from 0 but the objects from 1, so slot 1 switches the objects named 2.
    pedestals.SetKeepFX(1, true);
    EXPECT_EQ(shown(), "xx--");
    pedestals.ShowChangeFx(1);
    EXPECT_EQ(shown(), "xx-x");
    pedestals.ChangeRoleFX(1, true);
    EXPECT_EQ(shown(), "xxxx");
    lobby.DestroyNow();
    // The static instance must not outlive its scene, or a later caller would reach a destroyed
    // controller.
    EXPECT_FALSE(MainSceneController::instance());
}

struct BoxReveal : testing::Test, GameStage {
    BoxReveal() {
        // The assets have to be there before Make, because the scene below refers to them by name.
        assets.files["Gold.material"] = R"(<Material shader="Shaders/Lit" _Color="#ffc531"/>)";
        assets.files["Plain.material"] = R"(<Material shader="Shaders/Lit"/>)";
        assets.files["Arrow.object"] = R"(<Object><MeshRenderer><Material shader="Shaders/Unlit"/></MeshRenderer>
            <Shape form="Cylinder" taper="0" size="0.5" color="#ffffff"/></Object>)";
        assets.files["Moves.controller"] =
            R"(<Controller><State name="CJ1_1" length="1"/><State name="CJ3_2" length="1"/>
            <State name="CJ_jiantou01" length="1"/><State name="CJ_jiantou02" length="1"/></Controller>)";
        // The effects are addressed by their place in m_FX, so the blank entries must stay: they
        // keep Dust and Shine at the end, at 11 and 12.
        root = Make(R"(<Object>
            <BoxFxController m_FX="Arrows, Burst, Charge, , , , , , , , , Dust, Shine" _FXAnima="Moves" ArrowAni="Arrows"
                ObjArrow="Left, Right" ArrowPlaySpeeds="2, 3" BallMas="Gold, Plain" mSelectXzMas="Gold, Plain"
                mSelectXzGos="Marker"/>
            <Object position="0 0 -5"><Camera main="true" background="#141836"/></Object>
            <Object name="Ball"><MeshRenderer material="Plain"/><Shape form="Sphere" size="1.6" color="#ffffff"/></Object>
            <Object name="Marker"><MeshRenderer material="Gold"/>
                <Shape form="Torus" size="2 0.15 2" at="0 -1 0" color="#7e88bd"/></Object>
            <Object name="Arrows"><Animator controller="Moves"/>
                <Object name="Left" base="Arrow" position="-2 0 0" rotation="0 0 -90"/>
                <Object name="Right" base="Arrow" position="2 0 0" rotation="0 0 90"/></Object>
            <Object name="Charge"><Object name="BAI"/><Object name="JIN">
                <Particles material="Materials/Glow" burst="60" life="2" speed="2 5" size="0.4" color="#ffc531"/>
            </Object></Object>
            <Object name="Burst"/><Object name="Dust"/><Object name="Shine"/></Object>)");
        box = BoxFxController::instance();
    }
    // Asks for the whole hierarchy, so BAI and JIN count as hidden when Charge is off.
    bool IsShown(const std::string& path) const { return root->Find(path)->IsActiveInHierarchy(); }

    Handle<SceneObject> root;
    Handle<BoxFxController> box;
};

TEST_F(BoxReveal, ChargesInTheColourOfItsTierAndBursts) {
    // Starts with everything off, so what shows afterwards was switched on by SetBallType.
    box->OnSetAllFX(false);
    box->SetBallType(BallStateType::Default);
    EXPECT_TRUE(IsShown("Shine"));
    box->SetBallType(BallStateType::BallOnDrgStart);
    EXPECT_FALSE(IsShown("Shine"));
    // Tier 1 charges with BAI, 7 and 8 with JIN, 0 and 9 with neither. As 8 comes last, the
    // photograph below shows the ball of that tier.
    for (const int tier : {0, 1, 7, 9, 8}) {
        box->SelectBallType = tier;
        box->SetBallType(BallStateType::FocoEnergia);
        EXPECT_EQ(IsShown("Charge/BAI"), tier == 1) << tier;
        EXPECT_EQ(IsShown("Charge/JIN"), tier == 7 || tier == 8) << tier;
    }
    box->SetBallMa(*root);
    box->GetArrowObj(0, {0, 255, 0, 255})->SetActive(true);
    box->GetArrowObj(1, {255, 255, 255, 255})->SetActive(true);
    Stage::Run(0.5);
    const Picture picture = Photograph("box_reveal");
    // The point -2.1 lies on the left arrow, which stands at -2 and was asked for in green.
    const Vector3 arrow = Camera::Main()->WorldToScreen({-2.1f, 0, 0});
    const Pixel tinted = picture.At(ToInt(arrow.x), ToInt(arrow.y));
    // The arrow's own white has as much red as green, so a lead of 100 can come just from the
    // tint.
    EXPECT_GT(tinted.g, tinted.r + 100);
    const Pixel ball = picture.At(picture.Width() / 2, picture.Height() / 2);
    // The ball starts with the white Plain material; red well above blue shows that SetBallMa gave
    // it Gold.
    EXPECT_GT(ball.r, ball.b + 50);

    box->SetBallType(BallStateType::EndBoom);
    EXPECT_FALSE(IsShown("Charge"));
    EXPECT_TRUE(IsShown("Burst"));
}

TEST_F(BoxReveal, PlaysArrowsInOrderAndMovesTheCamera) {
    for (int count = 0; count < 5; ++count)
        box->PlayArrowAnim();
    // There are two arrow moves for five calls: the order stops at the last one, with its speed 3,
    // and does not go round.
    EXPECT_EQ(box->ArrowAni->CurrentState()->name, "CJ_jiantou02");
    EXPECT_EQ(box->ArrowAni->mSpeed, 3);
    // The burst also sets the order of the arrows back to the first.
    box->SetBallType(BallStateType::EndBoom);
    box->PlayArrowAnim();
    EXPECT_EQ(box->ArrowAni->CurrentState()->name, "CJ_jiantou01");

    box->AddCameraAnimator();
    box->PlayCameraAnim(1, false);
    EXPECT_EQ(box->CameraAin->CurrentState()->name, "CJ3_2");
    box->RemoveCameraAnimator();
    EXPECT_FALSE(box->CameraAin);
}

TEST_F(BoxReveal, ChecksIndexes) {
    EXPECT_THROW(box->GetFxGo(13), std::out_of_range);
    // The scene gives no list for this getter, so even index 0 is out of range.
    EXPECT_THROW(box->GetTypeItemPlane(0), std::out_of_range);
    EXPECT_THROW(box->GetArrowObj(-1, {}), std::out_of_range);
    EXPECT_THROW(box->SetSelecXZObjMa(-1), std::out_of_range);
    // An index of 2 is accepted although the list has two materials, and gives the second; Marker
    // began with the first, so the change can be seen.
    box->SetSelecXZObjMa(2);
    EXPECT_EQ(root->GetAt<Renderer>("Marker")->SharedMaterial(), box->mSelectXzMas[1]);
}

}  // namespace
}  // namespace VoView
