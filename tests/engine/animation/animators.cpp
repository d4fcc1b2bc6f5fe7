/*
 * Drives an Animator on a small doll and checks the states it plays, the events it sends and the
 * poses it writes. The fixture stores a controller as text, Make builds a doll from it with a
 * listener beside the animator, and Heard advances the animator by hand and returns the events of
 * that one step. Tests about frames, fades and disabling let the stage run instead, so that time
 * passes for the whole scene. The expected numbers follow from the keys in the controller texts,
 * so changing a length, a key or an ease there changes them too.
 */
#include <gmock/gmock.h>

#include <functional>
#include <limits>

#include "base/text/format.h"
#include "engine/animation/animator.h"
#include "engine/physics/body.h"
#include "engine/render/camera.h"
#include "support/engine/allocations.h"
#include "support/engine/near.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;
using testing::ElementsAre;
using testing::HasSubstr;

// Writes down each event as its call, a space and its text, so an event without text leaves a
// trailing space, as in "Step ". The note is made before the reaction, which may destroy the doll
// that this listener belongs to.
struct ClipListener : Component, IClipEventReceiver {
    void OnClipEvent(const ClipEvent& event) override {
        heard.push_back(event.call + " " + event.text);
        if (react) react(event);
    }

    std::vector<std::string> heard;
    std::function<void(const ClipEvent&)> react;
};

struct Animators : testing::Test {
    // Events are listed out of order on purpose, the end before the start and Late before Hit,
    // since they have to be heard in order of time. The two at the top belong to all states, and
    // "@" becomes the name of the state that plays. Kick has no fade and a linear track, so its
    // hand is at ten times the seconds played.
    Animators() {
        stage.assets.files["A_Doll.controller"] = R"(<Controller default="Idle">
            <Float name="Pace" value="1"/>
            <Bool name="Carries"/>
            <Event time="end" call="End" text="@"/>
            <Event time="0" call="Start" text="@"/>
            <State name="Idle" length="9" loop="true" fade="1"/>
            <State name="Run" length="0.1" loop="true" speedBy="Pace" fade="0">
                <Event time="0.05" call="Step"/>
            </State>
            <State name="Dizzy" length="1" loop="true" fade="1"><Move name="Hand" keys="0: 4 0 0"/></State>
            <State name="Kick" length="1" priority="1" fade="0">
                <Move name="Hand" ease="Linear" keys="0: 0, 1: 10 0 0"/>
                <Event time="1" call="Late"/>
                <Event time="0.2" call="Hit" text="@:hard"/>
            </State>
        </Controller>)";
    }

    // The hand has a rest pose that differs from the default in position, rotation and scale, so a
    // track that forgets to build on it shows up. Calling this again makes another doll and points
    // the four members at it; the earlier doll stays until it is destroyed.
    void Make(const std::string& animatorText = R"(<Animator controller="A_Doll"/>)") {
        doll = &stage.Make("<Object>" + animatorText + R"(<Camera fieldOfView="50"/><Object name="Arm">
            <Object name="Hand" position="0 1 0" rotation="0 0 90" scale="2"/></Object></Object>)");
        animator = doll->Get<Animator>();
        listener = &doll->Add<ClipListener>();
        hand = doll->Find("Arm/Hand");
    }
    static std::string Playing(const std::string& tracks, const std::string& settings = "") {
        return R"(<Animator><Controller default="S"><State name="S" length="1" )" + settings + ">" + tracks +
               "</State></Controller></Animator>";
    }
    // Advances the animator directly and not through the stage, so that a single step can be as
    // long as the test wants.
    std::vector<std::string> Heard(float seconds) const {
        listener->heard.clear();
        animator->Advance(seconds);
        return listener->heard;
    }

    Stage stage;
    SceneObject* doll = nullptr;
    SceneObject* hand = nullptr;
    Animator* animator = nullptr;
    ClipListener* listener = nullptr;
};

// While several bools are set, Kick wins by its priority, and Dizzy goes before Run. Setting Run
// again while it is already set changes nothing. A bool that is cleared uncovers the next one
// still set, so Kick gives way to Dizzy, and with none left the default, Idle, plays. Names
// without a state, such as Carries, leave the choice alone.
TEST_F(Animators, BoolsChooseTheState) {
    Make();
    const struct {
        const char* name;
        bool isSet;
        const char* state;
    } steps[] = {
        {"Idle", true, "Idle"},   {"Run", true, "Run"},     {"Carries", true, "Run"}, {"Unknown", true, "Run"},
        {"Dizzy", true, "Dizzy"}, {"Run", true, "Dizzy"},   {"Dizzy", false, "Run"},  {"Kick", true, "Kick"},
        {"Dizzy", true, "Kick"},  {"Kick", false, "Dizzy"}, {"Run", false, "Dizzy"},  {"Idle", false, "Dizzy"},
        {"Dizzy", false, "Idle"},
    };
    for (const auto& step : steps) {
        animator->SetBool(step.name, step.isSet);
        EXPECT_EQ(animator->CurrentState()->name, step.state) << "step " << &step - steps;
    }
    EXPECT_TRUE(animator->GetBool("Carries"));
    // Pace is a float, and asking for it as a bool gives false.
    EXPECT_FALSE(animator->GetBool("Pace"));
    // A name may carry the layer in front. The unknown name after it is ignored: the length stays
    // that of Kick, 1, where Idle would give 9.
    animator->Play("Base Layer.Kick");
    animator->Play("Unknown");
    EXPECT_EQ(animator->CurrentLength(), 1);
}

TEST_F(Animators, EventsComeInOrderHoweverLongTheFrame) {
    Make();
    animator->SetBool("Kick", true);
    // One step of 5 seconds passes the whole clip, and its events still come one by one. The next
    // step hears nothing, because a clip that doesn't loop ends once.
    EXPECT_THAT(Heard(5), ElementsAre("Start Kick", "Hit Kick:hard", "Late ", "End Kick"));
    EXPECT_THAT(Heard(5), ElementsAre());
    // Clearing and setting the bool again starts the clip anew, though no time passes in between.
    // After 0.1 seconds Hit, at 0.2, is still to come.
    animator->SetBool("Kick", false);
    animator->SetBool("Kick", true);
    EXPECT_THAT(Heard(0.1f), ElementsAre("Start Kick"));

    animator->Play("Run");
    // The two speeds multiply: 0.5 * 4 = 2, so 0.11 seconds play 0.22 of a clip that is 0.1 long.
    // That makes two full rounds and the start of a third.
    animator->mSpeed = 0.5f;
    animator->SetFloat("Pace", 4);
    EXPECT_THAT(Heard(0.11f),
                ElementsAre("Start Run", "Step ", "End Run", "Start Run", "Step ", "End Run", "Start Run"));
    // A looping clip at endless speed would send events forever, so a single step has to stop at
    // some number of them.
    animator->mSpeed = std::numeric_limits<float>::infinity();
    EXPECT_LE(Heard(30).size(), 1000u);
}

// Each case acts in the middle of a step, when Hit comes at 0.2. Slowing down counts for the rest
// of that step: the remaining 0.8 seconds at a quarter of the speed add 0.2, so the clip stands at
// 0.4 and the hand at 4. Playing, disabling, removing or destroying ends the step there, with two
// events heard and the hand at 0. A receiver that throws stops nothing, so all four events come
// and the hand gets to 10.
TEST_F(Animators, AReceiverMayChangeAnything) {
    const struct {
        std::function<void()> onHit;
        size_t heard;
        float handAt;
    } cases[] = {
        {[&] { animator->mSpeed = 0.25f; }, 2, 4},
        {[&] { animator->Play("Kick"); }, 2, 0},
        {[&] { animator->SetEnabled(false); }, 2, 0},
        {[&] { animator->SetController(nullptr); }, 2, 0},
        {[&] { animator->Destroy(); }, 2, 0},
        {[&] { doll->DestroyNow(); }, 2, 0},
        {[] { throw std::runtime_error("on purpose"); }, 4, 10},
    };
    for (const auto& each : cases) {
        Make();
        stage.assets.Forget(animator->GetController().get());
        // Set after Make, because each doll has a listener of its own.
        listener->react = [&](const ClipEvent& event) {
            if (event.call == "Hit") each.onHit();
        };
        animator->Play("Kick");
        // The little bit beyond 1 second makes sure that the events at the very end are reached
        // despite rounding.
        EXPECT_EQ(Heard(1.0001f).size(), each.heard) << "case " << &each - cases;
        EXPECT_NEAR(hand->LocalPosition().x, each.handAt, 0.01) << "case " << &each - cases;
        doll->DestroyNow();
    }
}

// Without an ease, two keys are joined by a curve that is flat at both ends: a quarter of the way
// from 0 to 8 gives 8 * 0.15625 = 1.25, not 2. An ease at a key overrides that of its track.
// Outside the keys the nearest one holds, unless the state loops; then the last key leads on to
// the first. With keys at 0.25 and 0.75, time 2.125 lies three quarters of the way from 8 back to
// 0, which is 2.
TEST_F(Animators, KeysAreJoinedByTheirEase) {
    const struct {
        const char* track;
        const char* state;
        float time;
        float x;
    } cases[] = {
        {R"(keys="0: 0, 1: 8")", "", 0.25f, 1.25f},
        {R"(keys="0: 0, 0.25: 2, 0.5: 4, 0.75: 6, 1: 8")", "", 0.3f, 2.4f},  // it doesn't slow down at a key
        {R"(keys="0: 0, 0.1: 8, 0.9: 8, 1: 0")", "", 0.3f, 8},               // nor swing past one
        {R"(keys="0: 0, 1: 8 In" ease="Linear")", "", 0.5f, 2},
        {R"(keys="0: 0, 1: 8" ease="Out")", "", 0.5f, 6},
        {R"(keys="0.5: 3, 0.75: 8")", "", 0.1f, 3},
        {R"(keys="0.5: 3, 0.75: 8")", "", 7, 8},
        {R"(keys="0.25: 0, 0.75: 8" ease="Linear")", R"(loop="true")", 2.125f, 2},
        {R"(keys="0: 0, 0.5: 8" ease="Linear" delay="0.25")", R"(loop="true")", 0.125f, 2},
        {R"(keys="0: 0, 1: 360")", R"(loop="true" speed="0.5")", 2.5f, 90},  // an even spin
    };
    for (const auto& each : cases) {
        Make(Playing(std::string(R"(<Move name="Hand" )") + each.track + "/>", each.state));
        animator->Advance(each.time);
        EXPECT_NEAR(hand->LocalPosition().x, each.x, 1e-3) << each.track;
    }
}

// Move and Turn add to the rest pose and Scale multiplies it: the hand's scale is 2 * 1.5 = 3.
// Zoom sets the field of view itself, halfway from 20 to 40. A track for the missing Tail is
// passed over, and the doll keeps the position it is given, as no track moves it.
TEST_F(Animators, TracksStartFromTheRestPoseAndTouchNothingElse) {
    Make(Playing(R"(<Move name="Arm/Hand" keys="0: 1 1 0"/><Turn name="Hand" keys="0: 0 90 0"/>
                    <Scale name="Hand" keys="0: 1.5"/><Switch name="Arm" keys="0: true, 0.5: false"/>
                    <Zoom name="." keys="0: 20, 1: 40"/><Turn name="Tail" keys="0: 5"/>)"));
    doll->SetPosition({7, 0, 0});
    animator->Advance(0.49f);
    EXPECT_TRUE(hand->IsActiveInHierarchy());
    // Goes just past the key at 0.5, where the arm is switched off.
    animator->Advance(0.01001f);
    EXPECT_FALSE(hand->IsActiveInHierarchy());
    EXPECT_NEAR(doll->Get<Camera>()->mLens.fieldOfView, 30, 0.01);

    // The copy is made while the hand is already moved. It must still build on the rest pose:
    // taking the shown pose for it would add the offset twice and put the hand at 9, 3, 0.
    SceneObject& twin = stage.scene.Instantiate(*doll);
    stage.Frames();
    for (const SceneObject* each : {hand, twin.Find("Arm/Hand")}) {
        EXPECT_THAT(each->Position(), IsAbout(Vector3{8, 2, 0}));
        EXPECT_THAT(each->LocalEuler(), IsAbout(Vector3{0, 90, 90}));
        EXPECT_THAT(each->LocalScale(), IsAbout(Vector3{3, 3, 3}));
    }

    // Without a controller the animated values go back to rest, while the doll stays at 7, where
    // the test has put it.
    animator->SetController(nullptr);
    EXPECT_THAT(hand->Position(), IsAbout(Vector3{7, 1, 0}));
    EXPECT_TRUE(hand->IsActiveInHierarchy());
    EXPECT_EQ(doll->Get<Camera>()->mLens.fieldOfView, 50);
}

// The controller names no default state, so nothing is written until Play, and the position set by
// hand survives the frames. Being absolute, its keys are positions and not offsets: halfway the
// camera is at 0, 2, 5, whereas adding to where it stood would give 9, 11, 14.
TEST_F(Animators, ACameraIsLeftAloneUntilItsPathIsPlayed) {
    stage.assets.files["Show.controller"] = R"(<Controller absolute="true">
        <State name="MVP" length="1"><Move name="." keys="0: 0 1 5, 1: 0 3 5"/></State></Controller>)";
    SceneObject& camera = stage.scene.Create("Camera");
    animator = &camera.Add<Animator>();
    animator->SetController(stage.assets.Load<Controller>("Show"));
    stage.Frames();
    camera.SetPosition({9, 9, 9});
    stage.Frames();
    EXPECT_THAT(camera.Position(), IsAbout(Vector3{9, 9, 9}));
    animator->Play("MVP");
    stage.Run(0.5);
    EXPECT_THAT(camera.Position(), IsAbout(Vector3{0, 2, 5}));
}

// Half of the fade into Dizzy shows 2, midway between 0 and 4. The way back begins at this 2 and
// shows 1 after half a second; beginning at the full pose of Dizzy it would show 2 again.
TEST_F(Animators, AFadeGoesOnFromThePoseThatIsShown) {
    Make();
    animator->SetBool("Dizzy", true);
    stage.Run(0.5);
    EXPECT_NEAR(hand->LocalPosition().x, 2, 1e-3);
    animator->SetBool("Dizzy", false);
    stage.Run(0.5);
    EXPECT_NEAR(hand->LocalPosition().x, 1, 1e-3);

    // Counted after the first fades, when whatever they need has been set up. From then on,
    // finishing a fade and playing on may not allocate.
    const size_t before = AllocationCount();
    stage.Run(1);
    EXPECT_EQ(AllocationCount(), before);
    EXPECT_EQ(hand->LocalPosition().x, 0);
}

// Disabling keeps the time: 0.3 and 0.1 seconds of Kick put the hand at 4, and the pause between
// them doesn't count. Going inactive starts the clip again, so 0.1 seconds give 1. The bool
// outlives this, or Idle would play and the hand would be at 0.
TEST_F(Animators, ADisabledOneWaitsAndAnInactiveOneStartsAnew) {
    Make();
    animator->SetBool("Kick", true);
    stage.Run(0.3);
    animator->SetEnabled(false);
    stage.Run(0.3);
    animator->SetEnabled(true);
    stage.Run(0.1);
    EXPECT_NEAR(hand->LocalPosition().x, 4, 1e-3);
    doll->SetActive(false);
    doll->SetActive(true);
    stage.Run(0.1);
    EXPECT_NEAR(hand->LocalPosition().x, 1, 1e-3);
}

TEST_F(Animators, AControllerBuildsOnAnother) {
    stage.assets.files["Wave.state"] = R"(<State length="2"><Move name="Hand" keys="0: 7"/></State>)";
    stage.assets.files["A_Giant.controller"] = R"(<Controller base="A_Doll">
        <State name="Kick" speed="0.5"><Move name="Hand" keys="0: 0, 1: 20"/></State>
        <State name="Greet" base="Wave"/></Controller>)";
    Make(R"(<Animator controller="A_Giant"/>)");
    std::vector<std::string> clips;
    // Inherited states keep their order and new ones follow. Clip names begin with the name of the
    // derived controller, without its "A_".
    for (const Controller::Clip& clip : animator->GetController()->Clips())
        clips.push_back(clip.name + (clip.loops ? " loops" : ""));
    EXPECT_THAT(clips,
                ElementsAre("Giant_Idle loops", "Giant_Run loops", "Giant_Dizzy loops", "Giant_Kick", "Giant_Greet"));
    animator->Play("Kick");
    // Only the speed of Kick is replaced, so its length of 1 takes 2 seconds. After 0.5 the clip
    // is at 0.25, past the inherited Hit. The hand is at 20 * 0.25 = 5 because the linear ease is
    // inherited as well; the default curve would give 3.125.
    EXPECT_EQ(animator->CurrentLength(), 2);
    EXPECT_THAT(Heard(0.5f), ElementsAre("Start Kick", "Hit Kick:hard"));
    EXPECT_NEAR(hand->LocalPosition().x, 5, 1e-3);
    animator->Play("Greet");
    EXPECT_THAT(Heard(3), ElementsAre("Start Greet", "End Greet"));
    EXPECT_EQ(hand->LocalPosition().x, 7);
}

// Each text has one mistake, and a part of the complaint is compared, enough to show that it names
// the place, the limit or the accepted values.
TEST_F(Animators, AWrongControllerSaysWhatWasExpected) {
    const std::pair<std::string, const char*> cases[] = {
        {Playing("\n<Move name='A' keys='0 1 2'/>"), "line 2"},
        {Playing("<Move name='A' keys='0: 1 2'/>"), "3 numbers"},
        {Playing("<Move name='A' keys='0:'/>"), "3 numbers"},
        {Playing("<Move name='A' keys=' '/>"), "at least one key"},
        {Playing("<Move name='A' keys='0.5: 1, 0.5: 2'/>"), "times that rise"},
        {Playing("<Move name='A' keys='0: 1 Slowly'/>"), "Overshoot"},
        {Playing("<Move name='A' keys='2: 1'/>"), "holds the keys of A"},
        {Playing("<Switch name='A' keys='0: 0.5'/>"), "true or false"},
        {Playing("<Event time='2' call='A'/>"), "holds all events"},
        {Playing("", "speedBy='S'"), "a <Float> named S"},
        {"<Animator><Controller default='A'/></Animator>", "the name of a state"},
        {"<Animator><Controller><State name='A' length='0'/></Controller></Animator>", "from 0.01"},
        {"<Animator><Controller><Bool name='A'/><Float name='A'/></Controller></Animator>", "only one"},
    };
    for (const auto& [text, complaint] : cases)
        EXPECT_THAT(stage.ComplaintAbout("<Object>" + text + "</Object>"), HasSubstr(complaint)) << text;
}

// Three rows of one figure each, stopped at eight moments: running, kicking and falling.
TEST_F(Animators, ThePlayerRunsKicksAndFalls) {
    stage.OpenYard();
    for (const char* name : {"Home", "Away", "Player", "AwayPlayer", "Ball", "Surroundings"})
        stage.scene.Find(name)->DestroyNow();
    SceneObject& camera = Camera::Main()->Object();
    camera.SetPosition({0, 7.5f, -11});
    camera.SetEuler({32, 0, 0});
    Camera::Main()->mLens = {.isOrthographic = true, .size = 4};
    const auto playerAt = [&](int column, float z) -> SceneObject& {
        return stage.Make(
            Format(R"(<Object base="Player" position="{0} 0 {1}" rotation="0 105 0"/>)", column * 1.65 - 6.2, z));
    };
    // A point 0.53 below the origin of the right leg, in world coordinates, so it follows the
    // pose.
    const auto footOf = [](SceneObject& player) { return player.Find("Body/RightLeg")->ToWorld({0, -0.53f, 0}); };

    std::vector<SceneObject*> kickers;
    for (int column = 0; column < 8; ++column) {
        for (const auto& [state, z] : {std::pair{"Run", 4.f}, std::pair{"Kick", -0.4f}}) {
            Animator& moves = *playerAt(column, z).Get<Animator>();
            moves.Play(state);
            // Column n shows n eighths of the clip, so column 4 is halfway. The animator is then
            // disabled, or the time that passes for the falling row would move these poses on.
            moves.Advance(moves.CurrentLength() * static_cast<float>(column) / 8);
            moves.SetEnabled(false);
            if (z < 0) kickers.push_back(&moves.Object());
        }
    }
    // Made from the last column to the first with 0.1 seconds after each but the final one, so
    // column 7 has fallen for 0.7 seconds and column 0 for none. The animator is disabled and the
    // trunk no longer kinematic, which leaves the movement to physics.
    for (int column = 7; column >= 0; --column) {
        SceneObject& player = playerAt(column, -4.8f);
        player.Get<Animator>()->SetEnabled(false);
        Body& trunk = *player.Find("Body")->Get<Body>();
        trunk.SetKinematic(false);
        trunk.AddForce({30, 120, 0});
        if (column > 0) stage.Run(0.1);
    }
    stage.Photograph("poses");
    // The index is the column, as kickers come in that order. A quarter into the kick the foot is
    // drawn back; halfway through it is in front and raised.
    EXPECT_LT(footOf(*kickers[2]).x, kickers[2]->Position().x - 0.3f);
    EXPECT_GT(footOf(*kickers[4]).x, kickers[4]->Position().x + 0.3f);
    EXPECT_GT(footOf(*kickers[4]).y, 0.6f);
}

}  // namespace
