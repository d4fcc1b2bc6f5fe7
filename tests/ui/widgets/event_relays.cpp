/*
 * Drives the click, drag and long-press relays with simulated touches and checks which callbacks
 * come, and in what order. The fixture gathers one letter for each callback in a shared string, so
 * a whole gesture is compared as one word. The long-press tests also read the control's colour and
 * scale, which change during a press and must come back afterwards.
 */
#include "ui/widgets/event_relays.h"

#include "support/ui/widget_bench.h"

namespace {

using namespace VoUI;

struct Relay : WidgetBench {
    // The members below are initialised before this body runs, so the control is already there
    // during these two seconds.
    Relay() { stage.Run(2); }

    // A callback that is handed another object than the control leaves a '?', which spoils the
    // expected word.
    ObjectCallback Note(char letter) {
        return [this, letter](SceneObject& object) { calls += &object == &control ? letter : '?'; };
    }
    UIEventLongPress& LongPress() {
        UIEventLongPress& relay = UIEventLongPress::Get(control, true);
        relay.OnTouchBegin = Note('B');
        relay.OnTouching = Note('t');
        relay.OnTouchExit = Note('x');
        relay.OnTouchEnd = Note('E');
        relay.onClick = Note('c');
        return relay;
    }
    float Red() const { return control.Get<Image>()->GetColor().r; }
    float Size() const { return control.LocalScale().x; }

    std::string calls;
    SceneObject& control = Make("<Image/>");
};

TEST_F(Relay, ClicksKeepTheirDistanceAndACallbackMayReplaceItself) {
    UIEventClick& relay = UIEventClick::Get(control);
    // The callback replaces itself while it runs and then still reads its own capture. The 40
    // letters are too long for the usual in-place string buffer, so a closure destroyed too early
    // would read freed memory.
    relay.onClick = [&, word = std::string(40, 'a')](SceneObject&) {
        UIEventClick::Get(control).onClick = Note('b');
        calls += word.back();
    };
    for (int tap = 0; tap < 3; ++tap) {
        Tap();
        stage.Run(0.1);
    }
    // Three taps 0.1 s apart give two calls, because the one in between comes too soon after the
    // first.
    EXPECT_EQ(calls, "ab");
    // Without an interval both immediate taps count.
    relay.nInterval = 0;
    Tap();
    Tap();
    EXPECT_EQ(calls, "abbb");
}

TEST_F(Relay, ADragComesInPhasesWithTheFirstArguments) {
    UIEventDrag::Get(control, {'a'});
    Vector2 last;
    // The relay exists already, so the arguments of this second Get are dropped and the callback
    // still sees 'a'.
    UIEventDrag::Get(control, {'b'}).onDrag = [&](SceneObject&, DragType type, const PointerEvent& data,
                                                  const auto& args) {
        calls += std::any_cast<char>(args.at(0)) + std::to_string(static_cast<int>(type));
        last = data.position;
    };
    Touch(SDL_FINGERDOWN);
    Touch(SDL_FINGERMOTION, {800, 360});
    Touch(SDL_FINGERUP, {800, 360});
    EXPECT_EQ(calls, "a0a1a2");
    EXPECT_THAT(last, IsAbout(Vector2{800, 360}));
}

TEST_F(Relay, ALongPressRepeatsEachFrameAndShowsOnTheControl) {
    control.SetLocalScale({2, 2, 2});
    LongPress();
    Touch(SDL_FINGERDOWN);
    stage.Frames(5);
    EXPECT_FLOAT_EQ(Red(), 0.95f);
    // The press shrinks the control relative to its own scale: 2 * 0.95 = 1.9.
    EXPECT_FLOAT_EQ(Size(), 1.9f);
    Touch(SDL_FINGERUP);
    stage.Run(0.1);
    EXPECT_EQ(calls, "BttttxEc");
    EXPECT_EQ(Red(), 1);
    EXPECT_FLOAT_EQ(Size(), 2);

    // A release beside the control ends nothing, and the colours are those of the first press again.
    calls.clear();
    control.Get<Image>()->SetColor({0.5f, 0, 0, 1});
    Touch(SDL_FINGERDOWN);
    Touch(SDL_FINGERMOTION, {10, 10});
    Touch(SDL_FINGERUP, {10, 10});
    stage.Run(0.1);
    EXPECT_EQ(calls, "Bx");
    EXPECT_EQ(Red(), 1);
}

TEST_F(Relay, AQuickSecondTapEndsOnlyWhenNoFingerIsLeft) {
    LongPress();
    Tap();
    Tap();
    // The second tap gets its begin and exit at once, but no click. Its end comes only after the
    // control has grown back, within the 0.2 s below.
    EXPECT_EQ(calls, "BxEcBx");
    stage.Frames(2);
    EXPECT_LT(Size(), 0.96f);
    stage.Run(0.2);
    EXPECT_EQ(calls, "BxEcBxE");
    EXPECT_FLOAT_EQ(Size(), 1);
}

TEST_F(Relay, AControlThatIsHiddenInAPressComesBackAsItWas) {
    LongPress();
    Touch(SDL_FINGERDOWN);
    control.SetActive(false);
    stage.Run(0.1);
    // No finger was lifted, so hiding alone has to restore the colour and the scale.
    EXPECT_EQ(Red(), 1);
    EXPECT_EQ(Size(), 1);
}

TEST_F(Relay, AFailingActivityCheckBlocksThePress) {
    LongPress().activeDetection = [](Vector2, bool, float) { return false; };
    Touch(SDL_FINGERDOWN);
    stage.Frames(3);
    EXPECT_EQ(Red(), 1);
    Touch(SDL_FINGERUP);
    // A refused press neither begins, repeats nor ends, and it leaves the tint alone, yet the exit
    // and the click still come.
    EXPECT_EQ(calls, "xc");
}

}  // namespace
