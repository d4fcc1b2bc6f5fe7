/*
 * Plays a controller whose state carries events at set times and checks which calls reach the
 * owner of the model's AnimationEventController, and with which two texts. The owner is set while
 * the clip is running.
 */
#include "view/object/animation_events.h"

#include <gmock/gmock.h>

#include "support/engine/stage.h"
#include "view/kinds.h"

namespace VoView {
namespace {

class HeardAnimationEvents final : public IAnimationEvent {
public:
    std::vector<std::string> calls;

private:
    using Text = std::string_view;
    void OnAnimationStart(Text name, Text value) override { Note("start", name, value); }
    void OnAnimationEnd(Text name, Text value) override { Note("end", name, value); }
    void OnAnimationRunning(Text name, Text value) override { Note("running", name, value); }
    void OnMVP(Text name, Text value) override { Note("mvp", name, value); }
    void OnReady(Text name, Text value) override { Note("ready", name, value); }
    void Note(const std::string& call, Text name, Text value) {
        calls.push_back(call + "|" + std::string(name) + "|" + std::string(value));
    }
};

TEST(AnimationEvents, ReachTheModelsOwnerInTwoParts) {
    Stage stage;
    stage.engine.AddComponentKinds(ViewComponents());
    // A text is cut at the colons into name and value, and "@" stands for the state's name:
    // "@:hit:more" arrives as Bow and hit, and the third piece is dropped.
    stage.assets.files["A_Show.controller"] = R"(<Controller default="Bow"><State name="Bow" length="1">
        <Event time="0.1" call="OnStart" text="unheard"/>
        <Event time="0.5" call="OnStart" text="@"/>
        <Event time="0.6" call="OnRunning" text="@:hit:more"/>
        <Event time="0.7" call="OnMVP" text=""/>
        <Event time="0.8" call="OnReady" text=":now"/>
        <Event time="0.9" call="OnOther" text="@"/>
        <Event time="end" call="OnEnd" text="@:"/>
    </State></Controller>)";
    SceneObject& model = stage.Make(R"(<Object><Animator controller="A_Show"/><AnimationEventController/></Object>)");
    // Passes the event at 0.1 while there is no owner yet, so "unheard" must not turn up later.
    stage.Run(0.3);
    HeardAnimationEvents owner;
    model.Get<AnimationEventController>()->Owner = &owner;
    stage.Run(1);
    // An empty text still makes its call with two empty parts, while OnOther, a call the owner
    // does not have, leaves no trace.
    EXPECT_THAT(owner.calls, testing::ElementsAre("start|Bow|", "running|Bow|hit", "mvp||", "ready||now", "end|Bow|"));
}

}  // namespace
}  // namespace VoView
