/*
 * Drives the screen loader and the asset manager against small bundles that the fixture writes to
 * a temporary folder and registers with the path finder. A test adds rows and bundles, calls Load,
 * then runs frames, because a first load needs them to proceed; results come back through the
 * fixture's callback, the event log, the node states and the captured log. A node lives as long as
 * something holds a reference to it, which many tests probe by closing screens in different
 * orders. The managers are process-wide singletons, so the fixture empties them after each test.
 */
#include "ui/loading/screen_loader.h"

#include <gmock/gmock.h>

#include "base/update_center.h"
#include "media/resource/path_finder.h"
#include "platform/bundle.h"
#include "support/engine/stage.h"
#include "support/match_bench.h"
#include "support/temp_folder.h"
#include "ui/kinds.h"
#include "ui/widgets/atlas_image.h"

namespace {

using namespace VoUI;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using VoMedia::VoResPathFinder;

// Each bundle is named by a letter, and its id is that letter's code.
struct ScreenLoader : testing::Test, IUILoadCallback {
    ScreenLoader() {
        stage.engine.AddComponentKinds(UIComponents());
        KyCoroutineManager::Instance().Create();

        events.Listen(EventEngine::Instance());
        // The fixture hears about finished screens by default; a test that wants other behaviour
        // replaces this before loading.
        loader.mCallback = this;
    }
    ~ScreenLoader() override {
        // The assets go first, while the coroutine manager, the events and the registered paths
        // still exist.
        assets.Release();
        KyCoroutineManager::Instance().Release();
        EventEngine::Instance().Release();
        VoResPathFinder::Instance().Clear();
    }

    // `needs` has the letters of the dependencies.
    void AddRow(char name, std::string_view needs = {}) {
        SScpResLoad row{static_cast<uint32_t>(name), {name}, VoScheme::VoResPathType::Resources, folder.path, {name}};
        // to_string widens the char to int, so needs of "ab" become "97;98", the same ids that
        // AddRow gives the bundles a and b.
        for (const char need : needs)
            row.szDependencies += (row.szDependencies.empty() ? "" : ";") + std::to_string(need);
        VoResPathFinder::Instance().SetPath(row);
    }
    void Pack(char name, const Bundle::Contents& files) {
        WriteFileAside(folder.path + "/" + name, Bundle::Pack(files));
    }
    void PackAtlas(char name) {
        const std::string picture = R"(<svg width="4" height="4"/>)";
        Pack(name, {{"Sun.svg", picture}, {"Moon.svg", picture}});
    }
    void PackScreen(char name, const std::string& text = "<Object/>") {
        // The object inside carries the bundle's own letter, so bundle S holds S.object.
        Pack(name, {{name + std::string(".object"), text}});
    }
    void AddAtlas(char name, std::string_view needs = {}) {
        AddRow(name, needs);
        PackAtlas(name);
    }
    void AddScreen(char name, std::string_view needs = {}, const std::string& text = "<Object/>") {
        AddRow(name, needs);
        PackScreen(name, text);
    }

    // The letter serves both as the screen's name and, converted to a number, as its resource id.
    bool Load(char name) { return loader.LoadUI({name}, name); }
    void Unload(char name) { loader.UnloadUI({name}); }
    std::shared_ptr<UIAssetsNode> Node(char name) { return assets.GetAssetsNode({name}); }
    // Plays a widget that uses an atlas without any screen: it takes a reference of its own, which
    // stays until the test calls RemoveRef or the assets are released.
    std::shared_ptr<UIAssetsNode> Take(char name) {
        const auto node = assets.CreateAssetsNode(VoResPathFinder::Instance().GetPathInfo(name), false);
        node->AddRef();
        return node;
    }
    void Settle() { stage.Frames(10); }
    // Turns the source ids back into letters in the order the loads finished, so "xa" means x was
    // done before a.
    std::string LoadedBundles() const {
        std::string names;
        for (const FireInfo* event : events.Find(VoEventID::Resource, VoEventType::ResLoadDone))
            names += static_cast<char>(event->key.nSrcID);
        return names;
    }
    void OnUIAssetsLoadDone(const std::string& uiName, UINode& uiNode) override {
        announced += uiName;
        screen = uiNode.mLoadDoneContext()->uiObj;
        // The hook is emptied before it runs, so it fires once even if the call brings about
        // another announcement.
        if (const auto call = std::exchange(onNextScreen, nullptr)) call();
    }

    TempFolder folder;
    Stage stage;
    LogCapture log;
    VoWorld::EventLog events;
    UILoadManager& loader = UILoadManager::Instance();
    UIAssetsManager& assets = UIAssetsManager::Instance();
    std::string announced;
    // Becomes empty when the scene object is destroyed, which is how the tests see that a screen
    // is gone.
    Handle<SceneObject> screen;
    std::function<void()> onNextScreen;
};

// S needs a and b, T needs a, and a needs x. One bundle finishes per frame, dependencies first,
// and the two screens share a single load of a.
TEST_F(ScreenLoader, LoadsDependenciesOneByOneAndLetsThemGoWithTheLastUser) {
    AddAtlas('x');
    AddAtlas('a', "x");
    AddAtlas('b');
    AddScreen('S', "ab", R"(<Object><Image sprite="Sun"/></Object>)");
    AddScreen('T', "a");
    EXPECT_TRUE(Load('S'));
    EXPECT_TRUE(Load('T'));
    for (const char* loaded : {"x", "xa", "xab"}) {
        stage.Frames();
        EXPECT_EQ(LoadedBundles(), loaded);
    }
    Settle();
    // T is answered first although S was asked for first, since S still waits for b.
    EXPECT_EQ(announced, "TS");
    EXPECT_EQ(screen->LocalPosition(), (Vector3{10000, 0, 0}));

    const Handle<Sprite> sprite = assets.GetSprite("b", "Moon").get();
    // Holds the returned pointer across the unload, so the handle going empty shows that the
    // sprite ends with its atlas and not with its last pointer.
    const auto kept = assets.GetSprite("b", "Moon");
    Unload('S');
    EXPECT_FALSE(screen);
    EXPECT_FALSE(Node('b'));
    EXPECT_FALSE(sprite);
    // With this reference x outlives a, through which it was loaded; it goes when the reference is
    // dropped.
    const auto widget = Take('x');
    Unload('T');
    EXPECT_FALSE(Node('a'));
    EXPECT_EQ(widget->mLoadStatus(), LoadStatus::Success);
    widget->RemoveRef();
    EXPECT_FALSE(Node('x'));

    Load('S');
    Settle();
    // All three were let go, so reopening S loads them again in the same order.
    EXPECT_EQ(LoadedBundles(), "xabxab");
    EXPECT_EQ(announced, "TSS");
}

TEST_F(ScreenLoader, ReopensInsideTheCallWithTheRecordedSprites) {
    AddAtlas('a');
    AddScreen('S', "a", R"(<Object><Object active="false">
        <Image sprite="Sun"/><KyImage atlas="a" LastSpriteName="Moon"/></Object></Object>)");
    // 404 has no row and is merely logged; the valid id after it is still taken up and keeps the
    // atlas loaded.
    loader.DontDestroyOnLoad({404, 'a'});
    Load('S');
    Settle();
    EXPECT_EQ(screen->GetBelow<KyImage>(Inactive::Include)->sprite(), "Sun");
    Unload('S');
    // Closing a screen by the atlas's name must not release the kept atlas, or the next Load could
    // not answer at once.
    Unload('a');

    EXPECT_TRUE(Load('S'));
    // No frame has run since Load, so the answer came from inside the call.
    EXPECT_EQ(announced, "SS");
    KyImage& image = *screen->GetBelow<KyImage>(Inactive::Include);
    EXPECT_EQ(image.sprite(), "Moon");
    image.SetSprite("");
    EXPECT_EQ(image.sprite(), "Moon");
    image.SetSprite("Star");
    // Star is in no bundle: the image loses its sprite, and the log names both atlas and picture.
    EXPECT_EQ(image.sprite(), "None(Sprite)");
    EXPECT_THAT(log.Text(), testing::AllOf(HasSubstr("resid = 404"), HasSubstr("图集：a   图片：Star")));
}

TEST_F(ScreenLoader, AsItsOwnCallbackFiresAnEventWhoseScreenIsGoneOnceUnloaded) {
    AddScreen('S');
    // With the loader as its own callback, the result travels as an event instead of reaching the
    // fixture.
    loader.mCallback = &loader;
    Load('S');
    Settle();
    const auto* context = events.Last<SUILoadDoneContext>(VoEventID::Resource, VoEventType::UILoadDone);
    ASSERT_TRUE(context);
    EXPECT_EQ(context->szUIName, "S");
    EXPECT_TRUE(context->uiObj);
    Unload('S');
    // The logged context outlives the screen, but its handle does not keep the object alive.
    EXPECT_FALSE(context->uiObj);
}

TEST_F(ScreenLoader, RefusesRepeatsUnknownIDsAndAtlases) {
    AddAtlas('a');
    AddScreen('S', "a");
    // The atlas node exists before any screen asks, so Load('a') meets a node of that name that is
    // no screen.
    const auto widget = Take('a');
    EXPECT_TRUE(Load('S'));
    // Repeats are refused while the first request is still loading, not just once it is shown.
    EXPECT_FALSE(Load('S'));
    EXPECT_FALSE(Load('Z'));
    EXPECT_FALSE(Load('a'));
    Settle();
    Unload('S');
    EXPECT_EQ(widget->mLoadStatus(), LoadStatus::Success) << "the refused request has left its reference alone";
    EXPECT_THAT(log.Text(), testing::AllOf(HasSubstr("Repeat Load UI with UI Name = S"), HasSubstr("resid = 90"),
                                           HasSubstr("Create UI Node Error with UI Name = a")));
}

// Closes a screen after 0 to 4 frames, so the cut falls at different stages of the load, with and
// without an immediate reopening.
TEST_F(ScreenLoader, ClosingAtAnyStepOfTheLoadLeavesNoScreenAndReopeningLeavesOne) {
    const size_t errors = TRACE::ErrorCount();
    char name = 'A';
    AddAtlas('a');
    for (int frames = 0; frames < 5; ++frames) {
        for (const bool reopens : {false, true}) {
            SCOPED_TRACE(testing::Message() << frames << " frames, reopens: " << reopens);
            // A fresh letter per round, B to K, keeps rounds apart. The atlas is listed twice, so
            // a reference counted wrongly for the duplicate could show up as an error.
            AddScreen(++name, "aa", R"(<Object><Image sprite="Sun"/></Object>)");
            Load(name);
            stage.Frames(frames);
            Unload(name);
            // The first load may already have been announced by now; what counts is what follows
            // the closing.
            announced.clear();
            if (reopens) Load(name);
            Settle();
            EXPECT_EQ(announced.size(), reopens ? 1u : 0u);
            EXPECT_EQ(stage.scene.Roots().size(), announced.size());
            Unload(name);
        }
    }
    EXPECT_EQ(TRACE::ErrorCount(), errors);
}

TEST_F(ScreenLoader, AReceiverMayCloseScreensThatAreBeingAnswered) {
    AddAtlas('a');
    AddScreen('S', "a");
    AddScreen('T', "a");
    const auto openBoth = [&] {
        EXPECT_TRUE(Load('S') && Load('T'));
        Settle();
    };
    const auto closeBoth = [&] { Unload('S'), Unload('T'); };
    openBoth();
    closeBoth();
    onNextScreen = closeBoth;
    openBoth();
    // The first round gives "ST". In the second the answer for S closes both, so T is never
    // announced.
    EXPECT_EQ(announced, "STS");
    EXPECT_THAT(stage.scene.Roots(), IsEmpty());

    // Now the answer comes inside LoadUI.
    loader.DontDestroyOnLoad({'a'});
    Settle();
    onNextScreen = closeBoth;
    Load('S');
    // S was closed while its own LoadUI was still running, and its name must be free again
    // afterwards.
    EXPECT_TRUE(Load('S'));
}

TEST_F(ScreenLoader, TheNextRequestTriesAgainWhatHasFailed) {
    AddRow('x');
    AddAtlas('a', "x");
    // S and x have rows but no files yet, so their loads fail until the test packs them.
    AddRow('S', "a");
    loader.DontDestroyOnLoad({'a'});
    const auto retry = [&] {
        // Without closing first, the new request would be refused as a repeat.
        Unload('S');
        Load('S');
        Settle();
        return Node('S')->mLoadStatus();
    };
    // S never got to its own bundle, because a waits for x, which failed.
    EXPECT_EQ(retry(), LoadStatus::None);
    EXPECT_EQ(Node('x')->mLoadStatus(), LoadStatus::Failed);
    PackAtlas('x');
    // Asking for a again restarts the failed x below it; nothing is loaded until frames run.
    EXPECT_EQ(Take('a')->mLoadStatus(), LoadStatus::None);
    Settle();
    EXPECT_EQ(LoadedBundles(), "xa");

    // The atlas is ready now, so S fails on its own: first for want of a file, then for an unknown
    // component.
    EXPECT_EQ(retry(), LoadStatus::Failed);
    PackScreen('S', "<Object><NoSuchComponent/></Object>");
    EXPECT_EQ(retry(), LoadStatus::Failed);
    EXPECT_EQ(announced, "");
    PackScreen('S');
    EXPECT_EQ(retry(), LoadStatus::Success);
    EXPECT_EQ(announced, "S");
    EXPECT_THAT(log.Text(),
                testing::AllOf(HasSubstr("UIAssetsNode::OnAssetBundleLoad    Load Assets Failed with name = x"),
                               HasSubstr("UINode::OnAssetBundleLoad    Load Assets Failed with name = S")));
}

// M needs an id without a row, C needs itself, and a and b need each other. Both kinds end in the
// same log entry.
TEST_F(ScreenLoader, TakesACycleForAMissingDependency) {
    AddScreen('M', "z");
    AddScreen('C', "C");
    AddAtlas('a', "b");
    AddAtlas('b', "a");
    AddScreen('S', "a");
    EXPECT_TRUE(Load('M') && Load('C') && Load('S'));
    Settle();
    // A screen whose own dependency is missing is not shown. S is, since the gap lies deeper: b
    // goes without a, and a then loads.
    EXPECT_EQ(announced, "S");
    Unload('S');
    // The two atlases do not keep each other alive once S is closed.
    EXPECT_FALSE(Node('a') || Node('b'));
    const std::string text = log.Text();
    for (const char id : {'z', 'C', 'a'})
        EXPECT_THAT(text, HasSubstr("UIAssetsNode::LoadUI not find resload info with resid = " + std::to_string(id)));
}

TEST_F(ScreenLoader, ReleaseEndsLoadsAndScreensAndAllowsANewStart) {
    AddAtlas('a');
    AddScreen('S');
    AddScreen('T', "a");
    Load('S');
    Settle();
    Load('T');
    // Ids are handed out in sequence, so the one before the next belongs to the routine started
    // last, the load of T.
    const uint32_t routine = KyCoroutineManager::Instance().NextID() - 1;
    const auto widget = Take('a');
    assets.Release();
    EXPECT_FALSE(KyCoroutineManager::Instance().IsRunning(routine));
    EXPECT_FALSE(screen);

    loader.mCallback = this;
    EXPECT_TRUE(Load('T'));
    // This node dates from before the release; dropping it must not count against the new node for
    // a.
    widget->RemoveRef();
    EXPECT_TRUE(Node('a')) << "the new node of that name is not the widget's";
    Settle();
    EXPECT_EQ(announced, "ST");
}

}  // namespace
