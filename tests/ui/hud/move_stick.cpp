/*
 * Tests the movement stick with a simulated finger on a real stage. A press moves the whole stick
 * to the finger as far as it may jump, later motion moves only the handle, and release or hiding
 * ends the drag. The callbacks put each reported direction into drags and count the endings in
 * ends, so the tests compare the whole story at once.
 */
#include "ui/hud/move_stick.h"

#include <gmock/gmock.h>

#include "support/engine/near.h"
#include "support/engine/player_input.h"
#include "support/engine/stage.h"
#include "ui/kinds.h"

namespace {

using namespace VoUI;
using namespace PlayerInput;
using testing::ElementsAre;

// The stick rests at the pixel (300, 300). It may jump 150 pixels, and its handle may go 60.
struct MoveStick : testing::Test {
    // The root's name is a parameter because the stick works only below "UIRoot". The screen's
    // centre is (640, 360), so the position (-340, -60) puts the stick at (300, 300).
    SceneObject& Make(const std::string& rootName) {
        stage.engine.AddComponentKinds(UIComponents());
        SceneObject& root = stage.Make(R"(<Object name=")" + rootName + R"("><Canvas camera="UICamera"/>
            <Object name="UICamera" position="0 0 -1000"><Camera/></Object>
            <Object><Rectangle position="-340 -60" size="600"/><Object><Rectangle size="600"/>
                <Object name="Stick"><Rectangle size="600"/><TouchArea/><KyMoveScrollCircle/>
                    <Object name="Bg"><Rectangle size="200"/><Object name="Arrows"><Rectangle/><Image/></Object></Object>
                    <Object name="Drag"><Rectangle size="80"/></Object>
                </Object>
            </Object></Object>
        </Object>)");
        KyMoveScrollCircle& stick = *root.GetBelow<KyMoveScrollCircle>();
        stick.DragCallback = [this](Vector2 dir, bool, float) { return drags.push_back(dir), true; };
        stick.DragEndCallback = [this](Vector2, bool, float) { return ++ends, true; };
        stage.Frames();
        return stick.Object();
    }
    void Touch(SDL_EventType type, Vector2 point) {
        Finger(type, 0, point);
        stage.Frames();
    }

    std::vector<Vector2> drags;
    int ends = 0;
    // The stage stands last so that it is destroyed first: the stick's callbacks write to drags
    // and ends.
    Stage stage;
};

TEST_F(MoveStick, JumpsUnderTheFingerFollowsItAndGoesHome) {
    SceneObject& stick = Make("UIRoot");
    Touch(SDL_FINGERDOWN, {400, 250});
    // The finger is 100 right of the resting place and 50 below it, within the allowed jump, so
    // the stick goes all the way and no drag is reported yet.
    EXPECT_THAT(stick.GetRectangle()->AnchoredPosition(), IsAbout(Vector2{100, -50}));
    Touch(SDL_FINGERMOTION, {400, 280});
    // This is 600 to the right of the stick's new place, and the handle stops at 60.
    Touch(SDL_FINGERMOTION, {1000, 250});
    EXPECT_THAT(stick.Find("Bg/Arrows")->Up(), IsAbout(Axis3::right));
    Touch(SDL_FINGERUP, {1000, 250});
    EXPECT_EQ(ends, 1);
    EXPECT_EQ(stick.GetRectangle()->AnchoredPosition(), Vector2{});
    EXPECT_EQ(stick.GetAt<Image>("Bg/Arrows")->GetColor().a, 0);

    // Beyond the square the press itself moves the handle.
    Touch(SDL_FINGERDOWN, {130, 300});
    Touch(SDL_FINGERUP, {130, 300});
    EXPECT_EQ(ends, 2);
    // The last press lies 170 left of the resting place. The stick jumps 150 of that, and the
    // remaining 20 go to the handle.
    EXPECT_THAT(drags, ElementsAre(IsAbout(Vector2{0, 30}), IsAbout(Vector2{60, 0}), IsAbout(Vector2{-20, 0})));
}

TEST_F(MoveStick, ReportsTheEndOfADragWhenItIsHidden) {
    SceneObject& stick = Make("UIRoot");
    Touch(SDL_FINGERDOWN, {300, 300});
    Touch(SDL_FINGERMOTION, {340, 300});
    stick.SetActive(false);
    // The hiding has already ended the drag, so the release must not count again.
    Touch(SDL_FINGERUP, {340, 300});
    EXPECT_EQ(ends, 1);
}

TEST_F(MoveStick, ADragThatOutlastsItsHidingBeginsAnewWhereTheFingerIs) {
    SceneObject& stick = Make("UIRoot");
    Touch(SDL_FINGERDOWN, {300, 300});
    Touch(SDL_FINGERMOTION, {340, 300});
    stick.SetActive(false);
    // Motion while the stick is hidden reports nothing.
    Touch(SDL_FINGERMOTION, {400, 250});
    stick.SetActive(true);
    // The first motion after it is shown acts like a press: the stick jumps to (410, 250) and the
    // direction is zero. Only the next motion, 30 up, gives a direction.
    Touch(SDL_FINGERMOTION, {410, 250});
    Touch(SDL_FINGERMOTION, {410, 280});
    EXPECT_THAT(drags, ElementsAre(IsAbout(Vector2{40, 0}), IsAbout(Vector2{}), IsAbout(Vector2{0, 30})));
    Touch(SDL_FINGERUP, {410, 280});
    EXPECT_EQ(ends, 2);
}

TEST_F(MoveStick, DoesNothingWithoutTheRoot) {
    Make("Other");
    Touch(SDL_FINGERDOWN, {130, 300});
    Touch(SDL_FINGERUP, {340, 300});
    EXPECT_TRUE(drags.empty() && ends == 0);
}

}  // namespace
