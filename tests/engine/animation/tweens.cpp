/*
 * Checks tweens, which move a value over time, alone, in sequences and as components of a
 * template. The fixture offers a linear slide of one box, a callback that adds a letter to a
 * string, and a way to run the stage and read the box's place. The order of the letters shows
 * which callbacks came and when. Time passes only while the stage runs, so what is set up between
 * two runs begins at the same moment.
 */
#include <gmock/gmock.h>

#include "engine/animation/tween.h"
#include "engine/animation/tween_animation.h"
#include "engine/ui/canvas/canvas.h"
#include "support/engine/allocations.h"
#include "support/engine/near.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;

struct Tweening : testing::Test {
    Tween Slide(float x, float seconds) const {
        return Tween::LocalPosition(box, {x, 0, 0}, seconds).SetEase(Ease::Linear);
    }
    Tween::Callback Note(char letter) {
        return [this, letter] { calls += letter; };
    }
    // Rounded to hundredths, so that the tests can compare with plain numbers.
    float XAfter(double seconds) {
        stage.Run(seconds);
        return std::round(box.LocalPosition().x * 100) / 100;
    }

    // Declared before the stage and so destroyed after it: callbacks that come while the stage
    // goes down still find the string. The box comes last because it is made in the stage.
    std::string calls;
    Stage stage;
    SceneObject& box = stage.scene.Create("Box");
};

TEST_F(Tweening, EachValueEasesOutAndEndsExactly) {
    SceneObject& card = stage.Make(R"(<Object><Rectangle/><Image color="0 0 0"/></Object>)");
    Graphic& fading = *stage.Make("<Object><Rectangle/><Image/></Object>").Get<Graphic>();
    box.SetEuler({0, 10, 0});
    box.SetPosition({1, 2, 0});
    Tween::Scale(box, {5, 5, 5}, 1);
    Tween::Euler(box, {0, 330, 0}, 1);
    Tween::WorldZ(box, 8, 1);
    Tween::AnchoredPosition(*card.GetRectangle(), {40, 0}, 1);
    Tween::ColorOf(*card.Get<Graphic>(), {1, 0, 0, 1}, 1);
    Tween::Alpha(fading, 0, 1);
    stage.Run(0.5);
    EXPECT_THAT(box.LocalScale(), IsAbout(Vector3{4, 4, 4}));
    EXPECT_THAT(box.Euler(), IsAbout(Vector3{0, 340, 0}));
    EXPECT_THAT(box.Position(), IsAbout(Vector3{1, 2, 6}));
    EXPECT_THAT(card.GetRectangle()->AnchoredPosition(), IsAbout(Vector2{30, 0}));
    EXPECT_NEAR(card.Get<Graphic>()->GetColor().r, 0.75, 1e-3);
    stage.Run(0.6);
    EXPECT_EQ(fading.GetColor(), (Color{1, 1, 1, 0}));
}

TEST_F(Tweening, ItStartsFromTheValueAfterItsDelayUnlessTold) {
    // The start is read when the delay is over. The box is moved to 6 meanwhile, so half a second
    // of sliding to 10 gives 8.
    Slide(10, 1).SetDelay(1);
    EXPECT_EQ(XAfter(0.5), 0);
    box.SetLocalPosition({6, 0, 0});
    EXPECT_EQ(XAfter(1), 8);
    EXPECT_EQ(XAfter(1), 10);

    // From turns the tween around: it jumps to 20 at once and runs to the 10 it found, so 0.2
    // seconds later it is at 18.
    Slide(20, 1).From();
    EXPECT_EQ(XAfter(0), 20);
    const size_t before = AllocationCount();
    EXPECT_EQ(XAfter(0.2), 18);
    EXPECT_EQ(AllocationCount(), before);
    Slide(0, 0.5f).SetStart(Vector3{-5, 0, 0});
    EXPECT_EQ(XAfter(0.1), -4);  // the newer one writes last
    EXPECT_EQ(XAfter(1), 10);    // and the older one goes on
}

TEST_F(Tweening, OneWithoutADurationTakesEffectAtOnceOrWhenItsTurnComes) {
    Slide(3, 0).OnComplete(Note('c'));
    EXPECT_EQ(XAfter(0), 3);
    box.SetLocalPosition({4, 0, 0});
    EXPECT_EQ(XAfter(0.1), 4);
    EXPECT_EQ(calls, "c");

    // A negative duration counts as none. This takes effect when its delay of 0.5 is over, and the
    // one in the sequence after the pause of 1.
    Slide(5, -1).SetDelay(0.5f);
    Tween::Sequence().AppendPause(1).Append(Slide(6, 0));
    EXPECT_EQ(XAfter(0.4), 4);
    EXPECT_EQ(XAfter(0.4), 5);
    EXPECT_EQ(XAfter(0.4), 6);
}

// In the expected calls c stands for completion and k for the end of the tween. Being killed or
// losing its object gives k alone; an inactive object doesn't stop the tween. A callback that
// throws still lets k follow, and a paused tween stays alive without calls.
TEST_F(Tweening, HoweverItEndsItsCallsComeOnceAndItsHandleStaysHarmless) {
    const struct {
        std::function<void(const Tween&, SceneObject&)> act;
        const char* calls;
        float x;
    } cases[] = {
        {[](const Tween&, SceneObject& object) { object.SetActive(false); }, "ck", 10},
        {[](const Tween& tween, SceneObject&) { tween.Kill(); }, "k", 5},
        {[](const Tween& tween, SceneObject&) { tween.Pause(); }, "", 5},
        {[](const Tween& tween, SceneObject&) { tween.Pause(), tween.Resume(); }, "ck", 10},
        {[](const Tween& tween, SceneObject&) { tween.Pause(), tween.Complete(), tween.Complete(); }, "ck", 10},
        {[](const Tween& tween, SceneObject&) { tween.OnComplete([] { throw std::logic_error("no"); }); }, "k", 10},
        {[](const Tween&, SceneObject& object) { object.Destroy(); }, "k", -1},
    };
    for (const auto& each : cases) {
        calls.clear();
        const Handle<SceneObject> object = stage.scene.Create("");
        const Tween tween = Tween::WorldZ(*object, 10, 1).SetEase(Ease::Linear).OnComplete(Note('c')).OnKill(Note('k'));
        stage.Run(0.5);
        each.act(tween, *object);
        stage.Run(1);
        EXPECT_EQ(tween.IsAlive(), calls.empty());
        // Through the handle of a tween that has ended, nothing may happen: an x in the calls
        // would show that it did.
        if (!tween.IsAlive()) tween.From().SetDelay(1).OnKill(Note('x')).Complete();
        EXPECT_EQ(calls, each.calls) << "case " << &each - cases;
        EXPECT_NEAR(object ? object->Position().z : -1, each.x, 1e-3) << "case " << &each - cases;
    }
}

// The owner guards the callback and not the tween, so the box still arrives.
TEST_F(Tweening, ACallbackEndsWithItsOwner) {
    SceneObject& owner = stage.scene.Create("Owner");
    Slide(1, 0.1f).OnComplete(owner, Note('c'));
    owner.Destroy();
    EXPECT_EQ(XAfter(1), 1);
    EXPECT_EQ(calls, "");
}

TEST_F(Tweening, ASequenceLosesNoTimeBetweenItsSteps) {
    const Tween inner = Tween::Sequence().Append(Slide(0, 1)).AppendCallback(Note('c'));
    const Tween sequence = Tween::Sequence().OnComplete(Note('d'));
    // The slide and the pause last 0.105 + 0.395 = 0.5 seconds. At 0.7 the inner slide has
    // therefore run for 0.2 and is at 8, with nothing lost where one step ends between frames.
    sequence.Append(Slide(10, 0.105f).OnComplete(Note('a'))).AppendPause(0.395f).AppendCallback(Note('b'));
    // Adding a sequence twice, to itself or in a circle has no effect, so c is heard once.
    sequence.Append(inner).Append(inner).Append(sequence);
    inner.Append(sequence);
    EXPECT_EQ(XAfter(0.3), 10);
    EXPECT_EQ(calls, "a");
    EXPECT_EQ(XAfter(0.4), 8);
    sequence.Complete();
    EXPECT_EQ(XAfter(0), 0);
    EXPECT_EQ(calls, "abcd");
}

TEST_F(Tweening, ASequenceMayBeEndedOrLengthenedFromInside) {
    const Tween killed = Tween::Sequence();
    // Killing a sequence from its own step drops the steps after it, and the tween waiting in it
    // gets its k.
    killed.AppendCallback([&] { killed.Kill(); }).AppendCallback(Note('x')).Append(Slide(1, 1).OnKill(Note('k')));
    const Tween completed = Tween::Sequence().OnComplete(Note('d'));
    // Completing from inside skips the pause of 9 seconds but still makes the later calls, c and
    // then d.
    completed.AppendCallback([&] { completed.Complete(); }).AppendPause(9).AppendCallback(Note('c'));
    SceneObject& doomed = stage.scene.Create("Doomed");
    Tween::Sequence()
        .AppendCallback([&] { doomed.Destroy(); })
        .Append(Tween::WorldZ(doomed, 1, 1))
        .AppendCallback(Note('x'));
    const Tween endless = Tween::Sequence();
    // A step added by a running step waits for the next frame. Otherwise this one, which adds
    // itself again, would never let the first frame end; three frames give three dots.
    const Tween::Callback again = [&] { calls += '.', endless.AppendCallback(again); };
    endless.AppendCallback(again);
    stage.Frames(3);
    EXPECT_EQ(calls, "kcd...");
}

TEST_F(Tweening, ATemplateDescribesOne) {
    SceneObject& badge = stage.Make(R"(<Object scale="2"><Rectangle/><CanvasGroup/>
        <TweenAnimation of="Scale" to="4" duration="1" ease="Linear" rounds="-1" backAndForth="true"/>
        <TweenAnimation of="Rotation" to="0 0 360" duration="1" ease="Linear" rounds="2"/>
        <TweenAnimation of="Alpha" from="0" to="1" delay="9"/>
        <TweenAnimation of="Position" to="5 5" playsOnEnable="false"/>
        <TweenAnimation of="Color" to="#ff0000"/></Object>)");
    // The starting value is shown right away, though the delay has 9 seconds to go.
    EXPECT_EQ(badge.Get<CanvasGroup>()->mAlpha, 0);
    // After 1.25 seconds the scale is a quarter into its way back, 4 - 0.5 = 3.5, and the second
    // turn is at 90 degrees. The color has nothing to act on and is passed over.
    stage.Run(1.25);
    EXPECT_NEAR(badge.LocalScale().x, 3.5, 1e-3);
    EXPECT_NEAR(badge.LocalEuler().z, 90, 0.01);
    EXPECT_EQ(badge.LocalPosition(), Vector3{});

    // Get finds the first of the animations, the one of the scale.
    badge.Get<TweenAnimation>()->Kill();
    stage.Run(0.25);
    EXPECT_NEAR(badge.LocalScale().x, 3.5, 1e-3);
    // Playing again begins at the first start, 2, and not at the 3.5 where it stopped, so half a
    // second gives 3. This also plays the position, which didn't start by itself.
    badge.ForEach<TweenAnimation>([](TweenAnimation& animation) { animation.Play(); });
    stage.Run(0.5);
    EXPECT_NEAR(badge.LocalScale().x, 3, 1e-3);
    EXPECT_THAT(badge.LocalPosition(), IsAbout(Vector3{5, 5, 0}));
    // Unlike a plain tween, one from a template stops when its object goes inactive.
    badge.SetActive(false);
    stage.Run(0.25);
    EXPECT_NEAR(badge.LocalScale().x, 3, 1e-3);
}

}  // namespace
