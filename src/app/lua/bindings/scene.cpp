// The engine's objects, clock and keys.

#include "engine/scene/scene.h"

#include <SDL_keyboard.h>

#include "app/lua/bindings/bindings.h"
#include "app/version/center.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/scene/rectangle.h"

namespace VoApp {

namespace {

using namespace VoEngine;

// Turns a class name from a script into the factory of that class. The factory serves twice: Add
// uses it to make a component, and ComponentOf compares it to recognise one.
Component::Factory ComponentFactory(std::string_view name) {
    const Component::Factory factory = Engine::Instance().ComponentNamed(name);
    // Throwing here means that callers never hold an empty factory. Otherwise a misspelt name
    // would reach object.Add, or be compared with MadeBy() as if it were a real class.
    if (!factory) throw std::invalid_argument(Format("there is no component {0}", name));
    return factory;
}

// The first component of exactly that class.
Component* ComponentOf(const SceneObject& object, std::string_view name) {
    // The name is resolved before the search, so an unknown class throws even if the object has no
    // components, while a known class that the object lacks gives null.
    const Component::Factory factory = ComponentFactory(name);
    Component* found = nullptr;
    object.ForEach<Component>([&](Component& component) {
        // The visit goes on after a match, so the test of found is what keeps the first one. With
        // components A, B, B visited in that order and B asked for, the second is kept and the
        // third passed over.
        if (!found && component.MadeBy() == factory) found = &component;
    });
    return found;
}

// Lists, layouts and graphics rely on the Rectangles that they have found.
void DestroyComponent(Component& component) {
    // The test compares addresses, so it refuses just the Rectangle that the object itself
    // reports.
    if (&component == component.Object().GetRectangle())
        throw std::invalid_argument("a Rectangle can only be destroyed with its object");
    component.Destroy();
}

void BindSceneObject(Lua::Binder& binder) {
    // Get and GetComponent are the same function. Add doesn't look for an existing component
    // first, and returns the address of a reference, so its result is never null, whereas that of
    // Get can be. SetParent fixes the mode to Keep::Local, so scripts can't ask for another.
    binder.Class<SceneObject>("SceneObject")
        .Property("name", &SceneObject::Name, &SceneObject::SetName)
        .Property("layer", &SceneObject::Layer, &SceneObject::SetLayer)
        .Property("active", &SceneObject::IsActive, &SceneObject::SetActive)
        .Property("activeInHierarchy", &SceneObject::IsActiveInHierarchy)
        .Property("parent", &SceneObject::Parent)
        .Property("childCount", &SceneObject::ChildCount)
        .Property("siblingIndex", &SceneObject::SiblingIndex, &SceneObject::SetSiblingIndex)
        .Property("rectangle", &SceneObject::GetRectangle)
        .Property("position", &SceneObject::Position, &SceneObject::SetPosition)
        .Property("euler", &SceneObject::Euler, &SceneObject::SetEuler)
        .Property("localPosition", &SceneObject::LocalPosition, &SceneObject::SetLocalPosition)
        .Property("localEuler", &SceneObject::LocalEuler, &SceneObject::SetLocalEuler)
        .Property("localScale", &SceneObject::LocalScale, &SceneObject::SetLocalScale)
        .Add("Path", &SceneObject::Path)
        .Add("Find", &SceneObject::Find)
        .Add("Child", &SceneObject::Child)
        .Add("SetParent", [](SceneObject& object, SceneObject* parent) { object.SetParent(parent, Keep::Local); })
        .Add("MakeFirstSibling", &SceneObject::MakeFirstSibling)
        .Add("MakeLastSibling", &SceneObject::MakeLastSibling)
        .Add("Get", ComponentOf)
        // These two are for the code that screen_code writes.
        .Add("GetComponent", ComponentOf)
        .Property("gameObject", [](SceneObject& object) { return &object; })
        .Add("Add", [](SceneObject& object, std::string_view name) { return &object.Add(ComponentFactory(name)); })
        .Add("KeepAcrossScenes", &SceneObject::KeepAcrossScenes)
        .Add("Destroy", &SceneObject::Destroy);
    // Destroy is bound to the guarded function above and not to Component::Destroy, so a script's
    // call meets the Rectangle check first.
    binder.Class<Component>("Component")
        .Property("object", &Component::Object)
        .Property("enabled", &Component::IsEnabled, &Component::SetEnabled)
        .Add("Destroy", DestroyComponent);
    binder.Module("Scene")
        .Add("Find", [](std::string_view path) { return TheScene().FindFromRoot(path); })
        .Add("Create",
             [](std::string name, SceneObject* parent) { return &TheScene().Create(std::move(name), parent); })
        .Add("Copy",
             [](const SceneObject& original, SceneObject* parent) { return &TheScene().Instantiate(original, parent); })
        .Add("Exists", [](Lua::Caller caller) {
            // The argument is taken raw from stack index 1 instead of as a SceneObject, so this
            // function decides for itself what a missing object means. A null box and a box with
            // an empty handle both give false. The kind of object in the box isn't checked.
            const Lua::Box* box = Lua::ToBox(caller.L, 1);
            return box && box->handle;
        });
}

}  // namespace

// BindSceneObject comes first, so Component is registered by the time Rectangle names it as its
// base.
void BindScene(Lua::Binder& binder) {
    BindSceneObject(binder);
    // Here position means the anchored position, unlike the position of a SceneObject. The size
    // can only be read; a script changes sizeDelta or the anchors instead.
    binder.Class<Rectangle, Component>("Rectangle")
        .Property("position", &Rectangle::AnchoredPosition, &Rectangle::SetAnchoredPosition)
        .Property("sizeDelta", &Rectangle::SizeDelta, &Rectangle::SetSizeDelta)
        .Property("pivot", &Rectangle::Pivot, &Rectangle::SetPivot)
        .Property("size", &Rectangle::Size)
        .Add("SetAnchors", &Rectangle::SetAnchors)
        .Add("FillParent", &Rectangle::FillParent);
    // The members are bound by pointer, not by their values at registration.
    binder.Module("Time")
        .ReadOnly("time", &FrameTime::time)
        .ReadOnly("deltaTime", &FrameTime::deltaTime)
        .ReadOnly("unscaledDeltaTime", &FrameTime::unscaledDeltaTime)
        .ReadOnly("realtimeSinceStartup", &FrameTime::realtimeSinceStartup)
        .ReadOnly("frameCount", &FrameTime::frameCount);
    // Key names are translated by KeyNamed on each call, so scripts pass strings and never hold a
    // key code.
    binder.Module("Input")
        .Add("KeyWentDown", [](const std::string& key) { return TheInput().KeyWentDown(KeyNamed(key)); })
        .Add("IsKeyHeld", [](const std::string& key) { return TheInput().IsKeyHeld(KeyNamed(key)); })
        .Add("LabelOfKey", [](const std::string& key) { return LabelOfKey(KeyNamed(key)); })
        .Property("pointerPosition", [] { return TheInput().PointerPosition(); });
    // The lambdas put off fetching the services until a script asks, so registration itself
    // touches neither VersionCenter nor Engine.
    binder.Module("Application")
        .Property("version", [] { return VersionCenter::Instance().mVersionStr; })
        .Property("versionNumber", [] { return VersionCenter::Instance().mVersion; })
        .Add("Quit", [] { Engine::Instance().Quit(); });
}

}  // namespace VoApp
