/*
 * Sends made-up finger, mouse, key and window events to the input and checks which objects hear of
 * them, and in what order. Listener components on a small screen write the name of their object
 * and a word into the shared list heard. A test queues events, and NextFrame runs the engine and
 * hands over what was heard since the last call. Several events before one NextFrame thus arrive
 * within a single frame, which many of the expected orders rely on.
 */
#include "engine/input/input.h"

#include <gmock/gmock.h>

#include "engine/ui/canvas/canvas.h"
#include "support/engine/near.h"
#include "support/engine/player_input.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;
using namespace PlayerInput;
using testing::ElementsAre;
using testing::IsEmpty;

// Shared by all listeners and tests, so the fixture clears it after building the screen, and
// NextFrame empties it each time it is read.
std::vector<std::string> heard;

class Listener : public Component {
protected:
    void Hear(const std::string& what) const { heard.push_back(Object().Name() + " " + what); }
};

class PressListener : public Listener, public IHoverHandler, public IPressHandler, public IClickHandler {
    void OnPointerEnter(const PointerEvent&) override { Hear("enter"); }
    void OnPointerExit(const PointerEvent&) override { Hear("exit"); }
    void OnPointerDown(const PointerEvent&) override { Hear("down"); }
    void OnPointerUp(const PointerEvent&) override { Hear("up"); }
    void OnClick(const PointerEvent&) override { Hear("click"); }
};

class DragListener : public Listener, public IDragHandler {
    void OnDragMayFollow(const PointerEvent&) override { Hear("may"); }
    void OnDragBegin(const PointerEvent&) override { Hear("begin"); }
    void OnDrag(const PointerEvent&) override { Hear("drag"); }
    void OnDragEnd(const PointerEvent&) override { Hear("end"); }
};

class LifeListener : public Listener {
    void OnFocus(bool hasFocus) override { Hear(hasFocus ? "focus" : "blur"); }
    void OnPause(bool isPaused) override { Hear(isPaused ? "pause" : "resume"); }
    void OnQuit() override { Hear("quit"); }
};

// On the screen of 1280 by 720: a stick around (200, 200), and a list around (900, 400) with a cell in its middle.
struct Touching : testing::Test {
    Touching() {
        static constexpr ComponentKind kinds[] = {COMPONENT_KIND(PressListener), COMPONENT_KIND(DragListener),
                                                  COMPONENT_KIND(LifeListener)};
        // The kinds must be known before the text below is read, as it names these listeners as
        // elements.
        stage.engine.AddComponentKinds(kinds);
        // The stick covers 100 to 300 both ways. The list covers 700 to 1100 across and 200 to 600
        // upwards, while its cell reaches from 100 to 700 upwards, so the mask cuts off 100 at
        // both ends of the cell.
        stage.Make(R"(<Object name="screen"><Canvas/><LifeListener/>
            <Object name="stick">
                <Rectangle anchor="0" position="100 100" size="200"/><TouchArea/><PressListener/><DragListener/>
            </Object>
            <Object name="list">
                <Rectangle anchor="0" position="700 200" size="400"/><RectMask/><CanvasGroup/><DragListener/>
                <Object name="cell"><Rectangle size="100 600"/><PressListener/>
                    <Object><Rectangle margins="0"/><Image/></Object>
                </Object>
            </Object>
        </Object>)");
        heard.clear();
    }
    std::vector<std::string> NextFrame() {
        stage.Frames();
        return std::exchange(heard, {});
    }

    Stage stage;
};

TEST_F(Touching, AFingerAndTheMouseGiveTheSameOrder) {
    // The stick takes both the press and the drag, so the drag does not cost it the click, though
    // the pointer moved by 50 and was released within its edge at 300.
    const std::vector<std::string> order = {"stick enter", "stick down",  "stick may", "stick begin", "stick drag",
                                            "stick up",    "stick click", "stick end", "stick exit"};
    Finger(SDL_FINGERDOWN, 7, {200, 200});
    Finger(SDL_FINGERMOTION, 7, {203, 200});
    Finger(SDL_FINGERUP, 7, {250, 200});
    EXPECT_EQ(NextFrame(), order);

    PressMouse({200, 200});
    MoveMouse({203, 200});
    ReleaseMouse({250, 200});
    EXPECT_EQ(NextFrame(), order);
    // A finger is gone after its release, but the mouse still points at the stick and enters it
    // again in the next frame.
    EXPECT_THAT(NextFrame(), ElementsAre("stick enter"));
}

TEST_F(Touching, EachThumbKeepsItsControlWhereverItGoes) {
    Finger(SDL_FINGERDOWN, 1, {200, 200});
    Finger(SDL_FINGERDOWN, 2, {900, 400});
    NextFrame();
    // The first finger leaves the stick, yet the stick goes on getting its drag. Let go out there,
    // it hears "up" and "end" but no click.
    Finger(SDL_FINGERMOTION, 1, {600, 600});
    Finger(SDL_FINGERUP, 2, {900, 400});
    EXPECT_THAT(NextFrame(),
                ElementsAre("stick exit", "stick begin", "stick drag", "cell up", "cell click", "cell exit"));
    EXPECT_THAT(TheInput().Touches(), ElementsAre(testing::Field(&Touch::phase, TouchPhase::Moved),
                                                  testing::Field(&Touch::phase, TouchPhase::Ended)));
    EXPECT_THAT(TheInput().PointerMovement(), IsAbout(Vector2{400, 400}));
    Finger(SDL_FINGERUP, 1, {600, 600});
    EXPECT_THAT(NextFrame(), ElementsAre("stick up", "stick end"));
    // A touch that ended is still listed during the frame of its end, so it takes one more frame
    // for the list to be empty.
    NextFrame();
    EXPECT_THAT(TheInput().Touches(), IsEmpty());
}

TEST_F(Touching, ADragOfTheListIsNoClickOfItsCell) {
    Finger(SDL_FINGERDOWN, 1, {900, 400});
    Finger(SDL_FINGERUP, 1, {900, 450});
    // The drag belongs to the list, another object than the pressed cell. The cell therefore gets
    // its "up" before the drag begins, and no click, even though the finger is still over it at
    // the end.
    EXPECT_THAT(NextFrame(), ElementsAre("cell enter", "cell down", "list may", "cell up", "list begin", "list drag",
                                         "list end", "cell exit"));
}

TEST_F(Touching, OnlyTheTopmostThatTakesTouchesIsHit) {
    const auto isCellHit = [this](Vector2 point) {
        Finger(SDL_FINGERDOWN, 1, point);
        Finger(SDL_FINGERUP, 1, point);
        return std::ranges::count(NextFrame(), "cell click") == 1;
    };
    SceneObject& screen = *stage.scene.Find("screen");
    // The mask ends at 600 and the cell at 700, so both points lie on the cell but only the first
    // can be hit.
    EXPECT_TRUE(isCellHit({900, 590}));
    EXPECT_FALSE(isCellHit({900, 610}));  // outside the mask

    // Each cover fills the screen and is added after the list, so it lies on top. The flag says
    // whether the touch still gets through to the cell; the last cover does not block it because
    // its own canvas is sorted below.
    const std::pair<std::string, bool> covers[] = {
        {"<Image/>", false},
        {"<Image takesTouches='false'/>", true},
        {"<Image enabled='false'/>", true},
        {"<Image/><CanvasGroup blocksTouches='false'/>", true},
        {"<Image/><Canvas sortingOrder='-1'/>", true},
    };
    for (const auto& [cover, isHit] : covers) {
        SceneObject& object = stage.Make("<Object><Rectangle margins='0'/>" + cover + "</Object>", &screen);
        EXPECT_EQ(isCellHit({900, 400}), isHit) << cover;
        // The cover must be gone before the next one is tried, or it would go on blocking the
        // cell.
        object.DestroyNow();
    }
}

TEST_F(Touching, WhatIsDestroyedUnderTheFingerHearsNoMore) {
    PressMouse({200, 200});
    NextFrame();
    EXPECT_TRUE(TheInput().PrimaryWentDown());
    EXPECT_EQ(TheInput().Touches().size(), 1);
    // The stick goes away between press and release. Neither the movement nor the release may
    // reach it, nor pass to something else.
    stage.scene.Find("stick")->Destroy();
    MoveMouse({250, 200});
    ReleaseMouse({250, 200});
    EXPECT_THAT(NextFrame(), IsEmpty());

    PressMouse({900, 400});
    NextFrame();
    // Now the whole screen goes with the pressed cell inside it, so this has to be the last step
    // of the test.
    stage.scene.Find("screen")->Destroy();
    ReleaseMouse({900, 400});
    EXPECT_THAT(NextFrame(), IsEmpty());
}

class ModelListener : public Listener, public IColliderHandler {
    void OnColliderPressed() override { Hear("pressed"); }
    void OnColliderHeld() override { Hear("held"); }
    void OnColliderReleased() override { Hear("released"); }
};

TEST_F(Touching, AModelGetsThePressesThatNoControlTakes) {
    stage.Make(R"(<Object><Camera main="true"/></Object>)");
    // This listener is not among the kinds the fixture registers, so it is added in code instead
    // of being named in the text.
    stage.Make(R"(<Object name="model" position="0 0 5"><BoxCollider size="20 20 1"/></Object>)").Add<ModelListener>();
    // The middle of the screen lies in the gap between the stick, which ends at 300, and the list,
    // which starts at 700. The click at (200, 200) further down lands on the stick, which keeps it
    // from the model.
    PressMouse({640, 360});
    EXPECT_THAT(NextFrame(), ElementsAre("model pressed"));
    EXPECT_THAT(NextFrame(), ElementsAre("model held"));
    ReleaseMouse({0, 0});
    EXPECT_THAT(NextFrame(), ElementsAre("model released"));
    Click({200, 200});
    EXPECT_THAT(NextFrame(), testing::Not(testing::Contains("model pressed")));
}

TEST_F(Touching, KeysGoDownOnceAndAllIsLetGoWithTheFocus) {
    // The back key counts as Escape, so pressing Escape after it is a repeat: the key is held but
    // did not go down again.
    PressKey(SDL_SCANCODE_AC_BACK);
    Finger(SDL_FINGERDOWN, 1, {200, 200});
    NextFrame();
    EXPECT_TRUE(TheInput().KeyWentDown(SDL_SCANCODE_ESCAPE));
    PressKey(SDL_SCANCODE_ESCAPE);  // it repeats
    NextFrame();
    EXPECT_TRUE(TheInput().IsKeyHeld(SDL_SCANCODE_ESCAPE) && !TheInput().KeyWentDown(SDL_SCANCODE_ESCAPE));

    TellOfWindow(SDL_WINDOWEVENT_MINIMIZED);
    TellOfWindow(SDL_WINDOWEVENT_FOCUS_LOST);
    TellOfWindow(SDL_WINDOWEVENT_MAXIMIZED);  // it was so before it was hidden, and some sessions say it again
    // Losing the focus lets go of the finger without a click. The order is fixed and does not
    // follow the window's messages: "blur" comes before "pause" although the window was minimized
    // first, and "focus" later comes before "resume" in the same way.
    EXPECT_THAT(NextFrame(), ElementsAre("stick up", "stick exit", "screen blur", "screen pause"));
    TellOfWindow(SDL_WINDOWEVENT_RESTORED);
    TellOfWindow(SDL_WINDOWEVENT_FOCUS_GAINED);
    TheInput().Take({.type = SDL_QUIT});
    EXPECT_THAT(NextFrame(), ElementsAre("screen focus", "screen resume", "screen quit"));
    // No release of the key ever arrived; losing the focus alone let go of it.
    EXPECT_FALSE(TheInput().IsKeyHeld(SDL_SCANCODE_ESCAPE));
    EXPECT_TRUE(stage.engine.HasQuit());
}

TEST_F(Touching, AHookThatAsksForAHitWhileTheScreenComesOnLeavesNothingOut) {
    struct Prober : Component {
        // Asks for a hit in the middle of switching the screen on, when parts of it may not be on
        // yet. What the canvases find at that moment must not last, or the stick would miss the
        // press below.
        void OnEnable() override { TheCanvases().HitAt({}); }
    };
    SceneObject& screen = *stage.scene.Find("screen");
    screen.Add<Prober>();
    screen.SetActive(false);
    screen.SetActive(true);
    Finger(SDL_FINGERDOWN, 7, {200, 200});
    EXPECT_THAT(NextFrame(), testing::Contains("stick down"));
}

}  // namespace
