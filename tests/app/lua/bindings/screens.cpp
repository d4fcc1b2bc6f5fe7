/*
 * Takes a screen from a packed bundle to its end: a script loads it, hears its clicks and drags,
 * and unloads it. The loaded event gives the script the screen object, on which it sets its
 * handlers before any touch is sent.
 */
#include "media/resource/path_finder.h"
#include "platform/bundle.h"
#include "support/app/script_bench.h"
#include "support/temp_folder.h"
#include "support/ui/widget_bench.h"
#include "ui/loading/screen_loader.h"

namespace {

using namespace VoBase;

struct ScreenScripts : WidgetBench {
    ScreenScripts() { KyCoroutineManager::Instance().Create(); }
    // The managers are released before the members go, while the script state is still alive.
    ~ScreenScripts() override {
        VoUI::UIAssetsManager::Instance().Release();
        KyCoroutineManager::Instance().Release();
        EventEngine::Instance().Release();
        VoMedia::VoResPathFinder::Instance().Clear();
    }

    TempFolder folder;
    ScriptBench scripts;
};

TEST_F(ScreenScripts, OpenAScreenAndHearItsClicksAndDrags) {
    WriteFileAside(folder.path + "/shop.ab", Bundle::Pack({{"Shop.object", "<Object><Rectangle/><Image/></Object>"}}));
    // The 7 and the name Shop must match what the script passes to LoadUI.
    VoMedia::VoResPathFinder::Instance().SetPath({7, "Shop", {}, folder.path, "shop.ab"});
    canvas.SetName("UIRoot");
    scripts.Run(R"(
        local loader = UILoadManager.Instance
        loader.mCallback = loader
        heard, cart = "", {}
        Util.AddEvent(3, 3, 0, function(_, _, _, context)
            screen = context.uiObj
            heard = context.szUIName
            UIEventClick.Get(screen).onClick = function(object) heard = heard .. " click " .. object.name end
            UIEventDrag.Get(screen, {cart, 5}).onDrag = function(_, phase, data, args)
                if phase == DragType.End then args[1].x = data.position.x + args[2] end
            end
        end)
        loader:LoadUI("Shop", 7))");
    stage.Run(0.3);
    EventEngine::Instance().Update();
    VoEngine::SceneObject& screen = *VoEngine::Handle<VoEngine::SceneObject>(stage.scene.Find("Shop"));
    // Under the bench's canvas and at its origin, the screen lies where the touches land.
    screen.SetParent(&canvas, VoEngine::Keep::Local);
    screen.SetLocalPosition({});
    stage.Frames();
    Tap();
    // The drag handler's arguments must survive a collection between being set and being used.
    scripts.Run("collectgarbage()");
    Touch(SDL_FINGERDOWN);
    Touch(SDL_FINGERMOTION, {800, 360});
    Touch(SDL_FINGERUP, {800, 360});
    EXPECT_EQ(scripts.Text("heard"), "Shop click Shop");
    // The drag ends at x 800, and the second argument adds 5.
    EXPECT_EQ(scripts.Text("cart.x"), "805");

    scripts.Run("UILoadManager.Instance.mCallback:UnloadUI('Shop')");
    EXPECT_NE(scripts.ErrorOf("UIEventClick.Get(screen)"), "");
}

}  // namespace
