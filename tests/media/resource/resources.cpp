/*
 * Drives the resource manager through the frames of a game stage and checks what its users get to
 * see. A request names a resource number; the manager reads the bundle and answers with an event,
 * from which the holders get their instance or asset. Instances go back to a pool for the next
 * user, shared assets stay until their last user has gone, and a bundle closes after its last
 * content. The fixture turns the events into short texts, so a test can compare their order as
 * well as their number, and time-outs are tested by giving the engine very long frames.
 */
#include <gmock/gmock.h>

#include "base/settings.h"
#include "engine/render/material.h"
#include "engine/sound/audio_clip.h"
#include "media/resource/manager.h"
#include "media/resource/res_reset.h"
#include "support/match_services.h"
#include "support/media/game_stage.h"

namespace {

using namespace VoMedia;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

struct ResetCounter final : Component, IVoResReset {
    void ResReset() override { ++resets; }
    int resets = 0;
};

struct Resources : testing::Test {
    static constexpr uint32_t lamp = 49001, chair = 49002, red = 29001, blue = 29002, hall = 59001, cellar = 59002;

    Resources() {
        stage.AddResource(lamp, "Lamp.object",
                          R"(<Object><Object name="Shade"/><Object name="Spare" active="false"/></Object>)");
        stage.AddResource(chair, "Chair.object", R"(<Object active="false"/>)");
        stage.AddResource(red, "Red.material", R"(<Material shader="Shaders/Lit"/>)", "paints.ab");
        stage.AddResource(blue, "Blue.material", R"(<Material shader="Shaders/Lit"/>)", "paints.ab");
        stage.AddResource(hall, "Hall.scene", R"(<Scene><Object name="Hall"/></Scene>)", "hall.ab");
        stage.AddResource(cellar, "Cellar.scene", R"(<Scene><Object name="Cellar"/></Scene>)", "cellar.ab");
        // The scene event is told by its event number and looked at first; of the rest, whatever
        // isn't ResLoadDone counts as an error. A lamp that arrives with its record reads "Done
        // 49001+".
        EventEngine::Instance().mWatcher = [this](const FireInfo& event) {
            const char* what = event.key.nEventID == VoEventID::SceneView       ? "Scene"
                               : event.key.nSrcType == VoEventType::ResLoadDone ? "Done"
                                                                                : "Error";
            answers.push_back(Format("{0} {1}{2}", what, event.key.nSrcID, event.context ? "+" : ""));
        };
    }
    // The watcher captures this fixture but sits in a shared engine, so it must be taken out
    // before the fixture ends.
    ~Resources() override { EventEngine::Instance().mWatcher = nullptr; }

    // The events of the next frames; "+" marks one with a record.
    std::vector<std::string> Answers(int frames = 10) {
        stage.Frames(frames);
        // The exchange leaves the list empty, so each call returns just what was recorded since
        // the last one.
        return std::exchange(answers, {});
    }
    template <class Held>
    auto Take(Held& held, uint32_t nResID) {
        held.Load(nResID);
        stage.Await(held);
        return held.Get();
    }
    // Adds a row and nothing behind it, which is how the tests name resources that can't be
    // loaded.
    void AddRow(uint32_t nResID, const std::string& szName, const std::string& szABName) {
        VoResPathFinder::Instance().SetPath({nResID, szName, VoResPathType::Persistent, "tested", szABName});
    }
    void Wait(double seconds) { stage.engine.Frame(seconds); }
    size_t OpenBundles() {
        size_t count = 0;
        stage.engine.AssetSources().ForEach([&](AssetSource&) { ++count; });
        return count - 2;  // the built-in resources and the stage's texts
    }

    LogCapture log;
    GameStage stage;
    VoResManager& manager = VoResManager::Instance();
    std::vector<std::string> answers;
};

TEST_F(Resources, ComeFromTheGamesBundlesAndFromTheBuiltInOnes) {
    HeldAsset<AudioClip> kick;
    ASSERT_TRUE(Take(kick, 10010));
    EXPECT_GT(kick.Get()->Length(), 0.05f);

    HeldAsset<Material> first, second;
    // Two numbers lead to the same built-in asset, so both holders must get one object, and it may
    // go only after both have released it.
    for (const uint32_t nResID : {29010u, 29011u})
        VoResPathFinder::Instance().SetPath({nResID, "Glow", VoResPathType::Resources, "Materials", "Glow"});
    first.Load(29010);
    const Handle<Material> glow = Take(second, 29011).get();
    EXPECT_TRUE(glow && glow == first.Get().get());
    first.Release(true);
    Wait(1);
    EXPECT_TRUE(glow);
    second.Release(true);
    Wait(1);
    EXPECT_FALSE(glow);
}

TEST_F(Resources, SixtyRequestsStartASecondAndOneAnswerReachesAllWhoWait) {
    HeldInstance one, other, seat;
    one.Load(lamp);
    other.Load(lamp);
    seat.Load(chair);
    // Three requests but two answers: the two for the lamp share one.
    EXPECT_THAT(Answers(), ElementsAre("Done 49001+", "Done 49002+"));
    ASSERT_TRUE(one.Get() && other.Get() && seat.Get());
    EXPECT_NE(one.Get(), other.Get());
    EXPECT_TRUE(!one.Get()->IsActive() && !one.Get()->Parent());
    EXPECT_EQ(OpenBundles(), 1u);

    // The order matters: the chair is asked for first, so its answer is due before the lamp's.
    const auto askAgain = [&] {
        one.Load(chair);
        other.Load(chair);
        seat.Load(lamp);
    };
    askAgain();
    EXPECT_THAT(Answers(1), ElementsAre("Done 49002+"));
    EXPECT_TRUE(one.Get() && other.Get() && seat.IsLoading());
    EXPECT_THAT(Answers(1), ElementsAre("Done 49001+"));
    askAgain();
    // At sixty requests a second a frame of 1/30 s has room for two, so chair and lamp are both
    // answered within it. Answers(0) then runs no further frame and only collects.
    Wait(1.0 / 30);
    EXPECT_THAT(Answers(0), ElementsAre("Done 49002+", "Done 49001+"));
}

TEST_F(Resources, AnInstanceIsResetAndGoesBackToItsPoolOnce) {
    HeldInstance held, next, third;
    SceneObject& instance = *Take(held, lamp);
    const auto resetsAt = [&](const char* path) { return instance.Find(path)->GetOrAdd<ResetCounter>().resets; };
    // The first call for a path attaches the counter, so all three must be there before the
    // instance is given back. Spare is inactive and its count stays 0.
    for (const char* path : {".", "Shade", "Spare"})
        resetsAt(path);

    manager.Unload(instance, false);
    // Gives the same instance back a second time, by number. This must change nothing: each
    // counter stays at one reset, and the pool hands the instance to next but not to third as
    // well.
    manager.Unload(lamp, {.instance = instance}, false);
    EXPECT_EQ(instance.Parent()->Name(), "ResCache");
    EXPECT_THAT((std::vector{resetsAt("."), resetsAt("Shade"), resetsAt("Spare")}), ElementsAre(1, 1, 0));
    // A new scene replaces the old one, and the idle instance has to outlive that change for next
    // to get it.
    stage.scene.Open(*Template::Read({"Empty", "Empty.scene", "<Scene/>", stage.assets}));
    EXPECT_EQ(Take(next, lamp), &instance);
    EXPECT_NE(Take(third, lamp), &instance);

    // The first user must not take it away from the next.
    EXPECT_EQ(held.Get(), nullptr);
    held.Release();
    EXPECT_TRUE(next.Get() == &instance && !instance.Parent());
}

TEST_F(Resources, APoolGoesWhenAllThatStillExistsIsBackAndUnused) {
    HeldInstance out, back, destroyed, destroyedIdle;
    Take(out, chair);
    const Handle<SceneObject> idle = Take(back, chair);
    // An instance that was destroyed can't come back, neither this one, destroyed in use, nor the
    // next, destroyed in the pool. The pool must not wait for them, or it would never go.
    Take(destroyed, chair)->Destroy();
    SceneObject& last = *Take(destroyedIdle, chair);
    destroyedIdle.Release();
    last.Destroy();
    back.Release();
    stage.scene.Instantiate(*out.Get());  // a copy doesn't count
    // Far longer than the time-out, yet the idle instance stays because out still has one from the
    // same pool.
    Wait(40);
    Wait(1);
    EXPECT_TRUE(idle);
    EXPECT_EQ(Take(back, chair), idle.Get());

    back.Release();
    out.Release();
    // The time-out starts anew with the last release: after 29 seconds the pool is still there,
    // after 30.5 it has gone and its bundle is closed.
    Wait(29);
    EXPECT_TRUE(idle);
    Wait(1.5);
    EXPECT_FALSE(idle);
    EXPECT_EQ(OpenBundles(), 0u);
    EXPECT_TRUE(Take(out, chair));
}

TEST_F(Resources, ASharedAssetGoesAfterItsLastUserAndItsBundleAfterItsLastAsset) {
    HeldAsset<Material> one, other, paint;
    const Handle<Material> material = Take(one, red).get();
    EXPECT_EQ(Take(other, red).get(), material.Get());
    // Gives back the blue material under red's number. It must be refused: if it counted, it and
    // the release of one would make two returns, and red would go while other still uses it.
    manager.Unload(red, {.asset = Take(paint, blue)}, true);
    paint.Release(true);
    one.Release(true);
    Wait(40);
    EXPECT_TRUE(material);

    other.Release(true);
    Wait(1);
    EXPECT_FALSE(material);
    EXPECT_EQ(OpenBundles(), 0u);
    // Red's entry went with its last user, so this late return finds nothing and is only logged,
    // as is the object that never came from the manager.
    manager.Unload(red, {}, true);
    manager.Unload(stage.scene.Create("Stranger"), true);
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("VoResCacheReference::Push Object Not Equal, Res name=Red, Push name=Blue"));
    EXPECT_THAT(text, HasSubstr("VoResManager::Unload res id is not exist, id=29001"));
    EXPECT_THAT(text, HasSubstr("VoResManager::Unload mono component is not exist, obj name=Stranger"));
}

TEST_F(Resources, TheSweepNeverEmptiesALoadBeforeItsUsersHaveIt) {
    HeldAsset<Material> held;
    held.Load(red);
    // Every frame here is longer than the time-out, so a sweep that counted a load in progress as
    // unused would drop it before the holder got it.
    while (held.IsLoading())
        Wait(40);
    EXPECT_TRUE(held.Get());

    // A slow load that nobody takes, as before a match, stays for the whole time-out.
    manager.Load(lamp);
    // These frames add up to 62 seconds since the request, about twice the time-out, so the time
    // can't be counted from the asking. The two open bundles are the lamp's and that of the
    // material still held.
    Wait(1);
    Wait(40);
    Wait(1);
    Wait(20);
    EXPECT_EQ(OpenBundles(), 2u);
}

TEST_F(Resources, TheEnginePurgesAfterThreeSweepsButNotInAMatch) {
    // Loads and gives back one material, so that each call leaves the sweep something to drop.
    const auto purgesAfterASweep = [&] {
        HeldAsset<Material> held;
        Take(held, red);
        held.Release(true);
        Wait(1);
        Wait(1);
        return TheAssets().PurgeCount();
    };
    std::vector<size_t> purges;
    // The third sweep brings the first purge. The four in the match bring none but still count, so
    // the next one after it purges at once.
    for (const bool bInCombat : {false, false, false, true, true, true, true, false}) {
        manager.bInCombat = bInCombat;
        purges.push_back(purgesAfterASweep());
    }
    EXPECT_THAT(purges, ElementsAre(0, 0, 1, 1, 1, 1, 1, 2));
}

TEST_F(Resources, FailuresAreAnsweredAndLogged) {
    AddRow(49010, "Ghost", "tested.ab");
    AddRow(49011, "Phantom", "tested.ab");
    AddRow(49020, "Lost", "lost.ab");
    AddRow(49021, "Late", "lost.ab");
    VoResPathFinder::Instance().SetPath({49030, "Nobody", VoResPathType::Resources, "Built", "In"});
    for (const uint32_t nResID : {49010u, lamp, 49020u, 49030u, 49999u})
        manager.Load(nResID);
    // Five requests, four events: 49999 has no row, so it is only logged. A caller that waits for
    // the event would wait for ever.
    EXPECT_THAT(Answers(), testing::UnorderedElementsAre("Error 49010", "Done 49001+", "Error 49020", "Error 49030"));

    stage.AddResource(49022, "Late.object", "<Object/>", "lost.ab");  // too late: the bundle isn't tried again
    for (const uint32_t nResID : {49010u, 49021u, 49011u})
        manager.Load(nResID);
    EXPECT_THAT(Answers(), ElementsAre("Error 49010", "Error 49021", "Error 49011"));
    Wait(40);
    EXPECT_EQ(OpenBundles(), 0u);

    const std::string text = log.Text();
    for (const char* line : {"ResLoadAssetBundle::LoadAssetBundle asset is null, AssetBundle=tested.ab, Res ID=Ghost",
                             "ResLoadAssetBundle::LoadAsset asset is null, AssetBundle=tested.ab, Res ID=Phantom",
                             "ResLoadAssetBundle::LoadAssetBundle m_AssetBundle == null, path=",
                             "ResLoadResource::LoadAsset asset is null, AssetBundle=In, Res ID=Nobody",
                             "VoResCache::Load Got Error, Maybe Not Exist, Res ID=Model_Ghost",
                             "VoResManager::Load Path Info not exist, Res ID=49999"})
        EXPECT_THAT(text, HasSubstr(line));
}

TEST_F(Resources, ASingleBundleClosesAtOnceYetServesWhoeverAsksOfIt) {
    for (uint32_t number = 0; number < 3; ++number)
        stage.AddResource(49010 + number, Format("Part{0}.object", number), "<Object/>", "single.ab", true);
    HeldInstance first, whileOpen, later;
    first.Load(49010);
    // The second part is asked for while the first is still loading and shares the open bundle;
    // the third comes after the bundle has closed, so it has to be opened again.
    EXPECT_TRUE(Take(whileOpen, 49011) && first.Get());
    EXPECT_EQ(OpenBundles(), 0u);
    EXPECT_TRUE(Take(later, 49012));
}

TEST_F(Resources, AShaderBundleIsAnsweredInAnyCaseAndStaysOpen) {
    AddRow(39001, "Lost", "lost.ab");
    // An unknown number, a bundle that doesn't exist and a real one all give "Done", without a
    // record. The answer therefore says that the request is over, not that it succeeded.
    for (const uint32_t nResID : {39999u, 39001u, red})
        manager.LoadShader(nResID);
    EXPECT_THAT(Answers(), ElementsAre("Done 39999", "Done 39001", "Done 29001"));
    Wait(40);
    EXPECT_EQ(OpenBundles(), 1u);
}

TEST_F(Resources, AHolderHearsOnceOfEveryFailure) {
    AddRow(49010, "Ghost", "tested.ab");
    // In turn: an asset its bundle lacks, a number with no row, zero, and a material where an
    // object is wanted. The second gets no event from the manager, yet the holder must still
    // report it.
    for (const uint32_t nResID : {49010u, 49999u, 0u, red}) {
        int failures = 0;
        HeldInstance held;
        held.Load(nResID, [](SceneObject&) { FAIL(); }, [&] { ++failures; });
        // The failure must not be reported from inside Load, but in a later frame.
        EXPECT_EQ(failures, 0);
        stage.Frames(10);
        EXPECT_TRUE(failures == 1 && !held.IsLoading() && !held.Get()) << nResID;
    }
    Wait(40);
    EXPECT_EQ(OpenBundles(), 0u);  // the material that was no instance has gone back
}

TEST_F(Resources, AHolderMayEndOrAskAgainAtAnyTime) {
    auto early = std::make_unique<HeldInstance>();
    early->Load(lamp, [](SceneObject&) { FAIL(); });
    early.reset();

    auto brief = std::make_unique<HeldInstance>();
    // Ends the holder from inside its own callback, so the holder must not touch its members once
    // the callback has run.
    brief->Load(lamp, [&](SceneObject&) { brief.reset(); });
    int answered = 0;
    HeldInstance again;
    again.Load(lamp, [&](SceneObject&) { again.Load(lamp, [&](SceneObject&) { ++answered; }); });
    manager.LoadShader(lamp);  // its answer, which comes first, has no record
    stage.Frames(10);
    EXPECT_TRUE(!brief && answered == 1 && again.Get());
    EXPECT_EQ(manager.mTfmCache().ChildCount(), 0);
}

TEST_F(Resources, ReleaseEndsAllAndTheManagerStartsAgain) {
    HeldInstance out, back;
    HeldAsset<Material> material;
    const Handle<SceneObject> instance = Take(out, lamp), idle = Take(back, lamp);
    back.Release();
    Take(material, red);
    manager.Load(10010);
    manager.Load(blue);
    // Runs one frame, so that Release finds the two loads still under way, and discards the
    // earlier answers, so that the check below sees only later ones.
    Answers(1);

    const size_t errors = TRACE::ErrorCount();
    manager.Release();
    manager.Release();
    // These holders outlive what they held. Their releases must neither log an error nor reach
    // into the manager's emptied state.
    out.Release();
    material.Release();
    EXPECT_THAT(Answers(), IsEmpty());
    EXPECT_TRUE(!instance && !idle && !stage.scene.Find("ResCache"));
    EXPECT_EQ(OpenBundles(), 0u);
    EXPECT_EQ(TRACE::ErrorCount(), errors);
    EXPECT_TRUE(Take(out, lamp));
}

TEST_F(Resources, ScenesReplaceEachOtherInTheOrderOfAsking) {
    manager.LoadScene(hall);
    manager.LoadScene(hall);
    EXPECT_THAT(answers, IsEmpty());
    EXPECT_THAT(Answers(), ElementsAre("Scene 0", "Scene 0"));
    const Handle<SceneObject> shown = stage.scene.Find("Hall");
    // Asking for the scene that is already shown is answered as well, but doesn't build it again:
    // the handle to its object stays valid.
    manager.LoadScene(hall);
    EXPECT_THAT(Answers(), ElementsAre("Scene 0"));
    EXPECT_TRUE(shown);

    manager.LoadScene(cellar);
    EXPECT_THAT(Answers(), ElementsAre("Scene 0"));
    EXPECT_TRUE(!shown && stage.scene.Find("Cellar"));
    EXPECT_EQ(OpenBundles(), 1u);
}

TEST_F(Resources, ASceneThatFailsSaysSoEachTimeAndLeavesTheOldOne) {
    AddRow(59010, "Lost", "lost.ab");
    stage.AddResource(59011, "Spoilt.scene", "<Scene><Nonsense/></Scene>", "spoilt.ab");
    manager.LoadScene(hall);
    Answers();
    // The causes are a missing bundle, asked for twice, a scene with an unknown element, a
    // material and a number with no row. Unlike Load, LoadScene sends an error event for the last
    // one too.
    for (const uint32_t nResID : {59010u, 59010u, 59011u, red, 59999u}) {
        manager.LoadScene(nResID);
        EXPECT_THAT(Answers(), ElementsAre(Format("Error {0}", nResID)));
        EXPECT_TRUE(stage.scene.Find("Hall"));
    }
}

TEST_F(Resources, AMatchLoadsItsSceneAndItsResourcesThroughTheManager) {
    VoWorld::MatchServices services({"Scene nID=1 nResID=59001 nBGMResID=10010"});
    // The manager has to be initialised before the match begins, for it is the start of the match,
    // not this test, that sets bInCombat.
    manager.Init();
    const VoWorld::Dungeon& match = *services.Practice(VoWorld::VersusType::_1VS1);
    EXPECT_TRUE(manager.bInCombat);
    stage.Frames();
    services.StartLoad();
    EXPECT_THAT(Answers(600), testing::Contains("Done 10010+"));
    EXPECT_TRUE(stage.scene.Find("Hall"));
    EXPECT_EQ(match.mCurStatus->mID(), VoWorld::DungeonStatusID::Combat_Local);
}

}  // namespace
