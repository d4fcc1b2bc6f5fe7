#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/component.h"
#include "engine/scene/math.h"

namespace VoEngine {

// Whether a search also looks at inactive objects.
enum class Inactive : bool { Skip, Include };
// What an object keeps when it gets another parent: its place in the world, or its numbers relative to the parent.
enum class Keep : bool { Local, World };
enum class Space : bool { Own, World };

// A named place in the scene's tree, with a position, rotation and scale relative to its parent. It does nothing by
// itself: its components do. The scene makes and owns it; everybody else keeps a Handle.
class SceneObject final : public Referable {
public:
    static constexpr int depthLimit = 128;

    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    std::string Path() const;  // the names from its root down, joined by "/"

    // Cameras and projectors choose by layer, 0 to 31. Engine::LayerNamed gives the number for a name.
    int Layer() const { return m_layer; }
    void SetLayer(int layer);
    void SetLayerOfTree(int layer);

    // An object is active in the hierarchy if it and all above it are active.
    bool IsActive() const { return m_isActive; }
    bool IsActiveInHierarchy() const { return m_isActiveInHierarchy; }
    void SetActive(bool isActive);

    // Handles to the object and its components read as gone at once. At the end of the frame it is destroyed with all
    // that is still below it then, so a child can be saved by moving it away.
    void Destroy();
    void DestroyNow();
    // Whether it, or one above it, is destroyed.
    bool IsDoomed() const { return IsGone() || (m_parent && m_parent->IsDoomed()); }
    void KeepAcrossScenes() { m_isKept = true; }  // counts while the object is a root

    // ---- The tree. Searches skip what is destroyed; it stays among the children until the frame ends.

    SceneObject* Parent() const { return m_parent; }
    // Makes it the last child, or a root for null. Throws if the parent is below it or the tree would be too deep.
    void SetParent(SceneObject* parent, Keep keep);
    bool IsInside(const SceneObject& tree) const;  // that object, or one below it

    // The span is good until the children change.
    std::span<const std::unique_ptr<SceneObject>> Children() const { return m_children; }
    int ChildCount() const { return static_cast<int>(m_children.size()); }
    SceneObject* Child(int index) const;  // null if there is none
    int SiblingIndex() const;
    void SetSiblingIndex(int index);  // clamped
    void MakeFirstSibling() { SetSiblingIndex(0); }
    void MakeLastSibling() { SetSiblingIndex(INT32_MAX); }

    // Follows a path like "Bg/Arrows", also through inactive objects. "." is an object itself and ".." its parent.
    SceneObject* Find(std::string_view path);
    // If the text is no such path, the first object of that name here or below.
    SceneObject* FindByPathOrName(std::string_view text);

    // Visits this object and those below it, each before its children. The visitor must not change the tree.
    template <class Visitor>
    void Walk(Inactive inactive, const Visitor& visit) {
        if (IsGone() || (inactive == Inactive::Skip && !m_isActiveInHierarchy)) return;
        visit(*this);
        for (const auto& child : m_children)
            child->Walk(inactive, visit);
    }

    // Changes whenever, here or below, an object or component is added, removed, moved in the order or switched.
    uint32_t TreeVersion() const { return m_treeVersion; }

    // ---- Components. T may also be a base class or an interface.

    // On an active object the component wakes and is enabled inside this call.
    template <class T>
    T& Add() {
        return static_cast<T&>(Add(Component::Make<T>));
    }
    Component& Add(Component::Factory factory);
    template <class T>
    T& GetOrAdd() {
        T* found = Get<T>();
        return found ? *found : Add<T>();
    }

    // The first of that kind, or null.
    template <class T>
    T* Get() const {
        for (const auto& component : m_components)
            if (T* found = As<T>(*component)) return found;
        return nullptr;
    }
    template <class T>
    T* GetAt(std::string_view path) {
        const SceneObject* object = Find(path);
        return object ? object->Get<T>() : nullptr;
    }
    // The nearest on this object or one above it, active or not.
    template <class T>
    T* GetAbove() const {
        T* found = Get<T>();
        return found || !m_parent ? found : m_parent->GetAbove<T>();
    }
    // On this object or below it, in the order of Walk.
    template <class T>
    T* GetBelow(Inactive inactive = Inactive::Skip) {
        T* found = nullptr;
        Walk(inactive, [&](const SceneObject& object) { found = found ? found : object.Get<T>(); });
        return found;
    }
    template <class T>
    std::vector<T*> GetAllBelow(Inactive inactive = Inactive::Skip) {
        std::vector<T*> all;
        Walk(inactive, [&](const SceneObject& object) { object.ForEach<T>([&](T& found) { all.push_back(&found); }); });
        return all;
    }
    // Calls each component of that kind on this object. The call may add and destroy components.
    template <class T, class Call>
    void ForEach(const Call& call) const {
        for (size_t index = 0; index < m_components.size();) {
            Component* component = m_components[index].get();
            if (T* found = As<T>(*component)) call(*found);
            const bool isInPlace = index < m_components.size() && m_components[index].get() == component;
            index = isInPlace ? index + 1 : IndexAfter(*component);
        }
    }
    template <class T, class Call>
    void ForEachRunning(const Call& call) const {
        ForEach<Component>([&](Component& component) {
            if (T* found = component.IsRunning() ? dynamic_cast<T*>(&component) : nullptr) call(*found);
        });
    }
    Rectangle* GetRectangle() const { return m_rectangle; }  // as Get<Rectangle>, without a search

    // ---- Placement. Without "Local" it is in the world. Numbers that are not finite are ignored.

    const Vector3& LocalPosition() const { return m_position; }
    const Quaternion& LocalRotation() const { return m_rotation; }
    Vector3 LocalEuler() const { return ToEuler(m_rotation); }
    const Vector3& LocalScale() const { return m_scale; }
    void SetLocalPosition(const Vector3& position);
    void SetLocalRotation(const Quaternion& rotation);
    void SetLocalEuler(const Vector3& degrees) { SetLocalRotation(FromEuler(degrees)); }
    void SetLocalScale(const Vector3& scale);

    Vector3 Position() const { return ToWorld({}); }
    Quaternion Rotation() const;
    Vector3 Euler() const { return ToEuler(Rotation()); }
    Vector3 Scale() const;  // the product along the parents
    void SetPosition(const Vector3& position);
    void SetRotation(const Quaternion& rotation);
    void SetEuler(const Vector3& degrees) { SetRotation(FromEuler(degrees)); }

    Vector3 Right() const { return Rotation() * Axis3::right; }
    Vector3 Up() const { return Rotation() * Axis3::up; }
    Vector3 Forward() const { return Rotation() * Axis3::forward; }
    void Rotate(const Vector3& degrees, Space space = Space::Own);
    void LookAt(const Vector3& point, const Vector3& up = Axis3::up);  // no turn if it stands at that point

    const Matrix& LocalToWorld() const {
        if (m_hasMoved) RenewMatrix();
        return m_localToWorld;
    }
    Matrix WorldToLocal() const { return InverseOfPlacement(LocalToWorld()); }
    Vector3 ToWorld(const Vector3& point) const { return TransformPoint(LocalToWorld(), point); }
    Vector3 ToLocal(const Vector3& point) const { return TransformPoint(WorldToLocal(), point); }
    // Changes whenever LocalToWorld may have.
    uint32_t PlacementVersion() const {
        if (m_hasMoved) RenewMatrix();
        return m_placementVersion;
    }

private:
    friend Component;
    friend Rectangle;
    friend Scene;
    friend Template;
    using Objects = std::vector<std::unique_ptr<SceneObject>>;

    SceneObject(Scene* scene, std::string name) : m_scene(scene), m_name(std::move(name)) {}

    template <class T>
    static T* As(Component& component) {
        return component.IsGone() ? nullptr : dynamic_cast<T*>(&component);
    }
    static SceneObject* FindAmong(const Objects& objects, std::string_view path, Inactive inactive);

    Scene& OwnScene() const;  // throws for an object of a template
    Objects& Siblings() const;
    int Depth() const;
    int Height() const;
    std::unique_ptr<SceneObject> TakeOut();
    SceneObject& Adopt(std::unique_ptr<SceneObject> child);
    Component& Attach(std::unique_ptr<Component> component);
    std::unique_ptr<Component> TakeOut(Component& component);
    size_t IndexAfter(const Component& component) const;  // also for one that has been taken out
    void FollowActivity();
    void SpreadActivity(bool isActive, std::vector<Component*>& concerned);
    void SetGoneWithComponents(bool isGone);
    void BeginEnding(std::vector<Component*>& concerned);
    void SetTreeGone();
    void Tell(std::string_view name, void (Component::*hook)()) const;
    void MarkTreeChanged();
    void MarkMoved();
    void RenewMatrix() const;

    Scene* m_scene;  // null inside a template
    SceneObject* m_parent = nullptr;
    Objects m_children;
    std::vector<std::unique_ptr<Component>> m_components;
    Rectangle* m_rectangle = nullptr;
    std::string m_name;

    Vector3 m_position;
    Quaternion m_rotation;
    Vector3 m_scale{1, 1, 1};
    mutable Matrix m_localToWorld{1};
    mutable uint32_t m_placementVersion = 0;
    mutable bool m_hasMoved = true;  // m_localToWorld is stale, and so are all below

    uint32_t m_treeVersion = 0;
    uint32_t m_attachedCount = 0;
    int32_t m_layer = 0;
    bool m_isActive = true;
    bool m_isActiveInHierarchy = false;
    bool m_isKept = false;
    bool m_isEnding = false;  // it is being destroyed, or has been
};

}  // namespace VoEngine
