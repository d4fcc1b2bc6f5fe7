/*
 * Packs a small bundle into a temporary folder and checks how its assets are found, loaded at once
 * or later, and freed. Assets refer to each other by name: the hall holds a lamp, the lamp a
 * material and the material a picture, so loading one brings in the others. Requests are finished
 * by frames of the stage, so a test has to run some before it looks at results. Closing a bundle,
 * purging and unloading are kept apart, as each has its own rule for what goes.
 */
#include <gmock/gmock.h>

#include "engine/assets/assets.h"
#include "engine/render/material.h"
#include "engine/ui/canvas/sprite.h"
#include "platform/bundle.h"
#include "support/engine/stage.h"
#include "support/temp_folder.h"

using namespace VoEngine;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

struct BundleTest : testing::Test {
    BundleTest() {
        // Brass names both a material and a picture, to show how the kinds are told apart. Ruin
        // has an unknown element on its second line, which the failing request has to report.
        WriteFileAside(path, Bundle::Pack({
                                 {"Lamp.object", R"(<Object><MeshRenderer material="Brass"/></Object>)"},
                                 {"Brass.material", R"(<Material shader="Shaders/Unlit" _MainTex="Brass"/>)"},
                                 {"Brass.svg", R"(<svg width="4" height="4"/>)"},
                                 {"Icon.svg", R"(<svg width="4" height="4"/>)"},
                                 {"Hall.scene", R"(<Scene><Object base="Lamp"/></Scene>)"},
                                 {"Ruin.scene", "<Scene>\n<Objekt/></Scene>"},
                                 {"ui.login.lua", "return 1"},
                                 {"version.xml", "<root/>"},
                             }));
    }

    // Comes first because the path is made from it, and so it is also destroyed last, after the
    // stage that may still read the file.
    TempFolder folder;
    const std::string path = folder.path + "/hall.ab";
    Stage stage;
};

}  // namespace

TEST_F(BundleTest, ListsItsAssetsAndTellsTheirKinds) {
    const auto bundle = AssetBundle::Open(path);
    // Names come sorted and without their endings, so the two files called Brass make one entry.
    EXPECT_THAT(bundle->AssetNames(), ElementsAre("Brass", "Hall", "Icon", "Lamp", "Ruin", "ui.login", "version"));
    EXPECT_THAT(bundle->ScenePaths(), ElementsAre("Hall", "Ruin"));
    EXPECT_TRUE(Asset::As<Template>(bundle->Load("Lamp")));
    // Without a type, the material goes before the picture of the same name. Asking for a type
    // picks among them, and a type that doesn't fit gives null.
    EXPECT_TRUE(Asset::As<Material>(bundle->Load("Brass")));
    EXPECT_TRUE(Asset::As<Texture>(bundle->Load("Icon")));
    EXPECT_TRUE(bundle->Load<Sprite>("Icon"));
    EXPECT_FALSE(bundle->Load<Sprite>("Lamp"));
    EXPECT_FALSE(bundle->Load("Shaders/Lit")) << "only its own";
    EXPECT_TRUE(Asset::As<Material>(TheAssets().LoadBuiltIn("Materials/UISpriteGray")));
    // The separation holds the other way too: built-in resources don't include what a bundle
    // brings.
    EXPECT_FALSE(TheAssets().LoadBuiltIn("Lamp"));

    const auto texts = bundle->LoadAllTexts();
    ASSERT_EQ(texts.size(), 2u);
    EXPECT_EQ(texts[0]->Name(), "ui.login");
    EXPECT_EQ(texts[0]->mBytes, "return 1");
}

TEST_F(BundleTest, TheLastOpeningClosesTheFileAndDecidesAboutTheAssets) {
    const auto first = AssetBundle::Open(path);
    const auto second = AssetBundle::Open(path);
    const auto lamp = first->Load("Lamp");
    first->Close(LoadedAssets::Destroy);
    // A second closing of the same opening counts for nothing, or it would take the file away from
    // the other one.
    first->Close(LoadedAssets::Destroy);
    EXPECT_FALSE(first->Load("Lamp"));
    EXPECT_EQ(second->Load("Lamp"), lamp);
    // The last closing decides. It keeps the assets, so the lamp survives although the first one
    // asked to destroy them.
    second->Close(LoadedAssets::Keep);
    EXPECT_FALSE(lamp->IsGone());

    // With all openings closed the file is read anew, so the next one finds the new content.
    WriteFileAside(path, Bundle::Pack({{"New.txt", ""}}));
    const auto third = AssetBundle::Open(path);
    const auto text = third->Load("New");
    third->Close(LoadedAssets::Destroy);
    ASSERT_TRUE(text);
    // The pointer still holds the destroyed asset, which can be asked whether it is gone.
    EXPECT_TRUE(text->IsGone());
}

TEST_F(BundleTest, ATaskAwaitsBundleAssetAndScene) {
    // Takes what it needs as parameters and captures nothing. The path is copied into the
    // coroutine, while the list of steps is a reference and has to outlive it.
    const auto load = [](std::string file, std::vector<std::string>& steps) -> Task {
        const std::shared_ptr<AssetBundle> bundle = co_await AssetBundle::OpenLater(file);
        steps.emplace_back("open");
        const std::shared_ptr<Asset> lamp = co_await bundle->LoadLater("Lamp");
        steps.push_back(lamp->Name());
        const Request<Template> scene = bundle->OpenSceneLater(bundle->ScenePaths().front());
        bundle->Close(LoadedAssets::Keep);  // the request holds the file open
        steps.push_back((co_await scene)->Name());
    };
    std::vector<std::string> steps;
    const Handle<SceneObject> old = stage.scene.Create("Old");
    KyCoroutineManager::Instance().Create();
    KyCoroutineManager::Instance().StartCoroutine(KyCoroutineID::Start, load(path, steps));
    // Nothing is opened before a frame has passed. The opening and the lamp take two frames
    // together, and the scene one more.
    EXPECT_THAT(steps, ElementsAre());
    stage.Frames(2);
    EXPECT_THAT(steps, ElementsAre("open", "Lamp"));
    stage.Frames();
    EXPECT_THAT(steps, ElementsAre("open", "Lamp", "Hall"));
    // The new scene replaces the old one, and with it goes the object held by the handle.
    EXPECT_TRUE(stage.scene.Find("Lamp") && !old);
    // Once the scene is there, its request lets go of the closed bundle, and no source of it
    // remains.
    EXPECT_EQ(stage.engine.AssetSources().Size(), 2u) << "the built-in resources and the stage's texts";
    KyCoroutineManager::Instance().Release();
}

TEST_F(BundleTest, RequestsThatFailAreDoneToo) {
    LogCapture log;
    const auto bundle = AssetBundle::Open(path);
    stage.scene.Create("Old");
    const auto missing = AssetBundle::OpenLater(folder.path + "/missing.ab");
    const auto ruin = bundle->OpenSceneLater("Ruin");
    const auto noScene = bundle->OpenSceneLater("Lamp");
    std::vector assets{bundle->LoadLater("Nothing"), TheAssets().LoadBuiltInLater("Nothing"),
                       TheAssets().Later<Asset>([]() -> std::shared_ptr<Asset> { throw std::bad_alloc(); })};
    // Requests made before this still run, which is why the mistake in Ruin is logged. The one
    // made after it fails.
    bundle->Close(LoadedAssets::Keep);
    assets.push_back(bundle->LoadLater("Lamp"));
    stage.Frames();

    const auto hasFailed = [](const auto& request) { return request.IsDone() && !request.Result(); };
    EXPECT_TRUE(hasFailed(missing) && hasFailed(ruin) && hasFailed(noScene));
    EXPECT_TRUE(std::ranges::all_of(assets, hasFailed));
    // Neither the broken scene nor the name of something else may clear the scene that is open.
    EXPECT_TRUE(stage.scene.Find("Old"));
    EXPECT_THAT(log.Text(), HasSubstr("Ruin.scene, line 2"));
}

TEST_F(BundleTest, PurgingFreesWhatNothingUsesAndUnloadingWhatItIsTold) {
    const auto bundle = AssetBundle::Open(path);
    SceneObject& lamp = stage.scene.Instantiate(*bundle->Load<Template>("Lamp"));
    // The handles don't keep the assets alive. The lamp in the scene is a copy, so its template
    // can go, but it uses the material and through it the picture.
    const Handle<Asset> original = bundle->Load("Lamp").get();
    const Handle<Asset> texture = bundle->Load<Texture>("Brass").get();
    TheAssets().PurgeUnused();
    EXPECT_TRUE(!original && texture);
    lamp.Destroy();
    // Destroy takes effect with the frame; purging before it would still find the lamp using its
    // material.
    stage.Frames();
    TheAssets().PurgeUnused();
    EXPECT_FALSE(texture) << "held only by a material that went in the same purge";

    const auto gray = TheAssets().LoadBuiltIn("Materials/UISpriteGray");
    // Unloading takes the asset even while a pointer holds it. The count of 1 shows that this
    // pointer is the last, and the next loading makes a fresh one.
    TheAssets().Unload(*gray);
    EXPECT_TRUE(gray->IsGone() && gray.use_count() == 1);
    EXPECT_FALSE(TheAssets().LoadBuiltIn("Materials/UISpriteGray")->IsGone());
}
