/*
 * Plays through a menu screen as a user would, with clicks, keys, typed text and fingers, and
 * checks the text field, the drop-down and the overlay drawn above them. The fixture writes the
 * callbacks of the field, the drop-down and the play button into one list of strings, so a test
 * can check what happened and in which order. Reading that list runs a frame first and then
 * empties it, so each check sees only what came since the last. Overlay tests hand in a function
 * that draws the overlay anew in each frame and reports through variables of the test.
 */
#include <SDL_clipboard.h>
#include <gmock/gmock.h>

#include "base/text/format.h"
#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/overlay/overlay.h"
#include "engine/ui/text/characters.h"
#include "support/engine/allocations.h"
#include "support/engine/player_input.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;
using namespace PlayerInput;
using testing::ElementsAre;
using testing::IsEmpty;

// The function must be set before the first frame after the component is added, since calling an
// empty std::function throws.
struct OverlayTool final : Component {
    void OnOverlay(Overlay& overlay) override { show(overlay); }

    std::function<void(Overlay&)> show;
};

// The screen of yard/Menu.object, over the yard.
struct Menu : testing::Test {
    // The yard is opened first, so that the screen is made in its scene. The last frame lays the
    // screen out, without which clicks could not be aimed at its parts.
    Menu() {
        stage.OpenYard();
        screen = stage.Make(R"(<Object base="Menu"/>)");
        field = screen->GetBelow<InputField>();
        label = field->Object().GetAt<Text>("Label");
        dropDown = screen->GetBelow<DropDown>();
        field->mOnChanged.Add([this](const std::string& text) { heard.push_back(text); });
        field->mOnEndEdit.Add([this](const std::string& text) { heard.push_back("end " + text); });
        dropDown->mOnChanged.Add([this](int32_t index) { heard.push_back(Format("chose {0}", index)); });
        screen->GetAt<Button>("Card/Play")->mOnClick.Add([this] { heard.emplace_back("play"); });
        stage.Frames();
    }
    void ClickOn(const SceneObject& object, Vector2 share = {0.5f, 0.5f}) {
        Click(PointOn(object, share));
        stage.Frames();
    }
    // Runs no frame itself, so keys and typed text can be mixed in one sequence before the results
    // are read.
    void Keys(std::initializer_list<SDL_Scancode> keys) {
        for (const SDL_Scancode key : keys)
            PressKey(key);
    }
    // The frame lets pending input arrive before the list is handed over, and exchange leaves an
    // empty one behind.
    std::vector<std::string> Heard() {
        stage.Frames();
        return std::exchange(heard, {});
    }
    std::vector<DropDownRow*> Rows() const { return screen->GetAllBelow<DropDownRow>(); }
    // The function is called again in later frames too, so variables it captures by reference must
    // live until the last frame of the test.
    void ShowOnOverlay(std::function<void(Overlay&)> show) {
        stage.scene.Create("Tool").Add<OverlayTool>().show = std::move(show);
        stage.Frames();
    }

    Stage stage;
    Handle<SceneObject> screen;
    Handle<InputField> field;
    Handle<Text> label;
    Handle<DropDown> dropDown;
    std::vector<std::string> heard;
};

// ---- The input field

TEST_F(Menu, AFieldIsEditedByWholeCharacters) {
    Type("unheard");
    ClickOn(field->Object());
    EXPECT_TRUE(field->Object().Find("Hint")->IsActive());
    Type("进e\u0301z");
    // With the caret at the end, Right and Delete do nothing. Left passes z, and Backspace removes
    // the e together with its accent. After Home, Left and Backspace do nothing, and Delete takes
    // the first character, leaving "z".
    Keys({SDL_SCANCODE_RIGHT, SDL_SCANCODE_DELETE, SDL_SCANCODE_LEFT, SDL_SCANCODE_BACKSPACE, SDL_SCANCODE_HOME,
          SDL_SCANCODE_LEFT, SDL_SCANCODE_BACKSPACE, SDL_SCANCODE_DELETE});
    Type("a");
    Keys({SDL_SCANCODE_END});
    // A byte that is not valid UTF-8 is entered as the replacement character U+FFFD.
    Type("\xff");
    Keys({SDL_SCANCODE_RETURN});
    Type("late");
    EXPECT_THAT(Heard(), ElementsAre("进e\u0301z", "进z", "z", "az", "az\ufffd", "end az\ufffd"));
    EXPECT_EQ(label->GetText(), "az\ufffd");
    EXPECT_FALSE(field->Object().Find("Hint")->IsActive());
}

TEST_F(Menu, AFieldTakesItsKeysAlsoTheOneThatEndsIt) {
    ClickOn(field->Object());
    Keys({SDL_SCANCODE_W, SDL_SCANCODE_ESCAPE});
    // A repeat of the Escape that has just ended the editing. It must not reach the game as a
    // fresh press, while the A after it must.
    TheInput().Take({.key = {.type = SDL_KEYDOWN, .repeat = 1, .keysym = {SDL_SCANCODE_ESCAPE}}});
    Keys({SDL_SCANCODE_A});
    EXPECT_THAT(Heard(), ElementsAre("end "));
    EXPECT_FALSE(TheInput().IsKeyHeld(SDL_SCANCODE_W));
    EXPECT_FALSE(TheInput().KeyWentDown(SDL_SCANCODE_ESCAPE));
    EXPECT_TRUE(TheInput().KeyWentDown(SDL_SCANCODE_A));
}

TEST_F(Menu, AFieldTakesCompositionsAndPastesUpToItsLimit) {
    stage.StartDrawing();  // the clipboard is the window's
    // The limit counts code points, so an e with a separate accent needs two.
    field->SetLimit(6);
    ClickOn(field->Object());
    EXPECT_TRUE(SDL_IsTextInputActive());
    TheInput().Take({.edit = {.type = SDL_TEXTEDITING, .text = "qiu"}});
    // While a composition is open Return belongs to it, so the field neither changes nor ends its
    // editing.
    Keys({SDL_SCANCODE_RETURN});
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_EQ(label->GetText(), "qiu");
    // The composition is underlined, and the caret stands behind it.
    const Picture picture = stage.Photograph("input_field");
    const Rect caret = label->Typeset().CaretAt(3);
    // The first point lies left of the caret, just above its lower end, where the underline runs.
    // The second lies at the caret's upper right.
    for (const Vector2& point : {caret.min + Vector2{-22, 0.5f}, caret.Max() + Vector2{0.5f, -1}}) {
        const Vector3 pixel = label->Object().ToWorld(XYZ(point));
        EXPECT_EQ(picture.At(ToInt(pixel.x), ToInt(pixel.y)), Pixel{});
    }
    Type("球");
    // The line break becomes one space. "球a bc" is 5 long, and the accented e would make 7, so the
    // paste stops before it and does not split it. Then x fills the sixth place, y is dropped, and
    // z changes nothing and is not reported.
    SDL_SetClipboardText("a\r\nbce\u0301f");
    PressKey(SDL_SCANCODE_V, SDLK_v, KMOD_LCTRL);
    Type("xy");
    Type("z");
    EXPECT_THAT(Heard(), ElementsAre("球", "球a bc", "球a bcx"));
    // Clicking elsewhere ends the editing first, and the same click still presses the button.
    ClickOn(*screen->Find("Card/Play"));
    EXPECT_THAT(Heard(), ElementsAre("end 球a bcx", "play"));
    EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST_F(Menu, ALongTextScrollsInItsFieldAndAClickPlacesTheCaret) {
    field->SetText("0123456789 0123456789 0123456789");
    ClickOn(label->Object(), {0.11f, 0.5f});
    Type("a");
    Keys({SDL_SCANCODE_END});
    stage.Frames();
    // The mesh holds just the visible part of the text, so it is about as wide as the label
    // although the whole text is longer.
    const Box shown = label->CurrentMesh().Bounds();
    EXPECT_NEAR(shown.Size().x, label->GetRectangle().Size().x, 4);
    // The text is scrolled to its end now, so a click near the right edge lands before the last 9
    // and not somewhere in the first part.
    ClickOn(label->Object(), {0.92f, 0.5f});
    Type("b");
    EXPECT_EQ(Heard().back(), "01a23456789 0123456789 012345678b9");

    // A field that is switched off gives the keys back, and can be edited again later.
    field->SetEnabled(false);
    Keys({SDL_SCANCODE_W});
    EXPECT_THAT(Heard(), IsEmpty());
    EXPECT_TRUE(TheInput().KeyWentDown(SDL_SCANCODE_W));
    field->SetEnabled(true);
    ClickOn(field->Object());
    EXPECT_TRUE(field->IsEditing());
}

TEST_F(Menu, InHebrewTheCaretGoesWhereOneClicksAndTheArrowsPoint) {
    const std::u32string text = U"אב 12 (גד) ab";
    field->SetText(EncodeText(text));
    // Goes through the places before, between and after the characters, across the changes of
    // direction. The caret's x is turned into a share of the label's width to click on it.
    // Backspace and a frame then restore the text and its layout for the next round.
    for (size_t index = 0; index <= text.size(); ++index) {
        const Rect room = label->GetRectangle().LocalRect();
        ClickOn(label->Object(), {(label->Typeset().CaretAt(index).min.x - room.min.x) / room.size.x, 0.5f});
        Type("x");
        // Decoded first, because an index into UTF-8 bytes would not match the index of the
        // character.
        EXPECT_EQ(DecodedText(Heard().back()).find(U'x'), index);
        Keys({SDL_SCANCODE_BACKSPACE});
        stage.Frames();
    }
    // Home is at the right end here, so Right cannot go further, and Left twice passes the first
    // two letters.
    Keys({SDL_SCANCODE_HOME, SDL_SCANCODE_RIGHT, SDL_SCANCODE_LEFT, SDL_SCANCODE_LEFT});
    Type("ג");
    EXPECT_THAT(Heard().back(), testing::StartsWith("אבג 12"));

    // A long text begins at the right.
    field->SetText("אבגדהוזחט אבגדהוזחט אבגדהוזחט");
    // Ends the editing, so that the next click begins a new one with the text shown from its
    // start.
    Keys({SDL_SCANCODE_ESCAPE});
    stage.Frames();
    ClickOn(label->Object(), {0.95f, 0.5f});
    Type("x");
    Keys({SDL_SCANCODE_END});
    stage.Frames();
    ClickOn(label->Object(), {0.05f, 0.5f});
    Type("y");
    EXPECT_EQ(Heard().back(), "אxבגדהוזחט אבגדהוזחט אבגדהוזחyט");
}

// ---- The drop-down

TEST_F(Menu, ADropDownClosesByAChoiceAClickBesideOrEscape) {
    ClickOn(dropDown->Object());
    ASSERT_EQ(Rows().size(), 3);
    EXPECT_EQ(Rows()[0]->Object().GetAt<Text>("Title")->GetText(), "Harbour");
    EXPECT_TRUE(Rows()[1]->Object().Find("Mark")->IsActive());
    ClickOn(Rows()[2]->Object());
    EXPECT_THAT(Heard(), ElementsAre("chose 2"));
    EXPECT_EQ(dropDown->Object().GetAt<Text>("Title")->GetText(), "屋上コート");

    // Choosing the row that is already chosen, clicking a button beside the list, and Escape must
    // close the list and do nothing more: no choice, no play and no key for the game. Destroying
    // the drop-down has to come last, as the other ways need it.
    const std::function<void()> ways[] = {
        [&] { ClickOn(Rows()[2]->Object()); },
        [&] { ClickOn(*screen->Find("Card/Play")); },
        [&] { Keys({SDL_SCANCODE_ESCAPE}); },
        [&] { dropDown->Object().Destroy(); },
    };
    // Taken while the list is closed. An open list is a further child of the screen, so an equal
    // count afterwards shows that nothing was left behind.
    const int children = screen->ChildCount();
    for (const auto& close : ways) {
        ClickOn(dropDown->Object());
        ASSERT_EQ(Rows().size(), 3);
        close();
        EXPECT_THAT(Heard(), IsEmpty());
        EXPECT_FALSE(TheInput().KeyWentDown(SDL_SCANCODE_ESCAPE));
        EXPECT_EQ(screen->ChildCount(), children);
    }
}

TEST_F(Menu, ALongListScrollsToTheChosenRowAndStaysOnTheScreen) {
    dropDown->SetOptions(std::vector<DropDownOption>(30, {"Pitch"}));
    // Far beyond the 30 options, so it is clamped to the last one, which is reported as "chose
    // 29".
    dropDown->SetValue(99);
    // Moves the drop-down so low that the list finds no room below it. The check below, with y
    // pointing up, expects even the last row above the drop-down's upper edge.
    dropDown->GetRectangle().SetAnchoredPosition({-28, -440});
    dropDown->Object().Add<RectMask>();
    dropDown->Open();
    ASSERT_EQ(Rows().size(), 30);
    EXPECT_GT(PointOn(Rows()[29]->Object(), {0, 0}).y, PointOn(dropDown->Object(), {0, 1}).y);
    ClickOn(Rows()[26]->Object());
    EXPECT_THAT(Heard(), ElementsAre("chose 29", "chose 26"));

    dropDown->Open();
    // Destroys the screen while the list is open, which must not report anything.
    screen->DestroyNow();
    EXPECT_THAT(Heard(), IsEmpty());
}

// Counts its steps, and empties its options while the fourth row is being made, which pulls the
// list away in the middle of being built.
struct ScriptedDropDown final : DropDown {
    SceneObject& MakeRow(const SceneObject& original, SceneObject& parent) override {
        SceneObject& row = DropDown::MakeRow(original, parent);
        if (++rows == 4) SetOptions({});
        return row;
    }
    void DestroyList(SceneObject& list) override {
        ++closings;
        DropDown::DestroyList(list);
    }
    // Does not call the base class, so Escape leaves this list open.
    void OnCancel() override { ++cancels; }

    int rows = 0;
    int closings = 0;
    int cancels = 0;
};

TEST_F(Menu, ADerivedDropDownHasItsOwnStepsAndMayPullTheListAway) {
    static constexpr ComponentKind kinds[] = {COMPONENT_KIND(ScriptedDropDown)};
    // The kind must be known before the markup below can name it.
    stage.engine.AddComponentKinds(kinds);
    auto& scripted = *stage
                          .Make(R"(<Object><ScriptedDropDown list="List"><Option/><Option/></ScriptedDropDown>
        <Object name="List" active="false"><Rectangle/><Object><Rectangle size="100 30"/><DropDownRow/></Object></Object>
    </Object>)",
                                screen.Get())
                          .Get<ScriptedDropDown>();
    scripted.Open();
    stage.Frames();
    EXPECT_EQ(Rows()[0]->Object().Parent()->GetRectangle()->Size().y, 60);
    Keys({SDL_SCANCODE_ESCAPE});
    stage.Frames();
    EXPECT_TRUE(scripted.IsOpen());
    scripted.Choose(1);
    scripted.Open();
    EXPECT_FALSE(scripted.IsOpen());
    // Two rows come from each opening. One closing comes from the choice and one from the options
    // vanishing during the second opening.
    EXPECT_THAT((std::array{scripted.rows, scripted.closings, scripted.cancels}), ElementsAre(4, 2, 1));
}

// ---- The overlay

TEST_F(Menu, OnlyTheTopmostButtonOfTheOverlayGetsAClick) {
    const Vector2 play = PointOn(*screen->Find("Card/Play"));
    // The overlay measures y from the top and pointer positions from the bottom, so y is turned
    // over. The corner lies 20 units left of and above the play button's centre.
    const Vector2 corner{play.x - 20, 720 - play.y - 20};
    ShowOnOverlay([&](Overlay& overlay) {
        if (overlay.Button({corner, {80, 40}}, "Lower")) heard.emplace_back("lower");
        if (overlay.Button({corner, {40, 40}}, "Upper")) heard.emplace_back("upper");
        overlay.Label({{0, 0}, {1280, 720}}, "This lets presses through");
    });
    // Seen from the corner the clicks fall at 20, 60 and 100. Both buttons cover the first, only
    // the wider one the second, and neither the third, which reaches the canvas below.
    for (const float x : {0.f, 40.f, 80.f}) {
        Click(play + Vector2{x, 0});
        stage.Frames(2);
    }
    EXPECT_THAT(Heard(), ElementsAre("upper", "lower", "play"));
    PressMouse(play);
    stage.Frames();
    // A press that is released outside its button is no click, neither for that button nor for the
    // one under the release.
    ReleaseMouse(play + Vector2{80, 0});
    Click(play + Vector2{0, 300});
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(Menu, APanelOfTheOverlayKeepsPressesFromColliders) {
    struct Target final : Component, IColliderHandler {
        void OnColliderPressed() override { ++presses; }
        int presses = 0;
    };
    const Target& target = stage.Make(R"(<Object><SphereCollider radius="3"/></Object>)").Add<Target>();
    ShowOnOverlay([](Overlay& overlay) { overlay.Panel({{0, 0}, {640, 720}}); });
    Click({630, 360});
    // The panel ends at x = 640, so the first click is kept by it and only this one reaches the
    // sphere.
    Click({650, 360});
    stage.Frames();
    EXPECT_EQ(target.presses, 1);
}

TEST_F(Menu, TheOverlaysSliderChoiceAndScrollViewFollowThePointer) {
    float value = 7;
    int chosen = 0;
    float position = 0;
    std::vector<std::string> lines;
    for (int line = 0; line < 100; ++line)
        lines.push_back(Format("\r\n<color=#00FF00>12:00:{0}</color> A line of the log 日志 \xff", line));
    ShowOnOverlay([&](Overlay& overlay) {
        value = overlay.Slider({{4, 0}, {112, 20}}, value, 1, 3);
        chosen = overlay.Choice({{0, 100}, {200, 100}}, chosen, std::array<std::string_view, 3>{"A", "B", "C"}, 2);
        position = overlay.ScrollView({{0, 320}, {600, 300}}, position, lines, 50, 30);
    });
    // A value outside the range 1 to 3 is returned as it came until the slider is touched.
    EXPECT_EQ(value, 7);
    const auto drag = [&](Vector2 from, Vector2 to) {
        Finger(SDL_FINGERDOWN, 0, from);
        stage.Frames();
        Finger(SDL_FINGERUP, 0, to);
        stage.Frames(2);
    };
    // The finger leaves the slider far below, but it still moves the value, as the drag began
    // there.
    drag({20, 710}, {85, 300});
    EXPECT_NEAR(value, 2.5, 0.01);
    // 180 from the top is the second row of the choice, which starts at 100 and has rows of 50.
    // With two columns its first cell is index 2.
    drag({50, 540}, {50, 540});
    EXPECT_EQ(chosen, 2);
    // Drags the bar at the right edge beyond its end. 100 lines of 50 less the view's 300 make
    // 4700. Dragging the text down by 80 then gives 4620, and one notch of the wheel goes back by
    // 150.
    drag({593, 390}, {593, 0});
    EXPECT_EQ(position, 4700);
    drag({100, 300}, {100, 220});
    EXPECT_NEAR(position, 4620, 0.01);
    MoveMouse({100, 300});
    TurnWheel(1);
    const Picture picture = stage.Photograph("overlay_scroll_view");
    EXPECT_NEAR(position, 4470, 0.01);
    // The line that is half hidden shows inside the view only.
    const auto hasGreenIn = [&](int y) {
        return std::any_of(&picture.At(0, y), &picture.At(120, y),
                           [](const Pixel& p) { return p.g > 240 && p.r < 20; });
    };
    // The view's upper edge is at 720 - 320 = 400. At 4470 the line from 4450 to 4500 is cut
    // there, so its green part must show just below 400 and not just above.
    EXPECT_TRUE(hasGreenIn(398));
    EXPECT_FALSE(hasGreenIn(401));
}

TEST_F(Menu, TheOverlayCoversAllElseInTheOrderOfDepth) {
    const auto red = std::make_shared<Texture>(Picture(10, 10, {255, 0, 0}));
    const auto blue = std::make_shared<Texture>(Picture(10, 10, {0, 0, 255}));
    screen->Get<Canvas>()->mSortingOrder = INT32_MAX;
    ShowOnOverlay([&](Overlay& overlay) {
        // Drawn first but with the lesser depth, so it lies over the blue. Its 0.6 of red gives
        // 0.6 * 255 = 153 and lets 0.4 * 255 = 102 of the blue through.
        overlay.Stretch({{0, 0}, {1280, 200}}, red, {1, 1, 1, 0.6f});
        overlay.Stretch({{0, 0}, {1280, 720}}, blue, {1, 1, 1, 1}, 1);
        overlay.Line({-1, 0, 0}, {1, 0, 0}, Camera::Main(), {0, 1, 0, 1});
    });
    const Picture picture = stage.Photograph("overlay_depths");
    const Vector2 play = PointOn(*screen->Find("Card/Play"));
    EXPECT_EQ(picture.At(ToInt(play.x), ToInt(play.y)), (Pixel{0, 0, 255}));
    EXPECT_NEAR(picture.At(640, 700).r, 153, 1);
    EXPECT_NEAR(picture.At(640, 700).b, 102, 1);
    EXPECT_EQ(picture.At(640, ToInt(Camera::Main()->WorldToScreen({}).y)), (Pixel{0, 255, 0}));
}

// ---- All together

TEST_F(Menu, LooksRightOnEveryScreenInAFewDrawsAndRestsWithoutAllocating) {
    ShowOnOverlay([](Overlay& overlay) {
        // Worked out anew in each frame, because the screen's size changes below. It keeps the 170
        // high panel 16 above the lower edge.
        const float top = TheGraphics().ScreenSize().y - 186;
        overlay.Panel({{16, top}, {290, 170}});
        overlay.Label({{28, top + 12}, {200, 20}}, "<b>Bloom</b> 耗时 2 ms");
        overlay.Slider({{28, top + 40}, {220, 24}}, 0.7f, 0, 1);
        overlay.Label({{258, top + 43}, {40, 20}}, "0.70");
        overlay.Button({{28, top + 74}, {131, 38}}, "启用HDR");
        overlay.Button({{163, top + 74}, {131, 38}}, "Reset");
        overlay.Choice({{28, top + 120}, {266, 38}}, 1, std::array<std::string_view, 3>{"None", "Three", "Five"}, 3);
    });
    field->SetText("Zoë 小明");
    ClickOn(dropDown->Object());
    MoveMouse(PointOn(Rows()[0]->Object()));
    for (const auto& [width, height] : {std::pair(1280, 720), {1024, 768}, {1920, 960}}) {
        TheGraphics().SetScreenSize(width, height);
        const Picture picture = stage.Photograph(Format("menu_{0}x{1}", width, height));
        EXPECT_LE(TheGraphics().DrawsOf(TheGraphics().ScreenView()).size(), 4);

        // The part of an object's rectangle that has exactly this colour. The rectangle must lie
        // wholly on the screen, since the loop reads pixels by its corners.
        const auto shareOf = [&](const SceneObject& object, Pixel color) {
            const Vector2 min = PointOn(object, {0, 0});
            const Vector2 max = PointOn(object, {1, 1});
            EXPECT_TRUE(min.x >= 0 && min.y >= 0 && max.x < width && max.y < height) << object.Path();
            ptrdiff_t count = 0;
            for (int y = ToInt(min.y); y < ToInt(max.y); ++y)
                count += std::count(&picture.At(ToInt(min.x), y), &picture.At(ToInt(max.x), y), color);
            return static_cast<float>(count) / ((max.x - min.x) * (max.y - min.y));
        };
        constexpr Pixel gold{0xff, 0xc2, 0x33};
        EXPECT_GT(shareOf(*screen->Find("Title"), gold), 0.08);
        EXPECT_GT(shareOf(*screen->Find("Title"), {0x2a, 0x16, 0}), 0.08);
        EXPECT_GT(shareOf(*screen->Find("Card/Badge"), gold), 0.15);
        EXPECT_GT(shareOf(*screen->Find("Card/Play"), gold), 0.8);
        // The list has followed its drop-down, and lies over the card with its titles on it.
        const Vector2 gap = PointOn(dropDown->Object(), {0.5f, 0}) - PointOn(Rows()[0]->Object(), {0.5f, 1});
        EXPECT_LT(Distance(gap, {0, 12}), 5);
        EXPECT_THAT(shareOf(Rows()[2]->Object(), {0x2b, 0x38, 0x68}), testing::FloatNear(0.87f, 0.1f));
    }

    // Closing the list and focusing the field leaves a caret as the one thing that changes. Two
    // frames settle this before the count is taken.
    dropDown->Close();
    ClickOn(field->Object());
    stage.Frames(2);
    const size_t before = AllocationCount();
    stage.engine.Frame(0.7);  // the caret blinks
    stage.Frames();
    EXPECT_EQ(AllocationCount(), before);
}

}  // namespace
