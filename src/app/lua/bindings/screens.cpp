// The loader of screens, the relays of their controls, and their small components.

#include "app/lua/bindings/bindings.h"
#include "ui/loading/screen_loader.h"
#include "ui/widgets/event_relays.h"
#include "ui/widgets/markers.h"
#include "ui/widgets/screen_covers.h"
#include "ui/widgets/screen_fitting.h"
#include "ui/widgets/tinting.h"

namespace VoApp {

namespace {

using namespace VoUI;

// The loader itself is the only callback that a script can name. The pointer owns nothing.
std::shared_ptr<UILoadManager> CallbackOf(UILoadManager& loader) {
    // A mCallback that is null or points to another object gives an empty pointer. The deleter
    // that does nothing is essential: the default one would delete the loader when the last copy
    // of the pointer goes.
    return loader.mCallback == &loader ? std::shared_ptr<UILoadManager>(&loader, [](UILoadManager*) {}) : nullptr;
}

void BindScreenLoader(Lua::Binder& binder) {
    // The setter of mCallback accepts only a UILoadManager pointer. If a script assigns the
    // loader, CallbackOf finds its address and returns it; after a null, it returns an empty
    // pointer.
    binder.Class<UILoadManager>("UILoadManager")
        .Service<&UILoadManager::Instance>("Instance")
        .Add("LoadUI", &UILoadManager::LoadUI)
        .Add("UnloadUI", &UILoadManager::UnloadUI)
        .Add("DontDestroyOnLoad", &UILoadManager::DontDestroyOnLoad)
        .Property("mCallback", CallbackOf,
                  [](UILoadManager& loader, UILoadManager* callback) { loader.mCallback = callback; });
    binder.Class<SUILoadDoneContext>("SUILoadDoneContext")
        .Constructor<>()
        .Add("szUIName", &SUILoadDoneContext::szUIName)
        .Add("uiObj", &SUILoadDoneContext::uiObj);
}

void BindRelays(Lua::Binder& binder) {
    // A script can create an event but can't fill it, since the fields are read-only, so such an
    // event keeps its default values.
    binder.Class<PointerEvent>("PointerEvent")
        .Constructor<>()
        .ReadOnly("pointerID", &PointerEvent::pointerID)
        .ReadOnly("position", &PointerEvent::position)
        .ReadOnly("delta", &PointerEvent::delta)
        .ReadOnly("pressPosition", &PointerEvent::pressPosition)
        .ReadOnly("hit", &PointerEvent::hit);
    // The relays name Component as their base, which is registered in BindScene and not in this
    // file.
    binder.Class<UIEventClick, Component>("UIEventClick")
        .Add("Get", &UIEventClick::Get)
        .Add("onClick", &UIEventClick::onClick)
        .Add("nInterval", &UIEventClick::nInterval);
    binder.Enum<DragType>("DragType");
    binder.Class<UIEventDrag, Component>("UIEventDrag")
        .Add("Get",
             [](SceneObject& obj, const std::optional<UIEventDrag::Arguments>& args) {
                 // Arguments left out by the script become default ones, and given ones are
                 // copied. The relay comes back as the address of a reference, so it is never
                 // null.
                 return &UIEventDrag::Get(obj, args.value_or(UIEventDrag::Arguments()));
             })
        .Add("onDrag", &UIEventDrag::onDrag)
        .Add("args", &UIEventDrag::args);
    // OnPointerDown may be called without an event: a null pointer is replaced by a default
    // PointerEvent. A given event is copied, because the two branches meet in a temporary. That
    // temporary ends with the call, so the relay must not keep a reference to it.
    binder.Class<UIEventLongPress, Component>("UIEventLongPress")
        .Add("Get", &UIEventLongPress::Get)
        .Add("OnPointerDown", [](UIEventLongPress& relay,
                                 const PointerEvent* event) { relay.OnPointerDown(event ? *event : PointerEvent{}); })
        .Add("activeDetection", &UIEventLongPress::activeDetection)
        .Add("OnTouchBegin", &UIEventLongPress::OnTouchBegin)
        .Add("OnTouchEnd", &UIEventLongPress::OnTouchEnd)
        .Add("OnTouching", &UIEventLongPress::OnTouching)
        .Add("OnDisableEveent", &UIEventLongPress::OnDisableEveent)
        .Add("onClick", &UIEventLongPress::onClick)
        .Add("OnTouchExit", &UIEventLongPress::OnTouchExit)
        .Add("IsChangeColor", &UIEventLongPress::IsChangeColor);
}

}  // namespace

// Registers the loader and the relays through the helpers, then the small components directly.
// Reading the color of a CanvasColor is allowed but gives an empty optional, so a script can't
// learn the current colour that way.
void BindScreens(Lua::Binder& binder) {
    BindScreenLoader(binder);
    BindRelays(binder);
    binder.Class<KyFadeTransitionMono, Component>("KyFadeTransitionMono")
        .Add("OnShow", &KyFadeTransitionMono::OnShow)
        .Add("OnHide", &KyFadeTransitionMono::OnHide);
    binder.Class<KyBlackBorderMono, Component>("KyBlackBorderMono")
        .Add("SetSpeedAdnPercent", &KyBlackBorderMono::SetSpeedAdnPercent);
    // The colour can only be set.
    binder.Class<CanvasColor, Component>("CanvasColor")
        .Property("color", [](const CanvasColor&) { return std::optional<Color>(); }, &CanvasColor::SetColor);
    binder.Class<UIRestrictScreen, Component>("UIRestrictScreen")
        .Add("Init", &UIRestrictScreen::Init)
        .Add("ResetPos", &UIRestrictScreen::ResetPos)
        .Add("offset", &UIRestrictScreen::offset);
    // SetInfo does nothing, so it takes any arguments.
    binder.Class<UIRostrum, Component>("UIRostrum").Add("SetInfo", [](UIRostrum&) {});
}

}  // namespace VoApp
