/*
 * Tests the touch controls of a match: the skill stick with its cancel button, the attack button,
 * the drag over the screen and the double click. Make puts one control in the middle of the
 * screen, Touch and Drag move a finger relative to that middle, and the callbacks write what they
 * are told into calls as short words. The tests compare that list, so a missing, doubled or
 * misplaced report fails. Time matters too: a pressed control shrinks, and aims and long presses
 * are measured over frames.
 */
#include <gmock/gmock.h>

#include "base/events/camera_records.h"
#include "match/player_control.h"
#include "platform/settings_store.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "support/engine/near.h"
#include "support/engine/player_input.h"
#include "support/media/game_stage.h"
#include "ui/hud/attack_button.h"
#include "ui/hud/range_display.h"
#include "ui/hud/screen_touches.h"
#include "ui/hud/skill_stick.h"

namespace {

using namespace VoUI;
using testing::ElementsAre;

// A control of 200 pixels lies around (640, 360), and a cancel button of 100 around (940, 360).
struct MatchControls : testing::Test {
    // The store is a singleton that outlasts the fixture, and one test writes a setting to it.
    ~MatchControls() override { SettingsStore::Instance().Release(); }

    // The cancel button is a hidden sibling of the control and not its child. The control is
    // looked up again after the first frame.
    SceneObject& Make(const std::string& content, const std::string& rootName = "UIRoot") {
        root = &stage.Make(R"(<Object name=")" + rootName + R"("><Canvas/>
            <Object name="Control"><Rectangle size="200"/><TouchArea/>)" +
                           content + R"(</Object>
            <Object name="Cancel" active="false"><Rectangle position="300 0"/></Object>
        </Object>)");
        stage.Frames();
        return *root->Find("Control");
    }
    // Gives a stick whose callbacks record everything. The aim and the time held are kept apart
    // from calls because they are reported again and again.
    KySkillScrollCircle& MakeStick(const std::string& rootName = "UIRoot") {
        auto& stick = *Make(R"(<KySkillScrollCircle/>
            <Object name="Bg"><Rectangle size="240"/><Image/></Object>
            <Object name="Drag"><Rectangle/><Image/></Object>)",
                            rootName)
                           .Get<KySkillScrollCircle>();
        stick.SetCancelBtn(root->Find("Cancel"), 30);
        stick.activeDetection = [this](Vector2, bool, float) { return isAllowed; };
        stick.DragBeginCallback = [this](Vector2, bool, float) { return calls.emplace_back("begin"), true; };
        stick.CancelCallback = [this](bool isOver) { calls.emplace_back(isOver ? "over" : "off"); };
        stick.LongPressCallback = [this](Vector2 dir, bool, float time) { return aim = dir, held = time, true; };
        stick.DragEndCallback = [this](Vector2 dir, bool bCancel, float) {
            calls.push_back(Format("{0} {1} {2}", bCancel ? "cancel" : "end", std::lround(dir.x), std::lround(dir.y)));
            return true;
        };
        return stick;
    }
    void Touch(SDL_EventType type, Vector2 offset = {}) {
        PlayerInput::Finger(type, 0, Vector2{640, 360} + offset);
        stage.Frames();
    }
    void Drag(Vector2 offset) {
        Touch(SDL_FINGERDOWN);
        stage.Run(0.1);  // the control has shrunk to 0.9 then
        Touch(SDL_FINGERMOTION, offset);
    }

    std::vector<std::string> calls;
    bool isAllowed = true;
    Vector2 aim;
    float held = 0;
    GameStage stage;
    SceneObject* root = nullptr;
};

TEST_F(MatchControls, TheSkillStickEndsWithTheAimOfItsGesture) {
    MakeStick();
    // This is half the width of Bg, and also the furthest an aim can go.
    EXPECT_EQ(AlertManager::Instance().mSkillIconRange, 120);
    EXPECT_FALSE(root->Find("Control/Bg")->IsActive() || root->Find("Control/Drag")->IsActive());
    // Offsets are in pixels, but the control has shrunk to 0.9, so 45 pixels are 50 of its own
    // units. An offset of 18 makes 20, which is too short to count as an aim. One of 500 is cut to
    // 120, and 260 lies on the cancel button, whose middle is at 300.
    const std::pair<Vector2, std::vector<std::string>> cases[] = {
        {{0, 0}, {"begin", "end 0 0"}},
        {{18, 0}, {"begin", "end 0 0"}},
        {{0, -45}, {"begin", "end 0 -50"}},
        {{-500, 0}, {"begin", "end -120 0"}},
        {{260, 0}, {"begin", "over", "cancel 120 0", "off"}},
    };
    for (const auto& [offset, expected] : cases) {
        calls.clear();
        Drag(offset);
        EXPECT_TRUE(root->Find("Control/Bg")->IsActive());
        // Any motion shows the cancel button, even one too short for an aim.
        EXPECT_EQ(root->Find("Cancel")->IsActive(), offset != Vector2{});
        Touch(SDL_FINGERUP, offset);
        stage.Run(0.2);
        EXPECT_EQ(calls, expected);
        EXPECT_FALSE(root->Find("Control/Bg")->IsActive() || root->Find("Cancel")->IsActive());
        EXPECT_EQ(root->Find("Control")->LocalScale().x, 1);
    }
}

// The press hides its own control from within the callback. No hold may be counted afterwards, and
// the shrinking must not remain.
TEST_F(MatchControls, AStickThatItsPressHidesIsNeitherHeldNorSmallWhenItComesBack) {
    KySkillScrollCircle& stick = MakeStick();
    stick.DragBeginCallback = [&](Vector2, bool, float) { return stick.Object().SetActive(false), true; };
    Touch(SDL_FINGERDOWN);
    Touch(SDL_FINGERUP);
    stick.Object().SetActive(true);
    stage.Run(0.5);
    EXPECT_EQ(held, 0);
    EXPECT_EQ(stick.Object().LocalScale().x, 1);
}

TEST_F(MatchControls, ASkillThatIsLostWhileAimingIsNeverReportedWithItsAim) {
    // The stick must also work without a cancel button.
    MakeStick().SetCancelBtn(nullptr, 30);
    Drag({90, 0});
    isAllowed = false;
    stage.Frames();
    EXPECT_FALSE(root->Find("Control/Bg")->IsActive());
    Touch(SDL_FINGERUP, {90, 0});
    // The first ending comes when the skill is lost, the second when the finger goes up. Both have
    // a zero aim, though the finger stood at 100.
    EXPECT_THAT(calls, ElementsAre("begin", "end 0 0", "end 0 0"));
}

// Unlike the movement stick, this one reports no ending when it is hidden; it only begins again.
TEST_F(MatchControls, AFingerThatStayedWhileTheSkillStickWasHiddenAimsAnewWhereItIs) {
    SceneObject& stick = MakeStick().Object();
    Drag({90, 0});
    stick.SetActive(false);
    Touch(SDL_FINGERMOTION, {80, 20});
    stage.Run(0.1);
    stick.SetActive(true);
    Touch(SDL_FINGERMOTION, {80, 0});
    EXPECT_TRUE(root->Find("Control/Bg")->IsActive() && root->Find("Cancel")->IsActive());
    stage.Run(0.1);
    // The new gesture began at 80 in full size. In the shrunken control 72 pixels are 80 units
    // again, so only the 45 pixels down count, as 50.
    Touch(SDL_FINGERMOTION, {72, -45});
    Touch(SDL_FINGERUP, {72, -45});
    EXPECT_FALSE(root->Find("Control/Bg")->IsActive() || root->Find("Cancel")->IsActive());
    EXPECT_THAT(calls, ElementsAre("begin", "begin", "end 0 -50"));
}

TEST_F(MatchControls, AnAimAtAPointTrailsTheFingerAndHoldingStillCounts) {
    MakeStick().mSkillRangeType = VoScheme::SkillRangeType::Circle2;
    Drag({90, 0});
    // The finger is at 100 units, but in its first frame the aim covers only 80 of them.
    EXPECT_NEAR(aim.x, 80, 0.1);
    stage.Frames(10);
    // The aim is still catching up, and holding counts only once it has come to rest. That takes
    // about two frames more, so some 8 of the next 10 count.
    EXPECT_EQ(held, 0);
    stage.Frames(10);
    EXPECT_NEAR(held, 8 * FrameTime::fixedDeltaTime, 1.1 * FrameTime::fixedDeltaTime);
    Touch(SDL_FINGERUP, {90, 0});
    stage.Run(0.2);

    // The key begins with the local player's number. At 0 the aim's step is also multiplied by the
    // client's fRockerSpeedPercent.
    SettingsStore::Instance().SetFloat(Format("{0}GameRocker", VoWorld::PlayerControl::Instance().mLocalID), 0);
    Drag({90, 0});
    EXPECT_NEAR(aim.x, 80 * VoScheme::Scp<VoScheme::SchemeClient>().mScpClient.fRockerSpeedPercent, 0.1);
}

// All three events arrive before one frame of 0.1 seconds. The control has had no time to shrink,
// so 90 pixels stay 90, and the ending must give the finger's own place rather than the trailing
// aim.
TEST_F(MatchControls, AnAimThatComesAndGoesInOneLongFrameEndsWhereTheFingerDoes) {
    MakeStick().mSkillRangeType = VoScheme::SkillRangeType::Circle2;
    PlayerInput::Finger(SDL_FINGERDOWN, 0, {640, 360});
    PlayerInput::Finger(SDL_FINGERMOTION, 0, {730, 360});
    PlayerInput::Finger(SDL_FINGERUP, 0, {730, 360});
    stage.engine.Frame(0.1);
    EXPECT_THAT(calls, ElementsAre("begin", "end 90 0"));
}

TEST_F(MatchControls, TheSkillStickDoesNothingWithoutTheRoot) {
    MakeStick("Other");
    Drag({90, 0});
    Touch(SDL_FINGERUP, {90, 0});
    EXPECT_THAT(calls, ElementsAre());
}

TEST_F(MatchControls, TheAttackButtonRepeatsALongPress) {
    auto& button = KyAttackScrollCircle::Get(Make(""), true);
    button.activeDetection = [this](Vector2, bool, float) { return isAllowed; };
    button.OnTouchBegin = [this](bool) { calls.emplace_back("begin"); };
    button.OnTouching = [this](bool) { calls.emplace_back("held"); };
    button.OnTouchEnd = [this](bool isLong) { calls.emplace_back(isLong ? "long" : "short"); };
    // The three presses are a short one, one that is long but ends before the first repeat, and
    // one that lasts for two repeats.
    for (const int frames : {9, 12, 40}) {
        Touch(SDL_FINGERDOWN);
        stage.Frames(frames);
        Touch(SDL_FINGERUP);
    }
    Touch(SDL_FINGERDOWN);
    // Two slow frames make a long press as well, because time counts and not the number of frames.
    stage.engine.Frame(0.1);
    stage.engine.Frame(0.1);
    Touch(SDL_FINGERUP);
    // A press that wasn't allowed stays silent to its end, even if the skill becomes available
    // before the release.
    isAllowed = false;
    Touch(SDL_FINGERDOWN);
    isAllowed = true;
    Touch(SDL_FINGERUP);
    EXPECT_THAT(calls,
                ElementsAre("begin", "short", "begin", "long", "begin", "held", "held", "long", "begin", "long"));
}

TEST_F(MatchControls, AnAttackButtonThatItsPressHidesComesBackInItsFullSize) {
    auto& button = KyAttackScrollCircle::Get(Make(""), true);
    button.OnTouchBegin = [&](bool) { button.Object().SetActive(false); };
    Touch(SDL_FINGERDOWN);
    button.Object().SetActive(true);
    stage.Run(0.1);
    EXPECT_EQ(button.Object().LocalScale().x, 1);
}

TEST_F(MatchControls, AScreenDragTellsTheWholeWay) {
    Make("<KyDragScreenMono/>");
    // The watcher sees every event, so others are passed over. bStart is set only at the beginning
    // and the end of a drag; in between, the distance is recorded.
    EventEngine::Instance().mWatcher = [this](const FireInfo& event) {
        const auto* drag = As<SDragScreenContext>(event.context.get());
        if (drag)
            calls.push_back(drag->bStart ? (*drag->bStart ? "begin" : "end")
                                         : std::to_string(std::lround(drag->posDelta.x)));
    };
    Drag({20, 0});
    Touch(SDL_FINGERMOTION, {50, 0});
    Touch(SDL_FINGERMOTION, {90, 0});
    Touch(SDL_FINGERUP, {90, 0});
    // The engine outlasts this test, and the watcher holds a pointer to the fixture.
    EventEngine::Instance().mWatcher = nullptr;
    // The drag begins at 20, where the finger first moved. From there it is 30 to 50 and 70 to 90:
    // each report holds the whole way and not the last step.
    EXPECT_THAT(calls, ElementsAre("begin", "0", "30", "70", "end"));
}

TEST_F(MatchControls, QuickPressesAnywhereAreDoubleClicks) {
    auto& touches = SceneTouchEvent::Get(Make(""));
    touches.onClick = [this](SceneObject&) { calls.emplace_back("click"); };
    touches.onDoubleClick = [this](SceneObject&) { calls.emplace_back("double"); };
    // The second press comes 0.3 seconds after the first and makes a double click in addition to
    // its own click. The third comes after 0.6 seconds, too late. The finger is far outside the
    // control, which must not matter.
    for (const double pause : {0.3, 0.6, 0.0}) {
        Touch(SDL_FINGERDOWN, {-600, 300});
        Touch(SDL_FINGERUP, {-600, 300});
        stage.Run(pause);
    }
    EXPECT_THAT(calls, ElementsAre("click", "click", "double", "click"));
}

}  // namespace
