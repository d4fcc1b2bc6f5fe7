/*
 * Builds one canvas with a card, a button, a toggle, a slider, a scrolling list and its bar, and
 * checks how it looks and how it answers the pointer. Looks are checked by photographing the stage
 * and reading pixels at points given as shares of a control's rectangle, so the same checks work
 * at any screen size. Input goes through simulated mouse events, most of them followed by frames,
 * and the results are read from callbacks or from the controls. The expected colours and positions
 * follow from the sizes and colours in the fixture's markup, so a change there moves many of the
 * numbers below.
 */
#include <gmock/gmock.h>

#include "engine/render/graphics.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/image.h"
#include "engine/ui/controls/scroll_control.h"
#include "support/engine/allocations.h"
#include "support/engine/near.h"
#include "support/engine/player_input.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;
using namespace PlayerInput;
using testing::ElementsAre;
using testing::FloatNear;

// A panel of controls, on a canvas of 1280 by 720 units at 16:9.
struct Panel : testing::Test {
    // The files must be in place before the object is made, since its sprites are looked up by
    // name. The closing frame lays everything out, so that tests can ask for positions at once.
    Panel() {
        stage.assets.files = {
            {"Disc.svg", R"(<svg width="64" height="64"><circle cx="32" cy="32" r="32" fill="#ffffff"/></svg>)"},
            {"Round.sprite", R"(<Sprite picture="Disc" border="31"/>)"},
            {"Row.object",
             R"(<Object><Rectangle size="300 60"/><Image sprite="Round" borderScale="0.3" color="#5868a8"/></Object>)"},
        };
        screen = stage.Make(R"(<Object layer="UI"><Canvas/><CanvasScaler reference="1280 720"/>
            <Object name="Back"><Rectangle margins="0"/><Image color="#101830"/></Object>
            <Object name="Card"><Rectangle size="900 500"/><Image sprite="Round" color="#283460"/></Object>
            <Object name="Button">
                <Rectangle position="-240 160" size="320 80"/><Image sprite="Round" color="#ffb020"/><Button/>
            </Object>
            <Object name="Toggle">
                <Rectangle position="-368 50" size="64"/><Image sprite="Disc" color="#101830"/><Toggle mark="Mark"/>
                <Object name="Mark"><Rectangle size="36"/><Image sprite="Disc" color="#40e080"/></Object>
            </Object>
            <Object name="Clock">
                <Rectangle position="-270 50" size="64"/><Image sprite="Disc" fill="Clockwise" amount="0.7" color="#ff4238"/>
            </Object>
            <Object name="Bar">
                <Rectangle position="-145 50" size="130 30"/><Image sprite="Round" amount="0.6" color="#40e080"/>
            </Object>
            <Object name="Slider">
                <Rectangle position="-240 -60" size="300 16"/><Image sprite="Round" color="#101830"/>
                <Slider value="0.25" fill="Fill" handle="Knob" graphic="Knob"/>
                <Object name="Fill"><Rectangle margins="0"/><Image sprite="Round" color="#2f6bff"/></Object>
                <Object name="Knob"><Rectangle size="44"/><Image sprite="Disc"/></Object>
            </Object>
            <Object name="List">
                <Rectangle position="210 0" size="300 400"/><TouchArea/><RectMask/>
                <ScrollControl content="Rows" horizontal="false" verticalBar="../ScrollBar" verticalBarVisibility="AutoHide"/>
                <Object name="Rows">
                    <Rectangle anchor="0.5 1" size="300"/><LineLayout spacing="10"/><ContentFitter height="Preferred"/>
                </Object>
            </Object>
            <Object name="ScrollBar">
                <Rectangle position="385 0" size="14 400"/><Image sprite="Round" color="#101830"/>
                <ScrollBar axis="Vertical" handle="Grip"/>
                <Object name="Grip"><Rectangle margins="0"/><Image sprite="Round"/></Object>
            </Object>
        </Object>)");
        // Together 1040 high, of which 640 are hidden.
        for (int row = 0; row < 15; ++row)
            stage.scene.Instantiate(*stage.assets.Load<Template>("Row"), screen->Find("List/Rows"));
        stage.Frames();
    }
    // The share runs from {0, 0} at the lower left corner to {1, 1} at the upper right; left out,
    // it means the centre. Values outside that range give points beside the control.
    Vector2 On(const char* path, Vector2 share = {0.5f, 0.5f}) const { return PointOn(*screen->Find(path), share); }
    Pixel Seen(const Picture& picture, const char* path, Vector2 share = {0.5f, 0.5f}) const {
        return picture.At(ToInt(On(path, share).x), ToInt(On(path, share).y));
    }
    // The rows hang from the top edge of the list, so this is 0 at the top, grows as the list
    // scrolls down, and is negative when it is pulled beyond its top.
    float Scrolled() const { return screen->GetAt<Rectangle>("List/Rows")->AnchoredPosition().y; }

    Stage stage;
    Handle<SceneObject> screen;
};

TEST_F(Panel, LooksTheSameAtAnySizeAndThroughAnyCamera) {
    struct Case {
        const char* name;
        int width, height;
        std::string camera;
        bool isCameraBelow;
    };
    // Without a camera, with a turned camera elsewhere in the world, and with one that is a child
    // of the canvas it shows.
    const Case cases[] = {
        {"panel", 1280, 720, "", false},
        {"panel_4_3", 800, 600, "<Object position='3 4 5' rotation='20 30 0'><Camera/></Object>", false},
        {"panel_2_1", 1600, 800, "<Object position='0 0 -2048'><Camera/></Object>", true},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.name);
        TheGraphics().SetScreenSize(each.width, each.height);
        Canvas& canvas = *screen->Get<Canvas>();
        // Destroyed at once, so that the camera of the previous case is gone before the next
        // photograph.
        if (canvas.mCamera) canvas.mCamera->Object().DestroyNow();
        if (!each.camera.empty())
            canvas.mCamera = stage.Make(each.camera, each.isCameraBelow ? screen.Get() : nullptr).Get<Camera>();
        const Picture picture = stage.Photograph(each.name);

        EXPECT_LT(Distance(On("Back", {1, 1}), TheGraphics().ScreenSize()), 0.1f);
        // The card is 900 of 1280 units wide, which leaves (1280 - 900) / 2 = 190 on its left,
        // scaled by the screen's width: 118.75 pixels at 800.
        EXPECT_NEAR(On("Card", {0, 0}).x, 190.0 * each.width / 1280, 0.1);
        // On the 320 by 80 button these points lie 48 and 3.2 units from the left, both 4 units
        // from the bottom. The first is past the rounded corner, while the second falls in the
        // part that the corner cuts off, where the card shows.
        EXPECT_THAT(Seen(picture, "Button", {0.15f, 0.05f}), Looks(0xffb020));
        EXPECT_THAT(Seen(picture, "Button", {0.01f, 0.05f}), Looks(0x283460));
        // The fill covers 0.7 of a turn clockwise from the top, 252 degrees. The first point lies
        // at about 219 degrees and is filled, the second at 315 and is not.
        EXPECT_THAT(Seen(picture, "Clock", {0.3f, 0.25f}), Looks(0xff4238));
        EXPECT_THAT(Seen(picture, "Clock", {0.3f, 0.7f}), Looks(0x283460));
        EXPECT_THAT(Seen(picture, "Bar", {0.55f, 0.5f}), Looks(0x40e080));
        EXPECT_THAT(Seen(picture, "Bar", {0.65f, 0.5f}), Looks(0x283460));
        // 4 units inside and 4 units below the list's lower edge. The sixth row spans 350 to 410
        // units from the top and so would cover both points, which means that the mask, and not a
        // gap between rows, hides it at the second.
        EXPECT_THAT(Seen(picture, "List", {0.5f, 0.01f}), Looks(0x5868a8));
        EXPECT_THAT(Seen(picture, "List", {0.5f, -0.01f}), Looks(0x283460));
        EXPECT_LE(TheGraphics().DrawCalls(), 3);
        // The toggle starts switched off, so its mark does not lie in the way at its centre.
        EXPECT_EQ(TheCanvases().HitAt(On("Toggle")).graphic, screen->GetAt<Graphic>("Toggle"));
    }
}

TEST_F(Panel, ShowsEachChangeInTheNextFrame) {
    stage.Photograph("panel");
    SceneObject& button = *screen->Find("Button");
    // Runs the change, takes a photograph and then reads the button's centre, looked up afterwards
    // so that a moved button is found at its new place. The changes build on each other, so their
    // order matters.
    const auto seenAfter = [&](auto change) {
        change();
        return Seen(stage.Photograph("panel_changed"), "Button");
    };
    EXPECT_THAT(seenAfter([&] { button.Get<Image>()->SetColor({1, 0, 0, 1}); }), Looks(0xff0000));
    EXPECT_THAT(seenAfter([&] { button.SetLocalPosition({-240, -160, 0}); }), Looks(0xff0000));
    // Half of red ff0000 and half of the card's 283460: (255 + 40) / 2 gives 94, 52 / 2 gives 1a
    // and 96 / 2 gives 30.
    EXPECT_THAT(seenAfter([&] { button.Add<CanvasGroup>().mAlpha = 0.5f; }), Looks(0x941a30));
    EXPECT_THAT(seenAfter([&] { button.Get<CanvasGroup>()->mAlpha = 0; }), Looks(0x283460));
    EXPECT_THAT(seenAfter([&] { button.Get<CanvasGroup>()->Destroy(); }), Looks(0xff0000));
    // Red turns into a gray of 0.299 * 255 = 76, which is 4c.
    EXPECT_THAT(seenAfter([&] {
                    button.Get<Image>()->SetMaterial(stage.engine.FindAsset<Material>("Materials/UISpriteGray"));
                }),
                Looks(0x4c4c4c));
    // As first sibling the button is drawn before the background and the card, which then cover
    // it. A canvas of its own with a higher sorting order brings it back on top in the next step.
    EXPECT_THAT(seenAfter([&] { button.MakeFirstSibling(); }), Looks(0x283460));
    EXPECT_THAT(seenAfter([&] { button.Add<Canvas>().mSortingOrder = 1; }), Looks(0x4c4c4c));
    EXPECT_THAT(seenAfter([&] { button.SetActive(false); }), Looks(0x283460));
}

TEST_F(Panel, AFrameWithoutAChangeAllocatesNothing) {
    // Keeps the panel alive while the yard's scene is opened.
    screen->KeepAcrossScenes();
    stage.OpenYard();
    // Rests the pointer on the button, so that the hovered state is part of what must not
    // allocate. The three frames after it let first-time allocations happen before the count is
    // taken.
    MoveMouse({400, 500});
    stage.Frames(3);
    const size_t before = AllocationCount();
    stage.Frames(5);
    EXPECT_EQ(AllocationCount(), before);
}

TEST_F(Panel, ButtonsAndTogglesAnswerOnlyWhileUsable) {
    std::vector<int> calls;
    screen->GetAt<Button>("Button")->mOnClick.Add([&] { calls.push_back(7); });
    screen->GetAt<Toggle>("Toggle")->mOnChanged.Add([&](bool isOn) { calls.push_back(isOn); });
    for (const bool isUsable : {true, false}) {
        for (const char* name : {"Button", "Toggle"}) {
            screen->GetAt<Control>(name)->SetUsable(isUsable);
            Click(On(name));
            // The right button must do nothing: otherwise the toggle would report a second change
            // and end up switched off.
            PressMouse(On(name), SDL_BUTTON_RIGHT);
            ReleaseMouse(On(name), SDL_BUTTON_RIGHT);
            stage.Frames();
        }
    }
    EXPECT_THAT(calls, ElementsAre(7, 1));
    EXPECT_TRUE(screen->Find("Toggle/Mark")->IsActive());
}

TEST_F(Panel, ASliderFollowsThePointerAndTellsOnlyChanges) {
    std::vector<float> values;
    screen->GetAt<Slider>("Slider")->mOnChanged.Add([&](float value) { values.push_back(value); });
    // The knob is 44 wide, so 15 beside its centre still grips it, and that offset is kept: moving
    // on by 30 of 300 units adds 0.1 to 0.25. The height of the pointer does not matter. The
    // release at 1250 changes nothing, as the value is already 1, so it is not reported.
    PressMouse(On("Slider/Knob") + Vector2{15, 0});
    MoveMouse(On("Slider/Knob") + Vector2{45, 100});
    MoveMouse({1200, 0});
    ReleaseMouse({1250, 0});
    stage.Frames();
    Click(On("Slider"));
    stage.Frames();
    EXPECT_THAT(values, ElementsAre(FloatNear(0.35f, 0.01f), 1, FloatNear(0.5f, 0.01f)));
    EXPECT_NEAR(screen->GetAt<Rectangle>("Slider/Fill")->Size().x, 150, 1);
}

TEST_F(Panel, AListFollowsRunsOnAndSpringsBack) {
    // Moves the mouse once per frame. The first move only starts the drag and is not followed, so
    // 11 moves of 20 shift the list by 200. The 3 units sideways must have no effect, as the list
    // does not scroll horizontally.
    const auto drag = [&](float step, int frames) {
        Vector2 point = On("List");
        PressMouse(point);
        for (int frame = 0; frame < frames; ++frame) {
            MoveMouse(point += {3, step});
            stage.Frames();
        }
        ReleaseMouse(point);
    };
    drag(-20, 11);
    EXPECT_NEAR(Scrolled(), -RubberBand(200, 400), 0.1);
    stage.Run(1.5);
    EXPECT_NEAR(Scrolled(), 0, 0.1);

    drag(10, 11);
    EXPECT_NEAR(Scrolled(), 100, 0.1);
    // Long enough for the run-on after the release to die out completely, as the velocity is
    // compared with exact zero.
    stage.Run(4);
    EXPECT_TRUE(Scrolled() > 250 && Scrolled() < 450) << Scrolled();
    EXPECT_EQ(screen->GetAt<ScrollControl>("List")->mVelocity, Vector2{});
    EXPECT_EQ(screen->GetAt<Rectangle>("List/Rows")->AnchoredPosition().x, 0);

    TurnWheel(-100);
    stage.Frames();
    ScrollBar& bar = *screen->GetAt<ScrollBar>("ScrollBar");
    EXPECT_NEAR(Scrolled(), 640, 0.1);
    // The bar counts from the bottom: 1 is the top of the list and 0 its end. A value of 0.75
    // therefore scrolls to 0.25 * 640 = 160, and does so without waiting for a frame.
    EXPECT_NEAR(bar.Value(), 0, 0.001);
    EXPECT_NEAR(bar.Size(), 400 / 1040.0, 0.001);
    bar.SetValue(0.75f);
    EXPECT_NEAR(Scrolled(), 160, 0.1);

    // Counting upwards works because Destroy leaves the children in place for now. The three rows
    // that remain need 3 * 60 + 2 * 10 = 200 of 400 units, so nothing is left to scroll and the
    // bar hides.
    for (int row = 0; row < 12; ++row)
        screen->Find("List/Rows")->Child(row)->Destroy();
    stage.Run(1.5);
    EXPECT_NEAR(Scrolled(), 0, 0.1);
    EXPECT_FALSE(bar.Object().IsActive());
}

TEST_F(Panel, ATouchThatStopsAListIsNoClickOfItsRow) {
    int clicks = 0;
    SceneObject& rows = *screen->Find("List/Rows");
    for (int row = 0; row < rows.ChildCount(); ++row)
        rows.Child(row)->Add<Button>().mOnClick.Add([&] { ++clicks; });
    auto& list = *screen->GetAt<ScrollControl>("List");
    // Makes the list stop dead at its end, so that the last case finds it at rest and not
    // springing back.
    list.mEnds = ScrollEnds::Clamped;
    // Returns the clicks counted for this try and resets the count. The place reached by one try
    // is where the next begins.
    const auto clickAfter = [&](float speed, double seconds) {
        list.mVelocity = {0, speed};
        stage.Run(seconds);
        Click(On("List", {0.5f, 0.4f}));  // no gap between two rows lies there
        stage.Frames();
        return std::exchange(clicks, 0);
    };
    EXPECT_EQ(clickAfter(500, 0.1), 0);
    EXPECT_EQ(clickAfter(0, 0.1), 1);
    EXPECT_EQ(clickAfter(50, 0.1), 1);    // it creeps
    EXPECT_EQ(clickAfter(5000, 0.5), 1);  // it has reached its end
}

}  // namespace
