/*
 * Checks when components get their hooks and what happens to objects that are switched off,
 * destroyed or moved in the middle of it. Diarist components write each hook into one shared
 * diary, and a test may hang an act on a hook to disturb the tree from inside. Most tests make a
 * tree, change it, run a frame and compare the diary with the expected order. The rest cover
 * routines, the change of scenes and the walk over components.
 */
#include <gmock/gmock.h>

#include <functional>

#include "support/engine/stage.h"
#include "support/temp_folder.h"

namespace {

using namespace VoEngine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// Outside the components, so the notes from several objects fall into one order and those on
// destruction outlive their writer.
std::vector<std::string> diary;

std::vector<std::string> TakeDiary() {
    return std::exchange(diary, {});
}

// Notes each hook with its object's name, and then does what the test wants there.
class Diarist : public Component {
public:
    std::map<std::string, std::function<void()>> acts;

private:
    void Note(const std::string& hook) {
        // Written before the act runs, so a hook that throws or destroys its own object is still
        // in the diary.
        diary.push_back(Object().Name() + " " + hook);
        if (const auto found = acts.find(hook); found != acts.end()) found->second();
    }
    void OnWake() override { Note("wake"); }
    void OnEnable() override { Note("enable"); }
    void OnStart() override { Note("start"); }
    void OnFixedStep() override { Note("fixed"); }
    void OnFrame() override { Note("frame"); }
    void OnAfterFrame() override { Note("after"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
};

class EarlyDiarist : public Diarist {
    // Moves it ahead in start, fixed, frame and after. Waking and enabling go down the tree
    // regardless.
    int FrameOrder() const override { return -1; }
};

struct Life : testing::Test {
    Life() {
        // Static, so the array outlives this constructor.
        static constexpr ComponentKind kinds[] = {COMPONENT_KIND(Diarist), COMPONENT_KIND(EarlyDiarist)};
        stage.engine.AddComponentKinds(kinds);
        diary.clear();
    }
    SceneObject& MakePair() {
        SceneObject& a = stage.Make(R"(<Object name="a"><Diarist/><Object name="b"><Diarist/></Object></Object>)");
        // A frame of no length gets the starts over with. The diary is then emptied, so tests see
        // only what comes after.
        stage.engine.Frame(0);
        diary.clear();
        return a;
    }

    Stage stage;
};

TEST_F(Life, HooksComeInTheirOrder) {
    SceneObject& a = stage.Make(R"(<Object name="a" active="false"><Diarist/>
                                       <Object name="b"><EarlyDiarist/></Object>
                                       <Object name="c"><Diarist enabled="false"/></Object>
                                   </Object>)");
    stage.engine.Frame(0);
    EXPECT_THAT(TakeDiary(), IsEmpty());
    a.SetActive(true);
    // The whole tree wakes before anything is enabled, and a disabled component wakes too.
    EXPECT_THAT(TakeDiary(), ElementsAre("a wake", "b wake", "c wake", "a enable", "b enable"));
    // Long enough for one fixed step. The frames of length 0 below have none.
    stage.engine.Frame(0.03);
    EXPECT_THAT(TakeDiary(),
                ElementsAre("b start", "a start", "b fixed", "a fixed", "b frame", "a frame", "b after", "a after"));
    a.SetActive(false);
    a.SetActive(true);
    stage.engine.Frame(0);
    EXPECT_THAT(TakeDiary(), ElementsAre("a disable", "b disable", "a enable", "b enable", "b frame", "a frame",
                                         "b after", "a after"));
    // "c" was never enabled, so it is destroyed without a disable.
    a.DestroyNow();
    EXPECT_THAT(TakeDiary(), ElementsAre("a disable", "b disable", "a destroy", "b destroy", "c destroy"));
}

TEST_F(Life, DestroyedIsGoneAtOnceAndItsChildCanStillBeSaved) {
    const Handle<SceneObject> a = MakePair();
    const Handle<Diarist> diarist = a->Get<Diarist>();
    const Handle<SceneObject> b = a->Find("b");
    const Handle<SceneObject> lost = stage.scene.Create("lost", a.Get());
    bool couldSeeItself = false;
    // Inside its own last hook an object must still be reachable through handles, even though they
    // read as empty right after Destroy.
    diarist->acts["destroy"] = [&] { couldSeeItself = a && diarist && lost; };

    a->Destroy();
    EXPECT_FALSE(a || diarist || stage.scene.Find("a"));
    EXPECT_THROW(a->SetActive(false), std::runtime_error);
    // Taken out of the tree between Destroy and the end of the frame, "b" survives; "lost" stays
    // below "a" and goes with it.
    b->SetParent(nullptr, Keep::World);
    stage.engine.Frame(0);

    // The hooks of "a" wait until the frame's end, but it gets no frame of its own any more.
    EXPECT_THAT(TakeDiary(), ElementsAre("b frame", "b after", "a disable", "a destroy"));
    EXPECT_TRUE(couldSeeItself);
    EXPECT_TRUE(b);
    EXPECT_FALSE(a || lost);
}

TEST_F(Life, AHookMayDoAnythingToItsTree) {
    const std::function<void(SceneObject&)> deeds[] = {
        [](SceneObject& a) { a.DestroyNow(); },
        [](SceneObject& a) { a.Destroy(); },
        [](SceneObject& a) { a.SetActive(false); },
        [](SceneObject& a) { a.Child(0) ? a.Child(0)->DestroyNow() : void(); },
        [](SceneObject& a) { a.ForEach<Diarist>([](Diarist& each) { each.DestroyNow(); }); },
        [](SceneObject&) { throw std::runtime_error("on purpose"); },
    };
    // Tries thirty pairings of hook and deed, each on a new tree where both diarists carry the
    // act.
    for (const char* hook : {"enable", "frame", "after", "disable", "destroy"}) {
        for (const auto& deed : deeds) {
            const Handle<SceneObject> a = MakePair();
            for (Diarist* diarist : a->GetAllBelow<Diarist>())
                diarist->acts[hook] = [&deed, &root = *a] { deed(root); };
            for (const bool isActive : {false, true})
                if (a) a->SetActive(isActive);
            stage.engine.Frame(0);
            // Destroys what the deed has left over, so the counts below hold in every case. With
            // an act that changes nothing there are two disables, one from SetActive and one from
            // here, against one noted enable.
            stage.scene.Clear();

            // Each began with one "enable" that is not in the diary.
            for (const std::string name : {"a", "b"}) {
                EXPECT_EQ(std::ranges::count(diary, name + " destroy"), 1) << hook;
                EXPECT_EQ(std::ranges::count(diary, name + " disable"),
                          std::ranges::count(diary, name + " enable") + 1);
            }
        }
    }
}

TEST_F(Life, WhatAHookThrowsIsLoggedAndTheOthersRun) {
    LogCapture log;
    // Using an empty handle throws. "a" comes before "b" in the frame, so the note of "b" shows
    // that the error did not stop the round.
    MakePair().Get<Diarist>()->acts["frame"] = [] { Handle<SceneObject>()->SetActive(true); };
    stage.engine.Frame(0);
    EXPECT_THAT(diary, testing::Contains("b frame"));
    EXPECT_THAT(log.Text(), HasSubstr("Component::OnFrame Exception="));
}

Task CountSeconds(int* count) {
    // Has no end of its own and runs until it is stopped. The counter must outlive it.
    for (;;) {
        ++*count;
        co_await Seconds(1);
    }
}

TEST_F(Life, RoutinesFollowScaledTimeAndEndWithActivity) {
    SceneObject& a = MakePair();
    int counts[2] = {};
    a.Get<Diarist>()->StartRoutine("first", CountSeconds(&counts[0]));
    a.Get<Diarist>()->StartRoutine("second", CountSeconds(&counts[1]));
    // Run(1.2) is 2.4 scaled seconds, so both count at 0, 1 and 2. Another 0.5 brings the second
    // one past 3 and to its fourth count. Switching off ends it for good, or the last second would
    // add more.
    FrameTime::timeScale = 2;
    stage.Run(1.2);
    a.Get<Diarist>()->StopRoutine("first");
    stage.Run(0.5);
    a.SetActive(false);
    a.SetActive(true);
    stage.Run(1);
    EXPECT_THAT(counts, ElementsAre(3, 4));
}

TEST_F(Life, ANewSceneLeavesOnlyWhatIsKept) {
    stage.assets.files["Pitch.scene"] = R"(<Scene>
        <Object name="Scene"><Object name="Home" active="false"/><Object name="Away"><Diarist/></Object></Object>
    </Scene>)";
    const Handle<SceneObject> old = MakePair();
    stage.scene.Create("Kept").KeepAcrossScenes();
    stage.scene.Open(*stage.assets.Load<Template>("Pitch"));

    EXPECT_FALSE(old);
    EXPECT_THAT(diary, testing::Contains("Away enable"));
    EXPECT_TRUE(stage.scene.Find("Kept") && stage.scene.Find("Away") && stage.scene.Find("Scene/Away"));
    // Find passes over inactive objects, while FindFromRoot reaches them by their full path.
    EXPECT_FALSE(stage.scene.Find("Home"));
    EXPECT_TRUE(stage.scene.FindFromRoot("Scene/Home"));
}

TEST_F(Life, AWalkOverComponentsMissesNoneWhenTheCallDestroysSeveral) {
    SceneObject& object = stage.Make("<Object><Diarist/><Diarist/><Diarist/><Diarist/></Object>");
    const std::vector<Diarist*> all = object.GetAllBelow<Diarist>();
    std::vector<Diarist*> visited;
    object.ForEach<Diarist>([&](Diarist& diarist) {
        visited.push_back(&diarist);
        // Destroys itself and the one before it during the second call. A walk by index over the
        // live list would then go on at index 2, where the fourth now stands, and miss the third.
        // Only addresses are compared afterwards, since two of the diarists are gone.
        if (&diarist != all[1]) return;
        all[0]->DestroyNow();
        all[1]->DestroyNow();
    });
    EXPECT_EQ(visited, all);
}

}  // namespace
